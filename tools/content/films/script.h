#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <filesystem>
#include <string>
#include <vector>

namespace tools {

/// What stands on the stage and doesn't move: a plain shape, or a toy.
struct Scenery {
    enum class Kind { Box, Ball, Toy } kind = Kind::Box;
    glm::vec2 at{}, size{};
    float radius = 0, softness = 1.5f;
    std::string top, bottom;
    std::string toy, loop;
};

/// Something that an actor does at a time, in seconds from the scene's beginning.
struct Action {
    enum class Kind { Comes, Leaves, Goes, Does, Thinks } kind = Kind::Comes;
    double at = 0, seconds = 0;
    glm::vec2 to{};
    /// The loop that it moves in, or the emoji that it thinks.
    std::string what;
};

struct Actor {
    std::string toy, loop;
    /// Its feet, and how many pixels a metre of it takes.
    glm::vec2 at{};
    float size = 200;
    bool isMirrored = false, rolls = false;
    std::vector<Action> actions;
};

struct Scene {
    double seconds = 0;
    /// What the pianist plays to it.
    std::string mood;
    /// Written between the pictures, as in old films; such a scene has nothing else.
    std::vector<std::string> card;
    /// In fresh colours, and not as forty years in an attic would have left it.
    bool isFresh = false;
    /// Large letters that hop into the sky, from so many seconds on.
    std::string title;
    double titleComes = 0;
    /// What the camera looks at, and how near, from the first to the last moment.
    glm::vec3 look{480, 270, 1}, lookAtEnd{480, 270, 1};
    std::vector<Scenery> scenery;
    /// Those who come first stand behind.
    std::vector<Actor> actors;
};

/// Reads a film as content/films/README.md describes it. Throws std::runtime_error, naming the line, for what makes no
/// sense.
std::vector<Scene> readScript(const std::filesystem::path& file);

}  // namespace tools

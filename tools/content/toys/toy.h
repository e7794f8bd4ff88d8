#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace tools {

/// One soft body of a toy.
struct ToyPart {
    /// `Face` paints eyes, mouth and cheeks onto what its bone holds.
    enum class Shape { Ball, Box, Rod, Tube, Ring, Gem, Face } shape = Shape::Ball;
    /// `Paint` colours what lies inside it, `Cut` takes that away.
    enum class Use { Solid, Paint, Cut } use = Use::Solid;
    glm::vec3 at{0}, size{0.1f}, to{0};
    /// Degrees around x, y and z.
    glm::vec3 turn{0};
    /// How round its edges are, and from how near it runs into its neighbours.
    float round = 0.03f, melt = 0.015f;
    float gloss = 0;
    std::string bone = "body";
    /// A colour of the toy or of its finish, or HTML notation.
    std::string color;

    // Faces
    std::string mouth = "smile";
    /// The colour of the hair; none for those who have no brows.
    std::string brows;
    bool hasLashes = false;
};

struct Toy {
    /// What it was made from.
    std::string like;
    /// Others are made from it, but it has no pictures of its own.
    bool isPattern = false;
    bool isOnGround = true;
    /// Others stand on it, wherever it lies.
    bool isFlat = false;
    std::vector<ToyPart> parts;
    std::map<std::string, glm::vec3> colors;
    /// Where bones turn, and what they hang on.
    std::map<std::string, glm::vec3> bones;
    std::map<std::string, std::string> parents;
    std::vector<std::string> loops{"still"};
    /// Degrees that it is turned away from the eye.
    float view = 0;
    float scale = 1;
    /// Below 1, one sees through it, as through glass.
    float opacity = 1;
    /// All the lines that went into it: the same lines make the same pictures.
    std::string source;
};

/// How the bones of all toys move in a loop, in what finish they show, and from where one looks.
struct ToyLoop {
    /// base + swing * sin(times * turn + phase)
    struct Motion {
        std::string bone, channel;
        float base = 0, swing = 0, times = 1, phase = 0;
    };
    struct Camera {
        /// How far from above one looks, in degrees.
        float pitch = 18;
        float pixelsPerMetre = 200;
        /// Left, lower, right and upper edge in metres, the same for all toys; else each picture is as large as its
        /// toy.
        std::optional<glm::vec4> edges;
    };
    int frames = 1;
    std::string eyes = "open";
    std::vector<Motion> motions;
    Camera camera;
    /// For the colours that toys name and do not have: the same furniture is plain or precious.
    std::map<std::string, glm::vec3> colors;
    std::string source;
};

}  // namespace tools

#pragma once

#include "engine/base/color.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace engine {

/// A body as programs that make content write it: one or more shapes that it can take, such as closed and cut open.
/// All have the same vertices in the same order, so that each vertex can go from one shape to another.
struct MeshFile {
    struct Shape {
        std::string name;
        std::vector<glm::vec3> vertices, normals;
    };
    std::vector<Shape> shapes;
    /// `uvs` and `colors` may be empty.
    std::vector<glm::vec2> uvs;
    std::vector<Color> colors;
    /// What programs read at each vertex and nobody sees, such as "marks".
    struct Channel {
        std::string name;
        std::vector<glm::vec4> values;
    };
    std::vector<Channel> channels = {};
    /// Three indices make a triangle.
    std::vector<std::vector<std::uint32_t>> submeshes;
    /// A solid body without holes.
    bool isClosed = false;

    /// Throws std::runtime_error, telling why, when the parts don't fit together.
    void check() const;

    /// Throws std::runtime_error for a file that is damaged or of another kind.
    static MeshFile read(std::span<const std::byte> file);
    std::string toFile() const;
};

}  // namespace engine

#pragma once

#include "engine/base/ray.h"

#include <glm/vec2.hpp>

#include <array>
#include <cstdint>
#include <limits>
#include <optional>
#include <vector>

namespace engine {

class Mesh;

/// The triangles of a mesh, sorted by place: a ray looks at a few of them instead of all.
class TriangleTree {
public:
    struct Hit {
        float distance;
        /// Counted over the whole mesh, one submesh after the other.
        int triangle;
        /// Of length 1, out of the side that was hit.
        glm::vec3 normal;
        /// (0, 0) where the mesh has no texture coordinates.
        glm::vec2 uv;
    };

    /// Throws std::runtime_error when a triangle lacks a vertex.
    explicit TriangleTree(const Mesh& mesh);

    /// The nearest triangle that shows: of a closed mesh only its outer side does. `ray` is in the mesh's own space,
    /// where its direction may have any length; distances count in such lengths.
    std::optional<Hit> nearest(const Ray& ray, float reach = std::numeric_limits<float>::infinity()) const;

private:
    struct Triangle {
        glm::vec3 corner, toSecond, toThird;
        int index;
    };
    struct Box {
        glm::vec3 low{std::numeric_limits<float>::infinity()}, high{-std::numeric_limits<float>::infinity()};
        void add(const glm::vec3& point);
    };
    /// A leaf holds triangles; any other node has its first half right behind it and the second at `start`.
    struct Node {
        Box box;
        int start = 0, count = 0;
    };

    struct Search;

    void build(int first, int end);

    std::vector<Triangle> triangles_;
    std::vector<std::array<glm::vec2, 3>> uvs_;
    std::vector<Node> nodes_;
    bool isClosed_;
};

}  // namespace engine

/*
 * Adds up the normals of the triangles at each vertex over all submeshes, then brings the sums to
 * length 1.
 */
#include "engine/render/smooth_normals.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <stdexcept>

namespace engine {

std::vector<glm::vec3> smoothNormals(std::span<const glm::vec3> vertices,
                                     std::span<const std::vector<std::uint32_t>> submeshes) {
    std::vector<glm::vec3> sums(vertices.size(), glm::vec3(0));
    for (const std::vector<std::uint32_t>& indices : submeshes) {
        // One or two indices left over at the end are ignored.
        for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
            const std::uint32_t a = indices[i], b = indices[i + 1], c = indices[i + 2];
            if (std::max({a, b, c}) >= vertices.size()) throw std::out_of_range("a triangle lacks a vertex");
            // Left at its length, twice the triangle's area, which is what weighs the sum.
            const glm::vec3 normal = glm::cross(vertices[b] - vertices[a], vertices[c] - vertices[a]);
            for (const std::uint32_t corner : {a, b, c}) sums[corner] += normal;
        }
    }
    for (glm::vec3& normal : sums) {
        const float length = glm::length(normal);
        // Dividing by a zero length would give NaN.
        normal = length > 0 ? normal / length : glm::vec3(0);
    }
    return sums;
}

}  // namespace engine

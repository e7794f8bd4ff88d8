#pragma once

#include <glm/vec3.hpp>

#include <cstdint>
#include <span>
#include <vector>

namespace engine {

/// Lets every vertex face away from the triangles around it; large ones count more. A vertex of no triangle, or only of
/// such without area, has no normal.
std::vector<glm::vec3> smoothNormals(std::span<const glm::vec3> vertices,
                                     std::span<const std::vector<std::uint32_t>> submeshes);

}  // namespace engine

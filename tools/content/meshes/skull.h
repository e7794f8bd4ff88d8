#pragma once

#include "meshes/clay.h"

#include <array>

namespace tools {

/// The round of a skull, and where three pieces have come out of it.
inline float skullBall(const glm::vec3& p) { return ball(p, {0, -0.95f, 0}, {1.95f, 1.05f, 1.12f}); }
inline constexpr std::array<glm::vec2, 3> skullHoles{{{-0.56f, 0.06f}, {0.28f, 0.06f}, {1.12f, 0.06f}}};
/// The middle of the plate that holds them.
inline constexpr glm::vec2 skullPlate(0.28f, -0.27f);

}  // namespace tools

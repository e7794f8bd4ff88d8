#pragma once

#include <glm/vec2.hpp>

#include <array>
#include <vector>

namespace game {

/// So wide a finger is, as a part of the screen's height: small things are also taken from close beside them.
inline constexpr float fingerRadius = 0.035f;

/// Where it touches the screen: in its middle, then all around half-way to its edge, and at last there.
std::array<std::vector<glm::vec2>, 3> placesUnderFinger(glm::vec2 middle, float screenHeight);

}  // namespace game

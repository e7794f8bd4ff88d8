#pragma once

#include <glm/glm.hpp>

namespace tools {

/// Soft blotches from 0 to 1, the same at each run; about one in each unit.
inline float noise(glm::vec2 p) {
    const auto at = [](float x, float y) { return glm::fract(std::sin(x * 127.1f + y * 311.7f) * 43758.547f); };
    const glm::vec2 i = glm::floor(p), f = glm::smoothstep(glm::vec2(0), glm::vec2(1), glm::fract(p));
    return glm::mix(glm::mix(at(i.x, i.y), at(i.x + 1, i.y), f.x),
                    glm::mix(at(i.x, i.y + 1), at(i.x + 1, i.y + 1), f.x), f.y);
}

}  // namespace tools

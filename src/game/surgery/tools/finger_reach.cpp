/*
 * Spreads one touch into 17 points of the screen, in three groups from the middle outwards, so
 * that nearer places can be tried first.
 */
#include "game/surgery/tools/finger_reach.h"

#include <glm/gtc/constants.hpp>

#include <cmath>

namespace game {

std::array<std::vector<glm::vec2>, 3> placesUnderFinger(glm::vec2 middle, float screenHeight) {
    constexpr int directions = 8;
    // On a screen 1000 pixels high this is 35, and the rings lie at 17.5 and 35.
    const float radius = fingerRadius * screenHeight;
    std::array<std::vector<glm::vec2>, 3> rings{{{middle}}};
    for (int i = 0; i < directions; ++i) {
        const float angle = glm::two_pi<float>() * static_cast<float>(i) / directions;
        const glm::vec2 way = radius * glm::vec2(std::cos(angle), std::sin(angle));
        rings[1].push_back(middle + 0.5f * way);
        rings[2].push_back(middle + way);
    }
    return rings;
}

}  // namespace game

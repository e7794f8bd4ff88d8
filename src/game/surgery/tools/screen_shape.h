#pragma once

#include <glm/vec2.hpp>

namespace game {

/// The value for the shape of this screen: 16:9 and wider, 16:10, or higher ones.
inline float byScreenShape(glm::vec2 screen, float for16To9, float for16To10, float forHigher) {
    const float shape = screen.x / screen.y;
    return shape >= 1.75f ? for16To9 : shape >= 1.58f ? for16To10 : forHigher;
}

}  // namespace game

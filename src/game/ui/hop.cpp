/*
 * Swells an object twice in 0.7 seconds: a quarter and three quarters through, the scale is 1.12;
 * at the end it is 1 again.
 */
#include "game/ui/hop.h"

#include "engine/scene/tweens.h"

#include <cmath>
#include <glm/gtc/constants.hpp>

namespace game {

void hop(SceneObject& object) {
    constexpr float growth = 0.12f;
    constexpr double duration = 0.7;
    constexpr int times = 2;
    Tweens::get().start(object, 0.0f, 1.0f, duration, [&object](float part) {
        object.setLocalScale(glm::vec3(1 + growth * std::abs(std::sin(part * times * glm::pi<float>()))));
    });
}

}  // namespace game

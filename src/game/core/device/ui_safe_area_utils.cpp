/*
 * Adapts the scene to wide screens in two independent ways: one component rescales its object each
 * time it is enabled, the other may override its camera's aspect once, on creation. The first goes
 * by the window's current size, the second by the display's.
 */
#include "game/core/device/ui_safe_area_utils.h"

#include "engine/app/window.h"
#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

#include <numeric>

namespace game::UISafeAreaUtils {
namespace {

const Registered<ContainerSafeAreaUpdater> registered;
const Registered<AutoAspectRatioUpdater> registeredCamera;

}  // namespace

void ContainerSafeAreaUpdater::enabled() {
    // The scale is remembered only at the first enabling. Reading it again later would apply the
    // factor to a scale that already has it.
    if (!_initialSize) _initialSize = object().localScale().x;
    object().setLocalScale(glm::vec3(GetSize(*_initialSize)));
}

float ContainerSafeAreaUpdater::GetSizeFactor() {
    constexpr float wideScreenFactor = 0.8f;
    const glm::ivec2 screen = Window::currentSize();
    // Whole-number division: 1920x1080 gives 1 and leaves the size alone, while 2400x1080 gives 2,
    // a factor of 0.8, and so a scale of 1 / 0.8 = 1.25.
    const int ratio = screen.x / screen.y;
    return ratio < 2 ? 1 : static_cast<float>(ratio - 1) * wideScreenFactor;
}

void AutoAspectRatioUpdater::describe(Fields& fields) { fields("newAspectRatio", newAspectRatio); }

void AutoAspectRatioUpdater::created() {
    const glm::ivec2 display = Window::displaySize();
    const glm::vec2 ratio = GetAspectRatio(display.x, display.y);
    if (ratio.x > 16 && ratio.y <= 9) Set169();
}

glm::vec2 AutoAspectRatioUpdater::GetAspectRatio(int screenWitdh, int screenHeight) {
    // For 1920x1080 the divisor is 120, which leaves 16 and 9.
    const int divisor = std::gcd(screenWitdh, screenHeight);
    return {screenWitdh / divisor, screenHeight / divisor};
}

void AutoAspectRatioUpdater::Set169() { object().require<Camera>().aspect = newAspectRatio; }
// Drops the override that `Set169` put on the camera.
void AutoAspectRatioUpdater::SetOri() { object().require<Camera>().aspect.reset(); }

}  // namespace game::UISafeAreaUtils

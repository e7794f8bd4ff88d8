/*
 * Polls the window's orientation, first after a second and then every half second, and raises an
 * event when it differs from the last one seen.
 */
#include "game/core/device/orientation_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<OrientationManager> registered;

}  // namespace

void OrientationManager::started() {
    Window::keepLandscape();
    _orientation = Window::orientation();
    start(watch());
}

Routine OrientationManager::watch() {
    for (co_await seconds(1);; co_await seconds(0.5)) {
        const ScreenOrientation now = Window::orientation();
        // The new value is stored before the event, so listeners that call `Orientation()` get it
        // too.
        if (std::exchange(_orientation, now) != now) orientationChangedEvent.raise(now);
    }
}

}  // namespace game

/*
 * Holds a routine until the screen is free and the place lies within the main camera's view. If
 * the first check fails, it waits for a free player before each further one.
 */
#include "game/hospital/simulation/in_sight.h"

#include "engine/render/camera.h"
#include "game/backend/bridge/free_screen.h"

namespace game {
namespace {

bool isInSight(const SceneObject& place) {
    if (!isScreenFree()) return false;
    const Camera* camera = Camera::main();
    // Without a main camera the place counts as seen, so the wait can end.
    if (!camera) return true;
    const glm::vec3 shown = camera->worldToViewport(place.position());
    return shown.x > 0 && shown.x < 1 && shown.y > 0 && shown.y < 1;
}

}  // namespace

Routine untilInSight(Ref<SceneObject> place) {
    while (!isInSight(*place)) co_await untilPlayerIsFreeFor(Unasked::Party);
}

}  // namespace game

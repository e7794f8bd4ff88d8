/*
 * Shifts a material's texture according to where the object stands on the screen. frameStep()
 * compares the current view with the last one and skips the work while nothing has changed.
 */
#include "game/ui/effects/uv_reflexion.h"

#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

namespace game {
namespace {

const Registered<UVReflexion> registered;

}  // namespace

void UVReflexion::describe(Fields& fields) { describeMembers(fields, MEMBERS(materialNumber, movementScale)); }

void UVReflexion::started() { _mainCamera = Camera::main(); }

void UVReflexion::frameStep() {
    if (!_mainCamera) return;
    const View now{object().position(), _mainCamera->object().position(), _mainCamera->orthographicSize};
    // `_last` is empty at first, so the first frame with a camera sets the offset.
    if (_last == now) return;
    _last = now;
    changeReflexionPos();
}

void UVReflexion::changeReflexionPos() {
    // The place is a share of the screen: pixel 960 of 1920 gives 0.5, which a scale of 2 turns
    // into an offset of 1.
    const glm::vec2 place = glm::vec2(_mainCamera->worldToScreen(object().position())) / _mainCamera->pixelSize();
    object().require<MeshRenderer>().material(materialNumber).shiftTexture(place * movementScale);
}

}  // namespace game

/*
 * Shuts off the hospital while a panel is open: input is blocked at once, and the camera below
 * goes off when the panel has faded in. Stepping aside gives both back and switches off the
 * panel's own cameras, and coming back reverses that. A panel that leaves the view open skips the
 * fade step but passes its own camera switches on to the scene below.
 */
#include "game/hospital/screen/panel_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "game/core/input/input_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"

#include <utility>

namespace game {
namespace {

const Registered<PanelController> registered;

}  // namespace

void PanelController::describe(Fields& fields) {
    SceneController::describe(fields);
    fields("_leavesViewOpen", _leavesViewOpen);
    fields.method("OnBackTransition", static_cast<SceneController*>(this), &SceneController::OnBackTransition);
}

Ref<HospitalMainViewController> PanelController::hospital() {
    return SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
}

Routine PanelController::OnPostLoading() {
    cover();
    if (_leavesViewOpen) co_return;
    // The title and what the panel itself counts need the room.
    if (const auto below = hospital()) below->PlayerHudLogic()->ToggleHospitalInfo(false);
    // What lies below shows through until the panel has faded in.
    const Ref<CanvasGroup> fading = object().component<CanvasGroup>();
    co_await until([fading] { return !fading || fading->alpha() == 1; });
    // The panel may have stepped aside during the wait, and the camera that stepAside() turned on
    // must then stay on.
    if (!_isAside) SceneTransitionManager::Instance()->ToggleLastSceneCamera(this, false);
}

void PanelController::ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore) {
    SceneController::ToggleCamerasOnOff(state, camerasToIgnore);
    // What covers this panel covers all that can be seen beside it.
    if (_leavesViewOpen) SceneTransitionManager::Instance()->ToggleLastSceneCamera(this, state);
}

void PanelController::cover() { _gestureBlock = InputManager::Instance()->DeactivateInput(true); }

void PanelController::stepAside() {
    _isAside = true;
    // Assigning an empty hold gives up the block that cover() took.
    _gestureBlock = {};
    SceneTransitionManager::Instance()->ToggleLastSceneCamera(this, true);
    ToggleCamerasOnOff(false);
}

void PanelController::comeBack() {
    // Without an earlier stepAside() nothing is done, so a stray or repeated call can't switch
    // cameras.
    if (!std::exchange(_isAside, false)) return;
    cover();
    ToggleCamerasOnOff(true);
    SceneTransitionManager::Instance()->ToggleLastSceneCamera(this, false);
}

Routine PanelController::OnDispose() {
    _gestureBlock = {};
    co_return;
}

}  // namespace game

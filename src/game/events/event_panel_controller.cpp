/*
 * Keeps gestures from the hospital between loading and disposal by holding a block, and at each
 * focus turns the last scene's camera on.
 */
#include "game/events/event_panel_controller.h"

#include "game/core/input/input_manager.h"
#include "game/core/scenes/scene_transition_manager.h"

namespace game {

Routine EventPanelController::OnPostLoading() {
    _gestureBlock = InputManager::Instance()->DeactivateInput(true);
    co_return;
}

Routine EventPanelController::OnDispose() {
    // Assigning an empty Hold gives up the block.
    _gestureBlock = {};
    co_return;
}

void EventPanelController::OnFocus() {
    SceneTransitionManager::Instance()->ToggleLastSceneCamera(this, true);
    SceneController::OnFocus();
}

}  // namespace game

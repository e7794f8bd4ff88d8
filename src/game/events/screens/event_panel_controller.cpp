/*
 * Holds input back from the end of loading until disposal, and can make the panel close by itself
 * once the event ends. That closing runs as a routine, which waits until the scene manager can
 * take a transition and this panel is the last scene on screen.
 */
#include "game/events/screens/event_panel_controller.h"

#include "game/core/input/input_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/events/mission_event_manager.h"

namespace game {

Routine EventPanelController::OnPostLoading() {
    _gestureBlock = InputManager::Instance()->DeactivateInput(true);
    co_return;
}

Routine EventPanelController::OnDispose() {
    // Assigning an empty hold lets go of the one taken after loading.
    _gestureBlock = {};
    co_return;
}

void EventPanelController::OnFocus() {
    SceneTransitionManager::Instance()->ToggleLastSceneCamera(this, true);
    SceneController::OnFocus();
}

void EventPanelController::closeWithEvent() {
    MissionEventManager::Instance()->OnEventEnd.add(this,
                                                    [this](const RuntimeEventStatus&) { start(closeOnceOnTop()); });
}

Routine EventPanelController::closeOnceOnTop() {
    const auto flow = SceneTransitionManager::Instance();
    co_await until([this, flow] {
        return flow->IsAvailableForTransition() && flow->GetLastSceneControllerOnScreen().get() == this;
    });
    flow->CloseAdditiveScene(this);
}

}  // namespace game

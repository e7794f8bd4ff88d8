/*
 * Gives a screen its default behaviour: hooks that finish at once, and an answer to the back key.
 * frameStep looks for the key in each frame and calls OnBackTransition on the screen whose model
 * has the index now on top. Both stay silent until InitSequence has run, since that sets
 * _isInitialized and the model they depend on.
 */
#include "game/core/scene_controller.h"

#include "engine/input/input.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/initialization_manager.h"
#include "game/core/scene_transition_manager.h"
#include "game/ui/pop_up_manager.h"

namespace game {

void SceneController::describe(Fields&) {}

Routine SceneController::InitSequence(SceneModelPtr model) {
    // An override that doesn't end here leaves the screen deaf to the back key.
    _sceneModel = std::move(model);
    _isInitialized = true;
    co_return;
}
Routine SceneController::OnPostLoading() { co_return; }
Routine SceneController::OnDispose() { co_return; }
void SceneController::PlayWorldUiVfx(SceneObject&, AttractorType, bool) {}
void SceneController::PlayUiVfx(SceneObject&, AttractorType, bool) {}

void SceneController::frameStep() {
    const auto flow = SceneTransitionManager::Instance();
    if (!_isInitialized || !flow || !flow->IsAvailableForTransition() || !Input::get().isBackPressed()) return;
    const auto initialization = InitializationManager::Instance();
    if (initialization && initialization->IsServerLoadingOverlayShowing()) {
        GameLog::Log("Server response waiting screen active, back button supressed");
        return;
    }
    // Every open scene comes here; only the one on top answers.
    if (_sceneModel && flow->GetLastSceneIndexOnScreen() == _sceneModel->sceneIndex) OnBackTransition();
}

void SceneController::OnBackTransition() {
    const auto flow = SceneTransitionManager::Instance();
    // Asked again because a caller can come here without passing through frameStep.
    if (!_isInitialized || !flow->IsAvailableForTransition()) return;
    const auto popUps = PopUpManager::Instance();
    if (popUps && popUps->IsAnyActivePopUp())
        popUps->CloseCurrentPopUp(true);
    else if (flow->IsAnyAdditiveSceneActive())
        flow->CloseCurrentAdditiveScene();
    else
        flow->BackToLastScene();
}

void SceneController::OnFocus() { ToggleCamerasOnOff(true); }
void SceneController::ToggleCamerasOnOff(bool, const std::vector<Ref<Camera>>&) {}

}  // namespace game

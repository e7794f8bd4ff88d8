#include "game/store/store_controller.h"

#include "engine/scene/component_types.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/ui/pop_up_manager.h"

namespace game {
namespace {

const Registered<StoreController> registered;

}  // namespace

void StoreController::OnBackTransition() {
    const bool isLeaving =
        SceneTransitionManager::Instance()->IsAvailableForTransition() && !PopUpManager::Instance()->IsAnyActivePopUp();
    PanelController::OnBackTransition();
    const auto model = std::dynamic_pointer_cast<StoreSceneModel>(_sceneModel);
    if (!isLeaving || !model) return;
    if (const auto goBack = std::exchange(model->OnBackTransitionAction, nullptr)) goBack();
}

}  // namespace game

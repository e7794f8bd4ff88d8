#include "game/store/store_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/mission_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/store_content_logic.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/ui/tutorials/tutorial_manager.h"

namespace game {
namespace {

const Registered<StoreController> registered;

}  // namespace

void StoreController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields, MEMBERS(_storeContentLogic, _backButton, _elementsToDeactivate));
}

Routine StoreController::InitSequence(SceneModelPtr model) {
    if (_isInitialized) co_return;
    _storeModel = std::dynamic_pointer_cast<StoreSceneModel>(model);
    if (!_storeModel) _storeModel = std::make_shared<StoreSceneModel>();
    _sceneModel = _storeModel;
    _storeContentLogic->Init(_storeModel, this);
    DeactivateObjectsByMainThread();
    if (_storeModel->hospitalController)
        _storeModel->hospitalController->PlayerHudLogic()->ButtonOverrideForMainThread();
    _isInitialized = true;
}

Routine StoreController::OnPostLoading() {
    // The tabs need the room.
    if (const auto hospital = _storeModel->hospitalController) {
        hospital->PlayerHudLogic()->ToggleReputationInfo(false);
        hospital->PlayerHudLogic()->ToggleTrainingCardsInfoOnly(false);
        hospital->PlayerHudLogic()->ToggleResourceItemsInfo(false);
    }
    if (const auto brief = _storeModel->briefController) brief->ManageTopBarHud(true);
    TutorialManager::RequestTutorialOnScreenLoad(TutorialId::Store);
    _storeContentLogic->FireTabsGodBoxes();
    co_await PanelController::OnPostLoading();
    // Who comes out again looks at the whole hospital, or at the room that is to be built.
    const auto hospital = _storeModel->hospitalController;
    if (hospital && !MissionManager::Instance()->CheckInListMissionsForCameraFocus())
        hospital->GridLogic()->ZoomOutInstantly();
}

// The counters are those of the player's bar, in the hospital and before an operation alike.
void StoreController::PlayUiVfx(SceneObject& target, AttractorType type, bool forceSingleInstance) {
    VFXManager::Instance()->PlayWorldUIVfx(UIVfXAttractor::AttractorToVFXid(type), target, forceSingleInstance);
}

void StoreController::OnBackTransition() {
    if (!_isInitialized || !SceneTransitionManager::Instance()->IsAvailableForTransition()) return;
    const bool leavesStore = !PopUpManager::Instance()->IsAnyActivePopUp();
    const bool canLeave = _backButton->isSelfActive();
    if (leavesStore && !canLeave) {
        if (_storeModel->hospitalController) _storeModel->hospitalController->DisplayExitGamePopUp();
        return;
    }
    if (leavesStore && _storeContentLogic->ReturnToFormerTab()) return;
    PanelController::OnBackTransition();
    if (leavesStore) {
        if (_storeModel->hospitalController) AnalyticsManager::UIElementClicked("STOR_001");
        if (const auto brief = _storeModel->briefController) brief->ManageTopBarHud(false);
    }
    // Also from the message that tells what was bought: the player goes on with what the money was for.
    if (!canLeave) return;
    if (const auto goBack = std::exchange(_storeModel->OnBackTransitionAction, nullptr)) goBack();
}

void StoreController::DeactivateObjectsByMainThread() const {
    for (const auto& elements : _elementsToDeactivate) elements.TryToDeactivate();
}

void StoreController::OnBackTransitionFromOffer() {
    SceneTransitionManager::Instance()->CloseAdditiveScene(this);
    if (const auto brief = _storeModel->briefController) brief->ManageTopBarHud(false);
}

void StoreController::SetStoreTabFromType(StoreTabsType tab) { _storeContentLogic->SetStoreTabFromType(tab); }

void StoreController::ShowMoreOf(CurrencyTypes currency) { _storeContentLogic->ShowMoreOf(currency); }

}  // namespace game

/*
 * Runs the store's screen from opening to leaving. `InitSequence` settles the model and passes it
 * to the tabs, `OnPostLoading` adjusts the player's bar and lets the guide speak, and `OnDispose`
 * undoes what the store changed around it. The model also tells what lies beneath, the hospital or
 * the preparation for an operation; either controller can be null, so each use asks first. Of the
 * two ways out, only `OnBackTransition` carries out the model's action for going back.
 */
#include "game/store/store_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/store_content_logic.h"
#include "game/store/store_scroll_view_logic.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/ui/audio_manager.h"
#include "game/ui/effects/vfx_manager.h"
#include "game/ui/tutorials/tutorial_manager.h"

namespace game {
namespace {

const Registered<StoreController> registered;

}  // namespace

void StoreController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields, MEMBERS(_storeContentLogic, _elementsToDeactivate));
}

Routine StoreController::InitSequence(SceneModelPtr model) {
    if (_isInitialized) co_return;
    _storeModel = std::dynamic_pointer_cast<StoreSceneModel>(model);
    // Without a model, or with one of another type, the store opens with the defaults. From here
    // on `_storeModel` isn't null, which the later methods rely on, and the base class is given
    // the same object.
    if (!_storeModel) _storeModel = std::make_shared<StoreSceneModel>();
    _sceneModel = _storeModel;
    _storeContentLogic->Init(_storeModel, this);
    // An operation asks for steadier fingers than the store does.
    InputManager::Instance()->SetDragThresholdForHospital();
    // Has to follow the tabs' `Init`: it ends by reading from the toggles whether their bar is
    // needed.
    DeactivateObjectsByMainThread();
    if (const auto below = _storeModel->hospitalController) below->PlayerHudLogic()->ButtonOverrideForMainThread();
    _isInitialized = true;
}

Routine StoreController::OnPostLoading() {
    if (const auto below = _storeModel->hospitalController) below->PlayerHudLogic()->toggleTrainingCardsInfo(true);
    if (const auto brief = _storeModel->briefController) brief->ManageTopBarHud(true);
    // It explains the rooms.
    if (_storeModel->storeInitTab == StoreTabsType::Departments)
        TutorialManager::RequestTutorialOnScreenLoad(TutorialId::Store);
    _storeContentLogic->FireTabsGodBoxes();
    co_await PanelController::OnPostLoading();
    // Who comes out again looks at the hospital from the ground up, or at the room that is to be built.
    const auto hospital = _storeModel->hospitalController;
    if (hospital && !MissionManager::Instance()->CheckInListMissionsForCameraFocus())
        hospital->GridLogic()->ZoomOutInstantly();
}

// The counters are those of the player's bar, in the hospital and before an operation alike.
void StoreController::PlayUiVfx(SceneObject& target, AttractorType type, bool forceSingleInstance) {
    VFXManager::Instance()->PlayWorldUIVfx(UIVfXAttractor::AttractorToVFXid(type), target, forceSingleInstance);
}

void StoreController::DeactivateObjectsByMainThread() const {
    // Elements go first, as tabs may be among them; the bar is judged by what is left.
    for (const auto& elements : _elementsToDeactivate) elements.TryToDeactivate();
    _storeContentLogic->showTabBar();
}

// The ways out

void StoreController::OnBackTransition() {
    // Does nothing before the store is set up or while another transition runs. At the end it
    // takes the model's action out before calling it, so that going back twice carries it out only
    // once.
    if (!_isInitialized || !SceneTransitionManager::Instance()->IsAvailableForTransition()) return;
    const auto hospital = _storeModel->hospitalController;
    // Asked before the base class acts, since that may close the pop-up and change the answer.
    // Going back from a pop-up isn't reported as leaving the store.
    const bool leavesStore = !PopUpManager::Instance()->IsAnyActivePopUp();
    PanelController::OnBackTransition();
    // A player who leaves to place a room hears no sound and causes no report, though the action
    // for going back still runs.
    if (!isPlacingRoom()) {
        if (hospital && leavesStore) AnalyticsManager::UIElementClicked("STOR_001");
        AudioManager::Instance()->PlaySFX(hospital ? AudioEventsType::ButtonSelectHospital
                                                   : AudioEventsType::ButtonSelectSurgery);
    }
    // Also from the message that tells what was bought: the player goes on with what the money was for.
    if (const auto goBack = std::exchange(_storeModel->OnBackTransitionAction, nullptr)) goBack();
}

// Closes the scene directly, without asking about pop-ups or a running transition. It neither
// reports a click nor runs `OnBackTransitionAction`, so the player isn't taken back to what the
// money was for.
void StoreController::OnBackTransitionFromOffer() {
    SceneTransitionManager::Instance()->CloseAdditiveScene(this);
    if (_storeModel->hospitalController && !isPlacingRoom())
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
}

bool StoreController::isPlacingRoom() const {
    const auto hospital = _storeModel->hospitalController;
    return hospital && hospital->Limits()->IsInSelectionState();
}

Routine StoreController::OnDispose() {
    // `InitSequence` set the hospital's threshold. It is changed back only if an operation is
    // being prepared; in the hospital it already fits.
    if (SceneTransitionManager::Instance()->currentScene<BriefSceneController>())
        InputManager::Instance()->SetDragThresholdForOperations();
    // The model is checked here, unlike elsewhere, because the screen can be disposed of before
    // `InitSequence` has made one.
    if (const auto brief = _storeModel ? _storeModel->briefController : nullptr) {
        brief->PlayerHudLogic()->StopSpentSequence();
        brief->ManageTopBarHud(false);
    }
    if (const auto below = _storeModel ? _storeModel->hospitalController : nullptr)
        below->PlayerHudLogic()->ToggleTrainingCardsInfoOnly(false);
    co_await PanelController::OnDispose();
}

void StoreController::SetStoreTabFromType(StoreTabsType tab) { _storeContentLogic->SetStoreTabFromType(tab); }

}  // namespace game

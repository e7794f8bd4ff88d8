/*
 * Runs the skin store as a panel over the hospital: its tabs, the check of the connection, and the
 * trips to the hospital and back. Choosing a tab activates its list and fills or refreshes it. For
 * a preview or the choice of a room, the store steps aside and switches on the matching mode in
 * the hospital's SkinModes; when that mode is closed, SkinModes calls the store back or raises the
 * cancel event. With each return the store hides the parts of the player's bar that the hospital
 * has shown again.
 */
#include "game/hospital/screen/skins/skin_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/toggle.h"
#include "game/backend/sdk/tarvo.h"
#include "game/backend/web_request_manager.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/screen/skins/skin_modes.h"
#include "game/hospital/screen/skins/skin_notifiers.h"
#include "game/hospital/screen/skins/skin_store_scroll_view_logic.h"
#include "game/profile/profile_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/internet_not_detected_pop_up_controller.h"

namespace game {
namespace {

const Registered<SkinSceneController> registered;

}  // namespace

void SkinSceneController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields, MEMBERS(_storeTabsToggleList, _storeTabsContentList));
}

// Empty if no such scene is on screen, so callers have to test the result.
Ref<SkinSceneController> SkinSceneController::onScreen() {
    const auto flow = SceneTransitionManager::Instance();
    return dynamic_cast<SkinSceneController*>(
        flow->GetLastSceneControllerOnScreenOfType(SceneIndexEnum::SkinScene).get());
}

Routine SkinSceneController::InitSequence(SceneModelPtr model) {
    // A second call must not add the listeners again, or each tab change and event would be
    // handled twice.
    if (_isInitialized) co_return;
    _sceneModel = model;
    const auto skins = std::dynamic_pointer_cast<SkinSceneModel>(model);
    // A model of another kind, or none, opens the hospital tab.
    const int first = static_cast<int>(skins ? skins->storeInitTab : SkinStoreTabsType::Hospital);
    // Switched on before the listeners are added, so opening the store doesn't pass through
    // SetStoreTab and play the sound of a button.
    _storeTabsToggleList.at(static_cast<std::size_t>(first))->setIsOn(true);
    for (std::size_t tab = 0; tab < _storeTabsToggleList.size(); ++tab)
        _storeTabsToggleList[tab]->onChange.add(this, [this, tab](bool isOn) {
            // The tab that goes off reports a change too; only the one that comes on counts.
            if (isOn) SetStoreTab(static_cast<int>(tab));
        });
    SetContentAsActive(first);
    SkinDepartmentsNotifier::OnDepartmentSkinChooseMechanic.add(
        this, [this](DepartmentType, const std::string&) { ActivateChooseDepartmentSkinMechanicOnHospital(); });
    SkinDepartmentsNotifier::OnCancelDepartmentSkinChooseMechanic.add(
        this, &SkinSceneController::ComeBackFromChooseDepartmentSkinMechanicOnHospital);
    _isInitialized = true;
}

Routine SkinSceneController::OnPostLoading() {
    ExecuteOnLoadAction();
    co_await PanelController::OnPostLoading();
}

void SkinSceneController::OnFocus() {
    PanelController::OnFocus();
    ExecuteOnLoadAction();
}

// Called after loading, on focus and on each return, since the hospital's modes turn some of these
// parts on again. Without a hospital below there is nothing to hide.
void SkinSceneController::ExecuteOnLoadAction() const {
    const auto below = hospital();
    if (!below) return;
    const auto playerBar = below->PlayerHudLogic();
    playerBar->ToggleHospitalInfo(false);
    playerBar->ToggleReputationInfo(false);
    playerBar->ToggleTrainingCardsInfoOnly(false);
    playerBar->ToggleResourceItemsInfo(false);
}

void SkinSceneController::OnBackTransition() {
    const auto below = hospital();
    // An open message takes the back step before any mode: it goes to the base class, and the
    // preview or choice below stays as it is.
    const bool hasMessage = PopUpManager::Instance()->IsAnyActivePopUp();
    if (!hasMessage && below && below->Skins()->IsInPreviewMode())
        below->Skins()->ClosePreviewMode();
    else if (!hasMessage && below && below->Skins()->IsInChooseDepartmentSkinMechanic())
        below->Skins()->CloseDepartmentSkinChooseMechanic();
    else
        PanelController::OnBackTransition();
}

void SkinSceneController::close() {
    // Set before the scene goes, so that a cancel event or a finished connection check in the
    // meantime neither brings the store back nor opens a message.
    _isClosing = true;
    SceneTransitionManager::Instance()->CloseAdditiveScene(this);
}

// Tabs

void SkinSceneController::SetStoreTab(int tabType) {
    if (tabType == _lastTabType) return;
    // No item equals null, so this clears the selection in all tabs, including the one being left.
    UnselectOtherSkins(nullptr);
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_F);
    SetContentAsActive(tabType);
}

void SkinSceneController::SetContentAsActive(int tabTypeInt) {
    _lastTabType = tabTypeInt;
    for (std::size_t tab = 0; tab < _storeTabsContentList.size(); ++tab) {
        const auto& list = _storeTabsContentList[tab];
        list->object().setActive(static_cast<int>(tab) == tabTypeInt);
        // Only the list on show is initialised, so a tab makes its items when it is first opened.
        if (list->object().isSelfActive()) list->Init(this);
    }
    // Each change of tab asks for a check, but one at a time: three quick changes during one check
    // start no others.
    if (!_connectionCheck.isRunning()) _connectionCheck = start(CheckNetworkConnectionRoutine());
}

void SkinSceneController::UnselectOtherSkins(const SkinItemController* theSelectedItem) {
    for (const auto& list : _storeTabsContentList) list->UnselectAllElements(theSelectedItem);
}

// What is sold is the publisher's

Routine SkinSceneController::CheckNetworkConnectionRoutine() {
    // The store has to be there before a message can lie over it.
    co_await SceneTransitionManager::untilPlaying();
    {
        // The braces end the hold on the overlay before the message can appear.
        const Hold overlay = Initialization::Instance()->ShowServerLoadingOverlay();
        co_await WebRequestManager::Instance()->connectionTest();
    }
    if (WebRequestManager::Instance()->ServerIsOffline() && !_isClosing) showOfflineMessage();
}

void SkinSceneController::showOfflineMessage() {
    const auto message = std::make_shared<InternetNotConnectedPopUpModel>();
    // The message may outlast the store, so it keeps a reference that is tested before use. The
    // message is closed first, then the store.
    message->onDeclineAction = [self = Ref(this)] {
        PopUpManager::Instance()->CloseCurrentPopUp();
        if (self) self->close();
    };
    message->onReconnectAction = [] { Tarvo::Instance()->RequestRewardVideo("Store", ""); };
    PopUpManager::Instance()->ShowPopUp(message);
}

// Out to the hospital and back

void SkinSceneController::ActivatePreviewModeOnHospital() {
    const auto below = hospital();
    if (!below) return GameLog::LogError("No hospital main view controller found to perform Preview mode of the skin.");
    stepAside();
    below->Skins()->TogglePreviewMode();
}

void SkinSceneController::ComeBackFromPreviewMode() {
    comeBack();
    // Previewing changed only what is shown, not the profile. Sending the current skin as one more
    // preview puts the outside back without announcing a change of skin.
    SkinComponentsNotifier::TriggerSkinPreview(ProfileManager::Instance()->LocalProfileData->CurrentSkinId);
    ExecuteOnLoadAction();
}

void SkinSceneController::ActivateChooseDepartmentSkinMechanicOnHospital() {
    const auto below = hospital();
    // The mode is switched by a toggle, so a second event during the choice would end it.
    if (!below || below->Skins()->IsInChooseDepartmentSkinMechanic()) return;
    stepAside();
    below->Skins()->ToggleChooseDepartmentSkinMechanic();
}

void SkinSceneController::ComeBackFromChooseDepartmentSkinMechanicOnHospital() {
    if (_isClosing) return;
    // Refreshes the items of all tabs, not just the open one; a tab not opened yet has none and is
    // passed over.
    for (const auto& list : _storeTabsContentList) list->ResetElementsOffers();
    comeBack();
    ExecuteOnLoadAction();
}

}  // namespace game

/*
 * Runs the buttons laid over the hospital. A tap arrives with its button type, opens a panel or
 * calls another controller, and is then reported if its type has a code. The rest decides what is
 * visible: whole groups are switched first, then single buttons by offer, level or disaster state,
 * and the FTUE overrides are applied again after many such changes. Construction and edit mode
 * both hide groups, so the methods that show buttons ask the scene controller for these states.
 * Init must run first, as it gives the buttons their controller and subscribes to selection mode
 * and to the publisher's purchase requests.
 */
#include "game/hospital/screen/hospital_top_bar_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/unicode.h"
#include "engine/ui/place.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/splash_screen.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/extensions.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/data/story_ids.h"
#include "game/disasters/disaster_manager.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/board/mission_main_canvas_logic.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/disaster_status.h"
#include "game/profile/records/profile_research_data.h"
#include "game/research/research_node_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/purchases/iap_manager.h"
#include "game/store/purchases/purchase_reward_pop_up_controller.h"
#include "game/ui/button_god_box_controller.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/hop.h"
#include "game/ui/internet_not_detected_pop_up_controller.h"
#include "game/ui/models/mission_narrative_scene_model.h"
#include "game/ui/models/research_window_models.h"
#include "game/ui/models/store_scene_model.h"
#include "game/ui/update_offer_timer.h"

#include <algorithm>

namespace game {
namespace {

const Registered<HospitalTopBarLogic> registered;

// For panels that need nothing but their scene index. The store and the research detail carry
// data, so they build a model of their own.
void openPanel(SceneIndexEnum panel, Closes closes = Closes::Last) {
    SceneTransitionManager::Instance()->AddSceneAsync(std::make_shared<SceneModel>(panel), closes);
}

/// How each button is called in reports to the publisher; some aren't reported.
const char* elementOf(HospitalTopBarButtons button) {
    switch (button) {
        case HospitalTopBarButtons::DEPARTMENTS: return "MENU_002";
        case HospitalTopBarButtons::NARRATIVE: return "MENU_003";
        case HospitalTopBarButtons::OPERATIONS: return "MENU_004";
        case HospitalTopBarButtons::MISSIONS: return "MENU_005";
        case HospitalTopBarButtons::SHOP: return "MENU_007";
        case HospitalTopBarButtons::CANCEL: return "STDP_005";
        case HospitalTopBarButtons::INFO: return "MENU_006";
        case HospitalTopBarButtons::STAFFCOLLECTION: return "INFO_003";
        case HospitalTopBarButtons::EPISODECOLLECTION: return "INFO_004";
        case HospitalTopBarButtons::POPUPOFFER: return "POFF_001";
        case HospitalTopBarButtons::DISASTER: return "MENU_008";
        // OnButtonClick takes null as a sign to report nothing. SOCIAL, EDITMODE and RESEARCH, for
        // example, end here.
        default: return nullptr;
    }
}

/// New players learn the game first.
bool isStoryFarEnoughForOffers() {
    const auto mission =
        DataManager::Instance()->GeneralDataMap.get(GeneralDataEntriesId::MissionNeededToShowStarterPack);
    const auto missions = MissionManager::Instance();
    // Without a table entry there is no gate, and offers may show from the start. A killed mission
    // counts like a completed one, or offers would stay hidden from a player whose mission was
    // killed.
    return !mission || missions->MissionHasBeenCompleted(mission->Stringvalue) ||
           missions->MissionHasBeenKilled(mission->Stringvalue);
}

// A null pack counts as not sold, so the result of a table lookup can be passed in unchecked.
bool isStillSold(const RowPtr<StoreOfferCurrencyIAPEntriesData>& pack) {
    return pack && ProfileManager::Instance()->LocalProfileData->canOfferIapProduct(*pack);
}

}  // namespace

void HospitalTopBarLogic::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(buttons, _hamburguerButton, _editModeButton, _leftButtonsGroup, _middleLeftButtonsGroup,
                            _bottomLeftButtonsGroup, _rightButtonsGroup, _departmentsButton, _narrativeButton,
                            _listMissionsNumberText, _listMissionReward, _listMissionNoRewardBG, _editModeBackground,
                            _taskHighlight, _cancelButton, _updateOfferTimer, _disasterMissionPresentIcon,
                            _gameObjectsToDeactivateByMainThread));
}

void HospitalTopBarLogic::Init(Ref<HospitalMainViewController> controller) {
    _sceneController = controller;
    const auto tables = DataManager::Instance();
    // If the entry is missing, the threshold keeps the value it had before, and the error log
    // states it.
    if (const auto level = tables->GeneralDataMap.get(GeneralDataEntriesId::PlayerLevelToDisplayPopupOffer))
        _playerLevelToDisplayPopupOffer = level->Intvalue;
    else
        GameLog::LogError(
            "PlayerLevelToDisplayPopupOffer entry doesn's exist in GeneralDataMap! _playerLevelToDisplayPopupOffer: {}",
            _playerLevelToDisplayPopupOffer);

    for (const auto& button : buttons) button->Init(this);
    // The highlight controller is looked up once. checkForHighlightsToTrigger leaves the store
    // alone if none was found.
    if (const auto store = buttonOf(HospitalTopBarButtons::SHOP))
        _storeButtonHighlightController = store->object().componentBelow<ButtonHighlightController>();
    _hamburguerButton->Init(controller);
    if (_updateOfferTimer) _updateOfferTimer->init();
    controller->Limits()->OnToggleSelectionMode.add(this, &HospitalTopBarLogic::ToggleCancelButton);
    Tarvo::Instance()->OnIAPRequestPurchase.add(this, &HospitalTopBarLogic::OnTarvoIAPRequestPurchase);
    // These two calls set the starting state. They come last because they run through the
    // visibility methods, which read the scene controller and the offer level set above.
    onEditModeActivation(false);
    ToggleCancelButton(false);
}

Ref<HospitalTopBarButtonLogic> HospitalTopBarLogic::buttonOf(HospitalTopBarButtons type) const {
    const auto found = std::ranges::find_if(buttons, [type](const auto& button) { return button->buttonType == type; });
    // Null when the list has no such button, so callers check before use. If two buttons shared a
    // type, only the first would be found, whereas ToggleButton switches both.
    return found == buttons.end() ? nullptr : *found;
}

// ---- What the buttons do ----

void HospitalTopBarLogic::OnButtonClick(HospitalTopBarButtons button) {
    const auto flow = SceneTransitionManager::Instance();
    switch (button) {
        case HospitalTopBarButtons::DEPARTMENTS:
            // Opens no panel: it drops the room selection and closes the current additive scene,
            // if there is one.
            _sceneController->GridLogic()->DeselectLastRoom();
            if (flow->IsAnyAdditiveSceneActive()) flow->CloseCurrentAdditiveScene();
            break;
        case HospitalTopBarButtons::NARRATIVE: tellStory(); break;
        case HospitalTopBarButtons::SOCIAL: openPanel(SceneIndexEnum::SocialHubScene); break;
        case HospitalTopBarButtons::MISSIONS: openPanel(SceneIndexEnum::MissionMainScene); break;
        case HospitalTopBarButtons::SHOP: openStore(); break;
        case HospitalTopBarButtons::CANCEL: _sceneController->Limits()->CancelConstructionState(false); break;
        case HospitalTopBarButtons::INFO: _sceneController->ShowHospitalInfoMenu(); break;
        case HospitalTopBarButtons::STAFFCOLLECTION:
            openPanel(SceneIndexEnum::StaffCollectionScene, Closes::Nothing);
            break;
        case HospitalTopBarButtons::EPISODECOLLECTION:
            openPanel(SceneIndexEnum::EpisodeCollectionScene, Closes::Nothing);
            break;
        case HospitalTopBarButtons::EDITMODE: toggleEditMode(); break;
        case HospitalTopBarButtons::SPECIALOFFERIAP: askForSpecialOffer(); break;
        case HospitalTopBarButtons::RESEARCH: openResearch(); break;
        case HospitalTopBarButtons::POPUPOFFER: openPanel(SceneIndexEnum::WelcomeOffer); break;
        case HospitalTopBarButtons::SKINS: openPanel(SceneIndexEnum::SkinScene); break;
        case HospitalTopBarButtons::DISASTER: openPanel(SceneIndexEnum::DisasterMainPanel); break;
        case HospitalTopBarButtons::DAILYBONUS: Requests::DailyBonusScreen(); break;
        default: break;
    }
    // The report depends on the tap alone. NARRATIVE is counted even when tellStory finds nothing
    // to tell.
    if (const char* element = elementOf(button)) AnalyticsManager::UIElementClicked(element);
    // Closes the container without a transition. While its avoidToCancelOnFocus is set, this call
    // changes nothing.
    if (button == HospitalTopBarButtons::OPERATIONS || button == HospitalTopBarButtons::INFO)
        _hamburguerButton->CancelHighlightedState(false);
}

void HospitalTopBarLogic::openStore() {
    const auto store = std::make_shared<StoreSceneModel>();
    // The store scene needs the hospital's controller, which a bare SceneModel from openPanel
    // couldn't carry.
    store->hospitalController = _sceneController;
    SceneTransitionManager::Instance()->AddSceneAsync(store, Closes::Last);
}

void HospitalTopBarLogic::openResearch() {
    // A node that is running or waiting to be claimed takes the player straight to its detail.
    // Only without one does the general research scene open.
    const auto node = ResearchNodeManager::Instance()->GetFirstRunningOrWaitingForClaimResearchNode();
    if (!node) return openPanel(SceneIndexEnum::MedicalResearchScene, Closes::Nothing);
    SceneTransitionManager::Instance()->AddSceneAsync(std::make_shared<ResearchDetailSceneModel>(node->id),
                                                      Closes::Last);
}

void HospitalTopBarLogic::toggleEditMode() {
    // The rooms are at home.
    if (const auto events = MissionEventManager::Instance(); events->IsInEventWorld()) {
        // From the event world the tap asks for a change of world instead. The wish for edit mode
        // is noted only when ChangeGameWorld answers true, so a refused change leaves no wish
        // behind for a later one.
        if (events->ChangeGameWorld(true))
            SceneTransitionManager::Instance()->menuBeforeOperation = MenuBeforeOperationEnum::EditMode;
        return;
    }
    // When the toggle answers false, neither the guide nor the zoom follows.
    if (!_sceneController->ToggleEditMode()) return;
    // An active god box on the edit button is shown in place of zooming out. If the button or its
    // controller is missing, the camera simply zooms out.
    const auto guide = _editModeButton ? _editModeButton->object().component<ButtonGodBoxController>() : nullptr;
    if (guide && guide->HasActiveGodBox())
        guide->RequestGodBoxDisplay();
    else
        _sceneController->GridLogic()->ZoomOut();
}

void HospitalTopBarLogic::askForSpecialOffer() {
    // Stops a check that is still running, so that two quick taps don't each lead to a request for
    // the splash screen.
    _offerRequest.stop();
    _offerRequest = start(InternetNotDetectedPopUpController::CheckNetworkConnectionRoutine(
        [] { Tarvo::Instance()->RequestSplashScreen("requestSplashscreenStarterPack"); }));
}

// ---- What shows ----

void HospitalTopBarLogic::onHospitalFocus(bool isInConstructionSelectionState, bool isInEditMode) {
    // While the player builds or edits, groups are hidden for a reason, so only a plain focus
    // shows them again and closes the container. The overrides and the disaster button are
    // refreshed in either case.
    if (!isInConstructionSelectionState && !isInEditMode) {
        SetButtonGroupActivation(true, true);
        _hamburguerButton->CancelHighlightedState(false);
    }
    OverrideButtonsConfigurationForFTUE();
    _sceneController->PlayerHudLogic()->ButtonOverrideForMainThread();
    RefreshDisasterNotification();
}

void HospitalTopBarLogic::onEditModeActivation(bool editModeActive) {
    // Covers the right, middle left and bottom left groups. The left group follows the selection
    // state instead, in SetButtonGroupActivation.
    showButtonsBesideRooms(!editModeActive);
    setShown(_editModeBackground, editModeActive);
    if (_editModeButton) {
        // onSelection is a switch, so it expects a resting button: a second activation in a row
        // would take the highlight back. CancelHighlightedState can be repeated without such an
        // effect.
        if (editModeActive)
            _editModeButton->onSelection();
        else
            _editModeButton->CancelHighlightedState(true);
    }
    OverrideButtonsConfigurationForFTUE();
}

void HospitalTopBarLogic::SetButtonGroupActivation(bool leftGroupActive, bool rightGroupActive,
                                                   bool forceEnableShopButton) {
    // Its buttons make no sense while the player chooses where to build, also when a panel has been looked at
    // meanwhile.
    setShown(_leftButtonsGroup, leftGroupActive && !_sceneController->Limits()->IsInSelectionState());
    setShown(_rightButtonsGroup, rightGroupActive);
    // ToggleCancelButton(false) calls this method again with both groups on and without the flag.
    // The recursion therefore ends after one level, and the second call does the refreshing that
    // is skipped here. It also replaces the group values passed in.
    if (forceEnableShopButton) return ToggleCancelButton(false);
    refreshSpecialOfferButtonState();
    refreshPopupOfferButtonState();
    OverrideButtonsConfigurationForFTUE();
    // Has to come last: the steps above may have shown the right group, which must stay hidden in
    // edit mode along with the two lower left ones.
    if (_sceneController->IsInEditMode()) showButtonsBesideRooms(false);
}

void HospitalTopBarLogic::showButtonsBesideRooms(bool areShown) const {
    for (const auto& group : {_rightButtonsGroup, _middleLeftButtonsGroup, _bottomLeftButtonsGroup})
        setShown(group, areShown);
}

void HospitalTopBarLogic::ToggleCancelButton(bool enableCancel) {
    // Cancel and store buttons take turns. With enableCancel true, cancel is shown, the store and
    // the left group are hidden, and the right group is asked for. With false the left group comes
    // back, provided the selection state has ended by then.
    setShown(_cancelButton, enableCancel);
    ToggleStoreButton(!enableCancel);
    SetButtonGroupActivation(!enableCancel, true);
}

void HospitalTopBarLogic::ToggleButton(HospitalTopBarButtons button, bool toggle) {
    // Does nothing when no button has this type, so callers needn't know which buttons the list
    // holds.
    for (const auto& each : buttons)
        if (each->buttonType == button) each->object().setActive(toggle);
}

void HospitalTopBarLogic::ToggleStoreButton(bool toggle) {
    // In the event world the store button stays hidden whatever is asked for. Showing it through
    // ToggleButton directly would bypass this rule.
    ToggleButton(HospitalTopBarButtons::SHOP, toggle && !MissionEventManager::Instance()->IsInEventWorld());
}

void HospitalTopBarLogic::pointToStore() const {
    if (const auto store = buttonOf(HospitalTopBarButtons::SHOP)) hop(store->object());
}

void HospitalTopBarLogic::SwitchNarrativeButton(bool active) {
    // True shows departments and hides the story button, false does the reverse.
    // refreshNarrativeButtonState sets the story button by whether there is a story to tell, so
    // the later of the two calls decides.
    setShown(_departmentsButton, active);
    setShown(_narrativeButton, !active);
    OverrideButtonsConfigurationForFTUE();
}

void HospitalTopBarLogic::OverrideButtonsConfigurationForFTUE() {
    // Everything is shown before anything is hidden. In a single loop, an entry that shares an
    // object with an earlier one could show again what that one had just hidden.
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.showElements();
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.TryToDeactivate();
    checkForHighlightsToTrigger();
}

void HospitalTopBarLogic::checkForHighlightsToTrigger() {
    const auto task = MissionManager::Instance()->MissionStatus.get(
        DataManager::Instance()->generalValue(GeneralDataEntriesId::MissionToGlowTaskButton).Stringvalue);
    // The task button glows only while the configured mission is in the list. With no status yet,
    // or in another state, the glow is switched off.
    setShown(_taskHighlight, task && task->missionState == MissionStates::InList);
    if (!_storeButtonHighlightController) return;
    // Requested or withdrawn on each pass, so the highlight goes away once the god box can no
    // longer be executed.
    if (GodBoxManager::CanExecuteGodBox(GodBoxID::DepartmentContentUnlocker))
        _storeButtonHighlightController->RequestHighlightNoStep();
    else
        _storeButtonHighlightController->DisableHighlightNoStep();
}

// ---- What waits for the player ----

void HospitalTopBarLogic::SetRewardAvailable(bool state) {
    // Exactly one of the two is asked to show, so they have to be switched together.
    setShown(_listMissionReward, state);
    setShown(_listMissionNoRewardBG, !state);
}

void HospitalTopBarLogic::updateReadyToClaimIcons() {
    SetRewardAvailable(MissionMainCanvasLogic::getTotalMissionsReadyToClaim() > 0);
}

void HospitalTopBarLogic::updateListMissionCount() {
    const int missions = MissionMainCanvasLogic::getCurrentAmountMissionOnSeasonList() +
                         MissionMainCanvasLogic::getCurrentAmountMissionsOnTaskList();
    // Both lists are added up: 2 missions of the season and 3 tasks show "5". At 0 the text's
    // parent is hidden, and the text with it, so no "0" appears.
    _listMissionsNumberText->setText(std::to_string(missions));
    _listMissionsNumberText->object().parent()->setActive(missions > 0);
}

void HospitalTopBarLogic::RefreshDisasterNotification() {
    const auto disasters = DisasterManager::Instance();
    const bool isAtHome = _sceneController->sceneIndex() != SceneIndexEnum::EventHospital;
    ToggleButton(HospitalTopBarButtons::DISASTER, isAtHome && disasters->IsDisasterSystemActive());
    // The mission is asked for only while there is a current disaster. Otherwise it stays null,
    // which hides the icon, as does a mission in a state other than InList.
    const auto mission = disasters->CurrentDisaster() ? disasters->GetCurrentDisasterMission() : nullptr;
    setShown(_disasterMissionPresentIcon, mission && mission->missionState == MissionStates::InList);
}

void HospitalTopBarLogic::refreshSpecialOfferButtonState() {
    // The setting is text and is compared in lower case, so "False" and "FALSE" switch the offer
    // off too. Other values leave the decision to the story progress and the checks below.
    if (lowerCase(DataManager::Instance()->generalValue(GeneralDataEntriesId::ShowSpecialOffer).Stringvalue) ==
            "false" ||
        !isStoryFarEnoughForOffers())
        return ToggleButton(HospitalTopBarButtons::SPECIALOFFERIAP, false);
    // Other packs that are sold only once are on the store's shelf.
    ToggleButton(HospitalTopBarButtons::SPECIALOFFERIAP,
                 isStillSold(DataManager::Instance()->StoreOfferCurrencyIAPEntriesDataMap.get(StoryIds::starterPack)) &&
                     !_sceneController->Limits()->IsInSelectionState());
}

void HospitalTopBarLogic::refreshPopupOfferButtonState() {
    // Needs an offer in the table, a high enough level and no building in progress. Reaching the
    // threshold is enough: if it were 5, level 5 would show the button and level 4 would not.
    const int level = ProfileManager::Instance()->LocalProfileData->PlayerRankAndLevel->Level;
    ToggleButton(HospitalTopBarButtons::POPUPOFFER, !DataManager::Instance()->PopupOfferEntriesDataList.empty() &&
                                                        level >= _playerLevelToDisplayPopupOffer &&
                                                        !_sceneController->Limits()->IsInSelectionState());
}

// ---- The story ----

std::optional<MissionManager::Narrative> HospitalTopBarLogic::hasBestNarrative() const {
    // The button's visibility and tellStory both go by this answer, so a change to the rules here
    // affects the two alike. A result that isn't empty has a mission with at least one narrative.
    const auto narrative = MissionManager::Instance()->getBestNarrativeMission();
    const auto& mission = narrative.mission;
    if (!mission) {
        GameLog::Log("No narrative mission to show at the start");
        return {};
    }
    if (mission->missionNarratives.empty()) {
        GameLog::LogError("Mission with forceNarrative flag doesn't have narrative");
        return {};
    }
    // Both conditions are needed: a story without Shownarrativeonce can be told again, however
    // often it has been shown.
    if (mission->hasShowNarrative && mission->missionData->Shownarrativeonce) {
        GameLog::Log("Narrative already show this session");
        return {};
    }
    return narrative;
}

void HospitalTopBarLogic::refreshNarrativeButtonState() {
    setShown(_narrativeButton, hasBestNarrative().has_value());
    OverrideButtonsConfigurationForFTUE();
}

void HospitalTopBarLogic::tellStory() {
    // The completion check comes first because it may change which mission is best. The story is
    // then looked up anew, since the answer that once showed the button may be out of date.
    MissionManager::Instance()->checkMissionsCompletion(false);
    auto narrative = hasBestNarrative();
    if (!narrative) return;
    // A tap tells the part before the mission: with isEnd false, DisplayNarrativeScreen takes the
    // model from before() and not from after().
    narrative->isEnd = false;
    start(DisplayNarrativeScreen(*narrative));
}

// The narrative is taken by value because the routine runs on over several frames, when the local
// one in tellStory is gone. Its mission must not be null, which hasBestNarrative has checked.
Routine HospitalTopBarLogic::DisplayNarrativeScreen(MissionManager::Narrative narrative) {
    const MissionStatus& mission = *narrative.mission;
    std::shared_ptr<MissionNarrativeSceneModel> story;
    if (narrative.isEnd) {
        story = MissionNarrativeSceneModel::after(mission);
    } else {
        const auto& goal = *mission.missionData;
        story = MissionNarrativeSceneModel::before(
            mission,
            MissionManager::getCallToActionType(goal.OBJECTIVEFAMILY, goal.Objectiveid, goal.OBJECTIVEAMOUNTDIRECTION));
        // Only a story told before the mission is counted, and only if the narrative has an active
        // mission to count it for.
        if (narrative.activeMission) MissionManager::Instance()->countNarrativeShow(narrative.activeMission);
    }
    const auto popUps = PopUpManager::Instance();
    // Closes one pop-up per frame and then looks again, so several open ones are worked off in
    // turn. The story isn't added until none is active.
    for (; popUps->IsAnyActivePopUp(); co_await nextFrame()) popUps->CloseCurrentPopUp();
    co_await SceneTransitionManager::Instance()->AddSceneAsync(story, Closes::All);
}

// ---- Offers of the publisher ----

void HospitalTopBarLogic::OnTarvoIAPRequestPurchase(const std::string& skuId) {
    GameLog::Log("IAP Request skuId:{}", skuId);
    const auto tables = DataManager::Instance();
    // The sku leads to the offer's key, and the key to the pack. An offer that isn't in the pack
    // table is not turned away: isStillSold would answer false for null, so pack is tested first
    // and the purchase goes ahead.
    const std::string offer = tables->StoreOfferCurrencyByIapIdDataMap.get(skuId);
    // The publisher doesn't know what is sold only once, and has been bought.
    if (const auto pack = tables->StoreOfferCurrencyIAPEntriesDataMap.get(offer); pack && !isStillSold(pack))
        return PopUpManager::Instance()->ShowMessage("Store/IAP_Error_PopUp_Title",
                                                     "Store/IAP_Error_Product_Unavailable");
    // The purchase may finish when these buttons are gone, so the callback tests its Ref before
    // the refresh. The reward is shown either way. The sku is copied, since the parameter is only
    // a reference and may not outlive this call.
    IAPManager::Instance()->PurchaseProductByID(skuId, Constants::REASON_SPLASH_IAP, [self = Ref(this), skuId] {
        if (self) self->OnIAPStarterPackSuccess();
        PurchaseRewardPopUpController::ShowPackage(skuId);
    });
}

void HospitalTopBarLogic::OnIAPStarterPackSuccess() {
    // The purchase may have used up the starter pack, in which case isStillSold now answers false
    // and the offer button disappears.
    refreshSpecialOfferButtonState();
    OverrideButtonsConfigurationForFTUE();
}

// ---- Hints ----

glm::vec2 HospitalTopBarLogic::getMenuPos(GodVoiceMenus type) const {
    const auto button = [&] {
        switch (type) {
            case GodVoiceMenus::Narrative: return buttonOf(HospitalTopBarButtons::NARRATIVE);
            case GodVoiceMenus::Operations: return buttonOf(HospitalTopBarButtons::OPERATIONS);
            case GodVoiceMenus::Missions: return buttonOf(HospitalTopBarButtons::MISSIONS);
            case GodVoiceMenus::Info: return buttonOf(HospitalTopBarButtons::INFO);
            case GodVoiceMenus::Store: return buttonOf(HospitalTopBarButtons::SHOP);
            // The type is written out because all returns of the lambda must have the same type as
            // buttonOf's result; a plain nullptr wouldn't compile.
            default: return Ref<HospitalTopBarButtonLogic>();
        }
    }();
    // Stands both for a menu without a button and for a button missing from the list. Callers
    // can't tell it from a real position at the origin.
    if (!button) return {0, 0};
    // A group may have been switched in this same frame, so the layout is brought up to date
    // before the position is read. The result is in this object's own space, not the button's.
    Place::of(button->object()).layOutNow();
    return Place::of(object()).toLocal(button->object().position());
}

}  // namespace game

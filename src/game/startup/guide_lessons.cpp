/*
 * Builds the table that ties the controls the guide explains to code: the screen a lesson belongs
 * to, when something covers it, when it is learnt or due, and what happens as it opens and when
 * the player presses. The small functions before the table are these conditions and actions. They
 * look up the scene or panel at the moment they run, and an action whose scene is gone usually
 * does nothing. At the end, lessons for the hospital and the store that lack a cover check receive
 * a default. A second function answers questions about missions by their id.
 */
#include "game/startup/guide_lessons.h"

#include "engine/scene/component_types.h"
#include "engine/ui/button.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/gacha_tables.h"
#include "game/data/story_ids.h"
#include "game/events/grounds/event_department_grid_logic.h"
#include "game/events/grounds/event_hospital_main_view_controller.h"
#include "game/hospital/screen/departments/department_group_menu_logic.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/skins/skin_notifiers.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department/department_ui_config.h"
#include "game/hospital/simulation/department_prerequisite_validation_logic.h"
#include "game/hospital/simulation/grid/department_construction_selection.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/board/mission_description_logic.h"
#include "game/missions/board/mission_main_canvas_logic.h"
#include "game/missions/board/mission_main_scene_controller.h"
#include "game/missions/board/mission_staff_controller.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/guidance/missions_button_guide.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/tasks/secondary_mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/used_staff_manager.h"
#include "game/staff/staff_collection_controller.h"
#include "game/staff/staff_info_card.h"
#include "game/staff/staff_more_info_scene_controller.h"
#include "game/staff/staff_slot_controller.h"
#include "game/staff/staff_sorter_logic.h"
#include "game/staff/training_canvas_logic.h"
#include "game/store/purchases/store_reward_pop_up_controller.h"
#include "game/store/store_content_logic.h"
#include "game/store/store_controller.h"
#include "game/store/store_offer_logic.h"
#include "game/store/store_scroll_view_logic.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/ui/audio_manager.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/highlight_manager.h"

#include <algorithm>

namespace game {
namespace {

constexpr const char* c_cleanSkinId = "CleanHospital";
constexpr const char* boxWithLooks = "Box_Decor";

SceneTransitionManager& flow() { return *SceneTransitionManager::Instance(); }
// Null while another scene is the current one, which is why the conditions and actions below test
// it before they reach for the HUD or the grid.
Ref<HospitalMainViewController> hospital() { return flow().currentScene<HospitalMainViewController>(); }

// The cast makes one null out of two cases, no controller for that scene and a controller of
// another type, so a single test is enough for callers.
template <class Controller>
Ref<Controller> panel(SceneIndexEnum scene) {
    return dynamic_cast<Controller*>(flow().GetLastSceneControllerOnScreenOfType(scene).get());
}

void playSound(AudioEventsType sound) { AudioManager::Instance()->PlaySFX(sound); }

/// The player has used a control by way of the guide.
void countAsUsed(const std::string& highlightId) {
    HighlightManager::Instance()->RequestHighlightInteraction(highlightId);
}

// The button is fixed when the table is built, but the hospital is looked up at each press. One
// taken while building could be null, or belong to a scene that has gone since.
std::function<void()> pressesTopBar(HospitalTopBarButtons button) {
    return [button] {
        if (!hospital()) return;
        playSound(AudioEventsType::ButtonSelectHospital);
        hospital()->HudLogic()->OnButtonClick(button);
    };
}

/// Its settings, and the surgeries for practice.
bool isHospitalMenuOpen() { return hospital() && !hospital()->IsSceneCameraEnabled(); }

/// The store asks whether the player wants it.
bool isOfferChosen() {
    // Without a store on screen nothing is being asked, so the answer is false. `guideLessons`
    // gives this check to store lessons that bring none of their own.
    const auto store = panel<StoreController>(SceneIndexEnum::StoreScene);
    return store && std::ranges::any_of(store->object().componentsBelow<StoreOfferLogic>(), &StoreOfferLogic::isAsking);
}

Ref<StoreScrollViewLogic> shelfOf(StoreTabsType tab) {
    const auto store = panel<StoreController>(SceneIndexEnum::StoreScene);
    return store ? store->ContentLogic()->GetScrollViewLogicWithTabType(tab) : nullptr;
}

/// Whoever looks at other goods hears about these once they are back.
std::function<bool()> isNotOn(StoreTabsType tab) {
    return [tab] {
        // Covered in three cases: the shelf is missing, it is inactive, or an offer asks its
        // question. The last must be tested here, since a lesson with its own check does not
        // receive the default `isOfferChosen`.
        const auto shelf = shelfOf(tab);
        return !shelf || !shelf->object().isActive() || isOfferChosen();
    };
}

/// It may stand off the edge.
std::function<void()> scrollsTo(StoreTabsType tab, const char* offer) {
    return [tab, offer] {
        if (const auto shelf = shelfOf(tab)) shelf->FocusOnOffer(offer, false);
    };
}

// Places for staff

Ref<StaffSlotController> firstPlaceIn(DepartmentType type) {
    // The search can end at each step: no hospital, no department of the type, an empty container,
    // no signs, no staff logic or no places. All of these give null, so callers need to know one
    // case only.
    const auto container = hospital() ? hospital()->GridLogic()->GetFirstDepartmentOfType(type) : nullptr;
    const auto department = container ? container->CurrentDepartment() : nullptr;
    const auto signs = department ? department->UiConfig() : nullptr;
    if (!signs || !signs->editStaffLogic || signs->editStaffLogic->StaffSlots().empty()) return nullptr;
    return signs->editStaffLogic->StaffSlots().front();
}

/// As a finger does, so that the marks of a mission go on as well.
std::function<void()> tapsFirstPlaceIn(DepartmentType type) {
    return [type] {
        const auto place = firstPlaceIn(type);
        // The click goes through the place's own button, so nothing is reported with `countAsUsed`
        // here. A button that cannot be pressed at the moment is left alone.
        const Ref<Button> touch = place ? place->object().componentBelow<Button>() : nullptr;
        if (touch && touch->canBePressed()) touch->onPointerClick(0);
    };
}

// Anybody on the sofa counts. Without a break room the answer is false, so the lesson is not taken
// for learnt before the room exists.
bool isSofaTaken() {
    const auto sofa = firstPlaceIn(DepartmentType::BREAK_ROOM);
    return sofa && sofa->State() == SlotState::Occupied;
}

bool isTiredNurseGone() {
    // Must come first: outside the hospital `firstPlaceIn` gives null, which the test at the end
    // would take for an empty desk, and the lesson would count as learnt.
    if (!hospital()) return false;
    const auto desk = firstPlaceIn(DepartmentType::RECEPTION);
    const auto nurse = profile().GetStaffProfileDataByType(StoryIds::tiredNurse);
    const auto atDesk = desk ? desk->selection().currentStaffData : nullptr;
    // Inside the hospital this is false only when she herself sits at the desk. If her id is 7, a
    // desk that holds 7 gives false, while 9, an empty place, no desk at all or a nurse who is not
    // in the profile gives true.
    return !desk || desk->State() != SlotState::Occupied || !nurse || !atDesk || atDesk->StaffID != nurse->StaffID;
}

void showMission() { MissionManager::Instance()->CheckInListMissionsForCameraFocus(); }

/// The guide is a bit tired herself.
void showWhoNeedsRest() {
    // The argument is a difference and not a level: at an energy of 100 it is -32, at 40 it is 28.
    if (const auto guide = profile().GetStaffProfileDataByType(StoryIds::guide))
        guide->updateEnergy(68 - guide->EnergyCurrentFloat);
    showMission();
}

// Building

void chooseSiteForOperatingRoom() {
    if (!panel<StoreController>(SceneIndexEnum::StoreScene) || !hospital()) return;
    playSound(AudioEventsType::ButtonSelectHospital);
    // The type is stored in the hospital's limits because the store closes below.
    // `buildOnChosenSite` reads it from there when the player has picked a site.
    hospital()->Limits()->SetSelectionState(DepartmentType::OPERATING_ROOM);
    countAsUsed("STORE_DEPARTMENT_OPERATING_ROOM");
    flow().CloseAllAditiveScenes();
}

void buildOnChosenSite() {
    const auto site = hospital() ? hospital()->GridLogic()->LastPlacementSelectedForConstruction : nullptr;
    if (!site) return;
    playSound(AudioEventsType::OperatingRoom);
    // Read before `OnAccept`, so that the id below names the chosen room even if accepting ends
    // the selection. For an operating room the id is `BUILD_SITE_OPERATING_ROOM`.
    const DepartmentType type = hospital()->Limits()->SelectionTargetRoom();
    site->object().require<DepartmentConstructionSelection>().OnAccept();
    countAsUsed("BUILD_SITE_" + enumName(type));
}

/// Its menu has what the guide explains.
std::function<bool()> isNotChosen(DepartmentType type) {
    return [type] {
        // No grid and no selected room count as not chosen, just like a room of another type. The
        // menu is tested here too, because a lesson with its own check is passed over by the loop
        // at the end of `guideLessons`.
        const auto grid = hospital() ? hospital()->GridLogic() : nullptr;
        const auto room = grid ? grid->departmentAt(grid->CurrentSelectedIndex()) : nullptr;
        return !room || room->DepartmentType() != type || isHospitalMenuOpen();
    };
}

void hurryBuilders() {
    if (!hospital()) return;
    // This finishes whatever is current and does not look at its type. The fixed ward id below
    // fits because the lesson is covered until a ward is selected.
    hospital()->GridLogic()->FinishCurrentDepartmentProcess();
    playSound(AudioEventsType::ButtonUpgrade);
    countAsUsed("DEPARTMENT_FINISH_WARD");
}

void showCash() {
    // Comes before the view moves, so that no panel is left above the room, and happens even when
    // there is no hospital or operating room to show.
    flow().CloseAllAditiveScenes();
    const auto container =
        hospital() ? hospital()->GridLogic()->GetFirstDepartmentOfType(DepartmentType::OPERATING_ROOM) : nullptr;
    if (container && container->CurrentDepartment()) container->CurrentDepartment()->ZoomOutToRoom(-1);
}

/// Half of the view that showed the room is lawn.
void showHouse() {
    if (hospital()) hospital()->GridLogic()->ZoomOut();
}

/// The player may have had the idea before the mission: then the builders are at it.
bool isFirstUpgradeBegun() { return !MissionsButtonGuide::isPlayerNeeded(StoryIds::firstUpgrade); }

bool ownsRoomWithSurgeries() {
    using enum DepartmentType;
    // One of the three is enough for the lesson to count as learnt. With none of them, `isDue`
    // still holds it back until the prerequisites of the emergency room are done.
    return std::ranges::any_of(std::array{EMERGENCY_ROOM, ICU, CLEAN_ROOM},
                               [](DepartmentType type) { return profile().GetOwnedRoomAmount(type, 0) > 0; });
}

bool canExecuteGodBoxForDepartmentPrerequisites(DepartmentType departmentToCheck) {
    const auto row = DataManager::Instance()->RoomsTypeDataMap.get(departmentToCheck);
    // A type without a row in the table has no known prerequisites and is treated as not
    // available. For the others the validator must be filled from the row before it is asked.
    if (!row) return false;
    DepartmentPrerequisiteValidationLogic validator;
    validator.InitPrerequisitesData(*row, 1);
    return validator.AreAllPrerequisitesDone();
}

// Missions

Ref<MissionDescriptionLogic> shownMission() {
    const auto board = panel<MissionMainSceneController>(SceneIndexEnum::MissionMainScene);
    return board ? board->UILogic()->GetMissionDescriptionLogic() : nullptr;
}

void chooseTeam() {
    const auto mission = shownMission();
    const auto place = mission ? mission->missionStaffController->GetStaffSlotIndex(0) : nullptr;
    // The use is reported only after a real click, so a board that is closed or has no first place
    // reports nothing.
    if (!place) return;
    place->onClickSlot();
    countAsUsed("MISSION_STAFF_SLOT");
}

// Serves both `RushPassiveMissionButton` and `SnippetMissionButton`, which press the same button
// of the board.
void pressMissionButton() {
    if (!shownMission()) return;
    shownMission()->onButtonClick();
    countAsUsed("MISSION_ACTION");
}

// Staff

void openGuidesCard() {
    const auto collection = panel<StaffCollectionController>(SceneIndexEnum::StaffCollectionScene);
    const auto card = collection ? collection->GetSpecificCreatedCard(StoryIds::guide) : nullptr;
    // The collection may have no card for her; then nothing is pressed, nothing is reported and
    // the next lesson is not requested.
    if (!card) return;
    card->onStaffMoreInfoSceneButtonClick();
    countAsUsed("STAFF_CARD_Nurse_Hallorin");
    // Leads on to the lesson on her own screen. That one stays covered until the screen is there
    // and she can be trained.
    GodBoxManager::RequestGodBoxDisplay(GodBoxID::StaffInfoButton);
}

/// Nobody can train her while she is on a mission.
bool isGuideAway() {
    const auto guide = profile().GetStaffProfileDataByType(StoryIds::guide);
    // When she is not in the profile she does not count as away; `openGuidesCard` then finds no
    // card and does nothing.
    return guide && UsedStaffManager::Instance().IsBusy(guide->StaffID);
}

bool isTrainingImpossible() {
    const auto person = panel<StaffMoreInfoSceneController>(SceneIndexEnum::StaffInfoScene);
    // Also true while the person's screen is missing, so the lesson stays covered until there is
    // something to press.
    return !person || !person->CanvasLogic()->canTrain(TrainingItemTypes::Dedication);
}

void trainDedication() {
    const auto person = panel<StaffMoreInfoSceneController>(SceneIndexEnum::StaffInfoScene);
    if (!person) return;
    person->CanvasLogic()->onCardUsed(TrainingItemTypes::Dedication);
    countAsUsed("TRAINING_BUTTON");
}

void showMostTiredFirst() {
    if (const auto collection = panel<StaffCollectionController>(SceneIndexEnum::StaffCollectionScene))
        collection->CustomSpecialSorting(true);
}

RecordPtr<ProfileStaffData> mostTired() {
    const auto collection = panel<StaffCollectionController>(SceneIndexEnum::StaffCollectionScene);
    // The person is found by energy and not taken from the first card, so the result does not rest
    // on `showMostTiredFirst` having sorted the collection.
    return collection ? StaffSorterLogic::GetStaffWithLessEnergy(collection->everybody()) : nullptr;
}

int hotDrinks() { return GameData::Items()->get(ConsumableType::EnergyNormal)->CurrentAmount(); }

/// The question stays as it is while it is explained.
void holdUpgradeQuestion() {
    // Belongs together with `answerUpgradeQuestion`: the pop-up is blocked as the lesson opens,
    // and the press that follows frees it. Without that second call the player could not answer.
    if (const auto question = PopUpManager::Instance()->CurrentPopUpController()) question->ToggleInteraction(false);
}
void answerUpgradeQuestion() {
    // Gives no answer itself. It only lets the question react again, and the choice stays with the
    // player.
    if (const auto question = PopUpManager::Instance()->CurrentPopUpController()) question->ToggleInteraction(true);
}

// Looks

/// It stays open while the guide goes on.
void openMenu() {
    // Needs the hospital, which both callers have tested. The mark is set before the menu opens,
    // and the press is left out if it is open already, so the menu is open afterwards in either
    // case.
    const auto menu = hospital()->HudLogic()->HamburgerButton();
    menu->avoidToCancelOnFocus = true;
    if (!menu->isOpen()) menu->OnButtonClick();
}

void openMenuWithLooks() {
    if (!hospital()) return;
    playSound(AudioEventsType::ButtonSelectHospital);
    openMenu();
    // The lesson asked for here explains an entry of the menu, so the menu has to be open by now.
    GodBoxManager::RequestGodBoxDisplay(GodBoxID::HospitalSkinsHudButton);
}

void wearCleanLook() {
    // With an owned amount of 0 nothing is changed or saved, and the screen stays open.
    if (!panel<SceneController>(SceneIndexEnum::SkinScene) || profile().GetOwnedSkinAmount(c_cleanSkinId) == 0) return;
    // The profile changes before the notifier runs, so that whoever reads the current look on that
    // signal finds the new one.
    profile().CurrentSkinId = c_cleanSkinId;
    ProfileManager::Instance()->SaveAfterFrame();
    SkinComponentsNotifier::TriggerSkinChanged();
    playSound(AudioEventsType::ButtonSelectHospital);
    flow().CloseAllAditiveScenes();
}

bool isBoxWithLooksOffered() {
    const auto box = DataManager::Instance()->GachaBoxesData.get(boxWithLooks);
    // The minimum itself is enough: with 4 in the table, level 3 is too low and level 4 is offered
    // the box. A box that is missing from the table is not offered.
    return box && profile().PlayerRankAndLevel->Level >= box->Reputationminumum;
}

// Events

/// The event's signs would lie over the patient; they come back with the player.
void pointOutEventPatient() {
    const auto grounds = flow().currentScene<EventHospitalMainViewController>();
    const auto departments = EventDepartmentGridLogic::Instance();
    if (!grounds || !departments) return;
    grounds->ToggleEventSigns(false);
    // `visitEventPatient` asks `firstWithPatient` again and remembers nothing from here, so the
    // press goes to the department that is first at that time.
    departments->PointOutDepartment(departments->firstWithPatient());
}

void visitEventPatient() {
    if (const auto departments = EventDepartmentGridLogic::Instance())
        departments->ClickOnDepartment(departments->firstWithPatient());
}

bool isSurgeryPaused() {
    const auto surgery = flow().currentScene<BriefSceneController>();
    return surgery && surgery->isPauseShown();
}

void resumeEmergency() {
    if (const auto surgery = flow().currentScene<BriefSceneController>()) surgery->resumeQteFast();
}

}  // namespace

// An entry names only what it needs, and the fields left out stay empty. The functions are stored
// here and not run, so the table can be built before any of the scenes exists.
GuideLessons guideLessons() {
    using enum GodBoxID;
    using enum SceneIndexEnum;
    // Shared by the button, the slider and the paddle: the three belong to one scene, are covered
    // by the same pause and go on in the same way.
    const GuideLesson emergency{.screen = OperationScene, .isCovered = isSurgeryPaused, .presses = resumeEmergency};
    GuideLessons lessons{
        // The first rooms
        {AcceptNameChangeButton,
         {.screen = HospitalMainView,
          .isLearnt = [] { return profile().HasTutorialBeenSeen(enumName(TutorialId::MissionReel)); },
          .presses = pressesTopBar(HospitalTopBarButtons::MISSIONS)}},
        {MissionStructureButton, {.screen = MissionMainScene}},
        {StoreDepartmentButton, {.screen = StoreScene, .presses = chooseSiteForOperatingRoom}},
        {DepartmentSelectionButton, {.screen = HospitalMainView, .presses = buildOnChosenSite}},
        // Only there do the builders hurry for nothing.
        {RushDepartmentButton,
         {.screen = HospitalMainView, .isCovered = isNotChosen(DepartmentType::WARD), .presses = hurryBuilders}},
        {DepartmentContentUnlocker,
         {.screen = StoreScene,
          .isCovered = isNotOn(StoreTabsType::Departments),
          .isLearnt = ownsRoomWithSurgeries,
          .isDue = [] { return canExecuteGodBoxForDepartmentPrerequisites(DepartmentType::EMERGENCY_ROOM); },
          .opens = scrollsTo(StoreTabsType::Departments, "Room_Emergency")}},
        {HospitalExpansion, {.screen = HospitalMainView}},
        {CollectCashMissionButton, {.screen = HospitalMainView, .opens = showCash, .leadsOn = showHouse}},
        {DepartmentUpgradeSelect, {.screen = HospitalMainView, .isLearnt = isFirstUpgradeBegun}},
        {DepartmentUpgradeButton,
         {.screen = HospitalMainView,
          .isCovered = isNotChosen(DepartmentType::OPERATING_ROOM),
          .isLearnt = isFirstUpgradeBegun}},
        {DepartmentUpgradePopup,
         {.screen = HospitalMainView,
          .popUp = PopUpSceneIndex::UpgradeConfirmationPopUp,
          .opens = holdUpgradeQuestion,
          .presses = answerUpgradeQuestion}},
        {PerkScreen, {.screen = PerkScene}},

        // Who works where
        {PreEditModeButton,
         {.screen = HospitalMainView,
          .presses =
              [] {
                  // Not made with `pressesTopBar`, because this press has another sound and must
                  // also be reported as used.
                  if (!hospital()) return;
                  playSound(AudioEventsType::ButtonUpgrade);
                  hospital()->HudLogic()->OnButtonClick(HospitalTopBarButtons::EDITMODE);
                  countAsUsed("TOPBAR_EDITMODE");
              }}},
        {StaffRemovalButton,
         {.screen = HospitalMainView,
          .isLearnt = isTiredNurseGone,
          .opens = showWhoNeedsRest,
          .presses = tapsFirstPlaceIn(DepartmentType::RECEPTION)}},
        {StaffAddButton,
         {.screen = HospitalMainView,
          .isLearnt = isSofaTaken,
          .opens = showMission,
          .presses = tapsFirstPlaceIn(DepartmentType::BREAK_ROOM)}},

        // Missions
        {PassiveStaffButton, {.screen = MissionMainScene, .presses = chooseTeam}},
        {RushPassiveMissionButton, {.screen = MissionMainScene, .presses = pressMissionButton}},
        {SnippetMissionButton, {.screen = MissionMainScene, .presses = pressMissionButton}},

        // Staff
        {StaffTrainingButton, {.screen = StaffCollectionScene, .isCovered = isGuideAway, .presses = openGuidesCard}},
        {StaffInfoButton, {.screen = StaffInfoScene, .isCovered = isTrainingImpossible, .presses = trainDedication}},
        {EnergyOpenHambugerButton, {.screen = HospitalMainView}},
        {EnergyOpenStaffCollectionButton, {.screen = HospitalMainView}},
        {EnergyOpenStaff, {.screen = StaffCollectionScene, .opens = showMostTiredFirst, .shows = mostTired}},
        {EnergyGive, {.screen = StaffInfoScene, .shows = hotDrinks}},

        // Surgery
        {QteButton, emergency},
        {QteSlider, emergency},
        {QtePaddle, emergency},

        // Research
        {ResearchTopics, {.screen = HospitalMainView, .presses = pressesTopBar(HospitalTopBarButtons::RESEARCH)}},
        {ResearchTree, {.screen = MedicalResearchScene}},
        {ResearchNode, {.screen = MedicalResearchTreeScene}},
        {ResearchRunning, {.screen = HospitalMainView}},
        {ResearchClaim, {.screen = MedicalResearchTreeDetailScene}},

        // The store, and new looks
        {RecruitmentGodBox, {.screen = StoreScene}},
        {DepartmentSkinGacha,
         {.screen = StoreScene,
          .isCovered = isNotOn(StoreTabsType::Recruitment),
          .isDue = isBoxWithLooksOffered,
          .opens = scrollsTo(StoreTabsType::Recruitment, boxWithLooks)}},
        {BuilderConsumableSplash, {.screen = StoreScene}},
        {HospitalSkinsHamburgerButton, {.screen = HospitalMainView, .presses = openMenuWithLooks}},
        {HospitalSkinsHudButton,
         {.screen = HospitalMainView, .presses = StoreRewardPopUpController::SkinsOnCloseLastGodbox}},
        {HospitalSkinEquip, {.screen = SkinScene, .presses = wearCleanLook}},

        // Other players, disasters and events
        {SocialLoginHamburgerButton,
         {.screen = HospitalMainView,
          .presses =
              [] {
                  // Both calls below need the hospital, and `openMenu` does not test for it.
                  if (!hospital()) return;
                  openMenu();
                  hospital()->TriggerSocialHudButtonGodBox();
              }}},
        {SocialLoginHudButton, {.screen = HospitalMainView}},
        {DisasterButton, {.screen = HospitalMainView, .presses = pressesTopBar(HospitalTopBarButtons::DISASTER)}},
        {DisasterMissionButton, {.screen = DisasterMainPanel}},
        {DisasterTab, {.screen = DisasterMainPanel}},
        {EventFirstMissionStart,
         {.screen = EventHospital, .opens = pointOutEventPatient, .presses = visitEventPatient}},
        {EventFirstMissionComplete, {.screen = EventHospital}},
        {EventFirstMissionRewardReady, {.screen = EventHospital}},
    };
    // Fills in the default checks. A lesson with its own is skipped, so such a check for the
    // hospital or the store has to include the default itself, as `isNotChosen` and `isNotOn` do.
    // Lessons on other screens that have no check stay without one.
    for (auto& [id, lesson] : lessons) {
        if (lesson.isCovered) continue;
        if (lesson.screen == HospitalMainView) lesson.isCovered = isHospitalMenuOpen;
        if (lesson.screen == StoreScene) lesson.isCovered = isOfferChosen;
    }
    return lessons;
}

// Hands the guide two questions that she can ask by mission id. Completion is asked of
// `MissionManager` alone, while the state draws on three managers and the profile.
GuideMissions missionsOfGuide() {
    return {
        .stateOfListed = [](const std::string& id) -> std::optional<std::string> {
            // There are three kinds of answer: no value when none of the managers lists the
            // mission, the name of its state when the profile has one, and an empty text when it
            // is listed without a stored state. The first and the last mean different things and
            // must be kept apart.
            if (!MissionManager::Instance()->isMissionActive(id) &&
                !PassiveMissionManager::Instance()->isMissionInList(id) &&
                !SecondaryMissionManager::Instance()->isMissionInList(id))
                return {};
            // These states are looked up before the passive ones, so an id that stands in both
            // maps gives the state from here.
            if (const auto mission = profile().MissionStates.get(id))
                return std::string(enumName(mission->missionState));
            if (const auto mission = profile().PassiveMissionStates.get(id))
                return std::string(enumName(mission->passiveMissionState));
            return "";
        },
        .isCompleted = [](const std::string& id) { return MissionManager::Instance()->MissionHasBeenCompleted(id); },
    };
}

}  // namespace game

/*
 * Runs the staff tray from the tap on a slot to the choice of a member. showTray remembers the
 * calling slot and builds, filters and sorts one entry per known member; until hideTray forgets
 * that slot, the other steps read from it what is wanted. frameStep then watches for taps outside,
 * for members who become free or busy, and for energy. Where nobody can be chosen, the tray offers
 * ways out: free somebody, collect a reward or train. Routines started there go on after the tray
 * has closed and may lead the player back.
 */
#include "game/staff/staff_tray_manager.h"

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "engine/ui/ui.h"
#include "game/backend/bridge/free_screen.h"
#include "game/core/assets/pictures.h"
#include "game/core/connection/time_manager.h"
#include "game/core/coroutine_runner.h"
#include "game/core/extensions.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/story_ids.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department/department_ui_config.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/board/mission_main_canvas_logic.h"
#include "game/missions/guidance/missions_button_guide.h"
#include "game/missions/mission_staff.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/services/used_staff_manager.h"
#include "game/staff/staff_energy_regenerator_manager.h"
#include "game/staff/staff_info_card.h"
#include "game/staff/staff_more_info_scene_model.h"
#include "game/staff/staff_slot_controller.h"
#include "game/staff/staff_slot_empty_controller.h"
#include "game/staff/staff_slot_requirements_controller.h"
#include "game/staff/staff_sorter_logic.h"
#include "game/ui/highlight_manager.h"
#include "game/ui/models/mission_main_scene_model.h"

#include <algorithm>

namespace game {
namespace {

const Registered<StaffTrayManager> registered;

/// The first surgeon gets her place.
void reportTutorialStep(const ProfileStaffData& chosen, DateTime start) {
    if (chosen.StaffTypeID != StoryIds::firstSurgeon || !AnalyticsManager::isTutorialStepTarvoMissionActive()) return;
    const auto mission = MissionManager::Instance()->MissionStatus.get(StoryIds::firstShift);
    // The step is reported only while the first shift is still waiting in the list; a later choice
    // of the same surgeon doesn't count.
    if (mission && mission->missionState == MissionStates::InList)
        AnalyticsManager::GeneralTutorialStepTarvo("020", "AssignMorvane", "019", "DailyRoutine",
                                                   TimeManager::Instance()->CurrentTime() - start);
}

/// Whether a place shows between the tray and the counters.
bool isInSafeArea(const SceneObject& slot) {
    // Shares of the screen's height: a place at 0.25 is on the screen, and yet counts as hidden
    // because it lies below 0.3.
    constexpr float lowest = 0.3f, highest = 0.9f;
    const glm::vec3 shown = Camera::main()->worldToViewport(slot.position());
    return shown.x >= 0 && shown.x <= 1 && shown.y >= lowest && shown.y <= highest;
}

int staffInRooms() {
    return static_cast<int>(std::ranges::count_if(profile().StaffOwned, [](const auto& staff) {
        return ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staff->StaffID) != nullptr;
    }));
}

/// Before that, no hand leads back to the board, from where the player has come.
Routine waitUntilSomebodyIsFree(Ref<HospitalMainViewController> hospital) {
    const Hold quiet = MissionsButtonGuide::rest();
    // Taken before the wait, as the number to compare with: with 5 at work, the wait ends at 4.
    // Moving somebody from one room to another leaves the number as it is, and the wait goes on.
    const int before = staffInRooms();
    co_await until([=] { return !hospital->IsInEditMode() || staffInRooms() < before; });
}

/// Whoever has left a mission or research to free somebody for it comes back to it.
Routine returnToTask(Ref<HospitalMainViewController> hospital, SceneModelPtr panel) {
    co_await until([=] { return !hospital->IsInEditMode(); });
    // If something else has taken the screen meanwhile, the panel isn't opened over it.
    if (!isScreenFree()) co_return;
    // The board gets a new model with the mission that was last shown; other panels come back with
    // the model they had.
    if (panel->sceneIndex == SceneIndexEnum::MissionMainScene)
        panel = std::make_shared<MissionMainSceneModel>(MissionManager::Instance()->lastShownOnBoard);
    SceneTransitionManager::Instance()->AddSceneAsync(panel);
}

bool isAmongRooms() {
    const auto hospital = SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
    return hospital && hospital->IsInEditMode();
}

/// From a festival, the way home leads through another scene.
Routine wayToRooms() {
    // Ends on arrival, but also when the change to edit mode is no longer pending. Callers
    // therefore have to ask isAmongRooms afterwards.
    co_await until([flow = SceneTransitionManager::Instance()] {
        return isAmongRooms() || flow->menuBeforeOperation != MenuBeforeOperationEnum::EditMode;
    });
}

/// To where whoever is to be freed can be taken out of their room.
Routine leadToCardOf(int staffId) {
    co_await wayToRooms();
    // Looked up only after the wait, since the member may have left the room by then. Without a
    // room, or outside edit mode, nothing is pointed out.
    const auto room = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staffId);
    const auto department = room && isAmongRooms() ? DepartmentGridLogic::departmentInRoom(room->RoomNumber) : nullptr;
    if (department) department->UiConfig()->editStaffLogic->leadToCardOf(staffId);
}

/// Until the player has done with the rooms, nobody has a place in two teams.
Routine takePlaceOnceFree(int staffId, std::shared_ptr<std::vector<int>> team, int place) {
    co_await wayToRooms();
    // The wait before this one is needed: while the player is still on the way, isAmongRooms is
    // false and this one would end at once.
    co_await until([] { return !isAmongRooms(); });
    // Somebody who is still at work, or has been given another task, doesn't get the place. The
    // shared pointer keeps the team alive though the tray has closed.
    if (UsedStaffManager::Instance().isFree(staffId)) team->at(static_cast<std::size_t>(place)) = staffId;
}

/// Whoever has left a festival to free somebody for it comes back to it.
Routine returnToFestival() {
    co_await wayToRooms();
    // The way to the rooms was given up, so there is nothing to come back from.
    if (!isAmongRooms()) co_return;
    const auto hospital = SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
    hospital->start(waitUntilSomebodyIsFree(hospital));
    co_await until([] { return !isAmongRooms(); });
    const auto events = MissionEventManager::Instance();
    // The festival may have ended during the visit, or the player may be back in it already; then
    // the world stays as it is.
    if (isScreenFree() && events->IsAnyEventActive() && !events->IsInEventWorld()) events->ChangeGameWorld(true);
}

}  // namespace

void StaffTrayManager::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(_staffSlotTemplate, _staffEmptySlotTemplate, _contentAnchor, _contentScrollrect,
                            _staffCategoryLabel, _question, _staffCategoryIcon, _requirements, _nobodyGroup,
                            _howToFreeGroup, _howToFreeTitle, _theirCard, _assignStepGroup, _howToCollectGroup,
                            _boardStepGroup, _howToTrainGroup, _iconPerStaffCategory, _minMainThreadToShowEmptySlot));
    fields.method("hideTray", this, &StaffTrayManager::hideTray);
    fields.method("goToRooms", this, &StaffTrayManager::goToRooms);
    fields.method("goToMissions", this, &StaffTrayManager::goToMissions);
    fields.method("goToTraining", this, &StaffTrayManager::goToTraining);
}

void StaffTrayManager::created() {
    if (Ui::exists()) Ui::get().onRefusedTap.add(this, &StaffTrayManager::answerRefusedTap);
}

void StaffTrayManager::init(Ref<HospitalMainViewController> controller) {
    _sceneController = controller;
    hideTray();
}

// Open and closed

void StaffTrayManager::showTray(Ref<StaffSlotController> staffSlotTrayCaller) {
    // Only another slot loses its mark; a second tap on the same one keeps it.
    if (_staffSlotTrayCaller && _staffSlotTrayCaller != staffSlotTrayCaller) _staffSlotTrayCaller->removeSelection();
    _staffSlotTrayCaller = staffSlotTrayCaller;
    // Lets isOutside notice when another scene has come to lie over the tray.
    _sceneOfCaller = SceneTransitionManager::Instance()->GetLastSceneIndexOnScreen();
    // Forgets an earlier press, so that the release of the tap that opened the tray doesn't close
    // it.
    _isPressedOutside = false;
    SetStaffCategoryInfo(staffSlotTrayCaller->selection().staffCategory);
    // The tray may cover the slot's own word of what it needs.
    const StaffSlotRequirements needs = staffSlotTrayCaller->requirements();
    _requirements->object().setActive(needs.energy > 0 || needs.statLevel > 0);
    _requirements->Initialize(needs);
    object().setActive(true);
    // A sign in the hospital may have led from edit mode to a screen with places of its own.
    if (_sceneController->IsInEditMode() && staffSlotTrayCaller->EditLogic()) {
        // Held in a member, so the hospital ignores gestures until hideTray lets go of it.
        _gestureBlock = InputManager::Instance()->DeactivateInput(true);
        // While the view still moves, nobody knows where the place will be.
        if (const SceneObject& slot = staffSlotTrayCaller->object();
            !isInSafeArea(slot) || _sceneController->IsViewMoving())
            _sceneController->MoveToSlotInEditMode(slot);
    }
    // Comes before refreshTray, which sorts by these values.
    _sceneController->StaffEnergyRegenerator()->doUpdateStaffEnergy();
    refreshTray();
}

void StaffTrayManager::hideTray() {
    // The member is already null when removeSelection runs, so whatever that call sets off finds
    // the tray without a caller.
    if (const auto caller = std::exchange(_staffSlotTrayCaller, nullptr)) caller->removeSelection();
    _nextLookAtEnergy.restart();
    _gestureBlock = {};
    if (_contentScrollrect && object().isActive()) _contentScrollrect->setContentPosition({0, 0});
    object().setActive(false);
}

void StaffTrayManager::watchForClickOutside() {
    for (const Touch& touch : Input::get().touches()) {
        // A tap closes the tray only if it both begins outside and ends. A drag that starts on the
        // tray and is released elsewhere leaves it open.
        if (touch.phase == TouchPhase::Began) _isPressedOutside = isOutside(touch.position);
        if (touch.phase == TouchPhase::Ended && _isPressedOutside) return onClickOutsideTray();
    }
}

bool StaffTrayManager::isOutside(glm::vec2 pixel) const {
    // A message, or the guide, lies over the tray and takes that tap.
    if (PopUpManager::Instance()->IsAnyActivePopUp() ||
        SceneTransitionManager::Instance()->GetLastSceneIndexOnScreen() != _sceneOfCaller)
        return false;
    const auto touched = Ui::get().hitTest(pixel).graphic;
    // Nothing of the interface lies under the finger, so the tap went to the hospital itself.
    if (!touched) return true;
    // Another slot takes the tray over.
    return !touched->object().componentAbove<StaffTrayManager>() &&
           !touched->object().componentAbove<StaffSlotController>();
}

void StaffTrayManager::onStaffSelected(const RecordPtr<ProfileStaffData>& staffData) {
    // Copied because hideTray clears the member, while the slot is still needed for the last call.
    const Ref<StaffSlotController> caller = _staffSlotTrayCaller;
    // If the member is too tired, the tray stays open for another choice.
    if (!caller || !caller->checkEnergyForWork(*staffData)) return;
    reportTutorialStep(*staffData, _sceneController->TutorialStepStartTime);
    // Closing comes first: it removes the selection from the slot, which then takes the member as
    // its last step.
    hideTray();
    caller->selectStaffForSlot(staffData);
}

// Who is in it

void StaffTrayManager::initializeAllStaff() {
    const bool isGuided = _staffSlotTrayCaller->isFilledByGuide();
    for (const auto& staff : ProfileManager::Instance()->LocalProfileData->StaffOwned) {
        // Sorting needs the table row of each entry, so members of a type without one get no
        // entry.
        if (!DataManager::Instance()->StaffConfigurationDataMap.contains(staff->StaffTypeID)) continue;
        // Entries are kept by member and used again; only a member seen for the first time has a
        // null one here.
        auto& entry = _staffOwnedSlots[staff->StaffID];
        if (!entry) {
            SceneObject& made = World::get().instantiate(_staffSlotTemplate, _contentAnchor.get());
            entry = &made.require<StaffSlotController>();
        }
        StaffSlotController::Selection selection;
        // In the tray the number of a slot is the id of its member, not a place in a team.
        selection.slotNumber = staff->StaffID;
        selection.currentStaffData = staff;
        selection.hospitalController = _sceneController;
        selection.clickType = OccupiedSlotClickType::SelectOnTray;
        entry->initForDepartmentLayout(_staffSlotTrayCaller->EditLogic());
        entry->initForSelection(std::move(selection));
        entry->showStat(_staffSlotTrayCaller->selection().statType);
        entry->showBusyStatus(isGuided);
    }
    if (const auto highlights = HighlightManager::Instance()) highlights->RequestHighlightRefresh();
}

void StaffTrayManager::showEmptySlotOnTray() {
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    // Made once, and after that only shown, hidden and moved.
    if (!_staffEmptySlot) {
        _staffEmptySlot = &World::get().instantiate(_staffEmptySlotTemplate, _contentAnchor.get());
        _staffEmptySlot->require<StaffSlotEmptyController>().init(_sceneController);
    }
    _staffEmptySlot->setActive(!profile.HasAllAvailableStaff() &&
                               profile.MainNarrativeThread >= _minMainThreadToShowEmptySlot);
    // Its own object is among the children, so with 6 of them the last index is 5.
    _staffEmptySlot->setSiblingIndex(static_cast<int>(_contentAnchor->children().size()) - 1);
}

void StaffTrayManager::refreshTray() {
    // The order matters: filtering and sorting work on the entries made here, and the empty slot
    // goes to the end only after sorting has numbered the others from 0.
    initializeAllStaff();
    filterByCategory(_staffSlotTrayCaller->selection().filterStaffOnTask);
    sortStaff();
    showEmptySlotOnTray();
}

void StaffTrayManager::followWhoIsFree() {
    // Compares the true state with the one the entry shows. The first difference is enough, as the
    // refresh brings all entries up to date.
    const auto changed = std::ranges::find_if(_staffOwnedSlots, [](const auto& entry) {
        return entry.second->IsStaffBusy() != entry.second->isMarkedBusy();
    });
    if (changed == _staffOwnedSlots.end()) return;
    // Kept now, because the refresh sets all marks anew and may add entries.
    const auto entry = changed->second;
    refreshTray();
    // The view moves only to somebody who has become free and is still shown after filtering.
    if (entry->IsStaffBusy() || !entry->object().isSelfActive()) return;
    // The entries have just changed places, so the layout has to be done before the scroll view
    // can find the right spot.
    _contentAnchor->require<Place>().layOutNow();
    _contentScrollrect->show(Place::of(entry->object()));
}

void StaffTrayManager::SetStaffCategoryInfo(StaffCategory category) {
    _staffCategoryLabel->setText(localised(ProfileStaffData::GetLocalizationKeyForStaffCategory(category)));
    showPictureOf(category, _iconPerStaffCategory, *_staffCategoryIcon);
}

void StaffTrayManager::filterByCategory(bool skipStaffOnTask) {
    bool isAnybodyThere = false;
    for (const auto& [id, entry] : _staffOwnedSlots) {
        // Busy members stay visible unless the slot asks to leave them out; the player can then
        // see whom to free.
        const bool isShown = _staffSlotTrayCaller->fits(*entry->selection().currentStaffData) &&
                             !(skipStaffOnTask && entry->IsStaffBusy());
        entry->object().setActive(isShown);
        isAnybodyThere = isAnybodyThere || isShown;
    }
    // Every refresh drops the player's question about one member. It has to be cleared before
    // showHowToFree, which narrows its search by it.
    _askedAbout = nullptr;
    showHowToFree();
    _question->setKey(isForRest() ? "StaffInfo/Choose_Somebody_Tired" : "StaffInfo/Choose_Somebody");
    if (!_nobodyGroup) return;
    _nobodyGroup->setActive(!isAnybodyThere);
    const StaffCategory category = _staffSlotTrayCaller->selection().staffCategory;
    // The player has nobody of this profession at all, in contrast to having only members who
    // can't come now.
    const bool isFirst =
        category != StaffCategory::NONE && ProfileManager::Instance()->GetTotalStaffOfCategory(category) == 0;
    _nobodyGroup->require<Text>().setKey(isForRest() ? "StaffInfo/Nobody_Tired"
                                         : isFirst   ? "StaffInfo/Nobody_Yet"
                                                     : "StaffInfo/Nobody_Free");
}

bool StaffTrayManager::isForRest() const {
    // The slot of a task has no edit logic, and so never counts as a place for rest.
    const auto places = _staffSlotTrayCaller->EditLogic();
    return places && places->DepartmentObject()->DepartmentType() == DepartmentType::BREAK_ROOM;
}

void StaffTrayManager::answerRefusedTap(Control& control) {
    const Ref<StaffSlotController> entry = control.object().component<StaffSlotController>();
    // The tap may come from any control of the interface; only entries that lie directly in this
    // tray are answered.
    if (!isOpen() || !entry || entry->object().parent() != _contentAnchor.get()) return;
    _askedAbout = entry;
    // Where that one can't be freed yet, somebody else may be.
    if (!whomToFree() && missionToCollect().id.empty()) _askedAbout = nullptr;
    showHowToFree();
    // Place, lay out, then scroll: the scroll view needs the final position of the group that has
    // just been shown.
    placeWaysToFree();
    _contentAnchor->require<Place>().layOutNow();
    for (const auto& way : {_howToFreeGroup, _howToCollectGroup})
        if (way && way->isSelfActive()) _contentScrollrect->show(Place::of(*way));
}

RecordPtr<ProfileStaffData> StaffTrayManager::mostTrained() const {
    const TrainingItemTypes stat = _staffSlotTrayCaller->requirements().stat;
    // Whoever is on a mission can't be trained now.
    const auto rank = [stat](const ProfileStaffData& staff) {
        // Pairs compare from the left, so a free member at level 2 ranks above a busy one at level
        // 5. The level decides only between two who are equally free.
        return std::pair(!UsedStaffManager::Instance().IsBusy(staff.StaffID),
                         staff.getCurrentLevelForTrainingStat(stat));
    };
    RecordPtr<ProfileStaffData> best;
    for (const auto& [id, entry] : _staffOwnedSlots)
        if (const auto& staff = entry->selection().currentStaffData;
            _staffSlotTrayCaller->fits(*staff) && (!best || rank(*staff) > rank(*best)))
            best = staff;
    return best;
}

bool StaffTrayManager::isAnybodyTrainedEnough() const {
    const StaffSlotRequirements needs = _staffSlotTrayCaller->requirements();
    // A task without a wanted level is met even if nobody fits.
    return needs.statLevel == 0 || std::ranges::any_of(_staffOwnedSlots, [&](const auto& entry) {
               const auto& staff = entry.second->selection().currentStaffData;
               return _staffSlotTrayCaller->fits(*staff) &&
                      staff->getCurrentLevelForTrainingStat(needs.stat) >= needs.statLevel;
           });
}

// The ways out are worked out from these: all entries that passed the filter, or just the one whom
// the player has tapped.
std::vector<Ref<StaffSlotController>> StaffTrayManager::entriesInQuestion() const {
    std::vector<Ref<StaffSlotController>> entries;
    for (const auto& [id, entry] : _staffOwnedSlots)
        if (entry->object().isSelfActive() && (!_askedAbout || entry == _askedAbout)) entries.push_back(entry);
    return entries;
}

RecordPtr<ProfileStaffData> StaffTrayManager::whomToFree() const {
    RecordPtr<ProfileStaffData> freshest;
    for (const auto& entry : entriesInQuestion()) {
        const auto& staff = entry->selection().currentStaffData;
        const auto room = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staff->StaffID);
        // The research lab lets nobody go.
        if (!room || room->Type == DepartmentType::RESEARCH_DEPT) continue;
        // Of members with 3, 8 and 5 energy the one with 8 is chosen; between equals the first one
        // stays.
        if (!freshest || staff->EnergyCurrentFloat > freshest->EnergyCurrentFloat) freshest = staff;
    }
    return freshest;
}

StaffAssignationData StaffTrayManager::missionToCollect() const {
    for (const auto& entry : entriesInQuestion())
        if (const int id = entry->selection().currentStaffData->StaffID; MissionStaff::waitsForReward(id))
            return UsedStaffManager::Instance().GetStaffAsignationData(id);
    // An empty id tells callers that no reward is waiting.
    return {};
}

void StaffTrayManager::showHowToFree() {
    // Training is offered only if there is somebody to train, as goToTraining opens that member's
    // screen.
    const bool mustLearn = !isAnybodyTrainedEnough() && mostTrained();
    setShown(_howToTrainGroup, mustLearn);
    const auto done = missionToCollect();
    const bool waitsForReward = !done.id.empty();
    const bool isAnybodyFree =
        std::ranges::any_of(entriesInQuestion(), [](const auto& entry) { return !entry->IsStaffBusy(); });
    // No way out is needed while somebody is free. If nobody is trained enough, freeing somebody
    // wouldn't fill the place, so only training shows, unless the player has asked about one
    // member.
    const bool helps = !isAnybodyFree && (!mustLearn || _askedAbout);
    setShown(_howToCollectGroup, waitsForReward && helps);
    setShown(_boardStepGroup, done.type != StaffAssignationType::EventMission);
    const auto worker = whomToFree();
    // A waiting reward takes precedence, so the two groups don't show together.
    setShown(_howToFreeGroup, worker && !waitsForReward && helps);
    const auto who = worker ? profile().GetStaffDataById(worker->StaffID) : nullptr;
    // The title names the member only if the player has asked about them; otherwise it is the
    // general one.
    _howToFreeTitle->setText(who && _askedAbout
                                 ? formatText(localised("StaffInfo/Free_One_Title"), {localised(who->Namelocalizedkey)})
                                 : localised("StaffInfo/Free_Title"));
    if (who) showPicture(*_theirCard, {who->Staffcollectioniconname, who->Staffcollectioniconabpackage});
    setShown(_assignStepGroup, !_sceneController->IsInEditMode());
}

void StaffTrayManager::goToRooms() {
    // Both lines have to run before hideTray, which clears the slot that they read from.
    const auto worker = whomToFree();
    const auto place = _staffSlotTrayCaller ? _staffSlotTrayCaller->selection() : StaffSlotController::Selection();
    hideTray();
    // A sign in the rooms may have led to the panel that wants somebody.
    if (!_sceneController->IsInEditMode() || SceneTransitionManager::Instance()->IsAnyAdditiveSceneActive())
        openRooms();
    if (!worker) return;
    CoroutineUtils::Start(leadToCardOf(worker->StaffID));
    // Only the place of a task has a team; for a slot in a room the player puts the member in by
    // hand.
    if (place.team) CoroutineUtils::Start(takePlaceOnceFree(worker->StaffID, place.team, place.slotNumber));
}

void StaffTrayManager::openRooms() {
    const auto flow = SceneTransitionManager::Instance();
    // The model is taken before the scenes close, as it is what brings the panel back later.
    const auto panel =
        flow->IsAnyAdditiveSceneActive() ? flow->GetLastSceneControllerOnScreen()->GetSceneModel() : nullptr;
    // Whoever leaves a festival leaves its panels as well.
    const bool isAtFestival = MissionEventManager::Instance()->IsInEventWorld();
    if (!isAtFestival) flow->CloseAllAditiveScenes();
    _sceneController->Limits()->stopChoosing();
    if (!_sceneController->IsInEditMode()) _sceneController->HudLogic()->OnButtonClick(HospitalTopBarButtons::EDITMODE);
    if (isAtFestival) return void(CoroutineUtils::Start(returnToFestival()));
    _sceneController->start(waitUntilSomebodyIsFree(_sceneController));
    // Edit mode is checked again, since returnToTask waits for its end and would reopen the panel
    // at once if it had never begun.
    if (panel && _sceneController->IsInEditMode()) _sceneController->start(returnToTask(_sceneController, panel));
}

void StaffTrayManager::goToTraining() {
    // Found before the tray closes, because the search needs the calling slot.
    const auto trainee = mostTrained();
    hideTray();
    if (trainee)
        SceneTransitionManager::Instance()->AddSceneAsync(std::make_shared<StaffMoreInfoSceneModel>(trainee->StaffID));
}

void StaffTrayManager::goToMissions() {
    // Also read before hideTray, for the same reason. The type decides below between the festival
    // and the board.
    const auto [mission, type] = missionToCollect();
    hideTray();
    if (_sceneController->IsInEditMode()) _sceneController->ToggleEditMode();
    const auto flow = SceneTransitionManager::Instance();
    if (type == StaffAssignationType::EventMission) {
        const auto events = MissionEventManager::Instance();
        // In the festival already, closing the panels is enough to show its missions; from the
        // hospital the world has to change first.
        if (events->IsInEventWorld())
            flow->CloseAllAditiveScenes();
        else
            events->ChangeGameWorld(true);
        return;
    }
    // If the board is on the screen, it turns to the mission itself, and no second one is opened.
    if (const auto board = World::get().find<MissionMainCanvasLogic>();
        board && flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::MissionMainScene)
        return board->showMission(mission);
    flow->AddSceneAsync(std::make_shared<MissionMainSceneModel>(mission), Closes::Last);
}

void StaffTrayManager::sortStaff() {
    std::vector<Ref<StaffSlotController>> entries;
    for (const auto& [id, entry] : _staffOwnedSlots) entries.push_back(entry);
    // The slot chooses the direction; the default puts the freshest first.
    const bool freshestFirst = _staffSlotTrayCaller->selection().descendingStaffSortOnTray;
    std::ranges::sort(entries, [freshestFirst](const auto& a, const auto& b) {
        return StaffSorterLogic::energySorting(*a, *b, freshestFirst) < 0;
    });
    for (std::size_t i = 0; i < entries.size(); ++i) entries[i]->object().setSiblingIndex(static_cast<int>(i));
    // Must follow the numbering, which has just given the front places to the entries.
    placeWaysToFree();
}

void StaffTrayManager::placeWaysToFree() {
    // What helps comes before all who can't, or beside the one whom the player asks about.
    for (const auto& way : {_howToFreeGroup, _howToCollectGroup}) {
        if (!way) continue;
        // From the front, the group stands before the entry when that entry's index is read, so
        // the result doesn't depend on where the group was before.
        way->setSiblingIndex(0);
        if (_askedAbout) way->setSiblingIndex(_askedAbout->object().siblingIndex());
    }
    // Done last, so training comes before the other ways.
    if (_howToTrainGroup) _howToTrainGroup->setSiblingIndex(0);
}

void StaffTrayManager::frameStep() {
    // The slot's room may have begun an upgrade meanwhile, or be gone.
    if (!isOpen() || !_staffSlotTrayCaller->object().isActive()) return hideTray();
    watchForClickOutside();
    // Asked again before each step, because the one before may have closed the tray and cleared
    // the slot that these steps use.
    if (isOpen()) followWhoIsFree();
    if (isOpen() && _nextLookAtEnergy.isDue()) checkForEnergyInfoUpdate();
}

void StaffTrayManager::checkForEnergyInfoUpdate() {
    _sceneController->StaffEnergyRegenerator()->doUpdateStaffEnergy();
    bool hasChanged = false;
    // The call stands to the left of the or, so each card is updated even after a change has been
    // found. The other way round, the cards after the first change would keep old values.
    for (const auto& [id, entry] : _staffOwnedSlots)
        hasChanged = entry->GetStaffInfoCard()->SetEnergyInfo() || hasChanged;
    // Entries move only if a card has changed, so the list stays still otherwise.
    if (hasChanged) sortStaff();
}

}  // namespace game

/*
 * Leads the player through a mission's steps by telling listeners which control to mark. A
 * mission, a focused screen, a shown pop-up or the saved profile can start a sequence through
 * `begin` and `showFrom`, and `RequestHighlightInteraction` advances it when the expected control
 * is touched. `RequestHighlightRefresh` brings the index in line with the profile, then raises the
 * event. Between touches, `frameStep` looks for a detour: another step that is visible, or a staff
 * member who must move first. Index, detours and row belong together, so `showFrom` and `end` set
 * them together.
 */
#include "game/ui/highlight_manager.h"

#include "engine/scene/component_types.h"
#include "engine/text/unicode.h"
#include "game/backend/bridge/free_screen.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/types/mission_types.h"
#include "game/profile/profile_manager.h"
#include "game/ui/button_highlight_controller.h"

#include <algorithm>

namespace game {
namespace {

const Registered<HighlightManager> registered;

const std::string none = "NONE";

/// The entry of one step; "NONE" where the row says nothing.
const std::string& entryOf(const std::vector<std::string>& list, int step) {
    // A negative step turns into a huge number and so also gives "NONE". Lists shorter than the
    // sequence are therefore allowed.
    const auto place = static_cast<std::size_t>(step);
    return place < list.size() ? list[place] : none;
}

bool isCompleted(const std::string& missionID) {
    // A mission that has no entry in `MissionStates` counts as not completed. One whose prize is
    // still waiting counts as completed.
    const auto mission = profile().MissionStates.get(missionID);
    return mission && (mission->missionState == MissionStates::Completed ||
                       mission->missionState == MissionStates::CompletedWaitPrize);
}

bool isTrue(const std::vector<std::string>& list) { return !list.empty() && lowerCase(list.front()) == "true"; }

/// The mission whose sequence begins with a screen; empty when none does.
template <class E>
std::string missionOf(E screen, std::vector<std::string> MissionsHighlightDataData::* isWanted,
                      std::vector<std::string> MissionsHighlightDataData::* names) {
    // The first matching row in the map's order wins, even if its mission turns out to be
    // completed; the callers don't look for a second one.
    for (const auto& [id, row] : DataManager::Instance()->HighlightDataMap)
        if (isTrue((*row).*isWanted) && entryOf((*row).*names, 0) == enumName(screen)) return id;
    return "";
}

bool isHospitalOnScreen() {
    const auto flow = SceneTransitionManager::Instance();
    const auto screen = flow ? flow->CurrentSceneController() : nullptr;
    return screen && isHospital(screen->sceneIndex());
}

/// Nothing is on its way, and the screen on top takes touches.
bool isScreenCalm() {
    const auto popUps = PopUpManager::Instance();
    return SceneTransitionManager::Instance()->IsAvailableForTransition() && !popUps->IsAnyActivePopUp() &&
           !popUps->IsLoading() && !isEveryScreenCovered();
}

bool worksInDepartment(int staffId) {
    return std::ranges::any_of(profile().DepartmentsOwned, [staffId](const auto& department) {
        return std::ranges::find(department->StaffData, staffId) != department->StaffData.end();
    });
}

/// The types of those who have to leave their rooms before the wanted member can come to a room: whoever has the place
/// there, and the wanted one, who works elsewhere.
std::vector<std::string> staffInTheWay(std::optional<DepartmentType> room, bool isPlaceFree,
                                       const std::string& wanted) {
    std::vector<std::string> types;
    for (const auto& department : profile().DepartmentsOwned)
        for (const auto& staff : profile().StaffOwned) {
            // A member is considered only in departments that list them, so somebody who works
            // nowhere is in nobody's way.
            if (std::ranges::find(department->StaffData, staff->StaffID) == department->StaffData.end()) continue;
            const bool isThere = department->Type == room, isWanted = staff->StaffTypeID == wanted;
            // If the place is taken and the wanted member works in another room, both types are
            // returned. If the place is free, only the wanted one is, and the people already in
            // the room stay.
            const bool hasPlace = isThere && !isWanted && !isPlaceFree, isElsewhere = isWanted && !isThere;
            if (hasPlace || isElsewhere) types.push_back(staff->StaffTypeID);
        }
    return types;
}

}  // namespace

void HighlightManager::started() {
    SceneTransitionManager::Instance()->OnSceneFocus.add(
        this, [this](SceneIndexEnum scene) { RequestHighlightSequence(scene, 0); });
    PopUpManager::Instance()->OnPopUpShown.add(this,
                                               [this](PopUpSceneIndex popUp) { RequestHighlightSequence(popUp, 0); });
}

// Sequences begin

void HighlightManager::Init() {
    // An empty mission is what `end` saves, so nothing is resumed after a finished sequence. A
    // saved index above 0 skips the start conditions in `begin`.
    const std::string mission = profile().LatestHighlightMissionSelected.value_or("");
    if (!mission.empty()) RequestHighlightSequence(mission, profile().LatestHighlightIndex);
}

void HighlightManager::RequestHighlightSequence(const std::string& missionID, int initialIndex) {
    if (isCompleted(missionID)) return;
    if (DataManager::Instance()->HighlightDataMap.contains(missionID)) return begin(missionID, initialIndex);
    // A mission without a row still replaces the running sequence. `end` writes an empty mission
    // and index 0 to the profile, so the two saves must follow it.
    end();
    profile().SaveLatestHighlightMissionSelected(missionID);
    profile().SaveLatestHighlightIndex(initialIndex);
}

void HighlightManager::RequestHighlightSequence(SceneIndexEnum sceneIndex, int initialIndex) {
    using Row = MissionsHighlightDataData;
    const std::string mission = missionOf(sceneIndex, &Row::Onscenefocus, &Row::Sceneindexenum);
    if (!mission.empty() && !isCompleted(mission)) begin(mission, initialIndex);
}

void HighlightManager::RequestHighlightSequence(PopUpSceneIndex popUpSceneIndex, int initialIndex) {
    using Row = MissionsHighlightDataData;
    const std::string mission = missionOf(popUpSceneIndex, &Row::Onpopupfocus, &Row::Popupsceneindex);
    if (!mission.empty() && !isCompleted(mission)) begin(mission, initialIndex);
}

void HighlightManager::begin(const std::string& missionID, int initialIndex) {
    const auto row = DataManager::Instance()->HighlightDataMap.get(missionID);
    // A start from step 0 is refused for the mission that is already running. Otherwise a player
    // at step 3 who came back to the first screen would be thrown back to the beginning. A null
    // row fails the condition check.
    if (initialIndex == 0 && (!CheckHighlightConditions(row, 0) || missionID == _latestMissionID)) return;
    showFrom(missionID, initialIndex);
}

// Takes over a sequence without checking its conditions, which is up to the callers. The mission
// must have a row, as it is dereferenced here. Detours of the previous sequence are dropped
// because their step numbers would point into the wrong list.
void HighlightManager::showFrom(const std::string& missionID, int index) {
    _latestMissionID = missionID;
    _latestHighlightSequence = DataManager::Instance()->HighlightDataMap.get(missionID);
    _latestHighlightSequenceData = GenerateHighlightSequence(*_latestHighlightSequence);
    _currentHighlightIndex = index;
    _wayBack.reset();
    _inTheWay.clear();
    profile().SaveLatestHighlightMissionSelected(missionID);
    profile().SaveLatestHighlightIndex(index);
    RequestHighlightRefresh();
}

// Unlike `begin`, this also moves within the mission that is already running. `highlightID` is
// compared with the row's plain entry, without the target that `GenerateHighlightSequence`
// appends, and an unknown one changes nothing.
void HighlightManager::ReturnToStep(const std::string& missionID, const std::string& highlightID) {
    const auto row = DataManager::Instance()->HighlightDataMap.get(missionID);
    if (!row || isCompleted(missionID) || !CheckHighlightConditions(row, 0)) return;
    const auto step = std::ranges::find(row->Highlightsequence, highlightID);
    if (step != row->Highlightsequence.end())
        showFrom(missionID, static_cast<int>(step - row->Highlightsequence.begin()));
}

std::vector<std::string> HighlightManager::GenerateHighlightSequence(const MissionsHighlightDataData& row) {
    std::vector<std::string> steps = row.Highlightsequence;
    // A step "SLOT_TAKEN_" with the target "Nurse" becomes "SLOT_TAKEN_Nurse"; a step whose target
    // is "NONE" stays as it is. The number of steps doesn't change, so an index fits both this
    // list and the row's.
    for (std::size_t i = 0; i < steps.size(); ++i)
        if (const auto& target = entryOf(row.Specialtarget, static_cast<int>(i)); target != none) steps[i] += target;
    return steps;
}

// They go on

bool HighlightManager::isStep(const std::string& id, int step) const {
    const auto place = static_cast<std::size_t>(step);
    // The step's text may stand anywhere in the control's ID, so a control can have a longer ID
    // than the step. A step past the end matches nothing.
    return place < _latestHighlightSequenceData.size() &&
           id.find(_latestHighlightSequenceData[place]) != std::string::npos;
}

bool HighlightManager::IsCurrentHighlightStep(const std::string& id) const {
    return isStep(id, _currentHighlightIndex);
}

// The place is the step right before the tray: with the tray at index 3, step 2 is compared. This
// doesn't depend on how far the player has come. A tray that is missing or comes first has no such
// place.
bool HighlightManager::isPlaceToFill(const std::string& placeID) const {
    if (!_latestHighlightSequence) return false;
    const auto& steps = _latestHighlightSequence->Highlightsequence;
    const auto choice = std::ranges::find(steps, Constants::HIGHLIGHT_TRAY);
    return choice != steps.end() && choice != steps.begin() &&
           isStep(placeID, static_cast<int>(choice - steps.begin()) - 1);
}

bool HighlightManager::isLeadingToStore() const {
    // Counts the current step as well: at index 2, the first three steps are searched. The limit
    // keeps the range inside the list when the index is past its end.
    const auto end = std::min(_currentHighlightIndex + 1, static_cast<int>(_latestHighlightSequenceData.size()));
    return std::any_of(_latestHighlightSequenceData.begin(), _latestHighlightSequenceData.begin() + end,
                       [](const std::string& step) { return step.starts_with("STORE_"); }) &&
           !isCompleted(_latestMissionID) && isPlayerNeeded(_latestMissionID);
}

std::string HighlightManager::NextHighlightID() const {
    const auto step = static_cast<std::size_t>(_currentHighlightIndex);
    return step < _latestHighlightSequenceData.size() ? _latestHighlightSequenceData[step] : "";
}

void HighlightManager::RequestHighlightInteraction(const std::string& highlightID) {
    // Touching this control only clears the obstacle. The index stays, because the step itself is
    // still to be done.
    if (!_inTheWay.empty() && highlightID.find(_inTheWay) != std::string::npos) {
        _inTheWay.clear();
        return RequestHighlightRefresh();
    }
    // A detour replaces the expected step, and the sequence goes on from there. With the index at
    // 4 and the way back at 2, touching the control of step 2 makes the index 3, so the player
    // walks through the steps in between again.
    const int step = _wayBack.value_or(_currentHighlightIndex);
    if (!isStep(highlightID, step)) return;
    _wayBack.reset();
    _currentHighlightIndex = step + 1;
    // Saves the new index, or ends the sequence after its last step. In the latter case the
    // refresh below finds an empty list and returns.
    CheckHiglightSequenceStatus();
    RequestHighlightRefresh();
}

bool HighlightManager::CheckHighlightConditions(const RowPtr<MissionsHighlightDataData>& row, int index) {
    // A step that the row gives no status for is refused, unlike in `entryOf`, where a missing
    // entry means "NONE".
    if (!row || static_cast<std::size_t>(index) >= row->Missionstatusrequired.size()) return false;
    const std::string& wanted = row->Missionstatusrequired[static_cast<std::size_t>(index)];
    if (wanted == "Any") return true;
    // An entry in `MissionStates` decides alone; the passive missions are asked only when there is
    // none. A mission in neither list fails.
    if (const auto mission = profile().MissionStates.get(row->Missionid))
        return enumName(mission->missionState) == wanted;
    const auto care = profile().PassiveMissionStates.get(row->Missionid);
    return care && enumName(care->passiveMissionState) == wanted;
}

void HighlightManager::RequestHighlightRefresh() {
    if (onHighlightStatusRefresh.isEmpty() || _latestHighlightSequenceData.empty()) return;
    // This may move the index past the last step, which the status check then turns into the end
    // of the sequence. Hence the order, and the second look at the list before the row is
    // dereferenced.
    CheckSpecialHighlightCases();
    CheckHiglightSequenceStatus();
    if (_latestHighlightSequenceData.empty()) return;

    const auto& waits = _latestHighlightSequence->Waittarget;
    // `Waittarget` may be shorter than the sequence; without the limit, the search would start
    // beyond its end.
    const auto from = std::min(static_cast<std::size_t>(_currentHighlightIndex), waits.size());
    const bool waitsForDepartment = std::any_of(waits.begin() + static_cast<std::ptrdiff_t>(from), waits.end(),
                                                [](const auto& target) { return target != none; });
    bool isReady = true;
    if (waitsForDepartment) {
        // Asked for the step before any jump below, so the answer belongs to the old index.
        isReady = CheckHighlightConditions(_latestHighlightSequence, _currentHighlightIndex);
        // With the targets "NONE", "NONE" and a department, an index of 0 jumps to 2 as soon as
        // that department has a room. Until then, the steps without a target can still be ready,
        // but the one that waits can't.
        if (const int reached = lastStepReached(); reached >= 0)
            _currentHighlightIndex = reached;
        else
            isReady = isReady && entryOf(waits, _currentHighlightIndex) == none;
    }
    // Whoever is in the way is marked alone, as a list of one step, and goes before both the way
    // back and the current step.
    if (!_inTheWay.empty()) return onHighlightStatusRefresh.raise({_inTheWay}, 0, true);
    onHighlightStatusRefresh.raise(_latestHighlightSequenceData, _wayBack.value_or(_currentHighlightIndex),
                                   _wayBack || isReady);
}

int HighlightManager::lastStepReached() const {
    // Going from the end backwards finds the furthest step whose department has a room, so several
    // finished waits are passed in one jump. Entries that name no department are skipped.
    for (int step = static_cast<int>(_latestHighlightSequenceData.size()) - 1; step >= _currentHighlightIndex; --step) {
        const auto department = enumValue<DepartmentType>(entryOf(_latestHighlightSequence->Waittarget, step));
        if (department && profile().GetOwnedRoomAmountNotInConstruction(*department, 0) > 0) return step;
    }
    return -1;
}

// The player has strayed

void HighlightManager::frameStep() {
    if (_latestHighlightSequenceData.empty() || !_nextLook.isDue()) return;
    // There are other ways to do what it asks for than the one that is marked.
    if (isCompleted(_latestMissionID)) return end();
    if (areMarksHidden() || !isScreenCalm()) return;
    const auto found = findWayBack();
    const std::string inTheWay = findWhoIsInTheWay();
    // What shows only in passing is no way.
    const bool isNew = std::exchange(_seenWayBack, found) != found;
    // A change counts only when two looks in a row agree, so a control seen at a single look isn't
    // marked. The exchange stands before `isNew` so that both findings are stored at each look,
    // whichever has changed.
    if (std::exchange(_seenInTheWay, inTheWay) != inTheWay || isNew) return;
    if (found == _wayBack && inTheWay == _inTheWay) return;
    _wayBack = found;
    _inTheWay = inTheWay;
    RequestHighlightRefresh();
}

std::string HighlightManager::findWhoIsInTheWay() const {
    // Somebody is to be sent to a room: first comes its free place, then the member.
    const auto& steps = _latestHighlightSequence->Highlightsequence;
    const auto place = std::ranges::find(steps, "SLOT_FREE_");
    const auto step = static_cast<int>(place - steps.begin());
    // Being past the member's step means that the move is done. An index before the free place
    // still counts, so an obstacle can be found early.
    if (place == steps.end() || step + 1 < _currentHighlightIndex || !isPlayerNeeded(_latestMissionID)) return "";

    const auto controls = ButtonHighlightController::allOnScreen();
    const auto isOnScreen = [&](const std::string& id) {
        return std::ranges::any_of(
            controls, [&](const auto* control) { return control->HighlightID().find(id) != std::string::npos; });
    };
    // Nobody has to leave while the player can already touch the next control.
    if (isOnScreen(NextHighlightID())) return "";
    const bool isPlaceFree = isOnScreen(_latestHighlightSequenceData[static_cast<std::size_t>(step)]);
    const auto room = enumValue<DepartmentType>(entryOf(_latestHighlightSequence->Specialtarget, step));
    const std::string& wanted = entryOf(_latestHighlightSequence->Specialtarget, step + 1);
    // The remove button is tried before the card: when somebody's menu is open, it is the next
    // touch, and the card is the way to it.
    for (const std::string& staffType : staffInTheWay(room, isPlaceFree, wanted))
        for (const std::string control : {"SLOT_REMOVE", "SLOT_TAKEN_"})
            if (isOnScreen(control + staffType)) return control + staffType;
    return "";
}

std::optional<int> HighlightManager::findWayBack() const {
    if (NextHighlightID().empty() || !isPlayerNeeded(_latestMissionID)) return std::nullopt;
    const auto controls = ButtonHighlightController::allOnScreen();
    const auto isOnScreen = [&](int step) {
        return std::ranges::any_of(controls, [&](const auto* control) { return isStep(control->HighlightID(), step); });
    };
    // Somebody's menu may be open already, as the tray leads to it. Another tap on their card would close it.
    const auto isMenuOpen = [&](int step) {
        const std::string card = "SLOT_TAKEN_", &id = _latestHighlightSequenceData[static_cast<std::size_t>(step)];
        return id.starts_with(card) && std::ranges::any_of(controls, [&](const auto* control) {
                   return control->HighlightID() == "SLOT_REMOVE" + id.substr(card.size());
               });
    };
    // In the hospital, the way to the notice board has a mark of its own. Whoever is there needs no way off the board.
    const bool isInHospital = isHospital(SceneTransitionManager::Instance()->GetLastSceneIndexOnScreen());
    const auto isOnBoard = [this, isInHospital](int step) {
        const std::string& control = _latestHighlightSequenceData[static_cast<std::size_t>(step)];
        return isInHospital && control.starts_with("MISSION") && control != "MISSIONS_BACK";
    };
    const int current = _currentHighlightIndex;
    // This comes before the test for the current card, which may be visible too and would
    // otherwise end the search.
    if (isMenuOpen(current)) return current + 1;
    if (isOnScreen(current) || isOnBoard(current)) return std::nullopt;
    // The nearest earlier step is preferred: with steps 1 and 3 on screen and the index at 4, the
    // answer is 3. Later steps are tried only when no earlier one is found, again the nearest
    // first.
    for (int step = current - 1; step >= 0 && !isOnBoard(step); --step)
        if (isOnScreen(step)) return step;
    for (int step = current + 1; step < std::ssize(_latestHighlightSequenceData); ++step)
        if (isOnScreen(step)) return isMenuOpen(step) ? step + 1 : step;
    return std::nullopt;
}

// What has happened without the player's touch

void HighlightManager::CheckSpecialHighlightCases() {
    if (!isHospitalOnScreen()) return;
    const auto& row = *_latestHighlightSequence;
    // The first such step whose member the player has decides, and the search stops there even if
    // nothing moves. Types that the player doesn't have are passed over.
    for (int step = _currentHighlightIndex; step < std::ssize(row.Highlightsequence); ++step) {
        if (Constants::ParseEnum<SpecialHighlightCase>(entryOf(row.Specialhighlightcase, step)) !=
            SpecialHighlightCase::StaffOut)
            continue;
        const auto staff = profile().GetStaffProfileDataByType(entryOf(row.Specialtarget, step));
        if (!staff) continue;
        // A member who works nowhere needs no sending out, so that step and the one after it are
        // skipped: from step 3, the index becomes 5.
        if (!worksInDepartment(staff->StaffID)) _currentHighlightIndex = step + 2;
        return;
    }
}

void HighlightManager::CheckHiglightSequenceStatus() {
    if (_latestHighlightSequenceData.empty()) return;
    // An empty ID means that the index has passed the last step. Otherwise the index is saved, so
    // that `Init` can resume there.
    if (NextHighlightID().empty() || isCompleted(_latestMissionID))
        end();
    else
        profile().SaveLatestHighlightIndex(_currentHighlightIndex);
}

void HighlightManager::end() {
    // Without this, `begin` would refuse to start the same mission from step 0 again.
    _latestMissionID.clear();
    _latestHighlightSequence = nullptr;
    _latestHighlightSequenceData.clear();
    _currentHighlightIndex = 0;
    _wayBack.reset();
    _inTheWay.clear();
    profile().SaveLatestHighlightMissionSelected("");
    profile().SaveLatestHighlightIndex(0);
    // Raised last, when the state is already empty, so that a listener who asks this manager in
    // return finds no sequence. The empty list tells listeners that there is no step left to mark.
    onHighlightStatusRefresh.raise({}, 0, false);
}

}  // namespace game

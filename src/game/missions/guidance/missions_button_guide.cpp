/*
 * Lets a button of the top bar point the way when a mission needs the player and nothing more
 * urgent is going on. frameStep weighs the conditions at intervals and requests or withdraws the
 * highlight. The static isExpected tells whether a mission has guide data, needs the player now,
 * and is either under way in the guide or part of the first episodes. The controller of the hints
 * asks isExpected before it talks, and frameStep asks that controller in turn, so isExpected
 * itself must not ask about hints, or the two would call each other without end.
 */
#include "game/missions/guidance/missions_button_guide.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/events/grounds/event_department_grid_logic.h"
#include "game/events/grounds/event_department_logic.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/guidance/god_voice_controler_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/profile_mission_data.h"
#include "game/profile/records/profile_staff_data.h"
#include "game/services/used_staff_manager.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/highlight_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<MissionsButtonGuide> registered;

bool isHospitalOnTop() {
    const auto flow = SceneTransitionManager::Instance();
    return flow->IsAvailableForTransition() && !PopUpManager::Instance()->IsAnyActivePopUp() &&
           isHospital(flow->GetLastSceneIndexOnScreen());
}

/// A room of the player's own choosing wants its place first.
bool isChoosingPlace() {
    const auto hospital = MissionManager::Instance()->HospitalController;
    return hospital && hospital->Limits()->IsInSelectionState();
}

/// Nurse Hallorin has promised to finish a mission at once.
bool isHelpPromised() {
    const auto care = PassiveMissionManager::Instance();
    return std::ranges::any_of(care->InListMissions(), [&care](const auto& mission) {
        return care->statusOf(mission)->passiveMissionState == PassiveMissionStates::Processing &&
               PassiveMissionManager::isRushFree(mission->id);
    });
}

/// At a festival, those who wait there come first.
bool isNeededAtFestival() {
    const auto grounds = EventDepartmentGridLogic::Instance();
    // A promised free rush outranks the festival: the button may then point even though somebody
    // waits there.
    return grounds && grounds->isAnybodyWaiting() && !isHelpPromised();
}

/// The hints of a mission that has begun say more than the way back to the board.
bool isToldByHint() {
    const auto hospital = MissionManager::Instance()->HospitalController;
    const auto hints = hospital ? hospital->GodVoiceControlerLogic() : nullptr;
    // isTalking changes only when the controller takes its own next look. Asking mayTalk as well
    // keeps the button from lighting up just before a hint appears.
    return hints && (hints->isTalking() || hints->mayTalk());
}

/// After these episodes the player knows the way. Missions outside of all episodes are optional.
bool belongsToFirstEpisodes(const RowPtr<ConditionDataEntriesData>& condition) {
    constexpr int lastGuidedEpisode = 2;
    // Episodes 1 and 2 pass. An episode of 0 or less counts as outside of all episodes, and so
    // does a missing condition.
    return condition && condition->Containerepisode >= 1 && condition->Containerepisode <= lastGuidedEpisode;
}

/// The builders are at it: the player has done what the mission asks, or has them build another room first.
bool waitsForBuilders(const MissionDataEntriesData& mission) {
    const bool isUpgrade = mission.OBJECTIVEFAMILY == ObjectiveFamily::DepartmentsUpgraded;
    if (!isUpgrade && mission.OBJECTIVEFAMILY != ObjectiveFamily::Departments) return false;
    const auto missions = MissionManager::Instance();
    // What they have just finished isn't counted yet.
    if (!missions->MissionHasBeenCompleted(mission.Entryid) && MissionGoals::isMet(mission)) return true;
    const auto hospital = missions->HospitalController;
    // A new room also waits while the limits allow no construction. An upgrade skips this test and
    // depends on the rooms of its own type below.
    if (!isUpgrade && hospital && !hospital->Limits()->IsConstructionAvailable()) return true;
    const auto type = Constants::ParseEnum<DepartmentType>(mission.Objectiveid);
    // A start time of 0 or more counts as work under way, a negative one as none. Only rooms of
    // the type that the mission names are looked at.
    return std::ranges::any_of(
        ProfileManager::Instance()->LocalProfileData->DepartmentsOwned, [&](const auto& department) {
            return department->Type == type &&
                   (isUpgrade ? department->UpgradeStartTime : department->ConstructionStartTime) >= 0;
        });
}

}  // namespace

void MissionsButtonGuide::describe(Fields& fields) { fields("_highlight", _highlight); }

void MissionsButtonGuide::frameStep() {
    if (!_nextLook.isDue()) return;
    // Of the two buttons with these ids, one has to stand back: TOPBAR_MISSIONS while the guide
    // leads to the store, TOPBAR_STORE otherwise. A highlight with another id passes in both
    // cases.
    const std::string otherWay = HighlightManager::Instance()->isLeadingToStore() ? "TOPBAR_MISSIONS" : "TOPBAR_STORE";
    const bool isNeeded = isHospitalOnTop() && !_resting.isHeld() && !isChoosingPlace() && !isNeededAtFestival() &&
                          _highlight->HighlightID() != otherWay &&
                          !ButtonHighlightController::isAnyShown(_highlight.get()) && isExpected() && !isToldByHint();
    // The request is repeated at each look for as long as it is needed. The withdrawal happens
    // once, and only if this guide had been pointing, so a highlight that others requested on the
    // same button isn't switched off from here.
    if (isNeeded)
        _highlight->RequestHighlightNoStep();
    else if (_isPointing)
        _highlight->DisableHighlightNoStep();
    _isPointing = isNeeded;
}

bool MissionsButtonGuide::isExpected() {
    const auto waits = [](const auto& mission) { return isExpected(mission->id); };
    return std::ranges::any_of(MissionManager::Instance()->InListMissions(), waits) ||
           std::ranges::any_of(PassiveMissionManager::Instance()->InListMissions(), waits);
}

bool MissionsButtonGuide::isExpected(const std::string& missionId) {
    if (!DataManager::Instance()->HighlightDataMap.contains(missionId) || !isPlayerNeeded(missionId)) return false;
    // A guide that is already running goes on in any episode; the limit to the first episodes
    // applies to those that have yet to begin.
    if (HighlightManager::Instance()->isUnderWay(missionId)) return true;
    const auto status = MissionManager::Instance()->MissionStatus.get(missionId);
    // Without a story status, isPlayerNeeded can have returned true only by way of a care status,
    // so the second lookup finds one. The early return above has to stay in front of it.
    return belongsToFirstEpisodes(
        status ? status->missionCondition
               : PassiveMissionManager::Instance()->PassiveMissionStatus.get(missionId)->missionCondition);
}

bool MissionsButtonGuide::isPlayerNeeded(const std::string& missionId) {
    const auto missions = MissionManager::Instance();
    // An id with a story status is decided here alone; the care missions are asked only about ids
    // that the story doesn't know.
    if (const auto status = missions->MissionStatus.get(missionId))
        return missions->isMissionActive(missionId) && !missions->isMissionBlockedByPlayerLevel(*status) &&
               !waitsForBuilders(*status->missionData);
    const auto careMissions = PassiveMissionManager::Instance();
    const auto care = careMissions->PassiveMissionStatus.get(missionId);
    // A care mission that is processing runs by itself and needs the player only if its rush is
    // free. In any other state, being in the list is enough.
    return care && careMissions->isMissionInList(missionId) &&
           (care->passiveMissionState != PassiveMissionStates::Processing ||
            PassiveMissionManager::isRushFree(missionId));
}

bool MissionsButtonGuide::isCalledAway(const ProfileStaffData& staff) {
    // Staff who are in use are never called away, whatever the guide's rows say.
    if (!UsedStaffManager::Instance().isFree(staff.StaffID)) return false;
    return std::ranges::any_of(DataManager::Instance()->HighlightDataMap, [&staff](const auto& entry) {
        const auto& [mission, row] = entry;
        // The two lists run in parallel: with StaffOut at index 2, the target at index 2 has to
        // name this staff type. Only the first StaffOut of a row counts. If there is none, step
        // equals the number of cases, so the size test below rejects the row as long as targets
        // don't outnumber cases.
        const auto leaves = std::ranges::find(row->Specialhighlightcase, enumName(SpecialHighlightCase::StaffOut));
        const auto step = static_cast<std::size_t>(leaves - row->Specialhighlightcase.begin());
        return step < row->Specialtarget.size() && row->Specialtarget[step] == staff.StaffTypeID && isExpected(mission);
    });
}

}  // namespace game

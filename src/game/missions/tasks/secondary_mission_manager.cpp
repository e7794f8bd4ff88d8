/*
 * Runs the side tasks in the player's profile from their start to the claim. A listed task gathers
 * progress until checkMissionsCompletion or forceCompleteListMission marks it as waiting for its
 * prize and sends its staff off. giveListMissionReward then takes it off the list, releases the
 * staff, pays out and looks for new tasks. The shared state is the profile's
 * ListSecondaryMissions, whose records are joined to their table rows by id.
 * startSecondaryMissionData has to come first, because the other methods count on a row for each
 * listed task.
 */
#include "game/missions/tasks/secondary_mission_manager.h"

#include "engine/scene/component_types.h"
#include "game/backend/reasons.h"
#include "game/core/connection/time_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/patient_tables.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/events/mission_event_manager.h"
#include "game/missions/mission_hospital.h"
#include "game/missions/mission_progress.h"
#include "game/missions/mission_surgery.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/mission_ids.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/god_box_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<SecondaryMissionManager> registered;

using Mission = SecondaryMissionManager::Mission;

// Passed wherever staff are kept busy, sent off, released or asked about, so that these calls all
// speak of the same kind of work.
constexpr auto task = StaffAssignationType::SecondaryMission;

// Handed out by reference: an erase here changes the profile itself, and a save has to follow.
RecordList<ProfileActiveSecondaryMissionData>& listed() { return profile().ListSecondaryMissions; }

bool waitsForPrize(const Mission& mission) { return mission->missionState == MissionStates::CompletedWaitPrize; }

// Callers skip tasks that wait for their prize already, or the staff would be sent off twice, and
// they save the profile afterwards.
void completeTask(ProfileActiveSecondaryMissionData& mission) {
    mission.missionState = MissionStates::CompletedWaitPrize;
    MissionManager::sendOff(mission, task);
}

/// The guide shows the way to the log-in once, for the task that the tables name; she does so only at home. Answers
/// whether she does now.
bool showWayToLogIn(const std::string& missionId) {
    const auto& guided =
        DataManager::Instance()->generalValue(GeneralDataEntriesId::SecondaryMissionIdForSocialLoginGodbox);
    constexpr auto lesson = GodBoxID::SocialLoginHamburgerButton;
    // The request for the box stands last because it has an effect: it must not be made for
    // another task, in the event world or without a row for the lesson.
    if (guided.Stringvalue != missionId || MissionEventManager::Instance()->IsInEventWorld() ||
        !DataManager::Instance()->GodboxDataMap.contains(lesson) || !GodBoxManager::RequestGodBoxDisplay(lesson))
        return false;
    // The open scene goes only once the request was granted. After a refusal the caller carries on
    // with the usual action.
    SceneTransitionManager::Instance()->CloseCurrentAdditiveScene();
    return true;
}

/// What was just claimed doesn't come up again at once.
void remember(const SecondaryMissionDataEntriesData& row) {
    // Repeatable is tested first, so an operation that can be done only once goes into the list of
    // finished tasks and doesn't touch the time of the last operation.
    if (!row.Repeatable)
        profile().NonRepeatableMissionsDone.push_back(row.Entryid);
    else if (MissionManager::isOperationMission(row.OBJECTIVEFAMILY))
        profile().SaveLastOperationSecondaryMissionValues(TimeManager::Instance()->CurrentTime(), row.Objectiveid);
    else
        profile().SaveLastManagementFamily(row.OBJECTIVEFAMILY);
}

}  // namespace

void SecondaryMissionManager::startSecondaryMissionData() {
    // A missing waiting time is only logged; the list is still set up.
    if (!DataManager::Instance()->GeneralDataMap.contains(GeneralDataEntriesId::MinToNextOperationSecondaryMission))
        GameLog::LogError("Couldn't load time between operations for secondary missions");
    // This comes before anything that uses rowOf, whose result is dereferenced without a test for
    // null.
    dropUnknownMissions(listed(), DataManager::Instance()->SecondaryMissionDataMap);
    // The staff of a finished task stay taken until the claim, so their assignment is made again
    // here. Tasks still open have sent nobody off yet.
    for (const auto& mission : listed())
        if (waitsForPrize(mission)) MissionManager::keepBusy(*mission, task);
}

const RecordList<ProfileActiveSecondaryMissionData>& SecondaryMissionManager::InListMissions() const {
    return listed();
}

SecondaryMissionManager::Row SecondaryMissionManager::rowOf(const Mission& mission) {
    return DataManager::Instance()->SecondaryMissionDataMap.get(mission->id);
}

// Their goals

bool SecondaryMissionManager::checkMissionsCompletion() {
    bool isAnyDone = false, mustSave = false;
    // Waiting tasks are passed over before the check, so none is completed twice. The check can
    // also raise mustSave for a task that isn't done, which keeps its changed progress from being
    // lost.
    for (const auto& mission : listed()) {
        if (waitsForPrize(mission) ||
            !MissionManager::checkCompletition(mission->id, *rowOf(mission), mission->initialAmount,
                                               mission->objectiveProgress, mustSave))
            continue;
        completeTask(*mission);
        isAnyDone = true;
    }
    MissionHospital::showPrizes();
    // New operations are looked for after the loop, since the list must not grow while it is being
    // walked.
    const bool isAnyNew = canShowSecondaryMissions() && checkNewOperationMissionsActivation();
    // A new task is a reason to save but doesn't count in the answer, which speaks of finished
    // ones.
    if (isAnyDone || mustSave || isAnyNew) ProfileManager::Instance()->SaveProfile();
    return isAnyDone;
}

void SecondaryMissionManager::forceCompleteListMission(std::string_view missionId) {
    // The loop goes on after a match, as an id may be listed more than once. An unknown id
    // completes nothing, yet the profile is saved.
    for (const auto& mission : listed())
        if (mission->id == missionId && !waitsForPrize(mission)) completeTask(*mission);
    MissionHospital::showPrizes();
    ProfileManager::Instance()->SaveProfile();
}

float SecondaryMissionManager::getProgress(const Mission& mission) {
    // Completing a task by force doesn't raise objectiveProgress, so the state decides first: a
    // task forced at 2 of 5 gives 1, not the share for 2.
    return waitsForPrize(mission) ? 1 : missionShare(*rowOf(mission), mission->objectiveProgress);
}

std::string SecondaryMissionManager::getProgressText(const Mission& mission) {
    // For the same reason a task forced at 2 of 5 is shown with 5 of 5.
    const int amount = rowOf(mission)->Objectiveamount;
    return missionProgress(waitsForPrize(mission) ? amount : mission->objectiveProgress, amount);
}

// The player starts and claims them

bool SecondaryMissionManager::canStartSecondaryMission(const Mission& mission) {
    return MissionManager::hasStaffAndEnergy(mission->staffIds, *rowOf(mission));
}

bool SecondaryMissionManager::useEnergyForMission(const Mission& mission) {
    const bool isAnybodyThere = MissionManager::useEnergy(mission->staffIds, *rowOf(mission));
    // Saved whatever the answer is, also when nobody was chosen.
    ProfileManager::Instance()->SaveProfile();
    return isAnybodyThere;
}

void SecondaryMissionManager::TriggerCallToActionMethod(CallToActionType type, const Mission& mission) {
    const auto row = rowOf(mission);
    // An operation leads straight into surgery with the task's own record; the other types go
    // through MissionManager.
    if (type == CallToActionType::Operate)
        return MissionSurgery::begin(*row, *mission, MissionTypeIdentifier::Secondary);
    if (type == CallToActionType::SocialMission && showWayToLogIn(mission->id)) return;
    MissionManager::Instance()->TriggerCallToActionMethod(type, false, row->Objectiveid, nullptr, false);
}

void SecondaryMissionManager::giveListMissionReward(Mission mission) {
    // A second tap finds it claimed.
    if (!waitsForPrize(mission) || std::erase(listed(), mission) == 0) return;
    const auto row = rowOf(mission);
    // Written before checkNewMissionsActivation below, so that it is on record when the next tasks
    // are looked for.
    remember(*row);
    MissionManager::release(*mission, task);
    MissionHospital::showListCount();
    AnalyticsManager::GameMissionClaim(row->Entryid, "NONE", MissionTypeIdentifier::Secondary, true,
                                       row->OBJECTIVEFAMILY, row->Objectiveid);
    // The bonus comes from the factor stored in the record, since the staff are released by now.
    MissionManager::Instance()->giveRewards(row->Missionrewardtype, row->Missionrewardamount, row->Entryid,
                                            Constants::REASON_REWARD_MISSION, mission->totalStaffSkillBonusFactor);
    ProfileManager::Instance()->SaveProfile();
    // The claim is saved before the freed place is filled, so removal and reward don't depend on
    // how the draw ends.
    checkNewMissionsActivation();
}

// Questions

int SecondaryMissionManager::missionsReadyToClaim() const {
    return static_cast<int>(std::ranges::count_if(listed(), waitsForPrize));
}

bool SecondaryMissionManager::isMissionInList(std::string_view id) const {
    return std::ranges::count(listed(), id, [](const Mission& mission) { return mission->id; }) > 0;
}

RowPtr<PatientsInfoData> SecondaryMissionManager::patientInfo(std::string_view id) const {
    const auto mission = std::ranges::find(listed(), id, [](const Mission& each) { return each->id; });
    return mission == listed().end() ? nullptr : (*mission)->patientInfo;
}

bool SecondaryMissionManager::isStaffAssignedToSecondaryMission(int staffId) {
    return UsedStaffManager::Instance().IsBusy(staffId, task);
}

std::string SecondaryMissionManager::titleOfMissionWithStaff(int staffId) const {
    if (!isStaffAssignedToSecondaryMission(staffId)) return "";
    // The same people may be chosen for other tasks, too.
    const std::string id = UsedStaffManager::Instance().GetStaffAsignationData(staffId).id;
    for (const auto& mission : listed())
        if (mission->id == id && std::ranges::count(mission->staffIds, staffId) > 0)
            return drawnFrom(rowOf(mission)->Missiontitle, mission->textToUseNumber);
    // Reached when the assignment names a task that isn't listed, or one whose staffIds lack this
    // person.
    return "";
}

}  // namespace game

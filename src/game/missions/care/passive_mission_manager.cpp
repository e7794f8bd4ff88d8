/*
 * Keeps each care mission in two records that have to agree: a status per table row, which holds
 * the state, and an entry in the profile's list, which holds the room, the staff and the start
 * time. A mission goes from Dormant through InList, Processing and CompletedWaitPrize to Killed,
 * and changeState copies each of these steps into the profile. startPassiveMissionData has to run
 * first, because the other methods look up the statuses that it builds. Claiming a reward takes
 * the entry out of the list, and the free place is then filled from the Dormant missions whose
 * condition holds.
 */
#include "game/missions/care/passive_mission_manager.h"

#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "game/backend/reasons.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/narrative_tables.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/disasters/disaster_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/mission_hospital.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/mission_ids.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/services/game_notifications.h"
#include "game/services/social_manager.h"
#include "game/services/used_staff_manager.h"
#include "game/ui/god_box_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<PassiveMissionManager> registered;

using CareMissionPtr = PassiveMissionManager::Mission;

// A reference into the profile, so whatever is added or erased through it changes the profile's
// own list.
RecordList<ProfileProcessingPassiveMissionData>& listedCare() { return profile().ListPassiveMissions; }

std::shared_ptr<PassiveMissionStatus> makeStatus(const RowPtr<PassiveMissionEntriesData>& row) {
    const auto tables = DataManager::Instance();
    const auto status = std::make_shared<PassiveMissionStatus>();
    status->id = row->Entryid;
    // A row that the profile doesn't know yet keeps the state of a fresh status.
    if (const auto saved = profile().PassiveMissionStates.get(row->Entryid))
        status->passiveMissionState = saved->passiveMissionState;
    status->passiveMissionData = row;
    status->startNarratives =
        findListedRows(tables->NarrativeDataMap, row->Startnarrative, "Narrative id doesn't exist: ");
    status->endNarratives = findListedRows(tables->NarrativeDataMap, row->Endnarrative, "Narrative id doesn't exist: ");
    status->missionCondition = findCondition(row->Conditionid);
    // The table counts in minutes: a Time of 90 gives 5400 seconds, before any bonus is taken off.
    status->cycleTime = TimeSpan::fromMinutes(row->Time);
    return status;
}

/// A patient is in the department, or waits there to go home.
bool isInDepartment(PassiveMissionStates state) {
    return state == PassiveMissionStates::Processing || state == PassiveMissionStates::CompletedWaitPrize;
}

/// The department can take the mission's patient, once it is free.
bool suits(const ProfileDepartmentData& department, const PassiveMissionEntriesData& row) {
    // The level is a minimum, so a room above it will do as well. Whether the room is taken or
    // being upgraded is left to getEmptyDepartment.
    return department.WingId == onlyWing && department.Type == row.DEPARTMENTTYPE &&
           department.Level >= row.Mindepartmentlevel && department.isBuilt();
}

void showInDepartment(const CareMissionPtr& mission, bool isThere) {
    const auto hospital = MissionManager::Instance()->HospitalController;
    // Room number 0 counts as no room. This lets leaveList call here for a mission that was never
    // started, and lets missions change while no hospital is open.
    if (!hospital || mission->roomNumber == 0) return;
    const int place = DepartmentGridLogic::GetGridFromRoomNumber(mission->roomNumber);
    if (isThere)
        hospital->GridLogic()->startPassiveMission(place, mission);
    else
        hospital->GridLogic()->endPassiveMission(place, mission);
}

}  // namespace

// ---- The start ----

void PassiveMissionManager::startPassiveMissionData() {
    PassiveMissionStatus.clear();
    for (const auto& [id, row] : DataManager::Instance()->PassiveMissionDataMap)
        PassiveMissionStatus.add(id, makeStatus(row));
    profile().saveNewPassiveMissionData(PassiveMissionStatus);
    // The steps below use the result of statusOf without a null check, so by then the list may
    // hold only missions that have a status.
    dropUnknownMissions(listedCare(), PassiveMissionStatus);
    // Ended between its reward and its leaving the list.
    std::erase_if(listedCare(), [&](const CareMissionPtr& mission) {
        return statusOf(mission)->passiveMissionState == PassiveMissionStates::Killed;
    });
    // Comes before the loop, so that missions put back here with their prize still waiting are
    // covered by it too.
    listRunningMissions();
    for (const auto& mission : listedCare())
        if (isInDepartment(statusOf(mission)->passiveMissionState))
            MissionManager::keepBusy(*mission, StaffAssignationType::PassiveMission);
}

// Gives an entry to each mission whose state says that it is listed but which the list lacks. The
// new entry has only an id, without room, staff or start time, so a mission in Processing has to
// fall back to InList, while one in CompletedWaitPrize can still be claimed. The limit isn't
// checked here: if the list grows past maxListMissions, checkForActivation adds nothing until it
// has shrunk.
void PassiveMissionManager::listRunningMissions() {
    using enum PassiveMissionStates;
    for (const auto& [id, status] : PassiveMissionStatus) {
        if (status->passiveMissionState == Dormant || status->passiveMissionState == Killed || isMissionInList(id))
            continue;
        // The tables may have been without it for a while. Nobody knows any more who cared for the patient.
        if (status->passiveMissionState == Processing) changeState(*status, InList);
        const auto mission = std::make_shared<ProfileProcessingPassiveMissionData>();
        mission->id = id;
        listedCare().push_back(mission);
    }
}

// The argument isn't used: showInDepartment asks MissionManager for the controller, which
// therefore has to be set before this call, or no patient appears.
void PassiveMissionManager::onInitHospitalController(Ref<HospitalMainViewController> /*controller*/) {
    for (const auto& mission : listedCare())
        if (isInDepartment(statusOf(mission)->passiveMissionState)) showInDepartment(mission, true);
}

// Clears only what this manager holds in memory. The profile's list stays, so the statuses have to
// be built again before listed missions are looked up.
void PassiveMissionManager::ResetMissions() {
    PassiveMissionStatus.clear();
    CurrentEpisodeMissions.clear();
}

void PassiveMissionManager::resetMissionData() {
    // Walks a copy, because leaveList erases from the list itself.
    for (const auto& mission : std::vector(listedCare())) leaveList(mission);
    // Sets the states without changeState, as the whole map goes to the profile in the next call.
    for (const auto& [id, status] : PassiveMissionStatus) status->passiveMissionState = PassiveMissionStates::Dormant;
    profile().saveOverridePassiveMissionData(PassiveMissionStatus);
    profile().ResetMainNarrativeThread();
}

void PassiveMissionManager::killMissions(const std::vector<std::string>& missionIds) {
    for (const std::string& id : listedIds(missionIds)) {
        const auto status = PassiveMissionStatus.get(id);
        if (!status) continue;
        if (status->passiveMissionState == PassiveMissionStates::InList) {
            GameLog::LogWarning("Can't kill mission in the active list");
            continue;
        }
        // A mission that is being cared for, or whose prize waits, leaves the list here, which
        // frees its room and staff before it is marked Killed. No reward is given. The copy is
        // needed because leaveList erases from the list.
        for (const auto& mission : std::vector(listedCare()))
            if (mission->id == id) leaveList(mission);
        changeState(*status, PassiveMissionStates::Killed);
    }
}

void PassiveMissionManager::killMissionsBeforeEpisode(int episode) {
    // Killing changes a status but doesn't add or remove one, so the map can be walked meanwhile.
    for (const auto& [id, status] : PassiveMissionStatus)
        if (isBeforeEpisode(status->missionCondition, episode)) killMissions({id});
}

// ---- The list fills ----

bool PassiveMissionManager::checkForActivation() {
    // Missions are added one by one, since each becomes InList and so drops out of the next
    // choice. With a limit of 2 and one mission listed, the loop adds at most one. The profile is
    // saved once, and only if the list has changed.
    bool isAnyNew = false;
    while (static_cast<int>(listedCare().size()) < maxListMissions && addOneMissionToList()) isAnyNew = true;
    if (isAnyNew) ProfileManager::Instance()->SaveProfile();
    return isAnyNew;
}

bool PassiveMissionManager::addOneMissionToList() {
    // The candidates are a copy of the current episode's missions, plus those whose condition has
    // a Containerepisode below 1 and so isn't tied to an episode.
    auto waiting = CurrentEpisodeMissions;
    for (const auto& [id, status] : PassiveMissionStatus)
        if (status->missionCondition && status->missionCondition->Containerepisode < 1) waiting.push_back(status);
    std::erase_if(waiting, [](const auto& one) {
        return one->passiveMissionState != PassiveMissionStates::Dormant ||
               !MissionManager::checkCondition(one->id, one->missionCondition);
    });
    // The latest chapter of the story goes first.
    const auto next = std::ranges::max_element(
        waiting, {}, [](const auto& one) { return one->missionCondition->Mainnarrativethread; });
    // max_element keeps the first of equals: with threads 4, 7 and 7 the first 7 is chosen, so a
    // mission of the current episode goes before an equal one without an episode. An empty choice
    // ends the loop in checkForActivation.
    if (next == waiting.end()) return false;
    changeState(**next, PassiveMissionStates::InList);
    const auto mission = std::make_shared<ProfileProcessingPassiveMissionData>();
    mission->id = (*next)->id;
    listedCare().push_back(mission);
    MissionHospital::showListCount();
    AnalyticsManager::GameMissionStarted(mission->id, (*next)->passiveMissionData->Eventtrackingid,
                                         MissionTypeIdentifier::Main, ObjectiveFamily::None, "");
    return true;
}

// Memory and profile change together; a state set only in memory would be lost, as makeStatus
// reads it back from the profile at the next start. Saving the profile is left to the callers.
void PassiveMissionManager::changeState(game::PassiveMissionStatus& status, PassiveMissionStates state) {
    status.passiveMissionState = state;
    profile().changePassiveMissionState(status.id, status);
}

// ---- A patient comes ----

RecordPtr<ProfileDepartmentData> PassiveMissionManager::getEmptyDepartment(const PassiveMissionEntriesData& row) const {
    // A room number alone doesn't take a room: the mission must also be in Processing or wait for
    // its prize.
    const auto isTaken = [&](int room) {
        return std::ranges::any_of(listedCare(), [&](const CareMissionPtr& mission) {
            return mission->roomNumber == room && isInDepartment(statusOf(mission)->passiveMissionState);
        });
    };
    RecordPtr<ProfileDepartmentData> lowest;
    for (const auto& department : profile().DepartmentsOwned) {
        // A negative UpgradeStartTime means that no upgrade is running.
        const bool isFree =
            suits(*department, row) && department->UpgradeStartTime < 0 && !isTaken(department->RoomNumber);
        // For a mission that needs level 2, free rooms of levels 5, 3 and 3 give the first room of
        // level 3. The higher room stays free for a mission that demands more.
        if (isFree && (!lowest || department->Level < lowest->Level)) lowest = department;
    }
    return lowest;
}

bool PassiveMissionManager::canStartPassiveMission(const CareMissionPtr& mission) const {
    const auto status = statusOf(mission);
    // Looks at neither the state nor the rooms; startPassiveMission checks those itself.
    return status && MissionManager::hasStaffAndEnergy(mission->staffIds, *status->passiveMissionData);
}

void PassiveMissionManager::startPassiveMission(const CareMissionPtr& mission) {
    const auto status = statusOf(mission);
    // All checks come before the first change, so a refused start leaves the mission, the room and
    // the staff as they were.
    if (!status || status->passiveMissionState != PassiveMissionStates::InList) return;
    const PassiveMissionEntriesData& row = *status->passiveMissionData;
    if (!canStartPassiveMission(mission))
        return GameLog::LogWarning("trying to start passive mission without meeting the staff or energy conditions");
    const auto department = getEmptyDepartment(row);
    if (!department)
        return GameLog::LogWarning("trying to start passive mission without meeting the department conditions");

    // Both completion checks measure from this time, so it has to be set before the state becomes
    // Processing. The room number has to be there before showInDepartment, which does nothing
    // without one.
    mission->startTime = now();
    mission->roomNumber = department->RoomNumber;
    changeState(*status, PassiveMissionStates::Processing);
    showInDepartment(mission, true);
    MissionManager::useEnergy(mission->staffIds, row);
    MissionManager::sendOff(*mission, StaffAssignationType::PassiveMission);
    // The reminder counts the full cycle, without the bonus that updatePassiveMissionData takes
    // off. Rushing the mission or taking it out of the list cancels it.
    GameNotifications::Remind(mission, &ProfileProcessingPassiveMissionData::PassiveMissionEndedPushId,
                              PushNotificationIdentifier::PassiveMissionEnded,
                              static_cast<int>(status->cycleTime.totalSeconds()),
                              {profile().PlayerName, localised(row.Title)});
    ProfileManager::Instance()->SaveProfile();
}

// ---- And goes home ----

PassiveMissionManager::Progress PassiveMissionManager::updatePassiveMissionData(const CareMissionPtr& mission) {
    const auto status = statusOf(mission);
    if (!status) return {};
    // The empathy bonus is a share of the time: a cycle of 3600 seconds with a bonus of 0.25 takes
    // 2700. A bonus above 1 would make the time negative, so it stops at 0 and the mission is done
    // at once.
    const auto total = TimeSpan::fromSeconds(std::max(
        0., status->cycleTime.totalSeconds() * (1 - static_cast<double>(mission->totalEmpathySkillBonusFactor))));
    if (status->passiveMissionState == PassiveMissionStates::CompletedWaitPrize) return {total, total};
    if (status->passiveMissionState != PassiveMissionStates::Processing) return {{}, total};
    const TimeSpan passed = now() - mission->startTime;
    if (passed < total) return {passed, total};
    // The next call finds CompletedWaitPrize and returns further up, so the mission is ended and
    // saved once, however often progress is asked for.
    completeListMission(*status);
    ProfileManager::Instance()->SaveProfile();
    MissionHospital::showPrizes();
    return {total, total};
}

bool PassiveMissionManager::checkMissionsCompletion() {
    bool isAnyDone = false;
    for (const auto& mission : listedCare()) {
        const auto status = statusOf(mission);
        // A mission above the player's level is passed over even when its time is up.
        if (status->passiveMissionState != PassiveMissionStates::Processing || isMissionBlockedByPlayerLevel(*status) ||
            now() - mission->startTime < status->cycleTime)
            continue;
        completeListMission(*status);
        isAnyDone = true;
    }
    // One save and one call for the prizes cover all missions that ended in this pass.
    if (isAnyDone) {
        ProfileManager::Instance()->SaveProfile();
        MissionHospital::showPrizes();
    }
    return isAnyDone;
}

void PassiveMissionManager::forceCompleteListMission(std::string_view missionId) {
    // The list check also keeps an unknown id from reaching the lookup. The state isn't checked,
    // so a mission that still waits as InList goes straight to CompletedWaitPrize.
    if (isMissionInList(missionId)) completeListMission(*PassiveMissionStatus.get(missionId));
}

// The shared end for missions that run out, are forced or are rushed. The entry stays in the list,
// and its room and staff stay taken, until the reward is claimed. Saving is left to the callers.
void PassiveMissionManager::completeListMission(game::PassiveMissionStatus& status) {
    changeState(status, PassiveMissionStates::CompletedWaitPrize);
    GodBoxManager::withdraw(GodBoxID::RushPassiveMissionButton);
    SocialManager::OnMissionAchievement(status.id);
}

void PassiveMissionManager::rushPassiveMission(const CareMissionPtr& mission) {
    const auto status = statusOf(mission);
    if (!status) return;
    if (status->passiveMissionState == PassiveMissionStates::CompletedWaitPrize)
        return GameLog::LogError("Trying to rush completed passive mission");
    // Otherwise the reminder would still come at the old time, for a mission that has long ended.
    GameNotifications::Forget(mission, &ProfileProcessingPassiveMissionData::PassiveMissionEndedPushId);
    completeListMission(*status);
}

// ---- The player claims it ----

bool PassiveMissionManager::leaveList(const CareMissionPtr& mission) {
    // The erase doubles as the test whether the mission was listed, so the clean-up below runs
    // once per mission. The argument must not refer to the list's own element, since erasing would
    // change it before the lines below use it.
    if (std::erase(listedCare(), mission) == 0) return false;
    GameNotifications::Forget(mission, &ProfileProcessingPassiveMissionData::PassiveMissionEndedPushId);
    showInDepartment(mission, false);
    MissionManager::release(*mission, StaffAssignationType::PassiveMission);
    MissionHospital::showListCount();
    return true;
}

void PassiveMissionManager::giveListMissionReward(const CareMissionPtr& mission) {
    const auto status = statusOf(mission);
    // A second tap finds it claimed.
    if (!status || !leaveList(mission)) return;

    const PassiveMissionEntriesData& row = *status->passiveMissionData;
    const auto missions = MissionManager::Instance();
    // Held over both the reward and the change to Killed. If the reward were saved without that
    // change, the next start would find CompletedWaitPrize, listRunningMissions would list the
    // mission again, and it could be claimed twice.
    Hold together = ProfileManager::Instance()->SaveTogether();
    // The staff skill factor goes into the reward, whereas the empathy factor has shortened the
    // time.
    missions->giveRewards(row.Rewardstype, row.Rewardsamount, status->id, Constants::REASON_REWARD_MISSION,
                          mission->totalStaffSkillBonusFactor);
    changeState(*status, PassiveMissionStates::Killed);
    AnalyticsManager::GamePassiveClaim(status->id, row.Eventtrackingid);
    together = {};

    missions->updateSeasonEpisodeProgress();
    // Has to follow leaveList and the change to Killed: only then is there a free place, and this
    // mission can't be chosen for it.
    checkForActivation();
    missions->checkNewMissionsActivation(true);
    DisasterManager::Instance()->RefreshDisasterState();
}

// ---- Questions ----

const RecordList<ProfileProcessingPassiveMissionData>& PassiveMissionManager::InListMissions() const {
    return listedCare();
}

std::shared_ptr<game::PassiveMissionStatus> PassiveMissionManager::statusOf(const CareMissionPtr& mission) const {
    // Null for a null mission as well as for an id without a status.
    return mission ? PassiveMissionStatus.get(mission->id) : nullptr;
}

bool PassiveMissionManager::isMissionBlockedByPlayerLevel(const game::PassiveMissionStatus& status) const {
    // The required level itself is enough: with 5 required, a player at level 5 isn't blocked and
    // one at level 4 is.
    return profile().PlayerRankAndLevel->Level < status.passiveMissionData->Playerlevelrequired;
}

bool PassiveMissionManager::isMissionInList(std::string_view id) const {
    return std::ranges::find(listedCare(), id, &ProfileProcessingPassiveMissionData::id) != listedCare().end();
}

bool PassiveMissionManager::isMissionActive(std::string_view id) const {
    return std::ranges::any_of(listedCare(), [&](const CareMissionPtr& mission) {
        return mission->id == id && canStartPassiveMission(mission);
    });
}

int PassiveMissionManager::missionsReadyToClaim() const {
    return static_cast<int>(std::ranges::count_if(listedCare(), [&](const CareMissionPtr& mission) {
        return statusOf(mission)->passiveMissionState == PassiveMissionStates::CompletedWaitPrize;
    }));
}

bool PassiveMissionManager::isRushFree(std::string_view id) {
    // The general table holds a single id, so the rush is free for that one mission only.
    return DataManager::Instance()->generalValue(GeneralDataEntriesId::FreeRushPassiveMissionId).Stringvalue == id;
}

bool PassiveMissionManager::isEpisodePieceMission(const PassiveMissionEntriesData& row) {
    // The row stores its reward types as text, so the enum value is compared by its name.
    return std::ranges::find(row.Rewardstype, enumName(MissionRewardType::EpisodePiece)) != row.Rewardstype.end();
}

bool PassiveMissionManager::isStaffAssignedToPassiveMission(int staffId) {
    return UsedStaffManager::Instance().IsBusy(staffId, StaffAssignationType::PassiveMission);
}

RowPtr<PassiveMissionEntriesData> PassiveMissionManager::getPassiveMissionDataOfStaff(int staffId) const {
    // The id of an assignment names a care mission only if the assignment is of that kind, so this
    // has to be checked before the lookup.
    if (!isStaffAssignedToPassiveMission(staffId)) return nullptr;
    const auto status = PassiveMissionStatus.get(UsedStaffManager::Instance().GetStaffAsignationData(staffId).id);
    return status ? status->passiveMissionData : nullptr;
}

}  // namespace game

/*
 * Keeps the missions of the running event: it builds a status for each from the tables and the
 * saved record, and sorts them by department. A mission waits in the locked list until its
 * condition holds, moves to the active list, is completed once its goal is met, and leaves that
 * list when its reward is claimed. The lists belong to the profile's event record, while the
 * statuses point at the same mission objects, so both must change together. Rewards left in an
 * event that is over are given straight from its record. Staff are held from completion until the
 * claim or the event's end.
 */
#include "game/events/mission_event_mission_manager.h"

#include "engine/scene/component_types.h"
#include "game/backend/reasons.h"
#include "game/data/data_manager.h"
#include "game/events/mission_event_manager.h"
#include "game/missions/mission_hospital.h"
#include "game/missions/mission_progress.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/mission_ids.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/services/used_staff_manager.h"

#include <algorithm>
#include <ranges>

namespace game {
namespace {

const Registered<MissionEventMissionManager> registered;

using MissionEvent::MissionStatus;

// Rewards and staff assignments share this key: mission m1 gives eventMission_m1.
std::string locationOf(const std::string& missionId) { return "eventMission_" + missionId; }

RecordPtr<MissionStatus> makeStatus(const RowPtr<EventMissionDataEntriesData>& row,
                                    const MissionEventProfileData& record) {
    const auto status = std::make_shared<MissionStatus>();
    status->id = row->Entryid;
    status->missionData = row;
    // A mission that the record doesn't know yet keeps the state a new status starts with.
    if (const auto saved = record.EventMissionStates.get(row->Entryid)) status->missionState = saved->missionState;
    if (row->Conditionid.empty()) return status;
    status->missionCondition = DataManager::Instance()->EventMissionConditionDataMap.get(row->Conditionid);
    // A condition missing from the table is only logged. The status is still returned, with a null
    // condition, just like a mission that has none.
    if (!status->missionCondition)
        GameLog::LogWarning("Condition id [{}] doesn't exists for missionId: [{}]", row->Conditionid, row->Entryid);
    return status;
}

/// Of all missions that were claimed.
std::int64_t pointsEarnedIn(const RuntimeEventData& event) {
    std::int64_t points = 0;
    for (const auto& [id, row] : DataManager::Instance()->EventMissionDataMap.get(event.status.Id)) {
        const auto saved = event.record()->EventMissionStates.get(id);
        // A mission whose prize still waits isn't counted: of two claimed missions with 30 and 20
        // points and a waiting one with 10, the sum is 50.
        if (saved && saved->missionState == MissionStates::Killed)
            points += MissionManager::amountOf(MissionRewardType::EventReputation, *row);
    }
    return points;
}

// Only pays. The callers mark the mission as killed themselves, within the same hold on saving.
void giveReward(const EventMissionDataEntriesData& row, float rewardAmountBonusFactor) {
    AnalyticsManager::GameMissionClaim(row.Entryid, row.Eventtrackingid, MissionTypeIdentifier::Event, true,
                                       row.OBJECTIVEFAMILY, row.Objectiveid);
    MissionManager::Instance()->giveRewards(row.Missionrewardtype, row.Missionrewardamount, locationOf(row.Entryid),
                                            Constants::REASON_EVENT_MISSION_REWARD, rewardAmountBonusFactor);
}

/// Its event was over before the player had paid for it: its reward comes with what is left there.
bool completeInEndedEvent(const std::string& missionId) {
    for (const auto& [event, record] : profile().ProfileMissionEventData)
        if (const auto saved = record->EventMissionStates.get(missionId);
            saved && saved->missionState != MissionStates::Killed) {
            // This is one of the states that giveRewardsLeftIn pays for, so the reward comes when
            // that event is closed.
            saved->missionState = MissionStates::CompletedWaitPrize;
            return true;
        }
    return false;
}

/// The patient still lay on the table when the event ended.
bool isHealedSince(const EventMissionDataEntriesData& row, const RecordPtr<ProfileActiveMissionData>& mission) {
    // The check needs somewhere to write this, but nothing here uses it. A null mission is ruled
    // out before it is read.
    bool isCountChanged = false;
    return mission && MissionManager::isOperationMission(row.OBJECTIVEFAMILY) &&
           MissionManager::checkCompletition(row.Entryid, row, mission->initialAmount, mission->objectiveProgress,
                                             isCountChanged);
}

RecordPtr<ProfileActiveMissionData> findMission(const RecordList<ProfileActiveMissionData>& missions,
                                                std::string_view id) {
    const auto found = std::ranges::find(missions, id, &ProfileActiveMissionData::id);
    return found == missions.end() ? nullptr : *found;
}

}  // namespace

// ---- The missions of an event ----

void MissionEventMissionManager::Initialize() {
    const auto events = MissionEventManager::Instance();
    // This can run again for another event, but the listeners must be added only once, or each
    // event would be handled several times.
    if (!std::exchange(_eventsReady, true)) {
        events->OnEventStart.add(this, &MissionEventMissionManager::HandleOnEventStart);
        events->OnEventEnd.add(this, &MissionEventMissionManager::HandleOnEventEnd);
    }
    MissionStatus.clear();
    MissionsByDepartment.clear();
    _record = nullptr;
    // Set before the check for an event, so having none still counts as initialized. The record is
    // null then, and the lists read as empty.
    _initialized = true;
    if (!events->IsAnyEventActive()) return GameLog::LogWarning("Skipping MissionEventManager Initialization");

    const RuntimeEventData& event = *events->CurrentEvent();
    _eventId = event.status.Id;
    _record = event.record();
    // The order matters: reading the missions needs the record, and repairing the lists needs the
    // statuses that reading creates.
    readMissions(event);
    repairLists();
    // Makes up for claimed missions whose points didn't reach the score: with 50 points claimed
    // and a score of 35, it adds 15. A higher score is left alone.
    if (const auto missing = pointsEarnedIn(event) - event.playerProgress.Score(); missing > 0)
        events->AddEventScore(static_cast<int>(missing));
}

void MissionEventMissionManager::readMissions(const RuntimeEventData& event) {
    for (const auto& [id, row] : DataManager::Instance()->EventMissionDataMap.get(event.status.Id)) {
        const Status status = makeStatus(row, *_record);
        MissionStatus.add(id, status);
        // The department holds the same status object as the map, so a change of state shows in
        // both.
        MissionsByDepartment.findOrAdd(row->Departmentid).push_back(status);
    }
    if (MissionStatus.empty()) GameLog::LogError("Unable to finish MissionEventManager. There are no missions");
    for (const auto& [department, unsorted] : Index(MissionsByDepartment))
        std::ranges::stable_sort(MissionsByDepartment.findOrAdd(department), {},
                                 [](const Status& status) { return status->missionData->Orderid; });
    profile().saveNewEventMissionData(_eventId, MissionStatus);
}

void MissionEventMissionManager::repairLists() {
    // Missions without a status must go first, because the loops below use the status of each
    // entry without testing it.
    dropUnknownMissions(_record->ListMissions, MissionStatus);
    dropUnknownMissions(_record->LockedMissions, MissionStatus);
    for (const auto& mission : _record->LockedMissions) {
        const Status status = statusOf(mission);
        status->profileData = mission;
        // A mission in the locked list can't be in the active state. It goes back to dormant, and
        // the next activation check can then move it properly.
        if (status->missionState != MissionStates::InList) continue;
        GameLog::LogWarning("Invalid mission found [{}]. Updating state to [{}]", mission->id, "Dormant");
        changeState(*status, MissionStates::Dormant);
    }
    for (const auto& mission : _record->ListMissions) statusOf(mission)->profileData = mission;
    for (const auto& [id, status] : MissionStatus) {
        if (status->missionState != MissionStates::CompletedWaitPrize) continue;
        // A finished mission has to be in the active list, since claiming takes it from there.
        // Either this line or the loop above has set its profile data, which the next line relies
        // on.
        if (!findMission(_record->ListMissions, id)) _record->ListMissions.push_back(makeActive(*status));
        keepStaffBusy(*status->profileData);
    }
}

bool MissionEventMissionManager::isEventOn() const {
    const auto events = MissionEventManager::Instance();
    // The record can outlast its event, so the id is compared too: once another event is current,
    // the missions of the old one no longer count as on.
    return _record && events->IsAnyEventActive() && events->CurrentEvent()->status.Id == _eventId;
}

void MissionEventMissionManager::changeState(MissionEvent::MissionStatus& status, MissionStates state) const {
    // Sets the status and passes it on to the profile. Callers that need the profile saved at once
    // ask for that themselves.
    status.missionState = state;
    profile().changeMissionState(_eventId, status.id, status);
}

MissionEventMissionManager::ActiveMission MissionEventMissionManager::makeActive(
    MissionEvent::MissionStatus& status) const {
    // Replaces the object that the status pointed at. The caller must put this same pointer into a
    // list, because entries are later erased by comparing pointers, not ids.
    status.profileData = std::make_shared<ProfileActiveMissionData>();
    status.profileData->id = status.id;
    return status.profileData;
}

// ---- Missions start ----

bool MissionEventMissionManager::checkCondition(const MissionEvent::MissionStatus& status) const {
    return MissionManager::checkCondition(status.id, status.missionCondition);
}

void MissionEventMissionManager::beginCount(const MissionEvent::MissionStatus& status) {
    const MissionGoal goal(*status.missionData);
    // A local goal notes where the counter stands when the mission starts: with the counter at 12,
    // the initial amount becomes 12. The profile data must exist by now.
    if (goal.amountType == ObjectiveAmountType::Local)
        status.profileData->initialAmount = MissionManager::getDataValue(goal.family, goal.id);
}

void MissionEventMissionManager::AddOneMissionToList(MissionEvent::MissionStatus& status) {
    if (!_record) return;
    const bool isReady = checkCondition(status);
    changeState(status, isReady ? MissionStates::InList : MissionStates::Dormant);
    auto& missions = isReady ? _record->ListMissions : _record->LockedMissions;
    // Adding a mission a second time leaves its entry, and the progress in it, as it is.
    if (findMission(missions, status.id)) return;
    // Must come before makeActive, which replaces the pointer needed here to find the old locked
    // entry.
    if (isReady) std::erase(_record->LockedMissions, status.profileData);
    missions.push_back(makeActive(status));
    if (!isReady) return;
    beginCount(status);
    const EventMissionDataEntriesData& row = *status.missionData;
    AnalyticsManager::GameMissionStarted(status.id, row.Eventtrackingid, MissionTypeIdentifier::Event,
                                         row.OBJECTIVEFAMILY, row.Objectiveid);
}

void MissionEventMissionManager::CheckNewMissionsActivation() {
    // A mission that has just opened may already have reached its goal, so completion is checked
    // right away.
    if (CheckActivationForUnlistedMissions()) checkMissionsCompletion();
}

bool MissionEventMissionManager::CheckActivationForUnlistedMissions() {
    if (!isEventOn()) return false;
    bool isAnyNew = false;
    // Walks a copy, because the loop erases entries from the locked list.
    for (const auto& mission : RecordList<ProfileActiveMissionData>(_record->LockedMissions)) {
        const Status status = statusOf(mission);
        if (status->missionState != MissionStates::Dormant || !checkCondition(*status)) continue;
        AnalyticsManager::GameMissionStarted(status->id, status->missionData->Eventtrackingid,
                                             MissionTypeIdentifier::Main, ObjectiveFamily::None, "");
        changeState(*status, MissionStates::InList);
        beginCount(*status);
        mission->displayedIterations = 0;
        std::erase(_record->LockedMissions, mission);
        // The same object moves over, so the status still points at it. Newly opened missions go
        // to the front of the list.
        _record->ListMissions.insert(_record->ListMissions.begin(), mission);
        isAnyNew = true;
    }
    if (isAnyNew) ProfileManager::Instance()->SaveProfile();
    return isAnyNew;
}

bool MissionEventMissionManager::canStartMission(const ActiveMission& mission) const {
    const Status status = statusOf(mission);
    // An unknown or null mission can't be started.
    return status && MissionManager::hasStaffAndEnergy(mission->staffIds, *status->missionData);
}

bool MissionEventMissionManager::needsStaffEnergy(const EventMissionDataEntriesData& row) {
    return MissionManager::needsStaffEnergy(row);
}

bool MissionEventMissionManager::useEnergyForMission(const ActiveMission& mission) {
    const Status status = statusOf(mission);
    const bool isAnybodyThere = status && MissionManager::useEnergy(mission->staffIds, *status->missionData);
    // Saves whether or not anybody was there to use energy; the answer tells the caller which it
    // was.
    ProfileManager::Instance()->SaveProfile();
    return isAnybodyThere;
}

void MissionEventMissionManager::TriggerCallToActionMethod(CallToActionType type, const ActiveMission& mission) {
    const Status status = statusOf(mission);
    if (!status) return;
    const EventMissionDataEntriesData& row = *status->missionData;
    const auto missions = MissionManager::Instance();
    if (type == CallToActionType::Donation)
        // The mission is done once the donation is booked.
        missions->donationCallToAction(row.Objectiveid, row.Objectiveamount, row.Entryid);
    else if (type == CallToActionType::Operate)
        MissionManager::operate(row, MissionTypeIdentifier::Event, MenuBeforeOperationEnum::None);
    else
        missions->TriggerCallToActionMethod(type, false, row.Objectiveid, nullptr, false);
}

// ---- And end ----

bool MissionEventMissionManager::checkMissionsCompletion() {
    if (!isEventOn()) return false;
    bool isAnyDone = false, isCountChanged = false;
    // A copy again, so the pass doesn't depend on the list staying unchanged while missions are
    // completed.
    const auto missions = InListMissions();
    for (const auto& mission : missions | std::views::reverse) {
        const Status status = statusOf(mission);
        // The condition must still hold, not only the goal: a listed mission whose condition has
        // lapsed stays in the list uncompleted.
        if (status->missionState != MissionStates::InList || !checkCondition(*status) ||
            !MissionManager::checkCompletition(status->id, *status->missionData, mission->initialAmount,
                                               mission->objectiveProgress, isCountChanged))
            continue;
        completeListMission(*status, mission);
        isAnyDone = true;
    }
    MissionHospital::showPrizes();
    // The prizes are shown on each pass while the event is on, but saving and telling the
    // listeners happen once, and only if a mission was finished.
    if (!isAnyDone) return false;
    ProfileManager::Instance()->SaveProfile();
    OnGlobalEventMissionCompletitionCheck.raise();
    return true;
}

void MissionEventMissionManager::completeListMission(MissionEvent::MissionStatus& status,
                                                     const ActiveMission& mission) {
    changeState(status, MissionStates::CompletedWaitPrize);
    // The staff stay assigned to the mission until its reward is claimed, although their work is
    // done.
    keepStaffBusy(*mission);
    for (const int id : mission->staffIds)
        if (id >= 0) MissionHospital::sendOff(id);
}

bool MissionEventMissionManager::forceCompleteListMission(const std::string& missionId) {
    const Status status = MissionStatus.get(missionId);
    // A mission that the current statuses don't know may belong to another event's record, where
    // it is only marked as waiting for its prize.
    if (!status && completeInEndedEvent(missionId)) return true;
    // Without profile data the mission was never put into a list, and a killed one has been paid
    // already. Neither can be completed.
    if (!status || !status->profileData || status->missionState == MissionStates::Killed) {
        GameLog::LogError("Can't find mission to complete in the list, missionId: {}", missionId);
        return false;
    }
    const ActiveMission mission = status->profileData;
    // Completing by force skips the condition and the goal. A locked mission moves to the active
    // list first, as its reward can only be claimed from there.
    if (std::erase(_record->LockedMissions, mission) > 0)
        _record->ListMissions.insert(_record->ListMissions.begin(), mission);
    completeListMission(*status, mission);
    OnGlobalEventMissionCompletitionCheck.raise();
    return true;
}

bool MissionEventMissionManager::giveListMissionReward(const ActiveMission& mission) {
    // The tests below run from left to right, so the mission is taken off the list only once its
    // state is known to be right.
    const Status status = statusOf(mission);
    // A second tap finds it claimed.
    if (!status || status->missionState != MissionStates::CompletedWaitPrize ||
        std::erase(_record->ListMissions, mission) == 0)
        return false;
    // Killed in between, a mission that isn't marked would be paid once more when its event ends.
    Hold together = ProfileManager::Instance()->SaveTogether();
    changeState(*status, MissionStates::Killed);
    giveReward(*status->missionData, mission->totalStaffSkillBonusFactor);
    // Ends the hold here, so freeing the staff and opening new missions come after the mark and
    // the reward are together.
    together = {};
    releaseStaff(*mission);
    // The claim may have met the condition of a locked mission.
    CheckNewMissionsActivation();
    return true;
}

void MissionEventMissionManager::giveRewardsLeftIn(RuntimeEventData& event) {
    const auto record = event.record();
    if (!record) return;
    const Hold together = ProfileManager::Instance()->SaveTogether();
    // Works on the event's own record and the tables rather than on the statuses, which may
    // already belong to another event.
    for (const auto& [id, row] : DataManager::Instance()->EventMissionDataMap.get(event.status.Id)) {
        const auto saved = record->EventMissionStates.get(id);
        const auto mission = findMission(record->ListMissions, id);
        // Two kinds are paid: missions waiting for their prize, and operations that reached their
        // goal without being marked. The rest stay unpaid.
        if (!saved || (saved->missionState != MissionStates::CompletedWaitPrize && !isHealedSince(*row, mission)))
            continue;
        // A mission that is no longer in the list can still be owed its reward, but then without a
        // staff bonus.
        giveReward(*row, mission ? mission->totalStaffSkillBonusFactor : 0);
        saved->missionState = MissionStates::Killed;
        std::erase(record->ListMissions, mission);
    }
    // The missions just marked as killed count here, so this must follow the loop. The score only
    // rises: 80 with 95 points claimed becomes 95, while 120 stays. The gifts are checked
    // afterwards, against the new score.
    event.playerProgress.SetScore(std::max(event.playerProgress.Score(), pointsEarnedIn(event)));
    event.rewardsManager.CheckForNewRewards(event.playerProgress);
}

// ---- Their staff ----

void MissionEventMissionManager::keepStaffBusy(const ProfileActiveMissionData& mission) {
    for (const int id : mission.staffIds)
        if (profile().HasStaffProfileDataById(id))
            UsedStaffManager::Instance().Add(id, StaffAssignationType::EventMission, mission.id, locationOf(mission.id),
                                             true);
}

void MissionEventMissionManager::releaseStaff(const ProfileActiveMissionData& mission) {
    for (const int id : mission.staffIds) {
        // Frees only those still assigned to this mission. If staff member 7 has since been given
        // to another one, that assignment stays.
        if (UsedStaffManager::Instance().GetStaffAsignationData(id).id != mission.id) continue;
        UsedStaffManager::Instance().Remove(id, StaffAssignationType::EventMission);
        MissionHospital::takeBack(id);
    }
}

void MissionEventMissionManager::HandleOnEventEnd(const RuntimeEventStatus&) {
    // Only the staff are freed. The list itself stays in the record, so that rewards left there
    // can still be given.
    for (const auto& mission : InListMissions()) releaseStaff(*mission);
}

// ---- Questions ----

const RecordList<ProfileActiveMissionData>& MissionEventMissionManager::InListMissions() const {
    // The method returns a reference, so without a record it needs an empty list that outlives the
    // call.
    static const RecordList<ProfileActiveMissionData> none;
    return _record ? _record->ListMissions : none;
}

const RecordList<ProfileActiveMissionData>& MissionEventMissionManager::LockedMissions() const {
    static const RecordList<ProfileActiveMissionData> none;
    return _record ? _record->LockedMissions : none;
}

MissionEventMissionManager::Status MissionEventMissionManager::statusOf(const ActiveMission& mission) const {
    // Null for a null mission as well as for an unknown id, so callers can test both at once.
    return mission ? MissionStatus.get(mission->id) : nullptr;
}

float MissionEventMissionManager::getProgress(const ActiveMission& mission) const {
    const Status status = statusOf(mission);
    if (!status) return 0;
    // A mission can be completed by force with its count still short, so its share is not worked
    // out from the progress.
    if (status->missionState == MissionStates::CompletedWaitPrize) return 1;
    return missionShare(*status->missionData, mission->objectiveProgress);
}

std::string MissionEventMissionManager::getProgressText(const ActiveMission& mission) const {
    const Status status = statusOf(mission);
    if (!status) return "";
    const int amount = status->missionData->Objectiveamount;
    const bool isDone = status->missionState == MissionStates::CompletedWaitPrize;
    // With a goal of 5 and a progress of 2 it passes 2 and 5; once the prize waits, it passes 5
    // and 5.
    return missionProgress(isDone ? amount : mission->objectiveProgress, amount);
}

int MissionEventMissionManager::missionsReadyToClaim() const {
    return static_cast<int>(std::ranges::count_if(InListMissions(), [&](const ActiveMission& mission) {
        // Relies on each listed mission having a status: repairLists drops those without one, and
        // ResetMissions empties the lists along with the statuses.
        return statusOf(mission)->missionState == MissionStates::CompletedWaitPrize;
    }));
}

bool MissionEventMissionManager::MissionHasBeenCompleted(std::string_view id) const {
    const Status status = MissionStatus.get(id);
    // A mission whose reward was claimed answers false here; MissionHasBeenKilled tells about
    // those.
    return status && (status->missionState == MissionStates::CompletedWaitPrize ||
                      status->missionState == MissionStates::Completed);
}

bool MissionEventMissionManager::MissionHasBeenKilled(std::string_view id) const {
    const Status status = MissionStatus.get(id);
    return status && status->missionState == MissionStates::Killed;
}

void MissionEventMissionManager::ResetMissions() {
    MissionStatus.clear();
    // The record's lists are emptied with the statuses, or they would hold missions that no longer
    // have one. The saved states in the record stay.
    if (_record) {
        _record->LockedMissions.clear();
        _record->ListMissions.clear();
    }
    ProfileManager::Instance()->SaveProfile();
}

}  // namespace game

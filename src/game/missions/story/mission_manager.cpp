/*
 * Builds the state in memory that the rest of MissionManager works on, and answers questions about
 * it. startMissionData makes a status for each mission row, overlays what the profile has saved
 * and brings the profile's two lists of running missions into line with it, so it has to run
 * before anybody asks for a status. A status holds the state and the table rows, a list record
 * holds the progress, and the mission id links the two. resetMissionData puts the missions back to
 * Dormant and begins again at episode 1.
 */
#include "game/missions/story/mission_manager.h"

#include "engine/scene/component_types.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/narrative_tables.h"
#include "game/missions/mission_hospital.h"
#include "game/profile/mission_ids.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <array>
#include <utility>

namespace game {
namespace {

const Registered<MissionManager> registered;

bool contains(const RecordList<ProfileActiveMissionData>& missions, std::string_view id) {
    return std::ranges::find(missions, id, &ProfileActiveMissionData::id) != missions.end();
}

std::shared_ptr<MissionStatus> makeStatus(const RowPtr<MissionDataEntriesData>& row) {
    const auto tables = DataManager::Instance();
    const auto status = std::make_shared<MissionStatus>();
    status->id = row->Entryid;
    status->nextTimeToRepeat = TimeManager::Instance()->CurrentTime();
    status->missionData = row;
    // Without a saved entry the mission keeps its defaults, and its repeat time is now.
    if (const auto saved = profile().MissionStates.get(row->Entryid)) {
        status->missionState = saved->missionState;
        status->repeatTimes = saved->repeatTimes;
        status->nextTimeToRepeat = DateTime(saved->nextTimeToRepeatTicks);
    }
    status->missionNarratives =
        findListedRows(tables->NarrativeDataMap, row->Narrativeids, "Narrative id doesn't exist: ");
    status->missionEndNarratives = findListedRows(tables->NarrativeDataMap, row->Endnarrativeids,
                                                  "Narrative id for end narrative doesn't exist: ");
    status->godVoices = findListedRows(tables->GodVoiceDataMap, row->Godvoiceids, "God Voice id doesn't exist: ");
    status->missionCondition = findCondition(row->Conditionid);
    return status;
}

}  // namespace

// ---- The start ----

void MissionManager::startMissionData() {
    MissionStatus.clear();
    for (const auto& [id, row] : DataManager::Instance()->MissionDataMap) MissionStatus.add(id, makeStatus(row));
    profile().saveNewMissionData(MissionStatus);
    // Must come after MissionStatus is filled and before the loop below, which uses statusOf
    // without a null check.
    dropUnknownMissions(profile().ListMissions, MissionStatus);
    dropUnknownMissions(profile().HiddenMissions, MissionStatus);
    listRunningMissions();
    for (const auto& mission : profile().ListMissions)
        if (statusOf(mission)->missionState == MissionStates::CompletedWaitPrize)
            keepBusy(*mission, StaffAssignationType::ActiveMission);
    findUntoldEnding();
    setMaxSeasonEpisodeNumber();
}

void MissionManager::resetMissionData() {
    const Hold together = ProfileManager::Instance()->SaveTogether();
    // Comes before the lists are cleared, as the staff are found through their records.
    for (const auto& mission : profile().ListMissions) release(*mission, StaffAssignationType::ActiveMission);
    for (const auto& [id, status] : MissionStatus) status->missionState = MissionStates::Dormant;
    profile().saveOverrideMissionData(MissionStatus);
    profile().ResetMainNarrativeThread();
    profile().ListMissions.clear();
    profile().HiddenMissions.clear();
    MissionHospital::forgetHints();
    // Only the missions of the current episode can start.
    profile().jumpToSeasonEpisode(1);
    updateSeasonEpisodeProgress();
    // Comes last, when the lists are empty, the states Dormant and the episode is set; conditions
    // tested earlier would see the old game.
    checkNewMissionsActivation(true);
}

void MissionManager::listRunningMissions() {
    using enum MissionStates;
    auto &listed = profile().ListMissions, &hidden = profile().HiddenMissions;
    for (const auto& [id, status] : MissionStatus) {
        const auto state = status->missionState;
        // A mission saved as running can lack its record, because dropUnknownMissions removes
        // records whose row is gone. When the row returns, a new record is made, and a local goal
        // counts from now.
        const bool isRunning = state == InList || state == ActiveHidden || state == CompletedWaitPrize;
        // The tables may have been without it for a while.
        if (isRunning && !contains(listed, id) && !contains(hidden, id))
            (status->missionData->Appearsinlist ? listed : hidden).push_back(makeActive(*status));
    }
}

RecordPtr<ProfileActiveMissionData> MissionManager::makeActive(const game::MissionStatus& status) {
    const auto mission = std::make_shared<ProfileActiveMissionData>();
    mission->id = status.id;
    const MissionGoal goal(*status.missionData);
    // Local goals count only what comes after the start, so the present value is kept as the base:
    // with 12 now, 12 is stored and the thirteenth is the first that counts.
    if (goal.amountType == ObjectiveAmountType::Local) mission->initialAmount = getDataValue(goal.family, goal.id);
    return mission;
}

// ---- Questions ----

const RecordList<ProfileActiveMissionData>& MissionManager::InListMissions() const { return profile().ListMissions; }
// Both getters return the profile's own list, so a caller that ends missions while looping must
// copy it first, as completeListedMissions does.
const RecordList<ProfileActiveMissionData>& MissionManager::HiddenMissions() const { return profile().HiddenMissions; }

std::shared_ptr<game::MissionStatus> MissionManager::statusOf(const ActiveMission& mission) const {
    return mission ? MissionStatus.get(mission->id) : nullptr;
}

// An unknown id reads as Dormant, so the questions below treat it as never started.
MissionStates MissionManager::stateOf(std::string_view id) const {
    const auto status = MissionStatus.get(id);
    return status ? status->missionState : MissionStates::Dormant;
}

// Asks the list, not the state: a hidden mission gives false, a listed one waiting for its prize
// true.
bool MissionManager::isMissionActive(std::string_view id) const { return contains(InListMissions(), id); }

bool MissionManager::HasBeenActivated(std::string_view id) const { return stateOf(id) != MissionStates::Dormant; }

// A mission without repeats left is Killed after its reward and gives false here, although
// conditions count it as succeeded. Ask MissionHasBeenKilled as well to include it.
bool MissionManager::MissionHasBeenCompleted(std::string_view id) const {
    return stateOf(id) == MissionStates::CompletedWaitPrize || stateOf(id) == MissionStates::Completed;
}

bool MissionManager::MissionHasBeenKilled(std::string_view id) const { return stateOf(id) == MissionStates::Killed; }

int MissionManager::missionsReadyToClaim() const {
    return static_cast<int>(std::ranges::count_if(InListMissions(), [&](const auto& mission) {
        return stateOf(mission->id) == MissionStates::CompletedWaitPrize;
    }));
}

// Tests only staff and energy, not the conditions that let a mission into the list.
bool MissionManager::canStartMission(const ActiveMission& mission) const {
    const auto status = statusOf(mission);
    return status && hasStaffAndEnergy(mission->staffIds, *status->missionData);
}

bool MissionManager::useEnergyForMission(const ActiveMission& mission) {
    const auto status = statusOf(mission);
    const bool isAnybodyThere = status && useEnergy(mission->staffIds, *status->missionData);
    ProfileManager::Instance()->SaveProfile();
    return isAnybodyThere;
}

RowPtr<MissionDataEntriesData> MissionManager::getMissionDataOfStaff(int staffId) const {
    if (!isStaffAssignedToMission(staffId)) return nullptr;
    const auto status = MissionStatus.get(UsedStaffManager::Instance().GetStaffAsignationData(staffId).id);
    return status ? status->missionData : nullptr;
}

bool MissionManager::isEpisodePieceMission(const RowPtr<MissionDataEntriesData>& row) {
    return row && std::ranges::find(row->Missionrewardtype, enumName(MissionRewardType::EpisodePiece)) !=
                      row->Missionrewardtype.end();
}

// completeMission adds a floor for these ids, so a further expansion mission must be entered here
// to get one.
bool MissionManager::isHospitalExpansionMission(const RowPtr<MissionDataEntriesData>& row) {
    constexpr std::array expansions{"ExpM01", "ExpM02"};
    return row && std::ranges::find(expansions, row->Entryid) != expansions.end();
}

// ---- Tools ----

void MissionManager::SetCurrentMissionsToolsUsage() {
    // The exchange empties the member before the loop, so each noted tool is passed on once and a
    // second call does nothing until new ones are noted.
    for (const int tool : std::exchange(_toolsUsed, {})) profile().SetToolUsage(tool);
}

void MissionManager::SetCurrentMissionsDragToolsUsage() {
    for (const int tool : std::exchange(_dragToolsUsed, {})) profile().SetDragToolUsage(tool);
}

}  // namespace game

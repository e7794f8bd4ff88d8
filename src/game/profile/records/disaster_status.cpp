/*
 * Describes a disaster and its missions to `Fields`, sorts its states into listed and finished,
 * and counts its missions. The mission list is optional, and both counts treat a missing one as
 * empty.
 */
#include "game/profile/records/disaster_status.h"

#include "engine/scene/fields.h"
#include "game/data/data_manager.h"
#include "game/data/rows/disaster_tables.h"
#include "game/data/rows/mission_tables.h"

#include <algorithm>

namespace game {

void DisasterMissionStatus::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, missionState, missionDataID, profileActiveData));
}

// Makes a new row at each call, so changing it leaves the table alone. The result is never null:
// an unknown `missionDataID` gives a default row.
RowPtr<MissionDataEntriesData> DisasterMissionStatus::GetMissionDataEntriesData() const {
    const auto mission = std::make_shared<MissionDataEntriesData>();
    if (const auto row = DataManager::Instance()->DisasterMissionDataMap.get(missionDataID)) {
        // Copies just the `ToldMissionRow` part; the graphic lies outside it and needs the line
        // after.
        static_cast<ToldMissionRow&>(*mission) = *row;
        mission->MISSIONGRAPHIC = row->MISSIONGRAPHIC;
    }
    return mission;
}

void DisasterStatus::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, status, preparationTimeEnding, disasterTimeEnding, currentMissionindex,
                                    currentMissionStatuses, startNarratives, failureEndNarratives, successEndNarratives,
                                    DisasterEndingPushNotificationId));
}

// `Unactive` and `WaitingForReputation` count neither as listed nor as finished, so the two tests
// aren't opposites.
bool DisasterStatus::IsDisasterInList() const {
    using enum DisasterState;
    return status == InPreparation || status == Active || status == WaitingForReward ||
           status == WaitingForFailureConfirmation;
}

bool DisasterStatus::IsDisasterFinished() const {
    return status == DisasterState::CompletedSuccesfully || status == DisasterState::CompletedWithFailure;
}

// With three missions of which two are `Completed` this gives 2, while `missionCount` gives 3.
int DisasterStatus::GetMissionsCompleted() const {
    if (!currentMissionStatuses) return 0;
    return static_cast<int>(
        std::ranges::count(*currentMissionStatuses, MissionStates::Completed, &DisasterMissionStatus::missionState));
}

int DisasterStatus::missionCount() const {
    return currentMissionStatuses ? static_cast<int>(currentMissionStatuses->size()) : 0;
}

}  // namespace game

#pragma once

#include "engine/base/date_time.h"
#include "game/data/index.h"
#include "game/profile/records/profile_mission_data.h"

#include <optional>
#include <string>

namespace engine {
class Fields;
}

namespace game {

struct DisasterNarrativeDataEntriesData;
struct MissionDataEntriesData;

NAMED_ENUM(DisasterState, Unactive, InPreparation, Active, WaitingForReward, WaitingForFailureConfirmation,
           CompletedSuccesfully, CompletedWithFailure, WaitingForReputation)

/// One mission in the chain of a town rescue (disaster).
struct DisasterMissionStatus {
    std::string id;
    MissionStates missionState{};
    std::string missionDataID;
    std::shared_ptr<ProfileActiveMissionData> profileActiveData;

    /// Its row in the form that missions of the story have, which is what shows, starts and measures missions.
    RowPtr<MissionDataEntriesData> GetMissionDataEntriesData() const;

    void describe(Fields& fields);
};

/// How far the player has come with one town rescue (disaster).
struct DisasterStatus {
    std::string id;
    DisasterState status{};
    DateTime preparationTimeEnding;
    DateTime disasterTimeEnding;
    /// -1 before the first mission.
    int currentMissionindex = -1;
    /// None before the rescue begins; so are the narratives.
    std::optional<RecordList<DisasterMissionStatus>> currentMissionStatuses;
    std::optional<RowList<DisasterNarrativeDataEntriesData>> startNarratives;
    std::optional<RowList<DisasterNarrativeDataEntriesData>> failureEndNarratives;
    std::optional<RowList<DisasterNarrativeDataEntriesData>> successEndNarratives;
    std::optional<std::string> DisasterEndingPushNotificationId;

    /// Whether the rescue is announced, under way, or waits for the player to take its reward or accept its failure.
    bool IsDisasterInList() const;
    bool IsDisasterFinished() const;
    int GetMissionsCompleted() const;
    int missionCount() const;

    void describe(Fields& fields);
};

}  // namespace game

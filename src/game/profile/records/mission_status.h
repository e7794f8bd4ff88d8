#pragma once

#include "engine/base/date_time.h"
#include "game/core/game.h"
#include "game/data/index.h"
#include "game/data/types/mission_types.h"

#include <string>

namespace game {

struct ConditionDataEntriesData;
struct EventConditionDataEntriesData;
struct EventMissionDataEntriesData;
struct GodVoiceDataEntriesData;
struct MissionDataEntriesData;
struct NarrativeDataEntriesData;
struct PassiveMissionEntriesData;
struct ProfileActiveMissionData;

/// A mission of the main story, as the game runs it.
struct MissionStatus {
    std::string id;
    int repeatTimes = 0;
    DateTime nextTimeToRepeat;
    MissionStates missionState{};
    RowPtr<MissionDataEntriesData> missionData = nullptr;
    /// What is told before the mission, and after it.
    RowList<NarrativeDataEntriesData> missionNarratives = {}, missionEndNarratives = {};
    /// None for a mission that never starts.
    RowPtr<ConditionDataEntriesData> missionCondition = nullptr;
    /// Hints that show in the hospital while it runs.
    RowList<GodVoiceDataEntriesData> godVoices = {};
    /// Whether its narrative has been shown since the game started.
    bool hasShowNarrative = false;
};

namespace MissionEvent {

/// A mission of a festival (`MissionEvent`), as the game runs it.
struct MissionStatus {
    std::string id;
    MissionStates missionState{};
    /// None until the player has opened it.
    std::shared_ptr<ProfileActiveMissionData> profileData;
    RowPtr<EventMissionDataEntriesData> missionData = nullptr;
    /// None for a mission that never starts.
    RowPtr<EventConditionDataEntriesData> missionCondition = nullptr;
};

}  // namespace MissionEvent

/// A care mission (`Passive`), as the game runs it.
struct PassiveMissionStatus {
    std::string id;
    PassiveMissionStates passiveMissionState{};
    RowPtr<PassiveMissionEntriesData> passiveMissionData = nullptr;
    RowList<NarrativeDataEntriesData> startNarratives = {}, endNarratives = {};
    RowPtr<ConditionDataEntriesData> missionCondition = nullptr;
    /// How long it takes, before the staff's empathy shortens it.
    TimeSpan cycleTime;
};

}  // namespace game

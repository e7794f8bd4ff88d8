#pragma once

#include "engine/base/date_time.h"
#include "game/core/game.h"
#include "game/data/index.h"
#include "game/data/types/mission_types.h"

#include <string>

namespace game {

struct MissionDataEntriesData;
struct NarrativeDataEntriesData;

/// A mission of the main story or of an event, as the game runs it.
struct MissionStatus {
    std::string id;
    int repeatTimes = 0;
    DateTime nextTimeToRepeat;
    MissionStates missionState{};
    RowPtr<MissionDataEntriesData> missionData = nullptr;
    /// What is told before it, and after.
    RowList<NarrativeDataEntriesData> missionNarratives = {}, missionEndNarratives = {};
    /// It was told since the game started.
    bool hasShowNarrative = false;
};

/// The same for a care mission.
struct PassiveMissionStatus {
    PassiveMissionStates passiveMissionState{};
};

}  // namespace game

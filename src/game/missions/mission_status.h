#pragma once

#include "engine/base/date_time.h"
#include "game/core/game.h"
#include "game/missions/mission_types.h"

#include <string>

namespace game {

/// A mission of the main story or of an event, as the game runs it.
struct MissionStatus {
    std::string id;
    int repeatTimes = 0;
    DateTime nextTimeToRepeat;
    MissionStates missionState{};
};

/// The same for a care mission.
struct PassiveMissionStatus {
    PassiveMissionStates passiveMissionState{};
};

}  // namespace game

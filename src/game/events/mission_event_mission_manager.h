#pragma once

#include "game/core/singleton.h"

namespace game {

/// Gives the missions of the live events. There are none yet.
class MissionEventMissionManager : public Singleton<MissionEventMissionManager> {
public:
    void Initialize() {}
    void CheckNewMissionsActivation() {}
};

}  // namespace game

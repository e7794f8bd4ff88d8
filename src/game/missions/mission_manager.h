#pragma once

#include "game/core/singleton.h"

namespace game {

/// Leads through the missions of the main story. There are none yet.
class MissionManager : public Singleton<MissionManager> {
public:
    void startMissionData() {}
    void updateSeasonEpisodeProgress() {}
    void checkNewMissionsActivation(bool /*focus*/) {}
    void checkMissionActivationByPlayerLevel(int /*currentLevel*/) {}
    /// Whether the member is busy with a mission or another task.
    static bool isStaffAssigned(int /*id*/) { return false; }
};

}  // namespace game

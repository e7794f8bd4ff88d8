#pragma once

#include "game/core/singleton.h"

#include <string_view>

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
    /// The mission is in the player's list.
    bool isMissionActive(std::string_view /*id*/) const { return false; }
    /// The mission has come up at least once.
    bool HasBeenActivated(std::string_view /*id*/) const { return false; }
    /// The mission is over for good. Without a story, nothing has to wait for it.
    bool MissionHasBeenKilled(std::string_view /*id*/) const { return true; }
    /// Turns the camera to the room of a listed mission; false when none has one.
    bool CheckInListMissionsForCameraFocus() { return false; }
};

}  // namespace game

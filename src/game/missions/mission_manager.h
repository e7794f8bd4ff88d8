#pragma once

#include "game/core/singleton.h"
#include "game/missions/mission_reward_type.h"

#include <set>
#include <string>
#include <string_view>

namespace game {

/// Leads through the missions of the main story. There are none yet.
class MissionManager : public Singleton<MissionManager> {
public:
    void startMissionData() {}
    void updateSeasonEpisodeProgress() {}
    void checkNewMissionsActivation(bool /*focus*/) {}
    void checkMissionActivationByPlayerLevel(int /*currentLevel*/) {}
    /// Shows that a season of the story has ended; there are no seasons yet.
    bool checkForQueuedSeasonEndPopUp() { return false; }

    // Rewards, as tables write them: a kind, and a text with the amount or the id of what is given
    /// -1 for a training card that doesn't exist.
    static int ParseRewardAmount(MissionRewardType type, const std::string& rewardIndex);
    /// Empty for kinds that are only counted.
    static std::string ParseRewardId(MissionRewardType type, const std::string& rewardIndex);
    /// The location and the details tell the publisher what the reward was for. Episodes, departments and
    /// their skins can't be given yet.
    void giveReward(int amount, MissionRewardType rewardType, const std::string& rewardId,
                    const std::string& rewardLocationId, const std::string& rewardDetailsId);
    void giveLevelUpRewards(int playerLevel);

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

    // The tools that the player has handled in the current surgery, which the profile remembers once it is over: from
    // then on nobody needs to show how
    void RegisterToolUsage(int toolIdx) { _toolsUsed.insert(toolIdx); }
    void RegisterDragToolUsage(int toolIdx) { _dragToolsUsed.insert(toolIdx); }
    void SetCurrentMissionsToolsUsage();
    void SetCurrentMissionsDragToolsUsage();

private:
    std::set<int> _toolsUsed, _dragToolsUsed;
};

}  // namespace game

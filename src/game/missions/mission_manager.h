#pragma once

#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/data/types/mission_reward_type.h"
#include "game/data/types/mission_types.h"
#include "game/missions/call_to_action_type.h"
#include "game/missions/mission_rewards.h"
#include "game/profile/mission_status.h"
#include "game/profile/records.h"

#include <deque>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace game {

class HospitalMainViewController;
struct MissionDataEntriesData;
struct MissionSeasonsEntriesData;
struct PackageItemData;
struct ProfileActiveMissionData;
struct RewardInstancesData;
struct StoreRecruitmentSceneModel;

/// Leads through the missions of the main story. There are none yet.
class MissionManager : public Singleton<MissionManager, MissionRewards> {
public:
    void startMissionData() {}
    void updateSeasonEpisodeProgress() {}
    void checkNewMissionsActivation(bool /*focus*/) {}
    void checkMissionActivationByPlayerLevel(int /*currentLevel*/) {}
    /// Finds the missions whose goals are reached; whether there are any.
    bool checkMissionsCompletion(bool /*fromStartGame*/) { return false; }
    void updateGodVoices() {}

    /// Every mission by its id.
    Index<std::string, std::shared_ptr<game::MissionStatus>> MissionStatus;
    RowPtr<MissionSeasonsEntriesData> CurrentSeasonData() const { return nullptr; }

    /// What the story has to tell next.
    struct Narrative {
        std::shared_ptr<game::MissionStatus> mission;
        /// None for the end of a mission.
        RecordPtr<ProfileActiveMissionData> activeMission;
        bool isEnd = false;
    };
    /// Without a mission when there is nothing to tell.
    Narrative getBestNarrativeMission() { return {}; }
    void countNarrativeShow(const RecordPtr<ProfileActiveMissionData>& /*mission*/) {}
    static CallToActionType getCallToActionType(ObjectiveFamily /*family*/, const std::string& /*objectiveId*/,
                                                ObjectiveAmountDirection /*direction*/) {
        return CallToActionType::Manage;
    }
    void TriggerCallToActionMethod(CallToActionType /*type*/, bool /*fromNarrative*/,
                                   const std::string& /*objectiveId*/, const RowPtr<MissionDataEntriesData>& /*row*/,
                                   bool /*disasterMission*/) {}

    /// Shows that a season of the story has ended; there are no seasons yet.
    bool checkForQueuedSeasonEndPopUp() { return false; }

    /// Whether the member is busy with a mission or another task.
    static bool isStaffAssigned(int /*id*/) { return false; }
    /// The mission is in the player's list.
    bool isMissionActive(std::string_view /*id*/) const { return false; }
    /// The mission has come up at least once.
    bool HasBeenActivated(std::string_view /*id*/) const { return false; }
    /// Its goal is reached.
    bool MissionHasBeenCompleted(std::string_view /*id*/) const { return false; }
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

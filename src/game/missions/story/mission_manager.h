#pragma once

#include "engine/base/hold.h"
#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/missions/mission_calls.h"
#include "game/missions/mission_goals.h"
#include "game/missions/mission_staff.h"
#include "game/missions/story/mission_seasons.h"
#include "game/profile/records/mission_status.h"
#include "game/profile/records/records.h"

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace game {

struct ConditionDataEntriesData;
struct MissionDataEntriesData;
struct ProfileActiveMissionData;

/// Leads through the missions of the main story: which of them start, which are done, and what the player claims.
///
/// What missions of every kind share stands in the base classes: goals, staff, rewards and calls to action.
class MissionManager : public Singleton<MissionManager, MissionCalls>,
                       public MissionGoals,
                       public MissionStaff,
                       public MissionSeasons {
public:
    using ActiveMission = RecordPtr<ProfileActiveMissionData>;

    /// Called once, when the tables and the profile are there.
    void startMissionData();
    /// Forgets all missions, as a new profile begins.
    void ResetMissions() { MissionStatus.clear(); }
    /// The story begins again. What the player has earned stays.
    void resetMissionData();

    /// How many missions of the story the player's list holds.
    int maxListMissions = 6;
    /// The mission that the player looked at last in this run of the game.
    std::string lastShownOnBoard;
    /// Every mission by its id, in the order of the table.
    RecordMap<std::string, game::MissionStatus> MissionStatus;
    /// The missions that the player sees, in this order, and those that run unseen.
    const RecordList<ProfileActiveMissionData>& InListMissions() const;
    const RecordList<ProfileActiveMissionData>& HiddenMissions() const;
    std::shared_ptr<game::MissionStatus> statusOf(const ActiveMission& mission) const;

    // Missions start by themselves, once their conditions hold and the list has room
    void checkNewMissionsActivation(bool checkAgainAfterChange);
    /// Starts missions too, but doesn't check afterwards whether any goal is reached.
    void forceAddMissions();
    /// Whether a mission of any kind may start.
    static bool checkCondition(const std::string& missionId, const RowPtr<ConditionDataEntriesData>& condition);
    bool isMissionBlockedByPlayerLevel(const game::MissionStatus& status) const;
    /// The player has just reached the level: what had to wait for it counts from now on.
    void checkMissionActivationByPlayerLevel(int currentLevel);
    /// Ends (kills) these missions, whatever their goals; not those in the player's list.
    void killMissions(const std::vector<std::string>& missionIds);
    /// For a leap ahead in the story: ends the missions that wait for an earlier step (`thread`), or that belong to an
    /// earlier episode.
    void KillMissionsBeforeNarrative(int thread);
    void killMissionsBeforeEpisode(int episode);

    // Missions are done when their goals are reached
    /// Answers whether a mission in the player's list is done now.
    bool checkMissionsCompletion(bool fromStartGame);
    /// The player has done by hand what no goal measures, such as a donation.
    void forceCompleteListMission(const std::string& missionId);
    /// How near the goal is: from 0 to 1, and as "3/5".
    float getProgress(const ActiveMission& mission) const;
    std::string getProgressText(const ActiveMission& mission) const;

    // The player gives them staff, and claims them
    bool canStartMission(const ActiveMission& mission) const;
    /// Spends the energy of the chosen staff; false when nobody was chosen.
    bool useEnergyForMission(const ActiveMission& mission);
    /// Pays a mission that is done. `afterRewardAction` may be empty.
    void giveListMissionReward(const ActiveMission& mission, const std::function<void()>& afterRewardAction);

    // Questions
    /// The mission is in the player's list.
    bool isMissionActive(std::string_view id) const;
    /// The mission has come up at least once.
    bool HasBeenActivated(std::string_view id) const;
    /// The mission waits for its claim, or to come again. False once it is over for good.
    bool MissionHasBeenCompleted(std::string_view id) const;
    /// The mission is over for good.
    bool MissionHasBeenKilled(std::string_view id) const;
    int missionsReadyToClaim() const;
    /// True at the first call since the game was started.
    bool isGameStart() { return std::exchange(_isFirstStart, false); }
    /// The mission that keeps a member of the staff busy; none for others.
    RowPtr<MissionDataEntriesData> getMissionDataOfStaff(int staffId) const;
    static bool isEpisodePieceMission(const RowPtr<MissionDataEntriesData>& row);
    static bool isHospitalExpansionMission(const RowPtr<MissionDataEntriesData>& row);

    /// What the story has to tell next.
    struct Narrative {
        std::shared_ptr<game::MissionStatus> mission;
        /// None for the end of a mission.
        ActiveMission activeMission;
        bool isEnd = false;
    };
    /// The narrative to show next; it has no mission when there is nothing to tell.
    Narrative getBestNarrativeMission();
    void countNarrativeShow(const ActiveMission& mission);
    /// Notes that the player has seen the mission's closing narrative. One that isn't noted is shown at the next start
    /// of the game.
    void endingIsTold(std::string_view missionId);

    // In the hospital on the screen
    void updateGodVoices();
    /// Turns the camera to the room of a listed mission; false when none has one.
    bool CheckInListMissionsForCameraFocus();
    /// Shows the player where the new floor of an expansion mission begins.
    Routine ShowHospitalExpansionTutorial();

    // The tools that the player has handled in the current operation, which the profile remembers once it is over: from
    // then on nobody needs to show how
    void RegisterToolUsage(int toolIdx) { _toolsUsed.insert(toolIdx); }
    void RegisterDragToolUsage(int toolIdx) { _dragToolsUsed.insert(toolIdx); }
    void SetCurrentMissionsToolsUsage();
    void SetCurrentMissionsDragToolsUsage();

private:
    MissionStates stateOf(std::string_view id) const;
    void changeState(game::MissionStatus& status, MissionStates state);
    static ActiveMission makeActive(const game::MissionStatus& status);
    /// A mission that runs, or waits for its prize, has its place in a list.
    void listRunningMissions();

    // Missions start (mission_activation.cpp). The checks answer whether any mission has started.
    /// The missions of the current episode, and those outside of all episodes.
    RecordList<game::MissionStatus> missionsInReach() const;
    bool checkUnlistedForActivation(bool checkAgainAfterChange);
    bool checkListedForActivation(bool checkAgainAfterChange);
    bool addOneMissionToList();
    ActiveMission startMission(game::MissionStatus& status, MissionStates state);
    /// The start of a mission can let others start.
    void followActivation(bool checkAgainAfterChange);
    /// Starts missions of the story, care missions and town rescues. Answers whether one of the story has started.
    bool startWhatWaits(bool checkAgainAfterChange);

    // Missions end (mission_completion.cpp)
    /// Answers whether the goal is reached. Once anything has changed, `changes` holds the save back, so that all is
    /// saved in one go.
    bool checkCompletion(const game::MissionStatus& status, ProfileActiveMissionData& mission, Hold& changes);
    RecordList<game::MissionStatus> takeDoneHiddenMissions(Hold& changes);
    bool completeListedMissions(RecordList<game::MissionStatus>& doneWithoutPrize, Hold& changes);
    /// False when there is no prize to claim: then the mission has left the list, and can be finished.
    bool completeListMission(game::MissionStatus& status, const ActiveMission& mission);
    /// Ends missions that need no claim, and answers whether others have started then.
    bool finishMissions(const RecordList<game::MissionStatus>& missions, bool fromStartGame, Hold changes);
    void completeMission(game::MissionStatus& status, float rewardAmountBonusFactor, bool fromStartGame,
                         const std::function<void()>& afterRewardAction);

    void findUntoldEnding();

    std::shared_ptr<game::MissionStatus> _missionWithEndNarrativeForStart;
    std::set<int> _toolsUsed, _dragToolsUsed;
    bool _isFirstStart = true;
};

}  // namespace game

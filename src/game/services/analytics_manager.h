#pragma once

#include "engine/base/date_time.h"
#include "game/core/game.h"
#include "game/data/types/game_boost_type.h"
#include "game/data/types/mission_types.h"
#include "game/data/types/staff_rank.h"
#include "game/data/types/training_item_types.h"
#include "game/services/analytics_calls.h"

#include <string>
#include <string_view>

namespace game {

/// The list that a mission or an operation belongs to: the story, tasks, daily operations, or a festival.
NAMED_ENUM(MissionTypeIdentifier, Main, Secondary, DailyGrind, Event)

/// Why a member of the staff is elsewhere now.
NAMED_ENUM(StaffMovementReason, BreakRoomEnter, BreakRoomExit, DepartmentEnter, DepartmentExit, AssignedToResearch,
           AssignToEventMission, UnassignFromEventMission)

/// How an operation (a surgery) went, and what the player gets for it.
struct SurgeryResult {
    std::string id = {}, typeId = {};
    int difficulty = 0;
    MissionTypeIdentifier missionType = MissionTypeIdentifier::Main;
    bool victory = false;
    float speed = 0, accuracy = 0, efficiency = 0;
    /// `GameSurgeryEnd` pays these out, and takes the cooling blanket (`Hypothermy`) if one was used.
    int reputation = 0, cash = 0;
    bool usedHypothermy = false;
};

/// Tells the publisher how players get on. The game reports what happens by these calls alone, from anywhere:
///
///     AnalyticsManager::UIElementClicked("STDP_004");
class AnalyticsManager {
public:
    // Where things happen
    static constexpr const char* c_locationScreenStore = "Store";
    static constexpr const char* c_locationScreenHospital = "Hospital";
    static constexpr const char* c_locationScreenSurgery = "Surgery";

    // The start, and the tutorial
    /// The main screen is reached, `elapsed` after the start.
    static void GeneralLoadMainMenu(TimeSpan elapsed);
    static void GeneralLoadDownloadSteps(std::string_view downloadStepName, TimeSpan elapsed);
    static void generalErrorTimeOut(TimeSpan elapsed, std::string_view pointInGame);
    /// A step of the tutorial is reached, `elapsed` after the step before it; an empty `startStepIdx` stands for the
    /// installation. Callers ask one of the two functions below first.
    static void GeneralTutorialStepTarvo(std::string_view stepIdx, std::string_view stepName,
                                         std::string_view startStepIdx, std::string_view startStepName,
                                         TimeSpan elapsed);
    /// Whether the story is still at its beginning; only then are its steps reported.
    static bool canCheckForTutorialStepTarvo();
    /// Whether one of the first missions is open; only then are steps inside of missions reported.
    static bool isTutorialStepTarvoMissionActive();
    static void GeneralEpisodeSegment(std::string_view id);
    static void narrativeTime(float totalSeconds, std::string_view narrativeEntryId);

    // The hospital
    static void ManagementDepartmentBuilt(std::string_view id, std::string_view pos, int iter);
    static void ManagementDepartmentUpgrade(std::string_view id, int iter, int level, std::string_view pos);
    static void ManagementAssignStaff(std::string_view staff_id, std::string_view dep_id, float effi, int total_staff);
    static void StaffMoved(std::string_view staffName, StaffRank rarityName, int energy, StaffMovementReason reason,
                           std::string_view location);
    static void CharactersTraining(std::string_view id, TrainingItemTypes type, int newlevel);
    static void ResearchTopicLevelUp(int newLevel, std::string_view researchTopicId);
    static void GameBoostStart(std::string_view boostId, GameBoostType gameBoostType, TimeSpan timeUntilEnd,
                               float effectMultiplier);
    static void HospitalNameOrLogoUpdate(std::string_view hospitalname, std::string_view logoID);

    // Missions and operations
    /// "_secondary", "_grind", "_event", or nothing for the main story.
    static std::string getMissionEventIdSuffix(MissionTypeIdentifier missionType);
    /// `eventTrackingId` stands for the mission's own name unless it is "NONE".
    static void GameMissionStarted(std::string_view id, std::string_view eventTrackingId,
                                   MissionTypeIdentifier missionType, ObjectiveFamily objectiveFamily,
                                   std::string_view objectiveId);
    static void GameMissionClaim(std::string_view id, std::string_view eventTrackingId,
                                 MissionTypeIdentifier missionType, bool endedSuccessful,
                                 ObjectiveFamily objectiveFamily, std::string_view objectiveId);
    static void GamePassiveClaim(std::string_view id, std::string_view eventTrackingId);
    static void GameSurgeryStart(std::string_view id, int diff, MissionTypeIdentifier missionType);
    /// Also pays the reward, and takes the cooling blanket that was used.
    static void GameSurgeryEnd(const SurgeryResult& result);
    static void EventMilestoneAchieved(std::string_view eventId, int milestoneIndex);

    // The player
    static void PlayerLevelUp(int newLevel);
    static void PlayerNewUserName(std::string_view playername);
    static void PlayerFBLoggedIn();
    static void PlayerFBInviteSent();
    static void PlayerFBShared();
    static void MilestoneAchievedForFriendInviteClaim(std::string_view name, int amountOfFriends);

    /// The player pressed something, named by its place and number: "STDP_004".
    static void UIElementClicked(std::string_view element) { UIElementClicked({.element = std::string(element)}); }

    // One call for each kind of event that the publisher knows; the others all end here
    static void MilestoneAchievedEvent(const TrackMilestoneAchieved& call);
    static void TimeElapLoad(const TrackTimeElapLoad& call);
    static void UpgradeEvent(const TrackUpgrade& call);
    static void LevelStartEvent(const TrackLevelStart& call);
    static void LevelCompleteEvent(const TrackLevelComplete& call);
    static void LevelFailedEvent(const TrackLevelFailed& call);
    static void LevelUpEvent(const TrackLevelUp& call);
    static void PawnMoved(const TrackPawnMoved& call);
    static void RegisterEvent(const TrackRegister& call);
    static void InviteEvent(const TrackInvite& call);
    static void ShareEvent(const TrackShare& call);
    static void ObjectStateChanged(const TrackObjectStateChanged& call);
    static void IAPPurchasedEvent(const TrackIAPPurchased& call);
    static void TimedAction(const TrackTimedAction& call);
    static void UIElementClicked(const TrackUIElementClicked& call);
    static void EquipEvent(const TrackEquip& call);
};

}  // namespace game

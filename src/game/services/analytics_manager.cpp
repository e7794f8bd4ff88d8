/*
 * Translates what happens in the game into the base tracking calls, by choosing names, units and
 * texts for their records. Each method fills one record and passes it to a base call, which leaves
 * out members that stay at their defaults. The helpers build the names of missions and surgeries,
 * so that start and end of the same one are reported alike. Most methods only report, but the end
 * of a surgery also changes the player's reputation, money and supplies.
 */
#include "game/services/analytics_manager.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/core/conventions/constants.h"
#include "game/data/story_ids.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <stdexcept>

namespace game {
namespace {

/// Halves become the even number. Throws for what no event can tell.
int rounded(double value) {
    // With the usual rounding mode, 2.5 becomes 2 and 3.5 becomes 4.
    const double whole = std::nearbyint(value);
    // The comparison is negated so that NaN, which fails every comparison, is refused along with
    // infinity and numbers too large for an int. Converting those to int would be undefined.
    if (!(std::abs(whole) <= std::numeric_limits<int>::max())) throw std::overflow_error("too long a time to report");
    return static_cast<int>(whole);
}
int wholeSeconds(TimeSpan elapsed) { return rounded(elapsed.totalSeconds()); }

// Only this constant means that a mission has no tracking id; an empty text counts as one.
bool isTold(std::string_view eventTrackingId) { return eventTrackingId != Constants::TARGET_NONE; }

// A tracking id is used as it is, without a suffix for the type. Otherwise id 12 gives
// "12_mission" for the main story and "12_mission_secondary" for a secondary mission. Start and
// claim both come here, so their names match.
std::string missionName(std::string_view id, std::string_view eventTrackingId, MissionTypeIdentifier missionType) {
    if (isTold(eventTrackingId)) return std::string(eventTrackingId);
    return fmt::format("{}_mission{}", id, AnalyticsManager::getMissionEventIdSuffix(missionType));
}
// Surgeries have no tracking id; an event's surgery 12 becomes "12_operation_event".
std::string surgeryName(std::string_view id, MissionTypeIdentifier missionType) {
    return fmt::format("{}_operation{}", id, AnalyticsManager::getMissionEventIdSuffix(missionType));
}
// Daily and event missions count as secondary here; only the suffix in the name tells them apart.
const char* missionDifficulty(MissionTypeIdentifier missionType) {
    return missionType == MissionTypeIdentifier::Main ? "main" : "secondary";
}
/// The main story tells none.
std::string objective(MissionTypeIdentifier missionType, ObjectiveFamily family, std::string_view id) {
    // The empty text makes the level id drop out of the event.
    return missionType == MissionTypeIdentifier::Main ? "" : fmt::format("{}_{}", enumName(family), id);
}

}  // namespace

// The start, and the tutorial

void AnalyticsManager::GeneralLoadMainMenu(TimeSpan elapsed) {
    TimeElapLoad({.timeElap = wholeSeconds(elapsed), .pointInGame = "mainScreen"});
}

void AnalyticsManager::GeneralLoadDownloadSteps(std::string_view downloadStepName, TimeSpan elapsed) {
    // A time that doesn't fit into an int throws from here to the caller, as in the other load
    // reports except the tutorial's.
    TimeElapLoad({.timeElap = wholeSeconds(elapsed), .pointInGame = std::string(downloadStepName)});
}

void AnalyticsManager::generalErrorTimeOut(TimeSpan elapsed, std::string_view pointInGame) {
    // Milliseconds here, unlike the other load times: 1.5 seconds are told as 1500. An int holds
    // almost 25 days of them.
    TimeElapLoad({.timeElap = rounded(elapsed.totalMilliseconds()), .pointInGame = std::string(pointInGame)});
}

// Reports a step twice: as a milestone reached, and as the time since an earlier step.
void AnalyticsManager::GeneralTutorialStepTarvo(std::string_view stepIdx, std::string_view stepName,
                                                std::string_view startStepIdx, std::string_view startStepName,
                                                TimeSpan elapsed) {
    const std::string step = fmt::format("tutorialStep_{}_{}", stepIdx, stepName);
    // Goes out before the time is worked out, so the milestone is told even if the time can't be.
    MilestoneAchievedEvent({.name = step});
    // Without an earlier step, the time is taken to run from the installation.
    const std::string start =
        startStepIdx.empty() ? "SDK-install" : fmt::format("tutorialStep_{}_{}", startStepIdx, startStepName);
    // A time that can't be told must not stop the tutorial, so the exception ends here as a log
    // entry.
    try {
        TimeElapLoad({.timeElap = wholeSeconds(elapsed), .pointInGame = step, .startPoint = start});
    } catch (const std::exception&) {
        GameLog::LogError("[AnalyticManager] timeElapLoad for {} has an error in the time elapsed: {}", step,
                          elapsed.totalSeconds());
    }
}

bool AnalyticsManager::canCheckForTutorialStepTarvo() {
    // Holds for threads up to 5; from 6 on, tutorial steps are no longer looked for.
    return ProfileManager::Instance()->LocalProfileData->MainNarrativeThread < 6;
}

// True while the story is early enough and one of the tutorial's missions is in the profile. Those
// are looked up among the ordinary missions, but the first care mission among the passive ones.
bool AnalyticsManager::isTutorialStepTarvoMissionActive() {
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    const auto isListed = [](const auto& missions, std::string_view id) {
        return std::ranges::any_of(missions, [&](const auto& mission) { return mission->id == id; });
    };
    return canCheckForTutorialStepTarvo() &&
           (std::ranges::any_of(StoryIds::tutorialMissions,
                                [&](auto id) { return isListed(profile.ListMissions, id); }) ||
            isListed(profile.ListPassiveMissions, StoryIds::firstCare));
}

void AnalyticsManager::GeneralEpisodeSegment(std::string_view id) {
    MilestoneAchievedEvent({.name = fmt::format("gen_episode_seg_{}", id)});
}

void AnalyticsManager::narrativeTime(float totalSeconds, std::string_view narrativeEntryId) {
    // The cast cuts off the fraction, so 12.9 is told as 12, where wholeSeconds would give 13. It
    // has no check of the range either, so the caller must pass a time that fits.
    TimeElapLoad({.timeElap = static_cast<int>(totalSeconds),
                  .pointInGame = fmt::format("narrativeScene{}End", narrativeEntryId),
                  .startPoint = fmt::format("narrativeScene{}Start", narrativeEntryId)});
}

// The hospital

void AnalyticsManager::ManagementDepartmentBuilt(std::string_view id, std::string_view pos, int iter) {
    // The name is the same for all departments, so they count as one milestone; which one was
    // built is in the description.
    MilestoneAchievedEvent({.name = "department_built",
                            .milestoneDescription = fmt::format("department_built_{}", id),
                            .location = std::string(pos),
                            .iteration = iter});
}

void AnalyticsManager::ManagementDepartmentUpgrade(std::string_view id, int iter, int level, std::string_view pos) {
    // Id and position together tell apart two departments of the same kind: "lab" at "2" becomes
    // "lab_2".
    UpgradeEvent({.upgradeId = fmt::format("{}_{}", id, pos),
                  .level = std::to_string(level),
                  .reason = Constants::REASON_DEPARTMENT_UPGRADE,
                  .iteration = iter});
}

// Uses the upgrade event for an assignment: the level holds the number of staff, and the
// achievement holds the efficiency as text. The department is not told.
void AnalyticsManager::ManagementAssignStaff(std::string_view staff_id, std::string_view /*dep_id*/, float effi,
                                             int total_staff) {
    UpgradeEvent({.upgradeId = std::string(staff_id),
                  .level = std::to_string(total_staff),
                  .reason = fmt::format("{} assigned.", staff_id),
                  .achievement = fmt::format("{}", effi)});
}

void AnalyticsManager::StaffMoved(std::string_view staffName, StaffRank rarityName, int energy,
                                  StaffMovementReason reason, std::string_view location) {
    // Energy becomes text, so 0 is told as "0" and not taken for missing.
    PawnMoved({.name = std::string(staffName),
               .reason = enumName(reason),
               .energy = std::to_string(energy),
               .location = std::string(location),
               .rarity = enumName(rarityName)});
}

void AnalyticsManager::CharactersTraining(std::string_view id, TrainingItemTypes type, int newlevel) {
    LevelUpEvent({.level = std::to_string(newlevel), .objectId = std::string(id), .skillId = enumName(type)});
}

void AnalyticsManager::ResearchTopicLevelUp(int newLevel, std::string_view researchTopicId) {
    // The prefix keeps a topic's id apart from the staff ids and "User", which share this event.
    LevelUpEvent({.level = std::to_string(newLevel), .objectId = fmt::format("ResearchTopic_{}", researchTopicId)});
}

void AnalyticsManager::GameBoostStart(std::string_view boostId, GameBoostType gameBoostType, TimeSpan timeUntilEnd,
                                      float effectMultiplier) {
    // The remaining time is rounded to seconds. A boost already past its end would give a negative
    // number, which is left out of the event.
    TimedAction({.timedAction = std::string(boostId),
                 .timedObject = enumName(gameBoostType),
                 .timeToFinish = wholeSeconds(timeUntilEnd),
                 .effectMultiplier = effectMultiplier});
}

void AnalyticsManager::HospitalNameOrLogoUpdate(std::string_view hospitalname, std::string_view logoID) {
    // Both name and logo are written, whichever of them the player changed.
    ObjectStateChanged({.changedObject = "hospital",
                        .status = "updated",
                        .reason = "name change",
                        .changedProperties = fmt::format("hospitalName: {}, hospitalLogo: {}", hospitalname, logoID)});
}

// Missions and surgeries

std::string AnalyticsManager::getMissionEventIdSuffix(MissionTypeIdentifier missionType) {
    // The main story, like any type not listed, gets no suffix.
    switch (missionType) {
        case MissionTypeIdentifier::Secondary: return "_secondary";
        case MissionTypeIdentifier::DailyGrind: return "_grind";
        case MissionTypeIdentifier::Event: return "_event";
        default: return "";
    }
}

void AnalyticsManager::GameMissionStarted(std::string_view id, std::string_view eventTrackingId,
                                          MissionTypeIdentifier missionType, ObjectiveFamily objectiveFamily,
                                          std::string_view objectiveId) {
    // The difficulty tells the kind of mission here, not a grade; surgeries give a number instead.
    LevelStartEvent({.levelName = missionName(id, eventTrackingId, missionType),
                     .levelId = objective(missionType, objectiveFamily, objectiveId),
                     .difficulty = missionDifficulty(missionType)});
}

// Only a mission that ended well tells its objective; a failed one has just its name and
// difficulty.
void AnalyticsManager::GameMissionClaim(std::string_view id, std::string_view eventTrackingId,
                                        MissionTypeIdentifier missionType, bool endedSuccessful,
                                        ObjectiveFamily objectiveFamily, std::string_view objectiveId) {
    const std::string name = missionName(id, eventTrackingId, missionType);
    if (endedSuccessful)
        LevelCompleteEvent({.levelName = name,
                            .difficulty = missionDifficulty(missionType),
                            .levelId = objective(missionType, objectiveFamily, objectiveId)});
    else
        LevelFailedEvent({.levelName = name, .difficulty = missionDifficulty(missionType)});
}

void AnalyticsManager::GamePassiveClaim(std::string_view id, std::string_view eventTrackingId) {
    // Passive missions are reported as part of the main story, so the name has no suffix and no
    // objective is given.
    LevelCompleteEvent(
        {.levelName = missionName(id, eventTrackingId, MissionTypeIdentifier::Main), .difficulty = "main"});
}

void AnalyticsManager::GameSurgeryStart(std::string_view id, int diff, MissionTypeIdentifier missionType) {
    LevelStartEvent({.levelName = surgeryName(id, missionType), .difficulty = std::to_string(diff)});
}

// Reports the surgery and also settles it: reputation, cash and the used pack are booked here. It
// must therefore run exactly once for each surgery, or the player is rewarded again.
void AnalyticsManager::GameSurgeryEnd(const SurgeryResult& result) {
    const std::string name = surgeryName(result.id, result.missionType);
    const std::string difficulty = std::to_string(result.difficulty);
    // Fractions are cut off, not rounded: 87.9 becomes 87. The accuracy travels as turns.
    const int speed = static_cast<int>(result.speed), turns = static_cast<int>(result.accuracy);
    // A won surgery also tells its type, except in the main story, where the empty text leaves it
    // out.
    if (result.victory)
        LevelCompleteEvent({.levelName = name,
                            .difficulty = difficulty,
                            .score = result.efficiency,
                            .speed = speed,
                            .turns = turns,
                            .levelId = result.missionType == MissionTypeIdentifier::Main ? "" : result.typeId});
    else
        LevelFailedEvent(
            {.levelName = name, .difficulty = difficulty, .score = result.efficiency, .speed = speed, .turns = turns});

    const std::string details = name + " reward";
    // The rewards depend on the amounts alone, not on victory; 0 or less books nothing.
    if (result.reputation > 0) ProfileManager::Instance()->UpdateReputation(result.reputation, true);
    if (result.cash > 0)
        if (const auto money = GameData::Currencies()->get(CurrencyTypes::SoftCurrency))
            money->Balance(result.cash, Constants::QORV_REWARD, c_locationScreenSurgery, details);
    // One pack is taken off when it was used, whether the surgery was won or lost.
    if (result.usedHypothermy)
        if (const auto packs = GameData::Items()->get(ConsumableType::Hypothermy))
            packs->Balance(-1, Constants::QORV_REWARD, c_locationScreenSurgery, details);
}

void AnalyticsManager::EventMilestoneAchieved(std::string_view eventId, int milestoneIndex) {
    MilestoneAchievedEvent(
        {.name = std::string(eventId),
         .milestoneDescription = fmt::format("eventMission_{}_Milestone_{}", eventId, milestoneIndex)});
}

// The player

void AnalyticsManager::PlayerLevelUp(int newLevel) {
    // The fixed object id marks the player's own level among the level-ups of staff and topics.
    LevelUpEvent({.level = std::to_string(newLevel), .objectId = "User"});
}

void AnalyticsManager::PlayerNewUserName(std::string_view playername) {
    ObjectStateChanged({.changedObject = "user",
                        .status = "updated",
                        .reason = "name change",
                        .changedProperties = fmt::format("userName: {}", playername)});
}

// These three differ only in the event; the optional location and reason stay empty and are not
// told.
void AnalyticsManager::PlayerFBLoggedIn() { RegisterEvent({.platform = "facebook"}); }
void AnalyticsManager::PlayerFBInviteSent() { InviteEvent({.platform = "facebook"}); }
void AnalyticsManager::PlayerFBShared() { ShareEvent({.platform = "facebook"}); }

// The name is the caller's, and the number of friends appears only in the description: 5 gives
// "social reward invite for 5 invite".
void AnalyticsManager::MilestoneAchievedForFriendInviteClaim(std::string_view name, int amountOfFriends) {
    MilestoneAchievedEvent(
        {.name = std::string(name),
         .milestoneDescription = fmt::format("social reward invite for {} invite", amountOfFriends)});
}

}  // namespace game

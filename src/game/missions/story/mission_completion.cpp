/*
 * Finds missions whose goals are reached and pays them out. Hidden missions and listed ones
 * without an award are finished on the spot; listed ones with an award stay in the list as
 * CompletedWaitPrize until giveListMissionReward claims them. Both ways meet in completeMission,
 * which gives the reward and decides between a repeat and the end. A Hold from SaveTogether spans
 * the steps from leaving a list to the reward; what the finish unlocks starts after that and may
 * lead to another round.
 */
#include "game/core/connection/time_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/disasters/disaster_manager.h"
#include "game/missions/mission_hospital.h"
#include "game/missions/mission_progress.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/mission_ids.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/services/social_manager.h"

#include <algorithm>

// How missions are done, and what the player gets for them.

namespace game {

// ---- Goals ----

bool MissionManager::checkCompletion(const game::MissionStatus& status, ProfileActiveMissionData& mission,
                                     Hold& changes) {
    constexpr auto socialLogin = "FB001";
    bool mustSave = false;
    // The login mission is decided by a flag in the profile, not by a count.
    const bool isReached = status.id == socialLogin
                               ? profile().FirstFacebookLogin
                               : checkCompletition(status.id, *status.missionData, mission.initialAmount,
                                                   mission.objectiveProgress, mustSave);
    // Taken before the caller touches a list or a state, so that those changes fall under the
    // hold, too.
    if (isReached || mustSave) changes = ProfileManager::Instance()->SaveTogether();
    return isReached;
}

bool MissionManager::checkMissionsCompletion(bool fromStartGame) {
    DisasterManager::Instance()->CheckDisasterMissionCompletion();
    // Whoever has left a list must have got the reward, too, when the game ends.
    Hold changes;
    auto done = takeDoneHiddenMissions(changes);
    const bool isAnyListedDone = completeListedMissions(done, changes);

    // The exchange hands the hold to finishMissions, which lets it go before new missions start.
    // If some start and no listed mission was done, another round follows, as a new goal may be
    // reached already. The rounds end once one finishes or starts nothing.
    if (!done.empty() && finishMissions(done, fromStartGame, std::exchange(changes, {})))
        return isAnyListedDone || checkMissionsCompletion(fromStartGame);
    MissionHospital::showPrizes();
    return isAnyListedDone;
}

RecordList<game::MissionStatus> MissionManager::takeDoneHiddenMissions(Hold& changes) {
    RecordList<game::MissionStatus> done;
    auto& hidden = profile().HiddenMissions;
    // Runs backwards, since erasing moves only later entries: taking out index 1 of three shifts
    // index 2, which has been seen already.
    for (std::size_t i = hidden.size(); i-- > 0;) {
        const auto status = statusOf(hidden[i]);
        if (!checkCompletion(*status, *hidden[i], changes)) continue;
        hidden.erase(hidden.begin() + static_cast<std::ptrdiff_t>(i));
        changeState(*status, MissionStates::CompletedWaitPrize);
        SocialManager::OnMissionAchievement(status->id);
        done.push_back(status);
    }
    return done;
}

bool MissionManager::completeListedMissions(RecordList<game::MissionStatus>& doneWithoutPrize, Hold& changes) {
    bool isAnyDone = false;
    // A copy, because completeListMission can erase from the profile's list during the loop.
    const auto missions = InListMissions();
    for (const auto& mission : missions | std::views::reverse) {
        const auto status = statusOf(mission);
        if (status->missionState == MissionStates::CompletedWaitPrize || isMissionBlockedByPlayerLevel(*status) ||
            !checkCompletion(*status, *mission, changes))
            continue;
        if (!completeListMission(*status, mission)) doneWithoutPrize.push_back(status);
        isAnyDone = true;
    }
    return isAnyDone;
}

// False means that the mission has left the list unrewarded and the caller must hand it to
// finishMissions. True means that it stays for the player to claim, and its staff are released
// with the claim.
bool MissionManager::completeListMission(game::MissionStatus& status, const ActiveMission& mission) {
    SocialManager::OnMissionAchievement(status.id);
    if (!status.missionData->Hasaward) {
        std::erase(profile().ListMissions, mission);
        MissionHospital::showListCount();
        return false;
    }
    changeState(status, MissionStates::CompletedWaitPrize);
    MissionHospital::hideHints(status);
    sendOff(*mission, StaffAssignationType::ActiveMission);
    return true;
}

// Neither the goal nor the player's level is checked.
void MissionManager::forceCompleteListMission(const std::string& missionId) {
    const auto missions = InListMissions();
    const auto mission = std::ranges::find(missions, missionId, &ProfileActiveMissionData::id);
    if (mission == missions.end())
        return GameLog::LogError("Can't find mission to complete in the list, missionId: {}", missionId);
    const auto status = statusOf(*mission);
    Hold changes = ProfileManager::Instance()->SaveTogether();
    if (!completeListMission(*status, *mission) && finishMissions({status}, false, std::exchange(changes, {})))
        checkMissionsCompletion(false);
}

// ---- The end ----

bool MissionManager::finishMissions(const RecordList<game::MissionStatus>& missions, bool fromStartGame, Hold changes) {
    for (const auto& status : missions) completeMission(*status, 0, fromStartGame, nullptr);
    updateSeasonEpisodeProgress();
    // All rewards are given by now, so the hold can end; the starts below save for themselves.
    changes = {};
    return startWhatWaits(true);
}

void MissionManager::completeMission(game::MissionStatus& status, float rewardAmountBonusFactor, bool fromStartGame,
                                     const std::function<void()>& afterRewardAction) {
    const Hold together = ProfileManager::Instance()->SaveTogether();
    const MissionDataEntriesData& row = *status.missionData;
    MissionHospital::hideHints(status);
    if (row.GROUPTYPE == GroupType::Main) profile().StepMainNarrativeThread();
    AnalyticsManager::GameMissionClaim(status.id, row.Eventtrackingid, MissionTypeIdentifier::Main, true,
                                       ObjectiveFamily::None, "");
    killMissions(row.Missionstokillonfinish);
    giveReward(status, rewardAmountBonusFactor, afterRewardAction);
    if (isHospitalExpansionMission(status.missionData)) MissionHospital::addFloor();

    // Repeatetimes counts the repeats after the first run. With 2, the first two finishes raise
    // repeatTimes to 1 and 2, and the third finds 2 < 2 false and kills the mission. With 0, the
    // first finish is the last.
    const bool comesAgain = status.repeatTimes < row.Repeatetimes;
    status.repeatTimes += comesAgain;
    // Must be set before changeState passes the status to the profile; canBeActived compares it
    // with the clock.
    status.nextTimeToRepeat = TimeManager::Instance()->CurrentTime() + TimeSpan::fromDays(row.Daystorepeat);
    changeState(status, comesAgain ? MissionStates::Completed : MissionStates::Killed);
    const bool isToldAtStart = fromStartGame && row.Forcenarrative;
    if ((isToldAtStart || row.Hasaward) && !status.missionEndNarratives.empty()) profile().UntoldEnding = status.id;
    if (isToldAtStart) findUntoldEnding();
}

// The state isn't looked at here, so the caller must pass a mission whose prize is waiting.
void MissionManager::giveListMissionReward(const ActiveMission& mission,
                                           const std::function<void()>& afterRewardAction) {
    const auto status = statusOf(mission);
    // A second tap finds it claimed.
    if (!status || std::erase(profile().ListMissions, mission) == 0) return;
    completeMission(*status, mission->totalStaffSkillBonusFactor, false, afterRewardAction);
    release(*mission, StaffAssignationType::ActiveMission);
    MissionHospital::showListCount();
    updateSeasonEpisodeProgress();
    // The claim has freed a place in the list, so a waiting mission can move up.
    if (startWhatWaits(true)) checkMissionsCompletion(false);
}

// ---- Progress ----

float MissionManager::getProgress(const ActiveMission& mission) const {
    const auto status = statusOf(mission);
    if (!status) return 0;
    // The stored progress no longer follows the count once completeListedMissions passes over the
    // mission, so a finished one gets the full share directly.
    if (status->missionState == MissionStates::CompletedWaitPrize) return 1;
    const MissionGoal goal(*status->missionData);
    // Levels start at 1.
    return missionShare(goal, mission->objectiveProgress, goal.family == ObjectiveFamily::DepartmentsUpgraded ? 1 : 0);
}

std::string MissionManager::getProgressText(const ActiveMission& mission) const {
    const auto status = statusOf(mission);
    if (!status) return "";
    const int amount = status->missionData->Objectiveamount;
    const bool isDone = status->missionState == MissionStates::CompletedWaitPrize;
    return missionProgress(isDone ? amount : mission->objectiveProgress, amount);
}

}  // namespace game

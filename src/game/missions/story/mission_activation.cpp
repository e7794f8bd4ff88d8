/*
 * Moves story missions from waiting to running and ends those that others shut out. A round
 * gathers the missions in reach, tests their conditions and starts the fitting ones: hidden ones
 * without a limit, listed ones until the list is full. A start first kills the missions its row
 * names, then changes the state and makes the record that goes into one of the profile's lists.
 * Because one start can fulfil the conditions of another mission, a second round may follow, and
 * goals that are reached already can be completed at once.
 */
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/disasters/disaster_manager.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/mission_hospital.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/mission_ids.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"

#include <algorithm>

// How missions start, wait for the player's level, and are ended by others.

namespace game {
namespace {

using StatusPtr = std::shared_ptr<MissionStatus>;

/// It never ran, or comes again.
bool canBeActived(const MissionStatus& mission) {
    // Completed is kept only while repeats are left. After the last one completeMission sets
    // Killed, which fails both tests.
    return mission.missionState == MissionStates::Dormant ||
           (mission.missionState == MissionStates::Completed &&
            mission.nextTimeToRepeat <= TimeManager::Instance()->CurrentTime());
}

bool canStart(const MissionStatus& mission) {
    return canBeActived(mission) && MissionManager::checkCondition(mission.id, mission.missionCondition);
}

/// Missions that are over, as conditions see them, or under way. None for an id that names no mission.
struct Standing {
    // Killed counts as succeeded, even for a mission that was killed before it ever ran. A
    // repeating mission that runs again is in progress and no longer succeeded.
    bool hasSucceeded = false, isInProgress = false;
};
std::optional<Standing> standingOf(const std::string& id) {
    if (const auto mission = MissionManager::Instance()->MissionStatus.get(id)) {
        using enum MissionStates;
        const auto state = mission->missionState;
        return Standing{state == Completed || state == Killed,
                        state == InList || state == ActiveHidden || state == CompletedWaitPrize};
    }
    if (const auto mission = PassiveMissionManager::Instance()->PassiveMissionStatus.get(id)) {
        using enum PassiveMissionStates;
        const auto state = mission->passiveMissionState;
        return Standing{state == Killed, state == InList || state == CompletedWaitPrize};
    }
    GameLog::LogWarning("Mission or passive mission id: {} not found", id);
    return std::nullopt;
}

/// Ids that name no mission stop nobody.
bool areAll(bool Standing::* wanted, const std::vector<std::string>& column) {
    // An empty column passes, as all_of is true for no elements.
    return std::ranges::all_of(listedIds(column), [&](const std::string& id) {
        const auto standing = standingOf(id);
        return !standing || (*standing).*wanted;
    });
}

// Both directions include the limit: with an amount of 5, a value of 5 passes either way, while 4
// fails Over and passes the other. The columns are read in parallel, so each must be as long as
// Conditionfamily; at() throws where one is shorter.
bool holds(const ConditionDataEntriesData& condition, std::size_t place) {
    using Constants::ParseEnum;
    const int value = MissionGoals::getDataValue(ParseEnum<ObjectiveFamily>(condition.Conditionfamily[place]),
                                                 condition.Conditionid.at(place));
    const int amount = condition.Conditionamount.at(place);
    return ParseEnum<ConditionDirection>(condition.Conditiondirection.at(place)) == ConditionDirection::Over
               ? value >= amount
               : value <= amount;
}

}  // namespace

bool MissionManager::checkCondition(const std::string& missionId, const RowPtr<ConditionDataEntriesData>& condition) {
    if (!condition) {
        GameLog::LogError("Mission without condition to start: {}", missionId);
        return false;
    }
    if (profile().MainNarrativeThread < condition->Mainnarrativethread ||
        !areAll(&Standing::hasSucceeded, condition->Missionidssucceed) ||
        !areAll(&Standing::isInProgress, condition->Missionidsinprogress))
        return false;
    for (std::size_t place = 0; place < listedIds(condition->Conditionfamily).size(); ++place)
        if (!holds(*condition, place)) return false;
    return true;
}

// ---- The list fills ----

void MissionManager::checkNewMissionsActivation(bool checkAgainAfterChange) {
    // Both results are taken before they are joined; a direct || would skip the listed missions
    // whenever a hidden one started.
    const bool isHiddenNew = checkUnlistedForActivation(checkAgainAfterChange);
    const bool isListedNew = checkListedForActivation(checkAgainAfterChange);
    if (isHiddenNew || isListedNew) checkMissionsCompletion(false);
}

void MissionManager::forceAddMissions() {
    checkUnlistedForActivation(true);
    checkListedForActivation(true);
}

// The caller gets its own list of shared statuses, so missions can start or be killed while it is
// walked through. A Containerepisode of 0 or less puts a mission in reach in every episode.
RecordList<game::MissionStatus> MissionManager::missionsInReach() const {
    RecordList<game::MissionStatus> missions = _currentEpisodeMissions;
    for (const auto& [id, status] : MissionStatus)
        if (status->missionCondition && status->missionCondition->Containerepisode <= 0) missions.push_back(status);
    return missions;
}

bool MissionManager::checkUnlistedForActivation(bool checkAgainAfterChange) {
    bool isAnyNew = false;
    for (const auto& status : missionsInReach()) {
        // Tested at its turn, not beforehand: an earlier start in this loop may have killed this
        // mission or fulfilled its condition.
        if (status->missionData->Appearsinlist || !canStart(*status)) continue;
        profile().HiddenMissions.push_back(startMission(*status, MissionStates::ActiveHidden));
        isAnyNew = true;
    }
    if (isAnyNew) followActivation(checkAgainAfterChange);
    return isAnyNew;
}

// Each pass gathers the candidates anew, since a start can change who may follow. With two places
// free and three missions able to start, the two with the lowest Priority come in. A started
// mission is InList and can't be picked again, so the loop ends.
bool MissionManager::checkListedForActivation(bool checkAgainAfterChange) {
    bool isAnyNew = false;
    while (static_cast<int>(InListMissions().size()) < maxListMissions && addOneMissionToList()) isAnyNew = true;
    if (isAnyNew) followActivation(checkAgainAfterChange);
    return isAnyNew;
}

bool MissionManager::addOneMissionToList() {
    auto waiting = missionsInReach();
    std::erase_if(waiting, [](const StatusPtr& one) { return !one->missionData->Appearsinlist || !canStart(*one); });
    // Priority decides who starts, the lowest number first and the earlier of equals; GROUPTYPE
    // decides only the place in the list.
    const auto next =
        std::ranges::min_element(waiting, {}, [](const StatusPtr& one) { return one->missionData->Priority; });
    if (next == waiting.end()) return false;
    const bool comesFirst = (*next)->missionData->GROUPTYPE == GroupType::Main;
    const auto mission = startMission(**next, MissionStates::InList);
    auto& list = profile().ListMissions;
    list.insert(comesFirst ? list.begin() : list.end(), mission);
    MissionHospital::showListCount();
    return true;
}

// The caller must put the returned record into the list that fits the state, or the mission counts
// as running while nobody checks its goal.
RecordPtr<ProfileActiveMissionData> MissionManager::startMission(game::MissionStatus& status, MissionStates state) {
    killMissions(status.missionData->Missionstokillonstart);
    AnalyticsManager::GameMissionStarted(status.id, status.missionData->Eventtrackingid, MissionTypeIdentifier::Main,
                                         ObjectiveFamily::None, "");
    changeState(status, state);
    MissionHospital::showHints(status);
    return makeActive(status);
}

void MissionManager::followActivation(bool checkAgainAfterChange) {
    // The second round gets false, so it can't ask for a third: its own starts come back here and
    // only save.
    if (checkAgainAfterChange && startWhatWaits(false)) checkMissionsCompletion(false);
    ProfileManager::Instance()->SaveProfile();
}

bool MissionManager::startWhatWaits(bool checkAgainAfterChange) {
    const bool isHiddenNew = checkUnlistedForActivation(checkAgainAfterChange);
    const bool isListedNew = checkListedForActivation(checkAgainAfterChange);
    PassiveMissionManager::Instance()->checkForActivation();
    DisasterManager::Instance()->RefreshDisasterState();
    return isHiddenNew || isListedNew;
}

// The status goes to the profile as it stands, so values that belong with the new state, such as
// repeatTimes, must be set before the call.
void MissionManager::changeState(game::MissionStatus& status, MissionStates state) {
    status.missionState = state;
    profile().changeMissionState(status.id, status);
}

// ---- Missions that end others ----

void MissionManager::killMissions(const std::vector<std::string>& missionIds) {
    for (const std::string& id : listedIds(missionIds)) {
        const auto status = MissionStatus.get(id);
        if (!status || status->missionState == MissionStates::Killed) continue;
        if (status->missionState == MissionStates::InList) {
            GameLog::LogWarning("Can't kill mission in the active list");
            continue;
        }
        if (status->missionState == MissionStates::ActiveHidden) {
            // The record has to go together with the state, or takeDoneHiddenMissions would still
            // check the killed mission and could reward it.
            std::erase_if(profile().HiddenMissions, [&](const auto& mission) { return mission->id == id; });
            MissionHospital::hideHints(*status);
        }
        changeState(*status, MissionStates::Killed);
    }
}

// Thread 5 ends missions that needed 4 or less and leaves those that need 5. Missions without a
// condition stay, and so do those InList, which killMissions refuses.
void MissionManager::KillMissionsBeforeNarrative(int thread) {
    for (const auto& [id, status] : MissionStatus)
        if (status->missionCondition && status->missionCondition->Mainnarrativethread < thread) killMissions({id});
}

void MissionManager::killMissionsBeforeEpisode(int episode) {
    for (const auto& [id, status] : MissionStatus)
        if (isBeforeEpisode(status->missionCondition, episode)) killMissions({id});
}

// ---- The player's level ----

bool MissionManager::isMissionBlockedByPlayerLevel(const game::MissionStatus& status) const {
    // Reaching the level is enough: with 5 required, 4 blocks and 5 doesn't. A blocked mission
    // keeps its place in the list.
    return profile().PlayerRankAndLevel->Level < status.missionData->Playerlevelrequired;
}

// Restarts the count of local goals when the level opens them. A mission that stored 10 at its
// start and finds 14 now stores 14, so the four gained while it was blocked don't count. Only an
// exact match is treated, so this needs a call for each level reached, not just for the last.
void MissionManager::checkMissionActivationByPlayerLevel(int currentLevel) {
    for (const auto& mission : InListMissions()) {
        const auto status = statusOf(mission);
        if (!status || status->missionState != MissionStates::InList ||
            status->missionData->Playerlevelrequired != currentLevel)
            continue;
        const MissionGoal goal(*status->missionData);
        if (goal.amountType != ObjectiveAmountType::Local) continue;
        mission->initialAmount = getDataValue(goal.family, goal.id);
        mission->objectiveProgress = 0;
    }
}

}  // namespace game

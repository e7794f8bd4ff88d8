/*
 * Works out which episode the player has reached, how much of it is over, and whether a season has
 * ended on the way. An update searches onwards from the profile's episode, refilling the lists of
 * story and care missions as it goes, and then derives the progress, the season and a queued
 * pop-up from the result. The pop-up waits here until checkForQueuedSeasonEndPopUp is called,
 * which also notes in the profile what has been told.
 */
#include "game/missions/story/mission_seasons.h"

#include "game/core/game_log.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/mission_hospital.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_season_end_pop_up_model.h"
#include "game/profile/profile_manager.h"

#include <algorithm>

namespace game {
namespace {

// A mission without a condition row is logged and left out, so it neither holds its episode back
// nor counts in the progress.
template <class Status>
RecordList<Status> missionsOfEpisode(const RecordMap<std::string, Status>& missions, int episode) {
    RecordList<Status> found;
    for (const auto& [id, status] : missions) {
        if (!status->missionCondition)
            GameLog::LogError("MissionCondition not found for mission {}", id);
        else if (status->missionCondition->Containerepisode == episode)
            found.push_back(status);
    }
    return found;
}

/// The player has claimed it, or nobody has to.
bool isOver(const std::shared_ptr<MissionStatus>& mission) {
    return mission->missionState == MissionStates::Completed || mission->missionState == MissionStates::Killed;
}
bool isOver(const std::shared_ptr<PassiveMissionStatus>& mission) {
    return mission->passiveMissionState == PassiveMissionStates::Killed;
}

// Wider than isOver: a mission that waits for its claim lets the next episode begin, but doesn't
// count in the progress yet.
bool isDone(const std::shared_ptr<MissionStatus>& mission) {
    return isOver(mission) || mission->missionState == MissionStates::CompletedWaitPrize;
}
bool isDone(const std::shared_ptr<PassiveMissionStatus>& mission) {
    return isOver(mission) || mission->passiveMissionState == PassiveMissionStates::CompletedWaitPrize;
}

}  // namespace

void MissionSeasons::setMaxSeasonEpisodeNumber() {
    _maxSeasonEpisodesNumber = 1;
    for (const auto& [id, season] : DataManager::Instance()->MissionSeasonsDataMap)
        _maxSeasonEpisodesNumber = std::max(_maxSeasonEpisodesNumber, season->Maximumepisodenumber);
}

RowPtr<MissionSeasonsEntriesData> MissionSeasons::getSeasonContainerForEpisode(int episode) const {
    for (const auto& [id, season] : DataManager::Instance()->MissionSeasonsDataMap)
        if (season->Minimumepisodenumber <= episode && episode <= season->Maximumepisodenumber) return season;
    return nullptr;
}

bool MissionSeasons::hasSeasonMissionsForCurrentEpisode() const {
    return !_currentEpisodeMissions.empty() || !PassiveMissionManager::Instance()->CurrentEpisodeMissions.empty();
}

// Already true when the last episode begins, not just when its missions are done, since the update
// caps the profile's episode at this maximum.
bool MissionSeasons::hasReachedSeasonEpisodeContentEnd() const {
    return profile().CurrentMissionContainerEpisode == _maxSeasonEpisodesNumber;
}

// ---- From episode to episode ----

void MissionSeasons::generateSeasonEpisodeMissionList(int episode) {
    _currentEpisodeMissions = missionsOfEpisode(MissionManager::Instance()->MissionStatus, episode);
    PassiveMissionManager::Instance()->CurrentEpisodeMissions =
        missionsOfEpisode(PassiveMissionManager::Instance()->PassiveMissionStatus, episode);
}

bool MissionSeasons::isEpisodeDone() const {
    const auto isBehind = [](const auto& mission) { return isDone(mission); };
    return std::ranges::all_of(_currentEpisodeMissions, isBehind) &&
           std::ranges::all_of(PassiveMissionManager::Instance()->CurrentEpisodeMissions, isBehind);
}

// Each round refills both mission lists, so they end up with the episode at which the search
// stops. If the last episode is 10 and is done too, the result is 11, while the lists still hold
// episode 10.
int MissionSeasons::findCurrentEpisode() {
    int episode = profile().CurrentMissionContainerEpisode;
    for (; episode <= _maxSeasonEpisodesNumber; ++episode) {
        generateSeasonEpisodeMissionList(episode);
        // Empty lists would pass as done in isEpisodeDone, so without this check the search would
        // run past an episode that has no missions.
        if (!hasSeasonMissionsForCurrentEpisode()) {
            GameLog::Log("[MissionManager] updateSeasonEpisodeProgress(): no missions available for current episode.");
            break;
        }
        if (!isEpisodeDone()) break;
    }
    return episode;
}

void MissionSeasons::updateSeasonEpisodeProgress() {
    const int found = findCurrentEpisode();
    // The profile stays within the table, but queueSeasonEnd gets the uncapped number: only that
    // shows that the last season is over.
    const int episode = std::min(found, _maxSeasonEpisodesNumber);
    if (episode != profile().CurrentMissionContainerEpisode) {
        profile().updateCurrentMissionContainerEpisode(episode);
        // At the first update there is no season yet, so an episode reached then isn't flagged for
        // celebration.
        if (_currentSeasonData) HasSeasonEpisodeChanged = true;
    }
    updateSeasonEpisodeCompletionProgress();

    if (const auto season = getSeasonContainerForEpisode(episode); season != _currentSeasonData)
        setSeasonEpisodeData(season);
    queueSeasonEnd(found);
    GameLog::Log("[MissionManager] current episode {}", episode);
}

// Take seasons of episodes 1 to 5 and 6 to 10. Episode 7 lies in the second, so 6 - 1 = 5 finds
// the first as finished. Episode 11 lies in none, and 11 - 1 = 10 finds the second. In episode 3,
// 1 - 1 = 0 finds nothing, and nothing is queued.
void MissionSeasons::queueSeasonEnd(int episode) {
    const auto season = getSeasonContainerForEpisode(episode);
    const auto finished = getSeasonContainerForEpisode(season ? season->Minimumepisodenumber - 1 : episode - 1);
    if (!finished || finished->Maximumepisodenumber <= profile().LastToldSeasonFinale.value_or(0)) return;
    _queuedSeasonEndModel = std::make_shared<MissionSeasonEndPopUpModel>();
    _queuedSeasonEndModel->FinishedSeason = finished;
    _queuedSeasonEndModel->NewSeason = season;
}

void MissionSeasons::updateSeasonEpisodeCompletionProgress() {
    _lastSeasonEpisodeProgress = _currentSeasonEpisodeProgress;
    const auto& passives = PassiveMissionManager::Instance()->CurrentEpisodeMissions;
    const auto total = _currentEpisodeMissions.size() + passives.size();
    const auto over =
        std::ranges::count_if(_currentEpisodeMissions, [](const auto& mission) { return isOver(mission); }) +
        std::ranges::count_if(passives, [](const auto& mission) { return isOver(mission); });
    // With 3 of 4 missions over this is 0.75. An episode without missions counts as complete,
    // which also avoids dividing by zero.
    _currentSeasonEpisodeProgress = total == 0 ? 1 : static_cast<float>(over) / static_cast<float>(total);
}

void MissionSeasons::setSeasonEpisodeData(const RowPtr<MissionSeasonsEntriesData>& season) {
    _currentSeasonData = season;
    MissionHospital::showSeason();
    GameLog::Log("[MissionManager] updated Season to {}", season ? season->Entryid : "none");
}

bool MissionSeasons::checkForQueuedSeasonEndPopUp() {
    const auto ended = std::exchange(_queuedSeasonEndModel, nullptr);
    std::optional<int>& told = profile().LastToldSeasonFinale;
    // Has to be read before the mark is written below. A profile without a mark only receives one,
    // so a season that ended before then is noted as told without a pop-up.
    const bool isNews = ended && told;
    told = ended ? ended->FinishedSeason->Maximumepisodenumber : told.value_or(0);
    if (!isNews) return false;
    ProfileManager::Instance()->SaveProfile();
    PopUpManager::Instance()->ShowPopUp(ended);
    return true;
}

}  // namespace game

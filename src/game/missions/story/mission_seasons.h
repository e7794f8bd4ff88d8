#pragma once

#include "game/data/index.h"

#include <memory>
#include <vector>

namespace game {

struct MissionSeasonEndPopUpModel;
struct MissionSeasonsEntriesData;
struct MissionStatus;

/// The story's episodes and seasons. An episode (`ContainerEpisode`) is a chapter: a set of missions of the story and
/// care missions; the next one begins when all of them are done.
class MissionSeasons {
public:
    /// Goes on to the next episode if it is time.
    void updateSeasonEpisodeProgress();
    RowPtr<MissionSeasonsEntriesData> getSeasonContainerForEpisode(int episode) const;
    /// The current season; none before the first `updateSeasonEpisodeProgress`.
    const RowPtr<MissionSeasonsEntriesData>& CurrentSeasonData() const { return _currentSeasonData; }
    /// The share of the episode's missions that are over, from 0 to 1: now, and before the last update.
    float CurrentSeasonEpisodeProgress() const { return _currentSeasonEpisodeProgress; }
    float LastSeasonEpisodeProgress() const { return _lastSeasonEpisodeProgress; }
    bool hasSeasonMissionsForCurrentEpisode() const;
    /// There is no later episode yet.
    bool hasReachedSeasonEpisodeContentEnd() const;
    /// The mission screen celebrates a finished episode, and then clears this.
    bool HasSeasonEpisodeChanged = false;

    /// Shows that a season has ended, once in a player's life for each.
    bool checkForQueuedSeasonEndPopUp();

protected:
    void setMaxSeasonEpisodeNumber();

    std::vector<std::shared_ptr<MissionStatus>> _currentEpisodeMissions;

private:
    void generateSeasonEpisodeMissionList(int episode);
    void updateSeasonEpisodeCompletionProgress();
    void setSeasonEpisodeData(const RowPtr<MissionSeasonsEntriesData>& season);
    /// The episode that the player has reached, from the one of the profile on; beyond the last one at the end.
    int findCurrentEpisode();
    bool isEpisodeDone() const;
    /// Queues the pop-up for the end of the last season before the episode, unless the player has seen it.
    void queueSeasonEnd(int episode);

    RowPtr<MissionSeasonsEntriesData> _currentSeasonData;
    std::shared_ptr<MissionSeasonEndPopUpModel> _queuedSeasonEndModel;
    int _maxSeasonEpisodesNumber = 1;
    float _currentSeasonEpisodeProgress = 0, _lastSeasonEpisodeProgress = 0;
};

}  // namespace game

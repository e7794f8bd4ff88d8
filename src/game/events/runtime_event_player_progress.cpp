/*
 * Measures the player's points against the points that a festival's gifts take. The constructor
 * reads the gifts' points once, but the player's score is read from the profile's record on each
 * call, so a change shows at once. Without a record the score is 0 and SetScore does nothing.
 */
#include "game/events/runtime_event_player_progress.h"

#include "game/core/game_log.h"
#include "game/data/data_manager.h"
#include "game/data/rows/live_event_tables.h"
#include "game/profile/profile_manager.h"

#include <algorithm>

namespace game {
namespace {

RecordPtr<MissionEventProfileData> recordOf(const std::string& eventId) {
    return ProfileManager::Instance()->LocalProfileData->ProfileMissionEventData.get(eventId);
}

}  // namespace

RuntimeEventPlayerProgress::RuntimeEventPlayerProgress(std::string eventId) : _eventId(std::move(eventId)) {
    for (const auto& [id, row] : DataManager::Instance()->EventRewardsByTierDataMap.get(_eventId))
        Scores.push_back(row->Score);
    // PointsToNextReward does a binary search, which needs rising order, and the last entry is
    // then the highest.
    std::ranges::sort(Scores);
    if (!Scores.empty()) MaxScore = Scores.back();
}

std::int64_t RuntimeEventPlayerProgress::Score() const {
    if (const auto record = recordOf(_eventId)) return record->EventScore;
    GameLog::LogWarning("Unable to retrieve player´s score for event {}. No data stored for profile", _eventId);
    return 0;
}

void RuntimeEventPlayerProgress::SetScore(std::int64_t score) const {
    if (const auto record = recordOf(_eventId)) record->EventScore = score;
}

float RuntimeEventPlayerProgress::ProgressPercent() const {
    return MaxScore == 0 ? 0 : static_cast<float>(Score()) / static_cast<float>(MaxScore);
}

std::int64_t RuntimeEventPlayerProgress::PointsToNextReward() const {
    const auto score = Score();
    // Finds the first gift above the score, so a gift reached exactly counts as reached: with
    // gifts at 10, 20 and 30 and a score of 20, the answer is 30 - 20 = 10.
    const auto next = std::ranges::upper_bound(Scores, score);
    return next == Scores.end() ? 0 : *next - score;
}

}  // namespace game

#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game {

/// How many points the player has in a festival, and how far the next gift is.
class RuntimeEventPlayerProgress {
public:
    explicit RuntimeEventPlayerProgress(std::string eventId);

    std::int64_t Score() const;
    void SetScore(std::int64_t score) const;
    /// A share, not percent: 1 at the last gift, and more beyond it. 0 for a festival without gifts.
    float ProgressPercent() const;
    /// 0 when there is no further gift.
    std::int64_t PointsToNextReward() const;

    /// The points that each gift takes, from the first to the last.
    std::vector<std::int64_t> Scores;
    std::int64_t MaxScore = 0;

private:
    std::string _eventId;
};

}  // namespace game

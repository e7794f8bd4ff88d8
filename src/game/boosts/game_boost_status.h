#pragma once

#include "engine/base/date_time.h"
#include "game/data/index.h"
#include "game/profile/records/profile_purchase_data.h"

#include <limits>
#include <memory>
#include <optional>
#include <string>

namespace game {

struct GameBoostsDataEntriesData;

/// What a boost does when it is started on a level of the research tree.
class LeveledGameBoost {
public:
    explicit LeveledGameBoost(const std::string& boostId);

    /// The boost's strength as a share, not in percent: 0.1 is 10%.
    float GameBoostPercent(int level) const;
    /// How long the boost lasts, in minutes; the same on every level.
    float GameBoostTime(int level) const;

private:
    RowPtr<GameBoostsDataEntriesData> _boostData;
};

/// A `GameBoost` helps the whole hospital for a while. This is one as the game runs it, or as screens show it before
/// its start.
struct GameBoostStatus : ProfileGameBoostStatus {
    /// The `startTime` of a boost that hasn't been started.
    static constexpr std::int64_t notStarted = std::numeric_limits<std::int64_t>::max();

    explicit GameBoostStatus(const ProfileGameBoostStatus& saved);
    GameBoostStatus(const std::string& id, int onLevel);

    /// None for a boost that the tables don't know.
    RowPtr<GameBoostsDataEntriesData> boostData;

    DateTime startTimeDt() const { return DateTime::fromFileTime(startTime); }
    DateTime endTime() const;
    std::int64_t endTimeTs() const { return endTime().toFileTime(); }
    /// Negative once the boost is over.
    TimeSpan timeRemaining() const;
    std::int64_t timeRemainingSecs() const { return timeRemaining().ticks() / TimeSpan::ticksPerSecond; }

    bool HasStarted() const;
    bool HasExpired() const;
    /// Whether the boost runs now.
    bool IsValid() const { return !boostId.empty() && HasStarted() && !HasExpired(); }
    bool IsTempInstance() const { return startTime == notStarted; }

    /// From now on the boost's level decides how strong it is.
    void InitializeLevelCalculator() { byLevelDataCalculator.emplace(boostId); }
    /// How long the boost lasts, in minutes.
    float localTimeSpan() const;
    /// The share by which the boost shortens work.
    float localEffectMultiplier() const;

    /// Whether a research question (`linkedNodeId`) that the tables still have has started the boost.
    bool isFromResearch() const;

private:
    std::optional<LeveledGameBoost> byLevelDataCalculator;
};

}  // namespace game

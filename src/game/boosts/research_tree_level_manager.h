#pragma once

#include "engine/base/enums.h"
#include "game/core/singleton.h"

namespace game {

/// What grows with the level of a research tree.
NAMED_ENUM(ResearchTreeScale, StaffEnergy, StaffSkillLevel, CurrencyCost, ResourceAmountRequired, ReputationReward,
           GameBoostPercent, GameBoostTime)

/// Knows how much more a topic asks and gives each time it is taken up again.
class ResearchTreeLevelManager : public Singleton<ResearchTreeLevelManager> {
public:
    // Rows of the table that are no levels: what each level beyond the last adds, and the most that a value can reach
    static constexpr int LevelRepeatToken = 9999, StatCapLevelToken = 10000;

    void StartResearchData();

    /// The last level with a row of its own; from there on values grow evenly.
    int MaxTreeLevel = 0;
    /// The share by which a value has grown on a level, however high.
    float GetMultiplier(ResearchTreeScale scale, int level, int i) const;
    /// That share, but only up to the last level of the table; 0 below level 1. `i` is the place in scales that have
    /// several.
    float GetCappedMultiplier(ResearchTreeScale scale, int currentLevel, int i) const;
    /// The share that each level beyond the table's last adds.
    float GetRepeatMultiplier(ResearchTreeScale scale, int i) const;
    /// The most that the value itself can reach.
    float GetStatCap(ResearchTreeScale scale, int i) const;
};

}  // namespace game

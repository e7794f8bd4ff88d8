#pragma once

#include "engine/base/enums.h"
#include "game/core/singleton.h"

namespace game {

/// What grows with the level of a research tree.
NAMED_ENUM(ResearchTreeScale, StaffEnergy, StaffSkillLevel, CurrencyCost, ResourceAmountRequired, ReputationReward,
           GameBoostPercent, GameBoostTime)

/// Lets a finished topic be studied again on a higher level. So far it only knows how values grow with the level.
class ResearchTreeLevelManager : public Singleton<ResearchTreeLevelManager> {
public:
    void StartResearchData();

    /// The last level with a row of its own; from there on values grow evenly.
    int MaxTreeLevel = 0;
    /// By how much a value has grown on a level; 0 below level 1. `i` is the place in scales that have several.
    float GetCappedMultiplier(ResearchTreeScale scale, int currentLevel, int i) const;
    /// What each further level adds.
    float GetRepeatMultiplier(ResearchTreeScale scale, int i) const;
    /// The most that the value itself can reach.
    float GetStatCap(ResearchTreeScale scale, int i) const;
};

}  // namespace game

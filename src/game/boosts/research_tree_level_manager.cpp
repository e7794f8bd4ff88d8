/*
 * Turns a level of the research tree into growth, read from one table in which the rows of real
 * levels stand beside two special rows. `StartResearchData` has to run first, because it finds the
 * last real level; until then `MaxTreeLevel` is 0 and each level above 0 counts as beyond the
 * table.
 */
#include "game/boosts/research_tree_level_manager.h"

#include "engine/scene/component_types.h"
#include "game/data/data_manager.h"
#include "game/data/rows/research_tables.h"

#include <algorithm>

namespace game {
namespace {

const Registered<ResearchTreeLevelManager> registered;

/// 0 where the table says nothing.
float scaled(int row, ResearchTreeScale scale, int i) {
    const auto level = DataManager::Instance()->TreeLevelScaleDataMap.get(row);
    if (!level) return 0;
    const auto at = [i](const std::vector<float>& values) {
        // A place outside the list gives 0. Scales with a single value don't use `i` at all.
        return i >= 0 && i < static_cast<int>(values.size()) ? values[static_cast<std::size_t>(i)] : 0;
    };
    switch (scale) {
        case ResearchTreeScale::StaffEnergy: return level->Staffenergy;
        case ResearchTreeScale::StaffSkillLevel: return at(level->Staffskilllevel);
        case ResearchTreeScale::CurrencyCost: return level->Currencycost;
        case ResearchTreeScale::ResourceAmountRequired: return at(level->Resourceamountrequired);
        case ResearchTreeScale::ReputationReward: return level->Reputationreward;
        case ResearchTreeScale::GameBoostPercent: return at(level->Gameboostpercent);
        case ResearchTreeScale::GameBoostTime: return at(level->Gameboosttime);
    }
    return 0;
}

}  // namespace

void ResearchTreeLevelManager::StartResearchData() {
    MaxTreeLevel = 0;
    // The special rows have to be left out: their keys, 9999 and 10000, would otherwise pass for
    // the last level.
    for (const auto& [level, row] : DataManager::Instance()->TreeLevelScaleDataMap)
        if (level != LevelRepeatToken && level != StatCapLevelToken) MaxTreeLevel = std::max(MaxTreeLevel, level);
}

float ResearchTreeLevelManager::GetMultiplier(ResearchTreeScale scale, int level, int i) const {
    // With a last level of 10, level 13 lies 3 beyond. If row 10 gives 0.5 and the repeat row
    // 0.02, the result is 0.5 + 3 * 0.02 = 0.56.
    const int levelsBeyond = std::max(0, level - MaxTreeLevel);
    return GetCappedMultiplier(scale, level, i) + GetRepeatMultiplier(scale, i) * static_cast<float>(levelsBeyond);
}
float ResearchTreeLevelManager::GetCappedMultiplier(ResearchTreeScale scale, int currentLevel, int i) const {
    return currentLevel <= 0 ? 0 : scaled(std::min(currentLevel, MaxTreeLevel), scale, i);
}
float ResearchTreeLevelManager::GetRepeatMultiplier(ResearchTreeScale scale, int i) const {
    return scaled(LevelRepeatToken, scale, i);
}
float ResearchTreeLevelManager::GetStatCap(ResearchTreeScale scale, int i) const {
    return scaled(StatCapLevelToken, scale, i);
}

}  // namespace game

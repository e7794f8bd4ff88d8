/*
 * Works out how strong a boost is, how long it lasts and where it stands on the clock. A status,
 * made from a saved record or for a boost not yet started, looks up its table row once and keeps
 * it. Strength and length then come from the level calculator if there is one, or else straight
 * from the row. Start, end and remaining time are derived from `startTime` on request, so nothing
 * has to be updated while a boost runs.
 */
#include "game/boosts/game_boost_status.h"

#include "game/boosts/research_tree_level_manager.h"
#include "game/core/connection/time_manager.h"
#include "game/core/game_log.h"
#include "game/data/data_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/research_tables.h"

#include <algorithm>

namespace game {
namespace {

RowPtr<GameBoostsDataEntriesData> findRow(const std::string& boostId) {
    return DataManager::Instance()->BoostsDataMap.get(boostId);
}

}  // namespace

LeveledGameBoost::LeveledGameBoost(const std::string& boostId) : _boostData(findRow(boostId)) {
    if (!_boostData) GameLog::LogError("Coudln't find game boost with id {}", boostId);
}

float LeveledGameBoost::GameBoostPercent(int level) const {
    if (!_boostData) return 0;
    const float base = _boostData->Effectmultiplier;
    const auto levels = ResearchTreeLevelManager::Instance();
    if (!levels) return base;
    constexpr auto scale = ResearchTreeScale::GameBoostPercent;
    const int type = static_cast<int>(_boostData->GAMEBOOSTTYPE);
    const float growth = levels->GetMultiplier(scale, level, type);
    // Growth is a share of the base, and the cap bounds the finished value. With a base of 0.1, a
    // growth of 0.5 and a cap of 0.12, 0.15 is cut to 0.12. A type without a cap in the table has
    // a cap of 0, so its result can't rise above 0.
    return std::min(growth * base + base, levels->GetStatCap(scale, type));
}

float LeveledGameBoost::GameBoostTime(int /*level*/) const { return _boostData ? _boostData->Timespan : 0; }

GameBoostStatus::GameBoostStatus(const ProfileGameBoostStatus& saved)
    : ProfileGameBoostStatus(saved), boostData(findRow(boostId)) {
    // A record saved with a level below 1 gets no calculator and uses the row's plain values.
    if (!boostData)
        GameLog::LogError("Unable to fetch info from boostId[{}]: False", boostId);
    else if (level >= 1)
        InitializeLevelCalculator();
}

GameBoostStatus::GameBoostStatus(const std::string& id, int onLevel) : boostData(findRow(id)) {
    boostId = id;
    startTime = notStarted;
    level = onLevel;
    if (boostData)
        InitializeLevelCalculator();
    else
        GameLog::LogError("Unable to fetch info from boostId[{}]: False", id);
}

DateTime GameBoostStatus::endTime() const {
    // An unstarted boost has the largest start time there is, so its end is the latest date
    // instead of a sum.
    return IsTempInstance() ? DateTime::max() : startTimeDt() + TimeSpan::fromMinutes(localTimeSpan());
}
TimeSpan GameBoostStatus::timeRemaining() const { return endTime() - now(); }
bool GameBoostStatus::HasStarted() const { return startTimeDt() <= now(); }
bool GameBoostStatus::HasExpired() const { return endTime() < now(); }

float GameBoostStatus::localTimeSpan() const {
    if (byLevelDataCalculator) return byLevelDataCalculator->GameBoostTime(level);
    return boostData ? boostData->Timespan : 0;
}
float GameBoostStatus::localEffectMultiplier() const {
    if (byLevelDataCalculator) return byLevelDataCalculator->GameBoostPercent(level);
    return boostData ? boostData->Effectmultiplier : 0;
}

bool GameBoostStatus::isFromResearch() const {
    return linkedNodeId && DataManager::Instance()->ResearchNodesDataMap.get(*linkedNodeId);
}

}  // namespace game

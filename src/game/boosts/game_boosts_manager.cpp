/*
 * Moves boosts through three lists keyed by id: requested, active and completed. The profile's
 * list holds the same objects from their start until they are claimed, so whatever changes in a
 * running boost is saved with the profile. `startBoostsData` sorts the saved boosts and starts a
 * routine that keeps looking for expired ones; `EndGameBoost` moves these on to the completed
 * list, and `EndCompletedGameBoost` drops them along with their saved record. Calls that go
 * through `isReadyFor` log a warning and do nothing until `startBoostsData` has run.
 */
#include "game/boosts/game_boosts_manager.h"

#include "engine/scene/component_types.h"
#include "game/core/connection/time_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/research_status.h"
#include "game/services/analytics_manager.h"

#include <algorithm>
#include <vector>

namespace game {
namespace {

const Registered<GameBoostsManager> registered;

// Seconds between two looks for expired boosts. A boost can therefore stay in the active list for
// about half a second past its end.
constexpr double waitTime = 0.5;

/// The profile's own list, which holds the running boosts themselves.
RecordList<ProfileGameBoostStatus>& allBoosts() {
    return ProfileManager::Instance()->LocalProfileData->ProfileGameBoostsStatus;
}

}  // namespace

bool GameBoostsManager::isReadyFor(const char* operation, std::string_view about) const {
    if (!_isInitialized)
        GameLog::LogWarning("Trying to call {}{} but GameBoostManager is not initialized", operation, about);
    return _isInitialized;
}

void GameBoostsManager::startBoostsData() {
    // The lists are rebuilt from the profile, so a second call leaves nothing behind from the
    // first.
    _activeGameBoosts.Clear();
    _requestedGameBoosts.Clear();
    _completedGameBoosts.Clear();
    if (allBoosts().empty()) GameLog::Log("There are no boosts active. Skipping game boosts intialization");
    for (auto& saved : allBoosts()) {
        // The clock has been set back.
        saved->startTime = std::min(saved->startTime, TimeManager::Instance()->CurrentTime().toFileTime());
        const auto boost = std::make_shared<GameBoostStatus>(*saved);
        // The full status replaces the profile's plain record, so that the saved list and the
        // manager's lists share one object. This is why the loop takes each entry by reference.
        saved = boost;
        // One that the tables have lost can't run on; its owner may still claim it.
        const bool runs = boost->boostData && boost->IsValid();
        (runs ? _activeGameBoosts : _completedGameBoosts).Set(boost->boostId, boost);
    }
    // `exchange` hands back the old value, so only the first call starts the routine; later calls
    // just refill the lists that it watches.
    if (!std::exchange(_isInitialized, true)) start(endExpiredBoosts());
}

Routine GameBoostsManager::endExpiredBoosts() {
    for (;; co_await seconds(waitTime)) {
        // The ids are collected first because `EndGameBoost` removes entries from the very list
        // that is being walked.
        std::vector<std::string> expired;
        for (const auto& boost : _activeGameBoosts)
            if (boost->HasExpired()) expired.push_back(boost->boostId);
        for (const std::string& id : expired) EndGameBoost(id);
    }
}

// Start and end

bool GameBoostsManager::StartGameBoost(const std::string& boostId, int level,
                                       const std::shared_ptr<ResearchNodeStatus>& linkedNode) {
    if (!isReadyFor("StartBoost with id ", boostId)) return false;
    if (_activeGameBoosts.ContainsKey(boostId)) {
        GameLog::LogWarning("Unable to start boost id [{}] because it's already started", boostId);
        return false;
    }
    // Screens may hold it already.
    BoostPtr boost = _requestedGameBoosts.TryGetValueWithDefaultReturn(boostId, nullptr);
    if (!boost) boost = std::make_shared<GameBoostStatus>(boostId, level);
    // This comes before any change, so an unknown boost reaches neither the profile nor the active
    // list.
    if (!boost->boostData) return false;
    _requestedGameBoosts.Remove(boostId);
    boost->startTime = TimeManager::Instance()->CurrentTime().toFileTime();
    // The object may have been requested for another level; the level given at the start is the
    // one that counts.
    boost->level = level;
    boost->linkedNodeId = linkedNode ? std::optional(linkedNode->id) : std::nullopt;

    allBoosts().push_back(boost);
    _activeGameBoosts.Set(boostId, boost);
    // Listeners run before the save, so what they change in the profile is saved together with the
    // boost.
    OnGameBoostStart.raise(boost);
    ProfileManager::Instance()->SaveProfile();
    AnalyticsManager::GameBoostStart(boostId, boost->boostData->GAMEBOOSTTYPE, boost->timeRemaining(),
                                     boost->boostData->Effectmultiplier);
    return true;
}

GameBoostsManager::BoostPtr GameBoostsManager::GetGameBoostById(const std::string& boostId, int level) {
    if (!isReadyFor("GetGameBoostById with id ", boostId)) return nullptr;
    // Running and completed boosts come first, so that the caller sees their real state. They keep
    // the level they were started on, and `level` is ignored.
    if (const auto active = _activeGameBoosts.TryGetValue(boostId)) return *active;
    if (const auto completed = _completedGameBoosts.TryGetValue(boostId)) return *completed;
    auto requested = _requestedGameBoosts.TryGetValue(boostId);
    if (!requested) {
        requested = std::make_shared<GameBoostStatus>(boostId, level);
        // It is kept so that later calls, and the start, find the same object. Two screens that
        // ask for levels 2 and then 3 share one status, which shows level 3 to both. An unknown id
        // gets a status too, but one without `boostData`.
        _requestedGameBoosts.Add(boostId, *requested);
    }
    (*requested)->level = level;
    return *requested;
}

bool GameBoostsManager::EndGameBoost(const std::string& boostId) {
    if (!isReadyFor("EndGameBoost with id ", boostId)) return false;
    const BoostPtr boost = GetActiveGameBoostStatus(boostId);
    if (boost) EndGameBoost(boost);
    return boost != nullptr;
}

void GameBoostsManager::EndGameBoost(const BoostPtr& boost) {
    // The list that is to lose it may hold the caller's only copy.
    const BoostPtr ended = boost;
    // The boost must have `boostData`. Those in the active list do, since both `startBoostsData`
    // and `StartGameBoost` check for it before they add one.
    GameLog::Log("Ending Game Boost: {}:{} of type : {}", ended->boostId, ended->boostData->Name,
                 ended->boostData->Desc);
    _completedGameBoosts.Set(ended->boostId, ended);
    _activeGameBoosts.Remove(ended->boostId);
    // The event comes last, so a listener already finds the boost completed and can claim it at
    // once. The saved record stays: its start time is enough to sort the boost as completed after
    // a restart.
    OnGameBoostEnd.raise(ended);
}

void GameBoostsManager::EndCompletedGameBoost(const std::string& boostId) {
    // A boost that isn't in the completed list is only logged; the steps below still run and can
    // remove a saved record with this id.
    if (!_completedGameBoosts.Remove(boostId))
        GameLog::LogWarning(
            "Couldn't find game boost with id: {} to claim, either this game boost isn't completed or it doesn't exist",
            boostId);
    // What runs must stay saved.
    if (_activeGameBoosts.ContainsKey(boostId)) return;
    auto& all = allBoosts();
    const auto saved = std::ranges::find(all, boostId, [](const auto& boost) { return boost->boostId; });
    if (saved != all.end()) all.erase(saved);
}

// What runs

bool GameBoostsManager::IsBoostActive(const std::string& boostId) const {
    return isReadyFor("IsBoostActive with id ", boostId) && _activeGameBoosts.ContainsKey(boostId);
}

bool GameBoostsManager::IsBoostActive(GameBoostType type, bool linkedToResearch) const {
    return isReadyFor("IsBoostActive with type ", enumName(type)) &&
           GetActiveGameBoostStatusByType(type, linkedToResearch);
}

GameBoostsManager::BoostPtr GameBoostsManager::GetActiveGameBoostStatus(const std::string& boostId) const {
    if (!isReadyFor("GetActiveGameBoostStatus with id ", boostId)) return nullptr;
    return _activeGameBoosts.TryGetValueWithDefaultReturn(boostId, nullptr);
}

GameBoostsManager::BoostPtr GameBoostsManager::GetActiveGameBoostStatusByType(GameBoostType type,
                                                                              bool linkedToResearch) const {
    if (!isReadyFor("GetActiveGameBoostStatusByType with type ", enumName(type))) return nullptr;
    return _activeGameBoosts.Find([&](const BoostPtr& boost) {
        // Without `linkedToResearch` the origin doesn't matter, so boosts from research match as
        // well.
        return boost->boostData->GAMEBOOSTTYPE == type && (!linkedToResearch || boost->isFromResearch());
    });
}

GameBoostsManager::BoostPtr GameBoostsManager::GetFirstActiveGameBoost(bool linkedToResearch) const {
    if (!isReadyFor("GetFirstActiveGameBoost")) return nullptr;
    return _activeGameBoosts.Find([&](const BoostPtr& boost) { return !linkedToResearch || boost->isFromResearch(); });
}

}  // namespace game

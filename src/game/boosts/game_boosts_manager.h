#pragma once

#include "engine/scene/event.h"
#include "game/boosts/game_boost_status.h"
#include "game/core/indexed_list.h"
#include "game/core/singleton.h"
#include "game/data/types/game_boost_type.h"

#include <memory>
#include <string>

namespace game {

struct ResearchNodeStatus;

/// Runs the boosts that help the whole hospital for a while. They go on while the game is closed.
///
/// A boost that is over stays completed, and saved, until its owner claims it with `EndCompletedGameBoost`. One that
/// ended while the game was closed raises no `OnGameBoostEnd`: its owner finds it completed.
class GameBoostsManager : public Singleton<GameBoostsManager> {
public:
    using BoostPtr = std::shared_ptr<GameBoostStatus>;

    /// Takes up the boosts that the profile has. No other call works before this one.
    void startBoostsData();
    bool IsInitialized() const { return _isInitialized; }

    /// Starts a boost now and saves the profile. False, and nothing happens, for one that runs already or is unknown.
    bool StartGameBoost(const std::string& boostId, int level,
                        const std::shared_ptr<ResearchNodeStatus>& linkedNode = {});
    /// The boost as it is, or as it would be; `StartGameBoost` then starts this very object. None before start-up.
    BoostPtr GetGameBoostById(const std::string& boostId, int level);
    /// Ends a running boost before its time; false when it doesn't run.
    bool EndGameBoost(const std::string& boostId);
    void EndGameBoost(const BoostPtr& boost);
    /// The claim: forgets a completed boost. The caller saves the profile.
    void EndCompletedGameBoost(const std::string& boostId);

    bool IsGameBoostCompleted(const std::string& boostId) const { return _completedGameBoosts.ContainsKey(boostId); }
    bool IsBoostActive(const std::string& boostId) const;
    bool IsBoostActive(GameBoostType type, bool linkedToResearch) const;
    bool IsAnyBoostActive() const { return _activeGameBoosts.Count() > 0; }
    bool IsAnyBoostCompletedButNotClaimed() const { return _completedGameBoosts.Count() > 0; }

    /// These three answer none when no such boost runs.
    BoostPtr GetActiveGameBoostStatus(const std::string& boostId) const;
    BoostPtr GetActiveGameBoostStatusByType(GameBoostType type, bool linkedToResearch) const;
    BoostPtr GetFirstActiveGameBoost(bool linkedToResearch) const;
    /// In the order of their starts.
    const IndexedList<BoostPtr>& GetActiveGameBoosts() const { return _activeGameBoosts; }

    Event<const BoostPtr&> OnGameBoostStart, OnGameBoostEnd;

private:
    /// False, with a line in the log, before start-up.
    bool isReadyFor(const char* operation, std::string_view about = "") const;
    Routine endExpiredBoosts();

    bool _isInitialized = false;
    IndexedList<BoostPtr> _activeGameBoosts, _requestedGameBoosts, _completedGameBoosts;
};

}  // namespace game

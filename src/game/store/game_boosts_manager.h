#pragma once

#include "engine/scene/event.h"
#include "game/core/singleton.h"
#include "game/data/index.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

struct GameBoostsDataEntriesData;

/// A boost of the hospital while it runs.
struct GameBoostStatus {
    std::string boostId;
    RowPtr<GameBoostsDataEntriesData> boostData;
    bool IsValid = false;
    /// The share by which it shortens work.
    float localEffectMultiplier = 0;
};

/// Runs the boosts that help the hospital for a while. There are none yet.
class GameBoostsManager : public Singleton<GameBoostsManager> {
public:
    void startBoostsData() {}

    const std::vector<std::shared_ptr<GameBoostStatus>>& GetActiveGameBoosts() const { return _activeGameBoosts; }

    Event<const std::shared_ptr<GameBoostStatus>&> OnGameBoostStart, OnGameBoostEnd;

private:
    std::vector<std::shared_ptr<GameBoostStatus>> _activeGameBoosts;
};

}  // namespace game

#pragma once

#include "game/backend/bridge/game_bundle.h"

#include <functional>
#include <string>

namespace game {

/// Buys what the departments' perks make cheaper. The publisher only knows full prices: the player first gets the
/// difference, and then pays all.
struct DiscountedPurchase {
    std::string bundleId;
    /// What the player pays in the end.
    int cost = 0;
    std::string reason, location, details;

    /// False when the player can't pay, or there is nothing to buy. `onBought` runs once it is the player's.
    bool start(std::function<void()> onBought) const;
};

}  // namespace game

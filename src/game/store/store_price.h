#pragma once

#include "game/backend/bridge/game_bundle.h"

namespace game {

struct GachaBoxesData;

/// What an offer of the store costs. The player pays what is shown. Whatever makes it cheaper, the publisher asks for
/// the full price, and the difference is made up for.
struct StorePrice {
    int full = 0, toPay = 0;
    CurrencyTypes currency = CurrencyTypes::SoftCurrency;

    /// At its full price.
    static StorePrice of(const GameBundle& bundle);
    /// Sales and what departments save the player don't add up: the better one counts.
    static StorePrice of(const GachaBoxesData& box, const GameBundle& bundle);

    int discount() const { return full - toPay; }
    int percentOff() const { return full > 0 ? discount() * 100 / full : 0; }
    /// Without what is already on its way to be paid.
    bool canBePaid() const;
};

}  // namespace game

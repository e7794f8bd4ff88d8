#pragma once

#include "game/backend/bridge/game_bundle.h"

namespace game {

struct GachaBoxesData;
struct StoreOfferDepartmentsEntriesData;

/// What an offer of the store costs. The publisher always asks for the full price, so the game credits any discount to
/// the player, who thus pays what is shown.
struct StorePrice {
    /// What the publisher asks, what perks leave of it, and what a sale leaves of that.
    int full = 0, afterPerks = 0, toPay = 0;
    CurrencyTypes currency = CurrencyTypes::SoftCurrency;
    /// Some goods are on sale at their usual price.
    bool isSale = false;

    /// A bundle at its full price.
    static StorePrice of(const GameBundle& bundle, bool isSale = false);
    /// A box's sale price is fixed, so perks and the sale don't add up: the better one counts.
    static StorePrice of(const GachaBoxesData& box, const GameBundle& bundle);
    /// The price of the next room, for a player who has `ownedAmount` of its kind.
    static StorePrice of(const StoreOfferDepartmentsEntriesData& room, int ownedAmount);
    /// The share that perks take off a box. They never save gems.
    static double GetPerkDiscount(CurrencyTypes costType);

    int discount() const { return full - toPay; }
    bool hasPerkDiscount() const { return afterPerks < full; }
    /// What the sale saves, in percent.
    int percentOff() const;
    /// Whether the player has enough, not counting what is already on its way to be spent.
    bool canBePaid() const;
};

}  // namespace game

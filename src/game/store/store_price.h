#pragma once

#include "game/backend/bridge/game_bundle.h"

namespace game {

struct GachaBoxesData;
struct StoreOfferDepartmentsEntriesData;

/// What an offer of the store costs. The player pays what is shown. Whatever makes it cheaper, the publisher asks for
/// the full price, and the difference is made up for.
struct StorePrice {
    /// What the publisher asks, what perks leave of it, and what a sale leaves of that.
    int full = 0, afterPerks = 0, toPay = 0;
    CurrencyTypes currency = CurrencyTypes::SoftCurrency;
    /// Some goods are on sale at their usual price.
    bool isSale = false;

    /// At its full price.
    static StorePrice of(const GameBundle& bundle, bool isSale = false);
    /// A box's sale price is fixed, so perks and the sale don't add up: the better one counts.
    static StorePrice of(const GachaBoxesData& box, const GameBundle& bundle);
    /// Of the next room, for a player who has `ownedAmount` of its kind.
    static StorePrice of(const StoreOfferDepartmentsEntriesData& room, int ownedAmount);
    /// The share that perks take off a box. They never save gems.
    static double GetPerkDiscount(CurrencyTypes costType);

    int discount() const { return full - toPay; }
    bool hasPerkDiscount() const { return afterPerks < full; }
    /// What the sale saves, in percent.
    int percentOff() const;
    /// Without what is already on its way to be paid.
    bool canBePaid() const;
};

}  // namespace game

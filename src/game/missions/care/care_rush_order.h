#pragma once

#include "game/backend/bridge/game_bundle.h"
#include "game/profile/kept_order.h"

namespace game {

/// Pays for rushing a care mission (`Passive`), which ends once the publisher has booked the price.
struct CareRushOrder {
    std::string id, missionId;
    int price = 0;
    CurrencyTypes currency = CurrencyTypes::HardCurrency;
    void describe(Fields& fields);

    /// Nothing happens, and the answer is false, while the mission's end is being paid, or when the player can't pay.
    static bool place(const std::string& missionId, GameBundle::Price price);

    void ask(const OrderAnswer& answer) const;
    void fulfil() const;
};

}  // namespace game

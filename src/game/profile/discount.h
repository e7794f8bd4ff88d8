#pragma once

#include "game/backend/bridge/game_currency.h"
#include "game/profile/kept_order.h"

#include <functional>
#include <string>

namespace game {

/// What an order costs less than the publisher thinks, who knows only full prices: the player gets the difference
/// first, so that whoever has just the price that is shown can pay it, and then pays all.
struct Discount {
    int amount = 0;
    CurrencyTypes currency = CurrencyTypes::SoftCurrency;
    std::string location, details;
    /// Name its two bookings.
    std::string givenId, takenBackId;

    /// `buy` pays the full price, and tells its argument when that is refused. `refused` runs once the difference is
    /// taken back, or spent. Books that take nothing now are asked again with the order.
    void pay(std::function<void(const OrderAnswer::Action& onRefused)> buy, const OrderAnswer::Action& refused) const;

private:
    void change(int by, const std::string& bookingId, const OrderAnswer& answer) const;
};

}  // namespace game

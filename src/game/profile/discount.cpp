/*
 * Books the difference first, then lets the full price be paid, and books the difference back if
 * that is refused. With a full price of 100 and a discount of 20, a player with 80 gets 20, and
 * then pays 100.
 */
#include "game/profile/discount.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/sdk/player_data_update_reasons.h"

#include <utility>

namespace game {

void Discount::pay(std::function<void(const OrderAnswer::Action& onRefused)> buy,
                   const OrderAnswer::Action& refused) const {
    // Holds copies, because the answers can come after this Discount is gone.
    const auto takeBack = [discount = *this, refused] {
        // Whoever has spent it meanwhile can keep it. Otherwise the books take nothing now.
        const auto onRefused = [discount, refused] {
            if (GameData::Currencies()->get(discount.currency)->CurrentAmount() < discount.amount) refused();
        };
        discount.change(-discount.amount, discount.takenBackId, {refused, {onRefused}});
    };
    change(amount, givenId, {{[buy = std::move(buy), takeBack] { buy({takeBack}); }}, refused});
}

void Discount::change(int by, const std::string& bookingId, const OrderAnswer& answer) const {
    // Without a difference there is nothing to book, and the purchase goes ahead at once.
    if (by == 0) return answer.granted();
    GameData::Currencies()->get(currency)->Balance(by, PlayerDataUpdateReasons::BonusFeatures, location, details,
                                                   bookingId, answer.granted, answer.refused);
}

}  // namespace game

#pragma once

#include "game/data/types/consumable_type.h"
#include "game/profile/kept_order.h"

#include <cstdint>
#include <functional>
#include <string>

namespace game {

class GameBundle;
struct ProfilePopupOfferData;

/// The purchase of one half of "Two offers for you" (`PopupOffer`): a staff member, or goods. Each half can be bought
/// once for as long as the pair stays.
struct PairOrder {
    std::string id, offerId;
    bool isStaff = false;
    /// The player had this staff member before the purchase, and gets a box of prizes instead.
    bool isKnown = false;
    /// When the pair came, in ticks, so that a late order doesn't count for the next pair.
    std::int64_t pairBegan = 0;
    /// The player waits for the order, and is shown what has come. False for one left by an earlier run of the game.
    bool isAwaited = false;
    void describe(Fields& fields);

    static bool place(const ProfilePopupOfferData& pair, const std::string& offerId, bool isStaff,
                      std::function<void(bool isGranted)> onAnswer);
    static bool isUnderWay(const std::string& offerId);
    /// Whether an earlier run of the game has left an order for this consumable, which still has to be taken up.
    static bool isLeftFor(ConsumableType type);

    /// The kind of consumable that a bundle holds, with training notes as `TrainingCardBox`; `Max` for anything else.
    static ConsumableType kindOf(const GameBundle& bundle);

    void ask(const OrderAnswer& answer) const;
    void fulfil() const;

private:
    const std::string& reasonDetails() const;
    void welcomeStaff() const;
    void takeInGoods() const;
};

}  // namespace game

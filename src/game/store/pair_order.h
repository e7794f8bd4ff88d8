#pragma once

#include "game/data/types/consumable_type.h"
#include "game/profile/kept_order.h"

#include <cstdint>
#include <functional>
#include <string>

namespace game {

class GameBundle;
struct ProfilePopupOfferData;

/// Half of the timed pair of offers that the player buys: somebody for the staff, or goods. Each can be had once for as
/// long as the pair stays.
struct PairOrder {
    std::string id, offerId;
    bool isStaff = false;
    /// Somebody whom the player had before, and for whom a box comes.
    bool isKnown = false;
    /// When the pair came: the next one isn't bought by this.
    std::int64_t pairBegan = 0;
    /// The player waits for it, and is shown what has come. After a kill nobody does.
    bool isAwaited = false;
    void describe(Fields& fields);

    static bool place(const ProfilePopupOfferData& pair, const std::string& offerId, bool isStaff,
                      std::function<void(bool isGranted)> onAnswer);
    static bool isUnderWay(const std::string& offerId);
    /// An ended game has left such an order, which still has to be taken up.
    static bool isLeftFor(ConsumableType type);

    /// The kind of supplies that a bundle holds, with notes as `TrainingCardBox`; `Max` for anything else.
    static ConsumableType kindOf(const GameBundle& bundle);

    void ask(const OrderAnswer& answer) const;
    void fulfil() const;

private:
    const std::string& reasonDetails() const;
    void welcomeStaff() const;
    void takeInGoods() const;
};

}  // namespace game

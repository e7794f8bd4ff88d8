#pragma once

#include "game/data/index.h"
#include "game/data/types/consumable_type.h"
#include "game/profile/kept_order.h"

#include <functional>
#include <string>

namespace game {

struct GachaBoxesData;
struct StoreOfferConsumableEntriesData;
struct StorePrice;

/// Whether an earlier run of the game has left an order or a purchase of this consumable, which still has to be taken
/// up.
bool isStillToCome(ConsumableType type);

/// The purchase of consumables: they begin to work, or are kept for later, once they are paid.
struct SupplyOrder {
    std::string id, offerId;
    /// Where in the game the player bought, as the publisher is told.
    std::string location;
    /// How many more perks add, if the purchase is made in the store itself.
    int extra = 0;
    /// The player waits for the order, and is shown what has come. False for one left by an earlier run of the game.
    bool isAwaited = false;
    void describe(Fields& fields);

    /// The game waits for the publisher's answer, and tells the player of a refusal.
    static void place(const RowPtr<StoreOfferConsumableEntriesData>& offer, const std::string& location,
                      std::function<void()> onGranted = {});
    /// Whether an earlier run of the game has left an order for this consumable, which still has to be taken up.
    static bool isLeftFor(ConsumableType type);

    void ask(const OrderAnswer& answer) const;
    void fulfil() const;
};

/// Goods that are nothing but numbers in the publisher's books, such as cash, or supplies for research.
struct GoodsOrder {
    /// `bundle` is what the publisher sells them as.
    std::string id, bundle, details;
    void describe(Fields& fields);

    /// The game waits for the publisher's answer, and tells the player of a refusal.
    static void place(const std::string& bundle, const std::string& details, std::function<void()> onGranted);

    void ask(const OrderAnswer& answer) const;
    /// Nothing is left to do: the goods are in the publisher's books already.
    void fulfil() const {}
};

/// The purchase of a box of prizes (`Gacha`). It is opened at once, and shows what was in it.
struct BoxOrder {
    std::string id, boxId;
    /// What perks or a sale take off the price, in the box's currency.
    int discount = 0;
    void describe(Fields& fields);

    /// A box that is on order already isn't sold once more.
    static void place(const RowPtr<GachaBoxesData>& box, const StorePrice& price,
                      std::function<void(bool isGranted)> onAnswer);

    void ask(const OrderAnswer& answer) const;
    /// Counts the purchase in the profile, since some boxes can be bought only so many times.
    void fulfil() const;
};

}  // namespace game

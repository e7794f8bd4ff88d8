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

/// Supplies that the player buys: they begin to work, or lie in the cupboard, once they are paid.
struct SupplyOrder {
    std::string id, offerId;
    /// Where the player was.
    std::string location;
    /// What departments add to the package, if it comes from the store itself.
    int extra = 0;
    /// The player waits for it, and is shown what has come. After a kill nobody does.
    bool isAwaited = false;
    void describe(Fields& fields);

    /// The game waits meanwhile, and tells of a refusal.
    static void place(const RowPtr<StoreOfferConsumableEntriesData>& offer, const std::string& location,
                      std::function<void()> onGranted = {});
    /// An ended game has left such an order, which still has to be taken up.
    static bool isLeftFor(ConsumableType type);

    void ask(const OrderAnswer& answer) const;
    void fulfil() const;
};

/// Goods that are nothing but numbers in the publisher's books, such as cash, or supplies for research.
struct GoodsOrder {
    /// `bundle` is what the publisher sells them as.
    std::string id, bundle, details;
    void describe(Fields& fields);

    /// The game waits meanwhile, and tells of a refusal.
    static void place(const std::string& bundle, const std::string& details, std::function<void()> onGranted);

    void ask(const OrderAnswer& answer) const;
    /// The player has them already.
    void fulfil() const {}
};

/// A surprise box that the player buys. It is opened at once, and shows what was in it.
struct BoxOrder {
    std::string id, boxId;
    int discount = 0;
    void describe(Fields& fields);

    static bool place(const RowPtr<GachaBoxesData>& box, const StorePrice& price,
                      std::function<void(bool isGranted)> onAnswer = {});

    void ask(const OrderAnswer& answer) const;
    /// Some boxes come only so many times.
    void fulfil() const;
};

}  // namespace game

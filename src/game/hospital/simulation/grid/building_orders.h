#pragma once

#include "game/backend/bridge/game_currency.h"
#include "game/data/types/department_type.h"
#include "game/profile/kept_order.h"

#include <cstdint>
#include <optional>
#include <string>

namespace game {

/// Work that the player pays for: a new department, or the next level of one.
struct BuildingOrder {
    std::string id;
    int roomNumber = 0;
    DepartmentType type{};
    /// What the work leads to: level 1 is a new department.
    int level = 1;
    bool isPerkUpgrade = false;
    /// The bundle that is bought, and how much of its price comes back, in the bundle's currency.
    std::string bundle;
    int discount = 0;
    std::string reason, location, details;
    void describe(Fields& fields);

    /// The order is for a new department or floor, not for a better one.
    bool isNew() const { return level == 1 && !isPerkUpgrade; }

    /// Nothing happens, and the answer is false, when the player can't pay `cost`, the room has an order already, or
    /// this is a new department while another is on order.
    bool place(int cost);
    /// The number of orders that the publisher hasn't answered yet.
    static int underWay();
    static bool isUnderWayFor(int roomNumber);
    /// The new department that is ordered and doesn't stand yet. There is one at most, because the price, the
    /// prerequisites and the free places of the next one depend on it.
    static std::optional<BuildingOrder> newOnOrder();

    void ask(const OrderAnswer& answer) const;
    void fulfil() const;
};

/// A rush: the player pays to have what goes on in a department finished at once.
struct BuildingRush {
    std::string id;
    int roomNumber = 0;
    /// When the construction, the upgrade or the room's cycle had begun, as a file time.
    std::int64_t startTime = 0;
    int price = 0;
    CurrencyTypes currency{};
    std::string location, details;
    void describe(Fields& fields);

    /// Nothing happens, and the answer is false, when the player can't pay or the room is being rushed already.
    bool place() const;

    void ask(const OrderAnswer& answer) const;
    void fulfil() const;
};

/// The cash that the player gets back for a construction or upgrade that is cancelled.
struct BuildingRefund {
    std::string id;
    int roomNumber = 0;
    /// When the work had begun, as a file time.
    std::int64_t startTime = 0;
    int amount = 0;
    /// The item that is taken out of the publisher's books again.
    std::string item;
    std::string location, details;
    void describe(Fields& fields);

    /// Stops the work with `stop`, and pays the refund.
    void place(const std::function<void()>& stop) const;

    void ask(const OrderAnswer& answer) const;
};

}  // namespace game

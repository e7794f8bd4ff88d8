#pragma once

#include "engine/scene/component.h"
#include "game/backend/bridge/game_currency.h"
#include "game/data/types/department_type.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace game {

class DepartmentGridLogic;

/// Work that the player pays for: a new department, or the next level of one.
struct BuildingOrder {
    /// Names the payment, which is booked only once however often it is asked for.
    std::string id;
    int roomNumber = 0;
    DepartmentType type{};
    /// What the work leads to: level 1 is a new department.
    int level = 1;
    bool isPerkUpgrade = false;
    /// What is bought, and what of its price comes back.
    std::string bundle;
    int discount = 0;
    std::string reason, location, details;

    void describe(Fields& fields);
};

/// What goes on in a department, and the player pays to have done at once.
struct BuildingRush {
    std::string id;
    int roomNumber = 0;
    /// When the construction, the upgrade or the room's cycle had begun, as a file time.
    std::int64_t startTime = 0;
    int price = 0;
    CurrencyTypes currency{};
    std::string location, details;

    void describe(Fields& fields);
};

/// Work that the player has called off.
struct BuildingRefund {
    std::string id;
    int roomNumber = 0;
    /// When the work had begun, as a file time.
    std::int64_t startTime = 0;
    int amount = 0;
    /// What goes back to the publisher.
    std::string item;
    std::string location, details;

    void describe(Fields& fields);
};

/// Sees to it that the hospital and the publisher's books agree: what is paid is built or done at once, and what is
/// called off is paid back. The device keeps the orders until both have them, so that a kill in between changes
/// nothing.
class BuildingOrders : public Component {
public:
    /// Takes up what was under way when the game ended.
    void Init(Ref<DepartmentGridLogic> grid);

    /// Nothing happens, and the answer is false, when the player can't pay `cost` or the room has an order already.
    bool place(BuildingOrder order, int cost);
    /// Orders that the publisher hasn't answered yet.
    int underWay() const { return static_cast<int>(_orders.size()); }
    /// Nothing happens, and the answer is false, when the player can't pay or the room is being hurried already.
    bool hurry(BuildingRush rush);
    /// Stops the work, and pays for it.
    void callOff(BuildingRefund refund, const std::function<void()>& stop);

private:
    void ask(const BuildingOrder& order);
    void fulfil(const BuildingOrder& order);
    void refuse(const BuildingOrder& order);
    void ask(const BuildingRush& rush);
    void finish(const BuildingRush& rush);
    void pay(const BuildingRefund& refund);
    void save() const;

    Ref<DepartmentGridLogic> _grid;
    std::vector<BuildingOrder> _orders;
    std::vector<BuildingRush> _rushes;
    std::vector<BuildingRefund> _refunds;
};

}  // namespace game

#pragma once

#include "game/data/types/consumable_type.h"
#include "game/profile/kept_order.h"
#include "game/profile/records/records.h"

namespace game {

struct ProfileStaffData;

/// Food or drink (an energy `Consumable`) for somebody of the staff, which gives energy once the publisher has booked
/// it.
struct MealOrder {
    std::string id, staffType;
    ConsumableType tier{};
    void describe(Fields& fields);

    /// Nothing happens, and the answer is false, while this member still waits for a meal.
    static bool place(const RecordPtr<ProfileStaffData>& staff, ConsumableType tier, std::function<void()> onEaten);

    void ask(const OrderAnswer& answer) const;
    void fulfil() const;
};

}  // namespace game

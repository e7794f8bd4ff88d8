#pragma once

#include "game/data/types/consumable_type.h"
#include "game/profile/records.h"

#include <functional>
#include <string>

namespace engine {
class Fields;
}

namespace game {

struct ProfileStaffData;

/// Something to eat for somebody of the staff. It gives energy once the publisher has booked it, also when the game is
/// killed in between.
class MealOrder {
public:
    static bool isUnderWay();
    /// Nothing happens, and the answer is false, while somebody still waits for a meal.
    static bool place(const RecordPtr<ProfileStaffData>& staff, ConsumableType tier, std::function<void()> onEaten);
    /// Asks again for what was under way when the game ended.
    static void takeUp();

    void describe(Fields& fields);

private:
    void ask(const std::function<void()>& onEaten) const;
    void serve() const;

    std::string id, staffType;
    ConsumableType tier{};
};

}  // namespace game

#pragma once

#include "game/profile/kept_order.h"

#include <string>

namespace game {

struct DisasterStatus;

/// The purchase of another try at a lost town rescue (`Disaster`), which begins once it is paid.
struct DisasterReplayOrder {
    std::string id, disasterId;
    /// In gems.
    int cost = 0;
    void describe(Fields& fields);

    /// How many gems the player has too few.
    static int missingFor(int cost);
    /// Nothing happens, and the answer is false, when the rescue can't begin or an order is on its way already.
    static bool place(const DisasterStatus& disaster, int cost);

    void ask(const OrderAnswer& answer) const;
    void fulfil() const;
};

}  // namespace game

#pragma once

#include "game/profile/kept_order.h"

#include <string>

namespace game {

struct DisasterStatus;

/// Another try at a disaster that was lost, which begins once it is paid.
struct DisasterReplayOrder {
    std::string id, disasterId;
    int cost = 0;
    void describe(Fields& fields);

    static bool canPay(int cost);
    /// Nothing happens, and the answer is false, when it can't begin or one is on its way already.
    static bool place(const DisasterStatus& disaster, int cost);

    void ask(const OrderAnswer& answer) const;
    void fulfil() const;
};

}  // namespace game

#pragma once

#include "game/backend/sdk/tarvo_records.h"

namespace game {

/// The gifts that came with push notifications. Each stays due until the publisher has booked it, also over restarts.
class PushRewards {
public:
    static void keep(const NotificationRewardData& reward);
    /// Asks for every gift that is still due. A gift that was asked for before is booked only once.
    static void payOut();
};

}  // namespace game

#pragma once

#include "engine/base/date_time.h"
#include "engine/base/json.h"
#include "game/core/game.h"

#include <string>

namespace game {

/// A message that the game has asked the push service for.
struct ScheduledNotification {
    /// What the service was sent.
    Json content;
    /// The delay, in seconds from `TimePushed`.
    int schedule = 0;
    int recipients = 0;
    /// Empty until the service has answered.
    std::string Id;
    /// Both go by the device's clock.
    DateTime TimePushed, ExpectedDeliveryTime;
    /// The cap that the message counts for; empty for none.
    std::string FrequencyName;
    bool IsScheduled = false;
    bool Cancelled = false;

    Json toJson() const;
    /// Throws for a text that is no such record.
    static ScheduledNotification fromJson(const Json& json);
};

}  // namespace game

#pragma once

#include "engine/base/enums.h"
#include "engine/base/json.h"

namespace platform {

/// Without a server the device's own books go on; with "Refuses" they take no change either.
NAMED_ENUM(ServerMood, Answers, Fails, Silent, Refuses)

/// The publisher's server, played by the game itself. It goes on when the game ends, and does as it is told.
struct PublisherServer {
    static inline ServerMood mood = ServerMood::Answers;
    /// Off, it is a publisher of the plainest kind: no answer says which request it belongs to, and the opening of a
    /// box takes no transaction.
    static inline bool numbersRequests = true;
    /// How long its answers take.
    static inline double seconds = 0;
    /// Laid over the configuration that it sends, by the rules of a JSON merge patch; null leaves none of it.
    static inline engine::Json configurationPatch = engine::Json::object();
};

}  // namespace platform

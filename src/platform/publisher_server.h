#pragma once

#include "engine/base/enums.h"
#include "engine/base/json.h"

namespace platform {

/// How the server behaves. With "Fails" and "Silent" the device's books go on; with "Refuses" they take no change.
NAMED_ENUM(ServerMood, Answers, Fails, Silent, Refuses)

/// How the stand-in for the publisher's server behaves, as the driver and the tests set it. It outlasts a `Publisher`.
struct PublisherServer {
    static inline ServerMood mood = ServerMood::Answers;
    /// Off, it is a publisher of the plainest kind: no answer says which request it belongs to, and the opening of a
    /// box takes no transaction.
    static inline bool numbersRequests = true;
    /// How many real seconds its answers take.
    static inline double seconds = 0;
    /// Laid over the configuration that it sends, by the rules of a JSON merge patch; null leaves none of it.
    static inline engine::Json configurationPatch = engine::Json::object();
};

}  // namespace platform

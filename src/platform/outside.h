#pragma once

#include "engine/base/hold.h"
#include "engine/net/http.h"

#include <filesystem>

namespace platform {

/// The world of the services outside, as far as all of them share it.
struct Outside {
    /// Where they keep what doesn't belong to one device, such as accounts. Empty stands for this device's own data.
    static inline std::filesystem::path folder;

    /// Held while one of them shows something of its own, over which the player may take any time.
    static inline engine::Held sheet;

    static bool isReachable() {
        using engine::Http;
        return !Http::exists() || Http::get().reachability != engine::NetworkReachability::NotReachable;
    }
};

}  // namespace platform

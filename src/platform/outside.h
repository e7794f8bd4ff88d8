#pragma once

#include "engine/base/hold.h"
#include "engine/net/http.h"

#include <filesystem>

namespace platform {

/// What the stand-ins for outside services, such as publisher, app store and social network, have in common.
struct Outside {
    /// Where they keep what doesn't belong to one device, such as accounts. Empty stands for this device's own data.
    static inline std::filesystem::path folder;

    /// Held while a service shows a dialog of its own, over which the player may take any time.
    static inline engine::Held sheet;

    static bool isReachable() {
        using engine::Http;
        return !Http::exists() || Http::get().reachability != engine::NetworkReachability::NotReachable;
    }
};

}  // namespace platform

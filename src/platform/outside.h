#pragma once

#include "engine/net/http.h"

#include <filesystem>

namespace platform {

/// The world of the services outside, as far as all of them share it.
struct Outside {
    /// Where they keep what doesn't belong to one device, such as accounts. Empty stands for this device's own data.
    static inline std::filesystem::path folder;

    static bool isReachable() {
        using engine::Http;
        return !Http::exists() || Http::get().reachability != engine::NetworkReachability::NotReachable;
    }
};

}  // namespace platform

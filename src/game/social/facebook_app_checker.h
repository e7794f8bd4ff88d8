#pragma once

#include "platform/device.h"

#include <string>

namespace game {

/// Whether the social network's (`Facebook`) own app is on the device; pages open there then, and else in the browser.
struct FacebookAppChecker {
    static bool IsAppInstalledANDROID(const std::string& bundleID) {
        return platform::installedApps.contains(bundleID);
    }
};

}  // namespace game

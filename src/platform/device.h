#pragma once

#include <set>
#include <string>

namespace platform {

/// The maker of this device, a space, and the code of its model.
std::string deviceModel();

/// The package names of other apps that the game may ask for. A computer has none of them.
inline std::set<std::string> installedApps;

}  // namespace platform

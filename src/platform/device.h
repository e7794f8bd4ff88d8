#pragma once

#include <string>

namespace platform {

/// The maker of this device, a space, and the code of its model.
std::string deviceModel();

}  // namespace platform

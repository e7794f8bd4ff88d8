#pragma once

#include "engine/base/random.h"

#include <fmt/format.h>

#include <string>

namespace platform {

/// A random id of 16 hexadecimal digits, for what only one service has to recognise.
inline std::string newNumber() {
    auto& random = engine::Random::ofThisThread();
    return fmt::format("{:08x}{:08x}", random.between(0, 0x7fffffff), random.between(0, 0x7fffffff));
}

}  // namespace platform

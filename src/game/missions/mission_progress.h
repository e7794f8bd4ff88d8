#pragma once

#include "engine/text/culture.h"

#include <fmt/format.h>

#include <algorithm>
#include <string>

namespace game {

/// How far a mission of any kind is, such as "3/5".
inline std::string missionProgress(int progress, int amount) {
    // The level of a room that isn't there counts as -1.
    return fmt::format("{}/{}", engine::formatAmount(std::max(0, progress)), engine::formatAmount(amount));
}

}  // namespace game

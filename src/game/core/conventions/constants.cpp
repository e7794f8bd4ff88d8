/*
 * Converts plain values and keeps no state: 2.5 rounds to 3, -2.5 to -3, and the bytes 10 and 255
 * become "0aff".
 */
#include "game/core/conventions/constants.h"

#include "engine/base/numbers.h"
#include "game/core/game.h"

#include <fmt/format.h>

#include <cmath>

namespace game {

int Constants::RoundToClosestInt(float value) { return saturated<int>(std::round(value)); }

std::string Constants::ByteArrayToString(std::span<const unsigned char> bytes) {
    return fmt::format("{:02x}", fmt::join(bytes, ""));
}

}  // namespace game

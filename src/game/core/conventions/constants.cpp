#include "game/core/conventions/constants.h"

#include "engine/base/numbers.h"
#include "game/core/game.h"

#include <cmath>

namespace game {

int Constants::RoundToClosestInt(float value) { return saturated<int>(std::round(value)); }

}  // namespace game

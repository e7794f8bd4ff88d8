#pragma once

#include "engine/scene/routine.h"
#include "game/core/game.h"

namespace game {

/// The player is in a full scene with nothing over it and nothing on its way: whatever comes unasked waits for that.
bool isScreenFree();
inline Wait untilScreenIsFree() { return until(isScreenFree); }

}  // namespace game

#pragma once

#include "engine/scene/routine.h"
#include "game/core/game.h"

namespace game {

/// Until nothing covers this place of the hospital. Much is finished while the player is away, or looks elsewhere, and
/// is celebrated when they come to see it.
Routine untilInSight(Ref<SceneObject> place);

}  // namespace game

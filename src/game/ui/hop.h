#pragma once

#include "engine/scene/scene_object.h"
#include "game/core/game.h"

namespace game {

/// Has an object of usual size grow twice for a moment, to catch the player's eye.
void hop(SceneObject& object);

}  // namespace game

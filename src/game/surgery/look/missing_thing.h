#pragma once

#include "engine/scene/scene_object.h"
#include "game/core/game.h"

namespace game {

/// Marks the place where a thing stands now, so that the player sees later where it belongs. The mark is off at first.
SceneObject& markPlaceOf(SceneObject& thing);
/// The same by a flat shape of its outline, as for a patch, where a copy would show through as a second thing.
SceneObject& markOutlineOf(SceneObject& thing);
/// Blinks, as the thing was laid elsewhere.
Routine pointOut(Ref<SceneObject> mark);

}  // namespace game

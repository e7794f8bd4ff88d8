#pragma once

#include "engine/scene/scene_object.h"
#include "game/core/game.h"

#include <string>

namespace game {

class RuntimeEventPlayerProgress;

/// Puts a copy of a template on a bar wherever a festival's next gift is, in place of those that are there.
void DistributeSeparatorsUsingRewardsData(SceneObject& bar, const std::string& markTemplate,
                                          const RuntimeEventPlayerProgress& progress);

}  // namespace game

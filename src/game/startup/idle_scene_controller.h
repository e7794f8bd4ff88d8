#pragma once

#include "game/core/scenes/scene_controller.h"

namespace game {

/// The empty scene in which the game waits while it restarts.
class IdleSceneController : public SceneController {};

}  // namespace game

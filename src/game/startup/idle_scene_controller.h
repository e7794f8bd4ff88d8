#pragma once

#include "game/core/scenes/scene_controller.h"

namespace game {

/// The empty scene in which the game waits while it restarts. Nothing lies below it: the back key closes messages only.
class IdleSceneController : public SceneController {
public:
    void frameStep() override;
};

}  // namespace game

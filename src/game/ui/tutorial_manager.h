#pragma once

#include "game/core/game.h"
#include "game/data/types/guidance_types.h"

namespace game {

/// Shows the pictures that explain a new screen. There are none yet.
class TutorialManager {
public:
    /// Offers a screen's pictures once. Whether they show now.
    static bool RequestTutorialOnScreenLoad(TutorialId /*screen*/) { return false; }
    /// The player may look at them again.
    static bool EnableDisplayTutorial() { return false; }
};

}  // namespace game

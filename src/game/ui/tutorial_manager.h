#pragma once

#include "game/core/game.h"
#include "game/ui/guidance_types.h"

namespace game {

/// Explains a screen in pictures when the player first comes there. There are no pictures yet.
struct TutorialManager {
    /// Whether it shows now.
    static bool RequestTutorialOnScreenLoad(TutorialId /*id*/) { return false; }
    static bool EnableDisplayTutorial() { return false; }
};

}  // namespace game

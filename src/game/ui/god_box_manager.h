#pragma once

#include "game/core/game.h"
#include "game/data/types/guidance_types.h"

#include <functional>

namespace game {

/// Shows the bubbles in which the guide explains a button. There are none yet.
class GodBoxManager {
public:
    /// The one that shows now.
    static GodBoxID CurrentGodBoxID() { return GodBoxID::None; }
    static bool CanExecuteGodBox(GodBoxID /*id*/) { return false; }
    /// Whether it shows now.
    static bool RequestGodBoxDisplay(GodBoxID /*id*/, std::function<void()> /*onCloseAction*/ = {}) { return false; }
};

}  // namespace game

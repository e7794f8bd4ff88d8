#pragma once

#include "engine/scene/routine.h"
#include "game/core/game.h"

#include <functional>

namespace game {

/// Takes the darkness over a screen from one value to another in `fadeTime` seconds, slower towards the end. It waits
/// while the game is paused.
Routine fadeScreen(float from, float to, float fadeTime, std::function<void(float alpha)> setBlackOutAlpha,
                   std::function<bool()> isPaused);

}  // namespace game

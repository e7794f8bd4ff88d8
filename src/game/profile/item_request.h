#pragma once

#include "game/core/game.h"

#include <functional>
#include <string>

namespace game {

/// Asks the publisher for one item for the player. `onReceived` runs as soon as it is in the books; never for an item
/// that the publisher doesn't know.
void requestItem(const std::string& name, const std::string& reason, const std::string& location,
                 const std::string& reasonDetails, std::function<void()> onReceived);

/// Asks only for as many as the player's books lack: what was booked before the game could save it isn't given again.
/// `onHeld` runs when the player has them all, at once if nothing is missing.
void requestMissingItems(const std::string& name, int wanted, const std::string& reason, const std::string& location,
                         const std::string& reasonDetails, std::function<void()> onHeld);

}  // namespace game

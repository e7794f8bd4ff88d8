#pragma once

#include "game/core/game.h"

#include <functional>
#include <string>

namespace game {

/// Asks the publisher for one item for the player. `onReceived` runs as soon as it is in the books; never for an item
/// that the publisher doesn't know.
void requestItem(const std::string& name, const std::string& reason, const std::string& location,
                 const std::string& reasonDetails, std::function<void()> onReceived);

}  // namespace game

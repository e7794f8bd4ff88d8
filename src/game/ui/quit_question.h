#pragma once

#include "engine/scene/fields.h"
#include "game/core/game.h"

#include <string>

namespace game {

/// Asks whether the player wants to leave the game, with these texts.
struct QuitQuestion {
    std::string title, secondaryTitle, description, confirm, deny;

    void show() const;

    DESCRIBE(title, secondaryTitle, description, confirm, deny)
};

}  // namespace game

#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// The sound that a button makes.
class ClickSound : public Component {
public:
    virtual void PlaySFX() = 0;
};

}  // namespace game

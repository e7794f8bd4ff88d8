#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// Lets its button glow to draw the player's eye. It doesn't yet.
class ButtonHighlightController : public Component {
public:
    void RequestHighlightNoStep() {}
    void DisableHighlightNoStep() {}
};

/// Has the guide explain its button. There are no such bubbles yet.
class ButtonGodBoxController : public Component {
public:
    bool HasActiveGodBox() const { return false; }
    void RequestGodBoxDisplay() {}
};

}  // namespace game

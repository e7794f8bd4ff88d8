#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// Has the guide explain its button. There are no such bubbles yet.
class ButtonGodBoxController : public Component {
public:
    bool HasActiveGodBox() const { return false; }
    void RequestGodBoxDisplay() {}
};

}  // namespace game

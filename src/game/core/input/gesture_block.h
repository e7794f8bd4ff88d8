#pragma once

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// Keeps fingers from moving the hospital behind what lies over every screen, such as the publisher's news.
class GestureBlock : public Component {
public:
    void frameStep() override;

private:
    Hold _block;
};

}  // namespace game

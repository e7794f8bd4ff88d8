#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// Tells the player when the publisher refuses something.
class MismatchHandler : public Component {
public:
    void created() override;
};

}  // namespace game

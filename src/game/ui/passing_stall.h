#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace engine {
class Button;
}

namespace game {

/// Has a stall that nobody has asked for make way for a player who is busy. A finger that goes down just as it comes
/// still reaches the hospital: then the stall goes again, so that it doesn't hide what the finger has begun.
class PassingStall : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

private:
    bool isFingerOnHospital() const;

    /// Closes the stall. It lies over the hospital from a moment after the opening.
    Ref<Button> _beside;
    bool _isInTheWay = false;
};

}  // namespace game

#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace engine {
class Button;
}

namespace game {

/// Has a stall that nobody has asked for make way for a player who is busy. As long as a finger beside it still reaches
/// the hospital, the stall goes at once, so that it doesn't hide what the finger has begun.
class PassingStall : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

private:
    bool isFingerOnHospital() const;

    /// Closes the stall, and lies over the hospital once it is active.
    Ref<Button> _beside;
};

}  // namespace game

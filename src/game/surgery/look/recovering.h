#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// A part of the patient that breathes deeper with each step of its op-block, until it has its full size.
class Recovering : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

private:
    /// Its size at first, and the steps that it takes.
    float from_ = 0.8f;
    int steps_ = 8;
    float size_ = 0;
};

}  // namespace game

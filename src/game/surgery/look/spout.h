#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// Water that shoots out of a leak: each stitch beside it makes it lower, and after so many `stitches` it is gone.
class Spout : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

private:
    int stitches_ = 3;
    float height_ = 1;
};

}  // namespace game

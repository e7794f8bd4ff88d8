#pragma once

#include "engine/ui/container.h"
#include "game/core/game.h"

namespace game {

/// Lines up the bubbles of a room: the first one fills the object's own place in the room's corner, and the others
/// follow down the wall, or leftwards along the ceiling.
class CornerLine : public Container {
public:
    void describe(Fields& fields) override;
    void arrange(glm::vec2 size) override;

    void setAlongCeiling(bool isAlongCeiling);

private:
    float spacing_ = 0;
    bool isAlongCeiling_ = false;
};

}  // namespace game

#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <glm/vec2.hpp>

#include <functional>

namespace game {

class Fur;

/// The plaster that ends the work on a wound. Its object stands in the skin's space, which looks along z, and is off
/// until `land`.
class Plaster : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// Drops onto the skin after some seconds, and presses the fur there down. `onCovered` runs once nobody sees any
    /// more what is below.
    void land(float delay, Ref<Fur> fur, std::function<void()> onCovered);

private:
    void cover();

    /// Half of what it covers, its middle, and how it lies there, in degrees.
    glm::vec2 half_{0.5f, 0.165f};
    float middle_ = 0, turn_ = 6;

    float time_ = 0;
    bool hasCovered_ = false;
    Ref<Fur> fur_;
    std::function<void()> onCovered_;
};

}  // namespace game

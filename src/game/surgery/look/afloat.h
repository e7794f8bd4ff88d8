#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <glm/vec3.hpp>

namespace game {

/// Lies on a fluid, its parent, and drifts to where that ends while it is drained.
///
///     "Afloat": {"to": [0.04, 0, -0.06], "depth": 0.43}
///
/// `depth` is how far the fluid sinks; after the part `arrives` of that it is there. What can't lie on dry ground
/// shrinks away from the part `shrinksFrom` on.
class Afloat : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void frameStep() override;

private:
    glm::vec3 to_{0}, from_{0};
    float depth_ = 1, arrives_ = 0.55f, shrinksFrom_ = 1, surface_ = 0;
};

}  // namespace game

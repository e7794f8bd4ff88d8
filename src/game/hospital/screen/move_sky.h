#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <glm/vec2.hpp>

namespace engine {
class MeshRenderer;
}

namespace game {

/// Lets the sky drift by.
class MoveSky : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

private:
    Ref<MeshRenderer> meshRenderer;
    /// In widths of the picture per second; below 0 the sky drifts the other way.
    float speed = 0.1f;
    glm::vec2 _offset{0};
};

}  // namespace game

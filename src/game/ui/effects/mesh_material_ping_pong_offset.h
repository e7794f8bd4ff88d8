#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <glm/vec2.hpp>

namespace engine {
class MeshRenderer;
}

namespace game {

/// Lets a surface's picture jump to and fro, at random times. All surfaces that share the material jump along.
class MeshMaterialPingPongOffset : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

private:
    Ref<MeshRenderer> _meshRenderer;
    glm::vec2 _offsetDiff{0};
    /// The shortest and the longest wait between two jumps, in seconds.
    glm::vec2 _timeToWaitBetweenOffsets{1, 1};
    float _elapsedTime = 0, _nextChangeTime = 0;
    float direction = 1;
    glm::vec2 _offset{0};
};

}  // namespace game

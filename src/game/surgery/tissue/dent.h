#pragma once

#include "engine/scene/fields.h"
#include "game/core/game.h"

#include <glm/vec3.hpp>

#include <vector>

namespace game {

/// How something soft gives way under a finger.
class Dent {
public:
    /// Files write its members beside those of what is dented.
    void describe(Fields& fields);

    void begin(std::size_t vertices) { _depths.assign(vertices, 0.f); }
    /// Counts for one frame: only a finger that stays makes the dent deeper.
    void press(const glm::vec3& point);
    /// Moves the vertices of a mesh along `way`; with a smaller `share`, it gives way less.
    void shape(std::vector<glm::vec3>& vertices, const std::vector<glm::vec3>& atRest, const glm::vec3& way, float dt,
               float share = 1);

private:
    float wantedAt(const glm::vec3& place) const;

    float downDepressionVelocity = 0.1f, upDepressionVelocity = 0.1f;
    /// Half of the dent's depth in its middle, in the mesh's own units.
    float depressionDepth = 0.1f;
    float depressionRadious = 0.1f;

    std::vector<float> _depths;
    bool _isPressed = false;
    glm::vec3 _point{0};
};

}  // namespace game

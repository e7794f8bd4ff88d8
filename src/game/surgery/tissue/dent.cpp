/*
 * Presses a bell-shaped dent into vertices and lets it rise again. `begin` must first make a depth
 * for each vertex; then, in each frame with a finger, `press` comes before `shape`, which forgets
 * the finger at its end.
 */
#include "game/surgery/tissue/dent.h"

#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace game {

void Dent::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(downDepressionVelocity, upDepressionVelocity, depressionDepth, depressionRadious));
}

void Dent::press(const glm::vec3& point) {
    _point = point;
    _isPressed = true;
}

void Dent::shape(std::vector<glm::vec3>& vertices, const std::vector<glm::vec3>& atRest, const glm::vec3& way, float dt,
                 float share) {
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        float& depth = _depths[i];
        const float wanted = share * wantedAt(atRest[i]);
        depth = wanted > depth ? std::min(wanted, depth + downDepressionVelocity * dt)
                               : std::max(wanted, depth - upDepressionVelocity * dt);
        // Added to what the list holds, so the caller must pass vertices without the last frame's
        // dent.
        vertices[i] += way * depth;
    }
    _isPressed = false;
}

float Dent::wantedAt(const glm::vec3& place) const {
    if (!_isPressed) return 0;
    const float distance = glm::distance(_point, place);
    if (distance > depressionRadious) return 0;
    // With a `depressionDepth` of 0.1 this is 0.2 in the middle, 0.1 at half the radius and 0 at
    // its rim.
    return depressionDepth * (1 + std::cos(glm::pi<float>() * distance / depressionRadious));
}

}  // namespace game

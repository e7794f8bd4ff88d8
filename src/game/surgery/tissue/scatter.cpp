/*
 * Shifts a piece by a random distance in a random direction, then turns it about its three axes.
 * It starts from where the piece is, so a second call adds to the first.
 */
#include "game/surgery/tissue/scatter.h"

#include "engine/base/random.h"
#include "engine/scene/fields.h"

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

namespace game {
namespace {

constexpr float noDirection = 1e-5f;

float draw(float range) { return Random::ofThisThread().between(-range, range); }

glm::quat randomTurn(float range, const glm::vec3& axis) { return glm::angleAxis(glm::radians(draw(range)), axis); }

}  // namespace

void Scatter::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(minDistanceRandomScatter, maxDistanceRandomScatter, xRotationRange, yRotationRange,
                                    zRotationRange));
}

void Scatter::move(SceneObject& piece) const {
    const float distance = Random::ofThisThread().between(minDistanceRandomScatter, maxDistanceRandomScatter);
    const float x = draw(1), y = draw(1), z = draw(1);
    const glm::vec3 direction(x, y, z);
    // Dividing by the length makes the piece move by exactly `distance`, however long the drawn
    // vector is. One too short to point anywhere leaves the piece in its place, though it is still
    // turned.
    if (const float length = glm::length(direction); length >= noDirection)
        piece.setPosition(piece.position() + direction * (distance / length));
    const glm::quat roll = randomTurn(zRotationRange, {0, 0, 1}), pitch = randomTurn(xRotationRange, {1, 0, 0}),
                    yaw = randomTurn(yRotationRange, {0, 1, 0});
    piece.setRotation(piece.rotation() * roll * pitch * yaw);
}

}  // namespace game

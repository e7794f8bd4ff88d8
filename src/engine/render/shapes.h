#pragma once

#include <glm/vec3.hpp>

#include <memory>

namespace engine {

class Mesh;

/// Ready shapes. The first three are of size 1, around the origin; scale them.
namespace shapes {

const std::shared_ptr<Mesh>& box();
/// Faces up.
const std::shared_ptr<Mesh>& plane();
const std::shared_ptr<Mesh>& cylinder();
/// A box with round edges. Scaling would distort them, so each is made for its size.
std::shared_ptr<Mesh> roundedBox(const glm::vec3& size, float radius);
/// A room of a doll's house, open to the front, standing on the origin. Submesh 0 is its walls, 1 the floor and 2 the
/// ceiling. Its vertex colours darken the corners, as in a real room. The floor rises to the back by `floorRise`, as on
/// a stage, so that it is seen from below too.
std::shared_ptr<Mesh> room(const glm::vec3& size, float floorRise = 0);
/// A plate with an opening to look through, whose edge and corners are round.
std::shared_ptr<Mesh> frame(const glm::vec3& size, float border, float radius);

}  // namespace shapes
}  // namespace engine

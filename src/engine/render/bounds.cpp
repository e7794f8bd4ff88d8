/*
 * Works out what of a solid can be left undrawn: a sphere stands in for it against the six planes
 * of the view, and its inner sides are judged by its transform.
 */
#include "engine/render/bounds.h"

#include "engine/render/mesh.h"

#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

Sphere boundingSphere(const RenderList::Solid& solid) {
    const Mesh::Bounds& bounds = solid.mesh->bounds();
    const glm::mat3 turn(solid.toWorld);
    const glm::vec3 half = bounds.size() / 2.f;
    // The corners of the box, folded: its longest diagonal bounds it whatever the turn.
    const float radius =
        std::sqrt(glm::dot(turn[0], turn[0]) * half.x * half.x + glm::dot(turn[1], turn[1]) * half.y * half.y +
                  glm::dot(turn[2], turn[2]) * half.z * half.z);
    return {glm::vec3(solid.toWorld * glm::vec4(bounds.center(), 1)), radius};
}

Frustum::Frustum(const glm::mat4& worldToClip) {
    const glm::mat4 rows = glm::transpose(worldToClip);
    // A point is in view while -w <= x <= w in clip space, which gives the planes w + x >= 0 and w
    // - x >= 0; y and z go the same way.
    for (int axis = 0; axis < 3; ++axis) {
        planes_[2 * axis] = rows[3] + rows[axis];
        planes_[2 * axis + 1] = rows[3] - rows[axis];
    }
    // Unit normals make the dot product a distance in world units, which `touches` compares with
    // the radius.
    for (glm::vec4& plane : planes_) plane /= glm::length(glm::vec3(plane));
}

bool Frustum::touches(const Sphere& sphere) const {
    return std::ranges::all_of(planes_, [&](const glm::vec4& plane) {
        return glm::dot(plane, glm::vec4(sphere.center, 1)) >= -sphere.radius;
    });
}

bool showsOneSide(const RenderList::Solid& solid) {
    return solid.mesh->isClosed && glm::determinant(glm::mat3(solid.toWorld)) > 0;
}

}  // namespace engine

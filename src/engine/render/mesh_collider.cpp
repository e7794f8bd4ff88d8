/*
 * Lets world rays hit a mesh by way of a ray tree and a scale. The tree comes from the fields,
 * from setMesh() or, if there is none at creation, from the MeshRenderer beside it. Colliders are
 * listed in all() between enabled() and disabled(), and hit() carries the ray into the mesh's
 * space and the normal back.
 */
#include "engine/render/mesh_collider.h"

#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"

#include <glm/gtc/matrix_transform.hpp>

namespace engine {
namespace {

const Registered<MeshCollider> registered;

std::vector<MeshCollider*>& runningColliders() {
    static std::vector<MeshCollider*> colliders;
    return colliders;
}

}  // namespace

const std::vector<MeshCollider*>& MeshCollider::all() { return runningColliders(); }

void MeshCollider::describe(Fields& fields) {
    fields("mesh", shape_);
    fields.check([this] {
        if (!shape_.tree && !object().component<MeshRenderer>())
            throw ContentError("a MeshCollider needs a mesh, or a MeshRenderer beside it");
    });
}

void MeshCollider::created() {
    if (!shape_.tree) fitToRenderer();
}

void MeshCollider::enabled() { runningColliders().push_back(this); }
void MeshCollider::disabled() { std::erase(runningColliders(), this); }

void MeshCollider::setMesh(const Mesh* mesh) { shape_ = {mesh ? mesh->triangleTree() : nullptr}; }

void MeshCollider::fitToRenderer() {
    // The order counts: sharedMesh() may first build the shape and set its scale, which
    // meshScale() then reads. Braces evaluate from left to right.
    if (auto* renderer = object().component<MeshRenderer>())
        shape_ = {renderer->sharedMesh()->triangleTree(), renderer->meshScale()};
}

std::optional<TriangleTree::Hit> MeshCollider::hit(const Ray& ray, float reach) const {
    if (!shape_.tree) return {};
    const glm::mat4 toWorld = glm::scale(object().toWorld(), shape_.scale);
    // A matrix that flattens the mesh has no inverse, so such an object is not hit.
    if (glm::determinant(glm::mat3(toWorld)) == 0) return {};
    const glm::mat4 toLocal = glm::inverse(toWorld);
    // The direction keeps its length in the world, and with it all distances.
    auto found = shape_.tree->nearest(
        {glm::vec3(toLocal * glm::vec4(ray.origin, 1)), glm::vec3(toLocal * glm::vec4(ray.direction, 0))}, reach);
    // The transposed inverse keeps the normal at right angles to the surface even when the scale
    // is uneven.
    if (found) found->normal = glm::normalize(glm::transpose(glm::mat3(toLocal)) * found->normal);
    return found;
}

}  // namespace engine

/*
 * Finds how far a ray gets: lengthOfSight goes through the triangles of solids that a camera
 * shows, while castRay asks the colliders. Both carry the nearest distance found so far from one
 * candidate to the next. Distances are in units of the world as long as the ray's direction has
 * length 1.
 */
#include "engine/render/raycast.h"

#include "engine/render/bounds.h"
#include "engine/render/camera.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/render/mesh_collider.h"

#include <glm/gtx/intersect.hpp>

namespace engine {
namespace {

bool meets(const Ray& sight, const Sphere& sphere) {
    const glm::vec3 way = sphere.center - sight.origin;
    // The nearest point of the ray is never behind its origin, so a sphere back there counts only
    // when the origin lies inside it.
    const float along = std::max(0.f, glm::dot(way, sight.direction));
    return glm::distance(sight.at(along), sphere.center) <= sphere.radius;
}

float distanceTo(const RenderList::Solid& solid, const Ray& sight) {
    const glm::mat4 toLocal = glm::inverse(solid.toWorld);
    // The direction keeps its changed length on purpose, so that distances stay those of the
    // world: in a solid scaled by 2, a surface 10 away is 5 away locally, but the direction is 0.5
    // long, which gives 10 again.
    const glm::vec3 origin(toLocal * glm::vec4(sight.origin, 1)), direction(toLocal * glm::vec4(sight.direction, 0));
    const std::vector<glm::vec3>& vertices = solid.mesh->vertices();
    const std::vector<std::uint32_t>& corners = solid.mesh->triangles(solid.submesh);
    const bool isOneSided = showsOneSide(solid);
    float nearest = endlessSight;
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
        const glm::vec3 &a = vertices[corners[i]], &b = vertices[corners[i + 1]], &c = vertices[corners[i + 2]];
        if (isOneSided && glm::dot(glm::cross(b - a, c - a), direction) >= 0) continue;
        glm::vec2 place;
        float distance = 0;
        if (glm::intersectRayTriangle(origin, direction, a, b, c, place, distance) && distance > 0)
            nearest = std::min(nearest, distance);
    }
    return nearest;
}

}  // namespace

float lengthOfSight(const Ray& sight, const Camera& camera) {
    RenderList shown;
    Visual::showAll(shown);
    const CameraView view = camera.view();
    float nearest = endlessSight;
    // The cheap tests come first, as distanceTo visits every triangle.
    for (const RenderList::Solid& solid : shown.solids)
        if (view.sees(solid.layer) && !solid.material->isTransparent && meets(sight, boundingSphere(solid)))
            nearest = std::min(nearest, distanceTo(solid, sight));
    return nearest;
}

std::optional<RayHit> castRay(const Ray& ray, float reach, LayerMask layers) {
    std::optional<RayHit> nearest;
    for (MeshCollider* collider : MeshCollider::all()) {
        SceneObject& object = collider->object();
        if ((layers & onlyLayer(object.layer)) == 0) continue;
        const auto hit = collider->hit(ray, reach);
        // Later colliders are asked only up to the nearest hit so far, and at equal distance the
        // earlier one stays. A first hit exactly at the caller's reach still counts.
        if (!hit || (nearest && hit->distance == reach)) continue;
        reach = hit->distance;
        nearest = {&object, collider, ray.at(reach), hit->normal, reach, hit->triangle, hit->uv};
    }
    return nearest;
}

}  // namespace engine

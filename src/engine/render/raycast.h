#pragma once

#include "engine/base/ray.h"

#include <glm/vec2.hpp>

#include <limits>
#include <optional>

namespace engine {

class Camera;
class MeshCollider;
class SceneObject;

/// `lengthOfSight` is how far one sees along a line before something solid that the camera shows is in the way;
/// `endlessSight` when nothing is.
inline constexpr float endlessSight = std::numeric_limits<float>::infinity();
float lengthOfSight(const Ray& sight, const Camera& camera);

/// Where a ray meets an object that has a MeshCollider.
struct RayHit {
    SceneObject* object;
    MeshCollider* collider;
    glm::vec3 point;
    /// Of length 1, out of the side that was hit.
    glm::vec3 normal;
    float distance;
    /// Counted over the collider's whole mesh, one submesh after the other.
    int triangle;
    /// Where the point lies in the mesh's texture.
    glm::vec2 uv;
};

/// A set of render layers, one bit for each: `allLayers & ~onlyLayer(trayLayer)`.
using LayerMask = unsigned;
inline constexpr LayerMask allLayers = ~0u;
constexpr LayerMask onlyLayer(int layer) { return 1u << layer; }

/// The nearest hit on the colliders that run now, where their objects stand now.
std::optional<RayHit> castRay(const Ray& ray, float reach = endlessSight, LayerMask layers = allLayers);

}  // namespace engine

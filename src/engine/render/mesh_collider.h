#pragma once

#include "engine/render/mesh_field.h"
#include "engine/render/triangle_tree.h"
#include "engine/scene/component.h"

#include <vector>

namespace engine {

struct ColliderShape {
    std::shared_ptr<const TriangleTree> tree;
    /// Stretches a ready shape, whose tree all objects share.
    glm::vec3 scale{1};
};

/// Scene files name a mesh by its content file.
template <>
struct FieldCodec<ColliderShape> {
    static void read(const Json& json, ColliderShape& value, FieldContext&) {
        value = {contentMesh(json.get<std::string>())->triangleTree()};
    }
    static void copy(const ColliderShape& from, ColliderShape& to, const Copies&) { to = from; }
};

/// Lets rays hit an object while it runs.
///
///     "MeshRenderer": {"shape": "Box", "size": [1, 2, 1]}, "MeshCollider": {}
///     "MeshRenderer": {"mesh": "meshes/belly.mesh:open"}, "MeshCollider": {"mesh": "meshes/belly.mesh:closed"}
///
/// Its shape is its own: without a `mesh` it takes the one that the object's MeshRenderer shows when it is created, and
/// what happens to that later does not change it.
class MeshCollider : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void enabled() override;
    void disabled() override;

    /// Takes the mesh as it is now, in the object's own space; none is never hit.
    void setMesh(const Mesh* mesh);
    /// Takes what the object's MeshRenderer shows now.
    void fitToRenderer();

    /// Where a ray in the world meets the collider, no further away than `reach`.
    std::optional<TriangleTree::Hit> hit(const Ray& ray, float reach) const;

    /// All colliders that are running.
    static const std::vector<MeshCollider*>& all();

private:
    ColliderShape shape_;
};

}  // namespace engine

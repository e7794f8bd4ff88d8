#pragma once

#include "engine/render/material.h"
#include "engine/render/mesh_field.h"
#include "engine/render/visual.h"

#include <memory>
#include <vector>

namespace engine {

NAMED_ENUM(Shape, Box, RoundedBox, Plane, Cylinder, Room, Frame)

/// What a renderer shows.
struct MeshSlot {
    std::shared_ptr<Mesh> mesh;
    /// Stretches the ready shapes, which all renderers share.
    glm::vec3 scale{1};
    /// No other renderer has it.
    bool isOwn = false;
};

/// Scene files name a content file.
template <>
struct FieldCodec<MeshSlot> {
    static void read(const Json& json, MeshSlot& value, FieldContext& context) {
        FieldCodec<std::shared_ptr<Mesh>>::read(json, value.mesh, context);
    }
    static void copy(const MeshSlot& from, MeshSlot& to, const Copies&) {
        to = from;
        if (from.isOwn) to.mesh = from.mesh->copy();
    }
};

/// Gives an object a solid body.
///
///     "MeshRenderer": {"shape": "Box", "size": [1, 2, 1], "materials": "#ff9a8a"}
///     "MeshRenderer": {"shape": "Room", "size": [4, 3, 2.5], "materials": ["#e0f4ff", "#c9a37c", "#f4f6fd"]}
///     "MeshRenderer": {"mesh": "meshes/belly.mesh:open", "materials": ["skin", "lining"]}
///
/// `radius` rounds the edges of a "RoundedBox" and the opening of a "Frame", which is `border` wide. The floor of a
/// "Room" climbs to the back by `floorRise`. Each material is for one submesh; the last also serves those after it.
class MeshRenderer : public Visual {
public:
    MeshRenderer();

    void describe(Fields& fields) override;
    void created() override;
    void show(RenderList& list) override;

    /// The renderer's own mesh, to be changed at will; the first call copies one that others show too. It is in the
    /// object's own space.
    Mesh& mesh();
    /// What is shown, `meshScale` times as large.
    const std::shared_ptr<Mesh>& sharedMesh();
    const glm::vec3& meshScale() const { return shown_.scale; }
    /// A mesh that was made or loaded; it keeps its size.
    void setMesh(std::shared_ptr<Mesh> mesh);

    /// The renderer's own material of a submesh; the first call copies one that others use too.
    Material& material(int submesh = 0);
    const std::shared_ptr<Material>& sharedMaterial(int submesh = 0) const { return slot(submesh).material; }
    void setMaterial(std::shared_ptr<Material> material, int submesh = 0);

    void setColor(const Color& color) { material().color = color; }
    void setTextureOffset(glm::vec2 offset) { material().textureOffset = offset; }

private:
    void buildShape();
    const MaterialSlot& slot(int submesh) const;
    /// A slot for this submesh alone.
    MaterialSlot& ownSlot(int submesh);

    Shape shape_ = Shape::Box;
    glm::vec3 size_{1};
    float radius_ = 0.1f, border_ = 0.1f, floorRise_ = 0;
    std::vector<MaterialSlot> materials_;

    MeshSlot shown_;
};

}  // namespace engine

#include "engine/render/mesh_renderer.h"

#include "engine/scene/animated_property.h"
#include "engine/scene/component_types.h"

#include <glm/gtc/matrix_transform.hpp>

#include <tuple>

namespace engine {
namespace {

const Registered<MeshRenderer> registered;
const AnimatedProperty animatedColor("color", &MeshRenderer::setColor);
const AnimatedProperty animatedTextureOffset("textureOffset", &MeshRenderer::setTextureOffset);

/// Renderers of one shape and size share the mesh, so that they draw together.
template <class Make, class... Key>
std::shared_ptr<Mesh> sharedShape(Make make, const Key&... key) {
    static std::map<std::tuple<Key...>, std::weak_ptr<Mesh>> made;
    std::weak_ptr<Mesh>& known = made[{key...}];
    std::shared_ptr<Mesh> mesh = known.lock();
    if (!mesh) known = mesh = make();
    return mesh;
}

}  // namespace

MeshRenderer::MeshRenderer() : materials_{{std::make_shared<Material>(), true}} {}

void MeshRenderer::describe(Fields& fields) {
    fields("shape", shape_);
    fields("size", size_);
    fields("radius", radius_);
    fields("border", border_);
    fields("floorRise", floorRise_);
    fields("materials", materials_);
}

void MeshRenderer::created() {
    if (materials_.empty()) throw ContentError("a MeshRenderer needs a material");
    if (!mesh_) buildShape();
}

void MeshRenderer::buildShape() {
    const glm::vec3 size = size_;
    const float radius = radius_;
    scale_ = glm::vec3(1);
    switch (shape_) {
        case Shape::Box: mesh_ = shapes::box(), scale_ = size; break;
        case Shape::Plane: mesh_ = shapes::plane(), scale_ = size; break;
        case Shape::Cylinder: mesh_ = shapes::cylinder(), scale_ = size; break;
        case Shape::RoundedBox:
            mesh_ = sharedShape([&] { return shapes::roundedBox(size, radius); }, size.x, size.y, size.z, radius);
            break;
        case Shape::Room:
            mesh_ = sharedShape([&] { return shapes::room(size, floorRise_); }, size.x, size.y, size.z, floorRise_);
            for (const MaterialSlot& each : materials_)
                if (each.isOwn) each.material->showsVertexColors = true;
            break;
        case Shape::Frame:
            mesh_ = sharedShape([&] { return shapes::frame(size, border_, radius); }, size.x, size.y, size.z, border_,
                                radius);
            break;
    }
}

void MeshRenderer::show(RenderList& list) {
    const glm::mat4 toWorld = glm::scale(object().toWorld(), scale_);
    for (int submesh = 0; submesh < mesh_->submeshCount(); ++submesh)
        list.solids.push_back({mesh_.get(), submesh, slot(submesh).material.get(), toWorld, object().layer});
}

Mesh& MeshRenderer::mesh() {
    if (!mesh_) buildShape();
    if (!ownsMesh_) mesh_ = mesh_->copy();
    ownsMesh_ = true;
    return *mesh_;
}

void MeshRenderer::setMesh(std::shared_ptr<Mesh> mesh) {
    mesh_ = std::move(mesh);
    ownsMesh_ = false;
    scale_ = glm::vec3(1);
}

const MaterialSlot& MeshRenderer::slot(int submesh) const {
    return materials_[std::min(static_cast<std::size_t>(submesh), materials_.size() - 1)];
}

MaterialSlot& MeshRenderer::ownSlot(int submesh) {
    while (materials_.size() <= static_cast<std::size_t>(submesh)) materials_.push_back(materials_.back().copy());
    return materials_[submesh];
}

Material& MeshRenderer::material(int submesh) {
    MaterialSlot& own = ownSlot(submesh);
    if (!own.isOwn) own = {std::make_shared<Material>(*own.material), true};
    return *own.material;
}

void MeshRenderer::setMaterial(std::shared_ptr<Material> material, int submesh) {
    ownSlot(submesh) = {std::move(material), false};
}

}  // namespace engine

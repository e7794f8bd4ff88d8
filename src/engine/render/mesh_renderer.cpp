/*
 * Shows a mesh with one material for each submesh, sharing both with other renderers until
 * somebody wants to change them. sharedMesh() builds the chosen shape if no mesh was given, and
 * show() puts one entry for each submesh into the render list. mesh() and material() first replace
 * what is shared by a copy, so changes stay with this renderer.
 */
#include "engine/render/mesh_renderer.h"

#include "engine/render/shapes.h"
#include "engine/scene/animated_property.h"
#include "engine/scene/component_types.h"

#include <glm/gtc/matrix_transform.hpp>

#include <tuple>

namespace engine {
namespace {

const Registered<MeshRenderer> registered;
// setColor() and setTextureOffset() go through material(), so animating them gives the renderer
// its own first material and leaves others alone.
const AnimatedProperty animatedColor("color", &MeshRenderer::setColor);
const AnimatedProperty animatedTextureOffset("textureOffset", &MeshRenderer::setTextureOffset);

/// Renderers of one shape and size share the mesh, so that they draw together.
template <class Make, class... Key>
std::shared_ptr<Mesh> sharedShape(Make make, const Key&... key) {
    // Each lambda has its own type, and with it this function has a table of its own for each
    // place that calls it. So a rounded box and a room never mix, though both have four floats as
    // key.
    static std::map<std::tuple<Key...>, std::weak_ptr<Mesh>> made;
    std::weak_ptr<Mesh>& known = made[{key...}];
    std::shared_ptr<Mesh> mesh = known.lock();
    if (!mesh) known = mesh = make();
    return mesh;
}

}  // namespace

MeshRenderer::MeshRenderer() : materials_{{std::make_shared<Material>(), true}} {}

void MeshRenderer::describe(Fields& fields) {
    fields("mesh", shown_);
    fields("shape", shape_);
    fields("size", size_);
    fields("radius", radius_);
    fields("border", border_);
    fields("floorRise", floorRise_);
    fields("materials", materials_);
}

void MeshRenderer::created() {
    // slot() and ownSlot() rely on at least one material being there.
    if (materials_.empty()) throw ContentError("a MeshRenderer needs a material");
    // show() uses the mesh without building it, so it must exist from here on.
    sharedMesh();
}

const std::shared_ptr<Mesh>& MeshRenderer::sharedMesh() {
    if (!shown_.mesh) buildShape();
    return shown_.mesh;
}

void MeshRenderer::buildShape() {
    const glm::vec3 size = size_;
    const float radius = radius_;
    std::shared_ptr<Mesh>& mesh = shown_.mesh;
    // Box, plane and cylinder are ready meshes stretched by the scale: a box of size (1, 2, 1) is
    // the common box with that scale. The others are built at full size, as stretching would
    // distort their roundings and borders.
    switch (shape_) {
        case Shape::Box: shown_ = {shapes::box(), size}; break;
        // The height is ignored; a 0 there would leave the matrix without an inverse, and a
        // MeshCollider could not be hit.
        case Shape::Plane: shown_ = {shapes::plane(), {size.x, 1, size.z}}; break;
        case Shape::Cylinder: shown_ = {shapes::cylinder(), size}; break;
        case Shape::RoundedBox:
            mesh = sharedShape([&] { return shapes::roundedBox(size, radius); }, size.x, size.y, size.z, radius);
            break;
        case Shape::Room:
            mesh = sharedShape([&] { return shapes::room(size, floorRise_); }, size.x, size.y, size.z, floorRise_);
            // Shared materials are left as they are, since other renderers may use them.
            for (const MaterialSlot& each : materials_)
                if (each.isOwn) each.material->showsVertexColors = true;
            break;
        case Shape::Frame:
            mesh = sharedShape([&] { return shapes::frame(size, border_, radius); }, size.x, size.y, size.z, border_,
                               radius);
            break;
    }
}

void MeshRenderer::show(RenderList& list) {
    const glm::mat4 toWorld = glm::scale(object().toWorld(), shown_.scale);
    for (int submesh = 0; submesh < shown_.mesh->submeshCount(); ++submesh)
        list.solids.push_back({shown_.mesh.get(), submesh, slot(submesh).material.get(), toWorld, object().layer});
}

Mesh& MeshRenderer::mesh() {
    if (!shown_.isOwn) {
        shown_.mesh = sharedMesh()->copy();
        // Works the scale into the vertices and sets it back to 1, so that the size stays the
        // same: with a y scale of 2, a vertex at 0.5 moves to 1. sharedMesh() has to run before,
        // as it may set that scale.
        shown_.mesh->stretch(std::exchange(shown_.scale, glm::vec3(1)));
        shown_.isOwn = true;
    }
    return *shown_.mesh;
}

// Scale and `isOwn` fall back to their defaults, so a later mesh() copies this mesh before it is
// changed.
void MeshRenderer::setMesh(std::shared_ptr<Mesh> mesh) { shown_ = {std::move(mesh)}; }

const MaterialSlot& MeshRenderer::slot(int submesh) const {
    // With three materials, submeshes 3 and 4 both get the one at index 2.
    return materials_[std::min(static_cast<std::size_t>(submesh), materials_.size() - 1)];
}

// Fills up with copies of the last slot, so submeshes up to this one look as before. The reference
// holds only until the list grows again.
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

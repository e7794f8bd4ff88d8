/*
 * Moves a mesh between shapes vertex by vertex, for the actions that derive from it.
 * internalStart() takes a working copy of the vertices; derived classes collect those that differ,
 * write them into the copy with show() and push it out with updateVisualMesh().
 */
#include "game/surgery/actions/operation_blend_base.h"

#include "engine/render/mesh_collider.h"

#include <fmt/format.h>
#include <algorithm>
#include <glm/geometric.hpp>

namespace game {
namespace {

// Compared with a squared length, so it stands for a distance of 0.00001.
constexpr float sameVertex = 1e-10f;

}  // namespace

void OperationBlendBase::describe(Fields& fields) { fields("myMeshFilter", myMeshFilter); }

void OperationBlendBase::internalStart() { _meshVertices = myMeshFilter->mesh().vertices(); }

void OperationBlendBase::checkShapes(std::initializer_list<Shape> shapes) const {
    const auto countOf = [](const Shape& shape) { return shape.filter->sharedMesh()->vertices().size(); };
    if (std::ranges::all_of(shapes, [&](const Shape& shape) { return countOf(shape) == countOf(*shapes.begin()); }))
        return;
    std::string error = "ERROR vertex count is not equal.";
    for (const Shape& shape : shapes)
        error += fmt::format(" {} Mesh {} {}", shape.role, shape.filter->object().name, countOf(shape));
    throw ContentError(error);
}

// Reads both meshes by the same index, so checkShapes() must have passed. With forcedDelta 0 a
// vertex begins at its start; at blend 0.5, a way of 0.2 moves it by 0.1.
std::vector<MoveVertex> OperationBlendBase::separateBlendMeshVertex(MeshRenderer& start, MeshRenderer& target,
                                                                    float forcedDelta) {
    const auto &from = start.sharedMesh()->vertices(), &to = target.sharedMesh()->vertices();
    std::vector<MoveVertex> moving;
    for (std::size_t i = 0; i < from.size(); ++i) {
        const glm::vec3 way = to[i] - from[i];
        if (glm::dot(way, way) >= sameVertex)
            moving.push_back({static_cast<int>(i), from[i], way, forcedDelta, forcedDelta});
    }
    return moving;
}

void OperationBlendBase::updateVisualMesh() {
    Mesh& mesh = myMeshFilter->mesh();
    mesh.setVertices(_meshVertices);
    // Normals depend on the vertices; old ones would light the new surface wrongly.
    mesh.recalculateNormals();
}

void OperationBlendBase::updateCollider() const {
    if (auto* collider = myMeshFilter->object().component<MeshCollider>()) collider->fitToRenderer();
}

}  // namespace game

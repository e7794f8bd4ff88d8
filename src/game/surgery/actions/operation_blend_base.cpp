#include "game/surgery/actions/operation_blend_base.h"

#include "engine/render/mesh_collider.h"

#include <fmt/format.h>
#include <glm/geometric.hpp>

namespace game {
namespace {

constexpr float sameVertex = 1e-10f;

std::string withCount(const char* role, MeshRenderer& shape) {
    return fmt::format(" {} {} {}", role, shape.object().name, shape.sharedMesh()->vertices().size());
}

}  // namespace

void OperationBlendBase::describe(Fields& fields) { fields("myMeshFilter", myMeshFilter); }

void OperationBlendBase::internalStart() { _meshVertices = myMeshFilter->mesh().vertices(); }

void OperationBlendBase::checkShapes(std::initializer_list<Ref<MeshRenderer>> shapes) const {
    for (const auto& shape : shapes)
        if (shape->sharedMesh()->vertices().size() != myMeshFilter->sharedMesh()->vertices().size())
            throw ContentError("ERROR vertex count is not equal." + withCount("Shape", *shape) +
                               withCount("My Mesh", *myMeshFilter));
}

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
    mesh.recalculateNormals();
}

void OperationBlendBase::updateCollider() const {
    if (auto* collider = myMeshFilter->object().component<MeshCollider>()) collider->fitToRenderer();
}

}  // namespace game

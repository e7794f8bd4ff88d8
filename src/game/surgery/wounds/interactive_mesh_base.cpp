/*
 * Rebuilds a mesh each frame from its vertices at rest and passes them through a list of named
 * deformers, which work on the shared _meshVertices one after another. internalStart has to take
 * the rest shape first, as the late update copies it. The idle motion is itself such a deformer,
 * added on enabling when meshIdle is set.
 */
#include "game/surgery/wounds/interactive_mesh_base.h"

#include "engine/scene/fields.h"

namespace game {

void InteractiveMeshBase::describe(Fields& fields) {
    OperationActionBase::describe(fields);
    describeMembers(fields, MEMBERS(_myMeshFilter, meshIdle, timeIdleMovement));
    fields.check([this] {
        if (meshIdle && meshIdle->sharedMesh()->vertices().size() != _myMeshFilter->sharedMesh()->vertices().size())
            throw ContentError(meshIdle->sharedMesh()->name + " has another number of vertices than " +
                               _myMeshFilter->sharedMesh()->name);
    });
}

void InteractiveMeshBase::internalStart() {
    Mesh& mesh = _myMeshFilter->mesh();
    mesh.recalculateNormals();  // as after each change, so that the light doesn't jump at the first one
    _startMeshVertices = _meshVertices = mesh.vertices();
    if (!meshIdle) return;
    _verticesIdleDirection = meshIdle->sharedMesh()->vertices();
    // Kept as offsets from rest, so that updateIdle adds to what other deformers did instead of
    // overwriting it.
    for (std::size_t i = 0; i < _verticesIdleDirection.size(); ++i) _verticesIdleDirection[i] -= _startMeshVertices[i];
}

void InteractiveMeshBase::internalLateUpdate(float dt) {
    _meshVertices = _startMeshVertices;
    // A deformer may take itself or others away.
    for (const auto& [name, deform] : std::vector(internalUpdate)) deform(dt);
    Mesh& mesh = _myMeshFilter->mesh();
    // A frame in which nothing moved needs no new normals.
    if (mesh.vertices() == _meshVertices) return;
    mesh.setVertices(_meshVertices);
    mesh.recalculateNormals();
}

void InteractiveMeshBase::internalEnable() {
    if (meshIdle) addDeformer("idle", [this](float dt) { updateIdle(dt); });
}

void InteractiveMeshBase::internalDisable() { removeDeformer("idle"); }

void InteractiveMeshBase::addDeformer(std::string name, Deformer deform) {
    // A name is in the list once, so enabling again doesn't double a motion; a replaced deformer
    // moves to the end of the order.
    removeDeformer(name);
    internalUpdate.emplace_back(std::move(name), std::move(deform));
}

void InteractiveMeshBase::removeDeformer(const std::string& name) {
    std::erase_if(internalUpdate, [&](const auto& each) { return each.first == name; });
}

void InteractiveMeshBase::updateIdle(float dt) {
    // The share swings between 0 and 1 and is mirrored at the ends: 0.95 and a step of 0.1 make
    // 1.05, which becomes 0.95 on the way down.
    _verticesIdleMovement += (_movingUp ? dt : -dt) / timeIdleMovement;
    if (_verticesIdleMovement < 0) {
        _verticesIdleMovement = -_verticesIdleMovement;
        _movingUp = true;
    } else if (_verticesIdleMovement > 1) {
        _verticesIdleMovement = 2 - _verticesIdleMovement;
        _movingUp = false;
    }
    for (std::size_t i = 0; i < _meshVertices.size(); ++i)
        _meshVertices[i] += _verticesIdleDirection[i] * _verticesIdleMovement;
}

}  // namespace game

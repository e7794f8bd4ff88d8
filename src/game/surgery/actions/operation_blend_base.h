#pragma once

#include "game/surgery/actions/operation_action_base.h"

#include <initializer_list>
#include <string>
#include <vector>

namespace game {

/// A vertex that lies elsewhere in the target shape than in the start shape. Blends run from 0 to 1.
struct MoveVertex {
    int vertexNumber;
    glm::vec3 startPos, deltaPos;
    /// The blend that is wanted, and the one shown now.
    float deltaValue, currentDelta;

    glm::vec3 position() const { return startPos + deltaPos * currentDelta; }
};

/// Reshapes the patient between shapes that are meshes with the same vertices in the same order.
class OperationBlendBase : public OperationActionBase {
public:
    void describe(Fields& fields) override;
    void internalStart() override;

protected:
    struct Shape {
        /// The shape's name in an error message.
        const char* role;
        Ref<MeshRenderer> filter;
    };

    /// Throws a ContentError unless the shapes have the same number of vertices.
    void checkShapes(std::initializer_list<Shape> shapes) const;
    static std::vector<MoveVertex> separateBlendMeshVertex(MeshRenderer& start, MeshRenderer& target,
                                                           float forcedDelta);
    void show(const MoveVertex& vertex) {
        _meshVertices[static_cast<std::size_t>(vertex.vertexNumber)] = vertex.position();
    }
    void updateVisualMesh();
    /// From now on the finger meets the patient in its new shape.
    void updateCollider() const;

    Ref<MeshRenderer> myMeshFilter;
    std::vector<glm::vec3> _meshVertices;
};

}  // namespace game

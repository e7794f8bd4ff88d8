#pragma once

#include "game/surgery/actions/operation_action_base.h"

#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace game {

/// Work on a mesh that moves by itself. Each frame it is built anew from how it was at rest.
class InteractiveMeshBase : public OperationActionBase {
public:
    void describe(Fields& fields) override;
    void enabled() override { internalEnable(); }
    void disabled() override { internalDisable(); }

    void internalStart() override;
    void internalLateUpdate(float dt) override;
    virtual void internalEnable();
    virtual void internalDisable();

protected:
    /// A deformer moves the vertices of this frame. Deformers run in the order in which they were added.
    using Deformer = std::function<void(float dt)>;
    void addDeformer(std::string name, Deformer deform);
    void removeDeformer(const std::string& name);

    const std::vector<glm::vec3>& startVertices() const { return _startMeshVertices; }

    Ref<MeshRenderer> _myMeshFilter;
    /// Has the same vertices in the same order, at the far end of the idle motion. It may be missing.
    Ref<MeshRenderer> meshIdle;
    /// Seconds from one end of the idle motion to the other.
    float timeIdleMovement = 1;
    std::vector<glm::vec3> _meshVertices;

private:
    void updateIdle(float dt);

    std::vector<glm::vec3> _startMeshVertices, _verticesIdleDirection;
    float _verticesIdleMovement = 0;
    bool _movingUp = true;
    std::vector<std::pair<std::string, Deformer>> internalUpdate;
};

}  // namespace game

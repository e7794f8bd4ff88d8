#pragma once

#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/actions/operation_blend_base.h"
#include "game/surgery/actions/painted_skin.h"
#include "game/ui/effects/vfx_id.h"

namespace game {

/// A place to cut open.
struct CutDefinition {
    /// The cut takes the vertices around these areas; without areas, those that no other cut has taken.
    std::vector<Ref<OperationAreaHelper>> cutArea;
    /// The share of its vertices that has to be cut, from 0 to 1.
    float cutCompletionToFinish = 0.8f;
    /// Where the guides show.
    std::vector<Ref<SceneObject>> helperObjects;

    DESCRIBE(cutArea, cutCompletionToFinish, helperObjects)
};

/// The scalpel opens the patient's mesh wherever it passes.
class OperationBlendCut : public OperationBlendBase {
public:
    void describe(Fields& fields) override;
    void internalStart() override;
    void internalLateUpdate(float dt) override;
    void checkHit(glm::vec2 fingerPos, MeshRenderer& filter, const RayHit& hit) override;
    void onRelease() override;
    /// While the last cut is still opening, there is nothing more to do.
    bool hasWorkFor(OperationToolEntries tool) const override;

private:
    struct InternalCutDefinition {
        std::vector<MoveVertex> blendVertex;
        int completedVertexNumber = 0;
        bool completedState = false, completeAnimFinished = false;
    };

    bool leavesTrace() const override { return true; }
    void pressInMesh(const glm::vec3& localPoint, const RayHit& hit);
    /// Takes the vertices around a place's areas out of those that are left.
    std::vector<MoveVertex> takeVertices(const CutDefinition& cut, std::vector<MoveVertex>& left) const;
    /// One cut between two points, which a line can show.
    bool isStraightCut() const;
    void updateHelpers();

    Ref<MeshRenderer> startMeshFilter, targetMeshFilter;
    /// The scalpel's reach, in the mesh's own units.
    float brushSize = 0.1f;
    float tweenSpeed = 4;
    /// A vertex counts as cut from this blend on.
    float vertexMoveCompletionValue = 0.7f;
    VFXId _toolVfx = VFXId::Unassigned;
    std::shared_ptr<Texture> cutTexture, brush;
    int materialNumber = 0;
    std::vector<CutDefinition> cutDefinitions;

    std::vector<InternalCutDefinition> _internalCutDefinition;
    PaintedSkin _skin;
};

}  // namespace game

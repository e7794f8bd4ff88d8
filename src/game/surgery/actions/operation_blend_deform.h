#pragma once

#include "game/surgery/actions/operation_blend_base.h"

namespace engine {
class AudioSource;
}

namespace game {

/// A part of the patient to be pulled from one point to another.
struct DeformDefinition {
    Ref<MeshRenderer> targetMeshFilter;
    Ref<SceneObject> startPoint, targetPoint;

    DESCRIBE(targetMeshFilter, startPoint, targetPoint)
};

/// The forceps pull the patient's mesh into another shape. What is let go too early springs back.
class OperationBlendDeform : public OperationBlendBase {
public:
    void describe(Fields& fields) override;
    void internalStart() override;
    void internalLateUpdate(float dt) override;
    void onPress(glm::vec2 fingerPos) override;
    void onPressing(glm::vec2 fingerPos) override;
    void onRelease() override;
    /// One long pull does all steps that lie on its way.
    void goOnWith(glm::vec2 fingerPos) override;

private:
    struct InternalDeformDefinition {
        std::vector<MoveVertex> blendVertex;
        float currentCompletition = 0;
        /// How many teeth it has passed.
        int teeth = 0;
        bool isCompleted = false;
    };

    /// In pixels: where the finger begins, how it goes on, and how far from there it still grabs.
    glm::vec2 startScreenPoint(std::size_t deform) const;
    glm::vec2 dirScreenPoint(std::size_t deform) const;
    float dragScreenDistance() const;
    bool takeHold(glm::vec2 fingerPos);
    void letGo();
    void completeDeform(InternalDeformDefinition& deform);
    void updateBlendMovement(InternalDeformDefinition& deform);
    void updateDragHelperPositions();

    Ref<MeshRenderer> startMeshFilter;
    /// Let go beyond this blend, a part goes on by itself.
    float deformCompleteThreshold = 0.9f;
    /// How fast a part springs back, in blend per second.
    float deformBackSpeed = 1;
    /// How far from the point the finger can grab, as a share of the screen's height.
    float dragScreenRatio = 0.2f;
    std::vector<DeformDefinition> deformDefinitions;
    /// Heard again and again on the way, as the teeth of a zip are.
    Ref<AudioSource> toothSound;

    std::vector<InternalDeformDefinition> _internalDeformDefinition;
    int _completedDeforms = 0;
    /// The index of the part that the finger holds; -1 for none.
    int _selectedDeform = -1;
};

}  // namespace game

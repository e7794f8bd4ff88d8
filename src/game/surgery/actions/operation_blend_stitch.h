#pragma once

#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/actions/operation_blend_base.h"
#include "game/surgery/actions/painted_skin.h"
#include "game/surgery/tissue/stitch_stroke.h"

#include <optional>

namespace game {

/// Needle and thread close a wound: each stitch is one stroke across it.
class OperationBlendStitch : public OperationBlendBase {
public:
    void describe(Fields& fields) override;
    void awakeActions(OperationActionController& controller) override;
    void internalStart() override;
    void internalLateUpdate(float dt) override;
    void onPressing(glm::vec2 fingerPos) override;
    void checkHit(glm::vec2 fingerPos, MeshRenderer& filter, const RayHit& hit) override;

private:
    bool leavesTrace() const override { return true; }
    void pressInMesh(glm::vec2 fingerPos, const glm::vec3& localPoint, const RayHit& hit);
    bool isInCorridor(const glm::vec3& localPoint) const;
    void tryStitch();
    /// Where the stroke crosses the wound, unless it runs along it.
    std::optional<Constants::LineIntersection> crossingOfWound() const;
    /// The closed wound below a part of the stroke, in the mesh's own space.
    glm::vec3 onClosedWound(float part) const;
    void changeMesh();
    void updateHelpers();
    float closedAt(glm::vec2 canvasPlace) const;

    Ref<MeshRenderer> startMeshFilter, targetMeshFilter;
    /// How far the wound is closed before the first stitch, from 0 to 1.
    float forceStartDelta = 0;
    /// Around a stitch, in the mesh's own units: vertices within `brushSolidSize` close fully.
    float brushSize = 0.1f, brushSolidSize = 0.03f;
    /// A vertex counts as closed from this blend on.
    float vertexMoveCompletionValue = 0.7f;
    /// The share of the vertices that has to be closed: such that the last mark's stitch is what closes it.
    float woundCompletionToFinish = 0.8f;
    StitchLook _stitchLook;
    int materialNumber = 0;
    /// Round areas along the wound. A stroke begins within their reach.
    std::vector<Ref<OperationAreaHelper>> helperObjects;
    float helperLineWidth = 0.005f;
    int visualHelpersCount = 5;

    std::vector<MoveVertex> _blendVertex;
    int _completedVertexNumber = 0;
    bool _completedState = false;
    PaintedSkin _skin;
    std::vector<glm::vec3> _relativeHelperPositions;
    /// Where stitches cross the wound, on the canvas of the guides.
    std::vector<glm::vec2> _sewnAt;

    StitchStroke _stitch;
    /// The depth in front of the camera at which the thread follows the finger, in world units.
    float _cameraDistToStitch = 0;
    bool _stitchIsPressing = false, _isPressingThisStep = false;
};

}  // namespace game

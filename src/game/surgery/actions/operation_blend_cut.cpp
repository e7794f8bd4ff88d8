/*
 * Opens cuts in the patient's mesh by blending vertices from a start shape to a target shape under
 * the scalpel. Touches only raise the wanted blend, deltaValue, in pressInMesh();
 * internalLateUpdate() lets the shown blend, currentDelta, follow it over the next frames. A cut
 * is completed once enough of its vertices are cut, and the action ends when the completed cuts
 * have also come to rest. _internalCutDefinition runs parallel to cutDefinitions, with the same
 * index in both.
 */
#include "game/surgery/actions/operation_blend_cut.h"

#include "engine/scene/component_types.h"
#include "game/core/game_log.h"
#include "game/ui/effects/vfx_manager.h"

#include <glm/geometric.hpp>

#include <algorithm>

namespace game {
namespace {

const Registered<OperationBlendCut> registered;

/// Nearer than this, a vertex arrives at once.
constexpr float lastStep = 0.01f;

}  // namespace

void OperationBlendCut::describe(Fields& fields) {
    OperationBlendBase::describe(fields);
    describeMembers(fields, MEMBERS(startMeshFilter, targetMeshFilter, brushSize, tweenSpeed, vertexMoveCompletionValue,
                                    _toolVfx, cutTexture, brush, materialNumber, cutDefinitions));
    fields.check([this] {
        checkShapes({{"Start", startMeshFilter}, {"Target", targetMeshFilter}, {"My", myMeshFilter}});
        PaintedSkin::check(*myMeshFilter, materialNumber, cutTexture);
        const auto takesTheRest = [](const CutDefinition& cut) { return cut.cutArea.empty(); };
        // A second cut without areas would be given the very same remaining vertices as the first.
        if (std::ranges::count_if(cutDefinitions, takesTheRest) > 1)
            throw ContentError("only one cut can do without areas");
    });
}

void OperationBlendCut::internalStart() {
    OperationBlendBase::internalStart();
    std::vector<MoveVertex> left = separateBlendMeshVertex(*startMeshFilter, *targetMeshFilter, 0);
    _internalCutDefinition.clear();
    for (const CutDefinition& cut : cutDefinitions)
        _internalCutDefinition.emplace_back().blendVertex = takeVertices(cut, left);
    // A second pass, because the rest is known only when all cuts with areas have taken theirs. Of
    // 100 moving vertices, if one cut takes 30, the cut without areas gets 70, even when it is
    // listed first.
    for (std::size_t i = 0; i < cutDefinitions.size(); ++i) {
        if (!cutDefinitions[i].cutArea.empty()) continue;
        GameLog::Log("Cut definition {} doesn't have cut area to work, use the full remaining blend mesh", i);
        _internalCutDefinition[i].blendVertex = left;
    }
    _operationstage->ShowSelectToolGlow(OperationToolEntries::SCALPEL);
    _skin = PaintedSkin(*myMeshFilter, materialNumber, brush, cutTexture);
    updateHelpers();
    _woundHelperLogic->activeHelper(isStraightCut() ? HelperType::Cut : HelperType::Dot);
}

// Areas are brought into the mesh's local space, where startPos and areaSize are compared. A
// vertex in the areas of two cuts goes to the earlier one, since it leaves the list. If v2 and v4
// of v1 to v4 lie inside, they are returned and v1, v3 stay. Without areas nothing is taken.
std::vector<MoveVertex> OperationBlendCut::takeVertices(const CutDefinition& cut, std::vector<MoveVertex>& left) const {
    const SceneObject& patient = myMeshFilter->object();
    const auto isLeft = [&](const MoveVertex& vertex) {
        return std::ranges::none_of(cut.cutArea, [&](const auto& area) {
            return glm::distance(vertex.startPos, patient.toLocalPoint(area->object().position())) <= area->areaSize;
        });
    };
    const auto taken = std::stable_partition(left.begin(), left.end(), isLeft);
    std::vector<MoveVertex> vertices(taken, left.end());
    left.erase(taken, left.end());
    return vertices;
}

bool OperationBlendCut::isStraightCut() const {
    return cutDefinitions.size() == 1 && cutDefinitions[0].helperObjects.size() == 2;
}

// Needs _internalCutDefinition to be filled. The dots of completed cuts disappear, while a
// straight cut keeps its line until the action ends.
void OperationBlendCut::updateHelpers() {
    if (isStraightCut()) {
        const auto& ends = cutDefinitions[0].helperObjects;
        return _woundHelperLogic->setCutPosition(canvasPosition(ends[0]->position()),
                                                 canvasPosition(ends[1]->position()), 0, 0);
    }
    std::vector<glm::vec2> dots;
    for (std::size_t i = 0; i < cutDefinitions.size(); ++i)
        if (!_internalCutDefinition[i].completedState)
            for (const auto& point : cutDefinitions[i].helperObjects) dots.push_back(canvasPosition(point->position()));
    _woundHelperLogic->setDotPositions(dots);
}

void OperationBlendCut::checkHit(glm::vec2, MeshRenderer& filter, const RayHit& hit) {
    if (!worksWith(OperationToolEntries::SCALPEL)) return;
    _woundHelperLogic->touchCorrectAction();
    if (&filter == myMeshFilter.get()) pressInMesh(filter.object().toLocalPoint(hit.point), hit);
}

// Distance is measured to the vertices as shown now, not to their start positions, so the brush
// works on the surface that has already opened.
void OperationBlendCut::pressInMesh(const glm::vec3& localPoint, const RayHit& hit) {
    for (std::size_t i = 0; i < _internalCutDefinition.size(); ++i) {
        InternalCutDefinition& cut = _internalCutDefinition[i];
        if (cut.completedState) continue;
        bool isTouched = false, hasMoved = false;
        for (MoveVertex& vertex : cut.blendVertex) {
            const float distance =
                glm::distance(_meshVertices[static_cast<std::size_t>(vertex.vertexNumber)], localPoint);
            if (distance > brushSize) continue;
            isTouched = true;
            // Full at the centre and 0 at the rim: with brushSize 0.1, a distance of 0.02 asks for
            // 0.8 and one of 0.05 for 0.5. A weaker touch never takes back a stronger one.
            const float wanted = 1 - distance / brushSize;
            if (vertex.deltaValue >= wanted) continue;
            // Counts a vertex only when it crosses the threshold, so that going over it again
            // doesn't count twice.
            if (vertex.deltaValue < vertexMoveCompletionValue && wanted >= vertexMoveCompletionValue)
                ++cut.completedVertexNumber;
            vertex.deltaValue = wanted;
            hasMoved = true;
        }
        if (!isTouched) continue;
        // A touched cut has at least one vertex, so the divisor isn't 0.
        const float done = static_cast<float>(cut.completedVertexNumber) / static_cast<float>(cut.blendVertex.size());
        const float needed = cutDefinitions[i].cutCompletionToFinish;
        if (hasMoved && _skin.hasLook())
            paintTextureWithBrushColors(*_skin.texture, hit.uv, _skin.pixels, _skin.brushPixels, _skin.lookPixels,
                                        _skin.brushWidth, _skin.texture->width(), _skin.paintAlphas);
        if (hasMoved && done >= needed) {
            cut.completedState = true;
            // Vertices that the scalpel missed open fully too. Later touches skip this cut, so
            // these values stay.
            for (MoveVertex& vertex : cut.blendVertex) vertex.deltaValue = 1;
            _operationstage->ShowGoodFeedback();
            updateHelpers();
        }
        // Measured against what is needed: with 20 of 50 vertices cut and 0.8 needed, 0.4 / 0.8
        // reports 0.5.
        changeWoundReadyRatio(done / needed);
    }
    VFXManager::Instance()->PlayWorldVFX(_toolVfx, hit.point);
}

void OperationBlendCut::internalLateUpdate(float dt) {
    bool hasMoved = false;
    for (InternalCutDefinition& cut : _internalCutDefinition) {
        bool isMoving = false;
        for (MoveVertex& vertex : cut.blendVertex) {
            const float way = vertex.deltaValue - vertex.currentDelta;
            if (way == 0) continue;
            // Covers a share of the remaining way: with tweenSpeed 4 and dt 0.025 a tenth, so 0
            // goes to 0.1, then 0.19. If a long frame overshoots, the way turns negative and the
            // next frame sets the exact value. That exact value is what lets the test for 0 end
            // the movement.
            vertex.currentDelta = way > lastStep ? vertex.currentDelta + way * tweenSpeed * dt : vertex.deltaValue;
            show(vertex);
            isMoving = true;
        }
        hasMoved |= isMoving;
        // Set in the first frame without movement, when the final shape has already been pushed
        // out.
        if (!isMoving && cut.completedState) cut.completeAnimFinished = true;
    }
    if (hasMoved) updateVisualMesh();
    // The next step takes the mesh as it is now.
    if (!std::ranges::all_of(_internalCutDefinition, &InternalCutDefinition::completeAnimFinished)) return;
    updateCollider();
    _woundHelperLogic->deactiveHelper();
    // Comes last, since it makes the controller let go of this action and may start the next
    // animation.
    _opActionController->endOpAction();
}

void OperationBlendCut::onRelease() { VFXManager::Instance()->StopVFX(_toolVfx); }

bool OperationBlendCut::hasWorkFor(OperationToolEntries) const {
    return !std::ranges::all_of(_internalCutDefinition, &InternalCutDefinition::completedState);
}

}  // namespace game

#include "game/surgery/actions/operation_blend_stitch.h"

#include "engine/base/random.h"
#include "engine/render/camera.h"
#include "engine/render/line_renderer.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/component_types.h"
#include "game/core/conventions/lines.h"
#include "game/surgery/look/yarn.h"
#include "game/surgery/tissue/texture_draw.h"
#include "game/ui/audio_manager.h"

#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace game {
namespace {

const Registered<OperationBlendStitch> registered;

/// The cosine from which on a stroke runs along the wound rather than across it.
constexpr float alongWound = 0.95f;

}  // namespace

void OperationBlendStitch::describe(Fields& fields) {
    OperationBlendBase::describe(fields);
    describeMembers(fields,
                    MEMBERS(startMeshFilter, targetMeshFilter, forceStartDelta, brushSize, brushSolidSize,
                            vertexMoveCompletionValue, woundCompletionToFinish, stitchWoundTexture, stitchlineWidth,
                            stitchColor, materialNumber, helperObjects, helperLineWidth, visualHelpersCount));
    fields.check([this] {
        checkShapes({startMeshFilter, targetMeshFilter});
        PaintedSkin::check(*myMeshFilter, materialNumber, nullptr);
        if (helperObjects.size() < 2) throw ContentError("not enough helpers to use stitches");
        if (forceStartDelta >= vertexMoveCompletionValue)
            throw ContentError("a wound that starts so far closed can't be finished");
    });
}

void OperationBlendStitch::awakeActions(OperationActionController& controller) {
    OperationBlendBase::awakeActions(controller);
    forceStartDelta = std::clamp(forceStartDelta, 0.f, 1.f);
    if (forceStartDelta <= 0) return;
    _meshVertices = startMeshFilter->sharedMesh()->vertices();
    for (const MoveVertex& vertex : separateBlendMeshVertex(*startMeshFilter, *targetMeshFilter, forceStartDelta))
        show(vertex);
    updateVisualMesh();
}

void OperationBlendStitch::internalStart() {
    OperationBlendBase::internalStart();
    // The needle goes over the wound as if it were closed.
    if (auto* collider = myMeshFilter->object().component<MeshCollider>())
        collider->setMesh(targetMeshFilter->sharedMesh().get());
    _blendVertex = separateBlendMeshVertex(*startMeshFilter, *targetMeshFilter, forceStartDelta);
    _completedVertexNumber = 0;
    _operationstage->ShowSelectToolGlow(OperationToolEntries::NEEDLE_THREAD);
    _skin = PaintedSkin(*myMeshFilter, materialNumber);
    _stitchLine = _operationstage->getLineRenderer();
    _stitchLine->startWidth = _stitchLine->endWidth = helperLineWidth;
    _relativeHelperPositions.clear();
    for (const auto& marker : helperObjects)
        _relativeHelperPositions.push_back(myMeshFilter->object().toLocalPoint(marker->object().position()));
    updateHelpers();
}

void OperationBlendStitch::updateHelpers() {
    std::vector<glm::vec2> line;
    for (const auto& marker : helperObjects) line.push_back(canvasPosition(marker->object().position()));
    _woundHelperLogic->setStitchPositions(line, visualHelpersCount);
    _woundHelperLogic->activeHelper(HelperType::Stitch);
}

// The stroke

void OperationBlendStitch::onPressing(glm::vec2 fingerPos) {
    _lastFingerPos = fingerPos;
    _isPressingThisStep = true;
    if (_stitchDragingLine && !_stitchDragFail)
        _stitchLine->points.back() =
            _opActionController->mainCamera->screenToWorld(glm::vec3(fingerPos, _cameraDistToStitch));
}

void OperationBlendStitch::checkHit(glm::vec2 fingerPos, MeshRenderer& filter, const RayHit& hit) {
    if (!worksWith(OperationToolEntries::NEEDLE_THREAD)) return;
    _woundHelperLogic->touchCorrectAction();
    if (&filter != myMeshFilter.get()) return;
    _stitchIsPressing = true;
    pressInMesh(fingerPos, filter.object().toLocalPoint(hit.point), hit);
}

bool OperationBlendStitch::isInCorridor(const glm::vec3& localPoint) const {
    for (std::size_t k = 0; k + 1 < helperObjects.size(); ++k) {
        const glm::vec3 nearest =
            Constants::closestPointOnLine(_relativeHelperPositions[k], _relativeHelperPositions[k + 1], localPoint);
        if (glm::distance(localPoint, nearest) <= std::min(helperObjects[k]->areaSize, helperObjects[k + 1]->areaSize))
            return true;
    }
    return false;
}

void OperationBlendStitch::pressInMesh(glm::vec2 fingerPos, const glm::vec3& localPoint, const RayHit& hit) {
    if (_completedState) return;
    const bool isInside = isInCorridor(localPoint);
    const StrokeEnd touched{localPoint, fingerPos, _skin.toPixels(hit.uv)};
    if (!std::exchange(_stitchDragingLine, true)) {
        _stitchDragFail = !isInside;
        if (!isInside) return miss();
        _stitchStart = _stitchEnd = touched;
        _cameraDistToStitch = _opActionController->mainCamera->worldToScreen(hit.point).z;
        _stitchLine->points = {hit.point, hit.point};
        _stitchLine->object().setActive(true);
        return;
    }
    if (_stitchDragFail) return;
    if (isInside) {
        _stitchEnd = touched;
    } else {
        _stitchDragFail = true;
        endStroke();
    }
}

void OperationBlendStitch::internalLateUpdate(float) {
    const bool isLifted = _stitchDragingLine && !_stitchIsPressing;
    if (!std::exchange(_isPressingThisStep, false)) _stitchIsPressing = false;
    if (!isLifted) return;
    _stitchDragingLine = false;
    if (!_stitchDragFail) endStroke();
}

void OperationBlendStitch::endStroke() {
    _stitchLine->object().setActive(false);
    tryStitch();
}

void OperationBlendStitch::tryStitch() {
    if (isTap(_stitchEnd.screen - _stitchStart.screen)) return;
    if (!crossesWound()) return miss();
    paintStitch();
    sewYarn(myMeshFilter->object(), _stitchStart.local, _stitchEnd.local, *_opActionController->mainCamera);
    AudioManager::Instance()->PlaySFX(AudioEventsType::ApplyStitch);
    changeMesh();
}

void OperationBlendStitch::miss() {
    _operationstage->ShowBadFeedback();
    _operationstage->InflictLifeDamange();
}

bool OperationBlendStitch::crossesWound() const {
    const auto onScreen = [&](std::size_t marker) {
        return glm::vec2(_opActionController->mainCamera->worldToScreen(helperObjects[marker]->object().position()));
    };
    for (std::size_t k = 0; k + 1 < helperObjects.size(); ++k) {
        const glm::vec2 from = onScreen(k), to = onScreen(k + 1);
        if (Constants::hasLineIntersection(from, to, _stitchStart.screen, _stitchEnd.screen))
            return std::abs(glm::dot(glm::normalize(to - from),
                                     glm::normalize(_stitchEnd.screen - _stitchStart.screen))) < alongWound;
    }
    return false;
}

void OperationBlendStitch::paintStitch() {
    const glm::ivec2 from = _stitchStart.texture, to = _stitchEnd.texture;
    Texture& skin = *_skin.texture;
    if (stitchWoundTexture) {
        const auto toss = [] { return Random::ofThisThread().between(-1.f, 1.f) > 0; };
        const std::vector<Color> mark = stitchWoundTexture->colors();
        for (const glm::ivec2 end : {from, to}) {
            const bool flipX = toss(), flipY = toss();
            TextureDraw::drawTextureInPosColors(skin, end.x, end.y, _skin.pixels, mark, skin.width(),
                                                stitchWoundTexture->width(), flipX, flipY);
        }
    }
    TextureDraw::DrawAALineWidthColors(skin, from.x, from.y, to.x, to.y, stitchlineWidth, stitchColor, _skin.pixels,
                                       skin.width());
}

void OperationBlendStitch::changeMesh() {
    bool hasMoved = false;
    for (MoveVertex& vertex : _blendVertex) {
        const float distance = glm::distance(
            vertex.startPos, Constants::closestPointOnLine(_stitchStart.local, _stitchEnd.local, vertex.startPos));
        if (distance > brushSize) continue;
        const float closed =
            distance <= brushSolidSize
                ? 1
                : std::sin((1 - (distance - brushSolidSize) / (brushSize - brushSolidSize)) * glm::half_pi<float>());
        if (closed <= vertex.deltaValue) continue;
        if (vertex.deltaValue < vertexMoveCompletionValue && closed >= vertexMoveCompletionValue)
            ++_completedVertexNumber;
        vertex.deltaValue = vertex.currentDelta = closed;
        show(vertex);
        hasMoved = true;
    }
    const float done = static_cast<float>(_completedVertexNumber) / static_cast<float>(_blendVertex.size());
    _completedState = hasMoved && done >= woundCompletionToFinish;
    if (_completedState)
        for (MoveVertex& vertex : _blendVertex) {
            vertex.deltaValue = vertex.currentDelta = 1;
            show(vertex);
        }
    if (hasMoved) updateVisualMesh();
    changeWoundReadyRatio(done / woundCompletionToFinish);
    if (!_completedState) return;
    // The next step takes the mesh as it is now.
    _operationstage->ShowGoodFeedback();
    _woundHelperLogic->deactiveHelper();
    _opActionController->endOpAction();
}

}  // namespace game

/*
 * Closes a wound by blending the vertices of a start mesh towards a target mesh, one stitch at a
 * time. Hits on the mesh feed the stroke in pressInMesh; once it is done there, or lifted in
 * internalLateUpdate, tryStitch checks that it crosses the wound, draws it and lets changeMesh
 * close the vertices around it. The blends in _blendVertex decide the visible shape, the guides
 * and the progress. internalStart has to run before the first stroke, because it builds the
 * blends, the skin, the stroke and the local helper positions.
 */
#include "game/surgery/actions/operation_blend_stitch.h"

#include "engine/render/camera.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/component_types.h"
#include "game/core/conventions/lines.h"
#include "game/core/game_log.h"

#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace game {
namespace {

const Registered<OperationBlendStitch> registered;

/// In the mesh's own units: long enough to hold the wound, however long the finger's stroke was.
constexpr float lengthOfStitch = 0.17f;
// Limits the sight ray in onClosedWound; skin farther off than this counts as not hit, and the
// place is then mixed from the ends of the stroke.
constexpr float farthestSkin = 100;

}  // namespace

void OperationBlendStitch::describe(Fields& fields) {
    OperationBlendBase::describe(fields);
    describeMembers(fields, MEMBERS(startMeshFilter, targetMeshFilter, forceStartDelta, brushSize, brushSolidSize,
                                    vertexMoveCompletionValue, woundCompletionToFinish, materialNumber, helperObjects,
                                    helperLineWidth, visualHelpersCount));
    _stitchLook.describe(fields);
    fields.check([this] {
        checkShapes({{"Start", startMeshFilter}, {"Target", targetMeshFilter}, {"My", myMeshFilter}});
        PaintedSkin::check(*myMeshFilter, materialNumber, nullptr);
        // Two helpers make one segment, the least that isInCorridor and crossingOfWound can work
        // with.
        if (helperObjects.size() < 2) throw ContentError("not enough helpers to use stitches");
        // changeMesh counts a vertex when its blend passes from below the completion value to it
        // or above. Vertices that begin there would not be counted: with a completion value of
        // 0.7, a start of 0.7 is refused and 0.6 is accepted.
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
    // Built with the same start blend as in awakeActions, so the numbers agree with the wound that
    // is already on show.
    _blendVertex = separateBlendMeshVertex(*startMeshFilter, *targetMeshFilter, forceStartDelta);
    _completedVertexNumber = 0;
    _sewnAt.clear();
    _operationstage->ShowSelectToolGlow(OperationToolEntries::NEEDLE_THREAD);
    _skin = PaintedSkin(*myMeshFilter, materialNumber);
    _stitch = StitchStroke(_operationstage->getLineRenderer(), helperLineWidth, fingerReach());
    // Kept in the mesh's own space, since isInCorridor compares them with local hit points. They
    // are taken once here, in the order of helperObjects, and share its indices.
    _relativeHelperPositions.clear();
    for (const auto& marker : helperObjects)
        _relativeHelperPositions.push_back(myMeshFilter->object().toLocalPoint(marker->object().position()));
    // Has to follow the new blends and the cleared _sewnAt, as the guides are given both.
    updateHelpers();
    _woundHelperLogic->activeHelper(HelperType::Stitch);
}

void OperationBlendStitch::updateHelpers() {
    std::vector<glm::vec2> line;
    for (const auto& marker : helperObjects) line.push_back(canvasPosition(marker->object().position()));
    _woundHelperLogic->setStitchPositions(line, visualHelpersCount, _sewnAt,
                                          [this](glm::vec2 place) { return closedAt(place); });
}

// Searches all vertices for the one that lies nearest on the canvas and returns its blend. The
// places of the open wound are compared, so a vertex keeps its place in this search however far it
// has closed. _blendVertex must not be empty.
float OperationBlendStitch::closedAt(glm::vec2 canvasPlace) const {
    const auto distance = [&](const MoveVertex& vertex) {
        return glm::distance(canvasPosition(myMeshFilter->object().toWorldPoint(vertex.startPos)), canvasPlace);
    };
    return std::ranges::min_element(_blendVertex, {}, distance)->deltaValue;
}

// The stroke

void OperationBlendStitch::onPressing(glm::vec2 fingerPos) {
    _lastFingerPos = fingerPos;
    // Set anew by each press and taken back in internalLateUpdate, which tells a held finger from
    // a lifted one by it.
    _isPressingThisStep = true;
    // The depth is that of the last hit on the mesh, so the thread can go on following a finger
    // that has left the skin.
    _stitch.follow(_opActionController->mainCamera->screenToWorld(glm::vec3(fingerPos, _cameraDistToStitch)));
}

void OperationBlendStitch::checkHit(glm::vec2 fingerPos, MeshRenderer& filter, const RayHit& hit) {
    if (!worksWith(OperationToolEntries::NEEDLE_THREAD)) return;
    _woundHelperLogic->touchCorrectAction();
    if (&filter != myMeshFilter.get()) return;
    _stitchIsPressing = true;
    pressInMesh(fingerPos, filter.object().toLocalPoint(hit.point), hit);
}

// The smaller of the two areas sets the width between neighbours: with sizes 0.05 and 0.03, a
// point may lie 0.03 from their line.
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
    // The finger may still be down after the last stitch; its further hits must not sew again.
    if (_completedState) return;
    const auto result =
        _stitch.touch({localPoint, fingerPos, _skin.toPixels(hit.uv)}, hit.point, isInCorridor(localPoint));
    _cameraDistToStitch = _opActionController->mainCamera->worldToScreen(hit.point).z;
    if (result == StitchStroke::Touch::Missed) tellOfMistakeAt(hit, StitchStroke::beside);
    if (result == StitchStroke::Touch::Done) tryStitch();
    if (result == StitchStroke::Touch::TurnedBack) askForSingleStitches();
}

void OperationBlendStitch::internalLateUpdate(float) {
    // Read before the flag is cleared below, so a lift takes effect one step late: the first step
    // without a press clears the flag, the next one ends the stroke. A finger that slides off the
    // mesh but stays down keeps the flag, and with it the stroke.
    const bool isLifted = !_stitchIsPressing;
    if (!std::exchange(_isPressingThisStep, false)) _stitchIsPressing = false;
    if (!isLifted || !_stitch.isUnderWay()) return;
    // lift() stands first so that the stroke is ended during a pause too; only the stitch is then
    // left out.
    if (_stitch.lift() && !_operationstage->isPaused()) tryStitch();
}

// A tap gets a hint and a stroke that doesn't cross gets a mistake; both return before anything is
// painted or closed.
void OperationBlendStitch::tryStitch() {
    if (isTap(_stitch.onScreen())) return hint(StitchStroke::notAcross);
    const auto crossing = crossingOfWound();
    if (!crossing) return tellOfMistake(StitchStroke::notAcross);
    _stitch.paint(_stitchLook, *_skin.texture, _skin.pixels);
    const glm::vec3 middle = onClosedWound(crossing->onSecond);
    _stitch.sewAround(middle, lengthOfStitch, myMeshFilter->object(), *_opActionController->mainCamera);
    // Has to come before changeMesh, which passes the sewn places on to the guides.
    _sewnAt.push_back(canvasPosition(myMeshFilter->object().toWorldPoint(middle)));
    changeMesh();
}

// Works on the screen, where the helpers form a line of segments. A segment has the index of its
// first helper, so the next index gives its other end.
std::optional<Constants::LineIntersection> OperationBlendStitch::crossingOfWound() const {
    std::vector<glm::vec2> wound;
    for (const auto& marker : helperObjects)
        wound.emplace_back(_opActionController->mainCamera->worldToScreen(marker->object().position()));
    const auto crossing = _stitch.crossing(wound);
    if (!crossing || _stitch.runsAlong(wound[crossing->segment + 1] - wound[crossing->segment])) return std::nullopt;
    return crossing->at;
}

glm::vec3 OperationBlendStitch::onClosedWound(float part) const {
    const glm::vec2 place = glm::mix(_stitch.start().screen, _stitch.end().screen, part);
    const Ray sight = _opActionController->mainCamera->rayThrough(place);
    const auto* collider = myMeshFilter->object().component<MeshCollider>();
    const auto hit = collider ? collider->hit(sight, farthestSkin) : std::nullopt;
    if (!hit) return glm::mix(_stitch.start().local, _stitch.end().local, part);
    return myMeshFilter->object().toLocalPoint(sight.origin + sight.direction * hit->distance);
}

void OperationBlendStitch::changeMesh() {
    bool hasMoved = false;
    for (MoveVertex& vertex : _blendVertex) {
        const float distance =
            glm::distance(vertex.startPos,
                          Constants::closestPointOnLine(_stitch.start().local, _stitch.end().local, vertex.startPos));
        if (distance > brushSize) continue;
        // Full closing near the stroke, then a sine that falls to 0 at brushSize. With sizes 0.1
        // and 0.03, a vertex at 0.065 is halfway out and gets sin(45°), about 0.71.
        const float closed =
            distance <= brushSolidSize
                ? 1
                : std::sin((1 - (distance - brushSolidSize) / (brushSize - brushSolidSize)) * glm::half_pi<float>());
        // A weaker stitch beside a stronger one must not open the wound again.
        if (closed <= vertex.deltaValue) continue;
        // Counts the passing of the limit, not the state, so overlapping stitches count a vertex
        // once: 0.5 to 0.8 counts at a limit of 0.7, 0.8 to 0.9 doesn't.
        if (vertex.deltaValue < vertexMoveCompletionValue && closed >= vertexMoveCompletionValue)
            ++_completedVertexNumber;
        vertex.deltaValue = vertex.currentDelta = closed;
        show(vertex);
        hasMoved = true;
    }
    updateHelpers();
    const float done = static_cast<float>(_completedVertexNumber) / static_cast<float>(_blendVertex.size());
    _completedState = done >= woundCompletionToFinish;
    hasMoved |= _completedState;
    if (_completedState)
        for (MoveVertex& vertex : _blendVertex) {
            // Closes what the stitches left open. The count stays as it was, so the share logged
            // below is the one that was sewn.
            vertex.deltaValue = vertex.currentDelta = 1;
            show(vertex);
        }
    if (hasMoved) {
        updateVisualMesh();
        GameLog::Log("wound completition: {}%", static_cast<int>(done * 100));
    }
    // Scaled to the share that is needed: 0.4 closed of a needed 0.8 shows as half done.
    changeWoundReadyRatio(done / woundCompletionToFinish);
    if (!_completedState) return;
    // The next step takes the mesh as it is now.
    _operationstage->ShowGoodFeedback();
    _woundHelperLogic->deactiveHelper();
    _opActionController->endOpAction();
}

}  // namespace game

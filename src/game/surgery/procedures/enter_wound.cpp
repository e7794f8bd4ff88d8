/*
 * Leads a wound through its list of steps, such as antiseptic, cut and stitches. `pressInMesh`
 * passes a touch to the step's handler if the tool fits; the handler paints on a copy of the
 * skin's picture, measures progress, and calls `changeToNextState` when enough is done. Apart from
 * that, the deformer `updateCut` moves the walls of the wound from `_woundCurrentLength` and
 * `_stitches`, and it is also what notices that stitches have closed the wound. Distances along
 * the wound are measured in the mesh's space, while stitches are tested against wall positions on
 * the screen, which `OnCameraFinishedMovement` has to fill first.
 */
#include "game/surgery/procedures/enter_wound.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/render/camera.h"
#include "engine/render/line_renderer.h"
#include "engine/scene/component_types.h"
#include "game/core/conventions/constants.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/look/yarn.h"
#include "game/surgery/procedures/texture_draw.h"
#include "game/ui/audio_manager.h"
#include "game/ui/effects/vfx_manager.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>
#include <optional>

namespace game {
namespace {

const Registered<EnterWound> registered;

// What the colours in the channel "marks" mean
constexpr glm::vec4 startMark{1, 1, 0, 1}, endMark{1, 0, 0, 1}, rightWallMark{0, 1, 0, 1}, leftWallMark{0, 0, 1, 1};

/// A stitch that runs more along the wound than this holds nothing together.
constexpr float alongWound = 0.95f;

// Also tells which steps are worked on with a tool here: for a state without a guide, `startState`
// stops early and `pressInMesh` ignores the touch.
std::optional<HelperType> guideOf(EnterWoundState state) {
    switch (state) {
        case EnterWoundState::Antiseptic: return HelperType::Antiseptic;
        case EnterWoundState::Cut: return HelperType::Cut;
        case EnterWoundState::Stitch: return HelperType::Stitch;
        default: return {};
    }
}

std::vector<Color> colorsOf(const std::shared_ptr<Texture>& picture) {
    return picture ? picture->colors() : std::vector<Color>{};
}

int widthOf(const std::shared_ptr<Texture>& picture) { return picture ? picture->width() : 0; }

}  // namespace

void StatePartDef::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(state, message, correctToolMessage, wrongToolMessage, mistakeMessage, inactivityMessage));
}

void EnterWoundVfxEventConfig::describe(Fields& fields) {
    VfxEventConfig::describe(fields);
    fields("eventToShowVFX", eventToShowVFX);
}

void EnterWound::describe(Fields& fields) {
    WoundBase::describe(fields);
    fields("materialNumber", materialNumber);
    fields("_meshRenderer", _meshRenderer);
    fields("woundStatesDef", woundStatesDef);
    fields("cutFactor", cutFactor);
    fields("skinElasticity", skinElasticity);
    fields("distanceToCut", distanceToCut);
    fields("distanceForAntiseptic", distanceForAntiseptic);
    fields("antisepticNeededCompletition", antisepticNeededCompletition);
    fields("stitchCloseDistance", stitchCloseDistance);
    fields("maxStitchDist", maxStitchDist);
    fields("helperLineWidth", helperLineWidth);
    fields("antisepticMatrixSizeX", antisepticMatrixSizeX);
    fields("antisepticMatrixSizeY", antisepticMatrixSizeY);
    fields("minStitchUVSideLength", minStitchUVSideLength);
    fields("stitchlineWidth", stitchlineWidth);
    fields("threadColor", threadColor);
    fields("cutWoundTexture", cutWoundTexture);
    fields("cutBrushTexture", cutBrushTexture);
    fields("bodyAntisepticTexture", bodyAntisepticTexture);
    fields("antisepticBrushTexture", antisepticBrushTexture);
    fields("stitchWoundTexture", stitchWoundTexture);
    fields("cutWoundOpenTexture", cutWoundOpenTexture);
    fields("cutHealedTexture", cutHealedTexture);
    fields("VfxsForStates", VfxsForStates);
    fields("openShape", openShape);
    // The pictures are used pixel by pixel with the same indices, and the open shape vertex by
    // vertex, so their sizes must agree. The first step is read without asking later on, hence at
    // least one is needed.
    fields.check([this] {
        if (openShape && openShape->vertices().size() != _myMeshFilter->sharedMesh()->vertices().size())
            throw ContentError(openShape->name + " has another number of vertices than " +
                               _myMeshFilter->sharedMesh()->name);
        if (woundStatesDef.empty()) throw ContentError("an entry wound needs at least one step");
        const std::shared_ptr<Texture>& skin = _meshRenderer->sharedMaterial(materialNumber)->texture;
        if (!skin) throw ContentError("the skin of an entry wound needs a picture");
        for (const auto& look : {cutWoundTexture, bodyAntisepticTexture, cutWoundOpenTexture, cutHealedTexture})
            if (look && (look->width() != skin->width() || look->height() != skin->height()))
                throw ContentError(look->name() + " has another size than " + skin->name());
    });
}

// Null before the first step and after the last, so callers can ask for the neighbours of the
// current one.
const StatePartDef* EnterWound::stepAt(int index) const {
    return index >= 0 && index < static_cast<int>(woundStatesDef.size()) ? &woundStatesDef[static_cast<size_t>(index)]
                                                                         : nullptr;
}

// After the last step this is an empty one instead of null, so touches and deformers that still
// come in can ask for its state.
const StatePartDef& EnterWound::step() const {
    static const StatePartDef none;
    const StatePartDef* current = stepAt(_currentStateIndex);
    return current ? *current : none;
}

// The start

void EnterWound::internalStart() {
    WoundBase::internalStart();
    // Must come before `startState`, which reads the pixels of the copy made here.
    prepareTextures();
    findWound();
    _currentStateIndex = 0;
    const int steps = static_cast<int>(woundStatesDef.size());
    // A step may already count when it starts.
    _operationstage->addSurgeryAction(steps);
    _operationstage->setProgressSteps(steps);
    startState(step());
}

void EnterWound::internalEnable() {
    WoundBase::internalEnable();
    addDeformer("walls", [this](float dt) { updateCut(dt); });
}

void EnterWound::internalDisable() {
    WoundBase::internalDisable();
    removeDeformer("walls");
    removeDeformer("stitch");
}

// Painting goes to a copy, so the skin's shared picture stays as it was for the next wound. If the
// first step already needs an open wound, the copy is made from the open look, where there is one.
void EnterWound::prepareTextures() {
    Material& skin = _meshRenderer->material(materialNumber);
    const EnterWoundState first = woundStatesDef.front().state;
    const bool isOpen = first == EnterWoundState::Stitch || first == EnterWoundState::RemoveGlass;
    _cloneMeshTexture = (isOpen && cutWoundOpenTexture ? cutWoundOpenTexture : skin.texture)->copy();
    skin.texture = _cloneMeshTexture;
    _cutBrushPixels = colorsOf(cutBrushTexture);
    _cutWoundPixels = colorsOf(cutWoundTexture);
    _antisepticBrushPixels = colorsOf(antisepticBrushTexture);
    _stitchWoundPixels = colorsOf(stitchWoundTexture);
    getSubmeshTriangleInfo(materialNumber);
}

// Reads the wound from the colours of the vertices: its two ends, then the vertices of both walls
// with their distance from the start. The colours are compared exactly, so a blended one marks
// nothing.
void EnterWound::findWound() {
    const std::vector<glm::vec4>& marks = _myMeshFilter->mesh().channel("marks");
    const std::vector<glm::vec3>& vertices = startVertices();
    for (std::size_t i = 0; i < marks.size(); ++i) {
        if (marks[i] == startMark) _woundStartPos = vertices[i];
        if (marks[i] == endMark) _woundEndPos = vertices[i];
    }
    _woundTotalLength = glm::distance(_woundStartPos, _woundEndPos);
    if (_woundTotalLength <= 0) throw ContentError(_myMeshFilter->sharedMesh()->name + " marks no wound");
    _woundDirection = (_woundEndPos - _woundStartPos) / _woundTotalLength;
    // Points across the wound within the plane of the skin: for a wound along (1, 0, 0) it is (0,
    // -1, 0). The right wall moves this way and the left one against it.
    _woundHorizontaldirection = glm::normalize(glm::cross(glm::vec3(0, 0, -1), _woundDirection));
    _woundCurrentCutPosition = _woundStartPos;

    for (std::size_t i = 0; i < marks.size(); ++i) {
        const bool isRight = marks[i] == rightWallMark;
        if (!isRight && marks[i] != leftWallMark) continue;
        const float distance = glm::distance(closestOnLine(vertices[i]), _woundStartPos);
        (isRight ? _pointsRightWall : _pointsLeftWall)
            .push_back({.vertexNumber = i, .distanceStart = distance, .initialPosition = vertices[i]});
    }
    // `tryStitch` takes neighbours in this list as the pieces of the wall, and the search below
    // needs it sorted, too.
    for (auto* wall : {&_pointsRightWall, &_pointsLeftWall})
        std::ranges::stable_sort(*wall, {}, &WoundVertex::distanceStart);

    // Without an open shape, or without a wall to steer it, `_openWay` stays empty, and
    // `updateCutWallPoints` moves the walls themselves.
    if (!openShape || _pointsRightWall.empty()) return;
    _openWay = openShape->vertices();
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        // Now it holds the way from the closed shape to the open one, no longer a position.
        _openWay[i] -= vertices[i];
        const float distance = glm::distance(closestOnLine(vertices[i]), _woundStartPos);
        // The first wall vertex that isn't nearer to the start. Behind the last one the search
        // gives the end of the list, which is then held at the last vertex.
        const auto after = std::ranges::lower_bound(_pointsRightWall, distance, {}, &WoundVertex::distanceStart);
        _nearestWall.push_back(
            std::min(static_cast<std::size_t>(after - _pointsRightWall.begin()), _pointsRightWall.size() - 1));
    }
}

glm::vec3 EnterWound::closestOnLine(const glm::vec3& point) const {
    return Constants::closestPointOnLine(_woundStartPos, _woundEndPos, point);
}

glm::vec2 EnterWound::onScreen(const glm::vec3& meshPoint) const {
    return _mainCamera->worldToScreen(_meshRenderer->object().toWorldPoint(meshPoint));
}

void EnterWound::OnCameraFinishedMovement() {
    // Like the wall positions below, this holds for the camera as it stands now; after another
    // move they must be taken again, or stitches would be tested in the wrong place.
    _woundCameraDirection = glm::normalize(onScreen(_woundEndPos) - onScreen(_woundStartPos));
    for (auto* wall : {&_pointsRightWall, &_pointsLeftWall})
        for (WoundVertex& vertex : *wall) vertex.initialScreenPosition = onScreen(vertex.initialPosition);

    const SceneObject& mesh = _meshRenderer->object();
    const glm::vec3 start = mesh.toWorldPoint(_woundStartPos);
    const glm::vec2 from = canvasPosition(start);
    const float antisepticWidth = glm::distance(from, canvasPosition(start + glm::vec3(distanceForAntiseptic, 0, 0)));
    // As many marks as the thread needs to hold.
    const int stitches = static_cast<int>(std::ceil(_woundTotalLength / stitchCloseDistance)) - 1;
    // For a wound of 1 and a close distance of 0.3, the number of stitches is 4 - 1 = 3: evenly
    // set, they leave gaps of 0.25, which count as closed.
    _woundHelperLogic->setCutPosition(from, canvasPosition(mesh.toWorldPoint(_woundEndPos)), antisepticWidth, stitches);
    if (const auto guide = guideOf(step().state)) _woundHelperLogic->activeHelper(*guide);
}

void EnterWound::onEndQte() { _operationstage->showSpecialMessage(step().message); }

// Steps

void EnterWound::startState(const StatePartDef& stateDef) {
    _operationstage->operationChangeState();
    _operationstage->ResetToolGlows();
    _operationstage->showSpecialMessage(stateDef.message);
    _inactivityMessage = stateDef.inactivityMessage;
    // Leftovers of the step before are dropped first, even for a step without a guide.
    cancelWorkingInWound();
    _cutPoint.reset();
    SetVfxForCurrentState(stateDef.state);
    const auto guide = guideOf(stateDef.state);
    if (!guide) return;

    _depressionDepthMultiplier = 1;
    _internalCutFactor = cutFactor;
    _internalSkinElasticity = skinElasticity;
    if (stateDef.state == EnterWoundState::Stitch) startStitching();
    if (stateDef.state == EnterWoundState::Antiseptic) startAntiseptic();
    if (stateDef.state == EnterWoundState::Cut) {
        _operationstage->ShowSelectToolGlow(OperationToolEntries::SCALPEL);
        // No length and no direction mean that the cut hasn't begun; `cutAt` takes the direction
        // from the end that is touched first.
        _woundCurrentLength = 0;
        _cutDirection = 0;
    }
    // The first guide waits for the camera.
    if (_currentStateIndex > 0) _woundHelperLogic->activeHelper(*guide);
    // Read again from the picture, with what earlier steps have painted. The alphas start at zero,
    // so this step's brush covers places that were painted before.
    _cloneMeshPixels = _cloneMeshTexture->colors();
    _paintAlphas.assign(_cloneMeshPixels.size(), 0.f);
}

void EnterWound::SetVfxForCurrentState(EnterWoundState state) {
    // Both are cleared first, so a step without an entry doesn't inherit the effect of the last
    // one. If several entries fit, the last one counts.
    _healedVfxToShowOnCurrentState = _mistakeVfxToShowOnCurrentState = VFXId::Unassigned;
    for (const auto& config : VfxsForStates) {
        if (config.eventToShowVFX != state) continue;
        if (config.shownOnStateHealed)
            _healedVfxToShowOnCurrentState = config.vfxToShow;
        else if (config.shownOnStateMistake)
            _mistakeVfxToShowOnCurrentState = config.vfxToShow;
    }
}

void EnterWound::endState(const StatePartDef& stateDef) {
    _operationstage->succeedProgressStep();
    if (stateDef.state == EnterWoundState::Stitch) removeDeformer("stitch");
}

// The index moves on before `endState` and `startState`, so both already see the new step.
// `finished` refers to an entry of the list, not to the current step, and stays what it was.
// Progress is counted before the next step starts or the wound is reported ready.
void EnterWound::changeToNextState() {
    const StatePartDef& finished = step();
    if (const auto guide = guideOf(finished.state))
        ProfileManager::Instance()->LocalProfileData->SetToolUsage(static_cast<int>(*guide));
    ++_currentStateIndex;
    endState(finished);
    if (stepAt(_currentStateIndex))
        startState(step());
    else
        woundReady();
    _operationstage->ShowGoodFeedback();
}

void EnterWound::pressInMesh(const glm::vec3& relativePoint, const RayHit& hit) {
    WoundBase::pressInMesh(relativePoint, hit);
    // Touches on other materials of the mesh, outside the skin with the wound, are neither work
    // nor a mistake.
    if (!triangleSubmesh.contains(hit.triangle)) return;
    const EnterWoundState state = step().state;
    if (!guideOf(state)) return;
    const OperationToolEntries tool = _operationstage->getCurrentSelectedTool();
    if (state == EnterWoundState::Antiseptic && tool == OperationToolEntries::APPLICATOR)
        antisepticPress(relativePoint, hit);
    else if (state == EnterWoundState::Cut && tool == OperationToolEntries::SCALPEL)
        cutPress(relativePoint, hit);
    else if (state == EnterWoundState::Stitch && tool == OperationToolEntries::NEEDLE_THREAD)
        stitchPress(relativePoint, hit);
    else if (tool != OperationToolEntries::MAX)
        _operationstage->operationMistake(_lastFingerPos);
}

void EnterWound::playToolEffect(const glm::vec3& worldPoint) {
    VFXManager::Instance()->PlayWorldVFX(_operationstage->GetVFXForCurrentTool(), worldPoint, nullptr, false, true);
}

// Antiseptic

void EnterWound::startAntiseptic() {
    _antisepticReadyfraction = 0;
    // One cell for each field of a grid over the wound and its margin; `markAntiseptic` fills it.
    _antisepticCheckMatrix.assign(static_cast<std::size_t>(antisepticMatrixSizeX * antisepticMatrixSizeY), false);
    // Healed skin keeps its stitches.
    const StatePartDef* before = stepAt(_currentStateIndex - 1);
    // If the wound was just stitched, the brush uncovers the healed picture that `paintStitch` has
    // kept up to date, instead of the plain antiseptic look.
    const bool isStitched = before && before->state == EnterWoundState::Stitch && _cloneHealTexture;
    _antisepticPixels = isStitched ? _cloneHealPixels : colorsOf(bodyAntisepticTexture);
    _operationstage->ShowSelectToolGlow(OperationToolEntries::APPLICATOR);
    _efficiencyTimer = 0;
}

void EnterWound::antisepticPress(const glm::vec3& relativePoint, const RayHit& hit) {
    _woundHelperLogic->touchCorrectAction();
    // Runs on while the finger presses beside the wound, so missing it costs time in the rating.
    _efficiencyTimer += Clock::get().delta();
    const glm::vec3 onLine = closestOnLine(relativePoint), offset = relativePoint - onLine;
    if (glm::length(offset) >= distanceForAntiseptic) return;
    isWorkingInWound();
    if (!_antisepticPixels.empty())
        paintTextureWithBrushColors(*_cloneMeshTexture, hit.uv, _cloneMeshPixels, _antisepticBrushPixels,
                                    _antisepticPixels, widthOf(antisepticBrushTexture), _cloneMeshTexture->width(),
                                    _paintAlphas);
    playToolEffect(hit.point);
    // Marks before the ratio is reported, so that the report includes this touch.
    const bool isDone = markAntiseptic(onLine, offset);
    changeWoundReadyRatio(_antisepticReadyfraction / antisepticNeededCompletition);
    if (!isDone) return;
    VFXManager::Instance()->PlayWorldVFX(_healedVfxToShowOnCurrentState, hit.point, nullptr, false, true);
    calculateAntisepticCutEfficiency(woundSize, _efficiencyTimer);
    changeToNextState();
}

// Tells whether this touch has filled enough of the grid. The grid covers the wound with a margin
// of `distanceForAntiseptic` on all sides. A cell counts once however often it is touched, so
// rubbing in one place doesn't finish the step.
bool EnterWound::markAntiseptic(const glm::vec3& onLine, const glm::vec3& offset) {
    if (_antisepticReadyfraction >= antisepticNeededCompletition) return false;
    // Beyond the start the nearest point is the start itself, and the offset makes this negative;
    // the margin added below brings it back into the grid.
    const float along = glm::distance(_woundStartPos, onLine) + glm::dot(offset, _woundDirection);
    const float across = glm::dot(offset, _woundHorizontaldirection);
    const float length = _woundTotalLength + 2 * distanceForAntiseptic, width = 2 * distanceForAntiseptic;
    const int x =
        static_cast<int>((along + distanceForAntiseptic) / length * static_cast<float>(antisepticMatrixSizeX));
    const int y =
        static_cast<int>((across + distanceForAntiseptic) / width * static_cast<float>(antisepticMatrixSizeY));
    // Keeps the index below within the matrix; a touch outside changes nothing.
    if (x < 0 || y < 0 || x >= antisepticMatrixSizeX || y >= antisepticMatrixSizeY) return false;
    _antisepticCheckMatrix[static_cast<std::size_t>(y * antisepticMatrixSizeX + x)] = true;
    _antisepticReadyfraction = static_cast<float>(std::ranges::count(_antisepticCheckMatrix, true)) /
                               static_cast<float>(_antisepticCheckMatrix.size());
    return _antisepticReadyfraction >= antisepticNeededCompletition;
}

// Cut

void EnterWound::cutPress(const glm::vec3& relativePoint, const RayHit& hit) {
    _woundHelperLogic->touchCorrectAction();
    // Between two frames a quick finger goes further than the cut reaches.
    const CutPoint to{relativePoint, hit.point, hit.uv}, from = std::exchange(_cutPoint, to).value_or(to);
    // Makes steps of at most half the cut's reach: for a way of 0.45 and a reach of 0.2 there are
    // 1 + 4 = 5 steps of 0.09. A first touch has no way behind it and makes one step.
    const int steps = 1 + static_cast<int>(2 * glm::distance(from.local, to.local) / distanceToCut);
    // The state is asked again each time, as `cutAt` may finish the step halfway; the rest of the
    // way must not cut in the next one.
    for (int i = 1; i <= steps && step().state == EnterWoundState::Cut; ++i) {
        const float part = static_cast<float>(i) / static_cast<float>(steps);
        cutAt({glm::mix(from.local, to.local, part), glm::mix(from.world, to.world, part),
               glm::mix(from.uv, to.uv, part)});
    }
}

// Lets the cut grow from one end to the other. It may begin at either end, and then a touch counts
// only near the cut's current tip, so nobody can jump ahead.
void EnterWound::cutAt(const CutPoint& touched) {
    const glm::vec3& relativePoint = touched.local;
    const auto isNear = [&](const glm::vec3& point) {
        // Depth is left out, since the skin may give way under the finger.
        return glm::distance(glm::vec2(relativePoint), glm::vec2(point)) <= distanceToCut;
    };
    if (_cutDirection == 0) {
        _cutDirection = isNear(_woundStartPos) ? 1 : isNear(_woundEndPos) ? -1 : 0;
        if (_cutDirection == 0) return;
        _cutStartPos = _woundCurrentCutPosition = _cutDirection > 0 ? _woundStartPos : _woundEndPos;
    }
    if (!isNear(_woundCurrentCutPosition))
        return VFXManager::Instance()->StopVFX(_operationstage->GetVFXForCurrentTool());

    const glm::vec3 tip = closestOnLine(relativePoint);
    // Measured from the end where this cut began, not always from the wound's start.
    float length = glm::distance(tip, _cutStartPos);
    // It may end as far from the mark as it may begin.
    const bool isDone = _woundTotalLength - length <= distanceToCut;
    if (isDone) length = _woundTotalLength;
    // The cut only ever grows.
    if (length > _woundCurrentLength) {
        isWorkingInWound();
        const float now = static_cast<float>(Clock::get().gameTime());
        // The time for the rating runs from the first real growth, not from the start of the step.
        if (_woundCurrentLength == 0) _efficiencyStartTime = now;
        changeWoundReadyRatio(length / _woundTotalLength);
        _woundCurrentLength = length;
        _woundCurrentCutPosition = tip;
        if (isDone) {
            VFXManager::Instance()->StopVFX(_operationstage->GetVFXForCurrentTool());
            calculateCutEfficiency(woundSize, now - _efficiencyStartTime);
            // Returns before the painting: the step is over, and the effect that was just stopped
            // must not be started again below.
            return changeToNextState();
        }
        if (cutWoundTexture)
            paintTextureWithBrushColors(*_cloneMeshTexture, touched.uv, _cloneMeshPixels, _cutBrushPixels,
                                        _cutWoundPixels, widthOf(cutBrushTexture), _cloneMeshTexture->width(),
                                        _paintAlphas);
    }
    playToolEffect(touched.world);
}

void EnterWound::onRelease() {
    WoundBase::onRelease();
    // Otherwise the next touch would be joined to this one, and cut all the way between them.
    _cutPoint.reset();
}

// Stitches

void EnterWound::startStitching() {
    _stitches = Stitches(_woundTotalLength);
    _stitchCount = 0;
    _stitchWoundClosed = _stitchDragingLine = false;
    // The wound is open over its whole length from here on, even if no cut came before.
    _woundCurrentLength = _woundTotalLength;
    // Lets the walls jump to their opening in the next `updateCut` instead of easing there; that
    // call clears it again.
    _woundStartOpen = true;
    _depressionDepthMultiplier = 0.2f;
    addDeformer("stitch", [this](float) { updateStitch(); });
    const StatePartDef* next = stepAt(_currentStateIndex + 1);
    // If antiseptic follows, the stitches are painted on a healed picture as well, which the brush
    // then uncovers.
    if (next && next->state == EnterWoundState::Antiseptic && cutHealedTexture) {
        _cloneHealTexture = cutHealedTexture->copy();
        _cloneHealPixels = _cloneHealTexture->colors();
    }
    _operationstage->ShowSelectToolGlow(OperationToolEntries::NEEDLE_THREAD);
    _stitchLine = _operationstage->getLineRenderer();
    _stitchLine->startWidth = _stitchLine->endWidth = helperLineWidth;
}

void EnterWound::stitchPress(const glm::vec3& relativePoint, const RayHit& hit) {
    // Set by each press and cleared by `updateStitch`, which takes a frame without it as the
    // release of the finger.
    _stitchIsPressing = true;
    _woundHelperLogic->touchCorrectAction();
    const bool isFirst = !std::exchange(_stitchDragingLine, true);
    // After a failed or finished drag, nothing more happens until the finger is lifted, so one
    // long drag makes at most one stitch.
    if (!isFirst && _stitchDragFail) return;

    const bool isInside = glm::distance(relativePoint, closestOnLine(relativePoint)) <= maxStitchDist;
    const StitchEnd touched{relativePoint, onScreen(relativePoint),
                            hit.uv * glm::vec2(_cloneMeshTexture->width(), _cloneMeshTexture->height())};
    if (isFirst) {
        _stitchDragFail = !isInside;
        // A drag that starts too far from the wound fails at once, and costs a life before any
        // thread is shown.
        if (!isInside) return failStitch();
        _stitchStart = _stitchEnd = touched;
        _stitchLine->object().setActive(true);
        _stitchLine->points = {hit.point, hit.point};
        return;
    }
    _stitchLine->points.back() = hit.point;
    // As long as the finger is near the wound the end goes with it; the last such place is where
    // the stitch will end.
    if (isInside) {
        _stitchEnd = touched;
        return;
    }
    // Leaving the strip beside the wound finishes the stitch without a release. The flag keeps
    // `updateStitch` from trying the same one again.
    _stitchDragFail = true;
    _stitchLine->object().setActive(false);
    tryStitch();
}

void EnterWound::updateStitch() {
    if (_stitchDragingLine && !_stitchIsPressing) {
        _stitchDragingLine = false;
        _stitchLine->object().setActive(false);
        if (!_stitchDragFail) tryStitch();
    }
    _stitchIsPressing = false;
}

void EnterWound::failStitch() {
    _operationstage->ShowBadFeedback();
    _operationstage->InflictLifeDamange();
}

void EnterWound::tryStitch() {
    const glm::vec2 way = _stitchEnd.screen - _stitchStart.screen;
    // A mere tap isn't punished. It also has no direction, which the check against the wound
    // needs.
    if (isTap(way)) return;
    // Looks for the piece of the right wall that the thread crosses on the screen. The first
    // crossing decides: if the stitch is too slanted or too short there, it fails without a look
    // at the other pieces.
    for (std::size_t k = 1; k < _pointsRightWall.size(); ++k) {
        const WoundVertex &from = _pointsRightWall[k - 1], &to = _pointsRightWall[k];
        const auto crossing = Constants::hasLineIntersection(from.initialScreenPosition, to.initialScreenPosition,
                                                             _stitchStart.screen, _stitchEnd.screen);
        if (!crossing) continue;
        // Both directions have length 1, so this is the cosine of the angle between them: 0.95 is
        // about 18 degrees, and a thread closer to the wound's own direction fails.
        if (std::abs(glm::dot(_woundCameraDirection, glm::normalize(way))) >= alongWound) break;
        const float length = glm::distance(_stitchStart.texture, _stitchEnd.texture);
        // The crossing splits the thread in the picture's pixels: of 40 pixels crossed at 0.3, 12
        // lie on one side and 28 on the other. The shorter side must reach the minimum.
        const float left = length * crossing->onSecond, right = length - left;
        if (std::min(left, right) < static_cast<float>(minStitchUVSideLength)) {
            GameLog::Log("stitch side lenght too short, stitch2dLineUVLeftLength: {} stitch2dLineUVRightLength: {}",
                         left, right);
            break;
        }
        isWorkingInWound();
        // Between wall vertices at 0.4 and 0.6, a crossing halfway gives a stitch at 0.5 along the
        // wound.
        const float place = from.distanceStart + (to.distanceStart - from.distanceStart) * crossing->onFirst;
        _stitches.add(std::clamp(place, 0.f, _woundTotalLength));
        ++_stitchCount;
        paintStitch();
        sewYarn(_meshRenderer->object(), _stitchStart.point, _stitchEnd.point, *_mainCamera);
        AudioManager::Instance()->PlaySFX(AudioEventsType::ApplyStitch);
        changeWoundReadyRatio(_stitches.closedLength(stitchCloseDistance) / _woundTotalLength);
        return;
    }
    // Reached when nothing was crossed, too; a good stitch has returned before.
    failStitch();
}

void EnterWound::paintStitch() {
    const auto toss = [] { return Random::ofThisThread().between(0, 1) == 1; };
    // Tossed once for both pictures, so that the stitch doesn't change its look when the
    // antiseptic uncovers the healed one.
    const bool flips[] = {toss(), toss(), toss(), toss()};
    const glm::ivec2 from = _stitchStart.texture, to = _stitchEnd.texture;
    const auto paint = [&](Texture& skin, std::vector<Color>& pixels) {
        const int mark = widthOf(stitchWoundTexture);
        if (mark > 0) {
            TextureDraw::drawTextureInPosColors(skin, from.x, from.y, pixels, _stitchWoundPixels, skin.width(), mark,
                                                flips[0], flips[1]);
            TextureDraw::drawTextureInPosColors(skin, to.x, to.y, pixels, _stitchWoundPixels, skin.width(), mark,
                                                flips[2], flips[3]);
        }
        TextureDraw::DrawAALineWidthColors(skin, from.x, from.y, to.x, to.y, stitchlineWidth, threadColor, pixels,
                                           skin.width());
    };
    paint(*_cloneMeshTexture, _cloneMeshPixels);
    if (_cloneHealTexture) paint(*_cloneHealTexture, _cloneHealPixels);
}

// Walls

void EnterWound::updateCut(float dt) {
    updateCutWallPoints(dt, _pointsRightWall, 1);
    updateCutWallPoints(dt, _pointsLeftWall, -1);
    // Cleared after both walls, or the second would ease open while the first has jumped.
    _woundStartOpen = false;
    openSkin();
    // Comes last, since it may start the next step, and the walls of this frame still belong to
    // the old one.
    checkCloseWound();
}

void EnterWound::openSkin() {
    for (std::size_t i = 0; i < _nearestWall.size(); ++i) {
        const WoundVertex& wall = _pointsRightWall[_nearestWall[i]];
        // The opening that a full cut would have at this place. The wall's present share of it
        // moves the skin: half open means half the way to the open shape. At places where a full
        // cut doesn't open, nothing moves.
        const float widest = openingAt(wall.distanceStart, _woundTotalLength, cutFactor);
        if (widest > 0) _meshVertices[i] += _openWay[i] * std::min(1.f, wall.currentDelta / widest);
    }
}

void EnterWound::updateCutWallPoints(float deltaTime, std::vector<WoundVertex>& wall, float deltaMultiplier) {
    // Stitches are measured from the wound's start, a cut from where it began.
    const bool fromEnd = _cutDirection < 0 && stateOfWalls() != EnterWoundState::Stitch;
    for (WoundVertex& vertex : wall) {
        const float place = fromEnd ? _woundTotalLength - vertex.distanceStart : vertex.distanceStart;
        // The cut hasn't come this far, so the wall stays closed here.
        if (place > _woundCurrentLength) continue;
        const float wanted = getcenterDelta(place);
        float& delta = vertex.currentDelta;
        // Closing is immediate, so a stitch pulls the walls together at once. Opening is eased:
        // with an elasticity of 10 and 60 frames a second, a tenth of what is missing is added in
        // each frame.
        if (wanted < delta || _woundStartOpen)
            delta = wanted;
        else
            delta += std::min(1.f, 60 * deltaTime / _internalSkinElasticity) * (wanted - delta);
        // With an open shape, `openSkin` moves the vertices instead, and here just the opening is
        // kept up to date.
        if (_openWay.empty()) _meshVertices[vertex.vertexNumber] += _woundHorizontaldirection * delta * deltaMultiplier;
    }
}

EnterWoundState EnterWound::stateOfWalls() const {
    const StatePartDef* last = stepAt(_currentStateIndex - 1);
    // After the last step the walls keep to its rules, so a finished cut stays open and doesn't
    // fall back to the empty step.
    return stepAt(_currentStateIndex) || !last ? step().state : last->state;
}

float EnterWound::getcenterDelta(float posLength) const {
    switch (stateOfWalls()) {
        case EnterWoundState::Cut:
        // Takes the length so far rather than the whole wound, so the opening follows the tip as
        // the cut grows.
        case EnterWoundState::RemoveGlass: return openingAt(posLength, _woundCurrentLength, _internalCutFactor);
        case EnterWoundState::Stitch: {
            const Stitches::Gap gap = _stitches.gapAt(posLength);
            // Each gap between stitches opens like a small wound of its own, measured from where
            // the gap starts. One no longer than `stitchCloseDistance` is held shut.
            return gap.length > stitchCloseDistance ? openingAt(posLength - gap.start, gap.length, _internalCutFactor)
                                                    : 0;
        }
        default: return 0;
    }
}

void EnterWound::checkCloseWound() {
    // Asked in each frame, but acts once: the flag is set before the step changes, and
    // `startStitching` clears it for another row of stitches.
    if (step().state != EnterWoundState::Stitch || _stitchWoundClosed || !_stitches.isClosed(stitchCloseDistance))
        return;
    _stitchWoundClosed = true;
    calculateStitchEfficiency(woundSize, _stitchCount);
    changeToNextState();
    GameLog::Log("Wound closed");
}

}  // namespace game

/*
 * Takes a lump off the body in three states: cutting around it, dragging it to the tray, and
 * painting the place beneath. Touches arrive through checkHit() and pressInMesh(), which cut
 * outlines, move the drag's goal or paint; the deformers "cut" and "drag" then shape the lump
 * frame by frame and decide when their state is over. changeToState() ends the old state before it
 * starts the next. Within the painting, ptState of underTumorConfig tells burning from healing.
 * Cut and drag share _tumorMeshVertices, which internalStart() has to fill before either runs.
 */
#include "game/surgery/wounds/tumor_removal.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/component_types.h"
#include "engine/scene/easing.h"
#include "game/profile/profile_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/effects/vfx_manager.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include <algorithm>

namespace game {
namespace {

const Registered<TumorRemoval> registered;

// The cut, the drag, the burning and the healing. endState() reports the first two and paintArea()
// the others, so a new step has to be counted here too.
constexpr int progressSteps = 4;
/// Towards the camera: all of a lump has to clear the tray's rim.
constexpr float heightAboveTray = 0.3f;
// carry() closes a share of the gap per frame. Once this little is left, it sets the lump on its
// goal and lets the landing finish.
constexpr float atRest = 0.001f;
/// To the tray, as a part of the screen's height.
constexpr float shortestWay = 0.1f;
/// How far a lump leans that was cut free, in degrees.
constexpr float askew = 7, secondsOfRocking = 0.9f;
/// Between what a guide lies around and the guide, in pixels of the canvas.
constexpr float ringWidth = 32;

float gameSeconds() { return static_cast<float>(Clock::get().gameTime()); }

}  // namespace

void TumorRemovalVfxEventConfig::describe(Fields& fields) {
    VfxEventConfig::describe(fields);
    describeMembers(fields, MEMBERS(eventToShowVFX, tumorStateToShowVFX));
}

void ToolMessages::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(correctTool, wrongTool, mistake, inactivity));
}

void TumorRemoval::describe(Fields& fields) {
    WoundBase::describe(fields);
    describeMembers(
        fields,
        MEMBERS(tumorMeshFilter, _meshRenderer, baseCollider, tumorCollider, scalpelStop, matrixShortDivision,
                matrixLargeDivision, healFractionNeeded, hasNeck, distanceToCut, tumorRepelDistance, bodyRepelDistance,
                skinElasticity, burnBrushTexture, healBrushTexture, underTumorTexture, dragElasticity, dragRadious,
                dragBreakDistance, pickTumorMessage, dropInTrayMessage, useLaserMessage, useAntisepticMessage,
                cutMessages, pickMessages, burnMessages, healMessages, VfxsForStates));
    // internalStart() takes these for granted: it reads submesh 1, builds an outline from the
    // marked vertices and copies the start picture through its pointer.
    fields.check([this] {
        const auto& body = _myMeshFilter->sharedMesh();
        if (body->submeshCount() < 2 || body->channel("marks").empty())
            throw ContentError(body->name + " needs a second submesh under the lump, and a marked ring around it");
        if (!underTumorTexture.start || !underTumorTexture.burn || !underTumorTexture.heal)
            throw ContentError("the place under a lump needs three pictures");
    });
}

// The start

void TumorRemoval::internalStart() {
    WoundBase::internalStart();
    // Fills triangleSubmesh, by which pressInMesh() knows a hit on the place under the lump from
    // one on the skin around it.
    getSubmeshTriangleInfo(1);
    Material& area = _meshRenderer->material(1);
    // Painting edits this texture in place, so it gets a copy and the loaded start picture stays
    // as it was.
    area.texture = underTumorTexture.start->copy();
    // Has to exist before changeToState() below, because SetVfxForCurrentState() reads ptState in
    // every state, even during the cut.
    underTumorConfig.emplace(_meshRenderer->sharedMaterial(1), PaintTextureState::Start, underTumorTexture,
                             area.texture, matrixShortDivision, matrixLargeDivision, healFractionNeeded);
    _tumorMeshVertices = tumorMeshFilter->mesh().vertices();
    _tumorOutline = CutOutline(*tumorMeshFilter, 0);
    _underTumorOutline = CutOutline(*_myMeshFilter, 1);
    _underTumorOutline.turnInwards();
    _bodyOutline = CutOutline(*_myMeshFilter, 0, CutOutline::Vertices::Marked);
    _bodyOutline.turnInwards();
    _burnBrushPixels = burnBrushTexture->colors();
    _healBrushPixels = healBrushTexture->colors();
    _operationstage->addSurgeryAction(progressSteps);
    _operationstage->setProgressSteps(progressSteps);
    changeToState(TumorState::RepelCut);
}

void TumorRemoval::internalEnable() {
    WoundBase::internalEnable();
    // Bound to the wound being enabled and not to a state, so skin that was cut last goes on
    // opening while the lump is dragged.
    addDeformer("opening", [this](float dt) { updateRepelMesh(dt); });
}

void TumorRemoval::internalDisable() {
    WoundBase::internalDisable();
    removeDeformer("opening");
}

// Canvas positions depend on the camera, so the guides are measured once it has come to rest. A
// bed of 200 by 150 pixels gives a ring of 232 by 182.
void TumorRemoval::OnCameraFinishedMovement() {
    std::vector<glm::vec3> lump = tumorMeshFilter->sharedMesh()->vertices();
    for (glm::vec3& vertex : lump)
        vertex = tumorMeshFilter->object().toWorldPoint(vertex * tumorMeshFilter->meshScale());
    const CanvasArea seen = canvasArea(lump), bed = canvasArea(_bodyOutline.places());
    const glm::vec2 aroundBed = bed.size() + ringWidth;
    if (hasNeck)
        _woundHelperLogic->setTumorPosition(bed.middle(), aroundBed);
    else
        _woundHelperLogic->setTumorPosition(seen.middle(), seen.size() + ringWidth);
    _woundHelperLogic->setPolypsPositions({bed.middle()}, aroundBed);
    _woundHelperLogic->activeHelper(HelperType::Tumor);
}

// Says again what the step under way asks for, after an emergency. The cut has no such message,
// and once ptState is Heal nothing is left to ask for.
void TumorRemoval::onEndQte() {
    if (_currentState == TumorState::Remove) _operationstage->showSpecialMessage(pickTumorMessage);
    if (_currentState != TumorState::PaintTexture) return;
    if (underTumorConfig->ptState == PaintTextureState::Start) _operationstage->showSpecialMessage(useLaserMessage);
    if (underTumorConfig->ptState == PaintTextureState::Burn) _operationstage->showSpecialMessage(useAntisepticMessage);
}

// Steps

void TumorRemoval::changeToState(TumorState state) {
    // _currentState is already the new state while endState() runs, hence the old one is passed
    // along. At the first call the old one is None, so no progress step is counted.
    const TumorState old = std::exchange(_currentState, state);
    if (old != TumorState::None) endState(old);
    startState(state);
}

void TumorRemoval::endState(TumorState state) {
    cancelWorkingInWound();
    if (state == TumorState::RepelCut) {
        // This is called from inside the deformer it removes: updateRepelTumor() changes the state
        // itself, and so does arriveOnTray() within "drag". What follows the change in those
        // methods still runs.
        removeDeformer("cut");
        // The lump may be free before the scalpel has come all the way round. No skin is left standing there.
        _underTumorOutline.cutRest();
        _bodyOutline.cutRest();
    }
    if (state == TumorState::Remove) {
        AudioManager::Instance()->PlaySFX(AudioEventsType::ReleaseTumor);
        removeDeformer("drag");
        if (_trayHighlight) _trayHighlight->setActive(false);
    }
    _operationstage->succeedProgressStep();
}

void TumorRemoval::startState(TumorState state) {
    _operationstage->operationChangeState();
    _operationstage->ResetToolGlows();
    SetVfxForCurrentState();
    _operationstage->SetSpecialSFXState(state == TumorState::RepelCut ? SpecialSFXState::TumorRemoval
                                                                      : SpecialSFXState::None);
    // Rays are to reach what is worked on.
    baseCollider->setEnabled(state != TumorState::Remove);
    // While cutting, the body and the stop catch the rays; while dragging, the lump alone; while
    // painting, the body alone.
    tumorCollider->setEnabled(state == TumorState::Remove);
    scalpelStop->setEnabled(state == TumorState::RepelCut);
    _messages = state == TumorState::RepelCut ? cutMessages : state == TumorState::Remove ? pickMessages : burnMessages;
    // The reminder in the base class reads this field and not _messages, so the two have to change
    // together, as they do in finishBurn().
    _inactivityMessage = _messages.inactivity;
    switch (state) {
        case TumorState::RepelCut:
            addDeformer("cut", [this](float dt) { updateRepelTumor(dt); });
            _operationstage->ShowSelectToolGlow(OperationToolEntries::SCALPEL);
            break;
        case TumorState::Remove:
            _dragBreakFromBody = _isPressing = _isDraging = _isDroppedOnTray = false;
            _dragDesiredPos = _dragCurrentPos = tumorMeshFilter->object().position();
            // The shape the cut has left becomes the rest shape. updateDraging() bends it afresh
            // every frame; bending the last result instead would add the pulls up.
            _cloneTumorMeshVertices = _tumorMeshVertices;
            addDeformer("drag", [this](float dt) { updateDraging(dt); });
            start(rock());
            _operationstage->ShowSelectToolGlow(OperationToolEntries::FORCEPS);
            _operationstage->showSpecialMessage(pickTumorMessage);
            updateDragHelperPositions();
            _woundHelperLogic->activeHelper(HelperType::Drag);
            break;
        case TumorState::PaintTexture:
            _operationstage->ShowSelectToolGlow(OperationToolEntries::LASER);
            _operationstage->showSpecialMessage(useLaserMessage);
            _efficiencyTimer = 0;
            _woundHelperLogic->activeHelper(HelperType::Polyp);
            break;
        case TumorState::None: break;
    }
}

// Both the state and ptState have to match, and the first match wins. ptState stays Start
// throughout the cut and the drag, so entries for those states need Start as well.
void TumorRemoval::SetVfxForCurrentState() {
    const auto config = std::ranges::find_if(VfxsForStates, [&](const auto& each) {
        return each.eventToShowVFX == _currentState && each.tumorStateToShowVFX == underTumorConfig->ptState;
    });
    _healedVfxToShowOnCurrentState = config == VfxsForStates.end() ? VFXId::Unassigned : config->vfxToShow;
}

void TumorRemoval::onPress(glm::vec2 fingerPos) {
    WoundBase::onPress(fingerPos);
    _wasHeld = false;
}

void TumorRemoval::onRelease() {
    WoundBase::onRelease();
    const bool hasForceps = _operationstage->getCurrentSelectedTool() == OperationToolEntries::FORCEPS;
    // A miss is a touch with the forceps that never got hold of the lump; dragPress() sets
    // _wasHeld. Once the lump has been dropped over the tray, touching beside it is no miss.
    if (_currentState == TumorState::Remove && hasForceps && !_wasHeld && !_isDroppedOnTray) tellOfMiss();
}

void TumorRemoval::checkHit(glm::vec2 fingerPos, MeshRenderer& filter, const RayHit& hit) {
    // The base hands hits on the body to pressInMesh(), where the painting is done. What follows
    // concerns the cut and the drag.
    WoundBase::checkHit(fingerPos, filter, hit);
    if (_currentState != TumorState::RepelCut && _currentState != TumorState::Remove) return;
    const bool isCutting = _currentState == TumorState::RepelCut;
    const OperationToolEntries tool = _operationstage->getCurrentSelectedTool();
    if (tool == OperationToolEntries::MAX) return;
    // The tool is judged before the place, so a wrong one is a mistake on the lump as well as on
    // the body.
    if (tool != (isCutting ? OperationToolEntries::SCALPEL : OperationToolEntries::FORCEPS))
        return _operationstage->operationMistake(_lastFingerPos);
    if (isCutting && &filter == _myMeshFilter.get()) cut(hit.point);
    if (!isCutting && &filter == tumorMeshFilter.get()) {
        isWorkingInWound();
        // Once free, the lump follows the finger at one fixed depth. The hit point lies on its
        // uneven surface and would push it to and fro along the line of sight.
        dragPress(_dragBreakFromBody ? underFinger(fingerPos, carryingDepth()) : hit.point);
    }
}

// The cut

void TumorRemoval::cut(const glm::vec3& point) {
    _woundHelperLogic->touchCorrectAction();
    // A wide screen enlarges the operation, and the way from the guide to the lump with it.
    const float reach = distanceToCut * worldSize();
    const int ofTumor = _tumorOutline.cut(point, reach);
    // Added up, not joined with a logical or, so that both skin outlines are cut by the same
    // touch.
    const int ofSkin = _underTumorOutline.cut(point, reach) + _bodyOutline.cut(point, reach);
    if (ofTumor + ofSkin == 0) return;
    // The time runs from the first cut that takes, not from the start of the state, so looking for
    // the place costs nothing.
    if (!std::exchange(_startedRepelCut, true)) _efficiencyStartTime = gameSeconds();
    isWorkingInWound();
    if (ofTumor == 0) return;
    const auto onCanvas = [this](const std::vector<glm::vec3>& places) {
        std::vector<glm::vec2> points;
        for (const glm::vec3& place : places) points.push_back(canvasPosition(place));
        return points;
    };
    _woundHelperLogic->setTumorCut(onCanvas(_tumorOutline.places(true)), onCanvas(_tumorOutline.places(false)));
    changeWoundReadyRatio(_tumorOutline.shareCut());
}

void TumorRemoval::updateRepelMesh(float dt) {
    // The skin opens, away from the middle.
    _underTumorOutline.giveWay(elasticShare(skinElasticity, dt), -bodyRepelDistance, _meshVertices);
    _bodyOutline.giveWay(elasticShare(skinElasticity, dt), -bodyRepelDistance, _meshVertices);
}

// Whether the lump is free is asked here and not in cut(), because its edge goes on giving way
// after the finger has stopped.
void TumorRemoval::updateRepelTumor(float dt) {
    _tumorOutline.giveWay(elasticShare(skinElasticity, dt), tumorRepelDistance, _tumorMeshVertices);
    showTumor();
    if (!_tumorOutline.isOpen()) return;
    GameLog::Log("tumor cut ready");
    changeToState(TumorState::Remove);
    _operationstage->ShowGoodFeedback();
    // Still counted from the first cut, since startState() leaves _efficiencyStartTime alone.
    // tearFree() sets it anew for the way to the tray.
    calculateRepelCutEfficiency(gameSeconds() - _efficiencyStartTime);
}

Routine TumorRemoval::rock() {
    SceneObject& lump = tumorMeshFilter->object();
    // Each frame leans from this rotation, so the leans don't add up. After 0.9 seconds the easing
    // has reached 1 and the lump rests at 7 degrees; torn off earlier, it keeps the lean of that
    // moment.
    const glm::quat upright = lump.localRotation();
    for (float time = 0; time < secondsOfRocking && !_dragBreakFromBody;) {
        time += Clock::get().delta();
        const float lean = askew * eased(Easing::elasticOut, std::min(time / secondsOfRocking, 1.f));
        lump.setLocalRotation(glm::angleAxis(glm::radians(lean), glm::vec3(0, 0, 1)) * upright);
        co_await nextFrame();
    }
}

void TumorRemoval::showTumor() {
    Mesh& mesh = tumorMeshFilter->mesh();
    mesh.setVertices(_tumorMeshVertices);
    mesh.recalculateNormals();
}

// The drag

void TumorRemoval::dragPress(const glm::vec3& spacePoint) {
    _isPressing = _wasHeld = true;
    // The first touch of a drag takes hold and moves nothing. Later ones add the way since the
    // last touch to the goal, so the lump doesn't jump to the finger. Taking it up again after a
    // drop beside the tray starts here too.
    if (!std::exchange(_isDraging, true)) {
        _lastDragPoint = _currentDragMeshPoint = spacePoint;
        _pull.grab(tumorMeshFilter->object().toLocalPoint(spacePoint));
        _dragDesiredPos = _dragCurrentPos = tumorMeshFilter->object().position();
    } else {
        const glm::vec3 way = spacePoint - std::exchange(_lastDragPoint, spacePoint);
        _dragDesiredPos += _dragBreakFromBody ? way : glm::vec3(way.x, 0, way.z);
        _currentDragMeshPoint = spacePoint;
        if (_dragBreakFromBody) _trayHighlight->setActive(true);
    }
    _woundHelperLogic->touchCorrectAction();
    updateDragHelperPositions();
}

void TumorRemoval::updateDraging(float dt) {
    // _isPressing is cleared at the end of every call and set again by dragPress(). Finding it
    // unset therefore means that no touch has held the lump since the last frame.
    if (_isDraging && !_isPressing) {
        _isDraging = false;
        if (_dragBreakFromBody) _trayHighlight->setActive(false);
        const glm::vec3 place = _mainCamera->worldToScreen(_dragDesiredPos);
        const glm::vec2 inside = _operationstage->withinReach(place);
        if (inside != glm::vec2(place)) _dragDesiredPos = underFinger(inside, place.z);
        // Judged by the goal, which may be ahead of the lump on the screen. The finger over the
        // tray is enough, too, as it may hold the lump by its edge.
        _isDroppedOnTray = _dragBreakFromBody && (checkIfOnTray(_dragDesiredPos) || isFingerOverTray());
        if (!_dragBreakFromBody && !_operationstage->isPaused()) tellOfSlip();
        if (_dragBreakFromBody && !_isDroppedOnTray) askForTray();
    }
    if (_dragBreakFromBody) {
        // Comes before carry(), because it moves both the goal and the current place to suit the
        // new size.
        shrinkTowardsTray();
        carry(dt);
    } else
        stretch(dt);
    _isPressing = false;
    _tumorMeshVertices = _pull.shape(_cloneTumorMeshVertices, dragRadious);
    showTumor();
}

// The held point is kept in the world and turned into the lump's space at each call, since the
// lump moves and shrinks meanwhile.
void TumorRemoval::pull() { _pull.pullTo(tumorMeshFilter->object().toLocalPoint(_currentDragMeshPoint)); }

void TumorRemoval::carry(float dt) {
    const glm::vec3 gap = _dragDesiredPos - _dragCurrentPos;
    if (glm::length(gap) > atRest) {
        moveTumor(_dragCurrentPos + gap * elasticShare(dragElasticity, dt));
        pull();
        return updateDragHelperPositions();
    }
    moveTumor(_dragDesiredPos);
    _pull.springBack(dragElasticity, dt);
    if (isLanding()) arriveOnTray();
}

void TumorRemoval::shrinkTowardsTray() {
    if (!_isPressing) return;
    SceneObject& lump = tumorMeshFilter->object();
    // The size follows the height on the screen. Torn free at 0.5 with the tray's edge at 0.8, a
    // lump at 0.65 is half way between its two sizes. Goal and place then move towards the held
    // point by the same factor as the size.
    const float height = _mainCamera->worldToViewport(_dragCurrentPos).y,
                way = glm::clamp((height - _tornAt) / (trayBottom - _tornAt), 0.f, 1.f),
                size = glm::mix(_sizeWhenTorn, sizeOnTray, way), change = size / lump.localScale().x;
    // It stays in the forceps.
    for (glm::vec3* place : {&_dragDesiredPos, &_dragCurrentPos})
        *place = _currentDragMeshPoint + (*place - _currentDragMeshPoint) * change;
    lump.setLocalScale(glm::vec3(size));
}

void TumorRemoval::stretch(float dt) {
    if (!_isDraging) return _pull.springBack(dragElasticity, dt);
    pull();
    // An attached lump stays where it is, so this is the whole way the finger has dragged it since
    // taking hold. With a limit of 0.1, a pull of 0.06 in both x and z (0.085) holds and one of
    // 0.08 in both (0.113) tears.
    if (glm::distance(_dragDesiredPos, _dragCurrentPos) >= dragBreakDistance) tearFree();
}

void TumorRemoval::tearFree() {
    _dragBreakFromBody = true;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ReleaseTumor);
    // Has to come before moveTray(), which needs the animator set here, and before dragPress()
    // next switches on the highlight.
    placeTray();
    moveTray("EnterTray");

    // It comes up along the line of sight, and so stays in the forceps.
    const auto lifted = [this](const glm::vec3& place) {
        return underFinger(_mainCamera->worldToScreen(place), carryingDepth());
    };
    // Nearer things look larger, so the size shrinks with the depth: lifted from depth 2 to 1, the
    // lump gets scale 0.5 and looks unchanged. The old depth has to be read before the lump moves.
    _sizeWhenTorn = carryingDepth() / depthOf(_dragCurrentPos);
    // Keeps at least shortestWay between here and the tray's edge, so shrinkTowardsTray() never
    // divides by zero, even for a lump torn free right beside the tray.
    _tornAt = std::min(_mainCamera->worldToViewport(_dragCurrentPos).y, trayBottom - shortestWay);
    tumorMeshFilter->object().setLocalScale(glm::vec3(_sizeWhenTorn));
    _dragDesiredPos = lifted(_dragDesiredPos);
    moveTumor(lifted(_dragCurrentPos));
    takeUp(tumorMeshFilter->object());
    _lastDragPoint = _currentDragMeshPoint = lifted(_lastDragPoint);
    // The finger is ahead of the lump by the gap between goal and place. Without that gap the
    // point is the spot on the lump that was held, and pull() then stretches it to the finger
    // again.
    _pull.grab(tumorMeshFilter->object().toLocalPoint(_lastDragPoint - (_dragDesiredPos - _dragCurrentPos)));
    pull();

    _operationstage->showReminder(dropInTrayMessage);
    _efficiencyStartTime = gameSeconds();
}

float TumorRemoval::carryingDepth() const { return trayDepth() - heightAboveTray; }

void TumorRemoval::arriveOnTray() {
    GameLog::Log("tumor in tray ready");
    _operationstage->ShowSilentGoodFeedback();
    calculatePincerToTrayEfficiency(gameSeconds() - _efficiencyStartTime);
    changeToState(TumorState::PaintTexture);
    // layOnTray() multiplies the scale by sizeOnTray. Without the reset, what the lump lost on the
    // way would be taken off twice.
    tumorMeshFilter->object().setLocalScale(glm::vec3(1));
    layOnTray(tumorMeshFilter->object(), 0, 1);
    // By now the lump hangs on the tray and leaves with it.
    moveTray("ExitTray");
    changeWoundReadyRatio(1);
}

void TumorRemoval::moveTumor(const glm::vec3& place) {
    _dragCurrentPos = place;
    tumorMeshFilter->object().setPosition(place);
}

void TumorRemoval::updateDragHelperPositions() {
    std::vector<glm::vec2> positions;
    if (!isLanding()) positions.push_back(canvasPosition(tumorMeshFilter->object().position()));
    _woundHelperLogic->setDragPositions(positions);
}

// The place under the lump

void TumorRemoval::pressInMesh(const glm::vec3& relativePoint, const RayHit& hit) {
    WoundBase::pressInMesh(relativePoint, hit);
    if (_currentState != TumorState::PaintTexture) return;
    _woundHelperLogic->touchCorrectAction();
    if (!triangleSubmesh.contains(hit.triangle)) return;
    // ptState names the look already reached: from Start the laser works towards Burn, from Burn
    // the applicator works towards Heal. At Heal a touch paints nothing more.
    if (underTumorConfig->ptState == PaintTextureState::Start)
        paintArea(hit, OperationToolEntries::LASER, PaintTextureState::Burn, *burnBrushTexture, _burnBrushPixels);
    else if (underTumorConfig->ptState == PaintTextureState::Burn)
        paintArea(hit, OperationToolEntries::APPLICATOR, PaintTextureState::Heal, *healBrushTexture, _healBrushPixels);
}

void TumorRemoval::paintArea(const RayHit& hit, OperationToolEntries tool, PaintTextureState look, const Texture& brush,
                             const std::vector<Color>& brushPixels) {
    const OperationToolEntries selected = _operationstage->getCurrentSelectedTool();
    if (selected == OperationToolEntries::MAX) return;
    if (selected != tool) return _operationstage->operationMistake(_lastFingerPos);
    isWorkingInWound();
    // Counts the time of touches with the right tool, unlike the cut and the drag, which are timed
    // by the clock from start to end.
    _efficiencyTimer += secondsOfTouch();
    PaintTextureConfig& area = *underTumorConfig;
    if (!paintOrFinish(area, hit.uv, look, brush, brushPixels)) return;
    _operationstage->ShowGoodFeedback();
    // The work's end may start an emergency, so what follows from it comes last.
    cancelWorkingInWound();
    _operationstage->succeedProgressStep();
    _operationstage->operationChangeState();
    // paintOrFinish() has moved ptState to Burn, so this finds the entry for Burn, and its effect
    // is played below. Healing looks up nothing and keeps that choice.
    if (look == PaintTextureState::Burn) SetVfxForCurrentState();
    if (look == PaintTextureState::Burn)
        finishBurn();
    else
        finishHeal();
    VFXManager::Instance()->PlayWorldVFX(_healedVfxToShowOnCurrentState, hit.point);
}

void TumorRemoval::finishBurn() {
    _operationstage->ResetToolGlows();
    _operationstage->ShowSelectToolGlow(OperationToolEntries::APPLICATOR);
    _operationstage->showSpecialMessage(useAntisepticMessage);
    _woundHelperLogic->activeHelper(HelperType::Polyp);
    _messages = healMessages;
    _inactivityMessage = healMessages.inactivity;
    // Read and cleared in one go, as the healing is timed with the same field.
    calculateLaserEfficiency(woundSize, std::exchange(_efficiencyTimer, 0.f));
}

void TumorRemoval::finishHeal() {
    ProfileManager::Instance()->LocalProfileData->SetToolUsage(static_cast<int>(HelperType::Tumor));
    calculateAntisepticWoundEfficiency(woundSize, _efficiencyTimer);
    woundReady();
}

}  // namespace game

/*
 * Lets the forceps pull an object out of a wound and put it on the tray, as one step of the
 * wound's work. A press picks a piece, moving the finger slides it along its own axis until it is
 * free and then carries it, and a release drops it on the tray or puts it down. Glass pulled the
 * wrong way breaks, and from then on its parts take the place of the whole. The picked piece ties
 * the three touch handlers together and can be cleared in the middle of a press. The step ends
 * when every piece in play is on the tray.
 */
#include "game/surgery/wounds/glass_removal.h"

#include "engine/render/camera.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "game/surgery/look/surgery_hand.h"
#include "game/surgery/tools/finger_reach.h"
#include "game/ui/audio_manager.h"
#include "game/ui/effects/vfx_manager.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<GlassRemoval> registered;

constexpr glm::vec4 innerEnd{1, 0, 0, 1}, outerEnd{0, 1, 0, 1};
/// The cosine between finger and axis from which on a pull goes the wrong way.
constexpr float againstAxis = -0.7f;
/// Of the arrow that shows the way out, in pixels of the canvas.
constexpr float arrowGap = 16, arrowLength = 110;

struct PieceSounds {
    AudioEventsType grab, onTray;
};

// The first kind that applies wins, glass before metal before wood. With none of them both sounds
// are None.
PieceSounds soundsOf(bool isGlass, bool isMetal, bool isWood) {
    using enum AudioEventsType;
    if (isGlass) return {RemoveGlassAction, DropGlassOnTray};
    if (isMetal) return {RemoveMetalAction, ReleaseMetalInTray};
    if (isWood) return {RemoveWoodAction, ReleaseWoodInTray};
    return {None, None};
}

}  // namespace

void GlassRemoval::describe(Fields& fields) {
    EnterWound::describe(fields);
    describeMembers(fields, MEMBERS(bigGlass, glassParts, isGlass, isMetal, isWood, withItemCutFactor,
                                    removeSkinElasticity, glassPiecesHeightDifference, glassBreakMessage));
}

// The start

void GlassRemoval::internalStart() {
    // Flags that are already set stay set; the object's name can only add to them. Glass skips
    // this, so it keeps its own sounds.
    if (!isGlass) {
        isMetal |= object().name.find("Metal") != std::string::npos;
        isWood |= object().name.find("Wood") != std::string::npos;
    }
    // The first step may ask for them.
    _glassPiece.emplace(makePiece(*bigGlass));
    for (const auto& part : glassParts) {
        _glassPieces.push_back(makePiece(*part));
        // makePiece leaves its object active, so the parts are hidden again until the glass
        // breaks.
        part->setActive(false);
    }
    EnterWound::internalStart();
}

ScatterPiece GlassRemoval::makePiece(SceneObject& object) const {
    object.setActive(true);
    ScatterPiece piece(object);
    calculateGlassDir(piece);
    return piece;
}

// Reads the axis from two marked vertices, red for the inner end and green for the outer, compared
// exactly. Both are stored as world points of this moment and don't follow the piece later.
void GlassRemoval::calculateGlassDir(ScatterPiece& piece) {
    const Mesh& mesh = *piece.partMeshFilter->sharedMesh();
    const std::vector<glm::vec4>& marks = mesh.channel("marks");
    int ends = 0;
    for (std::size_t i = 0; i < marks.size(); ++i) {
        const bool isInner = marks[i] == innerEnd;
        if (!isInner && marks[i] != outerEnd) continue;
        ++ends;
        (isInner ? piece.bottonPos : piece.topPos) = piece.partTransform->toWorldPoint(mesh.vertices()[i]);
    }
    if (ends != 2) return GameLog::LogError("Direction vertices not found for glass piece {}", mesh.name);
    // A piece is free once it has moved by the distance between its two ends.
    piece.fullRemovalDistance = glm::distance(piece.topPos, piece.bottonPos);
    piece.removeDirection = glm::normalize(piece.topPos - piece.bottonPos);
}

void GlassRemoval::OnCameraFinishedMovement() {
    EnterWound::OnCameraFinishedMovement();
    updateGlassHelperPositions();
    // Serves a removal that is the first step. For a later one startState shows the helper.
    if (step().state == EnterWoundState::RemoveGlass) _woundHelperLogic->activeHelper(HelperType::DragDirection);
    placeTray();
    moveTray("EnterTray");
}

void GlassRemoval::startState(const StatePartDef& stateDef) {
    EnterWound::startState(stateDef);
    if (stateDef.state != EnterWoundState::RemoveGlass) return;
    _glassBroken = false;
    _glassPiecesOnTray = _glassPiecesOutsideTheBody = 0;
    // The object holds the wound open over its full length, with its own opening factors, until
    // leaveBody sets the cut factor back.
    _woundCurrentLength = _woundTotalLength;
    _woundStartOpen = true;
    _internalCutFactor = withItemCutFactor;
    _internalSkinElasticity = removeSkinElasticity;
    _operationstage->ShowSelectToolGlow(OperationToolEntries::FORCEPS);
    // What was deep inside shows up, and can be taken.
    if (auto* animator = bigGlass->component<Animator>()) animator->play("Found");
    _glassPiece->partCollider->setEnabled(true);
    if (_currentStateIndex > 0) showWay();
    // Fingers are to reach what sticks in the body.
    if (auto* body = _myMeshFilter->object().component<MeshCollider>()) body->setEnabled(false);
}

void GlassRemoval::endState(const StatePartDef& stateDef) {
    EnterWound::endState(stateDef);
    if (stateDef.state != EnterWoundState::RemoveGlass) return;
    if (_trayHighlight) _trayHighlight->setActive(false);
    if (auto* body = _myMeshFilter->object().component<MeshCollider>()) body->setEnabled(true);
}

// The pieces in play: the whole until it breaks, then its parts. The pointers lead into the
// members themselves, so they hold only while _glassPieces doesn't grow.
std::vector<ScatterPiece*> GlassRemoval::pieces() {
    if (!_glassBroken) return {&*_glassPiece};
    std::vector<ScatterPiece*> all;
    for (ScatterPiece& piece : _glassPieces) all.push_back(&piece);
    return all;
}

// Null for anything that is not in play, which makes it the filter for what the forceps can grab.
ScatterPiece* GlassRemoval::pieceOf(const SceneObject& object) {
    for (ScatterPiece* piece : pieces())
        if (piece->partTransform.get() == &object) return piece;
    return nullptr;
}

// Taking

void GlassRemoval::onPress(glm::vec2 fingerPos) {
    EnterWound::onPress(fingerPos);
    if (step().state != EnterWoundState::RemoveGlass) return;
    const OperationToolEntries tool = _operationstage->getCurrentSelectedTool();
    if (tool == OperationToolEntries::MAX) return;
    // The MAX entry passes in silence above, while any real tool other than the forceps counts as
    // a mistake.
    if (tool != OperationToolEntries::FORCEPS) return _operationstage->operationMistake(_lastFingerPos);
    _woundHelperLogic->touchCorrectAction();
    const auto hit = grabbed(fingerPos, [this](const SceneObject& object) { return pieceOf(object); });
    if (!hit) return tellOfMiss();
    _pickedPiece = pieceOf(*hit->object);
    if (!_glassBroken) AudioManager::Instance()->PlaySFX(soundsOf(isGlass, isMetal, isWood).grab);
    if (_pickedPiece->breakFromBody) lift(*_pickedPiece, _pickedPiece->carryingDepth);
    // The finger is followed in a plane at this depth. A stuck piece is held where it was hit, a
    // free one where it is carried.
    _dragCheckDistance = _pickedPiece->breakFromBody ? _pickedPiece->carryingDepth : depthOf(hit->point);
    // Where the forceps hold it, relative to the piece, so that the grip can be found again after
    // it has moved.
    _heldAt = hit->point - _pickedPiece->currentPos;
    _hasSlipped = false;
    _fingerAside = glm::vec2(0);
    _lastFingerPosInGlass = fingerPos;
    _lastDragPos = underFinger(fingerPos, _dragCheckDistance);
    isWorkingInWound();
    _trayHighlight->setActive(true);
}

void GlassRemoval::onPressing(glm::vec2 fingerPos) {
    EnterWound::onPressing(fingerPos);
    if (!_pickedPiece) return;
    ScatterPiece& piece = *_pickedPiece;
    const glm::vec3 before = piece.currentPos;
    follow(piece, fingerPos);
    // The pull may have gone against the axis, and then the piece has been let go and nothing is
    // held any more.
    if (!_pickedPiece) return;
    const glm::vec3 held = piece.currentPos + _heldAt;
    // What has come up to the tray only has to be let go.
    if (piece.breakFromBody || piece.currentPos != before || isAtTray(piece)) {
        // The forceps go back to it, wherever the finger is.
        if (std::exchange(_hasSlipped, false)) _fingerAside = fingerPos - glm::vec2(_mainCamera->worldToScreen(held));
    } else if (!_hasSlipped && SurgeryHand::slipsOff(*_mainCamera, held, fingerPos - _fingerAside)) {
        return slipOff();
    }
    // After a slip the finger drags nothing, so it doesn't count as a right action until the grip
    // is back.
    if (!_hasSlipped) _woundHelperLogic->touchCorrectAction();
}

// A free piece moves with the finger in all directions, a stuck one only along its axis. A finger
// that rests changes nothing.
void GlassRemoval::follow(ScatterPiece& piece, glm::vec2 fingerPos) {
    const glm::vec3 place = underFinger(fingerPos, _dragCheckDistance);
    if (place == _lastDragPos) return;
    updateGlassHelperPositions();
    if (piece.breakFromBody) {
        movePiece(piece, place - _lastDragPos);
        _lastDragPos = place;
    } else {
        _lastDragPos = place;
        pullOut(piece, fingerPos);
    }
}

// Measures the pull on the screen as a share of the axis seen there: with an axis of 200 pixels,
// 50 pixels along it take the piece a quarter of its way out. The shares add up over several
// grips, since the distance is kept in the piece.
void GlassRemoval::pullOut(ScatterPiece& piece, glm::vec2 fingerPos) {
    const auto onScreen = [&](const glm::vec3& point) { return glm::vec2(_mainCamera->worldToScreen(point)); };
    const glm::vec2 axis = onScreen(piece.topPos) - onScreen(piece.bottonPos), way = fingerPos - _lastFingerPosInGlass;
    const float length = glm::length(axis), along = length > 0 ? glm::dot(axis / length, way) : 0;
    // A finger that pulls may tremble: it goes the wrong way once it has gone back by its own size. Until then, only
    // what is new counts, so that nobody rubs it out.
    if (along < 0 && -along < fingerRadius * _mainCamera->pixelSize().y) return;
    // Reached only by a movement that counts. A small step back leaves the old position, so the
    // finger must pass it again before the piece moves on.
    _lastFingerPosInGlass = fingerPos;
    // Being wrong takes a clear direction too: 30 pixels back and 40 aside give -0.6, which is no
    // mistake and moves nothing, as the share below is cut off at zero.
    if (glm::length(way) > 0 && along / glm::length(way) <= againstAxis) return pullAgainstAxis();
    // An end-on axis has no direction on the screen: any pull will do.
    const float part = length > 0 ? std::max(0.f, along / length) : 1;
    const float step = part * piece.fullRemovalDistance;
    piece.removalDistance += step;
    movePiece(piece, piece.removeDirection * step);
    // Being free is tested first, because leaveBody lifts the piece itself.
    if (piece.removalDistance >= piece.fullRemovalDistance) return leaveBody(piece);
    if (comesUpToTray(piece)) takeUp(*piece.partTransform);
}

// The piece stays picked. onPressing takes hold again, with the finger's distance as an offset, as
// soon as the piece moves.
void GlassRemoval::slipOff() {
    _hasSlipped = true;
    // The empty jaws click.
    AudioManager::Instance()->PlaySFX(AudioEventsType::PickUpMetal);
    _operationstage->showReminder(step().mistakeMessage);
    showWay();
}

void GlassRemoval::leaveBody(ScatterPiece& piece) {
    piece.breakFromBody = true;
    _operationstage->ShowGoodFeedback();
    // Each hangs a little nearer than the one before, so that none goes through another.
    _dragCheckDistance = trayDepth() - glassPiecesHeightDifference * static_cast<float>(_glassPiecesOutsideTheBody + 1);
    lift(piece, _dragCheckDistance);
    // The drag goes on in another plane. With the old point, the next movement would add the
    // distance between the two planes and the piece would jump.
    _lastDragPos = underFinger(_lastFingerPos, _dragCheckDistance);
    // Only parts are counted. The skin stays stretched until the last of them is out, while a
    // whole object relaxes it at once.
    if (_glassBroken && ++_glassPiecesOutsideTheBody < static_cast<int>(_glassPieces.size())) return;
    _internalCutFactor = cutFactor;
}

// Glass breaks once, and its parts are what can be grabbed from then on. Anything else, and a part
// that is already broken off, only costs life and the grip.
void GlassRemoval::pullAgainstAxis() {
    const bool breaks = isGlass && !_glassBroken;
    if (breaks) {
        VFXManager::Instance()->PlayWorldVFX(_mistakeVfxToShowOnCurrentState, bigGlass->position());
        _glassBroken = true;
        bigGlass->setActive(false);
        for (const auto& part : glassParts) part->setActive(true);
    }
    _operationstage->ShowBadFeedback();
    _operationstage->InflictLifeDamange();
    // Of two messages the later one shows.
    if (breaks) _operationstage->showSpecialMessage(glassBreakMessage);
    // Lets go while the picked pointer still leads to the old whole, which is hidden but not
    // destroyed. The arrows are then drawn for the parts.
    letGo();
    showWay();
}

// Dropping

void GlassRemoval::letGo() {
    // What is still in the body goes on hiding in it, but not below the tray.
    if (!_pickedPiece->breakFromBody && !comesUpToTray(*_pickedPiece)) layDown(*_pickedPiece->partTransform);
    _pickedPiece = nullptr;
    _trayHighlight->setActive(false);
}

void GlassRemoval::onRelease() {
    EnterWound::onRelease();
    if (!_pickedPiece) return;
    ScatterPiece& piece = *_pickedPiece;
    // Clears the picked pointer, so the piece is kept in a reference for the rest of the release.
    letGo();
    // Has to come before the test for the tray, since it can move the piece.
    if (piece.breakFromBody) bringOntoScreen(piece, _dragCheckDistance);
    if (isAtTray(piece)) {
        dropOnTray(piece);
    } else if (piece.breakFromBody) {
        askForTray();
        putDown(piece);
    } else if (!_hasSlipped) {
        // A grip that slipped has already had its reminder in slipOff.
        tellOfSlip();
    }
    updateGlassHelperPositions();
}

// The outer end was stored at the start, so the way the piece has gone since is added to it.
bool GlassRemoval::comesUpToTray(const ScatterPiece& piece) const {
    return reachesTray(piece.topPos + piece.currentPos - piece.originalPos);
}

// A long object can count as being at the tray while its inner end is still in the body: it is
// enough that the finger is over the tray and the outer end reaches it.
bool GlassRemoval::isAtTray(const ScatterPiece& piece) const {
    return isDroppedOnTray(piece) || (isFingerOverTray() && comesUpToTray(piece));
}

void GlassRemoval::dropOnTray(ScatterPiece& piece) {
    // What lies on the tray can't be grabbed again.
    piece.partCollider->setEnabled(false);
    piece.pieceOnTray = true;
    _operationstage->ShowSilentGoodFeedback();
    AudioManager::Instance()->PlaySFX(soundsOf(isGlass, isMetal, isWood).onTray);
    const int all = _glassBroken ? static_cast<int>(_glassPieces.size()) : 1;
    layOnTray(*piece.partTransform, _glassPiecesOnTray, all);
    // The place on the tray takes the count before this piece, the share the count with it: the
    // second of four parts lies at place 1 and makes 0.5.
    changeWoundReadyRatio(static_cast<float>(++_glassPiecesOnTray) / static_cast<float>(all));
    if (_glassPiecesOnTray < all) return;
    moveTray("ExitTray");
    changeToNextState();
}

void GlassRemoval::showWay() {
    updateGlassHelperPositions();
    _woundHelperLogic->activeHelper(HelperType::DragDirection);
}

// Builds one helper point and one arrow for each piece that is not on the tray yet. The three
// lists are filled together, so equal indices belong to the same piece.
void GlassRemoval::updateGlassHelperPositions() {
    std::vector<glm::vec2> positions, from, to;
    for (const ScatterPiece* piece : pieces()) {
        if (piece->pieceOnTray) continue;
        positions.push_back(canvasPosition(piece->partTransform->position()));
        // Out along its axis, then onto the tray.
        const glm::vec3 pulled = piece->currentPos - piece->originalPos;
        const glm::vec2 outer = canvasPosition(piece->topPos + pulled);
        const glm::vec2 axis = outer - canvasPosition(piece->bottonPos + pulled);
        // An axis seen end-on is a pixel long at most and gives no direction, so such a piece gets
        // the arrow of a free one.
        const bool isStuck = !piece->breakFromBody && glm::length(axis) > 1;
        // The tray would cover an arrow above what is long.
        const glm::vec2 start = isStuck && !comesUpToTray(*piece) ? outer : positions.back();
        // Straight along the canvas's second axis unless something better is known, as when the
        // tray is missing or too close to point at.
        glm::vec2 way = isStuck ? axis : glm::vec2(0, arrowLength);
        float length = arrowLength;
        if (!isStuck && _trayObjTransform) {
            const glm::vec2 toTray = canvasPosition(_trayObjTransform->toWorldPoint(middleOfTray)) - start;
            if (glm::length(toTray) > 2 * arrowGap) way = toTray;
            // Lets the arrow end at the tray's middle at the latest: from 80 pixels away it is 80
            // - 16 = 64 long and, after the gap of 16, stops right there.
            length = std::min(arrowLength, glm::length(way) - arrowGap);
        }
        // The direction can't be zero here: it is an axis longer than 1, the fixed arrow, or a way
        // to the tray longer than two gaps.
        way = glm::normalize(way);
        from.push_back(start + way * arrowGap);
        to.push_back(start + way * (arrowGap + length));
    }
    _woundHelperLogic->setDragPositions(positions);
    _woundHelperLogic->setDragDirections(from, to);
}

}  // namespace game

/*
 * Lets the forceps stretch soft lumps until they come loose, then carries them to the tray.
 * Touches come in through checkHit, which only moves the position a piece wants to reach; the late
 * update then notices a release, moves the piece towards that position and reshapes its mesh. A
 * piece passes from attached to torn free to lying on the tray, and nothing here turns it back.
 * When the last one has landed, the tray leaves with all pieces and the action ends.
 */
#include "game/surgery/actions/operation_pick_objects_old_tumor.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/component_types.h"
#include "game/surgery/actions/new_tray_controller.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/ui/audio_manager.h"

#include <glm/geometric.hpp>

namespace game {
namespace {

const Registered<OperationPickObjectsOldTumor> registered;

// Easing covers only a share of the gap each time, so below this distance in world units the piece
// is put exactly on its goal.
constexpr float arrived = 0.001f;

}  // namespace

void OperationPickObjectsOldTumor::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(myMeshFilter, pickObjectsColliders, dragBreakDistance, dragBreakHeightDelta,
                                    dragElasticity, dragRadious, useDeformation, sizeOnTray));
    fields.check([this] { checkTray(pickObjectsColliders.size()); });
}

void OperationPickObjectsOldTumor::internalStart() {
    takeObjects(_pickObjects);
    for (PickObject& piece : _pickObjects) piece.dragDesiredPos = piece.dragCurrentPos;
    _objectsInTray = 0;
    _operationstage->ShowSelectToolGlow(OperationToolEntries::FORCEPS);
    updateDragHelperPositions();
    _woundHelperLogic->activeHelper(HelperType::Drag);
}

void OperationPickObjectsOldTumor::updateDragHelperPositions() {
    std::vector<glm::vec2> positions;
    for (const PickObject& piece : _pickObjects) {
        if (piece.onTray || isLanding(piece)) continue;
        const glm::vec3 place = piece.object().position();
        // On a piece that lies beside the tray, the dot would else be at its very edge.
        positions.push_back(piece.dragBreakFromBody ? markOn(place) : canvasPosition(place));
    }
    _woundHelperLogic->setDragPositions(positions);
}

// Tests the wanted position, not the current one: a released piece counts as landing, and loses
// its mark, while it is still trailing towards the tray.
bool OperationPickObjectsOldTumor::isLanding(const PickObject& piece) const {
    return piece.dragBreakFromBody && !piece.isBeingDrag &&
           _trayController->checkOverTray(_mainCamera->worldToScreen(piece.dragDesiredPos));
}

// The finger

void OperationPickObjectsOldTumor::onPress(glm::vec2 fingerPos) {
    TrayPickingBase::onPress(fingerPos);
    _wasHeld = false;
}

// The flag is cleared on press and set by dragPress, so a miss is told only if the whole touch
// never reached a piece.
void OperationPickObjectsOldTumor::onRelease() {
    if (_operationstage->getCurrentSelectedTool() == OperationToolEntries::FORCEPS && !_wasHeld) tellOfMiss();
}

void OperationPickObjectsOldTumor::checkHit(glm::vec2 fingerPos, MeshRenderer& filter, const RayHit& hit) {
    if (!worksWith(OperationToolEntries::FORCEPS)) return;
    for (PickObject& piece : _pickObjects)
        if (piece.meshFilter.get() == &filter) dragPress(fingerPos, piece, hit);
}

void OperationPickObjectsOldTumor::dragPress(glm::vec2 fingerPos, PickObject& piece, const RayHit& hit) {
    // Runs once per grab, because exchange hands back the old flag. Both positions restart at the
    // object's place, so the stretch counts from zero each time.
    if (!std::exchange(piece.isBeingDrag, true)) {
        piece.currentDragDistance = glm::distance(_mainCamera->object().position(), hit.point);
        piece.lastDragPoint = fingerPoint(fingerPos, piece);
        piece.pull.grab(piece.object().toLocalPoint(piece.lastDragPoint));
        piece.dragDesiredPos = piece.dragCurrentPos = piece.object().position();
    }
    piece.isBeingPress = _wasHeld = true;
    const glm::vec3 point = fingerPoint(fingerPos, piece);
    // Adds only the finger's movement since the last hit, so the piece keeps its offset from the
    // finger and does not jump to it.
    piece.dragDesiredPos += point - std::exchange(piece.lastDragPoint, point);
    _woundHelperLogic->touchCorrectAction();
    updateDragHelperPositions();
}

void OperationPickObjectsOldTumor::letGo(PickObject& piece) {
    piece.isBeingDrag = false;
    // A piece let go outside the picture gets its goal moved back onto the screen, where it can be
    // grabbed again.
    const glm::vec3 wanted = _mainCamera->worldToScreen(piece.dragDesiredPos), screen = ontoScreen(wanted);
    if (screen != wanted) piece.dragDesiredPos = _mainCamera->screenToWorld(screen);
    const bool isBesideTray = _trayController->hasArrived() && !_trayController->checkOverTray(screen);
    if (!piece.dragBreakFromBody) tellOfSlip();
    if (piece.dragBreakFromBody && isBesideTray) askForTray();
    updateDragHelperPositions();
}

// How a piece follows

void OperationPickObjectsOldTumor::internalLateUpdate(float dt) {
    for (PickObject& piece : _pickObjects) {
        const float distance = glm::distance(piece.dragDesiredPos, piece.dragCurrentPos);
        // The press flag is cleared at the end of each pass, so a frame in which no hit reached
        // the piece counts as letting go.
        if (piece.isBeingDrag && !piece.isBeingPress) letGo(piece);
        if (piece.dragBreakFromBody) {
            moveFree(piece, distance, dt);
        } else if (piece.isBeingDrag) {
            piece.pull.pullTo(piece.object().toLocalPoint(piece.lastDragPoint));
            // While attached, the current position stays where the grab began, so the distance is
            // the net pull. With a limit of 0.1, moves of 0.06 and 0.05 the same way make 0.11 and
            // tear it free. Without deformation it comes free at once.
            if (distance >= dragBreakDistance || !useDeformation) tearFree(piece);
        } else {
            piece.pull.springBack(dragElasticity, dt);
        }
        updateDeformation(piece);
        piece.isBeingPress = false;
    }
}

// A trailing piece returns early, so landing is tested only once it has caught up with its goal.
// On the tray just the shape still springs back, as the tray moves the piece itself.
void OperationPickObjectsOldTumor::moveFree(PickObject& piece, float distance, float dt) {
    if (piece.onTray) return piece.pull.springBack(dragElasticity, dt);
    if (distance > arrived && useDeformation) {
        piece.dragCurrentPos += (piece.dragDesiredPos - piece.dragCurrentPos) * elasticShare(dragElasticity, dt);
        piece.place();
        piece.pull.pullTo(piece.object().toLocalPoint(piece.lastDragPoint));
        return updateDragHelperPositions();
    }
    piece.dragCurrentPos = piece.dragDesiredPos;
    piece.place();
    piece.pull.springBack(dragElasticity, dt);
    if (isLanding(piece)) land(piece);
}

void OperationPickObjectsOldTumor::tearFree(PickObject& piece) {
    piece.dragBreakFromBody = true;
    _operationstage->takeBackReminder();
    showTray();
    // The distance has to shrink before the finger's point is asked for again. Both positions then
    // shift by the same way, so a gap of 0.12 stays 0.12 and the piece goes on trailing softly.
    piece.currentDragDistance -= dragBreakHeightDelta;
    const glm::vec3 point = fingerPoint(_lastFingerPos, piece);
    const glm::vec3 way = point - std::exchange(piece.lastDragPoint, point);
    piece.dragDesiredPos += way;
    piece.dragCurrentPos += way;
    piece.liftAboveTray();
    if (useDeformation) AudioManager::Instance()->PlaySFX(AudioEventsType::ReleaseTumor);
}

void OperationPickObjectsOldTumor::land(PickObject& piece) {
    piece.onTray = true;
    _operationstage->takeBackReminder();
    // Without its collider, a piece on the tray can't be grabbed again.
    piece.meshCollider->setEnabled(false);
    start(layOnTray(piece));
    ++_objectsInTray;
    const int all = static_cast<int>(_pickObjects.size());
    if (_objectsInTray == all) {
        _woundHelperLogic->deactiveHelper();
        start(HideTrayAndFollow());
    } else {
        updateDragHelperPositions();
    }
    // A single piece reports no ratio. Of three, the first gives 1/3; the casts matter, since
    // whole-number division would give 0 until the last.
    if (all > 1) changeWoundReadyRatio(static_cast<float>(_objectsInTray) / static_cast<float>(all));
    if (useDeformation) AudioManager::Instance()->PlaySFX(AudioEventsType::ReleaseTumor);
}

void OperationPickObjectsOldTumor::updateDeformation(PickObject& piece) const {
    if (!useDeformation) return;
    Mesh& mesh = piece.meshFilter->mesh();
    // Starts from the base vertices each time, so the stretch does not add up from frame to frame.
    mesh.setVertices(piece.pull.shape(piece.baseMeshVertices, dragRadious));
    mesh.recalculateNormals();
}

Routine OperationPickObjectsOldTumor::HideTrayAndFollow() {
    co_await sendTrayAway([this](glm::vec2 way) {
        for (PickObject& piece : _pickObjects) followTray(piece, way, *_mainCamera);
    });
    // The pieces and their cameras are needed until the tray is gone, as they follow it while it
    // moves.
    for (const PickObject& piece : _pickObjects) {
        piece.object().setActive(false);
        piece.myCamera->object().setActive(false);
        piece.myCamera->object().destroy();
    }
    _opActionController->endOpAction();
}

}  // namespace game

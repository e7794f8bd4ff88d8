/*
 * Lets forceps carry things from the patient to the tray. The base class drags the pieces and asks
 * IsOverTarget at each release; a piece that was let go over the tray is laid on it, and after the
 * last one the tray leaves with all of them. The pieces are hidden in EndRoutine.
 */
#include "game/surgery/actions/operation_pick_objects_new.h"

#include "engine/render/camera.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/component_types.h"
#include "game/surgery/actions/new_tray_controller.h"
#include "game/surgery/actions/operation_action_controller.h"

namespace game {
namespace {

const Registered<OperationPickObjectsNew> registered;

}  // namespace

void OperationPickObjectsNew::describe(Fields& fields) {
    OperationPickObjectsNewBase::describe(fields);
    fields("useScatter", useScatter);
    _scatter.describe(fields);
}

void OperationPickObjectsNew::lateAwakeActions(OperationActionController& controller) {
    OperationPickObjectsNewBase::lateAwakeActions(controller);
    if (!useScatter) return;
    for (const auto& collider : pickObjectsColliders) _scatter.move(collider->object());
}

void OperationPickObjectsNew::internalStart() {
    OperationPickObjectsNewBase::internalStart();
    // Needs the pieces that the base class has just taken up.
    updateDragHelperPositions();
    _woundHelperLogic->activeHelper(HelperType::Drag);
    _operationstage->ShowSelectToolGlow(OperationToolEntries::FORCEPS);
}

void OperationPickObjectsNew::EndRoutine() {
    OperationPickObjectsNewBase::EndRoutine();
    for (const PickObject& piece : _pickObjects) piece.object().setActive(false);
}

bool OperationPickObjectsNew::IsOverTarget(const glm::vec3&, glm::vec2 screenPosition) {
    // The index is valid because onRelease returns early when no piece is being dragged.
    PickObject& piece = _pickObjects[static_cast<std::size_t>(_draggingPieceIndex)];
    // A long thing is held by one end, and may stand in the tray all the same.
    const glm::vec3 middle = piece.meshFilter->mesh().bounds().center() * piece.meshFilter->meshScale();
    // For a piece that has torn free, the finger or the piece's middle over the tray is enough.
    // One that still holds is judged by its dropped position alone.
    const bool isSeenInTray =
        piece.dragBreakFromBody &&
        (_trayController->checkOverTray(_lastFingerPos) ||
         _trayController->checkOverTray(_mainCamera->worldToScreen(piece.object().toWorldPoint(middle))));
    if (!isSeenInTray && !_trayController->checkOverTray(screenPosition)) {
        if (piece.dragBreakFromBody)
            askForTray();
        else
            tellOfSlip();
        return false;
    }
    start(layOnTray(piece));
    return true;
}

Routine OperationPickObjectsNew::HideTrayAndFollow() {
    co_await sendTrayAway([this](glm::vec2 way) {
        // Moves the pieces by the same way as the tray, so they stay on it as it leaves.
        for (PickObject& piece : _pickObjects) followTray(piece, way, *_mainCamera);
    });
    _opActionController->endOpAction();
}

}  // namespace game

/*
 * Brings a metal plate in on the tray and lets the forceps drag it to its place. The position the
 * plate has in the scene is noted as the target before the plate is moved to the tray. Touches
 * count only between the tray's arrival and the snap. A drop close enough to the target fixes the
 * plate, puts the screws in and, after a short wait, ends the action; any other drop leaves it
 * free to be taken again.
 */
#include "game/surgery/actions/operation_tray_pick.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/component_types.h"
#include "game/surgery/actions/new_tray_controller.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/look/missing_thing.h"

#include <glm/geometric.hpp>

namespace game {
namespace {

const Registered<OperationTrayPick> registered;

/// The player sees them go in.
constexpr double secondsOfScrews = 1;

}  // namespace

void OperationTrayPick::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_metalPlateObj, screws, distanceToSnap, _dragCheckDistance));
    fields.check([this] { checkTray(1); });
}

void OperationTrayPick::awakeActions(OperationActionController& controller) {
    TrayPickingBase::awakeActions(controller);
    // Has to happen while the plate still stands in its final place, before internalStart puts it
    // on the tray.
    _placeMark = &markPlaceOf(*_metalPlateObj);
    _metalPlateObj->setActive(false);
    for (const auto& screw : screws) screw->setActive(false);
}

void OperationTrayPick::internalStart() {
    takeTray();
    _metalPlateObj->setActive(true);
    _placeMark->setActive(true);
    // Noted before the plate is prepared for carrying, so that fixPlate can give it back.
    _plateLayer = _metalPlateObj->layer;
    prepare(_metalPlate, _metalPlateObj->require<MeshCollider>(), 0);
    // Must be read before the tray's position overwrites dragCurrentPos below.
    _targetPosition = _metalPlate.dragCurrentPos;
    _metalPlate.currentDragDistance = glm::distance(_mainCamera->object().position(), _targetPosition);
    _metalPlate.dragCurrentPos = _metalPlate.lastDragPoint =
        fingerPoint(_trayController->GetTrayCenterScreenPosition(), _metalPlate);
    _metalPlate.place();
    start(ShowTrayAndFollow());
}

Routine OperationTrayPick::ShowTrayAndFollow() {
    // Touches are shut out while the plate rides in, or the finger and the tray would both move
    // it.
    _isGameplayActive = false;
    _operationstage->ResetToolGlows();
    showTray();
    _metalPlate.liftAboveTray();
    for (float timer = 0; timer < _trayController->trayHideTime; timer += Clock::get().delta()) {
        followTray(_metalPlate, _trayController->deltaScreenPos(), *_mainCamera);
        co_await nextFrame();
    }
    _isGameplayActive = true;
    updateHelpers();
    _woundHelperLogic->activeHelper(HelperType::Drag);
}

void OperationTrayPick::updateHelpers() {
    _woundHelperLogic->setDragState(FactureState::AddingMetalPlate);
    // The plate is slim: the mark's dot has to lie right on it.
    _woundHelperLogic->setDragPositions({markOn(_metalPlateObj->position())});
}

void OperationTrayPick::onPress(glm::vec2 fingerPos) {
    if (!_isGameplayActive) return;
    _lastFingerPos = fingerPos;
    if (!worksWith(OperationToolEntries::FORCEPS)) return;
    _woundHelperLogic->touchCorrectAction();
    const auto isPlate = [this](const SceneObject& object) { return &object == _metalPlateObj.get(); };
    if (const auto hit = grabbed(fingerPos, isPlate))
        checkPiecePress(fingerPos, *hit);
    else if (!_isDragging)
        tellOfMiss();
}

void OperationTrayPick::checkPiecePress(glm::vec2 fingerPos, const RayHit& hit) {
    _isDragging = true;
    // The depth of the spot that was hit replaces the one from the start. It is set before
    // fingerPoint is called, so that later movements are measured at that depth.
    _metalPlate.currentDragDistance = glm::distance(_mainCamera->object().position(), hit.point);
    _metalPlate.dragCurrentPos = _metalPlateObj->position();
    _metalPlate.lastDragPoint = fingerPoint(fingerPos, _metalPlate);
    _trayController->hideTray();
}

void OperationTrayPick::onPressing(glm::vec2 fingerPos) {
    if (!_isGameplayActive) return;
    _lastFingerPos = fingerPos;
    if (!_isDragging) return;
    _woundHelperLogic->touchCorrectAction();
    const glm::vec3 point = fingerPoint(fingerPos, _metalPlate);
    // Only the difference counts: if the finger's point goes from 0.20 to 0.23, the plate shifts
    // by 0.03 and keeps its offset from the finger.
    _metalPlate.dragCurrentPos += point - std::exchange(_metalPlate.lastDragPoint, point);
    _metalPlate.place();
}

void OperationTrayPick::onRelease() {
    if (!_isGameplayActive || !_isDragging) return;
    const glm::vec3 dropped = _mainCamera->worldToScreen(_metalPlate.lastDragPoint), screen = ontoScreen(dropped);
    if (screen != dropped) {
        // Both points are taken at one depth, so their difference moves the plate back into the
        // picture without pushing it nearer or further.
        const auto at = [&](glm::vec2 place) { return _mainCamera->screenToWorld({place, _dragCheckDistance}); };
        _metalPlate.dragCurrentPos += at(screen) - at(dropped);
        _metalPlate.place();
    }
    updateHelpers();
    const glm::vec2 way = _mainCamera->worldToScreen(_targetPosition) - dropped;
    // Dividing by the picture's size turns pixels into shares of each side. On 1000 by 500 pixels,
    // a miss of 30 across and 20 up gives 0.03 and 0.04, a distance of 0.05, which snaps at a
    // limit of 0.1.
    if (glm::length(way / _mainCamera->pixelSize()) <= distanceToSnap)
        fixPlate();
    else
        pointToPlace(*_placeMark);
}

void OperationTrayPick::fixPlate() {
    // From here on no touch can move the plate, also not during the wait for the screws.
    _isGameplayActive = false;
    _metalPlateObj->setPosition(_targetPosition);
    _placeMark->setActive(false);
    // Part of the patient again: its own camera would draw it over the screws.
    _metalPlate.myCamera->object().setActive(false);
    _metalPlateObj->layer = _plateLayer;
    screwPlateOn(screws);
    // The next op-block may bring its own guide.
    _woundHelperLogic->deactiveHelper();
    if (_operationstage->isEndOperationBlock()) _operationstage->endOperationPauseTimer();
    start(endAfterScrews());
}

Routine OperationTrayPick::endAfterScrews() {
    co_await seconds(secondsOfScrews);
    _opActionController->endOpAction();
}

}  // namespace game

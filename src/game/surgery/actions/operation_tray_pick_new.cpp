/*
 * Brings several pieces in on the tray, each of which has to be dropped on its marked place.
 * Positions, rotations and marks are recorded when the action awakes, before the start moves the
 * pieces to the tray. The base class handles the dragging, and IsOverTarget decides whether a
 * dropped piece stays. Piece and place share one index throughout, and where pieces are alike,
 * places are swapped between indices.
 */
#include "game/surgery/actions/operation_tray_pick_new.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/component_types.h"
#include "engine/scene/easing.h"
#include "game/surgery/actions/new_tray_controller.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/look/missing_thing.h"

#include <glm/geometric.hpp>

namespace game {
namespace {

const Registered<OperationTrayPickNew> registered;

constexpr float secondsOfGrowth = 0.25f;

// The lists of extras may be shorter than the list of pieces; the rest get null, which show passes
// over.
Ref<SceneObject> extraAt(const std::vector<Ref<SceneObject>>& extras, std::size_t index) {
    return index < extras.size() ? extras[index] : nullptr;
}

void show(Ref<SceneObject> extra, bool isShown) {
    if (extra) extra->setActive(isShown);
}

}  // namespace

void OperationTrayPickNew::describe(Fields& fields) {
    OperationPickObjectsNewBase::describe(fields);
    describeMembers(
        fields, MEMBERS(hideObjects, hasFlatMarks, areAlike, distanceToSnap, extraHelperObjects, extraReadyObjects));
}

void OperationTrayPickNew::awakeActions(OperationActionController& controller) {
    OperationPickObjectsNewBase::awakeActions(controller);
    // The places are matched to the pieces by index, so entries left from an earlier call would
    // shift them all.
    _objectsInitialInfo.clear();
    for (std::size_t i = 0; i < pickObjectsColliders.size(); ++i) {
        SceneObject& piece = pickObjectsColliders[i]->object();
        const InitialInfo& home = _objectsInitialInfo.emplace_back(
            piece.position(), piece.rotation(), hasFlatMarks ? &markOutlineOf(piece) : &markPlaceOf(piece),
            extraAt(extraHelperObjects, i), extraAt(extraReadyObjects, i));
        if (hideObjects) piece.setActive(false);
        show(home.helper, false);
        show(home.ready, false);
    }
    // Needs at least one piece. The first one's layer is later given to every piece that is put in
    // place.
    _initCameraLayer = pickObjectsColliders.front()->object().layer;
}

void OperationTrayPickNew::internalStart() {
    OperationPickObjectsNewBase::internalStart();
    const auto positions = _trayController->GetTrayPositions(static_cast<int>(_pickObjects.size()));
    for (std::size_t i = 0; i < _pickObjects.size(); ++i) {
        PickObject& piece = _pickObjects[i];
        const InitialInfo& home = _objectsInitialInfo[i];
        // The depth comes from the piece's home, and has to be set before fingerPoint uses it to
        // find the spot on the tray.
        piece.currentDragDistance = glm::distance(_mainCamera->object().position(), home.position);
        piece.dragCurrentPos = piece.lastDragPoint = fingerPoint(positions[i], piece);
        // These pieces are loose from the start, so there is nothing to tear them from.
        piece.dragBreakFromBody = true;
        piece.place();
        piece.object().setRotation(home.rotation);
        piece.object().setLocalScale(piece.object().localScale() * sizeOnTray);
        piece.liftAboveTray();
        piece.object().setActive(true);
        home.mark->setActive(true);
        // No piece can be grabbed until ShowTrayAndFollow turns the colliders on again, after the
        // tray has come in.
        piece.meshCollider->setEnabled(false);
    }
    start(ShowTrayAndFollow());
}

Routine OperationTrayPickNew::ShowTrayAndFollow() {
    showTray();
    for (float timer = 0; timer < _trayController->trayShowTime; timer += Clock::get().delta()) {
        const glm::vec2 way = _trayController->deltaScreenPos();
        for (PickObject& piece : _pickObjects) followTray(piece, way, *_mainCamera);
        co_await nextFrame();
    }
    for (const PickObject& piece : _pickObjects) piece.meshCollider->setEnabled(true);
    _operationstage->ShowSelectToolGlow(OperationToolEntries::FORCEPS);
    updateDragHelperPositions();
    _woundHelperLogic->activeHelper(HelperType::Drag);
}

void OperationTrayPickNew::onPress(glm::vec2 fingerPos) {
    OperationPickObjectsNewBase::onPress(fingerPos);
    // The index is -1 if the press took nothing, so it is checked before the cast.
    if (_draggingPieceIndex >= 0 && !hasFlatMarks) resize(static_cast<std::size_t>(_draggingPieceIndex), 1);
}

bool OperationTrayPickNew::IsOverTarget(const glm::vec3&, glm::vec2 screenPosition) {
    const auto index = static_cast<std::size_t>(_draggingPieceIndex);
    // This reference stays on the dragged piece's slot while the swaps change what is in it. With
    // ways of 0.3 to its own place and 0.2 and 0.1 to free ones, it swaps twice and ends with the
    // nearest. Mark, helper and ready object travel along, so they stay with their place.
    InitialInfo& home = _objectsInitialInfo[index];
    // Of things that are alike, each belongs to the nearest place that is free.
    for (std::size_t i = 0; areAlike && i < _pickObjects.size(); ++i)
        if (!_pickObjects[i].onTarget && wayTo(_objectsInitialInfo[i], screenPosition) < wayTo(home, screenPosition))
            std::swap(home, _objectsInitialInfo[i]);
    if (wayTo(home, screenPosition) > distanceToSnap) {
        // It would hide the others there.
        const bool isOverTray =
            _trayController->checkOverTray(screenPosition) || _trayController->checkOverTray(_lastFingerPos);
        // Shrinks the piece again if either it or the finger is over the tray.
        if (isOverTray && !hasFlatMarks) resize(index, sizeOnTray);
        pointToPlace(*home.mark);
        return false;
    }
    const PickObject& piece = _pickObjects[index];
    piece.object().setPosition(home.position);
    piece.object().setRotation(home.rotation);
    home.mark->setActive(false);
    piece.myCamera->object().setActive(false);
    piece.object().layer = _initCameraLayer;
    show(home.ready, true);
    // Comes after the swaps, so the size is that of the mark the piece really ended on.
    resize(index, 1);
    return true;
}

// Compares places on the screen only, ignoring depth. On 2000 by 1000 pixels, 80 across and 30 up
// are shares of 0.04 and 0.03, together 0.05.
float OperationTrayPickNew::wayTo(const InitialInfo& home, glm::vec2 screenPosition) const {
    const glm::vec2 way = glm::vec2(_mainCamera->worldToScreen(home.position)) - screenPosition;
    return glm::length(way / _mainCamera->pixelSize());
}

void OperationTrayPickNew::resize(std::size_t index, float size) {
    PickObject& piece = _pickObjects[index];
    // A growth still under way has to stop first, or two routines would set the scale in turn. The
    // goal is taken from the mark, not from the piece, so repeated calls don't add up: a mark of 2
    // at size 0.5 always gives 1.
    piece.growth.stop();
    piece.growth = start(grow(&piece.object(), _objectsInitialInfo[index].mark->localScale() * size));
}

Routine OperationTrayPickNew::grow(Ref<SceneObject> thing, glm::vec3 wanted) {
    const glm::vec3 before = thing->localScale();
    for (float time = 0; time < secondsOfGrowth; time += Clock::get().delta()) {
        thing->setLocalScale(glm::mix(before, wanted, eased(Easing::backOut, time / secondsOfGrowth)));
        co_await nextFrame();
    }
    // The last step of the loop falls short of the full time, so the exact size is set here.
    thing->setLocalScale(wanted);
}

void OperationTrayPickNew::updateDragHelperPositions() {
    OperationPickObjectsNewBase::updateDragHelperPositions();
    // Helpers are looked up by index after any swap, so a place that has been filled loses its own
    // helper.
    for (std::size_t i = 0; i < _pickObjects.size(); ++i)
        show(_objectsInitialInfo[i].helper, !_pickObjects[i].onTarget);
}

Routine OperationTrayPickNew::HideTrayAndEnd() {
    _operationstage->ResetToolGlows();
    _trayController->hideTray();
    // The action must not end before the tray has had its time to leave.
    co_await seconds(_trayController->trayHideTime);
    _opActionController->endOpAction();
}

}  // namespace game

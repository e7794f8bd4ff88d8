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

void show(const std::vector<Ref<SceneObject>>& extras, std::size_t index, bool isShown) {
    if (index < extras.size() && extras[index]) extras[index]->setActive(isShown);
}

}  // namespace

void OperationTrayPickNew::describe(Fields& fields) {
    OperationPickObjectsNewBase::describe(fields);
    describeMembers(fields, MEMBERS(hideObjects, hasFlatMarks, distanceToSnap, extraHelperObjects, extraReadyObjects));
}

void OperationTrayPickNew::awakeActions(OperationActionController& controller) {
    OperationPickObjectsNewBase::awakeActions(controller);
    _objectsInitialInfo.clear();
    for (const auto& collider : pickObjectsColliders) {
        SceneObject& piece = collider->object();
        _objectsInitialInfo.push_back(
            {piece.position(), piece.rotation(), hasFlatMarks ? &markOutlineOf(piece) : &markPlaceOf(piece)});
        if (hideObjects) piece.setActive(false);
    }
    for (std::size_t i = 0; i < pickObjectsColliders.size(); ++i) {
        show(extraHelperObjects, i, false);
        show(extraReadyObjects, i, false);
    }
    _initCameraLayer = pickObjectsColliders.front()->object().layer;
}

void OperationTrayPickNew::internalStart() {
    OperationPickObjectsNewBase::internalStart();
    const auto positions = _trayController->GetTrayPositions(static_cast<int>(_pickObjects.size()));
    for (std::size_t i = 0; i < _pickObjects.size(); ++i) {
        PickObject& piece = _pickObjects[i];
        const InitialInfo& home = _objectsInitialInfo[i];
        piece.currentDragDistance = glm::distance(_mainCamera->object().position(), home.position);
        piece.dragCurrentPos = piece.lastDragPoint = fingerPoint(positions[i], piece);
        piece.dragBreakFromBody = true;
        piece.place();
        piece.object().setRotation(home.rotation);
        piece.object().setLocalScale(piece.object().localScale() * sizeOnTray);
        piece.liftAboveTray();
        piece.object().setActive(true);
        home.mark->setActive(true);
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

bool OperationTrayPickNew::IsOverTarget(const glm::vec3&, glm::vec2 screenPosition) {
    const auto index = static_cast<std::size_t>(_draggingPieceIndex);
    const InitialInfo& home = _objectsInitialInfo[index];
    const glm::vec2 way = glm::vec2(_mainCamera->worldToScreen(home.position)) - screenPosition;
    if (glm::length(way / _mainCamera->pixelSize()) > distanceToSnap) {
        start(pointOut(home.mark));
        return false;
    }
    const PickObject& piece = _pickObjects[index];
    piece.object().setPosition(home.position);
    home.mark->setActive(false);
    piece.myCamera->object().setActive(false);
    piece.object().layer = _initCameraLayer;
    show(extraReadyObjects, index, true);
    start(grow(&piece.object()));
    return true;
}

Routine OperationTrayPickNew::grow(Ref<SceneObject> thing) {
    const glm::vec3 small = thing->localScale(), whole = small / sizeOnTray;
    for (float time = 0; time < secondsOfGrowth; time += Clock::get().delta()) {
        thing->setLocalScale(glm::mix(small, whole, eased(Easing::backOut, time / secondsOfGrowth)));
        co_await nextFrame();
    }
    thing->setLocalScale(whole);
}

void OperationTrayPickNew::updateDragHelperPositions() {
    OperationPickObjectsNewBase::updateDragHelperPositions();
    for (std::size_t i = 0; i < _pickObjects.size(); ++i) show(extraHelperObjects, i, !_pickObjects[i].onTarget);
}

Routine OperationTrayPickNew::HideTrayAndEnd() {
    _operationstage->ResetToolGlows();
    _trayController->hideTray();
    co_await seconds(_trayController->trayHideTime);
    _opActionController->endOpAction();
}

}  // namespace game

#include "game/surgery/actions/operation_suction.h"

#include "engine/base/clock.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/component_types.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/look/missing_thing.h"
#include "game/ui/effects/vfx_manager.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<OperationSuction> registered;

}  // namespace

void OperationSuction::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(myMeshFilter, endFluidPos, suctionRelativeSpeed, _toolVfx, extraColliders,
                                    coveringColliders, helper, showAgainTime));
    _dent.describe(fields);
}

void OperationSuction::awakeActions(OperationActionController& controller) {
    OperationActionBase::awakeActions(controller);
    for (const auto& collider : extraColliders) collider->setEnabled(false);
    showHint(false);
}

void OperationSuction::internalStart() {
    _operationstage->ShowSelectToolGlow(OperationToolEntries::SUCTION);
    switchColliders(true);
    _startMeshVertices = myMeshFilter->mesh().vertices();
    _dent.begin(_startMeshVertices.size());
    _startFluidPos = myMeshFilter->object().position();
    _fluidDir = _opActionController->object().toWorldPoint(endFluidPos) - _startFluidPos;
    _showHelperTimer = 0;
    _currentCompletition = 0;
}

void OperationSuction::checkHit(glm::vec2, MeshRenderer& filter, const RayHit& hit) {
    if (!worksWith(OperationToolEntries::SUCTION)) return;
    showHint(false);
    _showHelperTimer = showAgainTime;
    if (&filter == myMeshFilter.get()) pressInMesh(filter.object().toLocalPoint(hit.point), hit);
}

void OperationSuction::pressInMesh(const glm::vec3& localPoint, const RayHit& hit) {
    _dent.press(localPoint);
    _hasDrained = true;
    _currentCompletition = std::min(_currentCompletition + suctionRelativeSpeed * Clock::get().delta(), 1.f);
    myMeshFilter->object().setPosition(_startFluidPos + _fluidDir * _currentCompletition);
    changeWoundReadyRatio(_currentCompletition);
    if (_currentCompletition < 1) return VFXManager::Instance()->PlayWorldVFX(_toolVfx, hit.point);
    _woundHelperLogic->deactiveHelper();
    _opActionController->endOpAction();
}

void OperationSuction::internalLateUpdate(float dt) {
    if (_showHelperTimer >= 0) {
        _showHelperTimer -= dt;
        if (_showHelperTimer <= 0) showHint(true);
    }
    // Beside the fluid nothing splashes.
    if (!std::exchange(_hasDrained, false)) VFXManager::Instance()->StopVFX(_toolVfx);
    const float length = glm::length(_fluidDir);
    std::vector<glm::vec3> vertices = _startMeshVertices;
    _dent.shape(vertices, _startMeshVertices, length > 0 ? _fluidDir / length : glm::vec3(0), dt);
    Mesh& mesh = myMeshFilter->mesh();
    mesh.setVertices(std::move(vertices));
    mesh.recalculateNormals();
}

void OperationSuction::onRelease() { VFXManager::Instance()->StopVFX(_toolVfx); }

void OperationSuction::pointToMark() {
    showHint(true);
    if (helper) start(pointOut(helper));
}

void OperationSuction::EndRoutine() { switchColliders(false); }

void OperationSuction::showHint(bool show) {
    if (helper) helper->setActive(show);
}

void OperationSuction::switchColliders(bool isRunning) {
    for (const auto& collider : extraColliders) collider->setEnabled(isRunning);
    for (const auto& collider : coveringColliders) collider->setEnabled(!isRunning);
}

}  // namespace game

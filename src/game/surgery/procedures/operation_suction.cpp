/*
 * Drains a pool of fluid while the suction tool is held on its mesh. Each hit advances a
 * completion ratio that slides the mesh from its start towards endFluidPos, and marks the spot
 * being pressed. The late update then dents the vertices around that spot and clears the mark, so
 * a dent lasts only while hits keep coming. internalStart must run first, since it records the
 * rest shape and start position that the later steps build on.
 */
#include "game/surgery/procedures/operation_suction.h"

#include "engine/base/clock.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/component_types.h"
#include "game/surgery/procedures/operation_action_controller.h"
#include "game/ui/effects/vfx_manager.h"

#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace game {
namespace {

const Registered<OperationSuction> registered;

}  // namespace

void OperationSuction::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(myMeshFilter, endFluidPos, suctionRelativeSpeed, _toolVfx, downDepressionVelocity,
                                    upDepressionVelocity, depressionDepth, depressionRadious, extraColliders,
                                    coveringColliders, helper, showAgainTime));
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
    // One dent per vertex, kept the same length as the rest shape because updateDepression indexes
    // both together.
    _verticesDepression.assign(_startMeshVertices.size(), 0.f);
    _startFluidPos = myMeshFilter->object().position();
    _fluidDir = endFluidPos - _startFluidPos;
    // Zero rather than a negative value, so the first late update already shows the hint.
    _showHelperTimer = 0;
    _currentCompletition = 0;
}

// With the right tool, a hit on another mesh still hides the hint and restarts its wait, but only
// the fluid mesh drains.
void OperationSuction::checkHit(glm::vec2, MeshRenderer& filter, const RayHit& hit) {
    if (!worksWith(OperationToolEntries::SUCTION)) return;
    showHint(false);
    _showHelperTimer = showAgainTime;
    if (&filter == myMeshFilter.get()) pressInMesh(filter.object().toLocalPoint(hit.point), hit);
}

void OperationSuction::pressInMesh(const glm::vec3& localPoint, const RayHit& hit) {
    _depressionPoint = localPoint;
    _isDepressing = true;
    // Capped at 1 so the fluid stops exactly at its end; with a speed of 0.25, that takes four
    // seconds of contact.
    _currentCompletition = std::min(_currentCompletition + suctionRelativeSpeed * Clock::get().delta(), 1.f);
    myMeshFilter->object().setPosition(_startFluidPos + _fluidDir * _currentCompletition);
    changeWoundReadyRatio(_currentCompletition);
    if (_currentCompletition < 1)
        return VFXManager::Instance()->PlayWorldVFX(_toolVfx, hit.point, nullptr, false, true);
    _woundHelperLogic->deactiveHelper();
    _opActionController->endOpAction();
}

void OperationSuction::internalLateUpdate(float dt) {
    // Once the countdown has shown the hint the timer is below zero, which keeps this branch idle
    // until the next hit sets it again.
    if (_showHelperTimer >= 0) {
        _showHelperTimer -= dt;
        if (_showHelperTimer <= 0) showHint(true);
    }
    updateDepression(dt);
}

void OperationSuction::updateDepression(float dt) {
    const float length = glm::length(_fluidDir);
    // A start equal to the end gives a zero vector, which avoids dividing by zero and leaves the
    // surface flat.
    const glm::vec3 down = length > 0 ? _fluidDir / length : glm::vec3(0);
    // Starts from the rest shape each time, so that dents don't add up from frame to frame.
    std::vector<glm::vec3> vertices = _startMeshVertices;
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        float& dent = _verticesDepression[i];
        const float wanted = getWantedDepression(i);
        // Moves towards the wanted depth at a limited rate without overshooting: from 0 towards
        // 0.2, at speed 0.5 and dt 0.1, the dent becomes 0.05.
        dent = wanted > dent ? std::min(wanted, dent + downDepressionVelocity * dt)
                             : std::max(wanted, dent - upDepressionVelocity * dt);
        vertices[i] += down * dent;
    }
    // Only a finger that stays makes it deeper.
    _isDepressing = false;
    Mesh& mesh = myMeshFilter->mesh();
    mesh.setVertices(std::move(vertices));
    mesh.recalculateNormals();
}

float OperationSuction::getWantedDepression(std::size_t vertex) const {
    const float distance = glm::distance(_depressionPoint, _startMeshVertices[vertex]);
    if (!_isDepressing || distance > depressionRadious) return 0;
    // A cosine bell: with a depth of 0.1 the centre sinks 0.2, half the radius 0.1 and the rim 0,
    // so the dent has no visible edge.
    return (1 + std::cos(distance / depressionRadious * glm::pi<float>())) * depressionDepth;
}

void OperationSuction::onRelease() { VFXManager::Instance()->StopVFX(_toolVfx); }
void OperationSuction::EndRoutine() { switchColliders(false); }

void OperationSuction::showHint(bool show) {
    if (helper) helper->setActive(show);
}

// The two sets are always opposites: the extra colliders work during the operation, the covering
// ones outside it.
void OperationSuction::switchColliders(bool isRunning) {
    for (const auto& collider : extraColliders) collider->setEnabled(isRunning);
    for (const auto& collider : coveringColliders) collider->setEnabled(!isRunning);
}

}  // namespace game

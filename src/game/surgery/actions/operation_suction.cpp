/*
 * Drains a pool of fluid for as long as the tool touches it. Each hit adds to a completion between
 * 0 and 1, which moves the fluid's object along a straight way and sets how far its surface has
 * shrunk. The late update rebuilds the mesh from the vertices saved at the start, first as a
 * puddle and then with the dent. internalStart has to run before any hit, as it saves those
 * vertices and the way.
 */
#include "game/surgery/actions/operation_suction.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/component_types.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/look/missing_thing.h"
#include "game/ui/audio_manager.h"
#include "game/ui/effects/vfx_manager.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/vec2.hpp>

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {
namespace {

const Registered<OperationSuction> registered;

/// From one place of the surface to another; a fluid lies flat.
glm::vec2 wayOnSurface(const glm::vec3& from, const glm::vec3& to) { return {to.x - from.x, to.z - from.z}; }

/// Leaves a puddle of about this radius, with an uneven shore that is bent down like a drop's.
void drawTogether(std::vector<glm::vec3>& surface, const glm::vec3& middle, float radius) {
    for (glm::vec3& place : surface) {
        const glm::vec2 way = wayOnSurface(middle, place);
        // The waves keep the shore between 0.91 and 1.09 of the radius. A place at three times the
        // shore's distance gets a part of about 1/3 and so ends just inside the shore. The radius
        // must not be zero, since the way is divided by it.
        const float angle = std::atan2(way.y, way.x),
                    shore = radius * (1 + 0.06f * std::sin(2 * angle + 1) + 0.03f * std::sin(3 * angle)),
                    // Near the middle nothing moves, and what is far lies on the shore.
            part = 1 / std::pow(1 + std::pow(glm::length(way) / shore, 5.f), 0.2f);
        place = glm::vec3(middle.x + part * way.x, place.y, middle.z + part * way.y);
        // The eighth power leaves the inside flat: halfway to the shore only about 0.004 of the
        // full drop applies. A shore of 0.1 drops by at most 0.02, a wide one by 0.03.
        place.y -= std::min(0.03f, 0.2f * shore) * std::pow(part * glm::length(way) / shore, 8.f);
    }
}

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
    // At zero, the next late update brings up the hint.
    _showHelperTimer = 0;
    _currentCompletition = 0;
    _startReach = 0;
    if (!helper) return;
    const glm::vec3 hint = belowHint();
    // The furthest vertex sets the scale of the puddle. Without a helper the reach stays 0 and the
    // surface is not drawn together.
    for (const glm::vec3& place : _startMeshVertices)
        _startReach = std::max(_startReach, glm::length(wayOnSurface(hint, place)));
}

void OperationSuction::checkHit(glm::vec2, MeshRenderer& filter, const RayHit& hit) {
    if (!worksWith(OperationToolEntries::SUCTION)) return;
    showHint(false);
    // A hit on any mesh restarts the wait for the hint, but only one on the fluid itself drains
    // it.
    _showHelperTimer = showAgainTime;
    if (&filter == myMeshFilter.get()) pressInMesh(filter.object().toLocalPoint(hit.point), hit);
}

void OperationSuction::pressInMesh(const glm::vec3& localPoint, const RayHit& hit) {
    _dent.press(localPoint);
    _hasDrained = true;
    _hasDrainedInTouch = true;
    // At 0.2 per second, five seconds of contact drain it all. The cap makes the last step land
    // exactly on 1, which the test below relies on.
    _currentCompletition = std::min(_currentCompletition + suctionRelativeSpeed * Clock::get().delta(), 1.f);
    myMeshFilter->object().setPosition(_startFluidPos + _fluidDir * _currentCompletition);
    changeWoundReadyRatio(_currentCompletition);
    if (_currentCompletition < 1) return VFXManager::Instance()->PlayWorldVFX(_toolVfx, hit.point);
    shapeSurface(0);
    _woundHelperLogic->deactiveHelper();
    _opActionController->endOpAction();
    // The last drops gurgle, after the tool's own sound has ended.
    AudioManager::Instance()->PlaySFX(AudioEventsType::QTEIntubationSaliva);
}

void OperationSuction::internalLateUpdate(float dt) {
    // After the hint is shown the timer stays below zero, so the countdown rests until the next
    // hit.
    if (_showHelperTimer >= 0) {
        _showHelperTimer -= dt;
        if (_showHelperTimer <= 0) showHint(true);
    }
    // Beside the fluid nothing splashes.
    if (!std::exchange(_hasDrained, false)) VFXManager::Instance()->StopVFX(_toolVfx);
    shapeSurface(dt);
}

void OperationSuction::shapeSurface(float dt) {
    const float length = glm::length(_fluidDir);
    std::vector<glm::vec3> surface = _startMeshVertices;
    if (helper) {
        // At first it reaches everywhere, and a last puddle goes all at once.
        const float drained = std::clamp(_currentCompletition, 0.001f, 0.9999999f);
        // The radius falls with what is drained: 2.1 times the reach at 0.1, 0.7 at one half and
        // about 0.23 at 0.9. The clamp prevents a division by zero at the start and a zero radius
        // at the end.
        drawTogether(surface, belowHint(), 0.7f * _startReach * std::sqrt((1 - drained) / drained));
    }
    std::vector<glm::vec3> vertices = surface;
    _dent.shape(vertices, surface, length > 0 ? _fluidDir / length : glm::vec3(0), dt);
    Mesh& mesh = myMeshFilter->mesh();
    mesh.setVertices(std::move(vertices));
    mesh.recalculateNormals();
}

glm::vec3 OperationSuction::belowHint() const {
    const SceneObject& fluid = myMeshFilter->object();
    const glm::vec3 eye = fluid.toLocalPoint(_opActionController->mainCamera->object().position()),
                    hint = fluid.toLocalPoint(helper->position());
    // Follows the line from the eye through the hint down to height 0. With the eye at 4 and the
    // hint at 1 the factor is 4/3, and 4 - 4/3 * 3 = 0. The two heights must differ, and callers
    // check that there is a helper.
    return glm::mix(eye, hint, eye.y / (eye.y - hint.y));
}

void OperationSuction::onRelease() {
    VFXManager::Instance()->StopVFX(_toolVfx);
    const double now = Clock::get().gameTime();
    // The exchange comes first, so the flag is cleared on every release, even when it is too early
    // to explain again.
    if (!std::exchange(_hasDrainedInTouch, false) || now < _askedToHoldAt + secondsToAskAgain) return;
    _askedToHoldAt = now;
    _operationstage->explainTool("KeepHolding");
}

void OperationSuction::pointToMark() {
    showHint(true);
    if (helper) start(pointOut(helper));
}

void OperationSuction::EndRoutine() { switchColliders(false); }

void OperationSuction::showHint(bool show) {
    if (helper) helper->setActive(show);
}

// The two groups are switched opposite ways, so EndRoutine gives touches back to what sticks out
// of the fluid.
void OperationSuction::switchColliders(bool isRunning) {
    for (const auto& collider : extraColliders) collider->setEnabled(isRunning);
    for (const auto& collider : coveringColliders) collider->setEnabled(!isRunning);
}

}  // namespace game

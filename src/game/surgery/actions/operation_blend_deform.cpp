/*
 * Lets the forceps pull parts of the mesh along a line on the screen, each part with one blend for
 * all its vertices. takeHold() picks a part, onPressing() turns finger movement into
 * currentCompletition, and internalLateUpdate() shows it, moves parts that nobody holds and
 * completes those that reach 1. The action ends when all parts are completed. _selectedDeform
 * links touches and updates; _internalDeformDefinition has the same order as deformDefinitions.
 */
#include "game/surgery/actions/operation_blend_deform.h"

#include "engine/audio/audio_source.h"
#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "game/surgery/actions/operation_action_controller.h"

#include <glm/geometric.hpp>

#include <algorithm>

namespace game {
namespace {

const Registered<OperationBlendDeform> registered;

/// Of a zip, on the way of one pull.
constexpr int allTeeth = 20;

}  // namespace

void OperationBlendDeform::describe(Fields& fields) {
    OperationBlendBase::describe(fields);
    describeMembers(fields, MEMBERS(startMeshFilter, deformCompleteThreshold, deformBackSpeed, dragScreenRatio,
                                    deformDefinitions, toothSound));
    fields.check([this] {
        checkShapes({{"Start", startMeshFilter}, {"My", myMeshFilter}});
        // Each target is compared with the start shape, which has the count of the patient's mesh,
        // so all of them fit the same vertex indices.
        for (const DeformDefinition& deform : deformDefinitions)
            checkShapes({{"Start", startMeshFilter}, {"Target", deform.targetMeshFilter}});
    });
}

void OperationBlendDeform::internalStart() {
    OperationBlendBase::internalStart();
    _internalDeformDefinition.clear();
    for (const DeformDefinition& deform : deformDefinitions)
        _internalDeformDefinition.emplace_back().blendVertex =
            separateBlendMeshVertex(*startMeshFilter, *deform.targetMeshFilter, 0);
    _completedDeforms = 0;
    _operationstage->ShowSelectToolGlow(OperationToolEntries::FORCEPS);
    // Reads isCompleted of each part, so the list above has to be filled first.
    updateDragHelperPositions();
    _woundHelperLogic->activeHelper(HelperType::DeformDirection);
}

void OperationBlendDeform::updateDragHelperPositions() {
    std::vector<glm::vec2> starts, ends;
    for (std::size_t i = 0; i < deformDefinitions.size(); ++i) {
        if (_internalDeformDefinition[i].isCompleted) continue;
        starts.push_back(canvasPosition(deformDefinitions[i].startPoint->position()));
        ends.push_back(canvasPosition(deformDefinitions[i].targetPoint->position()));
    }
    _woundHelperLogic->setDeformDirections(starts, ends);
}

glm::vec2 OperationBlendDeform::startScreenPoint(std::size_t deform) const {
    return _opActionController->mainCamera->worldToScreen(deformDefinitions[deform].startPoint->position());
}

glm::vec2 OperationBlendDeform::dirScreenPoint(std::size_t deform) const {
    const glm::vec2 end =
        _opActionController->mainCamera->worldToScreen(deformDefinitions[deform].targetPoint->position());
    return end - startScreenPoint(deform);
}

// With a ratio of 0.2, a screen 1080 pixels high gives 216 pixels.
float OperationBlendDeform::dragScreenDistance() const {
    return _opActionController->mainCamera->pixelSize().y * dragScreenRatio;
}

void OperationBlendDeform::onPress(glm::vec2 fingerPos) {
    _lastFingerPos = fingerPos;
    if (worksWith(OperationToolEntries::FORCEPS) && !takeHold(fingerPos)) tellOfMiss();
}

bool OperationBlendDeform::takeHold(glm::vec2 fingerPos) {
    for (std::size_t i = 0; i < _internalDeformDefinition.size(); ++i) {
        const InternalDeformDefinition& deform = _internalDeformDefinition[i];
        const glm::vec2 pulledTo = startScreenPoint(i) + dirScreenPoint(i) * deform.currentCompletition;
        if (deform.isCompleted || glm::distance(pulledTo, fingerPos) > dragScreenDistance()) continue;
        _selectedDeform = static_cast<int>(i);
        _woundHelperLogic->touchCorrectAction();
        return true;
    }
    return false;
}

void OperationBlendDeform::onPressing(glm::vec2 fingerPos) {
    // Updated even when nothing is held, so that the way is always that since the last call.
    const glm::vec2 way = fingerPos - std::exchange(_lastFingerPos, fingerPos);
    if (_selectedDeform < 0) return;
    _woundHelperLogic->touchCorrectAction();
    const auto selected = static_cast<std::size_t>(_selectedDeform);
    InternalDeformDefinition& deform = _internalDeformDefinition[selected];
    const glm::vec2 direction = dirScreenPoint(selected);
    // Projects the movement on the part's direction, so sideways movement doesn't count: (50, 30)
    // along (200, 0) gives 10000 / 40000, a gain of 0.25.
    deform.currentCompletition += glm::dot(way, direction) / glm::dot(direction, direction);
    // Has to be tested before the clamp below, which removes negative values. A small slip
    // backwards is simply held at 0; it is a mistake only when the finger is also out of reach of
    // the start point.
    if (deform.currentCompletition < 0 &&
        glm::distance(fingerPos, startScreenPoint(selected)) >= dragScreenDistance()) {
        tellOfMistake("OtherWay");
        _selectedDeform = -1;
    }
    deform.currentCompletition = std::clamp(deform.currentCompletition, 0.f, 1.f);
}

void OperationBlendDeform::onRelease() {
    if (_selectedDeform < 0) return;
    const InternalDeformDefinition& held = _internalDeformDefinition[static_cast<std::size_t>(_selectedDeform)];
    // Beyond the threshold no hint is needed, as internalLateUpdate() carries the part to the end.
    if (held.currentCompletition <= deformCompleteThreshold) hint("AllTheWay");
    _selectedDeform = -1;
}

// Called by the controller when a step starts with the finger already down. A miss gets no message
// here, unlike in onPress().
void OperationBlendDeform::goOnWith(glm::vec2 fingerPos) {
    if (_operationstage->getCurrentSelectedTool() != OperationToolEntries::FORCEPS) return;
    if (!takeHold(fingerPos)) return;
    // A quick finger is ahead by now.
    _lastFingerPos = startScreenPoint(static_cast<std::size_t>(_selectedDeform));
    onPressing(fingerPos);
}

void OperationBlendDeform::internalLateUpdate(float dt) {
    bool hasMoved = false;
    for (std::size_t i = 0; i < _internalDeformDefinition.size(); ++i) {
        InternalDeformDefinition& deform = _internalDeformDefinition[i];
        if (deform.isCompleted) continue;
        const bool isHeld = static_cast<int>(i) == _selectedDeform;
        // Tested before the movement, so a part that reaches 1 by itself below is completed in the
        // next frame.
        if (deform.currentCompletition >= 1) {
            completeDeform(deform);
            // Dragging back what is done would only cost a life.
            if (isHeld) _selectedDeform = -1;
        } else if (!isHeld) {
            // A part at rest costs no mesh update. One that falls back to 0 is still shown in the
            // frame that brings it there.
            if (deform.currentCompletition <= 0) continue;
            // With speed 1, threshold 0.9 and dt 0.02, a part let go at 0.95 goes on to 0.97, one
            // let go at 0.5 falls to 0.48. The clamp makes both ends exact, which the tests for 0
            // and 1 rely on.
            const float way = deform.currentCompletition > deformCompleteThreshold ? deformBackSpeed : -deformBackSpeed;
            deform.currentCompletition = std::clamp(deform.currentCompletition + way * dt, 0.f, 1.f);
        }
        updateBlendMovement(deform);
        hasMoved = true;
    }
    if (hasMoved) updateVisualMesh();
    // The next step takes the mesh as it is now.
    if (_completedDeforms < static_cast<int>(_internalDeformDefinition.size())) return;
    updateCollider();
    _woundHelperLogic->deactiveHelper();
    // Comes last, as the controller drops this action here; the collider must have the final shape
    // before that.
    _opActionController->endOpAction();
}

void OperationBlendDeform::completeDeform(InternalDeformDefinition& deform) {
    // Set before the helpers are updated, so that this part's arrow is left out.
    deform.isCompleted = true;
    ++_completedDeforms;
    _operationstage->ShowGoodFeedback();
    updateDragHelperPositions();
    // Reports in steps, such as 0.25 for 1 part of 4. A single part would have only the step to 1,
    // so it reports none.
    if (deformDefinitions.size() > 1)
        changeWoundReadyRatio(static_cast<float>(_completedDeforms) / static_cast<float>(deformDefinitions.size()));
}

void OperationBlendDeform::updateBlendMovement(InternalDeformDefinition& deform) {
    // A tooth is 0.05 of the blend: 0.52 gives 10.4, so 10. The sound plays when the number
    // changes, in either direction, and once even if several teeth pass in one frame.
    const int teeth = static_cast<int>(deform.currentCompletition * allTeeth);
    if (std::exchange(deform.teeth, teeth) != teeth && toothSound) toothSound->play();
    for (MoveVertex& vertex : deform.blendVertex) {
        vertex.currentDelta = deform.currentCompletition;
        show(vertex);
    }
}

}  // namespace game

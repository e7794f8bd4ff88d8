/*
 * Drags pieces off a body, with a mesh that stretches while a piece holds and wobbles once it is
 * free. onPress picks a piece, onPressing moves it by the finger's steps and tears it loose, and
 * onRelease asks IsOverTarget whether it has arrived. _draggingPieceIndex ties these calls
 * together and is -1 while nothing is held. Between them, internalLateUpdate draws a released
 * piece back home or runs its spring, then rebuilds its mesh from springDisplacement.
 * internalStart must come first, as it takes the pieces and notes their home positions.
 */
#include "game/surgery/actions/operation_pick_objects_new_base.h"

#include "engine/render/camera.h"
#include "engine/render/mesh_collider.h"
#include "engine/scene/fields.h"
#include "game/ui/audio_manager.h"

#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {
namespace {

// Both are compared with squared lengths, so they stand for lengths of 0.00001 and about 0.003.
constexpr float nothing = 1e-10f, atRest = 1e-5f;
/// Half of a mark's dot, as a share of the screen's height. Where the dot would lie beside its piece, or on others, a
/// better place is searched in so many directions, and in rings that lie as far apart.
constexpr float halfDot = 0.016f;
constexpr int directions = 16, rings = 10;

float squaredLength(const glm::vec3& vector) { return glm::dot(vector, vector); }

void play(AudioEventsType sound) {
    if (sound != AudioEventsType::None) AudioManager::Instance()->PlaySFX(sound);
}

}  // namespace

void OperationPickObjectsNewBase::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(myMeshFilter, pickObjectsColliders, dragBreakDistance, dragBreakHeightDelta,
                                    dragRadious, springConstant, springFriction, springLimit, notBreakBackSpeed,
                                    useDeformation, sizeOnTray, pickObjectSfx, pickBreakObjectSfx, readyObjectSfx));
    fields.check([this] { checkTray(pickObjectsColliders.size()); });
}

void OperationPickObjectsNewBase::internalStart() {
    takeObjects(_pickObjects);
    // This is the home that a piece springs back to, and from which its stretch is measured.
    for (PickObject& piece : _pickObjects) piece.dragStartPos = piece.dragCurrentPos;
    _objectsInTarget = 0;
    _draggingPieceIndex = -1;
}

void OperationPickObjectsNewBase::EndRoutine() {
    TrayPickingBase::EndRoutine();
    for (const PickObject& piece : _pickObjects) {
        piece.myCamera->object().setActive(false);
        piece.myCamera->object().destroy();
    }
}

void OperationPickObjectsNewBase::updateDragHelperPositions() {
    std::vector<glm::vec2> positions;
    for (PickObject& piece : _pickObjects) {
        if (piece.onTarget) continue;
        // What still holds springs back to its mark.
        const bool isAtHome = squaredLength(piece.dragCurrentPos - piece.dragStartPos) < nothing;
        // A piece on its way home keeps its former grip, since a search against its passing
        // position would give a mark that is soon wrong.
        if (piece.dragBreakFromBody || isAtHome) piece.grip = gripOf(piece);
        positions.push_back(canvasPosition(piece.grip));
    }
    _woundHelperLogic->setDragPositions(positions);
}

// Looks for a place at which the mark's dot lies on the piece and clear of the others. If none is
// found, the piece's own position serves.
glm::vec3 OperationPickObjectsNewBase::gripOf(const PickObject& piece) const {
    const glm::vec3 place = piece.dragBreakFromBody ? piece.dragCurrentPos : piece.dragStartPos,
                    middle = _mainCamera->worldToScreen(place);
    // The way to the dot is given in canvas units and is converted to pixels here, because the
    // rays below start from the screen.
    const glm::vec2 pixels = _mainCamera->pixelSize(),
                    toDot = _woundHelperLogic->wayToDragDot() * pixels / _operationstage->canvasSize(),
                    dot = glm::vec2(middle) + toDot;
    // At a screen height of 1000 pixels, ring 1 lies 16 pixels out and ring 10 lies 160. Direction
    // 0 points along y, direction 4 along x.
    const auto aside = [&](int direction, int ring) {
        const float angle = glm::two_pi<float>() * static_cast<float>(direction) / directions;
        return halfDot * pixels.y * static_cast<float>(ring) * glm::vec2(std::sin(angle), std::cos(angle));
    };
    const auto hitAt = [&](glm::vec2 screen) -> const SceneObject* {
        const auto hit = castRay(_mainCamera->rayThrough(screen), endlessSight, reachedLayers());
        return hit ? hit->object : nullptr;
    };
    const auto isOnOther = [&](glm::vec2 screen) {
        const SceneObject* there = hitAt(screen);
        return std::ranges::any_of(
            _pickObjects, [&](const PickObject& other) { return &other != &piece && &other.object() == there; });
    };
    const auto touchesOther = [&](glm::vec2 screen) {
        bool touches = isOnOther(screen);
        // Tests the dot's rim at four points, directions 0, 4, 8 and 12, and stops at the first
        // that meets another piece.
        for (int i = 0; i < directions && !touches; i += directions / 4) touches = isOnOther(screen + aside(i, 1));
        return touches;
    };
    const auto isOnPiece = [&](glm::vec2 screen) { return hitAt(screen) == &piece.object() && !touchesOther(screen); };
    if (isOnPiece(dot)) return place;
    // The rings go outwards, so the first fit is also among the nearest. The grip moves by the
    // same way as the dot, at the depth of the piece.
    for (int ring = 1; ring <= rings; ++ring)
        for (int i = 0; i < directions; ++i)
            if (const glm::vec2 way = aside(i, ring); isOnPiece(dot + way))
                return _mainCamera->screenToWorld(middle + glm::vec3(way, 0));
    return place;
}

// The finger

void OperationPickObjectsNewBase::onPress(glm::vec2 fingerPos) {
    _lastFingerPos = fingerPos;
    if (!worksWith(OperationToolEntries::FORCEPS)) return;
    _woundHelperLogic->touchCorrectAction();
    const auto isPiece = [this](const SceneObject& object) {
        return std::ranges::any_of(_pickObjects, [&](const PickObject& piece) { return &piece.object() == &object; });
    };
    if (const auto hit = grabbed(fingerPos, isPiece))
        checkPiecePress(fingerPos, *hit);
    else
        tellOfMiss();
}

// The hit must belong to a piece, as the result of the search is used unchecked; onPress sees to
// that with isPiece.
void OperationPickObjectsNewBase::checkPiecePress(glm::vec2 fingerPos, const RayHit& hit) {
    const auto piece =
        std::ranges::find_if(_pickObjects, [&](const PickObject& each) { return &each.object() == hit.object; });
    _draggingPieceIndex = static_cast<int>(piece - _pickObjects.begin());
    piece->currentDragDistance = glm::distance(_mainCamera->object().position(), hit.point);
    piece->dragCurrentPos = piece->object().position();
    // The starting point for onPressing, which adds differences between finger points. A piece
    // grabbed at its end therefore doesn't jump to the finger.
    piece->lastDragPoint = fingerPoint(fingerPos, *piece);
    piece->isBeingDrag = true;
    play(pickObjectSfx);
}

void OperationPickObjectsNewBase::onPressing(glm::vec2 fingerPos) {
    _lastFingerPos = fingerPos;
    if (_draggingPieceIndex < 0) return;
    _woundHelperLogic->touchCorrectAction();
    PickObject& piece = _pickObjects[static_cast<std::size_t>(_draggingPieceIndex)];
    const glm::vec3 point = fingerPoint(fingerPos, piece), way = point - piece.lastDragPoint;
    piece.dragCurrentPos += way;
    if (piece.dragBreakFromBody) {
        // A free piece lags behind: a step to the right pushes the displacement to the left, and
        // the spring then works it off.
        piece.springDisplacement = limited(piece.springDisplacement - way);
    } else {
        const glm::vec3 stretch = piece.dragStartPos - piece.dragCurrentPos;
        piece.springDisplacement = limited(stretch);
        // The full stretch is compared, not the limited one, which could stay below the breaking
        // distance for good. Without deformation, a piece comes free at the first move.
        if (glm::length(stretch) > dragBreakDistance || !useDeformation) tearFree(piece, fingerPos);
    }
    piece.lastDragPoint = point;
    piece.place();
}

void OperationPickObjectsNewBase::tearFree(PickObject& piece, glm::vec2 fingerPos) {
    piece.dragBreakFromBody = true;
    _operationstage->takeBackReminder();
    showTray();
    // Brings the piece nearer to the camera: a distance of 2 with a delta of 0.1 becomes 1.9.
    piece.currentDragDistance -= dragBreakHeightDelta;
    const glm::vec3 below = std::exchange(piece.lastDragPoint, fingerPoint(fingerPos, piece));
    piece.dragCurrentPos += piece.lastDragPoint - below;
    piece.liftAboveTray();
    // Without deformation a piece comes free as soon as it moves, so no sound of breaking is
    // played.
    if (useDeformation) play(pickBreakObjectSfx);
}

void OperationPickObjectsNewBase::onRelease() {
    if (_draggingPieceIndex < 0) return;
    PickObject& piece = _pickObjects[static_cast<std::size_t>(_draggingPieceIndex)];
    const glm::vec3 dropped = _mainCamera->worldToScreen(piece.dragCurrentPos), screen = ontoScreen(dropped);
    // A piece dropped beyond the screen's edge is brought back before it is judged, so that it can
    // be seen and grabbed again. lastDragPoint moves along to keep its place on the piece.
    if (screen != dropped) {
        const glm::vec3 way = fingerPoint(screen, piece) - fingerPoint(dropped, piece);
        piece.dragCurrentPos += way;
        piece.lastDragPoint += way;
        piece.place();
    }
    // The subclass decides, and may start laying the piece down in the same call.
    if (IsOverTarget(piece.dragCurrentPos, screen)) {
        piece.onTarget = true;
        _operationstage->takeBackReminder();
        // A piece that has arrived must not be hit again, neither by the finger nor by the rays of
        // gripOf.
        piece.meshCollider->setEnabled(false);
        ++_objectsInTarget;
        const int all = static_cast<int>(_pickObjects.size());
        if (_objectsInTarget == all) {
            _woundHelperLogic->deactiveHelper();
            OnAllObjectsInTarget();
        }
        // A single piece has no steps in between to report.
        if (all > 1) changeWoundReadyRatio(static_cast<float>(_objectsInTarget) / static_cast<float>(all));
        play(readyObjectSfx);
    }
    piece.isBeingDrag = false;
    _draggingPieceIndex = -1;
    // Comes after onTarget is set, so that a piece that has arrived loses its mark.
    updateDragHelperPositions();
}

// How an object stretches, and wobbles once it is free

void OperationPickObjectsNewBase::internalLateUpdate(float dt) {
    if (!useDeformation) return;
    for (PickObject& piece : _pickObjects) {
        if (piece.dragBreakFromBody) {
            updateSpring(piece, dt);
        } else if (!piece.isBeingDrag) {
            const glm::vec3 left = piece.dragStartPos - piece.dragCurrentPos;
            // At home the mesh needs no work: the step that brought the piece there has already
            // rebuilt it without stretch.
            if (squaredLength(left) < nothing) continue;
            // Covers a share of the remaining way, 10% at a dt of 0.02 and a speed of 5. Such
            // steps would not quite arrive, so the last bit is taken at once.
            const glm::vec3 step = squaredLength(left) > atRest ? left * dt * notBreakBackSpeed : left;
            piece.dragCurrentPos += step;
            piece.lastDragPoint += step;
            piece.springDisplacement = piece.dragStartPos - piece.dragCurrentPos;
            piece.place();
        }
        updateMesh(piece);
    }
}

// A damped spring: the displacement changes the velocity, which then changes the displacement.
// With a displacement of 0.1, a constant of 100 and a dt of 0.02, a resting spring gains a
// velocity of -0.2 and moves to 0.096.
void OperationPickObjectsNewBase::updateSpring(PickObject& piece, float dt) const {
    glm::vec3 &displacement = piece.springDisplacement, &velocity = piece.springVelocity;
    if (squaredLength(displacement) >= nothing) velocity -= displacement * springConstant * dt;
    if (squaredLength(velocity) < nothing) return;
    displacement = limited(displacement + velocity * dt);
    velocity -= springFriction * velocity * dt;
    if (squaredLength(velocity) < atRest) velocity = {};
}

void OperationPickObjectsNewBase::updateMesh(PickObject& piece) const {
    const glm::vec3 grabbed = piece.object().toLocalPoint(piece.lastDragPoint);
    // Starts from the undeformed vertices each time; bending the last result further would add up
    // from step to step.
    std::vector<glm::vec3> vertices = piece.baseMeshVertices;
    for (glm::vec3& vertex : vertices) {
        // The grabbed point gets 0 and stays with the finger, while vertices at dragRadious or
        // beyond take the whole displacement. Halfway out it is sin(45°), about 0.71 of it.
        const float part = std::min(glm::distance(vertex, grabbed) / dragRadious, 1.f);
        vertex += std::sin(part * glm::half_pi<float>()) * piece.springDisplacement;
    }
    Mesh& mesh = piece.meshFilter->mesh();
    mesh.setVertices(std::move(vertices));
    mesh.recalculateNormals();
}

// Shortens without turning: a length of 0.2 at a limit of 0.05 is scaled by 0.25. Shorter vectors,
// a zero one included, are returned before the division.
glm::vec3 OperationPickObjectsNewBase::limited(const glm::vec3& displacement) const {
    const float length = glm::length(displacement);
    return length > springLimit ? displacement * (springLimit / length) : displacement;
}

}  // namespace game

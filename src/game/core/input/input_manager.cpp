/*
 * Turns the engine's touches into taps, presses, drags, swipes and pinches, and raises an event
 * for each. frameStep picks one way for the frame by the number of touches and by whether a press
 * or a pinch is under way. Other code stops all this by a claim, which lasts as long as its Hold;
 * claims also decide whether the buttons of the event system work. The thresholds for a drag
 * change between hospital and operations, while swipe lengths are set once from the screen's
 * density.
 */
#include "game/core/input/input_manager.h"

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/ui.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {
namespace {

const Registered<InputManager> registered;

constexpr float DEFAULT_PPC = 70;
constexpr double centimetresPerInch = 2.54;
constexpr double s_dragTimerReset = 0.6;
constexpr double s_verticalSwipeDistance = 0.3, s_horizontalSwipeDistance = 0.6;
/// A flick that ends early needs only this part of a swipe's length.
constexpr float flickLengthFactor = 0.5f;

}  // namespace

void InputManager::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(_eventSystemObject, _dragThresholdForHospital, _dragThresholdForOperation,
                            _gestureHospitalDeltaTime, _gestureHospitalDeltaDistance, _gestureOperationDeltaTime,
                            _gestureOperationDeltaDistance, pinchMinumumDiff, pinchMinFingerSpeed));
}

void InputManager::OnAwake() {
    World::get().keep(object());
    const float density = Input::get().screenDensity;
    // 254 dots per inch make 100 pixels per centimetre, so a swipe needs 30 pixels up or down and
    // 60 sideways. A density of 0 or less counts as unknown.
    _ppc = density > 0 ? static_cast<float>(density / centimetresPerInch) : DEFAULT_PPC;
    _verticalDistancePixels = static_cast<float>(_ppc * s_verticalSwipeDistance);
    _horizontalDistancePixels = static_cast<float>(_ppc * s_horizontalSwipeDistance);
    // Must come before the thresholds are set, which are written to this component.
    _eventSystemComponent = &_eventSystemObject->require<EventSystem>();
    SetDragThresholdForHospital();
}

void InputManager::SetDragThresholdForHospital() {
    GestureIsRunningDeltaTime = _gestureHospitalDeltaTime;
    GestureIsRunningDeltaDistance = _gestureHospitalDeltaDistance;
    _eventSystemComponent->dragThreshold = static_cast<float>(_dragThresholdForHospital);
}

void InputManager::SetDragThresholdForOperations() {
    GestureIsRunningDeltaTime = _gestureOperationDeltaTime;
    GestureIsRunningDeltaDistance = _gestureOperationDeltaDistance;
    _eventSystemComponent->dragThreshold = static_cast<float>(_dragThresholdForOperation);
}

void InputManager::BeforeOnDestroy() {
    // Blocks may outlive it.
    _claims.clear();
    _eventSystemObject = nullptr;
}

Hold InputManager::DeactivateInput(bool justGestures) {
    return claim(justGestures ? Claim::Gestures : Claim::Everything);
}

Hold InputManager::GiveInputToPopUp() { return claim(Claim::PopUp); }

// Ends a gesture under way without an onReleaseEvent. Each claim has its own number, so releasing
// one leaves equal ones standing. The Hold's callback checks that the manager still exists before
// it touches it.
Hold InputManager::claim(Claim what) {
    const int number = _nextClaim++;
    _claims.emplace(number, what);
    _zooming = _isPressed = false;
    switchButtons();
    return Hold([self = Ref(this), number] {
        if (!self || self->_claims.erase(number) == 0) return;
        if (self->_claims.empty()) self->_nativeInputIsActive = true;
        self->switchButtons();
    });
}

void InputManager::switchButtons() {
    bool work = true;
    // Claims on gestures alone leave the buttons as they are; of the others, the last one visited
    // decides. Everything followed by PopUp leaves them on, PopUp followed by Everything turns
    // them off.
    for (const auto& [number, what] : _claims)
        if (what != Claim::Gestures) work = what == Claim::PopUp;
    if (_eventSystemObject) _eventSystemObject->setActive(work);
}

bool InputManager::IsInputActive() const { return _claims.empty() && _eventSystemObject->isActive(); }

// Drops the listeners of all events, whoever added them; a camera that is to go on must subscribe
// again.
void InputManager::ResetEvents() {
    for (auto* event : {&onTapEvent, &onPressEvent, &onPressingEvent}) event->clear();
    for (auto* event : {&onSwipeEventLeft, &onSwipeEventRight, &onSwipeEventUp, &onSwipeEventDown}) event->clear();
    onReleaseEvent.clear();
    onZoom.clear();
}

void InputManager::frameStep() {
    if (!_claims.empty()) return;
    const auto& touches = Input::get().touches();
    const auto isUp = [](const Touch& touch) {
        return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
    };
    // Catches a press whose touch has vanished, or ended in the same frame as others; all_of is
    // true for an empty list as well. A single touch that ends goes through followFinger instead,
    // where it may still be a flick. After a pinch, a finger left on the screen does nothing until
    // all are lifted.
    if (_isPressed && !_zooming && touches.size() != 1 && std::ranges::all_of(touches, isUp))
        release();
    else if (touches.size() == 2)
        followPinch(touches[0], touches[1]);
    else if (touches.size() == 1 && !_zooming)
        followFinger(touches[0]);
    else if (touches.empty() && _zooming)
        endPinch();
}

void InputManager::followFinger(const Touch& touch) {
    switch (touch.phase) {
        case TouchPhase::Began: return fingerDown(touch);
        case TouchPhase::Moved:
        case TouchPhase::Stationary: return fingerMove(touch);
        case TouchPhase::Ended: return fingerUp();
        case TouchPhase::Cancelled: return release();
    }
}

void InputManager::fingerDown(const Touch& touch) {
    _lastFingerId = touch.finger;
    _fingerLastPos = touch.position;
    _movedThisSwipe = _dragTimerReset = false;
    _startDragTime = Clock::get().realTime();
    _currentDragMovement = {0, 0};
    // A touch that ended unseen, beside a second finger or under a block, may have left these behind.
    _isFingerMoving = false;
    _nativeInputIsActive = true;
    _isPressed = true;

    onTapEvent.raise(touch.position);
    onPressEvent.raise(touch.position);
    _gestureCurrentTime = 0;
    _gestureInitialPoint = touch.position;
}

void InputManager::fingerMove(const Touch& touch) {
    // A second finger that stays when the first one is lifted leads nothing.
    if (touch.finger != _lastFingerId) return;
    _gestureCurrentTime += Clock::get().delta();
    // A touch becomes a drag once it has lasted long enough or gone far enough. The frame in which
    // that happens raises nothing yet.
    if (!_isFingerMoving) {
        _isFingerMoving = _gestureCurrentTime > GestureIsRunningDeltaTime ||
                          glm::distance(_gestureInitialPoint, touch.position) > GestureIsRunningDeltaDistance;
        if (_isFingerMoving) _nativeInputIsActive = false;
        return;
    }
    onPressingEvent.raise(touch.position);
    if (_movedThisSwipe) return;

    // The last position is still that of the touch's start when the drag begins, so the first
    // movement includes the way before the threshold.
    const glm::vec2 movement = touch.position - std::exchange(_fingerLastPos, touch.position);
    const double now = Clock::get().realTime();
    // A swipe must reach its length within 0.6 seconds. After that the count starts over with this
    // frame's movement, and the touch can no longer end as a flick.
    if (now - _startDragTime > s_dragTimerReset) {
        _currentDragMovement = movement;
        _startDragTime = now;
        _dragTimerReset = true;
    } else {
        _currentDragMovement += movement;
    }
    testSwipe(1);
}

void InputManager::fingerUp() {
    // With a vertical swipe length of 30 pixels, 15 are enough here.
    if (!_movedThisSwipe && !_dragTimerReset) testSwipe(flickLengthFactor);
    release();
}

void InputManager::release() {
    _isPressed = false;
    onReleaseEvent.raise();
    _gestureCurrentTime = 0;
    _isFingerMoving = false;
    _nativeInputIsActive = true;
}

void InputManager::testSwipe(float lengthFactor) {
    const auto [x, y] = std::pair(_currentDragMovement.x, _currentDragMovement.y);
    // The longer direction decides, and a tie counts as vertical. A movement of (-70, 20) against
    // a length of 60 is a swipe to the left.
    const bool isHorizontal = std::abs(x) > std::abs(y);
    const float length = isHorizontal ? std::abs(x) : std::abs(y);
    if (length < lengthFactor * (isHorizontal ? _horizontalDistancePixels : _verticalDistancePixels)) return;

    auto& event =
        isHorizontal ? (x < 0 ? onSwipeEventLeft : onSwipeEventRight) : (y < 0 ? onSwipeEventDown : onSwipeEventUp);
    // Only a listener that answers true uses up the swipe. The release is then raised at once,
    // with the finger still down, and again when it lifts, so listeners must bear two for one
    // touch.
    if (event.raise().value_or(false)) {
        _movedThisSwipe = true;
        onReleaseEvent.raise();
    }
    // Also cleared when nobody took the swipe, so the next one in this touch has to cover its full
    // length again.
    _currentDragMovement = {0, 0};
}

void InputManager::followPinch(const Touch& a, const Touch& b) {
    if (onZoom.isEmpty()) return;
    const auto isFast = [&](const Touch& touch) {
        return touch.phase == TouchPhase::Moved &&
               glm::length(touch.movement) >= pinchMinFingerSpeed * touch.sinceLastUpdate;
    };
    // A thumb that rests meanwhile is no tap.
    if (isFast(a) || isFast(b)) _nativeInputIsActive = false;
    if (!isFast(a) || !isFast(b)) return;
    // Distance in the last update, got by taking back each finger's movement. Fingers that go from
    // 100 to 120 pixels apart give a change of -20, and below zero means nearer.
    const float before = glm::distance(a.position - a.movement, b.position - b.movement);
    const float change = before - glm::distance(a.position, b.position);
    if (std::abs(change) <= pinchMinumumDiff) return;

    // A slow machine has fewer frames, but zooms as quickly.
    const auto steps = std::max(1L, std::lround(a.sinceLastUpdate * Input::pinchStepsPerSecond));
    for (long step = 0; step < steps; ++step) onZoom.raise(change, a.position, b.position);
    _zooming = true;
}

// Raises no onReleaseEvent, so the end of a pinch starts no glide of the camera.
void InputManager::endPinch() {
    _zooming = false;
    _isPressed = false;
    _isFingerMoving = false;
    _gestureCurrentTime = 0;
    _nativeInputIsActive = true;
}

}  // namespace game

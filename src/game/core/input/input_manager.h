#pragma once

#include "engine/base/hold.h"
#include "engine/scene/event.h"
#include "game/core/singleton.h"

#include <glm/vec2.hpp>

#include <map>

namespace engine {
class EventSystem;
struct Touch;
}  // namespace engine

namespace game {

/// Turns fingers into what the player means by them: a press, a drag, a swipe, a pinch.
///
/// Once a touch has become a drag, the hospital's rooms ignore it. While scenes, panels or pop-ups are in the way,
/// gestures are blocked, and buttons too where need be. Positions are pixels from the bottom left.
class InputManager : public Singleton<InputManager> {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    Event<glm::vec2> onTapEvent, onPressEvent;
    /// Each frame that the finger stays down, once its touch has become a drag.
    Event<glm::vec2> onPressingEvent;
    Event<> onReleaseEvent;
    /// A handler that takes the swipe answers true.
    EventOf<bool()> onSwipeEventLeft, onSwipeEventRight, onSwipeEventUp, onSwipeEventDown;
    /// How many pixels nearer the fingers of a pinch came, and where they are. Below 0 they spread. Raised once for
    /// each sixtieth of a second.
    Event<float, glm::vec2, glm::vec2> onZoom;
    void ResetEvents();

    void SetDragThresholdForHospital();
    void SetDragThresholdForOperations();

    /// Blocks gestures, and every button too unless `justGestures`, for as long as the `Hold` is kept. So a panel keeps
    /// it as a member, and work that lasts some frames as a local: `const Hold block = input->DeactivateInput(false);`
    [[nodiscard]] Hold DeactivateInput(bool justGestures);
    /// Blocks gestures while a pop-up is open. Its buttons work, even over a screen that began to load before it.
    [[nodiscard]] Hold GiveInputToPopUp();
    /// Whether neither gestures nor buttons are blocked.
    bool IsInputActive() const;
    /// Whether the current touch may still be a tap.
    bool NativeInputIsActive() const { return _nativeInputIsActive; }

    /// A touch that lasts longer (in seconds) or goes further (in pixels) than these is a drag.
    float GestureIsRunningDeltaTime = 0;
    float GestureIsRunningDeltaDistance = 0;

protected:
    void OnAwake() override;
    void BeforeOnDestroy() override;

private:
    enum class Claim { Gestures, Everything, PopUp };

    Hold claim(Claim what);
    /// The newest claim on the buttons decides whether they work.
    void switchButtons();
    void followFinger(const Touch& touch);
    void fingerDown(const Touch& touch);
    void fingerMove(const Touch& touch);
    void fingerUp();
    void release();
    void followPinch(const Touch& a, const Touch& b);
    void endPinch();
    void testSwipe(float lengthFactor);

    Ref<SceneObject> _eventSystemObject;
    Ref<EventSystem> _eventSystemComponent;
    int _dragThresholdForHospital = 30;
    int _dragThresholdForOperation = 5;
    float _gestureHospitalDeltaTime = 0.225f;
    float _gestureHospitalDeltaDistance = 15;
    float _gestureOperationDeltaTime = 0;
    float _gestureOperationDeltaDistance = 0;
    float pinchMinumumDiff = 0.05f;
    float pinchMinFingerSpeed = 5;

    /// Pixels per centimetre.
    float _ppc = 100;
    float _verticalDistancePixels = 0, _horizontalDistancePixels = 0;

    /// What blocks the input now, the oldest claim first.
    std::map<int, Claim> _claims;
    int _nextClaim = 0;
    bool _nativeInputIsActive = true;
    /// A finger went down and wasn't let go yet.
    bool _isPressed = false;
    bool _isFingerMoving = false;
    bool _zooming = false;
    float _gestureCurrentTime = 0;
    glm::vec2 _gestureInitialPoint{0};

    int _lastFingerId = -1;
    glm::vec2 _fingerLastPos{0};
    double _startDragTime = 0;
    glm::vec2 _currentDragMovement{0};
    bool _dragTimerReset = false;
    bool _movedThisSwipe = false;
};

}  // namespace game

#pragma once

#include "engine/base/hold.h"
#include "engine/base/rect.h"
#include "engine/scene/component.h"
#include "engine/scene/easing.h"
#include "engine/scene/event.h"
#include "engine/scene/tweens.h"
#include "game/core/game.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <optional>
#include <string>

namespace engine {
class Camera;
}

namespace game {

/// How far a camera may go across and up, in world units.
struct CameraLimits {
    float movementLimitTop = 10;
    float movementLimitBottom = 10;
    float movementLimitLeft = 1;
    float movementLimitRight = 4;

    void describe(Fields& fields);
};

/// Lets the player look around the hospital: a drag moves the view and lets it glide on, a pinch brings it nearer.
///
/// The camera looks along z, so its z is the zoom: the higher, the nearer. Drags and pinches stay inside limits that
/// follow the zoom; the game itself may move the view past them. The widest view of a tall house shows its lower
/// floors, and the player scrolls to the others.
class InputCamera : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;
    void destroyed() override;

    /// Starts to follow the player's fingers; once for each hospital.
    void Init();
    /// The house has got a floor of this height: there is more to see, from further away.
    void addFloor(float height);

    // Moves that take `zoomToWorldTotalTime`, during which the player can touch nothing
    void ZoomToWorldPoint(const glm::vec3& point, bool zAxisOverride);
    /// Keeps the current zoom. The player can touch nothing afterwards either, for as long as the `Hold` is kept.
    Hold MoveToWorldPoint(const glm::vec3& point);
    void ZoomOutToWholeHospital(float ySpan);
    /// From a room at the edge of the house, the view then goes on to its middle.
    void ZoomOut();
    bool isMoving() const { return _moving.isRunning(); }

    /// Moves the view until an area of the house, from its lower left corner to the upper right one, shows in a part of
    /// the picture. The player can go on meanwhile, and stops it by a touch.
    void KeepInside(const glm::vec3& low, const glm::vec3& high, const Rect& part);
    /// In the same way, ends a look past the limits that the game has taken for the player.
    void ComeBackInsideLimits();

    // Moves that take no time
    void ZoomOutInstantly();
    void SetTargetPosition(const glm::vec3& point, bool useZoomOut);
    void SetCameraToPosition(const glm::vec3& point);

    Ref<Camera> GetMainCamera() const { return _mainCamera; }

    /// While off, only a glide that has begun goes on.
    bool MovementEnabled = false;
    /// The limits when the camera is as near, and as far, as it gets.
    CameraLimits CameraLimitsConfiguration, CameraMinZLimitsConfiguration;
    /// From here, the widest view shows the house from the ground up.
    float heightOfFirstView = 1.4f;
    float minZDistance = 11, maxZDistance = 33;
    /// Seconds that the camera is on its way.
    float zoomToWorldTotalTime = 0.5f;

    /// The camera's new x and y after a drag or a glide.
    Event<float, float> onCameraMovedEvent;

private:
    void press(glm::vec2 finger);
    void drag(glm::vec2 finger);
    void release();
    void zoom(float change, glm::vec2 fingerA, glm::vec2 fingerB);
    glm::vec3 position() const;
    void place(const glm::vec3& target);
    /// The target, moved inside the limits of the current zoom.
    glm::vec3 clamped(glm::vec3 target) const;
    /// The same, but a view that the game has moved past a limit doesn't jump back.
    glm::vec3 reachable(const glm::vec3& target) const;
    Hold moveTo(const glm::vec3& target);
    void shiftTo(const glm::vec3& target);
    Routine comeBackAfterMove();

    float _cameraLimitsLooseFactor = 0.1f;
    float perspectiveZoomSpeed = 0.5f;
    float mouseZDistance = 10;
    float movementEasingMinZoom = 2, movementEasingMaxZoom = 0.5f;
    float pinchFixedZoomDiff = 1;
    float inertiaDelay = 2;
    float inertiaEaseFactor = 0.25f;
    bool scaledInertia = true;
    float scaledInertiaSlope = -0.5f, scaledInertiaConstant = -5.75f;
    Easing zoomToWorldEaseType = Easing::sineInOut;

    Ref<Camera> _mainCamera;
    int _newFloors = 0;
    /// Where the finger took hold of the view; none while it doesn't.
    std::optional<glm::vec2> _initialHitPos;
    glm::vec3 _cameraPosOnHit{0};
    /// In world units a frame.
    glm::vec3 _inertiaVelocity{0};
    bool _cameraUnderInertia = false;
    TweenHandle _moving, _shifting;
    float _inertiaTime = 0;
    bool _isInitialized = false;
};

/// How a picture of the hospital is to be taken.
class CameraScreenshotLogic : public Component {
public:
    void describe(Fields& fields) override;

    Ref<Camera> targetCamera;
    int resolutionHeight = 960;
    int resolutionWidth = 480;
    bool allowAlpha = true;
    std::string _screenshotsFolder;
};

}  // namespace game

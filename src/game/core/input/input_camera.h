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

/// The house that the widest view shows all of, with room for the buttons at its sides.
struct ViewedHouse {
    /// From the house's middle to its sides. All lengths are in world units.
    float halfWidth = 0;
    /// From the middle to the outer walls; 0 where there is only a ground.
    float walls = 0;
    float bottom = 0, top = 0;
    /// Where the house's front stands.
    float z = 54;
    /// What the bars at the screen's lower and upper edge cover of the picture's height, from 0 to 1.
    float lowerBarShare = 0, upperBarShare = 0;

    void describe(Fields& fields);
};

/// Lets the player look around the hospital: a drag moves the view and lets it glide on, a pinch brings it nearer.
///
/// The camera looks along z, so its z is the zoom: the higher, the nearer. Drags and pinches stay inside limits that
/// follow the zoom; the game itself may move the view past them, but its widest views always show the whole house.
class InputCamera : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;
    void destroyed() override;

    /// Starts to follow the player's fingers; once for each hospital.
    void Init();
    /// The house has grown: there is more to see, and the widest view takes it in.
    void addHeight(float height);

    /// The same view, moved to the house's middle until at most this share of the picture's width lies beside the
    /// house.
    glm::vec3 withoutSky(const glm::vec3& view, float share = 0) const;

    // Moves that take `zoomToWorldTotalTime`, during which the player can touch nothing
    void ZoomToWorldPoint(const glm::vec3& point, bool zAxisOverride);
    /// Keeps the current zoom. The player can touch nothing afterwards either, for as long as the `Hold` is kept.
    Hold MoveToWorldPoint(const glm::vec3& point);
    void ZoomOutToWholeHospital(float ySpan);
    void ZoomOut();
    bool isMoving() const { return _moving.isRunning(); }

    /// Looks further down while the point is lower on the screen than `height`, from 0 to 1. The player can go on
    /// meanwhile, and stops it by a touch.
    void KeepAbove(const glm::vec3& point, float height);
    /// The same for an area of the house, from its lower left corner to the upper right one, and a part of the picture
    /// in which all of it is to show.
    void KeepInside(const glm::vec3& low, const glm::vec3& high, const Rect& part);

    // Moves that take no time
    void ZoomOutInstantly();
    void SetTargetPosition(const glm::vec3& point, bool useZoomOut);
    void SetCameraToPosition(const glm::vec3& point);

    Ref<Camera> GetMainCamera() const { return _mainCamera; }

    /// While off, only a glide that has begun goes on.
    bool MovementEnabled = false;
    /// The limits when the camera is as near, and as far, as it gets.
    CameraLimits CameraLimitsConfiguration, CameraMinZLimitsConfiguration;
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
    glm::vec3 wholeView() const;
    /// The camera's position over a point at a zoom; the widest view keeps the whole house in the picture.
    glm::vec3 viewOf(const glm::vec3& point, float z) const;
    /// Works out the widest view, which depends on the house and on the window's shape.
    void fitHouse();
    /// Whoever saw the whole house still does when the window gets another shape.
    void followWindow();
    void place(const glm::vec3& target);
    /// The target, moved inside the limits of the zoom `z`.
    glm::vec3 clamped(glm::vec3 target, float z) const;
    /// The same for the current zoom, but a view that the game has moved past a limit doesn't jump back.
    glm::vec3 reachable(const glm::vec3& target) const;
    Hold moveTo(const glm::vec3& target);
    /// Moves what stands at `z` by these shares of the picture, as far as the limits allow.
    void shiftPicture(glm::vec2 shares, float z);

    ViewedHouse _house;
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
    /// `minZDistance` as the scene has it, and the picture's size for which it was worked out last.
    float _leastZDistance = 0;
    glm::vec2 _fittedPicture{0};
    /// World units from the widest view to the house, before the house grew.
    float _firstDistance = 1;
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

/*
 * Moves the main camera over the hospital, by the player's fingers or at the game's wish. Init
 * subscribes to the input manager's events; from then on press, drag and release steer the view,
 * and frameStep lets it glide after a release. Moves by the game come in two kinds: moveTo blocks
 * the input on its way, while shiftTo leaves it on and gives way to a touch. Limits for the
 * fingers come from clamped and reachable, which read the camera's present zoom, so the order of
 * moving and limiting matters.
 */
#include "game/core/input/input_camera.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/tweens.h"
#include "game/core/input/input_manager.h"

#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {
namespace {

const Registered<InputCamera> registeredCamera;
const Registered<CameraScreenshotLogic> registeredScreenshot;

// Stands in for the zoom range when nearest and widest view are the same, so that clamped()
// doesn't divide by zero.
constexpr float smallestRange = 0.01f;
/// For each new floor, the widest view is from this much further away, and that of the whole hospital this much higher.
constexpr float zoomPerFloor = 3, riseOfWholeView = 3;

}  // namespace

void CameraLimits::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(movementLimitTop, movementLimitBottom, movementLimitLeft, movementLimitRight));
}

void InputCamera::describe(Fields& fields) {
    fields("_cameraLimitsConfiguration", CameraLimitsConfiguration);
    fields("_cameraMinZLimitsConfiguration", CameraMinZLimitsConfiguration);
    describeMembers(fields,
                    MEMBERS(_cameraLimitsLooseFactor, perspectiveZoomSpeed, minZDistance, maxZDistance, mouseZDistance,
                            movementEasingMinZoom, movementEasingMaxZoom, pinchFixedZoomDiff, inertiaDelay,
                            inertiaEaseFactor, scaledInertia, scaledInertiaSlope, scaledInertiaConstant,
                            zoomToWorldTotalTime, zoomToWorldEaseType, heightOfFirstView));
}

void InputCamera::destroyed() { GameLog::Log("Destroy input camera"); }

// Needs a main camera and an InputManager. InputManager::ResetEvents takes these subscriptions
// away again. The flag comes last because frameStep uses the camera as soon as it is set.
void InputCamera::Init() {
    MovementEnabled = true;
    _mainCamera = Camera::main();
    const Ref<InputManager> input = InputManager::Instance();
    input->onPressEvent.add(this, &InputCamera::press);
    input->onPressingEvent.add(this, &InputCamera::drag);
    input->onReleaseEvent.add(this, &InputCamera::release);
    input->onZoom.add(this, &InputCamera::zoom);
    _isInitialized = true;
}

// Raises the upper limit for both ends of the zoom, so it rises at every zoom between them. With
// the default minZDistance of 11, the first new floor makes it 8. The camera itself stays where it
// is.
void InputCamera::addFloor(float height) {
    CameraLimitsConfiguration.movementLimitTop += height;
    CameraMinZLimitsConfiguration.movementLimitTop += height;
    minZDistance -= zoomPerFloor;
    ++_newFloors;
}

void InputCamera::ZoomToWorldPoint(const glm::vec3& point, bool zAxisOverride) {
    moveTo({point.x, point.y, zAxisOverride ? maxZDistance : point.z});
}

Hold InputCamera::MoveToWorldPoint(const glm::vec3& point) { return moveTo({point.x, point.y, position().z}); }

// After two new floors and with a ySpan of 1, the view goes to y = 3 * 2 + 1 = 7, in the middle of
// x.
void InputCamera::ZoomOutToWholeHospital(float ySpan) {
    moveTo({0, riseOfWholeView * static_cast<float>(_newFloors) + ySpan, minZDistance});
}

void InputCamera::ZoomOut() {
    moveTo({position().x, position().y, minZDistance});
    start(comeBackAfterMove());
}

// The limits depend on where the camera is now, so those of the widest view count only once it has
// arrived.
Routine InputCamera::comeBackAfterMove() {
    co_await until([this] { return !isMoving(); });
    ComeBackInsideLimits();
}

void InputCamera::ZoomOutInstantly() { SetCameraToPosition({0, heightOfFirstView, minZDistance}); }

void InputCamera::SetTargetPosition(const glm::vec3& point, bool useZoomOut) {
    SetCameraToPosition({point.x, point.y, useZoomOut ? minZDistance : position().z});
}

void InputCamera::SetCameraToPosition(const glm::vec3& point) {
    if (!MovementEnabled) return;
    // The next drag takes hold anew from here. With the old hold it would reckon from
    // _cameraPosOnHit and pull the view back.
    _initialHitPos.reset();
    _shifting.cancel();
    _mainCamera->object().setPosition(point);
}

// The block is kept both by the end of the tween and by the caller. Whoever drops the returned
// Hold gives the input back when the move ends; whoever keeps it prolongs the block. While
// movement is off nothing moves, and the Hold is empty.
Hold InputCamera::moveTo(const glm::vec3& target) {
    if (!MovementEnabled) return {};
    _initialHitPos.reset();
    _shifting.cancel();
    // What covers the hospital stays usable while the view behind it moves.
    Hold block;
    // If any claim stands already, none is added and the returned Hold is empty: a claim on
    // everything could switch off the buttons that a pop-up's claim leaves on.
    if (InputManager::Instance()->IsInputActive()) block = InputManager::Instance()->DeactivateInput(false);
    _moving = Tweens::get().start(object(), position(), target, zoomToWorldTotalTime,
                                  [this](const glm::vec3& place) { _mainCamera->object().setPosition(place); },
                                  {.easing = zoomToWorldEaseType, .onEnd = [block]() mutable { block = {}; }});
    return block;
}

void InputCamera::KeepInside(const glm::vec3& low, const glm::vec3& high, const Rect& part) {
    // Both are shares of the picture. If the area begins at x = 0.0 and the part at 0.1, tooLow.x
    // is 0.1; a corner that is already inside gives a sign that the next line cuts to 0.
    const glm::vec2 tooLow = part.position() - glm::vec2(_mainCamera->worldToViewport(low));
    const glm::vec2 tooHigh = part.position() + part.size() - glm::vec2(_mainCamera->worldToViewport(high));
    const glm::vec2 shares = glm::max(tooLow, 0.f) + glm::min(tooHigh, 0.f);
    if (shares == glm::vec2(0) || !MovementEnabled) return;
    const glm::vec3 camera = position();
    const glm::vec2 pixels = _mainCamera->pixelSize();
    // Height of the view at the depth of the lower corner, which serves for both corners and must
    // lie in front of the camera. At a distance of 10 and a slope of 0.5 it is 10; in a picture
    // half as wide as high, a share of 0.1 across is then 0.5 units.
    const float height = 2 * (low.z - camera.z) * _mainCamera->slope();
    const glm::vec3 way(shares * height * glm::vec2(pixels.x / pixels.y, 1), 0);
    // The camera goes the opposite way, since the house moves right in the picture when the camera
    // moves left.
    shiftTo(reachable(camera - way));
}

void InputCamera::ComeBackInsideLimits() {
    const glm::vec3 inside = clamped(position());
    if (inside != position()) shiftTo(inside);
}

void InputCamera::shiftTo(const glm::vec3& target) {
    _shifting.cancel();
    _shifting = Tweens::get().start(object(), position(), target, zoomToWorldTotalTime,
                                    [this](const glm::vec3& place) { _mainCamera->object().setPosition(place); },
                                    {.easing = zoomToWorldEaseType});
}

void InputCamera::press(glm::vec2 finger) {
    _shifting.cancel();
    _initialHitPos = finger;
    _cameraPosOnHit = position();
    _cameraUnderInertia = false;
}

void InputCamera::drag(glm::vec2 finger) {
    if (!MovementEnabled) return;
    // It may have come down before the view was where it is now.
    if (!_initialHitPos) press(finger);
    const glm::vec3 camera = position();
    const float depth = mouseZDistance + camera.z;
    // Both points are taken through the camera as it stands now, so its own movement since the
    // press cancels out. Start minus finger makes the house follow the finger.
    const glm::vec3 way =
        _mainCamera->screenToWorld({*_initialHitPos, depth}) - _mainCamera->screenToWorld({finger, depth});
    // 0 at the nearest view, 1 at the widest. With the defaults, z = 22 gives 0.5 and an easing of
    // 1.25, halfway between 0.5 and 2.
    const float farness = (maxZDistance - camera.z) / (maxZDistance - minZDistance);
    const float easing = std::lerp(movementEasingMaxZoom, movementEasingMinZoom, farness);
    glm::vec3 target = reachable(_cameraPosOnHit + way * easing);
    // The hold may date from before a pinch, with another zoom; a drag keeps the present one.
    target.z = camera.z;

    const float scaled = scaledInertiaSlope * camera.z + scaledInertiaConstant;
    // Made anew by each drag, so a finger that rests before it lifts leaves no speed: the camera
    // is already at the target.
    _inertiaVelocity = (target - camera) * (scaledInertia ? std::max(scaled, inertiaEaseFactor) : inertiaEaseFactor);
    place(target);
}

void InputCamera::release() {
    _initialHitPos.reset();
    _cameraUnderInertia = true;
}

void InputCamera::frameStep() {
    if (!_isInitialized) return;
    // While no glide runs, each frame sets the time back to 0, so the next one starts at full
    // speed.
    if (!_cameraUnderInertia || _inertiaTime > inertiaDelay) {
        _cameraUnderInertia = false;
        _inertiaTime = 0;
        return;
    }
    const glm::vec3 target = reachable(position() + _inertiaVelocity);
    // Slows more with each frame: after 0.25 seconds a frame keeps 75% of the speed, and after a
    // full second nothing is left. inertiaDelay only decides when the glide counts as over.
    _inertiaVelocity *= 1 - std::min(_inertiaTime, 1.f);
    _inertiaTime += Clock::get().delta();
    place(target);
}

void InputCamera::zoom(float change, glm::vec2 fingerA, glm::vec2 fingerB) {
    if (!MovementEnabled) return;
    const glm::vec3 camera = position();
    const bool isNearer = change < 0;
    // An exact comparison works, because the clamp below puts the camera on the limit itself.
    if (camera.z == (isNearer ? maxZDistance : minZDistance)) return;
    _shifting.cancel();

    glm::vec3 target = camera;
    // Aims at the point between the fingers, so the view also drifts towards what they spread
    // over.
    if (isNearer) target = _mainCamera->screenToWorld({(fingerA + fingerB) / 2.f, _mainCamera->nearClipPlane});
    // Only the way back into the limits follows the zoom.
    target = isNearer ? reachable(target) : clamped(target);
    // Only the sign of the change counts. With the defaults each call moves z by 0.5, so 32.8 ends
    // at the limit of 33.
    const float step = (isNearer ? pinchFixedZoomDiff : -pinchFixedZoomDiff) * perspectiveZoomSpeed;
    target.z = std::clamp(camera.z + step, minZDistance, maxZDistance);
    _mainCamera->object().setPosition(target);
}

glm::vec3 InputCamera::position() const { return _mainCamera->object().position(); }

void InputCamera::place(const glm::vec3& target) {
    _mainCamera->object().setPosition(target);
    onCameraMovedEvent.raise(target.x, target.y);
}

glm::vec3 InputCamera::clamped(glm::vec3 target) const {
    const float range = maxZDistance == minZDistance ? smallestRange : maxZDistance - minZDistance;
    // Uses the zoom of the camera, not of the target. At z = 22 between 11 and 33 it is 0.5, so
    // top limits of 20 when wide and 10 when near give 15, or 15.1 with the loose factor.
    const float nearness = std::clamp((position().z - minZDistance) / range, 0.f, 1.f);
    const auto limit = [&](float CameraLimits::* side) {
        return std::lerp(CameraMinZLimitsConfiguration.*side, CameraLimitsConfiguration.*side, nearness);
    };
    const auto hold = [&](float value, float low, float high) {
        // Also defined when the low side exceeds the high one, which std::clamp doesn't allow; the
        // high side then wins.
        return std::min(std::max(value, low - _cameraLimitsLooseFactor), high + _cameraLimitsLooseFactor);
    };
    target.x = hold(target.x, limit(&CameraLimits::movementLimitLeft), limit(&CameraLimits::movementLimitRight));
    target.y = hold(target.y, limit(&CameraLimits::movementLimitBottom), limit(&CameraLimits::movementLimitTop));
    return target;
}

// Allows the way between the camera and the limited target. With a limit of 10 and the camera at
// 12, a target of 11 is granted, while 13 stays at 12. From 8, a target of 15 stops at 10.
glm::vec3 InputCamera::reachable(const glm::vec3& target) const {
    const glm::vec3 camera = position(), inside = clamped(target);
    return glm::clamp(target, glm::min(inside, camera), glm::max(inside, camera));
}

void CameraScreenshotLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(targetCamera, resolutionHeight, resolutionWidth, allowAlpha, _screenshotsFolder));
}

}  // namespace game

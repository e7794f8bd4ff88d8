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

constexpr float smallestRange = 0.01f;

}  // namespace

void CameraLimits::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(movementLimitTop, movementLimitBottom, movementLimitLeft, movementLimitRight));
}

void ViewedHouse::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(halfWidth, walls, bottom, top, z, lowerBarShare, upperBarShare));
}

void InputCamera::describe(Fields& fields) {
    fields("_house", _house);
    fields("_cameraLimitsConfiguration", CameraLimitsConfiguration);
    fields("_cameraMinZLimitsConfiguration", CameraMinZLimitsConfiguration);
    describeMembers(fields, MEMBERS(_cameraLimitsLooseFactor, perspectiveZoomSpeed, minZDistance, maxZDistance,
                                    mouseZDistance, movementEasingMinZoom, movementEasingMaxZoom, pinchFixedZoomDiff,
                                    inertiaDelay, inertiaEaseFactor, scaledInertia, scaledInertiaSlope,
                                    scaledInertiaConstant, zoomToWorldTotalTime, zoomToWorldEaseType));
}

void InputCamera::destroyed() { GameLog::Log("Destroy input camera"); }

void InputCamera::Init() {
    MovementEnabled = true;
    _mainCamera = Camera::main();
    const Ref<InputManager> input = InputManager::Instance();
    input->onPressEvent.add(this, &InputCamera::press);
    input->onPressingEvent.add(this, &InputCamera::drag);
    input->onReleaseEvent.add(this, &InputCamera::release);
    input->onZoom.add(this, &InputCamera::zoom);
    _leastZDistance = minZDistance;
    fitHouse();
    _firstDistance = _house.z - minZDistance;
    _isInitialized = true;
}

void InputCamera::addHeight(float height) {
    // The bars at the screen's edges keep their shares of the picture, and so cover more of a wider view.
    const float wider = height / (1 - _house.lowerBarShare - _house.upperBarShare);
    const float below = wider * _house.lowerBarShare, above = wider - below;
    _house.bottom -= below;
    _house.top += above;
    CameraLimitsConfiguration.movementLimitTop += height;
    // From afar, all of the house is in the picture already: only its middle is higher.
    CameraMinZLimitsConfiguration.movementLimitTop += (above - below) / 2;
    CameraMinZLimitsConfiguration.movementLimitBottom += (above - below) / 2;
    fitHouse();
}

void InputCamera::fitHouse() {
    if (!_mainCamera) return;
    const float slope = _mainCamera->slope();
    const glm::vec2 picture = _fittedPicture = _mainCamera->pixelSize();
    const float forHeight = (_house.top - _house.bottom) / 2 / slope;
    const float forWidth = _house.halfWidth / slope * picture.y / picture.x;
    minZDistance = std::min(_leastZDistance, _house.z - std::max(forHeight, forWidth));
}

void InputCamera::followWindow() {
    if (_mainCamera->pixelSize() == _fittedPicture) return;
    const bool isWidest = position().z <= minZDistance;
    fitHouse();
    if (isWidest || position().z < minZDistance) SetTargetPosition(position(), true);
}

glm::vec3 InputCamera::wholeView() const { return {0, (_house.bottom + _house.top) / 2, minZDistance}; }

glm::vec3 InputCamera::viewOf(const glm::vec3& point, float z) const {
    const glm::vec3 view(point.x, point.y, z);
    return z > minZDistance ? view : clamped(view, z);
}

glm::vec3 InputCamera::withoutSky(const glm::vec3& view, float share) const {
    if (_house.walls == 0) return view;
    const glm::vec2 picture = _mainCamera->pixelSize();
    const float halfWidth = (_house.z - view.z) * _mainCamera->slope() * picture.x / picture.y;
    const float furthest = std::max(_house.walls - halfWidth * (1 - 2 * share), 0.f);
    return {std::clamp(view.x, -furthest, furthest), view.y, view.z};
}

void InputCamera::ZoomToWorldPoint(const glm::vec3& point, bool zAxisOverride) {
    moveTo(viewOf(point, zAxisOverride ? maxZDistance : point.z));
}

Hold InputCamera::MoveToWorldPoint(const glm::vec3& point) { return moveTo({point.x, point.y, position().z}); }

void InputCamera::ZoomOutToWholeHospital(float ySpan) { moveTo(wholeView() + glm::vec3(0, ySpan, 0)); }

void InputCamera::ZoomOut() { moveTo(viewOf(position(), minZDistance)); }

void InputCamera::ZoomOutInstantly() { SetCameraToPosition(wholeView()); }

void InputCamera::SetTargetPosition(const glm::vec3& point, bool useZoomOut) {
    SetCameraToPosition(viewOf(point, useZoomOut ? minZDistance : position().z));
}

void InputCamera::SetCameraToPosition(const glm::vec3& point) {
    if (!MovementEnabled) return;
    _initialHitPos.reset();
    _mainCamera->object().setPosition(point);
}

Hold InputCamera::moveTo(const glm::vec3& target) {
    if (!MovementEnabled) return {};
    _initialHitPos.reset();
    // What covers the hospital stays usable while the view behind it moves.
    Hold block;
    if (InputManager::Instance()->IsInputActive()) block = InputManager::Instance()->DeactivateInput(false);
    _moving = Tweens::get().start(object(), position(), target, zoomToWorldTotalTime,
                                  [this](const glm::vec3& place) { _mainCamera->object().setPosition(place); },
                                  {.easing = zoomToWorldEaseType, .onEnd = [block]() mutable { block = {}; }});
    return block;
}

void InputCamera::KeepAbove(const glm::vec3& point, float height) {
    shiftPicture({0, std::max(height - _mainCamera->worldToViewport(point).y, 0.f)}, point.z);
}

void InputCamera::KeepInside(const glm::vec3& low, const glm::vec3& high, const Rect& part) {
    const glm::vec2 tooLow = part.position() - glm::vec2(_mainCamera->worldToViewport(low));
    const glm::vec2 tooHigh = part.position() + part.size() - glm::vec2(_mainCamera->worldToViewport(high));
    shiftPicture(glm::max(tooLow, 0.f) + glm::min(tooHigh, 0.f), low.z);
}

void InputCamera::shiftPicture(glm::vec2 shares, float z) {
    if (shares == glm::vec2(0) || !MovementEnabled) return;
    const glm::vec3 camera = position();
    const glm::vec2 pixels = _mainCamera->pixelSize();
    const float height = 2 * (z - camera.z) * _mainCamera->slope();
    const glm::vec3 way(shares * height * glm::vec2(pixels.x / pixels.y, 1), 0);
    _shifting.cancel();
    _shifting = Tweens::get().start(object(), camera, reachable(camera - way), zoomToWorldTotalTime,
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
    const glm::vec3 way =
        _mainCamera->screenToWorld({*_initialHitPos, depth}) - _mainCamera->screenToWorld({finger, depth});
    const float farness = (maxZDistance - camera.z) / (maxZDistance - minZDistance);
    const float easing = std::lerp(movementEasingMaxZoom, movementEasingMinZoom, farness);
    glm::vec3 target = reachable(_cameraPosOnHit + way * easing);
    target.z = camera.z;

    const float scaled = scaledInertiaSlope * camera.z + scaledInertiaConstant;
    _inertiaVelocity = (target - camera) * (scaledInertia ? std::max(scaled, inertiaEaseFactor) : inertiaEaseFactor);
    place(target);
}

void InputCamera::release() {
    _initialHitPos.reset();
    _cameraUnderInertia = true;
}

void InputCamera::frameStep() {
    if (!_isInitialized) return;
    followWindow();
    if (!_cameraUnderInertia || _inertiaTime > inertiaDelay) {
        _cameraUnderInertia = false;
        _inertiaTime = 0;
        return;
    }
    const glm::vec3 target = reachable(position() + _inertiaVelocity);
    _inertiaVelocity *= 1 - std::min(_inertiaTime, 1.f);
    _inertiaTime += Clock::get().delta();
    place(target);
}

void InputCamera::zoom(float change, glm::vec2 fingerA, glm::vec2 fingerB) {
    if (!MovementEnabled) return;
    const glm::vec3 camera = position();
    const bool isNearer = change < 0;
    if (camera.z == (isNearer ? maxZDistance : minZDistance)) return;

    // Behind the widest view of the first house the steps are longer, so that rooms grow on the screen as fast as
    // there.
    const float haste = std::pow(std::max((_house.z - camera.z) / _firstDistance, 1.f), 2.f);
    const float step = (isNearer ? pinchFixedZoomDiff : -pinchFixedZoomDiff) * perspectiveZoomSpeed * haste;
    glm::vec3 target = camera;
    if (isNearer) {
        const glm::vec2 middle = (fingerA + fingerB) / 2.f;
        target = _mainCamera->screenToWorld({middle, _mainCamera->nearClipPlane * haste});
    }
    target.z = std::clamp(camera.z + step, minZDistance, maxZDistance);
    _mainCamera->object().setPosition(clamped(target, target.z));
}

glm::vec3 InputCamera::position() const { return _mainCamera->object().position(); }

void InputCamera::place(const glm::vec3& target) {
    _mainCamera->object().setPosition(target);
    onCameraMovedEvent.raise(target.x, target.y);
}

glm::vec3 InputCamera::clamped(glm::vec3 target, float z) const {
    const float range = maxZDistance == minZDistance ? smallestRange : maxZDistance - minZDistance;
    const float nearness = std::clamp((z - minZDistance) / range, 0.f, 1.f);
    const auto limit = [&](float CameraLimits::* side) {
        return std::lerp(CameraMinZLimitsConfiguration.*side, CameraLimitsConfiguration.*side, nearness);
    };
    const auto hold = [&](float value, float low, float high) {
        return std::min(std::max(value, low - _cameraLimitsLooseFactor), high + _cameraLimitsLooseFactor);
    };
    target.x = hold(target.x, limit(&CameraLimits::movementLimitLeft), limit(&CameraLimits::movementLimitRight));
    target.y = hold(target.y, limit(&CameraLimits::movementLimitBottom), limit(&CameraLimits::movementLimitTop));
    return target;
}

glm::vec3 InputCamera::reachable(const glm::vec3& target) const {
    const glm::vec3 camera = position(), inside = clamped(target, camera.z);
    return glm::clamp(target, glm::min(inside, camera), glm::max(inside, camera));
}

void CameraScreenshotLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(targetCamera, resolutionHeight, resolutionWidth, allowAlpha, _screenshotsFolder));
}

}  // namespace game

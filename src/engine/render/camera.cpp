/*
 * Turns an object's place and the camera's settings into the matrices of a `CameraView`, and
 * converts points between the world, the picture and the window. `view` is the one source of both
 * matrices, so what is drawn and what is converted agree. Conversions to and from the screen go
 * through the viewport and carry the depth along as z. Cameras that are switched on also stand in
 * a shared list, which `main` searches.
 */
#include "engine/render/camera.h"

#include "engine/app/window.h"
#include "engine/scene/animated_property.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

#include <glm/gtc/matrix_transform.hpp>

#include <cmath>

namespace engine {
namespace {

const Registered<Camera> registered;
const AnimatedProperty animatedFieldOfView("fieldOfView", &Camera::fieldOfView);
const AnimatedProperty animatedOrthographicSize("orthographicSize", &Camera::orthographicSize);

/// In the order in which they were switched on.
std::vector<Camera*>& running() {
    // Holds plain pointers without owning them, so `disabled` has to take out what `enabled` put
    // in.
    static std::vector<Camera*> cameras;
    return cameras;
}

}  // namespace

void Camera::enabled() {
    Visual::enabled();
    running().push_back(this);
}

void Camera::disabled() {
    Visual::disabled();
    std::erase(running(), this);
}

void Camera::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(isOrthographic, fieldOfView, orthographicSize, wholeWidthFrom, nearClipPlane,
                                    farClipPlane, depth, overScreens, clear, background, layers, viewport, aspect));
}

void Camera::show(RenderList& list) { list.cameras.push_back(view()); }

Camera* Camera::main() {
    // With several cameras of that tag, the one that was switched on first wins.
    const auto found = std::ranges::find(running(), "MainCamera", [](Camera* camera) { return camera->object().tag; });
    return found == running().end() ? nullptr : *found;
}

void Camera::copyViewFrom(const Camera& other) {
    object().setPosition(other.object().position());
    object().setRotation(other.object().rotation());
    isOrthographic = other.isOrthographic;
    fieldOfView = other.fieldOfView;
    orthographicSize = other.orthographicSize;
    wholeWidthFrom = other.wholeWidthFrom;
}

Rect Camera::screenArea() const {
    const glm::vec2 window = Window::currentSize();
    return {viewport.x * window.x, viewport.y * window.y, viewport.width * window.x, viewport.height * window.y};
}

glm::vec2 Camera::pixelSize() const { return screenArea().size(); }

float Camera::shape() const {
    const glm::vec2 size = pixelSize();
    return aspect.value_or(size.x / std::max(size.y, 1.f));
}

// With `wholeWidthFrom` 1.5 and a picture of shape 0.75 the factor is 2.
float Camera::taller() const { return std::max(wholeWidthFrom / shape(), 1.f); }
// The factor multiplies the tangent, not the angle: at 90 degrees and a factor of 2 the slope is
// 2, for which `view` asks an angle of about 127 degrees.
float Camera::slope() const { return std::tan(glm::radians(fieldOfView) / 2) * taller(); }

CameraView Camera::view() const {
    const glm::mat4& place = object().toWorld();
    const glm::vec3 position(place[3]), forward(place[2]), up(place[1]);
    const float width = shape(), halfHeight = orthographicSize * taller();

    CameraView view;
    view.camera = this;
    view.position = position;
    view.worldToCamera = glm::lookAtLH(position, position + forward, up);
    view.projection = isOrthographic ? glm::orthoLH(-halfHeight * width, halfHeight * width, -halfHeight, halfHeight,
                                                    nearClipPlane, farClipPlane)
                                     : glm::perspectiveLH(2 * std::atan(slope()), width, nearClipPlane, farClipPlane);
    view.depth = depth;
    view.overScreens = overScreens;
    view.clear = clear;
    view.background = background;
    view.viewport = viewport;
    view.pixelHeight = pixelSize().y;
    // The mask is emptied only when layers are named; layers 0 and 3 then give 1 | 8 = 9. A layer
    // has to lie from 0 to 31 to have a bit.
    if (!layers.empty()) view.cullingMask = 0;
    for (const int layer : layers) view.cullingMask |= 1u << layer;
    return view;
}

glm::vec3 Camera::worldToViewport(const glm::vec3& world) const {
    const CameraView seen = view();
    const glm::vec4 inFront = seen.worldToCamera * glm::vec4(world, 1);
    const glm::vec4 clip = seen.projection * inFront;
    // z is the distance along the view, not the depth from the projection, so that
    // `viewportToWorld` can take the point back.
    return {glm::vec2(clip) / clip.w * 0.5f + 0.5f, inFront.z};
}

glm::vec3 Camera::viewportToWorld(const glm::vec3& point) const {
    const CameraView seen = view();
    const glm::vec2 onPicture = glm::vec2(point) * 2.f - 1.f;
    const float spread = isOrthographic ? 1 : point.z;
    // Undoes the projection, whose diagonal holds the scale at a distance of 1. At 90 degrees in a
    // square picture, the point (1, 0.5, 10) lies 10 to the right and 10 ahead.
    const glm::vec3 inFront(onPicture.x / seen.projection[0][0] * spread, onPicture.y / seen.projection[1][1] * spread,
                            point.z);
    return glm::vec3(glm::inverse(seen.worldToCamera) * glm::vec4(inFront, 1));
}

glm::vec3 Camera::worldToScreen(const glm::vec3& world) const {
    const Rect area = screenArea();
    const glm::vec3 point = worldToViewport(world);
    return {area.position() + glm::vec2(point) * area.size(), point.z};
}

glm::vec3 Camera::screenToWorld(const glm::vec3& screen) const {
    const Rect area = screenArea();
    return viewportToWorld({(glm::vec2(screen) - area.position()) / area.size(), screen.z});
}

Ray Camera::rayThrough(glm::vec2 screen) const {
    // Two points of the same pixel, one unit of depth apart, give the direction in both
    // projections; in an orthographic one the rays run parallel.
    const glm::vec3 start = screenToWorld({screen, nearClipPlane});
    return {start, glm::normalize(screenToWorld({screen, nearClipPlane + 1}) - start)};
}

}  // namespace engine

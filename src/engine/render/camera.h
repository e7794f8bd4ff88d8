#pragma once

#include "engine/base/ray.h"
#include "engine/render/visual.h"

#include <glm/vec2.hpp>

#include <algorithm>
#include <optional>
#include <vector>

namespace engine {

/// Shows the world as seen from its object, along the object's z axis.
///
///     {"name": "Main Camera", "tag": "MainCamera", "position": [0, 1.4, 11], "Camera": {"fieldOfView": 40}}
///
/// Places on the screen are in pixels from the bottom left corner of the window; a third number is the depth in front
/// of the camera.
class Camera : public Visual {
public:
    void describe(Fields& fields) override;
    void enabled() override;
    void disabled() override;
    void show(RenderList& list) override;

    /// The running camera whose object bears the tag "MainCamera"; none if there is none.
    static Camera* main();

    bool isOrthographic = false;
    /// The angle from the top to the bottom of the picture, in degrees.
    float fieldOfView = 60;
    /// Half the height of what an orthographic camera shows, in units of the world.
    float orthographicSize = 5;
    /// In a picture narrower than this (width to height), it shows more above and below rather than less at the sides.
    float wholeWidthFrom = 0;
    float nearClipPlane = 0.3f, farClipPlane = 1000;
    /// Cameras of a higher depth draw over those of a lower one.
    float depth = 0;
    /// Draws over the screen canvases up to this sort order, such as coins that fly to their counter, instead of below
    /// them all. It wipes nothing.
    std::optional<int> overScreens;
    CameraClear clear = CameraClear::Sky;
    Color background = Color::black();
    /// The render layers that it sees; without any, all.
    std::vector<int> layers;
    /// The part of the window that it fills, in parts of the window.
    Rect viewport{0, 0, 1, 1};
    /// Width to height of the picture; by default that of its part of the window.
    std::optional<float> aspect;

    bool sees(int layer) const { return layers.empty() || std::ranges::count(layers, layer) > 0; }
    /// Looks from the same place in the same way as another camera.
    void copyViewFrom(const Camera& other);

    glm::vec2 pixelSize() const;
    /// Half the height of what a perspective camera shows at a distance of 1.
    float slope() const;
    glm::vec3 worldToScreen(const glm::vec3& world) const;
    /// From 0 to 1 over the camera's picture.
    glm::vec3 worldToViewport(const glm::vec3& world) const;
    glm::vec3 screenToWorld(const glm::vec3& screen) const;
    glm::vec3 viewportToWorld(const glm::vec3& point) const;
    /// From the near clip plane through a place on the screen.
    Ray rayThrough(glm::vec2 screen) const;

    CameraView view() const;

private:
    /// The camera's part of the window, in pixels.
    Rect screenArea() const;
    /// The picture's width divided by its height.
    float shape() const;
    /// The factor, 1 or more, by which the view grows in height to keep its width; see `wholeWidthFrom`.
    float taller() const;
};

}  // namespace engine

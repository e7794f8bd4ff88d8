#pragma once

#include "meshes/clay.h"

#include <functional>

namespace tools {

/// Thin cloth that lies over something, with a window. Its picture repeats with each metre.
struct Cloth {
    glm::vec2 window{0}, windowSize{0.001f}, low{-1}, high{1};
    std::function<float(const glm::vec2&)> height = [](const glm::vec2&) { return 0.f; };
    float folds = 0.035f;
    /// 2 is an ellipse, more is squarer.
    float squareness = 6;
    int around = 150, rings = 40;
    /// The same for its window.
    float windowSquareness = 2;

    /// A place on it: `out` runs from the window's edge at 0 to its own at 1.
    glm::vec3 at(float angle, float out) const;
    engine::MeshFile mesh() const;
    engine::MeshFile hem(float out, float radius, const glm::vec3& color) const;
    engine::MeshFile stitches(float out, int count, float radius, const glm::vec3& color) const;
};

/// Heights over the ground, smoothed as cloth smooths what it covers.
std::function<float(const glm::vec2&)> drapeOver(const Form& form, glm::vec2 low, glm::vec2 high, float top, int blur);

}  // namespace tools

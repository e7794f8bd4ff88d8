#pragma once

#include "toys/pose.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <vector>

namespace tools {

/// Eyes look from the front and a little from above, with everything in its true size, near or far.
struct View {
    float pixelsPerMetre;
    glm::vec3 forward, up;

    explicit View(const ToyLoop::Camera& camera);
    /// In metres.
    glm::vec2 toScreen(const glm::vec3& place) const { return {place.x, glm::dot(place, up)}; }
};

/// Takes the picture of a toy and of its soft shadow on the floor: colours multiplied by their opacity, rows from the
/// top down. `low` is the lower left corner on the screen.
std::vector<glm::vec4> takePhoto(const Toy& toy, const Pose& pose, const View& view, glm::vec2 low, glm::ivec2 size);

}  // namespace tools

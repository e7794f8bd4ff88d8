#pragma once

#include <glm/vec3.hpp>

namespace engine {

/// A half line in the world, as from the eye through a finger.
struct Ray {
    glm::vec3 origin{0};
    /// Of length 1.
    glm::vec3 direction{0, 0, 1};

    glm::vec3 at(float distance) const { return origin + direction * distance; }
};

}  // namespace engine

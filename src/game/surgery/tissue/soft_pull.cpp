/*
 * Works out the pulled vertices afresh from those at rest, so that pulls don't add up.
 */
#include "game/surgery/tissue/soft_pull.h"

#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

#include <cmath>

namespace game {

std::vector<glm::vec3> SoftPull::shape(const std::vector<glm::vec3>& rest, float radius) const {
    std::vector<glm::vec3> pulled = rest;
    if (glm::length(_way) < 1e-5f) return pulled;
    for (glm::vec3& vertex : pulled) {
        const float part = std::min(glm::length((vertex - _grabbed) * _axes) / radius, 1.f);
        // The weight is 1 at the grabbed place, 0.5 at half the radius and 0 from the radius on.
        vertex += _way * (1 + std::cos(part * glm::pi<float>())) * 0.5f;
    }
    return pulled;
}

}  // namespace game

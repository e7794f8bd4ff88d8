#pragma once

#include <glm/vec3.hpp>

#include <algorithm>
#include <vector>

namespace game {

/// The share of its way that something pulled by skin of this elasticity moves in a frame.
inline float elasticShare(float elasticity, float dt) { return std::min(1.f, 60 * dt / elasticity); }

/// How a soft lump gives way to the forceps: wholly where it was grabbed, and less and less around. All places are in
/// its own space.
class SoftPull {
public:
    /// One that lies flat gives way only along these axes, and is as thick as it may be.
    explicit SoftPull(const glm::vec3& axes = glm::vec3(1)) : _axes(axes) {}

    void grab(const glm::vec3& place) { _grabbed = place; }
    void pullTo(const glm::vec3& place) { _way = (place - _grabbed) * _axes; }
    /// Nobody pulls any more.
    void springBack(float elasticity, float dt) { _way -= _way * elasticShare(elasticity, dt); }

    /// The vertices as they are pulled, from those at rest.
    std::vector<glm::vec3> shape(const std::vector<glm::vec3>& rest, float radius) const;

private:
    glm::vec3 _axes, _grabbed{0}, _way{0};
};

}  // namespace game

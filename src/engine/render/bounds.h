#pragma once

#include "engine/render/render_list.h"

#include <glm/vec4.hpp>

#include <array>

namespace engine {

struct Sphere {
    glm::vec3 center{0};
    float radius = 0;
};

/// A sphere around the whole solid, however it is turned.
Sphere boundingSphere(const RenderList::Solid& solid);

/// The space that a camera looks into.
class Frustum {
public:
    explicit Frustum(const glm::mat4& worldToClip);

    bool touches(const Sphere& sphere) const;

private:
    std::array<glm::vec4, 6> planes_;
};

/// Whether inner sides needn't be drawn: true of a closed shape, unless it is mirrored, which turns them outside.
bool showsOneSide(const RenderList::Solid& solid);

}  // namespace engine

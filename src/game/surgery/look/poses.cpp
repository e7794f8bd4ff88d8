/*
 * Blends a mesh between neighbouring shapes by one number, which the animated property "pose"
 * feeds to `setPose`. The vertices are paired by index, so `describe` checks that all shapes have
 * as many as the mesh, and that there are at least two.
 */
#include "game/surgery/look/poses.h"

#include "engine/render/mesh_renderer.h"
#include "engine/scene/animated_property.h"
#include "engine/scene/component_types.h"
#include "game/core/game.h"

#include <glm/common.hpp>

#include <algorithm>
#include <cmath>

namespace game {
namespace {

const Registered<Poses> registered;
const AnimatedProperty animatedPose("pose", &Poses::setPose);

}  // namespace

void Poses::describe(Fields& fields) {
    fields("shapes", shapes_);
    fields.check([this] {
        const std::size_t corners = object().require<MeshRenderer>().sharedMesh()->vertices().size();
        const auto fits = [&](const auto& shape) { return shape->vertices().size() == corners; };
        if (shapes_.size() < 2 || !std::ranges::all_of(shapes_, fits))
            throw ContentError(object().path() + " needs two shapes of its mesh or more");
    });
}

void Poses::setPose(float pose) {
    // Only the pair of shapes is clamped, not the pose. With three shapes, 2.5 takes the last pair
    // at 1.5 and so goes beyond the last shape; -0.5 goes before the first.
    const float before = std::clamp(std::floor(pose), 0.f, static_cast<float>(shapes_.size() - 2));
    const auto first = static_cast<std::size_t>(before);
    const std::vector<glm::vec3>&from = shapes_[first]->vertices(), &to = shapes_[first + 1]->vertices();
    std::vector<glm::vec3> now(from.size());
    for (std::size_t i = 0; i < now.size(); ++i) now[i] = glm::mix(from[i], to[i], pose - before);
    Mesh& mesh = object().require<MeshRenderer>().mesh();
    mesh.setVertices(std::move(now));
    mesh.recalculateNormals();
}

}  // namespace game

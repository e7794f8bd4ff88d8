/*
 * Builds the marks that show where a thing belongs. `markPlaceOf` makes a switched-off sibling
 * with the thing's mesh and local transform; `markOutlineOf` starts from that and swaps the mesh
 * for a flat, stitched patch, cut along the `Outline` of the thing's vertices. `pointOut` toggles
 * only the mark's renderer, so whoever starts it must also have set the mark active.
 */
#include "game/surgery/look/missing_thing.h"

#include "engine/render/mesh_renderer.h"

#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace game {
namespace {

using glm::vec2, glm::vec3;

/// How high in the thing its flat mark lies, from its foot.
constexpr float heightOfMark = 0.3f;
constexpr int stitches = 30;
/// As long as the nurse speaks of it.
constexpr int blinks = 7;
// Half a blink, hidden or shown: 14 of these make 2.8 seconds.
constexpr float secondsOfBlink = 0.2f;

/// A shape seen from above, by how far it reaches in each direction from its middle.
class Outline {
public:
    explicit Outline(const Mesh& mesh) : middle_(mesh.bounds().center()), reaches_(steps) {
        middle_.y = glm::mix(mesh.bounds().low.y, mesh.bounds().high.y, heightOfMark);
        for (const vec3& vertex : mesh.vertices()) {
            const vec2 way(vertex.x - middle_.x, vertex.z - middle_.z);
            float& reach = reaches_[stepAt(std::atan2(way.y, way.x))];
            reach = std::max(reach, glm::length(way));
        }
        // A direction without any vertex takes the reach of the one before it, or the outline
        // would drop to the middle there. As the pass goes upwards, a filled gap hands its value
        // on to the next.
        for (std::size_t i = 0; i < steps; ++i)
            if (reaches_[i] == 0) reaches_[i] = reaches_[(i + steps - 1) % steps];
    }

    // `turn` is the share of a full circle and must not be negative; `part` is 0 in the middle and
    // 1 on the edge. A turn of 1/96 gives place 0.5, halfway between the first two reaches.
    vec3 at(float turn, float part) const {
        const float angle = turn * glm::two_pi<float>(), place = turn * steps;
        const auto step = static_cast<std::size_t>(place);
        const float reach = glm::mix(reaches_[step % steps], reaches_[(step + 1) % steps], place - std::floor(place));
        return middle_ + vec3(std::cos(angle), 0, std::sin(angle)) * reach * part;
    }
    const vec3& middle() const { return middle_; }

private:
    static constexpr std::size_t steps = 48;
    // `atan2` also gives negative angles, so a whole turn is added before rounding: -90 degrees
    // becomes 0.75 * 48 = 36. The remainder folds 180 degrees, 72, onto 24, where -180 lies too.
    static std::size_t stepAt(float angle) {
        return static_cast<std::size_t>(std::lround((angle / glm::two_pi<float>() + 1) * steps)) % steps;
    }

    vec3 middle_;
    std::vector<float> reaches_;
};

/// Submesh 0 is the patch, 1 the stitches along its edge.
std::shared_ptr<Mesh> patchOf(const Mesh& thing) {
    const Outline outline(thing);
    constexpr int rim = 96;
    std::vector<vec3> vertices{outline.middle()};
    std::vector<std::uint32_t> patch, seam;
    for (int i = 0; i < rim; ++i) {
        vertices.push_back(outline.at(static_cast<float>(i) / rim, 1));
        // Vertex 0 is the middle, so the rim has 1 to 96, and the last triangle closes the circle
        // at 1.
        const auto own = static_cast<std::uint32_t>(i + 1), next = static_cast<std::uint32_t>((i + 1) % rim + 1);
        patch.insert(patch.end(), {0, next, own});
    }
    // Each stitch fills the first half of its thirtieth of the circle, and the other half is the
    // gap. It lies slightly above the patch, so that the two don't share a plane.
    for (int i = 0; i < stitches; ++i) {
        const auto first = static_cast<std::uint32_t>(vertices.size());
        for (const float end : {0.f, 0.5f})
            for (const float part : {0.86f, 0.91f})
                vertices.push_back(outline.at((static_cast<float>(i) + end) / stitches, part) + vec3(0, 0.003f, 0));
        for (const std::uint32_t corner : {0, 2, 1, 1, 2, 3}) seam.push_back(first + corner);
    }
    auto mesh = std::make_shared<Mesh>();
    mesh->name = "mark";
    // Before the vertices are moved away, as their number is needed here.
    mesh->setNormals(std::vector<vec3>(vertices.size(), vec3(0, 1, 0)));
    mesh->setVertices(std::move(vertices));
    mesh->setTriangles(std::move(patch));
    mesh->setTriangles(std::move(seam), 1);
    return mesh;
}

}  // namespace

SceneObject& markPlaceOf(SceneObject& thing) {
    // As a sibling it shares the thing's parent space, so the local values copied below put it in
    // the same place.
    SceneObject& mark = thing.parent()->addChild(thing.name + "Place");
    mark.setActive(false);
    mark.layer = thing.layer;
    mark.setLocalPosition(thing.localPosition());
    mark.setLocalRotation(thing.localRotation());
    mark.setLocalScale(thing.localScale());
    auto& renderer = mark.add<MeshRenderer>();
    renderer.setMesh(thing.require<MeshRenderer>().sharedMesh());
    renderer.setMaterial(contentMaterial("missing"));
    return mark;
}

SceneObject& markOutlineOf(SceneObject& thing) {
    SceneObject& mark = markPlaceOf(thing);
    auto& renderer = mark.require<MeshRenderer>();
    // The renderer still has the thing's own mesh here. The patch is built in that mesh's space,
    // so the copied transform fits it as well.
    renderer.setMesh(patchOf(*renderer.sharedMesh()));
    renderer.setMaterial(contentMaterial("plush"), 1);
    return mark;
}

Routine pointOut(Ref<SceneObject> mark) {
    // The mark is tested again after each wait, as it may be gone by then. The first pass hides it
    // and the last one, 13, shows it.
    for (int i = 0; i < 2 * blinks && mark; ++i) {
        mark->require<MeshRenderer>().setEnabled(i % 2 != 0);
        co_await seconds(secondsOfBlink);
    }
}

}  // namespace game

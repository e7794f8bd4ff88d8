/*
 * Lays stitches as child objects on the skin, so they move with it. `sewYarn` stretches and turns
 * one shared mesh to fit between two places, and makes a copy with a higher bow only where that is
 * asked for. `stitchesOn` finds them again by the name they were given.
 */
#include "game/surgery/look/yarn.h"

#include "engine/assets/content.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "game/surgery/look/fur.h"

#include <glm/glm.hpp>

namespace game {
namespace {

constexpr const char *stitchName = "Stitch", *stitchMesh = "meshes/yarn_stitch.mesh";
/// How far it runs on under the skin at both ends, and how high it lies over fur.
constexpr float overhang = 0.01f, overFur = 0.05f;

std::shared_ptr<Mesh> risen(const Mesh& stitch, float rise) {
    std::shared_ptr<Mesh> mesh = stitch.copy();
    std::vector<glm::vec3> vertices = mesh->vertices();
    // With x from -0.5 to 0.5, the middle rises fully, a place at 0.25 by three quarters, and the
    // ends not at all, so they stay in the skin.
    for (glm::vec3& vertex : vertices) vertex.z += rise * (1 - 4 * vertex.x * vertex.x);
    mesh->setVertices(std::move(vertices));
    return mesh;
}

}  // namespace

void sewYarn(SceneObject& skin, const glm::vec3& from, const glm::vec3& to, const Camera& eye, float rise) {
    const float length = glm::distance(from, to);
    // Without a length there would be no direction to divide out below.
    if (length <= 0 || !Content::get().has(stitchMesh)) return;
    // The stitch is a metre long, along x, and bows towards z.
    const glm::vec3 toEye = glm::inverse(skin.rotation()) * (eye.object().rotation() * glm::vec3(0, 0, -1));
    const glm::vec3 way = (to - from) / length, side = glm::normalize(glm::cross(toEye, way));
    SceneObject& stitch = skin.addChild(stitchName);
    stitch.layer = skin.layer;
    stitch.setLocalPosition((from + to) / 2.f + toEye * (skin.component<Fur>() ? overFur : 0.f));
    // The three axes stand at right angles: x along the stitch, y across it, and z the part of the
    // way to the eye that is square to the stitch. A stitch that points straight at the eye would
    // have no side.
    stitch.setLocalRotation(glm::quat_cast(glm::mat3(way, side, glm::cross(way, side))));
    // Only x is stretched, so the yarn stays equally thick: a stitch of 0.03 becomes 0.05 long
    // with both overhangs.
    stitch.setLocalScale({length + 2 * overhang, 1, 1});
    auto& renderer = stitch.add<MeshRenderer>();
    // The content's mesh is shared by all flat stitches, and `risen` works on a copy to leave it
    // as it is.
    renderer.setMesh(rise > 0 ? risen(*contentMesh(stitchMesh), rise) : contentMesh(stitchMesh));
    renderer.setMaterial(contentMaterial("plush"));
}

std::vector<SceneObject*> stitchesOn(const SceneObject& skin) {
    std::vector<SceneObject*> found;
    for (const auto& child : skin.children())
        if (child->name == stitchName) found.push_back(child.get());
    return found;
}

}  // namespace game

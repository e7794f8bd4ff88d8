#include "meshes/operation_meshes.h"
#include "meshes/places.h"

#include <glm/gtc/constants.hpp>

#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// All of it is furry; the razor works on each vertex.
MeshFile shavedPatch() {
    MeshFile patch = place({0.01f, 0.01f}, [](const vec3& p) { return ground(p, {5, 5}); }, {});
    patch.channels.push_back({"marks", std::vector<glm::vec4>(patch.uvs.size(), glm::vec4(0))});
    return patch;
}

/// Chalk around what is to be shaved.
MeshFile border(const vec2& half, float height) {
    constexpr int dashes = 26;
    const vec3 violet = hex(0x8a7cf0);
    std::vector<MeshFile> all;
    for (int i = 0; i < dashes; ++i)
        for (const bool isTop : {false, true}) {
            std::vector<vec3> places;
            for (int j = 0; j <= 4; ++j) {
                const float angle =
                    glm::two_pi<float>() * (static_cast<float>(i) + 0.13f * static_cast<float>(j)) / dashes;
                const vec2 at = half * vec2(std::cos(angle), std::sin(angle));
                places.push_back(
                    {at.x, height - 0.045f * at.x * at.x - 0.09f * at.y * at.y + (isTop ? 0.05f : 0.f), at.y});
            }
            all.push_back(tube(places, isTop ? 0.034f : 0.056f, isTop ? vec3(1) : violet));
        }
    return inField(merged(all));
}

}  // namespace

const MeshMakers& furryPlaceMeshes() {
    static const MeshMakers meshes{
        {"place_patch", [] { return shavedPatch(); }},
        {"shave_border", [] { return border({1.75f, 0.95f}, 0.20f); }},
    };
    return meshes;
}

}  // namespace tools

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

/// What has torn the skin, lying above the wound, in wound space.
MeshFile brambleTwig() {
    const Line stem(
        Line::curve({-0.62f, -0.10f, 0.02f}, {-0.30f, -0.34f, 0.07f}, {0.15f, -0.34f, 0.07f}, {0.52f, -0.20f, 0.03f}));
    const Form form = [stem](const vec3& p) {
        float along = 0;
        const float away = stem.distance(p, along);
        Clay clay;
        clay.add(away - glm::mix(0.020f, 0.028f, along), hex(0x8ccf6a), 0.01f);
        for (int i = 0; i < 6; ++i) {
            const float part = 0.10f + 0.145f * static_cast<float>(i);
            const vec3 foot = stem.at(part), ahead = glm::normalize(stem.at(part + 0.02f) - foot),
                       aside = vec3(-ahead.y, ahead.x, 0) * (i % 2 == 0 ? 1.f : -1.f);
            clay.add(
                limb(p, foot + aside * 0.012f, foot + 0.09f * glm::normalize(aside + ahead * 0.3f), 0.024f, 0.004f),
                hex(0xf6e7a8), 0.008f);
        }
        for (const float turn : {-0.35f, 0.75f}) {
            const vec2 way(std::cos(turn), std::sin(turn)), r = vec2(p) - vec2(0.52f, -0.20f);
            const vec2 q(glm::dot(r, way) - 0.12f, glm::dot(r, vec2(-way.y, way.x)));
            const float around = std::atan2(q.y / 0.062f, q.x / 0.12f),
                        out = glm::length(q / vec2(0.12f, 0.062f)) * (1 + 0.06f * std::sin(around * 14)),
                        fold = 0.05f + 0.35f * std::abs(q.y) - 0.1f * q.x;
            clay.add(std::max((out - 1) * 0.05f, std::abs(p.z - fold) - 0.010f),
                     glm::mix(hex(0x3f8a48), hex(0x5fa85a), glm::smoothstep(0.f, 0.010f, std::abs(q.y))), 0.006f);
        }
        return clay;
    };
    return mould(form, {-0.72f, -0.48f, -0.05f}, {0.85f, 0.08f, 0.20f}, 0.0095f, 0.2f);
}

}  // namespace

const MeshMakers& furryPlaceMeshes() {
    static const MeshMakers meshes{
        {"bramble_twig", brambleTwig},
        {"place_patch", [] { return shavedPatch(); }},
        {"shave_border", [] { return border({1.75f, 0.95f}, 0.20f); }},
    };
    return meshes;
}

}  // namespace tools

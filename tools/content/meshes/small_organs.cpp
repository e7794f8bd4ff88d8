#include "meshes/growths.h"
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"
#include "meshes/place_things.h"
#include "meshes/places.h"
#include "meshes/thinning.h"

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

Clay eye(const vec3& p, const vec3& iris) {
    Clay clay = furry(p);
    const vec2 at(p.x, p.z);
    clay.add(ball(p, {0, -0.45f, 0}, {1.42f, 0.68f, 1.02f}), hex(0xfffdf4), 0.02f);
    const float round = glm::length(at), ring = (glm::length(at / vec2(1.38f, 1.0f)) - 1) * 1.1f;
    if (ring < 0) {
        clay.paint(iris, glm::smoothstep(0.68f, 0.64f, round));
        clay.paint(iris * 1.18f, glm::smoothstep(0.55f, 0.4f, round));
        clay.paint(hex(0x433a5c), glm::smoothstep(0.38f, 0.34f, round));
        clay.paint(vec3(1), glm::smoothstep(0.15f, 0.12f, glm::distance(at, vec2(-0.2f, 0.22f))));
        clay.paint(vec3(1), glm::smoothstep(0.08f, 0.05f, glm::distance(at, vec2(0.2f, -0.16f))));
    }
    const float lid = glm::length(vec2(ring, p.y + 0.04f)) - 0.15f;
    return clay.add(lid, coat * vec3(0.8f, 0.7f, 0.7f), 0.05f);
}

/// A row of teeth in an open mouth, from `first` to `last` of seven places, without those that `gaps` names.
Clay teeth(const vec3& p, float bow, const std::vector<int>& gaps) {
    Clay clay = pouch(p, {2.35f, 1.12f}, 0.7f);
    const float inside = glm::length(vec2(p.x, p.z) / vec2(2.35f, 1.12f));
    clay.paint(hex(0xf7aeb8), glm::smoothstep(1.f, 0.95f, inside));
    const float line = bow * p.x * p.x;
    clay.add(glm::length(vec2(p.z - 0.46f + line, (p.y + 0.34f) * 1.2f)) - 0.42f + std::max(0.f, std::abs(p.x) - 1.95f),
             gum, 0.06f);
    for (int i = 0; i < 5; ++i) {
        const float x = 0.78f * static_cast<float>(i - 2);
        const vec3 at(x, -0.18f, -0.08f - bow * x * x);
        if (std::ranges::count(gaps, i) > 0)
            clay.carve(ball(p, at + vec3(0, 0.10f, 0.28f), {0.27f, 0.24f, 0.24f}), hex(0xd77a92), 0.05f);
        else
            clay.add(slab(p, at, {0.355f, 0.30f, 0.50f}, 0.2f), hex(0xfffaf0), 0.03f);
    }
    return clay;
}

Clay bladder(const vec3& p) {
    Clay clay = pouch(p, {1.75f, 1.08f}, 0.9f);
    clay.add(ball(p, {0.1f, -0.45f, 0.02f}, {1.28f, 0.56f, 0.88f}), hex(0xffe9c4), 0.03f);
    clay.add(limb(p, {-1.0f, -0.45f, -0.1f}, {-1.55f, -0.45f, -0.25f}, 0.22f, 0.15f), organShade, 0.14f);
    blush(clay, p, {0.1f, 0, -0.70f}, 0.36f);
    const float open = glm::length(vec2(p.x - 0.1f, p.z - 0.12f) / vec2(0.86f, 0.50f));
    clay.paint(organShade, glm::smoothstep(1.16f, 1.06f, open));
    return clay.carve(ball(p, {0.1f, 0.05f, 0.12f}, {0.86f, 0.5f, 0.50f}), hex(0xffd2a4), 0.05f);
}

/// A bean.
Clay spleen(const vec3& p) {
    static const Line spine(
        Line::curve({-1.02f, -0.46f, 0.22f}, {-0.5f, -0.46f, -0.20f}, {0.5f, -0.46f, -0.20f}, {1.02f, -0.46f, 0.22f}));
    constexpr float flat = 0.51f / 0.64f;
    float along = 0;
    const float away = spine.distance({p.x, -0.46f + (p.y + 0.46f) / flat, p.z}, along);
    return Clay{(away - 0.64f) * flat, hex(0xffb8a6)};
}
MeshFile spleenFace(Mood mood) { return rosyFace(spleen, {-0.98f, 0.12f}, 0.46f, mood); }

MeshFile tooth() {
    const Form form = [](const vec3& p) {
        Clay clay;
        clay.add(slab(p, {0, 0.20f, -0.05f}, {0.34f, 0.28f, 0.42f}, 0.2f), hex(0xe9cf95), 0.01f);
        clay.add(limb(p, {-0.14f, 0.18f, 0.25f}, {-0.18f, 0.15f, 0.55f}, 0.12f, 0.07f), hex(0xf3e2bf), 0.06f);
        clay.add(limb(p, {0.14f, 0.18f, 0.25f}, {0.18f, 0.15f, 0.55f}, 0.12f, 0.07f), hex(0xf3e2bf), 0.06f);
        return clay.paint(hex(0xa5804f),
                          glm::smoothstep(0.13f, 0.09f, glm::distance(vec2(p.x, p.z), vec2(0.18f, -0.3f))));
    };
    return thing(form, 0.75f, {{{0, 0.5f, -0.05f}, 0.50f, Mood::Cross}});
}

MeshFile tornPart() {
    const Form form = [](const vec3& p) {
        const float frayed = 0.03f * std::sin(std::atan2(p.z, p.x) * 9);
        Clay clay;
        clay.add(ball(p, {0, 0.14f, 0}, {0.42f, 0.15f, 0.27f}) + frayed, trouble, 0.01f);
        return clay.add(ball(p, {0.3f, 0.12f, 0.1f}, vec3(0.14f)), trouble, 0.08f);
    };
    return thing(form, 0.62f, {{{-0.04f, 0.3f, -0.03f}, 0.44f, Mood::Worried}});
}

}  // namespace

const MeshMakers& smallOrganMeshes() {
    static const MeshMakers meshes{
        {"place_eye", [] { return place({1.62f, 1.22f}, [](const vec3& p) { return eye(p, hex(0x62c3b0)); }, {}); }},
        {"place_cherry_eye",
         [] {
             const Form form = [](const vec3& p) {
                 Clay clay = eye(p, hex(0xe0a44a));
                 const float lid = glm::length(vec2(p.x, p.z + 0.74f) / vec2(0.85f, 0.34f));
                 clay.distance -= 0.14f * bump(lid, 0.8f);
                 return clay.paint(hex(0xff9fb0), glm::smoothstep(1.05f, 0.95f, lid));
             };
             const Move seam = slit({-0.85f, -0.80f}, {0.85f, -0.80f}, 0.15f, 0.22f);
             return place({1.62f, 1.22f}, form, {},
                          {{"open", seam}, {"out", [=](const vec3& p) {
                                                // A soft curtain over the lower half of the eye.
                                                const float along = std::min(std::abs(p.x) / 0.95f, 1.f),
                                                            share =
                                                                glm::smoothstep(0.62f, 0.1f, std::abs(p.z + 0.62f)) *
                                                                std::sqrt(1 - along * along);
                                                return seam(p) + vec3(0, 0.20f, 0.46f) * share;
                                            }}});
         }},
        {"place_teeth",
         [] {
             return place({2.8f, 1.54f}, [](const vec3& p) { return teeth(p, 0, {}); },
                          {{{-1.56f, 0, -0.15f}, 0.40f, Mood::Happy}, {{1.56f, 0, -0.15f}, 0.40f, Mood::Happy}});
         }},
        {"place_gums",
         [] {
             return place({2.8f, 1.54f}, [](const vec3& p) { return teeth(p, 0.10f, {1, 3}); },
                          {{{0, 0, -0.15f}, 0.40f, Mood::Worried}});
         }},
        {"place_spleen",
         [] {
             const Seam seam{.from = {-0.45f, -0.10f}, .to = {1.10f, 0.02f}, .width = 0.27f, .depth = 0.32f};
             return asPlace({Pouch{{2.10f, 1.08f}}.mesh(), thinned(seam.mesh(spleen), 0.0022f)});
         }},
        {"spleen_worried", [] { return spleenFace(Mood::Worried); }},
        {"spleen_glad", [] { return spleenFace(Mood::Happy); }},
        {"place_bladder",
         [] {
             return place({2.2f, 1.50f}, [](const vec3& p) { return bladder(p); },
                          {{{0.1f, 0, -0.66f}, 0.36f, Mood::Worried}});
         }},
        {"thing_speck", [] { return lump(0.42f, trouble, Mood::Cross); }},
        {"thing_stone", [] { return round({0.24f, 0.18f, 0.20f}, hex(0xa9a4c4), hex(0xc9c5dd), Mood::Cross); }},
        {"thing_bad_tooth", tooth},
        {"thing_torn_part", tornPart},
    };
    return meshes;
}

}  // namespace tools

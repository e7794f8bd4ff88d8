#include "meshes/operation_meshes.h"
#include "meshes/place_things.h"
#include "meshes/places.h"

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

Clay stomach(const vec3& p, float size) {
    Clay clay = pouch(p, vec2(2.1f, 0.98f) * size, 0.85f);
    const vec3 q = p / size;
    Clay body;
    body.add(ball(q, {-0.15f, -0.42f, -0.02f}, {1.62f, 0.52f, 0.76f}) * size, organ, 0.01f);
    body.add(limb(q, {1.2f, -0.40f, 0.1f}, {1.75f, -0.42f, 0.62f}, 0.34f, 0.24f) * size, organShade, 0.16f);
    clay.add(body.distance, body.color, 0.03f);
    blush(clay, p, vec3(-1.28f, 0, -0.05f) * size, 0.36f * size);
    const float open = glm::length(vec2(q.x - 0.15f, q.z) / vec2(1.0f, 0.52f));
    clay.paint(organShade, glm::smoothstep(1.16f, 1.06f, open));
    return clay.carve(ball(q, {0.15f, 0.08f, 0}, {1.0f, 0.46f, 0.52f}) * size, hex(0xffb8a6), 0.06f);
}

/// A long bag in three turns.
Clay bag(const vec3& p) {
    Clay clay = pouch(p, {2.3f, 1.08f}, 0.85f);
    for (const float x : {-1.2f, 0.f, 1.2f})
        clay.add(ball(p, {x, -0.42f, 0}, {0.80f, 0.50f, 0.66f}), x == 0 ? organ : glm::mix(organ, organShade, 0.35f),
                 0.13f);
    blush(clay, p, {-1.25f, 0, 0}, 0.42f);
    return clay;
}

/// Pulls a round part of the bag aside and twists it.
vec3 twisted(const vec3& p, float x, const vec2& way) {
    const float share = glm::smoothstep(0.62f, 0.1f, glm::distance(vec2(p.x, p.z), vec2(x, 0)));
    return p + vec3(way.x, 0.12f, way.y) * share;
}

MeshFile button() {
    return thing(
        [](const vec3& p) {
            const float away = glm::length(vec2(p.x, p.z));
            Clay clay;
            clay.add(glm::length(glm::max(vec2(away - 0.24f, std::abs(p.y - 0.07f) - 0.02f), vec2(0))) - 0.05f,
                     hex(0xff9ac2), 0.01f);
            for (const vec2& hole : {vec2(-0.07f), vec2(0.07f), vec2(-0.07f, 0.07f), vec2(0.07f, -0.07f)})
                clay.carve(glm::distance(vec2(p.x, p.z), hole) - 0.035f, hex(0xb65f88), 0.01f);
            return clay;
        },
        0.4f, {}, 0.014f);
}

MeshFile coin() {
    return thing(
        [](const vec3& p) {
            const float away = glm::length(vec2(p.x, p.z));
            Clay clay;
            clay.add(glm::length(glm::max(vec2(away - 0.24f, std::abs(p.y - 0.07f) - 0.015f), vec2(0))) - 0.04f, gold,
                     0.01f);
            return clay.carve(std::max(away - 0.19f, 0.105f - p.y), hex(0xffe9a0), 0.015f);
        },
        0.4f, {{{0, 0.12f, 0}, 0.34f, Mood::Cross}}, 0.014f);
}

MeshFile cork() {
    return thing(
        [](const vec3& p) {
            Clay clay;
            clay.add(limb(p, {-0.14f, 0.17f, 0}, {0.14f, 0.17f, 0}, 0.16f, 0.19f), hex(0xe0b07c), 0.01f);
            return clay.paint(hex(0xb98354),
                              glm::smoothstep(0.04f, 0.02f, std::abs(std::sin(p.x * 13 + p.z * 9)) * 0.3f));
        },
        0.45f, {{{0, 0.36f, -0.03f}, 0.36f, Mood::Cross}}, 0.018f);
}

MeshFile ring() {
    return thing(
        [](const vec3& p) {
            Clay clay;
            clay.add(glm::length(vec2(glm::length(vec2(p.x, p.z)) - 0.19f, p.y - 0.07f)) - 0.06f, hex(0x8fd8c8), 0.01f);
            return clay.add(ball(p, {0, 0.12f, 0.23f}, vec3(0.10f)), hex(0xff8f9c), 0.02f);
        },
        0.42f, {}, 0.014f);
}

}  // namespace

const MeshMakers& stomachMeshes() {
    static const MeshMakers meshes{
        {"place_stomach",
         [] {
             return place({2.55f, 1.40f}, [](const vec3& p) { return stomach(p, 1); },
                          {{{-1.28f, 0, -0.05f}, 0.36f, Mood::Relieved}});
         }},
        {"place_large_stomach",
         [] {
             return place({3.0f, 1.62f}, [](const vec3& p) { return stomach(p, 1.22f); },
                          {{{-1.56f, 0, -0.06f}, 0.42f, Mood::Worried}});
         }},
        {"place_bag",
         [] {
             const Move seam = slit({-0.62f, -0.12f}, {0.62f, -0.12f}, 0.20f, 0.25f);
             const auto turned = [=](bool left, bool middle, bool right) -> Move {
                 return [=](const vec3& p) {
                     vec3 at = seam(p);
                     if (left) at += twisted(p, -1.25f, {0.22f, 0.42f}) - p;
                     if (middle) at += twisted(p, 0.f, {0.f, -0.42f}) - p;
                     if (right) at += twisted(p, 1.25f, {-0.22f, 0.42f}) - p;
                     return at;
                 };
             };
             return place({2.75f, 1.50f}, [](const vec3& p) { return bag(p); },
                          {{{-1.25f, 0, 0}, 0.42f, Mood::Worried}},
                          {{"open", seam},
                           {"twisted", turned(true, true, true)},
                           {"left", turned(false, true, true)},
                           {"middle", turned(true, false, true)},
                           {"right", turned(true, true, false)}});
         }},
        {"thing_ball", [] { return round(vec3(0.25f), hex(0x7fd3c4), vec3(1), Mood::Cross); }},
        {"thing_marble", [] { return round(vec3(0.21f), hex(0x6db2f5), hex(0xffe27a), Mood::Cross); }},
        {"thing_button", button},
        {"thing_coin", coin},
        {"thing_cork", cork},
        {"thing_ring", ring},
    };
    return meshes;
}

}  // namespace tools

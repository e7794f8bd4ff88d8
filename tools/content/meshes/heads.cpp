#include "meshes/operation_meshes.h"
#include "meshes/place_things.h"
#include "meshes/places.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <span>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// The round of a skull.
float skullBall(const vec3& p) { return ball(p, {0, -0.95f, 0}, {1.95f, 1.05f, 1.12f}); }
/// Where three pieces have come out of it.
constexpr std::array<vec2, 3> skullHoles{{{-0.56f, 0.06f}, {0.28f, 0.06f}, {1.12f, 0.06f}}};
/// The middle of the plate that holds them.
constexpr vec2 skullPlate(0.28f, -0.27f);

Clay brain(const vec3& p, const vec3& color) {
    Clay clay = pouch(p, {1.95f, 1.06f}, 0.8f);
    const vec2 at(p.x, p.z);
    const float wave =
                    std::sin(p.x * 7 + 2.2f * std::sin(p.z * 5.5f)) * std::sin(p.z * 7 + 2.2f * std::sin(p.x * 4.5f)),
                fold = glm::smoothstep(0.25f, 0.f, std::abs(wave)),
                face = glm::smoothstep(0.30f, 0.44f, glm::distance(at, vec2(-0.82f, -0.1f)));
    Clay cushion;
    cushion.add(ball(p, {-0.62f, -0.42f, 0}, {0.92f, 0.58f, 0.80f}), color, 0.01f);
    cushion.add(ball(p, {0.62f, -0.42f, 0}, {0.92f, 0.58f, 0.80f}), color, 0.07f);
    cushion.distance += 0.055f * fold * face;
    cushion.paint(color * vec3(0.97f, 0.80f, 0.80f), 0.8f * fold * face);
    clay.add(cushion.distance, cushion.color, 0.03f);
    blush(clay, p, {-0.82f, 0, -0.12f}, 0.42f);
    return clay;
}

Clay skull(const vec3& p, std::span<const vec2> holes) {
    Clay clay = pouch(p, {2.1f, 1.12f}, 0.7f);
    clay.add(skullBall(p), bone, 0.05f);
    blush(clay, p, {-1.35f, 0, -0.1f}, 0.36f);
    for (const vec2& hole : holes) {
        const float away = glm::distance(vec2(p.x, p.z), hole);
        clay.carve(std::max(away - 0.38f, -0.16f - skullBall(p)), hex(0xb9a8f5), 0.03f);
        clay.paint(hex(0xffc58f), glm::smoothstep(0.47f, 0.43f, away) * glm::smoothstep(0.38f, 0.40f, away));
    }
    return clay;
}

/// Where the skull is highest below a place.
float skullHeight(const vec2& at) {
    return drop([](const vec3& p) { return Clay{skullBall(p), bone}; }, {at.x, 0.9f, at.y}, {0, -1, 0}).y;
}

/// Closes a hole of the skull, and is as round as it was there.
MeshFile skullPiece(std::size_t hole, int corners, Mood mood) {
    const vec2 at = skullHoles[hole];
    const vec3 place(at.x, skullHeight(at), at.y);
    const Form form = [=](const vec3& p) {
        const float around = std::atan2(p.z, p.x),
                    edge = 0.345f + 0.025f * std::cos(around * static_cast<float>(corners)), out = skullBall(p + place);
        const vec2 beyond(glm::length(vec2(p.x, p.z)) - edge + 0.04f, std::abs(out) - 0.05f);
        Clay clay;
        clay.add(glm::length(glm::max(beyond, vec2(0))) + std::min(std::max(beyond.x, beyond.y), 0.f) - 0.04f, bone,
                 0.01f);
        return clay.paint(hex(0xffc58f), glm::smoothstep(-0.03f, -0.05f, out));
    };
    return thing(form, 0.5f, {{{0, 0.12f, 0.07f}, 0.40f, mood}}, 0.016f);
}

/// Bends over the skull below the faces of its pieces.
MeshFile plate() {
    const vec3 place(skullPlate.x, skullHeight(skullPlate), skullPlate.y);
    return thing(
        [=](const vec3& p) {
            const vec3 beyond(std::abs(p.x) - 1.06f, std::abs(p.z) - 0.07f,
                              std::abs(skullBall(p + place) - 0.1f) - 0.02f);
            Clay clay;
            clay.add(glm::length(glm::max(beyond, vec3(0))) + std::min(std::max({beyond.x, beyond.y, beyond.z}), 0.f) -
                         0.04f,
                     steel, 0.01f);
            return clay;
        },
        1.25f, {}, 0.022f);
}

}  // namespace

const MeshMakers& headMeshes() {
    static const MeshMakers meshes{
        {"place_skull",
         [] {
             return place({2.55f, 1.54f}, [](const vec3& p) { return skull(p, skullHoles); },
                          {{{-1.35f, 0, -0.1f}, 0.36f, Mood::Calm}});
         }},
        {"place_brain",
         [] {
             return place({2.4f, 1.48f}, [](const vec3& p) { return brain(p, hex(0xffe2d0)); },
                          {{{-0.82f, 0, -0.1f}, 0.42f, Mood::Calm}});
         }},
        {"place_clotted_brain",
         [] {
             return place({2.4f, 1.48f}, [](const vec3& p) { return brain(p, hex(0xf9d9e6)); },
                          {{{-0.82f, 0, -0.1f}, 0.42f, Mood::Worried}},
                          {{"open", slit({-0.05f, 0.08f}, {1.30f, 0.08f}, 0.36f, 0.26f)}});
         }},
        {"thing_clot", [] { return lump(0.66f, hex(0x6a5fd0), Mood::Worried); }},
        {"thing_skull_1", [] { return skullPiece(0, 5, Mood::Happy); }},
        {"thing_skull_2", [] { return skullPiece(1, 6, Mood::Calm); }},
        {"thing_skull_3", [] { return skullPiece(2, 7, Mood::Relieved); }},
        {"thing_plate", plate},
    };
    return meshes;
}

}  // namespace tools

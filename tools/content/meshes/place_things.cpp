#include "meshes/place_things.h"

#include "meshes/faces.h"
#include "meshes/skull.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

const vec3 trouble = hex(0x7f8ff0), bone = hex(0xffefd2), steel = hex(0x93b9f7), gold = hex(0xffd76a);

/// What is picked or carried stands on its origin.
MeshFile thing(const Form& form, float size, const std::vector<FaceOn>& faces, float cell = 0.022f) {
    return inField(withFaces(mould(form, vec3(-size), vec3(size), cell, 0.3f), form, faces));
}

MeshFile lump(float size, const vec3& color, Mood mood) {
    const vec3 at(0, 0.24f * size, 0);
    return thing(
        [=](const vec3& p) {
            Clay clay;
            clay.add(ball(p, at, vec3(0.48f, 0.38f, 0.44f) * size), color, 0.01f);
            for (const vec3& knob : {vec3(-0.34f, 0.08f, 0.22f), vec3(0.28f, 0.14f, 0.26f), vec3(0.38f, 0, -0.12f),
                                     vec3(-0.38f, -0.05f, -0.15f), vec3(0, 0.18f, 0.32f)})
                clay.add(ball(p, at + knob * size, vec3(0.16f * size)), color, 0.10f * size);
            return clay;
        },
        size, {{at + vec3(0, 0.3f, -0.05f) * size, 0.60f * size, mood}}, 0.028f * std::max(size, 0.5f));
}

MeshFile round(const vec3& radii, const vec3& color, const vec3& band, Mood mood) {
    return thing(
        [=](const vec3& p) {
            Clay clay;
            clay.add(ball(p, {0, radii.y, 0}, radii), color, 0.01f);
            return clay.paint(band, glm::smoothstep(0.07f, 0.05f, std::abs(p.x + 0.6f * p.z - 0.25f * radii.x)));
        },
        radii.x * 1.6f, {{{0, radii.y * 1.6f, -0.04f}, radii.x * 1.15f, mood}});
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

MeshFile seed() {
    return thing(
        [](const vec3& p) {
            Clay clay;
            clay.add(ball(p, {0, 0.14f, 0}, {0.30f, 0.13f, 0.13f}), hex(0xc4cf6a), 0.01f);
            for (const float way : {-0.14f, 0.f, 0.14f})
                clay.add(limb(p, {0.24f, 0.15f, 0}, {0.62f, 0.22f + std::abs(way) * 0.3f, way}, 0.035f, 0.012f),
                         hex(0xe8d58a), 0.03f);
            return clay;
        },
        0.7f, {{{-0.04f, 0.28f, -0.02f}, 0.24f, Mood::Cross}}, 0.018f);
}

/// Leans to the back, so that its tip can be taken. Its middle is the origin.
MeshFile quill() {
    return thing(
        [](const vec3& p) {
            Clay clay;
            const float along = glm::clamp(p.y / 0.8f + 0.5f, 0.f, 1.f);
            clay.add(limb(p, {-0.03f, -0.48f, -0.21f}, {0.02f, 0.40f, 0.21f}, 0.075f, 0.028f), hex(0xfff1d6), 0.01f);
            return clay.paint(hex(0x8a6a74),
                              glm::smoothstep(0.03f, 0.f, std::abs(std::sin(along * 9)) * 0.12f - 0.03f));
        },
        0.95f, {}, 0.02f);
}

/// Where a finger takes a quill, which is too thin for it.
MeshFile quillReach() {
    return thing(
        [](const vec3& p) {
            return Clay().add(limb(p, {-0.03f, -0.40f, -0.21f}, {0.02f, 0.40f, 0.21f}, 0.17f, 0.15f), bone);
        },
        1.2f, {}, 0.06f);
}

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

MeshFile screw() {
    return thing(
        [](const vec3& p) {
            Clay clay;
            clay.add(ball(p, {0, 0.06f, 0}, {0.13f, 0.06f, 0.13f}), gold, 0.01f);
            clay.carve(std::min(slab(p, {0, 0.12f, 0}, {0.09f, 0.03f, 0.02f}, 0.01f),
                                slab(p, {0, 0.12f, 0}, {0.02f, 0.03f, 0.09f}, 0.01f)),
                       hex(0xc9973c), 0.01f);
            return clay;
        },
        0.2f, {}, 0.01f);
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

MeshFile dish() {
    const vec2 half(1.3f, 0.36f);
    return inField(mould(
        [=](const vec3& p) {
            Clay clay;
            clay.add(slab(p, {0, 0.13f, 0}, {half.x, 0.13f, half.y}, 0.12f), hex(0xa9c8ff), 0.01f);
            const float rim = slab(p, {0, 0.26f, 0}, {half.x - 0.03f, 0.1f, half.y - 0.03f}, 0.1f);
            clay.paint(gold, glm::smoothstep(0.2f, 0.22f, p.y) * glm::smoothstep(0.02f, -0.02f, rim));
            return clay.carve(slab(p, {0, 0.32f, 0}, {half.x - 0.11f, 0.17f, half.y - 0.11f}, 0.15f), hex(0xf3f7ff),
                              0.04f);
        },
        {-half.x - 0.1f, -0.1f, -half.y - 0.1f}, {half.x + 0.1f, 0.4f, half.y + 0.1f}, 0.03f, 0.45f));
}

/// A round pool of half this size, around its object.
MeshFile pool(const vec2& half, const vec3& color) {
    MeshFile water = sheet(vec2(-1), vec2(1), 48, [](const vec2&) { return 0.f; }, color);
    for (vec3& at : water.shapes[0].vertices)
        at = vec3(at.x * std::sqrt(1 - at.z * at.z / 2) * half.x, 0, at.z * std::sqrt(1 - at.x * at.x / 2) * half.y);
    return inField(std::move(water));
}

/// A ring that says: here.
MeshFile hint() {
    const auto circle = [](float radius, float height) {
        std::vector<vec3> places;
        for (int i = 0; i <= 40; ++i) {
            const float angle = glm::two_pi<float>() * static_cast<float>(i) / 40;
            places.push_back({radius * std::cos(angle), height, radius * std::sin(angle)});
        }
        return places;
    };
    const vec3 violet = hex(0x7466e6);
    return inField(
        merged({tube(circle(0.26f, 0), 0.06f, violet), tube(circle(0.26f, 0.05f), 0.036f, vec3(1)),
                tube({vec3(0), {0, 0.01f, 0}}, 0.10f, violet), tube({{0, 0.06f, 0}, {0, 0.07f, 0}}, 0.065f, vec3(1))}));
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

/// A water lily: the lake has come along.
MeshFile lily() {
    return thing(
        [](const vec3& p) {
            const float away = glm::length(vec2(p.x, p.z));
            Clay clay;
            clay.add(glm::length(glm::max(vec2(away - 0.34f, std::abs(p.y) - 0.01f), vec2(0))) - 0.03f, hex(0x86d9a0),
                     0.01f);
            clay.carve(ball(p, {0.36f, 0, -0.14f}, {0.2f, 0.2f, 0.07f}), hex(0x6cc48a), 0.02f);
            const float leaf = std::abs(std::sin(std::atan2(p.z - 0.08f, p.x + 0.06f) * 3));
            clay.add(ball(p, {-0.06f, 0.06f, 0.08f}, vec3(0.15f + 0.05f * leaf, 0.09f, 0.15f + 0.05f * leaf)),
                     hex(0xffb9d6), 0.01f);
            return clay.add(ball(p, {-0.06f, 0.14f, 0.08f}, vec3(0.065f)), gold, 0.01f);
        },
        0.5f, {}, 0.016f);
}

MeshFile fish() {
    return thing(
        [](const vec3& p) {
            Clay clay;
            clay.add(ball(p, {0, 0.04f, 0}, {0.27f, 0.14f, 0.16f}), hex(0xffb066), 0.01f);
            clay.add(ball(p, {0.36f, 0.05f, 0.08f}, {0.12f, 0.05f, 0.05f}), hex(0xff9458), 0.05f);
            clay.add(ball(p, {0.36f, 0.05f, -0.08f}, {0.12f, 0.05f, 0.05f}), hex(0xff9458), 0.05f);
            return clay.paint(vec3(1, 0.95f, 0.85f), glm::smoothstep(0.04f, 0.02f, std::abs(p.x - 0.12f)));
        },
        0.5f, {{{-0.06f, 0.15f, 0}, 0.26f, Mood::Happy}}, 0.016f);
}

}  // namespace

const MeshMakers& placeThings() {
    static const MeshMakers things{
        {"thing_speck", [] { return lump(0.42f, trouble, Mood::Cross); }},
        {"thing_lump", [] { return lump(0.72f, trouble, Mood::Cross); }},
        {"thing_clot", [] { return lump(0.66f, hex(0x6a5fd0), Mood::Worried); }},
        {"thing_seed", seed},
        {"thing_quill", quill},
        {"thing_quill_reach", quillReach},
        {"thing_ball", [] { return round(vec3(0.25f), hex(0x7fd3c4), vec3(1), Mood::Cross); }},
        {"thing_marble", [] { return round(vec3(0.21f), hex(0x6db2f5), hex(0xffe27a), Mood::Cross); }},
        {"thing_button", button},
        {"thing_coin", coin},
        {"thing_cork", cork},
        {"thing_ring", ring},
        {"thing_stone", [] { return round({0.24f, 0.18f, 0.20f}, hex(0xa9a4c4), hex(0xc9c5dd), Mood::Cross); }},
        {"thing_bad_tooth", tooth},
        {"thing_skull_1", [] { return skullPiece(0, 5, Mood::Happy); }},
        {"thing_skull_2", [] { return skullPiece(1, 6, Mood::Calm); }},
        {"thing_skull_3", [] { return skullPiece(2, 7, Mood::Relieved); }},
        {"thing_plate", plate},
        {"thing_screw", screw},
        {"thing_torn_part", tornPart},
        {"thing_dish", dish},
        {"thing_lily", lily},
        {"thing_fish", fish},
        {"shave_border", [] { return border({1.75f, 0.95f}, 0.20f); }},
        {"work_hint", hint},
        {"pool_small", [] { return pool({0.95f, 0.52f}, vec3(1)); }},
        {"pool_wide", [] { return pool({2.1f, 0.85f}, vec3(1)); }},
        {"pool_ear", [] { return pool({0.92f, 1.22f}, vec3(1)); }},
        {"pool_half", [] { return pool({1.05f, 0.85f}, vec3(1)); }},
    };
    return things;
}

}  // namespace tools

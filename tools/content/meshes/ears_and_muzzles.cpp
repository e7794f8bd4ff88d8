#include "meshes/growths.h"
#include "meshes/limbs.h"
#include "meshes/operation_meshes.h"
#include "meshes/place_things.h"
#include "meshes/places.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// A dish of thin skin with a furry rim; the way in is at its left end.
Clay ear(const vec3& p, const vec2& half, float deep) {
    Clay clay = furry(p);
    clay.add(ball(p, {0, -0.25f, 0}, {half.x + 0.28f, 0.42f, half.y + 0.26f}), coat, 0.08f);
    const float ridge = 0.03f * std::sin((p.z + 0.2f * p.x) * 9) * glm::smoothstep(half.x, 0.2f, std::abs(p.x));
    clay.carve(ball(p, {0, 0.2f, 0}, {half.x, deep, half.y}) + ridge, hex(0xffc2b4), 0.06f);
    const vec3 canal(-half.x * 0.55f, -deep + 0.25f, 0);
    return clay.carve(ball(p, canal, {0.34f, 0.34f, 0.28f}), hex(0xb98fc0), 0.10f);
}

Clay muzzle(const vec3& p) {
    Clay clay = furry(p);
    const vec3 m(std::abs(p.x), p.y, p.z);
    clay.add(ball(p, {0, -0.45f, -0.75f}, {0.75f, 0.55f, 0.42f}), hex(0xfff3e2), 0.10f);
    clay.add(ball(m, {0.82f, -0.3f, -0.05f}, {1.0f, 0.7f, 0.78f}), hex(0xfff3e2), 0.07f);
    clay.add(ball(p, {0, 0.22f, 0.42f}, {0.46f, 0.30f, 0.32f}), hex(0x5a4a63), 0.04f);
    clay.carve(ball(m, {0.20f, 0.36f, 0.22f}, {0.10f, 0.12f, 0.08f}), hex(0x3d3048), 0.04f);
    clay.paint(
        hex(0xe5cdb6),
        glm::smoothstep(0.05f, 0.03f,
                        glm::length(vec2(glm::mod(m.x - 0.5f, 0.3f) - 0.15f, glm::mod(p.z + 0.4f, 0.3f) - 0.15f))) *
            glm::smoothstep(0.55f, 0.4f, glm::distance(vec2(m.x, p.z), vec2(0.95f, -0.1f))));
    return clay;
}

/// A large soft ear on a sleeping head, open towards the surgeon.
MeshFile earFlapWith(const std::vector<vec2>& polyps, float deeper = 0) {
    // Soft folds lead down into it.
    const auto folded = [](const vec3& p) {
        return glm::smoothstep(0.8f, 0.2f, std::abs(p.x)) * glm::smoothstep(0.2f, -0.6f, p.z);
    };
    const Form form = [=](const vec3& p) {
        Clay clay;
        clay.add(earFlap(p - vec3(0, -0.12f, 0), 0), hex(0xffd3c6), 0.01f);
        clay.add(ball(p, {0, -0.75f, -2.5f}, {2.9f, 1.0f, 1.6f}), hex(0xffd3c6), 0.25f);
        clay.carve(earFlap(p - earHollow, 0.26f), hex(0xffc4b8), 0.06f);
        clay.distance -= 0.03f * std::sin(p.z * 9 + 2 * std::cos(p.x * 2)) * folded(p);
        // The way in.
        if (deeper > 0) {
            clay.carve(ball(p, {0, 0.05f, -0.1f}, {0.74f, 0.28f + deeper, 0.9f}), hex(0xffb9b0), 0.12f);
            clay.carve(ball(p, {0, -0.2f, -0.55f}, {0.32f, 0.3f + deeper, 0.3f}), hex(0xb98fc0), 0.10f);
        }
        return clay;
    };
    MeshFile body = seenPart(mould(form, {-2.8f, -0.8f, -2.8f}, {2.8f, 0.5f, 2.1f}, 0.045f, 0.35f),
                             [](const vec3& p, const vec3& normal) { return normal.y > -0.3f && p.z > -2.7f; });
    MeshFile::Channel fur{"fur", {}};
    for (std::size_t i = 0; i < body.colors.size(); ++i) {
        const vec3& at = body.shapes[0].vertices[i];
        const float fromHollow =
            earFlap(vec3(at.x, std::max(at.y, 0.2f), at.z) - earHollow, 0.26f) - 0.035f * folded(at);
        // In the space of a wound, as the whole mesh will be.
        const vec3 way = glm::normalize(vec3(at.x, 0, at.z + 0.4f));
        fur.values.emplace_back(vec3(way.x, -way.z, way.y), fromHollow < 0.015f || body.shapes[0].normals[i].y < -0.2f
                                                                ? 0.f
                                                                : std::min(1.f, 0.6f + 8 * fromHollow));
    }
    body.channels = {fur};
    return withPolyps(form, body, polyps, 1.15f);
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

MeshFile fishHook() {
    std::vector<vec3> bow{{0, 0, 0.95f}, {0, 0, 0.3f}};
    for (int i = 0; i <= 10; ++i) {
        const float angle = glm::pi<float>() * static_cast<float>(i) / 10;
        bow.push_back({0.15f - 0.15f * std::cos(angle), 0, 0.2f - 0.15f * std::sin(angle)});
    }
    bow.push_back({0.3f, 0, 0.36f});
    const Line line(std::move(bow));
    const Form form = [=](const vec3& p) {
        float along = 0;
        Clay clay;
        clay.add(line.distance(p, along) - 0.045f, hex(0xc3d2ea), 0.01f);
        clay.add(limb(p, {0.3f, 0, 0.42f}, {0.22f, 0, 0.30f}, 0.02f, 0.035f), hex(0xc3d2ea), 0.03f);
        clay.add(glm::length(vec2(glm::length(vec2(p.x, p.z - 1.0f)) - 0.085f, p.y)) - 0.035f, hex(0xc3d2ea), 0.02f);
        clay.add(ball(p, {0, 0, 0.68f}, {0.20f, 0.17f, 0.19f}), hex(0xffd76a), 0.01f);
        return clay.paint(hex(0x7fd3c4), glm::smoothstep(0.02f, 0.f, std::abs(p.z - 0.56f) - 0.035f));
    };
    return Stuck{form, {-0.3f, -0.25f, -0.05f}, {0.45f, 0.25f, 1.2f}, 0.016f, 1.1f, {0, 0, 0.70f}, 0.30f}.mesh();
}

}  // namespace

const MeshMakers& earAndMuzzleMeshes() {
    static const MeshMakers meshes{
        {"place_ear",
         [] { return place({2.1f, 1.1f}, [](const vec3& p) { return ear(p, {1.95f, 0.98f}, 0.62f); }, {}); }},
        {"place_muzzle",
         [] {
             return place({1.9f, 1.1f}, [](const vec3& p) { return muzzle(p); },
                          {{{0, 0, -0.72f}, 0.5f, Mood::Worried}});
         }},
        {"ear_1_polyp", [] { return earFlapWith({{0.05f, -0.1f}}); }},
        {"ear_canal", [] { return earFlapWith({}, 0.1f); }},
        {"thing_seed", seed},
        {"thing_quill", quill},
        {"thing_quill_reach", quillReach},
        {"thing_lily", lily},
        {"thing_fish", fish},
        {"stuck_metal", fishHook},
        {"pool_ear", [] { return pool({0.92f, 1.22f}, vec3(1)); }},
    };
    return meshes;
}

}  // namespace tools

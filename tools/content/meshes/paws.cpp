#include "meshes/limbs.h"
#include "meshes/operation_meshes.h"
#include "meshes/place_things.h"

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// Toy glass, flat with round corners.
Clay shard(const vec3& p) {
    const vec2 q(p.x, p.z);
    const float flat = std::max({glm::dot(q, glm::normalize(vec2(1, -0.34f))),
                                 glm::dot(q, glm::normalize(vec2(-1, -0.44f))),
                                 glm::dot(q, glm::normalize(vec2(0.35f, 1))) - 0.72f,
                                 glm::dot(q, glm::normalize(vec2(-0.75f, 1))) - 0.68f}),
                thick = std::abs(p.y) - 0.05f;
    const float away = rounded(vec2(flat, thick) + 0.035f, 0.055f);
    return Clay().add(away * 0.9f, glm::mix(hex(0x4fc3ea), hex(0xb4efff), glm::clamp(p.z / 0.8f, 0.f, 1.f)), 0.01f);
}

const vec3 shardLow(-0.45f, -0.15f, -0.1f), shardHigh(0.45f, 0.15f, 1.0f);
constexpr float shardLength = 0.8f;

MeshFile glass() {
    const Stuck whole{shard, shardLow, shardHigh, 0.016f, shardLength, {0, 0, 0.41f}, 0.31f};
    // It is free when its tip has left the wound, which is sooner than its length tells.
    constexpr float pulledOut = 0.45f;
    // Around the shard's own middle, and at half its size.
    return placed(whole.mesh(shardLength - pulledOut), {0, 0, (shardLength - pulledOut) / 4});
}

/// One of the three pieces that it breaks into; each is as large as it looks.
MeshFile glassPiece(int piece) {
    constexpr float cuts[] = {-1, 0.34f, 0.58f, 2}, ends[] = {0, 0.34f, 0.58f, shardLength};
    const Form form = [=](const vec3& p) {
        const float zigzag = 0.10f * std::abs(glm::fract(p.x * 3.3f + 0.3f) - 0.5f) - 0.025f, gap = 0.012f;
        Clay clay = shard(p);
        clay.distance =
            std::max({clay.distance, cuts[piece] + zigzag + gap - p.z, p.z - cuts[piece + 1] - zigzag + gap});
        return clay;
    };
    const vec3 middle(0, 0, (ends[piece] + ends[piece + 1]) / 2 + (piece == 0 ? 0.07f : 0.02f));
    return Stuck{form, shardLow, shardHigh, 0.014f, ends[piece + 1], middle, 0.22f, Mood::Dizzy}.mesh(ends[piece]);
}

/// A flat wedge of wood, broken off at its wide end. Most of it is in the paw, which nobody would think.
MeshFile splinter() {
    constexpr float inside = -1.0f;
    const Form form = [](const vec3& p) {
        const float part = glm::clamp((p.z - inside) / (1 - inside), 0.f, 1.f),
                    wide = glm::mix(0.012f, 0.225f, std::pow(part, 0.7f)), thick = glm::mix(0.012f, 0.085f, part),
                    end = 0.98f + 0.15f * std::abs(glm::fract(p.x * 5.2f + 0.3f) - 0.5f) * 2 - 0.075f;
        const vec2 over = vec2(std::abs(p.x) - wide, std::abs(p.y) - thick) + 0.03f;
        const float side = rounded(over, 0.03f);
        const float grain = glm::smoothstep(0.72f, 0.95f, std::sin(p.x / (0.3f + part) * 46 + 2 * std::sin(p.z * 6)));
        Clay clay;
        clay.add(0.7f * std::max({side, p.z - end, inside - p.z}), hex(0xe0ac74), 0.01f);
        clay.paint(hex(0xc08a55), 0.7f * grain);
        return clay.paint(hex(0xfbe6bf), glm::smoothstep(-0.035f, -0.015f, p.z - end));
    };
    const Stuck wood{form, {-0.3f, -0.15f, inside - 0.05f}, {0.3f, 0.15f, 1.15f}, 0.014f, 1, {0, 0, 0.76f}, 0.32f};
    // It is free when its tip leaves the skin, and taken where it comes out of it.
    constexpr float pulledOut = 1.1f;
    return placed(wood.mesh(1 - pulledOut), {0, 0, (2 - pulledOut) / 2 - 0.4f});
}

}  // namespace

const MeshMakers& pawMeshes() {
    static const MeshMakers meshes{
        {"stuck_glass", glass},
        {"stuck_glass_1", [] { return glassPiece(0); }},
        {"stuck_glass_2", [] { return glassPiece(1); }},
        {"stuck_glass_3", [] { return glassPiece(2); }},
        {"stuck_wood", splinter},
        {"hoof_horn", [] { return hoofHorn(false); }},
        {"split_hoof_horn", [] { return hoofHorn(true); }},
    };
    return meshes;
}

}  // namespace tools

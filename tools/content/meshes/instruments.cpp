#include "meshes/instruments.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

const vec3 steel = hex(0xe3ecf6), white(1), glove = hex(0xa9c8ff), sleeve = hex(0xffc3d2);

}  // namespace

MeshFile scalpel() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(limb(p, {0, 0.52f, 0}, {0, 1.75f, 0}, 0.085f, 0.075f), hex(0xb9a6f2), 0.01f);
            clay.add(limb(p, {0, 0.55f, 0}, {0, 0.72f, 0}, 0.10f, 0.10f), white, 0.02f);
            // A rounded blade, as of a toy.
            const vec3 q(p.x + 0.05f * std::max(0.f, 0.3f - p.y), p.y, p.z);
            return clay.add(ball(q, {0, 0.27f, 0}, {0.105f, 0.29f, 0.04f}), steel, 0.03f);
        },
        {-0.2f, -0.1f, -0.2f}, {0.2f, 1.95f, 0.2f}, 0.016f, 0.2f);
}

MeshFile tweezers(float gap) {
    return mould(
        [gap](const vec3& p) {
            Clay clay;
            const vec3 m(std::abs(p.x), p.y, p.z);
            const vec3 tip(gap / 2 + 0.03f, 0.03f, 0), knee(gap / 2 + 0.19f, 0.75f, 0), top(0.05f, 1.95f, 0);
            clay.add(limb(m, tip, knee, 0.045f, 0.07f), hex(0xdfe8f4), 0.01f);
            clay.add(limb(m, knee, top, 0.08f, 0.07f), hex(0x7fd3c4), 0.05f);
            return clay.add(limb(p, {0, 1.9f, 0}, {0, 2.05f, 0}, 0.11f, 0.10f), hex(0x7fd3c4), 0.06f);
        },
        {-gap / 2 - 0.4f, -0.1f, -0.2f}, {gap / 2 + 0.4f, 2.3f, 0.2f}, 0.024f, 0.2f);
}

MeshFile laser() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(limb(p, {0, 0.42f, 0}, {0, 1.75f, 0}, 0.09f, 0.10f), hex(0xffa98c), 0.01f);
            clay.add(limb(p, {0, 0.30f, 0}, {0, 0.50f, 0}, 0.085f, 0.115f), white, 0.02f);
            clay.add(limb(p, {0, 1.45f, 0}, {0, 1.50f, 0}, 0.12f, 0.12f), white, 0.01f);
            return clay.add(ball(p, {0, 0.22f, 0}, {0.065f, 0.075f, 0.065f}), hex(0xffe27a), 0.01f);
        },
        {-0.2f, 0.05f, -0.2f}, {0.2f, 1.95f, 0.2f}, 0.016f, 0.2f);
}

MeshFile razor() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(limb(p, {0, 0.30f, 0}, {0, 1.65f, 0}, 0.08f, 0.11f), hex(0x8fb8ff), 0.01f);
            clay.add(slab(p, {0, 0.16f, 0}, {0.30f, 0.13f, 0.09f}, 0.08f), hex(0x8fb8ff), 0.08f);
            for (int i = -3; i <= 3; ++i) {
                const float x = 0.08f * static_cast<float>(i);
                clay.add(limb(p, {x, 0.05f, 0}, {x, -0.04f, 0}, 0.026f, 0.022f), white, 0.005f);
            }
            return clay;
        },
        {-0.4f, -0.15f, -0.2f}, {0.4f, 1.95f, 0.2f}, 0.016f, 0.2f);
}

MeshFile applicator() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(ball(p, {0, 0.17f, 0}, {0.21f, 0.18f, 0.21f}), hex(0xfffdf4), 0.01f);
            clay.distance += 0.006f * std::sin(p.x * 60) * std::sin(p.y * 60) * std::sin(p.z * 60);
            clay.add(limb(p, {0, 0.36f, 0}, {0, 0.46f, 0}, 0.16f, 0.12f), hex(0x4fc0ad), 0.02f);
            clay.add(limb(p, {0, 0.45f, 0}, {0, 1.3f, 0}, 0.085f, 0.085f), white, 0.01f);
            clay.add(limb(p, {0, 1.42f, 0}, {0, 1.86f, 0}, 0.20f, 0.23f), hex(0x7fd8c6), 0.06f);
            if (p.y > 1.52f && p.y < 1.74f) clay.color = white;
            return clay;
        },
        {-0.3f, -0.1f, -0.3f}, {0.3f, 2.2f, 0.3f}, 0.02f, 0.25f);
}

MeshFile sucker() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(limb(p, {0, 0.06f, 0}, {0, 0.75f, 0}, 0.075f, 0.07f), hex(0xf4f8ff), 0.01f);
            clay.add(limb(p, {0, 0.0f, 0}, {0, 0.05f, 0}, 0.125f, 0.09f), hex(0xf4f8ff), 0.04f);
            clay.carve(limb(p, {0, -0.2f, 0}, {0, 0.0f, 0}, 0.09f, 0.06f), hex(0xb8c6e0), 0.02f);
            clay.add(limb(p, {0, 0.72f, 0}, {0, 1.7f, 0}, 0.105f, 0.105f), hex(0xffd25e), 0.02f);
            return clay.add(limb(p, {0, 1.66f, 0}, {0, 1.80f, 0}, 0.13f, 0.10f), white, 0.01f);
        },
        {-0.25f, -0.15f, -0.25f}, {0.25f, 1.95f, 0.25f}, 0.018f, 0.2f);
}

MeshFile darningNeedle() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(limb(p, {0, 0, 0}, {0, 1.35f, 0}, 0.012f, 0.05f), steel, 0.01f);
            clay.add(ball(p, needleEye, {0.095f, 0.20f, 0.05f}), steel, 0.08f);
            return clay.carve(ball(p, needleEye, {0.045f, 0.12f, 0.2f}), hex(0xb8c6e0), 0.01f);
        },
        {-0.15f, -0.05f, -0.1f}, {0.15f, 1.9f, 0.1f}, 0.0125f, 0.15f);
}

MeshFile threadedNeedle() {
    std::vector<vec3> bow, thread;
    for (int i = 0; i <= 20; ++i) {
        const float t = static_cast<float>(i) / 20, angle = 3.5f * t - 0.2f;
        bow.push_back({0.52f * std::cos(angle), 1.1f - 0.52f * std::sin(angle), 0});
        thread.push_back({-0.50f + 0.75f * t + 0.12f * std::sin(t * 9),
                          1.28f + 0.62f * std::sin(t * 3.1f) + 0.1f * std::sin(t * 12), 0.05f});
    }
    return merged({tube(bow, 0.03f, hex(0xdfe8f4), 0.085f), tube(thread, 0.05f, hex(0x6f9bf2))});
}

MeshFile hand() {
    const MeshFile arm = mould(
        [](const vec3& p) {
            return Clay().add(limb(p, {1.45f, 1.73f, -0.02f}, {4.2f, 3.62f, -0.02f}, 0.36f, 0.56f), sleeve, 0.02f);
        },
        {0.9f, 1.1f, -0.7f}, {4.9f, 4.3f, 0.7f}, 0.06f, 0.2f);
    const MeshFile fingers = mould(
        [](const vec3& p) {
            Clay clay;
            const auto finger = [&](const vec3& root, const vec3& joint, const vec3& tip, float thick) {
                clay.add(limb(p, root, joint, thick * 1.1f, thick), glove, 0.07f);
                clay.add(limb(p, joint, tip, thick, thick * 0.9f), glove, 0.03f);
            };
            clay.add(ball(p, {0.66f, 1.22f, -0.02f}, {0.42f, 0.36f, 0.34f}), glove, 0.01f);
            finger({0.50f, 1.42f, 0.18f}, {0.16f, 1.30f, 0.24f}, {0.03f, 0.92f, 0.13f}, 0.135f);
            finger({0.52f, 1.05f, -0.28f}, {0.22f, 1.06f, -0.30f}, {0.03f, 0.86f, -0.14f}, 0.145f);
            finger({0.55f, 1.20f, 0.20f}, {0.30f, 0.95f, 0.26f}, {0.14f, 0.66f, 0.10f}, 0.13f);
            finger({0.66f, 1.05f, 0.20f}, {0.46f, 0.74f, 0.22f}, {0.34f, 0.56f, 0.04f}, 0.125f);
            finger({0.82f, 1.00f, 0.16f}, {0.66f, 0.70f, 0.16f}, {0.56f, 0.58f, 0.02f}, 0.11f);
            clay.add(limb(p, {0.95f, 1.40f, -0.02f}, {1.22f, 1.58f, -0.02f}, 0.29f, 0.33f), glove, 0.10f);
            return clay.add(limb(p, {1.26f, 1.605f, -0.02f}, {1.34f, 1.655f, -0.02f}, 0.40f, 0.40f), glove, 0.03f);
        },
        {-0.25f, 0.3f, -0.7f}, {1.9f, 2.2f, 0.7f}, 0.045f, 0.45f);
    return layered({fingers, arm});
}

MeshFile tray(const vec2& halfSize, const std::vector<vec2>& places, float hollow) {
    return mould(
        [&](const vec3& p) {
            Clay clay;
            clay.add(slab(p, {0, 0.13f, 0}, {halfSize.x, 0.13f, halfSize.y}, 0.12f), hex(0xa9c8ff), 0.01f);
            clay.carve(slab(p, {0, 0.32f, 0}, {halfSize.x - 0.11f, 0.17f, halfSize.y - 0.11f}, 0.15f), hex(0xf3f7ff),
                       0.04f);
            for (const vec2& place : places)
                clay.carve(ball(p, {place.x, 0.20f, place.y}, {hollow, 0.12f, hollow}), hex(0xd6e4fb), 0.04f);
            return clay;
        },
        {-halfSize.x - 0.1f, -0.1f, -halfSize.y - 0.1f}, {halfSize.x + 0.1f, 0.4f, halfSize.y + 0.1f}, 0.03f, 0.45f);
}

MeshFile trayGlow(const vec2& halfSize) {
    constexpr int steps = 80;
    std::vector<vec3> edge;
    for (int i = 0; i <= steps; ++i) {
        const float angle = glm::two_pi<float>() * static_cast<float>(i) / steps;
        const vec2 way(std::cos(angle), std::sin(angle));
        const vec2 out = glm::sign(way) * glm::pow(glm::abs(way), vec2(0.22f)) * (halfSize - 0.05f);
        edge.push_back({out.x, 0.27f, out.y});
    }
    return tube(edge, 0.032f, hex(0xffd76a));
}

}  // namespace tools

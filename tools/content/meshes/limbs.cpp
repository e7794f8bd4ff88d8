#include "meshes/limbs.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

namespace tools {

using glm::vec2, glm::vec3;

namespace {

const vec3 skin(1);

vec3 mirrored(const vec3& p) { return {std::abs(p.x), p.y, p.z}; }

float pads(const vec3& p) {
    const vec3 m = mirrored(p);
    const float palm = std::min(ball(p, {0, -0.09f, 0.05f}, {0.47f, 0.14f, 0.28f}),
                                ball(m, {0.23f, -0.12f, -0.10f}, {0.26f, 0.15f, 0.22f}));
    return std::min({palm, ball(m, {0.215f, -0.10f, 0.53f}, {0.125f, 0.14f, 0.15f}),
                     ball(m, {0.56f, -0.16f, 0.30f}, {0.115f, 0.14f, 0.14f})});
}

/// Its sole, with the toes away from the surgeon.
Clay paw(const vec3& p) {
    const vec3 m = mirrored(p);
    Clay clay;
    clay.add(ball(p, {0, -0.34f, -0.04f}, {0.66f, 0.32f, 0.46f}), skin, 0.01f);
    clay.add(limb(p, {0, -0.36f, -0.3f}, {0, -0.36f, -1.7f}, 0.42f, 0.44f), skin, 0.12f);
    clay.add(ball(m, {0.215f, -0.28f, 0.50f}, {0.22f, 0.25f, 0.27f}), skin, 0.04f);
    clay.add(ball(m, {0.57f, -0.32f, 0.27f}, {0.21f, 0.24f, 0.25f}), skin, 0.04f);
    return clay.add(pads(p), skin, 0.02f);
}

/// Its rim is torn beside the cut.
Clay ear(const vec3& p) {
    const vec3 q = p * 2.f;
    Clay clay;
    clay.add(earFlap(q - vec3(0, 0.1f, 0), 0), skin, 0.01f);
    clay.add(ball(q, {0, -0.65f, -2.5f}, {2.9f, 1.0f, 1.6f}), skin, 0.25f);
    clay.carve(earFlap(q - earHollow - vec3(0, 0.18f, 0), 0.26f), skin, 0.06f);
    clay.carve(ball(q, {1.34f, 0, -0.1f}, {0.62f, 0.9f, 0.30f}), skin, 0.04f);
    clay.distance /= 2;
    return clay;
}

const Line& tailLine() {
    static const Line line(
        Line::curve({-2.1f, -0.36f, -0.55f}, {-0.8f, -0.34f, 0.10f}, {0.5f, -0.34f, -0.12f}, {1.15f, -0.36f, 0.55f}));
    return line;
}

Clay tail(const vec3& p) {
    float along = 0;
    const float away = tailLine().distance(p, along);
    Clay clay;
    return clay.add(away - 0.37f + 0.16f * glm::smoothstep(0.6f, 1.f, along), skin);
}

float fromMiddle(const vec3& p, const vec2& half) { return (glm::length(vec2(p.x, p.z) / half) - 1) * half.y; }

}  // namespace

float earFlap(const vec3& p, float smaller) {
    const float along = glm::clamp((p.z + 1.05f) / 2.7f, 0.f, 1.f),
                wide = (1.22f - smaller) * std::sqrt(std::max(0.02f, std::sin(0.55f + 2.45f * along)));
    const vec3 q(p.x / std::max(wide, 0.1f), p.y / (0.34f - smaller * 0.2f), (p.z - 0.2f) / (1.55f - smaller));
    return (glm::length(q) - 1) * 0.28f;
}

const Limb& limbNamed(const std::string& name) {
    static const std::map<std::string, Limb> limbs{
        {"Paw", {paw, [](const vec3& p) { return pads(p) - 0.012f; }}},
        {"Ear", {ear, [](const vec3& p) { return earFlap(p * 2.f - earHollow - vec3(0, 0.18f, 0), 0.26f) / 2; }}},
        {"Tail", {tail, [](const vec3& p) { return fromMiddle(p, {0.54f, 0.25f}); }}},
    };
    const auto found = limbs.find(name);
    if (found == limbs.end()) throw std::runtime_error("there is no limb " + name);
    return found->second;
}

}  // namespace tools

#include "engine/render/smooth_normals.h"
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

/// Half of the opening in a broken tail, and how wide its lip is.
constexpr vec2 opening(1.62f, 0.56f);
constexpr float lipWidth = 0.13f;
/// The tail's skin, unrolled: from out of the picture to the tip, and down to the cloth on both sides.
constexpr vec2 lowest(-5.1f, -2.1f), highest(2.95f, 2.1f);

/// A place of the unrolled skin, and one above it.
vec3 onTail(vec2 at, float above = 0) {
    const float thin = glm::mix(1.f, 0.66f, glm::smoothstep(0.9f, 2.5f, at.x)),
                tip = glm::clamp((at.x - 2.35f) / (highest.x - 2.35f), 0.f, 1.f), r = thin * std::sqrt(1 - tip * tip);
    const float bend = at.x > 1.5f    ? 0.42f * (at.x - 1.5f) * (at.x - 1.5f)
                       : at.x < -1.5f ? -0.16f * (at.x + 1.5f) * (at.x + 1.5f)
                                      : 0;
    const float angle = at.y / 0.98f;
    return {at.x, -0.80f + (0.80f * r + above) * std::cos(angle), bend + (0.98f * r + above) * std::sin(angle)};
}

/// Where a line from the middle of the opening leaves the skin.
vec2 edgeOfSkin(const vec2& way) {
    const float toEnd = (way.x > 0 ? highest : lowest).x / way.x, toSide = (way.y > 0 ? highest : lowest).y / way.y;
    return way * std::min(std::abs(toEnd), std::abs(toSide));
}

MeshFile tailSkin(bool isOpen) {
    constexpr int inside = 12, onLip = 8, outside = 26;
    const vec2 half(opening.x, isOpen ? opening.y : 0.01f);
    return ringNet(inside + onLip + outside, 112, [=](int ring, float angle) {
        const vec2 way(std::cos(angle), std::sin(angle)), out = glm::normalize(way / opening);
        if (ring < inside) {
            const float r = std::sin(glm::half_pi<float>() * static_cast<float>(ring) / (inside - 1));
            return NetPoint{onTail(half * way * r, -0.02f - 0.56f * std::sqrt(std::max(0.f, 1 - r * r))),
                            glm::mix(hex(0xa995ee), hex(0xd9ceff), glm::smoothstep(0.45f, 0.98f, r))};
        }
        const float wide = isOpen ? lipWidth : 0.03f;
        if (ring < inside + onLip) {
            const float t = static_cast<float>(ring - inside) / (onLip - 1);
            const float bulge = std::pow(std::max(std::sin(glm::pi<float>() * (0.08f + 0.92f * t)), 0.f), 0.8f);
            return NetPoint{
                onTail(half * way + out * wide * (0.02f + 0.98f * t), (isOpen ? 0.10f : 0.012f) * bulge - 0.01f),
                hex(0xffe6cf)};
        }
        // Fur begins right at the lip, and is combed over it.
        const float t = static_cast<float>(ring - inside - onLip) / (outside - 1);
        const vec2 foot = half * way + out * (wide + 0.005f), far = edgeOfSkin(glm::normalize(way * vec2(1, 0.8f))),
                   at = glm::mix(foot, far, t * (0.35f + 0.65f * t));
        const vec3 place = onTail(at), ahead = onTail(at + vec2(0.02f, 0)) - place,
                   inward = onTail(at - out * 0.02f) - place;
        const float overLip = glm::smoothstep(0.45f, 0.05f, glm::distance(at, foot));
        return NetPoint{place, hex(0xffc8b8),
                        vec4(glm::normalize(glm::mix(ahead, inward, 0.8f * overLip)), 0.6f - 0.28f * overLip)};
    });
}

MeshFile tail() {
    MeshFile mesh = asPlace({tailSkin(false)}), open = asPlace({tailSkin(true)});
    mesh.shapes[0].name = "closed";
    open.shapes[0].name = "open";
    mesh.shapes.push_back(std::move(open.shapes[0]));
    return mesh;
}

}  // namespace

const MeshMakers& tailMeshes() {
    static const MeshMakers meshes{{"place_tail", tail}};
    return meshes;
}

}  // namespace tools

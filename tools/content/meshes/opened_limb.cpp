#include "meshes/opened_limb.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

MeshFile OpenedLimb::mesh(const std::vector<MeshFile>& rest) const {
    const auto whole = [&](bool isOpen) {
        std::vector<MeshFile> parts{net(isOpen)};
        parts.insert(parts.end(), rest.begin(), rest.end());
        return asPlace(parts);
    };
    return shaped({{"closed", whole(false)}, {"open", whole(true)}});
}

vec2 OpenedLimb::edgeOfSkin(const vec2& way) const {
    const float toEnd = (way.x > 0 ? highest : lowest).x / way.x, toSide = (way.y > 0 ? highest : lowest).y / way.y;
    return way * std::min(std::abs(toEnd), std::abs(toSide));
}

namespace {

/// The opening has blunt ends. Steps of its angle are about as long everywhere.
vec2 wayToRim(float angle) {
    const float even = angle + 0.19f * std::sin(2 * angle), along = std::cos(even);
    return {along, std::copysign(std::sqrt(std::max(0.f, 1 - std::pow(along, 4.f))), std::sin(even))};
}

/// From 0 in the seams of a quilted lining to 1 on its cushions.
float cushionAt(const vec2& at) {
    const auto toSeam = [](float place) { return std::abs(place - std::round(place)); };
    const float along = 1.5f * at.x, across = 1.5f * at.y;
    return std::sqrt(std::min(2.2f * std::min(toSeam(along + across), toSeam(along - across)), 1.f));
}

}  // namespace

MeshFile OpenedLimb::net(bool isOpen) const {
    constexpr int inside = 36, onLip = 8, outside = 26, around = 192;
    // Once closed it is shorter, so that bandage and plaster cover it.
    const vec2 half = isOpen ? opening : vec2(0.84f * opening.x, 0.01f);
    const float lipWidth = isOpen ? 0.13f : 0.03f;
    return ringNet(inside + onLip + outside, around, [=, this](int ring, float angle) {
        const vec2 way = wayToRim(angle), out = glm::normalize(vec2(2 * way.x * way.x * way.x, way.y) / opening);
        if (ring < inside) {
            const float r = std::sin(glm::half_pi<float>() * static_cast<float>(ring) / (inside - 1));
            // A level floor with steep walls, so that the ends of a bone don't sink into it.
            const float cushion = cushionAt(opening * way * r);
            const vec3 floor = vec3(0, (depth - 0.04f * cushion) * std::sqrt(std::max(0.f, 1 - std::pow(r, 8.f))), 0),
                       lining = glm::mix(hex(0xa995ee), hex(0xd9ceff), glm::smoothstep(0.45f, 0.98f, r));
            return NetPoint{skin(half * way * r, -0.02f) - floor, glm::mix(hex(0x8a74da), lining, cushion)};
        }
        if (ring < inside + onLip) {
            const float t = static_cast<float>(ring - inside) / (onLip - 1);
            // A hem, sewn with a thread of the lining's colour.
            const bool isStitch =
                std::abs(t - 0.5f) < 0.1f && glm::fract(angle / glm::two_pi<float>() * around / 6) < 0.6f;
            const float bulge = std::pow(std::max(std::sin(glm::pi<float>() * (0.08f + 0.92f * t)), 0.f), 0.8f);
            return NetPoint{
                skin(half * way + out * lipWidth * (0.02f + 0.98f * t), (isOpen ? 0.07f : 0.012f) * bulge - 0.01f),
                isStitch ? hex(0x8c7be0) : hex(0xfff7ea)};
        }
        // Fur begins right at the lip, and is combed over it.
        const float t = static_cast<float>(ring - inside - onLip) / (outside - 1);
        const vec2 foot = half * way + out * (lipWidth + 0.005f), far = edgeOfSkin(glm::normalize(way * vec2(1, 0.8f))),
                   at = glm::mix(foot, far, t * (0.35f + 0.65f * t));
        const vec3 place = skin(at, 0), ahead = skin(at + vec2(0.02f, 0), 0) - place,
                   inward = skin(at - out * 0.02f, 0) - place;
        // Also where it is parted for the stitches of the closed seam.
        const float away = glm::distance(at, foot), overLip = glm::smoothstep(0.45f, 0.05f, away),
                    towardsLip = 0.85f * glm::smoothstep(0.8f, 0.3f, away);
        return NetPoint{place, hex(0xffc8b8),
                        vec4(glm::normalize(glm::mix(ahead, inward, towardsLip)), 0.72f - 0.3f * overLip)};
    });
}

}  // namespace tools

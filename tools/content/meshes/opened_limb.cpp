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

MeshFile OpenedLimb::net(bool isOpen) const {
    constexpr int inside = 12, onLip = 8, outside = 26;
    // Once closed it is shorter, so that bandage and plaster cover it.
    const vec2 half = isOpen ? opening : vec2(0.84f * opening.x, 0.01f);
    const float lipWidth = isOpen ? 0.13f : 0.03f;
    return ringNet(inside + onLip + outside, 112, [=, this](int ring, float angle) {
        const vec2 way(std::cos(angle), std::sin(angle)), out = glm::normalize(way / opening);
        if (ring < inside) {
            const float r = std::sin(glm::half_pi<float>() * static_cast<float>(ring) / (inside - 1));
            // A level floor with steep walls, so that the ends of a bone don't sink into it.
            const vec3 floor = vec3(0, depth * std::sqrt(std::max(0.f, 1 - std::pow(r, 8.f))), 0);
            return NetPoint{skin(half * way * r, -0.02f) - floor,
                            glm::mix(hex(0xa995ee), hex(0xd9ceff), glm::smoothstep(0.45f, 0.98f, r))};
        }
        if (ring < inside + onLip) {
            const float t = static_cast<float>(ring - inside) / (onLip - 1);
            const float bulge = std::pow(std::max(std::sin(glm::pi<float>() * (0.08f + 0.92f * t)), 0.f), 0.8f);
            return NetPoint{
                skin(half * way + out * lipWidth * (0.02f + 0.98f * t), (isOpen ? 0.10f : 0.012f) * bulge - 0.01f),
                hex(0xffe6cf)};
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

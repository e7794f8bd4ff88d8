#pragma once

#include "toys/face.h"
#include "toys/lanes.h"
#include "toys/toy.h"

#include <glm/common.hpp>
#include <glm/mat4x4.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

/// A part of a toy as it stands in one picture of a loop.
struct Body {
    ToyPart::Shape shape;
    ToyPart::Use use;
    /// Bodies are painted by what moves with them.
    int bone;
    glm::vec3 color, size;
    float round, melt, gloss;
    /// From the world into the part's own space; rods run there from the origin to `way`.
    glm::mat4 toLocal;
    glm::vec3 way;
    /// A ball around it, in the world.
    glm::vec3 middle;
    float reach;
    Face face;

    Lanes3 localPlace(const Lanes3& p) const {
        const auto& m = toLocal;
        return {m[0].x * p.x + m[1].x * p.y + m[2].x * p.z + m[3].x,
                m[0].y * p.x + m[1].y * p.y + m[2].y * p.z + m[3].y,
                m[0].z * p.x + m[1].z * p.y + m[2].z * p.z + m[3].z};
    }
};

inline Lanes distanceToBall(const Body& body, const Lanes3& p) {
    const Lanes3 near = p * Lanes3(1.f / body.size), steep = near * Lanes3(1.f / body.size);
    const Lanes along = length(near);
    const Lanes distance = along * (along - 1) / max(length(steep), Lanes(1e-4f));
    // Far beside a flat ball that is much too little.
    return max(distance, length(p) - std::max({body.size.x, body.size.y, body.size.z}));
}

inline Lanes distanceToBox(const Body& body, const Lanes3& p) {
    const float round = std::min({body.round, body.size.x, body.size.y, body.size.z});
    const Lanes x = abs(p.x) - (body.size.x - round), y = abs(p.y) - (body.size.y - round),
                z = abs(p.z) - (body.size.z - round);
    const Lanes3 outside(max(x, Lanes(0)), max(y, Lanes(0)), max(z, Lanes(0)));
    return length(outside) + min(max(x, max(y, z)), Lanes(0)) - round;
}

/// `size.x` thick at its beginning and `size.y` at its end.
inline Lanes distanceToRod(const Body& body, const Lanes3& p) {
    const float square = std::max(glm::dot(body.way, body.way), 1e-9f);
    const Lanes beside = dot(p, body.way) / square;
    // Its sides touch both round ends, as an edge between them would make a knob of the thin one. Firs and roofs keep
    // theirs.
    const float taper =
        body.round > 0 ? glm::clamp((body.size.x - body.size.y) / std::sqrt(square), -0.999f, 0.999f) : 0;
    const float lean = taper / std::sqrt((1 - taper * taper) * square);
    const Lanes along = clamp(beside - length(p - Lanes3(body.way) * beside) * lean, 0, 1);
    return length(p - Lanes3(body.way) * along) - mix(Lanes(body.size.x), Lanes(body.size.y), along);
}

inline Lanes distanceToTube(const Body& body, const Lanes3& p) {
    const float round = std::min({body.round, body.size.x, body.size.y});
    const Lanes side = length(p.x, p.z) - (body.size.x - round), up = abs(p.y) - (body.size.y - round);
    return length(max(side, Lanes(0)), max(up, Lanes(0))) + min(max(side, up), Lanes(0)) - round;
}

inline Lanes distanceToRing(const Body& body, const Lanes3& p) {
    return length(length(p.x, p.z) - body.size.x, p.y) - body.size.y;
}

/// A cut stone of eight sides, `size.x` wide, that stands on its tip.
inline Lanes distanceToGem(const Body& body, const Lanes3& p) {
    const Lanes x = abs(p.x), z = abs(p.z);
    const Lanes side = max(max(x, z), (x + z) * 0.70711f) / body.size.x, up = p.y / body.size.x - 0.85f;
    const Lanes crown = 0.648f * side + 0.762f * up - 0.694f, tip = 0.648f * (side - 1) - 0.762f * up;
    return max(max(crown, tip), max(up - 0.4f, side - 1)) * body.size.x;
}

/// How far eight places in the body's own space are from its surface; negative inside.
inline Lanes distanceTo(const Body& body, const Lanes3& p) {
    switch (body.shape) {
        case ToyPart::Shape::Ball: return distanceToBall(body, p);
        case ToyPart::Shape::Box: return distanceToBox(body, p);
        case ToyPart::Shape::Rod: return distanceToRod(body, p);
        case ToyPart::Shape::Tube: return distanceToTube(body, p);
        case ToyPart::Shape::Ring: return distanceToRing(body, p);
        case ToyPart::Shape::Gem: return distanceToGem(body, p);
        case ToyPart::Shape::Face: break;
    }
    return 1e3f;
}

}  // namespace tools

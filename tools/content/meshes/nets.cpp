/*
 * Builds nets of triangles for wounds, pipes, patches and stars by asking a function for the point
 * at each ring and angle. ringNet and gridNet gather these points in a Net, which adds the
 * triangles, smooth normals and, where they are used, fur and picture coordinates. Shapes that lie
 * on an organ find its skin by going through its form along a direction, either out from the
 * inside or down from above. asPlace merges parts into one open mesh and spreads a picture over
 * the whole place.
 */
#include "meshes/nets.h"

#include "engine/render/smooth_normals.h"
#include "meshes/places.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <array>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

const vec3 roll = hex(0xffe6cf);

vec2 wayAt(float angle) { return {std::cos(angle), std::sin(angle)}; }

/// The skin of a form, from the inside.
vec3 leave(const Form& form, vec3 from, const vec3& way) {
    // Inside, the distance is negative and the point moves along the way; past the skin it is
    // positive and draws the point back. From -0.5 it goes 0.45 ahead. After 80 steps it stops
    // wherever it is, even if that isn't the skin.
    for (int i = 0; i < 80; ++i) {
        const float distance = form(from).distance;
        if (std::abs(distance) < 5e-4f) break;
        from -= way * distance * 0.9f;
    }
    return from;
}

/// Collects the points and patches of a net.
class Net {
public:
    Net() { mesh_.submeshes.resize(1); }

    // The lists grow together, so one index means the same vertex in each. A single vertex with
    // fur or a picture coordinate keeps that whole list in the finished mesh.
    void add(const NetPoint& point) {
        vertices_.push_back(point.place);
        mesh_.colors.push_back(opaque(point.color));
        fur_.values.push_back(point.fur);
        isFurry_ |= point.fur.w > 0;
        mesh_.uvs.push_back(point.uv);
        hasPicture_ |= point.uv != vec2(0);
    }
    /// Clockwise, as it is seen. Where a and b are the same, only one half is left of it.
    void addPatch(int a, int b, int c, int d) {
        addTriangle(a, c, d);
        if (a != b) addTriangle(a, b, c);
    }
    /// Whether the first vertices, so many, all lie at one place.
    bool beginsAtOnePlace(int count) const {
        return std::all_of(vertices_.begin(), vertices_.begin() + count,
                           [&](const vec3& place) { return glm::distance(place, vertices_.front()) < 1e-5f; });
    }
    MeshFile finished() {
        // The normals need the places before these are moved out. The net is spent afterwards, so
        // this can only be its last call.
        std::vector<vec3> normals = engine::smoothNormals(vertices_, mesh_.submeshes);
        mesh_.shapes = {{"", std::move(vertices_), std::move(normals)}};
        if (isFurry_) mesh_.channels = {std::move(fur_)};
        if (!hasPicture_) mesh_.uvs.clear();
        return std::move(mesh_);
    }

private:
    void addTriangle(int a, int b, int c) {
        for (const int corner : {a, b, c}) mesh_.submeshes[0].push_back(static_cast<std::uint32_t>(corner));
    }

    MeshFile mesh_;
    std::vector<vec3> vertices_;
    MeshFile::Channel fur_{"fur", {}};
    bool isFurry_ = false, hasPicture_ = false;
};

}  // namespace

MeshFile ringNet(int rings, int steps, const std::function<NetPoint(int, float)>& at) {
    Net net;
    for (int ring = 0; ring < rings; ++ring)
        for (int step = 0; step < steps; ++step)
            net.add(at(ring, glm::two_pi<float>() * static_cast<float>(step) / static_cast<float>(steps)));
    // A middle of many vertices would be creased like a star, as each has a normal of its own.
    const bool hasHub = net.beginsAtOnePlace(steps);
    for (int ring = 1; ring < rings; ++ring)
        for (int step = 0; step < steps; ++step) {
            // Vertices are numbered ring by ring, and the last step joins the first. With a hub,
            // ring 1 uses only vertex 0; the other middle vertices stay, unused, so that ring *
            // steps still holds. With 112 steps its last patch is (0, 0, 112, 223).
            const int row = ring * steps, before = row - steps, next = (step + 1) % steps;
            if (ring == 1 && hasHub)
                net.addPatch(0, 0, row + next, row + step);
            else
                net.addPatch(before + step, before + next, row + next, row + step);
        }
    return net.finished();
}

MeshFile gridNet(int columns, int rows, const std::function<NetPoint(int, int)>& at) {
    Net net;
    for (int column = 0; column <= columns; ++column)
        for (int row = 0; row <= rows; ++row) {
            net.add(at(column, row));
            if (column == 0 || row == 0) continue;
            const int here = column * (rows + 1) + row, left = here - rows - 1;
            net.addPatch(left - 1, left, here, here - 1);
        }
    return net.finished();
}

float Pouch::heightAt(const vec2& at) const {
    const float away = std::min(glm::length(at / half), 1.f),
                // In the middle the net is too coarse for it.
        quilt = 0.035f * std::sin(4.2f * (at.x + at.y)) * std::sin(4.2f * (at.x - at.y)) *
                glm::smoothstep(0.15f, 0.45f, away);
    // The root makes the bowl: full depth in the middle and none at the rim, where the quilting
    // fades with it. Beyond the rim away stays 1, so the root gets no negative number.
    return restAt(at) - 0.02f - (depth + 1.5f * quilt) * std::sqrt(1 - away * away);
}

MeshFile Pouch::mesh() const {
    constexpr int steps = 112, inside = 13, onRoll = 9;
    // When its lips meet they take the skin along, and on wide rings fur would lie in stripes.
    const int outside = closes ? 32 : 9;
    return ringNet(inside + onRoll + outside, steps, [this, outside](int ring, float angle) {
        const vec2 way = wayAt(angle);
        if (ring < inside) {
            // Ring 0 has radius 0 and becomes the hub. The sine crowds the rings towards the rim,
            // where the wall is steepest: ring 6 of 12 already lies at 0.71.
            const float r = std::sin(glm::half_pi<float>() * static_cast<float>(ring) / (inside - 1));
            const vec2 at = half * way * r;
            return NetPoint{{at.x, heightAt(at), at.y}, glm::mix(deep, edge, glm::smoothstep(0.45f, 0.98f, r))};
        }
        if (ring < inside + onRoll) {
            const float t = static_cast<float>(ring - inside) / (onRoll - 1);
            const vec2 at = half * way * (1.003f + 0.097f * t);
            // Highest near t = 0.46, and zero at the roll's foot. There rounding can make the sine
            // slightly negative, and without the max its power would be no number.
            const float bulge = std::pow(std::max(std::sin(glm::pi<float>() * (0.08f + 0.92f * t)), 0.f), 0.8f);
            return NetPoint{{at.x, restAt(at) - 0.02f + 0.11f * bulge, at.y}, roll};
        }
        // From the roll's foot, over the edge of the fur, to below the cloth.
        const int out = ring - inside - onRoll;
        // The waves of the bare edge have whole numbers, 9 and 23, to a turn, so the edge closes
        // without a jump.
        const vec2 foot = half * way * 1.103f, far = borderOfPlace(way),
                   // It was shaved for the cut, and shows so again when the lips meet.
            bare = glm::max(half * 1.103f + 0.16f, halfWindow * vec2(0.82f, 0.9f)) * way *
                   (1 + 0.015f * std::sin(9 * angle) + 0.01f * std::sin(23 * angle));
        const std::array<vec2, 3> edges{foot, bare, bare * 1.03f};
        // After the three given edges the rings are evenly spaced, and the last one lands on the
        // border: of 9 rings, six follow the third, each one sixth of the way.
        const vec2 wide = (far - edges[2]) / static_cast<float>(outside - 3),
                   at = out < 3 ? edges[out] : edges[2] + wide * static_cast<float>(out - 2);
        // The first ring without fur lies so far below the cloth that nobody sees how it thins out towards it.
        const float toCloth = glm::length(at / halfWindow),
                    lastFur = closes ? 1.36f : std::max(1.12f, 1.03f + glm::length(wide / halfWindow)),
                    grown = out < 2 || toCloth > lastFur ? 0 : glm::smoothstep(1.5f, 0.9f, toCloth);
        // It lies over the skin at its edge, and hides where it begins.
        const vec2 inward = -glm::normalize(at / half);
        return NetPoint{
            {at.x, restAt(at), at.y},
            glm::mix(hex(0xffbcad), hex(0xffc8b8), glm::smoothstep(1.10f, 1.25f, glm::length(at / half))),
            vec4(glm::normalize(vec3(inward.x + 0.2f * inward.y, 0.2f, inward.y - 0.2f * inward.x)), grown)};
    });
}

MeshFile Seam::mesh(const Form& form) const {
    constexpr int steps = 132, rings = 34, bedRings = 12;
    const vec2 middle = (from + to) / 2.f, along = (to - from) / 2.f;
    // The two ends must differ, as a length of zero has no direction.
    const vec2 ahead = glm::normalize(along), across(-ahead.y, ahead.x);
    const auto gapeAt = [&](float angle) { return isHole ? 1 : std::abs(std::sin(angle)); };
    // Both edges go the same way, and fit each other.
    const auto tornAside = [&](const vec3& place, bool isOpen) {
        if (!isOpen) return place;
        const vec2 q = vec2(place.x, place.z) - middle;
        // The arcsine turns the wave into a zigzag with rounded tips, about 1 to either side. It
        // fades out at the seam's ends and, across the seam, falls to 0.37 at a distance of width
        // + 0.11.
        const float x = glm::dot(q, ahead), away = glm::dot(q, across) / (width + 0.11f), half = glm::length(along),
                    toAndFro = std::asin(0.97f * std::sin(18 * x)) / 1.33f *
                               glm::smoothstep(half + 0.07f, half - 0.09f, std::abs(x));
        const vec2 aside = across * torn * toAndFro * std::exp(-away * away);
        return place + vec3(aside.x, 0, aside.y);
    };
    // A point of the skin, from its lip at u = 0 to where nobody sees it.
    const auto skinAt = [&](float angle, float u, bool isOpen) {
        const vec2 way = wayAt(angle);
        // Near a slit's lip the rays go almost straight across, so that the lip follows the line;
        // from u = 0.45 they fan out around the ends.
        const float k = isHole ? 1 : glm::mix(0.02f, 1.f, glm::smoothstep(0.f, 0.45f, u));
        const vec2 on = middle + along * way.x;
        const vec3 inside(on.x, start, on.y);
        const vec2 out = glm::normalize(ahead * k * way.x * std::abs(way.x) + across * way.y + ahead * way.x * 1e-4f);
        // At u = 0 the ray goes straight up, at 0.5 it is about 44 degrees above level, and at 1
        // it points 32 degrees below.
        float lift = glm::radians(90 - 61 * (u + u * u));
        if (isOpen) {
            const float height = leave(form, inside, {0, 1, 0}).y - start;
            // Tilts the ray so far that the lip moves aside by the width, and less and less until
            // u = 0.72. The start must lie under the skin, or the height isn't positive.
            lift -= std::atan(width * gapeAt(angle) / height) * std::max(0.f, 1 - u / 0.72f);
        }
        return leave(form, inside, {out.x * std::cos(lift), std::sin(lift), out.y * std::cos(lift)});
    };
    const auto lipAt = [&](float angle, bool isOpen) {
        const vec3 place = skinAt(angle, 0, isOpen);
        const float gape = gapeAt(angle);
        // Must equal what the skin's first ring gets below, where away is 0: swell is then -0.055
        // / 0.06, and its square 0.84. Otherwise a gap would open between bed and skin.
        return place + vec3(0, isOpen ? 0.05f * gape * std::exp(-0.84f) : -0.03f * gape, 0);
    };
    const auto posed = [&](bool isOpen) {
        const MeshFile bed = ringNet(bedRings, steps, [&](int ring, float angle) {
            const float r = static_cast<float>(ring) / (bedRings - 1), gape = gapeAt(angle);
            const vec2 on = middle + along * std::cos(angle);
            const vec3 edgeOfBed = lipAt(angle, isOpen);
            // The innermost ring is the line between the ends, not a point, so it gets no hub. An
            // angle and its negative share a place there, which is why their lips' heights are
            // averaged.
            const vec2 at = glm::mix(on, vec2(edgeOfBed.x, edgeOfBed.z), r);
            // Both sides meet in the middle, however high their lips are.
            const float level = glm::mix((edgeOfBed.y + lipAt(-angle, isOpen).y) / 2, edgeOfBed.y, r),
                        down = depth * std::sqrt(gape * std::max(0.f, 1 - r * r));
            return NetPoint{tornAside({at.x, level - down - 0.004f, at.y}, isOpen),
                            glm::mix(deep, edge, glm::smoothstep(0.45f, 0.98f, r))};
        });
        const MeshFile skinNet = ringNet(rings, steps, [&](int ring, float angle) {
            const float u = static_cast<float>(ring) / (rings - 1), gape = gapeAt(angle);
            vec3 place = skinAt(angle, u, isOpen);
            const float away = glm::distance(place, skinAt(angle, 0, isOpen)), swell = (away - 0.055f) / 0.06f,
                        lipWidth = 0.015f + 0.035f * gape;
            // Open, the skin swells to a ridge 0.055 from the lip; closed, it dips by up to 0.03
            // at the lip and soon levels out. Both vanish at a slit's ends.
            place.y += gape * (isOpen ? 0.05f * std::exp(-swell * swell) : -0.03f * std::exp(-30 * away));
            const vec3 color = form(place).color;
            return NetPoint{tornAside(place, isOpen),
                            glm::mix(roll, color, glm::smoothstep(lipWidth, lipWidth + 0.02f, away))};
        });
        return merged({bed, skinNet});
    };
    if (isHole) return posed(true);
    // Both poses have the same rings, steps and order of parts, so each vertex of one has its
    // partner in the other.
    return shaped({{"closed", posed(false)}, {"open", posed(true)}});
}

MeshFile organPipe(const vec3& from, const vec3& to, float fromRadius, float toRadius) {
    constexpr int stripes = 6, steps = 32, onEnd = 6;
    // The pipe must not run straight up or down, as the cross product would then be zero and give
    // no direction.
    const vec3 out = glm::normalize(to - from), aside = glm::normalize(glm::cross(out, {0, 1, 0})),
               up = glm::cross(aside, out);
    const auto colorOf = [](int stripe) { return stripe % 2 ? hex(0xfff4e0) : hex(0xffb573); };
    return ringNet(onEnd + 2 * stripes + onEnd, steps, [&](int ring, float angle) {
        const vec3 way = std::cos(angle) * aside + std::sin(angle) * up;
        const auto atEnd = [&](const vec3& middle, float radius, float part, int stripe) {
            const float lean = glm::half_pi<float>() * part / onEnd;
            return NetPoint{middle + radius * (0.6f * std::cos(lean) * out + std::sin(lean) * way), colorOf(stripe)};
        };
        if (ring < onEnd) return atEnd(to, toRadius, static_cast<float>(ring), 0);
        const int stripe = (ring - onEnd) / 2;
        // Here part runs from 7 to 12, past the quarter turn, so the cosine is negative and this
        // end bulges away from the pipe.
        if (stripe >= stripes) return atEnd(from, fromRadius, static_cast<float>(ring - 2 * stripes + 1), stripes - 1);
        const bool isEnd = (ring - onEnd) % 2 == 1;
        // A stripe has two rings of one color, and the next begins close behind: stripe 0 ends at
        // 0.163, stripe 1 starts at 0.167. With shared rings the colors would run into each other.
        const float back = (static_cast<float>(stripe) + (isEnd ? 0.98f : 0.f)) / stripes;
        return NetPoint{glm::mix(to, from, back) + glm::mix(toRadius, fromRadius, back) * way, colorOf(stripe)};
    });
}

MeshFile patch(const Form& form, const vec2& middle, const vec2& half) {
    constexpr int steps = 96, inside = 12;
    constexpr float thick = 0.09f;  // over the hole's lip
    const vec3 cloth = hex(0x7fd6c8), hem = hex(0x5fbdb0), yarn = hex(0x4f86f0);
    const vec3 down(0, -1, 0);
    const auto edgeAt = [&](float angle, float part) {
        const vec2 way = wayAt(angle), squared = way * way;
        // Makes a rounded square: on the diagonal it reaches 0.84 of each half, where an ellipse
        // would reach 0.71.
        return middle + half * way * part / std::pow(glm::dot(squared, squared), 0.25f);
    };
    const Form top = [&](const vec3& p) { return Clay{form(p).distance - thick, cloth}; };
    std::vector<MeshFile> parts{ringNet(inside + 6, steps, [&](int ring, float angle) {
        // The cloth, its hem with a clean edge, and a round side that goes down to the organ.
        constexpr float hemFrom = 0.80f;
        const int side = ring - inside - 1;
        const float part = ring < inside ? hemFrom * static_cast<float>(ring) / (inside - 1)
                           : side <= 0   ? (side < 0 ? hemFrom + 0.01f : 0.95f)
                                       : 0.95f + 0.05f * std::sin(glm::half_pi<float>() * static_cast<float>(side) / 4);
        const vec2 at = edgeAt(angle, part);
        // The last ring sinks by 1.2 times the thickness, 0.108, so the side ends a little under
        // the organ's skin and leaves no gap.
        const float sunk = side > 0 ? thick * (1 - std::cos(glm::half_pi<float>() * static_cast<float>(side) / 4)) : 0;
        return NetPoint{drop(top, {at.x, 1, at.y}, down) - vec3(0, 1.2f * sunk, 0), ring < inside ? cloth : hem};
    })};
    std::vector<vec3> seam;
    for (int i = 0; i <= steps; ++i) {
        const vec2 at = edgeAt(glm::two_pi<float>() * static_cast<float>(i) / steps, 0.89f);
        seam.push_back({at.x, 0, at.y});
    }
    constexpr int crosses = 22;
    // The line's end repeats its start, so only the first 22 places get a cross.
    const Line stitches = Line(seam).even(crosses);
    for (int i = 0; i < crosses; ++i)
        for (const float lean : {-1.f, 1.f}) {
            const vec3 at = stitches.places()[static_cast<std::size_t>(i)];
            const vec3 arm = 0.042f * vec3(1, 0, lean);
            std::vector<vec3> thread;
            for (const float part : {-1.f, 0.f, 1.f})
                thread.push_back(drop(top, at + part * arm + vec3(0, 1, 0), down));
            parts.push_back(tube(thread, 0.014f, yarn));
        }
    const auto pad = [&](const vec2& at, const vec2& size) {
        const vec2 place = middle + at;
        parts.push_back(disc(top, drop(top, {place.x, 1, place.y}, down), size, vec3(1), 0.012f));
    };
    pad({0, -0.09f}, {0.135f, 0.105f});
    for (const vec2& toe : {vec2(0.155f, 0.04f), vec2(0.06f, 0.125f)})
        for (const float side : {-1.f, 1.f}) pad({side * toe.x, toe.y}, {0.046f, 0.058f});
    return inField(merged(parts));
}

MeshFile painStar(const vec2& at, float size, float turn) {
    // 60 steps give 12 to each of the five spikes, so that tips and valleys fall on vertices.
    return ringNet(4, 60, [=](int ring, float angle) {
        // The rim is orange, and begins where the yellow ends.
        const float out = std::array{0.f, 0.70f, 0.71f, 1.f}[static_cast<std::size_t>(ring)],
                    spike = glm::mix(0.45f, 1.f, std::pow(std::abs(std::cos(2.5f * angle)), 2.5f));
        const vec2 way(std::cos(angle + turn), std::sin(angle + turn)), on = at + size * spike * out * way;
        return NetPoint{{on.x, 0, on.y}, ring == 0 ? hex(0xfff6c8) : ring == 1 ? hex(0xffdc5e) : hex(0xf59a2e)};
    });
}

MeshFile painStarOn(const Form& form, const vec2& at, float size, float turn) {
    MeshFile star = painStar(at, size, turn);
    for (vec3& place : star.shapes[0].vertices)
        place = drop(form, {place.x, 0.9f, place.z}, {0, -1, 0}) + vec3(0, 0.012f, 0);
    return star;
}

// Keeps what can be seen from above: faces may lean about 14 degrees past upright, and anything at
// or below y = -0.95 is dropped.
MeshFile seenBody(const Form& form, const vec3& low, const vec3& high, float cell, float shade) {
    return seenPart(mould(form, low, high, cell, shade),
                    [](const vec3& p, const vec3& normal) { return normal.y > -0.25f && p.y > -0.95f; });
}

vec2 borderOfPlace(const vec2& way) {
    // How far the way can go before it meets the sides in x and in z; the nearer ones count. The
    // small minimum keeps a way along an axis from dividing by zero.
    const vec2 reach = halfPlace / glm::max(glm::abs(way), vec2(1e-6f));
    return way * std::min(reach.x, reach.y);
}

MeshFile asPlace(const std::vector<MeshFile>& parts) {
    MeshFile mesh = merged(parts);
    mesh.isClosed = false;
    mesh.uvs.clear();
    // The middle of the place gets 0.5 and its borders 0 and 1; what reaches beyond is held at the
    // picture's edge.
    for (const vec3& vertex : mesh.shapes[0].vertices)
        mesh.uvs.push_back(glm::clamp(vec2(vertex.x, vertex.z) / halfPlace / 2.f + 0.5f, 0.f, 1.f));
    return inField(std::move(mesh));
}

}  // namespace tools

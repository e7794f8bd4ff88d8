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

/// How far a tear reaches to the side, from 0.3 between two jags to 1 at the tip of one. No side is like the other.
float jagAt(float angle) {
    const float jag = std::cos(angle) * 3.4f + (angle < glm::pi<float>() ? 0.2f : 0.65f);
    return 0.3f + 0.7f * std::abs(2 * glm::fract(jag + 0.12f * std::sin(jag * 4)) - 1);
}

/// Dark where it gapes at 0, red up to its edge at 1, and sore around it.
vec3 tornSkin(const vec3& whole, float out) {
    const vec3 sore = glm::mix(whole, hex(0xf58a86), 0.6f * glm::smoothstep(2.2f, 1.f, out));
    return glm::mix(glm::mix(hex(0x9c2440), hex(0xe2475a), glm::smoothstep(0.15f, 0.6f, out)), sore,
                    glm::smoothstep(0.85f, 1.1f, out));
}

/// The skin of a form, from the inside.
vec3 leave(const Form& form, vec3 from, const vec3& way) {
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
    return restAt(at) - 0.02f - (depth + 1.5f * quilt) * std::sqrt(1 - away * away);
}

MeshFile Pouch::mesh() const {
    constexpr int steps = 112, inside = 13, onRoll = 9;
    // When its lips meet they take the skin along, and on wide rings fur would lie in stripes.
    const int outside = closes ? 32 : 9;
    return ringNet(inside + onRoll + outside, steps, [this, outside](int ring, float angle) {
        const vec2 way = wayAt(angle);
        if (ring < inside) {
            const float r = std::sin(glm::half_pi<float>() * static_cast<float>(ring) / (inside - 1));
            const vec2 at = half * way * r;
            return NetPoint{{at.x, heightAt(at), at.y}, glm::mix(deep, edge, glm::smoothstep(0.45f, 0.98f, r))};
        }
        if (ring < inside + onRoll) {
            const float t = static_cast<float>(ring - inside) / (onRoll - 1);
            const vec2 at = half * way * (1.003f + 0.097f * t);
            const float bulge = std::pow(std::max(std::sin(glm::pi<float>() * (0.08f + 0.92f * t)), 0.f), 0.8f);
            return NetPoint{{at.x, restAt(at) - 0.02f + 0.11f * bulge, at.y}, roll};
        }
        // From the roll's foot, over the edge of the fur, to below the cloth.
        const int out = ring - inside - onRoll;
        const vec2 foot = half * way * 1.103f, far = borderOfPlace(way),
                   // It was shaved for the cut, and shows so again when the lips meet.
            bare = glm::max(half * 1.103f + 0.16f, halfWindow * vec2(0.82f, 0.9f)) * way *
                   (1 + 0.015f * std::sin(9 * angle) + 0.01f * std::sin(23 * angle));
        const std::array<vec2, 3> edges{foot, bare, bare * 1.03f};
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
    const vec2 ahead = glm::normalize(along), across(-ahead.y, ahead.x);
    const auto gapeAt = [&](float angle, bool isOpen) { return isHole && isOpen ? 1 : std::abs(std::sin(angle)); };
    // A point of the skin, from its lip at u = 0 to where nobody sees it.
    const auto skinAt = [&](float angle, float u, bool isOpen) {
        const vec2 way = wayAt(angle);
        const float k = isHole && isOpen ? 1 : glm::mix(0.02f, 1.f, glm::smoothstep(0.f, 0.45f, u));
        const vec2 on = middle + along * way.x;
        const vec3 inside(on.x, start, on.y);
        const vec2 out = glm::normalize(ahead * k * way.x * std::abs(way.x) + across * way.y + ahead * way.x * 1e-4f);
        float lift = glm::radians(90 - 61 * (u + u * u));
        if (isOpen) {
            const float height = leave(form, inside, {0, 1, 0}).y - start;
            lift -= std::atan(width * gapeAt(angle, true) / height) * std::max(0.f, 1 - u / 0.72f);
        }
        return leave(form, inside, {out.x * std::cos(lift), std::sin(lift), out.y * std::cos(lift)});
    };
    const auto lipAt = [&](float angle, bool isOpen) {
        const vec3 place = skinAt(angle, 0, isOpen);
        const float gape = gapeAt(angle, isOpen);
        return place + vec3(0, isOpen ? 0.05f * gape * std::exp(-0.84f) : -0.03f * gape, 0);
    };
    const auto posed = [&](bool isOpen) {
        const MeshFile bed = ringNet(bedRings, steps, [&](int ring, float angle) {
            const float r = static_cast<float>(ring) / (bedRings - 1), gape = gapeAt(angle, isOpen);
            const vec2 on = middle + along * std::cos(angle);
            const vec3 edgeOfBed = lipAt(angle, isOpen);
            const vec2 at = glm::mix(on, vec2(edgeOfBed.x, edgeOfBed.z), r);
            // Both sides meet in the middle, however high their lips are.
            const float level = glm::mix((edgeOfBed.y + lipAt(-angle, isOpen).y) / 2, edgeOfBed.y, r),
                        down = depth * std::sqrt(gape * std::max(0.f, 1 - r * r));
            return NetPoint{{at.x, level - down - 0.004f, at.y},
                            glm::mix(deep, edge, glm::smoothstep(0.45f, 0.98f, r))};
        });
        const MeshFile skinNet = ringNet(rings, steps, [&](int ring, float angle) {
            const float u = static_cast<float>(ring) / (rings - 1), gape = gapeAt(angle, isOpen);
            vec3 place = skinAt(angle, u, isOpen);
            const float away = glm::distance(place, skinAt(angle, 0, isOpen)), swell = (away - 0.055f) / 0.06f,
                        lipWidth = 0.015f + 0.035f * gape;
            place.y += gape * (isOpen ? 0.05f * std::exp(-swell * swell) : -0.03f * std::exp(-30 * away));
            const vec3 color = form(place).color;
            if (torn > 0) return NetPoint{place, tornSkin(color, away / (torn * gape * jagAt(angle) + 0.012f))};
            return NetPoint{place, glm::mix(roll, color, glm::smoothstep(lipWidth, lipWidth + 0.02f, away))};
        });
        return merged({bed, skinNet});
    };
    if (isHole) return shaped({{"open", posed(true)}, {"closed", posed(false)}});
    return shaped({{"closed", posed(false)}, {"open", posed(true)}});
}

MeshFile seenBody(const Form& form, const vec3& low, const vec3& high, float cell, float shade) {
    return seenPart(mould(form, low, high, cell, shade),
                    [](const vec3& p, const vec3& normal) { return normal.y > -0.25f && p.y > -0.95f; });
}

vec2 borderOfPlace(const vec2& way) {
    const vec2 reach = halfPlace / glm::max(glm::abs(way), vec2(1e-6f));
    return way * std::min(reach.x, reach.y);
}

MeshFile asPlace(const std::vector<MeshFile>& parts) {
    MeshFile mesh = merged(parts);
    mesh.isClosed = false;
    mesh.uvs.clear();
    for (const vec3& vertex : mesh.shapes[0].vertices)
        mesh.uvs.push_back(glm::clamp(vec2(vertex.x, vertex.z) / halfPlace / 2.f + 0.5f, 0.f, 1.f));
    return inField(std::move(mesh));
}

}  // namespace tools

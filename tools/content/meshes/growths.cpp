/*
 * Shapes growths and the creatures and accessories that go with them, partly as distance forms
 * that are moulded and partly as nets and tubes computed point by point. A polyp holds two shapes
 * on one grid, sore and healed, so each vertex has its counterpart. Rascal's mesh and face both
 * rest on the same body form, which keeps the face on the skin. Polyps are cast on the ground in
 * its own coordinates, and only the finished whole is turned into a wound.
 */
#include "meshes/growths.h"

#include "meshes/nets.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// The rim of a heart that reaches 1 to each side. Its dent is at a quarter turn, and its tip opposite.
vec2 rimOfHeart(float angle) {
    // At a quarter turn this is 0, which gives the dent at (13 - 5 - 2 - 1) / 16 = 0.31; opposite,
    // the tip lies at -17 / 16 = -1.06.
    const float turn = glm::half_pi<float>() - angle, wide = std::sin(turn);
    return vec2(16 * wide * wide * wide,
                13 * std::cos(turn) - 5 * std::cos(2 * turn) - 2 * std::cos(3 * turn) - std::cos(4 * turn)) /
           16.f;
}

/// A bump, and in its second shape the small heart that is left of it.
MeshFile polyp(const Form& ground, const vec2& at) {
    constexpr int steps = 28, rings = 12;
    // More than a quarter turn, so the bump is widest above its foot and draws in again below. Its
    // edge ends at 0.12 + 0.23 * cos(2.25) = -0.02, just under the ground.
    constexpr float bend = 2.25f;
    const vec3 foot = drop(ground, {at.x, 1.2f, at.y}, {0, -1, 0});
    const auto angleOf = [](int step) { return glm::two_pi<float>() * static_cast<float>(step) / steps; };
    const MeshFile sore = gridNet(rings, steps, [&](int ring, int step) {
        const float part = static_cast<float>(ring) / rings, lean = bend * part, angle = angleOf(step);
        const vec2 way(std::cos(angle), std::sin(angle));
        // Five knobs that fade out towards the top. The lower limit on `lean` keeps the innermost
        // ring from shrinking to a point.
        const float knobs = 0.09f * std::cos(5 * (angle - glm::half_pi<float>())) * glm::smoothstep(0.4f, 1.3f, lean),
                    wide = std::sin(std::max(lean, 0.02f)) * (1 + knobs) * 0.24f;
        return NetPoint{.place = foot + vec3(way.x * wide, 0.12f + 0.23f * std::cos(lean), way.y * wide),
                        .uv = way * part / 2.f + 0.5f};
    });
    // Must keep the rings and steps of the sore shape. Here each point is cast on its own, so the
    // heart follows the ground; its rim sinks 0.01 into it and its middle stands 0.035 above.
    const MeshFile healed = gridNet(rings, steps, [&](int ring, int step) {
        const float part = static_cast<float>(ring) / rings;
        const vec2 place = at + 0.12f * part * rimOfHeart(angleOf(step));
        return NetPoint{.place = drop(ground, {place.x, 1.2f, place.y}, {0, -1, 0}) +
                                 vec3(0, 0.045f * std::sqrt(1 - part * part) - 0.01f, 0)};
    });
    return shaped({{"sore", sore}, {"healed", healed}});
}

}  // namespace

Clay Rascal::body(const vec3& p) const {
    // `q` is measured in body sizes, and `m` folds both sides into one. The three knobs use `q`
    // and stay uneven, while the ball added through `m` appears on both sides.
    const vec3 q = (p - at) / size, m(std::abs(q.x), q.y, q.z);
    Clay clay;
    clay.add(ball(q, vec3(0), {0.56f, 0.42f, 0.50f}), color, 0.01f);
    for (const vec3& knob : {vec3(-0.40f, 0.10f, 0.30f), vec3(0.36f, 0.12f, 0.34f), vec3(0, 0.12f, 0.46f)})
        clay.add(ball(q, knob, vec3(0.17f)), color, 0.10f);
    clay.add(ball(m, {0.50f, 0, -0.17f}, vec3(0.17f)), color, 0.10f);
    // The distance was measured in body sizes, so it is brought back: 0.2 at size 0.5 is really
    // 0.1.
    clay.distance *= size;
    return clay;
}

MeshFile Rascal::face() const {
    return rascalFace([this](const vec3& p) { return body(p); }, at + vec3(0, 0.40f, -0.04f) * size, faceSize * size,
                      mood, gaze);
}

MeshFile Rascal::mesh() const {
    // Has to enclose the body, whose farthest part reaches 0.50 + 0.17 = 0.67 sizes sideways.
    const vec3 reach(0.80f * size);
    MeshFile mesh = merged(
        {mould([this](const vec3& p) { return body(p); }, at - reach, at + reach, std::max(0.036f * size, 0.02f), 0.3f),
         face()});
    // Replaced by a view from above, one for each vertex, face included: `at` falls on 0.5 and the
    // edge of the box on 0 or 1.
    mesh.uvs.clear();
    for (const vec3& vertex : mesh.shapes[0].vertices)
        mesh.uvs.push_back(vec2(vertex.x - at.x, vertex.z - at.z) / reach.x / 2.f + 0.5f);
    return mesh;
}

MeshFile asWound(MeshFile mesh) { return inField(std::move(mesh), {90, 0, 0}); }

// The body becomes the first layer and the polyps follow in the order of `places`.
MeshFile withPolyps(const Form& ground, MeshFile body, const std::vector<vec2>& places) {
    std::vector<MeshFile> parts{std::move(body)};
    for (const vec2& place : places) parts.push_back(polyp(ground, place));
    return asWound(layered(parts));
}

MeshFile loosePolyp() {
    const auto floor = [](const vec3& p) {
        Clay clay;
        clay.add(p.y, vec3(1), 0.01f);
        return clay;
    };
    return inField(polyp(floor, vec2(0)));
}

// Has to match the polyp's foot and the 0.12 at which its dome is centred.
vec3 middleOfPolyp(const Form& ground, const vec2& at, float size) {
    return drop(ground, {at.x, 1.2f, at.y}, {0, -1, 0}) + vec3(0, 0.12f * size, 0);
}

MeshFile headphones(const vec3& middle, float size) {
    const vec3 plastic = hex(0xffc84f);
    const float unit = 0.49f * size;
    const auto cup = [&](float side) {
        // The pad sits nearer the head and shows 0.09 units beyond the shell. The box of 0.40
        // units leaves room for the shell, which ends at 0.12 + 0.135 = 0.255.
        const vec3 inner = middle + unit * vec3(0.60f * side, 0.16f, 0.05f),
                   shell = inner + vec3(0.12f * side * unit, 0, 0), reach(0.40f * unit);
        return mould(
            [=](const vec3& p) {
                Clay clay;
                clay.add(ball(p, inner, unit * vec3(0.105f, 0.235f, 0.245f)), hex(0xfff6ea), 0.01f);
                return clay.add(ball(p, shell, unit * vec3(0.135f, 0.26f, 0.27f)), plastic, 0.01f);
            },
            inner - reach, inner + reach, 0.02f, 0.2f);
    };
    std::vector<vec3> band;
    for (int i = 0; i <= 24; ++i) {
        // In floats the sine of pi can come out slightly below zero, and a fractional power of
        // that is not a number.
        const float angle = glm::pi<float>() * static_cast<float>(i) / 24, up = std::max(std::sin(angle), 0.f);
        band.push_back(middle +
                       unit * vec3(-0.72f * std::cos(angle), 0.14f + 0.05f * up, 0.18f + 0.56f * std::pow(up, 0.85f)));
    }
    return merged({cup(-1), cup(1), tube(band, 0.075f * unit, plastic)});
}

MeshFile moustache(const vec3& middle, float size) {
    std::vector<MeshFile> halves;
    for (const float side : {-1.f, 1.f}) {
        std::vector<vec3> places;
        for (const vec3& at :
             Line::curve({0, 0, -0.06f}, {0.07f, 0, -0.125f}, {0.15f, 0, -0.115f}, {0.19f, 0, -0.02f}, 12)) {
            // Lays the hair on a dome of radius 0.25 and height 0.23. The cap keeps the root below
            // from turning negative.
            const float away = std::min(glm::length(at) / 0.25f, 0.95f);
            places.push_back(middle + size * vec3(side * at.x, 0.23f * std::sqrt(1 - away * away) + 0.02f, at.z));
        }
        halves.push_back(tube(places, 0.034f * size, hex(0x5b3a34), 0.012f * size));
    }
    return merged(halves);
}

}  // namespace tools

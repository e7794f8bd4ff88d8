#include "meshes/operation_meshes.h"

#include "engine/render/smooth_normals.h"
#include "meshes/growths.h"
#include "meshes/nets.h"
#include "meshes/place_things.h"
#include "meshes/places.h"
#include "meshes/thinning.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

const vec3 lungColor = hex(0x8fe8cf), cheek = hex(0xff9fa8), queasy = hex(0xc3a0e6);
const Pouch chest{.half = {2.14f, 1.08f}, .closes = true};

/// Striped like a bathing suit. The left one has side -1, the right one 1. Folds from its outer edge part the lobes.
Clay lung(const vec3& p, float side, const vec3& color = lungColor) {
    Clay clay;
    clay.add(ball(p, {0.96f * side, -0.42f, -0.16f}, {0.72f, 0.50f, 0.62f}), color, 0.01f);
    clay.add(ball(p, {0.68f * side, -0.42f, 0.38f}, {0.42f, 0.42f, 0.44f}), color, 0.32f);
    const vec3 on(p.x * side, 0, p.z);
    const float fold = std::max(bump(limb(on, {1.34f, 0, 0.52f}, {1.02f, 0, 0.40f}, 0, 0), 0.09f),
                                bump(limb(on, {1.80f, 0, -0.20f}, {1.44f, 0, -0.12f}, 0, 0), 0.09f));
    clay.distance += 0.08f * fold;
    clay.paint(glm::mix(color, vec3(1), 0.45f), glm::smoothstep(0.25f, 0.55f, std::sin(18 * p.z + 1.2f)));
    return clay.paint(color * vec3(0.72f, 0.86f, 0.90f), 0.7f * fold);
}
Form lungAt(float side) {
    return [side](const vec3& p) { return lung(p, side); };
}
MeshFile lungBody(float side) {
    const vec3 middle(0.96f * side, 0, 0);
    return seenBody(lungAt(side), middle + vec3(-0.85f, -0.95f, -0.85f), middle + vec3(0.85f, 0.2f, 0.95f), 0.034f);
}

struct LungFace {
    Mood mood;
    vec3 cheeks = cheek;
    vec2 halfCheek{0.135f, 0.085f};
};
MeshFile lungFaces(const LungFace& left, const LungFace& right, float low = -0.16f) {
    std::vector<MeshFile> parts;
    for (const float side : {-1.f, 1.f}) {
        constexpr float size = 0.60f;
        const LungFace& look = side < 0 ? left : right;
        const Form form = lungAt(side);
        const vec3 center = drop(form, {0.96f * side, 0.9f, low}, {0, -1, 0});
        parts.push_back(face(form, center, size, look.mood));
        for (const float aside : {-0.52f, 0.52f})
            parts.push_back(
                disc(form, center + vec3(aside, 0, -0.10f) * size, look.halfCheek * size, look.cheeks, 0.008f));
    }
    return inField(merged(parts));
}

/// Adds a pale blue hose with so many white rings around it, as wide as told at both ends.
void addHose(Clay& clay, const vec3& p, const Line& line, float rings, float from, float to) {
    float along = 0;
    const float away = line.distance(p, along),
                ring = glm::smoothstep(-0.5f, 0.5f, std::sin(glm::two_pi<float>() * along * rings));
    clay.add(away - glm::mix(from, to, along) * (0.88f + 0.12f * ring), glm::mix(hex(0x9fd0f2), hex(0xe6f5ff), ring),
             0.03f);
}

/// It comes from below the upper edge of the opening and parts at once. Its branches end in the lungs.
MeshFile windpipe() {
    const Line neck = Line({{0, -0.14f, 0.84f}, {0, -0.24f, 1.06f}, {0, -0.50f, 1.26f}}).even(16),
               branch = Line(Line::curve({0, -0.14f, 0.86f}, {0.34f, -0.06f, 0.86f}, {0.62f, 0.06f, 0.74f},
                                         {0.70f, -0.16f, 0.40f}))
                            .even(32);
    const Form form = [&](const vec3& p) {
        Clay clay;
        addHose(clay, {std::abs(p.x), p.y, p.z}, branch, 6, 0.13f, 0.07f);
        addHose(clay, p, neck, 3, 0.14f, 0.14f);
        return clay;
    };
    return inField(mould(form, {-0.90f, -0.46f, 0.20f}, {0.90f, 0.20f, 1.40f}, 0.022f, 0.3f));
}

// The bath

constexpr vec2 lake(2.3f, 1.2f);

/// One bubble of lather, as far as it is seen from above.
MeshFile foamBall(const vec3& at, float radius, float flat = 1) {
    const int rings = radius > 0.14f ? 5 : 4, steps = radius > 0.14f ? 14 : radius > 0.07f ? 10 : 7;
    return ringNet(rings, steps, [&](int ring, float angle) {
        const float lean = 1.9f * static_cast<float>(ring) / static_cast<float>(rings - 1);
        return NetPoint{at + radius * vec3(std::sin(lean) * std::cos(angle), flat * std::cos(lean),
                                           std::sin(lean) * std::sin(angle))};
    });
}

void addHeap(std::vector<MeshFile>& parts, const vec3& at, float radius) {
    parts.push_back(foamBall(at, radius, 0.7f));
    for (int i = 0; i < 5; ++i) {
        // Any even mess will do.
        const float turn = 2.4f * static_cast<float>(i) + 7.3f * at.x + 3.1f * at.z,
                    size = radius * (i < 2 ? 0.52f + 0.10f * std::sin(9 * turn) : 0.21f + 0.09f * std::sin(7 * turn));
        parts.push_back(foamBall(
            at + radius * vec3(0.85f * std::cos(turn), 0.25f + 0.2f * std::sin(3 * turn), 0.85f * std::sin(turn)),
            size));
    }
}

/// The foam of one half of the bath, around the middle of its water.
MeshFile lather(float side) {
    std::vector<MeshFile> parts;
    for (int i = 0; i < 15; ++i) {
        const float angle = glm::half_pi<float>() * (1 + 2 * (static_cast<float>(i) + 0.5f) / 15),
                    uneven = std::sin(5.3f * static_cast<float>(i) + side), away = 0.82f + 0.03f * uneven;
        // Towards the middle there is less of it.
        const float aside = -std::cos(angle), bank = 0.5f + 0.5f * glm::smoothstep(0.f, 0.5f, aside);
        addHeap(parts, vec3(side * chest.half.x * away * aside, 0.03f, chest.half.y * away * std::sin(angle)),
                bank * (0.225f + 0.05f * uneven));
    }
    for (const vec3& heap : {vec3(0.36f, 0.02f, -0.72f), vec3(0.62f, 0.02f, -0.74f)})
        addHeap(parts, {heap.x * side, heap.y, heap.z}, 0.20f);
    // Once the left side is dry, foam keeps the water of the right one.
    for (int i = 0; side > 0 && i < 11; ++i) {
        const float z = 0.16f * static_cast<float>(i) - 0.84f;
        addHeap(parts, {shoreOfHalves(z) * lake.x, 0, z * lake.y},
                0.115f + 0.025f * std::sin(4.1f * static_cast<float>(i)));
    }
    return inField(placed(merged(parts), {-1.06f * side, 0, 0}));
}

/// A hat for the left lung, a beard for the right one.
MeshFile foamHats() {
    std::vector<MeshFile> parts;
    for (const vec2& at : {vec2(-0.84f, 0.46f), vec2(-0.62f, 0.56f), vec2(-0.70f, 0.38f)})
        addHeap(parts, drop(lungAt(-1), {at.x, 0.9f, at.y}, {0, -1, 0}), 0.15f);
    for (int i = 0; i < 7; ++i) {
        const float t = static_cast<float>(i) / 3 - 1;
        addHeap(parts, drop(lungAt(1), {0.96f + 0.42f * t, 0.9f, -0.50f + 0.20f * t * t}, {0, -1, 0}), 0.10f);
    }
    return inField(merged(parts));
}

/// A flat disc that faces the surgeon; only its rim is hard to look through.
MeshFile soapBubble() {
    constexpr float radii[] = {0, 0.2f, 0.4f, 0.55f, 0.7f, 0.8f, 0.88f, 0.935f, 0.945f, 0.985f, 1};
    constexpr int steps = 48;
    const vec3 eye = glm::normalize(vec3(0, 6.4f, -2.75f)), up(0, -eye.z, eye.y);
    const vec3 film[] = {hex(0xff9fd8), hex(0xffe28a), hex(0x8ff2dc), hex(0x8cc4ff), hex(0xc9a2ff)};
    MeshFile bubble = ringNet(std::size(radii), steps, [&](int ring, float angle) {
        const float r = radii[ring], turn = 5 * (angle / glm::two_pi<float>() + 0.55f * r);
        const auto first = static_cast<int>(turn);
        const vec3 color = glm::mix(film[first % 5], film[(first + 1) % 5], turn - static_cast<float>(first));
        return NetPoint{vec3(std::cos(angle) * r, 0, 0) + up * (std::sin(angle) * r),
                        r > 0.94f ? vec3(1) : glm::mix(vec3(1), color, glm::smoothstep(0.2f, 0.7f, r))};
    });
    for (std::size_t i = 0; i < bubble.colors.size(); ++i) {
        const float r = radii[i / steps];
        bubble.colors[i].a = r > 0.99f ? 0.75f : r > 0.94f ? 0.95f : 0.11f + 0.62f * r * r * r * r;
    }
    // Two panes of a window, and its light on the other side.
    struct Pane {
        float from, to, inner, outer, opacity;
    };
    std::vector<MeshFile> parts{bubble};
    for (const Pane& pane : {Pane{108, 128, 0.60f, 0.80f, 0.95f}, Pane{132, 158, 0.60f, 0.80f, 0.95f},
                             Pane{-62, -22, 0.78f, 0.86f, 0.60f}}) {
        MeshFile part = sheet(vec2(-1), vec2(1), 6, [](const vec2&) { return 0.f; }, vec3(1));
        for (vec3& at : part.shapes[0].vertices) {
            const float angle = glm::radians(glm::mix(pane.to, pane.from, at.x / 2 + 0.5f)),
                        r = glm::mix(pane.inner, pane.outer, at.z / 2 + 0.5f);
            at = vec3(std::cos(angle) * r, 0, 0) + up * (std::sin(angle) * r) + eye * 0.01f;
        }
        for (engine::Color& color : part.colors) color.a = pane.opacity;
        parts.push_back(part);
    }
    return inField(merged(parts));
}

MeshFile rubberDuck() {
    const vec3 yellow = hex(0xffd23f), orange = hex(0xff9a3c);
    const Form form = [=](const vec3& p) {
        Clay clay;
        clay.add(ball(p, {0.08f, 0.10f, -0.02f}, {0.34f, 0.18f, 0.21f}), yellow, 0.01f);
        clay.add(ball(p, {0.40f, 0.12f, 0.12f}, {0.10f, 0.08f, 0.10f}), yellow, 0.14f);
        clay.add(ball(p, {-0.16f, 0.18f, 0.24f}, vec3(0.19f)), yellow, 0.04f);
        clay.add(ball(p, {0.14f, 0.25f, -0.02f}, {0.17f, 0.07f, 0.10f}), yellow, 0.02f);
        return clay.add(ball(p, {-0.36f, 0.20f, 0.20f}, {0.10f, 0.07f, 0.055f}), orange, 0.015f);
    };
    std::vector<MeshFile> parts{mould(form, {-0.55f, -0.12f, -0.32f}, {0.58f, 0.44f, 0.50f}, 0.024f, 0.3f)};
    for (const float x : {-0.24f, -0.11f})
        parts.push_back(disc(form, {x, 0.36f, 0.29f}, {0.026f, 0.036f}, hex(0x5a3f4a)));
    return inField(merged(parts));
}

// The storm

/// A wave like a cushion, whose crest falls over to the right.
MeshFile wave(const vec3& at, float size) {
    const Form form = [](const vec3& p) {
        constexpr float thick = 0.16f, round = 0.13f;
        const vec2 q(p.x, p.y);
        const float outer = glm::length(q) - 0.56f,
                    flat = std::max(outer, 0.40f - glm::distance(q, vec2(0.37f, 0.12f)));
        const vec2 edge(flat + round, std::abs(p.z) - thick + round);
        Clay clay;
        clay.add(rounded(edge, round), hex(0x3f8fe6), 0.01f);
        clay.paint(hex(0x8fd0ff), glm::smoothstep(-0.32f, -0.28f, outer));
        return clay.paint(vec3(1), glm::smoothstep(-0.155f, -0.135f, outer));
    };
    MeshFile mesh = seenPart(mould(form, {-0.64f, -0.42f, -0.24f}, {0.64f, 0.64f, 0.24f}, 0.040f, 0.2f),
                             [](const vec3&, const vec3& normal) { return normal.z < 0.6f; });
    return placed(mesh, at + vec3(0, 0.10f * size, 0), {43, 0, 0}, vec3(size));
}

/// One row of the waves in one half of the chest, around the middle of its water.
MeshFile waves(float side, bool isFront) {
    // Where they stand, and how large they are.
    const std::vector<vec3> back{{0.98f, 0.68f, 0.76f}, {1.60f, 0.36f, 0.86f}}, front{{1.88f, -0.12f, 0.74f},
                                                                                      {1.62f, -0.50f, 0.72f},
                                                                                      {1.14f, -0.74f, 0.70f},
                                                                                      {0.66f, -0.84f, 0.70f},
                                                                                      {0.18f, -0.88f, 0.66f}};
    // On the left, their backs would reach into the rim of the opening.
    const float way = side < 0 ? 0.89f * side : side;
    std::vector<MeshFile> parts;
    for (const vec3& each : isFront ? front : back) parts.push_back(wave({each.x * way, 0, each.y}, each.z));
    return inField(placed(merged(parts), {-1.06f * side, 0, 0}));
}

/// Folded of one sheet.
MeshFile paperBoat() {
    MeshFile boat;
    boat.submeshes.resize(1);
    std::vector<vec3> vertices;
    const auto triangle = [&](const vec3& a, const vec3& b, const vec3& c, const vec3& color) {
        const bool isTurned = glm::cross(b - a, c - a).z > 0;
        for (const vec3& corner : {a, isTurned ? c : b, isTurned ? b : c}) {
            boat.submeshes[0].push_back(static_cast<std::uint32_t>(vertices.size()));
            vertices.push_back(corner);
            boat.colors.push_back(opaque(color));
        }
    };
    // x to the right, y up, and -z to the surgeon.
    const vec3 white(1), shade = hex(0xd9d5ee), left(-0.56f, 0.20f, 0), right(0.56f, 0.20f, 0), keel(0, -0.15f, -0.14f),
                         footLeft(-0.24f, -0.15f, -0.03f), footRight(0.24f, -0.15f, -0.03f), fold(0, 0.08f, -0.16f),
                         top(0, 0.58f, 0);
    triangle(left, fold, footLeft, white);
    triangle(footLeft, fold, keel, white);
    triangle(keel, fold, footRight, shade);
    triangle(footRight, fold, right, shade);
    triangle({-0.26f, 0.08f, -0.02f}, top, {0, 0.06f, -0.10f}, white);
    triangle({0.26f, 0.08f, -0.02f}, top, {0, 0.06f, -0.10f}, shade);
    triangle(left, {0, 0.16f, 0.10f}, fold, hex(0xc4bfe0));
    triangle(right, {0, 0.16f, 0.10f}, fold, hex(0xc4bfe0));
    triangle({0, 0.54f, -0.01f}, {0, 0.80f, -0.01f}, {0.20f, 0.67f, -0.01f}, hex(0xff6b70));
    std::vector<vec3> normals = engine::smoothNormals(vertices, boat.submeshes);
    boat.shapes = {{"", std::move(vertices), std::move(normals)}};
    return inField(std::move(boat), {55, 0, 0});
}

// The leak

/// Water that rises from the origin, and falls to both sides.
MeshFile whaleSpout() {
    struct Jet {
        vec3 high, end;
        float radius;
    };
    std::vector<MeshFile> parts;
    for (const Jet& jet : {Jet{{-0.42f, 0.80f, 0.30f}, {-0.74f, 0.02f, -0.16f}, 0.060f},
                           Jet{{-0.26f, 1.00f, 0.40f}, {-0.42f, 0.36f, 0.26f}, 0.056f},
                           Jet{{0.04f, 1.10f, 0.40f}, {0.12f, 0.62f, 0.44f}, 0.066f},
                           Jet{{0.28f, 1.00f, 0.40f}, {0.42f, 0.36f, 0.26f}, 0.056f},
                           Jet{{0.42f, 0.80f, 0.30f}, {0.72f, 0.02f, -0.16f}, 0.060f}}) {
        MeshFile water =
            tube(Line::curve(vec3(0.06f * jet.end.x, -0.05f, 0), {0.2f * jet.high.x, jet.high.y, jet.high.z},
                             {1.5f * jet.high.x, jet.high.y, jet.high.z}, jet.end, 16),
                 jet.radius, vec3(1), jet.radius * 1.35f);
        for (std::size_t i = 0; i < water.colors.size(); ++i) {
            const vec3 color =
                glm::mix(hex(0x4fb4f8), hex(0xc4ecff), glm::smoothstep(0.1f, 0.8f, water.shapes[0].normals[i].y));
            water.colors[i] = opaque(color);
        }
        parts.push_back(std::move(water));
    }
    return inField(merged(parts));
}

/// The right lung has a hole, with the shapes "closed" and "open".
MeshFile leakyLungs() {
    const Seam leak{.from = {0.54f, 0.16f},
                    .to = {1.40f, 0.16f},
                    .width = 0.15f,
                    .depth = 0.2f,
                    .deep = hex(0x6f5fc4),
                    .edge = hex(0x8f78dc)};
    return asPlace({chest.mesh(), thinned(lungBody(-1), 0.003f), leak.mesh(lungAt(1))});
}

// Bumps on the windpipe

/// Far enough apart that work on one needn't touch the next.
constexpr float bumpsAt[] = {-0.93f, -0.31f, 0.31f, 0.93f};

/// The windpipe is a sofa, which gives way where somebody sits.
Clay sofa(const vec3& p) {
    static const Line branch =
        Line(Line::curve({0, -0.14f, 0.30f}, {0.55f, -0.15f, 0.30f}, {1.16f, -0.16f, 0.08f}, {1.50f, -0.60f, 0.06f}))
            .even(48);
    float seated = 0;
    for (const float at : bumpsAt) seated += bump(p.x - at, 0.17f);
    Clay clay;
    addHose(clay, {std::abs(p.x), p.y + 0.09f * seated, p.z}, branch, 6.5f, 0.30f, 0.17f);
    clay.distance -= 0.05f * seated;
    return clay;
}

/// A lung around its own middle, flat and green for want of air, or fresh as mint.
MeshFile smallLung(float side, bool isWell) {
    const vec3 color = isWell ? lungColor : hex(0xc4ec9c);
    const Form form = [=](const vec3& p) {
        constexpr float size = 0.82f;
        Clay clay = lung(p / size + vec3(0.96f * side, -0.42f, -0.12f), side, color);
        clay.distance *= size;
        return clay;
    };
    const vec3 center = drop(form, {0, 0.9f, -0.02f}, {0, -1, 0});
    std::vector<MeshFile> parts{mould(form, {-0.75f, -0.6f, -0.75f}, {0.75f, 0.6f, 0.95f}, 0.034f, 0.2f),
                                face(form, center, 0.46f, isWell ? Mood::Happy : Mood::Gasping)};
    for (const float aside : {-0.24f, 0.24f})
        parts.push_back(disc(form, center + vec3(aside, 0, -0.05f), {0.065f, 0.042f}, isWell ? cheek : queasy, 0.008f));
    return inField(merged(parts));
}

/// Where a finger drains one half of a lake, from the left to the right.
MeshFile reachOfLake(float left, float right) {
    return inField(sheet({left, -1.14f}, {right, 1.14f}, 1, [](const vec2&) { return 0.f; }, vec3(1)));
}

}  // namespace

const MeshMakers& lungMeshes() {
    static const MeshMakers meshes{
        {"place_lungs", {[] { return asPlace({chest.mesh()}); }, 0.0002f}},
        {"lungs", [] { return inField(merged({lungBody(-1), lungBody(1)})); }},
        {"lungs_glad", [] { return lungFaces({Mood::Happy}, {Mood::Happy}); }},
        {"lungs_bathing",
         [] {
             const LungFace puffed{Mood::Squeezed, cheek, {0.17f, 0.15f}};
             return lungFaces(puffed, {Mood::Worried, cheek, puffed.halfCheek});
         }},
        {"lungs_seasick", [] { return lungFaces({Mood::Seasick, queasy}, {Mood::Seasick, queasy}); }},
        // The left one is dry already.
        {"lungs_half_bathing", [] { return lungFaces({Mood::Happy}, {Mood::Worried, cheek, {0.17f, 0.15f}}); }},
        {"lungs_half_seasick", [] { return lungFaces({Mood::Happy}, {Mood::Seasick, queasy}); }},
        {"lungs_leaking", [] { return lungFaces({Mood::Happy}, {Mood::Worried}, -0.28f); }},
        {"lungs_mended", [] { return lungFaces({Mood::Happy}, {Mood::Happy}, -0.28f); }},
        // Water in one half of the chest. It goes on below the skin.
        {"lake_left", [] { return placed(halfOfPool(lake, -1), {0.53f, 0, 0}); }},
        {"lake_right", [] { return placed(halfOfPool(lake, 1), {-0.53f, 0, 0}); }},
        // It looks like one lake, so a finger drains each half from a little beyond the middle, too.
        {"pool_reach", [] { return reachOfLake(-2.12f, 0.3f); }},
        {"lake_reach_left", [] { return reachOfLake(-1.06f, 1.36f); }},
        {"lake_reach_right", [] { return reachOfLake(-1.36f, 1.06f); }},
        // Coarser, the rings would fray.
        {"windpipe", {windpipe, 0.001f}},
        {"lather_left", [] { return lather(-1); }},
        {"lather_right", [] { return lather(1); }},
        {"lather_hats", foamHats},
        {"soap_bubble", {soapBubble, 0}},
        {"thing_duck", rubberDuck},
        {"waves_left", [] { return waves(-1, false); }},
        {"waves_right", [] { return waves(1, false); }},
        {"surf_left", [] { return waves(-1, true); }},
        {"surf_right", [] { return waves(1, true); }},
        {"thing_paper_boat", {paperBoat, 0}},
        {"whale_spout", whaleSpout},
        {"leaky_lungs", leakyLungs},
        {"windpipe_sofa",
         {[] { return inField(seenBody(sofa, {-1.75f, -1.0f, -0.45f}, {1.75f, 0.35f, 0.8f}, 0.026f)); }, 0.001f}},
        {"lung_left_gasping", [] { return smallLung(-1, false); }},
        {"lung_right_gasping", [] { return smallLung(1, false); }},
        {"lung_left_well", [] { return smallLung(-1, true); }},
        {"lung_right_well", [] { return smallLung(1, true); }},
    };
    return meshes;
}

}  // namespace tools

/*
 * Builds meshes for small props, markers and pools of water. Solid things are described as a form,
 * a function that gives clay for a point, and moulded into a net inside a box. Yarn, rings and
 * stretching parts are tubes along a row of places, and pools are flat sheets whose vertices are
 * moved afterwards. Some makers then write colours or channels by vertex index, so they rely on
 * the order in which `tube` lays its rings. `workThings` gives the makers their names; the other
 * public functions take their measures from the caller.
 */
#include "meshes/place_things.h"

#include "meshes/instruments.h"
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

MeshFile screw() {
    return thing(
        [](const vec3& p) {
            Clay clay;
            clay.add(ball(p, {0, 0.06f, 0}, {0.13f, 0.06f, 0.13f}), gold, 0.01f);
            // The smaller of two distances joins both bars into one cross, so a single carve cuts
            // the whole slot. It reaches down to 0.09, which is 0.03 below the top of the head at
            // 0.12.
            clay.carve(std::min(slab(p, {0, 0.12f, 0}, {0.09f, 0.03f, 0.02f}, 0.01f),
                                slab(p, {0, 0.12f, 0}, {0.02f, 0.03f, 0.09f}, 0.01f)),
                       hex(0xc9973c), 0.01f);
            return clay;
        },
        0.2f, {}, 0.01f);
}

MeshFile dish() {
    const vec2 half(1.3f, 0.36f);
    return inField(mould(
        [=](const vec3& p) {
            Clay clay;
            clay.add(slab(p, {0, 0.13f, 0}, {half.x, 0.13f, half.y}, 0.12f), hex(0xa9c8ff), 0.01f);
            // Gold needs both a height above about 0.21 and a place inside this slab. The second
            // smoothstep has its edges swapped, so it falls from 1 to 0 as the distance grows.
            const float rim = slab(p, {0, 0.26f, 0}, {half.x - 0.03f, 0.1f, half.y - 0.03f}, 0.1f);
            clay.paint(gold, glm::smoothstep(0.2f, 0.22f, p.y) * glm::smoothstep(0.02f, -0.02f, rim));
            // The hollow starts at 0.32 - 0.17 = 0.15, which leaves a floor 0.15 thick under it.
            return clay.carve(slab(p, {0, 0.32f, 0}, {half.x - 0.11f, 0.17f, half.y - 0.11f}, 0.15f), hex(0xf3f7ff),
                              0.04f);
        },
        {-half.x - 0.1f, -0.1f, -half.y - 0.1f}, {half.x + 0.1f, 0.4f, half.y + 0.1f}, 0.03f, 0.45f));
}

/// A ring that says: here.
MeshFile hint() {
    const auto circle = [](float radius, float height) {
        std::vector<vec3> places;
        // Counts to 64 inclusive, so that the last place falls on the first and the ring closes.
        for (int i = 0; i <= 64; ++i) {
            const float angle = glm::two_pi<float>() * static_cast<float>(i) / 64;
            places.push_back({radius * std::cos(angle), height, radius * std::sin(angle)});
        }
        return places;
    };
    const auto dot = [](float height, float radius, const vec3& color) {
        return ringNet(10, 40, [=](int ring, float angle) {
            // Goes from the top to 2 radians, a little past the equator at 1.57, so the dot is
            // left open underneath, where it is not seen from above.
            const float down = 2 * static_cast<float>(ring) / 9, out = radius * std::sin(down);
            return NetPoint{{out * std::cos(angle), height + radius * std::cos(down), out * std::sin(angle)}, color};
        });
    };
    const vec3 violet = hex(0x7466e6);
    // The white parts are thinner but reach higher, 0.086 against 0.06 for the ring, so from above
    // they show as a core with a violet border.
    return inField(merged({tube(circle(0.26f, 0), 0.06f, violet), tube(circle(0.26f, 0.05f), 0.036f, vec3(1)),
                           dot(0, 0.10f, violet), dot(0.065f, 0.065f, vec3(1))}));
}

/// Two strands of yarn, a metre long in x, that bow out of the skin towards z.
MeshFile yarnStitch() {
    constexpr int steps = 24, around = 10;
    constexpr float radius = 0.021f;
    const vec3 yarn = hex(0x5b8def);
    std::vector<vec3> places;
    for (int i = 0; i <= steps; ++i) {
        // The fourth power keeps the middle nearly level and drops the ends steeply: z is 0.020 at
        // the middle, 0.018 halfway out and -0.006 at both ends.
        const float t = 2 * static_cast<float>(i) / steps - 1;
        places.push_back({t / 2, 0, 0.026f * (1 - t * t * t * t) - 0.006f});
    }
    MeshFile mesh = tube(places, radius, yarn);
    // Draws the twist by colour alone. Ten vertices go around a ring and the sine repeats every
    // five, which gives two strands; each further ring shifts them by one vertex. `around` has to
    // equal the number that `tube` lays per ring.
    for (std::size_t i = 0; i < mesh.colors.size(); ++i) {
        const float turn =
            glm::two_pi<float>() * (static_cast<float>(i % around) / 5 - static_cast<float>(i / around) / 5);
        const vec3 color = yarn * (1.06f + 0.16f * std::sin(turn));
        mesh.colors[i] = opaque(color);
    }
    return mesh;
}

/// The dish for what comes out of a wound, as it is seen at the top of the screen: y is up there, and z goes away from
/// the eye.
MeshFile woundTray(bool isGlow) {
    const vec2 half(1.28f, 0.36f);
    constexpr float lean = -62, size = 0.38f;
    const MeshFile dish = isGlow ? trayGlow(half) : tray(half, {}, 0);
    return placed(dish, {0, -0.19f, 0}, {lean, 0, 0}, vec3(size));
}

}  // namespace

// The box reaches `size` from the origin in each direction, so a form has to fit into it or it is
// cut off.
MeshFile thing(const Form& form, float size, const std::vector<FaceOn>& faces, float cell) {
    return inField(withFaces(mould(form, vec3(-size), vec3(size), cell, 0.3f), form, faces));
}

MeshFile round(const vec3& radii, const vec3& color, const vec3& band, Mood mood) {
    return thing(
        [=](const vec3& p) {
            // The ball is lifted by its own radius to stand on y = 0. As the box is 1.6 times
            // `radii.x`, the height, twice `radii.y`, has to stay below that.
            Clay clay;
            clay.add(ball(p, {0, radii.y, 0}, radii), color, 0.01f);
            return clay.paint(band, glm::smoothstep(0.07f, 0.05f, std::abs(p.x + 0.6f * p.z - 0.25f * radii.x)));
        },
        radii.x * 1.6f, {{{0, radii.y * 1.6f, -0.04f}, radii.x * 1.15f, mood}});
}

void mark(MeshFile& mesh, const vec3& place, const vec4& color) {
    const auto& vertices = mesh.shapes[0].vertices;
    // Needs a mesh with at least one vertex. Where two marks find the same vertex, the later
    // colour replaces the earlier one.
    const auto nearest =
        std::ranges::min_element(vertices, {}, [&](const vec3& vertex) { return glm::distance(vertex, place); });
    channelOf(mesh, "marks")[nearest - vertices.begin()] = color;
}

MeshFile Stuck::mesh(float from) const {
    // Halfway between the two marked ends, which becomes the origin: from 0.2 to 0.8 it is 0.5,
    // and the ends come to lie at -0.3 and 0.3.
    const float middle = (from + length) / 2;
    MeshFile body = mould(form, low, high, cell, 0.1f);
    // Marked before the face is layered on and before the shift, so that no vertex of the face can
    // be the nearest and the places still count from the sharp end.
    mark(body, {0, 0, from}, {1, 0, 0, 1});
    mark(body, {0, 0, length}, {0, 1, 0, 1});
    return inField(placed(layered({body, tools::face(form, face, faceSize, mood)}), {0, 0, -middle}));
}

MeshFile stretching(const std::vector<vec3>& places, float radius, float endRadius, const vec3& color) {
    constexpr int around = 10, caps = 3;
    MeshFile mesh = tube(places, radius, color, endRadius);
    const int last = static_cast<int>(places.size()) - 1;
    mesh.channels = {{"limbs", {}}};
    for (std::size_t i = 0; i < mesh.colors.size(); ++i) {
        // Turns a vertex index into the place its ring belongs to. With five places, vertex 57 is
        // in ring 5, less 3 rings of the cap is place 2, so its share of the length is 2 / 4 =
        // 0.5. The clamp gives a whole cap the values of its end place. There have to be at least
        // two places, as `last` is a divisor.
        const int at = std::clamp(static_cast<int>(i) / around - caps, 0, last);
        mesh.channels[0].values.push_back(
            vec4(places[static_cast<std::size_t>(at)] / 2.f, static_cast<float>(at) / static_cast<float>(last)));
    }
    return mesh;
}

MeshFile pool(const vec2& half, const vec3& color) {
    MeshFile water = sheet(vec2(-1), vec2(1), 48, [](const vec2&) { return 0.f; }, color);
    // Bends the square into an ellipse without a pole in the middle: the corner (1, 1) goes to
    // (0.71, 0.71) on the unit circle, while (1, 0) stays. Both old coordinates are read before
    // the vertex is replaced.
    for (vec3& at : water.shapes[0].vertices)
        at = vec3(at.x * std::sqrt(1 - at.z * at.z / 2) * half.x, 0, at.z * std::sqrt(1 - at.x * at.x / 2) * half.y);
    return inField(std::move(water));
}

float shoreOfHalves(float z) { return -0.10f + 0.24f * z * z + 0.025f * std::sin(7 * z); }

MeshFile halfOfPool(const vec2& half, float side) {
    // How far each goes beyond the middle, and how much of the light the water keeps.
    constexpr float beyond = 0.06f, opacity = 0.74f;
    // Runs from 0.06 beyond the middle to the outer rim at `side`. The power crowds the columns
    // near the shore, where alpha changes fast.
    const auto acrossAt = [&](float part) { return side * ((1 + beyond) * std::pow(part, 1.6f) - beyond); };
    const auto flat = [](const vec2&) { return 0.f; };
    const float outside = std::min(side, 0.f);
    MeshFile water = sheet({outside, -1}, {outside + 1, 1}, 48, flat, vec3(1));
    auto& vertices = water.shapes[0].vertices;
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        vec3& at = vertices[i];
        const float x = acrossAt(std::abs(at.x)), z = at.z * std::sqrt(1 - x * x / 2),
                    right = glm::smoothstep(-beyond, beyond, x);
        // The shift by the shore shrinks to nothing at the rim, where x * x is 1, so the outline
        // still matches that of `pool`.
        at = vec3((x * std::sqrt(1 - at.z * at.z / 2) + shoreOfHalves(z) * (1 - x * x)) * half.x, 0, z * half.y);
        // Both together let through as much as one pool.
        water.colors[i].a = side > 0 ? right : (1 - (1 - opacity) / (1 - opacity * right)) / opacity;
    }
    return inField(std::move(water));
}

const MeshMakers& workThings() {
    // Built once, on the first call, and kept, so the returned reference stays valid.
    static const MeshMakers things{
        {"thing_screw", screw},
        {"thing_dish", dish},
        {"work_hint", {hint, 0.0002f}},
        {"pool_small", [] { return pool({0.95f, 0.52f}, vec3(1)); }},
        {"pool_wide", [] { return pool({2.1f, 0.85f}, vec3(1)); }},
        {"place_pouch",
         {[] { return asPlace({Pouch{.half = {2.16f, 1.04f}, .depth = 0.60f, .closes = true}.mesh()}); }, 0.0002f}},
        {"yarn_stitch", yarnStitch},
        {"wound_tray", [] { return woundTray(false); }},
        {"wound_tray_glow", [] { return woundTray(true); }},
    };
    return things;
}

}  // namespace tools

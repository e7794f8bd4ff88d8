/*
 * Makes the things of the operating room and the patient's plush toys as coloured meshes. Solid
 * parts start as a form that gives clay, a distance with a colour, for a place; `mould` turns that
 * form into a mesh within a box, in cells of a given size. Lines and flat things come from `tube`,
 * `sheet` and `Cloth`. The parts are then turned and put together with `placed`, `merged` and
 * `layered`, where the order of layers decides the submesh. From outside, the makers are reached
 * by name through the table at the end.
 */
#include "meshes/operating_room.h"

#include "meshes/cloth.h"
#include "meshes/faces.h"
#include "meshes/instruments.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

const vec3 steel = hex(0xe3ecf6), white(1), gold = hex(0xffd76a);

// Each half crosses over: for side 1 it goes from x 0.05 at the tip to -0.10 at the top, so its
// ring has its middle at x -0.2, on the side where the half ends.
MeshFile scissors() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            for (const float side : {-1.f, 1.f}) {
                clay.add(limb(p, {side * 0.05f, 0, 0}, {-side * 0.10f, 0.95f, 0}, 0.035f, 0.06f), steel, 0.01f);
                // Distance to a circle of radius 0.17 in the xy plane, paired with z. The length
                // of both, less 0.055, is a round ring. It reaches x 0.425 and y 1.395, so larger
                // rings need a larger box.
                const vec2 ring(glm::length(vec2(p.x + side * 0.2f, p.y - 1.17f)) - 0.17f, p.z);
                clay.add(glm::length(ring) - 0.055f, hex(0xff9fb0), 0.03f);
            }
            return clay.add(ball(p, {0, 0.55f, 0}, {0.06f, 0.06f, 0.08f}), gold, 0.01f);
        },
        {-0.5f, -0.1f, -0.15f}, {0.5f, 1.5f, 0.15f}, 0.025f, 0.2f);
}

MeshFile pumpBottle() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(slab(p, {0, 0.3f, 0}, {0.2f, 0.3f, 0.2f}, 0.17f), hex(0x7fd8c6), 0.01f);
            // A label that changes the colour alone and leaves the shape smooth. It has to follow
            // the body, whose colour it replaces.
            if (p.y > 0.16f && p.y < 0.42f) clay.color = white;
            clay.add(limb(p, {0, 0.6f, 0}, {0, 0.70f, 0}, 0.11f, 0.11f), white, 0.04f);
            return clay.add(limb(p, {0, 0.82f, 0}, {-0.16f, 0.82f, 0}, 0.07f, 0.05f), white, 0.03f);
        },
        {-0.35f, -0.1f, -0.3f}, {0.3f, 1.0f, 0.3f}, 0.03f, 0.3f);
}

// Twelve puffs on a ball's surface. All lengths, the cells too, scale with `radius`, so a small
// ball is as finely made as a large one. The middle lies at 1.5 * 0.62 = 0.93 radii, so the ball
// nearly stands on y 0: its lowest puff reaches about 0.14 radii below, and the highest ends at
// 2.0, within the box's 2.4.
MeshFile cottonBall(float radius) {
    return mould(
        [radius](const vec3& p) {
            Clay clay;
            for (int i = 0; i < 12; ++i) {
                // Heights go from 11/12 down to -11/12 in steps of 1/6, and never reach a pole. A
                // turn of 2.4, about the golden angle, keeps puffs from lining up above each
                // other.
                const float height = 1 - (2 * static_cast<float>(i) + 1) / 12, around = static_cast<float>(i) * 2.4f,
                            wide = std::sqrt(1 - height * height);
                clay.add(ball(p, vec3(wide * std::cos(around), height + 1.5f, wide * std::sin(around)) * radius * 0.62f,
                              vec3(radius * 0.5f)),
                         white, radius * 0.12f);
            }
            return clay;
        },
        vec3(-1.3f * radius, -0.3f * radius, -1.3f * radius), vec3(1.3f * radius, 2.4f * radius, 1.3f * radius),
        radius / 9, 0.3f);
}

MeshFile heart(float size) {
    return mould(
        [size](const vec3& p) {
            Clay clay;
            // Both limbs start at the same low point and grow from 0.08 to 0.27 thick, which gives
            // the tip and the two lobes.
            for (const float side : {-1.f, 1.f})
                clay.add(
                    limb(p, vec3(0, -0.42f, 0) * size, vec3(0.24f * side, 0.13f, 0) * size, 0.08f * size, 0.27f * size),
                    hex(0xff8fa6), 0.10f * size);
            return clay;
        },
        vec3(-0.7f, -0.7f, -0.4f) * size, vec3(0.7f, 0.7f, 0.4f) * size, size / 16, 0.1f);
}

/// A box whose edges are round.
MeshFile chest(const vec3& center, const vec3& size, float round, const vec3& color, float cell) {
    // `size` is the whole length of the edges, while `slab` takes half of it. The box is two cells
    // larger on all sides, so that the surface isn't cut off at its border.
    return mould([&](const vec3& p) { return Clay().add(slab(p, center, size / 2.f, round), color, 0.01f); },
                 center - size / 2.f - 2 * cell, center + size / 2.f + 2 * cell, cell, 0);
}

/// Where a place of a thing comes to lie when the thing is turned.
vec3 turned(const vec3& place, const vec3& angles) {
    // Sends a mesh of one vertex through `placed`, so that a loose point turns exactly as a whole
    // mesh does with the same angles. Lines drawn through such points stay on the things they
    // belong to.
    return placed({{{"", {place}, {place}}}, {}, {}, {}, {}, false}, vec3(0), angles).shapes[0].vertices[0];
}

MeshFile instrumentTrolley() {
    // The dish is 0.26 high and hollowed down to 0.15, which is the height at which the cotton is
    // put. Change both together.
    const MeshFile dish = mould(
        [](const vec3& p) {
            return Clay()
                .add(slab(p, {0, 0.13f, 0}, {0.92f, 0.13f, 1.52f}, 0.12f), white, 0.01f)
                .carve(slab(p, {0, 0.32f, 0}, {0.81f, 0.17f, 1.41f}, 0.15f), hex(0xf3f7ff), 0.04f);
        },
        {-1.05f, -0.1f, -1.65f}, {1.05f, 0.4f, 1.65f}, 0.045f, 0.45f);
    const MeshFile soft =
        merged({chest({0, -1.1f, 0}, {1.9f, 2.0f, 3.1f}, 0.25f, {0.80f, 0.87f, 1.0f}, 0.08f),
                placed(cottonBall(0.17f), {0.20f, 0.15f, 0.72f}), placed(cottonBall(0.16f), {0.52f, 0.15f, 0.90f}),
                placed(cottonBall(0.16f), {0.30f, 0.15f, 1.14f})});
    // Cotton and the trolley's body are the first layer, dish and instruments the second. Long
    // instruments are modelled upright along y, and 90 about x lays them down.
    return layered({soft, merged({dish, placed(scalpel(), {-0.55f, 0.24f, -1.15f}, {90, 0, 0}),
                                  placed(forceps(0.16f), {-0.12f, 0.26f, -1.2f}, {90, 4, 0}),
                                  placed(scissors(), {0.42f, 0.24f, -1.15f}, {90, -6, 0}),
                                  placed(pumpBottle(), {-0.4f, 0.16f, 1.05f}, {0, 30, 0})})});
}

// Case, screen, pulse and heart share `lean` and turn about the origin; the pole stays upright.
MeshFile sleepMonitor() {
    const vec3 lean(38, -12, 0);
    const MeshFile body = merged(
        {chest({0, -1.8f, 0.35f}, {0.22f, 3.2f, 0.22f}, 0.1f, {0.85f, 0.88f, 0.95f}, 0.05f),
         placed(chest(vec3(0), {1.75f, 1.3f, 0.3f}, 0.14f, {0.80f, 0.74f, 1.0f}, 0.05f), vec3(0), lean),
         placed(chest({0, 0, -0.14f}, {1.48f, 1.03f, 0.08f}, 0.035f, {0.20f, 0.36f, 0.45f}, 0.035f), vec3(0), lean)});
    std::vector<vec3> pulse;
    // The screen's front is at z -0.18. With a radius of 0.025 around z -0.21 the line ends at
    // -0.185, just in front of it.
    for (const vec2& p : {vec2(-0.62f, -0.22f), vec2(-0.3f, -0.22f), vec2(-0.2f, -0.05f), vec2(-0.08f, -0.42f),
                          vec2(0.05f, 0.05f), vec2(0.15f, -0.22f), vec2(0.62f, -0.22f)})
        pulse.push_back(turned({p.x, p.y, -0.21f}, lean));
    // A layer without triangles. It holds the first submesh's place, so that the body comes
    // second, as the hard parts do at the trolley, and the glowing lines third.
    MeshFile soft = body;
    soft.submeshes[0].clear();
    return layered({soft, body,
                    merged({tube(pulse, 0.025f, hex(0x8df5c9)),
                            placed(heart(0.26f), turned({-0.42f, 0.20f, -0.21f}, lean), lean)})});
}

MeshFile operatingLamp() {
    const vec3 tilt(-16, 0, 34);
    const MeshFile shade = mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(ball(p, {0, 0.0f, 0}, {0.8f, 0.42f, 0.8f}), hex(0xc3b2f7), 0.1f);
            // Takes away all below y -0.02, which leaves a dome with a warm, flat underside. That
            // is why the box may end at -0.2, though the whole ball would go down to -0.42.
            clay.carve(slab(p, {0, -0.5f, 0}, {1, 0.48f, 1}, 0.02f), hex(0xffe9b0), 0.04f);
            return clay.add(limb(p, {0, 0.4f, 0}, {0, 0.55f, 0}, 0.12f, 0.12f), white, 0.05f);
        },
        {-1.0f, -0.2f, -1.0f}, {1.0f, 0.8f, 1.0f}, 0.04f);
    std::vector<vec3> edge, arm;
    // 61 points for 60 steps: the last falls on the first and closes the ring.
    for (int i = 0; i <= 60; ++i) {
        const float angle = glm::two_pi<float>() * static_cast<float>(i) / 60;
        edge.push_back(turned({0.8f * std::cos(angle), -0.01f, 0.8f * std::sin(angle)}, tilt));
    }
    for (int i = 0; i <= 12; ++i) {
        const float t = static_cast<float>(i) / 12;
        // The upper end is turned with the shade and stays in its neck, while the foot is fixed in
        // the room whatever the tilt. The sine is 0 at both ends and lifts the arm by 1.9 halfway.
        arm.push_back(glm::mix(turned({0, 0.5f, 0}, tilt), vec3(-1.15f, -3.95f, 1.55f), t) +
                      vec3(0, 1.9f * std::sin(t * glm::pi<float>()), 0));
    }
    MeshFile soft = tube(edge, 0.05f, white);
    return layered({soft, merged({placed(shade, vec3(0), tilt), tube(arm, 0.07f, hex(0xdfe5f2))})});
}

MeshFile operatingTable() {
    // The white mattress begins at -0.37, a little below the frame's top at -0.34, so no gap
    // shows. It ends at -0.15, and the quilt, which begins at -0.24, sinks into it.
    return merged({chest({0, -0.52f, 0.2f}, {4.5f, 0.36f, 6.3f}, 0.17f, {0.52f, 0.83f, 0.77f}, 0.085f),
                   chest({0, -0.26f, 0.2f}, {4.1f, 0.22f, 5.9f}, 0.10f, white, 0.085f)});
}

/// A floor for a picture.
MeshFile roomFloor() {
    constexpr float half = 15;
    MeshFile floor = sheet(vec2(-half), vec2(half), 40, [](const vec2&) { return 0.f; }, white);
    // The boards run across.
    for (vec2& uv : floor.uvs) std::swap(uv.x, uv.y);
    return floor;
}

MeshFile rug() {
    // A flat ring from `inner` to `outer`, whose vertices all get one colour in place of the
    // cloth's own.
    const auto ring = [](float inner, float outer, int rings, float height, const vec3& color) {
        const Cloth cloth{vec2(0), vec2(inner), vec2(-outer), vec2(outer), [=](const vec2&) { return height; },
                          0,       2,           96,           rings};
        MeshFile mesh = cloth.mesh();
        mesh.colors.assign(mesh.colors.size(), opaque(color));
        return mesh;
    };
    // Its middle lies under the table.
    return merged({ring(4.4f, 4.8f, 2, 0, {0.99f, 0.95f, 1.0f}), ring(1, 4.45f, 10, 0.06f, {0.86f, 0.81f, 0.99f})});
}

/// Quilt and pillow, white; submesh 0 and 1.
MeshFile bedding() {
    const MeshFile quilt = mould(
        [](const vec3& p) {
            // Seams run diagonally, where one of the sines is 0, about 1.2 apart in x + z and x -
            // z. Taking `puff` off the distance swells the quilt by up to 0.045 between them. The
            // absolute value is needed, as a negative number to the power of 0.6 isn't a number.
            const vec2 turned = vec2(p.x + p.z, p.x - p.z) * 2.6f;
            const float puff = 0.045f * std::pow(std::abs(std::sin(turned.x) * std::sin(turned.y)), 0.6f);
            return Clay().add(slab(p, {0, -0.12f, 0.2f}, {1.86f, 0.12f, 2.76f}, 0.11f) - puff, white);
        },
        {-2.1f, -0.35f, -2.75f}, {2.1f, 0.2f, 3.2f}, 0.06f, 0.3f);
    const MeshFile pillow = mould(
        [](const vec3& p) {
            const vec3 q(p.x, p.y, p.z - 2.0f);
            // 0 in the pillow's middle and 1 at its rim. Half of the height falls from 0.25 to
            // 0.05 with it, and `max` keeps it from shrinking further in the corners.
            const float edge = std::pow(std::abs(q.x) / 1.45f, 3.f) + std::pow(std::abs(q.z) / 0.9f, 3.f);
            return Clay().add(
                slab(p, {0, 0.2f, 2.0f}, {1.42f, 0.05f + 0.2f * std::max(0.f, 1 - edge), 0.88f}, 0.05f) - 0.03f, white);
        },
        {-1.7f, -0.2f, 1.0f}, {1.7f, 0.75f, 3.1f}, 0.07f);
    return layered({quilt, pillow});
}

// Company for the patient

MeshFile plushFish() {
    const vec3 blue = hex(0x7fb4ff), pale = hex(0xd3e5ff), yellow = hex(0xffc14d);
    // Flat, with pointed corners.
    const auto tail = [](const vec3& p) {
        constexpr float round = 0.03f;
        // Three borders seen from above: the front, the sides that spread, and the notched back.
        // 1.27 and 1.12 are the lengths of the slopes, as in sqrt(1 + 0.78 * 0.78), and make these
        // true distances. The corners come to x 0.79 and z 0.46, within the box.
        const float aside = std::abs(p.z),
                    flat = std::max({0.25f - p.x, (aside - 0.06f - 0.78f * (p.x - 0.28f)) / 1.27f,
                                     (p.x - 0.56f - 0.50f * aside) / 1.12f});
        return rounded(vec2(flat + round, std::abs(p.y - 0.2f) - 0.05f + round), round);
    };
    const auto fin = [](const vec3& p, const vec2& from, const vec2& to, float wide) {
        return limb(p, {from.x, 0.2f, from.y}, {to.x, 0.2f, to.y}, wide, 0.012f);
    };
    const Form form = [=](const vec3& p) {
        Clay clay;
        clay.add(ball(p, {-0.08f, 0.2f, 0}, {0.44f, 0.2f, 0.30f}), blue, 0.01f);
        // Distance from the middle of a stripe; they repeat every 0.2 and are about 0.1 wide.
        // Adding 2 keeps `fmod` from getting negative numbers, for which it would give negative
        // rests. Stripes fade out before x -0.05, which leaves the face plain, and are painted
        // before tail and fins, which stay yellow.
        const float stripe = std::abs(std::fmod(p.x + 2.0f, 0.2f) - 0.1f);
        clay.paint(pale, glm::smoothstep(0.055f, 0.045f, stripe) * glm::smoothstep(-0.06f, -0.04f, p.x));
        clay.add(tail(p), yellow, 0.03f).add(fin(p, {-0.10f, 0.20f}, {0.20f, 0.47f}, 0.14f), yellow, 0.02f);
        return clay.add(fin(p, {-0.02f, -0.24f}, {0.12f, -0.42f}, 0.07f), yellow, 0.02f);
    };
    // Body and face get the same form, so that the face fits the surface that is moulded.
    return merged({mould(form, {-0.6f, -0.1f, -0.5f}, {0.85f, 0.5f, 0.58f}, 0.022f),
                   face(form, {-0.27f, 0.40f, 0.02f}, 0.34f, Mood::Happy)});
}

MeshFile plushBall() {
    const vec3 middle(0, 0.25f, 0), towardsCap = glm::normalize(vec3(-0.4f, 0.8f, -0.45f));
    // Two directions at right angles to the cap's and to each other, from which the angle around
    // the ball is measured. This works as long as the cap doesn't point along z.
    const vec3 east = glm::normalize(glm::cross(towardsCap, vec3(0, 0, 1))), north = glm::cross(east, towardsCap);
    return mould(
        [=](const vec3& p) {
            Clay clay;
            clay.add(ball(p, middle, vec3(0.3f)), hex(0xfff6e6), 0.01f);
            const vec3 out = glm::normalize(p - middle);
            const float turn = std::atan2(glm::dot(out, north), glm::dot(out, east));
            // Three waves in a full turn give three red and three pale segments of 60 degrees.
            clay.paint(hex(0xff8f86), glm::smoothstep(-0.06f, 0.06f, std::sin(turn * 3)));
            // The absolute value paints a cap at both poles, about 24 degrees wide from its
            // middle. It comes last to cover the points where the segments meet.
            return clay.paint(hex(0xffd06a), glm::smoothstep(0.9f, 0.925f, std::abs(glm::dot(out, towardsCap))));
        },
        {-0.45f, -0.15f, -0.45f}, {0.45f, 0.65f, 0.45f}, 0.02f);
}

MeshFile plushCarrot() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            // The middle rises from 0.1 to 0.18 as the carrot gets thicker, so that its underside
            // stays close to the ground: 0.045 at the tip and 0.005 at the thick end.
            clay.add(limb(p, {-0.52f, 0.1f, 0}, {0.22f, 0.18f, 0}, 0.055f, 0.175f), hex(0xffab66), 0.01f);
            // Just the crests of the sine are dark: thin lines about 0.24 apart, slanted a little
            // by z.
            clay.paint(hex(0xf28f45), glm::smoothstep(0.92f, 0.98f, std::sin(p.x * 26 + p.z * 3)));
            // Three leaves that fan out from close together; the comparison counts as 1 for the
            // middle one, which ends 0.08 higher.
            for (const float side : {-0.16f, 0.f, 0.16f})
                clay.add(limb(p, {0.34f, 0.18f, side * 0.3f}, {0.66f, 0.2f + 0.08f * (side == 0), side}, 0.06f, 0.075f),
                         hex(0x8fd08a), 0.03f);
            return clay;
        },
        {-0.7f, -0.1f, -0.35f}, {0.85f, 0.5f, 0.35f}, 0.025f);
}

MeshFile plushAcorn() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(ball(p, {-0.08f, 0.2f, 0}, {0.32f, 0.2f, 0.22f}), hex(0xf0c48a), 0.01f);
            // The cup is wider than the nut, 0.26 against 0.22, so its rim stands out.
            clay.add(ball(p, {0.16f, 0.2f, 0}, {0.19f, 0.24f, 0.26f}), hex(0xb98a63), 0.02f);
            return clay.add(limb(p, {0.32f, 0.2f, 0}, {0.45f, 0.24f, 0}, 0.05f, 0.045f), hex(0xb98a63), 0.03f);
        },
        {-0.5f, -0.1f, -0.35f}, {0.6f, 0.55f, 0.35f}, 0.025f);
}

MeshFile plushLeaf() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            // Two flat layers that overlap between 0.10 and 0.15, and so hold together.
            for (const float height : {0.08f, 0.17f}) {
                // Nine lobes around the edge. The number has to be whole, or the edge would jump
                // where the angle goes from pi to -pi.
                const float wave = 0.03f * std::sin(std::atan2(p.z, p.x) * 9);
                clay.add(ball(p, {0.05f, height, 0}, {0.48f + wave, 0.07f, 0.34f + wave}), hex(0x9fd98f), 0.02f);
            }
            // The vein winds along x. Height plays no part in it, so it shows above and below.
            return clay.paint(hex(0xd8f2c4), glm::smoothstep(0.035f, 0.02f, std::abs(p.z - 0.03f * std::sin(p.x * 9))));
        },
        {-0.65f, -0.1f, -0.5f}, {0.75f, 0.4f, 0.5f}, 0.025f);
}

}  // namespace

const MeshMakers& roomMeshes() {
    // Made at the first call and kept until the program ends, so the reference may be held. It
    // stores the makers themselves; a mesh is made when its maker is called.
    static const MeshMakers meshes{
        {"surgery_trolley", instrumentTrolley},
        {"surgery_monitor", sleepMonitor},
        {"surgery_lamp", operatingLamp},
        {"surgery_bedding", bedding},
        {"surgery_bed", operatingTable},
        {"surgery_floor", roomFloor},
        {"surgery_rug", rug},
        {"plush_fish", plushFish},
        {"plush_ball", plushBall},
        {"plush_carrot", plushCarrot},
        {"plush_acorn", plushAcorn},
        {"plush_leaf", plushLeaf},
    };
    return meshes;
}

}  // namespace tools

/*
 * Builds the meshes of a set of rescue tools out of a few kinds of parts: bodies turned around the
 * x axis, tubes along lines, moulded clay and bent nets. The larger makers gather their parts in a
 * list and merge them; mask and syringe then layer a clear part after the solid one, which fixes
 * the order of their submeshes. Fronts look towards -z, so faces and marks are laid on that side.
 * rescueThings ties names to the makers, not to finished meshes.
 */
#include "engine/render/smooth_normals.h"
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"

#include <glm/gtc/constants.hpp>

#include <cmath>

namespace tools {
namespace {

using engine::MeshFile;
using glm::vec2, glm::vec3;

const vec3 white(1), blue = hex(0x6fa8ee), dark = hex(0x4a2f3c);

/// A body turned around the x axis; its outline lists places along the axis and how thick it is there.
MeshFile turned(const std::vector<vec2>& outline, const vec3& color) {
    // A thickness of 0 draws a ring together into a point, which closes that end; an outline that
    // starts or stops at another thickness leaves the end open.
    return ringNet(static_cast<int>(outline.size()), 28, [&](int ring, float angle) {
        const vec2& at = outline[static_cast<std::size_t>(ring)];
        return NetPoint{{at.x, at.y * std::cos(angle), at.y * std::sin(angle)}, color};
    });
}

/// A disc or a stopper with soft edges, between two places on the x axis.
MeshFile disc(float from, float to, float radius, const vec3& color) {
    // Half the length is the limit, so that the two rounded rims can't overlap in a thin disc. The
    // places at 0.3 of the edge lie close to a quarter circle, whose middle would be at 0.293. The
    // radius has to be larger than the edge.
    const float edge = std::min(0.03f, (to - from) / 2);
    return turned({{from, 0},
                   {from, radius - edge},
                   {from + edge * 0.3f, radius - edge * 0.3f},
                   {from + edge, radius},
                   {to - edge, radius},
                   {to - edge * 0.3f, radius - edge * 0.3f},
                   {to, radius - edge},
                   {to, 0}},
                  color);
}

MeshFile ring(const std::function<vec3(float angle)>& place, float radius, const vec3& color) {
    constexpr int steps = 64;
    std::vector<vec3> places;
    // The last place comes after a full turn and falls on the first again, which closes the loop.
    for (int i = 0; i <= steps; ++i) places.push_back(place(glm::two_pi<float>() * static_cast<float>(i) / steps));
    return tube(places, radius, color);
}

/// Submesh 0 is solid, 1 the clear cup.
MeshFile mask() {
    const MeshFile rim = ring(
        [](float angle) {
            // The square bends both sides back by 0.12 and leaves top and bottom at z = 0, like a
            // saddle.
            const float side = std::cos(angle);
            return vec3(0.40f * side, 0.325f * std::sin(angle), 0.12f * side * side);
        },
        0.058f, hex(0x9cc8ff));
    const auto solid = [](const vec3& p) {
        Clay clay;
        clay.add(limb(p, {0, -0.27f, -0.20f}, {0, -0.36f, -0.34f}, 0.115f, 0.10f), blue, 0.01f);
        return clay.add(ball(p, {0, -0.42f, -0.34f}, vec3(0.122f)), white, 0.01f);
    };
    std::vector<MeshFile> parts{rim, mould(solid, {-0.2f, -0.6f, -0.55f}, {0.2f, -0.1f, 0}, 0.02f, 0.3f)};
    for (const float side : {-1.f, 1.f})
        parts.push_back(tube(Line::curve({side * 0.41f, 0.02f, 0.12f}, {side * 0.60f, 0.05f, 0.10f},
                                         {side * 0.86f, 0.10f, 0.22f}, {side * 1.02f, 0.14f, 0.75f}),
                             0.048f, hex(0xff9fb5)));
    const vec3 half(0.385f, 0.31f, 0.40f);
    // Takes two angles, like longitude and latitude, to a place on an ellipsoid; 0, 0 is its
    // foremost point, at z = -0.40.
    const auto onCup = [&](float right, float up) {
        return half * vec3(std::sin(right) * std::cos(up), std::sin(up), -std::cos(right) * std::cos(up));
    };
    std::vector<vec3> gleam;
    for (int i = 0; i <= 8; ++i)
        gleam.push_back(onCup(-0.95f + 0.05f * static_cast<float>(i), 0.05f + 0.075f * static_cast<float>(i)) * 1.01f);
    parts.push_back(tube(gleam, 0.014f, white));

    // The flat sheet serves as a grid of angles: its x and z become the arguments of onCup. It
    // ends at 1.57, just short of a quarter turn, so the rows at the poles don't quite shrink to a
    // point.
    MeshFile cup = sheet({-1.57f, -1.57f}, {1.57f, 1.57f}, 24, [](const vec2&) { return 0.f; }, white);
    auto& shape = cup.shapes[0];
    for (vec3& place : shape.vertices) place = onCup(place.x, place.z);
    // The normals of the flat sheet no longer fit once its vertices have moved.
    shape.normals = engine::smoothNormals(shape.vertices, cup.submeshes);
    return layered({merged(parts), cup});
}

/// From the bag, at its origin, to the mask.
MeshFile hose() {
    const Line way(Line::curve({0, 0, 0}, {-0.50f, -0.06f, -0.05f}, {-1.10f, 0.08f, -0.02f}, {-1.10f, 0.43f, 0.29f}));
    std::vector<MeshFile> parts{tube(way.places(), 0.066f, hex(0x9cc6f5))};
    constexpr int rings = 27;
    for (int i = 0; i < rings; ++i) {
        // The half step centres each rib in its share of the way: the first of 27 sits at 0.0185
        // and the last at 0.9815, clear of both ends.
        const float part = (static_cast<float>(i) + 0.5f) / rings;
        parts.push_back(tube({way.at(part - 0.003f), way.at(part + 0.003f)}, 0.088f, hex(0xd6e8ff)));
    }
    return merged(parts);
}

MeshFile bag() {
    const Form body = [](const vec3& p) {
        Clay clay;
        return clay.add(ball(p, vec3(0), {0.66f, 0.40f, 0.40f}), blue, 0.01f);
    };
    // Both end pieces are open towards the bag, and the body hides that: at x = -0.56 its radius
    // is 0.21 against their 0.165, at 0.57 it is 0.20 against 0.135.
    std::vector<MeshFile> parts{
        mould(body, vec3(-0.8f, -0.5f, -0.5f), vec3(0.8f, 0.5f, 0.5f), 0.045f, 0.2f),
        turned({{-0.94f, 0}, {-0.93f, 0.07f}, {-0.89f, 0.115f}, {-0.82f, 0.13f}, {-0.56f, 0.165f}}, white),
        turned({{0.57f, 0.135f}, {0.74f, 0.105f}, {0.79f, 0.085f}, {0.82f, 0.045f}, {0.825f, 0}}, white)};
    // Found by going from in front onto the body, so eyes and mouth follow when its shape changes.
    const auto onSkin = [&](float x, float y) { return drop(body, {x, y, -1}, {0, 0, 1}); };
    for (const float side : {-1.f, 1.f}) {
        // The bands don't follow the body by themselves: 0.327 is its radius at x = 0.38, from
        // 0.40 * sqrt(1 - (0.38 / 0.66)²), and has to be worked out anew when one of these
        // changes.
        parts.push_back(
            ring([&](float angle) { return vec3(0.38f * side, 0.327f * std::cos(angle), 0.327f * std::sin(angle)); },
                 0.035f, hex(0xd4e9ff)));
        parts.push_back(tube({onSkin(0.13f * side, 0.045f), onSkin(0.13f * side, 0.095f)}, 0.03f, dark));
    }
    std::vector<vec3> smile;
    for (int i = 0; i <= 8; ++i) {
        // With t from -1 to 1 the mouth is a parabola: its corners are at y = -0.06, its lowest
        // point at -0.095.
        const float t = static_cast<float>(i) / 4 - 1;
        smile.push_back(onSkin(0.075f * t, -0.06f - 0.035f * (1 - t * t)));
    }
    parts.push_back(tube(smile, 0.011f, dark));
    return merged(parts);
}

MeshFile waterDrop() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(ball(p, vec3(0), {0.062f, 0.07f, 0.055f}), hex(0x58c6ee), 0.01f);
            return clay.add(limb(p, {0, 0.03f, 0}, {0, 0.11f, 0}, 0.04f, 0.006f), hex(0x58c6ee), 0.03f);
        },
        vec3(-0.1f, -0.1f, -0.1f), vec3(0.1f, 0.15f, 0.1f), 0.012f, 0.1f);
}

/// A strip of plaster, bent over what it holds; its soft middle is lighter.
MeshFile strip() {
    return mould(
        [](const vec3& p) {
            // Taking the bend out of the space lets a flat slab describe the strip; in the result
            // its ends lie 0.9 * 0.18² = 0.029 further back than its middle.
            const vec3 flat(p.x, p.y, p.z - 0.9f * p.x * p.x);
            Clay clay;
            clay.add(slab(flat, vec3(0), {0.18f, 0.08f, 0.022f}, 0.02f), hex(0xf7b98c), 0.005f);
            // With its edges swapped, smoothstep falls: full colour up to 0.065 from the middle,
            // none from 0.075 on.
            return clay.paint(hex(0xffe6cf), glm::smoothstep(0.075f, 0.065f, std::abs(p.x)));
        },
        {-0.32f, -0.15f, -0.1f}, {0.32f, 0.15f, 0.15f}, 0.014f, 0.1f);
}

/// With its tip at the origin and its end at the right. Submesh 0 is solid, 1 the clear barrel.
MeshFile syringe() {
    std::vector<MeshFile> parts{turned(
        {{0, 0}, {0.004f, 0.02f}, {0.03f, 0.028f}, {0.24f, 0.06f}, {0.25f, 0.12f}, {0.31f, 0.20f}, {0.32f, 0}}, white)};
    const auto flange = [](const vec3& p) {
        Clay clay;
        return clay.add(slab(p, {1.40f, 0, 0}, {0.075f, 0.36f, 0.16f}, 0.06f), white, 0.01f);
    };
    parts.push_back(mould(flange, {1.25f, -0.45f, -0.25f}, {1.55f, 0.45f, 0.25f}, 0.03f, 0.1f));
    for (int i = 0; i < 5; ++i) {
        const float x = 0.52f + 0.17f * static_cast<float>(i);
        std::vector<vec3> mark;
        // The angles count upwards from the front, and 0.228 keeps the marks just outside the
        // barrel's 0.225.
        for (const float angle : {0.5f, 0.7f, 0.9f, 1.1f})
            mark.emplace_back(x, 0.228f * std::sin(angle), -0.228f * std::cos(angle));
        parts.push_back(tube(mark, 0.011f, hex(0x6f86b5)));
    }
    // The barrel has no caps of its own: the tip closes it in front, and its other end at 1.36
    // lies within the flange, which begins at 1.325.
    const MeshFile barrel = turned({{0.30f, 0.19f}, {0.33f, 0.225f}, {1.36f, 0.225f}}, white);
    return layered({merged(parts), barrel});
}

/// Its stopper is at the origin.
MeshFile plunger() {
    // The rod reaches 0.02 into the stopper and 0.04 into the knob, so that no gap opens between
    // them.
    return merged({disc(0, 0.10f, 0.19f, hex(0x7f68d6)), disc(0.08f, 1.04f, 0.062f, white),
                   disc(1.0f, 1.09f, 0.27f, hex(0xffc53d))});
}

// What is drawn on toys, whose own colours would run into each other

/// Eyes and a smile, on a surface that knows its places from between the eyes.
MeshFile drawnFace(const std::function<vec3(const vec2&)>& on, const vec3& color) {
    std::vector<MeshFile> parts;
    for (const float side : {-0.058f, 0.058f})
        parts.push_back(tube({on({side, -0.007f}), on({side, 0.007f})}, 0.017f, color));
    std::vector<vec3> smile;
    for (int i = 0; i <= 8; ++i) {
        const float t = static_cast<float>(i) / 4 - 1;
        smile.push_back(on({0.03f * t, -0.042f - 0.015f * (1 - t * t)}));
    }
    parts.push_back(tube(smile, 0.007f, color));
    return merged(parts);
}

/// Around the middle of the label, and the axis of the bottle.
MeshFile faceOfBottle() {
    const auto onLabel = [](const vec2& at, float above = 0) {
        // x is a length along the arc, so drawings keep their width on the curve: 0.112 turns by
        // 0.112 / 0.174 = 0.64 radians. drawnFace passes one argument, which leaves `above` at 0.
        const float turn = at.x / 0.174f, away = 0.174f + above;
        return vec3(away * std::sin(turn), 0.45f + at.y, -away * std::cos(turn));
    };
    std::vector<MeshFile> parts{drawnFace(onLabel, dark)};
    for (const float side : {-0.112f, 0.112f})
        parts.push_back(ringNet(3, 28, [&](int ring, float angle) {
            const vec2 out =
                vec2(0.027f, 0.017f) * vec2(std::cos(angle), std::sin(angle)) * static_cast<float>(ring) / 2.f;
            return NetPoint{onLabel(vec2(side, -0.042f) + out, 0.003f), hex(0xffb3c0)};
        }));
    return merged(parts);
}

/// Its face on the screen, and its buttons.
MeshFile frontOfDefibrillator() {
    std::vector<MeshFile> parts{drawnFace(
        [](const vec2& at) { return vec3(-0.08f + 1.2f * at.x, 0.32f + 1.2f * at.y, -0.14f); }, hex(0x9af0c0))};
    const auto button = [&](const vec2& at, float radius, const vec3& color) {
        parts.push_back(ringNet(7, 28, [&](int ring, float angle) {
            // A quarter turn over seven rings makes a dome, with its centre at z = -0.138 and its
            // rim at -0.118. It is 0.02 high whatever the radius.
            const float down = glm::half_pi<float>() * static_cast<float>(ring) / 6, out = radius * std::sin(down);
            return NetPoint{
                {at.x + out * std::cos(angle), at.y + out * std::sin(angle), -0.118f - 0.02f * std::cos(down)}, color};
        }));
    };
    button({0.21f, 0.32f}, 0.036f, hex(0xff8fae));
    button({0.21f, 0.22f}, 0.028f, white);
    for (const float x : {-0.2f, -0.12f}) button({x, 0.13f}, 0.024f, white);
    return merged(parts);
}

}  // namespace

const MeshMakers& rescueThings() {
    // Made on the first call and kept, so the returned reference stays valid afterwards. The
    // water's radius of 0.185 has to stay below the barrel's 0.225.
    static const MeshMakers all{
        {"rescue_mask", mask},
        {"rescue_hose", hose},
        {"rescue_bag", bag},
        {"rescue_drop", waterDrop},
        {"rescue_syringe", syringe},
        {"rescue_water", [] { return disc(0, 0.87f, 0.185f, hex(0x6fd9bd)); }},
        {"rescue_plunger", plunger},
        {"rescue_strip", strip},
        {"rescue_bottle_face", {faceOfBottle, 0.0003f}},
        {"rescue_defibrillator_front", {frontOfDefibrillator, 0.0003f}},
    };
    return all;
}

}  // namespace tools

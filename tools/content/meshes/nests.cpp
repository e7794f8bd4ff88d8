/*
 * Builds a branch that carries leaves, a nest and a sparrow, and the sparrow alone at the same
 * size. Wood, bowl and bird are moulded from distance forms, while leaves, straws and small
 * features are nets, tubes and discs laid over them. The parts share the branch's coordinates
 * until they are merged and marked; only then is the whole moved so that the point for the forceps
 * lies at the origin. Nothing here is truly random, so each build gives the same mesh.
 */
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"
#include "meshes/place_things.h"

#include <glm/gtc/constants.hpp>

#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

// Around the hole that the branch has made

/// Where forceps take the branch, near the end that comes out first, and where the nest hangs on it.
constexpr vec3 handle(-0.10f, 0.50f, 0.44f), nestPlace(1.38f, 0.60f, -0.30f);
constexpr float nestSize = 1.12f;

// Scatters its input over 0 to 1 by keeping only the fraction of a large sine. The same pair gives
// the same number, and another salt gives one straw a further, unrelated value.
float chance(float of, float salt) { return glm::fract(std::sin(of * 12.99f + salt * 78.23f) * 4375.85f); }

/// A line that gets thinner, with bark.
Clay wood(const vec3& p, const Line& line, float radius, float endRadius) {
    float along = 0;
    // The angle around the x axis jumps by a full turn somewhere; times the whole number 5 that is
    // five full waves, so the bark shows no seam there.
    const float away = line.distance(p, along), bark = std::sin(26 * along + 5 * std::atan2(p.z, p.y) + 3 * p.x);
    Clay clay;
    // Bark and taper make the distance change faster than a true one would. The factor tempers
    // that and leaves the surface in place, as zero stays zero.
    clay.add(0.85f * (away - glm::mix(radius, endRadius, along) - 0.010f * bark), hex(0x9a6f4c), 0.01f);
    return clay.paint(hex(0xc99a6c), 0.45f * glm::smoothstep(0.1f, 0.9f, bark));
}

MeshFile branch() {
    const Line stem(Line::curve({0, -0.30f, 0}, {0.15f, 0.52f, 0}, {1.0f, 0.52f, -0.55f}, {2.28f, 0.70f, -0.10f})),
        fork(Line::curve({0.06f, 0.10f, 0.03f}, {0.02f, 0.30f, 0.20f}, {-0.22f, 0.42f, 0.34f}, {-0.20f, 0.62f, 0.60f})),
        twig(Line::curve({1.75f, 0.56f, -0.28f}, {1.9f, 0.58f, -0.4f}, {2.0f, 0.58f, -0.52f}, {2.05f, 0.60f, -0.68f}));
    return mould(
        [=](const vec3& p) {
            Clay clay = wood(p, stem, 0.135f, 0.085f);
            const Clay second = wood(p, fork, 0.085f, 0.05f), third = wood(p, twig, 0.06f, 0.045f);
            clay.add(second.distance, second.color, 0.04f);
            return clay.add(third.distance, third.color, 0.04f);
        },
        {-0.45f, -0.5f, -0.85f}, {2.5f, 0.95f, 0.8f}, 0.034f, 0.3f);
}

/// Bent along its vein, and lighter on one half.
MeshFile leaf(const vec3& from, float degrees, float length) {
    const float turn = glm::radians(degrees);
    const vec2 ahead(std::cos(turn), std::sin(turn)), left(-ahead.y, ahead.x);
    return gridNet(14, 8, [&](int column, int row) {
        // Row 4 is the vein, at side = 0. The inner power moves the widest point towards the
        // stalk, to about t = 0.42, and 0.999 keeps the sine above zero at the tip, where a
        // negative one would have no such power. At the rim odd columns are 1.10 times as wide and
        // even ones 0.90, which makes the teeth.
        const float t = static_cast<float>(column) / 14, side = static_cast<float>(row) / 4 - 1,
                    wide = 0.30f * std::pow(std::sin(glm::pi<float>() * std::pow(t, 0.8f) * 0.999f), 0.8f) *
                           (1 + 0.10f * std::abs(side) * (column % 2 ? 1.f : -1.f));
        const vec2 at = length * (ahead * t + left * side * wide);
        const vec3 green = side < 0 ? hex(0x5fb35c) : hex(0x82cf72);
        return NetPoint{from + vec3(at.x, length * (0.10f * std::sin(3 * t) + 0.10f * std::abs(side)), at.y),
                        row == 4 ? hex(0x4f9e52) : green};
    });
}

// Three leaves fan out from one point, each a little lower than the one before, so that they don't
// lie in one plane where they overlap.
MeshFile leaves(const vec3& at, float degrees) {
    return merged({leaf(at, degrees, 0.46f), leaf(at - vec3(0, 0.02f, 0), degrees + 78, 0.40f),
                   leaf(at - vec3(0, 0.03f, 0), degrees - 74, 0.38f)});
}

MeshFile nest() {
    std::vector<MeshFile> parts{mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(ball(p, vec3(0), {0.60f, 0.34f, 0.54f}), hex(0xc58f4a), 0.01f);
            return clay.carve(ball(p, {0, 0.28f, 0}, {0.47f, 0.36f, 0.42f}), hex(0x8f6238), 0.03f);
        },
        vec3(-0.7f), vec3(0.7f), 0.04f, 0.3f)};
    const vec3 yellows[] = {hex(0xffdf8e), hex(0xf2c566), hex(0xe0a94e), hex(0xfff0b8)};
    for (int i = 0; i < 76; ++i) {
        const auto salt = static_cast<float>(i);
        // On the bowl, from below its middle to its rim.
        const float start = glm::two_pi<float>() * chance(salt, 1), up = -0.75f + 1.35f * chance(salt, 2),
                    radius = 0.61f * std::cos(up) + 0.02f * chance(salt, 3), height = 0.36f * std::sin(up),
                    lean = 0.10f * (chance(salt, 4) - 0.5f);
        std::vector<vec3> straw;
        for (int j = 0; j <= 8; ++j) {
            // Each straw spans 2.1 radians, about 120 degrees, around its start. It follows an
            // oval just outside the bowl: up = 0 gives a radius of at least 0.61 at height 0, up =
            // 0.6 about 0.50 at height 0.20. The 0.9 in z matches the bowl's 0.54 to 0.60.
            const float t = static_cast<float>(j) / 8 - 0.5f, angle = start + t * 2.1f;
            straw.push_back({radius * std::cos(angle), height + lean * t, 0.9f * radius * std::sin(angle)});
        }
        parts.push_back(tube(straw, 0.025f, yellows[i % 4], 0.016f));
    }
    return merged(parts);
}

/// It fell, too, and has been looked after first.
MeshFile sparrow() {
    const vec3 brown = hex(0xa8714a), white = hex(0xfff0d8), ink = hex(0x4a3348);
    const Form form = [=](const vec3& p) {
        // Mirrored in x, so that one ball makes both wings.
        const vec3 m(std::abs(p.x), p.y, p.z);
        Clay clay;
        clay.add(ball(p, vec3(0), vec3(0.36f)), brown, 0.01f);
        clay.add(ball(p, {0, 0.06f, 0.24f}, {0.27f, 0.26f, 0.22f}), brown, 0.10f);
        clay.add(ball(m, {0.36f, 0, -0.02f}, {0.10f, 0.16f, 0.20f}), hex(0x8a5636), 0.02f);
        return clay;
    };
    std::vector<MeshFile> parts{mould(form, vec3(-0.6f), vec3(0.6f), 0.03f, 0.3f)};
    // Spots overlap, so the last number sets their order: white lowest, then cheeks and eyes, and
    // the glints at 0.037 on top of the eyes.
    const auto spot = [&](float x, float z, const vec2& half, const vec3& color, float above) {
        parts.push_back(disc(form, {x, 0.34f, z}, half, color, above));
    };
    spot(0, -0.165f, {0.22f, 0.165f}, white, 0.014f);
    for (const float side : {-1.f, 1.f}) {
        spot(0.12f * side, 0, {0.18f, 0.165f}, white, 0.020f);
        spot(0.215f * side, -0.055f, {0.052f, 0.034f}, hex(0xffa3a1), 0.030f);
        spot(0.135f * side, 0.045f, {0.062f, 0.072f}, ink, 0.030f);
        spot(0.115f * side, 0.070f, vec2(0.020f), vec3(1), 0.037f);
    }
    const vec3 sight = glm::normalize(vec3(0, -1, 0.35f));
    // Starts well outside the bird and follows the slanted line of sight to its skin, so a feature
    // appears at x and z as they are seen at height 0.34, not straight below them.
    const auto onIt = [&](float x, float z) { return drop(form, vec3(x, 0.34f, z) - 0.8f * sight, sight); };
    const vec3 beak = onIt(0, 0.045f) - 0.02f * sight;
    parts.push_back(tube({beak, beak - 0.05f * sight}, 0.046f, hex(0xffb13d), 0.012f));
    for (const float lean : {-0.06f, 0.f, 0.06f})
        parts.push_back(tube({{0, 0.10f, 0.44f}, {lean, 0.12f, 0.55f}}, 0.026f, brown, 0.008f));
    std::vector<vec3> plaster;
    for (int i = 0; i <= 6; ++i) {
        const float t = static_cast<float>(i) / 6;
        plaster.push_back(onIt(0.02f + 0.20f * t, 0.29f - 0.11f * t));
    }
    parts.push_back(tube(plaster, 0.042f, hex(0xffd06a)));
    // Slightly thicker than the strip it lies on, 0.045 against 0.042, or it would be hidden
    // inside.
    parts.push_back(tube({plaster[2], plaster[3], plaster[4]}, 0.045f, hex(0xfff4df)));
    return merged(parts);
}

/// Red and green mark the end inside and the one that comes out first.
MeshFile branchWithNest() {
    // At this size the sparrow reaches 0.40 below its middle, so raised by 0.26 it ends at -0.14.
    // The hollow's floor is at about -0.09, and the bird sits in it without a gap.
    MeshFile mesh = merged({branch(), leaves({-0.20f, 0.62f, 0.60f}, 96), leaves({2.05f, 0.62f, -0.68f}, -70),
                            leaf({2.2f, 0.74f, -0.12f}, 40, 0.42f),
                            // These lie over the tear.
                            leaf({0.02f, 0.10f, 0.02f}, 148, 0.44f), leaf({0.02f, 0.08f, -0.02f}, 205, 0.50f),
                            placed(nest(), nestPlace, vec3(0), vec3(nestSize)),
                            placed(sparrow(), nestPlace + vec3(0, 0.26f, 0.04f), vec3(0), vec3(nestSize))});
    // From where one takes it, the finger hasn't far to the screen's edge.
    mark(mesh, {-0.08f, 0.02f, 0.25f}, {1, 0, 0, 1});
    mark(mesh, {-0.20f, 0.66f, 0.62f}, {0, 1, 0, 1});
    // The shift comes last, as the marks are given in the branch's own coordinates.
    return inField(placed(std::move(mesh), -handle));
}

}  // namespace

const MeshMakers& nestMeshes() {
    static const MeshMakers meshes{
        {"stuck_branch", {branchWithNest, 0.0016f}},
        {"sparrow", {[] { return inField(placed(sparrow(), vec3(0), vec3(0), vec3(nestSize))); }, 0.0016f}},
    };
    return meshes;
}

}  // namespace tools

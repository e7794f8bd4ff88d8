/*
 * Makes the meshes of what is pulled out of wounds or put into them: glass, a splinter, a hook,
 * broken bones with plate and screws, a stitch and the dish. Most are forms, functions that give
 * the clay at a place, which `mould` turns into a mesh within a box. Things that stick also go
 * through `stuck`, which marks their ends, adds a face and centres them. `woundThings` lists the
 * makers by name; a mesh is only built when its maker is called.
 */
#include "meshes/wound_things.h"

#include "meshes/faces.h"
#include "meshes/instruments.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

const vec4 red(1, 0, 0, 1), green(0, 1, 0, 1);
const vec3 broken = hex(0xffc58f);

/// Marks the vertex next to a place.
void mark(MeshFile& mesh, const vec3& place, const vec4& color) {
    // The first mark makes the channel, with one value for each vertex. The place need not lie on
    // the surface, as the nearest vertex takes the colour; if two marks share that vertex, the
    // later one stays.
    if (mesh.channels.empty()) mesh.channels = {{"marks", std::vector<vec4>(mesh.shapes[0].vertices.size())}};
    const auto& vertices = mesh.shapes[0].vertices;
    const auto nearest =
        std::ranges::min_element(vertices, {}, [&](const vec3& vertex) { return glm::distance(vertex, place); });
    mesh.channels[0].values[nearest - vertices.begin()] = color;
}

// Things that stick in a wound. They lie along z, and their sharp end is at the origin.

struct Stuck {
    Form form;
    // The box in which the form is moulded, in the same coordinates as the face: before the thing
    // is moved to its middle.
    vec3 low, high;
    float cell;
    /// Where it comes out first.
    float length;
    vec3 face;
    float faceSize;
    Mood mood = Mood::Cross;
};

/// Around its middle. Submesh 0 is the thing, 1 its face. Red and green mark the end inside and the one that comes out
/// first.
MeshFile stuck(const Stuck& thing, float from = 0) {
    // Marks and face are set while the sharp end is still at the origin, and the move comes last.
    // Whole glass goes from 0 to 0.8, so it ends up between -0.4 and 0.4.
    const float middle = (from + thing.length) / 2;
    MeshFile body = mould(thing.form, thing.low, thing.high, thing.cell, 0.1f);
    mark(body, {0, 0, from}, red);
    mark(body, {0, 0, thing.length}, green);
    return inField(placed(layered({body, face(thing.form, thing.face, thing.faceSize, thing.mood)}), {0, 0, -middle}));
}

/// Toy glass, flat with round corners.
Clay shard(const vec3& p) {
    const vec2 q(p.x, p.z);
    // Four straight edges: two meet in the sharp end at the origin, two close the top. At z = 0.5
    // the sides are at x = 0.17 and -0.22, before the rounding.
    const float flat = std::max({glm::dot(q, glm::normalize(vec2(1, -0.34f))),
                                 glm::dot(q, glm::normalize(vec2(-1, -0.44f))),
                                 glm::dot(q, glm::normalize(vec2(0.35f, 1))) - 0.72f,
                                 glm::dot(q, glm::normalize(vec2(-0.75f, 1))) - 0.68f}),
                thick = std::abs(p.y) - 0.05f;
    // Shrinks the shape by 0.035 and grows it by 0.055, which rounds the corners and leaves the
    // faces 0.02 further out: the glass is 0.07 thick to each side of y = 0.
    const float away = glm::length(glm::max(vec2(flat, thick) + 0.035f, vec2(0))) +
                       std::min(std::max(flat, thick) + 0.035f, 0.f) - 0.055f;
    return Clay().add(away * 0.9f, glm::mix(hex(0x4fc3ea), hex(0xb4efff), glm::clamp(p.z / 0.8f, 0.f, 1.f)), 0.01f);
}

const vec3 shardLow(-0.45f, -0.15f, -0.1f), shardHigh(0.45f, 0.15f, 1.0f);
constexpr float shardLength = 0.8f;

MeshFile glass() { return stuck({shard, shardLow, shardHigh, 0.016f, shardLength, {0, 0, 0.52f}, 0.34f}); }

/// One of the three pieces that it breaks into; each is as large as it looks.
MeshFile glassPiece(int piece) {
    // The outer cuts lie beyond the glass, so that its own ends stay whole; `ends` has the real
    // ends, for the marks and the middle. `piece` goes from 0 to 2.
    constexpr float cuts[] = {-1, 0.34f, 0.58f, 2}, ends[] = {0, 0.34f, 0.58f, shardLength};
    const Form form = [=](const vec3& p) {
        // From -0.025 to 0.025, and the same for both sides of a cut, so that neighbours fit with
        // 0.024 between them.
        const float zigzag = 0.10f * std::abs(glm::fract(p.x * 3.3f + 0.3f) - 0.5f) - 0.025f, gap = 0.012f;
        Clay clay = shard(p);
        clay.distance =
            std::max({clay.distance, cuts[piece] + zigzag + gap - p.z, p.z - cuts[piece + 1] - zigzag + gap});
        return clay;
    };
    // The lowest piece is pointed, so its face moves further up, to 0.24, where there is more
    // room.
    const vec3 middle(0, 0, (ends[piece] + ends[piece + 1]) / 2 + (piece == 0 ? 0.07f : 0.02f));
    return stuck({form, shardLow, shardHigh, 0.014f, ends[piece + 1], middle, 0.22f, Mood::Dizzy}, ends[piece]);
}

MeshFile splinter() {
    const Form form = [](const vec3& p) {
        // Stretching y before measuring makes the wood flatter: 0.8 times as thick as it is wide.
        const vec3 flat(p.x, p.y * 1.25f, p.z);
        Clay clay;
        clay.add(limb(flat, {0, 0, 0.03f}, {0, 0, 0.86f}, 0.025f, 0.155f), hex(0xd9a878), 0.01f);
        clay.add(limb(flat, {0.07f, 0, 0.35f}, {0.2f, 0, 0.62f}, 0.03f, 0.05f), hex(0xc8925f), 0.03f);
        // Grain: thin lines along z, which sway a little as the inner sine shifts them.
        clay.paint(hex(0xb98352), 0.7f * glm::smoothstep(0.75f, 0.95f, std::sin(p.x * 60 + 3 * std::sin(p.z * 7))));
        // The broken end is light.
        return clay.paint(hex(0xf6dcb0), glm::smoothstep(0.90f, 0.95f, p.z + 0.03f * std::sin(p.x * 40)));
    };
    return stuck({form, {-0.3f, -0.25f, -0.05f}, {0.35f, 0.25f, 1.1f}, 0.016f, 0.99f, {0, 0, 0.66f}, 0.32f});
}

MeshFile fishHook() {
    // The wire comes down the shank, goes through a half circle around x = 0.15, z = 0.2, and up
    // to the point. Its lowest place is 0.05, less the wire's 0.045, so the hook begins close to z
    // = 0.
    std::vector<vec3> bow{{0, 0, 0.95f}, {0, 0, 0.3f}};
    for (int i = 0; i <= 10; ++i) {
        const float angle = glm::pi<float>() * static_cast<float>(i) / 10;
        bow.push_back({0.15f - 0.15f * std::cos(angle), 0, 0.2f - 0.15f * std::sin(angle)});
    }
    bow.push_back({0.3f, 0, 0.36f});
    const Line line(std::move(bow));
    const Form form = [=](const vec3& p) {
        float along = 0;
        Clay clay;
        clay.add(line.distance(p, along) - 0.045f, hex(0xc3d2ea), 0.01f);
        clay.add(limb(p, {0.3f, 0, 0.42f}, {0.22f, 0, 0.30f}, 0.02f, 0.035f), hex(0xc3d2ea), 0.03f);
        // The ring for the line: a circle of radius 0.085 around z = 1, with its hole along y.
        clay.add(glm::length(vec2(glm::length(vec2(p.x, p.z - 1.0f)) - 0.085f, p.y)) - 0.035f, hex(0xc3d2ea), 0.02f);
        clay.add(ball(p, {0, 0, 0.68f}, {0.20f, 0.17f, 0.19f}), hex(0xffd76a), 0.01f);
        // A band around the bead that carries the face. It paints all that lies at this height,
        // but the hook's point ends below it.
        return clay.paint(hex(0x7fd3c4), glm::smoothstep(0.02f, 0.f, std::abs(p.z - 0.56f) - 0.035f));
    };
    return stuck({form, {-0.3f, -0.25f, -0.05f}, {0.45f, 0.25f, 1.2f}, 0.016f, 1.1f, {0, 0, 0.70f}, 0.30f});
}

// Bones

/// Around the origin, along x, with a blush where its face belongs.
Clay wholeBone(const vec3& p) {
    Clay clay;
    // Folded in x and z, so that one ball makes the knobs at both ends, two at each.
    const vec3 m(std::abs(p.x), p.y, std::abs(p.z));
    clay.add(limb(p, {-1.2f, 0, 0}, {1.2f, 0, 0}, 0.235f, 0.235f), hex(0xffefd2), 0.01f);
    clay.add(ball(m, {1.32f, 0, 0.19f}, {0.28f, 0.26f, 0.25f}), hex(0xffefd2), 0.10f);
    blush(clay, p, {-0.86f, 0, 0.02f}, 0.44f);
    return clay;
}

/// One of several pieces that fit each other, around its own middle. Submesh 0 is bone, 1 marrow and, where it has
/// one, 2 its face.
MeshFile bonePiece(int piece, int count) {
    // `outside` is far beyond the bone, so that a cut there takes nothing away.
    constexpr float first = -0.42f, end = 0.95f, outside = 9, length = 1.55f;
    const auto cutAt = [=](int cut) {
        if (cut == 0) return -outside;
        if (cut == count) return outside;
        // Two pieces part at 0.1, which also avoids a division by zero. Three part at -0.42 and
        // 0.95, four at 0.265 as well. The first cut leaves room for the face at -0.86.
        return count == 2 ? 0.1f : first + (end - first) * static_cast<float>(cut - 1) / static_cast<float>(count - 2);
    };
    const float low = cutAt(piece), high = cutAt(piece + 1);
    const auto zigzag = [](const vec3& p) {
        // From -0.075 to 0.075. It does not depend on x, so both sides of a break have the same
        // teeth.
        return 0.15f * std::abs(glm::fract(p.z * 1.6f + p.y * 0.6f + 0.25f) - 0.5f) * 2 - 0.075f;
    };
    const Form form = [=](const vec3& p) {
        Clay clay = wholeBone(p);
        clay.carve(p.x - low - zigzag(p) - 0.014f, broken, 0.05f);
        return clay.carve(high + zigzag(p) - 0.014f - p.x, broken, 0.05f);
    };
    MeshFile mesh = mould(form, {-1.75f, -0.4f, -0.6f}, {1.75f, 0.4f, 0.6f}, 0.026f, 0.35f);
    const std::vector<vec3>& vertices = mesh.shapes[0].vertices;
    // Taken before the piece is moved, so that one picture runs on across all pieces of a bone.
    for (const vec3& at : vertices) mesh.uvs.push_back({at.x / 3.6f + 0.5f, at.z / 3.6f + 0.5f});
    const auto isMarrow = [&](std::uint32_t corner) {
        const vec3& at = vertices[corner];
        // Without the teeth a break is flat, at 0.014 from its cut; 0.035 leaves some play for the
        // moulded vertices. The outer ends never count, as their cuts are at -9 and 9.
        const float across = at.x - zigzag(at);
        return std::min(std::abs(across - low), std::abs(across - high)) < 0.035f;
    };
    const std::vector<std::uint32_t> all = std::move(mesh.submeshes[0]);
    mesh.submeshes.assign(2, {});
    for (std::size_t i = 0; i < all.size(); i += 3) {
        // A triangle needs all three corners in the break; those that reach over its rim stay
        // bone.
        auto& part = mesh.submeshes[isMarrow(all[i]) && isMarrow(all[i + 1]) && isMarrow(all[i + 2]) ? 1 : 0];
        part.insert(part.end(), all.begin() + static_cast<std::ptrdiff_t>(i),
                    all.begin() + static_cast<std::ptrdiff_t>(i) + 3);
    }
    // After the split, so that the face becomes submesh 2. `vertices` refers into the old mesh and
    // must not be read from here on.
    if (piece == 0) mesh = layered({mesh, face(form, {-0.86f, 0, 0.02f}, 0.44f, Mood::Happy)});
    // The far cuts are brought back to the bone's ends first: the left one of two pieces goes from
    // -1.55 to 0.1, so its middle is -0.725.
    const float middle = (std::max(low, -length) + std::min(high, length)) / 2;
    return inField(placed(std::move(mesh), {-middle, 0, 0}));
}

constexpr float screwPlaces[] = {-0.54f, -0.18f, 0.18f, 0.54f};

MeshFile bonePlate() {
    const vec3 metal = hex(0x93b9f7);
    return inField(mould(
        [=](const vec3& q) {
            // Bends the long edges down, as if around a bone: at z = 0.19 the plate lies 0.05
            // lower.
            const vec3 p(q.x, q.y + 1.4f * q.z * q.z, q.z);
            Clay clay;
            clay.add(slab(p, vec3(0), {0.74f, 0.045f, 0.13f}, 0.04f), metal, 0.01f);
            for (const float x : screwPlaces) clay.add(slab(p, {x, 0, 0}, {0.17f, 0.045f, 0.19f}, 0.04f), metal, 0.05f);
            for (const float x : screwPlaces)
                clay.carve(ball(p, {x, 0.06f, 0}, {0.10f, 0.06f, 0.10f}), hex(0x6d86cf), 0.02f);
            // The bend makes distances too large away from the middle line. Scaling them keeps the
            // surface, which is where they are 0.
            clay.distance *= 0.8f;
            return clay;
        },
        {-0.9f, -0.2f, -0.3f}, {0.9f, 0.12f, 0.3f}, 0.018f, 0.25f));
}

/// Its head is at the origin.
MeshFile boneScrew() {
    const vec3 gold = hex(0xffd76a), slot = hex(0xd99a3a);
    return inField(mould(
        [=](const vec3& p) {
            Clay clay;
            // One winding for each 0.07 of the length. The angle's jump by a full turn does not
            // show in the sine, so the thread has no seam.
            const float thread = 0.012f * std::sin(p.y * 90 + std::atan2(p.z, p.x));
            clay.add(limb(p, {0, -0.34f, 0}, {0, 0, 0}, 0.018f, 0.05f) - thread, gold, 0.01f);
            clay.add(ball(p, vec3(0), {0.125f, 0.065f, 0.125f}), gold, 0.01f);
            clay.carve(slab(p, {0, 0.07f, 0}, {0.085f, 0.04f, 0.02f}, 0.01f), slot, 0.01f);
            return clay.carve(slab(p, {0, 0.07f, 0}, {0.02f, 0.04f, 0.085f}, 0.01f), slot, 0.01f);
        },
        {-0.2f, -0.45f, -0.2f}, {0.2f, 0.15f, 0.2f}, 0.012f, 0.2f));
}

/// Two strands of yarn, a metre long in x, that bow out of the skin towards z.
MeshFile yarnStitch() {
    constexpr int steps = 24, around = 10;
    constexpr float radius = 0.021f;
    const vec3 yarn = hex(0x5b8def);
    std::vector<vec3> places;
    for (int i = 0; i <= steps; ++i) {
        const float t = 2 * static_cast<float>(i) / steps - 1;
        // Nearly level in the middle, at 0.020, and down to -0.006 at both ends, where it goes
        // into the skin.
        places.push_back({t / 2, 0, 0.026f * (1 - t * t * t * t) - 0.006f});
    }
    MeshFile mesh = tube(places, radius, yarn);
    for (std::size_t i = 0; i < mesh.colors.size(); ++i) {
        // Counts on ten vertices in each ring, ring after ring. Going round passes two waves, one
        // for each strand, and each ring turns them by one vertex: 2.4 turns over the whole
        // stitch.
        const float turn =
            glm::two_pi<float>() * (static_cast<float>(i % around) / 5 - static_cast<float>(i / around) / 5);
        const vec3 color = yarn * (1.06f + 0.16f * std::sin(turn));
        mesh.colors[i] = {color.r, color.g, color.b, 1};
    }
    return mesh;
}

/// The dish for what comes out of a wound, as it is seen at the top of the screen: y is up there, and z goes away from
/// the eye.
MeshFile woundTray(bool isGlow) {
    const vec2 half(1.28f, 0.36f);
    constexpr float lean = -62, size = 0.38f;
    // Dish and glow have the same measures and the same placing, so that they lie on each other.
    const MeshFile dish = isGlow ? trayGlow(half) : tray(half, {}, 0);
    return placed(dish, {0, -0.19f, 0}, {lean, 0, 0}, vec3(size));
}

}  // namespace

const MeshMakers& woundThings() {
    // Built once, at the first call; callers share the same list.
    static const MeshMakers things = [] {
        MeshMakers all{
            {"stuck_glass", glass},
            {"stuck_wood", splinter},
            {"stuck_metal", fishHook},
            {"bone_plate", bonePlate},
            {"bone_screw", boneScrew},
            {"yarn_stitch", yarnStitch},
            {"wound_tray", [] { return woundTray(false); }},
            {"wound_tray_glow", [] { return woundTray(true); }},
        };
        // Pieces count from 0 here and from 1 in the names. The makers run after the loop has
        // ended, so they hold copies of its counters.
        for (int piece = 0; piece < 3; ++piece)
            all["stuck_glass_" + std::to_string(piece + 1)] = [=] { return glassPiece(piece); };
        // Nine makers, from "bone_2_1" to "bone_4_4": first the number of pieces, then which one.
        for (int count = 2; count <= 4; ++count)
            for (int piece = 0; piece < count; ++piece)
                all["bone_" + std::to_string(count) + "_" + std::to_string(piece + 1)] = [=] {
                    return bonePiece(piece, count);
                };
        return all;
    }();
    return things;
}

}  // namespace tools

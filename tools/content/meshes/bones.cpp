/*
 * Models bones, a butterfly-shaped hip, plates, a screw and a lolly stick, and offers their meshes
 * by name. A shape is a function that gives distance and colour for a point, with distances less
 * than 0 inside, and `mould` makes a mesh of it within a box. Broken bones are cut from one whole
 * form along shared zigzag lines, so that neighbours fit, and then moved to their own middles.
 * Faces of long bone and tail are separate meshes and have to move just as their piece does.
 */
#include "meshes/growths.h"
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"
#include "meshes/places.h"

#include <glm/gtc/constants.hpp>
#include <glm/gtx/spline.hpp>

#include <algorithm>
#include <cmath>
#include <functional>
#include <vector>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

const vec3 boneWhite = hex(0xf1f9ff), broken = hex(0xc9b8ff);

/// The end of a bone: one wide block with a step to the shaft and a shallow dent, as in the bones of a comic. `out` is
/// its outer face, and `half` how thick, high and wide it is.
float endOfBone(const vec3& p, float out, const vec3& half) {
    const vec3 m(p.x, p.y, std::abs(p.z));
    // The ramp falls from 1 in the middle to 0 at 0.55 of the half width, and adding `dent` to x
    // pushes the outer face back there. With a `half.x` of 0.16 the dent is 0.056 deep. The second
    // block, which is the step to the shaft, gets none.
    const float dent = 0.35f * half.x * glm::smoothstep(0.55f * half.z, 0.f, m.z), corner = 0.6f * half.x;
    return std::min(slab(m + vec3(dent, 0, 0), {out - half.x, 0, 0}, half, corner),
                    slab(m, {out - 2 * half.x, 0, 0}, half * vec3(1, 0.96f, 0.76f), corner));
}

/// Around the origin, along x, with a blush where its face belongs. An old plaster is on its other end.
Clay wholeBone(const vec3& p) {
    Clay clay;
    clay.add(limb(p, {-1.2f, 0, 0}, {1.2f, 0, 0}, 0.235f, 0.235f), boneWhite, 0.01f);
    clay.add(endOfBone({std::abs(p.x), p.y, p.z}, 1.58f, {0.16f, 0.25f, 0.45f}), boneWhite, 0.06f);
    blush(clay, p, {-1.12f, 0, 0}, 0.40f);
    // Turned by about 60 degrees, so the plaster lies askew around x = 1.33.
    const vec2 at(p.x - 1.33f, p.z), on(0.5f * at.x + 0.87f * at.y, 0.87f * at.x - 0.5f * at.y);
    const auto strip = [&](const vec2& half) {
        return glm::smoothstep(0.01f, -0.01f, glm::length(glm::max(glm::abs(on) - half + 0.06f, vec2(0))) - 0.06f);
    };
    if (p.y > 0) clay.paint(hex(0x4fc3c7), strip({0.30f, 0.095f})).paint(hex(0xd8fbf5), strip({0.10f, 0.065f}));
    return clay;
}

/// Three small bones on a string.
Clay tailBones(const vec3& p) {
    Clay clay;
    clay.add(limb(p, {-1.3f, -0.02f, 0}, {1.3f, -0.02f, 0}, 0.07f, 0.07f), hex(0x8fa8f5), 0.01f);
    const auto addBone = [&](float from, float to, float size) {
        // The string shows between them.
        from += 0.03f, to -= 0.03f;
        // The shaft's line ends a radius early at both sides, so its round caps stay within the
        // bone. For the first bone the ends become -1.49 and -0.47, and their middle, -0.98, is
        // where blush and face lie.
        const float shaft = 0.17f * size, middle = (from + to) / 2;
        Clay small;
        small.add(limb(p, {from + shaft, 0, 0}, {to - shaft, 0, 0}, shaft, shaft), boneWhite, 0.01f);
        small.add(endOfBone({std::abs(p.x - middle), p.y, p.z}, to - middle, size * vec3(0.10f, 0.18f, 0.33f)),
                  boneWhite, 0.04f);
        clay.add(small.distance, small.color, 0.01f);
    };
    addBone(-1.52f, -0.44f, 1.10f);
    addBone(-0.44f, 0.64f, 1);
    addBone(0.64f, 1.50f, 0.88f);
    blush(clay, p, {-0.98f, 0, 0.02f}, 0.42f);
    return clay;
}

/// Something that breaks, and where its face is, which is a mesh of its own.
struct Whole {
    Form form;
    vec3 face;
    float faceSize;
};
// The numbers repeat those of the `blush` calls in the two forms, so that cheeks and face stay
// together.
const Whole longBone{wholeBone, {-1.12f, 0, 0}, 0.40f}, tailBone{tailBones, {-0.98f, 0, 0.02f}, 0.42f};
/// So far go pieces to both sides.
constexpr float halfBone = 1.55f, middleCut = 0.1f;

/// Where the painted stripe begins and ends that runs over all pieces of a bone, and shows how they belong together.
/// The plate covers it.
constexpr float startOfStripe = -0.70f, endOfStripe = 1.23f;

/// A part of it.
MeshFile stripe(const Form& form, const std::function<float(const vec3&)>& from,
                const std::function<float(const vec3&)>& to) {
    constexpr float half = 0.06f, middle = -0.09f;
    return gridNet(24, 6, [&](int column, int row) {
        const float aside = static_cast<float>(row) / 3 - 1;
        // The stripe narrows on a quarter circle over its last 0.06: at 0.03 from an end `toEnd`
        // is 0.5 and the half width 0.052.
        const auto onBone = [&](float x) {
            // Its ends are round, as a brush leaves them.
            const float toEnd = std::min({x - startOfStripe, endOfStripe - x, half}) / half,
                        wide = half * std::sqrt(std::max(0.f, 1 - (1 - toEnd) * (1 - toEnd)));
            return drop(form, {x, 0.8f, middle + wide * aside}, {0, -1, 0});
        };
        // The cuts depend on y and z but not on x, so the point of this row at x = 0 tells where
        // they run. The lift of 0.008 keeps the stripe above the bone, as two surfaces in the same
        // place would flicker.
        const vec3 any = onBone(0);
        return NetPoint{onBone(glm::mix(from(any), to(any), static_cast<float>(column) / 24)) + vec3(0, 0.008f, 0),
                        hex(0xff6f76)};
    });
}

/// One of several pieces that fit each other, around its own middle. Submesh 0 is bone, 1 marrow and, with three
/// pieces, 2 the stripe.
MeshFile bonePiece(int piece, int count, const Whole& whole = longBone) {
    constexpr float first = -0.42f, end = 0.95f, outside = 9;
    // Cuts 0 and `count` lie beyond the bone and remove nothing. Two pieces part at 0.1, three at
    // -0.42 and 0.95, four at -0.42, 0.265 and 0.95. Two are a case of their own, as `count - 2`
    // would divide by 0.
    const auto cutAt = [=](int cut) {
        if (cut == 0) return -outside;
        if (cut == count) return outside;
        return count == 2 ? middleCut
                          : first + (end - first) * static_cast<float>(cut - 1) / static_cast<float>(count - 2);
    };
    const float low = cutAt(piece), high = cutAt(piece + 1);
    const auto zigzag = [](const vec3& p) {
        // Teeth between -0.075 and 0.075 that repeat about every 0.26 in z. Neighbours share this
        // line, so their cuts match.
        return 0.15f * std::abs(glm::fract(p.z * 3.8f + p.y * 0.6f + 0.25f) - 0.5f) * 2 - 0.075f;
    };
    const Form form = [=, &whole](const vec3& p) {
        Clay clay = whole.form(p);
        // Both sides of a cut stay 0.014 away from it, which leaves a gap of 0.028 along x. The
        // slopes of the teeth make the expression grow about 1.5 times as fast as a true distance,
        // and 0.7 roughly makes up for that.
        clay.carve(0.7f * (p.x - low - zigzag(p) - 0.014f), broken, 0.03f);
        return clay.carve(0.7f * (high + zigzag(p) - 0.014f - p.x), broken, 0.03f);
    };
    MeshFile mesh = mould(form, {-1.75f, -0.4f, -0.6f}, {1.75f, 0.4f, 0.6f}, 0.026f, 0.12f);
    const std::vector<vec3>& vertices = mesh.shapes[0].vertices;
    // Taken before the piece is moved, so that one picture runs on across the pieces of a bone; it
    // spans x from -1.8 to 1.8.
    for (const vec3& at : vertices) mesh.uvs.push_back({at.x / 3.6f + 0.5f, at.z / 3.6f + 0.5f});
    // Near either cut, measured along the teeth. The 0.035 exceeds the 0.014 by which the cut face
    // is set back, so its corners count.
    const auto isMarrow = [&](std::uint32_t corner) {
        const vec3& at = vertices[corner];
        const float across = at.x - zigzag(at);
        return std::min(std::abs(across - low), std::abs(across - high)) < 0.035f;
    };
    // The indices are taken out first, as `assign` clears the submeshes. Both exist afterwards,
    // even if one stays empty.
    const std::vector<std::uint32_t> all = std::move(mesh.submeshes[0]);
    mesh.submeshes.assign(2, {});
    for (std::size_t i = 0; i < all.size(); i += 3) {
        auto& part = mesh.submeshes[isMarrow(all[i]) && isMarrow(all[i + 1]) && isMarrow(all[i + 2]) ? 1 : 0];
        part.insert(part.end(), all.begin() + static_cast<std::ptrdiff_t>(i),
                    all.begin() + static_cast<std::ptrdiff_t>(i) + 3);
    }
    if (count == 3) {
        // The stripe stops 0.03 before a cut, so it doesn't hang over the broken edge, which is at
        // 0.014.
        const auto from = [&](const vec3& p) { return piece == 0 ? startOfStripe : low + zigzag(p) + 0.03f; };
        const auto to = [&](const vec3& p) { return piece == 2 ? endOfStripe : high + zigzag(p) - 0.03f; };
        mesh = layered({mesh, stripe(whole.form, from, to)});
    }
    // The outer cuts at -9 and 9 would spoil the middle, so the bone's own ends stand in for them.
    // For the first of two pieces this is (-1.55 + 0.1) / 2 = -0.725.
    const float middle = (std::max(low, -halfBone) + std::min(high, halfBone)) / 2;
    return inField(placed(std::move(mesh), {-middle, 0, 0}));
}

/// On the first of two pieces.
MeshFile faceOf(const Whole& whole, Mood mood) {
    // Has to equal the shift of piece 0 of 2 in `bonePiece`, 0.725, or the face would float beside
    // its bone.
    return inField(placed(face(whole.form, whole.face, whole.faceSize, mood), {(halfBone - middleCut) / 2, 0, 0}));
}

/// Along a long bone.
constexpr float screwPlaces[] = {-0.63f, -0.21f, 0.21f, 0.63f};

MeshFile bonePlate() {
    const vec3 metal = hex(0x93b9f7);
    return inField(mould(
        [=](const vec3& q) {
            // Bends the plate down towards both sides, round the bone: at z = 0.13 it lies 0.024
            // lower.
            const vec3 p(q.x, q.y + 1.4f * q.z * q.z, q.z);
            Clay clay;
            clay.add(slab(p, vec3(0), {1.02f, 0.045f, 0.13f}, 0.04f), metal, 0.01f);
            for (const float x : screwPlaces) clay.add(slab(p, {x, 0, 0}, {0.17f, 0.045f, 0.19f}, 0.04f), metal, 0.05f);
            for (const float x : screwPlaces)
                clay.carve(ball(p, {x, 0.06f, 0}, {0.10f, 0.06f, 0.10f}), hex(0x6d86cf), 0.02f);
            // The bend lets the value outgrow the true distance, so it is scaled down to stay on
            // the low side.
            clay.distance *= 0.8f;
            return clay;
        },
        {-1.1f, -0.2f, -0.3f}, {1.1f, 0.12f, 0.3f}, 0.018f, 0.25f));
}

/// Somebody has left a little strawberry ice on it.
MeshFile lollyStick() {
    return inField(mould(
        [](const vec3& q) {
            const vec3 p(q.x, q.y + 0.9f * q.z * q.z, q.z);
            // `corner` describes a strip with round ends, 0.5 + 0.135 long to each side. The inner
            // sine makes the lines of the grain waver along x.
            const float corner = glm::length(glm::max(glm::abs(vec2(p.x, p.z)) - vec2(0.50f, 0), vec2(0))) - 0.135f,
                        grain = std::sin(60 * p.z + 2 * std::sin(5 * p.x));
            const vec2 over = vec2(corner, std::abs(p.y) - 0.04f) + 0.02f;
            Clay clay;
            clay.add(rounded(over, 0.02f), hex(0xf3d7a4), 0.01f);
            clay.paint(hex(0xdcb478), 0.5f * glm::smoothstep(0.55f, 0.95f, grain));
            // A clay of its own, so that grooves and bites shape just the ice before it joins the
            // stick.
            Clay ice;
            ice.add(slab(p, {0.64f, 0.03f, 0}, {0.24f, 0.095f, 0.27f}, 0.09f), hex(0xff6f8e), 0.01f);
            for (const float side : {-0.10f, 0.10f})
                ice.carve(limb(p, {0.52f, 0.14f, side}, {1, 0.14f, side}, 0.035f, 0.035f), hex(0xe04a70), 0.03f);
            for (const vec2& bite : {vec2(0.91f, 0.22f), vec2(0.86f, 0.05f), vec2(0.92f, -0.12f)})
                ice.carve(ball(p, {bite.x, 0.03f, bite.y}, {0.11f, 0.30f, 0.11f}), hex(0xffc2cf), 0.02f);
            clay.add(ice.distance, ice.color, 0.02f);
            for (const float x : {-0.27f, 0.27f})
                clay.carve(ball(p, {x, 0.055f, 0}, {0.09f, 0.06f, 0.09f}), hex(0xc99a5c), 0.02f);
            clay.distance *= 0.75f;
            return clay;
        },
        {-0.75f, -0.25f, -0.34f}, {0.95f, 0.18f, 0.34f}, 0.014f, 0.2f));
}

/// It makes any leg faster. As long as the usual plate.
MeshFile racingPlate() {
    const vec3 red = hex(0xff5a5f), white = hex(0xfffaf2);
    return inField(mould(
        [=](const vec3& q) {
            const vec3 p(q.x, q.y + 1.1f * q.z * q.z, q.z);
            Clay clay;
            clay.add(slab(p, vec3(0), {0.98f, 0.045f, 0.235f}, 0.045f), red, 0.01f);
            clay.paint(white, glm::smoothstep(0.044f, 0.032f, std::abs(std::abs(p.z) - 0.14f)));
            // The same places as on the usual plate, so that screws fit either.
            for (const float x : screwPlaces)
                clay.carve(ball(p, {x, 0.06f, 0}, {0.10f, 0.06f, 0.10f}), hex(0xc93d4f), 0.02f);
            clay.distance *= 0.8f;
            return clay;
        },
        {-1.1f, -0.2f, -0.3f}, {1.1f, 0.12f, 0.3f}, 0.016f, 0.25f));
}

/// Its head is at the origin.
MeshFile boneScrew() {
    const vec3 gold = hex(0xffd76a), slot = hex(0xd99a3a);
    return inField(mould(
        [=](const vec3& p) {
            Clay clay;
            // Height and angle together make a spiral. Where `std::atan2` jumps by a full turn the
            // sine stays the same, so no seam shows. The windings are 2 pi / 90, about 0.07,
            // apart.
            const float thread = 0.012f * std::sin(p.y * 90 + std::atan2(p.z, p.x));
            clay.add(limb(p, {0, -0.34f, 0}, {0, 0, 0}, 0.018f, 0.05f) - thread, gold, 0.01f);
            clay.add(ball(p, vec3(0), {0.125f, 0.065f, 0.125f}), gold, 0.01f);
            clay.carve(slab(p, {0, 0.07f, 0}, {0.085f, 0.04f, 0.02f}, 0.01f), slot, 0.01f);
            return clay.carve(slab(p, {0, 0.07f, 0}, {0.02f, 0.04f, 0.085f}, 0.01f), slot, 0.01f);
        },
        {-0.2f, -0.45f, -0.2f}, {0.2f, 0.15f, 0.2f}, 0.012f, 0.2f));
}

// A hip has the shape of a butterfly anyway

using Outline = std::vector<vec2>;
/// Of its right wings.
const Outline upperWing{{0.22f, -0.02f}, {0.20f, 0.26f}, {0.40f, 0.52f}, {0.78f, 0.77f}, {1.20f, 0.85f},
                        {1.54f, 0.70f},  {1.60f, 0.38f}, {1.36f, 0.11f}, {0.90f, 0.01f}, {0.50f, -0.02f}},
    lowerWing{{0.22f, -0.10f}, {0.55f, -0.09f}, {0.98f, -0.05f}, {1.30f, -0.16f}, {1.36f, -0.46f},
              {1.10f, -0.74f}, {0.76f, -0.80f}, {0.48f, -0.62f}, {0.30f, -0.34f}};
/// Where it is hollow, and how far.
const std::vector<vec3> upperHollows{{1.12f, 0.46f, 0.22f}, {0.68f, 0.32f, 0.13f}, {1.40f, 0.62f, 0.08f}},
    lowerHollows{{0.84f, -0.40f, 0.19f}, {1.15f, -0.36f, 0.08f}};

/// A soft line through all corners.
Outline softened(const Outline& corners) {
    // The curve passes through the corners, with six points from each to the next, so 10 corners
    // give 60 points. Indices wrap round, as the line is closed.
    constexpr int steps = 6;
    const std::size_t count = corners.size();
    Outline soft;
    for (std::size_t i = 0; i < count; ++i)
        for (int j = 0; j < steps; ++j)
            soft.push_back(glm::catmullRom(corners[(i + count - 1) % count], corners[i], corners[(i + 1) % count],
                                           corners[(i + 2) % count], static_cast<float>(j) / steps));
    return soft;
}

/// Less than 0 inside.
float toOutline(const vec2& p, const Outline& outline) {
    float nearest = 9;
    bool isInside = false;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const vec2 &a = outline[i], &b = outline[(i + 1) % outline.size()], way = b - a;
        // Finds the nearest point of the edge, held between its ends. Two equal corners in a row
        // would divide by 0.
        const float along = glm::clamp(glm::dot(p - a, way) / glm::dot(way, way), 0.f, 1.f);
        nearest = std::min(nearest, glm::distance(p, a + way * along));
        // Counts the edges that a ray towards larger x crosses; an odd number means inside. Using
        // `>` for both ends counts a shared corner once where the outline passes it, and leaves
        // out level edges, whose `way.y` of 0 would be the divisor.
        if ((a.y > p.y) != (b.y > p.y) && p.x < a.x + way.x * (p.y - a.y) / way.y) isInside = !isInside;
    }
    return isInside ? -nearest : nearest;
}

// A flat arch: -0.26 at x = 0 and highest at x = 1, with -0.21.
float heightOfWing(float x) { return -0.26f + 0.10f * x - 0.05f * x * x; }

vec2 middleOfWing(const Outline& corners) {
    vec2 sum(0);
    for (const vec2& corner : corners) sum += corner;
    return sum / static_cast<float>(corners.size());
}

/// One of the four pieces, around its own middle; `side` is 1 for the right and -1 for the left.
MeshFile hipWing(const Outline& corners, const std::vector<vec3>& hollows, float side) {
    constexpr float half = 0.115f, round = 0.07f;
    const Outline outline = softened(corners);
    const Form form = [&, side](const vec3& q) {
        // The outlines are those of the right side, so a point on the left is mirrored before it
        // is looked up.
        const vec3 p(q.x * side, q.y, q.z);
        // `rim` is 0 at 0.09 within the edge, where the bump in the next line is largest and
        // thickens the wing by 0.03 to a raised border.
        const float edge = toOutline({p.x, p.z}, outline), rim = (edge + 0.09f) / 0.05f, height = heightOfWing(p.x);
        const vec2 over = vec2(edge, std::abs(p.y - height) - half - 0.03f * std::exp(-rim * rim)) + round;
        Clay clay;
        clay.add(0.9f * rounded(over, round), boneWhite, 0.01f);
        clay.paint(broken, glm::smoothstep(0.38f, 0.26f, p.x));
        // A hollow's x and y are its place, and its z is its radius. The centre lies 0.02 over the
        // upper face, so 0.07 of the 0.09 go into the bone.
        for (const vec3& hollow : hollows)
            clay.carve(ball(p, {hollow.x, height + half + 0.02f, hollow.y}, {hollow.z, 0.09f, hollow.z}), hex(0xd8ccff),
                       0.03f);
        return clay;
    };
    vec2 low(9), high(-9);
    for (const vec2& corner : outline) low = glm::min(low, corner), high = glm::max(high, corner);
    // Mirroring swaps the ends: 0.2 to 1.6 becomes -1.6 to -0.2.
    const vec2 ends = side > 0 ? vec2(low.x, high.x) : vec2(-high.x, -low.x);
    MeshFile mesh =
        mould(form, {ends.x - 0.1f, -0.5f, low.y - 0.1f}, {ends.y + 0.1f, 0.05f, high.y + 0.1f}, 0.028f, 0.3f);
    for (const vec3& at : mesh.shapes[0].vertices) mesh.uvs.push_back({at.x / 3.6f + 0.5f, at.z / 3.6f + 0.5f});
    // The middle is that of the given corners, not of the softened line. Height rises by 0.2,
    // which brings the arch near 0.
    return inField(placed(std::move(mesh), -vec3(side * middleOfWing(corners).x, -0.2f, middleOfWing(corners).y)));
}

/// What its wings belong to stays in the patient.
Clay middleOfHip(const vec3& p) {
    const vec3 m(std::abs(p.x), p.y, p.z);
    Clay clay;
    clay.add(ball(p, {0, -0.22f, 0.42f}, {0.30f, 0.26f, 0.28f}), boneWhite, 0.01f);
    for (int i = 0; i < 4; ++i) {
        const auto step = static_cast<float>(i);
        clay.add(ball(p, {0, -0.22f, 0.10f - 0.21f * step}, vec3(0.225f - 0.028f * step) * vec3(1, 1, 0.72f)),
                 i % 2 == 0 ? hex(0x8fa8f5) : boneWhite, 0.02f);
    }
    clay.add(limb(m, {0.12f, -0.18f, 0.60f}, {0.25f, -0.10f, 0.86f}, 0.045f, 0.035f), boneWhite, 0.03f);
    return clay.add(ball(m, {0.25f, -0.10f, 0.87f}, vec3(0.075f)), boneWhite, 0.02f);
}

/// A bow tie.
MeshFile hipPlate() {
    const auto tag = [](const vec3& p, float x, const vec2& half) {
        constexpr float thick = 0.045f, corner = 0.13f, edge = 0.03f;
        const vec2 beyond = glm::max(glm::abs(vec2(p.x - x, p.z)) - half + corner, vec2(0)),
                   over = vec2(glm::length(beyond) - corner, std::abs(p.y) - thick) + edge;
        return rounded(over, edge);
    };
    return inField(mould(
        [=](const vec3& q) {
            // One side is described and mirrored, so the two dents below become four. The tags
            // sink by 0.13 between 0.12 and 0.42 from the middle.
            const vec3 p(std::abs(q.x), q.y + 0.13f * glm::smoothstep(0.12f, 0.42f, std::abs(q.x)), q.z);
            const vec3 metal = hex(0x93b9f7);
            Clay clay;
            clay.add(slab(p, vec3(0), {0.40f, 0.045f, 0.10f}, 0.03f), metal, 0.01f);
            clay.add(tag(p, 0.54f, {0.30f, 0.175f}), metal, 0.06f);
            for (const float x : {0.41f, 0.67f})
                clay.carve(ball(p, {x, 0.06f, 0}, {0.09f, 0.06f, 0.09f}), hex(0x6d86cf), 0.02f);
            clay.distance *= 0.7f;
            return clay;
        },
        {-1.0f, -0.3f, -0.3f}, {1.0f, 0.12f, 0.3f}, 0.016f, 0.25f));
}

}  // namespace

// The table is built at the first call and kept, so the reference stays valid. It holds functions,
// and no mesh is made here.
const MeshMakers& boneMeshes() {
    static const MeshMakers meshes{
        {"bone_2_1", [] { return bonePiece(0, 2); }},
        {"bone_2_2", [] { return bonePiece(1, 2); }},
        {"bone_3_1", [] { return bonePiece(0, 3); }},
        {"bone_3_2", [] { return bonePiece(1, 3); }},
        {"bone_3_3", [] { return bonePiece(2, 3); }},
        {"bone_4_1", [] { return bonePiece(0, 4); }},
        {"bone_4_2", [] { return bonePiece(1, 4); }},
        {"bone_4_4", [] { return bonePiece(3, 4); }},
        {"bone_worried", [] { return faceOf(longBone, Mood::Worried); }},
        {"bone_glad", [] { return faceOf(longBone, Mood::Happy); }},
        {"bone_plate", bonePlate},
        {"racing_plate", racingPlate},
        {"hip_wing_1", [] { return hipWing(upperWing, upperHollows, -1); }},
        {"hip_wing_2", [] { return hipWing(upperWing, upperHollows, 1); }},
        {"hip_wing_3", [] { return hipWing(lowerWing, lowerHollows, -1); }},
        {"hip_wing_4", [] { return hipWing(lowerWing, lowerHollows, 1); }},
        {"hip_middle",
         [] { return inField(mould(middleOfHip, {-0.5f, -0.6f, -0.9f}, {0.5f, 0.15f, 1.0f}, 0.026f, 0.3f)); }},
        {"hip_worried", [] { return rosyFace(middleOfHip, {0, 0.42f}, 0.42f, Mood::Worried); }},
        {"hip_glad", [] { return rosyFace(middleOfHip, {0, 0.42f}, 0.42f, Mood::Happy); }},
        {"hip_plate", {hipPlate, 0.0005f}},
        {"tail_2_1", [] { return bonePiece(0, 2, tailBone); }},
        {"tail_2_2", [] { return bonePiece(1, 2, tailBone); }},
        {"tail_sulking", [] { return faceOf(tailBone, Mood::Sulking); }},
        {"tail_glad", [] { return faceOf(tailBone, Mood::Happy); }},
        {"lolly_stick", {lollyStick, 0.0005f}},
        {"bone_screw", boneScrew},
    };
    return meshes;
}

}  // namespace tools

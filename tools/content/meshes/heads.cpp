/*
 * Builds a skull with a hole, the pieces and the plate that go there, what circles a dizzy head, a
 * bump with plasters, and a pillow. Skull, pieces and plate work from one ellipsoid and one line
 * along the hole, so a change to those numbers moves all three. Pieces and plate are shaped in the
 * skull's own space and shifted so that the spot where they belong becomes their origin. The table
 * at the end ties names to makers, among them many that come from the included headers.
 */
#include "meshes/brains.h"
#include "meshes/hearts.h"
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"
#include "meshes/place_things.h"
#include "meshes/places.h"
#include "meshes/sleeping_heads.h"
#include "meshes/thinning.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <array>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

// Skulls: one outline cuts the hole and the pieces, so that they fit

float skullBall(const vec3& p) { return ball(p, {0, -0.95f, 0}, {1.95f, 1.05f, 1.12f}); }
// Ends of the line in the middle of the hole, as x and z. With the width as a radius around it,
// the hole reaches from x = -0.98 to 1.54.
constexpr vec2 holeFrom(-0.56f, 0.06f), holeTo(1.12f, 0.06f);
constexpr float holeWidth = 0.42f;
/// The middle of each piece, and where it ends.
constexpr std::array<float, 3> pieces{-0.56f, 0.28f, 1.12f};
constexpr std::array<float, 4> cuts{-9.f, -0.14f, 0.70f, 9.f};
/// The middle of the plate that holds them, across both cracks.
constexpr vec2 skullPlate(0.28f, holeFrom.y);

// The upper half of skullBall, solved for y, so its numbers must change together with those above.
// Outside of the ellipsoid the root is held at 0 and the height stays at -0.95 instead of becoming
// NaN.
float skullHeightAt(const vec2& at) {
    const vec2 part = at / vec2(1.95f, 1.12f);
    return -0.95f + 1.05f * std::sqrt(std::max(0.f, 1 - glm::dot(part, part)));
}

MeshFile skull() {
    constexpr int steps = 132, wall = 5, onBone = 16;
    // The starting point slides along the line while the direction turns: angle 0 gives (1.54,
    // 0.06), a quarter turn (0.28, 0.48).
    const auto edgeOfHole = [](float angle) {
        const vec2 way(std::cos(angle), std::sin(angle)),
            on = glm::mix(holeFrom, holeTo, way.x / 2 + 0.5f),
            out = glm::normalize(vec2(way.x * std::abs(way.x) + 1e-5f, way.y));
        return on + out * holeWidth;
    };
    const MeshFile round = ringNet(wall + onBone, steps, [&](int ring, float angle) {
        const vec2 edge = edgeOfHole(angle);
        // The first five rings are the wall of the hole, from 0.30 down up to its top, all
        // straight below the same edge. It ends 0.012 under the bone.
        if (ring < wall) {
            const float down = 0.30f * (1 - static_cast<float>(ring) / (wall - 1));
            return NetPoint{{edge.x, skullHeightAt(edge) - 0.012f - down, edge.y}, hex(0xffc58f)};
        }
        const vec2 part = edge / vec2(1.95f, 1.12f);
        // The sine slows down towards the end, so the rings crowd at the rim, where the bone falls
        // most steeply.
        const float from = glm::length(part), t = static_cast<float>(ring - wall) / (onBone - 1),
                    out = glm::mix(from, 1.f, std::sin(glm::half_pi<float>() * t));
        // Each point moves straight away from the skull's middle until it meets the rim. This
        // needs that middle to lie inside the hole: otherwise rays would cross the edge twice, and
        // from could become 0.
        const vec2 at = edge * out / from + (ring == wall ? vec2(0) : glm::normalize(edge) * 0.006f * (1 - t));
        return NetPoint{{at.x, skullHeightAt(at), at.y}, bone};
    });
    return asPlace({Pouch{.half = {2.12f, 1.18f}, .closes = true}.mesh(), round});
}

/// It sleeps through all of it.
MeshFile brainInSkull() {
    // The second value is 0 at about 0.2 beneath the bone.
    const Form form = [](const vec3& p) { return curledBrain(p, skullBall(p) + 0.20f); };
    // Height does not count here, as onLine takes p.y. The 0.04 lets the brain go on a little
    // under the edge of the hole; what faces down is left out.
    const auto isInHole = [](const vec3& p, const vec3& normal) {
        const vec3 onLine(glm::clamp(p.x, holeFrom.x, holeTo.x), p.y, holeFrom.y);
        return normal.y > 0 && glm::distance(p, onLine) < holeWidth + 0.04f;
    };
    return merged({inField(seenPart(mould(form, {-1.2f, -1.0f, -0.6f}, {1.8f, 0.2f, 0.7f}, 0.03f, 0.2f), isInHole)),
                   rosyFace(form, {skullPlate.x, 0.04f}, 0.36f, Mood::Calm)});
}

MeshFile skullFace(Mood mood) {
    return rosyFace([](const vec3& p) { return Clay{skullBall(p), bone}; }, {-1.36f, -0.16f}, 0.40f, mood);
}

/// It stands on the place where it belongs.
MeshFile skullPiece(std::size_t piece) {
    const vec3 place(pieces[piece], skullHeightAt({pieces[piece], holeFrom.y}), holeFrom.y);
    const Form form = [=](const vec3& p) {
        const vec3 at = p + place;
        // Swings between -0.05 and 0.05 along z. Both neighbours of a crack add the same zigzag to
        // the same cut, so their teeth match.
        const float zigzag = 0.20f * std::abs(glm::fract(2.1f * at.z + 0.2f) - 0.5f) - 0.05f, out = skullBall(at),
                    toLine = glm::distance(vec2(at.x, at.z), {glm::clamp(at.x, holeFrom.x, holeTo.x), holeFrom.y});
        constexpr float gap = 0.012f, round = 0.05f;
        // Outline, cracks and thickness, each negative inside. Two neighbours give up half a gap
        // each, which leaves 0.012 between them; the shell goes from 0.10 below the bone's surface
        // to 0.02 above it.
        const vec3 beyond(toLine - holeWidth + gap,
                          std::max(cuts[piece] + zigzag - at.x, at.x - cuts[piece + 1] - zigzag) + gap / 2,
                          std::abs(out + 0.04f) - 0.06f);
        Clay clay{rounded(beyond + round, round), bone};
        // The zigzag climbs by 0.20 * 2.1 = 0.42, so the distance can grow 1.085 times too fast.
        // Scaling it down makes up for that and leaves the surface where it is.
        clay.distance *= 0.85f;
        return clay.paint(hex(0xffc58f), glm::smoothstep(-0.03f, -0.05f, out));
    };
    return thing(form, 0.62f, {}, 0.018f);
}

/// Bends over the skull.
MeshFile plate() {
    const vec3 place(skullPlate.x, skullHeightAt(skullPlate), skullPlate.y);
    return thing(
        [=](const vec3& p) {
            // A strip bent along the skull, from about 0.08 to 0.12 above the bone before
            // rounding, and so over the pieces, which rise 0.02. It covers x from -0.78 to 1.34,
            // past both inner cuts.
            const vec3 beyond(std::abs(p.x) - 1.06f, std::abs(p.z) - 0.07f,
                              std::abs(skullBall(p + place) - 0.1f) - 0.02f);
            Clay clay;
            clay.add(rounded(beyond, 0.04f), steel, 0.01f);
            return clay;
        },
        1.25f, {}, 0.022f);
}

// What goes round a head that was hit. All of it looks to -z, with y up. It hangs from a place above it, so that
// marks leave its face free.

MeshFile sleepyOnceCaught(const Form& form, const vec3& faceAt, float faceSize, float above, float size) {
    // The order of the layers counts: body, happy face, calm face. The box goes to 1.1, and a
    // bird's wing already reaches 0.98 + 0.11 = 1.09.
    const MeshFile mesh =
        layered({mould(form, vec3(-1.1f), vec3(1.1f), 0.045f, 0.3f), face(form, faceAt, faceSize, Mood::Happy),
                 face(form, faceAt, faceSize, Mood::Calm)});
    // Forms are modelled with the face towards y and their top towards z; the turn brings these to
    // -z and y. The shift comes first, in the form's own units, so a star hangs 1.16 * 0.5 = 0.58
    // below its origin.
    return placed(placed(mesh, {0, 0, -above}), vec3(0), {-90, 0, 0}, vec3(size));
}

MeshFile dizzyStar() {
    const Form form = [](const vec3& p) {
        // Stretching the space flattens the star to 0.65 of its height. Distances then grow too
        // fast along y, which is why the result is multiplied by 0.65 below.
        const vec3 flat(p.x, p.y / 0.65f, p.z);
        const vec3 color = glm::mix(hex(0xffdc5e), hex(0xffb52e), glm::smoothstep(0.45f, 0.85f, glm::length(flat)));
        Clay clay;
        for (int i = 0; i < 5; ++i) {
            const float angle = glm::two_pi<float>() * static_cast<float>(i) / 5;
            const vec3 way(std::sin(angle), 0, std::cos(angle));
            clay.add(limb(flat, way * 0.06f, way * 0.80f, 0.49f, 0.175f), color, 0.16f);
        }
        clay.distance *= 0.65f;
        blush(clay, p, {0, 0.33f, -0.04f}, 0.80f);
        return clay;
    };
    return sleepyOnceCaught(form, {0, 0.33f, -0.04f}, 0.80f, 1.16f, 0.5f);
}

MeshFile dizzyBird() {
    const Form form = [](const vec3& p) {
        // Mirrored in x, so three feathers make both wings. The tail takes p instead, as its two
        // feathers differ.
        const vec3 m(std::abs(p.x), p.y, p.z), wing = hex(0x5fa9f0);
        Clay clay;
        clay.add(ball(p, vec3(0), {0.60f, 0.50f, 0.56f}), hex(0x8fd0ff), 0.01f);
        // Painted before wings, tail and beak are added, so that these keep their own colours.
        clay.paint(hex(0xf4fbff), glm::smoothstep(0.02f, -0.02f, glm::length(vec2(p.x, p.z + 0.50f)) - 0.44f));
        for (int i = 0; i < 3; ++i) {
            const auto feather = static_cast<float>(i);
            clay.add(limb(m, {0.48f, 0, 0}, {0.98f - 0.10f * feather, 0, 0.42f - 0.30f * feather}, 0.15f, 0.11f), wing,
                     0.04f);
        }
        for (const float side : {-0.12f, 0.10f})
            clay.add(limb(p, {0, 0, 0.50f}, {side, 0, 0.78f}, 0.07f, 0.05f), wing, 0.03f);
        clay.add(ball(p, {0, 0.50f, 0}, {0.15f, 0.14f, 0.10f}), hex(0xffa53d), 0.01f);
        return clay;
    };
    return sleepyOnceCaught(form, {0, 0.49f, 0.06f}, 0.80f, 0.90f, 0.42f);
}

/// Behind all who fly round, as long as they do.
MeshFile strokesOfSpeed() {
    std::vector<MeshFile> strokes;
    for (const float from : {188.f, 248.f, 310.f, 20.f, 120.f})
        for (const bool isLong : {true, false}) {
            std::vector<vec3> places;
            for (int i = 0; i <= 12; ++i) {
                // A long stroke covers 28 degrees and a short one 15, inside of the same stretch:
                // from 188 they go from 210 to 238 and from 215 to 230.
                const float angle =
                    glm::radians(from + (isLong ? 22.f : 27.f) + (isLong ? 28.f : 15.f) * static_cast<float>(i) / 12);
                places.push_back({0.80f * std::cos(angle), isLong ? 0 : 0.09f, 0.56f * std::sin(angle)});
            }
            strokes.push_back(tube(places, 0.009f, vec3(1), 0.002f));
        }
    return merged(strokes);
}

// The bump, as one looks at it

float bumpBall(const vec3& p) { return ball(p, {0, 0.08f, 0.14f}, {0.49f, 0.46f, 0.56f}); }

MeshFile bumpOnHead() {
    // Its picture makes it red.
    MeshFile mesh =
        mould([](const vec3& p) { return Clay{bumpBall(p), hex(0xffd0bf)}; }, vec3(-0.75f), vec3(0.85f), 0.035f, 0.2f);
    // One uv for each vertex, in the same order, looking down along y. The ball's rim at x = 0.49
    // lands at 0.971, so the picture has a small margin all round.
    mesh.uvs.clear();
    for (const vec3& vertex : mesh.shapes[0].vertices)
        mesh.uvs.push_back(vec2(vertex.x / 0.52f, (vertex.z - 0.14f) / 0.59f) / 2.f + 0.5f);
    return mesh;
}

MeshFile crossedPlasters() {
    std::vector<MeshFile> strips;
    for (const float side : {-1.f, 1.f})
        strips.push_back(mould(
            [side](const vec3& p) {
                // One strip floats higher than the other, so that they cross without cutting into
                // each other: before rounding, the lower ends at 0.018 above the bump and the
                // upper begins at 0.026.
                const float angle = glm::radians(40.f) * side, above = side > 0 ? 0.034f : 0.010f;
                const vec2 q(p.x, p.z - 0.20f), way(std::cos(angle), std::sin(angle));
                // The shell goes all round the bump; the 1 counts as outside and drops its lower
                // part.
                const vec3 beyond(std::abs(glm::dot(q, way)) - 0.32f,
                                  std::abs(glm::dot(q, vec2(-way.y, way.x))) - 0.08f,
                                  p.y < 0.1f ? 1 : std::abs(bumpBall(p) - above) - 0.008f);
                return Clay{rounded(beyond, 0.018f), hex(0xffd06a)};
            },
            {-0.5f, 0, -0.3f}, {0.5f, 0.75f, 0.7f}, 0.018f, 0.1f));
    return merged(strips);
}

MeshFile pillow() {
    const auto out = [](float x, float z) {
        return std::pow(std::pow(std::abs(x / 1.75f), 3.4f) + std::pow(std::abs(z / 1.15f), 3.4f), 1 / 3.4f);
    };
    std::vector<vec3> cord;
    for (int i = 0; i <= 96; ++i) {
        const float angle = glm::two_pi<float>() * static_cast<float>(i) / 96, x = std::cos(angle), z = std::sin(angle);
        // out grows in step with the distance from the middle, so dividing by it lands on the
        // edge, whatever the direction. The last place repeats the first and closes the cord.
        cord.push_back(vec3(x, 0, z) / out(x, z) * 1.012f);
    }
    const Form form = [out](const vec3& p) {
        const float around = out(p.x, p.z);
        // The surface is at y = 0.4 * sqrt(1 - around^4): 0.4 in the middle, 0.31 at 0.8 and 0 at
        // the edge. Without the factor 0.35 the distance would rise 2.5 times too fast along y.
        return Clay{0.35f * (std::sqrt(around * around * around * around + p.y * p.y / 0.16f) - 1), hex(0xcdbffb)};
    };
    return merged(
        {mould(form, {-1.9f, -0.5f, -1.3f}, {1.9f, 0.5f, 1.3f}, 0.035f, 0.1f), tube(cord, 0.055f, hex(0xfffaf0))});
}

}  // namespace

const MeshMakers& headMeshes() {
    // Names count lives from 1, the makers from 0. There is no lost_life_7, because sooty_life is
    // made from lostLife(6).
    static const MeshMakers meshes{
        {"place_skull", {skull, 0.0002f}},
        {"skull_brain", brainInSkull},
        {"skull_worried", [] { return skullFace(Mood::Worried); }},
        {"skull_glad", [] { return skullFace(Mood::Happy); }},
        {"place_book", brainLikeABook},
        {"swollen_brain", swollenBrain},
        {"pool_left", [] { return halfOfPool({1.98f, 1.12f}, -1); }},
        {"pool_right", [] { return halfOfPool({1.98f, 1.12f}, 1); }},
        {"brain_pouch", {brainPouch, 0.0002f}},
        {"brain_worried", [] { return brainFace(Mood::Worried); }},
        {"brain_glad", [] { return brainFace(Mood::Happy); }},
        {"book_tape", tapeOnBook},
        {"thing_clot", bookmark},
        {"thing_skull_1", [] { return skullPiece(0); }},
        {"thing_skull_2", [] { return skullPiece(1); }},
        {"thing_skull_3", [] { return skullPiece(2); }},
        {"thing_plate", plate},
        {"dizzy_star", dizzyStar},
        {"dizzy_bird", dizzyBird},
        {"dizzy_strokes", strokesOfSpeed},
        {"head_bump", bumpOnHead},
        {"head_bump_plasters", crossedPlasters},
        {"head_pillow", {pillow, 0.0007f}},
        {"fur_tuft", furTuft},
        {"bald_crown", baldCrown},
        {"pressure_gauge", {pressureGauge, 0.0002f}},
        {"crown_fringe", fringe},
        {"ice_bag", iceBag},
        {"steam", steam},
        {"thundercloud", thundercloud},
        {"ninth_heart", ninthHeart},
        {"ninth_heart_mended", mendedHeart},
        {"heart_beats", heartBeats},
        {"lives_joy", joyOfLives},
        {"lives_pond", {pondOnLives, 0}},
        {"lives_ice", iceOnLives},
        {"thing_cactus", cactus},
        {"thing_cupids_arrow", cupidsArrow},
        {"sooty_life", sootyLife},
        {"lives_wool", woolOnLife},
        {"ball_of_wool", ballOfWool},
        {"lost_life_1", [] { return lostLife(0); }},
        {"lost_life_2", [] { return lostLife(1); }},
        {"lost_life_3", [] { return lostLife(2); }},
        {"lost_life_4", [] { return lostLife(3); }},
        {"lost_life_5", [] { return lostLife(4); }},
        {"lost_life_6", [] { return lostLife(5); }},
        {"lost_life_8", [] { return lostLife(7); }},
        {"darned_life_1", [] { return darnedLife(0); }},
        {"darned_life_2", [] { return darnedLife(1); }},
        {"darned_life_3", [] { return darnedLife(2); }},
        {"darned_life_4", [] { return darnedLife(3); }},
        {"darned_life_5", [] { return darnedLife(4); }},
        {"darned_life_6", [] { return darnedLife(5); }},
        {"darned_life_7", [] { return darnedLife(6); }},
        {"darned_life_8", [] { return darnedLife(7); }},
    };
    return meshes;
}

}  // namespace tools

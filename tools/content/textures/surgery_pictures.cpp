/*
 * Paints pictures for the operations and saves each one as a PNG; saveSurgeryPictures() runs
 * through them all. The guides are shapes measured in pixels: a function tells how far a place is
 * from the shape, negative inside it, and drawGuide() fills that shape three times, one over the
 * other. The surfaces and faces instead compute a colour for each place, in coordinates that have
 * their origin in the middle of the picture and reach 1 at its sides. There, too, distances are
 * turned into soft edges by smoothstep, and what is mixed in later covers what came before.
 * lumpStain() is shared by the stage and the bottle.
 */
#include "textures/surgery_pictures.h"

#include "media/noise.h"
#include "textures/picture.h"

#include <glm/glm.hpp>
#include <glm/gtc/constants.hpp>

#include <cmath>
#include <functional>
#include <string>

namespace tools {
namespace {

using glm::vec2, glm::vec3, glm::vec4;

const vec3 violet = vec3(0x74, 0x66, 0xe6) / 255.f;

/// White with a violet border and a soft shadow.
void drawGuide(Picture& picture, const std::function<float(vec2)>& shape, float border = 9) {
    // The order matters, as each fill covers the one before: shadow, border, white. The shadow is
    // the bordered shape moved by 7 pixels along y.
    picture.fill([&](vec2 p) { return shape(p - vec2(0, 7)) - border; }, vec3(0.2f, 0.1f, 0.4f), 0.30f, 14);
    // Taking `border` off the distance moves the edge outwards by as much, so the violet shows
    // that far around the white.
    picture.fill([&](vec2 p) { return shape(p) - border; }, violet);
    picture.fill(shape, vec3(1));
}

// The guides point to the right; turn them.

Picture dot() {
    Picture picture(128, 128);
    const auto round = [](float radius) { return [=](vec2 p) { return glm::distance(p, vec2(64)) - radius; }; };
    // A faint disc of radius 56 lies behind the guide, whose border ends at 30 + 8 = 38. The
    // violet core of 15 goes on last, or the white would hide it.
    picture.fill(round(56), vec3(1), 0.35f);
    drawGuide(picture, round(30), 8);
    picture.fill(round(15), violet);
    return picture;
}

/// Dashes in a circle. The first lies `turned` by so many radians.
Picture ring(int size, float radius, int dashes, float dash, float stroke, float turned = 0) {
    Picture picture(size, size);
    // The stroke also serves as the border, so a ring reaches `radius` + 2 * `stroke` from its
    // middle, plus its shadow. This has to stay below half of `size`, or the picture cuts it off:
    // 46 + 10 = 56 of 64 for the smallest.
    drawGuide(
        picture,
        [=](vec2 p) {
            const vec2 q = p - vec2(static_cast<float>(size) / 2);
            // `off` is the angle to the middle of the nearest dash, and `along` the nearest angle
            // that still lies on that dash. With 8 dashes a step is 0.785, so an angle of 1.0
            // belongs to dash 1 and is off by 0.215; with dashes of 0.40 it is clamped to 0.2.
            // What follows is the distance to that point of the circle, which rounds the ends. A
            // whole number of steps fits into the circle, so the jump of atan2 at half a turn does
            // not show.
            const float step = glm::two_pi<float>() / static_cast<float>(dashes), angle = std::atan2(q.y, q.x) - turned,
                        off = angle - std::round(angle / step) * step, along = glm::clamp(off, -dash / 2, dash / 2);
            return radius * glm::distance(vec2(std::cos(off), std::sin(off)) * glm::length(q) / radius,
                                          vec2(std::cos(along), std::sin(along))) -
                   stroke;
        },
        stroke);
    return picture;
}

/// Points to the right; may be stretched in its length.
Picture arrow() {
    Picture picture(320, 112);
    drawGuide(
        picture,
        [](vec2 p) {
            // Starts farther away than any place in the picture, so that the first min() replaces
            // it. Three dashes, 60 apart, lead to a longer shaft and the two strokes of the tip.
            // They are joined into one shape before drawGuide(), so no border runs between shaft
            // and tip.
            float shape = 1e3f;
            for (const float x : {28.f, 88.f, 148.f}) shape = std::min(shape, line(p, {x, 52}, {x + 28, 52}, 10));
            shape = std::min(shape, line(p, {208, 52}, {272, 52}, 10));
            return std::min({shape, line(p, {246, 24}, {276, 52}, 11), line(p, {246, 80}, {276, 52}, 11)});
        },
        8);
    return picture;
}

/// A pull: chevrons that grow to the right.
Picture pull() {
    Picture picture(224, 160);
    for (int i = 0; i < 3; ++i) {
        // The last chevron is the largest: it starts at x = 158, reaches 50 to either side of y =
        // 76, and its tip is at 158 + 37.5 = 195.5. That leaves 28.5 of the 224 pixels for its
        // thickness and border, so a larger one needs a wider picture.
        const float x = 34 + 62 * static_cast<float>(i), high = 26 + 12 * static_cast<float>(i),
                    thick = 9 + 3 * static_cast<float>(i);
        drawGuide(
            picture,
            [=](vec2 p) {
                return std::min(line(p, {x, 76 - high}, {x + high * 0.75f, 76}, thick),
                                line(p, {x, 76 + high}, {x + high * 0.75f, 76}, thick));
            },
            8);
    }
    return picture;
}

// Surfaces

/// A tile with paw prints between dots.
Picture drape() {
    Picture picture(512, 512);
    const vec3 ground = vec3(0x9f, 0xe0, 0xd3) / 255.f, print = vec3(0xc9, 0xf2, 0xe9) / 255.f;
    picture.color([&](vec2 place) {
        // From -1..1 to 0..1 across the tile. No paw or dot touches an edge (the farthest toe ends
        // at 0.77 + 0.115 + 0.03 = 0.915), so copies can lie side by side without a cut print.
        const vec2 p = place / 2.f + 0.5f;
        float away = 1;
        for (const vec2& center : {vec2(0.27f, 0.27f), vec2(0.77f, 0.77f)}) {
            const vec2 q = p - center;
            // Stretching y by 1.25 before measuring makes the pad flatter than it is wide: 0.075
            // to the sides, but 0.06 up and down.
            away = std::min(away, glm::length(q * vec2(1, 1.25f)) - 0.075f);
            for (const vec2& toe :
                 {vec2(-0.095f, 0.06f), vec2(-0.036f, 0.115f), vec2(0.036f, 0.115f), vec2(0.095f, 0.06f)})
                away = std::min(away, glm::length(q - toe) - 0.030f);
        }
        for (const vec2& dot : {vec2(0.77f, 0.27f), vec2(0.27f, 0.77f)})
            away = std::min(away, glm::length(p - dot) - 0.025f);
        // The soft edge is 0.006 of the tile wide, about 3 of its 512 pixels.
        return vec4(glm::mix(print, ground, glm::smoothstep(-0.003f, 0.003f, away)), 1);
    });
    return picture;
}

// What is painted onto things. Faces are drawn as on the things that have real ones.

/// Rises by `height` in its middle.
float arc(vec2 p, vec2 middle, float width, float height, float radius) {
    // A negative `height` makes it sag instead. So a mouth of 0.09 frowns and one of -0.11 smiles.
    return arch(p, middle + vec2(0, height / 2), width, -height, radius);
}

/// What has become of a bump or a lump.
enum class Trouble { Cross, Burnt, Healed };

const vec3 creamOfPolyp(1.0f, 0.88f, 0.71f);

/// The round picture of a polyp, with a soft rim to its organ. `colorAt` gets places whose face is 1 wide.
Picture roundOfPolyp(const std::function<vec3(vec2)>& colorAt) {
    Picture picture(200, 200);
    picture.color([&](vec2 p) {
        const vec3 rim = glm::mix(creamOfPolyp, vec3(1.0f, 0.80f, 0.58f), 0.6f);
        // The rim takes over between 0.80 and 0.92, where the face's own places have reached 0.92
        // / 0.62 = 1.48. `colorAt` therefore has to give a proper colour well beyond 1.
        return vec4(glm::mix(colorAt(p / 0.62f), rim, glm::smoothstep(0.80f, 0.92f, glm::length(p))), 1);
    });
    return picture;
}

/// A line that winds out of its middle, up to `size` away.
float spiral(vec2 p, float size) {
    // `turns` is a whole number wherever the line runs, so the distance to the nearest whole
    // number, times the pitch, is the distance to the line. At half a turn atan2 jumps by a full
    // circle, which changes `turns` by exactly 1 and so leaves no seam. For a size of 0.18 the
    // pitch is 0.1125: to the right, the line is met in the middle and at 0.1125, and the next
    // winding at 0.225 is cut off by the second term.
    const float out = glm::length(p), pitch = size / 1.6f,
                turns = out / pitch - std::atan2(p.y, p.x) / glm::two_pi<float>();
    return std::max(std::abs(turns - std::round(turns)) * pitch - 0.030f, out - size);
}

/// Large white eyes, as all have who don't belong into a patient.
enum class Temper { Cross, Glad, Bored, Startled, Afraid, Singing, Dizzy };
// The face is built up in layers: body, cheeks, eyes, then brows and mouth in one go. Singing and
// dizzy faces have eyes of their own and return early, before the parts that the other tempers
// share.
Picture polyp(Temper temper, const vec3& body) {
    return roundOfPolyp([=](vec2 place) {
        // Its top is seen from the front.
        const vec2 q = place * 1.08f + vec2(0, 0.13f);
        const vec3 ink(0.29f, 0.20f, 0.28f);
        // Folds the left half onto the right, so that one eye, cheek or brow described in `m`
        // appears on both sides. What must not be mirrored uses `q`, with `side` to find the eye:
        // both glints sit on the left of their eyes, and both spirals wind the same way.
        const vec2 m(std::abs(q.x), q.y), eye(0.27f, 0.10f);
        const float side = q.x < 0 ? -1.f : 1.f;
        vec3 color = body;
        const auto cover = [&](const vec3& with, float distance) {
            color = glm::mix(with, color, glm::smoothstep(-0.014f, 0.016f, distance));
        };
        // An ellipse around `at`. The distance is exact only along x; elsewhere it is an estimate,
        // good enough for the narrow soft edge in `cover`.
        const auto spot = [&](vec2 at, vec2 half) { return (glm::length((m - at) / half) - 1) * half.x; };
        const bool isAfraid = temper == Temper::Afraid, isDizzy = temper == Temper::Dizzy;
        if (isDizzy)  // there is soot on its forehead and its chin
            for (const vec3& smudge : {vec3(-0.12f, 0.44f, 0.11f), vec3(0.02f, 0.49f, 0.08f),
                                       vec3(0.36f, -0.43f, 0.10f), vec3(0.47f, -0.38f, 0.07f)})
                color = glm::mix(vec3(0.48f, 0.38f, 0.38f), color,
                                 glm::smoothstep(0.5f, 1.2f, glm::distance(q, vec2(smudge)) / smudge.z));
        cover(isDizzy ? vec3(1.0f, 0.47f, 0.44f) : vec3(0.72f, 0.61f, 0.96f),
              spot({0.54f, -0.16f}, isDizzy ? vec2(0.15f, 0.10f) : vec2(0.12f, 0.075f)));
        // Closed eyes, raised brows and an open mouth. The tongue is the overlap of a low ellipse
        // and a mouth that is 0.03 smaller, so a dark rim stays around it.
        if (temper == Temper::Singing) {
            cover(ink, std::min({arc(m, {0.29f, 0.10f}, 0.15f, 0.10f, 0.036f),
                                 line(m, {0.20f, 0.36f}, {0.40f, 0.32f}, 0.036f), spot({0, -0.24f}, {0.20f, 0.23f})}));
            cover({1.0f, 0.50f, 0.56f}, std::max(spot({0, -0.38f}, {0.15f, 0.12f}), spot({0, -0.24f}, {0.17f, 0.20f})));
            return color;
        }
        cover(vec3(1), spot(eye, {0.215f, isAfraid || temper == Temper::Startled ? 0.27f : 0.23f}));
        if (isDizzy) {
            cover(ink,
                  std::min(spiral(q - vec2(eye.x * side, eye.y), 0.18f), arc(q, {0, -0.25f}, 0.15f, -0.11f, 0.036f)));
            return color;
        }
        cover(ink, spot(eye, isAfraid ? vec2(0.075f, 0.086f) : vec2(0.125f, 0.144f)));
        cover(vec3(1), glm::distance(q, vec2(eye.x * side - 0.042f, eye.y + 0.052f)) - (isAfraid ? 0.02f : 0.038f));
        // Tired lids hang over the eyes.
        if (temper == Temper::Bored && m.y > 0.14f) cover(body * 0.96f, spot(eye, {0.235f, 0.25f}));
        // Heights of the outer and inner ends of the brows. Cross ones drop to 0.42 - 0.17 = 0.25
        // towards the nose, afraid ones rise there to 0.54, and the others are level.
        const float brow = temper == Temper::Startled ? 0.47f
                           : temper == Temper::Bored  ? 0.30f
                                                      : 0.42f,
                    inner = temper == Temper::Cross ? brow - 0.17f
                            : isAfraid              ? brow + 0.12f
                                                    : brow;
        float face = line(m, {0.14f, inner}, {0.40f, brow}, 0.036f);
        // Each mouth is joined to the brows by min(), so all of it is inked at once. The trembling
        // one measures straight up to a sine wave, which overstates the distance where the wave is
        // steep; dividing by 1.5 makes up for about as much. Its last term grows quickly beyond
        // 0.19 and so ends the line on both sides.
        if (temper == Temper::Startled)
            face = std::min(face, spot({0, -0.26f}, {0.085f, 0.10f}));
        else if (isAfraid)  // its mouth trembles
            face = std::min(face, std::abs(q.y + 0.27f - 0.035f * std::sin(q.x * 38)) / 1.5f - 0.03f +
                                      5 * std::max(0.f, m.x - 0.19f));
        else if (temper == Temper::Bored)
            face = std::min(face, line(m, {0, -0.24f}, {0.13f, -0.24f}, 0.034f));
        else
            face = std::min(face, arc(q, {0, -0.25f}, 0.15f, temper == Temper::Glad ? -0.11f : 0.09f, 0.036f));
        cover(ink, face);
        return color;
    });
}

/// As pink as the heart that it becomes.
Picture healedPolyp() {
    Picture picture(200, 200);
    picture.color([](vec2 p) {
        // The edges are given from high to low, so this falls: 1 up to 0.20 from the middle of the
        // shine, 0 from 0.34 on.
        const float shine = glm::smoothstep(0.34f, 0.20f, glm::length((p - vec2(-0.34f, 0.36f)) / vec2(1, 0.7f)));
        const vec3 pink =
            glm::mix(vec3(1.0f, 0.58f, 0.68f), vec3(0.93f, 0.42f, 0.55f), glm::smoothstep(0.72f, 1.0f, glm::length(p)));
        return vec4(glm::mix(pink, vec3(1.0f, 0.84f, 0.88f), shine), 1);
    });
    return picture;
}

/// How far a place is from the nearest of some drops.
float toDrops(vec2 p) {
    // Larger than any distance within the picture. Each drop holds its middle in x and y and its
    // radius in z, and the result is negative inside a drop.
    float nearest = 9;
    for (const vec3& drop : {vec3(-0.34f, 0.30f, 0.15f), vec3(0.30f, 0.42f, 0.10f), vec3(0.44f, -0.08f, 0.14f),
                             vec3(-0.50f, -0.18f, 0.09f), vec3(-0.10f, -0.42f, 0.16f), vec3(0.02f, 0.06f, 0.08f),
                             vec3(0.28f, -0.48f, 0.07f), vec3(-0.08f, 0.62f, 0.07f)})
        nearest = std::min(nearest, glm::distance(p, vec2(drop)) - drop.z);
    return nearest;
}

/// Five tips, the first of which points up.
float star(vec2 p, float size) {
    constexpr float fifth = glm::two_pi<float>() / 5;
    // The angle is taken from the y axis and folded into half a fifth, so that a single straight
    // edge, from a tip to the dent beside it, describes all ten.
    const float angle = std::atan2(p.x, p.y), off = std::abs(angle - fifth * std::round(angle / fifth));
    const vec2 q = glm::length(p) * vec2(std::sin(off), std::cos(off)), tip(0, size),
               dent = 0.52f * size * vec2(std::sin(fifth / 2), std::cos(fifth / 2)), edge = dent - tip;
    // Distance to the line through that edge, positive outside. For a size of 1 the tip is (0, 1)
    // and the dent about (0.31, 0.42), which puts the middle of the star at about -0.47.
    return glm::dot(q - tip, glm::normalize(vec2(-edge.y, edge.x)));
}

/// Where a lump has performed: blueberry juice on the floor, burnt to caramel, and then a star like all great ones get.
Picture lumpStage(Trouble state) {
    Picture picture(256, 256);
    picture.color([=](vec2 p) {
        // `boards` is 0 along the middle of a board and 0.5 at a joint, where the darker tone is
        // mixed in.
        const float out = glm::length(p), boards = std::abs(glm::fract(p.y * 3.5f) - 0.5f);
        vec3 color = glm::mix(rgb(0xe3b98a), rgb(0xf3d3a8), glm::smoothstep(0.47f, 0.43f, boards));
        // The larger, darker star remains as a rim of 0.10 around the golden one. The place is
        // subtracted from the middle, so the first tip points to negative y.
        if (state == Trouble::Healed) {
            color = glm::mix(rgb(0xd9903c), color, glm::smoothstep(-0.01f, 0.02f, star(vec2(0, 0.05f) - p, 0.80f)));
            color = glm::mix(rgb(0xffcf4f), color, glm::smoothstep(-0.01f, 0.01f, star(vec2(0, 0.05f) - p, 0.70f)));
        } else {
            const vec4 stain = lumpStain(p, state == Trouble::Burnt);
            color = glm::mix(color, vec3(stain), stain.a);
        }
        return vec4(glm::mix(color, rgb(0xffe79a), glm::smoothstep(0.90f, 0.95f, out)), 1);
    });
    return picture;
}

/// What one sees through the neck of a bottle. Once the glass is clean, somebody looks back.
Picture bottleGlass(Trouble state) {
    Picture picture(256, 256);
    picture.color([=](vec2 p) {
        const bool isClean = state == Trouble::Healed;
        const float out = glm::length(p);
        vec3 color = isClean ? glm::mix(rgb(0x3b3170), rgb(0x2f6f66), glm::smoothstep(0.35f, 0.95f, out))
                             : glm::mix(rgb(0xc9f0dc), rgb(0x8fd6b3), glm::smoothstep(0.2f, 0.9f, out));
        if (!isClean) {
            const vec4 stain = lumpStain(p, state == Trouble::Burnt);
            return vec4(glm::mix(color, vec3(stain), stain.a), 1);
        }
        // Middle of a pair of eyes in x and y, and its scale in z.
        for (const vec3& pair : {vec3(-0.40f, -0.20f, 1.25f), vec3(0.38f, -0.34f, 1.15f), vec3(0.06f, 0.24f, 1.4f)})
            for (const float side : {-1.f, 1.f}) {
                // Dividing by the scale lets the same numbers serve all pairs. At 1.25 the two
                // eyes are 0.25 * 1.25 = 0.31 apart.
                const vec2 q = (p - vec2(pair)) / pair.z - vec2(0.125f * side, 0);
                const auto spot = [&](const vec3& with, vec2 at, vec2 half) {
                    color = glm::mix(with, color, glm::smoothstep(-0.1f, 0.1f, glm::length((q - at) / half) - 1));
                };
                spot(vec3(1), {0, 0}, {0.11f, 0.145f});
                spot(rgb(0x4a3348), {0, 0.02f}, {0.062f, 0.078f});
                spot(vec3(1), {-0.02f, 0.05f}, vec2(0.022f));
            }
        return vec4(color, 1);
    });
    return picture;
}

// Shared by the quilt and the hollow, whose rim has to vanish in the quilt. Change it for both.
const vec3 quiltBlue = rgb(0xb9dcff);

/// Goes on and on: cushions between seams that cross, with a button on every other crossing.
Picture quilt() {
    Picture picture(256, 256);
    picture.color([](vec2 p) {
        // Mirroring in both axes makes opposite edges alike, so the tile repeats without a seam.
        // The seams are the two diagonals: they cross in the middle, under the button, and again
        // at the corners, where there is none.
        const vec2 q = glm::abs(p);
        const float seam = std::abs(q.x - q.y), along = glm::fract(4 * (q.x + q.y));
        vec3 color = glm::mix(rgb(0x8dbcf4), quiltBlue, glm::smoothstep(0.f, 0.30f, seam));
        // Stitches run on both sides of a seam, 0.10 away from it in `seam`. max() keeps only what
        // is both near that line and within the dash, which fills 0.64 of each repeat.
        const float stitch = std::max(std::abs(seam - 0.10f) - 0.018f, 0.12f * (std::abs(along - 0.5f) - 0.32f));
        color = glm::mix(vec3(1), color, glm::smoothstep(-0.01f, 0.01f, stitch));
        return vec4(glm::mix(rgb(0xffd66b), color, glm::smoothstep(0.12f, 0.15f, glm::length(q))), 1);
    });
    return picture;
}

/// The dent that something large has left in a quilt.
Picture hollow() {
    Picture picture(256, 256);
    picture.color([](vec2 p) {
        const vec3 deep(0.66f, 0.60f, 0.95f);
        return vec4(glm::mix(deep, quiltBlue, glm::smoothstep(0.45f, 0.95f, glm::length(p))), 1);
    });
    return picture;
}

/// Tints bones: clean, or smeared with the jam of the fall.
Picture boneTint(bool isClean) {
    Picture picture(256, 256);
    picture.color([=](vec2 p) {
        // Coarse noise makes the patches and finer noise frays them. The weights add up to 1, so
        // the thresholds keep their meaning as long as that sum does.
        const float smear = glm::smoothstep(0.60f, 0.66f, 0.6f * noise(p * 11.f + 13.f) + 0.4f * noise(p * 25.f));
        return vec4(isClean ? vec3(1) : glm::mix(vec3(0.97f), vec3(0.66f, 0.66f, 0.96f), smear), 1);
    });
    return picture;
}

}  // namespace

vec4 lumpStain(vec2 p, bool isBurnt) {
    // The outline waves by up to 0.075, so the stain ends between about 0.73 and 0.905 from the
    // middle. 7 and 11 are whole numbers, which closes the outline where atan2 jumps.
    const float out = glm::length(p), around = std::atan2(p.y, p.x), far = glm::smoothstep(0.2f, 0.8f, out),
                juice = out + 0.05f * std::sin(around * 7) + 0.025f * std::sin(around * 11 + 2);
    // Burning changes the colours alone; outline and drops stay where they were, so both states
    // fit onto each other.
    const vec3 stain = isBurnt ? glm::mix(vec3(0.98f, 0.80f, 0.54f), vec3(0.84f, 0.58f, 0.36f), far)
                               : glm::mix(vec3(0.50f, 0.55f, 0.96f), vec3(0.40f, 0.43f, 0.86f), far),
               drop = isBurnt ? vec3(0.80f, 0.55f, 0.34f) : vec3(0.64f, 0.68f, 1);
    // The colour is not multiplied by its alpha. Callers mix it in by `a`, as lumpStage() does.
    return vec4(glm::mix(drop, stain, glm::smoothstep(-0.02f, 0.01f, toDrops(p))),
                glm::smoothstep(0.83f, 0.80f, juice));
}

void saveSurgeryPictures(const std::filesystem::path& folder) {
    dot().save(folder / "guide_dot.png");
    // Where a cut ends; around a spot, whose neighbours have theirs; and around something large.
    ring(128, 46, 8, 0.40f, 5).save(folder / "guide_end.png");
    // An eighth of a turn puts the four dashes on the diagonals and leaves the gaps above, below
    // and at the sides.
    ring(256, 104, 4, 0.58f, 7, glm::quarter_pi<float>()).save(folder / "guide_ring.png");
    ring(512, 236, 18, 0.20f, 6.5f).save(folder / "guide_loop.png");
    arrow().save(folder / "guide_arrow.png");
    pull().save(folder / "guide_pull.png");

    drape().save(folder / "drape.png");
    // Each state gives a stage and a bottle, and its name becomes the end of both file names.
    for (const auto& [state, name] : {std::pair(Trouble::Cross, "cross"), std::pair(Trouble::Burnt, "burnt"),
                                      std::pair(Trouble::Healed, "healed")}) {
        lumpStage(state).save(folder / (std::string("lump_stage_") + name + ".png"));
        bottleGlass(state).save(folder / (std::string("bottle_glass_") + name + ".png"));
    }
    quilt().save(folder / "quilt.png");
    hollow().save(folder / "lump_bed_hollow.png");
    const std::pair<const char*, std::pair<Temper, vec3>> polyps[]{
        {"cross", {Temper::Cross, {0.50f, 0.56f, 0.94f}}},
        {"glad", {Temper::Glad, {0.46f, 0.65f, 0.96f}}},
        {"bored", {Temper::Bored, {0.48f, 0.53f, 0.95f}}},
        {"startled", {Temper::Startled, {0.64f, 0.54f, 0.96f}}}};
    for (const auto& [name, looks] : polyps) {
        const auto& [temper, body] = looks;
        polyp(temper, body).save(folder / (std::string("polyp_") + name + ".png"));
        // The same body colour as above, so a polyp keeps its colour when it takes fright.
        polyp(Temper::Afraid, body).save(folder / (std::string("polyp_") + name + "_afraid.png"));
    }
    // The tenor has the body of the glad polyp and the soprano that of the startled one. The
    // colours are repeated here, so change them in both places.
    polyp(Temper::Singing, {0.46f, 0.65f, 0.96f}).save(folder / "polyp_tenor.png");
    polyp(Temper::Singing, {0.64f, 0.54f, 0.96f}).save(folder / "polyp_soprano.png");
    // Under the laser it gets too hot for all of them, until they have had too much sun.
    polyp(Temper::Startled, {1.0f, 0.78f, 0.50f}).save(folder / "polyp_singed.png");
    polyp(Temper::Dizzy, {1.0f, 0.68f, 0.42f}).save(folder / "polyp_burnt.png");
    healedPolyp().save(folder / "polyp_healed.png");
    boneTint(true).save(folder / "bone_clean.png");
    boneTint(false).save(folder / "bone_smeared.png");
}

}  // namespace tools

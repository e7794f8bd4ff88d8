/*
 * Each picture is a function from a place to a colour, sampled over the whole image and saved as a
 * PNG. The skins start from shaved skin; a wound's record then adds its own ground, soreness,
 * marks and dirt in a fixed order, and a washed version stops before the dirt. Shapes are signed
 * distances, negative inside, which smoothstep turns into soft edges, often with its limits
 * swapped so that it falls as the distance grows. The list of pictures is built first and then
 * shared out among threads, so the painting functions must not change anything they share.
 */
#include "textures/wound_pictures.h"

#include "media/noise.h"
#include "textures/picture.h"
#include "textures/skin_sights.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <future>
#include <string>
#include <thread>

namespace tools {
namespace {

using glm::vec2, glm::vec3, glm::vec4;

/// Half of the net of a small wound and of what is shaved of it, twice as large as in the game; the cut lies in its
/// middle.
const vec2 skinHalf(3.1f, 2.1f), shavedHalf(1.62f, 0.92f), bare(9);

/// A shaved place, with short hairs where the fur begins.
vec3 skinAt(vec2 p, vec2 shaved = shavedHalf) {
    const vec3 skin(0.99f, 0.79f, 0.71f), shadeOfFur(0.86f, 0.74f, 0.65f);
    // The sixth powers make `out` a rounded rectangle that is 1 on the border of the shaved place.
    // With `bare`, even the picture's edge at x = 3.1 gives only 3.1 / 9 = 0.34, well below 0.72,
    // so that no fur appears.
    const vec2 part = p / shaved, squared = part * part;
    const float blotch = 0.6f * noise(p * 2.2f) + 0.4f * noise(p * 5.f + 9.f),
                out = std::pow(glm::dot(squared * squared, squared), 1 / 6.f);
    const vec3 color = glm::mix(skin * vec3(1.0f, 1.05f, 1.04f), skin * vec3(1.0f, 0.95f, 0.94f), blotch);
    const float edge = glm::smoothstep(0.72f, 1.05f, out);
    // The fine noise is only worked out where the fur begins, since elsewhere it would be
    // multiplied by zero.
    const float stubble = edge > 0 ? edge * glm::smoothstep(0.66f, 0.8f, noise(p * vec2(75, 60))) : 0;
    return glm::mix(color, shadeOfFur, std::max(0.3f * stubble, glm::smoothstep(1.03f, 1.16f, out)));
}

/// Opens from a point to its widest and closes to a point again, bowing aside in the middle.
struct Slit {
    vec2 from, to;
    // `wide` is half the opening at its widest. `bow` is the sideways shift in the middle, in the
    // same units as the places.
    float wide = 0.042f, bow = 0;
};

/// How far a point is from a mark, and how much of the light from the upper left reaches it there.
struct ToMark {
    // 9 stands for no mark at all: it is far beyond every distance at which something is painted.
    float distance = 9, light = 0;
};

// The light goes along with the distance, so a place is lit by the mark it is nearest to. On a tie
// the first one stays.
ToMark nearer(const ToMark& a, const ToMark& b) { return b.distance < a.distance ? b : a; }

// Measures in the slit's own directions, along it and aside. `from` and `to` must differ, as the
// way between them is divided by its length.
ToMark toSlit(vec2 p, const Slit& slit) {
    const vec2 way = slit.to - slit.from;
    const float length = glm::length(way);
    const vec2 ahead = way / length, aside(-ahead.y, ahead.x), q = p - slit.from;
    const float along = glm::dot(q, ahead) / length, t = glm::clamp(along, 0.f, 1.f);
    // The power 0.85 moves the widest place ahead of the middle, to t = 0.44. At t = 1 the sine of
    // the rounded pi comes out slightly below zero, and without the max its fractional power would
    // be NaN.
    const float half = slit.wide * std::pow(std::max(0.f, std::sin(glm::pi<float>() * std::pow(t, 0.85f))), 0.65f),
                across = glm::dot(q, aside) - 4 * slit.bow * t * (1 - t);
    // Zero beside the slit. Past an end, where opening and bow are both zero, the distance is
    // simply that to the end point.
    const float beyond = std::abs(along - t) * length;
    return {beyond > 0 ? glm::length(vec2(beyond, across)) : std::abs(across) - half,
            glm::smoothstep(-0.9f, 0.7f, -across / std::max(half, 0.01f))};
}

/// A tooth went in straight, so that only its far side catches some light.
ToMark toHole(vec2 p, vec2 at, float radius) {
    // Measured in radii, so that the light falls alike on small and large holes; the distance is
    // scaled back afterwards.
    const vec2 q = (p - at) / radius;
    return {(glm::length(q) - 1) * radius,
            0.75f * glm::smoothstep(0.1f, 1.2f, glm::dot(q, glm::normalize(vec2(1, 1))))};
}

/// A kind of wound, as it shows on the skin.
struct Cause {
    // Becomes part of the file's name, so two causes must not share one: their pictures would be
    // written to the same file. The fields must also keep their order, because the designated
    // initializers below follow it.
    std::string name;
    vec2 shaved = shavedHalf;
    /// Half the length of the torn seam, and how far it goes to and fro; 0 for what has no seam yet.
    float seam = 0.61f, zigzag = 0;
    /// How sore the skin around is.
    float rose = 0.3f;
    std::vector<Slit> slits = {};
    // x and y are the middle, z is the radius.
    std::vector<vec3> holes = {};
    // Lies only on the unwashed picture. A cause that doesn't name its dirt gets soil.
    enum class Dirt { None, Soil, Splinters, Glass, Leaves } dirt = Dirt::Soil;
    /// What lies below the soreness.
    std::function<vec3(vec2, const vec3&, bool isClean)> ground = {};
    /// A sewn hem runs around the cut, as around a limb that is held open.
    bool hasHem = false;
    /// There is a second picture of it, when it has been washed.
    bool isWashed = true;
};

/// A zigzag with soft corners, along a seam that is so long.
float zigzagAt(float x, float half, float high) {
    // The arcsine straightens the wave into a zigzag, and 0.96 keeps its corners soft; asin(0.96)
    // is about 1.29, so the height still comes to `high`. Two and a half waves fit between the
    // ends, and the last factor lets them fade out just beyond.
    return high * std::asin(0.96f * std::sin(2.5f * glm::pi<float>() * x / half)) / 1.29f *
           glm::smoothstep(1.15f, 0.9f, std::abs(x) / half);
}

// Gives 9 without a seam, so that nothing that depends on it is painted.
float toSeam(vec2 p, const Cause& cause) {
    if (cause.seam <= 0) return 9;
    // The place is shifted instead of bending the seam, so a straight line is enough. On the
    // slopes of the zigzag the result is therefore a little more than the true distance.
    const vec2 q(p.x, p.y - (cause.zigzag > 0 ? zigzagAt(p.x, cause.seam, cause.zigzag) : 0));
    return line(q, {-cause.seam, 0}, {cause.seam, 0}, 0);
}

/// White, with a thread of the lining's colour. Closed, it leaves a fine seam.
void addHem(vec3& color, vec2 p, const Cause& cause, float seam) {
    constexpr float wide = 0.17f, thread = 0.10f, dash = 0.11f;
    // Length along the thread, which the dashes are counted by. Around an end it grows with the
    // angle times the thread's radius of 0.10, so the dashes keep their length in the curve, where
    // plain x would stretch them.
    const float beyond = std::max(std::abs(p.x) - cause.seam, 0.f),
                along = std::min(std::abs(p.x), cause.seam) + thread * std::atan2(beyond, std::abs(p.y));
    color = glm::mix(color, rgb(0xfff7ea), glm::smoothstep(wide, wide - 0.012f, seam));
    // Of every 0.11 the thread shows for 0.066 and is hidden for the rest.
    if (glm::fract(along / dash) < 0.6f)
        color = glm::mix(color, rgb(0x8c7be0), glm::smoothstep(0.026f, 0.014f, std::abs(seam - thread)));
    color = glm::mix(color, rgb(0xc4b6f2), glm::smoothstep(0.022f, 0.010f, seam));
}

// Without slits and holes this stays at the distance of 9.
ToMark toMarks(vec2 p, const Cause& cause) {
    ToMark nearest;
    for (const Slit& slit : cause.slits) nearest = nearer(nearest, toSlit(p, slit));
    for (const vec3& hole : cause.holes) nearest = nearer(nearest, toHole(p, hole, hole.z));
    return nearest;
}

// `turn` is an angle in radians. For leaves, `radius` is half the length.
struct Crumb {
    vec2 at;
    float radius, turn;
};

/// Scattered around the seam, but not into it.
std::vector<Crumb> crumbs(std::size_t count) {
    // Tries places in a fixed sequence until enough are accepted, so each run gives the same ones,
    // and a shorter list is the beginning of a longer one. Nothing else ends the loop: `count`
    // must fit into the field of 1.8 by 0.9 at gaps of 0.2.
    std::vector<Crumb> all;
    for (float i = 1; all.size() < count; ++i) {
        // The attempt's number and the salt together stand in for a random number from 0 to 1; a
        // different salt is needed for each property, or they would go hand in hand.
        const auto chance = [i](float salt) { return glm::fract(std::sin(i * 12.99f + salt * 78.23f) * 4375.85f); };
        const vec2 at((chance(1) * 2 - 1) * 0.9f, (chance(2) * 2 - 1) * 0.45f);
        const bool isAlone = std::ranges::none_of(all, [&](const Crumb& c) { return glm::distance(c.at, at) < 0.2f; });
        if (std::abs(at.y) > 0.11f && isAlone) all.push_back({at, 0.018f + 0.020f * chance(3), chance(4) * 6.3f});
    }
    return all;
}

void addSoil(vec3& color, vec2 p) {
    // Made once, by whichever thread comes first; the language lets the others wait for it.
    static const std::vector<Crumb> soil = crumbs(10);
    for (const Crumb& crumb : soil) {
        const vec2 q = p - crumb.at;
        const float away =
            glm::length(q) * (1 + 0.12f * std::sin(3 * std::atan2(q.y, q.x) + crumb.turn)) - crumb.radius;
        // The shade on the skin begins at just this distance, so skipping leaves nothing out. A
        // wider shade needs a wider limit here.
        if (away > 0.03f) continue;
        color *= glm::mix(vec3(1), vec3(0.90f, 0.80f, 0.80f), glm::smoothstep(0.03f, 0.f, away));
        const vec3 earth =
            glm::mix(rgb(0xcc9e80), rgb(0x8f6661), glm::smoothstep(-0.8f, 0.8f, (q.x + q.y) / crumb.radius));
        color = glm::mix(earth, color, glm::smoothstep(-0.004f, 0.004f, away));
    }
}

/// Splinters or triangles of what has got stuck.
void addChips(vec3& color, vec2 p, bool isGlass) {
    static const std::vector<Crumb> chips = crumbs(8);
    for (const Crumb& chip : chips) {
        // Radii from 0.018 to 0.038 become sizes from 0.03 to 0.056, and for glass up to 0.081.
        const float size = (0.03f + 1.3f * (chip.radius - 0.018f)) * (isGlass ? 1.45f : 1.f);
        const vec2 way(std::cos(chip.turn), std::sin(chip.turn)), r = p - chip.at;
        // Turned into the chip's own directions and measured in its size, so the numbers below
        // hold for chips of any size.
        const vec2 q = vec2(glm::dot(r, way), glm::dot(r, vec2(-way.y, way.x))) / size;
        // Glass is what lies behind three straight edges, a triangle with a corner at (0, 1). A
        // splinter is a wedge: half its thickness is 0.3 - 0.22 x, thus 0.52 at one end and 0.08
        // at the other.
        const float away =
            isGlass ? std::max({-q.y - 0.5f, 0.87f * q.x + 0.5f * q.y - 0.5f, -0.87f * q.x + 0.5f * q.y - 0.5f})
                    : std::max(std::abs(q.y) + 0.22f * q.x - 0.3f, std::abs(q.x) - 1.f);
        if (away > 1) continue;
        color *= glm::mix(vec3(1), vec3(0.90f, 0.80f, 0.82f), glm::smoothstep(0.8f, 0.f, away));
        vec3 chipColor = glm::mix(rgb(0xfad494), rgb(0xc28554), glm::smoothstep(-0.2f, 0.3f, q.y));
        if (isGlass) {
            chipColor = glm::mix(rgb(0xbdf2ff), rgb(0x4db8e6), glm::smoothstep(-0.2f, -0.08f, away));
            // A short white glint across the pane.
            chipColor =
                glm::mix(vec3(1), chipColor, glm::smoothstep(0.05f, 0.12f, line(q, {-0.12f, -0.2f}, {0.05f, 0.1f}, 0)));
        }
        color = glm::mix(chipColor, color, glm::smoothstep(-0.05f, 0.05f, away));
    }
}

/// What a hedge has left.
void addLeaves(vec3& color, vec2 p) {
    for (const Crumb& leaf : {Crumb{{-0.62f, 0.20f}, 0.115f, 0.5f}, Crumb{{0.16f, 0.23f}, 0.090f, 2.5f},
                              Crumb{{0.58f, 0.45f}, 0.100f, -0.4f}, Crumb{{-0.30f, -0.45f}, 0.105f, 2.9f},
                              Crumb{{0.50f, -0.22f}, 0.095f, 0.7f}}) {
        const vec2 way(std::cos(leaf.turn), std::sin(leaf.turn)), r = p - leaf.at;
        const vec2 q = vec2(glm::dot(r, way), glm::dot(r, vec2(-way.y, way.x))) / leaf.radius;
        // Two arcs that meet in points.
        const float away = glm::length(vec2(q.x, std::abs(q.y) + 0.75f)) - 1.25f;
        // In units of the leaf's radius: the points lie at x = 1, where the length of (1, 0.75) is
        // just 1.25, and in the middle the leaf reaches to y = 0.5. The shade ends at 0.35, before
        // this limit.
        if (away > 0.5f) continue;
        color *= glm::mix(vec3(1), vec3(0.88f, 0.82f, 0.84f), glm::smoothstep(0.35f, 0.f, away));
        // A pale rib stays along the middle, where y is under 0.03.
        const vec3 green = glm::mix(rgb(0x9ccf5a), rgb(0x5fae58), glm::smoothstep(-0.02f, 0.05f, q.y)),
                   leafColor = glm::mix(rgb(0xd8efa0), green, glm::smoothstep(0.03f, 0.07f, std::abs(q.y)));
        color = glm::mix(leafColor, color, glm::smoothstep(-0.04f, 0.04f, away));
    }
}

// Each layer covers the ones before it, so their order matters: skin, ground, soreness, pale rims,
// marks and at last the dirt.
vec3 skinWith(const Cause& cause, vec2 p, bool isClean) {
    vec3 color = skinAt(p, cause.shaved);
    // Seams, marks and dirt don't reach this far, so their distances are spared, but the ground
    // may: the ear's dish does. As soreness spreads by 0.22, a seam longer than about 1.98 to each
    // side would be clipped here.
    if (std::abs(p.x) > 2.2f || std::abs(p.y) > 1.5f) return cause.ground ? cause.ground(p, color, isClean) : color;
    if (cause.ground) color = cause.ground(p, color, isClean);
    const float seam = toSeam(p, cause);
    ToMark mark = toMarks(p, cause);
    // Washing shrinks the marks by 0.022 on all sides. A claw's slit of 0.036 keeps 0.014, while a
    // thorn's of 0.020 stays just above zero and leaves only a faint line.
    if (isClean) mark.distance += 0.022f;
    color =
        glm::mix(color, rgb(0xff878c),
                 (isClean ? 0.28f : 1.f) * cause.rose * glm::smoothstep(0.22f, 0.03f, std::min(seam, mark.distance)));
    color = glm::mix(color, rgb(0xffe6cc), 0.9f * glm::smoothstep(0.044f, 0.032f, seam));
    // The washed picture ends here, without hem, open marks or dirt.
    if (isClean) {
        color = glm::mix(color, rgb(0xffd6c2), 0.8f * glm::smoothstep(0.026f, 0.012f, seam));
        return glm::mix(color, rgb(0xfa9999), 0.55f * glm::smoothstep(0.008f, -0.008f, mark.distance));
    }
    if (cause.hasHem) addHem(color, p, cause, seam);
    // The pale rim comes before the mark itself, which then covers its inner part.
    color = glm::mix(color, rgb(0xffe6cc), glm::smoothstep(0.030f, 0.018f, mark.distance));
    color = glm::mix(glm::mix(rgb(0x8061cc), rgb(0xccbaff), mark.light), color,
                     glm::smoothstep(-0.004f, 0.004f, mark.distance));
    if (cause.dirt == Cause::Dirt::Soil) addSoil(color, p);
    if (cause.dirt == Cause::Dirt::Leaves) addLeaves(color, p);
    if (cause.dirt == Cause::Dirt::Splinters || cause.dirt == Cause::Dirt::Glass)
        addChips(color, p, cause.dirt == Cause::Dirt::Glass);
    return color;
}

/// What a fall on gravel leaves: no cut, but many light dashes.
vec3 grazed(vec2 p, const vec3& skin, bool isClean) {
    const float strength = isClean ? 0.35f : 1.f;
    vec3 color = glm::mix(skin, rgb(0xff878c),
                          0.55f * strength * glm::smoothstep(1.1f, 0.75f, glm::length(p / vec2(0.80f, 0.46f))));
    for (int row = 0; row < 6; ++row)
        for (int i = 0; i < 3; ++i) {
            // The seed differs for each of the 18 dashes, and the salt tells length and shift
            // apart.
            const auto chance = [&](float salt) {
                return glm::fract(std::sin(static_cast<float>(row * 3 + i) * 31.7f + salt) * 437.58f);
            };
            // The rows lie from -0.26 to 0.26 and the columns 0.42 apart, each dash shifted by up
            // to 0.06, so the outermost ends stay within the sore oval.
            const float y = (static_cast<float>(row) - 2.5f) * 0.105f, half = 0.1f + 0.05f * chance(1),
                        x = (static_cast<float>(i) - 1) * 0.42f + 0.12f * (chance(2) - 0.5f);
            const ToMark dash = toSlit(p, {{x - half, y}, {x + half, y + 0.03f}, 0.017f});
            color = glm::mix(color, rgb(0xe65c75), 0.9f * strength * glm::smoothstep(0.006f, -0.006f, dash.distance));
        }
    return color;
}

/// Springs have left their metal on both sides of the seam, and stars where they pricked.
vec3 sprung(vec2 p, const vec3& skin, bool isClean) {
    // Encloses all that is painted below; the star on the right ends near x = 0.98. If one moves
    // further out, these limits must follow.
    if (std::abs(p.x) > 1.1f || std::abs(p.y) > 0.75f) return skin;
    const float share = isClean ? 0.3f : 0.95f;
    float away = 9;
    for (const float side : {-1.f, 1.f}) {
        // Corners of a zigzag, even ones at 0.39 from the middle and odd ones at 0.28. Eight
        // strokes need nine of them.
        const auto at = [side](int i) {
            return vec2(0.13f * static_cast<float>(i) - 0.52f, side * (i % 2 == 0 ? 0.39f : 0.28f));
        };
        for (int i = 0; i < 8; ++i) away = std::min(away, line(p, at(i), at(i + 1), 0.016f));
    }
    vec3 color = glm::mix(skin, rgb(0x8c9fe8), share * glm::smoothstep(0.006f, -0.006f, away));
    for (const vec2& pricked : {vec2(-0.79f, 0.15f), vec2(0.09f, 0.49f), vec2(0.80f, -0.03f)}) {
        const vec2 q = p - pricked;
        // The absolute cosine of 2.5 times the angle peaks five times around, and has no jump
        // where atan2 goes from pi to -pi. The outline, where `out` is 1, lies at 0.17 on the
        // spikes and at 0.077 between them.
        const float spike = std::pow(std::abs(std::cos(2.5f * (std::atan2(q.y, q.x) + 0.16f))), 2.5f),
                    out = glm::length(q) / (0.17f * glm::mix(0.45f, 1.f, spike));
        const vec3 star = glm::mix(glm::mix(rgb(0xfff6c8), rgb(0xffdc5e), std::min(out / 0.7f, 1.f)), rgb(0xf59a2e),
                                   glm::smoothstep(0.68f, 0.74f, out));
        color = glm::mix(color, star, share * glm::smoothstep(1.03f, 0.97f, out));
    }
    return color;
}

vec3 sore(vec2 p, const vec3& skin, bool isClean) {
    // Makes the border uneven, so that it doesn't look like a drawn oval.
    const float wave = 0.05f * std::sin(p.x * 9) * std::sin(p.y * 8);
    return glm::mix(skin, rgb(0xff878c),
                    (isClean ? 0.15f : 0.6f) * glm::smoothstep(1.05f, 0.5f, glm::length(p / vec2(1.3f, 0.62f)) + wave));
}

/// An ear's rosy dish.
vec3 inEar(vec2 p, const vec3& skin, bool) {
    const vec3 dish =
        glm::mix(skin, rgb(0xed999e),
                 0.75f * glm::smoothstep(1.1f, 0.5f, glm::length((p - vec2(-0.54f, 1.30f)) / vec2(0.72f, 1.15f))));
    // Two folds run up from its depth, beside the rim: the near one is lit, and throws a shade on the dish.
    const vec2 q = p - vec2(-0.36f, -0.05f);
    // The angle is counted from straight down, so its jump lies straight up, where `seen` is
    // already zero and no break shows in the folds.
    const float around = std::atan2(q.x, -q.y), out = glm::length(q / vec2(0.85f, 1.15f)),
                seen = glm::smoothstep(1.9f, 1.3f, std::abs(around + 0.9f));
    const auto ridge = [&](float at, float wide) { return seen * std::exp(-std::pow((out - at) / wide, 2.f)); };
    const vec3 shaded = glm::mix(dish, rgb(0xe07f8c), 0.65f * ridge(0.64f, 0.06f));
    return glm::mix(shaded, rgb(0xffe3d8), 0.75f * ridge(0.76f, 0.07f));
}

/// The lining of a wound is quilted like a coat's.
vec3 quilt(vec2 part) {
    // Lines where the sum or the difference of both is a whole number cross each other and leave
    // diamonds.
    const float along = 7 * part.x, across = 0.8f * part.y;
    const auto toSeam = [](float at) { return std::abs(at - std::round(at)); };
    const float away = std::min(toSeam(along + across), toSeam(along - across));
    // The root rises steeply at a seam and flattens towards the middle, which looks padded: a
    // quarter of the way in, the colour is already halfway to white.
    const float cushion = std::sqrt(std::min(2 * away, 1.f));
    return glm::mix(rgb(0x9a8ad8), vec3(1), std::max(cushion, glm::smoothstep(0.84f, 0.90f, std::abs(part.y))));
}

std::vector<Slit> nicks(std::initializer_list<vec2> from, vec2 way, float wide, float bow) {
    std::vector<Slit> all;
    for (const vec2& place : from)
        all.push_back({place, place + vec2(way.x, std::copysign(way.y, -place.y)), wide, bow});
    return all;
}

// Three teeth, mirrored into all four quarters, give twelve holes; the outermost are the largest.
std::vector<vec3> toothMarks() {
    std::vector<vec3> all;
    for (const vec3& tooth : {vec3(0.16f, 0.453f, 0.050f), vec3(0.48f, 0.399f, 0.050f), vec3(0.80f, 0.29f, 0.088f)})
        for (const vec2& side : {vec2(1, 1), vec2(-1, 1), vec2(1, -1), vec2(-1, -1)})
            all.emplace_back(tooth.x * side.x, tooth.y * side.y, tooth.z);
    return all;
}

Cause bite() { return {.name = "bite", .seam = 0, .holes = toothMarks()}; }

/// What is left of a bite when it is cut open.
vec3 bitten(vec2 p, const vec3&, bool) {
    // Paints the whole washed bite anew and drops the skin it is given, so the shaved place comes
    // from the bite and not from the cause that uses this. It can't call itself, because a bite
    // has no ground of its own.
    static const Cause before = bite();
    return skinWith(before, p, true);
}

/// What presses the skin up, for the meshes that `wounds.json` has over it: before the cut, and after.
void addSights(std::vector<Cause>& causes, float cutSeam) {
    const vec2 shaved(1.68f, 1.f);
    const std::pair<const char*, vec3 (*)(vec2, const vec3&, bool)> sights[] = {
        {"button", buttonBelow}, {"ball", ballBelow}, {"drum", drumSkin},        {"bruise", frowningBruise},
        {"cloud", thundercloud}, {"hip", steppedHip}, {"chest", breathlessChest}};
    for (const auto& [name, sight] : sights) {
        // After the cut the sight is painted as washed, whatever is asked for. Only the button has
        // a painter of its own for this.
        const auto besideCut = [seen = sight == buttonBelow ? buttonBesideCut : sight](vec2 p, const vec3& skin, bool) {
            return seen(p, skin, true);
        };
        // Each sight gives three pictures, such as skin_button, skin_button_clean and
        // skin_button_cut.
        causes.push_back({.name = name, .shaved = shaved, .seam = 0, .dirt = Cause::Dirt::None, .ground = sight});
        causes.push_back({.name = std::string(name) + "_cut",
                          .shaved = shaved,
                          .seam = cutSeam,
                          .rose = 0,
                          .dirt = Cause::Dirt::None,
                          .ground = besideCut,
                          .isWashed = false});
    }
}

// What an entry leaves out keeps the default of its field: "claws" has a straight seam of 0.61 to
// each side, some soreness and soil.
std::vector<Cause> causes() {
    using enum Cause::Dirt;
    /// As long as the scalpel's cut.
    constexpr float cutSeam = 1.13f;
    // Close to the seam, so that the frame around it doesn't cut them.
    const std::vector<Slit> claws{{{-0.42f, 0.165f}, {0.24f, 0.175f}, 0.036f, 0.02f},
                                  {{-0.24f, -0.185f}, {0.42f, -0.175f}, 0.036f, 0.02f}};
    const std::vector<Slit> thorns{
        {{-0.80f, 0.32f}, {-0.24f, 0.44f}, 0.020f},  {{-0.08f, 0.30f}, {0.46f, 0.40f}, 0.020f},
        {{0.48f, 0.24f}, {0.84f, 0.30f}, 0.020f},    {{-0.84f, -0.24f}, {-0.46f, -0.31f}, 0.020f},
        {{-0.36f, -0.30f}, {0.24f, -0.42f}, 0.020f}, {{0.26f, -0.27f}, {0.80f, -0.38f}, 0.020f}};
    const std::vector<Slit> wire =
        nicks({{-0.62f, 0.34f}, {0.86f, 0.33f}, {-1.10f, -0.30f}, {0.86f, -0.34f}}, {0.22f, 0.10f}, 0.028f, 0.015f);
    std::vector<Cause> all{
        {.name = "claws", .slits = claws},
        {.name = "paw_claws", .shaved = bare, .zigzag = 0.07f, .slits = claws},
        bite(),
        {.name = "fence", .shaved = {1.96f, 1.0f}, .seam = 1.56f, .zigzag = 0.11f, .slits = wire, .ground = crocodile},
        {.name = "wire", .shaved = {1.68f, 1.f}, .seam = 0.64f, .zigzag = 0.09f, .dirt = None, .ground = sprung},
        {.name = "brambles", .shaved = {1.68f, 1.f}, .seam = 0.72f, .zigzag = 0.09f, .slits = thorns, .dirt = Leaves},
        {.name = "graze", .shaved = bare, .seam = 0, .ground = grazed},
        {.name = "pinched", .shaved = bare, .zigzag = 0.09f, .rose = 0, .dirt = None},
        {.name = "torn_ear", .shaved = bare, .ground = inEar},
        {.name = "splinter", .shaved = bare, .seam = 0.50f, .zigzag = 0.07f, .dirt = Splinters},
        {.name = "branch", .seam = 0.64f, .zigzag = 0.09f, .rose = 0, .dirt = None},
        {.name = "glass", .shaved = bare, .seam = 0.76f, .zigzag = 0.07f, .dirt = Glass},
        {.name = "sore", .seam = 0, .ground = sore},
        {.name = "cut", .seam = cutSeam, .rose = 0, .dirt = None},
        {.name = "thigh_cut", .shaved = bare, .seam = 0.81f, .rose = 0, .dirt = None, .hasHem = true},
        {.name = "bite_cut", .seam = cutSeam, .rose = 0, .dirt = None, .ground = bitten},
    };
    addSights(all, cutSeam);
    return all;
}

/// Opaque in the middle; `edge` tells how sharply it ends.
Picture brush(int size, float edge, float uneven = 0.05f) {
    Picture picture(size, size);
    picture.color([=](vec2 p) {
        const float wave = uneven * std::sin(std::atan2(p.y, p.x) * 5);
        // Fully opaque up to 0.97 - edge from the middle, less the wave: for an edge of 0.4 that
        // is at about 0.57.
        return vec4(vec3(1), glm::smoothstep(0.97f, 0.97f - edge, glm::length(p) + wave));
    });
    return picture;
}

/// Where the yarn goes into the skin.
Picture stitchMark() {
    Picture picture(40, 40);
    picture.color([](vec2 p) {
        const float away = glm::length(p);
        return vec4(glm::mix(rgb(0x9e6b99), rgb(0xed9e91), glm::smoothstep(0.25f, 0.5f, away)),
                    0.8f * glm::smoothstep(0.98f, 0.45f, away));
    });
    return picture;
}

/// Points down at (0, 0.62) of its size.
float heart(vec2 p, vec2 at, float size, float tilt = 0) {
    // The place is moved, scaled and turned back instead of the heart, and the result is
    // multiplied by `size` again to be a distance in the caller's units.
    const vec2 r = (p - at) / size,
               q(r.x * std::cos(tilt) + r.y * std::sin(tilt), r.y * std::cos(tilt) - r.x * std::sin(tilt));
    // Two thick strokes meet at the tip and get thinner towards it.
    const float radius = glm::mix(0.38f, 0.30f, glm::smoothstep(-0.2f, 0.62f, q.y));
    return size * std::min(line(q, {0, 0.62f}, {0.42f, -0.20f}, radius), line(q, {0, 0.62f}, {-0.42f, -0.20f}, radius));
}

/// A cushion that is glad, with so many hearts at each end; y points down.
vec3 plasterAt(vec2 p, int hearts) {
    const auto lay = [](vec3& color, unsigned over, float away, float share = 1) {
        color = glm::mix(color, rgb(over), share * glm::smoothstep(0.012f, -0.012f, away));
    };
    vec3 color = glm::mix(rgb(0xffcc5c), rgb(0xf7b242), glm::smoothstep(0.80f, 1.f, std::abs(p.y)));
    for (int i = 0; i < hearts; ++i)
        for (const float side : {-1.f, 1.f}) {
            // Five hearts end at x = 2.68 and ten at 4.18, which suits plasters that reach to 3
            // and 4.5. More hearts need a longer picture.
            const float x = 1.48f + 0.30f * static_cast<float>(i),
                        tilt = 0.35f * std::sin(static_cast<float>(i) * 2.4f + side);
            lay(color, i % 2 == 0 ? 0xffffff : 0xff7d80,
                heart(p, {side * x, i % 2 == 0 ? 0.42f : -0.40f}, 0.19f, tilt));
        }
    // Distance to a box of 1.08 by 0.68 to each side, with corners rounded by 0.22.
    const vec2 corner = glm::max(glm::abs(p) - vec2(1.08f, 0.68f) + 0.22f, vec2(0));
    const float pad = glm::length(corner) - 0.22f;
    color = glm::mix(color, rgb(0xf7b242), glm::smoothstep(0.10f, 0.f, pad));
    lay(color, 0xfffbf2, pad);
    // One cheek and one eye serve both sides through the mirrored x. The mouth lies across the
    // middle and takes the plain place.
    const vec2 m(std::abs(p.x), p.y);
    color = glm::mix(color, rgb(0xff7d80),
                     0.55f * glm::smoothstep(1.2f, 0.7f, glm::length((m - vec2(0.66f, 0.14f)) / vec2(0.15f, 0.11f))));
    lay(color, 0x5c4257,
        std::min(arch(m, {0.40f, -0.06f}, 0.12f, 0.11f, 0.036f), arch(p, {0, 0.14f}, 0.17f, -0.13f, 0.036f)));
    return color;
}

/// Three turns of gauze side by side; each has hearts all around. In metres.
vec3 bandageAt(vec2 part) {
    constexpr float wide = 0.30f, around = 2.86f;
    // At the right edge, part.x = 1, the floor would give a fourth turn; the limit keeps it the
    // third, with x = 1.
    const float turn = std::min(std::floor(part.x * 3), 2.f), x = part.x * 3 - turn;
    vec3 color =
        glm::mix(rgb(0xfff9f0), rgb(0xe6cccc), glm::smoothstep(0.10f, 0.f, x) + 0.6f * glm::smoothstep(0.94f, 1.f, x));
    // Fourteen hearts go around, a whole number, so that the pattern meets itself where the gauze
    // closes. Neighbouring turns are shifted by half a step, and y is in metres like x, or the
    // hearts would be stretched.
    const float step = part.y * 14 + turn * 0.5f, y = (glm::fract(step) - 0.5f) * around / 14;
    const float away = heart({(x - 0.5f) * wide, y}, vec2(0), 0.058f);
    return glm::mix(color, rgb(0xff8087), glm::smoothstep(0.004f, -0.004f, away));
}

Picture skin(const std::function<vec3(vec2)>& at) {
    Picture picture(1280, 864);
    // Places come from -1 to 1 and are scaled to half of the net, whose proportions nearly match
    // those of the picture, so shapes stay undistorted.
    picture.color([&](vec2 place) { return vec4(glm::clamp(at(place * skinHalf), 0.f, 1.f), 1); });
    return picture;
}

}  // namespace

void saveWoundPictures(const std::filesystem::path& folder) {
    // Holds functions and not finished pictures, so that the work is done by the threads below and
    // each picture is only made when its turn comes.
    std::vector<std::pair<std::string, std::function<Picture()>>> pictures{
        {"skin", [] { return skin([](vec2 p) { return skinAt(p); }); }},
        {"wound_lining",
         [] {
             Picture picture(2048, 256);
             picture.color([](vec2 place) { return vec4(quilt(place), 1); });
             return picture;
         }},
        // So narrow that what still needs work shows between the strokes.
        {"brush_soft", [] { return brush(26, 0.5f); }},
        {"brush_small", [] { return brush(72, 0.4f); }},
        {"brush_cream", [] { return brush(144, 0.3f, 0.015f); }},
        {"brush_button", [] { return brush(320, 0.2f, 0); }},
        {"stitch_mark", stitchMark},
        {"plaster",
         [] {
             // The factors follow the picture's proportions of 3 to 1, so that the hearts keep
             // their shape, and turn y to point down.
             Picture picture(768, 256);
             picture.color([](vec2 place) { return vec4(plasterAt(place * vec2(3, -1), 5), 1); });
             return picture;
         }},
        {"long_plaster",
         [] {
             Picture picture(1152, 256);
             picture.color([](vec2 place) { return vec4(plasterAt(place * vec2(4.5f, -1), 10), 1); });
             return picture;
         }},
        {"bandage",
         [] {
             Picture picture(512, 1024);
             picture.color([](vec2 place) { return vec4(bandageAt(0.5f + 0.5f * place), 1); });
             return picture;
         }},
    };
    const std::vector<Cause> all = causes();
    // The unwashed picture is made for every cause, the clean one only if it is wanted. Each
    // function takes its own copy of the cause.
    for (const Cause& cause : all)
        for (const bool isClean : {false, true})
            if (!isClean || cause.isWashed)
                pictures.emplace_back("skin_" + cause.name + (isClean ? "_clean" : ""),
                                      [=] { return skin([&](vec2 p) { return skinWith(cause, p, isClean); }); });
    // Hands each index to just one thread, which fetches the next when it is done, so slow
    // pictures don't hold up the others. The list must not change from here on.
    std::atomic<std::size_t> next = 0;
    std::vector<std::future<void>> painters;
    // The number of processors may be reported as 0, and there must be at least one painter.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        painters.push_back(std::async(std::launch::async, [&] {
            for (std::size_t at = next++; at < pictures.size(); at = next++)
                pictures[at].second().save(folder / (pictures[at].first + ".png"));
        }));
    // Waits for all, and passes on an exception from a painter, which would otherwise be lost.
    for (std::future<void>& painter : painters) painter.get();
}

}  // namespace tools

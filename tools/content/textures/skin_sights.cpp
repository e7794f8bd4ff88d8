/*
 * Works out, point by point, the colour of sights on or under the skin. Each public function takes
 * a point with y pointing down, the colour of the skin there and whether the place is clean, and
 * gives the skin back where its drawing ends. Most of the work is a chain of fills on a Brush,
 * each covering what came before, so their order decides what lies on top: first glow and shade,
 * then bodies, then faces and gleams. Nothing is kept between points.
 */
#include "textures/skin_sights.h"

#include "textures/picture.h"

#include <algorithm>
#include <cmath>

namespace tools {
namespace {

using glm::vec2, glm::vec3;

/// Colours over others, with clean edges.
struct Brush {
    vec3 color;

    // An edge is half covered where the distance is 0, and fully from soft inside it. The limits
    // of smoothstep run backwards so that inside gives 1; soft must not be 0, or they would
    // coincide. Adding to a distance shrinks the shape, taking away from it lets it grow.
    Brush& fill(unsigned over, float away, float share = 1, float soft = 0.012f) {
        color = glm::mix(color, rgb(over), share * glm::smoothstep(soft, -soft, away));
        return *this;
    }
};

// Only roughly a distance: it is scaled by the shorter half, so along the longer one it comes out
// too small. With halves of 0.135 and 0.085, a point 0.135 beyond the long end gives 0.085. The
// sign is right everywhere, but soft edges are wider at the long ends.
float oval(vec2 p, vec2 at, vec2 half) { return (glm::length((p - at) / half) - 1) * std::min(half.x, half.y); }

// Turns the point backwards, so that what is drawn with the result appears turned forwards, from x
// towards y: at 90 degrees, (0, 1) becomes (1, 0).
vec2 turned(vec2 p, float degrees) {
    const float angle = glm::radians(degrees), cosine = std::cos(angle), sine = std::sin(angle);
    return {cosine * p.x + sine * p.y, cosine * p.y - sine * p.x};
}

}  // namespace

vec3 buttonBesideCut(vec2 p, const vec3& skin, bool) {
    const float out = glm::length(p) / 0.62f;
    // The glow has ended at 1.35, so this cuts nothing off. Distances below are shares of the
    // radius: a softness of 0.05 is 0.031 on the skin.
    if (out > 2) return skin;
    // It shines through, as large as it is in the cut. Only there is it as blue as it is.
    Brush on{glm::mix(skin, rgb(0xc9c3ee), 0.6f * glm::smoothstep(1.35f, 1.f, out))};
    on.fill(0x8fa6ee, out - 1.f, 0.6f, 0.05f);
    on.fill(0xc3cdf6, std::abs(out - 0.88f) - 0.05f, 0.5f, 0.07f);
    return on.fill(0xdcd6f4, out - 0.74f, 0.6f, 0.05f).color;
}

vec3 buttonBelow(vec2 p, const vec3& skin, bool isClean) {
    // The same radius as in buttonBesideCut, or the holes would not fit the button. They reach to
    // 0.48 of it, well within its paler middle.
    const vec2 q = turned(p, 17) / 0.62f;
    Brush on{buttonBesideCut(p, skin, isClean)};
    for (const vec2& hole : {vec2(-0.25f), vec2(0.25f), vec2(-0.25f, 0.25f), vec2(0.25f, -0.25f)})
        on.fill(0x8d94d6, glm::distance(q, hole) - 0.125f, 0.8f, 0.04f);
    return on.color;
}

vec3 ballBelow(vec2 p, const vec3& skin, bool isClean) {
    const vec2 q = turned(p + vec2(0, 0.04f), -10) / 0.84f;
    const float out = glm::length(q);
    if (out > 2) return skin;
    Brush on{glm::mix(skin, rgb(0xff9f98), (isClean ? 0.5f : 0.75f) * glm::smoothstep(1.45f, 0.95f, out))};
    on.fill(0xffd3c0, out - 0.95f, 1, 0.07f);
    // Round, below the lamp at the upper left.
    const float shade = glm::smoothstep(0.35f, 1.25f, glm::distance(p, vec2(-0.22f, -0.32f)));
    // Shade is measured from the unturned point, so the light stays at the upper left however the
    // ball is turned.
    on.fill(0xee9f97, out - 0.95f, 0.75f * shade, 0.07f);
    for (const float side : {-1.f, 1.f}) {
        // Each seam is part of a ring around a point beside the ball: 1.02 - 0.74 puts it 0.28
        // from the middle. The second bound ends it just inside the edge at 0.95.
        const float seam = std::max(std::abs(glm::distance(q, vec2(1.02f * side, 0)) - 0.74f) - 0.055f, out - 0.90f);
        on.fill(0xf09c90, std::max(std::abs(glm::distance(q, vec2(1.02f * side, 0.03f)) - 0.74f) - 0.06f, out - 0.91f),
                0.8f, 0.04f);
        on.fill(0xfffaf0, seam);
    }
    return on.color;
}

vec3 drumSkin(vec2 p, const vec3& skin, bool) {
    const float out = glm::length(p / vec2(1.66f, 0.90f));
    Brush on{glm::mix(skin, glm::mix(rgb(0xfff1e8), rgb(0xffc9b8), glm::smoothstep(0.2f, 1.f, out)),
                      glm::smoothstep(1.06f, 0.98f, out))};
    const vec2 navel = p - vec2(-0.30f, -0.36f);
    on.fill(0x8fa0f0, std::min(line(navel, {-0.08f, -0.07f}, {0.08f, 0.07f}, 0.028f),
                               line(navel, {0.08f, -0.07f}, {-0.08f, 0.07f}, 0.028f)));
    return on.color;
}

vec3 frowningBruise(vec2 p, const vec3& skin, bool isClean) {
    p /= 0.88f;
    const vec2 q = p + vec2(0, 0.03f);
    // The angle jumps by a full turn at the left. Only whole multiples of it, here 3 and 7, let
    // the uneven edge close there without a step.
    const float around = std::atan2(q.y, q.x),
                d = glm::length(q / vec2(1.16f, 0.80f)) *
                    (1 + 0.045f * std::sin(around * 3 + 1) + 0.025f * std::sin(around * 7));
    // The bruise has faded into the skin by 1.26. The plaster is painted later but has to lie
    // within 1.4 too, or it would be cut off here.
    if (d > 1.4f) return skin;
    vec3 color = glm::mix(rgb(0x8160d4), rgb(0x9f7fee), glm::smoothstep(0.25f, 0.72f, d));
    for (const vec3& spot : {vec3(-0.62f, 0.34f, 0.13f), vec3(0.10f, -0.52f, 0.10f), vec3(0.70f, 0.24f, 0.09f)})
        color =
            glm::mix(color, rgb(0x6f4fc4), 0.6f * glm::smoothstep(1.2f, 0.5f, glm::distance(q, vec2(spot)) / spot.z));
    color = glm::mix(color, rgb(0xc7a9f8), glm::smoothstep(0.72f, 0.94f, d));
    color = glm::mix(color, rgb(0xf3cfd8), glm::smoothstep(0.95f, 1.10f, d));
    color = glm::mix(color, skin, glm::smoothstep(1.08f, 1.26f, d));
    // Washed, it has faded away. Only its plaster stays.
    Brush on{isClean ? skin : color};
    // Mirrored, one cheek, eye and brow serve for both sides. The mouth crosses the middle and so
    // takes the point as it is.
    const vec2 m(std::abs(q.x), q.y);
    if (!isClean) {
        on.fill(0xffa3a1, oval(m, {0.50f, 0.12f}, {0.135f, 0.085f}), 0.9f);
        on.fill(0x4a3348, std::min({line(m, {0.30f, -0.13f}, {0.30f, -0.03f}, 0.064f),
                                    line(m, {0.42f, -0.25f}, {0.21f, -0.33f}, 0.030f),
                                    arch(q, {0, 0.23f}, 0.15f, 0.10f, 0.034f)}));
    }
    // Two strips cross at 75 degrees, the second over the first. The pad is the strip again, cut
    // to 0.09 on both sides of its middle.
    for (const float turn : {-35.f, 40.f}) {
        const vec2 r = turned(p - vec2(0.68f, -0.44f), turn);
        const float strip = line(r, {-0.21f, 0}, {0.21f, 0}, 0.088f);
        on.fill(0x6f4fc4, line(r - vec2(0.02f, 0.03f), {-0.21f, 0}, {0.21f, 0}, 0.088f), 0.35f, 0.03f);
        on.fill(0xffd06a, strip).fill(0xfff4df, std::max(strip, std::abs(r.x) - 0.09f));
    }
    return on.color;
}

vec3 thundercloud(vec2 p, const vec3& skin, bool isClean) {
    const vec2 q = p / 0.84f + vec2(0, 0.05f);
    Brush on{glm::mix(skin, rgb(0xcdb4e6), 0.85f * glm::smoothstep(1.25f, 0.7f, glm::length(p / vec2(1.45f, 0.98f))))};
    const auto cloud = [](vec2 at) {
        float away = oval(at, {0, 0.10f}, {1.02f, 0.30f});
        for (const vec3& puff : {vec3(-0.78f, 0.02f, 0.36f), vec3(-0.34f, -0.24f, 0.46f), vec3(0.22f, -0.32f, 0.52f),
                                 vec3(0.74f, -0.06f, 0.40f)})
            away = joined(away, glm::distance(at, vec2(puff)) - puff.z, 0.05f);
        return away;
    };
    const float away = cloud(q);
    // Bolts come before the cloud and its shade, which hide their upper ends.
    if (!isClean)
        for (const float x : {-0.40f, 0.42f}) {
            const vec2 r = q - vec2(x, 0.36f);
            // The radius shrinks on the way down: the lower stroke has 0.075 at its start and
            // about 0.041 at 0.54, which gives the bolt its point.
            const auto bolt = [](vec2 at) {
                return std::min(
                    line(at, {0.10f, 0}, {-0.05f, 0.26f}, 0.085f - 0.05f * glm::clamp(at.y, 0.f, 0.3f)),
                    line(at, {0.09f, 0.22f}, {-0.09f, 0.54f}, 0.075f - 0.10f * glm::clamp(at.y - 0.2f, 0.f, 0.6f)));
            };
            on.fill(0x8d6fb0, bolt(r - vec2(0.03f, 0.04f)), 0.4f, 0.04f)
                .fill(0xf5a623, bolt(r))
                .fill(0xffdc50, bolt(r) + 0.022f);
        }
    on.fill(0x7d62a8, cloud(q - vec2(0.05f, 0.07f)), 0.45f, 0.07f);
    // Lit from above, and darker where its puffs meet.
    const float light = glm::smoothstep(0.30f, -0.75f, q.y), rim = glm::smoothstep(-0.22f, 0.f, away);
    vec3 gray = glm::mix(rgb(0x6d6796), rgb(0xa9a2d4), light);
    gray = glm::mix(gray, gray * 0.86f, rim * glm::smoothstep(-0.2f, 0.3f, q.y));
    // Compares the cloud with itself moved down and to the right. The difference is large where a
    // step to the upper left leads out of the cloud, so just those rims are lit.
    gray = glm::mix(gray, rgb(0xc4bee8),
                    0.7f * glm::smoothstep(0.05f, 0.16f, cloud(q - vec2(0.05f, 0.09f)) - away + 0.02f) * rim);
    // Mixed by hand, as fill takes only a fixed colour and this gray changes from point to point.
    // The softness is the same 0.012.
    on.color = glm::mix(gray, on.color, glm::smoothstep(-0.012f, 0.012f, away));
    constexpr float size = 0.78f;
    const vec2 f = (q - vec2(0, 0.07f)) / size, m(std::abs(f.x), f.y);
    const unsigned ink = 0x3d2b45;
    on.fill(0xb79cf5, oval(m, {0.52f, 0.14f}, {0.12f, 0.075f}), 0.9f);
    if (isClean) {
        // Negative heights bend eyes and mouth upwards at their ends: shut eyes and a smile.
        on.fill(ink,
                std::min(arch(m, {0.27f, -0.08f}, 0.15f, -0.12f, 0.034f), arch(f, {0, 0.22f}, 0.12f, -0.08f, 0.034f)));
    } else {
        on.fill(0xffffff, oval(m, {0.27f, -0.10f}, {0.215f, 0.23f}));
        on.fill(ink, oval(m, {0.25f, -0.09f}, {0.125f, 0.144f}));
        // Gleams aren't mirrored, since the lamp is on one side: both lie 0.04 to the left of
        // their pupils, at -0.29 and 0.21 for pupils at -0.25 and 0.25.
        on.fill(0xffffff, glm::distance(f, vec2(-0.29f, -0.14f)) - 0.036f)
            .fill(0xffffff, glm::distance(f, vec2(0.21f, -0.14f)) - 0.036f);
        on.fill(ink,
                std::min(line(m, {0.15f, -0.27f}, {0.42f, -0.41f}, 0.038f), arch(f, {0, 0.28f}, 0.15f, 0.09f, 0.036f)));
    }
    return on.color;
}

vec3 crocodile(vec2 p, const vec3& skin, bool isClean) {
    if (isClean) return skin;
    const vec2 m(std::abs(p.x), p.y), eye(0.36f, -0.45f), nostril(0.09f, -0.38f);
    // Dabbed on with a paw.
    const float uneven = 0.012f * std::sin(23 * p.x + 1) * std::sin(27 * p.y),
                mud = std::min(glm::distance(m, eye) - 0.19f, glm::distance(m, nostril) - 0.06f) + uneven;
    Brush on{skin};
    on.fill(0xc98a86, mud - 0.02f, 0.5f, 0.04f).fill(0x96684f, mud).fill(0xb58563, mud + 0.03f, 0.8f, 0.025f);
    on.fill(0xf7e6cb, oval(m, eye, {0.13f, 0.12f}));
    return on.fill(0x5c3b36, std::min(oval(m, eye, {0.036f, 0.10f}), oval(m, nostril, {0.020f, 0.026f}))).color;
}

vec3 steppedHip(vec2 p, const vec3& skin, bool isClean) {
    const float up = 0.50f - p.y - 0.06f * p.x;
    Brush on{skin};
    // The bone shows through the skin; its halves don't meet.
    const auto bone = [](vec2 at) {
        float away = 9;
        for (const float side : {-1.f, 1.f}) {
            vec2 q = turned(at - vec2(0.05f * side, -0.27f - 0.05f * side), 3 * side);
            // From here on both halves run towards positive x, with the break near 0 and the joint
            // near 1.
            q.x *= side;
            // Its end is a block with a shallow dent.
            const float dent = 0.05f * glm::smoothstep(0.14f, 0.f, std::abs(q.y)),
                        end = glm::length(glm::max(glm::abs(vec2(q.x + dent - 1.03f, q.y)) - vec2(0.04f, 0.18f), 0.f)) -
                              0.07f,
                        whole = joined(line(q, {-0.3f, 0}, {0.94f, 0}, 0.12f), end, 0.06f),
                        splinters = 0.10f * std::abs(2 * glm::fract(7 * side * q.y + 0.25f) - 1);
            // Cuts the shaft off along a zigzag between 0 and 0.10. The shaft starts at -0.3 so
            // that its round end is cut away and only splinters are left.
            away = std::min(away, std::max(whole, splinters - q.x));
        }
        return away;
    };
    const float away = bone(p);
    on.fill(0xd99a8c, bone(p - vec2(0.04f, 0.06f)), 0.5f, 0.06f);
    on.fill(0xa392d6, away - 0.01f).fill(0xfffdf8, away + 0.025f, 1, 0.03f);
    // Slants the stripes by about one stripe's width over the height of the tape. The ends are
    // measured along the same slant; 1.225 is 3.5 repeats of 0.35, so both fall in the middle of a
    // dark stripe.
    const float along = p.x - 0.17f * (up - 0.10f) / 0.225f, stripe = glm::fract(along / 0.35f);
    const float tape = std::max(std::abs(up - 0.12f) - 0.115f, std::abs(along) - 1.225f);
    on.fill(0xb98a78, std::max(std::abs(up - 0.09f) - 0.13f, std::abs(along) - 1.25f), 0.4f, 0.04f);
    // Multiplying by 0.35 turns shares of a repeat back into distances, so stripes get edges as
    // sharp as the tape's.
    on.fill(0xffcb3d, tape).fill(0x51435a, std::max(tape, (std::abs(stripe - 0.5f) - 0.25f) * 0.35f));
    if (isClean) return on.color;
    // Roller skates have been here, in a wavy line.
    const vec2 q = turned(p - vec2(0.62f, 0), 64);
    // Both lanes follow one wave, 0.075 to either side of it, and so stay parallel.
    const float swerved = q.y - 0.06f * std::sin(5 * q.x), end = std::abs(q.x) - 0.98f;
    on.fill(0x35b5c4, std::max(std::abs(swerved - 0.075f) - 0.026f, end), 0.9f);
    on.fill(0xff8a5c, std::max(std::abs(swerved + 0.075f) - 0.026f, end), 0.9f);
    return on.color;
}

vec3 breathlessChest(vec2 p, const vec3& skin, bool isClean) {
    const vec2 m(std::abs(p.x), p.y);
    const float pale = glm::smoothstep(1.15f, 0.75f, glm::length(p / vec2(1.62f, 0.98f)));
    Brush on{glm::mix(skin, rgb(0xe4d3dc), 0.85f * pale)};
    for (int rib = 0; rib < 4; ++rib) {
        // The two middle ribs sit furthest out, at 1.095, the first and last at 1.045, which
        // rounds the chest.
        const vec2 at(1.12f - 0.05f * std::abs(static_cast<float>(rib) - 1.5f),
                      -0.55f + 0.36f * static_cast<float>(rib));
        // Scaled by the paleness, ribs fade out together with the chest instead of ending on plain
        // skin.
        on.fill(0xcf9fb8, arch(m, at + vec2(0, 0.06f), 0.34f, 0.14f, 0.05f), 0.55f * pale, 0.05f);
        on.fill(0xfbeefc, arch(m, at, 0.34f, 0.14f, 0.035f), 0.9f * pale, 0.03f);
    }
    if (isClean) return glm::mix(on.color, skin, 0.35f);
    const unsigned ink = 0x4a3348;
    on.fill(0xb79cf5, oval(m, {0.56f, 0.06f}, {0.14f, 0.085f}), 0.9f);
    on.fill(ink, std::min(arch(m, {0.32f, -0.14f}, 0.13f, 0.13f, 0.036f),
                          line(m, {0.20f, -0.40f}, {0.44f, -0.31f}, 0.032f)));
    // It gasps, and sweats.
    on.fill(ink, oval(p, {0, 0.24f}, {0.115f, 0.15f})).fill(0xff8f98, oval(p, {0, 0.33f}, {0.075f, 0.05f}));
    const vec2 drop = p - vec2(0.70f, -0.42f);
    // The wide blend draws the round drop and its thin tail into one tapering shape.
    const float sweat = joined(glm::length(drop) - 0.075f, line(drop, {0, -0.04f}, {0.02f, -0.15f}, 0.012f), 0.08f);
    on.fill(0x8fdcff, sweat).fill(0xffffff, glm::distance(drop, vec2(-0.025f, 0)) - 0.02f);
    return on.color;
}

}  // namespace tools

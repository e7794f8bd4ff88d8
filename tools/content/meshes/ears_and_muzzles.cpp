#include "meshes/growths.h"
#include "meshes/limbs.h"
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"
#include "meshes/place_things.h"
#include "meshes/places.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// The depth of the ear, below the fringe of the head.
constexpr vec2 depth(-0.06f, -0.46f), depthHalf(0.30f, 0.336f);

/// Where the rim is, as seen from the depth: an ear flap whose end leans to the right. A pointed one has a broad foot.
vec2 rimAt(float angle, EarShape shape) {
    const vec2 way(std::cos(angle), std::sin(angle));
    const auto isInside = [&](float away) {
        const vec2 at = depth + way * away;
        const float upright = at.x - 0.072f * (at.y + 0.4f) * std::abs(at.y + 0.4f),
                    broader = shape == EarShape::Pointed ? 1 + 0.45f * glm::smoothstep(0.5f, -1.f, at.y) : 1.f;
        return earFlap(vec3(upright / broader, 0, at.y - 0.12f) / 1.2f, 0, shape) < 0;
    };
    float low = 0.3f, high = 4;
    for (int i = 0; i < 24; ++i) (isInside((low + high) / 2) ? low : high) = (low + high) / 2;
    return depth + way * low;
}

/// How far a place is from the depth, where the rim is at about 1. What lies in one ear fits into all.
float outInEar(float angle, const vec2& at) {
    // Skin doesn't crease behind the corner at the tip: only the rim itself has it.
    float rim = 0, shares = 0;
    for (int i = -7; i <= 7; ++i) {
        const float share = 1 - std::pow(static_cast<float>(i) / 8, 2.f);
        rim += share * glm::distance(depth, rimAt(angle + 0.1f * static_cast<float>(i), EarShape::Pointed));
        shares += share;
    }
    const vec2 edge = depth + depthHalf * vec2(std::cos(angle), std::sin(angle));
    return glm::distance(at, edge) / std::max(rim / shares - 0.32f, 0.1f);
}

/// 1 on the fold that begins beside the depth, runs along the rim, and fades at the tip.
float onFold(float out, const vec2& way, float at = 0.6f, float wide = 0.13f) {
    return bump(out - at, wide) * glm::smoothstep(-0.1f, 0.6f, way.y) * glm::smoothstep(0.95f, 0.f, way.x);
}

/// A dish of thin skin. `part` is how far a place is on its way to the rim.
vec3 earSkin(float angle, float part, EarShape shape) {
    const vec2 way(std::cos(angle), std::sin(angle)), at = glm::mix(depth + depthHalf * way, rimAt(angle, shape), part);
    const float out = outInEar(angle, at), risen = glm::mix(out, part, glm::smoothstep(0.8f, 1.f, part));
    return {at.x, -0.46f + 0.61f * std::pow(risen, 1.5f) + 0.05f * bump(part - 1, 0.05f) + 0.085f * onFold(out, way),
            at.y};
}

/// Peach, and rosy in the depth. The fold is lit, and throws a shade on what is below it.
vec3 colorInEar(float angle, const vec2& at) {
    const vec2 way(std::cos(angle), std::sin(angle));
    const float out = outInEar(angle, at);
    const vec3 dish = glm::mix(hex(0xffbcab), hex(0xffdfcc), glm::smoothstep(0.f, 0.7f, out)),
               shaded = glm::mix(dish, hex(0xea9a92), 0.8f * onFold(out, way, 0.52f, 0.055f));
    return glm::mix(shaded, hex(0xfff0e8), 0.9f * onFold(out, way, 0.63f, 0.08f));
}

/// A large soft ear on a sleeping head, open towards the surgeon. Its depth is below a fringe.
MeshFile openEar(EarShape shape) {
    constexpr int steps = 144, inDepth = 4, onSkin = 36, onRim = 5, onBack = 8;
    constexpr float furFrom = 0.955f;
    const MeshFile ear = ringNet(inDepth + onSkin + onRim + onBack, steps, [shape](int ring, float angle) {
        const vec2 way(std::cos(angle), std::sin(angle));
        if (ring < inDepth) {
            const vec2 at = depth + depthHalf * way * (static_cast<float>(ring) / inDepth);
            return NetPoint{{at.x, -0.46f, at.y}, colorInEar(angle, depth + depthHalf * way)};
        }
        if (ring < inDepth + onSkin) {
            const vec3 place = earSkin(angle, furFrom * static_cast<float>(ring - inDepth) / (onSkin - 1), shape);
            return NetPoint{place, colorInEar(angle, {place.x, place.z})};
        }
        const int fromRim = ring - inDepth - onSkin;
        const float back = fromRim < onRim ? 0.f : 1.9f * static_cast<float>(fromRim - onRim + 1) / onBack,
                    front = std::min(static_cast<float>(fromRim) / (onRim - 1), 1.f);
        vec3 place = earSkin(angle, glm::mix(furFrom + 0.01f, 1.f, front), shape);
        place += vec3(way.x, 0, way.y) * 0.16f * std::sin(back) - vec3(0, 0.42f * (1 - std::cos(back)), 0);
        const vec2 comb = glm::normalize(way + vec2(0, 0.3f));
        return NetPoint{place, coat, glm::vec4(glm::normalize(vec3(comb.x, 0.25f, comb.y)), 1)};
    });
    // As high as the rim, which it covers from side to side.
    const Form head = [](const vec3& p) { return Clay{ball(p, {-0.1f, -0.55f, -2.45f}, {3.9f, 1.5f, 1.85f}), coat}; };
    MeshFile below = seenPart(mould(head, {-4.1f, -1.0f, -3.3f}, {4.1f, 1.1f, -0.5f}, 0.08f, 0),
                              [](const vec3& p, const vec3& normal) { return normal.y > -0.1f && p.z > -3.2f; });
    below.channels = {{"fur", {}}};
    for (const vec3& at : below.shapes[0].vertices)
        below.channels[0].values.push_back({glm::normalize(vec3(0.35f * std::sin(5 * at.x), 0.25f, 0.97f)), 1.2f});
    return merged({ear, below});
}

Form skinOfEar() {
    return [](const vec3& p) {
        const vec2 way = vec2(p.x, p.z) - depth;
        const float angle = std::atan2(way.y, way.x), edge = glm::length(depthHalf * glm::normalize(way)),
                    rim = glm::distance(depth, rimAt(angle, EarShape::Pointed)),
                    part = glm::clamp((glm::length(way) - edge) / (rim - edge), 0.f, 1.f);
        return Clay{(p.y - earSkin(angle, part, EarShape::Pointed).y) * 0.8f, coat};
    };
}

/// Below the fold, where it is seen between what lies in the ear.
MeshFile faceInEar(Mood mood) { return rosyFace(skinOfEar(), {0.12f, 0.62f}, 0.62f, mood); }

/// Where the bump in the ear sits.
constexpr vec2 bumpAt(0.16f, 0.50f);
constexpr float bumpSize = 1.6f;

MeshFile headphonesInEar() { return headphones(middleOfPolyp(skinOfEar(), bumpAt, bumpSize), bumpSize); }

/// From the headphones, which are its origin, to the plug in its socket.
MeshFile headphoneCable() {
    return inField(
        stretching(Line::curve(vec3(0), {-0.12f, 0.03f, -0.20f}, {0.10f, -0.05f, -0.30f}, {0.34f, -0.17f, -0.58f}, 14),
                   0.028f, 0.028f, hex(0xfff6ea)));
}

/// Around its middle. It tells what comes next: a moustache hangs out.
MeshFile suitcase() {
    const vec3 leather = hex(0xb9693f), half(0.25f, 0.10f, 0.17f);
    const Form form = [=](const vec3& p) {
        Clay clay;
        clay.add(slab(p, vec3(0), half, 0.05f), leather, 0.01f);
        clay.paint(hex(0x8a4a35), glm::smoothstep(0.018f, 0.008f, std::abs(p.y - 0.03f)));
        return clay.paint(gold, glm::smoothstep(0.035f, 0.025f, std::abs(std::abs(p.x) - 0.14f)));
    };
    const vec3 reach = half + 0.08f;
    return inField(
        merged({mould(form, -reach, reach, 0.022f, 0.2f),
                tube(Line::curve({-0.08f, 0, 0.16f}, {-0.08f, 0, 0.27f}, {0.08f, 0, 0.27f}, {0.08f, 0, 0.16f}, 10),
                     0.024f, hex(0x8a4a35)),
                moustache({0, -0.16f, -0.15f}, 1)}));
}

/// A note of music, around its middle.
MeshFile musicNote() {
    const vec3 violet = hex(0x7b62d9);
    return inField(merged({tube({{0.06f, 0, -0.13f}, {0.06f, 0, 0.17f}, {0.17f, 0, 0.06f}}, 0.022f, violet),
                           tube({{-0.03f, 0, -0.16f}, {0.02f, 0, -0.14f}}, 0.062f, violet)}));
}

// A whole face, asleep on the cloth

const vec3 inkOfFace = hex(0x5a3f4a);

vec3 mirrored(const vec3& p) { return {std::abs(p.x), p.y, p.z}; }

Clay head(const vec3& p) {
    const vec3 m = mirrored(p);
    Clay clay;
    clay.add(ball(p, {0, -1.10f, 0.80f}, {2.36f, 1.18f, 1.74f}), coat, 0.01f);
    return clay.add(ball(m, {1.30f, -1.05f, 0.02f}, {1.12f, 0.85f, 0.98f}), coat, 0.45f);
}

/// In one piece, which begins below the nose.
Clay muzzle(const vec3& p) {
    const vec3 soft = hex(0xfff3e2);
    Clay clay;
    clay.add(ball(mirrored(p), {0.58f, -0.42f, -0.14f}, {0.80f, 0.64f, 0.60f}), soft, 0.01f);
    clay.add(ball(p, {0, -0.44f, 0.12f}, {0.62f, 0.56f, 0.50f}), soft, 0.25f);
    return clay.add(ball(p, {0, -0.60f, -0.62f}, {0.64f, 0.48f, 0.42f}), soft, 0.25f);
}

/// White, to be tinted.
Clay nose(const vec3& p) {
    const vec3 m = mirrored(p), white(1);
    Clay clay;
    clay.add(ball(m, {0.17f, 0.10f, 0.60f}, {0.30f, 0.24f, 0.23f}), white, 0.01f);
    clay.add(ball(p, {0, 0.09f, 0.40f}, {0.18f, 0.18f, 0.22f}), white, 0.14f);
    return clay.carve(ball(m, {0.21f, 0.27f, 0.47f}, {0.085f, 0.11f, 0.07f}), hex(0x8f8993), 0.06f);
}

/// It is combed away from the nose. None grows on the muzzle, and out of the nostrils.
glm::vec4 furOfFace(const vec3& p) {
    const vec2 at(std::abs(p.x), p.z);
    if (muzzle(p).distance < -0.04f || nose(p).distance < -0.05f) return glm::vec4(0);
    const float toEye = glm::smoothstep(0.3f, 0.8f, glm::distance(at, vec2(0.74f, 1.34f)));
    const vec2 out = glm::normalize(vec2(p.x, p.z - 0.35f) + vec2(1e-4f, 0));
    return {glm::normalize(vec3(out.x, 0.2f, out.y)), 0.5f + 0.5f * toEye};
}

/// Where the line below the nose ends.
constexpr float endOfLip = -0.26f;

/// Fur, muzzle and lip. Each patient has ears of its own.
std::vector<MeshFile> partsOfFace() {
    MeshFile furry = seenBody(head, {-3.1f, -1.6f, -1.3f}, {3.1f, 0.4f, 3.1f}, 0.06f, 0.2f);
    furry.channels = {{"fur", {}}};
    for (const vec3& at : furry.shapes[0].vertices) furry.channels[0].values.push_back(furOfFace(at));
    std::vector<vec3> lip;
    for (int i = 0; i <= 12; ++i) {
        const float z = glm::mix(0.30f, endOfLip, static_cast<float>(i) / 12);
        lip.push_back(drop(muzzle, {0, 0.9f, z}, {0, -1, 0}));
    }
    return {furry, seenBody(muzzle, {-1.9f, -1.2f, -1.3f}, {1.9f, 0.4f, 0.7f}, 0.035f, 0.3f),
            tube(lip, 0.03f, inkOfFace)};
}

/// What would sink into the fur lies so high.
constexpr float aboveFur = 0.165f;

/// Asleep, with a little frown, a deep breath before it sneezes, and then a smile. The eyes may make room for what sits
/// between them.
MeshFile moodOfFace(Mood mood, float room = 0) {
    const bool isGlad = mood == Mood::Happy;
    std::vector<MeshFile> lines;
    const auto draw = [&](const Form& form, float above, float radius, const std::function<vec2(float)>& placeAt) {
        std::vector<vec3> places;
        for (int i = -8; i <= 8; ++i) {
            const vec2 at = placeAt(static_cast<float>(i) / 8);
            places.push_back(drop(form, {at.x, 0.9f, at.y}, {0, -1, 0}) + vec3(0, above, 0));
        }
        lines.push_back(tube(places, radius, inkOfFace));
    };
    for (const float side : {-1.f, 1.f}) {
        if (mood != Mood::Gasping) {
            const float lid = isGlad ? -0.2f : 0.2f;
            draw(head, aboveFur, 0.05f,
                 [=](float t) { return vec2((0.74f + room) * side + 0.27f * t, 1.35f + lid * (t * t - 0.5f)); });
            continue;
        }
        draw(head, aboveFur, 0.05f, [=](float t) {
            return vec2(side * (0.53f + room + 0.42f * std::sqrt(t * t + 0.01f)), 1.35f + 0.165f * t);
        });
    }
    if (mood == Mood::Gasping) {
        // Wide open, with its tongue.
        const vec3 mouth = drop(muzzle, {0, 0.9f, endOfLip - 0.28f}, {0, -1, 0});
        lines.push_back(disc(muzzle, mouth, {0.44f, 0.34f}, inkOfFace, 0.03f));
        lines.push_back(disc(muzzle, mouth - vec3(0, 0, 0.14f), {0.29f, 0.16f}, hex(0xff8fa0), 0.075f));
    } else {
        // Two halves, which hang on the line below the nose.
        draw(muzzle, 0.012f, 0.035f, [=](float t) {
            const float half = std::abs(t);
            return vec2(0.36f * t, endOfLip + (isGlad ? 0.05f * half - 0.13f * std::sin(glm::pi<float>() * half)
                                                      : -0.11f * half * half));
        });
    }
    return inField(merged(lines));
}

/// Around the bump on the nose, with the roots of whiskers.
MeshFile moodBesideBump(Mood mood) {
    std::vector<MeshFile> roots;
    for (const vec2& root : {vec2(0.72f, 0.16f), vec2(0.98f, -0.06f), vec2(0.66f, -0.16f)})
        for (const float side : {-1.f, 1.f})
            roots.push_back(disc(muzzle, drop(muzzle, {side * root.x, 0.9f, root.y}, {0, -1, 0}), {0.042f, 0.034f},
                                 hex(0xf0c3a4), 0.012f));
    return merged({moodOfFace(mood, 0.36f), inField(merged(roots))});
}

/// Out of both nostrils, around their middle.
MeshFile sneeze() {
    std::vector<MeshFile> parts;
    for (int i = 0; i < 11; ++i) {
        const float angle = glm::radians(188.f + 16.4f * static_cast<float>(i)), far = i % 2 == 0 ? 1.7f : 1.3f;
        const vec3 way(std::cos(angle), 0, std::sin(angle));
        parts.push_back(tube({way * 0.55f, way * far}, 0.014f, vec3(1), 0.042f));
        const vec3 drop = way * (far + 0.22f);
        parts.push_back(tube({drop, drop + 0.02f * way}, i % 3 == 0 ? 0.085f : 0.055f, hex(0xb9ecff)));
    }
    return inField(merged(parts));
}

/// As far as the ear can hold it; its shore is where the skin rises out of it.
MeshFile lake(EarShape shape) {
    constexpr int rings = 9;
    return inField(ringNet(rings, 72, [shape](int ring, float angle) {
        const float part = static_cast<float>(ring) / (rings - 1);
        const vec2 at = glm::mix(depth, rimAt(angle, shape), 0.93f * part);
        return NetPoint{{at.x, 0, at.y},
                        glm::mix(vec3(0.80f, 0.92f, 1), vec3(1.5f, 1.22f, 1.06f), glm::smoothstep(0.6f, 1.f, part))};
    }));
}

constexpr float seedSize = 0.92f;

/// It dives into the ear.
MeshFile kernel(Mood mood) {
    const vec3 face(0, 0.33f, 0.17f);
    const Form form = [](const vec3& p) {
        const vec3 q = p / seedSize;
        Clay clay;
        clay.add(ball(q, {0, 0.17f, 0.13f}, {0.24f, 0.17f, 0.31f}), hex(0xe3dc7c), 0.01f);
        clay.add(limb(q, {0, 0.13f, -0.05f}, {0, 0.09f, -0.39f}, 0.13f, 0.02f), hex(0xe3dc7c), 0.12f);
        // The husk is open in front of its face.
        const float husk = glm::smoothstep(0.135f, 0.155f, std::abs(q.x) + 0.12f * std::abs(q.z - 0.12f));
        clay.distance = (clay.distance - 0.022f * husk) * seedSize;
        return clay.paint(hex(0xb3c04d), husk);
    };
    return withFaces(mould(form, vec3(-0.5f), vec3(0.6f), 0.02f, 0.3f), form,
                     {{face * seedSize, 0.36f * seedSize, mood}});
}

/// With its bristles up like hair.
MeshFile seed() {
    std::vector<MeshFile> parts{kernel(Mood::Cross)};
    for (int i = -4; i <= 4; ++i) {
        const float side = static_cast<float>(i) / 4;
        std::vector<vec3> bristle;
        for (int j = 0; j <= 4; ++j) {
            const float t = static_cast<float>(j) / 4;
            bristle.push_back(vec3(glm::mix(0.12f, 0.50f, t) * side, 0.15f + 0.42f * t,
                                   glm::mix(0.37f, 0.90f - 0.14f * std::abs(side), t)) *
                              seedSize);
        }
        parts.push_back(tube(bristle, 0.028f * seedSize, hex(0xf3d27a), 0.009f * seedSize));
    }
    return inField(merged(parts));
}

/// A seed that has made itself at home.
MeshFile daisy() {
    const vec3 middle(0.17f, 0.56f, 0.76f);
    const Form flower = [=](const vec3& p) {
        const vec3 q = p - middle;
        constexpr int petals = 11;
        const float step = glm::two_pi<float>() / petals, angle = std::remainder(std::atan2(q.z, q.x), step),
                    away = glm::length(vec2(q.x, q.z));
        const vec3 petal(away * std::cos(angle), q.y + 0.10f * away, away * std::sin(angle));
        Clay clay;
        clay.add(ball(petal, {0.27f, 0, 0}, {0.19f, 0.035f, 0.085f}), vec3(1), 0.01f);
        return clay.add(ball(q, {0, 0.01f, 0}, {0.15f, 0.09f, 0.15f}), hex(0xffc940), 0.01f);
    };
    return inField(merged({kernel(Mood::Relieved), mould(flower, middle - 0.55f, middle + 0.55f, 0.02f, 0.2f),
                           tube(Line::curve({0, 0.16f, 0.36f}, {0, 0.22f, 0.50f}, {-0.02f, 0.34f, 0.70f}, middle),
                                0.045f, hex(0x86bf4f))}));
}

/// From the daisy's tip, whose space it has, down into the ear: a spring.
MeshFile springyRoot() {
    constexpr int turns = 6, steps = 12;
    const vec3 from(0, 0.08f, -0.33f), to(0.12f, -0.30f, -0.94f);
    std::vector<vec3> coil;
    for (int i = 0; i <= turns * steps; ++i) {
        const float part = static_cast<float>(i) / (turns * steps), angle = glm::two_pi<float>() * turns * part,
                    wide = 0.10f * glm::smoothstep(0.f, 0.15f, part);
        coil.push_back(glm::mix(from, to, part) + wide * vec3(std::sin(angle), std::cos(angle), 0));
    }
    return inField(stretching(coil, 0.036f, 0.026f, hex(0xf6e7b8)));
}

/// Pointed at both ends. It leans to the back, so that its tip can be taken; its middle is the origin.
MeshFile quill() {
    return thing(
        [](const vec3& p) {
            Clay clay;
            const float along = glm::clamp(p.y / 0.8f + 0.5f, 0.f, 1.f);
            const vec3 middle(-0.01f, -0.08f, -0.02f);
            clay.add(limb(p, {-0.03f, -0.48f, -0.21f}, middle, 0.022f, 0.072f), hex(0xfff1d6), 0.01f);
            clay.add(limb(p, middle, {0.02f, 0.40f, 0.21f}, 0.072f, 0.028f), hex(0xfff1d6), 0.01f);
            return clay.paint(hex(0x8a6a74),
                              glm::smoothstep(0.03f, 0.f, std::abs(std::sin(along * 9)) * 0.12f - 0.03f));
        },
        0.95f, {}, 0.02f);
}

/// A water lily: the lake has come along.
MeshFile lily() {
    return thing(
        [](const vec3& p) {
            const float away = glm::length(vec2(p.x, p.z));
            Clay clay;
            clay.add(rounded(vec2(away - 0.34f, std::abs(p.y) - 0.01f), 0.03f), hex(0x86d9a0), 0.01f);
            clay.carve(ball(p, {0.36f, 0, -0.14f}, {0.2f, 0.2f, 0.07f}), hex(0x6cc48a), 0.02f);
            const float leaf = std::abs(std::sin(std::atan2(p.z - 0.08f, p.x + 0.06f) * 3));
            clay.add(ball(p, {-0.06f, 0.06f, 0.08f}, vec3(0.15f + 0.05f * leaf, 0.09f, 0.15f + 0.05f * leaf)),
                     hex(0xffb9d6), 0.01f);
            return clay.add(ball(p, {-0.06f, 0.14f, 0.08f}, vec3(0.065f)), gold, 0.01f);
        },
        0.5f, {}, 0.016f);
}

MeshFile fish() {
    return thing(
        [](const vec3& p) {
            Clay clay;
            clay.add(ball(p, {0, 0.04f, 0}, {0.27f, 0.14f, 0.16f}), hex(0xffb066), 0.01f);
            const vec3 pale = hex(0xffd9a0), m(p.x, p.y, std::abs(p.z));
            // Two lobes of a tail, and two fins.
            const vec2 lobe(0.82f * (m.x - 0.37f) + 0.57f * (m.z - 0.10f),
                            0.82f * (m.z - 0.10f) - 0.57f * (m.x - 0.37f));
            clay.add(ball({lobe.x, p.y, lobe.y}, {0, 0.04f, 0}, {0.17f, 0.04f, 0.095f}), pale, 0.03f);
            clay.add(ball(m, {0.05f, 0.03f, 0.17f}, {0.07f, 0.035f, 0.10f}), pale, 0.02f);
            return clay.paint(vec3(1, 0.95f, 0.85f), glm::smoothstep(0.04f, 0.02f, std::abs(p.x - 0.12f)));
        },
        0.5f, {{{-0.06f, 0.15f, 0}, 0.26f, Mood::Happy}}, 0.016f);
}

// The catch of the day: a hook in a lip, a line, and a fish

const vec3 hookSteel = hex(0x93a8d6), fishingLine = hex(0x7d8fe0);

/// It lies up the screen, and its bend is below the skin. Its point is a thing of its own.
MeshFile lipHook() {
    constexpr float bend = 0.24f;
    std::vector<vec3> bow{{0, 0, 0.52f}, {0, 0, -0.26f}};
    for (int i = 1; i <= 12; ++i) {
        const float angle = glm::pi<float>() * static_cast<float>(i) / 12;
        bow.push_back({bend - bend * std::cos(angle), 0, -0.26f - bend * std::sin(angle)});
    }
    bow.push_back({2 * bend, 0, -0.14f});
    const Line line(std::move(bow));
    const Form form = [=](const vec3& p) {
        float along = 0;
        Clay clay;
        clay.add(line.distance(p, along) - 0.052f, hookSteel, 0.01f);
        clay.add(glm::length(vec2(glm::length(vec2(p.x, p.z - 0.62f)) - 0.095f, p.y)) - 0.040f, hookSteel, 0.02f);
        clay.add(ball(p, {0, 0, 0.26f}, {0.23f, 0.19f, 0.22f}), gold, 0.01f);
        return clay.paint(hex(0xff8d80), glm::smoothstep(0.02f, 0.f, std::abs(p.z - 0.14f) - 0.035f));
    };
    return inField(withFaces(mould(form, {-0.3f, -0.3f, -0.6f}, {0.6f, 0.3f, 0.8f}, 0.02f, 0.2f), form,
                             {{{0, 0.12f, 0.29f}, 0.34f, Mood::Cross}}));
}

/// Large, so that its picture has room on it.
MeshFile hookBarb() {
    const Form form = [](const vec3& p) {
        Clay clay;
        clay.add(limb(p, {0, 0, -1.2f}, {0, 0, 1.3f}, 0.42f, 0.06f), vec3(1), 0.01f);
        return clay.add(limb(vec3(std::abs(p.x), p.y, p.z), {0, 0, 0.6f}, {0.85f, 0, -0.55f}, 0.30f, 0.10f), vec3(1),
                        0.2f);
    };
    return asPlace({mould(form, {-1.1f, -0.6f, -1.8f}, {1.1f, 0.6f, 1.5f}, 0.07f, 0)});
}

/// Where the laser still meets the barb.
MeshFile hookBarbReach() {
    return asPlace({mould([](const vec3& p) { return Clay{ball(p, vec3(0), {1.9f, 0.5f, 1.9f}), vec3(1)}; }, vec3(-2),
                          vec3(2), 0.2f, 0)});
}

/// It holds the line with its mouth, and hasn't forgiven anybody.
MeshFile caughtFish() {
    const vec3 scales = hex(0x6cb6f5), fins = hex(0xffd06b), faceAt(-0.06f, 0.30f, 0);
    const Form form = [=](const vec3& p) {
        const vec3 m(p.x, p.y, std::abs(p.z));
        Clay clay;
        clay.add(ball(p, {0, 0, 0}, {0.56f, 0.32f, 0.46f}), scales, 0.01f);
        clay.paint(hex(0xf2fbff), glm::smoothstep(0.03f, -0.03f, glm::length(vec2(p.x + 0.06f, p.z + 0.62f)) - 0.40f));
        for (const float lobe : {0.26f, 0.02f})
            clay.add(limb(m, {0.52f, 0, 0}, {0.88f, 0.03f, lobe}, 0.09f, 0.12f), fins, 0.04f);
        for (const float x : {-0.16f, 0.04f, 0.24f})
            clay.add(limb(p, {x, 0, 0.38f}, {x + 0.12f, 0.02f, 0.58f - 0.2f * std::abs(x - 0.04f)}, 0.09f, 0.05f), fins,
                     0.05f);
        return clay;
    };
    const auto looking = [&](Mood mood) { return rascalFace(form, faceAt, 0.56f, mood, {0.7f, 0.5f}); };
    return inField(layered({mould(form, {-0.7f, -0.45f, -0.6f}, {1.15f, 0.45f, 0.75f}, 0.028f, 0.3f),
                            looking(Mood::Sulking), looking(Mood::Startled)}));
}

/// From the fish's mouth, which is the origin, over the nose to the eye of the hook.
MeshFile lineToHook() {
    constexpr vec3 besideFish(-0.46f, -0.14f, 0.20f);
    std::vector<vec3> places = Line::curve(vec3(0), {-0.20f, 0.07f, -0.04f}, {-0.45f, 0.02f, -0.06f}, besideFish, 12);
    places.pop_back();
    for (const vec3& place :
         Line::curve(besideFish, {-0.48f, -0.32f, 1.1f}, {-1.69f, -0.34f, 1.28f}, {-1.796f, -0.10f, 0.868f}, 28))
        places.push_back(place);
    return inField(stretching(places, 0.024f, 0.024f, fishingLine));
}

MeshFile knotOnHook() { return inField(tube({{-0.01f, 0, 0.69f}, {0.01f, 0, 0.74f}}, 0.055f, fishingLine)); }

/// For pets that have any.
MeshFile whiskers() {
    std::vector<MeshFile> hairs;
    for (const float side : {-1.f, 1.f})
        for (const float row : {0.f, 1.f, 2.f}) {
            // They are stiff, hang down a little at their ends, and lie over the fur.
            const vec3 root = drop(muzzle, {side * 1.08f, 0.9f, 0.06f - 0.19f * row}, {0, -1, 0});
            std::vector<vec3> places;
            for (int i = 0; i <= 10; ++i) {
                const float t = static_cast<float>(i) / 10, fan = 0.34f - 0.30f * row;
                places.push_back(
                    root + vec3(side * 1.38f * t, 0.10f * std::sin(glm::pi<float>() * t), fan * t - 0.16f * t * t));
            }
            hairs.push_back(tube(places, 0.021f, inkOfFace, 0.007f));
        }
    return inField(merged(hairs));
}

}  // namespace

const MeshMakers& earAndMuzzleMeshes() {
    static const MeshMakers meshes{
        {"place_ear", {[] { return asPlace({openEar(EarShape::Pointed)}); }, 0.0005f}},
        {"place_hanging_ear", {[] { return asPlace({openEar(EarShape::Hanging)}); }, 0.0005f}},
        {"ear_worried", [] { return faceInEar(Mood::Worried); }},
        {"ear_glad", [] { return faceInEar(Mood::Happy); }},
        {"place_muzzle", {[] { return asPlace(partsOfFace()); }, 0.001f}},
        // It shines, and shows every corner.
        {"muzzle_nose",
         {[] { return inField(mould(nose, {-0.6f, -0.3f, 0.1f}, {0.6f, 0.45f, 0.95f}, 0.014f, 0.2f)); }, 0.0002f}},
        {"muzzle_whiskers", whiskers},
        {"muzzle_worried", [] { return moodOfFace(Mood::Worried); }},
        {"muzzle_glad", [] { return moodOfFace(Mood::Happy); }},
        {"muzzle_breathing_in", [] { return moodOfFace(Mood::Gasping); }},
        {"sneeze", sneeze},
        {"muzzle_1_polyp_worried", [] { return moodBesideBump(Mood::Worried); }},
        {"muzzle_1_polyp_glad", [] { return moodBesideBump(Mood::Happy); }},
        {"bump_headphones", [] { return inField(headphonesInEar()); }},
        {"headphone_cable", {headphoneCable, 0}},
        {"bump_suitcase", suitcase},
        {"music_note", musicNote},
        {"thing_seed", seed},
        {"thing_daisy", daisy},
        {"springy_root", {springyRoot, 0}},
        {"thing_quill", quill},
        {"thing_lily", lily},
        {"thing_fish", fish},
        {"lip_hook", lipHook},
        {"hook_barb", hookBarb},
        {"hook_barb_reach", hookBarbReach},
        {"caught_fish", caughtFish},
        {"line_to_hook", {lineToHook, 0}},
        {"knot_on_hook", knotOnHook},
        {"pool_ear", [] { return lake(EarShape::Pointed); }},
        {"pool_hanging_ear", [] { return lake(EarShape::Hanging); }},
    };
    return meshes;
}

}  // namespace tools

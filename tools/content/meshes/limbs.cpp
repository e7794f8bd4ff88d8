#include "meshes/limbs.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

namespace tools {

using glm::vec2, glm::vec3;

namespace {

const vec3 skin(1);

vec3 mirrored(const vec3& p) { return {std::abs(p.x), p.y, p.z}; }

float pads(const vec3& p) {
    const vec3 m = mirrored(p);
    const float palm = std::min(ball(p, {0, -0.09f, -0.02f}, {0.50f, 0.14f, 0.38f}),
                                ball(m, {0.23f, -0.12f, -0.10f}, {0.26f, 0.15f, 0.22f}));
    return std::min({palm, ball(m, {0.215f, -0.10f, 0.53f}, {0.125f, 0.14f, 0.15f}),
                     ball(m, {0.56f, -0.16f, 0.30f}, {0.115f, 0.14f, 0.14f})});
}

/// Its sole, with the toes away from the surgeon.
Clay paw(const vec3& p) {
    const vec3 m = mirrored(p);
    Clay clay;
    clay.add(ball(p, {0, -0.34f, -0.04f}, {0.66f, 0.32f, 0.46f}), skin, 0.01f);
    clay.add(limb(p, {0, -0.36f, -0.3f}, {0, -0.36f, -1.7f}, 0.42f, 0.44f), skin, 0.12f);
    clay.add(ball(m, {0.215f, -0.28f, 0.50f}, {0.22f, 0.25f, 0.27f}), skin, 0.04f);
    clay.add(ball(m, {0.57f, -0.32f, 0.27f}, {0.21f, 0.24f, 0.25f}), skin, 0.04f);
    return clay.add(pads(p), skin, 0.02f);
}

/// The soft part of a whole hoof.
Clay hoof(const vec3& p) {
    Clay clay;
    clay.add(limb(p, {0, -0.40f, -0.25f}, {0, -0.40f, -1.7f}, 0.46f, 0.36f), skin, 0.01f);
    clay.add(ball(p, {0, -0.38f, -0.52f}, {0.62f, 0.36f, 0.26f}), skin, 0.10f);
    clay.add(ball(p, {0, -0.16f, 0.04f}, {0.50f, 0.20f, 0.43f}), skin, 0.02f);
    return clay.add(ball(p, {0, -0.14f, -0.16f}, {0.44f, 0.16f, 0.24f}), skin, 0.02f);
}

Clay splitHoof(const vec3& p) {
    Clay clay;
    clay.add(limb(p, {0, -0.40f, -0.25f}, {0, -0.40f, -1.7f}, 0.46f, 0.36f), skin, 0.01f);
    clay.add(ball(p, {0, -0.38f, -0.50f}, {0.62f, 0.36f, 0.26f}), skin, 0.10f);
    clay.add(ball(p, {0, -0.33f, -0.06f}, {0.62f, 0.24f, 0.34f}), skin, 0.08f);
    return clay.add(ball(p, {0, -0.15f, 0}, {0.52f, 0.19f, 0.31f}), skin, 0.05f);
}

/// A hoof is bare in front.
float toBareHoof(const vec3& p) { return 0.7f * (-p.z - 0.28f); }

/// Horn around the cushion, flat on top where the animal stands on it.
Clay horn(const vec3& p) {
    Clay clay;
    clay.add(ball(p, {0, -0.32f, 0.06f}, {0.67f, 0.42f, 0.61f}), skin, 0.01f);
    clay.carve(ball(p, {0, 0.08f, 0.02f}, {0.49f, 0.38f, 0.43f}), hex(0xdbd1db), 0.08f);
    clay.carve(-0.02f - p.y, skin, 0.09f);
    return clay.carve(p.z + 0.24f + 0.25f * std::abs(p.x), skin, 0.12f);
}

Clay splitHorn(const vec3& p) {
    Clay clay;
    clay.add(ball(mirrored(p), {0.20f, -0.32f, 0.30f}, {0.42f, 0.40f, 0.50f}), skin, 0.01f);
    clay.carve(std::abs(p.x) - glm::mix(0.035f, 0.135f, glm::smoothstep(0.45f, 0.85f, p.z)), skin, 0.06f);
    clay.carve(-0.02f - p.y, skin, 0.09f);
    clay.carve(p.z + 0.02f, skin, 0.12f);
    // Nothing of it shows in an open wound.
    return clay.carve(ball(p, {0, 0, 0}, {0.46f, 0.22f, 0.19f}), skin, 0.02f);
}

/// The torn ear lies so that the cut leaves it through its rim.
vec3 inTornEar(const vec3& p, EarShape shape) {
    return (p + vec3(shape == EarShape::Pointed ? 0.27f : 0.21f, 0, 0)) * 2.f;
}

/// How much narrower than the ear its hollow is. One that hangs has less room for it, and for its furry rim.
float rimOf(EarShape shape) { return shape == EarShape::Pointed ? 0.17f : 0.12f; }

Clay ear(const vec3& p, EarShape shape) {
    const vec3 q = inTornEar(p, shape);
    Clay clay;
    clay.add(earFlap(q - vec3(0, 0.1f, 0), 0, shape), skin, 0.01f);
    // Its back is round: the net over a steep side would have pleats.
    clay.add(earFlap(q + vec3(0, 0.34f, 0), -0.14f, shape), skin, 0.12f);
    // It rises from the head on a broad foot, without a gap at its sides.
    clay.add(ball(mirrored(q), {0.35f, -0.70f, -1.15f}, {0.55f, 0.75f, 0.55f}), skin, 0.25f);
    clay.carve(earFlap(q - earHollow - vec3(0, 0.18f, 0), rimOf(shape), shape), skin, 0.06f);
    clay.distance /= 2;
    return clay;
}

/// Furry at its rim, up to the cut, so that the rim is whole when that is sewn.
float toBareEar(const vec3& p, EarShape shape) {
    const vec3 q = inTornEar(p, shape) - earHollow - vec3(0, 0.18f, 0);
    return earFlap(q, rimOf(shape) + 0.10f, shape) / 2 - 0.012f;
}

/// It lies deeper in the cloth than other limbs, and on its thin rim short hair would look like chips.
Limb tornEar(EarShape shape) {
    return {.form = [shape](const vec3& p) { return ear(p, shape); },
            .toBare = [shape](const vec3& p) { return toBareEar(p, shape); },
            .lowestFur = -0.26f,
            .floor = -0.27f,
            .fringe = 0.035f};
}

/// It hangs down beside a face, which is a thing of its own, and shows its furry back. Its root is narrow, and leans
/// towards the head.
Clay hangingEar(const vec3& p) {
    const float toRoot = glm::smoothstep(0.2f, 0.75f, p.z);
    const vec3 q((p.x + 0.21f + 0.12f * toRoot) * (2 + 0.6f * toRoot), p.y * 2, (0.14f - p.z) * 2.5f);
    Clay clay;
    clay.add(earFlap(q + vec3(0, 0.22f, 0), 0, EarShape::Hanging), skin, 0.01f);
    clay.add(earFlap(q + vec3(0, 0.50f, 0), -0.08f, EarShape::Hanging), skin, 0.12f);
    clay.distance /= 2.6f;
    return clay;
}

/// Nowhere bare: its fur is only shorter around the cut, where the stitches are.
float toBareHangingEar(const vec3& p) {
    return std::max(0.014f, (glm::length(vec2((p.x + 0.02f) / 0.46f, p.z / 0.20f)) - 1) * 0.20f);
}

// What a wound's net goes around, as it lies in the wound's space

constexpr float netEnd = 3.45f;

vec3 inWound(const vec3& p) { return {p.x, -p.z, p.y}; }

/// Columns that stand further apart towards the net's end come closer there: which part of such a length a place has
/// reached that lies so far along.
float partAfter(float begin, float length, float along) {
    const float far = (along - begin) / (netEnd - begin);
    return 1 - std::pow(std::max(0.f, 1 - far), (netEnd - begin) / length);
}

constexpr float tailRadius = 0.2925f, curlBegins = 0.44f;

float tailRadiusAt(float x) { return tailRadius - 0.0167f * std::min(0.f, x - curlBegins); }

/// Without its end.
Clay tail(const vec3& p) {
    return Clay().add(limb(p, {-4, tailHeight, 0}, {0.5f, tailHeight, 0}, tailRadiusAt(-4), tailRadius), skin);
}

vec3 aroundTail(const vec3& at) {
    const float angle = -at.y / tailRadius;
    if (at.x < curlBegins) {
        const float out = tailRadiusAt(at.x) + at.z;
        return inWound({at.x, tailHeight + out * std::cos(angle), out * std::sin(angle)});
    }
    // The end is twice as large as in the field.
    const float part = partAfter(curlBegins, lengthOfCurledEnd() / 2, at.x);
    return inWound(vec3(curlBegins, tailHeight, 0) + onCurledEnd(part, angle, vec2(2 * (tailRadius + at.z))) / 2.f);
}

constexpr float thighHeight = -0.30f, thighRadius = 0.285f, knee = 0.66f;

/// It comes from out of the picture, and ends in a knee.
Clay thigh(const vec3& p) {
    return Clay().add(limb(p, {-4, thighHeight, 0}, {knee, thighHeight, 0}, thighRadius, thighRadius), skin);
}

vec3 aroundThigh(const vec3& at) {
    constexpr float quarter = glm::half_pi<float>();
    const float angle = -at.y / thighRadius, out = thighRadius + at.z,
                end = at.x < knee ? 0 : quarter * partAfter(knee, quarter * thighRadius, at.x),
                wide = out * std::cos(end);
    return inWound(
        {std::min(at.x, knee) + out * std::sin(end), thighHeight + wide * std::cos(angle), wide * std::sin(angle)});
}

float toPatch(const vec3& p, const vec2& half) { return (acrossPatch(vec2(p.x, p.z) / half) - 1) * half.y; }

}  // namespace

float acrossPatch(const vec2& part) {
    const vec2 squared = part * part;
    return std::pow(glm::dot(squared * squared, squared), 1 / 6.f);
}

float earFlap(const vec3& p, float smaller, EarShape shape) {
    if (shape == EarShape::Hanging) {
        const float wide = glm::mix(0.80f, 1.08f, glm::smoothstep(-1.4f, 0.3f, p.z)) - smaller;
        const vec2 part = glm::abs(vec2(p.x / std::max(wide, 0.1f), (p.z - 0.17f) / (1.58f - smaller)));
        const float out = std::pow(std::pow(part.x, 2.3f) + std::pow(part.y, 2.3f), 1 / 2.3f);
        return (glm::length(vec2(out, p.y / (0.34f - smaller * 0.2f))) - 1) * 0.28f;
    }
    const float along = glm::clamp((p.z + 1.05f) / 2.7f, 0.f, 1.f),
                wide = (1.22f - smaller) * std::sqrt(std::max(0.02f, std::sin(0.55f + 2.45f * along)));
    const vec3 q(p.x / std::max(wide, 0.1f), p.y / (0.34f - smaller * 0.2f), (p.z - 0.2f) / (1.55f - smaller));
    return (glm::length(q) - 1) * 0.28f;
}

const Limb& limbNamed(const std::string& name) {
    static const std::map<std::string, Limb> limbs{
        {"Paw", {.form = paw, .toBare = [](const vec3& p) { return pads(p) - 0.012f; }, .isCombedToToes = true}},
        {"Hoof", {.form = hoof, .toBare = toBareHoof, .isCombedToToes = true}},
        {"SplitHoof", {.form = splitHoof, .toBare = toBareHoof, .isCombedToToes = true}},
        {"Ear", tornEar(EarShape::Pointed)},
        {"RoundEar", tornEar(EarShape::Hanging)},
        {"HangingEar",
         {.form = hangingEar, .toBare = toBareHangingEar, .lowestFur = -0.30f, .floor = -0.50f, .fringe = 0.035f}},
        {"Thigh",
         {.form = thigh,
          .toBare = [](const vec3& p) { return toPatch(p, {0.54f, 0.18f}); },
          .beyondNet = 1.9f,
          .fringe = 0.03f,
          .around = aroundThigh,
          .girth = seenAround * thighRadius}},
        {"Tail",
         {.form = tail,
          .toBare = [](const vec3& p) { return toPatch(p, {0.39f, 0.205f}); },
          .beyondNet = 1.9f,
          .around = aroundTail,
          .girth = seenAround * tailRadius}},
    };
    const auto found = limbs.find(name);
    if (found == limbs.end()) throw std::runtime_error("there is no limb " + name);
    return found->second;
}

namespace {

const Line& curledWay() {
    static const Line way = Line::through({{0, 0, 0},
                                           {0.45f, 0, 0.02f},
                                           {0.88f, 0, 0.26f},
                                           {1.16f, 0, 0.76f},
                                           {1.06f, 0, 1.36f},
                                           {0.64f, 0, 1.62f},
                                           {0.26f, 0, 1.40f}})
                                .even(90);
    return way;
}

}  // namespace

vec3 aheadOnCurledEnd(float part) {
    const Line& way = curledWay();
    return glm::normalize(way.at(std::min(part + 0.02f, 1.f)) - way.at(std::max(part - 0.02f, 0.f)));
}

float lengthOfCurledEnd() {
    const std::vector<vec3>& places = curledWay().places();
    return glm::distance(places[0], places[1]) * static_cast<float>(places.size() - 1);
}

vec3 onCurledEnd(float part, float around, const vec2& half) {
    const vec3 ahead = aheadOnCurledEnd(part);
    // It ends round.
    const float tip = std::max(0.f, (part - 0.94f) / 0.06f),
                thin = glm::mix(1.f, 0.26f, std::pow(std::sin(glm::half_pi<float>() * part), 1.4f)) *
                       std::sqrt(std::max(0.f, 1 - tip * tip));
    const vec3 aside = half.y * std::sin(around) * vec3(-ahead.z, 0, ahead.x),
               up(0, half.x * (thin * std::cos(around) - 0.35f * part), 0);
    return curledWay().at(part) + thin * aside + up;
}

engine::MeshFile hoofHorn(bool isSplit) {
    return mould(isSplit ? splitHorn : horn, {-0.8f, -0.85f, -0.6f}, {0.8f, 0.2f, 0.95f}, 0.017f, 0.15f);
}

}  // namespace tools

#include "meshes/growths.h"
#include "meshes/nets.h"
#include "meshes/opened_limb.h"
#include "meshes/operation_meshes.h"
#include "meshes/places.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>
#include <vector>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

/// A leg that was made straight along x, and then bent. It lies on its side, so that one sees heel and toes.
class Leg {
public:
    struct Bend {
        float middle, length, degrees;
    };

    Leg(vec2 start, float degrees, std::vector<Bend> bends) : degrees_(degrees), bends_(std::move(bends)) {
        for (float x = first; x < last; x += step) {
            places_.push_back(start);
            start += step * vec2(std::cos(turnAt(x + step / 2)), std::sin(turnAt(x + step / 2)));
        }
    }

    /// Where a place of the straight leg lies.
    vec3 at(const vec3& p) const;
    /// Its fur, and a sock that fits paws and hooves.
    MeshFile skinAndSock(float from = first) const;

    static float radiusAt(float x) { return glm::mix(0.56f, 0.36f, glm::smoothstep(-3.6f, 0.2f, x)); }

    static constexpr float first = -6.6f, cuff = 0.72f, heel = 1.38f, toes = 2.5f, last = 2.6f;

private:
    float turnAt(float x) const {
        float degrees = degrees_ + 64 * glm::smoothstep(heel - 0.32f, heel + 0.32f, x);
        for (const Bend& bend : bends_)
            degrees += bend.degrees * glm::smoothstep(bend.middle - bend.length / 2, bend.middle + bend.length / 2, x);
        return glm::radians(degrees);
    }

    static constexpr float step = 0.02f;
    float degrees_;
    std::vector<Bend> bends_;
    std::vector<vec2> places_;
};

vec3 Leg::at(const vec3& p) const {
    const float along = glm::clamp((p.x - first) / step, 0.f, static_cast<float>(places_.size()) - 1.01f);
    const auto before = static_cast<std::size_t>(along);
    const vec2 middle = glm::mix(places_[before], places_[before + 1], along - static_cast<float>(before));
    const float turn = turnAt(p.x), curve = (turnAt(p.x + 0.01f) - turnAt(p.x - 0.01f)) / 0.02f;
    // The inner side of a bend is squeezed.
    const float aside = p.z / (1 + 1.04f * std::max(curve * p.z, 0.f));
    return {middle.x - std::sin(turn) * aside, p.y, middle.y + std::cos(turn) * aside};
}

MeshFile Leg::skinAndSock(float from) const {
    constexpr int onSock = 66, around = 28;
    constexpr float halfCuff = 0.12f;
    const int onLeg = from < cuff ? 132 : 1;
    return gridNet(onLeg + onSock, around, [&](int column, int row) {
        // A sock alone has no skin at its edge, on which fur would grow.
        const bool isSock = column > onLeg || from >= cuff;
        const float x = isSock
                            ? glm::mix(cuff, toes, static_cast<float>(std::max(column - onLeg - 1, 0)) / (onSock - 1))
                            : glm::mix(from, cuff + 0.02f, static_cast<float>(column) / onLeg),
                    angle = glm::radians(125.f) * (2 * static_cast<float>(row) / around - 1);
        float radius = radiusAt(x), high = radius;
        vec3 color = hex(0xffc8b8);
        if (isSock) {
            const float end = std::sqrt(1 - std::pow(glm::clamp((x - toes) / 0.42f + 1, 0.f, 1.f), 2.f)),
                        isCuff = std::sqrt(std::max(0.f, 1 - std::pow((x - cuff) / halfCuff - 1, 2.f))),
                        rib = 0.008f * std::sin(static_cast<float>(row) * glm::half_pi<float>()),
                        behind = std::max(0.f, -std::sin(angle)) * std::exp(-std::pow((x - heel) / 0.24f, 2.f));
            radius = (0.40f + 0.08f * isCuff + 0.20f * behind + rib) * end;
            high = (glm::mix(0.40f, 0.46f, glm::smoothstep(heel, 2.f, x)) + 0.08f * isCuff + rib) * end;
            const bool isPlain = x < cuff + 0.23f || x > toes - 0.42f;
            color = isPlain                                            ? hex(0xffc84f)
                    : static_cast<int>((x - cuff - 0.23f) / 0.17f) % 2 ? hex(0x5b8def)
                                                                       : hex(0xfff4e2);
            color = glm::mix(color, hex(0xffc84f), glm::smoothstep(0.42f, 0.50f, behind));
        }
        const vec3 straight(x, high * std::cos(angle), radius * std::sin(angle)), place = at(straight);
        // Near the cuff it is so short that no hair reaches through.
        const float fur = isSock ? 0 : glm::mix(1.f, 0.18f, glm::smoothstep(cuff - 0.36f, cuff - 0.04f, x));
        return NetPoint{place - vec3(0, 0.5f, 0), color,
                        vec4(glm::normalize(at(straight + vec3(0.02f, 0, 0)) - place + vec3(0, 0.004f, 0)), fur)};
    });
}

/// Two of its knees don't belong there, and know it. Pulled by 1, it is straight again.
class ZigzagLeg {
public:
    explicit ZigzagLeg(float pulled)
        : pulled_(pulled),
          leg_(
              start(pulled), 36 * (1 - pulled),
              {{-2.55f, 1, -80 * (1 - pulled)}, {-1.15f, 0.4f, 92 * (1 - pulled)}, {0.15f, 0.4f, -80 * (1 - pulled)}}) {
    }
    MeshFile mesh() const { return merged({leg_.skinAndSock(), knee(-1.15f, -1, 0.40f), knee(0.15f, 1, 0.36f)}); }

private:
    /// It comes from out of the picture, also when the surgeon leans back.
    static vec2 start(float pulled) {
        const float turn = glm::radians(36 * (1 - pulled));
        return vec2(glm::mix(-4.7f, -4.8f, pulled) - 0.8f * pulled * (1 - pulled), glm::mix(-1.14f, -0.02f, pulled)) -
               1.4f * vec2(std::cos(turn), std::sin(turn));
    }
    MeshFile knee(float x, float side, float radius) const;

    float pulled_;
    Leg leg_;
};

/// Blue with cold: a knee that doesn't belong to the leg has no fur.
const vec3 kneeColor = hex(0x9db8ff);

/// A bare knee of radius 1.
MeshFile ballOfKnee() {
    return ringNet(14, 32, [](int ring, float angle) {
        const float down = 2.3f * static_cast<float>(ring) / 13;
        return NetPoint{{std::cos(angle) * std::sin(down), std::cos(down), std::sin(angle) * std::sin(down)},
                        kneeColor};
    });
}

MeshFile faceOfKnee(Mood mood, const vec2& gaze) {
    const Form form = [](const vec3& p) { return Clay().add(glm::length(p) - 1, kneeColor, 0.01f); };
    return rascalFace(form, {0, 0.98f, -0.12f}, 1.42f, mood, gaze);
}

/// Once somebody pulls, it is afraid. Then it shrinks away, but always on top of the fur.
MeshFile ZigzagLeg::knee(float x, float side, float radius) const {
    const float afraid = std::min(2 * pulled_, 1.f), gone = std::max(2 * pulled_ - 1, 0.f);
    const auto sized = [](MeshFile mesh, float size) { return placed(std::move(mesh), vec3(0), vec3(0), vec3(size)); };
    // Fur that is stretched would cover its brows.
    const vec2 middle(0.20f + 0.16f * afraid, (0.27f + 0.12f * afraid) * side);
    const vec2 at = glm::mix(middle, glm::normalize(middle) * (Leg::radiusAt(x) + 0.23f), gone);
    // The face that doesn't fit is inside.
    return placed(merged({ballOfKnee(), sized(faceOfKnee(Mood::Cross, {0, 0}), glm::mix(1.04f, 0.88f, afraid)),
                          sized(faceOfKnee(Mood::Frightened, {0.8f, -0.3f}), glm::mix(0.94f, 1.09f, afraid))}),
                  leg_.at({x, at.x, at.y}) - vec3(0, 0.5f, 0), vec3(0),
                  vec3(radius * (1 - 0.225f * afraid) * (1 - gone)));
}

MeshFile legWithKnees() {
    const auto pulled = [](float part) { return asPlace({ZigzagLeg(part).mesh()}); };
    return shaped({{"bent", pulled(0)}, {"pulled", pulled(0.5f)}, {"straight", pulled(1)}});
}

/// Around the middle of a knee where none belongs: it acts as if it had always been there.
MeshFile kneeAlone(Mood mood, const vec2& gaze) {
    return inField(placed(merged({ballOfKnee(), faceOfKnee(mood, gaze)}), vec3(0), vec3(0), vec3(0.46f)));
}

/// What follows on a thigh, which is a wound's own net.
MeshFile shin(float degrees) {
    constexpr float joint = 0.2f, fromWound = 1.5f;
    const Leg leg({Leg::first - joint + fromWound, 0}, 0, {{joint, 0.5f, degrees}});
    return asPlace({leg.skinAndSock(-0.35f)});
}

// The same leg from near, cut open above its broken bone

/// It gets thinner towards the foot.
float thicknessOfLeg(float along) { return glm::mix(1.08f, 0.74f, glm::smoothstep(-1.6f, 2.4f, along)); }

/// A place around the leg, so far along and so far around from its upper side, and one above it.
vec3 aroundLeg(float along, float angle, float above) {
    const float thin = thicknessOfLeg(along);
    return {along, -0.80f + (0.80f * thin + above) * std::cos(angle), (0.98f * thin + above) * std::sin(angle)};
}

MeshFile openedLeg() {
    const OpenedLimb leg{
        [](vec2 at, float above) { return aroundLeg(at.x, at.y / 0.98f / thicknessOfLeg(at.x), above); },
        {-6.2f, -2.1f},
        {2.55f, 2.1f},
        {2.0f, 0.62f}};
    constexpr vec3 size(1.6f, 1.9f, 2);
    return leg.mesh({placed(Leg({Leg::first, 0}, 0, {}).skinAndSock(Leg::cuff), {1.25f, 0.15f, 0}, vec3(0), size)});
}

/// As seen from above: so far along, and so far aside.
float heightOfLeg(const vec2& at, float above) {
    const float wide = aroundLeg(at.x, glm::half_pi<float>(), above).z, share = std::min(std::abs(at.y / wide), 1.f);
    return aroundLeg(at.x, std::asin(share), above).y;
}

/// Everybody has signed it.
MeshFile signedCast() {
    constexpr float half = 2.2f, thick = 0.13f;
    const auto heightAt = [=](const vec2& at) { return heightOfLeg(at, thick); };
    const Form form = [=](const vec3& p) { return Clay().add(0.7f * (p.y - heightAt({p.x, p.z})), vec3(1), 0.01f); };
    std::vector<MeshFile> parts{gridNet(96, 36, [&](int column, int row) {
        const float along = half * (static_cast<float>(column) / 48 - 1),
                    angle = 1.9f * (static_cast<float>(row) / 18 - 1);
        return NetPoint{aroundLeg(along, angle, thick + 0.012f * std::abs(std::sin(5 * (along + 0.25f * angle)))),
                        hex(0xfffaf2)};
    })};
    const auto line = [&](const std::vector<vec2>& places, float radius, const vec3& color) {
        std::vector<vec3> on;
        for (const vec2& at : places) on.push_back({at.x, heightAt(at) + 0.01f, at.y});
        parts.push_back(tube(on, radius, color));
    };
    for (const float side : {-1.f, 1.f}) {
        std::vector<vec3> end;
        for (int i = 0; i <= 24; ++i)
            end.push_back(aroundLeg(side * half, 1.9f * (static_cast<float>(i) / 12 - 1), thick));
        parts.push_back(tube(end, 0.085f, hex(0xffc84f)));
    }
    const auto paw = [&](const vec2& at, float size, float turn, const vec3& color) {
        const float c = std::cos(glm::radians(turn)), s = std::sin(glm::radians(turn));
        const auto pad = [&](const vec2& from, const vec2& wide) {
            const vec2 to = at + size * vec2(c * from.x - s * from.y, s * from.x + c * from.y);
            parts.push_back(disc(form, {to.x, heightAt(to), to.y}, wide * size, color, 0.014f));
        };
        pad({0, -0.12f}, {0.34f, 0.27f});
        for (const vec2& toe : {vec2(-0.42f, 0.18f), vec2(-0.15f, 0.40f), vec2(0.15f, 0.40f), vec2(0.42f, 0.18f)})
            pad(toe, {0.12f, 0.15f});
    };
    const auto scrawl = [&](const vec2& from, const vec3& color) {
        std::vector<vec2> way;
        for (int i = 0; i <= 30; ++i) {
            const float t = static_cast<float>(i) / 30;
            way.push_back(from + vec2(0.62f * t, 0.07f * (1 - 0.5f * t) * std::sin(26 * t)));
        }
        line(way, 0.018f, color);
    };
    const vec3 coral = hex(0xff6673), violet = hex(0x946beb), blue = hex(0x4d85f2), orange = hex(0xff9929),
               green = hex(0x40ad80);
    paw({-1.25f, 0.12f}, 0.62f, 14, coral);
    scrawl({-1.58f, -0.36f}, coral);
    paw({-0.38f, -0.52f}, 0.42f, -11, blue);
    paw({1.10f, 0.16f}, 0.56f, -13, green);
    scrawl({0.82f, -0.30f}, green);
    // A hoof, a bird, and a mouse that walked over it
    for (const float side : {-1.f, 1.f})
        parts.push_back(
            disc(form, {-0.36f + 0.10f * side, heightAt({-0.36f, 0.36f}), 0.36f}, {0.08f, 0.19f}, violet, 0.014f));
    for (const vec2& toe : {vec2(-0.17f, 0.20f), vec2(0, 0.27f), vec2(0.17f, 0.20f), vec2(0, -0.14f)})
        line({vec2(0.34f, 0.05f), vec2(0.34f, 0.05f) + toe}, 0.026f, orange);
    for (int i = 0; i < 4; ++i)
        paw({0.22f + 0.22f * static_cast<float>(i), i % 2 ? -0.66f : -0.78f}, 0.15f, -80, coral);
    return asWound(merged(parts));
}

}  // namespace

const MeshMakers& legMeshes() {
    static const MeshMakers meshes{
        {"place_leg", legWithKnees},
        {"opened_leg", openedLeg},
        {"signed_cast", signedCast},
        {"shin", [] { return shaped({{"straight", shin(0)}, {"half", shin(-24)}, {"bent", shin(-48)}}); }},
        {"knee_whistling", [] { return kneeAlone(Mood::Whistling, {-0.9f, 0.9f}); }},
        {"knee_startled", [] { return kneeAlone(Mood::Startled, {-0.6f, -0.6f}); }},
    };
    return meshes;
}

}  // namespace tools

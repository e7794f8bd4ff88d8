#include "meshes/hedge.h"
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"
#include "meshes/places.h"
#include "meshes/wound.h"

#include <glm/gtc/constants.hpp>

#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// All of it is furry; the razor works on each vertex.
MeshFile shavedPatch() {
    MeshFile patch = place({0.01f, 0.01f}, [](const vec3& p) { return ground(p, {5, 5}); }, {});
    channelOf(patch, "marks");  // for the razor
    return patch;
}

/// Chalk around what is to be shaved.
MeshFile border(const vec2& half, float height) {
    constexpr int dashes = 26;
    const vec3 violet = hex(0x8a7cf0);
    std::vector<MeshFile> all;
    for (int i = 0; i < dashes; ++i)
        for (const bool isTop : {false, true}) {
            std::vector<vec3> places;
            for (int j = 0; j <= 4; ++j) {
                const float angle =
                    glm::two_pi<float>() * (static_cast<float>(i) + 0.13f * static_cast<float>(j)) / dashes;
                const vec2 at = half * vec2(std::cos(angle), std::sin(angle));
                places.push_back(
                    {at.x, height - 0.045f * at.x * at.x - 0.09f * at.y * at.y + (isTop ? 0.05f : 0.f), at.y});
            }
            all.push_back(tube(places, isTop ? 0.034f : 0.056f, isTop ? vec3(1) : violet));
        }
    return inField(merged(all));
}

// A bite

/// It is not the patient's: it stands in the wound in green boots. Submesh 0 is the tooth, 1 to 3 are its faces: found,
/// pulled out, and at last among friends. Marks beside it tell which way out is. Nobody sees its shape "below".
MeshFile lostTooth() {
    constexpr float middle = 0.55f;
    const Form form = [](const vec3& p) {
        const vec3 m(std::abs(p.x), p.y, p.z), white = hex(0xfff8ea), boot = hex(0x9ed36a);
        Clay clay;
        clay.add(ball(m, {0.12f, 0, 0.66f}, {0.31f, 0.30f, 0.36f}), white, 0.01f);
        clay.add(ball(m, {0.22f, 0, 0.90f}, {0.17f, 0.20f, 0.14f}), white, 0.10f);
        clay.add(limb(m, {0.23f, 0, 0.45f}, {0.23f, 0, 0.12f}, 0.19f, 0.13f), white, 0.10f);
        clay.add(limb(m, {0.23f, 0, 0.17f}, {0.23f, 0, 0.08f}, 0.165f, 0.15f), boot, 0.01f);
        clay.add(ball(m, {0.27f, 0.12f, 0.01f}, {0.195f, 0.23f, 0.145f}), boot, 0.05f);
        return clay;
    };
    const vec3 ink = hex(0x5a3f4a), up(0, 1, 0);
    const auto on = [&](const vec2& at) { return drop(form, {at.x, 0.6f, at.y}, -up); };
    const auto faceOf = [&](float brow, const MeshFile& mouth) {
        std::vector<MeshFile> parts{mouth};
        for (const float side : {-1.f, 1.f}) {
            const vec2 eye(0.175f * side, 0.72f);
            parts.push_back(disc(form, on(eye), {0.076f, 0.086f}, ink));
            parts.push_back(disc(form, on(eye + vec2(-0.026f, 0.034f)), vec2(0.027f), vec3(1), 0.013f));
            parts.push_back(disc(form, on(eye + vec2(0.024f, -0.036f)), vec2(0.014f), vec3(1), 0.013f));
            parts.push_back(disc(form, on({0.30f * side, 0.585f}), {0.070f, 0.044f}, hex(0xffa3a1)));
            std::vector<vec3> line;
            for (const float t : {0.f, 0.3f, 0.6f, 1.f})
                line.push_back(on({(0.10f + 0.16f * t) * side, 0.865f + brow * (1 - t) - 0.03f * t * t}) + 0.006f * up);
            parts.push_back(tube(line, 0.019f, ink));
        }
        return merged(parts);
    };
    std::vector<vec3> smile;
    for (int i = -4; i <= 4; ++i) {
        const float side = static_cast<float>(i) / 4;
        smile.push_back(on({0.085f * side, 0.545f + 0.045f * side * side}) + 0.004f * up);
    }
    MeshFile tooth = layered({mould(form, {-0.6f, -0.45f, -0.2f}, {0.6f, 0.45f, 1.2f}, 0.026f, 0.25f),
                              faceOf(0.02f, disc(form, on({0, 0.565f}), {0.042f, 0.052f}, ink)),
                              faceOf(0.05f, disc(form, on({0, 0.555f}), {0.062f, 0.072f}, ink)),
                              faceOf(0.01f, tube(smile, 0.018f, ink))});
    tooth = placed(std::move(tooth), {0, 0, -middle});
    tooth.shapes[0].name = "found";
    tooth.shapes.push_back(tooth.shapes[0]);
    tooth.shapes[1].name = "below";
    for (vec3& vertex : tooth.shapes[1].vertices) vertex = 0.001f * vertex - vec3(0, 0, middle);
    tooth.channels = {{"marks", std::vector<glm::vec4>(tooth.colors.size(), glm::vec4(0))}};
    for (const bool isOuter : {false, true}) {
        for (MeshFile::Shape& shape : tooth.shapes) {
            shape.vertices.push_back({0, 0, (isOuter ? 1.05f : 0.25f) - middle});
            shape.normals.push_back({0, 1, 0});
        }
        tooth.colors.push_back({1, 1, 1, 1});
        tooth.channels[0].values.push_back(isOuter ? glm::vec4(0, 1, 0, 1) : glm::vec4(1, 0, 0, 1));
    }
    return inField(std::move(tooth));
}

/// Three of them, around a place that hurts.
MeshFile painStars() {
    return inField(merged({painStar({0.40f, -0.16f}, 0.22f, 0.3f), painStar({0.34f, 0.42f}, 0.15f, 0.9f),
                           painStar({-0.30f, -0.36f}, 0.17f, 0.1f)}));
}

// Wire in thick fur

/// A bedspring whose foot is in the skin; the forceps take it by its upper end. What says so lies a little below a
/// thing's origin, so that is above the end.
constexpr float endOfSpring = 0.76f, aboveSpring = 0.86f;
/// Upright ones would look like rings from above.
constexpr vec3 leanOfSpring(34, 0, 0);

/// Light falls on its upper side.
MeshFile wireSpring() {
    constexpr float turns = 4, steps = 26, high = 0.56f;
    std::vector<vec3> places{{0, -0.10f, 0}, {0.03f, -0.03f, 0}, {0.11f, 0.01f, 0}};
    for (float i = 2; i <= turns * steps; ++i) {
        const float t = i / (turns * steps), angle = glm::two_pi<float>() * i / steps,
                    radius = 0.15f + 0.07f * std::pow(std::abs(2 * t - 1), 1.6f);
        places.push_back({radius * std::cos(angle), 0.03f + (high - 0.03f) * t, radius * std::sin(angle)});
    }
    const std::vector<vec3> end = Line::curve({0.215f, high + 0.01f, 0.05f}, {0.17f, high + 0.03f, 0.19f},
                                              {0, high + 0.08f, 0.16f}, {-0.03f, endOfSpring, 0.02f}, 12);
    places.insert(places.end(), end.begin(), end.end());
    MeshFile spring = tube(places, 0.034f, vec3(1));
    for (std::size_t i = 0; i < spring.colors.size(); ++i) {
        const vec3 color =
            glm::mix(hex(0x7fa6f2), hex(0xdbe8ff), glm::smoothstep(0.2f, 0.95f, spring.shapes[0].normals[i].y));
        spring.colors[i] = opaque(color);
    }
    return inField(placed(std::move(spring), {0, -aboveSpring, 0}), leanOfSpring);
}

/// A place beside a cut that was torn below the fur, which lies as the wound does that is sewn afterwards.
vec3 besideCut(const Form& skin, const vec2& at, float above) {
    constexpr float turn = glm::radians(8.f);
    const vec2 place(at.x * std::cos(turn) + at.y * std::sin(turn), at.y * std::cos(turn) - at.x * std::sin(turn));
    return drop(skin, {place.x, 0.9f, place.y}, {0, -1, 0}) + vec3(0, above, 0);
}

/// From one place beside the cut to another, and so far to and fro.
MeshFile torn(const Form& skin, const vec2& from, const vec2& to, float halfWidth, float zigzag = 0) {
    const vec2 middle = (from + to) / 2.f, ahead = glm::normalize(to - from),
               half(glm::distance(from, to) / 2, halfWidth);
    const float lip = 0.016f + 0.24f * halfWidth;
    struct Band {
        /// Of the way to the edge, and of the lip beyond it.
        float part, beyond;
        vec3 upper, lower;
    };
    // As deep as the wound itself, whose upper wall is in the light.
    const vec3 deep = hex(0x8f74e0), light = hex(0xd9ceff), pale = hex(0xfff0df);
    const std::vector<Band> bands{{0, 0, hex(0xa48cea), hex(0xa48cea)},
                                  {0.5f, 0, hex(0xbcaaf4), deep},
                                  {0.97f, 0, light, deep},
                                  {1, 0.05f, pale, pale},
                                  {1, 0.5f, pale, pale},
                                  {1, 1, pale, pale}};
    return ringNet(static_cast<int>(bands.size()), 72, [&](int ring, float angle) {
        // With blunt ends, like the cut.
        const Band& band = bands[static_cast<std::size_t>(ring)];
        const vec2 way(std::cos(angle), std::sin(angle));
        const float wide = std::sqrt(1 - std::pow(std::abs(way.x), 6.f));
        vec2 on = band.part * half * vec2(way.x, std::copysign(wide, way.y)) + band.beyond * lip * way;
        on.y -= zigzag * zigzagAt(on.x / half.x);
        return NetPoint{besideCut(skin, middle + on.x * ahead + on.y * vec2(-ahead.y, ahead.x), 0.014f),
                        way.y > 0 ? band.upper : band.lower};
    });
}

/// What a spring leaves that rolls over the skin, on one side of the cut.
MeshFile wireTrace(const Form& skin, float side) {
    std::vector<vec3> places;
    for (int i = 0; i <= 32; ++i) {
        const float step = static_cast<float>(i) / 4, high = 2 * std::abs(glm::fract(step / 2) - 0.5f);
        places.push_back(besideCut(skin, {0.13f * step - 0.52f, side * (0.28f + 0.11f * high)}, -0.002f));
    }
    return tube(places, 0.016f, hex(0x8c9fe8));
}

/// Where the wire pricks, and what it has torn. Fur hides it.
MeshFile wireMarks() {
    const Form skin = [](const vec3& p) { return ground(p, {5, 5}); };
    std::vector<MeshFile> marks{torn(skin, {-0.64f, 0}, {0.64f, 0}, 0.08f, 0.09f), wireTrace(skin, 1),
                                wireTrace(skin, -1)};
    for (const vec2& at : {vec2(-0.80f, -0.04f), vec2(0.02f, -0.50f), vec2(0.80f, -0.08f)})
        marks.push_back(painStarOn(skin, at, 0.17f, 0.3f));
    return inField(merged(marks));
}

/// What thorns have torn. Fur hides it.
MeshFile brambleScratch() {
    const Form skin = [](const vec3& p) { return ground(p, {5, 5}); };
    std::vector<MeshFile> scratches{torn(skin, {-0.72f, 0}, {0.72f, 0}, 0.07f, 0.09f)};
    for (const auto& [from, to] :
         {std::pair(vec2(-0.80f, -0.32f), vec2(-0.24f, -0.44f)), std::pair(vec2(-0.08f, -0.30f), vec2(0.46f, -0.40f)),
          std::pair(vec2(0.48f, -0.24f), vec2(0.84f, -0.30f)), std::pair(vec2(-0.84f, 0.24f), vec2(-0.46f, 0.31f)),
          std::pair(vec2(-0.36f, 0.30f), vec2(0.24f, 0.42f)), std::pair(vec2(0.26f, 0.27f), vec2(0.80f, 0.38f))})
        scratches.push_back(torn(skin, from, to, 0.020f));
    return inField(merged(scratches));
}

}  // namespace

const MeshMakers& furryPlaceMeshes() {
    static const MeshMakers meshes{
        {"place_patch", [] { return shavedPatch(); }},
        {"lost_tooth", lostTooth},
        {"thing_burr", {burr, 0}},
        {"thing_snail", {snail, 0.0003f}},
        {"snail_eyes", snailEyes},
        {"snail_neck", {snailNeck, 0}},
        {"snail_foot", snailFoot},
        {"hedge", {hedge, 0.0005f}},
        {"wire_spring", wireSpring},
        {"wire_marks", wireMarks},
        {"bramble_scratch", brambleScratch},
        {"pain_stars", painStars},
        {"shave_border", [] { return border({1.75f, 0.95f}, 0.20f); }},
    };
    return meshes;
}

}  // namespace tools

#include "meshes/curtain.h"

#include "engine/render/smooth_normals.h"
#include "meshes/growths.h"
#include "meshes/nets.h"

#include <glm/gtc/constants.hpp>

#include <cmath>
#include <functional>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// How far each half is drawn: 0 parted, 1 aside, 2 tied.
struct Drawn {
    float left, right;
    float of(float x) const { return x < 0 ? left : right; }
};

/// The rim of the belly behind the curtain.
float rimAt(float x) { return 1.06f * std::sqrt(std::max(0.f, 1 - x * x / 4.66f)); }

constexpr float cordAt = -0.12f, hangsAt = -0.33f;

/// Where a fold hangs at a part of its height. Folds are counted from the outside.
vec3 foldAt(float side, int fold, float part, const Drawn& drawn) {
    const auto n = static_cast<float>(fold);
    const float home = 1.575f - 0.45f * n, how = drawn.of(side), high = glm::mix(-0.62f, 1.f, part),
                near = std::exp(-std::pow((high - cordAt) / 0.34f, 2.f));
    const float parted = home +
                         0.36f * std::exp(-std::pow((high - 0.04f) / 0.42f, 2.f)) * std::exp(-(home - 0.225f) / 0.60f),
                tied = glm::mix(1.80f - 0.235f * n, 1.66f - 0.09f * n, near),
                aside = glm::mix(parted, 1.78f - 0.29f * n, 0.8f);
    const float x = how <= 1 ? glm::mix(parted, aside, how) : glm::mix(aside, tied, how - 1);
    const float top = rimAt(x) + 0.16f, bottom = 0.46f - rimAt(x), z = glm::mix(bottom, top, part);
    return {side * x, hangsAt - 0.42f * glm::smoothstep(top - 0.30f, top, z), z};
}

float radiusAt(float side, float part, const Drawn& drawn) {
    const float how = drawn.of(side), high = glm::mix(-0.62f, 1.f, part);
    const float tied = 0.19f * (1 - 0.30f * std::exp(-std::pow((high - cordAt) / 0.18f, 2.f)));
    return how <= 1 ? glm::mix(0.225f, 0.20f, how) : glm::mix(0.20f, tied, how - 1);
}

/// Two folds that are joined below, as one tube.
MeshFile loop(float side, int fold, const Drawn& drawn) {
    constexpr int legs = 46, bend = 14, count = 2 * legs + bend, around = 14;
    std::vector<vec3> places;
    std::vector<float> radii;
    for (int i = 0; i <= count; ++i) {
        if (i <= legs || i >= legs + bend) {
            const bool isFirst = i <= legs;
            const float part = static_cast<float>(isFirst ? legs - i : i - legs - bend) / legs;
            places.push_back(foldAt(side, isFirst ? fold : fold + 1, part, drawn));
            radii.push_back(radiusAt(side, part, drawn));
        } else {
            const float angle = glm::pi<float>() * static_cast<float>(i - legs) / bend;
            const vec3 from = foldAt(side, fold, 0, drawn), to = foldAt(side, fold + 1, 0, drawn),
                       half = (from - to) / 2.f;
            places.push_back((from + to) / 2.f + half * std::cos(angle) - vec3(0, 0, 0.20f * std::sin(angle)));
            radii.push_back(radiusAt(side, 0, drawn));
        }
    }
    return gridNet(count, around - 1, [&](int i, int j) {
        const auto at = static_cast<std::size_t>(i);
        const vec3 ahead = glm::normalize(places[std::min(i + 1, count)] - places[std::max(i - 1, 0)]),
                   up = glm::normalize(vec3(0, 1, 0) - ahead * ahead.y), aside = glm::cross(ahead, up);
        // Folds are counted along the tube, so that they stay where they are when it moves.
        const float crease = std::abs(std::sin(static_cast<float>(i) * glm::pi<float>() / 6.5f)),
                    groove = std::sqrt(crease * crease + 0.03f), wide = radii[at] * (0.84f + 0.16f * groove);
        // Nobody sees it from below.
        const float angle = glm::radians(glm::mix(-125.f, 125.f, static_cast<float>(j) / (around - 1)));
        return NetPoint{places[at] + (up * std::cos(angle) + aside * std::sin(angle)) * wide,
                        glm::mix(hex(0xffc793), hex(0xffe3ba), glm::smoothstep(0.15f, 0.65f, groove))};
    });
}

/// Around the rail.
MeshFile ringOf(float side, int fold, const Drawn& drawn) {
    const float x = foldAt(side, fold, 0.93f, drawn).x;
    std::vector<vec3> places;
    for (int i = 0; i <= 16; ++i) {
        const float angle = glm::two_pi<float>() * static_cast<float>(i) / 16;
        places.push_back({x + 0.03f * std::cos(angle), 0.03f + 0.115f * std::sin(angle),
                          rimAt(x) - 0.08f + 0.13f * std::cos(angle)});
    }
    return tube(places, 0.032f, hex(0xf2ab33));
}

/// They let go when the fold is drawn.
MeshFile fingers(float side, const Drawn& drawn) {
    std::vector<MeshFile> all;
    for (const float z : {0.10f, -0.035f, -0.17f}) {
        const float part = (z + 0.60f) / 1.82f;
        const vec3 fold = foldAt(side, 3, part, drawn);
        const float out = radiusAt(side, part, drawn) + 0.03f, sunk = 0.75f * std::min(drawn.of(side) * 3, 1.f);
        std::vector<vec3> places;
        for (int i = 0; i <= 8; ++i) {
            const float angle = glm::radians(glm::mix(200.f, 62.f, static_cast<float>(i) / 8));
            places.push_back({fold.x + side * out * std::cos(angle), fold.y + out * std::sin(angle) - sunk, z});
        }
        all.push_back(tube(places, 0.060f, trouble));
    }
    return merged(all);
}

MeshFile posed(const Drawn& drawn) {
    std::vector<MeshFile> parts;
    for (const float side : {-1.f, 1.f}) {
        for (const int fold : {0, 2}) parts.push_back(loop(side, fold, drawn));
        for (int fold = 0; fold < 4; ++fold) parts.push_back(ringOf(side, fold, drawn));
        parts.push_back(fingers(side, drawn));
    }
    return merged(parts);
}

}  // namespace

MeshFile gutCurtain() {
    MeshFile mesh = posed({0, 0});
    mesh.shapes.clear();
    for (const auto& [name, drawn] :
         {std::pair("parted", Drawn{0, 0}), std::pair("left", Drawn{1, 0}), std::pair("right", Drawn{0, 1}),
          std::pair("aside", Drawn{1, 1}), std::pair("tied", Drawn{2, 2})}) {
        std::vector<vec3> vertices = posed(drawn).shapes[0].vertices,
                          normals = engine::smoothNormals(vertices, mesh.submeshes);
        mesh.shapes.push_back({name, std::move(vertices), std::move(normals)});
    }
    return inField(std::move(mesh));
}

MeshFile curtainRail() {
    std::vector<vec3> places;
    for (int i = 0; i <= 40; ++i) {
        const float x = 1.9f * (static_cast<float>(i) / 20 - 1);
        places.push_back({x, 0.03f, rimAt(x) - 0.08f});
    }
    const vec3 gold = hex(0xffc84f);
    std::vector<MeshFile> parts{tube(places, 0.045f, gold)};
    for (const vec3& end : {places.front(), places.back()})
        parts.push_back(tube({end, end + vec3(0, 0.01f, 0)}, 0.10f, gold));
    return inField(merged(parts));
}

MeshFile curtainCords() {
    const vec3 gold = hex(0xf2ab33), light = hex(0xffc84f);
    std::vector<MeshFile> parts;
    for (const float side : {-1.f, 1.f}) {
        const float middle = 1.52f;
        std::vector<vec3> places;
        for (int i = 0; i <= 24; ++i) {
            const float angle = glm::two_pi<float>() * static_cast<float>(i) / 24;
            places.push_back({side * (middle + 0.33f * std::cos(angle)), hangsAt + 0.20f * std::sin(angle),
                              cordAt + 0.05f * std::cos(angle)});
        }
        parts.push_back(tube(places, 0.055f, light));
        const vec3 knot(side * (middle - 0.10f), hangsAt + 0.24f, cordAt - 0.02f);
        parts.push_back(tube({knot - vec3(0.03f, 0, 0), knot + vec3(0.03f, 0, 0)}, 0.095f, gold));
        for (int i = 0; i < 5; ++i) {
            const float lean = 0.055f * static_cast<float>(i - 2);
            parts.push_back(tube({knot, knot + vec3(lean, 0.02f, -0.16f), knot + vec3(1.9f * lean, -0.02f, -0.34f)},
                                 0.036f, light));
        }
    }
    return inField(merged(parts));
}

MeshFile curtainGuest() {
    const Rascal guest{.size = 1, .color = hex(0x4a4496), .at = {0, -0.56f, 0.04f}};
    const Form form = [&](const vec3& p) { return guest.body(p); };
    std::vector<MeshFile> parts{mould(form, {-0.8f, -1.1f, -0.8f}, {0.8f, 0.2f, 0.9f}, 0.04f, 0.2f)};
    for (const float side : {-0.155f, 0.155f}) {
        const vec3 eye = guest.at + vec3(side, 0.40f, 0.08f);
        parts.push_back(disc(form, eye, {0.135f, 0.155f}, vec3(1)));
        parts.push_back(disc(form, eye + vec3(0.02f, 0, -0.02f), {0.075f, 0.088f}, hex(0x2f2340), 0.014f));
        parts.push_back(disc(form, eye + vec3(-0.01f, 0, 0.015f), vec2(0.024f), vec3(1), 0.021f));
    }
    return inField(merged(parts));
}

}  // namespace tools

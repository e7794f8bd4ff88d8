#include "meshes/hearts.h"

#include "meshes/faces.h"
#include "meshes/places.h"

#include <glm/gtc/constants.hpp>

#include <array>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

const vec3 yarn = hex(0xfffaf0);

/// Plump, but flattened to a part of its height.
Form heart(float flat, const vec3& color) {
    return [=](const vec3& p) {
        const vec3 foot(0, 0, -0.70f), m(std::abs(p.x), p.y / flat, p.z);
        Clay clay;
        clay.add(limb(m, foot, {0.43f, 0, 0.24f}, 0.10f, 0.50f), color, 0.01f);
        clay.add(limb(m, foot, {0, 0, 0.05f}, 0.10f, 0.42f), color, 0.22f);
        clay.distance *= flat;
        return clay;
    };
}

/// White stitches, inside of the edge.
MeshFile dashes(const Form& form, float radius) {
    const Form whole = heart(1, yarn);
    constexpr int count = 14, steps = 4;
    constexpr float inside = 0.13f, drawn = 0.58f;
    std::vector<vec3> edge;
    for (int i = 0; i <= 96; ++i) {
        const float angle = glm::two_pi<float>() * static_cast<float>(i) / 96;
        const vec2 way(std::sin(angle), std::cos(angle));
        vec2 at(0);
        for (int step = 0; step < 40; ++step) at -= way * (whole({at.x, 0, at.y}).distance + inside) * 0.7f;
        edge.push_back({at.x, 0, at.y});
    }
    const Line line(std::move(edge));
    std::vector<MeshFile> all;
    for (int i = 0; i < count; ++i) {
        std::vector<vec3> places;
        for (int step = 0; step <= steps; ++step) {
            const vec3 at = line.at((static_cast<float>(i) + 0.2f + drawn * static_cast<float>(step) / steps) / count);
            places.push_back(drop(form, {at.x, 1, at.z}, {0, -1, 0}));
        }
        all.push_back(tube(places, radius, yarn));
    }
    return merged(all);
}

/// Threads that go over and under each other.
MeshFile darn(float height, const vec3& color) {
    constexpr int threads = 5;
    constexpr float apart = 0.115f, over = 0.018f;
    std::vector<MeshFile> all;
    for (const bool isAcross : {true, false})
        for (int i = 0; i < threads; ++i) {
            const float beside = apart * static_cast<float>(i - threads / 2);
            std::vector<vec3> places;
            for (int j = 0; j < threads; ++j) {
                const float along = 1.1f * apart * static_cast<float>(j - threads / 2),
                            y = height + ((i + j) % 2 == (isAcross ? 0 : 1) ? over : -over);
                places.push_back(isAcross ? vec3(along, y, beside) : vec3(beside, y, along));
            }
            all.push_back(tube(places, 0.044f, isAcross ? color : color * 0.92f));
        }
    return merged(all);
}

}  // namespace

MeshFile ninthHeart() {
    const Form form = heart(0.57f, hex(0xff4f66));
    const MeshFile body = mould(form, {-1.1f, -0.05f, -1}, {1.1f, 0.7f, 1}, 0.04f, 0.2f);
    return placed(
        merged({inField(merged({body, dashes(form, 0.034f)})), rosyFace(form, {0, 0.04f}, 0.72f, Mood::Happy)}),
        vec3(0), vec3(0), vec3(0.62f));
}

MeshFile heartBeats() {
    std::vector<MeshFile> strokes;
    for (const float side : {-1.f, 1.f})
        for (const float away : {0.73f, 0.86f}) {
            std::vector<vec3> places;
            for (int i = 0; i <= 10; ++i) {
                const float angle = glm::radians((away > 0.8f ? 18.f : 20.f) +
                                                 (away > 0.8f ? 34.f : 26.f) * static_cast<float>(i) / 10);
                places.push_back({side * away * std::cos(angle), 0, away * std::sin(angle)});
            }
            strokes.push_back(tube(places, 0.022f, hex(0xff6f80), 0.012f));
        }
    return inField(merged(strokes));
}

MeshFile darnedHeart(int life) {
    struct Look {
        vec2 at;
        unsigned felt, thread;
        float turn;
    };
    constexpr std::array<Look, 8> looks{{{{-0.98f, -0.36f}, 0x9fd6c8, 0xf06a78, 6},
                                         {{-1.68f, 0}, 0xf3a9b5, 0x5b8def, 10},
                                         {{-1.22f, 0.56f}, 0xb9a6f2, 0xffc84f, 8},
                                         {{-0.41f, 0.86f}, 0xffcf8a, 0x5b8def, -4},
                                         {{0.41f, 0.86f}, 0xf3a9b5, 0x8a66d8, 5},
                                         {{1.22f, 0.56f}, 0xffcf8a, 0x3fa58a, -8},
                                         {{1.68f, 0}, 0xb9a6f2, 0xffc84f, -10},
                                         {{0.98f, -0.36f}, 0xa9c8ff, 0xf06a78, -6}}};
    const Look& look = looks[static_cast<std::size_t>(life)];
    constexpr float flat = 0.33f;
    // It lies flat, so that fur hides it.
    constexpr vec3 size(0.40f, 0.14f, 0.40f);
    const Form form = heart(flat, hex(look.felt));
    const MeshFile patch =
        placed(darn(0.5f * flat, hex(look.thread)), {look.at.x < 0 ? -0.10f : 0.10f, 0, 0.04f}, {0, -look.turn, 0});
    MeshFile mesh =
        placed(merged({mould(form, {-1.1f, -0.05f, -1}, {1.1f, 0.4f, 1}, 0.05f, 0.2f), dashes(form, 0.036f), patch}),
               vec3(0), {0, look.turn, 0}, size);
    for (vec3& vertex : mesh.shapes[0].vertices)
        vertex.y += restAt(look.at + vec2(vertex.x, vertex.z)) - restAt(look.at);
    return inField(std::move(mesh));
}

}  // namespace tools

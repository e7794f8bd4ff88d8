#include "meshes/old_seam.h"

#include "engine/render/smooth_normals.h"
#include "meshes/growths.h"
#include "meshes/nets.h"
#include "meshes/places.h"
#include "meshes/thinning.h"
#include "meshes/wound.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

constexpr int threads = 5;
constexpr float halfSeam = 1.42f, widest = 0.52f, fromThreadToThread = 0.54f;
/// Half of a thread's length.
constexpr float reach = 0.30f;
constexpr float bottom = -0.95f;
const vec3 seamColor = hex(0xffe6cf);

float threadAt(int thread) { return fromThreadToThread * static_cast<float>(thread - threads / 2); }

/// How much of a place one thread holds; with its neighbours' shares this makes 1.
float shareOf(int thread, float x) {
    const float away = std::min(std::abs(x - threadAt(thread)) / fromThreadToThread, 1.f),
                share = std::cos(glm::half_pi<float>() * away);
    return share * share;
}

/// 1 along the seam, and 0 where the cushion ends.
float cushioned(float x) { return glm::smoothstep(1.95f, 1.15f, std::abs(x)); }

/// How deep a thread presses into the cushion.
float dentOf(int thread, const vec2& at) {
    const float across = at.y / 0.34f;
    return 0.21f * bump(at.x - threadAt(thread), 0.105f) * std::exp(-across * across * across * across);
}

/// How far apart the lips are when all threads are gone.
float gapeAt(float x) { return widest * std::sqrt(std::max(0.f, 1 - x * x / halfSeam / halfSeam)); }

float heightAt(const vec2& at) {
    float height = restAt(at) + cushioned(at.x) * (0.46f * bump(at.y, 0.54f) - 0.17f * bump(at.y, 0.075f));
    for (int thread = 0; thread < threads; ++thread) height -= dentOf(thread, at);
    return height;
}

/// Where a place of the skin moves when a thread has left. `side` is 1 above the seam and -1 below it.
vec3 wayWithout(int thread, const vec2& at, float side) {
    const float away = std::abs(at.y), share = shareOf(thread, at.x);
    return {0, dentOf(thread, at) + share * cushioned(at.x) * (0.17f * bump(away, 0.075f) + 0.05f * bump(away, 0.10f)),
            side * share * gapeAt(at.x) * std::exp(-1.5f * away)};
}

struct Direction {
    /// How far along the seam, and to which side of it.
    float along, side;
};
Direction directionAt(float angle) {
    // Even steps along the seam, and a round turn at its ends.
    const float up = std::sin(angle);
    return {std::asin(0.985f * std::cos(angle)) / std::asin(0.985f), up * std::sqrt(1.1f / (up * up + 0.1f))};
}

/// Rings around the seam: the bottom of the opening, its walls, and the skin with its fur.
MeshFile skinOfSeam() {
    constexpr int steps = 208, inside = 7;
    // Close together also where the fur begins, or its edge would have the rings' steps.
    constexpr float aways[] = {0,     0.03f, 0.058f, 0.068f, 0.10f, 0.14f, 0.19f, 0.24f, 0.29f, 0.34f, 0.40f,
                               0.46f, 0.52f, 0.58f,  0.64f,  0.70f, 0.76f, 0.82f, 0.88f, 0.94f, 1.00f, 1.06f};
    constexpr int near = std::size(aways), far = 9;
    Wound shaved;
    shaved.shavedLength = 0.88f, shaved.shavedWidth = 0.42f, shaved.windowLength = 1.5f, shaved.windowWidth = 1.1f;
    const auto skinAt = [&](int ring, float angle) {
        const Direction to = directionAt(angle);
        const float away = aways[std::min(ring, near - 1)];
        vec2 at((halfSeam + 0.45f * away) * to.along, away * to.side);
        if (ring >= near)
            at = glm::mix(at, borderOfPlace(glm::normalize(at)), static_cast<float>(ring - near + 1) / far);
        return at;
    };
    const auto sideAt = [](float angle) { return glm::clamp(4 * std::sin(angle), -1.f, 1.f); };
    MeshFile mesh = ringNet(inside + near + far, steps, [&](int ring, float angle) {
        if (ring < inside) {
            // The walls lean together below the closed lips.
            const vec2 lips = skinAt(0, angle);
            const float up = static_cast<float>(std::max(ring - 1, 0)) / (inside - 1);
            const float wide = ring == 0 ? 0 : 0.62f * (1 - up * up) * directionAt(angle).side;
            return NetPoint{{lips.x, glm::mix(bottom, heightAt(lips) - 0.02f, up), wide * gapeAt(lips.x) / widest},
                            glm::mix(hex(0x8069d2), hex(0xd3c5ff), up)};
        }
        const vec2 at = skinAt(ring - inside, angle);
        const float away = ring - inside < near ? aways[ring - inside] : 1;
        float dents = 0;
        for (int thread = 0; thread < threads; ++thread) dents += dentOf(thread, at) / 0.21f;
        const vec3 bare =
            glm::mix(skin, hex(0xf99a97), 0.45f * std::min(dents, 1.f) + 0.2f * bump(away - 0.10f, 0.07f));
        // As around a fresh cut, which lies on its back and is half as large.
        const vec4 fur = shaved.furAt(vec2(at.x, -at.y) / 2.f);
        return NetPoint{{at.x, heightAt(at), at.y},
                        glm::mix(seamColor, bare, glm::smoothstep(0.060f, 0.066f, away)),
                        {fur.x, 0, -fur.y, fur.w}};
    });
    const std::vector<vec3> base = mesh.shapes[0].vertices;
    for (int thread = 0; thread < threads; ++thread) {
        std::vector<vec3> moved = base;
        for (int ring = 1; ring < inside + near + far; ++ring)
            for (int step = 0; step < steps; ++step) {
                const float angle = glm::two_pi<float>() * static_cast<float>(step) / steps, side = sideAt(angle);
                const vec2 at = skinAt(std::max(ring - inside, 0), angle);
                const float part = std::min(static_cast<float>(ring - 1) / (inside - 1), 1.f);
                moved[static_cast<std::size_t>(ring * steps + step)] += wayWithout(thread, at, side) * part;
            }
        mesh.shapes.push_back({"without_" + std::to_string(thread + 1), std::move(moved), {}});
    }
    return mesh;
}

/// Moves a part of the mesh as a whole or by its vertices.
MeshFile movedWithout(MeshFile part, const std::function<vec3(int thread, const vec3& vertex)>& way) {
    for (int thread = 0; thread < threads; ++thread) {
        std::vector<vec3> moved = part.shapes[0].vertices;
        for (vec3& vertex : moved) vertex += way(thread, vertex);
        part.shapes.push_back({"without_" + std::to_string(thread + 1), std::move(moved), {}});
    }
    return part;
}

}  // namespace

MeshFile oldSeam() {
    std::vector<MeshFile> parts{skinOfSeam()};
    const Form form = [](const vec3& p) { return Clay{(p.y - heightAt({p.x, p.z})) * 0.6f, vec3(1)}; };
    // What the threads leave behind.
    for (int thread = 0; thread < threads; ++thread)
        for (const float side : {-1.f, 1.f})
            for (const bool isRim : {true, false}) {
                const vec3 at(threadAt(thread), 0.6f, side * reach);
                parts.push_back(movedWithout(
                    disc(form, drop(form, at, {0, -1, 0}), isRim ? vec2(0.062f, 0.052f) : vec2(0.042f, 0.034f),
                         isRim ? seamColor : hex(0x8a66b8), isRim ? 0.008f : 0.014f),
                    [side](int gone, const vec3& vertex) { return wayWithout(gone, {vertex.x, vertex.z}, side); }));
            }
    // They rise where nothing holds them down.
    const Rascal rascals[]{
        {.size = 0.40f, .mood = Mood::Startled, .color = hex(0x9d92f7), .at = {-0.81f, -0.10f, -0.02f}},
        {.size = 0.46f, .mood = Mood::Happy, .color = hex(0x74a2f2), .at = {-0.27f, -0.12f, -0.02f}},
        {.size = 0.48f, .mood = Mood::Cross, .at = {0.28f, -0.12f, -0.02f}},
        {.size = 0.40f, .mood = Mood::Startled, .color = hex(0xa98bf2), .at = {0.82f, -0.10f, -0.02f}}};
    for (const Rascal& rascal : rascals) {
        MeshFile body = thinned(rascal.mesh(), 0.003f);
        body.uvs.clear();
        parts.push_back(movedWithout(
            std::move(body), [&](int gone, const vec3&) { return vec3(0, 0.34f * shareOf(gone, rascal.at.x), 0); }));
    }
    MeshFile mesh = asPlace(parts);
    for (MeshFile::Shape& shape : mesh.shapes) shape.normals = engine::smoothNormals(shape.vertices, mesh.submeshes);
    mesh.shapes[0].name = "sewn";
    return mesh;
}

MeshFile oldThread() {
    std::vector<MeshFile> strands;
    for (const float side : {-1.f, 1.f}) {
        std::vector<vec3> strand;
        for (int i = 0; i <= 96; ++i) {
            const float around = glm::two_pi<float>() * static_cast<float>(i) / 96, turn = 9 * around,
                        out = std::sin(around), wide = 1 + 0.3f * side * std::cos(turn);
            strand.push_back({0.105f * wide * std::cos(around),
                              0.06f - 0.09f * out * out * out * out + 0.032f * side * std::sin(turn),
                              (reach + 0.03f * side * std::cos(turn)) * out});
        }
        strands.push_back(tube(strand, 0.038f, side < 0 ? hex(0x6f9af2) : hex(0xa9c6ff)));
    }
    return inField(merged(strands));
}

}  // namespace tools

/*
 * Builds the meshes of a striped gut and hands out their makers by name. One line gives its course
 * and one form lays folds and colours around that line. Body, faces and bumps are made from this
 * same form, but their places are fixed numbers that must be moved by hand if the line changes.
 */
#include "meshes/growths.h"
#include "meshes/nets.h"
#include "meshes/old_seam.h"
#include "meshes/operation_meshes.h"
#include "meshes/places.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// A loop whose ends sink under the right and the front lip of the pouch.
const Line& gutLine() {
    static const Line line = [] {
        std::vector<vec3> places =
            Line::curve({2.60f, -0.82f, 0.06f}, {1.65f, -0.30f, 0.46f}, {0.7f, -0.24f, 0.39f}, {-0.4f, -0.27f, 0.39f});
        // A half turn from z = 0.39 to z = -0.39, so that it joins the curve before it to the one
        // after it. At i = 8 it is farthest out, at x = -1.42.
        for (int i = 0; i <= 16; ++i) {
            const float angle = glm::pi<float>() * static_cast<float>(i) / 16;
            places.push_back({-1.0f - 0.42f * std::sin(angle), -0.28f, 0.39f * std::cos(angle)});
        }
        for (const vec3& p : Line::curve({-0.4f, -0.27f, -0.39f}, {0.7f, -0.27f, -0.39f}, {1.30f, -0.36f, -0.40f},
                                         {1.72f, -0.92f, -1.20f}))
            places.push_back(p);
        return Line(std::move(places)).even(90);
    }();
    return line;
}
constexpr vec2 gutFaceAt(-1.36f, 0.02f);

/// Striped like a sock, a fold for each stripe; only its face has a plain one.
Clay gut(const vec3& p) {
    constexpr float pi = glm::pi<float>();
    float along = 0;
    // Counted from along = 10 pi / 62, about 0.507, so that the stripes lie alike on both sides of
    // the face.
    const float away = gutLine().distance(p, along), fromFace = std::abs(along * 62 - 10 * pi),
                wave = std::sin(fromFace), bend = glm::smoothstep(0.16f, 0.09f, std::abs(along - 0.5f));
    // Near the bend the fold settles at 0.85, a radius of 0.27 + 0.06 * 0.85 = 0.321. Mint is held
    // back up to 1.5 pi, where the sine is -1 and mint is 0 anyway, so no hard edge shows.
    const float fold = glm::mix(std::sqrt(wave * wave + 0.04f), 0.85f, bend),
                mint = fromFace < 1.5f * pi ? 0 : glm::smoothstep(-0.15f, 0.15f, wave);
    const vec3 stripe = glm::mix(hex(0xfff0b8), hex(0x7fd8bd), mint);
    Clay clay;
    clay.add(away - 0.27f - 0.06f * fold, stripe * glm::mix(0.9f, 1.f, glm::smoothstep(0.1f, 0.6f, fold)), 0.01f);
    return clay;
}

MeshFile gutAlone() { return seenBody(gut, {-2.2f, -1.0f, -1.3f}, {2.9f, 0.3f, 0.9f}, 0.032f, 0.25f); }
MeshFile gutWith(const std::vector<vec2>& polyps) { return withPolyps(gut, gutAlone(), polyps); }

}  // namespace

const MeshMakers& gutMeshes() {
    static const MeshMakers meshes{
        {"gut_worried", [] { return rosyFace(gut, gutFaceAt, 0.40f, Mood::Worried); }},
        {"gut_glad", [] { return rosyFace(gut, gutFaceAt, 0.40f, Mood::Happy); }},
        {"gut_2_polyps", [] { return gutWith({{0.40f, 0.34f}, {-0.40f, -0.36f}}); }},
        {"gut", [] { return inField(gutAlone()); }},
        {"loose_polyp", loosePolyp},
        {"old_seam", oldSeam},
        {"old_thread", oldThread},
    };
    return meshes;
}

}  // namespace tools

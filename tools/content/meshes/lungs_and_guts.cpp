/*
 * Models a pair of lungs and a loop of gut as distance forms and offers the finished meshes by
 * name. A form answers for one point with its distance and color; the moulding helpers sample it
 * over a box, and faces or polyps are then set on the same form, so their positions must follow
 * when a form changes. The table holds functions, so looking a mesh up doesn't build it.
 */
#include "meshes/growths.h"
#include "meshes/nets.h"
#include "meshes/old_seam.h"
#include "meshes/operation_meshes.h"
#include "meshes/places.h"
#include "meshes/thinning.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

Clay lungs(const vec3& p) {
    Clay clay;
    clay.add(limb(p, {0, -0.3f, 0.25f}, {0, -0.2f, 0.80f}, 0.12f, 0.12f) - 0.012f * std::sin(p.z * 45), organShade,
             0.02f);
    for (const float side : {-1.f, 1.f}) {
        clay.add(limb(p, {0, -0.3f, 0.28f}, {0.45f * side, -0.3f, 0.15f}, 0.10f, 0.10f), organShade, 0.05f);
        // The two balls of a lobe are joined with a wide blend of 0.22 before the lobe meets the
        // tubes with only 0.03, so it is smooth in itself while the crease beside them stays.
        Clay lobe;
        lobe.add(ball(p, {0.80f * side, -0.42f, -0.18f}, {0.58f, 0.36f, 0.42f}), organ, 0.01f);
        lobe.add(ball(p, {0.60f * side, -0.40f, 0.26f}, {0.34f, 0.32f, 0.40f}), organ, 0.22f);
        clay.add(lobe.distance, lobe.color, 0.03f);
        blush(clay, p, {0.78f * side, 0, -0.16f}, 0.40f);
    }
    return clay;
}

/// A loop whose ends sink under the right and the front lip of the pouch.
const Line& gutLine() {
    static const Line line = [] {
        std::vector<vec3> places =
            Line::curve({2.60f, -0.82f, 0.06f}, {1.65f, -0.30f, 0.46f}, {0.7f, -0.24f, 0.39f}, {-0.4f, -0.27f, 0.39f});
        // Half a turn from z = 0.39 by way of x = -1.42 to z = -0.39, which links the curve before
        // it to the one that runs back.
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

Clay gut(const vec3& p) {
    float along = 0;
    const float away = gutLine().distance(p, along), wave = std::sin(along * 62),
                bend = glm::smoothstep(0.16f, 0.09f, std::abs(along - 0.5f));
    // The root rounds the valleys between the folds and gives 0.2 to 1.02. Around along = 0.5 the
    // fold goes to a steady 0.85, so the turn that carries the face is smooth, with a radius of
    // about 0.32.
    const float fold = glm::mix(std::sqrt(wave * wave + 0.04f), 0.85f, bend);
    Clay clay;
    clay.add(away - 0.27f - 0.06f * fold, glm::mix(organShade, organ, glm::smoothstep(0.1f, 0.6f, fold)), 0.01f);
    return clay;
}

MeshFile gutWith(const std::vector<vec2>& polyps) {
    return withPolyps(gut, seenBody(gut, {-2.2f, -1.0f, -1.3f}, {2.9f, 0.3f, 0.9f}, 0.032f, 0.25f), polyps);
}

}  // namespace

const MeshMakers& lungAndGutMeshes() {
    static const MeshMakers meshes{
        {"place_lungs",
         {[] {
              const MeshFile body =
                  withFaces(seenBody(lungs, {-1.6f, -0.95f, -0.8f}, {1.6f, 0.2f, 1.1f}, 0.03f), lungs,
                            {{{-0.78f, 0, -0.16f}, 0.40f, Mood::Relieved}, {{0.78f, 0, -0.16f}, 0.40f, Mood::Happy}});
              return asPlace({Pouch{.half = {2.2f, 1.0f}, .closes = true}.mesh(), thinned(body, 0.003f)});
          },
          0.0002f}},
        {"gut_worried", [] { return rosyFace(gut, gutFaceAt, 0.40f, Mood::Worried); }},
        {"gut_glad", [] { return rosyFace(gut, gutFaceAt, 0.40f, Mood::Happy); }},
        {"gut_2_polyps", [] { return gutWith({{0.40f, 0.34f}, {-0.40f, -0.36f}}); }},
        {"gut_4_polyps", [] { return gutWith({{-0.62f, 0.40f}, {0.40f, 0.34f}, {-0.40f, -0.36f}, {0.72f, -0.38f}}); }},
        {"old_seam", oldSeam},
        {"old_thread", oldThread},
    };
    return meshes;
}

}  // namespace tools

#include "meshes/growths.h"
#include "meshes/nets.h"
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

const vec3 bladderColor = hex(0xffe2b8), stoneColor = hex(0xaaa5cf);

Clay bladder(const vec3& p) {
    Clay clay;
    clay.add(ball(p, {0, -0.52f, -0.04f}, {1.52f, 0.54f, 0.98f}), bladderColor, 0.01f);
    return clay.add(ball(p, {0, -0.42f, -0.56f}, {0.86f, 0.42f, 0.42f}), bladderColor, 0.22f);
}

/// Open above, with a pipe at each side.
MeshFile openBladder() {
    const Seam hole{.from = {-0.40f, 0.17f}, .to = {0.40f, 0.17f}, .width = 0.58f, .depth = 0.46f, .isHole = true};
    std::vector<MeshFile> parts{hole.mesh(bladder)};
    for (const float side : {-1.f, 1.f})
        parts.push_back(organPipe({1.10f * side, -0.46f, 0.22f}, {1.62f * side, -0.38f, 0.36f}, 0.22f, 0.17f));
    return asPlace({Pouch{.half = {2.15f, 1.10f}, .closes = true}.mesh(), thinned(merged(parts), 0.0022f)});
}

MeshFile bladderFace(Mood mood) { return rosyFace(bladder, {0, -0.66f}, 0.42f, mood); }

/// With soft facets, around the origin.
float stone(const vec3& p, const vec3& half) {
    constexpr int facets = 22;
    constexpr float sharp = 16;
    const vec3 q = p / half;
    float sum = 0;
    for (int i = 0; i < facets; ++i) {
        const float up = 1 - 2 * (static_cast<float>(i) + 0.5f) / facets, out = std::sqrt(1 - up * up),
                    angle = 2.39996f * static_cast<float>(i),
                    far = 0.93f + 0.05f * std::sin(static_cast<float>(i) * 2.4f);
        sum += std::exp(sharp * (glm::dot(vec3(out * std::cos(angle), up, out * std::sin(angle)), q) / far - 1));
    }
    return std::log(std::max(sum, 1e-6f)) / sharp * std::min({half.x, half.y, half.z});
}

/// Much too large for where it lies. It is made around its middle.
constexpr vec3 half(0.99f, 0.60f, 0.66f), reach(1.1f, 0.75f, 0.8f);

Clay boulder(const vec3& p) { return Clay{stone(p, half), stoneColor}; }

/// It leaves room beside it, where the laser works.
MeshFile bouldersFace(Mood mood) { return rascalFace(boulder, {-0.24f, 0.56f, -0.18f}, 0.62f, mood); }

/// The laser draws cracks on it, so its picture lies over it as the surgeon sees it.
MeshFile wholeBoulder() {
    MeshFile mesh = mould(boulder, -reach, reach, 0.036f, 0.3f);
    for (const vec3& vertex : mesh.shapes[0].vertices)
        mesh.uvs.push_back(vec2(vertex.x, vertex.z) / vec2(reach.x, reach.z) / 2.f + 0.5f);
    return inField(mesh);
}

/// Where it breaks in two: beside its face, along the cracks that the laser has drawn.
float crackAt(float z) { return 0.40f + 0.06f * (4 * std::abs(glm::fract(2.4f * z + 0.1f) - 0.5f) - 1); }

/// It joins them.
MeshFile boulderCrack() {
    std::vector<vec3> places;
    for (float z = 0.12f; z > -0.13f; z -= 0.015f)
        places.push_back(drop(boulder, {crackAt(z), 1, z}, {0, -1, 0}) - vec3(0, 0.01f, 0));
    return inField(tube(places, 0.028f, hex(0x5c3d57)));
}

/// What is left of it is hollow. The left part has the face, which didn't expect that.
MeshFile halfBoulder(float side) {
    const auto toCrack = [=](const vec3& p) { return side * (crackAt(p.z) - p.x); };
    const Form shell = [=](const vec3& p) {
        Clay clay = boulder(p);
        clay.carve(stone(p, half - 0.20f), hex(0xcfcbe8), 0.03f);
        // Its lower side would look into the bladder.
        clay.carve(p.y + 0.16f, hex(0xcfcbe8), 0.03f);
        return clay.carve(-toCrack(p) * 0.7f, hex(0xcfcbe8), 0.03f);
    };
    std::vector<MeshFile> parts{mould(shell, -reach, reach, 0.036f, 0.3f)};
    if (side < 0) parts.push_back(bouldersFace(Mood::Startled));
    return inField(merged(parts));
}

/// One of those that were in the boulder. It stands on its origin, and `CarriedMood` chooses among its faces.
MeshFile smallStone(unsigned color, Mood mood, const vec2& gaze) {
    constexpr vec3 small(0.33f, 0.26f, 0.28f), middle(0, 0.24f, 0);
    const Form form = [=](const vec3& p) { return Clay{stone(p - middle, small), hex(color)}; };
    const auto with = [&](Mood now, const vec2& towards) {
        return rascalFace(form, middle + vec3(0, 0.24f, -0.05f), 0.44f, now, towards);
    };
    return inField(layered({mould(form, middle - 0.42f, middle + 0.42f, 0.026f, 0.3f), with(mood, gaze),
                            with(Mood::Startled, {0, 0.5f}), with(Mood::Sulking, {0.9f, 0})}));
}

}  // namespace

const MeshMakers& bladderMeshes() {
    static const MeshMakers meshes{
        {"place_bladder", {openBladder, 0.0002f}},
        {"bladder_patch", {[] { return patch(bladder, {0, 0.17f}, {0.98f, 0.64f}); }, 0.0005f}},
        {"bladder_worried", [] { return bladderFace(Mood::Worried); }},
        {"bladder_glad", [] { return bladderFace(Mood::Relieved); }},
        {"boulder", wholeBoulder},
        {"boulder_face", [] { return inField(bouldersFace(Mood::Cross)); }},
        {"boulder_crack", boulderCrack},
        {"boulder_left", [] { return halfBoulder(-1); }},
        {"boulder_right", [] { return halfBoulder(1); }},
        {"stone_1", [] { return smallStone(0xa79fd4, Mood::Cross, {0.4f, -0.3f}); }},
        {"stone_2", [] { return smallStone(0xb3a4d6, Mood::Cross, {-0.4f, -0.3f}); }},
        {"stone_3", [] { return smallStone(0x9fb0dc, Mood::Cross, {0, 0}); }},
        {"stone_4", [] { return smallStone(0xbaa6d2, Mood::Startled, {0, 0.5f}); }},
        {"stone_5", [] { return smallStone(0xa29bd2, Mood::Cross, {0.5f, 0}); }},
        {"stone_6", [] { return smallStone(0xa6b2e0, Mood::Startled, {-0.8f, 0.4f}); }},
    };
    return meshes;
}

}  // namespace tools

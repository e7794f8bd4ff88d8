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
    const Seam hole{.from = {-0.40f, 0.17f},
                    .to = {0.40f, 0.17f},
                    .width = 0.58f,
                    .depth = 0.46f,
                    .deep = hex(0xf5a08f),
                    .edge = hex(0xffbfae),
                    .isHole = true};
    const Form pipes = [](const vec3& p) {
        Clay clay;
        return clay.add(limb({std::abs(p.x), p.y, p.z}, {1.10f, -0.46f, 0.22f}, {1.62f, -0.38f, 0.36f}, 0.22f, 0.17f),
                        hex(0xffc98f), 0.01f);
    };
    return asPlace(
        {Pouch{.half = {2.15f, 1.10f}, .closes = true}.mesh(),
         thinned(merged({hole.mesh(bladder), seenBody(pipes, {-2, -0.8f, -0.2f}, {2, 0, 0.8f}, 0.032f)}), 0.0022f)});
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

/// It leaves room above and below, where the laser works.
MeshFile bouldersFace() { return rascalFace(boulder, {0, 0.56f, -0.24f}, 0.62f, Mood::Cross); }

/// The laser draws cracks on it, so its picture lies over it as the surgeon sees it.
MeshFile wholeBoulder() {
    MeshFile mesh = mould(boulder, -reach, reach, 0.036f, 0.3f);
    for (const vec3& vertex : mesh.shapes[0].vertices)
        mesh.uvs.push_back(vec2(vertex.x, vertex.z) / vec2(reach.x, reach.z) / 2.f + 0.5f);
    return inField(mesh);
}

/// Where it breaks in two: along the cracks that the laser has drawn.
float crackAt(float z) { return 0.10f * (4 * std::abs(glm::fract(1.6f * z + 0.1f) - 0.5f) - 1); }

/// One of three parts of the way from the upper crack to the lower one.
MeshFile boulderCrack(int part) {
    std::vector<vec3> places;
    for (int i = 0; i <= 10; ++i) {
        const float z = 0.08f - 0.158f * (static_cast<float>(part) + static_cast<float>(i) / 10);
        places.push_back(drop(boulder, {crackAt(z), 1, z}, {0, -1, 0}) - vec3(0, 0.01f, 0));
    }
    return inField(tube(places, 0.028f, hex(0x5c3d57)));
}

/// What is left of it is hollow, and keeps its half of the face.
MeshFile halfBoulder(float side) {
    const auto toCrack = [=](const vec3& p) { return side * (crackAt(p.z) - p.x); };
    const Form shell = [=](const vec3& p) {
        Clay clay = boulder(p);
        clay.carve(stone(p, half - 0.20f), hex(0xcfcbe8), 0.03f);
        // Its lower side would look into the bladder.
        clay.carve(p.y + 0.16f, hex(0xcfcbe8), 0.03f);
        return clay.carve(-toCrack(p) * 0.7f, hex(0xcfcbe8), 0.03f);
    };
    const MeshFile face = seenPart(bouldersFace(), [=](const vec3& p, const vec3&) { return toCrack(p) < -0.03f; });
    return inField(merged({mould(shell, -reach, reach, 0.036f, 0.3f), face}));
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
        {"bladder_worried", [] { return bladderFace(Mood::Worried); }},
        {"bladder_glad", [] { return bladderFace(Mood::Relieved); }},
        {"boulder", wholeBoulder},
        {"boulder_face", [] { return inField(bouldersFace()); }},
        {"boulder_crack_1", [] { return boulderCrack(0); }},
        {"boulder_crack_2", [] { return boulderCrack(1); }},
        {"boulder_crack_3", [] { return boulderCrack(2); }},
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

#include "meshes/places.h"

#include "engine/render/smooth_normals.h"
#include "media/noise.h"
#include "meshes/faces.h"
#include "meshes/skull.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>
#include <span>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

const vec2 halfPlace(3.2f, 2.0f);

/// What shows between the leaves of fur, whose colour is the patient's.
const vec3 coat = hex(0xe8bda2);
const vec3 skin = hex(0xffc8b8), organ = hex(0xffe0b5), organShade = hex(0xffcb94), lining = hex(0xc4b5f8),
           lip = hex(0xffe0c8), bone = hex(0xffefd2), gum = hex(0xff9fae);

float bump(float away, float wide) { return std::exp(-away * away / (wide * wide)); }
float restAt(const vec2& p) { return -0.045f * p.x * p.x - 0.09f * p.y * p.y; }

/// Skin that was shaved around the middle.
Clay ground(const vec3& p, const vec2& shaved) {
    const vec2 at(p.x, p.z);
    const float around = std::atan2(p.z, p.x),
                away = glm::length(at / shaved) + 0.03f * std::sin(around * 9) + 0.02f * std::sin(around * 31),
                locks = 0.90f + 0.14f * noise(vec2(p.x * 9, p.z * 4));
    Clay clay;
    clay.add((p.y - restAt(at)) * 0.9f, glm::mix(skin, coat * locks, glm::smoothstep(0.97f, 1.06f, away)), 0.01f);
    clay.distance -= 0.07f * glm::smoothstep(1.f, 1.1f, away);
    return clay;
}

/// The pouch that a cut has opened.
Clay pouch(const vec3& p, const vec2& half, float depth = 0.8f) {
    Clay clay = ground(p, half + vec2(0.45f, 0.42f));
    const float away = glm::length(vec2(p.x, p.z) / half);
    clay.distance -= 0.06f * bump(away - 1.05f, 0.05f);
    clay.paint(lip, glm::smoothstep(1.10f, 1.04f, away));
    const float quilt = 0.03f * std::sin(p.x * 4.5f + p.z * 3) * std::sin(p.x * 4.5f - p.z * 3);
    return clay.carve(ball(p, vec3(0, 0.06f, 0), vec3(half.x, depth, half.y)) + quilt, lining, 0.05f);
}

/// Around a face or a limb all is fur.
Clay furry(const vec3& p) { return ground(p, vec2(0.01f)); }

using Move = std::function<vec3(const vec3&)>;

/// Cells of a net that is seen from above.
struct Grid {
    int across, deep;
    std::size_t index(int x, int z) const {
        return static_cast<std::size_t>(std::clamp(z, 0, deep) * (across + 1) + std::clamp(x, 0, across));
    }
};

MeshFile netOver(const Form& form, const Grid& grid) {
    MeshFile net;
    net.submeshes.resize(1);
    std::vector<vec3> vertices;
    for (int z = 0; z <= grid.deep; ++z)
        for (int x = 0; x <= grid.across; ++x) {
            const vec2 at = (vec2(x, z) / vec2(grid.across, grid.deep) * 2.f - 1.f) * halfPlace;
            vec3 on = drop(form, {at.x, 0.9f, at.y}, {0, -1, 0});
            on.y = std::max(on.y, -1.3f);
            vertices.push_back(on);
            if (x == 0 || z == 0) continue;
            const auto i = static_cast<std::uint32_t>(vertices.size() - 1);
            const auto row = static_cast<std::uint32_t>(grid.across + 1);
            for (const std::uint32_t corner : {i - row - 1, i - 1, i, i - row - 1, i, i - row})
                net.submeshes[0].push_back(corner);
        }
    std::vector<vec3> normals = engine::smoothNormals(vertices, net.submeshes);
    net.shapes = {{"", std::move(vertices), std::move(normals)}};
    return net;
}

/// The form's colours; its folds turn warm, not grey.
std::vector<engine::Color> shadedColors(const Form& form, const Grid& grid, const std::vector<vec3>& vertices) {
    std::vector<engine::Color> colors;
    const int reach = grid.across / 40;
    for (int z = 0; z <= grid.deep; ++z)
        for (int x = 0; x <= grid.across; ++x) {
            const auto heightAt = [&](int dx, int dz) { return vertices[grid.index(x + dx, z + dz)].y; };
            const float around =
                            (heightAt(reach, 0) + heightAt(-reach, 0) + heightAt(0, reach) + heightAt(0, -reach)) / 4,
                        shade = glm::clamp((around - heightAt(0, 0)) * 3, 0.f, 0.6f);
            const vec3 color =
                form(vertices[grid.index(x, z)]).color * glm::mix(vec3(1), vec3(0.74f, 0.5f, 0.52f), shade);
            colors.push_back({color.r, color.g, color.b, 1});
        }
    return colors;
}

/// Which way fur is combed at a place, and how long it is.
glm::vec4 furAt(const vec2& at, const vec2& bare) {
    // Long hair would reach through the cloth.
    const float toCloth = glm::length(at / vec2(2.74f, 1.62f)),
                longest = 0.45f + 0.55f * glm::smoothstep(1.04f, 0.84f, toCloth);
    if (toCloth > 1.04f) return glm::vec4(0);
    const float edge = glm::length(at / bare) + 0.08f * noise(at * 6.f);
    // It is combed away from what is bare; where nothing is, all one way.
    const vec2 from = bare.x < 0.1f ? vec2(-1.6f, -6) : vec2(-0.3f, 0.2f);
    return {glm::normalize(vec3(at.x - from.x, 0.2f, at.y - from.y)), longest * glm::smoothstep(1.04f, 1.2f, edge)};
}

/// The form from above. `shapes` move every vertex of the first one, which is "closed" where there are others.
///
/// Fur grows beyond `bare`, as far as the window in the cloth shows it.
MeshFile place(const vec2& bare, const Form& form, const std::vector<FaceOn>& faces,
               const std::vector<std::pair<std::string, Move>>& shapes = {}) {
    // What moves has to be quick, and under thick fur nobody sees details.
    const int across = bare.x < 0.1f ? 220 : shapes.empty() ? 300 : 200;
    const Grid grid{across, across * 5 / 8};
    MeshFile net = netOver(form, grid);
    net.colors = shadedColors(form, grid, net.shapes[0].vertices);
    net.channels = {{"fur", {}}};
    for (const vec3& on : net.shapes[0].vertices) net.channels[0].values.push_back(furAt({on.x, on.z}, bare));

    MeshFile mesh = withFaces(std::move(net), form, faces);
    mesh.isClosed = false;
    mesh.shapes[0].name = shapes.empty() ? "" : "closed";
    mesh.uvs.clear();
    for (const vec3& vertex : mesh.shapes[0].vertices)
        mesh.uvs.push_back(glm::clamp(vec2(vertex.x, vertex.z) / halfPlace / 2.f + 0.5f, 0.f, 1.f));
    for (const auto& [name, move] : shapes) {
        std::vector<vec3> moved;
        for (const vec3& vertex : mesh.shapes[0].vertices) moved.push_back(move(vertex));
        std::vector<vec3> facing = engine::smoothNormals(moved, mesh.submeshes);
        mesh.shapes.push_back({name, std::move(moved), std::move(facing)});
    }
    return inField(std::move(mesh));
}

/// Opens a seam along a line: the sides move apart, and what was between them sinks.
Move slit(const vec2& from, const vec2& to, float wide, float deep) {
    return [=](const vec3& p) {
        const vec2 way = to - from, at = vec2(p.x, p.z) - from;
        const float length = glm::length(way), along = glm::dot(at, way) / length / length * 2 - 1;
        const vec2 side = vec2(-way.y, way.x) / length;
        const float away = glm::dot(at, side), open = wide * std::sqrt(std::max(0.f, 1 - along * along));
        if (open <= 0.1f) return p;
        constexpr float seam = 0.09f;
        const float beyond = std::abs(away) - seam,
                    pushed = beyond < 0 ? open * std::abs(away) / seam
                                        : std::abs(away) + (open - seam) * glm::smoothstep(1.8f * open, 0.f, beyond);
        const float down = deep * open / wide * glm::smoothstep(open, open * 0.35f, pushed),
                    up = 0.05f * open / wide * bump(pushed - open * 1.25f, open * 0.25f);
        const vec2 moved = side * (std::copysign(pushed, away) - away);
        return p + vec3(moved.x, up - down, moved.y);
    };
}

// Faces and limbs

Clay eye(const vec3& p, const vec3& iris) {
    Clay clay = furry(p);
    const vec2 at(p.x, p.z);
    clay.add(ball(p, {0, -0.45f, 0}, {1.42f, 0.68f, 1.02f}), hex(0xfffdf4), 0.02f);
    const float round = glm::length(at), ring = (glm::length(at / vec2(1.38f, 1.0f)) - 1) * 1.1f;
    if (ring < 0) {
        clay.paint(iris, glm::smoothstep(0.68f, 0.64f, round));
        clay.paint(iris * 1.18f, glm::smoothstep(0.55f, 0.4f, round));
        clay.paint(hex(0x433a5c), glm::smoothstep(0.38f, 0.34f, round));
        clay.paint(vec3(1), glm::smoothstep(0.15f, 0.12f, glm::distance(at, vec2(-0.2f, 0.22f))));
        clay.paint(vec3(1), glm::smoothstep(0.08f, 0.05f, glm::distance(at, vec2(0.2f, -0.16f))));
    }
    const float lid = glm::length(vec2(ring, p.y + 0.04f)) - 0.15f;
    return clay.add(lid, coat * vec3(0.8f, 0.7f, 0.7f), 0.05f);
}

/// A dish of thin skin with a furry rim; the way in is at its left end.
Clay ear(const vec3& p, const vec2& half, float deep) {
    Clay clay = furry(p);
    clay.add(ball(p, {0, -0.25f, 0}, {half.x + 0.28f, 0.42f, half.y + 0.26f}), coat, 0.08f);
    const float ridge = 0.03f * std::sin((p.z + 0.2f * p.x) * 9) * glm::smoothstep(half.x, 0.2f, std::abs(p.x));
    clay.carve(ball(p, {0, 0.2f, 0}, {half.x, deep, half.y}) + ridge, hex(0xffc2b4), 0.06f);
    const vec3 canal(-half.x * 0.55f, -deep + 0.25f, 0);
    return clay.carve(ball(p, canal, {0.34f, 0.34f, 0.28f}), hex(0xb98fc0), 0.10f);
}

Clay muzzle(const vec3& p) {
    Clay clay = furry(p);
    const vec3 m(std::abs(p.x), p.y, p.z);
    clay.add(ball(p, {0, -0.45f, -0.75f}, {0.75f, 0.55f, 0.42f}), hex(0xfff3e2), 0.10f);
    clay.add(ball(m, {0.82f, -0.3f, -0.05f}, {1.0f, 0.7f, 0.78f}), hex(0xfff3e2), 0.07f);
    clay.add(ball(p, {0, 0.22f, 0.42f}, {0.46f, 0.30f, 0.32f}), hex(0x5a4a63), 0.04f);
    clay.carve(ball(m, {0.20f, 0.36f, 0.22f}, {0.10f, 0.12f, 0.08f}), hex(0x3d3048), 0.04f);
    clay.paint(
        hex(0xe5cdb6),
        glm::smoothstep(0.05f, 0.03f,
                        glm::length(vec2(glm::mod(m.x - 0.5f, 0.3f) - 0.15f, glm::mod(p.z + 0.4f, 0.3f) - 0.15f))) *
            glm::smoothstep(0.55f, 0.4f, glm::distance(vec2(m.x, p.z), vec2(0.95f, -0.1f))));
    return clay;
}

/// A row of teeth in an open mouth, from `first` to `last` of seven places, without those that `gaps` names.
Clay teeth(const vec3& p, float bow, const std::vector<int>& gaps) {
    Clay clay = pouch(p, {2.35f, 1.12f}, 0.7f);
    const float inside = glm::length(vec2(p.x, p.z) / vec2(2.35f, 1.12f));
    clay.paint(hex(0xf7aeb8), glm::smoothstep(1.f, 0.95f, inside));
    const float line = bow * p.x * p.x;
    clay.add(glm::length(vec2(p.z - 0.46f + line, (p.y + 0.34f) * 1.2f)) - 0.42f + std::max(0.f, std::abs(p.x) - 1.95f),
             gum, 0.06f);
    for (int i = 0; i < 5; ++i) {
        const float x = 0.78f * static_cast<float>(i - 2);
        const vec3 at(x, -0.18f, -0.08f - bow * x * x);
        if (std::ranges::count(gaps, i) > 0)
            clay.carve(ball(p, at + vec3(0, 0.10f, 0.28f), {0.27f, 0.24f, 0.24f}), hex(0xd77a92), 0.05f);
        else
            clay.add(slab(p, at, {0.355f, 0.30f, 0.50f}, 0.2f), hex(0xfffaf0), 0.03f);
    }
    return clay;
}

// What lies inside

Clay stomach(const vec3& p, float size) {
    Clay clay = pouch(p, vec2(2.1f, 0.98f) * size, 0.85f);
    const vec3 q = p / size;
    Clay body;
    body.add(ball(q, {-0.15f, -0.42f, -0.02f}, {1.62f, 0.52f, 0.76f}) * size, organ, 0.01f);
    body.add(limb(q, {1.2f, -0.40f, 0.1f}, {1.75f, -0.42f, 0.62f}, 0.34f, 0.24f) * size, organShade, 0.16f);
    clay.add(body.distance, body.color, 0.03f);
    blush(clay, p, vec3(-1.28f, 0, -0.05f) * size, 0.36f * size);
    const float open = glm::length(vec2(q.x - 0.15f, q.z) / vec2(1.0f, 0.52f));
    clay.paint(organShade, glm::smoothstep(1.16f, 1.06f, open));
    return clay.carve(ball(q, {0.15f, 0.08f, 0}, {1.0f, 0.46f, 0.52f}) * size, hex(0xffb8a6), 0.06f);
}

Clay brain(const vec3& p, const vec3& color) {
    Clay clay = pouch(p, {1.95f, 1.06f}, 0.8f);
    const vec2 at(p.x, p.z);
    const float wave =
                    std::sin(p.x * 7 + 2.2f * std::sin(p.z * 5.5f)) * std::sin(p.z * 7 + 2.2f * std::sin(p.x * 4.5f)),
                fold = glm::smoothstep(0.25f, 0.f, std::abs(wave)),
                face = glm::smoothstep(0.30f, 0.44f, glm::distance(at, vec2(-0.82f, -0.1f)));
    Clay cushion;
    cushion.add(ball(p, {-0.62f, -0.42f, 0}, {0.92f, 0.58f, 0.80f}), color, 0.01f);
    cushion.add(ball(p, {0.62f, -0.42f, 0}, {0.92f, 0.58f, 0.80f}), color, 0.07f);
    cushion.distance += 0.055f * fold * face;
    cushion.paint(color * vec3(0.97f, 0.80f, 0.80f), 0.8f * fold * face);
    clay.add(cushion.distance, cushion.color, 0.03f);
    blush(clay, p, {-0.82f, 0, -0.12f}, 0.42f);
    return clay;
}

Clay lungs(const vec3& p) {
    Clay clay = pouch(p, {2.2f, 1.0f}, 0.85f);
    clay.add(limb(p, {0, -0.3f, 0.25f}, {0, -0.2f, 0.80f}, 0.12f, 0.12f) - 0.012f * std::sin(p.z * 45), organShade,
             0.02f);
    for (const float side : {-1.f, 1.f}) {
        clay.add(limb(p, {0, -0.3f, 0.28f}, {0.45f * side, -0.3f, 0.15f}, 0.10f, 0.10f), organShade, 0.05f);
        Clay lobe;
        lobe.add(ball(p, {0.80f * side, -0.42f, -0.18f}, {0.58f, 0.36f, 0.42f}), organ, 0.01f);
        lobe.add(ball(p, {0.60f * side, -0.40f, 0.26f}, {0.34f, 0.32f, 0.40f}), organ, 0.22f);
        clay.add(lobe.distance, lobe.color, 0.03f);
        blush(clay, p, {0.78f * side, 0, -0.16f}, 0.40f);
    }
    return clay;
}

Clay bladder(const vec3& p) {
    Clay clay = pouch(p, {1.75f, 1.08f}, 0.9f);
    clay.add(ball(p, {0.1f, -0.45f, 0.02f}, {1.28f, 0.56f, 0.88f}), hex(0xffe9c4), 0.03f);
    clay.add(limb(p, {-1.0f, -0.45f, -0.1f}, {-1.55f, -0.45f, -0.25f}, 0.22f, 0.15f), organShade, 0.14f);
    blush(clay, p, {0.1f, 0, -0.70f}, 0.36f);
    const float open = glm::length(vec2(p.x - 0.1f, p.z - 0.12f) / vec2(0.86f, 0.50f));
    clay.paint(organShade, glm::smoothstep(1.16f, 1.06f, open));
    return clay.carve(ball(p, {0.1f, 0.05f, 0.12f}, {0.86f, 0.5f, 0.50f}), hex(0xffd2a4), 0.05f);
}

Clay spleen(const vec3& p) {
    Clay clay = pouch(p, {2.15f, 0.98f}, 0.85f);
    float along = 0;
    static const Line spine(
        Line::curve({-1.5f, -0.42f, 0.05f}, {-0.6f, -0.38f, 0.38f}, {0.6f, -0.38f, 0.38f}, {1.5f, -0.42f, -0.05f}));
    const float away = spine.distance(p, along);
    clay.add(away - 0.46f + 0.10f * std::pow(2 * along - 1, 2.f), hex(0xffc4b0), 0.04f);
    blush(clay, p, {-1.2f, 0, 0.06f}, 0.42f);
    return clay;
}

/// A long bag in three turns.
Clay bag(const vec3& p) {
    Clay clay = pouch(p, {2.3f, 1.08f}, 0.85f);
    for (const float x : {-1.2f, 0.f, 1.2f})
        clay.add(ball(p, {x, -0.42f, 0}, {0.80f, 0.50f, 0.66f}), x == 0 ? organ : glm::mix(organ, organShade, 0.35f),
                 0.13f);
    blush(clay, p, {-1.25f, 0, 0}, 0.42f);
    return clay;
}

/// Pulls a round part of the bag aside and twists it.
vec3 twisted(const vec3& p, float x, const vec2& way) {
    const float share = glm::smoothstep(0.62f, 0.1f, glm::distance(vec2(p.x, p.z), vec2(x, 0)));
    return p + vec3(way.x, 0.12f, way.y) * share;
}

Clay skull(const vec3& p, std::span<const vec2> holes) {
    Clay clay = pouch(p, {2.1f, 1.12f}, 0.7f);
    clay.add(skullBall(p), bone, 0.05f);
    blush(clay, p, {-1.35f, 0, -0.1f}, 0.36f);
    for (const vec2& hole : holes) {
        const float away = glm::distance(vec2(p.x, p.z), hole);
        clay.carve(std::max(away - 0.38f, -0.16f - skullBall(p)), hex(0xb9a8f5), 0.03f);
        clay.paint(hex(0xffc58f), glm::smoothstep(0.47f, 0.43f, away) * glm::smoothstep(0.38f, 0.40f, away));
    }
    return clay;
}

/// All of it is furry; the razor works on each vertex.
MeshFile shavedPatch() {
    MeshFile patch = place({0.01f, 0.01f}, [](const vec3& p) { return ground(p, {5, 5}); }, {});
    patch.channels.push_back({"marks", std::vector<glm::vec4>(patch.uvs.size(), glm::vec4(0))});
    return patch;
}

}  // namespace

const MeshMakers& placeMeshes() {
    static const MeshMakers meshes{
        {"place_patch", [] { return shavedPatch(); }},
        {"place_eye", [] { return place({1.62f, 1.22f}, [](const vec3& p) { return eye(p, hex(0x62c3b0)); }, {}); }},
        {"place_cherry_eye",
         [] {
             const Form form = [](const vec3& p) {
                 Clay clay = eye(p, hex(0xe0a44a));
                 const float lid = glm::length(vec2(p.x, p.z + 0.74f) / vec2(0.85f, 0.34f));
                 clay.distance -= 0.14f * bump(lid, 0.8f);
                 return clay.paint(hex(0xff9fb0), glm::smoothstep(1.05f, 0.95f, lid));
             };
             const Move seam = slit({-0.85f, -0.80f}, {0.85f, -0.80f}, 0.15f, 0.22f);
             return place({1.62f, 1.22f}, form, {},
                          {{"open", seam}, {"out", [=](const vec3& p) {
                                                // A soft curtain over the lower half of the eye.
                                                const float along = std::min(std::abs(p.x) / 0.95f, 1.f),
                                                            share =
                                                                glm::smoothstep(0.62f, 0.1f, std::abs(p.z + 0.62f)) *
                                                                std::sqrt(1 - along * along);
                                                return seam(p) + vec3(0, 0.20f, 0.46f) * share;
                                            }}});
         }},
        {"place_ear",
         [] { return place({2.1f, 1.1f}, [](const vec3& p) { return ear(p, {1.95f, 0.98f}, 0.62f); }, {}); }},
        {"place_muzzle",
         [] {
             return place({1.9f, 1.1f}, [](const vec3& p) { return muzzle(p); },
                          {{{0, 0, -0.72f}, 0.5f, Mood::Worried}});
         }},
        {"place_stomach",
         [] {
             return place({2.55f, 1.40f}, [](const vec3& p) { return stomach(p, 1); },
                          {{{-1.28f, 0, -0.05f}, 0.36f, Mood::Relieved}});
         }},
        {"place_large_stomach",
         [] {
             return place({3.0f, 1.62f}, [](const vec3& p) { return stomach(p, 1.22f); },
                          {{{-1.56f, 0, -0.06f}, 0.42f, Mood::Worried}});
         }},
        {"place_teeth",
         [] {
             return place({2.8f, 1.54f}, [](const vec3& p) { return teeth(p, 0, {}); },
                          {{{-1.56f, 0, -0.15f}, 0.40f, Mood::Happy}, {{1.56f, 0, -0.15f}, 0.40f, Mood::Happy}});
         }},
        {"place_gums",
         [] {
             return place({2.8f, 1.54f}, [](const vec3& p) { return teeth(p, 0.10f, {1, 3}); },
                          {{{0, 0, -0.15f}, 0.40f, Mood::Worried}});
         }},
        {"place_skull",
         [] {
             return place({2.55f, 1.54f}, [](const vec3& p) { return skull(p, skullHoles); },
                          {{{-1.35f, 0, -0.1f}, 0.36f, Mood::Calm}});
         }},
        {"place_lumps",
         [] {
             const Form flat =
                            [](const vec3& p) {
                                const float away = glm::length(vec2(p.x, p.z) / vec2(2.1f, 1.15f));
                                return ground(p, {2.3f, 1.3f}).paint(vec3(1), glm::smoothstep(1.f, 0.88f, away));
                            },
                        hollow = [](const vec3& p) { return pouch(p, {1.85f, 0.88f}, 0.6f); };
             return place({2.3f, 1.3f}, flat, {},
                          {{"open", [=](const vec3& p) { return drop(hollow, {p.x, 0.9f, p.z}, {0, -1, 0}); }}});
         }},
        {"place_brain",
         [] {
             return place({2.4f, 1.48f}, [](const vec3& p) { return brain(p, hex(0xffe2d0)); },
                          {{{-0.82f, 0, -0.1f}, 0.42f, Mood::Calm}});
         }},
        {"place_clotted_brain",
         [] {
             return place({2.4f, 1.48f}, [](const vec3& p) { return brain(p, hex(0xf9d9e6)); },
                          {{{-0.82f, 0, -0.1f}, 0.42f, Mood::Worried}},
                          {{"open", slit({-0.05f, 0.08f}, {1.30f, 0.08f}, 0.36f, 0.26f)}});
         }},
        {"place_bag",
         [] {
             const Move seam = slit({-0.62f, -0.12f}, {0.62f, -0.12f}, 0.20f, 0.25f);
             const auto turned = [=](bool left, bool middle, bool right) -> Move {
                 return [=](const vec3& p) {
                     vec3 at = seam(p);
                     if (left) at += twisted(p, -1.25f, {0.22f, 0.42f}) - p;
                     if (middle) at += twisted(p, 0.f, {0.f, -0.42f}) - p;
                     if (right) at += twisted(p, 1.25f, {-0.22f, 0.42f}) - p;
                     return at;
                 };
             };
             return place({2.75f, 1.50f}, [](const vec3& p) { return bag(p); },
                          {{{-1.25f, 0, 0}, 0.42f, Mood::Worried}},
                          {{"open", seam},
                           {"twisted", turned(true, true, true)},
                           {"left", turned(false, true, true)},
                           {"middle", turned(true, false, true)},
                           {"right", turned(true, true, false)}});
         }},
        {"place_spleen",
         [] {
             return place({2.6f, 1.40f}, [](const vec3& p) { return spleen(p); },
                          {{{-1.2f, 0, 0.06f}, 0.42f, Mood::Worried}},
                          {{"open", slit({-0.65f, 0.24f}, {1.25f, 0.24f}, 0.30f, 0.32f)}});
         }},
        {"place_lungs",
         [] {
             return place({2.65f, 1.42f}, [](const vec3& p) { return lungs(p); },
                          {{{-0.78f, 0, -0.16f}, 0.40f, Mood::Relieved}, {{0.78f, 0, -0.16f}, 0.40f, Mood::Happy}});
         }},
        {"place_bladder",
         [] {
             return place({2.2f, 1.50f}, [](const vec3& p) { return bladder(p); },
                          {{{0.1f, 0, -0.66f}, 0.36f, Mood::Worried}});
         }},
    };
    return meshes;
}

}  // namespace tools

#include "engine/render/smooth_normals.h"
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"
#include "meshes/place_things.h"
#include "meshes/places.h"
#include "meshes/thinning.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// A fat bag with a tail.
Clay stomach(const vec3& p) {
    Clay clay;
    clay.add(ball(p, {-0.78f, -0.48f, 0.06f}, {0.84f, 0.56f, 0.80f}), organ, 0.01f);
    clay.add(ball(p, {0.15f, -0.48f, -0.14f}, {0.95f, 0.52f, 0.72f}), organ, 0.25f);
    return clay.add(ball(p, {0.95f, -0.48f, -0.02f}, {0.58f, 0.42f, 0.52f}), organ, 0.25f);
}

/// They end in the satin. The right one begins beside the bag's tail, or further out, where a hole would show it.
MeshFile pipes(float out = 0) {
    const Form form = [out](const vec3& p) {
        Clay clay;
        clay.add(limb(p, {-0.50f, -0.40f, 0.50f}, {-0.30f, -0.54f, 1.20f}, 0.27f, 0.19f), hex(0xffc98f), 0.01f);
        return clay.add(
            limb(p, {1.15f + out, -0.48f, 0.08f + 0.6f * out}, {2.02f, -0.60f, 0.66f}, 0.30f - 0.1f * out, 0.19f),
            hex(0xffc98f), 0.01f);
    };
    return seenBody(form, {-0.9f, -1.0f, -0.4f}, {2.4f, 0, 1.5f}, 0.032f);
}

/// With a hole, through which one sees what was swallowed. The pouch grows less than the stomach.
MeshFile openStomach(float size, float sizeOfPouch) {
    const Seam hole{.from = {-0.22f, -0.08f},
                    .to = {0.52f, -0.10f},
                    .width = 0.46f,
                    .depth = 0.46f,
                    .deep = hex(0xf5a08f),
                    .edge = hex(0xffbfae),
                    .isHole = true};
    const MeshFile organs = placed(merged({hole.mesh(stomach), pipes()}), vec3(0), vec3(0), vec3(size));
    return asPlace({Pouch{vec2(2.15f, 1.10f) * sizeOfPouch}.mesh(), thinned(organs, 0.0022f)});
}

/// As it lies below a zip, without a pouch.
constexpr float sizeBelowZip = 1.08f, depthBelowZip = -0.05f;

MeshFile stomachBelowZip() {
    const Seam hole{.from = {-0.10f, -0.08f},
                    .to = {0.80f, -0.10f},
                    .width = 0.50f,
                    .depth = 0.46f,
                    .deep = hex(0xf5a08f),
                    .edge = hex(0xffbfae),
                    .isHole = true};
    return inField(
        placed(merged({hole.mesh(stomach), pipes(0.32f)}), {0, depthBelowZip, 0}, vec3(0), vec3(sizeBelowZip)));
}

MeshFile stomachFace(float size, Mood mood) {
    return rosyFace([=](const vec3& p) { return Clay{stomach(p / size).distance * size, organ}; },
                    vec2(-1.13f, -0.06f) * size, 0.41f * size, mood);
}

// Twisted: wrung like a cloth. A pull makes one part straight.

enum Part { Left, Middle, Right };
Part partAt(float x) { return x < -0.62f ? Left : x > 0.86f ? Right : Middle; }

vec3 wrung(const vec3& p) {
    const Part part = partAt(p.x);
    if (part == Middle) {
        const float wave = std::cos(glm::half_pi<float>() * std::min(std::abs(p.x - 0.12f) / 0.74f, 1.f)),
                    share = wave * wave, across = p.z + 0.08f,
                    crease = 1 - std::abs(std::sin(7 * (p.x - 0.12f) + 5 * across + 0.8f));
        return {p.x + 0.35f * share * across, p.y + share * (0.10f - 0.26f * crease * crease),
                (1 - 0.44f * share) * across - 0.08f};
    }
    const bool isLeft = part == Left;
    const float share = isLeft ? glm::smoothstep(-0.62f, -1.25f, p.x) : glm::smoothstep(0.86f, 1.35f, p.x),
                turn = -0.34f * share, cosine = std::cos(turn), sine = std::sin(turn), x = isLeft ? -1.05f : 1.15f;
    const vec2 moved = (isLeft ? vec2(0.05f, 0.10f) : vec2(-0.04f, -0.06f)) * share, from(p.x - x, p.z);
    return {x + cosine * from.x - sine * from.y + moved.x, p.y + 0.06f * share,
            sine * from.x + cosine * from.y + moved.y};
}

MeshFile twistedStomach() {
    const Seam seam{.from = {-0.30f, -0.12f}, .to = {0.56f, -0.12f}, .width = 0.20f, .depth = 0.28f};
    MeshFile organ = seam.mesh(stomach);
    const std::vector<vec3> shut = organ.shapes[0].vertices, open = organ.shapes[1].vertices;
    // It worries until the seam is closed, and then hides.
    const MeshFile worried = placed(stomachFace(1, Mood::Worried), vec3(0), vec3(0), vec3(2));
    const auto add = [&](const std::string& name, const auto& place, float sunk = 0) {
        std::vector<vec3> vertices;
        for (std::size_t i = 0; i < shut.size(); ++i) vertices.push_back(place(shut[i], open[i]));
        const std::size_t first = vertices.size();
        for (const vec3& at : worried.shapes[0].vertices) vertices.push_back(place(at, at) - vec3(0, sunk, 0));
        organ.shapes.push_back({name, std::move(vertices), {}});
        return first;
    };
    organ = merged({organ, worried});
    organ.shapes.clear();
    const auto straight = [](const vec3& closed, const vec3& gaping) {
        return partAt(closed.x) == Middle ? gaping : closed;
    };
    add("closed", [](const vec3& closed, const vec3&) { return closed; }, 0.3f);
    add("open", straight);
    add("twisted", [](const vec3& closed, const vec3&) { return wrung(closed); });
    for (const auto& [name, part] : {std::pair("left", Left), std::pair("middle", Middle), std::pair("right", Right)})
        add(name, [&, pulled = part](const vec3& closed, const vec3& gaping) {
            return partAt(closed.x) == pulled ? straight(closed, gaping) : wrung(closed);
        });
    for (MeshFile::Shape& shape : organ.shapes) shape.normals = engine::smoothNormals(shape.vertices, organ.submeshes);
    return asPlace({Pouch{{2.15f, 1.10f}}.mesh(), thinned(pipes(), 0.0011f), organ});
}

MeshFile button() {
    return thing(
        [](const vec3& p) {
            const float away = glm::length(vec2(p.x, p.z));
            Clay clay;
            clay.add(glm::length(glm::max(vec2(away - 0.24f, std::abs(p.y - 0.07f) - 0.02f), vec2(0))) - 0.05f,
                     hex(0xff9ac2), 0.01f);
            for (const vec2& hole : {vec2(-0.07f), vec2(0.07f), vec2(-0.07f, 0.07f), vec2(0.07f, -0.07f)})
                clay.carve(glm::distance(vec2(p.x, p.z), hole) - 0.035f, hex(0xb65f88), 0.01f);
            return clay;
        },
        0.4f, {}, 0.014f);
}

MeshFile coin() {
    return thing(
        [](const vec3& p) {
            const float away = glm::length(vec2(p.x, p.z));
            Clay clay;
            clay.add(glm::length(glm::max(vec2(away - 0.24f, std::abs(p.y - 0.07f) - 0.015f), vec2(0))) - 0.04f, gold,
                     0.01f);
            return clay.carve(std::max(away - 0.19f, 0.105f - p.y), hex(0xffe9a0), 0.015f);
        },
        0.4f, {{{0, 0.12f, 0}, 0.34f, Mood::Cross}}, 0.014f);
}

MeshFile cork() {
    return thing(
        [](const vec3& p) {
            Clay clay;
            clay.add(limb(p, {-0.14f, 0.17f, 0}, {0.14f, 0.17f, 0}, 0.16f, 0.19f), hex(0xe0b07c), 0.01f);
            return clay.paint(hex(0xb98354),
                              glm::smoothstep(0.04f, 0.02f, std::abs(std::sin(p.x * 13 + p.z * 9)) * 0.3f));
        },
        0.45f, {{{0, 0.36f, -0.03f}, 0.36f, Mood::Cross}}, 0.018f);
}

MeshFile ring() {
    return thing(
        [](const vec3& p) {
            Clay clay;
            clay.add(glm::length(vec2(glm::length(vec2(p.x, p.z)) - 0.19f, p.y - 0.07f)) - 0.06f, hex(0x8fd8c8), 0.01f);
            return clay.add(ball(p, {0, 0.12f, 0.23f}, vec3(0.10f)), hex(0xff8f9c), 0.02f);
        },
        0.42f, {}, 0.014f);
}

}  // namespace

const MeshMakers& stomachMeshes() {
    static const MeshMakers meshes{
        {"place_stomach", {[] { return openStomach(1, 1); }, 0.0002f}},
        {"place_large_stomach", {[] { return openStomach(1.2f, 1.1f); }, 0.0002f}},
        {"place_bag", twistedStomach},
        {"stomach_worried", [] { return stomachFace(1, Mood::Worried); }},
        {"stomach_glad", [] { return stomachFace(1, Mood::Happy); }},
        {"large_stomach_worried", [] { return stomachFace(1.2f, Mood::Worried); }},
        {"large_stomach_glad", [] { return stomachFace(1.2f, Mood::Happy); }},
        {"zip_stomach", stomachBelowZip},
        {"zip_stomach_worried",
         [] { return placed(stomachFace(sizeBelowZip, Mood::Worried), {0, depthBelowZip / 2, 0}); }},
        {"zip_stomach_glad", [] { return placed(stomachFace(sizeBelowZip, Mood::Happy), {0, depthBelowZip / 2, 0}); }},
        {"thing_ball", [] { return round(vec3(0.25f), hex(0x7fd3c4), vec3(1), Mood::Cross); }},
        {"thing_marble", [] { return round(vec3(0.21f), hex(0x6db2f5), hex(0xffe27a), Mood::Cross); }},
        {"thing_button", button},
        {"thing_coin", coin},
        {"thing_cork", cork},
        {"thing_ring", ring},
    };
    return meshes;
}

}  // namespace tools

#include "meshes/growths.h"

#include "engine/render/smooth_normals.h"
#include "meshes/faces.h"
#include "meshes/limbs.h"
#include "meshes/wound.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

const vec3 organ = hex(0xffe0b5), organShade = hex(0xffcb94), trouble = hex(0x7f8ff0);

/// Things lie on the ground; what is a wound's own mesh lies in its x-y plane, and outside is towards z.
MeshFile asWound(MeshFile mesh) { return inField(std::move(mesh), {90, 0, 0}); }

// Lumps

/// A cross blueberry that is open below, so that its edge can be cut free. Submesh 1 is its face.
MeshFile lump(float size) {
    const Form form = [=](const vec3& p) {
        Clay clay;
        clay.add(ball(p, {0, 0.06f * size, 0}, vec3(0.52f, 0.32f, 0.47f) * size), trouble, 0.01f);
        for (const vec3& knob : {vec3(-0.36f, 0.12f, 0.25f), vec3(0.30f, 0.16f, 0.28f), vec3(0.42f, 0.06f, -0.12f),
                                 vec3(-0.42f, 0.03f, -0.15f), vec3(0, 0.18f, 0.34f)})
            clay.add(ball(p, knob * size, vec3(0.17f * size)), trouble, 0.12f);
        return clay;
    };
    MeshFile body = mould(form, vec3(-0.8f, -0.4f, -0.8f) * size, vec3(0.8f) * size, 0.03f, 0.3f);
    std::vector<std::uint32_t> shown;
    const std::vector<std::uint32_t>& corners = body.submeshes[0];
    for (std::size_t i = 0; i < corners.size(); i += 3) {
        const auto isAbove = [&](std::size_t corner) {
            return body.shapes[0].vertices[corners[corner]].y > -0.05f * size;
        };
        if (isAbove(i) && isAbove(i + 1) && isAbove(i + 2))
            shown.insert(shown.end(), corners.begin() + static_cast<std::ptrdiff_t>(i),
                         corners.begin() + static_cast<std::ptrdiff_t>(i) + 3);
    }
    body.submeshes[0] = std::move(shown);
    body.isClosed = false;
    return asWound(layered({body, face(form, vec3(0, 0.4f, -0.05f) * size, 0.62f * size, Mood::Cross)}));
}

const vec2 gutFace(-0.78f, 0);

/// How deep a fold of the gut is, which has none at its face and around the lump.
float foldAt(const vec2& at, const vec2& hole) {
    const float wave = std::sin(at.x * 12 + 0.5f), free = glm::smoothstep(1.1f, 1.5f, glm::length(at / hole)) *
                                                          glm::smoothstep(0.16f, 0.30f, glm::distance(at, gutFace));
    return free * (1 - std::sqrt(wave * wave + 0.03f));
}

vec3 gutColor(const vec2& at, float fold) {
    const vec2 cheek(std::abs(at.x - gutFace.x) - 0.11f, at.y - gutFace.y - 0.02f);
    return glm::mix(glm::mix(organ, organShade, glm::clamp(fold * 1.4f, 0.f, 1.f)), vec3(1, 0.66f, 0.64f),
                    0.7f * glm::smoothstep(1.3f, 0.5f, glm::length(cheek / vec2(0.04f, 0.027f))));
}

/// Skin with a hole for a lump. Submesh 0 is the skin, whose inner edge is marked green, 1 the bed of the lump.
///
/// The skin may be a gut with its folds, around a place for its face.
MeshFile lumpSkin(const vec2& hole, const Wound& around, bool isGut = false) {
    constexpr int steps = 72, rings = 26, bedRings = 10;
    const vec2 half(around.width, around.height);
    MeshFile mesh;
    mesh.channels = {{"marks", {}}, {"fur", {}}};
    mesh.submeshes.resize(2);
    std::vector<vec3> vertices;
    const auto heightAt = [&](const vec2& at) { return around.heightAt(at.x, at.y); };
    const auto addNet = [&](int submesh, int ringCount, const auto& vertex) {
        const auto first = static_cast<std::uint32_t>(vertices.size());
        for (int ring = 0; ring <= ringCount; ++ring)
            for (int step = 0; step < steps; ++step) {
                const float angle = glm::two_pi<float>() * static_cast<float>(step) / steps;
                vertex(ring, vec2(std::cos(angle), std::sin(angle)));
                if (ring == 0) continue;
                const std::uint32_t row = first + static_cast<std::uint32_t>(ring) * steps, here = row + step,
                                    next = row + (step + 1) % steps;
                for (const std::uint32_t corner : {here - steps, here, next, here - steps, next, next - steps})
                    mesh.submeshes[submesh].push_back(corner);
            }
    };
    addNet(0, rings, [&](int ring, const vec2& way) {
        // No ring lies so near the edge that the edge could be pushed over it.
        const float out = ring == 0 ? 0 : 0.1f + 0.9f * static_cast<float>(ring - 1) / (rings - 1);
        const float reach = std::pow(std::pow(std::abs(way.x), 6.f) + std::pow(std::abs(way.y), 6.f), -1 / 6.f);
        const vec2 at = glm::mix(hole * way, half * way * reach, out);
        const float fold = isGut ? foldAt(at, hole) : 0;
        vertices.emplace_back(at, heightAt(at) + 0.03f * std::exp(-out * 9) - (ring == 0 ? 0.07f : 0.f) - 0.07f * fold);
        mesh.uvs.push_back(at / half / 2.f + 0.5f);
        mesh.channels[0].values.push_back(ring == 0 ? vec4(0, 1, 0, 1) : vec4(0));
        mesh.channels[1].values.push_back(around.furAt(at));
        const vec3 color = isGut ? gutColor(at, fold) : vec3(1);
        mesh.colors.push_back({color.r, color.g, color.b, 1});
    });
    addNet(1, bedRings, [&](int ring, const vec2& way) {
        const float out = 0.02f + 1.13f * static_cast<float>(ring) / bedRings;
        const vec2 at = hole * way * out;
        const float quilt = 0.012f * std::sin(at.x * 16) * std::sin(at.y * 16);
        vertices.emplace_back(at, heightAt(at) - 0.03f - 0.10f * std::sqrt(std::max(0.f, 1 - out * out)) + quilt);
        mesh.uvs.push_back(way * std::min(out, 1.f) / 2.f + 0.5f);
        mesh.channels[0].values.emplace_back(0);
        mesh.channels[1].values.emplace_back(0);
        mesh.colors.push_back(engine::Color::white());
    });
    std::vector<vec3> normals = engine::smoothNormals(vertices, mesh.submeshes);
    mesh.shapes = {{"", std::move(vertices), std::move(normals)}};
    return mesh;
}

// Polyps

/// A round bump on a form. Its picture lies over it as the surgeon sees it.
MeshFile polyp(const Form& ground, const vec2& at, float size) {
    constexpr int steps = 28, rings = 12;
    constexpr float bend = 2.25f;
    const vec3 foot = drop(ground, {at.x, 1.2f, at.y}, {0, -1, 0});
    MeshFile mesh;
    mesh.submeshes.resize(1);
    std::vector<vec3> vertices;
    for (int ring = 0; ring <= rings; ++ring)
        for (int step = 0; step <= steps; ++step) {
            const float part = static_cast<float>(ring) / rings, lean = bend * part,
                        angle = glm::two_pi<float>() * static_cast<float>(step) / steps;
            const vec2 way(std::cos(angle), std::sin(angle));
            const float wide = std::sin(std::max(lean, 0.02f)) * 0.24f * size;
            const auto i = static_cast<std::uint32_t>(vertices.size());
            vertices.push_back(foot + vec3(way.x * wide, (0.12f + 0.23f * std::cos(lean)) * size, way.y * wide));
            mesh.uvs.push_back(way * part / 2.f + 0.5f);
            if (ring == 0 || step == 0) continue;
            for (const std::uint32_t corner : {i - steps - 2, i, i - 1, i - steps - 2, i - steps - 1, i})
                mesh.submeshes[0].push_back(corner);
        }
    mesh.colors.assign(vertices.size(), engine::Color::white());
    std::vector<vec3> normals = engine::smoothNormals(vertices, mesh.submeshes);
    mesh.shapes = {{"", std::move(vertices), std::move(normals)}};
    return mesh;
}

/// Submesh 0 is the ground with its face, each further one a polyp.
MeshFile withPolyps(const Form& ground, MeshFile body, const std::vector<vec2>& places, float size = 1) {
    std::vector<MeshFile> parts{std::move(body)};
    for (const vec2& place : places) parts.push_back(polyp(ground, place, size));
    return asWound(layered(parts));
}

/// A loop whose ends go on below the skin.
MeshFile gut(const std::vector<vec2>& polyps) {
    std::vector<vec3> places =
        Line::curve({1.30f, -0.75f, 1.45f}, {1.40f, -0.10f, 0.42f}, {0.7f, -0.27f, 0.39f}, {-0.4f, -0.27f, 0.39f});
    for (int i = 0; i <= 16; ++i) {
        const float angle = glm::pi<float>() * static_cast<float>(i) / 16;
        places.push_back({-1.0f - 0.42f * std::sin(angle), -0.28f, 0.39f * std::cos(angle)});
    }
    for (const vec3& p :
         Line::curve({-0.4f, -0.27f, -0.39f}, {0.7f, -0.27f, -0.39f}, {1.35f, -0.30f, -0.40f}, {1.95f, -0.44f, -1.15f}))
        places.push_back(p);
    const Line line = Line(std::move(places)).even(90);
    const vec3 cheeks(-1.36f, 0, 0.02f);
    const Form form = [&](const vec3& p) {
        float along = 0;
        const float away = line.distance(p, along), wave = std::sin(along * 62),
                    bend = glm::smoothstep(0.16f, 0.09f, std::abs(along - 0.5f));
        const float fold = glm::mix(std::sqrt(wave * wave + 0.04f), 0.85f, bend);
        Clay clay;
        clay.add(away - 0.27f - 0.06f * fold, glm::mix(organShade, organ, glm::smoothstep(0.1f, 0.6f, fold)), 0.01f);
        blush(clay, p, cheeks, 0.40f);
        // No further than the lips of the cut hide it.
        const float reach = std::min(1.f, std::abs(p.x) / 2.15f);
        clay.distance = std::max(
            clay.distance,
            0.7f * (std::abs(p.z) - 0.86f * std::pow(1 - reach * reach * reach, 0.6f) - (p.z > 0 ? 0.25f : 0.06f)));
        return clay;
    };
    const MeshFile body = merged({mould(form, {-2.2f, -1.0f, -0.9f}, {2.2f, 0.3f, 0.9f}, 0.032f, 0.25f),
                                  face(form, cheeks, 0.40f, Mood::Happy)});
    return withPolyps(form, body, polyps);
}

/// A large soft ear on a sleeping head, open towards the surgeon.
MeshFile ear(const std::vector<vec2>& polyps, float deeper = 0) {
    // Soft folds lead down into it.
    const auto folded = [](const vec3& p) {
        return glm::smoothstep(0.8f, 0.2f, std::abs(p.x)) * glm::smoothstep(0.2f, -0.6f, p.z);
    };
    const Form form = [=](const vec3& p) {
        Clay clay;
        clay.add(earFlap(p - vec3(0, -0.12f, 0), 0), hex(0xffd3c6), 0.01f);
        clay.add(ball(p, {0, -0.75f, -2.5f}, {2.9f, 1.0f, 1.6f}), hex(0xffd3c6), 0.25f);
        clay.carve(earFlap(p - earHollow, 0.26f), hex(0xffc4b8), 0.06f);
        clay.distance -= 0.03f * std::sin(p.z * 9 + 2 * std::cos(p.x * 2)) * folded(p);
        // The way in.
        if (deeper > 0) {
            clay.carve(ball(p, {0, 0.05f, -0.1f}, {0.74f, 0.28f + deeper, 0.9f}), hex(0xffb9b0), 0.12f);
            clay.carve(ball(p, {0, -0.2f, -0.55f}, {0.32f, 0.3f + deeper, 0.3f}), hex(0xb98fc0), 0.10f);
        }
        return clay;
    };
    MeshFile body = seenPart(mould(form, {-2.8f, -0.8f, -2.8f}, {2.8f, 0.5f, 2.1f}, 0.045f, 0.35f),
                             [](const vec3& p, const vec3& normal) { return normal.y > -0.3f && p.z > -2.7f; });
    MeshFile::Channel fur{"fur", {}};
    for (std::size_t i = 0; i < body.colors.size(); ++i) {
        const vec3& at = body.shapes[0].vertices[i];
        const float fromHollow =
            earFlap(vec3(at.x, std::max(at.y, 0.2f), at.z) - earHollow, 0.26f) - 0.035f * folded(at);
        // In the space of a wound, as the whole mesh will be.
        const vec3 way = glm::normalize(vec3(at.x, 0, at.z + 0.4f));
        fur.values.emplace_back(vec3(way.x, -way.z, way.y), fromHollow < 0.015f || body.shapes[0].normals[i].y < -0.2f
                                                                ? 0.f
                                                                : std::min(1.f, 0.6f + 8 * fromHollow));
    }
    body.channels = {fur};
    return withPolyps(form, body, polyps, 1.15f);
}

/// The body around a lump.
Wound aroundLump(float shavedLength, float shavedWidth) {
    Wound around;
    around.width = 1.55f, around.height = 1.05f, around.bulge = 0.45f;
    around.shavedLength = shavedLength, around.shavedWidth = shavedWidth;
    around.windowLength = 1.175f, around.windowWidth = 0.71f;
    return around;
}

}  // namespace

const MeshMakers& growths() {
    static const MeshMakers all{
        {"lump", [] { return lump(0.92f); }},
        {"lump_skin", [] { return lumpSkin({0.36f, 0.33f}, aroundLump(0.81f, 0.56f)); }},
        {"large_lump", [] { return lump(1.0f); }},
        {"large_lump_skin", [] { return lumpSkin({0.39f, 0.35f}, aroundLump(0.9f, 0.62f), true); }},
        {"large_lump_face",
         [] {
             const Form flat = [](const vec3& p) { return Clay{p.y, organ}; };
             return inField(face(flat, vec3(0), 0.38f, Mood::Worried));
         }},
        {"gut_2_polyps", [] { return gut({{0.40f, 0.34f}, {-0.40f, -0.36f}}); }},
        {"gut_4_polyps", [] { return gut({{-0.62f, 0.40f}, {0.40f, 0.34f}, {-0.40f, -0.36f}, {0.72f, -0.38f}}); }},
        {"ear_1_polyp", [] { return ear({{0.05f, -0.1f}}); }},
        {"ear_canal", [] { return ear({}, 0.1f); }},
    };
    return all;
}

}  // namespace tools

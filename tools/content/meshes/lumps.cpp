#include "engine/render/smooth_normals.h"
#include "meshes/faces.h"
#include "meshes/growths.h"
#include "meshes/operation_meshes.h"
#include "meshes/place_things.h"
#include "meshes/places.h"
#include "meshes/wound.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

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

/// The body around a lump.
Wound aroundLump(float shavedLength, float shavedWidth) {
    Wound around;
    around.width = 1.55f, around.height = 1.05f, around.bulge = 0.45f;
    around.shavedLength = shavedLength, around.shavedWidth = shavedWidth;
    around.windowLength = 1.175f, around.windowWidth = 0.71f;
    return around;
}

/// A shaved belly that opens over the lumps. Fur lies over the edge of the bare skin, and goes on below the cloth,
/// which shows it when the belly closes.
MeshFile placeOfLumps() {
    constexpr vec2 shaved(2.3f, 1.3f), opening(1.85f, 0.88f), window(2.74f, 1.66f);
    const Form flat = [=](const vec3& p) {
        Clay clay;
        clay.add(0.9f * (p.y - restAt({p.x, p.z})), skin, 0.01f);
        return clay.paint(vec3(1), glm::smoothstep(1.f, 0.88f, glm::length(vec2(p.x, p.z) / vec2(2.1f, 1.15f))));
    };
    const Form hollow = [=](const vec3& p) {
        Clay clay = flat(p);
        clay.distance -= 0.06f * bump(glm::length(vec2(p.x, p.z) / opening) - 1.05f, 0.05f);
        const float quilt = 0.03f * std::sin(p.x * 4.5f + p.z * 3) * std::sin(p.x * 4.5f - p.z * 3);
        return clay.carve(ball(p, {0, 0.06f, 0}, {opening.x, 0.6f, opening.y}) + quilt, lining, 0.05f);
    };
    MeshFile mesh =
        place(shaved, flat, {}, {{"open", [=](const vec3& p) { return drop(hollow, {p.x, 0.9f, p.z}, {0, -1, 0}); }}});
    for (std::size_t i = 0; i < mesh.uvs.size(); ++i) {
        const vec2 at(2.f * mesh.shapes[0].vertices[i].x, 2.f * mesh.shapes[0].vertices[i].z);
        const float around = std::atan2(at.y, at.x), toCloth = glm::length(at / window),
                    edge = glm::length(at / shaved) + 0.02f * std::sin(around * 9) + 0.015f * std::sin(around * 23);
        const vec2 inward = -glm::normalize(at / shaved + 1e-5f);
        const float grown =
            toCloth > 1.36f ? 0 : glm::smoothstep(1.f, 1.03f, edge) * glm::smoothstep(1.5f, 0.9f, toCloth);
        mesh.channels[0].values[i] = {glm::normalize(vec3(inward.x, 0.2f, inward.y)), grown};
    }
    return mesh;
}

}  // namespace

const MeshMakers& lumpMeshes() {
    static const MeshMakers meshes{
        {"lump", [] { return lump(0.92f); }},
        {"lump_skin", [] { return lumpSkin({0.36f, 0.33f}, aroundLump(0.81f, 0.56f)); }},
        {"large_lump", [] { return lump(1.0f); }},
        {"large_lump_skin", [] { return lumpSkin({0.39f, 0.35f}, aroundLump(0.9f, 0.62f), true); }},
        {"large_lump_face",
         [] {
             const Form flat = [](const vec3& p) { return Clay{p.y, organ}; };
             return inField(face(flat, vec3(0), 0.38f, Mood::Worried));
         }},
        {"thing_lump", [] { return lump(0.72f, trouble, Mood::Cross); }},
        {"place_lumps", placeOfLumps},
    };
    return meshes;
}

}  // namespace tools

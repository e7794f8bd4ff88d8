#include "engine/render/smooth_normals.h"
#include "meshes/growths.h"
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

// Eyes: the lids tell the mood

const vec3 lidColor = hex(0xffc9ba);

/// The opening between the lids.
vec2 openingAt(float angle) {
    const float up = std::sin(angle);
    return {1.36f * std::cos(angle), up * (0.86f + 0.14f * std::abs(up))};
}
float eyeHeight(const vec2& at) {
    const vec2 part = at / vec2(1.62f, 1.30f);
    return -0.52f + 0.74f * std::sqrt(std::max(0.f, 1 - glm::dot(part, part)));
}
vec3 onEye(const vec2& at, float above = 0) { return {at.x, eyeHeight(at) + above, at.y}; }

/// The ball with its iris, its rim, and the fur around.
MeshFile eyeBall(const vec3& irisTop, const vec3& irisBottom, const vec3& ring) {
    struct Band {
        float radius;
        vec3 top, bottom;
    };
    const vec3 dark = hex(0x2f2842), light = hex(0x51466e), white = hex(0xfffdf8), shade = hex(0xe6dcf2);
    const std::vector<Band> bands{{0, dark, light},
                                  {0.15f, dark, light},
                                  {0.30f, dark, light},
                                  {0.46f, dark, light},
                                  {0.47f, irisTop, irisBottom},
                                  {0.58f, irisTop, irisBottom},
                                  {0.69f, irisTop, irisBottom},
                                  {0.795f, irisTop, irisBottom},
                                  {0.805f, ring, ring},
                                  {0.83f, ring, ring},
                                  {0.84f, white, white}};
    constexpr int whites = 5, steps = 112;
    const auto count = static_cast<int>(bands.size());
    const MeshFile ball = ringNet(count + whites, steps, [&](int number, float angle) {
        const vec2 middle(0, -0.03f), way(std::cos(angle), std::sin(angle));
        if (number < count) {
            const Band& band = bands[static_cast<std::size_t>(number)];
            const vec2 at = middle + way * band.radius;
            return NetPoint{onEye(at), glm::mix(band.top, band.bottom, glm::clamp(0.5f - at.y / 1.6f, 0.f, 1.f))};
        }
        const float out = static_cast<float>(number - count + 1) / whites;
        return NetPoint{onEye(glm::mix(middle + way * 0.84f, openingAt(angle) * 1.06f, out)),
                        glm::mix(white, shade, out * out)};
    });
    std::vector<vec3> rim;
    for (int i = 0; i <= 96; ++i)
        rim.push_back(onEye(openingAt(glm::two_pi<float>() * static_cast<float>(i) / 96) * 1.075f, 0.05f));
    constexpr float rings[] = {0, 0.09f, 0.16f, 0.28f, 0.42f, 0.58f, 0.75f};
    constexpr int near = std::size(rings), far = 5;
    const MeshFile around = ringNet(near + far, steps, [&](int number, float angle) {
        const vec2 edge = openingAt(angle) * 1.08f, way = glm::normalize(edge);
        const float away = number < near ? rings[number] : 0.75f;
        vec2 at = edge + way * away;
        if (number >= near) at = glm::mix(at, borderOfPlace(way), static_cast<float>(number - near + 1) / far);
        const float ground = glm::smoothstep(0.f, 0.75f, away), toCloth = glm::length(at / vec2(2.74f, 1.66f));
        const float grown =
            glm::smoothstep(0.09f, 0.16f, away) * glm::mix(0.34f, 1.f, glm::smoothstep(0.16f, 0.6f, away));
        return NetPoint{{at.x, glm::mix(eyeHeight(edge) + 0.06f, restAt(at), ground), at.y},
                        lidColor,
                        {way.x, 0.2f, way.y, toCloth > 1.12f ? 0 : grown}};
    });
    const Form form = [](const vec3& p) { return Clay{(p.y - eyeHeight({p.x, p.z})) * 0.7f, vec3(1)}; };
    return merged({ball, tube(rim, 0.115f, lidColor), around, disc(form, onEye({-0.24f, 0.24f}), vec2(0.17f), vec3(1)),
                   disc(form, onEye({0.22f, -0.20f}), vec2(0.075f), vec3(1))});
}

/// A strip that reaches inwards from the rim, between two of its angles. `reach` takes a place from -1 to 1 between
/// the corners.
struct Lid {
    float from, to;
    std::function<float(float)> reach;
    float thick = 0.07f;
    vec3 color = lidColor;

    vec3 at(float along, float part) const {
        const float angle = glm::radians(glm::mix(from, to, along / 2 + 0.5f)), up = std::sin(angle) > 0 ? 1.f : -1.f;
        const vec2 place = openingAt(angle) * 1.03f - vec2(0, up * reach(along) * part);
        return onEye(place, thick * std::sqrt(std::max(0.f, 1 - part * part * part * part)) + 0.004f);
    }
    MeshFile mesh() const {
        constexpr int across = 44, rows = 9;
        MeshFile strip;
        strip.submeshes.resize(1);
        std::vector<vec3> vertices;
        for (std::uint32_t row = 0; row <= rows; ++row)
            for (std::uint32_t i = 0; i <= across; ++i) {
                const float open = 1 - static_cast<float>(row) / rows;
                vertices.push_back(at(2 * static_cast<float>(i) / across - 1, 1 - open * open));
                if (row == 0 || i == 0) continue;
                const auto here = static_cast<std::uint32_t>(vertices.size() - 1), before = here - across - 1;
                for (const std::uint32_t corner : {before - 1, before, here, before - 1, here, here - 1})
                    strip.submeshes[0].push_back(corner);
            }
        std::vector<vec3> normals = engine::smoothNormals(vertices, strip.submeshes);
        // The order of the corners depends on which way the lid goes round.
        if (normals[normals.size() / 2].y < 0) {
            std::ranges::reverse(strip.submeshes[0]);
            for (vec3& normal : normals) normal = -normal;
        }
        strip.shapes = {{"", std::move(vertices), std::move(normals)}};
        strip.colors.assign(strip.shapes[0].vertices.size(), {color.r, color.g, color.b, 1});
        return strip;
    }
    /// Thick in the middle of its edge, thin at both ends.
    MeshFile lashes(float radius) const {
        std::vector<vec3> left, right;
        for (int i = 0; i <= 20; ++i) {
            const float along = static_cast<float>(i) / 20;
            left.push_back(at(-along, 1) + vec3(0, 0.01f, 0));
            right.push_back(at(along, 1) + vec3(0, 0.01f, 0));
        }
        return merged({tube(left, radius, hex(0x5b4152), radius / 4), tube(right, radius, hex(0x5b4152), radius / 4)});
    }
};

MeshFile tear() {
    const Form form = [](const vec3& p) {
        Clay clay;
        clay.add(ball(p, vec3(0), vec3(0.175f)), hex(0x8fdcff), 0.01f);
        return clay.add(limb(p, {0, 0, 0.05f}, {0, 0, 0.30f}, 0.13f, 0.012f), hex(0x8fdcff), 0.08f);
    };
    return placed(merged({mould(form, vec3(-0.25f), vec3(0.25f, 0.25f, 0.4f), 0.018f, 0),
                          disc(form, {-0.06f, 0.15f, 0.05f}, vec2(0.04f, 0.06f), vec3(1))}),
                  {-1.02f, 0.16f, -0.86f});
}

MeshFile eyeFace(bool isGlad) {
    const Lid worried{176, 4, [](float x) { return 0.05f + (0.36f + 0.10f * x) * std::pow(1 - x * x, 0.8f); }},
        wide{176, 4, [](float x) { return 0.03f + 0.05f * (1 - x * x); }},
        smiling{188, 352, [](float x) { return 0.04f + 0.40f * (1 - x * x); }},
        low{188, 352, [](float x) { return 0.02f + 0.03f * (1 - x * x); }};
    const Lid &upper = isGlad ? wide : worried, &lower = isGlad ? smiling : low;
    std::vector<MeshFile> parts{upper.mesh(), upper.lashes(0.046f), lower.mesh(), lower.lashes(0.022f)};
    if (!isGlad) parts.push_back(tear());
    return inField(merged(parts));
}

/// The third lid covers the eye ("out"), and is drawn in again ("open", "closed").
MeshFile slippedLid(const std::string& name, float reach) {
    MeshFile lid =
        Lid{206, 334, [=](float x) { return reach * std::pow(std::max(0.f, 1 - x * x), 0.75f); }, 0.17f, hex(0xffa3b6)}
            .mesh();
    lid.shapes[0].name = name;
    return lid;
}
MeshFile eyeWithSlippedLid() {
    MeshFile lid = slippedLid("closed", -0.06f);
    lid.shapes.push_back(slippedLid("open", 0.17f).shapes[0]);
    lid.shapes.push_back(slippedLid("out", 0.80f).shapes[0]);
    return asPlace({thinned(eyeBall(hex(0xa87a35), hex(0xffdd6a), hex(0x795826)), 0.0004f), lid});
}

// Teeth: five pillows on a soft gum, above a tongue

float gumAt(float x) { return 0.50f - 0.05f * x * x; }
constexpr float toothStep = 0.78f;

/// One of five, counted from the left.
Clay toothAt(const vec3& p, int number) {
    const float x = toothStep * static_cast<float>(number - 2);
    const vec3 q = p - vec3(x, -0.26f, gumAt(x) - 0.58f);
    const vec3 half(0.365f - 0.05f * glm::smoothstep(-0.2f, 0.5f, q.z), 0.33f, 0.52f), part = glm::abs(q / half);
    const float out = std::pow(part.x, 3.6f) + std::pow(part.y, 2.6f) + std::pow(part.z, 3.6f);
    return Clay{(std::pow(out, 1 / 3.f) - 1) * 0.27f, hex(0xfffcf4)};
}

Clay gums(const vec3& p, const std::vector<int>& gaps) {
    const vec3 color = hex(0xff9fb2);
    const float x = glm::clamp(p.x, -1.85f, 1.85f);
    Clay clay;
    clay.add(glm::distance(p, {x, -0.36f, gumAt(x)}) - 0.40f, color, 0.01f);
    for (int i = 0; i < 4; ++i) {
        const float between = toothStep * (static_cast<float>(i) - 1.5f);
        clay.add(ball(p, {between, -0.25f, gumAt(between) - 0.34f}, {0.13f, 0.20f, 0.22f}), color, 0.10f);
    }
    for (const int gap : gaps) {
        const float at = toothStep * static_cast<float>(gap - 2);
        clay.carve(ball(p, {at, 0.02f, gumAt(at) - 0.16f}, {0.27f, 0.20f, 0.24f}), hex(0xd9708c), 0.05f);
    }
    return clay;
}

MeshFile mouth(const std::vector<int>& gaps) {
    std::vector<MeshFile> parts{
        Pouch{.half = {2.36f, 1.20f}, .depth = 0.75f, .deep = hex(0xe4909e), .edge = hex(0xf599a8)}.mesh(),
        thinned(seenBody([&](const vec3& p) { return gums(p, gaps); }, {-2.35f, -0.95f, -0.35f}, {2.35f, 0.2f, 1.0f},
                         0.03f),
                0.0044f),
        thinned(seenBody(
                    [](const vec3& p) {
                        Clay tongue{ball(p, {0, -0.66f, -0.80f}, {1.25f, 0.36f, 0.62f}), hex(0xff9dae)};
                        tongue.distance += 0.05f * bump(p.x, 0.07f);
                        return tongue;
                    },
                    {-1.35f, -0.95f, -1.5f}, {1.35f, -0.2f, -0.1f}, 0.04f),
                0.0044f)};
    for (int number = 0; number < 5; ++number) {
        if (std::ranges::count(gaps, number) > 0) continue;
        const float x = toothStep * static_cast<float>(number - 2);
        parts.push_back(thinned(seenBody([=](const vec3& p) { return toothAt(p, number); }, {x - 0.45f, -0.7f, -0.85f},
                                         {x + 0.45f, 0.2f, 0.6f}, 0.028f, 0),
                                0.0044f));
    }
    return asPlace(parts);
}

MeshFile toothFaces(const std::vector<int>& numbers, Mood mood) {
    std::vector<MeshFile> faces;
    for (const int number : numbers) {
        const float x = toothStep * static_cast<float>(number - 2);
        faces.push_back(
            rosyFace([=](const vec3& p) { return toothAt(p, number); }, {x, gumAt(x) - 0.74f}, 0.44f, mood));
    }
    return merged(faces);
}

/// A bean.
Clay spleen(const vec3& p) {
    static const Line spine(
        Line::curve({-1.02f, -0.46f, 0.22f}, {-0.5f, -0.46f, -0.20f}, {0.5f, -0.46f, -0.20f}, {1.02f, -0.46f, 0.22f}));
    constexpr float flat = 0.51f / 0.64f;
    float along = 0;
    const float away = spine.distance({p.x, -0.46f + (p.y + 0.46f) / flat, p.z}, along);
    return Clay{(away - 0.64f) * flat, hex(0xffb8a6)};
}
MeshFile spleenFace(Mood mood) { return rosyFace(spleen, {-0.98f, 0.12f}, 0.46f, mood); }

MeshFile tooth() {
    const Form form = [](const vec3& p) {
        Clay clay;
        clay.add(slab(p, {0, 0.20f, -0.05f}, {0.34f, 0.28f, 0.42f}, 0.2f), hex(0xe9cf95), 0.01f);
        clay.add(limb(p, {-0.14f, 0.18f, 0.25f}, {-0.18f, 0.15f, 0.55f}, 0.12f, 0.07f), hex(0xf3e2bf), 0.06f);
        clay.add(limb(p, {0.14f, 0.18f, 0.25f}, {0.18f, 0.15f, 0.55f}, 0.12f, 0.07f), hex(0xf3e2bf), 0.06f);
        return clay.paint(hex(0xa5804f),
                          glm::smoothstep(0.13f, 0.09f, glm::distance(vec2(p.x, p.z), vec2(0.18f, -0.3f))));
    };
    return thing(form, 0.75f, {{{0, 0.5f, -0.05f}, 0.50f, Mood::Cross}});
}

/// It fills a gap between the others, and is a little larger than they are.
MeshFile goldTooth() {
    return thing(
        [](const vec3& p) {
            Clay clay = toothAt(p + vec3(-toothStep, -0.26f, gumAt(toothStep) - 0.58f), 1);
            clay.distance -= 0.022f;
            return Clay{clay.distance, hex(0xffca49)};
        },
        0.75f, {{{0, 0.35f, -0.16f}, 0.44f, Mood::Relieved}});
}

MeshFile tornPart() {
    const Form form = [](const vec3& p) {
        const float frayed = 0.03f * std::sin(std::atan2(p.z, p.x) * 9);
        Clay clay;
        clay.add(ball(p, {0, 0.14f, 0}, {0.42f, 0.15f, 0.27f}) + frayed, trouble, 0.01f);
        return clay.add(ball(p, {0.3f, 0.12f, 0.1f}, vec3(0.14f)), trouble, 0.08f);
    };
    return thing(form, 0.62f, {{{-0.04f, 0.3f, -0.03f}, 0.44f, Mood::Worried}});
}

}  // namespace

const MeshMakers& smallOrganMeshes() {
    static const MeshMakers meshes{
        {"place_eye", {[] { return asPlace({eyeBall(hex(0x478c7f), hex(0x87fde6), hex(0x33655c))}); }, 0.0002f}},
        {"eye_worried", {[] { return eyeFace(false); }, 0.0005f}},
        {"eye_glad", {[] { return eyeFace(true); }, 0.0005f}},
        {"place_cherry_eye", eyeWithSlippedLid},
        {"place_teeth", {[] { return mouth({1, 3}); }, 0.0002f}},
        {"teeth_worried", [] { return toothFaces({0, 2, 4}, Mood::Worried); }},
        {"teeth_glad", [] { return toothFaces({0, 2, 4}, Mood::Happy); }},
        {"place_spleen",
         [] {
             const Seam seam{.from = {-0.45f, -0.10f}, .to = {1.10f, 0.02f}, .width = 0.27f, .depth = 0.32f};
             return asPlace({Pouch{{2.10f, 1.08f}}.mesh(), thinned(seam.mesh(spleen), 0.0022f)});
         }},
        {"spleen_worried", [] { return spleenFace(Mood::Worried); }},
        {"spleen_glad", [] { return spleenFace(Mood::Happy); }},
        {"thing_speck", [] { return inField(Rascal{.size = 0.42f, .at = {0, 0.14f, 0}}.mesh()); }},
        {"thing_bad_tooth", tooth},
        {"thing_gold_tooth", goldTooth},
        {"thing_torn_part", tornPart},
    };
    return meshes;
}

}  // namespace tools

/*
 * Builds the meshes for a mouth with missing teeth and for a torn spleen, with the loose things
 * that belong to them. Bodies are functions that give a distance to the skin and a colour for a
 * point. Mesh makers sample them inside a box, and faces and spots are laid on the same functions,
 * so they follow the skin when a body changes. Teeth, gaps and their faces share one numbering
 * from 0 to 4 and take their places from gumAt and toothStep. Only smallOrganMeshes can be reached
 * from outside, and it hands out the makers by name.
 */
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

// Teeth: five pillows on a soft gum, above a tongue

float gumAt(float x) { return 0.50f - 0.05f * x * x; }
// Tooth n stands at x = toothStep * (n - 2), so 0 to 4 give -1.56, -0.78, 0, 0.78 and 1.56. The
// formula is repeated wherever a number becomes a place, so a change has to reach all of them.
constexpr float toothStep = 0.78f;

/// One of five, counted from the left.
Clay toothAt(const vec3& p, int number) {
    const float x = toothStep * static_cast<float>(number - 2);
    const vec3 q = p - vec3(x, -0.26f, gumAt(x) - 0.58f);
    // The tooth narrows towards the gum: its half width goes from 0.365 at q.z = -0.2 to 0.315 at
    // q.z = 0.5.
    const vec3 half(0.365f - 0.05f * glm::smoothstep(-0.2f, 0.5f, q.z), 0.33f, 0.52f), part = glm::abs(q / half);
    const float out = std::pow(part.x, 3.6f) + std::pow(part.y, 2.6f) + std::pow(part.z, 3.6f);
    // The sum is 1 on the skin, less inside and more outside. The cube root roughly undoes the
    // powers, so that the result grows evenly like a distance.
    return Clay{(std::pow(out, 1 / 3.f) - 1) * 0.27f, hex(0xfffcf4)};
}

Clay gums(const vec3& p, const std::vector<int>& gaps) {
    const vec3 color = hex(0xff9fb2);
    // Clamping x gives the gum round ends. They reach 1.85 + 0.40 = 2.25, which the box in
    // gumsAround has to hold.
    const float x = glm::clamp(p.x, -1.85f, 1.85f);
    Clay clay;
    clay.add(glm::distance(p, {x, -0.36f, gumAt(x)}) - 0.40f, color, 0.01f);
    // Four swellings, at x = -1.17, -0.39, 0.39 and 1.17, rise between neighbouring teeth.
    for (int i = 0; i < 4; ++i) {
        const float between = toothStep * (static_cast<float>(i) - 1.5f);
        clay.add(ball(p, {between, -0.25f, gumAt(between) - 0.34f}, {0.13f, 0.20f, 0.22f}), color, 0.10f);
    }
    // Sockets are carved after everything has been added, as later clay would fill them again.
    for (const int gap : gaps) {
        const float at = toothStep * static_cast<float>(gap - 2);
        clay.carve(ball(p, {at, 0.17f, gumAt(at) - 0.16f}, {0.30f, 0.17f, 0.27f}), hex(0xff9fb2), 0.08f);
    }
    return clay;
}

MeshFile gumsAround(const std::vector<int>& gaps) {
    return seenBody([&](const vec3& p) { return gums(p, gaps); }, {-2.35f, -0.95f, -0.35f}, {2.35f, 0.2f, 1.0f},
                    0.024f);
}

/// What the gum says where a tooth has been.
MeshFile soreGum(int gap) {
    const float x = toothStep * static_cast<float>(gap - 2);
    // The face lies on a gum with the same socket as in the mouth, so it sinks into the hollow
    // instead of floating over it.
    return rosyFace([=](const vec3& p) { return gums(p, {gap}); }, {x, gumAt(x) - 0.12f}, 0.36f, Mood::Worried);
}

MeshFile mouth(const std::vector<int>& gaps) {
    std::vector<MeshFile> parts{
        Pouch{.half = {2.36f, 1.20f}, .depth = 0.75f, .deep = hex(0xe4909e), .edge = hex(0xf599a8)}.mesh(),
        thinned(gumsAround(gaps), 0.0022f),
        thinned(
            seenBody(
                [](const vec3& p) { return Clay{ball(p, {0, -0.66f, -0.80f}, {1.25f, 0.36f, 0.62f}), hex(0xff9dae)}; },
                {-1.35f, -0.95f, -1.5f}, {1.35f, -0.2f, -0.1f}, 0.04f),
            0.0044f)};
    for (int number = 0; number < 5; ++number) {
        // A tooth in a gap is left out, and its socket is carved by gumsAround from the same list.
        if (std::ranges::count(gaps, number) > 0) continue;
        const float x = toothStep * static_cast<float>(number - 2);
        parts.push_back(thinned(seenBody([=](const vec3& p) { return toothAt(p, number); }, {x - 0.45f, -0.7f, -0.85f},
                                         {x + 0.45f, 0.2f, 0.6f}, 0.028f, 0),
                                0.0044f));
    }
    return asPlace(parts);
}

/// The gum without gaps, on one side of the middle tooth: it grows around a tooth that has been set.
MeshFile wholeGum(float side) {
    // The sign of side picks the half: -1 keeps x below 0, and 1 keeps x above 0.
    const MeshFile half = seenPart(gumsAround({}), [=](const vec3& p, const vec3&) { return p.x * side > 0; });
    return asPlace({thinned(half, 0.0022f)});
}

/// A large star and a small one, on what has been polished.
MeshFile gleam() {
    const auto star = [](const vec3& at, float size) {
        return ringNet(2, 64, [=](int ring, float angle) {
            // This is 1 at the four quarter turns and 0 halfway between them, which makes four
            // thin rays. For size 0.30 the outline reaches 0.30 at a tip and 0.16 * 0.30 = 0.048
            // between two.
            const float ray = std::pow(1 - std::abs(std::sin(2 * angle)), 3.2f),
                        out = static_cast<float>(ring) * size * (0.16f + 0.84f * ray);
            return NetPoint{at + vec3(std::cos(angle), -0.3f * std::sin(angle), std::sin(angle)) * out, vec3(1)};
        });
    };
    return inField(merged({star(vec3(0), 0.30f), star({-0.44f, 0, -0.18f}, 0.13f)}));
}

MeshFile toothFaces(const std::vector<int>& numbers, Mood mood) {
    std::vector<MeshFile> faces;
    for (const int number : numbers) {
        const float x = toothStep * static_cast<float>(number - 2);
        // The face sits 0.29 beyond the tooth's middle, on the half that is away from the gum.
        faces.push_back(
            rosyFace([=](const vec3& p) { return toothAt(p, number); }, {x, gumAt(x) - 0.87f}, 0.42f, mood));
    }
    return merged(faces);
}

/// A bean.
Clay spleen(const vec3& p) {
    static const Line spine(
        Line::curve({-1.02f, -0.46f, 0.22f}, {-0.5f, -0.46f, -0.20f}, {0.5f, -0.46f, -0.20f}, {1.02f, -0.46f, 0.22f}));
    // Heights are stretched by 1 / flat before measuring, so a round body of radius 0.64 comes out
    // only 0.51 thick each way. The result is multiplied by flat again, so that it doesn't
    // overstate the distance.
    constexpr float flat = 0.51f / 0.64f;
    float along = 0;
    const float away = spine.distance({p.x, -0.46f + (p.y + 0.46f) / flat, p.z}, along);
    return Clay{(away - 0.64f) * flat, hex(0xab78c0)};
}

MeshFile tornSpleen() {
    const Seam tear{.from = {-0.45f, -0.10f}, .to = {1.10f, 0.02f}, .width = 0.27f, .depth = 0.32f, .torn = 0.08f};
    return asPlace({Pouch{.half = {2.10f, 1.08f}, .closes = true}.mesh(), thinned(tear.mesh(spleen), 0.0022f)});
}

MeshFile spleenFace(Mood mood) { return rosyFace(spleen, {-0.98f, 0.12f}, 0.46f, mood); }

MeshFile tooth() {
    const Form form = [](const vec3& p) {
        Clay clay;
        clay.add(slab(p, {0, 0.20f, -0.05f}, {0.34f, 0.28f, 0.42f}, 0.2f), hex(0xe9cf95), 0.01f);
        clay.add(limb(p, {-0.14f, 0.18f, 0.25f}, {-0.18f, 0.15f, 0.55f}, 0.12f, 0.07f), hex(0xf3e2bf), 0.06f);
        return clay.add(limb(p, {0.14f, 0.18f, 0.25f}, {0.18f, 0.15f, 0.55f}, 0.12f, 0.07f), hex(0xf3e2bf), 0.06f);
    };
    const auto hole = [&](const vec2& at, float size) {
        // Starts at y = 0.9, above the tooth's top at 0.48, and goes straight down, so the spot
        // lands on the upper skin.
        return disc(form, drop(form, {at.x, 0.9f, at.y}, {0, -1, 0}), vec2(size), hex(0xa5804f), 0.006f);
    };
    return merged({thing(form, 0.75f, {{{0, 0.5f, -0.05f}, 0.50f, Mood::Cross}}),
                   inField(merged({hole({0.17f, -0.28f}, 0.095f), hole({0.04f, -0.35f}, 0.035f)}))});
}

/// It fills a gap between the others, and is a little larger than they are.
MeshFile goldTooth() {
    return thing(
        [](const vec3& p) {
            // The shift cancels the place of tooth 1, whose x is -toothStep, and so brings its
            // middle to the origin. Shift and number belong together. Taking 0.022 off the
            // distance then swells it on all sides.
            Clay clay = toothAt(p + vec3(-toothStep, -0.26f, gumAt(toothStep) - 0.58f), 1);
            clay.distance -= 0.022f;
            return Clay{clay.distance, hex(0xffca49)};
        },
        0.75f, {{{0, 0.35f, -0.16f}, 0.44f, Mood::Relieved}});
}

/// It frowns until the torn part has left.
MeshFile frowningSpleen() {
    return shaped({{"frowning", spleenFace(Mood::Worried)}, {"eased", spleenFace(Mood::Eased)}});
}

/// It sleeps soundly below the seam, and takes the spleen's frown along. Submesh 1 is its first face, 2 the frown.
MeshFile tornPart() {
    const Form form = [](const vec3& p) {
        const vec2 out(p.x, p.z - 0.12f);
        // Nine waves fray the outline. A whole number lets them close where atan2 jumps from pi to
        // -pi, and the smoothstep stills them near the middle, where the angle changes too fast.
        const float frayed = 0.045f * std::sin(std::atan2(out.y, out.x) * 9) *
                             glm::smoothstep(0.4f, 1.f, glm::length(out / vec2(0.44f, 0.28f)));
        Clay clay;
        clay.add(ball(p, {0, 0.14f, 0.12f}, {0.44f, 0.15f, 0.28f}) + frayed, trouble, 0.01f);
        return clay.add(ball(p, {0.3f, 0.12f, 0.22f}, vec3(0.14f)), trouble, 0.08f);
    };
    const vec3 brow(-0.03f, 0.3f, 0.10f);
    // The frown and its two cheeks are merged into one mesh, so that they count as a single layer
    // below.
    std::vector<MeshFile> frown{face(form, brow, 0.50f, Mood::Worried)};
    for (const float side : {-0.25f, 0.25f})
        frown.push_back(disc(form, brow + vec3(side, 0, -0.05f), {0.068f, 0.043f}, hex(0xffa3a1)));
    // The order of the layers sets the submesh numbers: body 0, calm face 1, frown 2.
    const MeshFile part = layered({mould(form, {-0.7f, -0.2f, -0.4f}, {0.7f, 0.5f, 0.6f}, 0.022f, 0.3f),
                                   face(form, brow, 0.50f, Mood::Calm), merged(frown)});
    // Its place is above its left end, so that marks leave its face free.
    return inField(placed(part, {0.25f, 0, -0.37f}));
}

}  // namespace

const MeshMakers& smallOrganMeshes() {
    // The gaps 1 and 3 have to agree across the table: the sore gums use the same two numbers, and
    // the teeth's faces use the remaining 0, 2 and 4.
    static const MeshMakers meshes{
        {"place_teeth", {[] { return mouth({1, 3}); }, 0.0002f}},
        {"teeth_worried", [] { return toothFaces({0, 2, 4}, Mood::Worried); }},
        {"teeth_staring", [] { return toothFaces({0, 2, 4}, Mood::Startled); }},
        {"gum_left", {[] { return wholeGum(-1); }, 0.0002f}},
        {"gum_right", {[] { return wholeGum(1); }, 0.0002f}},
        {"gum_worried_left", [] { return soreGum(1); }},
        {"gum_worried_right", [] { return soreGum(3); }},
        {"gleam", gleam},
        {"teeth_glad", [] { return toothFaces({0, 2, 4}, Mood::Happy); }},
        {"place_spleen", tornSpleen},
        {"spleen_worried", frowningSpleen},
        {"spleen_glad", [] { return spleenFace(Mood::Happy); }},
        {"thing_bad_tooth", tooth},
        {"thing_gold_tooth", goldTooth},
        {"thing_torn_part", tornPart},
    };
    return meshes;
}

}  // namespace tools

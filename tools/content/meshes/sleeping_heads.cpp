/*
 * Builds what lies on or hovers over a sleeping patient's head, seen from above: y points at the
 * viewer, and z goes up in the picture. Tuft, bald crown, gauge and fringe are shaped around one
 * crown of radius halfCrown and shrunk by sizeOfCrown as their last step, so their numbers are in
 * the crown's units. Ice bag, steam and thundercloud are made at their own size. Soft bodies are
 * moulded from distance forms, while the gauge and the fringe are nets and tubes placed directly.
 */
#include "meshes/sleeping_heads.h"

#include "meshes/faces.h"
#include "meshes/nets.h"
#include "meshes/place_things.h"
#include "meshes/places.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

/// A picture lies over all of it, as the surgeon sees it.
MeshFile withPicture(MeshFile mesh, float half) {
    mesh.uvs.clear();
    // Height plays no part: x or z from -half to half becomes 0 to 1, so 0.43 with a half of 0.86
    // gives 0.75. What sticks out further is clamped to the picture's border.
    for (const vec3& vertex : mesh.shapes[0].vertices)
        mesh.uvs.push_back(glm::clamp(vec2(vertex.x, vertex.z) / half / 2.f + 0.5f, 0.f, 1.f));
    return mesh;
}

constexpr float halfCrown = 0.86f, sizeOfCrown = 0.285f;

// Its top is at -0.16 + 0.46 = 0.30. pressureGauge repeats these numbers in its own formula, so
// both have to change together.
Clay crown(const vec3& p) { return Clay{ball(p, {0, -0.16f, 0}, {halfCrown, 0.46f, halfCrown}), skin}; }

}  // namespace

MeshFile furTuft() {
    // Locks that stand on end, in a fan.
    struct Lock {
        vec3 foot, tip;
    };
    std::vector<Lock> locks;
    for (int i = -2; i <= 2; ++i) {
        // The middle lock is the longest: its tip is at y = 0.60, z = 1.25, while the outer two,
        // with high = 0.65, end at about 0.48 and 0.92.
        const float side = static_cast<float>(i) / 2, high = 1 - 0.35f * side * side;
        locks.push_back({{0.40f * side, 0.10f, 0.10f - 0.10f * std::abs(side)},
                         {0.86f * side, 0.25f + 0.35f * high, 0.30f + 0.95f * high}});
    }
    const auto toLock = [](const vec3& p, const Lock& lock) { return limb(p, lock.foot, lock.tip, 0.30f, 0.03f); };
    const Form form = [&](const vec3& p) {
        Clay clay;
        clay.add(ball(p, {0, -0.14f, -0.04f}, {0.84f, 0.50f, 0.84f}), skin, 0.01f);
        for (const Lock& lock : locks) clay.add(toLock(p, lock), skin, 0.12f);
        return clay;
    };
    MeshFile tuft = seenPart(mould(form, {-1.3f, -0.3f, -1.2f}, {1.3f, 0.9f, 1.5f}, 0.045f, 0),
                             [](const vec3& p, const vec3&) { return p.y > 0; });
    // One value per vertex, in the order of the vertices, so it has to be filled after seenPart
    // has cut the mesh.
    tuft.channels = {{"fur", {}}};
    for (const vec3& p : tuft.shapes[0].vertices) {
        // Each vertex takes the direction of the lock whose surface is nearest, leaning outwards a
        // little with x so that the fan spreads.
        const Lock& nearest = *std::ranges::min_element(locks, {}, [&](const Lock& lock) { return toLock(p, lock); });
        const vec3 up = glm::normalize(nearest.tip - nearest.foot);
        tuft.channels[0].values.emplace_back(glm::normalize(up + vec3(0.4f * p.x, 0, 0)), 1);
    }
    tuft = withPicture(std::move(tuft), halfCrown);
    // The tips go with what they stand on.
    for (vec2& uv : tuft.uvs) uv = glm::mix(vec2(0.5f), uv, 0.6f);
    return placed(std::move(tuft), vec3(0), vec3(0), vec3(sizeOfCrown));
}

MeshFile baldCrown() {
    // The cut at -0.3 is below the widest part of the crown at -0.16, so its sides are kept until
    // they turn inwards.
    const MeshFile seen = seenPart(mould(crown, {-1.2f, -0.8f, -1.2f}, {1.2f, 0.6f, 1.2f}, 0.05f, 0),
                                   [](const vec3& p, const vec3&) { return p.y > -0.3f; });
    return placed(withPicture(seen, halfCrown), vec3(0), vec3(0), vec3(sizeOfCrown));
}

MeshFile pressureGauge() {
    constexpr float radius = 0.46f, firstDot = 210, lastDot = -30;
    const auto on = [](const vec2& at, float above) {
        // The upper half of the crown's ellipsoid, raised by `above`. `at` must stay within
        // halfCrown of the middle, or the root is of a negative number.
        return vec3(at.x, -0.16f + 0.46f * std::sqrt(1 - glm::dot(at, at) / (halfCrown * halfCrown)) + above, at.y);
    };
    const auto spot = [&](const vec2& middle, float half, const vec3& color, float above) {
        // Rings between middle and border let the spot bend with the crown; a single flat disc
        // would cut into it.
        return ringNet(4, 36, [&](int ring, float angle) {
            const float out = half * static_cast<float>(ring) / 3;
            return NetPoint{on(middle + out * vec2(std::cos(angle), std::sin(angle)), above), color};
        });
    };
    const auto towards = [](float degrees) {
        return vec2(std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees)));
    };
    std::vector<vec3> rim;
    // 48 steps of 7.5 degrees are a full turn, so the rim closes.
    for (int i = 0; i <= 48; ++i) rim.push_back(on(radius * towards(7.5f * static_cast<float>(i)), 0.02f));
    const vec3 ink = hex(0x4a4468);
    std::vector<MeshFile> parts{tube(rim, 0.05f, hex(0x7d9be8)), spot(vec2(0), radius, hex(0xfffaf0), 0.02f)};
    const std::vector<vec3> colors{hex(0x6fcf8a), hex(0x6fcf8a), hex(0xffd04f),
                                   hex(0xffa23f), hex(0xff5f6a), hex(0xff5f6a)};
    for (std::size_t i = 0; i < colors.size(); ++i) {
        // The six dots are 48 degrees apart, from 210 at the lower left over the top to -30 at the
        // lower right.
        const float part = static_cast<float>(i) / static_cast<float>(colors.size() - 1);
        parts.push_back(spot(0.32f * towards(glm::mix(firstDot, lastDot, part)), 0.06f, colors[i], 0.028f));
    }
    // The needle stops where the dots begin, at 0.32 - 0.06 = 0.26, and points just beside the
    // last red one. The heights grow from dial to dots to needle to hub, so that each covers the
    // one before.
    parts.push_back(tube({on(vec2(0), 0.035f), on(0.26f * towards(-24), 0.035f)}, 0.035f, ink, 0.012f));
    parts.push_back(spot(vec2(0), 0.07f, ink, 0.06f));
    return placed(merged(parts), vec3(0), vec3(0), vec3(sizeOfCrown));
}

MeshFile fringe() {
    constexpr int rings = 12, steps = 96;
    constexpr float from = 0.70f, to = 1.12f;
    const auto at = [](int ring, float angle) {
        // Whole numbers of waves, 5 and 11, meet again after a full turn. The mix fades them out
        // towards the outer edge, which stays a circle of 1.12.
        const float part = static_cast<float>(ring) / (rings - 1),
                    wavy = 0.035f * std::sin(5 * angle) + 0.025f * std::sin(11 * angle + 1),
                    out = glm::mix(from + wavy, to, part);
        // The direction turns from inwards to outwards over the first 0.4 of the width. The
        // sideways share keeps it from vanishing halfway, where the other part is 0.
        const vec2 way(std::cos(angle), std::sin(angle)), around(-way.y, way.x),
            // Its inner edge hangs over the bald skin.
            combed = way * glm::mix(-1.f, 1.f, glm::smoothstep(0.f, 0.4f, part)) + 0.4f * around;
        // The inner edge, at 0.10, lies about level with the crown, which is 0.107 high at a
        // radius of 0.70; the outer one drops to -0.52.
        return NetPoint{{way.x * out, 0.10f - 0.62f * part * part, way.y * out},
                        skin,
                        vec4(combed.x, 0, combed.y, glm::smoothstep(-0.4f, 0.35f, part))};
    };
    return placed(ringNet(rings, steps, at), vec3(0), vec3(0), vec3(sizeOfCrown));
}

MeshFile iceBag() {
    const vec3 bag = hex(0x9fdcff), neck(0, 0.26f, 0.34f), top(0, 0.66f, 0.34f);
    const Form form = [=](const vec3& p) {
        Clay clay;
        clay.add(ball(p, {0, 0.02f, -0.06f}, {0.94f, 0.40f, 0.72f}), bag, 0.01f);
        clay.add(ball(p, neck, {0.42f, 0.26f, 0.34f}), bag, 0.14f);
        const vec2 out = vec2(p.x, p.z) - vec2(neck.x, neck.z);
        // Twelve pleats, a whole number, so no seam shows where the angle jumps. They are full
        // within 0.45 of the neck's axis, gone at 0.95, and fade out towards the lower side.
        const float pleat = 0.5f + 0.5f * std::cos(12 * std::atan2(out.y, out.x)),
                    share = glm::smoothstep(0.95f, 0.45f, glm::length(out)) * glm::smoothstep(0.05f, 0.25f, p.y);
        // More distance means less body, so this presses grooves of up to 0.045 into the bag; the
        // paint below darkens the same places.
        clay.distance += 0.045f * pleat * share;
        return clay.paint(bag * 0.90f, 0.8f * pleat * share);
    };
    const Form cap = [=](const vec3& p) {
        const float out = glm::length(vec2(p.x, p.z - neck.z));
        Clay clay;
        // Describes the cap by its profile, distance from the neck's axis against height, which
        // makes it round about that axis.
        clay.add(rounded(vec2(out - 0.165f, std::abs(p.y - 0.52f) - 0.07f), 0.05f), hex(0xffc84f), 0.01f);
        return clay.add(ball(p, top, {0.10f, 0.07f, 0.10f}), hex(0xffd76a), 0.03f);
    };
    std::vector<MeshFile> parts{mould(form, {-1.1f, -0.6f, -0.9f}, {1.1f, 0.7f, 0.9f}, 0.04f, 0.3f),
                                mould(cap, {-0.3f, 0.35f, 0.05f}, {0.3f, 0.8f, 0.65f}, 0.03f, 0.2f),
                                face(form, {0, 0.40f, -0.26f}, 0.72f, Mood::Happy)};
    for (const float side : {-1.f, 1.f}) {
        parts.push_back(disc(form, {0.36f * side, 0.36f, -0.33f}, {0.10f, 0.062f}, hex(0xffa3a1)));
        for (const vec2& dot :
             {vec2(0.72f, 0.18f), vec2(0.58f, -0.04f), vec2(0.74f, -0.20f), vec2(0.56f, -0.42f), vec2(0.16f, -0.58f)})
            parts.push_back(disc(form, {dot.x * side, 0.30f, dot.y}, vec2(0.05f), hex(0xf4fcff)));
    }
    // It hangs from its cap, so that marks leave its face free.
    return placed(merged(parts), -top);
}

MeshFile steam() {
    const Form form = [](const vec3& p) {
        // It takes no light, so each puff has a shade of its own.
        const auto white = [&](float above) {
            // `above` goes from -1 at the bottom of a puff to 1 at its top, so the bluish shade
            // gathers underneath.
            return glm::mix(hex(0xa9c6e2), vec3(1), glm::smoothstep(-0.9f, 0.35f, above));
        };
        Clay clay;
        // Its lower side rises, too, or it would look cut off.
        clay.add(limb(p, {0, 0, -0.07f}, {0.42f, 0, 0.14f}, 0.03f, 0.09f), hex(0xe6f0fa), 0.01f);
        const auto puff = [&](const vec3& middle, float radius) {
            clay.add(ball(p, middle, vec3(radius)), white((p.z - middle.z) / radius), 0.03f);
        };
        for (int i = 0; i < 8; ++i) {
            // Steps of 2.3 radians don't repeat within eight puffs, which makes the sway look
            // irregular.
            const float part = static_cast<float>(i) / 7, aside = 0.14f * std::sin(static_cast<float>(i) * 2.3f);
            puff({0.40f + 0.72f * part - aside * 0.5f, 0.04f * std::cos(static_cast<float>(i) * 1.9f),
                  0.12f + 0.42f * part * part + aside},
                 0.13f + 0.11f * std::sin(2.4f * part + 0.2f));
        }
        // The fourth number is the radius: the loose puffs shrink as they rise.
        for (const vec4& loose :
             {vec4(1.18f, 0, 0.86f, 0.13f), vec4(1.32f, 0, 0.98f, 0.10f), vec4(1.42f, 0, 1.20f, 0.075f)})
            puff(vec3(loose), loose.w);
        return clay;
    };
    return mould(form, {-0.2f, -0.5f, -0.5f}, {1.7f, 0.5f, 1.5f}, 0.035f, 0.12f);
}

MeshFile thundercloud() {
    const Form cloud = [](const vec3& place) {
        const vec3 p = place - vec3(0, 0.10f, 0.20f),
                   color = glm::mix(hex(0x6d6796), hex(0x9a92c8), glm::smoothstep(-0.3f, 0.7f, p.z));
        Clay clay;
        clay.add(ball(p, {0, 0, -0.10f}, {1.02f, 0.30f, 0.30f}), color, 0.01f);
        // A puff holds its x, its z and its radius, in this order; the 0.55 flattens it towards
        // the viewer.
        for (const vec3& puff : {vec3(-0.78f, -0.02f, 0.36f), vec3(-0.34f, 0.24f, 0.46f), vec3(0.22f, 0.32f, 0.52f),
                                 vec3(0.74f, 0.06f, 0.40f)})
            clay.add(ball(p, {puff.x, 0, puff.y}, puff.z * vec3(1, 0.55f, 1)), color, 0.05f);
        return clay;
    };
    std::vector<MeshFile> parts{mould(cloud, {-1.3f, -0.4f, -0.4f}, {1.3f, 0.6f, 1.2f}, 0.045f, 0.3f),
                                rascalFace(cloud, {0, 0.40f, 0.26f}, 0.78f, Mood::Cross)};
    for (const float side : {-1.f, 1.f}) {
        const float high = side < 0 ? 0.60f : 0.73f;
        const Form bolt = [=](const vec3& place) {
            // Maps the place into the bolt's own space, where it is one size for both sides.
            // Doubling y there makes the bolt half as thick in depth.
            const vec3 p((place.x - 0.40f * side) / high, place.y / high * 2, (place.z + 0.48f) / high);
            Clay clay;
            clay.add(limb(p, {0.12f, 0, 0.46f}, {-0.06f, 0, 0.02f}, 0.13f, 0.11f), hex(0xffd23f), 0.01f);
            // Starts to the right of where the upper piece ends, which makes the jag, and narrows
            // to a point.
            clay.add(limb(p, {0.10f, 0, 0.06f}, {-0.16f, 0, -0.50f}, 0.12f, 0.01f), hex(0xffd23f), 0.01f);
            // The mapping stretches lengths by up to 2 / high, so the distance is scaled back by
            // as much and doesn't come out too large: at high = 0.60 by 0.30.
            clay.distance *= high / 2;
            return clay;
        };
        parts.push_back(mould(bolt, {0.4f * side - 0.35f, -0.2f, -1}, {0.4f * side + 0.35f, 0.2f, 0}, 0.03f, 0.1f));
    }
    return merged(parts);
}

}  // namespace tools

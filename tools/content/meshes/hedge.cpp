/*
 * Models a burr, a snail in several parts, a leaf and a hedge in three ways: distance forms that
 * mould() turns into meshes, nets whose points come from a formula, and thorns written triangle by
 * triangle. bodyOfSnail() serves twice in snail(), as the form to mould and as the skin onto which
 * the face is dropped, so a change to it moves the face too. The parts are merged and then go
 * through inField() once. leaf() leaves that step out, because hedge() places many leaves first
 * and converts them together.
 */
#include "meshes/hedge.h"

#include "meshes/faces.h"
#include "meshes/nets.h"
#include "meshes/place_things.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>
#include <vector>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

const vec3 up(0, 1, 0), snailSkin = hex(0xbfe08a);

/// Many thin thorns with bent tips.
class Thorns {
public:
    Thorns() {
        mesh_.submeshes.resize(1);
        mesh_.shapes.resize(1);
        mesh_.isClosed = true;
    }

    // Writes nine vertices: four around the foot, four around the bend and the tip. The foot must
    // differ from the bend and the bend from the tip, or normalize() divides by zero. The same
    // happens to a thorn along (0.3, 1, 0.2), the slanted helper that lets a thorn straight along
    // y still find its side.
    void add(const vec3& foot, const vec3& bend, const vec3& tip, float radius, const vec3& from, const vec3& to) {
        const vec3 way = glm::normalize(bend - foot), side = glm::normalize(glm::cross(way, vec3(0.3f, 1, 0.2f))),
                   other = glm::cross(way, side);
        const auto first = static_cast<std::uint32_t>(mesh_.colors.size());
        for (const auto& [middle, size, color] :
             {std::tuple(foot, radius, from), std::tuple(bend, 0.8f * radius, glm::mix(from, to, 0.6f))})
            for (const vec3& out : {side, other, -side, -other}) addVertex(middle + size * out, out, color);
        addVertex(tip, glm::normalize(tip - bend), to);
        // Two triangles for the lower part and one up to the tip, wound outwards. For i = 3, b
        // wraps to the first corner before 4 is added, so b + 4 wraps as well. The foot stays
        // open, so it has to be sunk into something.
        for (std::uint32_t i = 0; i < 4; ++i) {
            const std::uint32_t a = first + i, b = first + (i + 1) % 4;
            for (const std::uint32_t corner : {a, b, a + 4, b, b + 4, a + 4, a + 4, b + 4, first + 8})
                mesh_.submeshes[0].push_back(corner);
        }
    }
    const MeshFile& mesh() const { return mesh_; }

private:
    void addVertex(const vec3& place, const vec3& normal, const vec3& color) {
        mesh_.shapes[0].vertices.push_back(place);
        mesh_.shapes[0].normals.push_back(normal);
        mesh_.colors.push_back(opaque(color));
    }

    MeshFile mesh_;
};

/// Even over a ball, from its top down.
vec3 onBall(int i, int count, float lowest) {
    constexpr float goldenAngle = 2.39996f;
    // Equal steps in height cover equal areas of a ball, and the golden angle keeps neighbours
    // from lining up. The half step keeps the first point off the pole: with 80 points down to
    // 0.72, y runs from 0.998 to 0.722.
    const float y = glm::mix(1.f, lowest, (static_cast<float>(i) + 0.5f) / static_cast<float>(count)),
                angle = goldenAngle * static_cast<float>(i), out = std::sqrt(std::max(0.f, 1 - y * y));
    return {out * std::cos(angle), y, out * std::sin(angle)};
}

/// Of a snail, without its eyes.
Clay bodyOfSnail(const vec3& p) {
    Clay clay;
    clay.add(limb(p, {0.40f, -0.10f, -0.16f}, {-0.46f, -0.08f, -0.20f}, 0.06f, 0.12f), snailSkin, 0.01f);
    return clay.add(limb(p, {-0.44f, -0.04f, -0.20f}, {-0.58f, 0.20f, -0.14f}, 0.13f, 0.155f), snailSkin, 0.08f);
}

MeshFile houseOfSnail() {
    constexpr int rings = 26;
    return ringNet(rings, 64, [](int ring, float angle) {
        // The sine sets the rings closer towards the rim, where the dome falls steeply. Turn runs
        // from 0 to 1 across one winding of the spiral; a full circle changes it by exactly 1, so
        // fract() hides the seam.
        const float r = std::sin(glm::half_pi<float>() * static_cast<float>(ring) / (rings - 1)),
                    turn = glm::fract(2.3f * std::pow(r, 0.72f) - angle / glm::two_pi<float>()),
                    toGroove = std::min(turn, 1 - turn);
        const vec3 warm = glm::mix(hex(0xf09a5a), hex(0xffd79b),
                                   glm::smoothstep(0.12f, 0.35f, turn) * glm::smoothstep(0.85f, 0.55f, turn));
        // With its edges given from high to low, smoothstep() falls: the groove is deepest at
        // distance 0 and gone at 0.12. Its dark colour fades out towards the top, where the
        // windings would run together into a blot.
        return NetPoint{
            {0.315f * r * std::cos(angle),
             0.26f * std::pow(std::max(0.f, 1 - r * r), 0.55f) - 0.02f * glm::smoothstep(0.12f, 0.f, toGroove),
             0.315f * r * std::sin(angle)},
            glm::mix(warm, hex(0xb9603a), glm::smoothstep(0.14f, 0.02f, toGroove) * glm::smoothstep(0.05f, 0.20f, r))};
    });
}

}  // namespace

MeshFile burr() {
    constexpr int hooks = 230, threads = 80;
    Thorns thorns;
    for (int i = 0; i < hooks; ++i) {
        const vec3 out = onBall(i, hooks, -0.35f);
        // Leaves the top free for the flower: the first 24 of the 230 points lie above 0.86, so
        // 206 hooks remain.
        if (out.y > 0.86f) continue;
        const vec3 aside = glm::normalize(glm::cross(out, vec3(std::sin(3.f * static_cast<float>(i)), 0.3f, 1)));
        // The foot at 0.205 lies under the skin of the ball, whose radius is 0.22, which hides its
        // open end. The same holds for the threads at 0.19.
        thorns.add(0.205f * out, 0.285f * out, 0.325f * out + 0.045f * aside, 0.0145f, hex(0x6f9140), hex(0xeeeeb0));
    }
    for (int i = 0; i < threads; ++i) {
        const vec3 out = onBall(i, threads, 0.72f);
        thorns.add(0.19f * out, 0.31f * out + 0.02f * up, 0.37f * out + 0.05f * up, 0.016f, hex(0xc9509f),
                   hex(0xf3a3da));
    }
    const Form ball = [](const vec3& p) { return Clay().add(glm::length(p) - 0.22f, hex(0x9dbb55), 0.01f); };
    return inField(merged({mould(ball, vec3(-0.3f), vec3(0.3f), 0.05f, 0.1f), thorns.mesh()}));
}

MeshFile snail() {
    const vec3 head(-0.58f, 0.30f, -0.20f);
    // Takes x and z from the middle of the head and starts at y = 0.6, above the whole body, so
    // that the way down meets the skin from outside.
    const auto onHead = [&](const vec2& at) { return drop(bodyOfSnail, head + vec3(at.x, 0.3f, at.y), -up); };
    const auto cheek = [&](float side) {
        return disc(bodyOfSnail, onHead({0.10f * side, -0.015f}), {0.036f, 0.024f}, hex(0xff9aa0));
    };
    std::vector<vec3> smile;
    for (int i = -4; i <= 4; ++i) {
        const float side = static_cast<float>(i) / 4;
        smile.push_back(onHead({0.058f * side, -0.055f + 0.034f * side * side}) + 0.004f * up);
    }
    const MeshFile whole = merged({mould(bodyOfSnail, {-0.85f, -0.3f, -0.45f}, {0.55f, 0.5f, 0.15f}, 0.028f, 0.2f),
                                   houseOfSnail(), cheek(-1), cheek(1)});
    // The order of the layers is the order of the submeshes that the header promises: body, smile,
    // fright.
    return inField(layered({whole, tube(smile, 0.013f, hex(0x4a3348)),
                            disc(bodyOfSnail, onHead({0, -0.045f}), {0.034f, 0.044f}, hex(0x4a3348))}));
}

MeshFile snailEyes() {
    std::vector<MeshFile> parts;
    for (const float side : {-1.f, 1.f}) {
        const vec3 eye(0.125f * side, 0.24f, 0.26f);
        parts.push_back(tube(
            Line::curve({0.05f * side, 0, 0.02f}, {0.08f * side, 0.10f, 0.08f}, {0.11f * side, 0.16f, 0.15f}, eye, 8),
            0.036f, snailSkin));
        const Form ball = [eye](const vec3& p) { return Clay().add(glm::distance(p, eye) - 0.092f, vec3(1), 0.01f); };
        parts.push_back(mould(ball, eye - 0.13f, eye + 0.13f, 0.022f, 0.1f));
        const vec3 front = eye + 0.09f * glm::normalize(vec3(0, 1, -0.45f));
        parts.push_back(disc(ball, front, {0.050f, 0.054f}, hex(0x4a3348)));
        // The glint is shifted to the same side in both eyes, not mirrored, as a single light
        // would do it.
        parts.push_back(disc(ball, front + vec3(-0.018f, 0, 0.022f), {0.016f, 0.016f}, vec3(1), 0.012f));
    }
    return inField(merged(parts));
}

MeshFile snailNeck() {
    return inField(stretching(Line::curve({0, 0, 0}, {0, -0.03f, 0}, {0, -0.06f, 0}, {0, -0.10f, 0}, 14), 0.14f, 0.15f,
                              snailSkin));
}

MeshFile snailFoot() {
    const Form foot = [](const vec3& p) {
        return Clay().add(ball(p, vec3(0), {0.27f, 0.09f, 0.19f}), snailSkin, 0.01f);
    };
    return inField(mould(foot, {-0.35f, -0.15f, -0.3f}, {0.35f, 0.15f, 0.3f}, 0.03f, 0.2f));
}

MeshFile leaf(const vec3& color) {
    constexpr int along = 22, across = 6;
    return gridNet(along, across, [&](int column, int row) {
        // Seven saw teeth change the width by up to 7% at the edge and by nothing at the fold. The
        // inner power moves the widest place from the middle to about t = 0.42. At t = 1 the sine
        // can come out slightly negative, and without max() the outer power would give NaN.
        const float t = static_cast<float>(column) / along, side = 2 * static_cast<float>(row) / across - 1,
                    tooth = 1 + 0.14f * (glm::fract(7 * t) - 0.5f) * std::abs(side),
                    half =
                        0.32f * std::pow(std::max(0.f, std::sin(glm::pi<float>() * std::pow(t, 0.8f))), 0.8f) * tooth;
        // Both halves rise from the fold, and the whole leaf arches by 0.025. Across must stay
        // even, so that a row of points lies on the fold and carries its darker colour.
        return NetPoint{{t, 0.35f * half * std::abs(side) + 0.10f * t * (1 - t), half * side},
                        glm::mix(0.72f * color, color, glm::smoothstep(0.02f, 0.22f, std::abs(side)))};
    });
}

MeshFile hedge() {
    const vec3 green = hex(0x63b85c), fresh = hex(0xa9cf5b);
    const Line twig(
        Line::curve({-1.72f, 0.22f, 0.62f}, {-0.75f, 0.34f, 1.02f}, {0.15f, 0.34f, 1.02f}, {1.12f, 0.24f, 0.84f}));
    std::vector<MeshFile> parts{tube(twig.places(), 0.058f, hex(0x9c7650), 0.034f)};
    const auto add = [&](const vec3& at, float turn, float size, const vec3& color, float roll = 0) {
        parts.push_back(placed(leaf(color), at, {roll, -turn, 0}, vec3(size)));
    };
    const struct {
        float part, turn, size;
        bool isFresh;
    } leaves[] = {{0.12f, 55, 0.50f, false},  {0.16f, -50, 0.44f, true},  {0.34f, 62, 0.46f, true},
                  {0.37f, -52, 0.54f, false}, {0.56f, 58, 0.58f, false},  {0.60f, -125, 0.50f, false},
                  {0.76f, 72, 0.54f, false},  {0.72f, -140, 0.42f, true}, {0.86f, -56, 0.56f, false},
                  {1.00f, 4, 0.54f, false}};
    // Part is the place along the twig; the leaf at 1.00 sits on its end and carries on its
    // direction.
    for (const auto& each : leaves)
        add(twig.at(each.part) + 0.02f * up, each.turn, each.size, each.isFresh ? fresh : green);
    add({-2.02f, 0.05f, -0.14f}, 12, 0.42f, fresh);
    add({-0.02f, 0.10f, 0.04f}, -38, 0.46f, fresh);
    add({-0.10f, 0.08f, -0.74f}, 34, 0.48f, fresh);
    add({1.98f, 0.05f, 0.12f}, -68, 0.42f, fresh);
    return inField(merged(parts));
}

}  // namespace tools

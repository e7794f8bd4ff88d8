/*
 * Models an eye that lies on its back, with its fur, iris, lids, lashes and tear, and lists the
 * makers of these meshes by name. Two functions carry it all: openingAt gives the outline between
 * the lids, and eyeHeight the height of the ball at a place. A Lid draws a strip from that outline
 * over the ball, and the moods and the closing eye differ in how far their strips reach. The
 * slipped third lid borrows the grid of a Lid, so that its three shapes fit one list of triangles.
 */
#include "engine/render/smooth_normals.h"
#include "meshes/faces.h"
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

const vec3 rimColor = hex(0xffc9ba), lashColor = hex(0x4b3345);

/// The opening between the lids.
vec2 openingAt(float angle) {
    // From 1 at the top to -1 at the bottom, where the opening ends at 1 and -1; its corners are
    // at x = 1.36 and -1.36. In between it is a little flatter than an ellipse: 0.5 gives 0.5 *
    // 0.93 = 0.465.
    const float up = std::sin(angle);
    return {1.36f * std::cos(angle), up * (0.86f + 0.14f * std::abs(up))};
}
float eyeHeight(const vec2& at) {
    const vec2 part = at / vec2(1.62f, 1.30f);
    return -0.52f + 0.74f * std::sqrt(std::max(0.f, 1 - glm::dot(part, part)));
}
vec3 onEye(const vec2& at, float above = 0) { return {at.x, eyeHeight(at) + above, at.y}; }

/// The white ball with its rim, and the fur around.
MeshFile eyeBall() {
    const vec3 white = hex(0xfffdf8), shade = hex(0xe6dcf2);
    constexpr int whites = 8, steps = 112;
    const MeshFile ball = ringNet(whites, steps, [&](int number, float angle) {
        const float out = static_cast<float>(number) / (whites - 1);
        return NetPoint{onEye(openingAt(angle) * 1.06f * out), glm::mix(white, shade, glm::smoothstep(0.5f, 1.f, out))};
    });
    // The tube runs at 1.075 of the opening, over the gap between the ball, which ends at 1.06,
    // and the fur, which begins at 1.08. Its last place repeats the first, to close the loop.
    std::vector<vec3> rim;
    for (int i = 0; i <= 96; ++i)
        rim.push_back(onEye(openingAt(glm::two_pi<float>() * static_cast<float>(i) / 96) * 1.075f, 0.05f));
    // Distances from the edge, closer together near the eye, where height and fur change quickly.
    // The last must be the 0.75 from which the far rings go on.
    constexpr float rings[] = {0, 0.09f, 0.16f, 0.28f, 0.42f, 0.58f, 0.75f};
    constexpr int near = std::size(rings), far = 5;
    const MeshFile around = ringNet(near + far, steps, [&](int number, float angle) {
        const vec2 edge = openingAt(angle) * 1.08f, way = glm::normalize(edge);
        const float away = number < near ? rings[number] : 0.75f;
        vec2 at = edge + way * away;
        // The far rings go from 0.75 to the border in five equal steps: the first is 1/5 of the
        // way, and the last lies exactly on the border.
        if (number >= near) at = glm::mix(at, borderOfPlace(way), static_cast<float>(number - near + 1) / far);
        const float ground = glm::smoothstep(0.f, 0.75f, away), toCloth = glm::length(at / halfWindow);
        // Bare up to 0.09 from the edge, so that no fur grows into the eye; then short, 0.42 at
        // 0.16, and full from 0.6 on. Beyond 1.12 of the window it is cut to 0.
        const float grown =
            glm::smoothstep(0.09f, 0.16f, away) * glm::mix(0.42f, 1.f, glm::smoothstep(0.16f, 0.6f, away));
        return NetPoint{{at.x, glm::mix(eyeHeight(edge) + 0.06f, restAt(at), ground), at.y},
                        rimColor,
                        {way.x, 0.2f, way.y, toCloth > 1.12f ? 0 : grown}};
    });
    return merged({ball, tube(rim, 0.115f, rimColor), around});
}

/// It lies on the ball, and may look around.
MeshFile iris(const vec3& top, const vec3& bottom, const vec3& edge) {
    struct Band {
        float radius;
        vec3 top, bottom;
    };
    const vec3 dark = hex(0x2f2842), light = hex(0x51466e);
    // Colours blend between neighbouring rings. Two rings close together, as at 0.46 and 0.47, or
    // 0.795 and 0.805, therefore make a crisp border.
    const std::vector<Band> bands{
        {0, dark, light},     {0.15f, dark, light}, {0.30f, dark, light},  {0.46f, dark, light}, {0.47f, top, bottom},
        {0.58f, top, bottom}, {0.69f, top, bottom}, {0.795f, top, bottom}, {0.805f, edge, edge}, {0.83f, edge, edge}};
    const MeshFile rings = ringNet(static_cast<int>(bands.size()), 112, [&](int number, float angle) {
        const Band& band = bands[static_cast<std::size_t>(number)];
        const vec2 at = vec2(0, -0.03f) + band.radius * vec2(std::cos(angle), std::sin(angle));
        return NetPoint{onEye(at, 0.016f), glm::mix(band.top, band.bottom, glm::clamp(0.5f - at.y / 1.6f, 0.f, 1.f))};
    });
    // Height above the ball, not true distance. On a slope that is more than the way to the
    // surface, so it is scaled down.
    const Form form = [](const vec3& p) { return Clay{(p.y - eyeHeight({p.x, p.z})) * 0.7f, vec3(1)}; };
    return inField(merged({rings, disc(form, onEye({-0.24f, 0.24f}), vec2(0.17f), vec3(1), 0.022f),
                           disc(form, onEye({0.22f, -0.20f}), vec2(0.075f), vec3(1), 0.022f)}));
}

/// A strip that reaches inwards from the rim, between two of its angles. `reach` takes a place from -1 to 1 between
/// the corners. Lids tell the mood, and have the patient's own colour.
struct Lid {
    // In degrees. Upper lids go from 176 to 4 and lower ones from 188 to 352, so `along` runs from
    // left to right on both.
    float from, to;
    std::function<float(float)> reach;
    float thick = 0.07f;

    // `part` is 0 at the rim and 1 at the free edge. The place moves straight up or down, towards
    // the other lid, and then takes the height of the ball. The thickness stays nearly full for
    // most of the way and rounds off to nothing at the edge, where 0.004 still keeps the lid off
    // the ball.
    vec3 at(float along, float part) const {
        const float angle = glm::radians(glm::mix(from, to, along / 2 + 0.5f)), up = std::sin(angle) > 0 ? 1.f : -1.f;
        const vec2 place = openingAt(angle) * 1.03f - vec2(0, up * reach(along) * part);
        return onEye(place, thick * std::sqrt(std::max(0.f, 1 - part * part * part * part)) + 0.004f);
    }
    static constexpr std::uint32_t across = 44, rows = 9;
    /// Of its mesh, row by row from the rim.
    static std::vector<vec3> places(const std::function<vec3(float along, float part)>& at) {
        std::vector<vec3> vertices;
        for (std::uint32_t row = 0; row <= rows; ++row)
            for (std::uint32_t i = 0; i <= across; ++i) {
                // Rows crowd towards the free edge, where the lid curves most: the first step
                // covers 0.21 of the way, the last only 0.012.
                const float open = 1 - static_cast<float>(row) / rows;
                vertices.push_back(at(2 * static_cast<float>(i) / across - 1, 1 - open * open));
            }
        return vertices;
    }
    MeshFile mesh() const {
        MeshFile strip;
        strip.submeshes.resize(1);
        std::vector<vec3> vertices = places([this](float along, float part) { return at(along, part); });
        for (std::uint32_t row = 1; row <= rows; ++row)
            for (std::uint32_t i = 1; i <= across; ++i) {
                // Each row has across + 1 places, so the one before is that many back. Row and i
                // begin at 1, as each square looks back at its neighbours.
                const std::uint32_t here = row * (across + 1) + i, before = here - across - 1;
                for (const std::uint32_t corner : {before - 1, before, here, before - 1, here, here - 1})
                    strip.submeshes[0].push_back(corner);
            }
        std::vector<vec3> normals = engine::smoothNormals(vertices, strip.submeshes);
        // The order of the corners depends on which way the lid goes round.
        if (normals[normals.size() / 2].y < 0) {
            // Both lids run from left to right but reach in opposite directions, so one of them
            // would face down. Reversing the whole list turns each triangle over, and the normals
            // have to follow.
            std::ranges::reverse(strip.submeshes[0]);
            for (vec3& normal : normals) normal = -normal;
        }
        strip.shapes = {{"", std::move(vertices), std::move(normals)}};
        // A band of shade above the lashes.
        for (std::uint32_t row = 0; row <= rows; ++row) {
            // One colour for each place, in the same order as the vertices. White leaves the
            // patient's colour as it is.
            const float shade = glm::smoothstep(0.35f, 1.f, static_cast<float>(row) / rows);
            strip.colors.insert(strip.colors.end(), across + 1, opaque(glm::mix(vec3(1), hex(0xd3b4c4), shade)));
        }
        return strip;
    }
    /// Thick in the middle of its edge, thin at both ends.
    MeshFile lashes(float radius) const {
        // Two tubes that both begin in the middle, because a tube gets thinner only towards its
        // end.
        std::vector<vec3> left, right;
        for (int i = 0; i <= 20; ++i) {
            const float along = static_cast<float>(i) / 20;
            left.push_back(at(-along, 1) + vec3(0, 0.01f, 0));
            right.push_back(at(along, 1) + vec3(0, 0.01f, 0));
        }
        return merged({tube(left, radius, lashColor, radius / 4), tube(right, radius, lashColor, radius / 4)});
    }
};

/// Sad or soothing.
MeshFile tear() {
    const Form form = [](const vec3& p) {
        Clay clay;
        clay.add(ball(p, vec3(0), vec3(0.175f)), hex(0x8fdcff), 0.01f);
        return clay.add(limb(p, {0, 0, 0.05f}, {0, 0, 0.30f}, 0.13f, 0.012f), hex(0x8fdcff), 0.08f);
    };
    return merged({mould(form, vec3(-0.25f), vec3(0.25f, 0.25f, 0.4f), 0.018f, 0),
                   disc(form, {-0.06f, 0.15f, 0.05f}, vec2(0.04f, 0.06f), vec3(1))});
}

/// The lower lid of an eye that is glad.
Lid smilingLid() {
    return {188, 352, [](float x) { return 0.04f + 0.40f * (1 - x * x); }};
}

/// The lids are a submesh of their own, for the patient's colour.
MeshFile withLids(const std::vector<Lid>& lids, const std::vector<MeshFile>& others) {
    std::vector<MeshFile> skins;
    for (const Lid& lid : lids) skins.push_back(lid.mesh());
    return inField(layered({merged(skins), merged(others)}));
}

MeshFile eyeFace(bool isGlad) {
    // `x` must stay within -1 and 1, or the power would get a negative number. The 0.10 * x lets
    // the lid hang lower on the right than on the left.
    const Lid worried{176, 4, [](float x) { return 0.05f + (0.36f + 0.10f * x) * std::pow(1 - x * x, 0.8f); }},
        wide{176, 4, [](float x) { return 0.03f + 0.05f * (1 - x * x); }},
        smiling = smilingLid(), low{188, 352, [](float x) { return 0.02f + 0.03f * (1 - x * x); }};
    const Lid &upper = isGlad ? wide : worried, &lower = isGlad ? smiling : low;
    std::vector<MeshFile> others{upper.lashes(0.046f), lower.lashes(0.022f)};
    if (!isGlad) others.push_back(placed(tear(), {-1.02f, 0.16f, -0.86f}));
    return withLids({upper, lower}, others);
}

/// Both lids reach for a line below the middle; `part` tells how far they have come.
MeshFile lidsClosing(float part) {
    constexpr float lineBelow = 0.50f;
    // With `degrees` as half the span of the lid, `up` is the sine of its angle without the sign,
    // and the first term is the height of the rim there. It cancels the rim, so that at `part` 1
    // the edge lies on the line, wherever the rim is.
    const auto toLine = [=](float x, float degrees, float above) {
        const float up = std::cos(glm::radians(degrees * x));
        return part * (1.03f * up * (0.86f + 0.14f * up) + above * up) + 0.01f;
    };
    // In the middle, when closed, the upper lid reaches 1.03 + 0.50 + 0.01 = 1.54, down to -0.51.
    // The lower one reaches 1.03 - 0.50 + 0.01 = 0.54, up to -0.49. They overlap by 0.02, and no
    // slit stays open. The 86 and 82 must change along with the angles.
    const Lid upper{176, 4, [=](float x) { return toLine(x, 86, lineBelow); }, 0.10f},
        lower{188, 352, [=](float x) { return toLine(x, 82, -lineBelow); }};
    std::vector<MeshFile> lashes{upper.lashes(0.05f)};
    for (const float along : {-0.78f, -0.5f, -0.2f, 0.2f, 0.5f, 0.78f}) {
        const vec3 root = upper.at(along, 1) + vec3(0, 0.02f, 0);
        std::vector<vec3> places;
        // Down at first, and then outwards, over the rim.
        for (int i = 0; i <= 8; ++i) {
            const float t = static_cast<float>(i) / 8;
            // Lashes near the corners spread more and rise higher, as the rim is closer to them;
            // `along` gives the side, its square the lift.
            places.push_back(root + vec3(along * (0.10f * t + 0.16f * t * t),
                                         0.05f * t + 0.34f * along * along * t * (2 - t), -0.28f * t + 0.10f * t * t));
        }
        lashes.push_back(tube(places, 0.032f, lashColor, 0.010f));
    }
    return withLids({upper, lower}, lashes);
}

/// A lower lid that comes up where the eye has to look closely.
MeshFile squintingLid() {
    const Lid lid{188, 352, [](float x) { return 0.05f + 0.34f * (1 - x * x); }};
    return withLids({lid}, {lid.lashes(0.022f)});
}

/// A blade of grass that stands up from where it sticks, the origin.
MeshFile bladeOfGrass() {
    constexpr float flat = 0.4f;
    const Line spine(
        Line::curve({-0.10f, 0.05f, -0.34f}, {-0.06f, 0.5f, 0.10f}, {0.02f, 1.0f, 0.55f}, {0.46f, 0.9f, 1.05f}));
    // Dividing the height by `flat` squeezes a round stalk into a blade, so the spine is given in
    // stretched heights: its end at 0.9 is really at 0.36. The distance is multiplied by `flat`
    // again, so as not to overstate how far the surface is.
    const Form form = [=](const vec3& p) {
        float along = 0;
        const float away = spine.distance({p.x, p.y / flat, p.z}, along),
                    wide = 0.185f * std::pow(std::sin(glm::pi<float>() * (0.10f + 0.88f * along)), 0.7f);
        Clay clay{(away - wide) * flat, hex(0x7cc653)};
        return clay.paint(hex(0xb9e578), glm::smoothstep(0.035f, 0.015f, std::abs(p.x - spine.at(along).x)));
    };
    return inField(withFaces(mould(form, {-0.5f, -0.2f, -0.6f}, {0.8f, 0.7f, 1.3f}, 0.022f, 0.2f), form,
                             {{{-0.05f, 0.25f, 0.08f}, 0.34f, Mood::Cross}}));
}

/// The third lid when it has slipped out, round like a cherry.
vec3 onCherry(float along, float part) {
    // Takes the same `along` and `part` as a Lid, from left to right and from the lower edge to
    // the upper. It narrows to a point at both ends. In the middle it spans -1.16 to -0.08, and is
    // highest, 0.50, at `part` 0.5.
    const float angle = along * glm::half_pi<float>(), around = std::cos(angle), up = 2 * part - 1;
    const vec2 at(0.58f * std::sin(angle), -0.62f + 0.54f * around * up);
    return {at.x, 0.16f + 0.34f * around * std::sqrt(std::max(0.f, 1 - up * up)), at.y};
}

/// Where the third lid was drawn in: what the stitches hold together.
MeshFile seamOfSlippedLid() {
    std::vector<vec3> places;
    for (int i = -12; i <= 12; ++i)
        places.push_back(smilingLid().at(0.45f * static_cast<float>(i) / 12, 0.22f) + vec3(0, 0.012f, 0));
    return inField(tube(places, 0.026f, hex(0xb795da)));
}

/// The third lid covers the eye ("out"), and sinks behind the lower one ("open", "closed").
MeshFile eyeWithSlippedLid() {
    // Sinking moves it straight down. At 0.47 its top comes to 0.03, while the ball there is at
    // about 0.13 and hides it.
    const auto sunk = [](float depth) {
        return Lid::places([=](float along, float part) { return onCherry(along, part) - vec3(0, depth, 0); });
    };
    // Only the triangles and the number of colours are kept from this mesh. They fit because
    // Lid::places lays out each shape in the same order.
    MeshFile lid = smilingLid().mesh();
    lid.shapes = {{"closed", sunk(0.70f), {}}, {"open", sunk(0.47f), {}}, {"out", sunk(0), {}}};
    for (std::size_t i = 0; i < lid.colors.size(); ++i) {
        // Coloured by height in the "out" shape, which must stay the third: darker at its edges,
        // lighter on top. The colours are shared by all three shapes.
        const vec3 color =
            glm::mix(hex(0xa583cc), hex(0xcdaeea), glm::smoothstep(0.16f, 0.40f, lid.shapes[2].vertices[i].y));
        lid.colors[i] = opaque(color);
    }
    for (auto& shape : lid.shapes) shape.normals = engine::smoothNormals(shape.vertices, lid.submeshes);
    return asPlace({thinned(eyeBall(), 0.0004f), lid});
}

}  // namespace

// The table is built once, at the first call. It holds functions, so no mesh is made until one of
// them is called.
const MeshMakers& eyeMeshes() {
    static const MeshMakers meshes{
        {"place_eye", {[] { return asPlace({eyeBall()}); }, 0.0002f}},
        {"iris", {[] { return iris(hex(0x4a2f24), hex(0x9a6a48), hex(0x35221b)); }, 0.0002f}},
        {"eye_worried", {[] { return eyeFace(false); }, 0.0005f}},
        {"eye_glad", {[] { return eyeFace(true); }, 0.0005f}},
        {"eye_half_closed", {[] { return lidsClosing(0.55f); }, 0.0005f}},
        {"eye_closed", {[] { return lidsClosing(1); }, 0.0005f}},
        {"eye_squint", {squintingLid, 0.0005f}},
        {"place_cherry_eye", eyeWithSlippedLid},
        {"slipped_lid_seam", seamOfSlippedLid},
        {"thing_grass", bladeOfGrass},
        {"eye_drop", [] { return inField(tear()); }},
    };
    return meshes;
}

}  // namespace tools

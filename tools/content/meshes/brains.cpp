/*
 * Builds a brain's meshes in two ways: from forms, which tell the distance and colour at a place
 * and are passed to seenBody() with a box and a fineness, and from grids whose corners are
 * computed one by one. halfBrain() is the one form behind both the swollen brain and the book's
 * covers, mirrored for the left side. For the book, pages() lays paper, prints and text along the
 * curve of pageAt(). Whatever opens or gets cut is made as one mesh whose vertices move, because
 * shaped() joins states that share triangles.
 */
#include "meshes/brains.h"

#include "engine/render/smooth_normals.h"
#include "meshes/growths.h"
#include "meshes/nets.h"
#include "meshes/places.h"
#include "meshes/thinning.h"

#include <algorithm>
#include <cmath>
#include <functional>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

const vec3 butter = hex(0xffedc4), crease = hex(0xf0bd74);

// Brains: two clouds with few creases, and a forehead for the face

/// The right one.
Clay halfBrain(const vec3& p) {
    // Built once, as this form is asked at very many places. The lines lie at y 0 and are compared
    // with places flattened to y 0, so a crease cuts straight down through the whole height.
    static const Line creases[] = {
        Line::through({{0.40f, 0, 0.60f}, {0.56f, 0, 0.44f}, {0.46f, 0, 0.24f}, {0.32f, 0, 0.10f}, {0.44f, 0, -0.06f}}),
        Line::through({{0.80f, 0, 0.56f},
                       {0.94f, 0, 0.36f},
                       {0.76f, 0, 0.18f},
                       {0.70f, 0, -0.02f},
                       {0.90f, 0, -0.14f},
                       {1.04f, 0, 0.02f}}),
        Line::through({{0.62f, 0, -0.32f}, {0.82f, 0, -0.42f}, {1.02f, 0, -0.30f}})};
    Clay clay;
    // A broad flat body comes first; nine smaller balls then melt into it with a blend of 0.14,
    // which makes the bulges of the cloud.
    clay.add(ball(p, {0.62f, -0.36f, 0.02f}, {0.80f, 0.46f, 0.80f}), butter, 0.01f);
    for (const vec2& at :
         {vec2(0.27f, 0.70f), vec2(0.68f, 0.74f), vec2(1.05f, 0.52f), vec2(1.22f, 0.14f), vec2(1.17f, -0.27f),
          vec2(0.90f, -0.60f), vec2(0.52f, -0.72f), vec2(0.24f, 0.28f), vec2(0.24f, -0.12f)})
        clay.add(ball(p, {at.x, -0.30f, at.y}, {0.30f, 0.32f, 0.30f}), butter, 0.14f);
    // Takes away all that has x below 0. Deep inside, where the distance is -0.3, the result at x
    // = 0 is exactly 0, so the half gets a skin of its own along the cut, and its upper edge is
    // rounded by the blend.
    clay.carve(p.x, butter, 0.14f);
    float away = 1e3f, along = 0;
    for (const Line& line : creases) away = std::min(away, line.distance({p.x, 0, p.z}, along));
    // Adding to the distance sinks the skin: by 0.07 in the middle of a crease and, as 0.0036 is
    // 0.06 squared, by about 0.026 at 0.06 from it.
    clay.distance += 0.07f * std::exp(-away * away / 0.0036f);
    // The limits are swapped to fade outwards: 0.8 of the crease colour up to 0.034 away, 0.4 at
    // 0.046, none from 0.058.
    return clay.paint(crease, 0.8f * glm::smoothstep(0.058f, 0.034f, away));
}

// Shared by seenForehead() and brainFace(), so a change of its place or size reaches both.
Clay forehead(const vec3& p) { return Clay{ball(p, {0, -0.26f, -0.50f}, {0.57f, 0.46f, 0.43f}), butter}; }
MeshFile seenForehead() { return seenBody(forehead, {-0.7f, -0.8f, -1.0f}, {0.7f, 0.3f, 0.1f}, 0.03f); }

// Moves the vertices of the first shape only and derives their normals anew from the triangles.
// Number and order of the vertices stay, so the result can stand beside the mesh it came from in
// shaped().
MeshFile moved(MeshFile mesh, const Move& move) {
    auto& [name, vertices, normals] = mesh.shapes[0];
    std::ranges::transform(vertices, vertices.begin(), move);
    normals = engine::smoothNormals(vertices, mesh.submeshes);
    return mesh;
}

// A brain that opens like a book, with what a dog thinks of

constexpr vec2 halfPage(1.10f, 0.58f);
constexpr float middleOfPage = 0.30f, thickOfPages = 0.22f;

float pageAt(float x) {
    const float u = std::abs(x) / halfPage.x;
    return -0.34f + 0.30f * (1 - std::exp(-10 * u)) * (1 - 0.42f * u);
}

/// Lies on the pages as it was made on the ground.
MeshFile printed(MeshFile mesh) {
    // Needs x to be final, so a mesh must be placed before it is printed. Normals stay those of
    // the flat mesh.
    for (vec3& at : mesh.shapes[0].vertices) at.y += pageAt(at.x);
    return mesh;
}

/// All that lies within its edge, as seen from its middle.
MeshFile stamp(const std::function<float(const vec2&)>& toEdge, const vec3& color) {
    // Finds the edge separately for each angle, so the middle must lie inside the outline, and the
    // outline may cross each ray from there just once.
    return ringNet(4, 64, [&](int ring, float angle) {
        const vec2 way(std::cos(angle), std::sin(angle));
        float reach = 0;
        // Inside, toEdge is negative and reach grows; beyond the edge it shrinks again. For a
        // circle of 0.045 it goes 0.036, 0.0432 and so on, each step leaving a fifth of the gap.
        for (int step = 0; step < 60; ++step) reach -= 0.8f * toEdge(way * reach);
        // Ring 3 falls on the edge itself. Ring 0 keeps 0.02 / 3.02 of the reach instead of 0, so
        // its points don't all coincide.
        const vec2 at = way * reach * (static_cast<float>(ring) + 0.02f) / 3.02f;
        return NetPoint{{at.x, 0.012f, at.y}, color};
    });
}

MeshFile lineOfText(const vec2& from, float length) {
    std::vector<vec3> places;
    // A length of 0.62 gives 16 steps, 0.36 gives 9. Below 1/26 there would be none, and the
    // division in the loop needs at least one.
    const int steps = static_cast<int>(length * 26);
    for (int i = 0; i <= steps; ++i) {
        const float along = length * static_cast<float>(i) / static_cast<float>(steps);
        places.push_back({from.x + along, 0.01f, from.y + 0.022f * std::sin(along * 38)});
    }
    return printed(tube(places, 0.021f, hex(0xf0a3ab)));
}

MeshFile pages() {
    constexpr int columns = 40, rows = 8, edges = 12;
    const auto xAt = [](int column) {
        // t runs from -1 to 1, and t * |t| keeps its sign. Columns are 0.003 apart beside the
        // fold, where pageAt() is steepest, and 0.107 at the outer edge.
        const float t = 2 * static_cast<float>(column) / columns - 1;
        return halfPage.x * t * std::abs(t);  // finer towards the fold
    };
    const MeshFile paper = gridNet(columns, rows, [&](int column, int row) {
        const float x = xAt(column), z = middleOfPage + halfPage.y * (2 * static_cast<float>(row) / rows - 1);
        return NetPoint{{x, pageAt(x), z},
                        glm::mix(hex(0xf3d6bf), hex(0xfff6e4), glm::smoothstep(0.f, 0.16f, std::abs(x)))};
    });
    const MeshFile cutEdge = gridNet(columns, edges, [&](int column, int row) {
        // Row 0 is the bottom of the block, 0.22 lower and 0.07 further out; the last row has down
        // = 0 and so meets the border of the paper without a gap. Rows take turns in colour to
        // look like a stack of sheets.
        const float x = xAt(column), down = 1 - static_cast<float>(row) / edges;
        return NetPoint{{x, pageAt(x) - thickOfPages * down, middleOfPage - halfPage.y - 0.07f * down},
                        hex(row % 2 == 0 ? 0xfff0dc : 0xe3b49a)};
    });
    const vec3 blue = hex(0x6fa8f0);
    // One slanted limb, mirrored by |x|: thin at the tip below, thick at the lobe above. The
    // middle is inside it, as stamp() needs.
    const auto toHeart = [](const vec2& p) {
        return limb({std::abs(p.x), 0, p.y}, {0, 0, -0.14f}, {0.085f, 0, 0.06f}, 0.02f, 0.10f);
    };
    // Whatever the patient is, it has left a print.
    std::vector<MeshFile> print{placed(
        stamp([](const vec2& p) { return (glm::length(p / vec2(0.13f, 0.10f)) - 1) * 0.10f; }, blue), {0, 0, -0.06f})};
    for (const vec2& toe : {vec2(-0.15f, 0.05f), vec2(-0.055f, 0.12f), vec2(0.055f, 0.12f), vec2(0.15f, 0.05f)})
        print.push_back(placed(stamp([](const vec2& p) { return glm::length(p) - 0.045f; }, blue), {toe.x, 0, toe.y}));
    // The heart and the paw print are placed first and printed afterwards, as their height depends
    // on where they lie; lineOfText() has already printed itself.
    return merged({paper, cutEdge, printed(placed(stamp(toHeart, hex(0xff7d80)), {-0.58f, 0, 0.58f})),
                   printed(placed(merged(print), {0.60f, 0, 0.06f}, {0, -8, 0})), lineOfText({-0.88f, 0.20f}, 0.62f),
                   lineOfText({-0.88f, 0.03f}, 0.62f), lineOfText({-0.88f, -0.12f}, 0.36f),
                   lineOfText({0.28f, 0.70f}, 0.62f), lineOfText({0.28f, 0.53f}, 0.62f),
                   lineOfText({0.28f, 0.36f}, 0.36f)});
}

}  // namespace

MeshFile brainFace(Mood mood) { return rosyFace(forehead, {0, -0.56f}, 0.52f, mood); }

Clay curledBrain(const vec3& p, float toBrain) {
    static const Line curls[] = {Line::through({{-0.80f, 0, 0.10f},
                                                {-0.66f, 0, 0.28f},
                                                {-0.46f, 0, 0.20f},
                                                {-0.56f, 0, 0.00f},
                                                {-0.42f, 0, -0.18f},
                                                {-0.22f, 0, -0.10f}}),
                                 Line::through({{-0.24f, 0, 0.36f}, {-0.22f, 0, 0.20f}, {-0.34f, 0, 0.08f}})};
    // Folds x over at 0.28, so the curls on the left return as a mirror image on the right: x =
    // 1.02 becomes 0.28 - 0.74 = -0.46. The flattened y makes them independent of depth.
    constexpr float middle = 0.28f;
    float away = 1e3f, along = 0;
    for (const Line& curl : curls)
        away = std::min(away, curl.distance({middle - std::abs(p.x - middle), 0, p.z}, along));
    return Clay{toBrain + 0.03f * std::exp(-away * away / 0.0036f), butter}.paint(
        crease, 0.8f * glm::smoothstep(0.058f, 0.034f, away));
}

MeshFile brainPouch() { return asPlace({Pouch{{2.00f, 1.14f}}.mesh()}); }

MeshFile swollenBrain() {
    return asPlace({seenBody([](const vec3& p) { return halfBrain({std::abs(p.x), p.y, p.z}); }, {-1.7f, -1.0f, -1.2f},
                             {1.7f, 0.3f, 1.2f}, 0.03f),
                    seenForehead()});
}

MeshFile brainLikeABook() {
    const auto half = [](float side) {
        // Each box reaches 0.1 past the middle, so that the cut at x = 0 lies within it and is
        // moulded too. Thinning happens here, before the covers are moved: thinned apart, the open
        // and the closed shape could end up with different triangles.
        const vec3 low(side > 0 ? -0.1f : -1.7f, -1.0f, -1.2f), high(side > 0 ? 1.7f : 0.1f, 0.3f, 1.2f);
        return thinned(seenBody([=](const vec3& p) { return halfBrain({side * p.x, p.y, p.z}); }, low, high, 0.03f),
                       0.0044f);
    };
    const MeshFile shut = merged({half(-1), half(1)});
    const MeshFile cover = moved(shut, [](const vec3& p) {
        // Hardly longer than its pages.
        const float x = std::copysign(0.62f + 0.80f * std::abs(p.x), p.x), z = middleOfPage + 0.74f * p.z,
                    below = pageAt(std::min(std::abs(x), halfPage.x)) - thickOfPages - 0.03f;
        // Over the page both parts are negative, beside is 0, and the cover is pressed under the
        // stack of paper. From 0.20 outside the page it keeps its own height, which leaves a soft
        // rim around the pages.
        const vec2 beyond = glm::abs(vec2(x, z - middleOfPage)) - halfPage;
        const float beside = glm::smoothstep(0.f, 0.20f, std::max(beyond.x, beyond.y));
        return vec3(x, glm::mix(std::min(p.y, below), p.y, beside), z);
    });
    // Closed, the pages shrink to a strip 0.022 wide that stands on the fold, from y -0.75 there
    // to -0.53 at their edges. The old height is dropped, so paper, cut edge and prints fall onto
    // the same slopes.
    const MeshFile inside = pages(), folded = moved(inside, [](const vec3& p) {
                                         return vec3(0.01f * p.x, -0.75f + 0.2f * std::abs(p.x), 0.8f * p.z);
                                     });
    return asPlace({Pouch{{2.06f, 1.20f}}.mesh(),
                    placed(thinned(seenForehead(), 0.0044f), {0, 0, -0.28f}, vec3(0), vec3(0.92f)),
                    shaped({{"open", cover}, {"closed", shut}}), shaped({{"open", inside}, {"closed", folded}})});
}

MeshFile tapeOnBook() {
    // Both states run through the same grids in the same order and differ only in the places of
    // their points, as shaped() requires.
    const auto strips = [](bool isCut) {
        constexpr int columns = 12, rows = 4;
        constexpr float halfLength = 0.36f, halfWidth = 0.09f;
        std::vector<MeshFile> halves;
        for (const float z : {0.66f, 0.36f, 0.06f})
            for (const float side : {-1.f, 1.f})
                halves.push_back(gridNet(columns, rows, [=](int column, int row) {
                    // Every strip is two pieces that meet at x = 0. Whole, curl is 0 and they
                    // touch there; cut, the ends at x = 0 move 0.10 apart to their own side and
                    // rise from 0.15 to 0.31, while all from 0.24 outwards stays stuck.
                    const float along = static_cast<float>(column) / columns,
                                x = halfLength * (side > 0 ? along : along - 1),
                                aside = 2 * static_cast<float>(row) / rows - 1,
                                curl = isCut ? glm::smoothstep(0.24f, 0.f, std::abs(x)) : 0;
                    return NetPoint{
                        {x + 0.10f * side * curl, 0.15f + 0.16f * curl * curl, z + halfWidth * aside + 0.05f * x},
                        hex(std::abs(aside) > 0.9f ? 0xfff0b8 : 0xffd06a)};
                }));
        return merged(halves);
    };
    return asPlace({shaped({{"whole", strips(false)}, {"cut", strips(true)}})});
}

MeshFile bookmark() {
    const Rascal rascal{.size = 0.52f, .mood = Mood::Worried, .color = hex(0x6a5fd0)};
    constexpr int steps = 26, across = 8;
    const MeshFile ribbon = gridNet(across, steps, [](int column, int row) {
        // part is 1 at row 0, the far end, and 0 where the ribbon starts. The fork pulls the
        // middle of the far end back by 0.14, to z = -1.06, while its corners stay at -1.20: a
        // notch like a swallow's tail.
        const float aside = 2 * static_cast<float>(column) / across - 1, part = 1 - static_cast<float>(row) / steps,
                    fork = 0.14f * (1 - std::abs(aside)) * glm::smoothstep(0.8f, 1.f, part),
                    edge = glm::smoothstep(0.6f, 0.8f, std::abs(aside));
        return NetPoint{{0.12f * aside + 0.03f * std::sin(part * 8), -0.22f - 0.02f * (1 - aside * aside),
                         -0.12f - 1.08f * part + fork},
                        glm::mix(hex(0x7f70e2), hex(0xa99cf7), edge)};
    });
    // Its origin is in a knob, so that marks leave its face free.
    return inField(placed(merged({rascal.mesh(), ribbon}), {0, -0.24f, -0.37f}));
}

}  // namespace tools

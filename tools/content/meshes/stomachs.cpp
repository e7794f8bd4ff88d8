/*
 * Builds the meshes of a stomach in several states: open, below a zip, as a pool to bathe in, and
 * twisted like a wrapped sweet, together with patches, faces and other things for a belly. The
 * plain stomach and the pool's skin are distance functions, and faces and patches are laid on
 * those same functions so that they fit. The pool, its skin and its cover share the ovals of
 * aroundPool. The twisted one is a single mesh with six shapes, made by moving the same vertices
 * in different ways. Only stomachMeshes can be reached from outside.
 */
#include "engine/render/smooth_normals.h"
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"
#include "meshes/places.h"
#include "meshes/thinning.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

/// A fat bag with a tail.
Clay stomach(const vec3& p) {
    // Three overlapping balls, from the fat left end to the slim right one. The 0.25 blends each
    // into what is already there, so no crease shows between them.
    Clay clay;
    clay.add(ball(p, {-0.78f, -0.48f, 0.06f}, {0.84f, 0.56f, 0.80f}), organ, 0.01f);
    clay.add(ball(p, {0.15f, -0.48f, -0.14f}, {0.95f, 0.52f, 0.72f}), organ, 0.25f);
    return clay.add(ball(p, {0.95f, -0.48f, -0.02f}, {0.58f, 0.42f, 0.52f}), organ, 0.25f);
}

/// They end in the satin. The right one begins beside the bag's tail, or further out, where a hole would show it.
MeshFile pipes(float out = 0) {
    // Moving out shifts only the start of the right pipe: with 0.32 it begins at x = 1.47 and z =
    // 0.272, with radius 0.268. Its far end stays in place.
    return merged(
        {organPipe({-0.50f, -0.40f, 0.50f}, {-0.30f, -0.54f, 1.20f}, 0.27f, 0.19f),
         organPipe({1.15f + out, -0.48f, 0.08f + 0.6f * out}, {2.02f, -0.60f, 0.66f}, 0.30f - 0.1f * out, 0.19f)});
}

/// With a hole, through which one sees what was swallowed.
MeshFile openStomach() {
    const Seam hole{.from = {-0.22f, -0.08f}, .to = {0.52f, -0.10f}, .width = 0.46f, .depth = 0.46f, .isHole = true};
    return asPlace({Pouch{{2.15f, 1.10f}}.mesh(), thinned(merged({hole.mesh(stomach), pipes()}), 0.0022f)});
}

/// As it lies below a zip, without a pouch.
constexpr float sizeBelowZip = 1.08f, depthBelowZip = -0.05f;

MeshFile stomachBelowZip() {
    // This hole reaches x = 0.80, where the one in openStomach stops at 0.52, so the right pipe
    // has to start further out.
    const Seam hole{.from = {-0.10f, -0.08f}, .to = {0.80f, -0.10f}, .width = 0.50f, .depth = 0.46f, .isHole = true};
    return inField(
        placed(merged({hole.mesh(stomach), pipes(0.32f)}), {0, depthBelowZip, 0}, vec3(0), vec3(sizeBelowZip)));
}

MeshFile patchBelowZip() {
    // The depth is halved because this mesh isn't passed through inField, while stomachBelowZip
    // applies the full depth inside it. The scale is the same for both, so the patch stays on its
    // hole.
    return placed(patch(stomach, {0.36f, -0.09f}, {1.02f, 0.62f}), {0, depthBelowZip / 2, 0}, vec3(0),
                  vec3(sizeBelowZip));
}

// One to bathe in: its hole is large, and its face is below.

struct Oval {
    vec2 middle, half;
};
/// Around the pool, from its edge at 0 to the stomach's foot at 1.
Oval aroundPool(float out) {
    // The ovals grow on all sides as out rises, although their middle moves, so each lies inside
    // the next. The search in besidePool relies on that.
    return {glm::mix(vec2(0.02f, 0.15f), vec2(0.04f, 0), out), glm::mix(vec2(1.42f, 0.68f), vec2(1.95f, 1.10f), out)};
}
// Falls from 0.08 at the pool's edge to -0.84 at the foot, slowly at first and then steeply. The
// max keeps the root from a negative number when out passes 1.
float heightAroundPool(float out) { return 0.92f * std::sqrt(std::max(0.f, 1 - std::pow(out, 2.4f))) - 0.84f; }

/// Its skin, for who looks from above.
Clay besidePool(const vec3& p) {
    // Halves the range 16 times to find the oval that runs through the point. Outside the tried
    // oval the answer is larger, so low moves up, otherwise high moves down. For the pool's face,
    // at x = 0 and z = -0.80, it settles near 0.47, where the skin is at a height of about 0.
    float low = 0, high = 1;
    for (int i = 0; i < 16; ++i) {
        const float middle = (low + high) / 2;
        const Oval oval = aroundPool(middle);
        (glm::length((vec2(p.x, p.z) - oval.middle) / oval.half) > 1 ? low : high) = middle;
    }
    Clay clay;
    // A point over the pool leaves low at 0, so the skin closes the pool like a flat lid at 0.08.
    // The height difference is shrunk by 0.7, since on a slope it is larger than the true
    // distance.
    return clay.add((p.y - heightAroundPool(low)) * 0.7f, organ, 0.01f);
}

MeshFile bath() {
    constexpr int inside = 14, onRoll = 8, outside = 16, steps = 120;
    // One net runs from the middle of the water outwards: rings 0 to 13 are the basin, 14 to 21
    // the rolled rim, 22 to 37 the outer skin down to the foot.
    return ringNet(inside + onRoll + outside, steps, [](int ring, float angle) {
        const vec2 way(std::cos(angle), std::sin(angle));
        const auto at = [&](const Oval& oval, float part, float y, const vec3& color) {
            const vec2 place = oval.middle + oval.half * way * part;
            return NetPoint{{place.x, y, place.y}, color};
        };
        const Oval edge = aroundPool(0);
        if (ring < inside) {
            // The sine crowds the rings near the edge, where the wall is steepest. The floor lies
            // at 0.06 - 0.68 = -0.62 in the middle, and the wall ends at 0.06.
            const float r = std::sin(glm::half_pi<float>() * static_cast<float>(ring) / (inside - 1));
            return at(edge, r, 0.06f - 0.68f * std::pow(1 - r * r, 0.4f),
                      glm::mix(hex(0x86cdee), hex(0xcdeffa), glm::smoothstep(0.45f, 0.98f, r)));
        }
        if (ring < inside + onRoll) {
            // The rim swells to about 0.135 and comes down to about 0.088 at 1.072 times the edge.
            const float t = static_cast<float>(ring - inside) / (onRoll - 1);
            return at(edge, 1.002f + 0.07f * t, 0.06f + 0.075f * std::sin(glm::pi<float>() * (0.08f + 0.8f * t)),
                      hex(0xffecd8));
        }
        // Starts at 0.12 instead of 0, because the rim already covers the first part; the skin is
        // at about 0.077 there, close to the rim's end. The power below 1 makes the steps shorter
        // towards the foot, where the skin falls fastest.
        const float out = 0.12f + 0.88f * std::pow(static_cast<float>(ring - inside - onRoll) / (outside - 1), 0.8f);
        return at(aroundPool(out), 1, heightAroundPool(out), organ);
    });
}

MeshFile stomachPool() {
    return asPlace({Pouch{{2.30f, 1.13f}}.mesh(), bath(),
                    organPipe({1.84f, -0.50f, 0.18f}, {2.18f, -0.58f, 0.36f}, 0.26f, 0.19f)});
}

/// A striped cloth that closes the pool. It unrolls from its left end, which is the origin.
MeshFile poolCover() {
    constexpr int stripes = 11, columns = 4, rows = 20;
    const Oval edge = aroundPool(0);
    // The cover is 1.10 times the edge, so it reaches past the rim, which ends at 1.072.
    const vec2 half = 1.10f * edge.half;
    const auto at = [&](float x, float z) {
        const float away = std::min(glm::length(vec2(x, z)), 1.f);
        // Adding 1 to x puts the left end at 0, and the pool's middle is kept only in z. To lie
        // over the pool, the cover has to start at x = 0.02 - 1.562 = -1.542 in the pool's own
        // units. Its lowest height, 0.15, clears the rim.
        return vec3(half.x * (1 + x), 0.15f + 0.10f * (1 - away * away), edge.middle.y + half.y * z);
    };
    std::vector<MeshFile> parts;
    // Each stripe is a net of its own, so that neighbours don't share vertices and the colours
    // meet sharply.
    for (int i = 0; i < stripes; ++i)
        parts.push_back(gridNet(columns, rows, [&](int column, int row) {
            // Runs from -1 to 1 over all stripes. The rows are then squeezed to the oval's width
            // at that x, down to a single point at both ends; the max guards the root against
            // rounding there.
            const float x = 2 * (static_cast<float>(i) + static_cast<float>(column) / columns) / stripes - 1;
            return NetPoint{at(x, (2 * static_cast<float>(row) / rows - 1) * std::sqrt(std::max(0.f, 1 - x * x))),
                            i % 2 ? vec3(1) : hex(0x6f9af2)};
        }));
    std::vector<vec3> hem;
    for (int i = 0; i <= 72; ++i) {
        const float angle = glm::two_pi<float>() * static_cast<float>(i) / 72;
        hem.push_back(at(std::cos(angle), std::sin(angle)));
    }
    parts.push_back(tube(hem, 0.05f, hex(0xffc84f)));
    return inField(merged(parts));
}

/// It hangs over the pool's far edge.
MeshFile ladder() {
    std::vector<MeshFile> parts;
    const auto rail = [](float x) {
        // The curve starts at y = -0.55, just above the pool's floor, which is at about -0.58
        // there, climbs over the rim and ends outside.
        return Line::curve({x, -0.55f, 0.40f}, {x, 0.50f, 0.64f}, {x, 0.62f, 0.98f}, {x, -0.02f, 1.10f}, 20);
    };
    for (const float x : {-0.15f, 0.15f}) parts.push_back(tube(rail(x), 0.034f, hex(0x6f9af2)));
    // Both rails are cut at the same index, so each rung is level. The low indexes keep the rungs
    // near the end that stands in the pool.
    for (const std::size_t step : {2, 4, 6})
        parts.push_back(tube({rail(-0.15f)[step], rail(0.15f)[step]}, 0.028f, vec3(1)));
    return inField(merged(parts));
}

MeshFile stomachFace(float size, Mood mood) {
    // Dividing the point by size and multiplying the distance by it scales the body while
    // distances stay true. The place and width of the face have to grow by the same factor.
    return rosyFace([=](const vec3& p) { return Clay{stomach(p / size).distance * size, organ}; },
                    vec2(-1.13f, -0.06f) * size, 0.41f * size, mood);
}

// Twisted like a sweet's wrapper, whose stripes run around it. A pull makes one part straight.

enum Part { Left, Middle, Right };
// The borders are 0.12 - 0.74 and 0.12 + 0.74, where the middle's twist in wrung has died out.
// Change the one and the other has to follow.
Part partAt(float x) { return x < -0.62f ? Left : x > 0.86f ? Right : Middle; }

// Moves a point of the straight bag to its twisted place. At both borders each part's movement
// fades to nothing, so the skin doesn't tear there, even when one part is left straight and its
// neighbour is twisted.
vec3 wrung(const vec3& p) {
    const Part part = partAt(p.x);
    if (part == Middle) {
        // share is 1 at x = 0.12 and 0 at the borders. There the waist is narrowed to 0.56 of its
        // width around z = -0.08 and sheared along x. Slanting creases sink by 0.16 where crease
        // is 1, and the skin between them rises by 0.10.
        const float wave = std::cos(glm::half_pi<float>() * std::min(std::abs(p.x - 0.12f) / 0.74f, 1.f)),
                    share = wave * wave, across = p.z + 0.08f,
                    crease = 1 - std::abs(std::sin(7 * (p.x - 0.12f) + 5 * across + 0.8f));
        return {p.x + 0.55f * share * across, p.y + share * (0.10f - 0.26f * crease * crease),
                (1 - 0.44f * share) * across - 0.08f};
    }
    const bool isLeft = part == Left;
    // Each end turns by up to 0.34 radians around its own x. The right one is also pushed inwards,
    // by an amount that grows from 0 at the border to about 0.24 at x = 1.45 and then stays, so
    // whatever lies further out moves along without being squeezed.
    const float share = isLeft ? glm::smoothstep(-0.62f, -1.25f, p.x) : glm::smoothstep(0.86f, 1.35f, p.x),
                turn = -0.34f * share, cosine = std::cos(turn), sine = std::sin(turn), x = isLeft ? -1.05f : 1.15f,
                beyond = isLeft ? 0 : std::min(p.x, 1.45f) - 0.86f,
                pushedIn = 0.62f * beyond * beyond / (beyond + 0.3f);
    const vec2 moved = (isLeft ? vec2(0.05f, 0.10f) : vec2(-0.04f, -0.06f)) * share, from(p.x - pushedIn - x, p.z);
    return {x + cosine * from.x - sine * from.y + moved.x, p.y + 0.06f * share,
            sine * from.x + cosine * from.y + moved.y};
}

/// The fringed end of the wrapper, in pleats.
MeshFile wrapperEnd(const vec3& from, const vec3& to, float fromRadius, float toRadius) {
    constexpr int pleats = 7, steps = 10 * pleats, inside = 4, along = 10;
    // The direction must not be straight up or down, or the cross product is zero and can't be
    // normalized.
    const vec3 out = glm::normalize(to - from), aside = glm::normalize(glm::cross(out, {0, 1, 0})),
               up = glm::cross(aside, out);
    return ringNet(inside + along, steps, [&](int ring, float angle) {
        // Rings 0 to 3 line the hollow, ring 4 is the open mouth at to, and the others run back on
        // the outside to from. So hollow and back are never above 0 together. The pleats change
        // the radius by 16% at the mouth, and by under 5% where the end meets the bag.
        const float pleat = std::cos(pleats * angle),
                    back = std::max(0.f, static_cast<float>(ring - inside) / (along - 1)),
                    hollow = std::max(0.f, 1 - static_cast<float>(ring) / inside),
                    radius = glm::mix(toRadius, fromRadius, std::sqrt(back)) * (1 - hollow) *
                             (1 + 0.16f * pleat * (1 - 0.7f * back)),
                    fringe = 0.05f * pleat * (1 - back) * (1 - hollow);
        const vec3 color = glm::mix(hex(0xfff4e0), hex(0xffa55c), glm::smoothstep(-0.35f, 0.35f, pleat));
        return NetPoint{glm::mix(to, from, std::max(back, 0.45f * hollow)) + fringe * out +
                            radius * (std::cos(angle) * aside + 0.7f * std::sin(angle) * up),
                        color * (1 - 0.25f * hollow)};
    });
}

MeshFile twistedStomach() {
    const Seam seam{.from = {-0.30f, -0.12f}, .to = {0.56f, -0.12f}, .width = 0.15f, .depth = 0.20f, .torn = 0.053f};
    MeshFile organ = seam.mesh(stomach);
    // Both shapes are copied before the mesh is merged and its shapes cleared, because the six new
    // ones are made from them.
    const std::vector<vec3> shut = organ.shapes[0].vertices, open = organ.shapes[1].vertices;
    // It worries until the seam is closed, and then hides.
    const MeshFile worried = placed(stomachFace(1, Mood::Worried), vec3(0), vec3(0), vec3(2)),
                   ends = merged({wrapperEnd({-1.50f, -0.44f, 0.06f}, {-1.92f, -0.40f, 0.06f}, 0.16f, 0.38f),
                                  wrapperEnd({1.42f, -0.46f, -0.02f}, {1.90f, -0.40f, -0.02f}, 0.16f, 0.40f)});
    // The vertices go in as bag, ends, face, which has to be the order of the merge below. Ends
    // and face have no gaping place, so they pass the same point twice.
    const auto add = [&](const std::string& name, const auto& place, float sunk = 0) {
        std::vector<vec3> vertices;
        for (std::size_t i = 0; i < shut.size(); ++i) vertices.push_back(place(shut[i], open[i]));
        for (const vec3& at : ends.shapes[0].vertices) vertices.push_back(place(at, at));
        for (const vec3& at : worried.shapes[0].vertices) vertices.push_back(place(at, at) - vec3(0, sunk, 0));
        organ.shapes.push_back({name, std::move(vertices), {}});
    };
    organ = merged({organ, ends, worried});
    organ.shapes.clear();
    // The part is chosen by the closed place, so a vertex doesn't change its part when the seam
    // opens. The seam runs from -0.30 to 0.56 and so lies wholly in the middle.
    const auto straight = [](const vec3& closed, const vec3& gaping) {
        return partAt(closed.x) == Middle ? gaping : closed;
    };
    const auto twisted = [](const vec3& closed, const vec3&) { return wrung(closed); };
    // Only here is the face sunk, by 0.3, which puts it under the skin.
    add("closed", [](const vec3& closed, const vec3&) { return closed; }, 0.3f);
    add("open", straight);
    add("twisted", twisted);
    // One part is straight and the other two stay twisted. Pulling the middle also opens the seam,
    // as straight gives it the gaping places.
    for (const auto& [name, part] : {std::pair("left", Left), std::pair("middle", Middle), std::pair("right", Right)})
        add(name, [&, pulled = part](const vec3& closed, const vec3& gaping) {
            return partAt(closed.x) == pulled ? straight(closed, gaping) : twisted(closed, gaping);
        });
    // Normals come last, for each shape on its own, since every shape bends the surface
    // differently.
    for (MeshFile::Shape& shape : organ.shapes) shape.normals = engine::smoothNormals(shape.vertices, organ.submeshes);
    const MeshFile pouch = Pouch{.half = {2.15f, 1.10f}, .closes = true}.mesh();
    // The pouch has to come first, because the uvs that are cleared below are counted from the
    // start by its number of vertices.
    MeshFile place = asPlace({pouch, organ});
    // The organ's stripes don't go on beside it.
    std::fill_n(place.uvs.begin(), pouch.shapes[0].vertices.size(), vec2(0));
    return place;
}

/// What a belly shows that is being sewn up.
MeshFile gladOrgan() {
    const Form form = [](const vec3& p) { return Clay{ball(p, {0, -0.30f, 0}, {1.00f, 0.40f, 0.52f}), organ}; };
    // Only the body goes through inField; the face from rosyFace is merged as it is.
    return merged({inField(seenBody(form, {-1.1f, -0.8f, -0.6f}, {1.1f, 0.2f, 0.6f}, 0.04f)),
                   rosyFace(form, {0.18f, 0}, 0.36f, Mood::Happy)});
}

/// Hoops, cord and sticks make a belly that is blown up a drum.
MeshFile drum() {
    const vec3 coral = hex(0xff7d80);
    const auto beside = [](float angle, float wide, float high) {
        const vec2 at = vec2(1.66f, 0.90f) * wide * vec2(std::cos(angle), std::sin(angle));
        return vec3(at.x, restAt(at) + high, at.y);
    };
    // The last place repeats the first, so that a tube through them closes.
    const auto around = [&](int corners, const auto& at) {
        std::vector<vec3> places;
        for (int i = 0; i <= corners; ++i)
            places.push_back(at(glm::two_pi<float>() * static_cast<float>(i) / static_cast<float>(corners), i));
        return places;
    };
    constexpr float low = 0.05f, high = 0.29f;
    // The cord zigzags between the hoops, up at odd corners and down at even ones. The number of
    // corners has to be even, or its two ends would not meet.
    const std::vector<vec3> cord = around(
        34, [&](float angle, int i) { return i % 2 ? beside(angle, 1.05f, high) : beside(angle, 1.07f, low + 0.03f); });
    std::vector<MeshFile> parts{
        gridNet(80, 3,
                [&](int column, int row) {
                    return NetPoint{beside(glm::two_pi<float>() * static_cast<float>(column) / 80, 1.03f,
                                           glm::mix(-0.02f, high, static_cast<float>(row) / 3)),
                                    hex(0xffb3ab)};
                }),
        tube(around(72, [&](float angle, int) { return beside(angle, 1.f, high); }), 0.085f, coral),
        tube(around(72, [&](float angle, int) { return beside(angle, 1.04f, low); }), 0.070f, coral),
        tube(cord, 0.026f, vec3(1))};
    // A short bead hangs at each upper corner, 17 in all.
    for (std::size_t i = 1; i < cord.size(); i += 2)
        parts.push_back(tube({cord[i] - vec3(0, 0.06f, 0), cord[i] - vec3(0, 0.11f, 0)}, 0.045f, hex(0xffc84f)));
    for (const auto& [head, end] : {std::pair(vec3(0.46f, 0.50f, 0.58f), vec3(1.82f, 0.44f, 1.08f)),
                                    std::pair(vec3(0.94f, 0.48f, 0.40f), vec3(1.50f, 0.52f, 1.42f))}) {
        parts.push_back(tube({head, end}, 0.045f, hex(0xe6b07a)));
        parts.push_back(mould([at = head](const vec3& p) { return Clay{ball(p, at, vec3(0.135f)), hex(0x5b8def)}; },
                              head - 0.2f, head + 0.2f, 0.03f, 0));
        // A very short, thicker tube makes a knob at the stick's end.
        parts.push_back(tube({end, end + vec3(0, 0.01f, 0)}, 0.062f, hex(0xe6b07a)));
    }
    return inField(merged(parts));
}

/// A burp is a happy little cloud.
MeshFile burp() {
    const vec3 mint = hex(0xb9fbd9);
    const Form form = [=](const vec3& p) {
        Clay clay;
        // Eight puffs around this core make the cloud; the first three numbers of each are its
        // place, and the fourth is its radius. They have to stay inside the box given to mould:
        // the one at x = 0.48 reaches 0.70 of 0.8.
        clay.add(ball(p, vec3(0), {0.50f, 0.34f, 0.36f}), mint, 0.01f);
        for (const vec4& puff :
             {vec4(-0.46f, 0, -0.06f, 0.22f), vec4(-0.34f, 0.02f, 0.22f, 0.25f), vec4(0, 0.02f, 0.32f, 0.28f),
              vec4(0.34f, 0.02f, 0.22f, 0.25f), vec4(0.48f, 0, -0.04f, 0.22f), vec4(0.28f, 0, -0.26f, 0.22f),
              vec4(0, 0, -0.32f, 0.22f), vec4(-0.28f, 0, -0.24f, 0.20f)})
            clay.add(ball(p, vec3(puff), vec3(puff.w)), mint, 0.05f);
        return clay;
    };
    std::vector<MeshFile> parts{mould(form, {-0.8f, -0.5f, -0.7f}, {0.8f, 0.5f, 0.7f}, 0.034f, 0.2f),
                                face(form, {0, 0.36f, 0}, 0.62f, Mood::Relieved)};
    for (const float side : {-1.f, 1.f})
        parts.push_back(disc(form, {0.31f * side, 0.34f, -0.06f}, {0.09f, 0.055f}, hex(0xffa3a1), 0.012f));
    return inField(merged(parts));
}

}  // namespace

const MeshMakers& stomachMeshes() {
    // Faces that replace each other, such as the worried and the glad one, are made at the same
    // place and size. Those below the zip get their scale from stomachFace and the halved depth
    // here, as the patch does.
    static const MeshMakers meshes{
        {"place_stomach", {openStomach, 0.0002f}},
        {"stomach_patch", {[] { return patch(stomach, {0.24f, -0.09f}, {1.02f, 0.62f}); }, 0.0005f}},
        {"place_pool", {stomachPool, 0.0002f}},
        {"pool_ladder", ladder},
        {"pool_cover", {poolCover, 0.0005f}},
        {"pool_worried", [] { return rosyFace(besidePool, {0, -0.80f}, 0.44f, Mood::Worried); }},
        {"pool_glad", [] { return rosyFace(besidePool, {0, -0.80f}, 0.44f, Mood::Happy); }},
        {"place_bag", twistedStomach},
        {"glad_organ", gladOrgan},
        {"belly_drum", {drum, 0.0005f}},
        {"burp", burp},
        {"stomach_worried", [] { return stomachFace(1, Mood::Worried); }},
        {"stomach_glad", [] { return stomachFace(1, Mood::Happy); }},
        {"stomach_burping", [] { return stomachFace(1, Mood::Blowing); }},
        {"zip_stomach", stomachBelowZip},
        {"zip_stomach_patch", {patchBelowZip, 0.0005f}},
        {"zip_stomach_worried",
         [] { return placed(stomachFace(sizeBelowZip, Mood::Worried), {0, depthBelowZip / 2, 0}); }},
        {"zip_stomach_glad", [] { return placed(stomachFace(sizeBelowZip, Mood::Happy), {0, depthBelowZip / 2, 0}); }},
    };
    return meshes;
}

}  // namespace tools

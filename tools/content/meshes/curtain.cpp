/*
 * Models a curtain in two mirrored halves, with its rail, its cords and a guest behind it. clothAt
 * places the cloth for a given Drawn; cloth and ringOf build on it, and posed joins both halves
 * into one mesh. gutCurtain poses that mesh five times and keeps the results as shapes over the
 * same triangles. Rail, rings and cloth follow rimAt, while cloth and cords share cordAt and
 * hangsAt, so changing one of these moves the matching parts together.
 */
#include "meshes/curtain.h"

#include "engine/render/smooth_normals.h"
#include "meshes/growths.h"
#include "meshes/nets.h"

#include <glm/gtc/constants.hpp>

#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// How far each half is drawn: 0 parted, 1 aside, 2 tied.
struct Drawn {
    float left, right;
    // Only the sign counts, so a side of -1 or 1 can be passed as well as a place.
    float of(float x) const { return x < 0 ? left : right; }
};

/// The rim of the belly behind the curtain.
float rimAt(float x) { return 1.06f * std::sqrt(std::max(0.f, 1 - x * x / 4.66f)); }

constexpr float cordAt = -0.12f, hangsAt = -0.25f;
constexpr int pleats = 7;

/// Where the middle of the cloth hangs. `across` goes from its outer edge to its inner one, `up` from hem to rail.
vec3 clothAt(float side, float across, float up, const Drawn& drawn) {
    // `high` only steers the sideways swing. The real height `z` comes later, because hem and top
    // depend on the `x` that the swing yields.
    const float how = drawn.of(side), high = glm::mix(-0.58f, 1.f, up);
    const float parted = glm::mix(1.82f, 0.37f, across), aside = glm::mix(1.82f, 0.84f, across);
    // From the rail it swings to its cord, below which it fans out again.
    const float swing = high > cordAt ? glm::smoothstep(0.95f, cordAt, high) : 1,
                fan = 0.22f * glm::smoothstep(cordAt, -0.58f, high),
                tied = glm::mix(aside, glm::mix(1.76f + 0.3f * fan, 1.28f - fan, across), swing);
    // `x` is the distance from the middle, still without its sign. A value of 0.5 lies halfway
    // between parted and aside, 1.5 halfway between aside and tied.
    const float x = how <= 1 ? glm::mix(parted, aside, how) : glm::mix(aside, tied, how - 1);
    // The hem rises outwards: from -0.60 in the middle to about -0.30 at 1.82.
    const float top = rimAt(x) + 0.16f, hem = -0.60f + 0.09f * x * x, z = glm::mix(hem, top, up);
    return {side * x, hangsAt - 0.42f * glm::smoothstep(top - 0.30f, top, z), z};
}

/// One half: striped cloth in even pleats, with a golden hem.
MeshFile cloth(float side, const Drawn& drawn) {
    // Each pleat has ten columns of its own, 0 to 69 in all, so neighbouring stripes share no
    // vertex and their colours don't run across a whole pleat.
    constexpr int steps = 10, rows = 30, columns = pleats * steps - 1;
    return gridNet(columns, rows, [&](int column, int row) {
        // Columns go to the right on both sides, so that both are seen from the front.
        const int at = side < 0 ? column : columns - column, pleat = at / steps;
        // Within a pleat the share runs from 0.01 to 0.99, which leaves a narrow strip to the
        // next. Rows 0 and 1 form the hem up to 0.055; row 2 follows at 0.06, so gold turns into
        // stripe within a thin band.
        const float within = glm::mix(0.01f, 0.99f, static_cast<float>(at % steps) / (steps - 1)),
                    across = (static_cast<float>(pleat) + within) / pleats,
                    up = row < 2 ? 0.055f * static_cast<float>(row)
                                 : glm::mix(0.06f, 1.f, static_cast<float>(row - 2) / (rows - 2));
        const vec3 place = clothAt(side, across, up, drawn);
        const vec3 stripe = pleat % 2 == 0 ? hex(0x2fa79f) : hex(0xd9f5ea);
        // The sine bulges the pleat by up to 0.13 in its middle and by almost nothing at its
        // edges.
        return NetPoint{place + vec3(0, 0.13f * std::sin(glm::pi<float>() * within), 0),
                        row < 2 ? hex(0xffc84f) : stripe};
    });
}

/// Around the rail.
MeshFile ringOf(float side, int pleat, const Drawn& drawn) {
    // Taken from the middle of the pleat near the top, so a ring slides along the rail with its
    // cloth.
    const float x = clothAt(side, (static_cast<float>(pleat) + 0.5f) / pleats, 0.93f, drawn).x;
    std::vector<vec3> places;
    for (int i = 0; i <= 16; ++i) {
        const float angle = glm::two_pi<float>() * static_cast<float>(i) / 16;
        places.push_back({x + 0.03f * std::cos(angle), 0.03f + 0.115f * std::sin(angle),
                          rimAt(x) - 0.08f + 0.13f * std::cos(angle)});
    }
    return tube(places, 0.032f, hex(0xf2ab33));
}

// Parts come in the same order and number for any `drawn`. gutCurtain relies on this to use one
// set of triangles for its shapes.
MeshFile posed(const Drawn& drawn) {
    std::vector<MeshFile> parts;
    for (const float side : {-1.f, 1.f}) {
        parts.push_back(cloth(side, drawn));
        for (int pleat = 0; pleat < pleats; pleat += 2) parts.push_back(ringOf(side, pleat, drawn));
    }
    return merged(parts);
}

}  // namespace

MeshFile gutCurtain() {
    MeshFile mesh = posed({0, 0});
    // Only the triangles and other shared data are kept; the parted shape is added again below
    // with the others.
    mesh.shapes.clear();
    for (const auto& [name, drawn] :
         {std::pair("parted", Drawn{0, 0}), std::pair("left", Drawn{1, 0}), std::pair("right", Drawn{0, 1}),
          std::pair("aside", Drawn{1, 1}), std::pair("tied", Drawn{2, 2})}) {
        // Normals are worked out anew for each pose, since the cloth turns as it moves. They need
        // the vertices before these are moved away.
        std::vector<vec3> vertices = posed(drawn).shapes[0].vertices,
                          normals = engine::smoothNormals(vertices, mesh.submeshes);
        mesh.shapes.push_back({name, std::move(vertices), std::move(normals)});
    }
    return inField(std::move(mesh));
}

MeshFile curtainRail() {
    std::vector<vec3> places;
    for (int i = 0; i <= 40; ++i) {
        // Runs from -1.9 to 1.9, a little beyond the cloth's outer edge at about 1.83.
        const float x = 1.9f * (static_cast<float>(i) / 20 - 1);
        places.push_back({x, 0.03f, rimAt(x) - 0.08f});
    }
    const vec3 gold = hex(0xffc84f);
    std::vector<MeshFile> parts{tube(places, 0.045f, gold)};
    for (const vec3& end : {places.front(), places.back()})
        parts.push_back(tube({end, end + vec3(0, 0.01f, 0)}, 0.10f, gold));
    return inField(merged(parts));
}

MeshFile curtainCords() {
    const vec3 gold = hex(0xf2ab33), light = hex(0xffc84f);
    std::vector<MeshFile> parts;
    for (const float side : {-1.f, 1.f}) {
        // The middle of the tied cloth at the cord, between 1.28 and 1.76. With 0.33 to each side,
        // the loop leaves 0.09 around it.
        const float middle = 1.52f;
        std::vector<vec3> places;
        for (int i = 0; i <= 24; ++i) {
            const float angle = glm::two_pi<float>() * static_cast<float>(i) / 24;
            places.push_back({side * (middle + 0.33f * std::cos(angle)), hangsAt + 0.20f * std::sin(angle),
                              cordAt + 0.05f * std::cos(angle)});
        }
        parts.push_back(tube(places, 0.055f, light));
        const vec3 knot(side * (middle - 0.10f), hangsAt + 0.24f, cordAt - 0.02f);
        parts.push_back(tube({knot - vec3(0.03f, 0, 0), knot + vec3(0.03f, 0, 0)}, 0.095f, gold));
        for (int i = 0; i < 5; ++i) {
            // Five strands lean from -0.06 to 0.06 and spread to 0.09 at their tips.
            const float lean = 0.03f * static_cast<float>(i - 2);
            parts.push_back(tube({knot, knot + vec3(lean, 0.02f, -0.12f), knot + vec3(1.5f * lean, -0.02f, -0.24f)},
                                 0.026f, light));
        }
    }
    return inField(merged(parts));
}

MeshFile curtainGuest() {
    const Rascal guest{.size = 1, .color = hex(0x4a4496), .at = {0, -0.56f, 0.04f}};
    // The same form serves for the skin and for the discs of the eyes, so both fit one surface.
    const Form form = [&](const vec3& p) { return guest.body(p); };
    std::vector<MeshFile> parts{mould(form, {-0.8f, -1.1f, -0.8f}, {0.8f, 0.2f, 0.9f}, 0.04f, 0.2f)};
    for (const float side : {-0.155f, 0.155f}) {
        // With their half width of 0.135, the eyes reach to 0.29 from the middle, inside the
        // parted gap that starts at about 0.37.
        const vec3 eye = guest.at + vec3(side, 0.40f, 0.08f);
        parts.push_back(disc(form, eye, {0.135f, 0.155f}, vec3(1)));
        // The shift to the side isn't mirrored, so both eyes look the same way.
        parts.push_back(disc(form, eye + vec3(0.02f, 0, -0.02f), {0.075f, 0.088f}, hex(0x2f2340), 0.014f));
        parts.push_back(disc(form, eye + vec3(-0.01f, 0, 0.015f), vec2(0.024f), vec3(1), 0.021f));
    }
    return inField(merged(parts));
}

}  // namespace tools

/*
 * Models small objects that get swallowed, such as buttons, coins, corks and divers, and offers
 * them by name through swallowedThings(). The simplest hand thing() a function that answers, for a
 * place in space, with coloured Clay. The larger ones collect parts in a vector: moulded forms,
 * nets, tubes and discs; these are merged and go through inField() last. A Form that is moulded is
 * also handed to disc() and drop(), so what is drawn on a body follows that same shape. The coat
 * button, the toffee and its hands are separate meshes in one common space, so their numbers must
 * be changed together.
 */
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"
#include "meshes/place_things.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

const vec3 up(0, 1, 0);

MeshFile button() {
    return thing(
        [](const vec3& p) {
            const float away = glm::length(vec2(p.x, p.z));
            Clay clay;
            clay.add(rounded(vec2(away - 0.24f, std::abs(p.y - 0.07f) - 0.02f), 0.05f), hex(0xff9ac2), 0.01f);
            // A vec2 of one number has it on both axes, so these four are the corners of a square.
            // The distance leaves out p.y, which makes each hole go through the whole button.
            for (const vec2& hole : {vec2(-0.07f), vec2(0.07f), vec2(-0.07f, 0.07f), vec2(0.07f, -0.07f)})
                clay.carve(glm::distance(vec2(p.x, p.z), hole) - 0.035f, hex(0xb65f88), 0.01f);
            return clay;
        },
        0.4f, {}, 0.014f);
}

MeshFile coin() {
    return thing(
        [](const vec3& p) {
            const float away = glm::length(vec2(p.x, p.z));
            Clay clay;
            clay.add(rounded(vec2(away - 0.24f, std::abs(p.y - 0.07f) - 0.015f), 0.04f), gold, 0.01f);
            // The larger of both values is below zero only where both are: less than 0.19 from the
            // middle and higher than 0.105. So only a shallow round bed in the upper side is
            // carved, and the rim stays.
            return clay.carve(std::max(away - 0.19f, 0.105f - p.y), hex(0xffe9a0), 0.015f);
        },
        0.4f, {{{0, 0.12f, 0}, 0.34f, Mood::Cross}}, 0.014f);
}

MeshFile cork() {
    return thing(
        [](const vec3& p) {
            Clay clay;
            clay.add(limb(p, {-0.14f, 0.17f, 0}, {0.14f, 0.17f, 0}, 0.16f, 0.19f), hex(0xe0b07c), 0.01f);
            // Dark stripes run where 13x + 9z is near a multiple of pi. The paint is full while
            // the sine is below about 0.067 (0.02 / 0.3) and gone above about 0.133 (0.04 / 0.3).
            return clay.paint(hex(0xb98354),
                              glm::smoothstep(0.04f, 0.02f, std::abs(std::sin(p.x * 13 + p.z * 9)) * 0.3f));
        },
        0.45f, {{{0, 0.36f, -0.03f}, 0.36f, Mood::Cross}}, 0.018f);
}

MeshFile ring() {
    return thing(
        [](const vec3& p) {
            Clay clay;
            // The inner length is the distance from the axis, the outer one that from a circle of
            // radius 0.19 at height 0.07. Taking off 0.06 makes it a round ring that reaches from
            // y = 0.01 to 0.13.
            clay.add(glm::length(vec2(glm::length(vec2(p.x, p.z)) - 0.19f, p.y - 0.07f)) - 0.06f, hex(0x8fd8c8), 0.01f);
            return clay.add(ball(p, {0, 0.12f, 0.23f}, vec3(0.10f)), hex(0xff8f9c), 0.02f);
        },
        0.42f, {}, 0.014f);
}

// Toffee, which won't let go of a button

const vec3 toffee = hex(0xe8974a), burntSugar = hex(0x74391a);

MeshFile coatButton() {
    const Form form = [](const vec3& p) {
        const float away = glm::length(vec2(p.x, p.z));
        Clay clay;
        clay.add(rounded(vec2(away - 0.34f, std::abs(p.y - 0.07f) - 0.01f), 0.03f), hex(0x86bdf7), 0.01f);
        return clay.add(glm::length(vec2(away - 0.35f, p.y - 0.085f)) - 0.08f, hex(0x5b8def), 0.02f);
    };
    // The rim reaches 0.35 + 0.08 = 0.43 from the middle, so the box of 0.48 holds the whole
    // button. If the rim grows, the box must grow too.
    std::vector<MeshFile> parts{mould(form, vec3(-0.48f), vec3(0.48f), 0.024f, 0.3f)};
    // Unlike in button(), the holes are not carved: they are dark discs laid on the form. The
    // second number of each hole is its z.
    for (const vec2& hole : {vec2(-0.10f), vec2(0.10f), vec2(-0.10f, 0.10f), vec2(0.10f, -0.10f)})
        parts.push_back(disc(form, {hole.x, 0.11f, hole.y}, vec2(0.052f), hex(0x2f4f9e)));
    // It was sewn on, and still has the thread.
    const vec3 thread = hex(0xfff4df);
    // The sign turns z around at both ends, so the two threads run along the two diagonals and
    // cross over the middle. For side 1 it goes from the hole at (-0.10, -0.10) to the one at
    // (0.10, 0.10).
    for (const float side : {-1.f, 1.f})
        parts.push_back(tube(Line::curve({-0.10f, 0.10f, -0.10f * side}, {-0.05f, 0.15f, -0.05f * side},
                                         {0.05f, 0.15f, 0.05f * side}, {0.10f, 0.10f, 0.10f * side}, 10),
                             0.022f, thread));
    // The loose end leaves the hole at (0.10, 0.10) and ends about 0.48 from the middle, which is
    // beyond the rim at 0.43.
    parts.push_back(tube(
        Line::curve({0.10f, 0.11f, 0.10f}, {0.20f, 0.24f, 0.14f}, {0.26f, 0.20f, 0.30f}, {0.40f, 0.18f, 0.26f}, 16),
        0.020f, thread));
    return inField(merged(parts));
}

/// What the toffee holds it by, in the button's own space.
MeshFile toffeeHands() {
    std::vector<MeshFile> parts;
    for (const float side : {-1.f, 1.f}) {
        // The same place is where the arms of stickyToffee() end. Whoever moves one must move the
        // other, or hands and arms come apart.
        const vec3 palm(0.47f * side, 0.05f, -0.08f);
        parts.push_back(tube({palm, palm + vec3(-0.01f * side, 0.02f, 0)}, 0.10f, toffee));
        // Three fingers start close together and fan out over the rim. With a spread of 0.11, z
        // goes from -0.036 over 0.019 to 0.082. Their middle is at height 0.185, above the rim's
        // top at 0.165, and their ends come down again inside of it.
        for (const float spread : {-0.11f, 0.f, 0.11f})
            parts.push_back(
                tube({palm + vec3(0, 0.04f, spread * 0.4f), vec3(0.39f * side, 0.185f, palm.z + spread * 0.9f),
                      vec3(0.27f * side, 0.155f, palm.z + 0.03f + spread * 1.2f)},
                     0.042f, toffee, 0.034f));
    }
    return inField(merged(parts));
}

/// Below a button that lies on the origin.
MeshFile stickyToffee() {
    const Form body = [](const vec3& p) {
        Clay clay;
        // Its top is at -0.34 + 0.34 = 0, right below the button. The flat puddle under it reaches
        // down to -0.69, still inside the box that is moulded, which ends at -0.72.
        clay.add(ball(p, {0, -0.34f, 0}, {0.40f, 0.34f, 0.36f}), toffee, 0.01f);
        return clay.add(ball(p, {0, -0.56f, 0}, {0.62f, 0.13f, 0.42f}), toffee, 0.16f);
    };
    std::vector<MeshFile> parts{mould(body, {-0.7f, -0.72f, -0.5f}, {0.7f, 0.1f, 0.5f}, 0.032f, 0.3f)};
    // Points are given as x and z, as seen from above, and fall onto the body from a height of
    // 0.3, which is above all of it. `above` then lifts the line off the skin.
    const auto draw = [&](const std::vector<vec2>& points, float radius, const vec3& color, float above = 0) {
        std::vector<vec3> on;
        for (const vec2& at : points) on.push_back(drop(body, {at.x, 0.3f, at.y}, -up) + above * up);
        parts.push_back(tube(on, radius, color));
    };
    for (const float side : {-1.f, 1.f}) {
        // The tip of each angle points to the middle, so the eyes are squeezed shut like "><". In
        // this face a larger z is further up.
        draw({{0.24f * side, 0.10f}, {0.11f * side, 0.04f}, {0.24f * side, -0.02f}}, 0.020f, burntSugar);
        parts.push_back(disc(body, {0.27f * side, -0.1f, -0.10f}, {0.065f, 0.04f}, hex(0xff9a8f)));
    }
    parts.push_back(disc(body, {0, -0.05f, -0.13f}, {0.13f, 0.080f}, burntSugar));
    parts.push_back(disc(body, {0, -0.05f, -0.13f}, {0.108f, 0.060f}, vec3(1), 0.014f));
    // These lines and the next one part the white into teeth. They are lifted by 0.02 so that they
    // are not hidden in the white disc, which was given 0.014.
    for (const float x : {-0.05f, 0.f, 0.05f}) draw({{x, -0.085f}, {x, -0.175f}}, 0.008f, burntSugar, 0.02f);
    draw({{-0.10f, -0.13f}, {0.10f, -0.13f}}, 0.008f, burntSugar, 0.02f);
    for (const float side : {-1.f, 1.f}) {
        const std::vector<vec3> arm = Line::curve({0.30f * side, -0.32f, -0.02f}, {0.46f * side, -0.26f, -0.04f},
                                                  {0.50f * side, -0.12f, -0.08f}, {0.47f * side, 0.05f, -0.08f}, 16);
        parts.push_back(stretching(arm, 0.13f, 0.06f, toffee));
        MeshFile palm = tube({arm.back(), arm.back() + 0.02f * up}, 0.095f, toffee);
        // All of the palm gets one and the same value, half of the place where its arm ends:
        // (0.235, 0.025, -0.04, 1) on the right. The list is as long as that of the colours, as
        // there must be one value for each vertex.
        palm.channels = {{"limbs", std::vector<vec4>(palm.colors.size(), vec4(arm.back() / 2.f, 1))}};
        parts.push_back(std::move(palm));
    }
    // Three short strands between toffee and button. They begin at -0.10, inside the body, so that
    // no gap shows, and the outer ones lean inwards from 0.14 to 0.112.
    for (const float x : {-0.14f, 0.f, 0.14f})
        parts.push_back(stretching(Line::curve({x, -0.10f, 0.08f}, {x, -0.06f, 0.08f}, {0.8f * x, -0.03f, 0.06f},
                                               {0.8f * x, 0.02f, 0.06f}, 12),
                                   0.06f, 0.026f, toffee));
    return inField(merged(parts));
}

// A stomach as a pool: who floats in it, and who dives

/// A ball whose sides have sharp colours: `colors` follow each other around it.
MeshFile slicedBall(float radius, const std::vector<vec3>& colors) {
    // Each colour is a net of its own. Neighbours have vertices at the same places but don't share
    // them, so no colour runs into the next. Six colours make slices of 60 degrees with columns of
    // 10.
    constexpr int columns = 6, rows = 12;
    std::vector<MeshFile> slices;
    const float part = glm::two_pi<float>() / static_cast<float>(colors.size());
    for (std::size_t i = 0; i < colors.size(); ++i)
        slices.push_back(gridNet(columns, rows, [&](int column, int row) {
            // Row 0 is the lowest one, 2.6 radians or about 149 degrees from the top, and the last
            // row is the top itself. The rest of the underside stays open.
            const float angle = part * (static_cast<float>(i) + static_cast<float>(column) / columns),
                        down = 2.6f * (1 - static_cast<float>(row) / rows);
            return NetPoint{
                radius * vec3(std::cos(angle) * std::sin(down), std::cos(down), std::sin(angle) * std::sin(down)),
                colors[i]};
        }));
    return merged(slices);
}

MeshFile swimRing(float wide, float radius, const vec3& color) {
    // The number of pieces must be even: colour and white take turns, and the last piece touches
    // the first.
    constexpr int pieces = 8, columns = 5, rows = 12;
    std::vector<MeshFile> all;
    for (int i = 0; i < pieces; ++i)
        all.push_back(gridNet(columns, rows, [&](int column, int row) {
            // `lean` goes from 216 degrees to -36: from a bit below the outer side, over the top,
            // to a bit below the inner side. At 180 degrees `away` is wide + radius, at 0 it is
            // wide - radius. The underside is left open.
            const float angle = glm::two_pi<float>() * (static_cast<float>(i) + static_cast<float>(column) / columns) /
                                pieces,
                        lean = glm::pi<float>() * (1.2f - 1.4f * static_cast<float>(row) / rows);
            const float away = wide - radius * std::cos(lean);
            return NetPoint{{away * std::cos(angle), radius * std::sin(lean), away * std::sin(angle)},
                            i % 2 ? vec3(1) : color};
        }));
    return merged(all);
}

/// Dark glasses and a smile, as one has them on holiday.
MeshFile holidayFace(const Form& form, const vec3& at, float size) {
    const vec3 dark = hex(0x4a3a66);
    std::vector<MeshFile> parts;
    const auto draw = [&](const std::vector<vec2>& points, float radius) {
        std::vector<vec3> on;
        for (const vec2& point : points) {
            // The points are in units of the face: `size` scales them, and also the height from
            // which they fall.
            const vec3 place = drop(form, at + vec3(point.x, 0.4f, point.y) * size, -up);
            // What would hang beside a small body is left out.
            if (form(place).distance < 0.01f) on.push_back(place);
        }
        parts.push_back(tube(on, radius * size, dark));
    };
    for (const float side : {-1.f, 1.f}) {
        parts.push_back(disc(form, at + vec3(0.25f * side, 0, 0.12f) * size, vec2(0.21f, 0.15f) * size, dark, 0.012f));
        // The shine is moved by -0.07 on both sides and not mirrored, so both glasses seem lit
        // from the same direction.
        parts.push_back(
            disc(form, at + vec3(0.25f * side - 0.07f, 0, 0.17f) * size, vec2(0.05f, 0.035f) * size, vec3(1), 0.02f));
    }
    draw({{-0.42f, 0.19f}, {-0.2f, 0.20f}, {0, 0.17f}, {0.2f, 0.20f}, {0.42f, 0.19f}}, 0.035f);
    // The corners of the mouth are at -0.18 and its middle at -0.25, lower on the face, which
    // makes it a smile.
    draw({{-0.14f, -0.18f}, {-0.06f, -0.25f}, {0.06f, -0.25f}, {0.14f, -0.18f}}, 0.034f);
    return merged(parts);
}

MeshFile corkOnHoliday() {
    const Form cork = [](const vec3& p) {
        Clay clay;
        return clay.add(limb(p, {0, -0.05f, 0.04f}, {0, 0.12f, 0.02f}, 0.20f, 0.22f), hex(0xe0b07c), 0.01f);
    };
    // The ring's inner side is at 0.29 - 0.125 = 0.165, less than the cork's radius of 0.20, so it
    // sits in the cork without a gap.
    return inField(merged({swimRing(0.29f, 0.125f, hex(0xff7d80)), mould(cork, vec3(-0.35f), vec3(0.42f), 0.03f, 0.2f),
                           holidayFace(cork, {0, 0.34f, 0.02f}, 0.37f)}));
}

MeshFile beachBall() {
    const MeshFile ballOfSix =
        slicedBall(0.32f, {hex(0xff7d80), vec3(1), hex(0xffd452), vec3(1), hex(0x5b9bf0), vec3(1)});
    // The cap covers the top, where all six slices meet in a point.
    const Form cap = [](const vec3& p) {
        Clay clay;
        return clay.add(ball(p, {0, 0.30f, 0}, {0.07f, 0.04f, 0.07f}), hex(0xffa53d), 0.01f);
    };
    return inField(placed(merged({ballOfSix, mould(cap, {-0.12f, 0.2f, -0.12f}, {0.12f, 0.4f, 0.12f}, 0.016f, 0)}),
                          vec3(0), {-32, 0, 24}));
}

MeshFile buttonOnHoliday() {
    const vec3 mint = hex(0x62c9b4);
    std::vector<MeshFile> parts;
    for (int i = 0; i < 5; ++i) {
        // The tubes are 0.145 apart but 0.156 thick, so they overlap and nothing shows between
        // them. With five of them, both outer ones are mint.
        const float x = 0.145f * static_cast<float>(i - 2);
        parts.push_back(tube({{x, 0, -0.30f}, {x, 0, 0.28f}}, 0.078f, i % 2 ? vec3(1) : mint));
    }
    parts.push_back(tube({{-0.27f, 0.05f, 0.34f}, {0.27f, 0.05f, 0.34f}}, 0.10f, mint));
    const Form body = [](const vec3& p) {
        Clay clay;
        return clay.add(ball(p, {0, 0.10f, 0.02f}, {0.25f, 0.10f, 0.25f}), hex(0xff9ac2), 0.01f);
    };
    parts.push_back(mould(body, {-0.3f, -0.05f, -0.3f}, {0.3f, 0.25f, 0.3f}, 0.026f, 0.1f));
    parts.push_back(holidayFace(body, {0, 0.20f, 0.02f}, 0.44f));
    return inField(placed(merged(parts), vec3(0), {0, 12, 0}));
}

/// From a diver's mouth to above the water.
MeshFile snorkel(const vec3& color) {
    // Places at even distances, so that the indices below stand for lengths along the tube. Index
    // 40 is used, so there must be 41 places.
    const std::vector<vec3> way = Line(Line::curve({0.02f, 0.10f, -0.33f}, {0.40f, 0.10f, -0.34f},
                                                   {0.40f, 0.24f, -0.10f}, {0.37f, 0.62f, 0.46f}, 40))
                                      .even(40)
                                      .places();
    std::vector<MeshFile> parts;
    // Rings that are thicker than the white between them have clean edges.
    const int ends[] = {0, 16, 21, 26, 31, 36, 40};
    for (int i = 0; i < 6; ++i)
        parts.push_back(tube({way.begin() + ends[i], way.begin() + ends[i + 1] + 1}, i % 2 ? 0.056f : 0.046f,
                             i == 5  ? hex(0xffa53d)
                             : i % 2 ? color
                                     : vec3(1)));
    // Without inField(), as diver() merges it with the body first; the table adds it for the
    // snorkels that stand alone.
    return merged(parts);
}

MeshFile diver(const vec3& color, const vec3& rubber) {
    constexpr float radius = 0.33f;
    const Form body = [](const vec3& p) {
        Clay clay;
        return clay.add(ball(p, vec3(0), vec3(radius)), vec3(1), 0.01f);
    };
    // A cap, a pale belly and a foot, with clean edges
    const float downs[] = {0, 0.35f, 0.70f, 1.05f, 1.30f, 1.32f, 1.6f, 1.88f, 1.90f, 2.2f, 2.6f};
    constexpr int rows = 10;
    MeshFile marble = gridNet(28, rows, [&](int column, int row) {
        const float angle = glm::two_pi<float>() * static_cast<float>(column) / 28, down = downs[rows - row];
        return NetPoint{
            radius * vec3(std::cos(angle) * std::sin(down), std::cos(down), std::sin(angle) * std::sin(down)),
            down > 1.31f && down < 1.89f ? hex(0xfff4e2) : color};
    });
    // Its foot looks at the surgeon, below the mask.
    marble = placed(marble, vec3(0), {38, 0, 0});
    const vec3 pane(0, radius, -0.02f);
    std::vector<MeshFile> parts{std::move(marble), disc(body, pane, {0.235f, 0.150f}, hex(0xcdf0ff), 0.012f)};
    std::vector<vec3> rim;
    // Step 28 is at the same angle as step 0, which closes the rim. It is slightly larger than the
    // pane, 0.24 against 0.235, and so covers its edge.
    for (int i = 0; i <= 28; ++i) {
        const float angle = glm::two_pi<float>() * static_cast<float>(i) / 28;
        rim.push_back(drop(body, {0.24f * std::cos(angle), 0.6f, -0.01f + 0.155f * std::sin(angle)}, -up));
    }
    parts.push_back(tube(rim, 0.030f, rubber));
    for (const float side : {-1.f, 1.f}) {
        // The offsets of pupil and shine are not multiplied by `side`, so both eyes look the same
        // way. The last number grows from pane to shine, which keeps the layers in order.
        const vec3 eye = pane + vec3(0.095f * side, 0, 0);
        parts.push_back(disc(body, eye, {0.088f, 0.105f}, vec3(1), 0.020f));
        parts.push_back(disc(body, eye + vec3(0.015f, 0, 0.01f), {0.046f, 0.056f}, hex(0x4a3348), 0.028f));
        parts.push_back(disc(body, eye + vec3(-0.005f, 0, 0.035f), {0.016f, 0.016f}, vec3(1), 0.036f));
    }
    parts.push_back(snorkel(rubber));
    return inField(merged(parts));
}

// A diver and the lone snorkel of the same name must use the same entry, or their colours differ.
const vec3 rubbers[] = {hex(0x4f6fe0), hex(0xff6f86), hex(0x9a6fe0)};

}  // namespace

const MeshMakers& swallowedThings() {
    // Made at the first call and kept, so the reference stays valid. It holds functions: no mesh
    // is built before its maker is called.
    static const MeshMakers meshes{
        {"thing_ball", [] { return round(vec3(0.25f), hex(0x7fd3c4), vec3(1), Mood::Cross); }},
        {"thing_marble", [] { return round(vec3(0.21f), hex(0x6db2f5), hex(0xffe27a), Mood::Cross); }},
        {"thing_button", button},
        {"thing_coin", coin},
        {"thing_cork", cork},
        {"thing_ring", ring},
        {"coat_button", coatButton},
        {"toffee_hands", toffeeHands},
        {"sticky_toffee", {stickyToffee, 0}},
        {"thing_cork_on_holiday", {corkOnHoliday, 0.0005f}},
        {"thing_beach_ball", {beachBall, 0.0005f}},
        {"thing_button_on_holiday", {buttonOnHoliday, 0.0005f}},
        {"diver_blue", {[] { return diver(hex(0x6db2f5), rubbers[0]); }, 0.0005f}},
        {"diver_yellow", {[] { return diver(hex(0xffd45c), rubbers[1]); }, 0.0005f}},
        {"diver_green", {[] { return diver(hex(0x86d8a4), rubbers[2]); }, 0.0005f}},
        {"snorkel_blue", {[] { return inField(snorkel(rubbers[0])); }, 0.0005f}},
        {"snorkel_yellow", {[] { return inField(snorkel(rubbers[1])); }, 0.0005f}},
        {"snorkel_green", {[] { return inField(snorkel(rubbers[2])); }, 0.0005f}},
    };
    return meshes;
}

}  // namespace tools

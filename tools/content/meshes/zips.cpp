/*
 * Shapes a belly with a zip in it, the scarf that hangs out of it and an embroidered label. How
 * far the zip is open decides the width of the gap, the bulge of the belly and the curl of the
 * edge. Skin, lining, tape and teeth all ask the same beside() for their places, so they stay
 * joined while the gap grows. The scarf takes its way over the rim from a Zip as well and keeps
 * only the finished line. The makers at the end join the openings, or the whole and the cut scarf,
 * as shapes of one mesh.
 */
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"
#include "meshes/places.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

const vec3 tape = hex(0x5b8def), tapeEdge = hex(0x4675d6), brass = hex(0xffd052), turquoise = hex(0x35bfae),
           paleTurquoise = hex(0x9be8db), green = hex(0x62bd5c), cream = hex(0xfff4e2);
/// Half of the zip's length, and how wide its tape is on each side.
constexpr float halfSeam = 1.78f, tapeWidth = 0.20f;

/// A rounded box as it is seen from above, around its middle.
MeshFile softBox(const vec3& half, const vec3& color, int steps = 20) {
    constexpr int rings = 7;
    return ringNet(rings, steps, [&](int ring, float angle) {
        const float down = 1.85f * static_cast<float>(ring) / (rings - 1);
        const vec3 way(std::cos(angle) * std::sin(down), std::cos(down), std::sin(angle) * std::sin(down));
        // Dividing a direction by the fifth root of its summed fifth powers swells a ball into a
        // box with round edges. Halfway between two axes, at 0.707 each, the sum is 0.354 and the
        // factor 1.23, so the point lies at 0.87, where a ball has 0.71 and a sharp box 1.
        const vec3 power = glm::pow(glm::abs(way), vec3(5));
        return NetPoint{half * way * std::pow(power.x + power.y + power.z, -0.2f), color};
    });
}

/// A belly with a zip in it, which is open from its left end up to a part of its length.
class Zip {
public:
    explicit Zip(float part) : part_(part) {}

    MeshFile skin() const;
    MeshFile lining() const;
    /// Its tape, teeth, ends and slider.
    MeshFile hardware() const;
    /// A place beside the seam, at this distance from the edge; side is 1 for the upper one.
    vec3 beside(float x, float side, float away, float above = 0) const;

private:
    /// Half of the opening.
    float gapeAt(float x) const;
    float heightAt(float x, float z) const {
        return restAt({x, z}) + 0.42f * (1 - 0.55f * part_) * std::exp(-x * x / (1.75f * 1.75f) - z * z);
    }
    /// The edge of an open zip stands up.
    float curlAt(float x, float away) const {
        return 0.10f * std::min(1.f, gapeAt(x) / 0.5f) * std::pow(std::max(1 - away / 0.21f, 0.f), 2.f);
    }
    MeshFile tapeBeside(float side) const;
    MeshFile patch(float x) const;
    MeshFile slider() const;
    // Keeps close to the right end of the opening, which lies at 3.56 * part_ - 1.78: at a quarter
    // that is -0.89, and the slider is at -0.79. A change to the range in gapeAt() needs one here
    // too.
    float sliderAt() const { return glm::mix(-1.60f, 1.64f, part_); }

    float part_;
};

float Zip::gapeAt(float x) const {
    // t runs from 0 to 1 over the open part alone, from the left end towards the slider. The floor
    // of 1e-4 keeps a shut zip from dividing by zero.
    const float t = (x + halfSeam) / (2 * halfSeam * std::max(part_, 1e-4f));
    // Outside the opening a power below would get a negative base and give NaN.
    if (t <= 0 || t >= 1) return 0;
    // Up to 0.7 open the gap is a drop, widest at about 0.41 of its length; from there on it turns
    // into a mouth of nearly even width. At a quarter open its widest place is 0.74 * 0.425 *
    // 0.85, or 0.27.
    const float drop = std::min(1.f, 1.7f * part_) * std::pow(t, 0.6f) * std::pow(1 - t, 0.85f) / 0.44f,
                wide = std::pow(1 - std::pow(std::abs(2 * t - 1), 2.6f), 0.55f);
    return glm::mix(0.74f, 1.f, glm::smoothstep(0.5f, 1.f, part_)) *
           glm::mix(drop, wide, glm::smoothstep(0.7f, 1.f, part_));
}

// The shift fades beyond the tape, but soft times gape is at most 0.72, so z still grows by at
// least 0.28 for each unit of away and the skin can't fold over itself. With a gape of 1, a point
// 0.20 from the edge lands at 1.20, and one 1.20 away lands at 1.69.
vec3 Zip::beside(float x, float side, float away, float above) const {
    // The tape moves as a whole, and the skin beyond gives way.
    const float gape = gapeAt(x), soft = std::min(1.6f, 0.72f / std::max(gape, 1e-3f)),
                z = side * (away + gape * std::exp(-soft * std::max(away - tapeWidth, 0.f)));
    return {x, heightAt(x, z) + above, z};
}

/// A net beside the seam, whose first row lies at the edge.
template <class At>
MeshFile besideSeam(int columns, int rows, float side, const At& at) {
    // On the lower side the rows are handed over in reverse, so z grows with the row on both sides
    // and the faces of both halves turn the same way.
    return gridNet(columns, rows, [&](int column, int row) {
        return at(2 * static_cast<float>(column) / static_cast<float>(columns) - 1, side > 0 ? row : rows - row);
    });
}

MeshFile Zip::skin() const {
    constexpr int columns = 96, rows = 26;
    constexpr vec2 bare(2.13f, 0.95f);
    std::vector<MeshFile> halves;
    for (const float side : {-1.f, 1.f})
        halves.push_back(besideSeam(columns, rows, side, [&](float part, int row) {
            const float x = 2.3f * part + (halfPlace.x - 2.3f) * std::pow(part, 7.f);
            // It begins below the tape.
            const float from = 0.15f * glm::smoothstep(halfSeam, 1.70f, std::abs(x)),
                        away = glm::mix(from, halfPlace.y, std::pow(static_cast<float>(row) / rows, 1.35f));
            // This is where the point lies while the zip is shut. Colour, direction and growth are
            // taken from it, so they are the same in each opening and only the places move.
            const vec2 at(x, side * away), inward = -glm::normalize(at / bare + vec2(1e-4f)),
                                           power = glm::pow(glm::abs(at / bare), vec2(3));
            // Nothing grows inside the bare oval. Growth is full from 1.05 of the oval's size,
            // thins from 0.9 of the window on and is cut off past 1.15 of it, where 0.62 is left.
            const float toCloth = glm::length(at / halfWindow),
                        grown = toCloth > 1.15f ? 0
                                                : glm::smoothstep(1.f, 1.05f, std::cbrt(power.x + power.y)) *
                                                      glm::smoothstep(1.5f, 0.9f, toCloth);
            return NetPoint{
                beside(x, side, away), glm::mix(hex(0xf9a69f), hex(0xffcdbd), glm::smoothstep(0.12f, 0.60f, away)),
                vec4(glm::normalize(vec3(inward.x + 0.2f * inward.y, 0.2f, inward.y - 0.2f * inward.x)), grown)};
        }));
    return merged(halves);
}

// Here row 0 is the middle of the opening and the last row its edge. Each column starts from the
// edge's place, draws z in by a sine and sinks by the matching cosine, which gives a quarter of an
// oval, and the halves meet at z = 0. Where nothing gapes, sunk is 0 and a narrow strip remains
// under the tape.
MeshFile Zip::lining() const {
    constexpr int deep = 11;
    // A quarter open, it still hides the stomach, whose face wouldn't fit.
    const float deepest = glm::mix(0.10f, 0.95f, glm::smoothstep(0.25f, 0.5f, part_));
    std::vector<MeshFile> halves;
    for (const float side : {-1.f, 1.f})
        halves.push_back(besideSeam(90, deep, side, [&](float part, int row) {
            const float x = halfSeam * part, out = std::sin(glm::half_pi<float>() * static_cast<float>(row) / deep),
                        gape = gapeAt(x),
                        sunk = deepest * std::min(1.f, gape / 0.26f) * std::sqrt(std::max(0.f, 1 - out * out));
            vec3 place = beside(x, side, 0.01f, 0.02f + curlAt(x, 0.01f) - sunk);
            place.z *= out;
            return NetPoint{place, glm::mix(hex(0x8f78dc), hex(0xd9ceff), glm::smoothstep(0.45f, 0.98f, out))};
        }));
    return merged(halves);
}

MeshFile Zip::tapeBeside(float side) const {
    struct Row {
        float away, above;
        vec3 color;
        bool hasDashes = false;
    };
    // Rows only 0.004 apart let the raised band of dashes end sharply instead of blending into the
    // tape. The last row dips to -0.01, below the skin, which begins further in, so the tape's rim
    // is hidden.
    const std::vector<Row> rows{{0, 0.035f, tape},         {0.05f, 0.035f, tape},        {0.10f, 0.035f, tape},
                                {0.144f, 0.035f, tape},    {0.148f, 0.038f, tape, true}, {0.166f, 0.038f, tape, true},
                                {0.170f, 0.035f, tape},    {0.176f, 0.035f, tapeEdge},   {0.196f, 0.030f, tapeEdge},
                                {0.203f, -0.01f, tapeEdge}};
    return besideSeam(200, static_cast<int>(rows.size()) - 1, side, [&](float part, int index) {
        const Row& row = rows[static_cast<std::size_t>(index)];
        // floor() keeps the fraction positive left of the middle too: x = -0.05 gives -0.4 + 1 =
        // 0.6, still within the white 0.70. A dash and its gap span about seven columns.
        const float x = halfSeam * part, dash = x / 0.125f - std::floor(x / 0.125f);
        return NetPoint{beside(x, side, row.away, row.above + curlAt(x, row.away)),
                        row.hasDashes && dash < 0.70f ? vec3(1) : row.color};
    });
}

/// It ends the zip.
MeshFile Zip::patch(float x) const {
    std::vector<MeshFile> parts{softBox({0.155f, 0.055f, 0.265f}, tape),
                                placed(softBox({0.054f, 0.05f, 0.14f}, brass), {0, 0.045f, 0})};
    for (const float side : {-1.f, 1.f}) {
        for (const float z : {-0.16f, 0.f, 0.16f})
            parts.push_back(placed(softBox({0.011f, 0.012f, 0.052f}, vec3(1), 8), {0.115f * side, 0.050f, z}));
        parts.push_back(placed(softBox({0.050f, 0.012f, 0.011f}, vec3(1), 8), {0, 0.050f, 0.225f * side}));
    }
    return placed(merged(parts), {x, heightAt(x, 0) + 0.04f, 0}, {0, 0, x > 0 ? -9 : 9});
}

/// With a paw to hold it by.
MeshFile Zip::slider() const {
    static const MeshFile paw = [] {
        const std::vector<std::pair<vec3, vec3>> pads{{{0, 0, -0.50f}, {0.21f, 0.085f, 0.17f}},
                                                      {{-0.19f, 0, -0.66f}, {0.085f, 0.07f, 0.10f}},
                                                      {{0.19f, 0, -0.66f}, {0.085f, 0.07f, 0.10f}},
                                                      {{-0.075f, 0, -0.74f}, {0.08f, 0.07f, 0.10f}},
                                                      {{0.075f, 0, -0.74f}, {0.08f, 0.07f, 0.10f}}};
        const Form form = [=](const vec3& p) {
            Clay clay;
            clay.add(limb(p, {0, 0.05f, 0}, {0, 0, -0.42f}, 0.060f, 0.055f), turquoise, 0.01f);
            for (const auto& [at, half] : pads) clay.add(ball(p, at, half), turquoise, 0.05f);
            return clay;
        };
        std::vector<MeshFile> parts{mould(form, {-0.35f, -0.15f, -0.92f}, {0.35f, 0.20f, 0.12f}, 0.032f, 0.2f)};
        for (const auto& [at, half] : pads)
            parts.push_back(disc(form, at + vec3(0, half.y, 0), vec2(half.x, half.z) * 0.58f, cream));
        return merged(parts);
    }();
    MeshFile body = softBox({0.29f, 0.135f, 0.165f}, turquoise, 28);
    for (vec3& at : body.shapes[0].vertices) at.z *= 1 + 0.45f * glm::smoothstep(0.1f, -0.25f, at.x);
    const MeshFile bridge =
        tube(Line::curve({-0.19f, 0.09f, 0}, {-0.13f, 0.26f, 0}, {0.10f, 0.26f, 0}, {0.17f, 0.09f, 0}, 9), 0.042f,
             paleTurquoise);
    // Right of straight down, in degrees
    const float turn = part_ < 0.5f ? glm::mix(58.f, 118.f, part_ * 2) : glm::mix(118.f, 20.f, part_ * 2 - 1);
    const float x = sliderAt();
    return placed(merged({body, bridge, placed(paw, {-0.01f, 0.17f, 0}, {0, -turn, 0})}),
                  {x, heightAt(x, 0) + 0.10f, 0});
}

MeshFile Zip::hardware() const {
    std::vector<MeshFile> parts{tapeBeside(-1), tapeBeside(1), patch(-1.80f), patch(1.80f), slider()};
    const MeshFile tooth = softBox({0.051f, 0.072f, 0.112f}, brass, 14);
    // The rows start 0.1125 apart, half of the 0.225 between teeth, so that the teeth interlock:
    // 15 above and 14 below. The last one stands 0.035 before the limit, so rounding in the summed
    // x can't change their number.
    for (const float side : {-1.f, 1.f})
        for (float x = side > 0 ? -1.575f : -1.4625f; x < halfSeam - 0.17f; x += 0.225f) {
            // The edge's slope is measured 0.04 to either side. It gets very steep near the ends
            // of the opening, so it is held to 1.6, which turns a tooth by 58 degrees at most.
            const float slope = glm::clamp(side * (gapeAt(x + 0.04f) - gapeAt(x - 0.04f)) / 0.08f, -1.6f, 1.6f);
            parts.push_back(placed(tooth, beside(x, side, 0.038f, 0.055f + curlAt(x, 0.05f)),
                                   {0, -glm::degrees(std::atan(slope)), 0}));
        }
    return merged(parts);
}

// The scarf, on which all that was swallowed hangs. One end of it looks out of the zip.

class Scarf {
public:
    // The first six points zigzag at a fixed depth. The others depend on the zip's lower rim and
    // the skin beyond it, so only that end of the scarf moves with the opening.
    explicit Scarf(const Zip& zip) {
        std::vector<vec3> points;
        for (int i = 0; i < 6; ++i)
            points.push_back({-0.40f + 0.29f * static_cast<float>(i), -0.16f, i % 2 ? -0.20f : 0.14f});
        const vec3 rim = zip.beside(1.20f, -1, 0.02f, 0.15f);
        points.push_back(glm::mix(points.back(), rim, 0.55f) - vec3(0, 0.08f, 0));
        points.push_back(rim);
        for (const vec2& out : {vec2(1.22f, 0.20f), vec2(1.28f, 0.42f), vec2(1.38f, 0.66f)})
            points.push_back(zip.beside(out.x, -1, out.y, 0.07f));
        line_ = Line::through(points).even(steps).places();
    }

    /// Up to where it is cut, or from there on; apart once it is.
    MeshFile half(bool isEnd, bool isCut) const;
    MeshFile mesh() const { return merged({half(false, false), half(true, false)}); }

private:
    // Both halves include step cutAt, so the uncut scarf has no gap there. line_ must reach up to
    // index steps, which the last frame reads.
    static constexpr int steps = 200, cutAt = 166, across = 10;

    std::vector<vec3> line_;
};

MeshFile Scarf::half(bool isEnd, bool isCut) const {
    const int first = isEnd ? cutAt : 0, last = isEnd ? steps : cutAt;
    const float wide = isEnd ? 0.145f : 0.118f;
    struct Frame {
        vec3 middle, way, side, up;
    };
    const auto frameAt = [&](int step) {
        const auto i = static_cast<std::size_t>(step);
        // The direction comes from both neighbours, or at either end from the one there is. It
        // must not point straight up or down, or the cross product is zero and side becomes NaN.
        const vec3 way = glm::normalize(line_[std::min(i + 1, line_.size() - 1)] - line_[i ? i - 1 : 0]),
                   side = glm::normalize(glm::cross(vec3(0, 1, 0), way));
        // The wool gives way on both sides of the cut.
        const float gives = isCut ? 0.17f * glm::smoothstep(13.f, 0.f, static_cast<float>(std::abs(step - cutAt))) : 0;
        // The halves draw back in opposite directions, 0.17 each at the cut and nothing from 13
        // steps away on, which leaves a gap of 0.34.
        return Frame{line_[i] + way * (isEnd ? gives : -gives), way, side, glm::cross(way, side)};
    };
    // Odd rows are half a stitch, or two steps, apart from the even ones, which bends the grooves
    // into a V. The fourth power of u keeps the top flat and lets the height drop only near the
    // sides.
    std::vector<MeshFile> parts{gridNet(last - first, across, [&](int column, int row) {
        const int step = first + column;
        const Frame frame = frameAt(step);
        // Stitches like a V, five side by side
        const float u = 1 - 2 * static_cast<float>(row) / across, isMiddle = row % 2 ? 1.f : 0.f,
                    groove = std::abs(std::sin((static_cast<float>(step) / 4 + 0.5f * isMiddle) * glm::pi<float>())),
                    height = 0.055f * std::sqrt(std::max(0.f, 1 - u * u * u * u)) +
                             0.022f * groove * (0.4f + 0.6f * isMiddle);
        const vec3 stripe = (steps - step) / 10 % 2 ? cream : green;
        return NetPoint{frame.middle + frame.side * wide * u + frame.up * height,
                        stripe * (0.88f + 0.12f * std::min(groove * 1.6f, 1.f) * (0.5f + 0.5f * isMiddle))};
    })};
    const auto [middle, way, side, up] = frameAt(last);
    for (int fringe = 0; isEnd && fringe < 6; ++fringe) {
        const float u = (static_cast<float>(fringe) - 2.5f) / 2.9f;
        const vec3 from = middle + side * wide * u + up * 0.02f;
        parts.push_back(
            tube({from, from + way * 0.11f + side * 0.03f * u, from + way * 0.21f + side * 0.08f * u - up * 0.01f},
                 0.024f, fringe % 2 ? green : cream, 0.016f));
    }
    return merged(parts);
}

/// The belly with its zip shut, at each quarter, and open.
MeshFile zippedBelly(bool hasScarf) {
    // Each opening is built anew from the same counts of rows, columns, teeth and steps, so a
    // vertex stands for the same spot in all five shapes. A count that depended on part would
    // break this.
    const auto opened = [=](float part) {
        const Zip zip(part);
        std::vector<MeshFile> parts{merged({zip.skin(), zip.lining()}), zip.hardware()};
        if (hasScarf) parts.push_back(Scarf(zip).mesh());
        return layered(parts);
    };
    MeshFile mesh = shaped({{"shut", opened(0)},
                            {"quarter", opened(0.25f)},
                            {"half", opened(0.5f)},
                            {"most", opened(0.75f)},
                            {"open", opened(1)}});
    mesh.isClosed = false;
    return inField(std::move(mesh));
}

/// The scarf as it lies in the open zip, before and after the cut.
MeshFile scarf() {
    const Scarf wool(Zip(1));
    MeshFile mesh = shaped({{"whole", wool.mesh()}, {"cut", merged({wool.half(false, true), wool.half(true, true)})}});
    mesh.uvs.assign(mesh.colors.size(), vec2(0.5f));
    mesh.isClosed = false;
    return inField(std::move(mesh));
}

/// A label on a string, embroidered with a wish.
MeshFile label() {
    const vec3 thread = hex(0x5b6fd0);
    std::vector<MeshFile> parts{softBox({0.86f, 0.045f, 0.25f}, brass, 48),
                                placed(softBox({0.80f, 0.012f, 0.195f}, hex(0xfffaf0), 48), {0, 0.040f, 0}),
                                placed(softBox({0.035f, 0.01f, 0.035f}, turquoise), {-0.74f, 0.052f, 0})};
    using Strokes = std::vector<std::vector<vec2>>;
    // Each letter has its own cell, with the baseline at y = 0: small letters reach about 0.62,
    // the large s 0.94, and the tail of y goes down to -0.25. A space has no strokes.
    const Strokes s{{{0.44f, 0.80f},
                     {0.24f, 0.94f},
                     {0.05f, 0.74f},
                     {0.24f, 0.50f},
                     {0.45f, 0.25f},
                     {0.24f, 0.02f},
                     {0.03f, 0.16f}}},
        e{{{0.05f, 0.32f},
           {0.40f, 0.34f},
           {0.36f, 0.54f},
           {0.21f, 0.62f},
           {0.05f, 0.46f},
           {0.05f, 0.20f},
           {0.20f, 0.02f},
           {0.40f, 0.10f}}},
        y{{{0.05f, 0.60f}, {0.21f, 0.12f}}, {{0.39f, 0.60f}, {0.21f, 0.12f}, {0.07f, -0.25f}}},
        o{{{0.21f, 0.62f}, {0.04f, 0.32f}, {0.21f, 0.02f}, {0.39f, 0.32f}, {0.21f, 0.62f}}},
        u{{{0.06f, 0.60f}, {0.06f, 0.22f}, {0.20f, 0.02f}, {0.37f, 0.20f}, {0.38f, 0.60f}},
          {{0.38f, 0.60f}, {0.39f, 0.02f}}},
        n{{{0.06f, 0.60f}, {0.06f, 0.02f}}, {{0.06f, 0.38f}, {0.21f, 0.61f}, {0.37f, 0.42f}, {0.38f, 0.02f}}}, space;
    constexpr float size = 0.225f;
    float x = -0.60f;
    for (const Strokes& letter : {s, e, e, space, y, o, u, space, s, o, o, n}) {
        // The wish's second s is a small one.
        const bool isSmall = x > 0 && letter == s;
        // At 0.66 of its height the second s is 0.62 high, level with its neighbours. Subtracting
        // 0.42 centres the writing, and 0.056 puts the thread just over the plate, whose top is at
        // 0.052.
        for (const std::vector<vec2>& stroke : letter) {
            std::vector<vec3> places;
            for (const vec2& at : stroke)
                places.push_back(
                    {x + size * at.x * (isSmall ? 0.85f : 1), 0.056f, size * (at.y * (isSmall ? 0.66f : 1) - 0.42f)});
            parts.push_back(tube(Line::through(places).places(), 0.0155f, thread));
        }
        x += size * (letter.empty() ? 0.26f : 0.53f);
    }
    parts.push_back(
        tube(Line::through({{-0.74f, 0.06f, 0}, {-0.86f, 0.10f, 0.10f}, {-0.92f, 0.12f, 0.26f}, {-0.90f, 0.12f, 0.42f}})
                 .places(),
             0.018f, turquoise));
    return inField(merged(parts));
}

}  // namespace

// The list is built at the first call and kept, so the reference stays valid. The scarf's two
// pieces are the same halves that make up its cut shape.
const MeshMakers& zipMeshes() {
    static const MeshMakers meshes{
        {"place_zip", [] { return zippedBelly(false); }},
        {"place_zip_with_scarf", [] { return zippedBelly(true); }},
        {"scarf", scarf},
        {"scarf_inside", [] { return inField(Scarf(Zip(1)).half(false, true)); }},
        {"scarf_end", [] { return inField(Scarf(Zip(1)).half(true, true)); }},
        {"zip_label", {label, 0.0004f}},
    };
    return meshes;
}

}  // namespace tools

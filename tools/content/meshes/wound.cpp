#include "meshes/wound.h"

#include "engine/render/smooth_normals.h"
#include "meshes/limbs.h"

#include <glm/glm.hpp>
#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>
#include <string>

namespace tools {

using glm::vec2, glm::vec3, glm::vec4;

namespace {

/// What lies below a place of the net, which the surgeon sees upside down.
vec3 onLimb(const std::string& name, float x, float y) {
    const Limb& limb = limbNamed(name);
    const vec3 place = drop(limb.form, {x, 0.5f, -y}, {0, -1, 0});
    return {x, std::max(place.y, limb.floor), -y};
}

// How high the skin lies over what is below; x right, y up the screen. No higher than the scalpel can follow.

/// Its rim stands out.
float overButton(const vec2& at) {
    const float out = glm::distance(at, vec2(0, 0.025f)) / 0.38f;
    if (out <= 0.84f) return 0.115f + 0.025f * glm::smoothstep(0.58f, 0.74f, out);
    return out < 1.04f ? 0.140f - 0.045f * std::pow((out - 0.84f) / 0.20f, 2.f)
                       : 0.095f * std::exp(-(out - 1.04f) / 0.145f);
}

float overBall(const vec2& at) {
    const float out = glm::distance(at, vec2(0, 0.02f)) / 0.42f;
    return out < 0.93f ? 0.045f + 0.125f * std::sqrt(1 - out * out) : 0.091f * std::exp(-(out - 0.93f) / 0.28f);
}

float overBruise(const vec2& at) { return 0.125f * std::exp(-std::pow(glm::length(at / vec2(0.51f, 0.35f)), 3.2f)); }

float overCloud(const vec2& at) {
    return 0.115f * std::exp(-std::pow(glm::length((at - vec2(0, 0.05f)) / vec2(0.52f, 0.29f)), 3.2f));
}

/// One half of the hip stands higher than the other, and is cut there. On it are the halves of a bone, one above the
/// other; where they have broken, they stand out.
float overHip(const vec2& at) {
    const float up = at.y + 0.25f - 0.03f * at.x, side = glm::clamp(at.x / 0.08f, -1.f, 1.f), out = std::abs(at.x);
    const float step = 0.10f * glm::smoothstep(-0.07f, 0.04f, up) * (1 - glm::smoothstep(0.46f, 0.80f, up));
    const float aside = std::abs(at.y - 0.135f - 0.025f * side + 0.052f * out) -
                        glm::mix(0.05f, 0.115f, glm::smoothstep(0.36f, 0.46f, out));
    const float bone = (0.05f + 0.06f * glm::smoothstep(0.40f, 0.f, out)) * glm::smoothstep(0.03f, -0.05f, aside) *
                       glm::smoothstep(0.62f, 0.54f, out);
    return (step + bone) * glm::smoothstep(1.05f, 0.75f, glm::length(at / vec2(1.15f, 0.70f)));
}

/// Hardly.
float overLungs(const vec2& at) { return 0.055f * std::exp(-std::pow(glm::length(at / vec2(0.72f, 0.42f)), 3.2f)); }

/// Blown up, and as tight as its hoop.
float overDrum(const vec2& at) {
    const float out = glm::length(at / vec2(0.83f, 0.45f));
    return out < 1 ? 0.145f + 0.025f * (1 - out * out) : 0.145f * glm::smoothstep(1.10f, 1.f, out);
}

float over(const std::string& below, const vec2& at) {
    static const std::map<std::string, float (*)(const vec2&)> skins{
        {"Ball", overBall}, {"Bruise", overBruise}, {"Button", overButton}, {"Cloud", overCloud},
        {"Drum", overDrum}, {"Hip", overHip},       {"Lungs", overLungs}};
    if (below.empty()) return 0;
    const auto found = skins.find(below);
    if (found == skins.end()) throw std::runtime_error("no skin lies over a " + below);
    return found->second(at);
}

// What presses the skin up shows in the cut; x right, y up the screen.

vec3 felt(const vec2& at) {
    // The white curve goes on where it shows through the skin.
    const float turn = glm::radians(10.f), x = at.x, y = 0.02f - at.y;
    const vec2 q = vec2(std::cos(turn) * x - std::sin(turn) * y, std::sin(turn) * x + std::cos(turn) * y) / 0.42f;
    const float curve = std::abs(glm::distance(vec2(std::abs(q.x), q.y), vec2(1.02f, 0)) - 0.74f);
    return glm::mix(hex(0xfffdf2), hex(0xd9ec6c), glm::smoothstep(0.05f, 0.08f, curve));
}

struct Bulging {
    vec2 middle;
    float radius, round;
    vec3 (*colorAt)(const vec2& at);

    float partAt(const vec2& at) const { return glm::distance(at, middle) / radius; }
    /// 1 on it, and 0 beside it.
    float isAt(const vec2& at) const { return glm::smoothstep(1.f, 0.95f, partAt(at)); }
};

const Bulging* bulging(const std::string& below) {
    static const std::map<std::string, Bulging> things{{"Ball", {{0, 0.02f}, 0.40f, 0.10f, felt}}};
    const auto found = things.find(below);
    return found == things.end() ? nullptr : &found->second;
}

}  // namespace

float zigzagAt(float part) {
    // Beyond its ends the skin is whole.
    return std::asin(0.96f * std::sin(2.5f * glm::pi<float>() * part)) / 1.29f *
           glm::smoothstep(1.15f, 0.9f, std::abs(part));
}

float Wound::heightAt(float x, float y, float open) const {
    if (!on.empty()) return onLimb(on, x, y).y;
    const vec2 part = vec2(x, y) / vec2(width, height);
    return -bulge * glm::dot(part, part) / 2 + over(below, {x, -y}) * (1 - 0.75f * open);
}

bool Wound::goesAround() const { return !on.empty() && limbNamed(on).around; }

std::vector<vec3> Wound::laid(std::vector<vec3> net) const {
    if (goesAround()) std::ranges::transform(net, net.begin(), limbNamed(on).around);
    return net;
}

float Wound::beyond(float part) const { return on.empty() ? 0 : limbNamed(on).beyondNet * std::pow(part, 4.f); }

float Wound::gapeAt(float x) const {
    if (leavesAtEdge) return std::pow(partAt(x), 0.85f);
    // Blunt ends, like a pocket's.
    return std::sqrt(1 - std::pow(std::min(std::abs(x / cutLength), 1.f), 6.f));
}

float Wound::gapeBeside(float x, float away) const {
    if (leavesAtEdge) return gapeAt(x);
    constexpr int steps = 12;
    float sum = 0;
    for (int i = -steps; i <= steps; ++i) sum += gapeAt(x + 6 * away * away * static_cast<float>(i) / steps);
    return sum / (2 * steps + 1);
}

/// Rows gather near the seam, where the lips bulge.
vec3 Wound::skin(float x, int row, float middle, float open) const {
    const bool isLow = row <= skinRows;
    const float t =
        static_cast<float>(isLow ? skinRows - row : row - skinRows - insideRows) / static_cast<float>(skinRows);
    const float evenly = 0.35f * t + 0.65f * t * t,
                away = goesAround() ? evenly * limbNamed(on).girth : evenly * height + beyond(t),
                side = isLow ? -1.f : 1.f;
    const float share = open * gapeBeside(x, away), gape = cutWidth * share;
    // Never faster than the rows lie apart, or the skin would fold over.
    // A limb's edge is near, and fur would break there if it moved.
    const float still = on.empty() ? 0 : glm::smoothstep(0.15f, 0.30f, away);
    const float pushed = gape * std::exp(-away * std::min(firmness, 0.75f / std::max(gape, 0.01f))) * (1 - still);
    const float closed = middle * std::exp(-away * 2) + side * away, y = closed + side * pushed;
    // The skin sinks in a valley that is as wide as it is deep, so that it has no step at the cut's ends.
    const float sunken = share * std::exp(-std::pow(away / (0.24f * share + 0.02f), 2.f));
    // A torn edge moves with the skin.
    return {x, y, riseAt(x, leavesAtEdge ? closed : y, sunken)};
}

/// The inside hangs between the lips; it is folded to nothing in the closed seam.
vec3 Wound::lining(float x, int row, float middle, float open) const {
    constexpr float hem = 0.018f;
    const float s = 2 * static_cast<float>(row - skinRows) / static_cast<float>(insideRows) - 1,
                share = open / cutWidth;
    const float y = middle + open * std::sin(s * glm::half_pi<float>()) * (1 + 0.4f * (1 - std::abs(s)) * std::abs(s));
    const float hollow = std::pow(std::max(0.f, 1 - s * s), 0.6f);
    const Bulging* thing = bulging(below);
    const float filled = thing ? thing->isAt({x, -y}) : 0,
                dome = thing ? thing->round * std::sqrt(std::max(0.f, 1 - std::pow(thing->partAt({x, -y}), 2.f))) : 0;
    // Where the edge is torn, one sees past it.
    const float beyondEdge = leavesAtEdge ? 0.7f * glm::smoothstep(0.1f, 0.9f, partAt(x)) * (1 - s * s) : 0;
    return {x, y,
            riseAt(x, leavesAtEdge ? middle : y, share) - hem * share -
                depth * std::sqrt(share) * hollow * (1 - filled) + dome * share * std::sqrt(std::max(0.f, 1 - s * s)) -
                beyondEdge * share};
}

engine::Color Wound::colorAt(int row, const vec3& open) const {
    const float s = std::abs(2 * static_cast<float>(row - skinRows) / static_cast<float>(insideRows) - 1);
    const vec3 filling = glm::mix(hex(0xb7a6f5), hex(0xd9ceff), glm::smoothstep(0.15f, 0.85f, s)),
               color = glm::mix(filling, hex(0xeeeaff),
                                glm::smoothstep(leavesAtEdge ? 0.96f : 0.88f, leavesAtEdge ? 0.99f : 0.93f, s));
    if (const Bulging* thing = bulging(below)) {
        // The lips throw a shadow on it.
        const vec2 at(open.x, -open.y);
        const vec3 shaded =
            thing->colorAt(at) * glm::mix(vec3(1), vec3(0.74f, 0.70f, 0.72f), glm::smoothstep(0.45f, 0.9f, s));
        return opaque(glm::mix(color, shaded, thing->isAt(at) * glm::smoothstep(0.94f, 0.90f, s)));
    }
    return opaque(color);
}

vec4 Wound::furAround(const vec2& at) const {
    constexpr float step = 0.02f;
    const Limb& limb = limbNamed(on);
    const auto toBare = [&](const vec2& from) { return limb.toBare({from.x, 0, -from.y}); };
    const float away = toBare(at);
    if (away <= 0) return vec4(0);
    // It lies over the bare part, and hides where it begins.
    const vec2 slope(toBare(at + vec2(step, 0)) - away, toBare(at + vec2(0, step)) - away),
        inwards = glm::length(slope) > 1e-5f ? -glm::normalize(slope) : vec2(1, 0),
        way = glm::mix(vec2(1, 0), inwards, 0.85f * glm::smoothstep(0.30f, 0.05f, away));
    const vec3 ahead = limb.around(vec3(at + step * way, 0)) - limb.around(vec3(at - step * way, 0));
    return {glm::length(ahead) > 1e-5f ? glm::normalize(ahead) : vec3(1, 0, 0),
            glm::smoothstep(0.f, limb.fringe, away)};
}

vec4 Wound::furAt(const vec2& at) const {
    if (goesAround()) return furAround(at);
    if (!on.empty()) {
        constexpr float step = 0.02f;
        const Limb& limb = limbNamed(on);
        const auto toBare = [&](const vec2& from) { return limb.toBare(onLimb(on, from.x, from.y)); };
        const float away = toBare(at);
        // Where it falls off steeply, a corner lies below the cloth, but not the skin that leads to it.
        bool isSeen = false;
        for (const float dx : {0.f, -0.2f, 0.2f})
            for (const float dy : {0.f, -0.1f, 0.1f}) isSeen |= onLimb(on, at.x + dx, at.y + dy).y >= limb.lowestFur;
        if (away <= 0 || !isSeen) return glm::vec4(0);
        // It lies over the bare part, and hides where it begins.
        const vec2 slope(toBare(at + vec2(step, 0)) - away, toBare(at + vec2(0, step)) - away);
        const float alongLeg = limb.isCombedToToes ? -std::abs(at.y + 0.3f) : at.y + 0.3f;
        const vec3 usual = glm::normalize(vec3(at.x, alongLeg, -0.4f)),
                   inwards = glm::length(slope) > 1e-5f ? vec3(-glm::normalize(slope), 0) : usual;
        // Where that leads steeply up, it would go into the limb.
        const vec2 ahead = at + step * vec2(inwards);
        const float rise = (onLimb(on, ahead.x, ahead.y).y - onLimb(on, at.x, at.y).y) / step,
                    inwardly = 0.85f * glm::smoothstep(0.30f, 0.05f, away) * glm::smoothstep(3.5f, 1.5f, rise);
        return {glm::normalize(glm::mix(usual, inwards, inwardly)), glm::smoothstep(0.f, limb.fringe, away)};
    }
    const float toCloth = glm::length(at / vec2(windowLength, windowWidth));
    if (shavedLength <= 0 || toCloth > 1.03f) return glm::vec4(0);
    // Long hair would reach through the cloth.
    const float longest = 0.45f + 0.55f * glm::smoothstep(1.02f, 0.84f, toCloth);
    const float toShaved = acrossPatch(at / vec2(shavedLength, shavedWidth)),
                grown = glm::smoothstep(1.f, 1.1f, toShaved);
    // At the edge it is turned round, and lies over the skin.
    const float turn = glm::pi<float>() * glm::smoothstep(1.75f, 1.1f, toShaved);
    const vec2 out = glm::normalize(vec2(at.x, at.y * 1.3f)),
               way = std::cos(turn) * (out + vec2(0.25f, 0.3f)) + std::sin(turn) * vec2(-out.y, out.x);
    return {glm::normalize(vec3(way, 0)), grown * longest};
}

glm::vec4 Wound::markAt(int row, int column) const {
    const float x = columnAt(column), next = columnAt(column + 1), before = columnAt(column - 1);
    const bool isRight = row == skinRows, isLeft = row == rows() - skinRows;
    if ((!isRight && !isLeft) || std::abs(x) > cutLength) return glm::vec4(0);
    if (isRight && before < -cutLength) return {1, 1, 0, 1};
    if (isRight && next > cutLength) return {1, 0, 0, 1};
    return isRight ? glm::vec4(0, 1, 0, 1) : glm::vec4(0, 0, 1, 1);
}

bool Wound::isHole(int row) const {
    return leavesAtEdge && std::abs(2 * row - 1 - rows()) < static_cast<int>(0.86f * static_cast<float>(insideRows));
}

float Wound::partAt(float x) const { return glm::clamp((x / cutLength + 1) / 2, 0.f, 1.f); }

float Wound::columnAt(int column) const {
    // Columns stand closer in the middle, where the cut is, and closest at its blunt ends.
    const float step = 2 * static_cast<float>(column) / static_cast<float>(columns) - 1,
                x = (0.5f * step + 0.5f * step * step * step) * width + std::copysign(beyond(std::abs(step)), step),
                part = x / cutLength,
                nearer = std::abs(part) < 1.5f ? 0.12f * cutLength * std::sin(glm::two_pi<float>() * part) : 0;
    return x - nearer;
}

float Wound::middleAt(float x) const {
    return bend * std::sin(x / width * glm::pi<float>()) + zigzag * zigzagAt(x / cutLength);
}

std::vector<vec3> Wound::pose(float open) const {
    std::vector<vec3> vertices;
    for (int row = 0; row <= rows(); ++row)
        for (int column = 0; column <= columns; ++column) {
            const float x = columnAt(column);
            const bool isSkin = row <= skinRows || row >= rows() - skinRows;
            vertices.push_back(isSkin ? skin(x, row, middleAt(x), open)
                                      : lining(x, row, middleAt(x), cutWidth * open * gapeAt(x)));
        }
    return vertices;
}

void Wound::soften(std::vector<vec3>& normals) const {
    for (int round = 0; round < 4; ++round) {
        const std::vector<vec3> before = normals;
        const auto at = [&](int row, int column) { return row * (columns + 1) + column; };
        for (int row = 1; row < rows(); ++row)
            for (int column = 1; column < columns; ++column) {
                if (std::abs(2 * row - rows()) <= insideRows + 2) continue;
                vec3 sum(0);
                for (const int place : {at(row, column), at(row - 1, column), at(row + 1, column), at(row, column - 1),
                                        at(row, column + 1)})
                    sum += before[static_cast<std::size_t>(place)];
                if (glm::length(sum) > 0.1f) normals[static_cast<std::size_t>(at(row, column))] = glm::normalize(sum);
            }
    }
}

engine::MeshFile Wound::mesh() const {
    engine::MeshFile mesh;
    mesh.submeshes.resize(2);
    const std::vector<vec3> closed = pose(0), open = pose(1);
    mesh.channels = {{"fur", {}}, {"marks", {}}};
    const auto across = static_cast<std::uint32_t>(columns + 1);
    for (int row = 0; row <= rows(); ++row)
        for (int column = 0; column <= columns; ++column) {
            const bool isInside = row > skinRows && row < rows() - skinRows;
            const auto i = static_cast<std::uint32_t>(mesh.uvs.size());
            // The lining has its own picture: across the seam instead of over the body.
            vec2 place = glm::clamp(vec2(closed[i].x / width, closed[i].y / height), -1.f, 1.f) / 2.f + 0.5f;
            if (isInside) place.y = static_cast<float>(row - skinRows) / static_cast<float>(insideRows);
            mesh.uvs.push_back(place);
            mesh.colors.push_back(colorAt(row, open[i]));
            mesh.channels[0].values.push_back(isInside ? glm::vec4(0) : furAt(closed[i]));
            mesh.channels[1].values.push_back(markAt(row, column));
            if (row == 0 || column == 0 || isHole(row)) continue;
            auto& part = mesh.submeshes[row > skinRows && row <= rows() - skinRows ? 1 : 0];
            for (const std::uint32_t corner : {i - across - 1, i, i - 1, i - across - 1, i - across, i})
                part.push_back(corner);
        }
    for (const auto& [name, shape] : {std::pair("closed", &closed), std::pair("open", &open)}) {
        std::vector<vec3> vertices = laid(*shape), normals = engine::smoothNormals(vertices, mesh.submeshes);
        if (!on.empty()) soften(normals);
        mesh.shapes.push_back({name, std::move(vertices), std::move(normals)});
    }
    return mesh;
}

}  // namespace tools

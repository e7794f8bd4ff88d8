/*
 * Makes the plasters that cover a treated place: a flat cushion that follows the skin, or rolls of
 * gauze with a bow around a tail. `plasterFor` chooses between them by where the wound is. A
 * cushion is laid out flat, turned, and then lifted by a height function, for which `skinOf`
 * smooths a wound's skin and fur. The gauze is built with y up and turned at the end, so that z
 * leads out of the skin as it does for a cushion.
 */
#include "meshes/plasters.h"

#include "meshes/clay.h"
#include "meshes/limbs.h"
#include "meshes/nets.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>
#include <functional>
#include <vector>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// How high the skin lies in a wound's space.
using HeightAt = std::function<float(vec2)>;

/// A net of so many cells; its places and their uvs run from 0 to 1.
MeshFile net(int columns, int rows, const std::function<vec3(vec2)>& place, const std::function<vec2(vec2)>& uv) {
    return gridNet(rows, columns, [&](int row, int column) {
        const vec2 part = vec2(column, row) / vec2(columns, rows);
        return NetPoint{.place = place(part), .uv = uv(part)};
    });
}

// A long plaster gets a smaller share, so its pad does not grow with it: 0.24 of 1.0 is about as
// long as 0.36 of 0.72.
constexpr float padOfLong = 0.24f;

struct Size {
    vec2 half;
    // The turn is in degrees, and `middle` shifts the plaster along x.
    float turn = 6, middle = 0;
    /// The part of its length that the pad takes up in the middle.
    float pad = 0.36f;
};

// The part of the body counts before the cut, so even a long cut in an ear gets the small plaster.
// Both limits are exclusive: a cut of exactly 0.7 gets the middle size.
Size sizeFor(const Wound& wound) {
    if (wound.on == "Hoof" || wound.on == "SplitHoof") return {{0.43f, 0.155f}};
    if (wound.on.ends_with("Ear")) return {{0.36f, 0.14f}, 6, -0.11f};
    if (wound.cutLength > 0.7f) return {{1.0f, 0.215f}, 0, 0, padOfLong};
    if (wound.cutLength > 0.5f) return {{0.72f, 0.215f}, 0};
    return {{0.50f, 0.165f}};
}

/// A cushion with round ends and a raised pad, on what lies below.
MeshFile cushion(const HeightAt& below, const Size& size) {
    const vec2 half = size.half, way(std::cos(glm::radians(size.turn)), std::sin(glm::radians(size.turn)));
    // Denser at the edge.
    const auto spread = [](float part) { return std::sin((part - 0.5f) * glm::pi<float>()); };
    // The width stays full until half a width before the end, then shrinks to 0 at the tip. With
    // halves of 0.50 and 0.165 the rounding starts at x = 0.335. An exponent above 2 makes the end
    // blunter than a half circle.
    const auto flat = [=](vec2 part) {
        const float x = spread(part.x) * half.x, end = glm::clamp((std::abs(x) - half.x + half.y) / half.y, 0.f, 1.f);
        return vec2(x, spread(part.y) * half.y * std::sqrt(std::max(0.f, 1 - std::pow(end, 2.6f))));
    };
    const auto place = [&](vec2 part) {
        const vec2 q = flat(part), at = vec2(size.middle, 0) + q.x * way + q.y * vec2(-way.y, way.x);
        // `inside` is roughly how far a point lies from the rim, the nearer of side and end. Over
        // the last 0.025 the height follows a quarter circle down to 0, so the edge meets the skin
        // without a gap.
        const float toSide = half.y * std::sqrt(std::max(0.f, 1 - std::pow(std::abs(q.y) / half.y, 2.f))),
                    inside = std::min(flat({part.x, 1}).y - std::abs(q.y), half.x - half.y + toSide - std::abs(q.x)),
                    round = 1 - glm::clamp(inside / 0.025f, 0.f, 1.f);
        const vec2 toPad = vec2(size.pad, 0.68f) * half - glm::abs(q);
        const float pad = glm::smoothstep(-0.012f, 0.012f, std::min(toPad.x, toPad.y));
        return vec3(at, below(at) + 0.028f * std::sqrt(1 - round * round) + 0.022f * pad);
    };
    // Uses the flat place before it is turned and shifted, so the picture turns with the plaster.
    return net(56, 22, place, [&](vec2 part) { return 0.5f + vec2(0.5f, -0.5f) * flat(part) / half; });
}

HeightAt skinOf(const Wound& wound) {
    // Keeps a reference, so the wound has to outlive the returned function. The mean of five
    // heights bridges narrow ridges and cuts, and the length of the fur there lifts the plaster
    // above the hair.
    return [&wound](vec2 at) {
        float ground = 0;
        for (const vec2& step : {vec2(0), vec2(0.05f, 0), vec2(-0.05f, 0), vec2(0, 0.05f), vec2(0, -0.05f)})
            ground += wound.heightAt(at.x + step.x, at.y + step.y) / 5;
        return ground + 0.045f * wound.furAt(at).w;
    };
}

constexpr float bandageHalf = 0.45f;

/// Three turns around a tail, each over the end of the one before. `radii` are its height and width. Body space.
vec3 gauze(vec2 part, const std::function<vec3(float)>& middleAt, vec2 radii, float at) {
    // `within` runs from 0 to 1 in each of the three turns. The cap at 2.999 keeps the last column
    // in the third turn; a full 3 would give 0 and start a fourth.
    const float x = at + (2 * part.x - 1) * bandageHalf, within = glm::fract(std::min(3 * part.x, 2.999f)),
                angle = glm::two_pi<float>() * part.y, end = glm::smoothstep(0.93f, 1.f, std::abs(2 * part.x - 1));
    // Each turn is thickest at about 0.37 of its width and steps down where the next begins. At
    // both ends the roll is drawn in by 0.125 to close it against the tail.
    const float bulge = 0.022f * std::sin(glm::pi<float>() * std::pow(within, 0.7f)) -
                        0.012f * glm::smoothstep(0.86f, 1.f, within) - 0.125f * end;
    // A frame across the middle line. It needs a line that is never vertical, or the cross product
    // with y is zero. Angle 0 points down, which puts the seam underneath.
    const vec3 ahead = glm::normalize(middleAt(x + 0.05f) - middleAt(x - 0.05f)),
               aside = glm::normalize(glm::cross(ahead, vec3(0, 1, 0))), up = glm::cross(aside, ahead);
    return middleAt(x) + aside * std::sin(angle) * (radii.y + bulge) - up * std::cos(angle) * (radii.x + bulge);
}

Clay bow(const vec3& at) {
    // `m` mirrors the bow, so one loop and one ribbon end make both sides. The knot sits in the
    // middle and uses `p`.
    const vec3 p = at - vec3(0, 0.145f, -0.02f), m(std::abs(p.x), p.y, p.z), yellow = hex(0xffc84f);
    const float wide = glm::mix(0.05f, 0.125f, glm::smoothstep(0.04f, 0.24f, m.x));
    Clay clay;
    clay.add(ball(m, {0.17f, 0.03f, 0.03f}, {0.16f, 0.060f, wide}), yellow, 0.01f);
    // Hollows the loop before the ribbon end and the knot are added, so it does not cut into them.
    clay.carve(ball(m, {0.20f, 0.075f, 0.03f}, {0.10f, 0.045f, 0.55f * wide}), hex(0xf0a236), 0.06f);
    clay.add(limb(m, {0.02f, 0, -0.02f}, {0.15f, -0.045f, -0.21f}, 0.026f, 0.046f), yellow, 0.02f);
    return clay.add(ball(p, {0, 0.04f, 0.01f}, {0.062f, 0.058f, 0.070f}), yellow, 0.01f);
}

/// Rolls of gauze lie side by side around these places.
MeshFile bandage(const std::function<vec3(float)>& middleAt, vec2 radii, const std::vector<float>& rolls) {
    std::vector<MeshFile> gauzes;
    for (const float at : rolls)
        gauzes.push_back(
            net(54, 44, [&](vec2 part) { return gauze(part, middleAt, radii, at); }, [](vec2 part) { return part; }));
    // The bow has a fixed height, whatever the radii are. The top of the gauze, middle plus height
    // radius, therefore has to come out near it, as -0.40 + 0.49 = 0.09 does.
    const MeshFile turns = merged(gauzes),
                   ribbon = mould(bow, {-0.40f, -0.05f, -0.35f}, {0.40f, 0.30f, 0.25f}, 0.011f, 0.2f);
    return placed(layered({turns, ribbon}), vec3(0), {90, 0, 0});
}

}  // namespace

MeshFile plasterFor(const Wound& wound) {
    return wound.on == "Tail" ? bandage([](float x) { return vec3(x, tailHeight, 0); }, vec2(0.39f), {0})
                              : cushion(skinOf(wound), sizeFor(wound));
}

MeshFile brokenTailPlaster() {
    // Each roll reaches 0.45 to both sides, so these two overlap by 0.08 in the middle.
    return bandage([](float x) { return vec3(x, -0.40f, 0); }, {0.49f, 0.58f}, {-0.41f, 0.41f});
}

MeshFile plasterOn(const HeightAt& heightAt, vec2 half, float turn) { return cushion(heightAt, {half, turn}); }

MeshFile closingPlaster(bool isLong) {
    // A made-up wound that only lends its curve. It may be local, because the cushion is finished
    // before it goes.
    Wound belly;
    belly.bulge = 0.5f;
    return cushion(skinOf(belly), isLong ? Size{{1.27f, 0.24f}, 2, 0, padOfLong} : Size{{0.72f, 0.215f}});
}

}  // namespace tools

/*
 * Builds a cloth as rings between a window's edge and an outer edge, with seams laid on as tubes.
 * Net, hem and stitches take their places from Cloth::at, so they share the same folds and
 * heights. drapeOver makes a height function for such a cloth: it samples a form from above once,
 * smooths the samples and afterwards only reads between them.
 */
#include "meshes/cloth.h"

#include "meshes/nets.h"

#include <glm/gtc/constants.hpp>

#include <cmath>
#include <memory>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

vec3 Cloth::at(float angle, float out) const {
    const vec2 way(std::cos(angle), std::sin(angle));
    // With straight edges, it is a rectangle with round corners.
    const auto edge = [&](const vec2& half, float square) {
        // The factor pushes the circle out towards the corners. At 45 degrees, a squareness of 6
        // reaches 0.89 of the half size on both axes, 2 only 0.71.
        return half * way *
               std::pow(std::pow(std::abs(way.x), square) + std::pow(std::abs(way.y), square), -1 / square);
    };
    const vec2 place =
        glm::mix(window + edge(windowSize, windowSquareness), (low + high + edge(high - low, squareness)) / 2.f, out);
    // The angle is multiplied by whole numbers, so the wave meets itself after a full turn. Up to
    // 0.35 of the way out the cloth has no folds.
    const float fold = folds * std::sin(angle * 17 + std::sin(angle * 3) * 2) * glm::smoothstep(0.35f, 1.f, out);
    return {place.x, height(place) + fold, place.y};
}

MeshFile Cloth::mesh() const {
    return gridNet(rings, around, [this](int ring, int step) {
        const vec3 place = at(glm::two_pi<float>() * static_cast<float>(step) / static_cast<float>(around),
                              static_cast<float>(ring) / static_cast<float>(rings));
        return NetPoint{.place = place, .uv = {place.x, place.z}};
    });
}

MeshFile Cloth::hem(float out, float radius, const vec3& color) const {
    constexpr int steps = 160;
    std::vector<vec3> places;
    // The last place repeats the first, which closes the ring.
    for (int i = 0; i <= steps; ++i) places.push_back(at(glm::two_pi<float>() * static_cast<float>(i) / steps, out));
    return tube(places, radius, color);
}

MeshFile Cloth::stitches(float out, int count, float radius, const vec3& color) const {
    std::vector<MeshFile> all;
    for (int i = 0; i < count; ++i) {
        std::vector<vec3> places;
        for (int j = 0; j <= 3; ++j) {
            // Three steps of 0.17 cover 0.51 of a stitch's share, so the rest stays a gap.
            const float part = (static_cast<float>(i) + 0.17f * static_cast<float>(j)) / static_cast<float>(count);
            places.push_back(at(glm::two_pi<float>() * part, out));
        }
        all.push_back(tube(places, radius, color));
    }
    return merged(all);
}

std::function<float(const vec2&)> drapeOver(const Form& form, vec2 low, vec2 high, float top, int blur) {
    constexpr int side = 72;
    constexpr float thickness = 0.05f, lowest = 0.07f;
    auto heights = std::make_shared<std::vector<float>>(side * side);
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            const vec2 at = low + (high - low) * vec2(x, y) / (side - 1.f);
            (*heights)[y * side + x] = std::max(lowest, drop(form, {at.x, top, at.y}, {0, -1, 0}).y);
        }
    // These heights stay the floor while smoothing, so the cloth bridges hollows but never sinks
    // into the form.
    const std::vector<float> bare = *heights;
    for (int pass = 0; pass < blur; ++pass) {
        // Averages read the previous pass only, so the order of the loops doesn't matter. Border
        // samples keep their heights.
        const std::vector<float> old = *heights;
        for (int y = 1; y + 1 < side; ++y)
            for (int x = 1; x + 1 < side; ++x) {
                const int i = y * side + x;
                (*heights)[i] = std::max(bare[i], (old[i - 1] + old[i + 1] + old[i - side] + old[i + side]) / 4);
            }
    }
    return [=](const vec2& at) {
        // The clamp keeps the cell at 70 or less, so its neighbour 71 still exists; places outside
        // get the border's height. `low` and `high` must differ on both axes.
        const vec2 g = glm::clamp((at - low) / (high - low), 0.f, 0.9999f) * (side - 1.f);
        const int x = static_cast<int>(g.x), y = static_cast<int>(g.y);
        const vec2 f = g - vec2(x, y);
        const auto h = [&](int a, int b) { return (*heights)[(y + b) * side + x + a]; };
        return glm::mix(glm::mix(h(0, 0), h(1, 0), f.x), glm::mix(h(0, 1), h(1, 1), f.x), f.y) + thickness;
    };
}

}  // namespace tools

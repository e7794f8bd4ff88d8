#include "meshes/limbs.h"
#include "meshes/nets.h"
#include "meshes/opened_limb.h"
#include "meshes/operation_meshes.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

/// Of a tail whose rest is another mesh: it begins inside of that.
MeshFile curledEnd(const vec3& from, const vec2& half) {
    constexpr int columns = 90, around = 30;
    return gridNet(columns, around, [&](int column, int row) {
        const float part = static_cast<float>(column) / columns,
                    angle = seenAround * (2 * static_cast<float>(row) / around - 1),
                    out = glm::mix(0.8f, 1.f, glm::smoothstep(0.f, 0.10f, part));
        return NetPoint{from + onCurledEnd(part, angle, half * out), hex(0xffc8b8), vec4(aheadOnCurledEnd(part), 1)};
    });
}

/// A place of a broken tail's unrolled skin, and one above it.
vec3 onTail(vec2 at, float above) {
    const float tip = glm::clamp((at.x - 1.75f) / 0.45f, 0.f, 1.f), r = std::sqrt(1 - tip * tip);
    const float bend = at.x < -1.5f ? -0.16f * (at.x + 1.5f) * (at.x + 1.5f) : 0;
    const float angle = at.y / 0.98f;
    return {at.x, -0.80f + (0.80f * r + above) * std::cos(angle), bend + (0.98f * r + above) * std::sin(angle)};
}

MeshFile tail() {
    return OpenedLimb{onTail, {-5.1f, -2.1f}, {2.2f, 2.1f}, {1.62f, 0.56f}}.mesh(
        {curledEnd({1.82f, -0.80f, 0}, {0.80f, 0.98f})});
}

// A tail that a door has bent

/// It comes from the left, and has a corner of so many degrees.
class KinkedTail {
public:
    /// Straight, it can swing.
    explicit KinkedTail(float angle, float swing = 0) : angle_(angle), swing_(swing) {}

    MeshFile mesh() const;
    /// Behind its tip, as long as that swings.
    static MeshFile arcs();

private:
    /// A place on the skin, so far beyond the corner and so far around from its upper side.
    vec3 at(float beyond, float around) const;
    /// The same for a place that is so far aside.
    vec3 lying(float beyond, float aside, float high) const;

    static constexpr float start = -6.6f, tip = 2.25f;
    float angle_, swing_;
};

vec3 KinkedTail::lying(float beyond, float aside, float high) const {
    const float bent = angle_ / 90, turn = glm::radians(beyond > 0 ? angle_ : 0.f);
    // Both parts meet in a slanting plane.
    const float lean = aside * std::tan(glm::radians(angle_) / 2) *
                       std::pow(std::max(0.f, 1 - std::abs(beyond) / 1.5f), 1.7f),
                along = beyond + (beyond > 0 ? lean : -lean);
    // Its outer side is round there.
    const bool isAroundCorner = beyond > 0 ? along < 0 : along > 0;
    const float round = isAroundCorner ? std::abs(aside) / glm::length(vec2(along, aside)) : 1;
    // It curls towards its tip.
    const float curl = 0.11f * std::pow(std::max(beyond, 0.f), 2.f);
    const vec2 corner = glm::mix(vec2(-0.30f, -0.02f), vec2(0.70f, -0.36f), bent),
               ahead(std::cos(turn), std::sin(turn)), left(-ahead.y, ahead.x),
               place = corner + round * (along * ahead + aside * left) + curl * left;
    const float grown = glm::smoothstep(-3.2f, tip, beyond);
    return {place.x, high, place.y + swing_ * grown * std::sin(2.5f * (beyond + 0.25f))};
}

vec3 KinkedTail::at(float beyond, float around) const {
    const float away = std::abs(beyond), bent = angle_ / 90, end = std::max(0.f, 1 - (tip - beyond) / 0.50f),
                thick = 1.05f - 0.65f * glm::smoothstep(-1.2f, tip, beyond),
                radius = 0.34f * thick * std::sqrt(std::max(0.f, 1 - end * end)),
                fold = 1 + bent * (0.10f * std::exp(-std::pow((away - 0.24f) / 0.10f, 2.f)) -
                                   0.42f * std::exp(-std::pow(beyond / 0.075f, 2.f)));
    return lying(beyond, radius * std::sin(around), radius * fold * std::cos(around) - 0.50f);
}

MeshFile KinkedTail::mesh() const {
    // The skin is finer beside the corner.
    std::vector<float> columns;
    for (float beyond = start; beyond < tip;
         beyond += glm::mix(0.018f, 0.13f, glm::smoothstep(0.f, 0.9f, std::abs(beyond))))
        columns.push_back(std::min(beyond, tip));
    for (const float last : {0.10f, 0.05f, 0.02f, 0.005f, 0.f}) columns.push_back(tip - last);
    std::ranges::sort(columns);
    constexpr int around = 30;
    return asPlace({gridNet(static_cast<int>(columns.size()) - 1, around, [&](int column, int row) {
        const float beyond = columns[static_cast<std::size_t>(column)],
                    angle = seenAround * (2 * static_cast<float>(row) / around - 1);
        const vec3 place = at(beyond, angle), ahead = at(std::min(beyond + 0.02f, tip + 0.01f), angle) - place;
        const vec3 way = glm::length(ahead) > 1e-4f ? glm::normalize(ahead) : vec3(1, 0, 0);
        return NetPoint{place, hex(0xffc8b8), vec4(way, 1)};
    })});
}

MeshFile KinkedTail::arcs() {
    std::vector<MeshFile> all;
    const KinkedTail tail(0);
    for (const float radius : {0.66f, 0.85f})
        for (const float side : {-1.f, 1.f}) {
            std::vector<vec3> places;
            for (int i = 0; i <= 12; ++i) {
                const float angle = side * glm::radians(28 + 44 * static_cast<float>(i) / 12);
                places.push_back(tail.lying(tip - 0.4f + radius * std::cos(angle), radius * std::sin(angle), -0.3f));
            }
            all.push_back(tube(places, 0.042f, vec3(1)));
        }
    return inField(merged(all));
}

MeshFile kinkedTail() { return shaped({{"corner", KinkedTail(90).mesh()}, {"pulled", KinkedTail(60).mesh()}}); }

/// As soon as it is let go. Its first shape is the one in which fur grows.
MeshFile looseTail() {
    return shaped({{"straight", KinkedTail(0).mesh()},
                   {"pulled", KinkedTail(60).mesh()},
                   {"half", KinkedTail(30).mesh()},
                   {"swung", KinkedTail(0, 0.24f).mesh()}});
}

}  // namespace

const MeshMakers& tailMeshes() {
    static const MeshMakers meshes{{"place_tail", tail},
                                   {"kinked_tail", kinkedTail},
                                   {"loose_tail", looseTail},
                                   {"boing", [] { return KinkedTail::arcs(); }}};
    return meshes;
}

}  // namespace tools

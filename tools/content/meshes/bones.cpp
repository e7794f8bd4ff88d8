#include "meshes/growths.h"
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"
#include "meshes/places.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>
#include <functional>
#include <vector>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

const vec3 broken = hex(0xffc58f);

/// Around the origin, along x, with a blush where its face belongs.
Clay wholeBone(const vec3& p) {
    Clay clay;
    const vec3 m(std::abs(p.x), p.y, std::abs(p.z));
    clay.add(limb(p, {-1.2f, 0, 0}, {1.2f, 0, 0}, 0.235f, 0.235f), hex(0xffefd2), 0.01f);
    clay.add(ball(m, {1.32f, 0, 0.19f}, {0.28f, 0.26f, 0.25f}), hex(0xffefd2), 0.10f);
    blush(clay, p, {-1.12f, 0, 0}, 0.40f);
    return clay;
}

/// Three small bones on a string.
Clay tailBones(const vec3& p) {
    Clay clay;
    clay.add(limb(p, {-1.3f, -0.02f, 0}, {1.3f, -0.02f, 0}, 0.07f, 0.07f), hex(0xffb59a), 0.01f);
    const auto addBone = [&](float from, float to, float size) {
        // The string shows between them.
        from += 0.03f, to -= 0.03f;
        const float shaft = 0.15f * size, knob = 0.18f * size;
        Clay small;
        small.add(limb(p, {from + knob, 0, 0}, {to - knob, 0, 0}, shaft, shaft), hex(0xffefd2), 0.01f);
        const vec3 m(p.x < (from + to) / 2 ? p.x : from + to - p.x, p.y, std::abs(p.z));
        small.add(ball(m, {from + knob, 0, shaft}, vec3(knob)), hex(0xffefd2), 0.06f);
        clay.add(small.distance, small.color, 0.01f);
    };
    addBone(-1.60f, -0.44f, 1.10f);
    addBone(-0.44f, 0.64f, 1);
    addBone(0.64f, 1.58f, 0.88f);
    blush(clay, p, {-1.02f, 0, 0.02f}, 0.36f);
    return clay;
}

/// Something that breaks, and where its face is.
struct Whole {
    Form form;
    vec3 face;
    float faceSize;
};
const Whole longBone{wholeBone, {-1.12f, 0, 0}, 0.40f}, tailBone{tailBones, {-1.02f, 0, 0.02f}, 0.36f};

/// A part of the stripe that runs over all pieces of a bone, and shows how they belong together.
MeshFile stripe(const Form& form, const std::function<float(const vec3&)>& from,
                const std::function<float(const vec3&)>& to) {
    return gridNet(24, 4, [&](int column, int row) {
        const float aside = 0.11f * (static_cast<float>(row) / 4 - 0.5f);
        const auto onBone = [&](float x) { return drop(form, {x, 0.8f, 0.11f * x + aside}, {0, -1, 0}); };
        const vec3 first = onBone(from(onBone(0))), last = onBone(to(onBone(0)));
        return NetPoint{onBone(glm::mix(first.x, last.x, static_cast<float>(column) / 24)) + vec3(0, 0.008f, 0),
                        hex(0xff7d80)};
    });
}

/// One of several pieces that fit each other, around its own middle. Submesh 0 is bone, 1 marrow and, where it has
/// one, 2 its face.
MeshFile bonePiece(int piece, int count, const Whole& whole = longBone) {
    constexpr float first = -0.42f, end = 0.95f, outside = 9, length = 1.55f;
    const auto cutAt = [=](int cut) {
        if (cut == 0) return -outside;
        if (cut == count) return outside;
        return count == 2 ? 0.1f : first + (end - first) * static_cast<float>(cut - 1) / static_cast<float>(count - 2);
    };
    const float low = cutAt(piece), high = cutAt(piece + 1);
    const auto zigzag = [](const vec3& p) {
        return 0.15f * std::abs(glm::fract(p.z * 1.6f + p.y * 0.6f + 0.25f) - 0.5f) * 2 - 0.075f;
    };
    const Form form = [=, &whole](const vec3& p) {
        Clay clay = whole.form(p);
        clay.carve(p.x - low - zigzag(p) - 0.014f, broken, 0.05f);
        return clay.carve(high + zigzag(p) - 0.014f - p.x, broken, 0.05f);
    };
    MeshFile mesh = mould(form, {-1.75f, -0.4f, -0.6f}, {1.75f, 0.4f, 0.6f}, 0.026f, 0.35f);
    const std::vector<vec3>& vertices = mesh.shapes[0].vertices;
    for (const vec3& at : vertices) mesh.uvs.push_back({at.x / 3.6f + 0.5f, at.z / 3.6f + 0.5f});
    const auto isMarrow = [&](std::uint32_t corner) {
        const vec3& at = vertices[corner];
        const float across = at.x - zigzag(at);
        return std::min(std::abs(across - low), std::abs(across - high)) < 0.035f;
    };
    const std::vector<std::uint32_t> all = std::move(mesh.submeshes[0]);
    mesh.submeshes.assign(2, {});
    for (std::size_t i = 0; i < all.size(); i += 3) {
        auto& part = mesh.submeshes[isMarrow(all[i]) && isMarrow(all[i + 1]) && isMarrow(all[i + 2]) ? 1 : 0];
        part.insert(part.end(), all.begin() + static_cast<std::ptrdiff_t>(i),
                    all.begin() + static_cast<std::ptrdiff_t>(i) + 3);
    }
    std::vector<MeshFile> marks;
    if (piece == 0) marks.push_back(face(form, whole.face, whole.faceSize, Mood::Happy));
    if (count == 3)
        marks.push_back(stripe(
            whole.form, [&](const vec3& p) { return piece == 0 ? -0.84f : low + zigzag(p) + 0.03f; },
            [&](const vec3& p) { return piece == 2 ? 1.18f : high + zigzag(p) - 0.03f; }));
    if (!marks.empty()) mesh = layered({mesh, merged(marks)});
    const float middle = (std::max(low, -length) + std::min(high, length)) / 2;
    return inField(placed(std::move(mesh), {-middle, 0, 0}));
}

/// So long is half of it between its screws.
MeshFile bonePlate(float half, const std::vector<float>& screwPlaces) {
    const vec3 metal = hex(0x93b9f7);
    return inField(mould(
        [=](const vec3& q) {
            const vec3 p(q.x, q.y + 1.4f * q.z * q.z, q.z);
            Clay clay;
            clay.add(slab(p, vec3(0), {half, 0.045f, 0.13f}, 0.04f), metal, 0.01f);
            for (const float x : screwPlaces) clay.add(slab(p, {x, 0, 0}, {0.17f, 0.045f, 0.19f}, 0.04f), metal, 0.05f);
            for (const float x : screwPlaces)
                clay.carve(ball(p, {x, 0.06f, 0}, {0.10f, 0.06f, 0.10f}), hex(0x6d86cf), 0.02f);
            clay.distance *= 0.8f;
            return clay;
        },
        {-0.9f, -0.2f, -0.3f}, {0.9f, 0.12f, 0.3f}, 0.018f, 0.25f));
}

/// Its head is at the origin.
MeshFile boneScrew() {
    const vec3 gold = hex(0xffd76a), slot = hex(0xd99a3a);
    return inField(mould(
        [=](const vec3& p) {
            Clay clay;
            const float thread = 0.012f * std::sin(p.y * 90 + std::atan2(p.z, p.x));
            clay.add(limb(p, {0, -0.34f, 0}, {0, 0, 0}, 0.018f, 0.05f) - thread, gold, 0.01f);
            clay.add(ball(p, vec3(0), {0.125f, 0.065f, 0.125f}), gold, 0.01f);
            clay.carve(slab(p, {0, 0.07f, 0}, {0.085f, 0.04f, 0.02f}, 0.01f), slot, 0.01f);
            return clay.carve(slab(p, {0, 0.07f, 0}, {0.02f, 0.04f, 0.085f}, 0.01f), slot, 0.01f);
        },
        {-0.2f, -0.45f, -0.2f}, {0.2f, 0.15f, 0.2f}, 0.012f, 0.2f));
}

/// A leg that was made straight along x, and then bent in three places. Pulled by 1, it is straight again.
class BentLeg {
public:
    explicit BentLeg(float pulled) : pulled_(pulled) {
        vec2 at(glm::mix(-4.7f, -4.8f, pulled) - 0.8f * pulled * (1 - pulled), glm::mix(-1.14f, -0.02f, pulled));
        // It comes from out of the picture, also when the surgeon leans back.
        at -= 1.4f * vec2(std::cos(turnAt(first)), std::sin(turnAt(first)));
        for (float x = first; x < last; x += step) {
            places_.push_back(at);
            at += step * vec2(std::cos(turnAt(x + step / 2)), std::sin(turnAt(x + step / 2)));
        }
    }
    /// Where a place of the straight leg lies.
    vec3 at(const vec3& p) const;
    MeshFile mesh() const { return merged({skinAndSock(), knee(-1.15f, -1, 0.40f), knee(0.15f, 1, 0.36f)}); }

    static constexpr float first = -6.6f, last = 2.3f;

private:
    float turnAt(float x) const {
        const auto bend = [x](float middle, float length, float angle) {
            return angle * glm::smoothstep(middle - length / 2, middle + length / 2, x);
        };
        return (1 - pulled_) *
               glm::radians(36 + bend(-2.55f, 1, -80) + bend(-1.15f, 0.4f, 92) + bend(0.15f, 0.4f, -80));
    }
    MeshFile skinAndSock() const;
    MeshFile knee(float x, float side, float radius) const;

    static constexpr float step = 0.02f;
    float pulled_;
    std::vector<vec2> places_;
};

vec3 BentLeg::at(const vec3& p) const {
    const float along = glm::clamp((p.x - first) / step, 0.f, static_cast<float>(places_.size()) - 1.01f);
    const auto before = static_cast<std::size_t>(along);
    const vec2 middle = glm::mix(places_[before], places_[before + 1], along - static_cast<float>(before));
    const float turn = turnAt(p.x), curve = (turnAt(p.x + 0.01f) - turnAt(p.x - 0.01f)) / 0.02f;
    // The inner side of a bend is squeezed.
    const float aside = p.z / (1 + 1.04f * std::max(curve * p.z, 0.f));
    return {middle.x - std::sin(turn) * aside, p.y, middle.y + std::cos(turn) * aside};
}

/// The sock fits paws and hooves.
MeshFile BentLeg::skinAndSock() const {
    constexpr int onLeg = 132, onSock = 66, around = 28;
    constexpr float cuff = 0.72f, toes = 2.2f;
    return gridNet(onLeg + onSock, around, [&](int column, int row) {
        const bool isSock = column > onLeg;
        const float x = isSock ? glm::mix(cuff, toes, static_cast<float>(column - onLeg - 1) / (onSock - 1))
                               : glm::mix(first, cuff + 0.02f, static_cast<float>(column) / onLeg),
                    angle = glm::radians(125.f) * (2 * static_cast<float>(row) / around - 1);
        float radius = glm::mix(0.56f, 0.36f, glm::smoothstep(-3.6f, 0.2f, x)), high = radius;
        vec3 color = hex(0xffc8b8);
        if (isSock) {
            const float end = std::sqrt(
                            std::max(0.f, 1 - std::pow(glm::clamp((x - 1.55f) / (toes - 1.55f), 0.f, 1.f), 2.f))),
                        isCuff = glm::smoothstep(0.f, 0.04f, x - cuff) * glm::smoothstep(0.24f, 0.20f, x - cuff),
                        rib = 0.008f * std::sin(static_cast<float>(row) * glm::half_pi<float>());
            radius = (glm::mix(0.40f, 0.58f, glm::smoothstep(1.0f, 1.6f, x)) + 0.08f * isCuff + rib) * end;
            high = (glm::mix(0.40f, 0.46f, glm::smoothstep(1.0f, 1.6f, x)) + 0.08f * isCuff + rib) * end;
            const bool isPlain = x < cuff + 0.23f || x > 1.86f;
            color = isPlain                                            ? hex(0xffc84f)
                    : static_cast<int>((x - cuff - 0.23f) / 0.17f) % 2 ? hex(0x5b8def)
                                                                       : hex(0xfff4e2);
        }
        const vec3 straight(x, high * std::cos(angle), radius * std::sin(angle)), place = at(straight);
        const float toKnee = std::min(glm::distance(vec2(x, straight.z), {-1.15f, -0.27f}),
                                      glm::distance(vec2(x, straight.z), {0.15f, 0.27f}));
        return NetPoint{place - vec3(0, 0.5f, 0), color,
                        vec4(glm::normalize(at(straight + vec3(0.02f, 0, 0)) - place + vec3(0, 0.004f, 0)),
                             isSock ? 0.f : glm::smoothstep(0.22f, 0.38f, toKnee))};
    });
}

/// A knee that doesn't belong there, and knows it. Once somebody pulls, it is afraid; at last it is gone.
MeshFile BentLeg::knee(float x, float side, float radius) const {
    const Form form = [](const vec3& p) { return Clay().add(glm::length(p) - 1, hex(0xffa9a6), 0.01f); };
    const float afraid = std::min(2 * pulled_, 1.f), gone = std::max(2 * pulled_ - 1, 0.f);
    const auto faceOf = [&](Mood mood, const vec2& gaze, float size) {
        return placed(rascalFace(form, {0, 0.98f, -0.12f}, 1.42f, mood, gaze), vec3(0), vec3(0), vec3(size));
    };
    const MeshFile body = ringNet(14, 32, [](int ring, float angle) {
        const float down = 2.3f * static_cast<float>(ring) / 13;
        return NetPoint{{std::cos(angle) * std::sin(down), std::cos(down), std::sin(angle) * std::sin(down)},
                        hex(0xffa9a6)};
    });
    // The face that doesn't fit is inside.
    return placed(merged({body, faceOf(Mood::Cross, {0, 0}, glm::mix(1.f, 0.86f, afraid)),
                          faceOf(Mood::Frightened, {0.8f, -0.3f}, glm::mix(0.93f, 1.06f, afraid))}),
                  at({x, 0.20f * (1 - gone), 0.27f * side * (1 - gone)}) - vec3(0, 0.5f, 0), vec3(0),
                  vec3(radius * (1 - 0.45f * pulled_)));
}

MeshFile legWithKnees() {
    MeshFile mesh;
    for (const auto& [name, pulled] : {std::pair("bent", 0.f), std::pair("pulled", 0.5f), std::pair("straight", 1.f)}) {
        MeshFile posed = asPlace({BentLeg(pulled).mesh()});
        posed.shapes[0].name = name;
        if (mesh.shapes.empty())
            mesh = std::move(posed);
        else
            mesh.shapes.push_back(std::move(posed.shapes[0]));
    }
    return mesh;
}

/// Everybody has signed it.
MeshFile signedCast() {
    constexpr vec2 half(1.95f, 1.25f);
    const auto heightAt = [=](const vec2& at) {
        const float across = at.y / half.y;
        return restAt(at) - 0.05f + 0.30f * std::sqrt(std::max(0.f, 1 - across * across)) +
               0.012f * std::abs(std::sin(5 * (at.x + 0.25f * at.y)));
    };
    const Form form = [=](const vec3& p) { return Clay().add(0.7f * (p.y - heightAt({p.x, p.z})), vec3(1), 0.01f); };
    std::vector<MeshFile> parts{gridNet(96, 36, [&](int column, int row) {
        const vec2 at = half * vec2(static_cast<float>(column) / 48 - 1,
                                    std::sin(glm::half_pi<float>() * (static_cast<float>(row) / 18 - 1)));
        return NetPoint{{at.x, heightAt(at), at.y}, hex(0xfffaf2)};
    })};
    const auto line = [&](const std::vector<vec2>& places, float radius, const vec3& color) {
        std::vector<vec3> on;
        for (const vec2& at : places) on.push_back({at.x, heightAt(at) + 0.01f, at.y});
        parts.push_back(tube(on, radius, color));
    };
    for (const float side : {-1.f, 1.f}) {
        std::vector<vec2> end;
        for (int i = 0; i <= 24; ++i)
            end.push_back(half * vec2(side, std::sin(glm::half_pi<float>() * (static_cast<float>(i) / 12 - 1))));
        line(end, 0.085f, hex(0xffc84f));
    }
    const auto paw = [&](const vec2& at, float size, float turn, const vec3& color) {
        const float c = std::cos(glm::radians(turn)), s = std::sin(glm::radians(turn));
        const auto pad = [&](const vec2& from, const vec2& wide) {
            const vec2 to = at + size * vec2(c * from.x - s * from.y, s * from.x + c * from.y);
            parts.push_back(disc(form, {to.x, heightAt(to), to.y}, wide * size, color, 0.014f));
        };
        pad({0, -0.12f}, {0.34f, 0.27f});
        for (const vec2& toe : {vec2(-0.42f, 0.18f), vec2(-0.15f, 0.40f), vec2(0.15f, 0.40f), vec2(0.42f, 0.18f)})
            pad(toe, {0.12f, 0.15f});
    };
    const auto scrawl = [&](const vec2& from, const vec3& color) {
        std::vector<vec2> way;
        for (int i = 0; i <= 30; ++i) {
            const float t = static_cast<float>(i) / 30;
            way.push_back(from + vec2(0.62f * t, 0.07f * (1 - 0.5f * t) * std::sin(26 * t)));
        }
        line(way, 0.018f, color);
    };
    const vec3 coral = hex(0xff6673), violet = hex(0x946beb), blue = hex(0x4d85f2), orange = hex(0xff9929),
               green = hex(0x40ad80);
    paw({-1.25f, 0.12f}, 0.62f, 14, coral);
    scrawl({-1.58f, -0.36f}, coral);
    paw({-0.38f, -0.52f}, 0.42f, -11, blue);
    paw({1.10f, 0.16f}, 0.56f, -13, green);
    scrawl({0.82f, -0.30f}, green);
    // A hoof, a bird, and a mouse that walked over it
    for (const float side : {-1.f, 1.f})
        parts.push_back(
            disc(form, {-0.36f + 0.10f * side, heightAt({-0.36f, 0.36f}), 0.36f}, {0.08f, 0.19f}, violet, 0.014f));
    for (const vec2& toe : {vec2(-0.17f, 0.20f), vec2(0, 0.27f), vec2(0.17f, 0.20f), vec2(0, -0.14f)})
        line({vec2(0.34f, 0.05f), vec2(0.34f, 0.05f) + toe}, 0.026f, orange);
    for (int i = 0; i < 4; ++i)
        paw({0.22f + 0.22f * static_cast<float>(i), i % 2 ? -0.66f : -0.78f}, 0.15f, -80, coral);
    return asWound(merged(parts));
}

}  // namespace

const MeshMakers& boneMeshes() {
    static const MeshMakers meshes{
        {"bone_2_1", [] { return bonePiece(0, 2); }},
        {"bone_2_2", [] { return bonePiece(1, 2); }},
        {"bone_3_1", [] { return bonePiece(0, 3); }},
        {"bone_3_2", [] { return bonePiece(1, 3); }},
        {"bone_3_3", [] { return bonePiece(2, 3); }},
        {"bone_4_1", [] { return bonePiece(0, 4); }},
        {"bone_4_2", [] { return bonePiece(1, 4); }},
        {"bone_4_3", [] { return bonePiece(2, 4); }},
        {"bone_4_4", [] { return bonePiece(3, 4); }},
        {"bone_plate", [] { return bonePlate(0.84f, {-0.63f, -0.21f, 0.21f, 0.63f}); }},
        {"tail_2_1", [] { return bonePiece(0, 2, tailBone); }},
        {"tail_2_2", [] { return bonePiece(1, 2, tailBone); }},
        {"tail_plate", [] { return bonePlate(0.30f, {-0.27f, 0.27f}); }},
        {"bone_screw", boneScrew},
        {"place_leg", legWithKnees},
        {"signed_cast", signedCast},
    };
    return meshes;
}

}  // namespace tools

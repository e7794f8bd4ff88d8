/*
 * Covers a skin mesh with an undercoat and many small leaves, kept together in one mesh of their
 * own. They grow once, in created(): hairOf() settles the length at each place, the undercoat is
 * added first and the leaves after it, and each vertex keeps a foot on the skin and its offset
 * from there. When the skin has moved, lateStep() has follow() rebuild the vertices from feet and
 * offsets. Shaving and flattening drop triangles but keep the vertices, so that vertex numbers
 * stay valid; part() lowers offsets as well.
 */
#include "game/surgery/look/fur.h"

#include "engine/base/random.h"
#include "engine/render/drawing_power.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/smooth_normals.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/conventions/lines.h"
#include "game/surgery/look/patient_coat.h"

#include <glm/glm.hpp>

#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

namespace game {
namespace {

using glm::vec3;

const Registered<Fur> registered;

/// A weak machine draws fewer, but wider leaves: this share of them, and never more than so many.
constexpr float weakShare = 0.42f, mostWeakLeaves = 6800;
// A leaf's corners come in this order: two at the root, two in the middle, the tip last. shave(),
// part(), flatten() and heightAt() find them from a vertex number alone, so addLeaf() must add
// exactly these five together.
constexpr int cornersOfLeaf = 5;
/// Shorter leaves would only look like crumbs.
constexpr float shortestLeaf = 0.2f;

/// The patient's fur at a place of a wound.
Color tintOf(const PatientCoat& coat, const vec3& place) {
    const vec3 at = place * 2.f;
    if (coat.hasStripes) {
        const float stripes = std::sin(at.x * 2.6f + std::sin(at.y * 1.7f));
        return mix(coat.main, coat.second, 0.8f * glm::smoothstep(-0.1f, 0.7f, stripes));
    }
    if (!coat.hasPatches) return coat.main;
    // Two waves add up to between -2 and 2. From 0.75 up the second colour is full, from -1.4 down
    // the third, with the main one between. The third's edges are swapped, so that it rises as the
    // sum falls.
    const float patches = std::sin(at.x * 1.7f + std::sin(at.y * 1.9f) + 0.7f) + std::sin(at.y * 2.3f + at.x + 0.5f);
    return mix(mix(coat.main, coat.second, glm::smoothstep(0.45f, 0.75f, patches)), coat.third,
               glm::smoothstep(-1.1f, -1.4f, patches));
}

/// Which place of a patient's own head is here on the face that all share, and that lies on the cloth.
glm::vec2 onOwnHead(const vec3& place) { return {0.95f * place.x, 0.83f * place.z - 0.38f}; }

float furryArea(const Mesh& skin, const std::vector<glm::vec4>& hair) {
    const auto& at = skin.vertices();
    const std::vector<std::uint32_t>& corners = skin.triangles(0);
    float area = 0;
    for (std::size_t t = 0; t + 2 < corners.size(); t += 3) {
        const vec3 &a = at[corners[t]], &b = at[corners[t + 1]], &c = at[corners[t + 2]];
        if (hair[corners[t]].w > 0) area += glm::length(glm::cross(b - a, c - a)) / 2;
    }
    return area;
}

/// How the skin lies at each of its vertices: along one edge, across it, and outwards. 0 where it is folded away.
std::vector<glm::mat3> framesOf(const std::vector<vec3>& at, const std::vector<std::uint32_t>& corners) {
    const std::vector<vec3> out = smoothNormals(at, std::span(&corners, 1));
    std::vector<glm::mat3> frames(at.size(), glm::mat3(0));
    std::vector<bool> isKnown(at.size());
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const std::uint32_t corner = corners[i], next = corners[i % 3 == 2 ? i - 2 : i + 1];
        if (isKnown[corner]) continue;
        // The first edge found settles the frame, even if it proves too short. follow() compares
        // frames from two calls over the same triangles; with different edges, leaves would spin
        // about the normal.
        isKnown[corner] = true;
        const vec3 &normal = out[corner], edge = at[next] - at[corner], along = edge - normal * glm::dot(edge, normal);
        const float length = glm::length(along);
        if (length < 1e-6f || normal == vec3(0)) continue;
        // Unit vectors at right angles, so the transposed matrix is the inverse, which follow()
        // relies on.
        frames[corner] = {along / length, glm::cross(normal, along / length), normal};
    }
    return frames;
}

}  // namespace

struct Fur::Leaf {
    float length, width, lift;
    float perArea;
};

/// Where a leaf grows.
struct Fur::Root {
    vec3 place, normal;
    /// Along the skin.
    vec3 way;
    /// Its part of the full length.
    float grown;
    Foot foot;
    Color tint;
};

// What grow() collects before it makes the mesh. Vertices, normals, colors and roots have one
// entry per vertex, and roots gives its index in feet. The five corners of a leaf share a foot; an
// undercoat vertex has its own.
struct Fur::Growth {
    /// Of each vertex of the skin.
    std::vector<glm::vec4> hair;
    std::vector<Color> tints;
    /// None if the mesh tells the colours.
    std::function<Color(const vec3& place)> tintAt;
    std::vector<vec3> vertices, normals;
    std::vector<Color> colors;
    std::vector<std::uint32_t> triangles, roots;
    std::vector<Foot> feet;
};

Fur::Fur() {
    look_.name = "fur";
    look_.showsVertexColors = look_.isLitByVertex = true;
    look_.throwsShadow = false;
}

void Fur::describe(Fields& fields) {
    fields("perArea", perArea_);
    fields("length", length_);
    fields("width", width_);
    fields("lift", lift_);
    fields("tipLight", tipLight_);
    fields("rootShade", rootShade_);
    fields("weakPerArea", weakPerArea_);
    fields("weakWidening", weakWidening_);
    fields("window", window_);
    fields("isOfPatient", isOfPatient_);
    fields("isKept", isKept_);
    fields("on", on_);
    fields("upTo", upTo_);
    fields("tip", tip_);
}

void Fur::created() {
    skin_ = &object().require<MeshRenderer>();
    const auto& skin = skin_->sharedMesh();
    // A mesh without a hair value for each vertex gets no fur. Then leaves_ stays empty, and the
    // other methods do nothing.
    if (skin->channel("fur").size() == skin->vertices().size()) grow(*skin);
}

std::vector<glm::vec4> Fur::hairOf(const Mesh& skin, float lengthOfCoat) const {
    std::vector<glm::vec4> hair = skin.channel("fur");
    for (std::size_t i = 0; i < hair.size(); ++i) {
        float& grown = hair[i].w;
        if (window_.x > 0) {
            const vec3 place = object().localRotation() * skin.vertices()[i];
            const float toCloth = glm::length(glm::vec2(place.x, place.z) / window_);
            // The window's rim is at 1, and beyond 1.03 nothing grows. Inwards, the length rises
            // from 0.45 to full: for a coat of 1.25 the edge is 0.18 * 1.5625 = 0.28, so it is
            // full from 0.74 on.
            const float edge = 0.18f * std::max(lengthOfCoat * lengthOfCoat, 1.f);
            grown *= toCloth > 1.03f ? 0 : 0.45f + 0.55f * glm::smoothstep(1.02f, 1.02f - edge, toCloth);
        }
        // Where it is short, it is as short on every pet.
        grown *= glm::mix(std::min(lengthOfCoat, 1.f), lengthOfCoat, glm::smoothstep(0.85f, 1.f, grown));
    }
    return hair;
}

void Fur::grow(const Mesh& skin) {
    const PatientCoat coat = isOfPatient_ ? PatientCoat::current() : PatientCoat();
    // A coat can turn feathers on, but not off. This and the root shade must be settled before the
    // undercoat and the leaves are made from them.
    isFeathers |= coat.isFeathers;
    if (coat.isShell) rootShade_ = std::max(rootShade_, 0.92f);
    const std::vector<vec3>& at = skin.vertices();
    Growth growth;
    // At places of operation long hair lies flat, or it would hide the hem of the cloth.
    growth.hair = hairOf(skin, glm::clamp(coat.hair, 0.75f, 1.25f));
    growth.tints = skin.colors();
    growth.tints.resize(at.size(), Color::white());
    if (isOfPatient_) {
        // Refers to the local coat, so it must not outlive this call.
        growth.tintAt = [this, &coat](const vec3& place) { return tintAt(coat, place); };
        std::ranges::transform(at, growth.tints.begin(), growth.tintAt);
        addUndercoat(skin, growth);
    }
    // What has been added so far is undercoat. Leaves must come after it, as other methods tell
    // the two apart by this number.
    firstLeaf_ = static_cast<std::uint32_t>(growth.vertices.size());
    addLeaves(skin, leafOf(coat, skin, growth.hair), growth);

    offsets_ = growth.vertices;
    // Needs feet and roots, so these are moved into the members only afterwards.
    for (std::size_t i = 0; i < offsets_.size(); ++i) offsets_[i] -= growth.feet[growth.roots[i]].in(at);
    feet_ = std::move(growth.feet);
    roots_ = std::move(growth.roots);
    normals_ = growth.normals;
    frames_ = framesOf(at, skin.triangles(0));
    skinThen_ = at;
    leaves_ = std::make_shared<Mesh>();
    leaves_->name = "fur";
    leaves_->setVertices(std::move(growth.vertices));
    leaves_->setNormals(std::move(growth.normals));
    leaves_->setColors(std::move(growth.colors));
    leaves_->setTriangles(std::move(growth.triangles));
}

Color Fur::tintAt(const PatientCoat& coat, const vec3& place) const {
    constexpr glm::vec2 ear(0.55f, 0.6f), eye(0.36f, 0);
    constexpr float softEdge = 0.12f, tipLength = 0.3f;
    const vec3 lying = object().localRotation() * place;
    // 0 on the paw or ear and 1 on the body, fading over 0.12 past upTo_. Without upTo_ it stays
    // 0, and the whole piece keeps the colour of the paw or ear.
    const float beyond = upTo_ ? glm::smoothstep(*upTo_, *upTo_ + softEdge, -lying.z) : 0;
    const auto onEars = [&](const glm::vec2& ownPlace) {
        return coat.hasDarkEars ? coat.second : coat.onHead(ownPlace);
    };
    switch (on_) {
        case FurryPlace::Face: return coat.onHead(onOwnHead(lying));
        case FurryPlace::Ears: return onEars(onOwnHead(lying));
        case FurryPlace::Ear: return mix(onEars(ear), coat.main, beyond);
        case FurryPlace::Eye: return coat.onHead(eye);
        case FurryPlace::Paw: return mix(coat.hasDarkPaws ? coat.second : coat.belly, tintOf(coat, place), beyond);
        case FurryPlace::Tail: {
            const float toTip = glm::distance(glm::vec2(lying.x, lying.z), tip_);
            // The same tail may lie there as another mesh, which is turned differently.
            const vec3 onBody = lying - vec3(0.4f, 0, 0);
            return mix(coat.hasTuft ? coat.second : coat.belly, tintOf(coat, onBody),
                       glm::smoothstep(tipLength, tipLength + softEdge, toTip));
        }
        case FurryPlace::Body: break;
    }
    return tintOf(coat, place);
}

// Wider leaves make up for fewer: a share of 0.42 with a widening of 0.12 gives 0.42^-0.12, about
// 1.11 times the width. The coat's length is left out, because hairOf() has already put it into
// the hair.
Fur::Leaf Fur::leafOf(const PatientCoat& coat, const Mesh& skin, const std::vector<glm::vec4>& hair) const {
    float share = coat.isShell ? 0.3f : isFeathers ? 0.5f : 1.f;
    // The strictest limit wins. At 1000 leaves per unit of area, 10 units want 10000, of which
    // 6800 would be 0.68, so weakShare's 0.42 decides; 20 units want 20000, and 0.34 decides.
    if (DrawingPower::isWeak())
        share *= std::min({weakShare, mostWeakLeaves / std::max(perArea_ * furryArea(skin, hair), 1.f),
                           weakPerArea_ > 0 ? weakPerArea_ / perArea_ : 1.f});
    const float wider = share > 0 ? std::pow(share, -weakWidening_) : 1;
    return {.length = length_ * (coat.isShell ? 0.45f : 1),  // scales are short, wide leaves
            .width = width_ * wider * (isFeathers ? 1.3f : 1),
            .lift = lift_ / std::max(coat.hair, 1.f),
            .perArea = perArea_ * share};
}

void Fur::addLeaves(const Mesh& skin, const Leaf& leaf, Growth& growth) const {
    Random random;
    // With a fixed seed the same skin grows the same fur each time. One random call more or fewer
    // changes all leaves after it.
    random.seed(1);
    const std::vector<vec3>&at = skin.vertices(), &out = skin.normals();
    const std::vector<glm::vec4>& hair = growth.hair;
    const std::vector<std::uint32_t>& corners = skin.triangles(0);
    float owed = 0;
    for (std::size_t t = 0; t + 2 < corners.size(); t += 3) {
        const std::uint32_t a = corners[t], b = corners[t + 1], c = corners[t + 2];
        if (hair[a].w + hair[b].w + hair[c].w <= 0) continue;
        const Color& ofCorner = growth.tints[hair[a].w > 0 ? a : hair[b].w > 0 ? b : c];
        // What is owed carries over, so that small triangles get their share too. At 0.4 each, the
        // first grows a leaf and leaves -0.6, the second brings it to -0.2 and grows none, the
        // third reaches 0.2 and grows one.
        owed += glm::length(glm::cross(at[b] - at[a], at[c] - at[a])) / 2 * leaf.perArea;
        for (; owed > 0; owed -= 1) {
            float u = random.between(0.f, 1.f), v = random.between(0.f, 1.f);
            // Folds the outer half of the square back into the triangle, which keeps the places
            // evenly spread: 0.8 and 0.6 become 0.2 and 0.4.
            if (u + v > 1) u = 1 - u, v = 1 - v;
            const Foot foot{{a, b, c}, {1 - u - v, u, v}};
            const glm::vec4 own = foot.in(hair);
            // A leaf given up here, or below for want of a combed way, is still paid for, so the
            // fur gets thinner where it is short.
            if (own.w < shortestLeaf) continue;
            const vec3 normal = glm::normalize(foot.in(out)), way = vec3(own) - normal * glm::dot(vec3(own), normal);
            if (glm::length(way) < 1e-4f) continue;
            const vec3 place = foot.in(at);
            const Color tint = growth.tintAt ? growth.tintAt(place) : ofCorner;
            addLeaf({place, normal, glm::normalize(way), own.w, foot, tint}, leaf, random, growth);
        }
    }
}

void Fur::addLeaf(const Root& root, const Leaf& leaf, Random& random, Growth& growth) const {
    const auto part = [&] { return random.between(0.f, 1.f); };
    // Neighbours lie alike, in locks.
    const vec3 lock = root.place / (length_ * 2.2f);
    // In radians. The two waves depend on the place and reach 0.8 together, so close leaves turn
    // alike; chance adds at most 0.175 either way.
    const float turn = 0.45f * std::sin(lock.x * 2 + std::sin((lock.z + lock.y) * 1.7f) * 2) +
                       0.35f * std::sin(lock.z * 2.3f + lock.y * 2) + 0.35f * (part() - 0.5f);
    const vec3& normal = root.normal;
    const vec3 way = root.way * std::cos(turn) + glm::cross(normal, root.way) * std::sin(turn),
               side = glm::normalize(glm::cross(way, normal));
    const float length = leaf.length * root.grown * (0.7f + 0.6f * part()),
                width = leaf.width * (0.15f + 0.85f * std::min(root.grown, 1.f)) * (0.8f + 0.4f * part()),
                lift = leaf.lift * (0.7f + 0.6f * part());
    // The middle rises by 0.5 of lift times length, more than half of the tip's 0.9, so the leaf
    // arches: with a length of 0.12 and a lift of 0.35 it is 0.021 high there and 0.038 at the
    // tip.
    const vec3 below = root.place - normal * 0.01f,
               middle = root.place + (way * (1 - lift * 0.3f) + normal * lift) * length * 0.5f,
               tip = root.place + (way + normal * lift * 0.9f + side * (part() - 0.5f) * 0.4f) * length;
    const auto first = static_cast<std::uint32_t>(growth.vertices.size());
    for (const auto& [place, half] : {std::pair(below, 0.32f), std::pair(middle, 0.5f)})
        for (const float to : {-half, half}) growth.vertices.push_back(place + side * width * to);
    growth.vertices.push_back(tip);
    // Simple light shows differences more harshly.
    const bool isWeak = DrawingPower::isWeak();
    const float spread = isWeak ? 0.10f : 0.22f, contrast = isWeak ? 0.6f : 0.8f;
    growth.normals.insert(growth.normals.end(), cornersOfLeaf,
                          glm::normalize(normal + side * (part() - 0.5f) * spread - way * 0.15f));
    // This is the index of the foot pushed next, so the two steps must keep their order.
    growth.roots.insert(growth.roots.end(), cornersOfLeaf, static_cast<std::uint32_t>(growth.feet.size()));
    growth.feet.push_back(root.foot);
    // Chance changes red by up to 5 percent, green by 2 and blue not at all, so leaves differ in
    // warmth too.
    const float light = 0.95f + 0.1f * part();
    const float rootShade = glm::mix(1.f, rootShade_, contrast), tipLight = glm::mix(1.f, tipLight_, contrast);
    for (const auto& [shade, corners] :
         {std::pair(rootShade, 2), std::pair((rootShade + tipLight) / 2, 2), std::pair(tipLight, 1)})
        growth.colors.insert(
            growth.colors.end(), corners,
            {root.tint.r * shade * light, root.tint.g * (0.4f * light + 0.6f) * shade, root.tint.b * shade, 1});
    // Each triangle starts at a corner of this leaf. remove() asks about that corner, so a leaf
    // goes whole if the answer is the same for all its corners.
    for (const std::uint32_t i : {0, 1, 2, 1, 3, 2, 2, 3, 4}) growth.triangles.push_back(first + i);
}

void Fur::addUndercoat(const Mesh& skin, Growth& growth) const {
    // Hair of 0 puts the layer 0.008 below the skin, 0.12 level with it, and 0.24 or more 0.008
    // above. Triangles without a corner of at least 0.12 get none.
    constexpr float height = 0.008f, fromLength = 0.12f;
    const float shade = (1 + rootShade_) / 2;
    const std::vector<glm::vec4>& hair = growth.hair;
    // The number of each skin vertex's copy in the undercoat, or ~0u while it has none, so that
    // neighbouring triangles share it.
    std::vector<std::uint32_t> own(hair.size(), ~0u);
    const std::vector<std::uint32_t>& corners = skin.triangles(0);
    for (std::size_t t = 0; t + 2 < corners.size(); t += 3) {
        if (std::max({hair[corners[t]].w, hair[corners[t + 1]].w, hair[corners[t + 2]].w}) < fromLength) continue;
        for (const std::uint32_t corner : {corners[t], corners[t + 1], corners[t + 2]}) {
            if (own[corner] == ~0u) {
                own[corner] = static_cast<std::uint32_t>(growth.vertices.size());
                // Its edge dips into the skin, or it would have the steps of the net.
                const float above = height * glm::clamp(hair[corner].w / fromLength - 1, -1.f, 1.f);
                growth.vertices.push_back(skin.vertices()[corner] + skin.normals()[corner] * above);
                growth.normals.push_back(skin.normals()[corner]);
                const Color& tint = growth.tints[corner];
                growth.colors.push_back({tint.r * shade, tint.g * shade, tint.b * shade, 1});
                growth.roots.push_back(static_cast<std::uint32_t>(growth.feet.size()));
                growth.feet.push_back({{corner, corner, corner}, {1, 0, 0}});
            }
            growth.triangles.push_back(own[corner]);
        }
    }
}

void Fur::lateStep() {
    if (!leaves_ || !skin_) return;
    const Mesh& skin = *skin_->sharedMesh();
    // If the number of vertices has changed, feet and frames no longer fit, so the leaves stay as
    // they were.
    if (skin.vertices().size() == skinThen_.size() && skin.vertices() != skinThen_) follow(skin);
}

// Needs the vertex order and triangles on which the fur grew. It starts from the stored offsets,
// not from its last result, so rounding errors don't add up.
void Fur::follow(const Mesh& skin) {
    std::vector<glm::mat3> turns = framesOf(skin.vertices(), skin.triangles(0));
    for (std::size_t i = 0; i < turns.size(); ++i) {
        // Without a frame now or at growth, the leaf moves along but doesn't turn. Otherwise the
        // old frame is undone and the new one applied.
        const bool isFolded = turns[i] == glm::mat3(0) || frames_[i] == glm::mat3(0);
        turns[i] = isFolded ? glm::mat3(1) : turns[i] * glm::transpose(frames_[i]);
    }
    std::vector<vec3> vertices(offsets_.size()), normals(offsets_.size());
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        const Foot& foot = feet_[roots_[i]];
        const glm::mat3& turn = turns[foot.corners[0]];
        vertices[i] = foot.in(skin.vertices()) + turn * offsets_[i];
        normals[i] = turn * normals_[i];
    }
    leaves_->setVertices(std::move(vertices));
    leaves_->setNormals(std::move(normals));
    skinThen_ = skin.vertices();
}

void Fur::shave(const vec3& from, const vec3& to, float radius) {
    if (isKept_) return;
    const vec3 start = object().toLocalPoint(from), end = object().toLocalPoint(to);
    remove([&](std::uint32_t vertex) {
        // A leaf is judged by its first root corner, so it goes whole. Leaves go within 0.9 to
        // 1.08 of the radius, depending on their number, and the undercoat within 1.15. For an
        // undercoat vertex the leaf number wraps around, but is not used.
        const bool isLeaf = vertex >= firstLeaf_;
        const std::uint32_t leaf = (vertex - firstLeaf_) / cornersOfLeaf,
                            foot = isLeaf ? firstLeaf_ + leaf * cornersOfLeaf : vertex;
        // The edge is ragged, and the straight one of the undercoat lies under it.
        const float ragged = 0.03f * static_cast<float>((isLeaf ? leaf : 5 * vertex) % 7),
                    reach = radius * (isLeaf ? 0.9f + ragged : 1.15f);
        const vec3& place = leaves_->vertices()[foot];
        return glm::distance(Constants::closestPointOnLine(start, end, place), place) <= reach;
    });
}

void Fur::shave(const std::function<bool(glm::vec2)>& isBare) {
    const std::vector<glm::vec2>& uvs = skin_->sharedMesh()->uvs();
    // A leaf's corners share one foot, and so one place in the picture. Unlike the stroke, this
    // also takes fur that isKept_.
    remove([&](std::uint32_t vertex) { return isBare(feet_[roots_[vertex]].in(uvs)); });
}

void Fur::part(const vec3& from, const vec3& to, float radius) {
    if (!leaves_) return;
    const vec3 start = object().toLocalPoint(from), end = object().toLocalPoint(to);
    // The distance from the strip's wavy edge, negative inside. The waves shift the edge by up to
    // 17 percent of the radius, and the 2 added on one side keeps the two edges from matching.
    const auto beyond = [&](std::uint32_t vertex) {
        const vec3 &place = leaves_->vertices()[vertex], foot = Constants::closestPointOnLine(start, end, place),
                   aside = place - foot;
        // A razor leaves no straight edges.
        const float along = glm::distance(start, foot) / radius + (aside.y + aside.z > 0 ? 2.f : 0.f),
                    wave = 0.10f * std::sin(1.7f * along) + 0.07f * std::sin(4.1f * along);
        return glm::length(aside) - radius * (1 + wave);
    };
    // So the undercoat's edge runs across its triangles, however large they are.
    constexpr float slope = 0.3f;
    for (std::uint32_t vertex = 0; vertex < firstLeaf_; ++vertex) {
        // The undercoat's offset runs along its normal, so the dot product is its height, which is
        // only ever lowered here. With a radius of 0.1 and no wave, the strip's middle sinks to
        // 0.3 * -0.1 = -0.03.
        const float above = slope * beyond(vertex);
        if (above < glm::dot(offsets_[vertex], normals_[vertex])) offsets_[vertex] = normals_[vertex] * above;
    }
    remove([&](std::uint32_t vertex) {
        if (vertex < firstLeaf_) return false;
        const std::uint32_t leaf = (vertex - firstLeaf_) / cornersOfLeaf;
        return beyond(firstLeaf_ + leaf * cornersOfLeaf) < radius * (0.04f * static_cast<float>(leaf % 7) - 0.14f);
    });
    // Brings the lowered offsets into the mesh, which lateStep() would not do while the skin lies
    // still.
    follow(*skin_->sharedMesh());
}

void Fur::flatten(const vec3& from, const vec3& to, float radius) {
    // Seen from above, whatever the height.
    const vec3 up = glm::inverse(object().rotation()) * vec3(0, 1, 0);
    const auto flat = [&](const vec3& place) { return place - up * glm::dot(place, up); };
    const vec3 start = flat(object().toLocalPoint(from)), end = flat(object().toLocalPoint(to));
    const auto isBelow = [&](std::uint32_t vertex) {
        const vec3 place = flat(leaves_->vertices()[vertex]);
        return glm::distance(Constants::closestPointOnLine(start, end, place), place) <= radius;
    };
    remove([&](std::uint32_t vertex) {
        if (vertex < firstLeaf_) return false;
        const std::uint32_t foot = vertex - (vertex - firstLeaf_) % cornersOfLeaf;
        // Root, middle and tip are tested, so a leaf that is rooted outside but leans into the
        // stroke goes too.
        return isBelow(foot) || isBelow(foot + cornersOfLeaf / 2) || isBelow(foot + cornersOfLeaf - 1);
    });
}

float Fur::heightAt(const vec3& place) const {
    if (!leaves_) return 0;
    constexpr float reach = 0.08f;
    float height = 0;
    // Goes by triangles, because the vertices of leaves taken off are still in the mesh.
    for (const std::uint32_t vertex : leaves_->triangles(0)) {
        const bool isTip = vertex >= firstLeaf_ && (vertex - firstLeaf_) % cornersOfLeaf == cornersOfLeaf - 1;
        const vec3 away = leaves_->vertices()[vertex] - place;
        if (isTip && glm::length(glm::vec2(away)) <= reach) height = std::max(height, away.z);
    }
    // Beside a steep place, tips are higher than what grows here.
    return std::min(height, length_ * lift_);
}

// Drops triangles by their first corner and leaves the vertices, so firstLeaf_, roots_ and
// offsets_ still fit, and follow() can't bring back what was taken.
void Fur::remove(const std::function<bool(std::uint32_t)>& isTaken) {
    if (!leaves_) return;
    std::vector<std::uint32_t> triangles = leaves_->triangles(0), left;
    left.reserve(triangles.size());
    for (std::size_t t = 0; t + 2 < triangles.size(); t += 3)
        if (!isTaken(triangles[t]))
            left.insert(left.end(), triangles.begin() + static_cast<std::ptrdiff_t>(t),
                        triangles.begin() + static_cast<std::ptrdiff_t>(t) + 3);
    if (left.size() != triangles.size()) leaves_->setTriangles(std::move(left));
}

void Fur::show(RenderList& list) {
    if (leaves_) list.solids.push_back({leaves_.get(), 0, &look_, object().toWorld(), object().layer});
}

}  // namespace game

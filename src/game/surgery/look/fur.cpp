#include "game/surgery/look/fur.h"

#include "engine/base/random.h"
#include "engine/render/drawing_power.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/surgery/look/patient_coat.h"

#include <glm/glm.hpp>

#include <array>
#include <cmath>

namespace game {
namespace {

using glm::vec3;

const Registered<Fur> registered;

/// A weak machine draws fewer, but wider leaves: this share of them, and never more than so many.
constexpr float weakShare = 0.36f, mostWeakLeaves = 6000;
constexpr int cornersOfLeaf = 6;

/// The patient's fur at a place of a wound.
Color tintOf(const PatientCoat& coat, const vec3& place) {
    const vec3 at = place * 2.f;
    const float stripes = std::sin(at.x * 2.6f + std::sin(at.y * 1.7f)),
                patches = std::sin(at.x * 1.7f + std::sin(at.y * 1.9f) + 0.7f) + std::sin(at.y * 2.3f + at.x + 0.5f);
    const float share = coat.hasStripes   ? 0.8f * glm::smoothstep(-0.1f, 0.7f, stripes)
                        : coat.hasPatches ? glm::smoothstep(0.45f, 0.75f, patches)
                                          : 0;
    const auto mixed = [&](float main, float second) { return glm::mix(main, second, share); };
    return {mixed(coat.main.r, coat.second.r), mixed(coat.main.g, coat.second.g), mixed(coat.main.b, coat.second.b), 1};
}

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

}  // namespace

struct Fur::Growth {
    /// Of each vertex of the skin.
    std::vector<Color> tints;
    std::vector<vec3> vertices, normals;
    std::vector<Color> colors;
    std::vector<std::uint32_t> triangles, roots;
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
    fields("window", window_);
    fields("isOfPatient", isOfPatient_);
}

void Fur::created() {
    skin_ = &object().require<MeshRenderer>();
    const auto& skin = skin_->sharedMesh();
    if (skin->channel("fur").size() == skin->vertices().size()) grow(*skin);
}

std::vector<glm::vec4> Fur::hairOf(const Mesh& skin, float lengthOfCoat) const {
    std::vector<glm::vec4> hair = skin.channel("fur");
    for (std::size_t i = 0; i < hair.size(); ++i) {
        float& grown = hair[i].w;
        if (window_.x > 0) {
            const vec3 place = object().localRotation() * skin.vertices()[i];
            const float toCloth = glm::length(glm::vec2(place.x, place.z) / window_);
            const float edge = 0.18f * std::max(lengthOfCoat * lengthOfCoat, 1.f);
            grown *= toCloth > 1.03f ? 0 : 0.45f + 0.55f * glm::smoothstep(1.02f, 1.02f - edge, toCloth);
        }
        // Where it is short, it is as short on every pet.
        grown *= glm::mix(std::min(lengthOfCoat, 1.f), lengthOfCoat, glm::smoothstep(0.85f, 1.f, grown));
    }
    return hair;
}

void Fur::grow(const Mesh& skin) {
    Random random;
    random.seed(1);
    const auto part = [&] { return random.between(0.f, 1.f); };
    const auto& at = skin.vertices();
    const auto& out = skin.normals();
    const bool isWeak = DrawingPower::isWeak();
    const PatientCoat coat = isOfPatient_ ? PatientCoat::current() : PatientCoat();
    isFeathers |= coat.isFeathers;
    if (coat.isShell) rootShade_ = std::max(rootShade_, 0.92f);
    // At places of operation long hair lies flat, or it would hide the hem of the cloth.
    const std::vector<glm::vec4> hair = hairOf(skin, glm::clamp(coat.hair, 0.75f, 1.25f));
    const float liftOfAll = lift_ / std::max(coat.hair, 1.f);
    // Scales are short, wide leaves.
    const float lengthOfAll = length_ * (coat.isShell ? 0.45f : 1);
    float share = coat.isShell ? 0.3f : isFeathers ? 0.5f : 1.f;
    if (isWeak) share *= std::min(weakShare, mostWeakLeaves / std::max(perArea_ * furryArea(skin, hair), 1.f));
    const float perArea = perArea_ * share,
                widthOfAll = width_ * (share > 0 ? std::pow(share, -0.46f) : 1) * (isFeathers ? 1.3f : 1);
    Growth growth;
    growth.tints = skin.colors();
    growth.tints.resize(at.size(), Color::white());
    if (isOfPatient_)
        for (std::size_t i = 0; i < at.size(); ++i) growth.tints[i] = tintOf(coat, at[i]);
    if (isOfPatient_) addUndercoat(skin, hair, growth);

    const std::vector<std::uint32_t>& corners = skin.triangles(0);
    float owed = 0;
    for (std::size_t t = 0; t + 2 < corners.size(); t += 3) {
        const std::uint32_t a = corners[t], b = corners[t + 1], c = corners[t + 2];
        if (hair[a].w + hair[b].w + hair[c].w <= 0) continue;
        owed += glm::length(glm::cross(at[b] - at[a], at[c] - at[a])) / 2 * perArea;
        for (; owed > 0; owed -= 1) {
            float u = part(), v = part();
            if (u + v > 1) u = 1 - u, v = 1 - v;
            const glm::vec4 own = hair[a] * (1 - u - v) + hair[b] * u + hair[c] * v;
            const float grown = own.w;
            if (grown < 0.05f) continue;
            const vec3 root = at[a] + (at[b] - at[a]) * u + (at[c] - at[a]) * v;
            const vec3 normal = glm::normalize(out[a] * (1 - u - v) + out[b] * u + out[c] * v);
            vec3 way = vec3(own) - normal * glm::dot(vec3(own), normal);
            if (glm::length(way) < 1e-4f) continue;
            way = glm::normalize(way);
            // Neighbours lie alike, in locks.
            const vec3 lock = root / (length_ * 2.2f);
            const float turn = 0.45f * std::sin(lock.x * 2 + std::sin((lock.z + lock.y) * 1.7f) * 2) +
                               0.35f * std::sin(lock.z * 2.3f + lock.y * 2) + 0.35f * (part() - 0.5f);
            way = way * std::cos(turn) + glm::cross(normal, way) * std::sin(turn);
            const vec3 side = glm::normalize(glm::cross(way, normal));
            const float length = lengthOfAll * grown * (0.7f + 0.6f * part()),
                        width = widthOfAll * (0.4f + 0.6f * std::min(grown, 1.f)) * (0.8f + 0.4f * part()),
                        lift = liftOfAll * (0.7f + 0.6f * part());
            const vec3 below = root - normal * 0.01f,
                       middle = root + (way * (1 - lift * 0.3f) + normal * lift) * length * 0.5f,
                       tip = root + (way + normal * lift * 0.9f + side * (part() - 0.5f) * 0.4f) * length;
            const auto first = static_cast<std::uint32_t>(growth.vertices.size());
            for (const vec3& p :
                 {below - side * width * 0.35f, below + side * width * 0.35f, middle - side * width * 0.5f,
                  middle + side * width * 0.5f, tip - side * width * 0.14f, tip + side * width * 0.14f})
                growth.vertices.push_back(p);
            const vec3 lean = glm::normalize(normal + side * (part() - 0.5f) * 0.35f - way * 0.15f);
            growth.normals.insert(growth.normals.end(), cornersOfLeaf, lean);
            growth.roots.insert(growth.roots.end(), cornersOfLeaf, a);
            const float light = 0.95f + 0.1f * part();
            const auto shaded = [&](float shade) {
                const Color& tint = growth.tints[hair[a].w > 0 ? a : hair[b].w > 0 ? b : c];
                return Color{tint.r * shade * light, tint.g * (0.4f * light + 0.6f) * shade, tint.b * shade, 1};
            };
            const Color dark = shaded(rootShade_), between = shaded((rootShade_ + tipLight_) / 2),
                        bright = shaded(tipLight_);
            for (const Color& color : {dark, dark, between, between, bright, bright}) growth.colors.push_back(color);
            for (const std::uint32_t i : {0, 1, 2, 1, 3, 2, 2, 3, 4, 3, 5, 4}) growth.triangles.push_back(first + i);
        }
    }
    leaves_ = std::make_shared<Mesh>();
    leaves_->name = "fur";
    offsets_ = growth.vertices;
    for (std::size_t i = 0; i < offsets_.size(); ++i) offsets_[i] -= at[growth.roots[i]];
    roots_ = std::move(growth.roots);
    skinThen_ = at;
    leaves_->setVertices(std::move(growth.vertices));
    leaves_->setNormals(std::move(growth.normals));
    leaves_->setColors(std::move(growth.colors));
    leaves_->setTriangles(std::move(growth.triangles));
}

/// A layer below the leaves, so that bare skin never shows between them.
void Fur::addUndercoat(const Mesh& skin, const std::vector<glm::vec4>& hair, Growth& growth) const {
    constexpr float height = 0.008f, fromLength = 0.3f;
    std::vector<std::uint32_t> own(hair.size(), ~0u);
    const std::vector<std::uint32_t>& corners = skin.triangles(0);
    for (std::size_t t = 0; t + 2 < corners.size(); t += 3) {
        if (hair[corners[t]].w < fromLength || hair[corners[t + 1]].w < fromLength ||
            hair[corners[t + 2]].w < fromLength)
            continue;
        for (const std::uint32_t corner : {corners[t], corners[t + 1], corners[t + 2]}) {
            if (own[corner] == ~0u) {
                own[corner] = static_cast<std::uint32_t>(growth.vertices.size());
                growth.vertices.push_back(skin.vertices()[corner] + skin.normals()[corner] * height);
                growth.normals.push_back(skin.normals()[corner]);
                const Color& tint = growth.tints[corner];
                growth.colors.push_back({tint.r * rootShade_, tint.g * rootShade_, tint.b * rootShade_, 1});
                growth.roots.push_back(corner);
            }
            growth.triangles.push_back(own[corner]);
        }
    }
}

void Fur::lateStep() {
    if (!leaves_ || !skin_) return;
    const std::vector<vec3>& now = skin_->sharedMesh()->vertices();
    if (now.size() == skinThen_.size() && now != skinThen_) follow(now);
}

void Fur::follow(const std::vector<vec3>& skin) {
    std::vector<vec3> vertices(offsets_.size());
    for (std::size_t i = 0; i < vertices.size(); ++i) vertices[i] = skin[roots_[i]] + offsets_[i];
    leaves_->setVertices(std::move(vertices));
    skinThen_ = skin;
}

void Fur::shave(const vec3& place, float radius) {
    if (!leaves_) return;
    const vec3 local = object().toLocalPoint(place);
    std::vector<std::uint32_t> triangles = leaves_->triangles(0), left;
    left.reserve(triangles.size());
    for (std::size_t t = 0; t + 2 < triangles.size(); t += 3)
        if (glm::distance(skinThen_[roots_[triangles[t]]], local) > radius)
            left.insert(left.end(), triangles.begin() + static_cast<std::ptrdiff_t>(t),
                        triangles.begin() + static_cast<std::ptrdiff_t>(t) + 3);
    if (left.size() != triangles.size()) leaves_->setTriangles(std::move(left));
}

void Fur::show(RenderList& list) {
    if (leaves_) list.solids.push_back({leaves_.get(), 0, &look_, object().toWorld(), object().layer});
}

}  // namespace game

/*
 * Turns the head of a toy into clay that a patient wears. The constructor drops what is not on the
 * head, poses the rest once and keeps each solid, cut or painted part with flags for where it
 * sits; the first part, the bare head, only gives the measures. `add` and `hairAt` then ask
 * `distance` how far a place on the patient is from these parts, in the toy's own order, since
 * cuts and paint act on what came before them.
 */
#include "meshes/toy_head.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace tools {

using glm::vec3;

namespace {

constexpr float width = 0.84f;
constexpr const char* mane = "mane";

}  // namespace

ToyHead::ToyHead(Toy toy, const ToyLoop& loop, const std::map<std::string, vec3>& colors) {
    // Under the lamp of the operating room, colours are paler.
    for (auto& [name, color] : toy.colors) color = glm::mix(color, vec3(1), 0.2f);
    for (const auto& [name, color] : colors) toy.colors[name] = color;
    toy.view = 0, toy.scale = 1;
    // Only parts on the head, or on a bone that hangs directly from it, stay. This comes before
    // the pose, so that a body and its part share an index.
    std::erase_if(toy.parts, [&](const ToyPart& part) {
        const auto parent = toy.parents.find(part.bone);
        return part.bone != "head" && (parent == toy.parents.end() || parent->second != "head");
    });
    if (toy.parts.empty()) throw std::runtime_error("this toy has no head");
    middle_ = toy.parts.front().at;
    // A head that reaches 0.42 to the side gets size 2, and so 0.84.
    size_ = width / toy.parts.front().size.x;
    bare = toy.parts.front().size * size_;
    const Pose pose(toy, loop, 0);
    for (std::size_t i = 1; i < toy.parts.size(); ++i) {
        const ToyPart& part = toy.parts[i];
        if (part.shape != ToyPart::Shape::Face) {
            const bool isOfFace = part.bone == "head" && part.color == "light";
            const bool isBeside = std::abs(part.at.x) > toy.parts.front().size.x;
            parts_.push_back({pose.bodies()[i], part.bone, part.color == "fur", isOfFace,
                              part.bone == mane && part.at.z >= 0, isBeside || part.bone.starts_with("ear"), isBeside});
            continue;
        }
        face.eye = glm::vec2(part.size.x, part.at.y - middle_.y) * size_;
        face.mouth = face.eye.y - part.size.z * size_;
        face.hasMouth = part.mouth != "none";
    }
}

float ToyHead::distance(const Part& part, const vec3& q) const {
    // The toy looks the other way along z. The way back to its measures divides by the size, so
    // the distance is multiplied by it again.
    const vec3 place = middle_ + vec3(q.x, q.y, -q.z) / size_;
    return distanceTo(part.body, part.body.localPlace(Lanes3(place)))[0] * size_;
}

void ToyHead::add(Clay& clay, const vec3& q, Shown shown) const {
    constexpr float soft = 0.03f;
    constexpr vec3 aboveCloth(0, 0, 0.2f);
    // Subtracting this from `q` moves the part itself: inwards on either side, up and forwards. At
    // x = 0.9 one sees what is really at 1.05.
    const vec3 towardsCrown(std::copysign(0.15f, -q.x), 0.45f, 0.15f);
    const bool hasSharedFace = shown == Shown::AroundSharedFace, hasOnlyEars = shown == Shown::Ears;
    const vec3 fur = clay.color;
    // The bone whose part is outermost so far; paint only sticks to parts of its own bone. It is
    // compared before `add` changes the clay's distance.
    std::string bone = "head";
    for (const Part& part : parts_) {
        if ((hasSharedFace && part.isOfFace) || (hasOnlyEars && !part.isEar)) continue;
        const float away = distance(part, hasSharedFace && part.isBehind ? q - aboveCloth
                                          : hasOnlyEars && part.isBeside ? q - towardsCrown
                                                                         : q);
        if (part.body.use == ToyPart::Use::Paint) {
            if (bone == part.bone) clay.paint(part.body.color, glm::smoothstep(soft, -soft, away));
        } else if (part.body.use == ToyPart::Use::Cut) {
            clay.carve(away, part.body.color);
        } else {
            if (away < clay.distance) bone = part.bone;
            clay.add(away, part.isFur ? fur : part.body.color, std::max(part.body.melt * size_, 0.02f));
        }
    }
}

float ToyHead::hairAt(const vec3& q) const {
    constexpr float near = 0.03f;
    float hair = 1;
    for (const Part& part : parts_) {
        if (part.body.use != ToyPart::Use::Solid || distance(part, q) > near) continue;
        // Shine wins over a mane, whichever comes first.
        if (part.body.gloss > 0) return 0;
        if (part.bone == mane) hair = 1.5f;
    }
    return hair;
}

}  // namespace tools

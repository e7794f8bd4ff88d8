/*
 * Turns a toy and one frame of its loop into placed bodies, then answers how far places are from
 * them and what colour they have there. The constructor works out a matrix for each bone from the
 * loop's motions and gives every part its inverse, middle and reach. Both questions run through
 * `look`, which folds the bodies one after another into a single surface. The order of the parts
 * therefore counts: cuts and paint act on what came before them, and lists handed in must keep the
 * order of `bodies()`.
 */
#include "toys/pose.h"

#include "engine/base/color.h"

#include <glm/glm.hpp>
#include <glm/gtc/constants.hpp>
#include <glm/gtx/euler_angles.hpp>

#include <algorithm>
#include <stdexcept>

namespace tools {
namespace {

using glm::mat4, glm::vec3, glm::vec4;

Mood moodOf(const ToyLoop& loop, int frame) {
    // The eyes are shut for a single frame: the fifth, number 4, in a loop of 8.
    if (loop.eyes == "blink") return frame == loop.frames / 2 ? Mood::Closed : Mood::Open;
    static const std::map<std::string, Mood> moods{
        {"open", Mood::Open},   {"closed", Mood::Closed},       {"happy", Mood::Happy},    {"sad", Mood::Sad},
        {"angry", Mood::Angry}, {"surprised", Mood::Surprised}, {"worried", Mood::Worried}};
    const auto found = moods.find(loop.eyes);
    if (found == moods.end()) throw std::runtime_error("there are no eyes \"" + loop.eyes + "\"");
    return found->second;
}

/// Where a bone has moved to after a part of the loop.
mat4 placeOf(const std::string& bone, const Toy& toy, const ToyLoop& loop, float part) {
    // Sums all motions of the bone and then puts its parent's place in front, up to a bone without
    // one, so `parents` must not form a ring. The constructor already applies "body" to every
    // bone, so it need not be named as a parent.
    vec3 move(0), angles(0);
    float grow = 0;
    for (const ToyLoop::Motion& motion : loop.motions) {
        if (motion.bone != bone) continue;
        // With a whole number of `times`, the value at part 1 equals that at part 0 and the loop
        // closes. A swing of 10 with `times` 1 and no phase reaches 10 at part 0.25.
        const float value =
            motion.base + motion.swing * std::sin(glm::two_pi<float>() * (motion.times * part + motion.phase));
        // The last letter chooses the axis: x gives 0, y 1, z 2. Channels other than "grow" must
        // end in one of these, since the number is used as an index.
        const int axis = motion.channel.back() - 'x';
        if (motion.channel == "grow")
            grow += value;
        else
            (motion.channel.starts_with("move") ? move : angles)[axis] += value;
    }
    const auto known = toy.bones.find(bone);
    const vec3 pivot = known == toy.bones.end() ? vec3(0) : known->second;
    // Read from the last step to the first, a point is brought to the pivot, stretched, turned and
    // then put back with the movement added. In another order the bone would swing around the
    // origin.
    mat4 place = glm::translate(mat4(1), pivot + move);
    place *= glm::eulerAngleYXZ(glm::radians(angles.y), glm::radians(angles.x), glm::radians(angles.z));
    // A `grow` of 0.2 gives 1.2 times the height and 0.9 times the width and depth.
    place = glm::scale(place, vec3(1 - grow / 2, 1 + grow, 1 - grow / 2));  // what grows taller gets thinner
    place = glm::translate(place, -pivot);
    const auto parent = toy.parents.find(bone);
    return parent == toy.parents.end() ? place : placeOf(parent->second, toy, loop, part) * place;
}

vec3 colorOf(const std::string& name, const Toy& toy, const ToyLoop& loop) {
    // The toy's own colours win over the loop's. A name that neither knows is read as a colour
    // itself.
    if (const auto own = toy.colors.find(name); own != toy.colors.end()) return own->second;
    if (const auto finish = loop.colors.find(name); finish != loop.colors.end()) return finish->second;
    const engine::Color color = engine::parseColor(name).value();
    return {color.r, color.g, color.b};
}

Face faceOf(const ToyPart& part, const Toy& toy, const ToyLoop& loop) {
    Face face;
    face.mouth = part.mouth == "cat" ? Face::Mouth::Cat : part.mouth == "none" ? Face::Mouth::None : Face::Mouth::Smile;
    face.size = part.size;
    face.cheeks = colorOf(part.color, toy, loop);
    face.hasLashes = part.hasLashes;
    // `brows` holds the name of a colour, and an empty one means no brows.
    face.hasBrows = !part.brows.empty();
    if (face.hasBrows) face.brows = colorOf(part.brows, toy, loop) * 0.78f;
    return face;
}

/// How far a part reaches from its middle.
float reachOf(const ToyPart& part) {
    // Bodies are left out by this number when a picture is taken, so one that is too small cuts
    // pieces off, while one that is too large costs just time. A rod 2 long with sizes 0.3 and 0.2
    // reaches 1.3.
    switch (part.shape) {
        case ToyPart::Shape::Rod: return glm::length(part.to - part.at) / 2 + std::max(part.size.x, part.size.y);
        case ToyPart::Shape::Ball: return std::max({part.size.x, part.size.y, part.size.z});
        case ToyPart::Shape::Ring: return part.size.x + part.size.y;
        case ToyPart::Shape::Gem: return part.size.x * 1.8f;
        case ToyPart::Shape::Tube: return glm::length(glm::vec2(part.size));
        default: return glm::length(part.size);
    }
}

/// `x` to the second or the eighth power.
Lanes sharpened(const Lanes& x, bool isSharp) {
    const Lanes two = x * x;
    return isSharp ? square(two * two) : two;
}

void paintFaces(const Face& face, Mood mood, const Marks& marks, const Lanes3& place, Lanes3& color) {
    // `paintFace` knows single points, so marked lanes are taken apart and put back one by one.
    for (int i = 0; i < laneCount; ++i) {
        if (!marks[i]) continue;
        vec3 painted(color.x[i], color.y[i], color.z[i]);
        paintFace(face, mood, {place.x[i], place.y[i], place.z[i]}, painted);
        color.x[i] = painted.x, color.y[i] = painted.y, color.z[i] = painted.z;
    }
}

}  // namespace

Pose::Pose(const Toy& toy, const ToyLoop& loop, int frame)
    : scale_(toy.scale), mood_(moodOf(loop, frame)), hasSharpColors_(loop.camera.pixelsPerMetre > 200) {
    // Stops one step short of 1: 8 frames give 0 to 0.875, so the first picture is not shown
    // twice.
    const float part = static_cast<float>(frame) / static_cast<float>(loop.frames);
    std::vector<std::string> bones{"body"};
    // The body's motion comes first, then the toy's scale, then the turn towards the viewer.
    const mat4 whole = glm::rotate(mat4(1), glm::radians(toy.view), vec3(0, 1, 0)) *
                       glm::scale(mat4(1), vec3(toy.scale)) * placeOf("body", toy, loop, part);
    std::vector<mat4> places{whole};
    for (const ToyPart& each : toy.parts) {
        // A bone's index is its number in `bodies_`, and its matrix is worked out when a part
        // first names it.
        const auto bone = std::ranges::find(bones, each.bone) - bones.begin();
        if (bone == std::ssize(bones)) {
            bones.push_back(each.bone);
            places.push_back(whole * placeOf(each.bone, toy, loop, part));
        }
        const bool isRod = each.shape == ToyPart::Shape::Rod;
        mat4 place = glm::translate(places[bone], each.at);
        // `orientate4` takes pitch, roll and yaw in that order, hence y and z trade places. Rods
        // get their direction from `way` instead.
        if (!isRod) place *= glm::orientate4(glm::radians(vec3(each.turn.x, each.turn.z, each.turn.y)));
        Body& body = bodies_.emplace_back();
        body.shape = each.shape, body.use = each.use, body.bone = static_cast<int>(bone);
        body.color = colorOf(each.color, toy, loop);
        // `look` divides by `melt`, so it must not be zero.
        body.size = each.size, body.round = each.round, body.melt = std::max(each.melt, 1e-4f), body.gloss = each.gloss;
        body.toLocal = glm::inverse(place);
        body.way = each.to - each.at;
        body.middle = place * vec4(isRod ? body.way / 2.f : vec3(0), 1);
        // In metres, with 5 percent to spare: a reach of 0.4 at scale 2 becomes 0.84.
        body.reach = reachOf(each) * toy.scale * 1.05f;
        if (each.shape == ToyPart::Shape::Face) body.face = faceOf(each, toy, loop);
    }
}

Lanes Pose::distance(Bodies near, const Lanes3& place) const { return look<false>(near, place).distance; }
Surface Pose::surface(Bodies near, const Lanes3& place) const { return look<true>(near, place); }

template <bool isColored>
Surface Pose::look(Bodies near, const Lanes3& place) const {
    Surface all;
    // The bone of the nearest solid so far, -1 for none. Paint and faces colour just their own
    // bone, so an arm passing through them stays as it is.
    Marks bone = -1;
    for (const Body* each : near) {
        const Body& body = *each;
        const bool isFace = body.shape == ToyPart::Shape::Face, isSolid = body.use == ToyPart::Use::Solid && !isFace;
        // Faces and paint do not alter distances, so marching skips them.
        if (!isColored && !isSolid && body.use != ToyPart::Use::Cut) continue;
        const Lanes3 local = body.localPlace(place);
        if (isFace) {
            const Marks marks = (bone == body.bone) & (local.z < 0);
            if (any(marks)) paintFaces(body.face, mood_, marks, local, all.color);
            continue;
        }
        // Local lengths are in the toy's own units; the scale turns them into metres.
        const Lanes distance = distanceTo(body, local) * scale_;
        if (body.use == ToyPart::Use::Paint) {
            const Marks inside = (distance < 0) & (bone == body.bone);
            all.color = choose(inside, body.color, all.color);
            all.gloss = inside ? Lanes(body.gloss) : all.gloss;
        } else if (body.use == ToyPart::Use::Cut) {
            if (isColored) all.color = choose(-distance > all.distance - 0.004f, body.color, all.color);
            // Takes the cut away from the solid: 0.1 deep in the solid (-0.1) and 0.03 deep in the
            // cut gives 0.03, which is outside.
            all.distance = max(all.distance, -distance);
        } else {
            // 1 where both surfaces are equally far, 0 once they differ by `melt`. Two distances
            // of 0.1 with a melt of 0.2 join to 0.1 - 0.05 = 0.05.
            const Lanes blend = max(body.melt - abs(distance - all.distance), Lanes(0)) / body.melt;
            if (isColored) {
                const Marks isNearer = distance < all.distance;
                // At most a half, so both sides reach the same mixture where they meet and no seam
                // shows.
                const Lanes other = sharpened(blend, hasSharpColors_) / 2;
                all.color = mix(all.color, body.color, isNearer ? 1 - other : other);
                all.gloss = isNearer ? Lanes(body.gloss) : all.gloss;
                bone = isNearer ? Marks(body.bone) : bone;
            }
            // Must come last, because the colours above compare with the distance before this body
            // joined.
            all.distance = min(distance, all.distance) - blend * blend * (body.melt / 4);
        }
    }
    return all;
}

}  // namespace tools

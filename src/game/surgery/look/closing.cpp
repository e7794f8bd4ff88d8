/*
 * Shuts the opening in a skin mesh and covers the seam. One routine waits, stops the work, blends
 * the vertices from open to closed while the organs sink, then sews along x and lets the plaster
 * land. The closed places come from a given shape or are computed, which needs depth_ to be set
 * before. The formulas for the seam use this object's space and the vertices the skin's, so places
 * are converted there and back.
 */
#include "game/surgery/look/closing.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/easing.h"
#include "engine/scene/world.h"
#include "game/surgery/look/fur.h"
#include "game/surgery/look/plaster.h"
#include "game/surgery/look/surgery_hand.h"
#include "game/surgery/look/yarn.h"
#include "game/ui/audio_manager.h"

#include <glm/glm.hpp>

#include <algorithm>
#include <cmath>
#include <numeric>

namespace game {

using glm::vec2, glm::vec3;

namespace {

const Registered<Closing> registered;

constexpr float secondsToMeet = 0.75f, secondsOfStitch = 0.04f, secondsToPlaster = 0.1f, secondsOfPride = 1.9f;
constexpr int stitchesOfSeam = 11;
/// Half of the strip that is free of fur, so that one sees the stitches.
constexpr float bareSeam = 0.115f;
// What sinks less than this gets no head start over the lips.
constexpr float thickLip = 0.2f;

/// Whether each vertex hangs together with one of the others that are `anchored`.
std::vector<bool> hangingOn(const std::vector<bool>& anchored, const Mesh& mesh) {
    // Groups the vertices into connected pieces: each one points towards the root of its piece,
    // and a root points to itself.
    std::vector<std::size_t> next(anchored.size());
    std::iota(next.begin(), next.end(), 0);
    // Shortens the chain while it climbs, which keeps later searches quick.
    const auto root = [&](std::size_t vertex) {
        while (next[vertex] != vertex) vertex = next[vertex] = next[next[vertex]];
        return vertex;
    };
    const std::vector<std::uint32_t> corners = mesh.triangles();
    // Joins each corner to the first of its triangle: for corner 7, that is corner 6.
    for (std::size_t i = 0; i < corners.size(); ++i) next[root(corners[i])] = root(corners[i - i % 3]);
    std::vector<bool> hangs(anchored.size());
    for (std::size_t i = 0; i < next.size(); ++i)
        if (anchored[i]) hangs[root(i)] = true;
    // The roots know by now whether their piece is anchored; here the other vertices take over
    // that answer.
    for (std::size_t i = 0; i < next.size(); ++i) hangs[i] = hangs[root(i)];
    return hangs;
}

// The curve of the closed body, highest in the middle: one unit along the seam lies 0.09 lower,
// one unit across it 0.18.
float groundAt(float x, float y) { return -0.09f * x * x - 0.18f * y * y; }

}  // namespace

void Closing::describe(Fields& fields) {
    fields("skin", skin_);
    fields("closedShape", closedShape_);
    fields("inside", inside_);
    fields("half", half_);
    fields("covered", covered_);
    fields("after", after_);
    fields("plaster", plaster_);
}

// Comes to 0.75 + 11 * 0.04 + 0.1 + 1.9 = 3.19 seconds. The wait of after_ belongs to an object
// and isn't counted.
float Closing::secondsInAll() {
    return secondsToMeet + stitchesOfSeam * secondsOfStitch + secondsToPlaster + secondsOfPride;
}

void Closing::close(const Camera& eye, Ref<Component> work) {
    if (auto* hand = World::get().find<SurgeryHand>()) hand->leave();
    start(closeAndSew(&eye, work));
}

Routine Closing::closeAndSew(Ref<const Camera> eye, Ref<Component> work) {
    if (after_ > 0) co_await seconds(after_);
    // From here on the routine writes the skin's vertices itself; work that went on shaping them
    // would fight with it.
    if (work) work->setEnabled(false);
    co_await bringLipsTogether();
    const Ref<Fur> fur = skin_->object().component<Fur>();
    const float end = endOfSeam();
    for (int i = 0; i < stitchesOfSeam; ++i) {
        // Runs from one end to the other: stitch 0 lies at -end, stitch 5 at 0 and stitch 10 at
        // end.
        sew(end * (2 * static_cast<float>(i) / (stitchesOfSeam - 1) - 1), *eye);
        // So fast, one for each would be a roar.
        if (i % 3 == 0) AudioManager::Instance()->PlaySFX(AudioEventsType::ApplyStitch);
        co_await seconds(secondsOfStitch);
    }
    // Stitches beyond covered_ stay visible beside the plaster.
    plaster_->land(secondsToPlaster, fur, [this] {
        for (SceneObject* stitch : stitchesOn(object()))
            if (std::abs(stitch->localPosition().x) < covered_) stitch->setActive(false);
    });
}

Routine Closing::bringLipsTogether() {
    struct Organ {
        Ref<SceneObject> object;
        vec3 place;
    };
    std::vector<Organ> organs;
    for (SceneObject* each : inside()) organs.push_back({each, each->position()});
    // Has to precede bendOfSkin(), which lowers what lies inside by this depth.
    depth_ = depthOfInside();
    // A given shape needs a vertex for each one of the skin, in the same order. Its zero direction
    // switches off the head start below.
    const Bend lips = closedShape_ ? Bend{skin_->mesh().vertices(), closedShape_->vertices(), vec3(0)} : bendOfSkin();
    const vec3 down = -vec3(object().toWorld()[2]);
    const Ref<Fur> fur = skin_->object().component<Fur>();
    for (float time = 0; time < secondsToMeet;) {
        // Counted before use, so that the last pass has a share of exactly 1 and no head start
        // left. Halfway, the share is 0.125 and the head start 0.3125 - 0.125 = 0.1875.
        time += Clock::get().delta();
        // They snap shut like a purse.
        const float share = eased(Easing::cubicIn, std::min(time / secondsToMeet, 1.f)),
                    // All is low enough before the lips come over it.
            ahead = std::min(2.5f * share, 1.f) - share;
        std::vector<vec3> now = lips.open;
        for (std::size_t i = 0; i < now.size(); ++i) {
            // With that head start, a vertex on its way 0.5 down is 0.1875 * (0.5 - 0.2) = 0.056
            // lower than its share alone would put it.
            const vec3 way = lips.closed[i] - lips.open[i];
            now[i] += share * way + ahead * std::min(glm::dot(way, lips.up) + thickLip, 0.f) * lips.up;
        }
        skin_->mesh().setVertices(std::move(now));
        skin_->mesh().recalculateNormals();
        // The same rule as for the vertices, so that separate organs keep pace with those in the
        // mesh. They are placed from their start each time, and no error adds up.
        const float sunk = share * depth_ + ahead * std::max(depth_ - thickLip, 0.f);
        for (const Organ& organ : organs) organ.object->setPosition(organ.place + down * sunk);
        if (fur && share > 0.5f) partFur(*fur);
        co_await nextFrame();
    }
    for (const Organ& organ : organs) organ.object->setActive(false);
}

float Closing::endOfSeam() const { return half_.x * (closedShape_ ? 1.01f : 0.93f); }

void Closing::partFur(Fur& fur) const {
    const float bare = endOfSeam() - bareSeam / 2;
    fur.part(object().toWorldPoint({-bare, 0, 0}), object().toWorldPoint({bare, 0, 0}), bareSeam);
}

float Closing::depthOfInside() const {
    // A shape of the patient's own closes above what lies inside, and its floor would hide that too soon.
    constexpr float belowOwnShape = 0.32f, least = 0.5f, belowSeam = 0.1f;
    if (closedShape_) return belowOwnShape;
    // An object scaled to nothing has a determinant of 0; it can't be seen and shouldn't deepen
    // the rest.
    const auto isSeen = [](const SceneObject& object) {
        return object.isActive() && glm::determinant(object.toWorld()) != 0;
    };
    float depth = least;
    for (const SceneObject* organ : inside())
        for (MeshRenderer* renderer : organ->componentsBelow<MeshRenderer>()) {
            if (!isSeen(renderer->object())) continue;
            const glm::mat4 toSeam = glm::inverse(object().toWorld()) * renderer->object().toWorld();
            for (const vec3& vertex : renderer->sharedMesh()->vertices()) {
                const vec3 place(toSeam * glm::vec4(vertex * renderer->meshScale(), 1));
                // A vertex 0.55 above the ground line asks for a depth of 0.65; one at 0.3 changes
                // nothing, as 0.5 is the least.
                depth = std::max(depth, place.z - groundAt(place.x, 0) + belowSeam);
            }
        }
    return depth;
}

std::vector<SceneObject*> Closing::inside() const {
    std::vector<SceneObject*> all;
    for (const Ref<SceneObject>& each : inside_) all.push_back(each.get());
    for (const auto& child : skin_->object().children()) all.push_back(child.get());
    return all;
}

Closing::Bend Closing::bendOfSkin() const {
    const glm::mat4 toSeam = glm::inverse(object().toWorld()) * skin_->object().toWorld(), back = glm::inverse(toSeam);
    const std::vector<vec3>& open = skin_->mesh().vertices();
    // Both lists start as the open skin; closed is then rewritten in place, first in the seam's
    // space and then back in the skin's.
    Bend bend{open, open, glm::normalize(vec3(back * glm::vec4(0, 0, 1, 0)))};
    std::vector<bool> isSkin;
    for (vec3& place : bend.closed) {
        place = vec3(toSeam * glm::vec4(place, 1));
        isSkin.push_back(glm::length(vec2(place) / rim()) > 1);
    }
    // Whatever hangs together with a vertex outside the rim is skin, even deep in the opening. A
    // piece that lies wholly within the rim is an organ.
    isSkin = hangingOn(isSkin, skin_->mesh());
    // An organ that is part of the same mesh sinks as it is.
    for (std::size_t i = 0; i < open.size(); ++i) {
        const vec3& place = bend.closed[i];
        bend.closed[i] = vec3(back * glm::vec4(isSkin[i] ? closed(place) : place - vec3(0, 0, depth_), 1));
    }
    return bend;
}

vec2 Closing::rim() const { return half_ * vec2(1.04f, 1.06f); }

// The rim is an ellipse. Past its ends the root would be of a negative number, so the width is 0
// there.
float Closing::widthAt(float x) const {
    const float along = x / rim().x;
    return rim().y * std::sqrt(std::max(0.f, 1 - along * along));
}

vec2 Closing::gathered(vec2 at) const {
    // With the larger edge first, smoothstep falls instead of rising. The middle of the seam stays
    // put, while its end at half_.x moves in by 8.5 percent, and beyond 1.22 times half_.x nothing
    // moves.
    const float part = std::abs(at.x) / half_.x, away = std::abs(at.y), toCorner = glm::smoothstep(1.22f, 1.08f, part);
    return at * (1.f - toCorner * vec2(0.085f * glm::smoothstep(0.5f, 1.f, part) * glm::smoothstep(0.5f, 0.1f, away),
                                       0.3f * glm::smoothstep(0.75f, 0.95f, part) * glm::smoothstep(0.6f, 0.3f, away)));
}

vec3 Closing::closed(const vec3& open) const {
    const float away = std::abs(open.y), wide = widthAt(open.x);
    // At the lip itself, away equals wide and the pull is the whole width, so with the default
    // half_ the lip lands on the seam. Further out the pull fades, until it is 0 at rest.
    if (away < wide) return folded(open);
    // Around a small opening, the skin at the cloth stays where it is: what would follow from below has no fur.
    const float rest = std::min(0.25f + 1.8f * half_.y, 1.f),
                pull = wide * std::exp(-(away - wide) / 0.42f) * glm::smoothstep(rest, 0.72f * rest, away);
    const vec2 at = gathered({open.x, std::copysign(away - pull, open.y)});
    const float left = std::abs(at.y), beyondEnd = std::max(std::abs(at.x) - 0.93f * half_.x, 0.f);
    // The thick lip is gone, also around the corners; only a small pucker remains.
    const float above = std::max(open.z - groundAt(open.x, away), -0.02f) *
                        glm::smoothstep(0.08f, 0.32f, std::hypot(beyondEnd, left)),
                pucker = wide > 0 ? 0.016f * std::exp(-std::pow((left - 0.035f) / 0.025f, 2.f)) : 0;
    return {at, groundAt(at.x, left) + above + pucker};
}

vec3 Closing::folded(const vec3& open) const {
    // Its corners are edge, too: what sinks there would leave a pit that no lip covers.
    const float edge = glm::smoothstep(0.6f, 0.85f, glm::length(vec2(open) / rim()));
    // A deeper one would show its wall, which no light reaches.
    constexpr float deepSeam = 0.015f;
    // Both lips end on this one line, y = 0 before the corners are gathered. Up to 0.6 of the rim
    // a place only sinks; from 0.85 on it lies wholly in the seam.
    const vec3 seam(gathered({open.x, 0}), groundAt(open.x, 0) - deepSeam);
    return glm::mix(open - vec3(0, 0, depth_), seam, edge);
}

float Closing::heightAt(float x) const { return closedShape_ ? 0 : groundAt(x, 0); }

void Closing::sew(float x, const Camera& eye) {
    constexpr float reach = 0.085f, lean = 0.018f, above = 0.02f, halfOfYarn = 0.045f;
    const float height = heightAt(x) + above;
    const vec3 from(x - lean, reach, height), to(x + lean, -reach, height);
    sewYarn(object(), from, to, eye);
    // The skin may have no fur; where it has, the hair under the yarn is laid down along the
    // stitch.
    if (auto* fur = skin_->object().component<Fur>())
        fur->flatten(object().toWorldPoint(from), object().toWorldPoint(to), halfOfYarn);
}

}  // namespace game

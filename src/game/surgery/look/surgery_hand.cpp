/*
 * Moves an arm with a tool after the player's finger, frame by frame in `lateStep`. `wish` decides
 * from the touch and the stage whether the hand works, stays, waits aside or leaves. Then `work`
 * or the waiting place sets `place_`, `moveTip` brings `tip_` towards it, `moveJaws` turns the
 * forceps, and `pose` lays out the arm from `tip_` and `away_`. While the forceps hold something,
 * `place_` comes from a vertex of that thing instead of the finger's ray. `depth_` keeps the last
 * distance at which a ray met something, for places where there is nothing to hit.
 */
#include "game/surgery/look/surgery_hand.h"

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/raycast.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "engine/ui/graphic.h"
#include "engine/ui/ui.h"
#include "game/surgery/look/fur.h"
#include "game/surgery/tools/finger_reach.h"
#include "game/surgery/tools/tool_work_stage.h"
#include "game/surgery/tools/wound_helpers_logic.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

using enum OperationToolEntries;

const Registered<SurgeryHand> registered;

/// One unit of the arm, in heights of the picture.
constexpr float unitOnScreen = 0.195f;
/// How far the arm leans over the table, and how it turns around its shoulder from the picture's left to its right, in
/// degrees.
constexpr float lean = 27, turnAtLeft = 8, turnAtRight = -10;
/// The way up the arm, in its own space.
const glm::vec3 upTheArm = glm::normalize(glm::vec3(0.53f, -0.85f, -0.02f));

// How quickly things happen, per second
constexpr float pressing = 10, coming = 5, leaving = 4, hovering = 14, closingJaws = 18;
/// Then the player may want to see what lies under the arm.
constexpr float secondsOfStay = 1;

// The forceps, in units of the arm, and then in heights of the picture
constexpr float jawLength = 2.2f, probeStep = 0.02f, widestGrip = 0.5f, bite = 0.045f, closedGap = 0.02f;
// On a picture 1000 pixels high, the forceps slip off at 120 pixels between finger and thing.
constexpr float slip = 0.12f;
/// In world units: more than skin gives way under a finger.
constexpr float leastPull = 0.05f;

}  // namespace

void SurgeryHand::describe(Fields& fields) {
    fields("camera", camera_);
    fields("arm", arm_);
    fields("jaws", jaws_);
    fields("beam", beam_);
    fields("corks", corks_);
    fields("tool", tool_);
    fields("liftHeight", liftHeight_);
    fields("waitingPlace", waitingPlace_);
    fields("razorReach", razorReach_);
}

void SurgeryHand::created() {
    arm_->setLayerOfAll(layer);
    camera_->layers = {layer};
    hold(tool_);
}

// Tools are told apart by the names of the arm's children, so a child that is neither the glove
// nor named like the tool is hidden.
void SurgeryHand::hold(OperationToolEntries tool) {
    tool_ = tool;
    for (const auto& child : arm_->children())
        child->setActive(child->name == "Glove" || child->name == enumName(tool));
}

void SurgeryHand::leave() { wasSentAway_ = true; }

// The order of the checks matters: without a tool, or while the stage takes no touches, even a
// finger that is down can't make the hand work; otherwise the finger goes before all reasons to
// leave or to wait. A touch on a control of the interface doesn't count as work.
SurgeryHand::Wish SurgeryHand::wish(const ToolWorkStage& stage) const {
    const auto& touches = Input::get().touches();
    const bool isDown = !touches.empty() && touches.front().phase != TouchPhase::Ended &&
                        touches.front().phase != TouchPhase::Cancelled &&
                        !Ui::get().hitTest(touches.front().position).control;
    const OperationToolEntries chosen = stage.getCurrentSelectedTool();
    if (chosen == MAX || !stage.takesTouches()) return Wish::Leave;
    if (isDown) return Wish::Work;
    // Another tool is fetched, and two hands at once would confuse.
    const WoundHelpersLogic& guides = *stage.getWoundHelper();
    if (wasSentAway_ || chosen != tool_ || !stage.asksFor(tool_) || guides.showsHand()) return Wish::Leave;
    // `stepsBefore_` is taken when a stroke begins, so a step that this stroke has finished sends
    // the hand aside at once, without the second of stay.
    const bool isStepDone = stage.stepsDone() != stepsBefore_;
    // Forceps have let go of what they held, and would hang over the tray.
    const bool isResting = tool_ == FORCEPS || time_ - lastWork_ > secondsOfStay;
    return isStepDone || isResting || guides.isShown() || away_ >= 1 ? Wish::WaitAside : Wish::Stay;
}

void SurgeryHand::lateStep() {
    const auto* stage = World::get().find<ToolWorkStage>();
    const Ref<Camera> view = stage ? stage->MainCamera() : Ref<Camera>(Camera::main());
    if (!view || (stage && stage->isPaused())) return;
    camera_->copyViewFrom(*view);
    const float dt = Clock::get().delta();
    time_ += dt;
    if (!stage) {
        // In a scene without an operation it just shows its tool.
        tip_ = object().position();
        away_ = 0;
        moveJaws(dt);
        return pose(*view);
    }

    const Wish now = wish(*stage);
    // The tool changes out of sight, or at once when the finger is already working with the new
    // one.
    if (tool_ != stage->getCurrentSelectedTool() && (now == Wish::Work || away_ >= 1))
        hold(stage->getCurrentSelectedTool());
    if (now == Wish::Work) {
        // This happens once per stroke, before `work` sets `isWorking_`: whether the tool is asked
        // for is settled for the whole stroke, even if the step ends during it.
        if (!isWorking_) {
            stepsBefore_ = stage->stepsDone();
            secure(stage->asksFor(tool_));
        }
        work(*view, Input::get().touches().front().position);
    } else {
        isWorking_ = false;
        grip_.reset();
        wantedGaps_ = {openGap, openGap};
        if (now == Wish::WaitAside) place_ = view->rayThrough(view->pixelSize() * waitingPlace_).at(depth_);
    }

    moveTip(*view, now == Wish::Leave, dt);
    moveJaws(dt);
    pose(*view);
}

void SurgeryHand::moveTip(const Camera& view, bool isAway, float dt) {
    // The camera looks along its z, so this lies `liftHeight_` nearer to the eye than the place.
    const glm::vec3 above = place_ - view.object().rotation() * glm::vec3(0, 0, liftHeight_);
    // A hand that was fully away has an old tip somewhere else; it starts above its new place
    // instead of sweeping across the picture.
    if (away_ >= 1 && !isAway) tip_ = above;
    // At these speeds a hand leaves in a quarter of a second, comes back in a fifth, and in a
    // tenth if the finger is already down.
    away_ = std::clamp(away_ + dt * (isAway ? leaving : isWorking_ ? -pressing : -coming), 0.f, 1.f);
    if (isWorking_) {
        const float left = 1 - pressed_;
        pressed_ = std::min(pressed_ + pressing * dt, 1.f);
        // The share is this frame's step out of what was left, which makes the way even: with
        // steps of 0.2 it goes 1/5 of the way, then 1/4 of the rest, then 1/3. At 1 the tip sticks
        // to the place, and the division by a `left` of zero is never reached.
        tip_ = pressed_ < 1 ? glm::mix(tip_, place_, (pressed_ - 1 + left) / left) : place_;
    } else {
        pressed_ = 0;
        if (!isAway) tip_ += (above - tip_) * std::min(1.f, hovering * dt);
    }
}

// At work

glm::vec3 SurgeryHand::placeUnder(const Camera& view, glm::vec2 finger) {
    const Ray ray = view.rayThrough(finger);
    const auto hit = castRay(ray);
    // A ray that meets nothing keeps the last depth, so the tip glides on at that distance beside
    // the patient.
    if (hit) depth_ = hit->distance;
    return ray.at(depth_);
}

void SurgeryHand::secure(bool isUseful) {
    isUseful_ = isUseful;
    for (const auto& cork : corks_) cork->setActive(!isUseful);
}

void SurgeryHand::work(const Camera& view, glm::vec2 finger) {
    const bool isNew = !std::exchange(isWorking_, true);
    lastWork_ = time_;
    wasSentAway_ = false;
    // Forceps get hold of something only at the start of a stroke; a finger that slides onto a
    // thing later doesn't take it.
    if (isNew && tool_ == FORCEPS) grip(view, finger);
    // When this returns true, `followGrip` has already set `place_` to the held thing, and the
    // finger's ray must not overwrite it.
    if (grip_ && followGrip(view, finger)) return;
    // The place of the last frame is kept for the razor. On a new stroke it is the end of an older
    // one, so the shave starts and ends at the new place and leaves no stripe between the two.
    const glm::vec3 before = std::exchange(place_, placeUnder(view, finger));
    // A quick razor leaves no hair between two frames.
    if (tool_ == RAZOR) shave(isNew ? place_ : before, place_);
}

void SurgeryHand::shave(const glm::vec3& from, const glm::vec3& to) const {
    for (Fur* fur : World::get().findAll<Fur>())
        if (fur->isRunning()) fur->shave(from, to, razorReach_);
}

// The forceps

void SurgeryHand::grip(const Camera& view, glm::vec2 finger) {
    // Takes the first thing found, in the order of the rings, that fits between the jaws. If there
    // is none, the first one that was too large is held loosely; its object isn't measured again
    // for the other places.
    std::optional<RayHit> tooLarge;
    for (const auto& ring : placesUnderFinger(finger, view.pixelSize().y))
        for (const glm::vec2& place : ring) {
            const auto hit = castRay(view.rayThrough(place));
            if (!hit || (tooLarge && hit->object == tooLarge->object)) continue;
            if (const auto size = sizeAt(*hit, view)) {
                // The jaws bite a little into the thing: a side of 0.1 gives a gap of 0.055, while
                // 0.05 would give 0.005 and is held at 0.02.
                for (std::size_t jaw = 0; jaw < size->size(); ++jaw)
                    wantedGaps_[jaw] = std::max((*size)[jaw] - bite, closedGap);
                return take(*hit, true);
            }
            if (!tooLarge) tooLarge = hit;
        }
    if (tooLarge) take(*tooLarge, false);
}

// Remembers the nearest vertex and the offset from it in the thing's own space, so that the grip
// follows both the object and a mesh that changes its shape. The mesh needs at least one vertex; a
// thing without a renderer isn't held.
void SurgeryHand::take(const RayHit& hit, bool isSmall) {
    auto* body = hit.object->component<MeshRenderer>();
    if (!body) return;
    const glm::vec3 local = hit.object->toLocalPoint(hit.point);
    const std::vector<glm::vec3>& vertices = body->sharedMesh()->vertices();
    const auto nearest =
        std::ranges::min_element(vertices, {}, [&](const glm::vec3& each) { return glm::distance(each, local); });
    grip_ = {hit.object, static_cast<std::size_t>(nearest - vertices.begin()), local - *nearest, isSmall, hit.point};
    // Now the hand's late step follows that of the thing, and no frame shows them apart.
    setEnabled(false);
    setEnabled(true);
}

// True means that the hand is led by the thing, and `place_` is set. After a slip `grip_` stays,
// with `lostAt` filled, and the hand follows the finger until the thing moves; if the thing or its
// running renderer is gone, the grip is dropped for good.
bool SurgeryHand::followGrip(const Camera& view, glm::vec2 finger) {
    const auto* body = grip_->thing ? grip_->thing->component<MeshRenderer>() : nullptr;
    if (body && body->isRunning()) {
        const glm::vec3 place = gripPlace();
        if (grip_->lostAt) {
            // The exact comparison is meant: a thing that rests gives the same place again, and
            // any change counts as coming along.
            if (place == *grip_->lostAt) return false;
            // It comes along after all, so the hand goes back to it.
            grip_->lostAt.reset();
            // The finger may be far off by now. This distance is taken away from it in later
            // checks, or the forceps would slip off again the next time the thing rests.
            grip_->aside = finger - glm::vec2(view.worldToScreen(place));
            wantedGaps_ = grip_->gaps;
            pressed_ = 0;
        }
        // Until a large thing has moved by `leastPull`, the hand goes with the finger, as if
        // nothing were held.
        if (!grip_->isSmall && glm::distance(place, grip_->from) < leastPull) return false;
        const bool isStill = std::exchange(place_, place) == place;
        // What follows the finger stays between the jaws, however slowly it comes.
        if (!isStill || !slipsOff(view, place, finger - grip_->aside)) return true;
        grip_->lostAt = place;
        grip_->gaps = wantedGaps_;
    } else {
        grip_.reset();
    }
    wantedGaps_ = {openGap, openGap};
    return false;
}

bool SurgeryHand::slipsOff(const Camera& view, const glm::vec3& thing, glm::vec2 finger) {
    return glm::distance(glm::vec2(view.worldToScreen(thing)), finger) >= slip * view.pixelSize().y;
}

glm::vec3 SurgeryHand::gripPlace() const {
    const std::vector<glm::vec3>& vertices = grip_->thing->require<MeshRenderer>().sharedMesh()->vertices();
    // The index is held within the list, as the mesh may have fewer vertices than when it was
    // gripped.
    return grip_->thing->toWorldPoint(vertices[std::min(grip_->vertex, vertices.size() - 1)] + grip_->offset);
}

// Feels its way from the hit to both sides in steps of 0.02 and casts a ray at each, until one
// meets another object or nothing. The result is the first distance that missed; a side still on
// the thing beyond `widestGrip` makes it too large.
std::optional<std::array<float, 2>> SurgeryHand::sizeAt(const RayHit& hit, const Camera& view) const {
    const float unit = unitAt(view, hit.point);
    const glm::vec3 right = turnAt(view, hit.point) * jaws_[0]->parent()->localRotation() * glm::vec3(unit, 0, 0);
    const auto edge = [&](const glm::vec3& side) {
        float away = probeStep;
        for (; away <= widestGrip; away += probeStep) {
            const auto next = castRay(view.rayThrough(view.worldToScreen(hit.point + side * away)));
            if (!next || next->object != hit.object) break;
        }
        return away;
    };
    const std::array size{edge(-right), edge(right)};
    return std::max(size[0], size[1]) > widestGrip ? std::nullopt : std::optional(size);
}

void SurgeryHand::moveJaws(float dt) {
    for (std::size_t i = 0; i < gaps_.size(); ++i) {
        // The cap at 1 keeps a long frame from carrying the jaws past the wanted gap.
        gaps_[i] += (wantedGaps_[i] - gaps_[i]) * std::min(1.f, closingJaws * dt);
        // The gap is the side opposite the angle in a triangle with the jaw as its longest side:
        // 0.2 of 2.2 gives about 5 degrees. The two jaws turn in opposite directions.
        const float angle = std::asin(gaps_[i] / jawLength);
        jaws_[i]->setLocalRotation(glm::angleAxis(i == 0 ? -angle : angle, glm::vec3(0, 0, 1)));
    }
}

// How the arm reaches into the picture

glm::quat SurgeryHand::turnAt(const Camera& view, const glm::vec3& tip) {
    // A tip beyond the picture's edge turns the arm no further than at the edge; in the middle the
    // turn is -1 degree.
    const float part = std::clamp(view.worldToViewport(tip).x, 0.f, 1.f);
    return view.object().rotation() * glm::angleAxis(glm::radians(lean), glm::vec3(1, 0, 0)) *
           glm::angleAxis(glm::radians(glm::mix(turnAtLeft, turnAtRight, part)), glm::vec3(0, 0, 1));
}

float SurgeryHand::unitAt(const Camera& view, const glm::vec3& tip) {
    // Grows with the depth of the tip, so the arm looks equally large however far away the patient
    // is.
    return 2 * unitOnScreen * view.slope() * view.worldToViewport(tip).z;
}

void SurgeryHand::pose(const Camera& view) {
    arm_->setActive(away_ < 1);
    if (away_ >= 1) return;
    const float unit = unitAt(view, tip_);
    // Taken at the tip as it is now, so the arm's turn and size change along with its way over the
    // picture.
    const glm::quat turn = turnAt(view, tip_);
    // It leaves the way it came, just far enough.
    const float wayOut = 1.5f + view.worldToViewport(tip_).y / unitOnScreen * 1.4f;
    arm_->setLocalScale(glm::vec3(unit));
    arm_->setRotation(turn);
    // The higher the tip stands, the further the arm must go: at a height of 0.2 it is about 2.9
    // units, at 0.5 about 5.1. The tip itself isn't moved, so the arm can come back to it.
    arm_->setPosition(tip_ + turn * upTheArm * (unit * wayOut * glm::smoothstep(0.f, 1.f, away_)));
    beam_->setActive(isWorking_ && isUseful_);
    // The beam swells and shrinks by 6 percent around its size.
    beam_->setLocalScale(glm::vec3(1 + 0.06f * std::sin(40 * time_)));
}

}  // namespace game

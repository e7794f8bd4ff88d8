/*
 * Moves a content place inside a clipping view. Drags, the wheel and callers that set a position
 * all change the content's position, and a late step each frame lets it roll on after a throw and
 * brings it back from beyond an end. Positions run from 0 down to minus the reach in x, and from 0
 * up to the reach in y. A drag may pass these ends, while positions set from outside are clamped.
 */
#include "engine/ui/scroll_view.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"

#include <cmath>

namespace engine {
namespace {

const Registered<ScrollView> registeredScrollView;

constexpr float wheelStride = 80;
/// Parts of the speed that are left after a second of rolling on.
constexpr float rollOn = 0.08f;
/// How quickly the content comes back from beyond its end, in parts per second.
constexpr float springBack = 12;
constexpr float slowest = 4;
/// Seconds for which a finger may hold still, and yet throw the list.
constexpr float longestRest = 0.08f;

}  // namespace

void ScrollView::describe(Fields& fields) {
    Control::describe(fields);
    fields("content", content_);
    fields("horizontal", horizontal_);
    fields("vertical", vertical_);
}

void ScrollView::created() {
    Control::created();
    place().setClips(true);
    if (!content_) return;
    // Holds the content at the start of each direction it moves in, so that position 0 shows the
    // beginning: along the top edge when it moves vertically, along the left edge when
    // horizontally, at the top left corner for both.
    content_->setAnchor({{0, horizontal_ && !vertical_ ? 0 : 1}, {vertical_ && !horizontal_ ? 1 : 0, 1}});
}

glm::vec2 ScrollView::reach() {
    if (!content_) return {0, 0};
    const glm::vec2 spare = glm::max(content_->size() - place().size(), glm::vec2(0));
    return {horizontal_ ? spare.x : 0, vertical_ ? spare.y : 0};
}

glm::vec2 ScrollView::contentPosition() const { return content_ ? content_->position() : glm::vec2(0); }

void ScrollView::setContentPosition(glm::vec2 position) {
    stop();
    const glm::vec2 end = reach();
    moveTo({std::clamp(position.x, -end.x, 0.f), std::clamp(position.y, 0.f, end.y)});
}

void ScrollView::moveTo(glm::vec2 position) {
    if (!content_ || content_->position() == position) return;
    content_->setPosition(position);
}

void ScrollView::show(Place& target, float around) {
    const Rect view = place().rect();
    const glm::vec2 room = glm::max((view.size() - target.size()) / 2.f, 0.f);
    const glm::vec2 half = target.size() / 2.f + glm::min(room, around);
    const glm::vec2 middle = place().toLocal(target.object().position());
    // How far the target's edges lie from the view's: negative `low` is beyond the left or bottom,
    // positive `high` beyond the right or top. In a view 300 wide, a target from 250 to 350 has
    // 250 and 50, and moves left by 50.
    const glm::vec2 low = middle - half - view.position(), high = middle + half - view.position() - view.size();
    // Too far to the right or the top is mended first, so that the start of something larger shows.
    const glm::vec2 by{high.x > 0 && low.x > 0 ? -std::min(high.x, low.x)
                       : low.x < 0             ? -low.x
                                               : 0,
                       low.y < 0 && high.y < 0 ? -std::max(high.y, low.y)
                       : high.y > 0            ? -high.y
                                               : 0};
    setContentPosition(contentPosition() + by);
}

void ScrollView::dragBegins(const Pointer& pointer) {
    isHeld_ = true;
    drags(pointer);
}

void ScrollView::drags(const Pointer& pointer) {
    const glm::vec2 moved = pointAt(pointer.position) - pointAt(pointer.position - pointer.movement);
    const glm::vec2 end = reach(), at = contentPosition();
    glm::vec2 next = at;
    // Beyond an end the content follows with less than half the way: 10 units of the finger move
    // it by 4.
    if (horizontal_) next.x += moved.x * (at.x > 0 || at.x < -end.x ? 0.4f : 1);
    if (vertical_) next.y += moved.y * (at.y < 0 || at.y > end.y ? 0.4f : 1);
    // Half old and half new speed evens out jerky moves; a frame without duration would divide by
    // zero.
    if (const float seconds = Clock::get().unscaledDelta(); seconds > 0)
        velocity_ = glm::mix(velocity_, (next - at) / seconds, 0.5f);
    if (moved != glm::vec2(0)) restingSeconds_ = 0;
    moveTo(next);
}

void ScrollView::dragEnds(const Pointer&) { isHeld_ = false; }

bool ScrollView::scrolls(float steps) {
    const glm::vec2 before = contentPosition();
    const float way = steps * wheelStride;
    setContentPosition(before + (vertical_ ? glm::vec2(0, -way) : glm::vec2(way, 0)));
    // Tells whether there is anything to scroll, even when the content already stands at its end.
    return reach() != glm::vec2(0);
}

void ScrollView::lateStep() {
    if (!content_) return;
    const float seconds = Clock::get().unscaledDelta();
    if (isHeld_) {
        // A finger that rests sends no moves, and takes the swing out of the list.
        restingSeconds_ += seconds;
        // The current frame has just been added, so it is allowed for on top of the longest rest.
        if (restingSeconds_ > longestRest + seconds) velocity_ = {0, 0};
        return;
    }
    const glm::vec2 end = reach(), at = contentPosition();
    const glm::vec2 inside{std::clamp(at.x, -end.x, 0.f), std::clamp(at.y, 0.f, end.y)};
    if (at == inside && velocity_ == glm::vec2(0)) return;

    glm::vec2 next = at + velocity_ * seconds;
    // The exponent makes the way back independent of the frame rate: at 60 frames a second, about
    // 18% of the distance each frame.
    next += (inside - at) * (1 - std::exp(-springBack * seconds));
    // The approach gets ever slower and would not arrive by itself, so the last bit is a jump.
    if (glm::distance(next, inside) < 0.3f && at != inside) next = inside;
    // Beyond an end the speed dies far sooner, or it would work against the pull back.
    velocity_ *= std::pow(at == inside ? rollOn : rollOn * 1e-4f, seconds);
    if (glm::length(velocity_) < slowest) velocity_ = {0, 0};
    moveTo(next);
}

}  // namespace engine

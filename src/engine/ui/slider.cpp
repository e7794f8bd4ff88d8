/*
 * Turns presses and drags into a value within a range, and shows it by the bar's fill and the
 * handle's anchor. Changes pass through one setter, which raises the event if the value is another
 * one.
 */
#include "engine/ui/slider.h"

#include "engine/scene/component_types.h"
#include "engine/ui/image.h"

#include <cmath>

namespace engine {
namespace {

const Registered<Slider> registeredSlider;

}  // namespace

void Slider::describe(Fields& fields) {
    Control::describe(fields);
    fields("min", min_);
    fields("max", max_);
    fields("value", value_);
    fields("wholeNumbers", wholeNumbers_);
    fields("longestStride", longestStride_);
    fields("bar", bar_);
    fields("handle", handle_);
}

void Slider::created() {
    Control::created();
    showValue(value_);
}

void Slider::setValue(float value) {
    // Rounds first and clamps last, so a bound that is no whole number can still be the result.
    value = std::clamp(wholeNumbers_ ? std::round(value) : value, min_, std::max(min_, max_));
    if (value == value_) return;
    value_ = value;
    showValue(value);
    onChange.raise(value);
}

void Slider::setRange(float min, float max) {
    min_ = min;
    max_ = max;
    // An unchanged value still moves on the bar: 5 goes from the middle to a quarter when 0 to 10
    // becomes 0 to 20.
    showValue(value_);
    setValue(value_);
}

void Slider::showValue(float value) {
    const float part = max_ > min_ ? std::clamp((value - min_) / (max_ - min_), 0.f, 1.f) : 0;
    if (bar_) bar_->setFill(part);
    if (handle_) handle_->setAnchor({{part, 0.5f}, {part, 0.5f}});
}

void Slider::pressed(const Pointer& pointer) {
    // With a limited stride a press just notes where the finger is, and the value doesn't jump
    // there.
    followed_ = valueAt(pointer);
    if (longestStride_ == anyStride) setValue(followed_);
}

void Slider::drags(const Pointer& pointer) {
    const float value = valueAt(pointer);
    if (longestStride_ == anyStride) return setValue(value);
    const float stride = std::clamp(value - followed_, -longestStride_, longestStride_);
    // Follows by the allowed stride, so the rest is caught up in later drags.
    followed_ += stride;
    setValue(value_ + stride);
}

float Slider::valueAt(const Pointer& pointer) {
    // A handle stays under the finger: only the room that it moves in counts.
    const auto corners = (handle_ ? Place::of(*handle_->object().parent()) : place()).corners();
    const float from = place().toLocal(corners[0]).x, length = place().toLocal(corners[1]).x - from;
    if (length <= 0) return value_;
    return min_ + (max_ - min_) * (pointAt(pointer.position).x - from) / length;
}

}  // namespace engine

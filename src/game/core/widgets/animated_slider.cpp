/*
 * Turns a new value into a tween whose steps go through SetValue to the base slider; through
 * setValue, every step would start another glide.
 */
#include "game/core/widgets/animated_slider.h"

#include "engine/scene/component_types.h"
#include "engine/scene/tweens.h"

namespace game {
namespace {

const Registered<AnimatedSlider> registered;

}  // namespace

void AnimatedSlider::describe(Fields& fields) {
    Slider::describe(fields);
    describeMembers(fields, MEMBERS(_animTweenType, _animTweenDelay, _animateFirstTime));
}

void AnimatedSlider::setValue(float newValue) {
    // The exchange clears the flag on the first call even if that one glides.
    if (std::exchange(_firstTime, false) && !_animateFirstTime) return SetValue(newValue);
    Tweens::get().start(object(), value(), newValue, _animTweenDelay, [this](float between) { SetValue(between); },
                        {.easing = _animTweenType});
}

}  // namespace game

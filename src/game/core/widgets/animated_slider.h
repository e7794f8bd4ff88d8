#pragma once

#include "engine/scene/easing.h"
#include "engine/ui/slider.h"
#include "game/core/game.h"

namespace game {

/// A bar that glides to each new value.
class AnimatedSlider : public Slider {
public:
    void describe(Fields& fields) override;

    /// The first value shows at once, unless the scene file asks otherwise.
    void setValue(float newValue) override;
    /// Sets the value without a glide.
    void SetValue(float newValue) { Slider::setValue(newValue); }

private:
    Easing _animTweenType = Easing::linear;
    /// Seconds that the glide takes.
    float _animTweenDelay = 0;
    bool _animateFirstTime = false;
    bool _firstTime = true;
};

}  // namespace game

#pragma once

#include "engine/base/color.h"
#include "engine/base/enums.h"

#include <glm/common.hpp>

#include <concepts>

namespace engine {

/// How a value goes from its start to its end: `In` starts gently, `Out` arrives gently.
NAMED_ENUM(Easing, linear, sineIn, sineOut, sineInOut, quadIn, quadOut, quadInOut, cubicIn, cubicOut, cubicInOut,
           backIn, backOut, backInOut, elasticIn, elasticOut, elasticInOut, bounceIn, bounceOut, bounceInOut)

/// The part of the way covered at `time`, from exactly 0 at 0 to exactly 1 at 1; some curves overshoot between.
float eased(Easing easing, float time);

/// The value at a part of the way between two others.
template <class T>
T between(const T& from, const T& to, float amount) {
    if constexpr (std::same_as<T, Color>)
        return mix(from, to, amount);
    else
        return glm::mix(from, to, amount);
}

}  // namespace engine

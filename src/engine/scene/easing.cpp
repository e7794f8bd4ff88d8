/*
 * Turns a time between 0 and 1 into the part of the way covered. One curve per family is enough:
 * its `In` form is computed directly, and `Out` and `InOut` are that form mirrored or halved.
 */
#include "engine/scene/easing.h"

#include <cmath>
#include <numbers>

namespace engine {
namespace {

enum Family { Sine, Quad, Cubic, Back, Elastic, Bounce };
enum Ends { In, Out, InOut };

// Parabolas that meet at height 1: the first ends at 1 / 2.75, where 7.5625 * time * time is 1,
// and each later one dips less.
float bounceOut(float time) {
    constexpr float height = 7.5625f, width = 2.75f;
    if (time < 1 / width) return height * time * time;
    const float middle = (time < 2 / width ? 1.5f : time < 2.5f / width ? 2.25f : 2.625f) / width;
    const float top = time < 2 / width ? 0.75f : time < 2.5f / width ? 0.9375f : 0.984375f;
    return height * (time - middle) * (time - middle) + top;
}

float easedIn(Family family, float time) {
    constexpr float pi = std::numbers::pi_v<float>;
    switch (family) {
        case Sine: return 1 - std::cos(time * pi / 2);
        case Quad: return time * time;
        case Cubic: return time * time * time;
        // Negative early on, about -0.09 at 0.5, so the value first moves backwards.
        case Back: return time * time * (2.70158f * time - 1.70158f);
        case Elastic: return -std::exp2(10 * time - 10) * std::sin((10 * time - 10.75f) * 2 * pi / 3);
        case Bounce: return 1 - bounceOut(1 - time);
    }
    return time;
}

}  // namespace

float eased(Easing easing, float time) {
    if (time <= 0) return 0;
    if (time >= 1) return 1;
    if (easing == Easing::linear) return time;
    // Relies on the enum listing In, Out, InOut per family in `Family`'s order: quadOut gives 4,
    // so 4 / 3 is Quad and 4 % 3 is Out.
    const int place = static_cast<int>(easing) - static_cast<int>(Easing::sineIn);
    const Family family = static_cast<Family>(place / 3);
    switch (static_cast<Ends>(place % 3)) {
        case In: return easedIn(family, time);
        case Out: return 1 - easedIn(family, 1 - time);
        case InOut: return time < 0.5f ? easedIn(family, 2 * time) / 2 : 1 - easedIn(family, 2 - 2 * time) / 2;
    }
    return time;
}

}  // namespace engine

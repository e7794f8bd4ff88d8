#include "game/surgery/flow/screen_fade.h"

#include "engine/base/clock.h"
#include "engine/scene/easing.h"

namespace game {

Routine fadeScreen(float from, float to, float fadeTime, std::function<void(float alpha)> setBlackOutAlpha,
                   std::function<bool()> isPaused) {
    // Also loops while paused at the very end, so the routine can't finish during a pause. With a
    // `fadeTime` of 0 the division below is never reached.
    for (float timer = 0; timer < fadeTime || isPaused(); co_await nextFrame()) {
        if (isPaused()) continue;
        setBlackOutAlpha(between(from, to, eased(Easing::quadOut, timer / fadeTime)));
        timer += Clock::get().delta();
    }
    // The loop stops short of the end value, so it is set exactly here.
    setBlackOutAlpha(to);
}

}  // namespace game

#include "game/core/widgets/single_touch_button.h"

#include "engine/audio/audio_source.h"
#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "game/core/widgets/click_sound.h"

namespace game {
namespace {

const Registered<SingleTouchButton> registered;
const Registered<SingleSlowTouchButton> registeredSlow;

}  // namespace

void SingleTouchButton::created() {
    Button::created();
    onClickSfx = object().component<ClickSound>();
    onClickSfxAudioSource = object().component<AudioSource>();
}

void SingleTouchButton::onPointerClick(int finger) {
    // The click may take the button away, and its sound with it.
    if (onClickSfx)
        onClickSfx->PlaySFX();
    else if (onClickSfxAudioSource)
        onClickSfxAudioSource->play();
    if (finger == 0) Button::onPointerClick(finger);
}

void SingleSlowTouchButton::onPointerClick(int finger) {
    const double now = Clock::get().gameTime();
    const double pause = now - lastClickTime;
    // A game that starts again in the same program begins its time anew.
    if (pause >= 0 && pause < INTERNAL_TIME_BETWEEN_CLICKS) return;
    lastClickTime = now;
    SingleTouchButton::onPointerClick(finger);
}

}  // namespace game

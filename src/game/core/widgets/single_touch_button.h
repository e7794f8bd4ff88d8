#pragma once

#include "engine/ui/button.h"
#include "game/core/game.h"

namespace engine {
class AudioSource;
}

namespace game {

class ClickSound;

/// A button that only the first finger can press.
class SingleTouchButton : public Button {
public:
    void created() override;
    void onPointerClick(int finger) override;

private:
    Ref<ClickSound> onClickSfx;
    Ref<AudioSource> onClickSfxAudioSource;
};

/// A button for what must not happen twice by accident: after a click on one of them, all rest for half a second.
class SingleSlowTouchButton : public SingleTouchButton {
public:
    void onPointerClick(int finger) override;

private:
    static constexpr double INTERNAL_TIME_BETWEEN_CLICKS = 0.5;
    static inline double lastClickTime = -INTERNAL_TIME_BETWEEN_CLICKS;
};

}  // namespace game

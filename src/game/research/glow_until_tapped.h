#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "game/ui/button_highlight_controller.h"

#include <functional>
#include <utility>

namespace game {

/// Draws a new player's eye to the button on which `glow` lies, until it is tapped.
inline void glowUntilTapped(const Ref<ButtonHighlightController>& glow, std::function<void()> onTap) {
    const Ref<Button> button = glow ? glow->object().componentAbove<Button>() : nullptr;
    if (!button) return;
    glow->RequestHighlightNoStep();
    button->onClick.add(glow.get(), [glow, onTap = std::move(onTap)] {
        glow->DisableHighlightNoStep();
        onTap();
    });
}

}  // namespace game

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "game/ui/button_highlight_controller.h"

#include <functional>
#include <utility>

namespace game {

/// Draws a new player's eye to the button on or below `object`, until it is tapped.
inline void glowUntilTapped(const SceneObject& object, std::function<void()> onTap) {
    const Ref<ButtonHighlightController> glow = object.componentBelow<ButtonHighlightController>();
    const Ref<Button> button = object.componentBelow<Button>();
    if (!glow || !button) return;
    glow->RequestHighlightNoStep();
    button->onClick.add(glow.get(), [glow, onTap = std::move(onTap)] {
        glow->DisableHighlightNoStep();
        onTap();
    });
}

}  // namespace game

#pragma once

#include "engine/ui/canvas.h"
#include "game/core/game.h"

namespace game {

/// A part of a screen that its owner shows and hides, and how it looks while it shows.
struct CanvasGroupConfig {
    Ref<CanvasGroup> canvas;
    float enabledAlpha = 1;
    /// While this is off, touches go through the part even when it shows.
    bool Interactable = false;

    void describe(Fields& fields);
    void SetActive(bool state) const;
    /// Whether it shows in full.
    bool IsActive() const;
};

}  // namespace game

/*
 * Sets a canvas group's alpha and touch flags together, and does nothing without a canvas.
 */
#include "game/core/widgets/canvas_group_config.h"

#include <cmath>

namespace game {

void CanvasGroupConfig::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(canvas, enabledAlpha, Interactable));
}

void CanvasGroupConfig::SetActive(bool state) const {
    if (!canvas) return;
    canvas->setAlpha(state ? enabledAlpha : 0);
    canvas->setInteractable(state && Interactable);
    canvas->setBlocksRaycasts(state && Interactable);
}

// Tests for an alpha of 1, not enabledAlpha: a part shown at 0.5 doesn't count.
bool CanvasGroupConfig::IsActive() const { return canvas && std::abs(canvas->alpha() - 1) < 1e-4f; }

}  // namespace game

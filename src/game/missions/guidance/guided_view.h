#pragma once

#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

class ButtonHighlightController;

/// Moves the view of the hospital until the player sees all of the place that the guide marks in a room. It stands on
/// the hospital's screen.
class GuidedView : public Component {
public:
    void frameStep() override;

private:
    Interval _nextLook{0.3f};
    /// What was shown last, and whether the staff tray was open. From then on the player may look elsewhere.
    Ref<const ButtonHighlightController> _shown;
    bool _wasTrayOpen = false;
};

}  // namespace game

#pragma once

#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

class ButtonHighlightController;

/// Points new players back to the notice board whenever nothing else in the hospital shows them what to do next. It
/// stands on the board's button, and on those that lead back to it.
class MissionsButtonGuide : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// A mission that guides the player can be begun or claimed.
    static bool isExpected();

private:
    Ref<ButtonHighlightController> _highlight;
    Interval _nextLook{1};
    bool _isPointing = false;
};

}  // namespace game

#pragma once

#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace game {

class ButtonHighlightController;

/// Points new players back to the notice board during the story's first missions, whenever nothing else in the hospital
/// shows them what to do next. It stands on the board's button, and on those that lead back to it.
class MissionsButtonGuide : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// One of the first missions can be begun or claimed.
    static bool isExpected();
    /// This mission is one of the first, and can be begun or claimed.
    static bool isExpected(const std::string& missionId);

private:
    Ref<ButtonHighlightController> _highlight;
    Interval _nextLook{1};
    bool _isPointing = false;
};

}  // namespace game

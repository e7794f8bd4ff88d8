#pragma once

#include "engine/base/hold.h"
#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace game {

class ButtonHighlightController;
struct ProfileStaffData;

/// Points players back to the notice board during the story's first missions, and later when they have left the steps
/// of a mission, whenever nothing else in the hospital shows them what to do next. It stands on the board's button, and
/// on those that lead back to it; also on the store's, for whoever has left it without the room that is wanted.
class MissionsButtonGuide : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// While the `Hold` is kept, it doesn't point: the player is where the board has sent them.
    [[nodiscard]] static Hold rest() { return _resting.hold(); }
    /// A mission is to be begun, gone on with or claimed, and new players wouldn't find the way.
    static bool isExpected();
    /// This mission is.
    static bool isExpected(const std::string& missionId);
    /// This mission runs, and doesn't only wait for builders or for a member of the staff.
    static bool isPlayerNeeded(const std::string& missionId);
    /// The guide has had the player take this member of the staff out of a room, for a mission that still waits.
    static bool isCalledAway(const ProfileStaffData& staff);

private:
    Ref<ButtonHighlightController> _highlight;
    Interval _nextLook{1};
    bool _isPointing = false;
    static inline Held _resting;
};

}  // namespace game

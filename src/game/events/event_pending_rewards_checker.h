#pragma once

#include "engine/scene/action.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

#include <vector>

namespace game {

/// Shows on whatever it belongs to that gifts of the current event wait for the player.
class EventPendingRewardsChecker : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void started() override;

    bool IsActive() const { return _internalState; }

private:
    Routine followEvents();
    /// Those of the current event.
    void InitialCheckCheck();
    void ForceUpdateState(bool hasPendingRewards);
    /// The mark may be meant for one of the two hospitals only.
    bool GetFinalState(bool hasPendingRewards) const;

    /// 1 in the event's hospital only, 0 in the player's own only, 0.5 in both.
    float _onEventWorld = 0.5f;
    std::vector<Action> _hasPendingRewardsActions, _hasNoPendingRewardsActions;
    bool _internalState = false;
};

}  // namespace game

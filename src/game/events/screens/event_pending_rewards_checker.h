#pragma once

#include "engine/scene/action.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

#include <vector>

namespace game {

/// Shows on whatever it belongs to that gifts of the current festival wait for the player.
class EventPendingRewardsChecker : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void started() override;

    bool IsActive() const { return _internalState; }

private:
    Routine followEvents();
    /// Looks whether gifts of the current festival wait.
    void InitialCheckCheck();
    void ForceUpdateState(bool hasPendingRewards);
    /// Whether the mark shows: it may be meant only for the festival's grounds, or only for the player's hospital.
    bool GetFinalState(bool hasPendingRewards) const;

    /// 1 shows the mark on the festival's grounds only, 0 in the player's hospital only, 0.5 in both.
    float _onEventWorld = 0.5f;
    std::vector<Action> _hasPendingRewardsActions, _hasNoPendingRewardsActions;
    bool _internalState = false;
};

}  // namespace game

#pragma once

#include "game/events/screens/event_card_controller.h"

#include <memory>

namespace game {

/// Thanks the player after a festival (`Event`). Its only way out gives whatever was left unclaimed, and leads home.
class EventEndSceneController : public EventCardController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    void OnBackTransition() override;

    void ClaimAllPendingRewards();

private:
    Routine claimAndLeave();

    Ref<SceneObject> _eventEndContent;
    Ref<Text> _claimText;
    /// Tells how many tickets the player has earned, if there were any.
    Ref<Text> _scoreText;
    std::shared_ptr<RuntimeEventData> _lastEventData;
    bool _isLeaving = false;
};

}  // namespace game

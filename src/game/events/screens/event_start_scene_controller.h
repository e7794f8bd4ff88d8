#pragma once

#include "game/events/grounds/event_time_and_progress_controller.h"
#include "game/events/screens/event_card_controller.h"

namespace engine {
class ScrollView;
}

namespace game {

/// Invites the player to the current festival (`Event`): first with its gifts, and once its story is known with what
/// has been reached.
class EventStartSceneController : public EventCardController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    void OnBackTransition() override;

    void GoToEventWorld();
    void ShowRewardsInfoPopup();
    void ShowNarrative();

private:
    Ref<SceneObject> _firstTimeContainer, _currentStatusController;
};

/// The gifts of the festival, from the last one that the player has taken.
class EventStartFirstTimeController : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;

private:
    Ref<ScrollView> _tableView;
};

/// How long the festival still lasts, and how far the player has come in it.
class EventStartCurrentStatusController : public Component {
public:
    void describe(Fields& fields) override;
    void started() override { _eventProgressController.Initialize(*this); }

private:
    EventTimeAndProgressController _eventProgressController;
};

}  // namespace game

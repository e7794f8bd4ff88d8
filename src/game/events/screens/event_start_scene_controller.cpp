/*
 * Runs the card that leads into the current event. InitSequence waits for the event manager,
 * arranges for the card to close when the event ends, and shows one of two containers depending on
 * whether the event's narrative has been seen; the base class's own sequence comes last.
 * GoToEventWorld uses the same flag to choose between the story and the event world. Two small
 * components beside the card scroll the list of gifts and start the display of time and progress.
 */
#include "game/events/screens/event_start_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/scroll_view.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/events/mission_event_manager.h"
#include "game/events/screens/event_milestone_rewards_controller.h"
#include "game/events/screens/event_rewards_pop_up_model.h"

namespace game {
namespace {

const Registered<EventStartSceneController> registered;
const Registered<EventStartFirstTimeController> registeredFirstTime;
const Registered<EventStartCurrentStatusController> registeredStatus;

}  // namespace

void EventStartSceneController::describe(Fields& fields) {
    EventCardController::describe(fields);
    describeMembers(fields, MEMBERS(_firstTimeContainer, _currentStatusController));
    fields.method("GoToEventWorld", this, &EventStartSceneController::GoToEventWorld);
    fields.method("ShowRewardsInfoPopup", this, &EventStartSceneController::ShowRewardsInfoPopup);
    fields.method("ShowNarrative", this, &EventStartSceneController::ShowNarrative);
}

Routine EventStartSceneController::InitSequence(SceneModelPtr model) {
    co_await until([] { return MissionEventManager::Instance() && MissionEventManager::Instance()->Initialized(); });
    // Subscribes to the event manager, so it has to come after the wait for its instance.
    closeWithEvent();
    // It may have ended while this card was on its way.
    if (const auto event = MissionEventManager::Instance()->CurrentOrPreviousEvent()) {
        setLocalization(*event);
        // The two containers get opposite states, so exactly one is switched on. Without any event
        // both stay as the scene has them.
        _firstTimeContainer->setActive(!event->SeenCurrentEventNarrative());
        _currentStatusController->setActive(event->SeenCurrentEventNarrative());
    }
    co_await EventCardController::InitSequence(std::move(model));
}

void EventStartSceneController::OnBackTransition() {
    // While a pop-up is open, the base class decides what going back does. Otherwise it closes the
    // card, but does nothing before the card is initialized.
    if (PopUpManager::Instance()->IsAnyActivePopUp()) return EventCardController::OnBackTransition();
    if (IsInitialized()) close();
}

void EventStartSceneController::GoToEventWorld() {
    const auto events = MissionEventManager::Instance();
    // The player is there already, so closing the card is enough.
    if (events->IsInEventWorld()) return close();
    const auto event = events->CurrentEvent();
    // A story not yet seen goes first. Without a current event this check is passed over, and the
    // change of world is still tried.
    if (event && !event->SeenCurrentEventNarrative()) return ShowNarrative();
    // The card closes itself here only when the change returns false.
    if (!events->ChangeGameWorld(true)) close();
}

void EventStartSceneController::ShowRewardsInfoPopup() {
    PopUpManager::Instance()->ShowPopUp(std::make_shared<EventRewardsInfoPopUpModel>());
}

/// The story takes the place of this card, and leads to the event.
void EventStartSceneController::ShowNarrative() { MissionEventManager::Instance()->ShowNarrative(true); }

void EventStartFirstTimeController::describe(Fields& fields) { describeMembers(fields, MEMBERS(_tableView)); }
void EventStartFirstTimeController::started() { start(scrollToLastClaimedReward(_tableView)); }

void EventStartCurrentStatusController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_eventProgressController));
}

}  // namespace game

/*
 * Runs the farewell to the previous festival. InitSequence fetches the festival, pays its
 * unclaimed missions and then shows the score. ClaimAllPendingRewards starts claimAndLeave, which
 * gives the gifts, waits for their pop-ups, resets the progress and leaves. Both steps share
 * _lastEventData, which is null when there was no festival.
 */
#include "game/events/screens/event_end_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/events/mission_event_manager.h"
#include "game/events/mission_event_mission_manager.h"

#include <utility>

namespace game {
namespace {

const Registered<EventEndSceneController> registered;

}  // namespace

void EventEndSceneController::describe(Fields& fields) {
    EventCardController::describe(fields);
    describeMembers(fields, MEMBERS(_eventEndContent, _claimText, _scoreText));
    fields.method("ClaimAllPendingRewards", this, &EventEndSceneController::ClaimAllPendingRewards);
}

Routine EventEndSceneController::InitSequence(SceneModelPtr model) {
    _lastEventData = MissionEventManager::Instance()->PreviousEvent();
    _eventEndContent->setActive(_lastEventData != nullptr);
    if (_lastEventData) {
        setLocalization(*_lastEventData);
        // The tickets of missions that were done and never claimed may reach another gift.
        MissionEventMissionManager::giveRewardsLeftIn(*_lastEventData);
        // Read after the missions are paid, so that the text can count their points.
        const RuntimeEventPlayerProgress& progress = _lastEventData->playerProgress;
        // With the last gift at 100 points, a score of 99 takes the first text and 100 the second.
        // At 0 the text isn't set.
        const char* praise = progress.Score() < progress.MaxScore ? "EventScenes/Earned" : "EventScenes/Earned_All";
        if (progress.Score() > 0) _scoreText->setText(formatText(localised(praise), {formatAmount(progress.Score())}));
        if (!_lastEventData->rewardsManager.HasPendingRewards()) _claimText->setKey("General/Message_Confirm");
    } else {
        GameLog::LogError("Unable to start event end scene because there is no info about last event");
    }
    co_await EventCardController::InitSequence(std::move(model));
}

void EventEndSceneController::OnBackTransition() {
    // An open pop-up leaves the step to the base class. Otherwise a player with a festival stays
    // here, because leaving must go through claimAndLeave.
    if (PopUpManager::Instance()->IsAnyActivePopUp()) return EventCardController::OnBackTransition();
    // Without an event there is nothing to claim.
    if (!_lastEventData && IsInitialized()) close();
}

void EventEndSceneController::ClaimAllPendingRewards() {
    // The exchange sets the flag and answers its old value, so a second tap starts nothing. The
    // flag is never cleared, as the screen is on its way out.
    if (_lastEventData && !std::exchange(_isLeaving, true)) start(claimAndLeave());
}

Routine EventEndSceneController::claimAndLeave() {
    const auto events = MissionEventManager::Instance();
    const auto popUps = PopUpManager::Instance();
    MissionEventMissionManager::giveRewardsLeftIn(*_lastEventData);
    if (_lastEventData->ClaimAllPendingRewards() > 0) {
        // Loading is checked too, since a pop-up that still loads may not count as active yet.
        co_await until([popUps] { return !popUps->IsLoading() && !popUps->IsAnyActivePopUp(); });
        co_await seconds(0.1);
    }
    // Must stay behind the claims, which work from this progress.
    events->ResetEventProgress(_lastEventData->status.Id);
    // In the event world the change is tried again until it answers true, and close isn't called.
    if (events->IsInEventWorld())
        co_await until([events] { return events->ChangeGameWorld(true); });
    else
        close();
}

}  // namespace game

#pragma once

#include "engine/scene/event.h"
#include "game/core/singleton.h"
#include "game/events/runtime_event_data.h"

#include <cstdint>
#include <memory>
#include <string>

namespace game {

namespace MissionEvent {
struct MissionStatus;
}

/// Runs the live events: which of them takes place now, and in which of the two hospitals the player is.
class MissionEventManager : public Singleton<MissionEventManager> {
public:
    using EventPtr = std::shared_ptr<RuntimeEventData>;

    /// Once, when the tables and the profile are there.
    void Initialize();
    /// Stays false without a schedule.
    bool Initialized() const { return _initialized; }

    /// None between events, and until the player has come far enough.
    const EventPtr& CurrentEvent() const { return _currentEvent; }
    /// An event that is over, but not closed yet: its last gifts wait for the player. Else the latest that is over.
    EventPtr PreviousEvent() const;
    /// An event is over, and the player must still be told: then its end scene is due, also while the next event runs.
    bool IsEventEndDue() const;
    bool IsAnyEventActive() const { return _currentEvent && _currentEvent->status.IsActive(); }
    /// The current event, else the previous one, for screens that go on showing it. May be none.
    EventPtr CurrentOrPreviousEvent() const { return _currentEvent ? _currentEvent : PreviousEvent(); }

    bool IsInEventWorld() const { return _isInEventWorld; }
    /// Takes the player to the other hospital, or only notes that the player is there. False when there is no event to
    /// go to, or the way is blocked by another change of scenes.
    bool ChangeGameWorld(bool changeCurrentScene);

    // The screens of the current event
    /// Its story, which can end in its hospital.
    void ShowNarrative(bool goToEventWorld);
    void ShowEventStartPopUp();
    /// As soon as the player is in a hospital with nothing else to see.
    void ShowEventEndPopUp();

    // Points. Each answers the new score
    std::int64_t AddEventScore(int amount);
    /// What a mission brings.
    std::int64_t AddEventScore(const MissionEvent::MissionStatus& mission);
    /// Closes an event that is over, once its gifts are given.
    void ResetEventProgress(const std::string& eventId);

    /// Minutes in an hour of the tables of events.
    static constexpr int HoursInMinutes = 60;

    Event<const RuntimeEventStatus&> OnEventStart, OnEventEnd;
    Event<const RuntimeEventPlayerProgress&> OnEventScoreChange;
    /// Of the current event.
    Event<std::shared_ptr<RuntimeEventReward>> OnMilestoneReached;
    /// Whether others still wait.
    Event<bool> OnRewardClaimed;
    /// Whether the player is in the event's hospital now.
    Event<bool> OnGameWorldChange;

private:
    Routine EventTimer();
    void checkSchedule();
    void startEvent(const EventPtr& event);
    void endEvent();
    void remindOfEnd(const RuntimeEventData& event) const;
    Routine showEndOnceHome();

    std::vector<EventPtr> _eventsSchedule;
    EventPtr _currentEvent;
    bool _initialized = false, _isInEventWorld = false;
    RoutineHandle _timer, _endScene;
};

}  // namespace game

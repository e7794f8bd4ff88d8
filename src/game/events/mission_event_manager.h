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

/// A `MissionEvent` is a festival. This runs their schedule, and knows whether the player is on the festival's grounds
/// (the `EventWorld`) or in their own hospital.
class MissionEventManager : public Singleton<MissionEventManager> {
public:
    using EventPtr = std::shared_ptr<RuntimeEventData>;

    /// Is called once, when the tables and the profile are there.
    void Initialize();
    /// Stays false without a schedule.
    bool Initialized() const { return _initialized; }

    /// None between festivals, and until the player has come far enough.
    const EventPtr& CurrentEvent() const { return _currentEvent; }
    /// A festival that is over, but not closed yet: its last gifts wait for the player. Else the latest that is over.
    EventPtr PreviousEvent() const;
    /// A festival is over, and the player must still be told: then its end scene is due, also while the next festival
    /// runs.
    bool IsEventEndDue() const;
    bool IsAnyEventActive() const { return _currentEvent && _currentEvent->status.IsActive(); }
    /// The current festival, else the previous one, for screens that go on showing it. May be none.
    EventPtr CurrentOrPreviousEvent() const { return _currentEvent ? _currentEvent : PreviousEvent(); }

    bool IsInEventWorld() const { return _isInEventWorld; }
    /// Takes the player to the festival's grounds or home, or only notes that the player is there. False when there is
    /// no festival to go to, or another change of scenes is in the way.
    bool ChangeGameWorld(bool changeCurrentScene);

    // The screens of the current festival
    /// Tells the festival's story, which leads to its grounds with `goToEventWorld`.
    void ShowNarrative(bool goToEventWorld);
    void ShowEventStartPopUp();
    /// Shows the festival's end as soon as the player is in a hospital with nothing else to see.
    void ShowEventEndPopUp();

    // Points. Each answers the new score
    std::int64_t AddEventScore(int amount);
    /// Adds the points that a mission brings.
    std::int64_t AddEventScore(const MissionEvent::MissionStatus& mission);
    /// Closes a festival that is over, once its gifts are given.
    void ResetEventProgress(const std::string& eventId);

    /// How many minutes an hour in the festivals' tables lasts.
    static constexpr int HoursInMinutes = 60;

    Event<const RuntimeEventStatus&> OnEventStart, OnEventEnd;
    Event<const RuntimeEventPlayerProgress&> OnEventScoreChange;
    /// A gift of the current festival is earned.
    Event<std::shared_ptr<RuntimeEventReward>> OnMilestoneReached;
    /// A gift is claimed; tells whether others still wait.
    Event<bool> OnRewardClaimed;
    /// The player has changed places; true on the festival's grounds.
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

/*
 * Switches between two lists of actions, depending on whether gifts of the current event wait to
 * be claimed. After creation it waits for the event manager to be initialized, then subscribes to
 * its signals and looks once at the present state. Each answer goes through ForceUpdateState,
 * which filters it by where the player is and runs actions only when the outcome changes.
 */
#include "game/events/screens/event_pending_rewards_checker.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/events/mission_event_manager.h"

namespace game {
namespace {

const Registered<EventPendingRewardsChecker> registered;

}  // namespace

void EventPendingRewardsChecker::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_onEventWorld, _hasPendingRewardsActions, _hasNoPendingRewardsActions));
}

// Run directly, because the state begins as false: a first answer of false would count as no
// change and run nothing.
void EventPendingRewardsChecker::created() { runAll(_hasNoPendingRewardsActions); }
void EventPendingRewardsChecker::started() { start(followEvents()); }

Routine EventPendingRewardsChecker::followEvents() {
    co_await until([] { return MissionEventManager::Instance() && MissionEventManager::Instance()->Initialized(); });
    const auto events = MissionEventManager::Instance();
    events->OnMilestoneReached.add(this, [this](const auto&) { ForceUpdateState(true); });
    events->OnRewardClaimed.add(this, [this](bool othersWait) { ForceUpdateState(othersWait); });
    events->OnEventStart.add(this, [this](const RuntimeEventStatus&) { InitialCheckCheck(); });
    events->OnEventEnd.add(this, [this](const RuntimeEventStatus&) { ForceUpdateState(false); });
    // The signals tell only of later changes, so gifts that wait already have to be looked up
    // here.
    InitialCheckCheck();
}

void EventPendingRewardsChecker::InitialCheckCheck() {
    const auto event = MissionEventManager::Instance()->CurrentEvent();
    ForceUpdateState(event && event->rewardsManager.HasPendingRewards());
}

void EventPendingRewardsChecker::ForceUpdateState(bool hasPendingRewards) {
    const bool isShown = GetFinalState(hasPendingRewards);
    if (std::exchange(_internalState, isShown) == isShown) return;
    runAll(isShown ? _hasPendingRewardsActions : _hasNoPendingRewardsActions);
}

bool EventPendingRewardsChecker::GetFinalState(bool hasPendingRewards) const {
    if (!hasPendingRewards) return false;
    // A value other than 0.5 and 1 acts like 0: with 0.7 the right side is false, so the mark
    // needs the player to be outside the event world.
    return _onEventWorld == 0.5f || MissionEventManager::Instance()->IsInEventWorld() == (_onEventWorld == 1);
}

}  // namespace game

/*
 * Switches a set of objects and components on or off by two conditions: whether an event is active
 * and whether the player is in the event world. It starts from the answer for no event, then waits
 * in a routine until the event manager is initialized, applies the real state and listens for
 * event starts and ends. Both conditions must fit for the elements to show.
 */
#include "game/events/grounds/hide_show_on_mission_event_state.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/events/mission_event_manager.h"

#include <utility>

namespace game {
namespace {

const Registered<HideShowOnMissionEventState> registered;

bool isManagerReady() {
    const auto events = MissionEventManager::Instance();
    return events && events->Initialized();
}

}  // namespace

void HideShowOnMissionEventState::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(_label, _onEventActive, _onEventWorld, _containers, _components, _initializeOnStart));
}

// Gives the elements a defined state before the manager can be asked: with the default settings
// they start hidden.
void HideShowOnMissionEventState::created() { UpdateAllElements(false, false); }

void HideShowOnMissionEventState::enabled() {
    // The check uses the manager without testing it, so it must be ready here.
    if (isManagerReady()) CheckConditionsAndShowHideElements();
}

void HideShowOnMissionEventState::started() {
    if (_initializeOnStart) Init();
}

void HideShowOnMissionEventState::Init() {
    // Its own object may be one of those that don't show.
    if (!std::exchange(_initialized, true)) SceneTransitionManager::Instance()->start(initOnceReady());
}

Routine HideShowOnMissionEventState::initOnceReady() {
    co_await until(isManagerReady);
    // Applied before listening, because an event that is already running won't raise its start
    // again.
    CheckConditionsAndShowHideElements();
    const auto events = MissionEventManager::Instance();
    const auto refresh = [this](const RuntimeEventStatus& event) {
        UpdateAllElements(event.IsActive(), MissionEventManager::Instance()->IsInEventWorld());
    };
    events->OnEventStart.add(this, refresh);
    events->OnEventEnd.add(this, refresh);
}

void HideShowOnMissionEventState::CheckConditionsAndShowHideElements() const {
    const auto events = MissionEventManager::Instance();
    UpdateAllElements(events->IsAnyEventActive(), events->IsInEventWorld());
}

bool HideShowOnMissionEventState::fits(float setting, bool condition) {
    return setting == 0.5f || condition == (setting == 1);
}

void HideShowOnMissionEventState::UpdateAllElements(bool isEventActive, bool isInEventWorld) const {
    // With settings 1 and 0.5, an active event gives true and true, so the elements show in either
    // place; without an event the first is false and they hide.
    const bool isShown = fits(_onEventActive, isEventActive) && fits(_onEventWorld, isInEventWorld);
    for (const auto& container : _containers)
        if (container) container->setActive(isShown);
    for (const auto& component : _components)
        if (component) component->setEnabled(isShown);
}

}  // namespace game

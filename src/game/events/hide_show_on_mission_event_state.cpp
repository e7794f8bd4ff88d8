/*
 * Registers the part and describes its one setting, which decides whether the scene's set-up calls
 * the empty Init.
 */
#include "game/events/hide_show_on_mission_event_state.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

namespace game {
namespace {

const Registered<HideShowOnMissionEventState> registered;

}  // namespace

void HideShowOnMissionEventState::describe(Fields& fields) { fields("InitializeOnStart", InitializeOnStart); }

}  // namespace game

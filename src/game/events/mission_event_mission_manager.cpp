#include "game/events/mission_event_mission_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<MissionEventMissionManager> registered;

}  // namespace
}  // namespace game

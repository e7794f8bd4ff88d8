#include "game/events/mission_event_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<MissionEventManager> registered;

}  // namespace
}  // namespace game

/*
 * Registers the manager as a component type through a static object.
 */
#include "game/missions/secondary_mission_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<SecondaryMissionManager> registered;

}  // namespace
}  // namespace game

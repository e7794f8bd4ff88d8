/*
 * Holds only the registration; the manager's methods are inline in its header.
 */
#include "game/missions/passive_mission_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<PassiveMissionManager> registered;

}  // namespace
}  // namespace game

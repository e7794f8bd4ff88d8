#include "game/missions/grind_mission_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<GrindMissionManager> registered;

}  // namespace
}  // namespace game

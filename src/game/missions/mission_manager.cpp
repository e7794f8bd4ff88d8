#include "game/missions/mission_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<MissionManager> registered;

}  // namespace
}  // namespace game

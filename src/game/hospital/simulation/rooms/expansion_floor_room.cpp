#include "game/hospital/simulation/rooms/expansion_floor_room.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<ExpansionFloorRoom> registered;

}  // namespace

void ExpansionFloorRoom::ShowFloorPrerequisitesScene() {}
void ExpansionFloorRoom::OnAcceptBuildingExpansionFloor() {}

}  // namespace game

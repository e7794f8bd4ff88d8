#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/department_type.h"

namespace game {

class HospitalMainViewController;
struct MissionGoal;

/// Leads players from the notice board to the rooms in which goals are reached.
namespace GoalRooms {

void show(const HospitalMainViewController& hospital, const Component& department);
/// Shows the player's best room of the type, and where to upgrade it; answers false when there is none.
bool showUpgrade(const Ref<HospitalMainViewController>& hospital, DepartmentType type);
/// Shows what a goal counts, or only closes the board where there is nothing to show.
void lead(const Ref<HospitalMainViewController>& hospital, const MissionGoal& goal);

}  // namespace GoalRooms
}  // namespace game

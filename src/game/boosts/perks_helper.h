#pragma once

#include "game/data/types/department_perks_ids.h"
#include "game/data/types/department_type.h"

namespace game::PerksHelper {

/// The bonus of a perk, added up over all departments that have it: a share below 1, or a number. 0 without any.
float GetPerkBonus(DepartmentPerksIds type);
/// The bonus of the perk that departments of a type learn; -1 when they have no perk.
float GetPerkBonus(DepartmentType type);

}  // namespace game::PerksHelper

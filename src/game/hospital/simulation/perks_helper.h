#pragma once

#include "game/data/types/department_perks_ids.h"
#include "game/data/types/department_type.h"

namespace game::PerksHelper {

/// What all departments together add to something: a share below 1, or a number. 0 without any.
float GetPerkBonus(DepartmentPerksIds type);
/// The same for what departments of a type are bettered in; -1 when that is nothing.
float GetPerkBonus(DepartmentType type);

}  // namespace game::PerksHelper

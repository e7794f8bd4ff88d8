#pragma once

#include "game/data/types/consumable_type.h"
#include "game/data/types/department_type.h"
#include "game/data/types/research_resource_type.h"
#include "game/data/types/staff_rank.h"
#include "game/data/types/training_item_types.h"

#include <string>

/// The names under which the backend knows the player's goods and what they cost.
namespace game::Naming::Conventions {

/// "Research_Vaccine"
std::string ResearchItemId(ResearchResourceType researchType);
/// The training that leads on from `currentLevel`: "Empathy_GOLD_3" from level 2.
std::string TrainingLevelUpId(TrainingItemTypes TrainingType, StaffRank rank, int currentLevel);
/// "WARD_1_level_3" from level 2
std::string DepartmentLevelUpId(DepartmentType departmentType, int depNumber, int level);
/// "WARD_1_perkLevel_3" from level 2
std::string DepartmentPerkLevelupId(DepartmentType departmentType, int depNumber, int level);
/// The next room of a type to buy: "WARD_1_level_1" for the first.
std::string DepartmentStoreId(DepartmentType departmentType, int amountOwned);
/// "WARD_1"
std::string DepartmentAnalyticEventName(DepartmentType departmentType, int departmentInstance);

}  // namespace game::Naming::Conventions

namespace game::Naming::Utilitary {

/// The text key of a consumable's name, in its plural form for two or more when `usePluralization` is set.
std::string GetConsumableName(ConsumableType type, bool usePluralization, int amount);

}  // namespace game::Naming::Utilitary

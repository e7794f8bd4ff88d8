#pragma once

#include "engine/base/enums.h"

namespace game {

/// What a type of department can be bettered in.
NAMED_ENUM(DepartmentPerksIds, None, LowerDepartmentBuildCost, LowerDepartmentBuildTime, HigherPatientHealth,
           LowerMissionEnergy, LowerMissionTimes, ChanceFindGoldStaffMember, SupplyDiscount,
           DoublePatientDischargeChance, AdditionalEnergyOnSupplies)

}  // namespace game

#pragma once

#include "engine/base/enums.h"

namespace game {

/// The perks: what a type of room (department) can learn for the good of the whole hospital.
NAMED_ENUM(DepartmentPerksIds, None, LowerDepartmentBuildCost, LowerDepartmentBuildTime, HigherPatientHealth,
           LowerMissionEnergy, LowerMissionTimes, ChanceFindGoldStaffMember, SupplyDiscount,
           DoublePatientDischargeChance, AdditionalEnergyOnSupplies)

}  // namespace game

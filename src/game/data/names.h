#pragma once

#include "game/data/types/consumable_type.h"
#include "game/data/types/department_type.h"

#include <array>
#include <string>

/// How rooms (departments) and goods are called and coloured.
namespace game::Constants {

// The colours of what rooms give
inline const std::string COLOR_TEXT_PATIENT_GENERATOR = "<color=#FFAF46FF>";
inline const std::string COLOR_TEXT_CASH_GENERATOR = "<color=#46D7FFFF>";
inline const std::string COLOR_TEXT_SEC_CASH_GENERATOR = "<color=#FFDC6AFF>";
inline const std::string COLOR_TEXT_CASH_LIMITER = "<color=#78FF96FF>";
inline const std::string COLOR_TEXT_ENERGY_REGENERATOR = "<color=#ab50e4>";
inline const std::string COLOR_TEXT_CONTENT_UNLOCKER = "<color=#FF4F85FF>";
inline const std::string COLOR_TEXT_RESEARCH_DEPT = "<color=#ab50e4>";
inline const std::string COLOR_TEXT_EXPANSION_FLOOR = "<color=#FFFF00>";
inline const std::string COLOR_TEXT_SUFFIX = "</color>";
inline const std::string EFFICIENCY_SUFFIX = "%";

inline constexpr std::array InvalidDepartmentsForStaffAsignment{DepartmentType::EMPTY, DepartmentType::COVERED,
                                                                DepartmentType::NONE, DepartmentType::RESEARCH_DEPT,
                                                                DepartmentType::EXPANSION_FLOOR};

/// The tag that opens the colour of a room's values; empty for a type without one.
std::string GetColorForDepartmentVariableInfo(DepartmentLogicType type);
std::string GetDepartmentLocalizedNameByCategory(DepartmentType type);
std::string GetConsumableLocalizedNameByCategory(ConsumableType type, int amount);

}  // namespace game::Constants

#pragma once

#include "engine/base/enums.h"

namespace game {

/// A department is a room: the types of what can stand in a place of the hospital.
NAMED_ENUM(DepartmentType, NONE, AMBULANCE_DEPT, EXAMINATION_ROOM, OPERATING_ROOM, WARD, PHARMACY, EMPTY, COVERED,
           RECEPTION, MRI, BREAK_ROOM, EXPANSION_FLOOR, ICU, CLEAN_ROOM, EMERGENCY_ROOM, RESEARCH_DEPT, MAX)

/// What a room does for the hospital.
NAMED_ENUM(DepartmentLogicType, None, PatientGenerator, CashGenerator, SecondaryCashGenerator, CashLimiter,
           EnergyRegenerator, ContentUnlocker, Research, ExpansionFloor, Max)

/// Profiles could hold several wings of the hospital; there is one.
inline constexpr int onlyWing = 0;

}  // namespace game

#pragma once

#include "engine/base/enums.h"

namespace game {

/// What a department is busy with.
NAMED_ENUM(DepartmentState, OnConstruction, EfficiencyIdle, Working, FinishedWork, Blocked, Upgrading, WaitingApproval,
           Max)

/// What keeps a department from working, or what its sign warns of. `Max` is nothing.
NAMED_ENUM(RoomDiagnosticWarning, Capacity, Function, StaffEfficiency, StaffEnergy, RunningResearch, Max)

/// Whether other staff, or fresher ones, would help against the warning.
constexpr bool isAboutStaff(RoomDiagnosticWarning warning) {
    return warning == RoomDiagnosticWarning::StaffEfficiency || warning == RoomDiagnosticWarning::StaffEnergy;
}

}  // namespace game

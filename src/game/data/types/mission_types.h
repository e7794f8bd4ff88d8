#pragma once

#include "engine/base/enums.h"

namespace game {

/// The list that a mission belongs to.
NAMED_ENUM(GroupType, Main, Secondary, Daily, Event, Undefined)

/// What a mission's goal (objective) counts.
NAMED_ENUM(ObjectiveFamily, Statistics, Items, Departments, DepartmentsLogic, Staff, Surgeries, Special, MissionStates,
           Conditions, Episodes, SurgeriesNotGrind, DepartmentsFinish, DepartmentsBought, SurgeriesSucceed, Narratives,
           AllMissionStates, DepartmentsFilled, CyclesPerDepartment, CyclesPerDepartmentLogic, StaffInBreakRoom,
           ResearchPercent, ResearchTreeLevel, ResearchActive, Donation, DepartmentsUpgraded, None)

/// Whether a goal counts from the start of its mission or of the game.
NAMED_ENUM(ObjectiveAmountType, Local, Global)

/// Whether a goal is reached from below or from above.
NAMED_ENUM(ObjectiveAmountDirection, Up, Down)

/// The look of a mission's card.
NAMED_ENUM(MissionGraphic, Normal, Operation, Important)

/// Steps of a highlight that end by more than a tap.
NAMED_ENUM(SpecialHighlightCase, NONE, StaffOut, StaffIn, Max)

/// How far a mission has come; `Killed` is one that is over.
NAMED_ENUM(MissionStates, Dormant, InList, ActiveHidden, CompletedWaitPrize, Completed, Killed, FailedGrind)

/// What goes on in a room that calls for daily operations (`Grind`).
NAMED_ENUM(GrindRoomState, StartCycle, Cycling, LockedFail, LockedCompleted, GenerateMission, NoStaffAssigned,
           LowEnergyStaff, WaitMissionToFinsh)

/// How far a care mission (`Passive`) has come.
NAMED_ENUM(PassiveMissionStates, Dormant, InList, Processing, CompletedWaitPrize, Killed)

/// Whether a condition asks for at least or at most its amount.
NAMED_ENUM(ConditionDirection, Over, Less)

}  // namespace game

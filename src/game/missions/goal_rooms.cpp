/*
 * Takes the player from the board to the place in the hospital that fits a goal. `lead` first
 * deals with the event world and with new players; `showWhatCounts` then chooses by statistic, or
 * else by the type of room that the goal names. The chosen room usually goes through `show`, which
 * closes the board and moves the view. Whatever has to wait for a free screen runs as a routine
 * started on the hospital, so an answer of true comes before a menu or the edit mode is open. A
 * search that answers false hasn't closed the board, so `lead` does that.
 */
#include "game/missions/goal_rooms.h"

#include "game/backend/bridge/free_screen.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/screen/departments/department_group_menu_logic.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department/department_ui_config.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/guidance/missions_button_guide.h"
#include "game/missions/mission_goals.h"
#include "game/missions/statistic_manager.h"
#include "game/profile/profile_manager.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/highlight_manager.h"

namespace game {
namespace {

// Works on whichever additive scene is current, so it counts on the board being that one.
void closeBoard() { SceneTransitionManager::Instance()->CloseCurrentAdditiveScene(); }

/// New players are still to be told how to open a room's menu.
bool knowsMenus() { return profile().HasGodBoxBeenSeen(GodBoxID::DepartmentUpgradeSelect); }

// Both open the room's menu; `Upgrade` also puts a mark on the upgrade button while the menu has
// the screen.
enum class CameFor { Room, Upgrade };

/// The player has come from the board for this room: no mark leads away from it while its menu is open.
Routine openMenu(Ref<HospitalMainViewController> hospital, int room, CameFor reason) {
    // The wait comes before the check below, as a god box may open in the meantime.
    co_await untilScreenIsFree();
    // The guide may be about to have the player open it.
    if (GodBoxManager::isGodBoxOpen()) co_return;
    const auto rooms = hospital->GridLogic();
    const int place = DepartmentGridLogic::GetGridFromRoomNumber(room);
    // A room that is already selected is left as it is. The selection has to come before the waits
    // below, since both end as soon as the place isn't selected.
    if (!rooms->IsDepartmentSelected(place)) rooms->OnRoomSelection(place);

    // Has a name so that it lives until the routine ends, which is when the room is no longer
    // selected.
    const Hold quiet = MissionsButtonGuide::rest();
    const auto button =
        hospital->DepartmentGroupLogic()->GetDepartmentButtonOfType(DepartmentGroupMenuButtons::UPGRADE);
    const Ref<ButtonHighlightController> mark = button->object().componentBelow<ButtonHighlightController>();
    if (reason == CameFor::Upgrade) mark->RequestHighlightNoStep();
    // The mark goes as soon as something else takes the screen, but the routine, and `quiet` with
    // it, stays until the room is deselected. That is why there are two waits.
    co_await until([=] { return !rooms->IsDepartmentSelected(place) || !isScreenFree(); });
    if (reason == CameFor::Upgrade) mark->DisableHighlightNoStep();
    co_await until([=] { return !rooms->IsDepartmentSelected(place); });
}

// The routine gets the room's number and not the department, so it keeps no reference that would
// have to last through its waits.
void showMenu(const Ref<HospitalMainViewController>& hospital, const DepartmentObjectLogic& department,
              CameFor reason) {
    GoalRooms::show(*hospital, department);
    hospital->start(openMenu(hospital, department.ProfileDepartmentData()->RoomNumber, reason));
}

/// Answers false when the player has no such room. The best department of the type is nearest to the level that is
/// wanted.
bool showBestRoom(const Ref<HospitalMainViewController>& hospital, DepartmentType type,
                  CameFor reason = CameFor::Room) {
    // Only a higher level replaces the best so far, so among equals the first stays: with levels
    // 2, 5 and 5 it is the second room.
    RecordPtr<ProfileDepartmentData> best;
    for (const auto& each : profile().GetDepartmentsbyWing(onlyWing))
        if (each->Type == type && (!best || each->Level > best->Level)) best = each;
    // The profile may list a room for which no department is found. Then there is nothing to move
    // to, and the board stays open.
    const auto department = best ? DepartmentGridLogic::departmentInRoom(best->RoomNumber) : nullptr;
    if (!department) return false;
    showMenu(hospital, *department, reason);
    return true;
}

// The overloads work together: the one for a goal turns its id into one of the two enums, and the
// type of that enum picks the function.
DepartmentType roomOf(SpecialTypes goal) {
    switch (goal) {
        using enum SpecialTypes;
        case VetHarrowInOpRoom: return DepartmentType::OPERATING_ROOM;
        case VetHarrowInExRoom: return DepartmentType::EXAMINATION_ROOM;
        case AssistFenwickInAmbRoom: return DepartmentType::AMBULANCE_DEPT;
        case NurseCalderInReception: return DepartmentType::RECEPTION;
        case NurseLindleInBreakRoom:
        case VetTovinInBreakRoom: return DepartmentType::BREAK_ROOM;
        case NursePippinInKennelRoom: return DepartmentType::WARD;
        default: return DepartmentType::NONE;
    }
}

/// That of a room of the player's which does this kind of work; `NONE` without any.
DepartmentType roomOf(DepartmentLogicType work) {
    // The first match decides the type only. `showBestRoom` later looks for the highest level
    // among the rooms of that type.
    for (const auto& each : profile().GetDepartmentsbyWing(onlyWing)) {
        const auto row = DataManager::Instance()->RoomsTypeDataMap.get(each->Type);
        if (row && row->DEPARTMENTLOGICTYPE == work) return each->Type;
    }
    return DepartmentType::NONE;
}

/// The type of the room that a goal names; `NONE` when it names none.
DepartmentType roomOf(const MissionGoal& goal) {
    switch (goal.family) {
        case ObjectiveFamily::Special: return roomOf(Constants::ParseEnum<SpecialTypes>(goal.id));
        case ObjectiveFamily::CyclesPerDepartmentLogic:
            return roomOf(Constants::ParseEnum<DepartmentLogicType>(goal.id));
        case ObjectiveFamily::StaffInBreakRoom: return DepartmentType::BREAK_ROOM;
        // For other goals the id itself may name a room type, in upper or lower case: "ward" gives
        // `WARD`. An id that names none gives `NONE`.
        default: return enumValueIgnoringCase<DepartmentType>(goal.id).value_or(DepartmentType::NONE);
    }
}

/// None where `valueOf` is negative for all rooms.
Ref<DepartmentObjectLogic> roomWithMost(const HospitalMainViewController& hospital,
                                        int (*valueOf)(const DepartmentObjectLogic& room)) {
    Ref<DepartmentObjectLogic> best;
    // Starting at -1 lets a room with 0 win but never one with -1. Values of -1, 0, 40 and 40 give
    // the third room, as a tie doesn't replace it.
    int most = -1;
    for (const auto& place : hospital.GridLogic()->DepartmentContainerList())
        if (const auto room = place->CurrentDepartment())
            if (const int value = valueOf(*room); value > most) most = value, best = room;
    return best;
}

// Rooms that don't earn get -1 and drop out of `roomWithMost`. One that earns but holds nothing
// yet gives 0, so it can still be shown.
int cashIn(const DepartmentObjectLogic& room) {
    const DepartmentLogicType type = room.GetDepartmentLogicType();
    const bool earns =
        type == DepartmentLogicType::CashGenerator || type == DepartmentLogicType::SecondaryCashGenerator;
    return earns ? room.GetCurrentResourceGenerated() : -1;
}

/// Upgrades are cheapest where there have been few.
int upgradesAhead(const DepartmentObjectLogic& room) {
    // With a highest level of 10, a room at level 3 gives 7 and beats one at level 8, which gives
    // 2. Rooms that aren't ready drop out with -1.
    return room.isReadyForUpgrade(false)
               ? DepartmentObjectLogic::getMaxLevel(*room.DepartmentData()) - room.CurrentLevel()
               : -1;
}

Routine showFreePlaces(Ref<HospitalMainViewController> hospital) {
    closeBoard();
    co_await untilScreenIsFree();
    // Toggling would end an edit mode that is already on, hence the check.
    if (!hospital->IsInEditMode()) hospital->ToggleEditMode();
}

/// Whether somebody is to work, or to rest, in the goal's room.
bool asksForPeople(const MissionGoal& goal) {
    return goal.family == ObjectiveFamily::Special || goal.family == ObjectiveFamily::StaffInBreakRoom;
}

/// One with a free place, if there is any.
Ref<DepartmentObjectLogic> roomForSomebody(const HospitalMainViewController& hospital, DepartmentType type) {
    // Keeps the first room of the type in case all are full. If the first is full and the second
    // has a place, the second is returned; if both are full, the first.
    Ref<DepartmentObjectLogic> found;
    for (const auto& place : hospital.GridLogic()->DepartmentContainerList()) {
        const auto room = place->CurrentDepartment();
        if (!room || room->DepartmentType() != type) continue;
        if (ProfileHospital::canAddStaffToDepartment(room->ProfileDepartmentData())) return room;
        if (!found) found = room;
    }
    return found;
}

// Takes its arguments by value, since it goes on after the caller has returned. The edit mode has
// to be on before the staff logic leads to a place, so the other routine is awaited to its end.
Routine showPlacesIn(Ref<HospitalMainViewController> hospital, Ref<DepartmentObjectLogic> room) {
    co_await showFreePlaces(hospital);
    if (room) room->UiConfig()->editStaffLogic->leadToFreePlace();
}

/// Leads to what the goal counts; answers false where there is no such place.
bool showWhatCounts(const Ref<HospitalMainViewController>& hospital, const MissionGoal& goal) {
    const bool isStatistic = goal.family == ObjectiveFamily::Statistics;
    // The id is read as a statistic only for that family. Other goals get `Max`, which has no case
    // here, and so go on to the choice by room type.
    switch (isStatistic ? Constants::ParseEnum<StatisticValues>(goal.id) : StatisticValues::Max) {
        case StatisticValues::AverageEfficiency: hospital->start(showFreePlaces(hospital)); return true;
        case StatisticValues::CashFromDepartments: {
            const auto room = roomWithMost(*hospital, cashIn);
            // Only the view moves here; no menu is opened.
            if (room) GoalRooms::show(*hospital, *room);
            return room != nullptr;
        }
        case StatisticValues::TotalUpgrades: {
            const auto room = roomWithMost(*hospital, upgradesAhead);
            if (room) showMenu(hospital, *room, CameFor::Upgrade);
            return room != nullptr;
        }
        case StatisticValues::PatientsDischarged:
        case StatisticValues::TotalBeds: return showBestRoom(hospital, DepartmentType::WARD);
        case StatisticValues::StaffAtFullEnergy: return showBestRoom(hospital, DepartmentType::BREAK_ROOM);
        default: break;
    }
    const DepartmentType type = roomOf(goal);
    // New players get here through `leadNewPlayer`, and are shown the room's menu below instead of
    // the edit mode. So is anyone whose goal isn't about people.
    if (const auto room = knowsMenus() && asksForPeople(goal) ? roomForSomebody(*hospital, type) : nullptr) {
        hospital->start(showPlacesIn(hospital, room));
        return true;
    }
    return type != DepartmentType::NONE && showBestRoom(hospital, type);
}

/// The guide has her own ways to lead new players. Where she has nothing to show, they see what counts.
Routine leadNewPlayer(Ref<HospitalMainViewController> hospital, MissionGoal goal) {
    closeBoard();
    co_await untilScreenIsFree();
    // The answer isn't needed, as the board is closed already.
    if (!GodBoxManager::isGodBoxOpen() && HighlightManager::Instance()->NextHighlightID().empty())
        showWhatCounts(hospital, goal);
}

}  // namespace

// The target is the position of the object that the component belongs to.
void GoalRooms::show(const HospitalMainViewController& hospital, const Component& department) {
    closeBoard();
    hospital.GridLogic()->ZoomToTargetRoom(department.object().position());
}

bool GoalRooms::showUpgrade(const Ref<HospitalMainViewController>& hospital, DepartmentType type) {
    return showBestRoom(hospital, type, CameFor::Upgrade);
}

void GoalRooms::lead(const Ref<HospitalMainViewController>& hospital, const MissionGoal& goal) {
    if (const auto events = MissionEventManager::Instance(); events->IsInEventWorld()) {
        // The rooms are at home.
        if (goal.id.empty() || !events->ChangeGameWorld(true)) closeBoard();
    } else if (!knowsMenus()) {
        hospital->start(leadNewPlayer(hospital, goal));
    } else if (!showWhatCounts(hospital, goal)) {
        closeBoard();
    }
}

}  // namespace game

/*
 * Builds the hospital's list of places from its floors, decides what stands on each, and
 * translates between grid indexes and room numbers. The index runs from the top floor down, so a
 * floor added above shifts all places, and the selection with them. Opening has a fixed order:
 * wait for the profile, number the places, set the dimensions, make a plan, and start the places
 * in the order of that plan. The dimensions live in the profile, and the translations read them
 * from there, so they must be right before a room number is turned into an index.
 */
#include "game/hospital/simulation/grid/department_grid_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/input/input_camera.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/logic_rows.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <ranges>
#include <set>

namespace game {
namespace {

const Registered<DepartmentGridLogic> registered;

/// Lower ones open first: beds and waiting rooms stand before those that need them.
int startGroupOf(DepartmentType type) {
    using enum DepartmentLogicType;
    // Only the order of these numbers counts. A type without a group of its own gets 5 and still
    // starts before the expansion floors.
    switch (logicOf(type)) {
        case CashLimiter: return 1;
        case PatientGenerator: return 2;
        case CashGenerator:
        case SecondaryCashGenerator: return 3;
        case EnergyRegenerator:
        case ContentUnlocker:
        case Research: return 4;
        case ExpansionFloor: return 6;
        default: return 5;
    }
}

}  // namespace

void DepartmentGridLogic::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_inputCamera, _hospitalFloors, _cancelConfirmationGenericTitle, _cancelBuildConfirmationTitle,
                        _cancelBuildConfirmationDescription, _cancelUpgradeConfirmationTitle,
                        _cancelUpgradeConfirmationDescription, _cancelBuildConfirmationAcceptText,
                        _cancelBuildConfirmationDeclineText, _finishBuildConfirmationTitle,
                        _finishBuildConfirmationDesc, _finishUpgradingConfirmationTitle,
                        _finishUpgradingConfirmationDesc, _finishBuildConfirmationDeclineText));
}

Routine DepartmentGridLogic::Init(Ref<HospitalMainViewController> controller,
                                  std::shared_ptr<const HospitalMainViewModel> hospitalModel) {
    _sceneController = controller;
    // The dimensions and the saved departments are both read from the profile.
    co_await until([] { return ProfileManager::Instance()->IsInitialized(); });
    for (const auto& floor : _hospitalFloors) {
        floor->Init();
        for (const auto& place : floor->Departments()) _departmentContainerList.push_back(place);
    }
    // The plan refers to places by these indexes, so they have to be set before it is made.
    numberPlaces();
    const int places = static_cast<int>(_departmentContainerList.size());
    if (DepartmentsSlots() != places)
        GameLog::LogWarning("The hospital has {} places, not {}", places, DepartmentsSlots());
    // The first floor in the list gives the width of a row for the whole hospital. This comes
    // before the plan, which needs the width to find the index of a saved room.
    if (!_hospitalFloors.empty())
        ChangeHospitalDimensions(static_cast<int>(_hospitalFloors.front()->Departments().size()), floorsBuilt());

    // A preset counts only if it names a type for each place, no more and no fewer. Otherwise the
    // saved departments are used.
    const bool hasPreset = hospitalModel && std::ssize(hospitalModel->departmentsTypeList) == places;
    std::vector<RoutineHandle> starts;
    // All places are started before the first is awaited, so they load side by side, and the plan
    // decides who begins first.
    for (const auto [gridIndex, type] : hasPreset ? presetPlan(hospitalModel->departmentsTypeList) : savedPlan())
        starts.push_back(start(containerAt(gridIndex)->Init(this, type)));
    // Also when one of them fails: the others work.
    for (const RoutineHandle& placeStart : starts) co_await placeStart;
    // Set last, so that nobody gets the grid from `openOne` while rooms are still being put in.
    _isOpen = true;
}

DepartmentGridLogic::Plan DepartmentGridLogic::presetPlan(const std::vector<DepartmentType>& types) {
    Plan plan;
    for (const DepartmentType type : types) plan.push_back({static_cast<int>(plan.size()), type});
    return plan;
}

// Names each place once: a department on its first place, empty on the others that it covers, and
// covered wherever nothing is left to stand. A department that doesn't fit is logged and left out
// of the plan, but its entry in the profile stays.
DepartmentGridLogic::Plan DepartmentGridLogic::savedPlan() const {
    const auto profiles = ProfileManager::Instance();
    if (profiles->DepartmentsByWingMap.empty()) {
        GameLog::LogError("Player profile doesn't have a wing index #{}", onlyWing);
        profiles->DepartmentsByWingMap.emplace_back();
    }
    std::set<int> freePlaces;
    for (const auto& place : _departmentContainerList) freePlaces.insert(place->GridIndex());
    const auto isFree = [&](int gridIndex) { return freePlaces.contains(gridIndex); };

    Plan plan;
    for (const auto& [room, department] : profiles->DepartmentsByWingMap[onlyWing]) {
        // These entries belong to a wider department, whose width brings them back below.
        if (department->Type == DepartmentType::EMPTY) continue;
        const auto row = DataManager::Instance()->RoomsTypeDataMap.get(department->Type);
        // An unknown type gets width 0 and is turned away below. A known one takes at least one
        // place, even if its row says 0.
        const int first = GetGridFromRoomNumber(room), width = row ? std::max(1, row->Slotsneeded) : 0;
        // The last two digits are the slot, counted from 1. With 4 places in a row and a width of
        // 2, room 303 fits because 2 + 2 is 4, but 304 gives 3 + 2 and is turned away. Otherwise
        // it would run on into the next floor of the grid.
        const bool isOnOneFloor = room % 100 >= 1 && room % 100 - 1 + width <= DepartmentsByRow();
        const auto wanted = std::views::iota(first, first + width);
        if (!row || !isOnOneFloor || !std::ranges::all_of(wanted, isFree)) {
            GameLog::LogError("There is no place for the {} in room {}", enumName(department->Type), room);
            continue;
        }
        // Places are taken as soon as they are planned, so of two departments that overlap, the
        // one that comes first in the profile gets them.
        for (const int gridIndex : wanted) {
            plan.push_back({gridIndex, gridIndex == first ? department->Type : DepartmentType::EMPTY});
            freePlaces.erase(gridIndex);
        }
    }
    // A stable sort keeps the order of the profile within a group.
    std::ranges::stable_sort(plan, {}, [](const PlannedPlace& place) { return startGroupOf(place.type); });
    // Added after the sorting, so that covered places start behind all departments.
    for (const int gridIndex : freePlaces) plan.push_back({gridIndex, DepartmentType::COVERED});
    return plan;
}

void DepartmentGridLogic::numberPlaces() {
    for (std::size_t i = 0; i < _departmentContainerList.size(); ++i)
        _departmentContainerList[i]->setGridIndex(static_cast<int>(i));
}

void DepartmentGridLogic::AddHospitalFloor(Ref<HospitalFloor> hospitalFloor, bool addDepartments, bool extendHospital) {
    // The top floor stands first in the list, as the lowest indexes belong to it.
    _hospitalFloors.insert(_hospitalFloors.begin(), hospitalFloor);
    const auto& places = hospitalFloor->Departments();
    if (extendHospital) ExtendHospital(static_cast<int>(places.size()));
    if (!addDepartments) return;
    _departmentContainerList.insert(_departmentContainerList.begin(), places.begin(), places.end());
    numberPlaces();
    // The selected room stays the same although its index moves: with 4 new places, index 2
    // becomes 6. A negative index means that nothing is selected and is left alone.
    if (_currentSelectedIndex >= 0) _currentSelectedIndex += static_cast<int>(places.size());
}

Ref<DepartmentGridLogic> DepartmentGridLogic::openOne() {
    const auto grid = World::get().find<DepartmentGridLogic>();
    return grid && grid->_isOpen ? grid : nullptr;
}

void DepartmentGridLogic::DestroyAllDepartments() {
    // Cleared before the rooms go, so that `openOne` stops handing out a grid that is being taken
    // down.
    _isOpen = false;
    for (const auto& place : _departmentContainerList)
        if (place) place->DestroyCurrentRoomObject();
}

// Places

int DepartmentGridLogic::DepartmentsSlots() { return profile().HospitalDepartmentSlots; }
// At least 1, because the calculations below divide by it.
int DepartmentGridLogic::DepartmentsByRow() { return std::max(1, profile().HospitalDepartmentByRow); }

void DepartmentGridLogic::setDepartmentsSlots(int slots) { profile().HospitalDepartmentSlots = slots; }
void DepartmentGridLogic::setDepartmentsByRow(int slots) { profile().HospitalDepartmentByRow = slots; }
void DepartmentGridLogic::ExtendHospital(int extraRooms) { setDepartmentsSlots(DepartmentsSlots() + extraRooms); }

void DepartmentGridLogic::ChangeHospitalDimensions(int rooms, int floors) {
    setDepartmentsSlots(rooms * floors);
    setDepartmentsByRow(rooms);
}

int DepartmentGridLogic::GetFloorFromGrid(int gridIndex) {
    // With 3 floors of 4 places, the indexes 0 to 3 are on floor 3, and index 9 is on floor 3 - 2
    // = 1.
    return HospitalFloorCount() - gridIndex / DepartmentsByRow();
}
int DepartmentGridLogic::GetPosInFloorFromGrid(int gridIndex) { return gridIndex % DepartmentsByRow() + 1; }
int DepartmentGridLogic::GetRoomNumberFromGrid(int gridIndex) {
    return GetRoomNumberFromFloorAndSlotIndex(GetFloorFromGrid(gridIndex), gridIndex % DepartmentsByRow());
}
int DepartmentGridLogic::GetGridFromRoomNumber(int roomNumber) {
    // Floors count from the bottom and the index from the top, hence the subtraction. The last 1
    // is taken off because slots count from 1. With 3 floors of 4 places, room 102 gives 2 + 4 * 2
    // - 1 = 9. The result isn't checked and can lie outside the grid, which `containerAt` answers
    // with null.
    return roomNumber % 100 + DepartmentsByRow() * (HospitalFloorCount() - roomNumber / 100) - 1;
}

Ref<DepartmentContainerLogic> DepartmentGridLogic::containerAt(int gridIndex) const {
    // A negative index becomes a huge number here, so the single comparison below catches both
    // ends.
    const auto place = static_cast<std::size_t>(gridIndex);
    return place < _departmentContainerList.size() ? _departmentContainerList[place] : nullptr;
}

Ref<DepartmentObjectLogic> DepartmentGridLogic::departmentAt(int gridIndex) const {
    const auto place = containerAt(gridIndex);
    return place ? place->CurrentDepartment() : nullptr;
}

Ref<DepartmentObjectLogic> DepartmentGridLogic::departmentInRoom(int roomNumber) {
    // Finds the grid even while it is still opening, unlike `openOne`, so a place that has no
    // department yet gives null.
    const auto grid = World::get().find<DepartmentGridLogic>();
    return grid ? grid->departmentAt(GetGridFromRoomNumber(roomNumber)) : nullptr;
}

// For the places that a new, wider room takes over. Its counterpart below covers places again when
// a construction is cancelled, and both ignore an index outside the grid.
void DepartmentGridLogic::CleanTargetRoom(int roomIndex) {
    if (const auto place = containerAt(roomIndex)) place->ChangeRoomToEmpty();
}
void DepartmentGridLogic::ResetTargetRoom(int roomIndex) {
    if (const auto place = containerAt(roomIndex)) place->ChangeRoomToCovered();
}

}  // namespace game

#include "game/hospital/simulation/grid/department_grid_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/input/input_camera.h"
#include "game/data/data_manager.h"
#include "game/data/department_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <array>

namespace game {
namespace {

const Registered<DepartmentGridLogic> registered;

/// Beds and waiting rooms stand before those that need them.
constexpr std::array startOrder{DepartmentLogicType::CashLimiter,       DepartmentLogicType::PatientGenerator,
                                DepartmentLogicType::CashGenerator,     DepartmentLogicType::SecondaryCashGenerator,
                                DepartmentLogicType::EnergyRegenerator, DepartmentLogicType::ContentUnlocker,
                                DepartmentLogicType::Research,          DepartmentLogicType::None,
                                DepartmentLogicType::ExpansionFloor};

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

Routine DepartmentGridLogic::Init(Ref<HospitalMainViewController> controller) {
    _sceneController = controller;
    co_await until([] { return ProfileManager::Instance()->IsInitialized(); });
    for (const auto& floor : _hospitalFloors) {
        floor->Init();
        for (const auto& place : floor->Departments()) _departmentContainerList.push_back(place);
    }
    numberPlaces();
    const int places = static_cast<int>(_departmentContainerList.size());
    if (profile().HospitalDepartmentSlots != places) {
        GameLog::LogWarning("The hospital has {} places, not {}", places, profile().HospitalDepartmentSlots);
        profile().HospitalDepartmentSlots = places;
    }
    if (!_hospitalFloors.empty())
        profile().HospitalDepartmentByRow = static_cast<int>(_hospitalFloors.front()->Departments().size());

    const std::vector<DepartmentType> plan = savedPlan();
    std::vector<RoutineHandle> starts;
    for (const DepartmentLogicType logic : startOrder)
        for (std::size_t i = 0; i < plan.size(); ++i)
            if (DataManager::Instance()->RoomsTypeDataMap.get(plan[i])->DEPARTMENTLOGICTYPE == logic)
                starts.push_back(start(_departmentContainerList[i]->Init(this, plan[i])));
    // Also when one of them fails: the others work.
    for (const RoutineHandle& placeStart : starts) co_await placeStart;
    _isOpen = true;
}

std::vector<DepartmentType> DepartmentGridLogic::savedPlan() const {
    const auto profiles = ProfileManager::Instance();
    const auto tables = DataManager::Instance();
    if (profiles->DepartmentsByWingMap.empty()) {
        GameLog::LogError("Player profile doesn't have a wing index #{}", onlyWing);
        profiles->DepartmentsByWingMap.emplace_back();
    }
    std::vector<DepartmentType> plan(_departmentContainerList.size(), DepartmentType::COVERED);
    for (const auto& [room, department] : profiles->DepartmentsByWingMap[onlyWing]) {
        if (department->Type == DepartmentType::EMPTY) continue;
        const auto row = tables->RoomsTypeDataMap.get(department->Type);
        const int first = GetGridFromRoomNumber(room), width = row ? std::max(1, row->Slotsneeded) : 0;
        const bool isOnOneFloor = room % 100 >= 1 && room % 100 - 1 + width <= DepartmentsByRow();
        const bool isInHospital = first >= 0 && first + width <= static_cast<int>(plan.size());
        const auto begin = plan.begin() + (isInHospital ? first : 0);
        if (!row || !isOnOneFloor || !isInHospital ||
            std::any_of(begin, begin + width, [](DepartmentType type) { return type != DepartmentType::COVERED; })) {
            GameLog::LogError("There is no place for the {} in room {}", enumName(department->Type), room);
            continue;
        }
        std::fill(begin, begin + width, DepartmentType::EMPTY);
        *begin = department->Type;
    }
    return plan;
}

void DepartmentGridLogic::numberPlaces() {
    for (std::size_t i = 0; i < _departmentContainerList.size(); ++i)
        _departmentContainerList[i]->setGridIndex(static_cast<int>(i));
}

void DepartmentGridLogic::AddHospitalFloor(Ref<HospitalFloor> hospitalFloor, bool addDepartments, bool extendHospital) {
    _hospitalFloors.insert(_hospitalFloors.begin(), hospitalFloor);
    const auto& places = hospitalFloor->Departments();
    if (extendHospital) profile().HospitalDepartmentSlots += static_cast<int>(places.size());
    if (!addDepartments) return;
    _departmentContainerList.insert(_departmentContainerList.begin(), places.begin(), places.end());
    numberPlaces();
    if (_currentSelectedIndex >= 0) _currentSelectedIndex += static_cast<int>(places.size());
}

Ref<DepartmentGridLogic> DepartmentGridLogic::openOne() {
    const auto grid = World::get().find<DepartmentGridLogic>();
    return grid && grid->_isOpen ? grid : nullptr;
}

void DepartmentGridLogic::DestroyAllDepartments() {
    _isOpen = false;
    for (const auto& place : _departmentContainerList)
        if (place) place->DestroyCurrentRoomObject();
}

// Places

int DepartmentGridLogic::DepartmentsSlots() { return profile().HospitalDepartmentSlots; }
int DepartmentGridLogic::DepartmentsByRow() { return std::max(1, profile().HospitalDepartmentByRow); }

int DepartmentGridLogic::GetFloorFromGrid(int gridIndex) {
    return HospitalFloorCount() - gridIndex / DepartmentsByRow();
}
int DepartmentGridLogic::GetPosInFloorFromGrid(int gridIndex) { return gridIndex % DepartmentsByRow() + 1; }
int DepartmentGridLogic::GetRoomNumberFromGrid(int gridIndex) {
    return GetRoomNumberFromFloorAndSlotIndex(GetFloorFromGrid(gridIndex), gridIndex % DepartmentsByRow());
}
int DepartmentGridLogic::GetGridFromRoomNumber(int roomNumber) {
    return roomNumber % 100 + DepartmentsByRow() * (HospitalFloorCount() - roomNumber / 100) - 1;
}

Ref<DepartmentContainerLogic> DepartmentGridLogic::containerAt(int gridIndex) const {
    const auto place = static_cast<std::size_t>(gridIndex);
    return place < _departmentContainerList.size() ? _departmentContainerList[place] : nullptr;
}

Ref<DepartmentObjectLogic> DepartmentGridLogic::departmentAt(int gridIndex) const {
    const auto place = containerAt(gridIndex);
    return place ? place->CurrentDepartment() : nullptr;
}

Ref<DepartmentObjectLogic> DepartmentGridLogic::departmentInRoom(int roomNumber) {
    const auto grid = World::get().find<DepartmentGridLogic>();
    return grid ? grid->departmentAt(GetGridFromRoomNumber(roomNumber)) : nullptr;
}

void DepartmentGridLogic::CleanTargetRoom(int roomIndex) {
    if (const auto place = containerAt(roomIndex)) place->ChangeRoomToEmpty();
}
void DepartmentGridLogic::ResetTargetRoom(int roomIndex) {
    if (const auto place = containerAt(roomIndex)) place->ChangeRoomToCovered();
}

}  // namespace game

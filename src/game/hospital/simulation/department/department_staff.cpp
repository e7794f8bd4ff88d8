// Who works in a department, how well that goes, and what it lacks.
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/logic_rows.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/hospital/simulation/department/department_efficiency_logic.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department/department_population_logic.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/hospital_simulation_manager.h"
#include "game/hospital/simulation/rooms/room_behaviour_base.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/services/used_staff_manager.h"
#include "game/staff/staff_energy_regenerator_manager.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

RecordPtr<ProfileStaffData> findStaff(int id) {
    return ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByID(id);
}

/// Sums of trained stats have three decimals and never fall below 0.
float withBonus(float factor, float boost) {
    // Rounding keeps small float errors from piling up as staff come and go. For example, 0.15
    // plus 0.0504 gives 200.4 thousandths, which becomes 200 and so 0.2. Taking off more than
    // there is gives 0.
    return static_cast<float>(std::max(0., std::round((static_cast<double>(factor) + boost) * 1000) / 1000));
}

bool isOver(const std::string& mission) {
    const auto missions = MissionManager::Instance();
    // An empty name or a missing manager counts as not over, so whatever waits for the mission
    // stays off.
    return missions && !mission.empty() && missions->MissionHasBeenKilled(mission);
}

void reportMove(const ProfileStaffData& staff, const DepartmentObjectLogic& department, bool enters) {
    const bool isBreak = department.DepartmentType() == DepartmentType::BREAK_ROOM;
    const auto reason = enters    ? isBreak ? StaffMovementReason::BreakRoomEnter : StaffMovementReason::DepartmentEnter
                        : isBreak ? StaffMovementReason::BreakRoomExit
                                  : StaffMovementReason::DepartmentExit;
    UsedStaffManager::reportMove(staff, reason, department.getDepartmentAnalyticEventName());
}

}  // namespace

// From the profile

void DepartmentObjectLogic::GetCurrentLevelAndStaffFromProfile() {
    _profileDepartmentData = ProfileManager::Instance()->GetDepartmentData(wing(), roomNumber());
    // A room without a record keeps its default level and has no staff.
    if (!_profileDepartmentData) return;
    _currentLevel = _profileDepartmentData->Level;
    _currentPerkLevel = _profileDepartmentData->PerkLevel;
    // Has to come before the count and the sums, which are all taken from the cleaned list.
    dropUnknownStaff();
    _currentCharactersNumber = static_cast<int>(_profileDepartmentData->StaffData.size());
    // Adds to the total instead of starting it anew, so it counts on a total of 0.
    // UpdateStaffEfficiency is the one that recounts.
    for (const int id : _profileDepartmentData->StaffData)
        if (canWork(findStaff(id))) _charTotalEfficiency += 100;
    refreshCurrentStaffStatsBonusFactor();
}

// Keeps members who exist, work here according to the profile and haven't been listed yet. From 7,
// 9, 7, 4, where 4 belongs to another department, 7 and 9 remain. The order is kept, because the
// position of a member is also the slot.
void DepartmentObjectLogic::dropUnknownStaff() {
    const auto profiles = ProfileManager::Instance();
    std::vector<int> known;
    for (const int id : _profileDepartmentData->StaffData) {
        // Of two departments that claim a member, the one counts that the profile names.
        const bool worksHere = profiles->GetDepartmentStaffIsAssignedTo(id) == _profileDepartmentData;
        if (findStaff(id) && worksHere && std::ranges::find(known, id) == known.end()) {
            known.push_back(id);
            continue;
        }
        GameLog::LogError(
            "[DepartmentObjectLogic] GetCurrentLevelAndStaffFromProfile() profileStaffData null for department {} in "
            "pos {}. Will remove the staff that is no longer owned.",
            enumName(_departmentType), roomNumber());
        AnalyticsManager::generalErrorTimeOut(HospitalSimulationManager::Instance()->sinceLoading(),
                                              "loadMenuHospitalInit");
    }
    _profileDepartmentData->StaffData = known;
}

// Efficiency

bool DepartmentObjectLogic::canWork(const RecordPtr<ProfileStaffData>& staff) const {
    // Research takes its energy when it begins.
    if (_departmentType == DepartmentType::RESEARCH_DEPT) return staff != nullptr;
    // Elsewhere a member counts only with enough energy for what this room uses, so the answer can
    // change while nobody moves.
    return staff && staff->hasEnoughEnergyToBeAssigned(getEnergyConsumption(), false);
}

// Each member who can work is worth 100, shared among the slots of the level whether they are
// filled or not. Two able members in 3 slots give 200 / 3, rounded down to 66. A level without
// slots gives 0 instead of a division by 0.
void DepartmentObjectLogic::CalculateCurrentEfficiency() {
    const int slots = getStaffSlots(*_departmentData, _currentLevel);
    const bool isResearch = _departmentType == DepartmentType::RESEARCH_DEPT;
    _currentStaffEfficiency =
        isResearch || slots < 1 ? 0 : std::floor(_charTotalEfficiency / static_cast<float>(slots));
}

void DepartmentObjectLogic::UpdateCurrentEfficiency() {
    if (_departmentType == DepartmentType::RESEARCH_DEPT) return;
    CalculateCurrentEfficiency();
    // During construction the number is worked out but not passed on. The same holds for a room
    // without a behaviour.
    if (_state == DepartmentState::OnConstruction || !_roomBehaviour) return;
    _roomBehaviour->UpdateEfficiency(_currentStaffEfficiency, _currentLevel);
    // An idle or upgrading room still gets its new efficiency, but no working cycle.
    if (_currentStaffEfficiency > 0 && _state != DepartmentState::Upgrading)
        StartWorkingCycle(_roomBehaviour->OnFastSimulation());
}

void DepartmentObjectLogic::UpdateStaffEfficiency() {
    if (!_profileDepartmentData) return;
    // Counts the whole team afresh. AddCharacterToRoom and RemoveStaffToDepartment only move the
    // total by 100, which doesn't follow energy that is spent or regained in between.
    _charTotalEfficiency = 0;
    const auto& team = _profileDepartmentData->StaffData;
    for (std::size_t slot = 0; slot < team.size(); ++slot) {
        const auto staff = findStaff(team[slot]);
        // The slot number still moves on past a member who isn't found, so the notifications of
        // the others keep their right slot.
        if (!staff) continue;
        if (canWork(staff)) _charTotalEfficiency += 100;
        if (_roomBehaviour) _roomBehaviour->checkForEnergyNotifications(staff, static_cast<int>(slot));
    }
    UpdateCurrentEfficiency();
    saveEfficiency();
}

void DepartmentObjectLogic::saveEfficiency() const {
    // The efficiency was already rounded down, so the cast to a whole number loses nothing.
    if (_profileDepartmentData)
        profile().UpdateDepartmentEfficiency(wing(), roomNumber(), static_cast<int>(_currentStaffEfficiency));
}

void DepartmentObjectLogic::refreshCurrentStaffStatsBonusFactor() {
    // Starts both sums at 0 because the call below adds each member to what is there.
    _currentStaffSkillBonusFactor = _currentStaffEmpathyBonusFactor = 0;
    if (!_profileDepartmentData) return;
    for (const int id : _profileDepartmentData->StaffData) updateCurrentStaffStatsBonusFactor(findStaff(id), true);
}

// Adds the boosts of one member, or takes them off again with the opposite sign. Rooms that
// restore energy or do research have no such bonus and return early.
void DepartmentObjectLogic::updateCurrentStaffStatsBonusFactor(const RecordPtr<ProfileStaffData>& staff,
                                                               bool isStaffAssigned) {
    const DepartmentLogicType type = GetDepartmentLogicType();
    if (!staff || type == DepartmentLogicType::EnergyRegenerator || type == DepartmentLogicType::Research) return;
    const auto update = [&](TrainingItemTypes stat, float& factor) {
        const float boost = staff->getTrainingStatBoostForCurrentLevel(stat);
        factor = withBonus(factor, isStaffAssigned ? boost : -boost);
        // The display of boosts changes only in edit mode; the factors themselves change in either
        // case.
        if (_uiConfig && isHospitalInEditMode()) _uiConfig->onToggleStaffStatsBoosts(stat, factor, isStaffAssigned);
    };
    update(TrainingItemTypes::Skill, _currentStaffSkillBonusFactor);
    update(TrainingItemTypes::Empathy, _currentStaffEmpathyBonusFactor);
}

// Staff come and go

bool DepartmentObjectLogic::CanAddCharacterToRoom() const {
    return _departmentData && _currentCharactersNumber < getStaffSlots(*_departmentData, _currentLevel);
}

// Puts a member into the next free slot. The profile changes first, since the count, the slot, the
// icon and the team are all read back from its list. Returns false, with nothing added, when the
// room is full or being worked on, or when the member is unknown or works elsewhere.
bool DepartmentObjectLogic::AddCharacterToRoom(int staffId) {
    const auto staff = findStaff(staffId);
    if (!CanAddCharacterToRoom() || isBuilding()) {
        GameLog::LogWarning("not enough level for more characters!");
        return false;
    }
    const auto profiles = ProfileManager::Instance();
    if (!staff || profiles->IsStaffAssignedToAnyDepartment(staffId)) return false;
    // Cash is collected before the team changes, while the room still has its former staff.
    if (isHospitalInEditMode()) forceCashCollection();
    profiles->AddStaffToDepartment(wing(), roomNumber(), staffId);
    // The profile has the last word on the move, so nothing below happens if it didn't take the
    // member.
    if (!IsStaffAssignedToDepartment(staffId)) return false;

    _currentCharactersNumber = static_cast<int>(_profileDepartmentData->StaffData.size());
    // The new member stands at the end of the list, so with 3 members the slot is 2.
    const int slot = _currentCharactersNumber - 1;
    if (canWork(staff)) _charTotalEfficiency += 100;
    if (const auto hospital = getSceneController(); hospital && hospital->StaffEnergyRegenerator())
        hospital->StaffEnergyRegenerator()->onStaffAssignedToTask(staff);
    updateCurrentStaffStatsBonusFactor(staff, true);
    if (_roomBehaviour) _roomBehaviour->onStaffAdded(staff, slot);
    showStaffIcon(slot);
    if (_populationLogicHandler) _populationLogicHandler->OnStaffAdded(_currentCharactersNumber, _departmentData);
    // If the figures are still loading, this only stores the names, and loadStaff puts them on at
    // the end.
    showTeam();
    // Comes after the total and the bonus factors have changed, and before the analytics call that
    // reports the result.
    UpdateCurrentEfficiency();
    saveEfficiency();

    AnalyticsManager::ManagementAssignStaff(staff->StaffTypeID, fmt::format("{}{}", wing(), roomNumber()),
                                            _currentStaffEfficiency, _currentCharactersNumber);
    reportMove(*staff, *this, true);
    return true;
}

void DepartmentObjectLogic::RemoveStaffToDepartment(int staffId) {
    if (!_profileDepartmentData || !IsStaffAssignedToDepartment(staffId)) return;
    if (isHospitalInEditMode()) forceCashCollection();
    // The slot that was freed is known only from this call, as the list has closed up afterwards.
    // The icons need it below.
    const int slot = ProfileManager::Instance()->RemoveStaffToDepartment(wing(), roomNumber(), staffId);
    _currentCharactersNumber = static_cast<int>(_profileDepartmentData->StaffData.size());
    const auto staff = findStaff(staffId);
    // A member may be able to work now without having been counted on arrival. The floor keeps the
    // total from going below 0 then.
    if (canWork(staff)) _charTotalEfficiency = std::max(0.f, _charTotalEfficiency - 100);
    if (const auto hospital = getSceneController(); hospital && hospital->StaffEnergyRegenerator())
        hospital->StaffEnergyRegenerator()->onStaffUnassignedFromTask(staff);
    updateCurrentStaffStatsBonusFactor(staff, false);
    if (_roomBehaviour) _roomBehaviour->onStaffRemoved(staff);
    if (_uiConfig && _uiConfig->efficiencyLogic)
        _uiConfig->efficiencyLogic->HideStaffIcons(slot, _currentCharactersNumber,
                                                   getStaffSlots(*_departmentData, _currentLevel));
    if (_populationLogicHandler) _populationLogicHandler->OnStaffRemoved(_currentCharactersNumber);
    showTeam();
    UpdateCurrentEfficiency();
    saveEfficiency();
    if (staff) reportMove(*staff, *this, false);
}

// The slot must be one that is filled: `at` throws for a position outside the list. A member
// without a row in the staff tables is shown without a rank.
void DepartmentObjectLogic::showStaffIcon(int slot) const {
    if (!_uiConfig || !_uiConfig->efficiencyLogic) return;
    const auto staff = findStaff(_profileDepartmentData->StaffData.at(static_cast<std::size_t>(slot)));
    const auto row = DataManager::Instance()->StaffConfigurationDataMap.get(staff->StaffTypeID);
    _uiConfig->efficiencyLogic->ShowStaffIcon(slot, staff->GetEfficiencyIconPath(),
                                              row ? row->STAFFRANK : StaffRank::NONE);
}

void DepartmentObjectLogic::showTeam() const {
    if (!_populationLogicHandler) return;
    std::vector<std::string> team;
    // Names go out in the order of the slots, so the first members get the first figures. A member
    // without a row is left out and the next ones move up.
    for (const int id : GetStaffAssignedToSelectedRoom())
        if (const auto row = ProfileManager::Instance()->LocalProfileData->GetStaffDataById(id))
            team.push_back(row->Stafftypeid);
    _populationLogicHandler->setTeam(std::move(team));
}

// With the edit panel present the choice goes through it, as if the player had filled the next
// free slot: with 2 members that is slot 2. The answer is looked up afterwards, because neither
// way is sure to succeed.
bool DepartmentObjectLogic::externalAddCharacterToRoom(int staffId) {
    if (_uiConfig && _uiConfig->editStaffLogic)
        _uiConfig->editStaffLogic->onStaffSelected(_currentCharactersNumber, findStaff(staffId));
    else
        AddCharacterToRoom(staffId);
    return IsStaffAssignedToDepartment(staffId);
}

bool DepartmentObjectLogic::externalRemoveCharacterFromRoom(int staffId) {
    // Somebody who isn't here counts as removed, so a repeated call succeeds.
    if (!IsStaffAssignedToDepartment(staffId)) return true;
    const auto& team = _profileDepartmentData->StaffData;
    if (_uiConfig && _uiConfig->editStaffLogic)
        _uiConfig->editStaffLogic->onStaffSelected(static_cast<int>(std::ranges::find(team, staffId) - team.begin()),
                                                   nullptr);
    else
        RemoveStaffToDepartment(staffId);
    return !IsStaffAssignedToDepartment(staffId);
}

void DepartmentObjectLogic::RemoveStaff() {
    if (!_profileDepartmentData) return;
    // A copy, since each removal changes the list in the profile. Going from the last to the
    // first, the slots of those who are still here don't shift.
    const std::vector<int> team = _profileDepartmentData->StaffData;
    for (auto staff = team.rbegin(); staff != team.rend(); ++staff) RemoveStaffToDepartment(*staff);
}

// Replaces the whole team in one step instead of moving members one by one. The same members in
// another order count as a change, as the order decides the slots.
void DepartmentObjectLogic::chooseTeam(const std::vector<int>& staffIds) {
    if (!_profileDepartmentData || _profileDepartmentData->StaffData == staffIds) return;
    ProfileManager::Instance()->ReplaceStaffOfDepartment(_profileDepartmentData, staffIds);
    _currentCharactersNumber = static_cast<int>(staffIds.size());
    // Every icon is switched off first, since a smaller team would otherwise leave the last ones
    // of the former team.
    if (_uiConfig && _uiConfig->efficiencyLogic) _uiConfig->efficiencyLogic->ToggleAllSlotIcons(false);
    showStaffIcons();
    // An amount of 0 makes the figures go. A team that isn't empty brings them only if none are
    // there yet.
    if (_populationLogicHandler && staffIds.empty()) _populationLogicHandler->OnStaffRemoved(0);
    if (_populationLogicHandler && !staffIds.empty())
        _populationLogicHandler->OnStaffAdded(_currentCharactersNumber, _departmentData);
    showTeam();
}

int DepartmentObjectLogic::staffPlaces() const {
    // Research has as many places as its record has members. Without a record it falls back on the
    // slots of its level, like the other departments.
    const bool isTeamChosenByRoom = _departmentType == DepartmentType::RESEARCH_DEPT && _profileDepartmentData;
    return isTeamChosenByRoom ? static_cast<int>(_profileDepartmentData->StaffData.size())
                              : getStaffSlots(*_departmentData, _currentLevel);
}

bool DepartmentObjectLogic::IsStaffAssignedToDepartment(int staffId) const {
    // The record is checked first. Otherwise a room without one would match a member who is
    // assigned nowhere, as both sides would be null.
    return _profileDepartmentData &&
           ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staffId) == _profileDepartmentData;
}

std::vector<int> DepartmentObjectLogic::GetStaffAssignedToSelectedRoom() const {
    return _profileDepartmentData ? _profileDepartmentData->StaffData : std::vector<int>{};
}

void DepartmentObjectLogic::onStaffTrain() {
    if (_roomBehaviour) _roomBehaviour->onStaffTrain();
}

// What the department lacks

bool DepartmentObjectLogic::canDoAttentionOrStatusClickLogic() const {
    return isOver(_missionToEnableDeptDiagnosticButton);
}
bool DepartmentObjectLogic::canShowAllAlerts() const { return isOver(_missionToShowAllAlerts); }

// Keeps the reason for the block even when it may not be shown yet. State and reason are set first
// because isWarningShown reads both.
void DepartmentObjectLogic::SetBlockedState(RoomDiagnosticWarning warningType) {
    _state = DepartmentState::Blocked;
    _lastBlockedStateType = warningType;
    if (isWarningShown()) {
        // A visible warning replaces the status icon. The reset has to follow the question above,
        // since the former status can hold back a capacity warning.
        _lastStatusStateType = RoomDiagnosticWarning::Max;
        // Right after construction the sound counts as played, so a new room that lacks staff
        // needn't sound an alarm at once.
        _playedWarningSFX = _justBuiltDepartment;
    }
    _justBuiltDepartment = false;
}

// Warnings open up in two steps. After the first mission only low staff efficiency and research
// can show; the rest wait for the mission that opens all alerts.
bool DepartmentObjectLogic::isWarningShown() const {
    if (_state != DepartmentState::Blocked || !canDoAttentionOrStatusClickLogic()) return false;
    const bool isBasic = _lastBlockedStateType == RoomDiagnosticWarning::StaffEfficiency ||
                         _lastBlockedStateType == RoomDiagnosticWarning::RunningResearch;
    return CanShowIconForDiagnosticWarning(_lastBlockedStateType) && (isBasic || canShowAllAlerts());
}

bool DepartmentObjectLogic::CanShowIconForDiagnosticWarning(RoomDiagnosticWarning warningType) const {
    switch (warningType) {
        case RoomDiagnosticWarning::StaffEnergy:
        case RoomDiagnosticWarning::RunningResearch: return true;
        case RoomDiagnosticWarning::Max: return false;
        case RoomDiagnosticWarning::Capacity:
            // What the staff lack goes before a full store. Otherwise capacity follows the general
            // rule below, which leaves out rooms that unlock content.
            if (isAboutStaff(_lastStatusStateType)) return false;
            [[fallthrough]];
        default: return GetDepartmentLogicType() != DepartmentLogicType::ContentUnlocker;
    }
}

RoomDiagnosticWarning DepartmentObjectLogic::GetLastDiagnosticWarning() const {
    // `Max` stands for no warning, here and in pictureOf.
    return _state == DepartmentState::Blocked ? _lastBlockedStateType : RoomDiagnosticWarning::Max;
}

void DepartmentObjectLogic::SetIconForStatus(RoomDiagnosticWarning newStatus) {
    // Until the mission for all alerts is over, a new status is dropped and the former one stays.
    if (canShowAllAlerts()) _lastStatusStateType = newStatus;
}

bool DepartmentObjectLogic::CanShowIconForStatus(RoomDiagnosticWarning warningType) const {
    // A status of `Function` keeps every other icon away, and so does construction. A status about
    // staff, checked next, holds back only `Capacity`.
    if (_state == DepartmentState::OnConstruction || _lastStatusStateType == RoomDiagnosticWarning::Function)
        return false;
    return !isAboutStaff(_lastStatusStateType) || warningType != RoomDiagnosticWarning::Capacity;
}

// Only a room that limits cash has a picture of its own for capacity; elsewhere capacity shares
// the one for function. Both come from the UI config and are empty without it, while warnings
// about staff or research use the department's own picture.
std::string DepartmentObjectLogic::pictureOf(RoomDiagnosticWarning warning) const {
    switch (warning) {
        case RoomDiagnosticWarning::Max: return "";
        case RoomDiagnosticWarning::Capacity:
            if (_uiConfig && GetDepartmentLogicType() == DepartmentLogicType::CashLimiter)
                return _uiConfig->warningCapacityTexture;
            [[fallthrough]];
        case RoomDiagnosticWarning::Function: return _uiConfig ? _uiConfig->warningFunctionTexture : "";
        default: return _warningStaffEfficiencyTexture;
    }
}

// Missions

void DepartmentObjectLogic::startPassiveMission(
    const std::shared_ptr<ProfileProcessingPassiveMissionData>& passiveMission) {
    // The room's behaviour holds the mission. A room without one ignores the start and the end,
    // and getPassiveMission answers null.
    if (_roomBehaviour) _roomBehaviour->startPassiveMission(passiveMission);
}
void DepartmentObjectLogic::endPassiveMission(
    const std::shared_ptr<ProfileProcessingPassiveMissionData>& passiveMission) {
    if (_roomBehaviour) _roomBehaviour->endPassiveMission(passiveMission);
}
std::shared_ptr<ProfileProcessingPassiveMissionData> DepartmentObjectLogic::getPassiveMission() const {
    return _roomBehaviour ? _roomBehaviour->PassiveMission() : nullptr;
}

}  // namespace game

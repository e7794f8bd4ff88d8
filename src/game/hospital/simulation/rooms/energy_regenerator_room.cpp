/*
 * Refills the energy of the staff who rest in a room and shows their rest as one cycle, timed by
 * the member who needs longest. frameStep moves the energy on and notices who has become full or
 * is no longer full. Such a change, like a change of team, level or boost, leads to
 * onRestartWorkingState, which works out the cycle again, saves its start in the profile and lets
 * the base class read it back from there. _assignedStaff and _staffWasFull run in parallel, so an
 * entry must join and leave both at the same index.
 */
#include "game/hospital/simulation/rooms/energy_regenerator_room.h"

#include "engine/base/numbers.h"
#include "engine/scene/component_types.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/hospital_simulation_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/game_notifications.h"

#include <algorithm>

namespace game {
namespace {

const Registered<EnergyRegeneratorRoom> registered;

// Works on the same profile field that announceEnd hands to Remind, so both deal with the same
// reminder.
void cancelPush(const RecordPtr<ProfileDepartmentData>& department) {
    GameNotifications::Forget(department, &ProfileDepartmentData::FullStaminaPushNotificationId);
}

}  // namespace

void EnergyRegeneratorRoom::Init(Ref<DepartmentObjectLogic> roomLogic,
                                 const RowPtr<DepartmentDataEntriesData>& roomData, float efficiency, int currentLevel,
                                 Ref<DepartmentUiConfig> uiConfig) {
    RoomBehaviourBase::Init(roomLogic, roomData, efficiency, currentLevel, uiConfig);
    if (roomData->DEPARTMENTLOGICTYPE != DepartmentLogicType::EnergyRegenerator)
        return GameLog::LogError("Trying to set a wrong logic for EnergyRegenerator!! Room type: {}",
                                 enumName(roomData->DEPARTMENTTYPE));
    if (!readTable(currentLevel))
        return GameLog::LogError("LogicId {} doesn't exist in EnergyRegenerator data!!", roomData->Logicentryid);
    // The gain per lapse comes from the department, not from the table row. Until this line it is
    // -1, which makes canRegenerate false, so it has to be set before any regenerate call below.
    _energyRegeneratedPerCycle = roomLogic->getEnergyConsumption();
    GameLog::Log("Initializing room {}, {}, energyRegenerated {}", roomData->Logicentryid, BaseRoomLapseInSecs,
                 _energyRegeneratedPerCycle);
    if (!_roomProfileData || _roomProfileData->StaffData.empty()) return;

    // The loop walks a copy of the ids, since RemoveStaffToDepartment may change the profile's
    // list while it runs.
    for (const int id : std::vector<int>(_roomProfileData->StaffData)) {
        const auto staff = ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByID(id);
        if (!staff) {
            _roomLogic->RemoveStaffToDepartment(id);
            continue;
        }
        _assignedStaff.push_back(staff);
        // Noted before the catch-up below. A member whom the catch-up fills still counts as not
        // full here, so the first frameStep sees the change and restarts the cycle.
        _staffWasFull.push_back(staff->isAtFullEnergy());
        // A start time above zero means that a rest was already under way, so the energy gained
        // since then is added now.
        if (staff->EnergyRegenerationStartTime > 0) regenerate(staff);
    }
    onRestartWorkingState();
}

// Without a row the lapse keeps its former value: -1 at first, which stops regeneration, or that
// of the last level read.
bool EnergyRegeneratorRoom::readTable(int level) {
    const auto row = DataManager::Instance()->EnergyRegeneratorDataMap.get(_roomData->Logicentryid);
    if (row) _lapseInSecsForEnergyRegeneration = atLevel(row->Stafflapsesecs, level);
    return row != nullptr;
}

// The cycle that is shown: that of the member who needs longest

void EnergyRegeneratorRoom::checkForNewBaseRoomLapseTime() {
    BaseRoomLapseInSecs = -1;
    _bestStaffSlotForCycle = -1;
    if (!_roomProfileData) return;
    // The old reminder goes before the early return below, so an emptied room leaves none behind.
    cancelPush(_roomProfileData);
    if (_assignedStaff.empty() || !canRegenerate()) return SetGenerationCycle(-1);

    const float lapse = getFinalLapseInSecsForEnergyRegeneration();
    // Starting at -1 lets a member with 0 seconds left be chosen too. On a tie the earlier slot
    // stays.
    float longest = -1;
    for (std::size_t slot = 0; slot < _assignedStaff.size(); ++slot) {
        const auto& staff = _assignedStaff[slot];
        const float secondsLeft = staff->getSecondsUntilFullEnergyRegeneration(lapse, _energyRegeneratedPerCycle);
        if (secondsLeft <= longest) continue;
        longest = secondsLeft;
        BaseRoomLapseInSecs = staff->getSecondsForFullEnergyRegeneration(lapse, _energyRegeneratedPerCycle);
        // The start is reckoned backwards so that the cycle ends when this member is full. With
        // 600 seconds for a full rest and 200 left, it lies 400 seconds in the past, and start
        // plus 600 is 200 seconds from now.
        _cycleStartTimeForBestStaff = now() - TimeSpan::fromSeconds(BaseRoomLapseInSecs - secondsLeft);
        _bestStaffSlotForCycle = static_cast<int>(slot);
    }
    // The length is set before InitializeCycle, which works out the end from it.
    SetGenerationCycle(BaseRoomLapseInSecs);
    if (_bestStaffSlotForCycle < 0) return;
    InitializeCycle(_cycleStartTimeForBestStaff);
    announceEnd(longest);
}

void EnergyRegeneratorRoom::announceEnd(float secondsLeft) {
    GameNotifications::Remind(_roomProfileData, &ProfileDepartmentData::FullStaminaPushNotificationId,
                              PushNotificationIdentifier::BreakRoomFullStamina, saturated<int>(secondsLeft));
}

void EnergyRegeneratorRoom::onRestartWorkingState() {
    checkForNewBaseRoomLapseTime();
    // The base OnWorkingState returns at once for a room that is already working, so the flag is
    // cleared to let the new cycle in.
    _roomIsWorking = false;
    if (!_roomProfileData) return;
    // The start must be in the profile before OnWorkingState, which takes it from there and not
    // from _cycleStartTimeForBestStaff. With nobody to time, the saved start is wiped.
    if (BaseRoomLapseInSecs > 0)
        saveCycleStart(_cycleStartTimeForBestStaff);
    else
        forgetCycleStart();
    saveSpecialState(1);
    OnWorkingState();
}

void EnergyRegeneratorRoom::OnWorkingState() {
    // A length of -1 means that there is no cycle to show. During an upgrade the room stays idle,
    // and OnFinishConstructionOrUpgradeEvent restarts it.
    if (!(BaseRoomLapseInSecs > 0) || _upgrading) return;
    RoomBehaviourBase::OnWorkingState();
}

// Only the saved start is dropped. Unlike the base version, this neither clears _roomIsWorking nor
// sets a blocked state on the department.
void EnergyRegeneratorRoom::OnBlockedState(RoomDiagnosticWarning /*warningType*/) { forgetCycleStart(); }

// Any efficiency above zero counts as 100, and the cycle is not recalculated, because its length
// comes from the staff's energy. Zero and below take the base path, which ends in this class's
// OnBlockedState.
void EnergyRegeneratorRoom::UpdateEfficiency(float e, int currentLevel) {
    // Whoever rests does so at full speed.
    if (!(e > 0)) return RoomBehaviourBase::UpdateEfficiency(e, currentLevel);
    _roomCurrentEfficiency = 100;
}

void EnergyRegeneratorRoom::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
    // The base call clears _upgrading and so has to come first, or OnWorkingState would refuse the
    // restart at the end.
    RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(currentLevel);
    readTable(currentLevel);
    // frameStep does nothing during an upgrade, so each rest is started afresh from now.
    for (const auto& staff : _assignedStaff) ProfileStaff::startStaffEnergyRegeneration(staff, now());
    onRestartWorkingState();
}

// Energy

void EnergyRegeneratorRoom::frameStep() {
    if (_upgrading || _assignedStaff.empty() || !canRegenerate()) return;
    bool hasChanged = false;
    for (std::size_t slot = 0; slot < _assignedStaff.size(); ++slot) {
        const auto& staff = _assignedStaff[slot];
        if (!staff->isAtFullEnergy()) {
            // Full at the last look but not now: energy was spent in between. The rest has to
            // start from now before regenerate runs, or it would be reckoned from an older start.
            if (_staffWasFull[slot]) {
                ProfileStaff::startStaffEnergyRegeneration(staff, now());
                hasChanged = true;
            }
            regenerate(staff);
        }
        // Compared before the next line overwrites the old value. This catches a member who has
        // just become full.
        hasChanged = hasChanged || _staffWasFull[slot] != staff->isAtFullEnergy();
        _staffWasFull[slot] = staff->isAtFullEnergy();
        checkForEnergyNotifications(staff, static_cast<int>(slot));
    }
    // One restart after the loop serves all changes of this frame.
    if (hasChanged) onRestartWorkingState();
}

void EnergyRegeneratorRoom::regenerate(const RecordPtr<ProfileStaffData>& staff) {
    if (canRegenerate())
        staff->checkForEnergyRegenerationUpdate(now(), getFinalLapseInSecsForEnergyRegeneration(),
                                                _energyRegeneratedPerCycle);
}

void EnergyRegeneratorRoom::updateEnergyNotificationState(const RecordPtr<ProfileStaffData>& profileStaffData,
                                                          int slotInRoom) {
    markStaff(slotInRoom, profileStaffData->isAtFullEnergy());
}

// The team

void EnergyRegeneratorRoom::onStaffAdded(const RecordPtr<ProfileStaffData>& staffAdded, int slotInRoom) {
    // A duplicate is turned away before the base class or either list is touched.
    if (std::ranges::find(_assignedStaff, staffAdded) != _assignedStaff.end())
        return GameLog::LogError(
            "[Energy Regenerator room] onStaffAdded() error! Trying to add a staff that was already in the room.");
    RoomBehaviourBase::onStaffAdded(staffAdded, slotInRoom);
    _assignedStaff.push_back(staffAdded);
    _staffWasFull.push_back(staffAdded->isAtFullEnergy());
    ProfileStaff::startStaffEnergyRegeneration(staffAdded, now());
    onRestartWorkingState();
}

void EnergyRegeneratorRoom::onStaffRemoved(const RecordPtr<ProfileStaffData>& staffRemoved) {
    const auto member = std::ranges::find(_assignedStaff, staffRemoved);
    if (member == _assignedStaff.end())
        return GameLog::LogError(
            "[Energy Regenerator room] onStaffRemoved() error! Trying to remove a staff that wasn't already in the "
            "room.");
    // The flag goes first, because its index comes from the iterator, which the erase on the next
    // line makes invalid.
    _staffWasFull.erase(_staffWasFull.begin() + (member - _assignedStaff.begin()));
    _assignedStaff.erase(member);
    onRestartWorkingState();
}

void EnergyRegeneratorRoom::onStaffTrain() { onRestartWorkingState(); }

void EnergyRegeneratorRoom::OnGameBoostStartHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) {
    // applyBoost stands first in the condition, so it runs for an empty room too. Only the restart
    // needs staff, since getFinalLapseInSecsForEnergyRegeneration changes with the multiplier.
    if (applyBoost(*gameBoostStatus, GameBoostType::BreakRoomEnergyRegen, true) && !_assignedStaff.empty())
        onRestartWorkingState();
}
void EnergyRegeneratorRoom::OnGameBoostEndHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) {
    if (applyBoost(*gameBoostStatus, GameBoostType::BreakRoomEnergyRegen, false) && !_assignedStaff.empty())
        onRestartWorkingState();
}

}  // namespace game

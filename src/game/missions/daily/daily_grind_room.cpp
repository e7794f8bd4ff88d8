/*
 * Drives a room that raises a mission at a random moment of its cycle and then waits for that
 * mission. With rested staff it goes from Cycling through GenerateMission to WaitMissionToFinsh;
 * without staff or energy it stays in NoStaffAssigned or LowEnergyStaff. frameStep watches the
 * clock and the energy, while ChangeRoomStatus enters a state, records it in the profile and sets
 * off what belongs to it. Init has to come first, since it reads the cycle length and takes up
 * what the profile holds.
 */
#include "game/missions/daily/daily_grind_room.h"

#include "engine/base/random.h"
#include "engine/scene/component_types.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/missions/daily/grind_mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/game_notifications.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

using enum GrindRoomState;

const Registered<DailyGrindRoom> registered;

}  // namespace

void DailyGrindRoom::Init(Ref<DepartmentObjectLogic> roomLogic, const RowPtr<DepartmentDataEntriesData>& roomData,
                          float efficiency, int currentLevel, Ref<DepartmentUiConfig> uiConfig) {
    RoomBehaviourBase::Init(roomLogic, roomData, efficiency, currentLevel, uiConfig);
    _requireMinimumEnergy = true;
    if (roomData->DEPARTMENTLOGICTYPE != DepartmentLogicType::ContentUnlocker)
        return GameLog::LogError("Trying to set a wrong logic for DailyGrind!! Room type: {}",
                                 enumName(roomData->DEPARTMENTTYPE));
    if (const auto row = DataManager::Instance()->ContentUnlockerDataMap.get(roomData->Logicentryid)) {
        _cycleTime = static_cast<int>(atLevel(row->Alertgenerationlapsesecs, currentLevel));
        _maxTimeWaitMissionStatus = static_cast<int>(atLevel(row->Missionwaitlapsesecs, currentLevel));
    }
    BaseRoomLapseInSecs = static_cast<float>(_cycleTime);
    calculateCycle(currentLevel);
    if (_uiConfig) _uiConfig->onChangeRoomAlertState(_state);
    // Matches the sign just shown, so updateSign reports only a difference from it.
    _signState = _state;
    if (_roomProfileData) takeUp();
}

void DailyGrindRoom::takeUp() {
    // A saved state counts only while the room has a listed mission; without one a cycle starts.
    if (!GrindMissionManager::Instance()->InListRoomByMissionData(RoomNumber())) return StartNewCycle();
    const auto saved = ProfileManager::Instance()->LocalProfileData->GrindState.get(std::to_string(RoomNumber()));
    // Only the two locked states are restored as saved. Anything else, such as Cycling or no
    // entry, becomes WaitMissionToFinsh, because a mission is listed.
    ChangeRoomStatus(saved == LockedFail || saved == LockedCompleted ? saved : WaitMissionToFinsh);
}

int DailyGrindRoom::RoomNumber() const { return _roomProfileData->RoomNumber; }
DepartmentType DailyGrindRoom::DepartmentType() const { return _roomData->DEPARTMENTTYPE; }

bool DailyGrindRoom::isWaitingForMission() const {
    return _state == LockedFail || _state == LockedCompleted || _state == WaitMissionToFinsh;
}

void DailyGrindRoom::updateSign() {
    // The sign may run ahead of the state: a finished or overdue mission shows as locked while
    // _state stays WaitMissionToFinsh.
    GrindRoomState shown = _state;
    const auto mission = GrindMissionManager::Instance()->InListRoomByMissionData(RoomNumber());
    if (_state == WaitMissionToFinsh && mission) {
        if (mission->missionState == MissionStates::CompletedWaitPrize)
            shown = LockedCompleted;
        else if (now() >= mission->grindMaxTimeWaiting)
            shown = LockedFail;
    }
    // The exchange stores the new sign and yields the old one, so the display is called only on a
    // change, although this runs every frame while waiting.
    if (std::exchange(_signState, shown) != shown && _uiConfig) _uiConfig->onChangeRoomAlertState(shown);
}

// From one state to the next

void DailyGrindRoom::frameStep() {
    if (isClosedForBuilding()) return;
    if (_state == StartCycle) StartNewCycle();
    if (_state == WaitMissionToFinsh) updateSign();
    if (_state != Cycling && _state != LowEnergyStaff) return;
    // True when energy and state disagree: Cycling without energy, or LowEnergyStaff with enough
    // of it. StartNewCycle then picks the fitting state, and the alarm isn't looked at in that
    // frame.
    if (HasEnoughStaffEnergyForWorkingState() != (_state == Cycling))
        StartNewCycle();
    else if (_state == Cycling && now() >= alarmTime())
        ChangeRoomStatus(GenerateMission);
}

void DailyGrindRoom::StartNewCycle() {
    // When the room is already Cycling and its staff are still fit, ChangeRoomStatus ignores the
    // equal state, so the running cycle keeps its start and its alarm.
    if (_roomProfileData->StaffData.empty())
        ChangeRoomStatus(NoStaffAssigned);
    else
        ChangeRoomStatus(HasEnoughStaffEnergyForWorkingState() ? Cycling : LowEnergyStaff);
}

void DailyGrindRoom::ChangeRoomStatus(GrindRoomState newState) {
    if (_state == newState) return;
    // Set before everything below, because updateSign and OnBlockedState read it.
    _state = newState;
    ProfileManager::Instance()->LocalProfileData->GrindState.set(std::to_string(RoomNumber()), newState);
    if (const auto mission = GrindMissionManager::Instance()->InListRoomByMissionData(RoomNumber()))
        mission->roomState = newState;
    updateSign();
    if (newState == Cycling)
        beginCycle();
    else
        endCycle();
    if (newState == LowEnergyStaff)
        OnBlockedState(RoomDiagnosticWarning::StaffEnergy);
    else if (_roomLogic->State() == DepartmentState::Blocked)
        _roomLogic->SetEfficiencyIdleState();
    checkForEnergyNotifications();
    // Has to stay last: WaitMissionStart calls ChangeRoomStatus again, and nothing of this outer
    // call may run after that inner change.
    if (newState == GenerateMission) WaitMissionStart();
}

void DailyGrindRoom::beginCycle() {
    // What an ended game has begun goes on.
    if (_roomProfileData->WorkingStartTime >= 0) return;
    saveCycleStart(now());
    // The alarm falls at a random second of the cycle: with 600 seconds it may be 240, four
    // minutes after the start. The inner max keeps the range valid when the cycle length is 0.
    saveInternalNumber(Random::ofThisThread().between(1, std::max(1, _cycleTime)));
    GameNotifications::Remind(_roomProfileData, &ProfileDepartmentData::GrindSurgeryPushNotificationId,
                              PushNotificationIdentifier::GrindingSurgeryAvailable, _roomProfileData->InternalNumber);
}

void DailyGrindRoom::endCycle() {
    // If the start stayed, the next beginCycle would take the old cycle for a running one and draw
    // no new alarm.
    forgetCycleStart();
    GameNotifications::Forget(_roomProfileData, &ProfileDepartmentData::GrindSurgeryPushNotificationId);
}

DateTime DailyGrindRoom::alarmTime() const {
    return DateTime::fromFileTime(_roomProfileData->WorkingStartTime) +
           TimeSpan::fromSeconds(_roomProfileData->InternalNumber);
}

std::optional<RoomBehaviourBase::Cycle> DailyGrindRoom::runningCycle() const {
    if (_state != Cycling || _roomProfileData->WorkingStartTime < 0 || _cycleTime <= 0) return {};
    const TimeSpan passed = now() - DateTime::fromFileTime(_roomProfileData->WorkingStartTime);
    // Measured against the whole cycle, not the alarm: 150 of 600 seconds give 450 left and 0.25.
    // The mission may therefore come before the fraction reaches 1.
    return Cycle{TimeSpan::fromSeconds(_cycleTime) - passed, static_cast<float>(passed.totalSeconds() / _cycleTime)};
}

void DailyGrindRoom::WaitMissionStart() {
    const auto missions = GrindMissionManager::Instance();
    // The change to GenerateMission has already cleared the old start, so this begins a cycle with
    // a newly drawn alarm.
    if (!missions->hasMissionsFor(DepartmentType())) return StartNewCycle();
    UpdateStaffEnergyOnFinishedState();
    _roomLogic->UpdateStaffEfficiency();
    // Comes before the change of state, so that ChangeRoomStatus can find the mission by its room
    // and set its roomState.
    missions->NewMission(*this);
    ChangeRoomStatus(WaitMissionToFinsh);
}

// Its staff

void DailyGrindRoom::UpdateEfficiency(float /*e*/, int currentLevel) {
    // The efficiency passed in is ignored: the room works fully or not at all, depending on its
    // staff's energy.
    RoomBehaviourBase::UpdateEfficiency(HasEnoughStaffEnergyForWorkingState() ? 100 : 0, currentLevel);
}

void DailyGrindRoom::OnWorkingState() {
    if (_state == LowEnergyStaff) OnBlockedState(RoomDiagnosticWarning::StaffEnergy);
}

bool DailyGrindRoom::OnCheckBlockCondition() { return _state == LockedFail || _state == LockedCompleted; }

void DailyGrindRoom::OnBlockedState(RoomDiagnosticWarning /*warningType*/) {
    // A room without anybody shows its empty place.
    if (_state == LowEnergyStaff) _roomLogic->SetBlockedState(RoomDiagnosticWarning::StaffEnergy);
}

void DailyGrindRoom::updateEnergyNotificationState(const RecordPtr<ProfileStaffData>& /*profileStaffData*/,
                                                   int slotInRoom) {
    markStaff(slotInRoom, _state == LowEnergyStaff);
}

void DailyGrindRoom::onStaffAdded(const RecordPtr<ProfileStaffData>& staffAdded, int slotInRoom) {
    // While a mission is outstanding, a change of staff must not throw the room back into a cycle.
    // Otherwise the first arrival takes it out of NoStaffAssigned.
    if (!isWaitingForMission()) StartNewCycle();
    RoomBehaviourBase::onStaffAdded(staffAdded, slotInRoom);
}

void DailyGrindRoom::onStaffRemoved(const RecordPtr<ProfileStaffData>& /*staffRemoved*/) {
    // StartNewCycle reads StaffData, which has to be without the removed member by now, or the
    // last one's leaving wouldn't give NoStaffAssigned.
    if (!isWaitingForMission()) StartNewCycle();
}

}  // namespace game

/*
 * Runs the work cycle that the rooms share: its length, start, end and the reasons for stopping.
 * OnWorkingState starts or resumes a cycle, simulationUpdate measures the time left and calls
 * OnFinishedState at the end, and OnBlockedState stops the room. The start is kept in the profile,
 * where a negative value means none, so a cycle outlasts the session. Rooms change the course
 * through virtual methods such as OnCheckBlockCondition and applyStaffStatsBonusToCycle.
 */
#include "game/hospital/simulation/rooms/room_behaviour_base.h"

#include "engine/base/log.h"
#include "game/core/connection/time_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/hospital/screen/debug_menu_controller.h"
#include "game/hospital/screen/departments/department_pop_up_models.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_passive_mission_ui_logic.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/hospital_flow_manager.h"
#include "game/hospital/simulation/hospital_simulation_manager.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

// The two extremes serve as marks for no time. Adding a cycle's length to them would give no
// usable end.
bool isDate(DateTime time) { return time != DateTime::min() && time != DateTime::max(); }

}  // namespace

void RoomBehaviourBase::Init(Ref<DepartmentObjectLogic> roomLogic, const RowPtr<DepartmentDataEntriesData>& roomData,
                             float efficiency, int currentLevel, Ref<DepartmentUiConfig> uiConfig) {
    _roomData = roomData;
    _roomLogic = roomLogic;
    _roomProfileData = roomLogic->ProfileDepartmentData();
    _roomCurrentEfficiency = efficiency;
    _uiConfig = uiConfig;
    _currentLevel = currentLevel;
    _onFastSimulation = false;
    // Without a scene controller _flow is not set, so its users test it first.
    if (const auto hospital = roomLogic->getSceneController()) _flow = hospital->FlowManager();
    if (_flow) _flow->RegisterRoom(this, roomData->DEPARTMENTLOGICTYPE);
    HospitalSimulationManager::Instance()->add(this);
    // Boosts are handled last, once the fields above are set, and only for a room with profile
    // data. A room without it stays registered but can't start a cycle.
    if (_roomProfileData) return HandleGameBoostsStart();
    const auto place = roomLogic->Container();
    GameLog::LogError("There's no data for room {}-{}", place->WingIdx(), place->GridIndex());
}

void RoomBehaviourBase::OnStartUpgradeEvent() {
    _roomIsWorking = false;
    _upgrading = true;
    _roomLogic->SetIconForStatus(RoomDiagnosticWarning::Max);
}

void RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
    _upgrading = false;
    _currentLevel = currentLevel;
}

// Asks the profile as well as _upgrading, so that a building process is seen even when
// OnStartUpgradeEvent has not run on this object.
bool RoomBehaviourBase::isClosedForBuilding() const {
    return _upgrading || !_roomProfileData || _roomProfileData->ConstructionStartTime > 0 ||
           _roomProfileData->UpgradeStartTime > 0;
}

// Work

void RoomBehaviourBase::UpdateEfficiency(float e, int currentLevel) {
    const DepartmentType type = _roomLogic->DepartmentType();
    if (type == DepartmentType::EXPANSION_FLOOR) return;
    // Written so that NaN is caught along with zero and negative values. Such an efficiency is
    // stored as -1, the mark for none.
    if (!(e > 0)) {
        _roomCurrentEfficiency = -1;
        InitializeGenerationCycle();
        const bool isResearch = type == DepartmentType::RESEARCH_DEPT;
        return OnBlockedState(isResearch ? RoomDiagnosticWarning::RunningResearch
                                         : RoomDiagnosticWarning::StaffEfficiency);
    }
    _roomCurrentEfficiency = e;
    calculateCycle(currentLevel);
    if (!_roomIsWorking || !_roomProfileData) return;
    // A running cycle keeps its start and only changes its length. If it began 30 seconds ago and
    // shrinks from 60 to 40 seconds, 10 are left. If the new end has already passed, the next
    // simulationUpdate finishes it.
    InitializeCycle(DateTime::fromFileTime(_roomProfileData->WorkingStartTime));
    // InitializeCycle has just set the time left to the whole length, so this is the full cycle
    // and not the remainder.
    _cycleMaxTicks = CycleLeftTimeSecs();
}

void RoomBehaviourBase::OnWorkingState() {
    // Calling this again for a working room does no harm. A length of 0, as
    // InitializeGenerationCycle leaves it, keeps the room idle.
    if (_roomIsWorking || !(_generationCycleInSecs > 0) || !_roomProfileData) return;
    // A saved start is kept, so that a cycle goes on after a reload. Only a negative one is
    // replaced by the present.
    if (_roomProfileData->WorkingStartTime < 0) saveCycleStart(currentTime());
    InitializeCycle(DateTime::fromFileTime(_roomProfileData->WorkingStartTime));
    UpdateLeftTime();
    _cycleMaxTicks = _generationCycleInSecs;
    // Set before the check, which may call back into OnWorkingState or block the room and clear
    // the flag again.
    _roomIsWorking = true;
    OnCheckBlockCondition();
}

void RoomBehaviourBase::OnBlockedState(RoomDiagnosticWarning warningType) {
    if (_roomLogic->State() == DepartmentState::Upgrading)
        return GameLog::LogWarning("Trying to block a department that is being upgraded");
    // Rooms try again and again.
    if (std::exchange(_lastReason, warningType) != warningType && !_onFastSimulation)
        GameLog::LogWarning("Room blocked by {}", enumName(warningType));
    _roomIsWorking = false;
    // A blocked room loses the progress of its cycle: the next OnWorkingState finds -1 and starts
    // from the beginning.
    forgetCycleStart();
    _roomLogic->SetBlockedState(warningType);
}

void RoomBehaviourBase::simulationUpdate(DateTime currentTime, bool isFastSimulation) {
    _onFastSimulation = isFastSimulation;
    // Building that is due by this time is finished first, so the cycle below is judged by the
    // state after it.
    if (isFastSimulation) _roomLogic->finishProcessBy(currentTime);
    // At most one cycle ends per call, however far the time has jumped. Reaching the end exactly
    // counts as finished.
    if (_roomIsWorking) {
        const DateTime end = _cycleEndTime();
        if (currentTime < end)
            _cycleLeftTime = end - currentTime;
        else
            OnFinishedState(false);
    }
    if (!isFastSimulation) showPassiveMission();
}

void RoomBehaviourBase::onFastSimulationEnd() {
    _onFastSimulation = false;
    showPassiveMission();
}

void RoomBehaviourBase::onEndCycle() {
    // Energy comes before efficiency, so that the new efficiency can take the spent energy into
    // account.
    UpdateStaffEnergyOnFinishedState();
    _roomLogic->UpdateStaffEfficiency();
    ProfileManager::Instance()->LocalProfileData->addCycleData(_roomLogic->DepartmentType());
}

void RoomBehaviourBase::OnAttentionClick() {
    const DepartmentLogicType type = _roomData->DEPARTMENTLOGICTYPE;
    const RoomDiagnosticWarning reason = _roomLogic->GetLastDiagnosticWarning();
    // Clicks on other kinds of room are ignored, and of the reasons only Capacity and Function
    // open the pop-up.
    if (type != DepartmentLogicType::PatientGenerator && type != DepartmentLogicType::CashGenerator) return;
    if (reason == RoomDiagnosticWarning::Capacity || reason == RoomDiagnosticWarning::Function)
        PopUpManager::Instance()->ShowPopUp(std::make_shared<DepartmentDiagnosticPopUpModel>(_roomLogic));
}

// The default for rooms with nothing to collect. The amount is still set to 0, so the caller never
// reads an old one.
bool RoomBehaviourBase::OnCollectClick(int& cashCollected, bool /*useParticles*/) {
    cashCollected = 0;
    return false;
}

// The cycle

void RoomBehaviourBase::calculateCycle(int /*currentLevel*/) {
    // Also keeps the division below from meeting zero or a negative efficiency.
    if (!(_roomCurrentEfficiency > 0)) return InitializeGenerationCycle();
    // Efficiency is a percentage, so more of it shortens the cycle: 60 seconds at 150 become 40.
    // The staff bonus then works on that result.
    _generationCycleInSecs = BaseRoomLapseInSecs * 100 / _roomCurrentEfficiency;
    applyStaffStatsBonusToCycle();
}

void RoomBehaviourBase::applyStaffStatsBonusToCycle() {
    // Shortens the length in place: 40 seconds with a factor of 0.1 become 36. A second call would
    // shorten it again, so it must follow a fresh calculation.
    _generationCycleInSecs -= _generationCycleInSecs * _roomLogic->CurrentStaffEmpathyBonusFactor();
}

float RoomBehaviourBase::CycleInSecsMultiplier() const {
    return _generationCycleInSecsMultiplier * DebugMenuController::SpeedModifier();
}

float RoomBehaviourBase::GetTotalBonusPercent() const {
    if (!_roomIsWorking) return 0;
    // The share of time saved, as a fraction: a multiplier of 0.5 and a bonus of 0.1 give 1 - 0.5
    // * 0.9 = 0.55.
    return 1 - CycleInSecsMultiplier() * (1 - _roomLogic->CurrentStaffEmpathyBonusFactor());
}

void RoomBehaviourBase::InitializeGenerationCycle() {
    _generationCycleInSecs = 0;
    _cycleStartTime = DateTime::min();
    _cycleLeftTime = TimeSpan::min();
}

DateTime RoomBehaviourBase::_cycleEndTime() const {
    // The length comes from a virtual method, so a room can decide whether boosts count here or
    // are already in its numbers.
    if (isDate(_cycleStartTime)) return _cycleStartTime + TimeSpan::fromSeconds(getFinalGenerationCycleInSecs());
    log::error("Invalid start time. Returning 33m 33s remaining");
    // Counted from the present at each call, so this end keeps moving ahead until a valid start is
    // set.
    return TimeManager::Instance()->CurrentTime() + TimeSpan::fromSeconds(33 * 60 + 33);
}

void RoomBehaviourBase::InitializeCycle(DateTime startTime) {
    _cycleStartTime = startTime;
    // For a valid start this is the whole length, even if the start lies in the past.
    // UpdateLeftTime or the next simulationUpdate brings it down to what remains.
    _cycleLeftTime = _cycleEndTime() - startTime;
}

void RoomBehaviourBase::UpdateLeftTime() { _cycleLeftTime = _cycleEndTime() - currentTime(); }

// The simulation's clock, not the real one, so cycles replayed in a fast simulation get the times
// they would have had.
DateTime RoomBehaviourBase::currentTime() const {
    return HospitalSimulationManager::Instance()->CurrentSimulationTime();
}

// What lasts

void RoomBehaviourBase::saveCycleStart(DateTime time) {
    ProfileHospital::SetStartWorkingCycleTime(_roomProfileData, time.toFileTime());
}
// OnWorkingState tests for a value below zero, so -1 makes it choose a new start.
void RoomBehaviourBase::forgetCycleStart() { ProfileHospital::SetStartWorkingCycleTime(_roomProfileData, -1); }
void RoomBehaviourBase::saveSpecialState(int value) { ProfileHospital::SaveSpecialState(_roomProfileData, value); }
void RoomBehaviourBase::saveInternalNumber(int value) { ProfileHospital::SaveInternalValue(_roomProfileData, value); }

// Signs

std::optional<RoomBehaviourBase::Cycle> RoomBehaviourBase::runningCycle() const {
    if (!_roomIsWorking) return {};
    // The share done: with 10 of 40 seconds left it is 0.75. Without a known length it is 0, which
    // avoids dividing by zero.
    return Cycle{_cycleLeftTime, _cycleMaxTicks > 0 ? 1 - CycleLeftTimeSecs() / _cycleMaxTicks : 0};
}

void RoomBehaviourBase::showPassiveMission() {
    if (_passiveMission && _uiConfig && _uiConfig->roomPassiveMissionGroup)
        _uiConfig->roomPassiveMissionGroup->showPassiveMissionInfo(_passiveMission);
}

// Missions

void RoomBehaviourBase::startPassiveMission(
    const std::shared_ptr<ProfileProcessingPassiveMissionData>& passiveMission) {
    // Stored before the check for a display, so a room without one still has its mission.
    _passiveMission = passiveMission;
    if (!_uiConfig || !_uiConfig->roomPassiveMissionGroup) return;
    _uiConfig->roomPassiveMissionGroup->object().setActive(true);
    _uiConfig->roomPassiveMissionGroup->startPassiveMission(passiveMission);
}

// Clears whichever mission the room holds, without comparing it to the one passed in.
void RoomBehaviourBase::endPassiveMission(const std::shared_ptr<ProfileProcessingPassiveMissionData>&) {
    _passiveMission = nullptr;
    if (_uiConfig && _uiConfig->roomPassiveMissionGroup) _uiConfig->roomPassiveMissionGroup->object().setActive(false);
}

void RoomBehaviourBase::startGrindMission(const std::string& roomId,
                                          const RecordPtr<ProfileActiveGrindMissionData>& grindMission) {
    // One mission per room id: a later one replaces the earlier.
    _grindMission[roomId] = grindMission;
}

RecordPtr<ProfileActiveGrindMissionData> RoomBehaviourBase::GetGrindMision(const std::string& roomID) const {
    // Uses find because the index operator would add an empty entry for an unknown id. Such an id
    // gives null.
    const auto found = _grindMission.find(roomID);
    return found == _grindMission.end() ? nullptr : found->second;
}

}  // namespace game

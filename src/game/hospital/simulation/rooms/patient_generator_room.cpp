/*
 * Fills a room with waiting patients, one for each finished cycle, until its capacity is reached.
 * Init restores the count from the profile and resumes a saved cycle; OnFinishedState adds a
 * patient and then either starts the next cycle or blocks the room; GetPatientForTreatment takes
 * one out. The count is saved at each change, and SpecialState records whether the room was
 * generating or full. During a fast simulation the figures are left alone and redrawn once at its
 * end.
 */
#include "game/hospital/simulation/rooms/patient_generator_room.h"

#include "engine/base/numbers.h"
#include "engine/scene/component_types.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department/department_population_logic.h"
#include "game/hospital/simulation/hospital_flow_manager.h"
#include "game/profile/records/profile_department_data.h"

#include <algorithm>

namespace game {
namespace {

const Registered<PatientGeneratorRoom> registered;

}  // namespace

void PatientGeneratorRoom::Init(Ref<DepartmentObjectLogic> roomLogic, const RowPtr<DepartmentDataEntriesData>& roomData,
                                float efficiency, int currentLevel, Ref<DepartmentUiConfig> uiConfig) {
    RoomBehaviourBase::Init(roomLogic, roomData, efficiency, currentLevel, uiConfig);
    if (roomData->DEPARTMENTLOGICTYPE != DepartmentLogicType::PatientGenerator)
        return GameLog::LogError("Trying to set a wrong logic for PatientGenerator!! Room type: {}",
                                 enumName(roomData->DEPARTMENTTYPE));
    const auto table = findTable();
    if (!table) return;
    // The level's numbers come before OnWorkingState below, which refuses to start while the cycle
    // has no length.
    readLevel(*table, currentLevel);
    GameLog::Log("Initializing room {}, {} , Patient capacity: {}", table->Entryid, BaseRoomLapseInSecs,
                 _patientCapacity);
    if (_roomProfileData) {
        _patientsReadyForTreatment = _roomProfileData->InternalNumber;
        GameLog::Log("Initializing room {}, Patients ready for treatment: {}", table->Entryid,
                     _patientsReadyForTreatment);
        // Only a room saved as generating resumes here, with its saved start if there is one.
        if (_roomProfileData->SpecialState == generating) OnWorkingState();
    }
    PatientPopulationUpdate();
}

RowPtr<PatientGeneratorEntriesData> PatientGeneratorRoom::findTable() const {
    const auto table = DataManager::Instance()->PatientGeneratorDataMap.get(_roomData->Logicentryid);
    if (!table) GameLog::LogError("LogicId {} doesn't exist in PatientGenerator data!!", _roomData->Logicentryid);
    return table;
}

void PatientGeneratorRoom::readLevel(const PatientGeneratorEntriesData& table, int level) {
    BaseRoomLapseInSecs = atLevel(table.Patientlapsesecs, level);
    _patientCapacity = atLevel(table.Patientcapacity, level);
    calculateCycle(level);
}

// A room under construction or upgrade offers neither patients nor seats, though its count is
// kept.
RoomBehaviourBase::Places PatientGeneratorRoom::places() const {
    return isClosedForBuilding() ? Places{} : Places{_patientsReadyForTreatment, _patientCapacity};
}

// Adds nobody by itself: it sets the cycle going, and the patient comes in OnFinishedState. If the
// room already works, OnWorkingState changes nothing, but the listeners are still told.
void PatientGeneratorRoom::tryAddPatient() {
    if (!CanGenerateANewPatient()) return;
    OnWorkingState();
    OnResourceAmountUpdated.raise();
}

// The base OnWorkingState calls this after setting _roomIsWorking, so the OnWorkingState inside
// tryAddPatient returns at once and the two don't call each other endlessly. It needs profile
// data, and true means that the room was blocked.
bool PatientGeneratorRoom::OnCheckBlockCondition() {
    if (_roomProfileData->SpecialState == generating) return false;
    if (!CanGenerateANewPatient()) {
        saveSpecialState(full);
        OnBlockedState(RoomDiagnosticWarning::Capacity);
        return true;
    }
    tryAddPatient();
    saveSpecialState(generating);
    return false;
}

void PatientGeneratorRoom::OnFinishedState(bool /*rushed*/) {
    // Runs first, so that the energy check further down sees the staff as this cycle has left
    // them.
    onEndCycle();
    // No limit is checked here, since the next cycle starts only with a seat free. With 4 of 5
    // seats taken, the count becomes 5 and the room is saved as full and blocked.
    saveInternalNumber(++_patientsReadyForTreatment);
    _afterSimulationChangedPatients = true;
    if (_flow) _flow->markChanged();
    if (!_onFastSimulation) {
        if (const auto figures = _roomLogic->PopulationLogicHandler()) {
            figures->OnPatientAdded(_patientsReadyForTreatment, _roomData);
            figures->CheckForAddAnimatedPets(_roomData);
        }
        if (_flow) _flow->onPatientsUpdated.raise();
    }

    // A room that stops for tired staff with seats free stays saved as generating. Its start is
    // forgotten, so after a reload OnWorkingState gives it a new one.
    saveSpecialState(CanGenerateANewPatient() ? generating : full);
    // Seats get free by themselves, and nobody gets fresh at work.
    if (!HasEnoughStaffEnergyForWorkingState()) {
        OnBlockedState(RoomDiagnosticWarning::StaffEnergy);
    } else if (!CanGenerateANewPatient()) {
        OnBlockedState(RoomDiagnosticWarning::Capacity);
    } else {
        // The next cycle starts at the time of this step, not at the end of the last one, so any
        // overshoot is not carried over. _roomIsWorking is still true, so OnWorkingState isn't
        // needed.
        saveCycleStart(currentTime());
        InitializeCycle(currentTime());
    }
    OnResourceAmountUpdated.raise();
}

// False means that nobody was taken, because the room is closed or empty, and then the count is
// untouched.
bool PatientGeneratorRoom::GetPatientForTreatment() {
    if (isClosedForBuilding() || _patientsReadyForTreatment < 1) return false;
    saveInternalNumber(--_patientsReadyForTreatment);
    _afterSimulationChangedPatients = true;
    const auto figures = _roomLogic->PopulationLogicHandler();
    if (figures && !_onFastSimulation) figures->OnPatientRemoved(_patientsReadyForTreatment);
    return true;
}

void PatientGeneratorRoom::OnChangedWardVars() {
    if (!isClosedForBuilding() && _roomCurrentEfficiency > 0) _roomLogic->StartWorkingCycle(_onFastSimulation);
}

// Free seats times the seconds left: 3 free seats and 20 seconds give 60, and a full room gives 0.
// Without efficiency the room gets lastPriority. The max covers a count above the capacity, and
// the product is clamped to the range of int.
int PatientGeneratorRoom::valueForPriority() {
    if (_roomCurrentEfficiency == -1) return lastPriority;
    const int freeSeats = std::max(0, _patientCapacity - _patientsReadyForTreatment);
    return freeSeats == 0 ? 0 : saturated<int>(static_cast<float>(freeSeats) * CycleLeftTimeSecs());
}

// Upgrades

void PatientGeneratorRoom::OnStartUpgradeEvent() {
    RoomBehaviourBase::OnStartUpgradeEvent();
    // places() is empty from now on, so those who show the patients must hear of it.
    if (_flow && !_onFastSimulation) _flow->onPatientsUpdated.raise();
}

void PatientGeneratorRoom::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
    RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(currentLevel);
    const auto table = findTable();
    if (!table) return;
    // The new capacity is in place before anyone is told, and before tryAddPatient checks for a
    // seat. A room that was full may thus go on after an upgrade.
    readLevel(*table, currentLevel);
    if (_flow) _flow->markChanged();
    if (_flow && !_onFastSimulation) _flow->onPatientsUpdated.raise();
    tryAddPatient();
}

void PatientGeneratorRoom::OnGameBoostStartHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) {
    applyBoost(*gameBoostStatus, GameBoostType::PatientsGenerator, true);
}
void PatientGeneratorRoom::OnGameBoostEndHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) {
    applyBoost(*gameBoostStatus, GameBoostType::PatientsGenerator, false);
}

// What the player sees

void PatientGeneratorRoom::onFastSimulationEnd() {
    RoomBehaviourBase::onFastSimulationEnd();
    // The exchange also clears the flag, so many patients in one simulation cause a single redraw.
    if (std::exchange(_afterSimulationChangedPatients, false)) PatientPopulationUpdate();
}

void PatientGeneratorRoom::PatientPopulationUpdate() {
    const auto figures = _roomLogic->PopulationLogicHandler();
    if (!figures) return;
    // All figures are hidden first, so none stays visible beyond the present count.
    figures->ToggleAllPatients(false);
    figures->ShowAllCurrentPatients(_patientsReadyForTreatment, _roomData);
}

}  // namespace game

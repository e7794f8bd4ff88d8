/*
 * Runs the ward. Patients come in through `tryAddPacient`, and `OnFinishedState` sends one home at
 * the end of each cycle, or two with luck. Both work on `_patientsInTreatment`, which is saved in
 * the profile with each change and restored by `Init`. During a fast simulation the figures and
 * bed events are held back, and `onFastSimulationEnd` then shows the outcome at once.
 */
#include "game/hospital/simulation/rooms/cash_limiter_room.h"

#include "engine/base/numbers.h"
#include "engine/base/random.h"
#include "engine/scene/component_types.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/boosts/perks_helper.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/hospital/screen/departments/department_pop_up_models.h"
#include "game/hospital/simulation/department/department_population_logic.h"
#include "game/hospital/simulation/hospital_flow_manager.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

const Registered<CashLimiterRoom> registered;

}  // namespace

void CashLimiterRoom::Init(Ref<DepartmentObjectLogic> roomLogic, const RowPtr<DepartmentDataEntriesData>& roomData,
                           float efficiency, int currentLevel, Ref<DepartmentUiConfig> uiConfig) {
    RoomBehaviourBase::Init(roomLogic, roomData, efficiency, currentLevel, uiConfig);
    if (roomData->DEPARTMENTLOGICTYPE != DepartmentLogicType::CashLimiter)
        return GameLog::LogError("Trying to set a wrong logic for CashLimiter!! Room type: {}",
                                 enumName(roomData->DEPARTMENTTYPE));
    const auto table = findTable();
    if (!table) return;
    readLevel(*table, currentLevel);
    GameLog::Log("Initializing room {}, {}, bedsAmount {}", table->Entryid, BaseRoomLapseInSecs, _bedsAmount);
    // The saved count has to be back before the next steps, which compare it with the beds and
    // draw that many patients.
    if (_roomProfileData) _patientsInTreatment = _roomProfileData->InternalNumber;
    showWhenFull();
    // A ward that was treating when it was saved goes straight back to work.
    if (_roomProfileData && _roomProfileData->SpecialState == treating) OnWorkingState();
    PatientPopulationUpdate();
}

RowPtr<CashLimiterEntriesData> CashLimiterRoom::findTable() const {
    const auto table = DataManager::Instance()->CashLimiterDataMap.get(_roomData->Logicentryid);
    if (!table) GameLog::LogError("LogicId {} doesn't exist in  CashLimiter data!!", _roomData->Logicentryid);
    return table;
}

void CashLimiterRoom::readLevel(const CashLimiterEntriesData& table, int level) {
    BaseRoomLapseInSecs = atLevel(table.Patientlapsesecs, level);
    _bedsAmount = atLevel(table.Bedsamount, level);
    calculateCycle(level);
}

RoomBehaviourBase::Places CashLimiterRoom::places() const {
    // While it is closed for building the ward reports no places at all, not even those of
    // patients who still lie there.
    return isClosedForBuilding() ? Places{} : Places{_patientsInTreatment, _bedsAmount};
}

bool CashLimiterRoom::tryAddPacient() {
    // This test keeps the count from rising above the number of beds.
    if (isClosedForBuilding() || _patientsInTreatment >= _bedsAmount) return false;
    saveInternalNumber(++_patientsInTreatment);
    OnWorkingState();
    OnResourceAmountUpdated.raise();
    _roomLogic->SetIconForStatus(RoomDiagnosticWarning::Max);
    // Comes after the `Max` status, so that a ward filled by this very patient ends up with the
    // `Capacity` icon.
    showWhenFull();
    _afterSimulationChangedPatients = true;
    if (_onFastSimulation) return true;
    if (const auto figures = _roomLogic->PopulationLogicHandler()) {
        figures->OnPatientAdded(_patientsInTreatment, _roomData);
        figures->CheckForAddAnimatedPets(_roomData);
    }
    return true;
}

// Brings the saved state in line with the beds: with patients it becomes `treating` and the answer
// is false, without any the ward rests and the answer is true.
bool CashLimiterRoom::OnCheckBlockCondition() {
    showWhenFull();
    if (_roomProfileData->SpecialState == treating) return false;
    if (_patientsInTreatment > 0) {
        saveSpecialState(treating);
        return false;
    }
    rest();
    return true;
}

void CashLimiterRoom::rest() {
    _roomIsWorking = false;
    saveSpecialState(empty);
    // An empty ward has no cycle under way, so the stored start goes too.
    forgetCycleStart();
}

// Patients go home

void CashLimiterRoom::OnFinishedState(bool rushed) {
    onEndCycle();
    if (_patientsInTreatment == 0)
        return GameLog::LogError(
            "_patientsInTreatment is zero! Check which method is trying to remove an extra patient from beds!");
    const int before = _patientsInTreatment;
    // A bonus of 0.25 means that a draw of 0.1 sends a second patient home and a draw of 0.6 does
    // not. Without a perk the bonus is 0, and no draw lies below it.
    const bool isLuckyDay = Random::ofThisThread().between(0.f, 1.f) <
                            PerksHelper::GetPerkBonus(DepartmentPerksIds::DoublePatientDischargeChance);
    DischargePatient();
    // The count is tested again, because the first discharge may have emptied the ward; a second
    // one would take it to -1.
    if (isLuckyDay && _patientsInTreatment > 0) DischargePatient();

    if (_patientsInTreatment == 0) {
        rest();
    } else if (HasEnoughStaffEnergyForWorkingState()) {
        // The next cycle starts now for those who remain, and its start is saved with it.
        saveCycleStart(currentTime());
        saveSpecialState(treating);
        InitializeCycle(currentTime());
    } else {
        OnBlockedState(RoomDiagnosticWarning::StaffEnergy);
    }
    _afterSimulationChangedPatients = true;
    _roomLogic->SetIconForStatus(RoomDiagnosticWarning::Max);
    showWhenFull();
    if (_onFastSimulation) {
        // Several cycles can end within one fast simulation, so the numbers add up: from 5
        // patients to 3 adds 2.
        _wentHomeUnseen += before - _patientsInTreatment;
    } else {
        if (_flow) _flow->onBedsUpdated.raise(rushed);
        // The figures are given the number of patients who stay, not of those who leave.
        if (const auto figures = _roomLogic->PopulationLogicHandler()) figures->sendHome(_patientsInTreatment);
    }
    OnResourceAmountUpdated.raise();
}

void CashLimiterRoom::DischargePatient() {
    // Lowers the count without a check of its own; callers make sure that at least one patient is
    // there.
    saveInternalNumber(--_patientsInTreatment);
    ProfileManager::Instance()->LocalProfileData->AddDischargedPatient();
    if (_flow) _flow->markChanged();
}

int CashLimiterRoom::valueForPriority() {
    const float left = CycleLeftTimeSecs();
    const auto patients = static_cast<float>(_patientsInTreatment);
    float value = _roomCurrentEfficiency == -1 ? lastPriority : left;
    if (_roomIsWorking) value += left;
    // With 60 seconds left and 3 patients, a working ward gets 60 + 60 + 60 * 2 = 240 and an idle
    // one 60 + 60 * 3 = 240. So more patients or more time raise the value, while work alone makes
    // a difference only in an empty ward.
    if (_patientsInTreatment > 0) value += left * (_roomIsWorking ? patients - 1 : patients);
    return saturated<int>(value);
}

// Upgrades

void CashLimiterRoom::OnStartUpgradeEvent() {
    RoomBehaviourBase::OnStartUpgradeEvent();
    // The places just went out of use, so those who show beds are told, except in a fast
    // simulation.
    if (_flow && !_onFastSimulation) _flow->onBedsUpdated.raise(false);
}

void CashLimiterRoom::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
    RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(currentLevel);
    const auto table = findTable();
    if (!table) return;
    readLevel(*table, currentLevel);
    // The flow is marked even in a fast simulation, since the number of beds may have changed;
    // only the event for the display is held back.
    if (_flow) _flow->markChanged();
    if (_flow && !_onFastSimulation) _flow->onBedsUpdated.raise(false);
    showWhenFull();
}

void CashLimiterRoom::OnGameBoostStartHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) {
    // Only boosts for `Beds` concern a ward; start and end differ just in the last argument.
    applyBoost(*gameBoostStatus, GameBoostType::Beds, true);
}
void CashLimiterRoom::OnGameBoostEndHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) {
    applyBoost(*gameBoostStatus, GameBoostType::Beds, false);
}

// What the player sees

void CashLimiterRoom::OnStatusClick() {
    if (_roomLogic->GetLastDiagnosticStatus() == RoomDiagnosticWarning::Capacity)
        PopUpManager::Instance()->ShowPopUp(std::make_shared<DepartmentBedsPopUpModel>(_roomLogic));
}

void CashLimiterRoom::onFastSimulationEnd() {
    RoomBehaviourBase::onFastSimulationEnd();
    // Both notes are reset as they are read, so the next fast simulation begins with nothing
    // pending.
    if (std::exchange(_afterSimulationChangedPatients, false)) PatientPopulationUpdate();
    const int gone = std::exchange(_wentHomeUnseen, 0);
    const auto figures = _roomLogic->PopulationLogicHandler();
    if (gone > 0 && figures) figures->start(figures->showWhoWentHome(gone));
}

void CashLimiterRoom::PatientPopulationUpdate() {
    const auto figures = _roomLogic->PopulationLogicHandler();
    if (!figures) return;
    // All figures are hidden first, so that none is left over when the number of patients has
    // dropped.
    figures->ToggleAllPatients(false);
    figures->ShowAllCurrentPatients(_patientsInTreatment, _roomData);
}

void CashLimiterRoom::showWhenFull() {
    if (_bedsAmount == _patientsInTreatment && _roomLogic->CanShowIconForStatus(RoomDiagnosticWarning::Capacity))
        _roomLogic->SetIconForStatus(RoomDiagnosticWarning::Capacity);
}

}  // namespace game

/*
 * Runs the cycles of rooms that earn cash, and pays out their till. A room goes from `StartCycle`
 * to `Cycling` to `EndCycle`, and from there back to `StartCycle`, or to `WaitForCash` when the
 * till is full. `OnCheckBlockCondition` moves it along, with hooks of the derived rooms deciding
 * whether a cycle may start or end. State and cycle count are written to the profile whenever they
 * change, and `Init` takes them up again from there. Collecting empties the till and restarts a
 * room that had stopped for it.
 */
#include "game/hospital/simulation/rooms/cash_generator_room_base.h"

#include "engine/base/numbers.h"
#include "engine/scene/component_types.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/conventions/constants.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/logic_rows.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department/department_population_logic.h"
#include "game/hospital/simulation/hospital_flow_manager.h"
#include "game/profile/kept_order.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/profile_department_data.h"
#include "game/ui/audio_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<CashGeneratorRoom> registered;
const Registered<SecondaryCashGeneratorRoom> registeredSecondary;

/// What the player takes out of a till.
struct TillOrder {
    std::string id;
    int amount = 0;
    std::string location;
    DESCRIBE(id, amount, location)

    void ask(const OrderAnswer& answer) const {
        // An empty till is granted at once, without a change to the balance.
        if (amount == 0) return answer.granted();
        GameData::Currencies()
            ->get(CurrencyTypes::SoftCurrency)
            ->Balance(amount, PlayerDataUpdateReasons::Collection, location, Constants::REASON_DEPARTMENT, id,
                      answer.granted, answer.refused);
    }
};
KeptOrder<TillOrder> tills("tillOrder");

}  // namespace

void CashGeneratorRoomBase::Init(Ref<DepartmentObjectLogic> roomLogic,
                                 const RowPtr<DepartmentDataEntriesData>& roomData, float efficiency, int currentLevel,
                                 Ref<DepartmentUiConfig> uiConfig) {
    RoomBehaviourBase::Init(roomLogic, roomData, efficiency, currentLevel, uiConfig);
    if (roomData->DEPARTMENTLOGICTYPE != DepartmentLogicType::CashGenerator &&
        roomData->DEPARTMENTLOGICTYPE != DepartmentLogicType::SecondaryCashGenerator)
        return GameLog::LogError("Trying to set a wrong logic for CashGenerator!! Room type: {}",
                                 enumName(roomData->DEPARTMENTTYPE));
    const auto table = findTable();
    if (!table) return;
    // Cash per cycle is the same at all levels; a level changes only the length of a cycle and the
    // size of the till.
    _cashGeneratedPerCycle = table->Cashgenerated;
    readLevel(*table, currentLevel);
    GameLog::Log("Initializing room {}, {}, cashGenerated {}", table->Entryid, BaseRoomLapseInSecs,
                 _cashGeneratedPerCycle);
    // Without a profile record the room keeps its defaults: `StartCycle` and an empty till.
    if (!_roomProfileData) return;
    _state = static_cast<CashGeneratorState>(_roomProfileData->SpecialState);
    _acumulatedCashCycles = _roomProfileData->InternalNumber;
}

RowPtr<CashGeneratorEntriesData> CashGeneratorRoomBase::findTable() const {
    const auto table = DataManager::Instance()->CashGeneratorDataMap.get(_roomData->Logicentryid);
    if (!table) GameLog::LogError("LogicId {} doesn't exist in CashGenerator data!!", _roomData->Logicentryid);
    return table;
}

void CashGeneratorRoomBase::readLevel(const CashGeneratorEntriesData& table, int level) {
    BaseRoomLapseInSecs = atLevel(table.Patientlapsesecs, level);
    _maxAccumulatedCashCycles = atLevel(table.Accumulationcycles, level);
    calculateCycle(level);
}

// A cycle: a patient comes, is treated, and goes to bed

bool CashGeneratorRoomBase::OnCheckBlockCondition() {
    // The check may change `_roomIsWorking`, so the figures are updated after it.
    const bool answer = checkState();
    if (!_onFastSimulation) showPatients(_roomIsWorking);
    return answer;
}

bool CashGeneratorRoomBase::checkState() {
    switch (_state) {
        // Nothing moves here until `OnCollectClick` takes the room out of this state.
        case CashGeneratorState::WaitForCash: _roomIsWorking = false; return false;
        case CashGeneratorState::EndCycle:
            if (canEndCGCycle()) {
                // The new count and state are saved before the hook below raises its event, so its
                // listeners find the room already past this cycle.
                const bool goesOn = cashGeneratorEndCycle();
                onEndCGCycle();
                return goesOn;
            }
            // The state stays `EndCycle` and the cash is not yet counted, so the next check tries
            // to end the same cycle again.
            OnBlockedState(RoomDiagnosticWarning::Capacity);
            return false;
        case CashGeneratorState::StartCycle:
            if (canStartCGCycle()) {
                onStartCGCycle();
                saveState(CashGeneratorState::Cycling);
                return false;
            }
            // Two reasons can keep a cycle from starting: no free bed in the ward, which is
            // reported as `Capacity`, or anything else, reported as `Function`. Only the second
            // one answers true.
            if (_flow && _flow->BedsUnoccupied() < 1) {
                OnBlockedState(RoomDiagnosticWarning::Capacity);
                return false;
            }
            OnBlockedState(RoomDiagnosticWarning::Function);
            return true;
        // A room in `Cycling` has nothing to decide; `OnFinishedState` moves it on when the time
        // is up.
        default: return false;
    }
}

void CashGeneratorRoomBase::OnFinishedState(bool /*rushed*/) {
    // The state is set first, because the check below ends the cycle only if it finds `EndCycle`.
    saveState(CashGeneratorState::EndCycle);
    OnCheckBlockCondition();
    // Now the next cycle stands, or the reason why there is none.
    OnResourceAmountUpdated.raise();
}

bool CashGeneratorRoomBase::cashGeneratorEndCycle() {
    onEndCycle();
    // The finished cycle is counted before the limit is tested. With a limit of 3 and 2 cycles in
    // the till, the count becomes 3 and the room waits for the player.
    saveCycles(_acumulatedCashCycles + 1);
    if (IsInCycleLimit()) {
        saveState(CashGeneratorState::WaitForCash);
        _roomIsWorking = false;
        return true;
    }
    if (HasEnoughStaffEnergyForWorkingState()) {
        _roomIsWorking = false;
        startNewCashGenerationCycle();
        return true;
    }
    OnBlockedState(RoomDiagnosticWarning::StaffEnergy);
    // This cycle is already paid into the till. Left in `EndCycle`, the room would count it a
    // second time at the next check.
    saveState(CashGeneratorState::StartCycle);
    return false;
}

// Puts the state back and drops the old cycle's start before the room is set to work, so that
// nothing of the last cycle is carried into the new one.
void CashGeneratorRoomBase::startNewCashGenerationCycle() {
    saveState(CashGeneratorState::StartCycle);
    forgetCycleStart();
    OnWorkingState();
}

void CashGeneratorRoomBase::OnBlockedState(RoomDiagnosticWarning warningType) {
    RoomBehaviourBase::OnBlockedState(warningType);
    if (warningType == RoomDiagnosticWarning::StaffEfficiency && !_onFastSimulation) showPatients(false);
    OnResourceAmountUpdated.raise();
}

void CashGeneratorRoomBase::onFastSimulationEnd() {
    RoomBehaviourBase::onFastSimulationEnd();
    // During a fast simulation the figures are left alone, so one update here brings them up to
    // the final state.
    showPatients(_roomIsWorking);
}

std::optional<RoomBehaviourBase::Cycle> CashGeneratorRoomBase::runningCycle() const {
    // A room that waits for a bed or for the player is not in `Cycling` and so reports no running
    // cycle.
    return CanShowCycleGroup() ? RoomBehaviourBase::runningCycle() : std::nullopt;
}

// Money

int CashGeneratorRoomBase::GetCashGenerated() const {
    // With 200 a cycle and a bonus factor of 0.25, staff add 50 and a cycle brings 250.
    const float bonus = static_cast<float>(_cashGeneratedPerCycle) * _roomLogic->CurrentStaffSkillBonusFactor();
    return _cashGeneratedPerCycle + Constants::RoundToClosestInt(bonus);
}

int CashGeneratorRoomBase::GetCurrentResourceGenerated() {
    // The capacity is reckoned without the staff bonus, so the bonus fills the till sooner but
    // never raises its limit. With 200 a cycle, 250 with bonus, and room for 4 cycles, 3 cycles
    // give 750, but 4 give 800 and not 1000.
    return std::min(_acumulatedCashCycles * GetCashGenerated(), GetTotalResourceCapacity());
}

bool CashGeneratorRoomBase::OnCollectClick(int& cashCollected, bool useParticles) {
    // Amount and state are noted before the payout, because emptying the till changes both.
    const TillOrder order{"", GetCurrentResourceGenerated(), _roomLogic->getDepartmentAnalyticEventName()};
    const bool hasWaited = _state == CashGeneratorState::WaitForCash;
    cashCollected = 0;
    const auto empty = [&] {
        cashCollected = order.amount;
        ProfileManager::Instance()->LocalProfileData->addCashFromDepartments(order.amount);
        saveCycles(0);
        // Only a room that stood still needs a new start. One in the middle of a cycle keeps its
        // progress and merely loses the count of finished cycles.
        if (hasWaited) startNewCashGenerationCycle();
    };
    if (!tills.payOut(order, empty)) return false;
    if (const auto audio = AudioManager::Instance()) audio->PlaySFX(AudioEventsType::CollectDepartmentCash);
    const auto source = _roomLogic->UIParticlesSource();
    const auto hospital = _roomLogic->getSceneController();
    if (useParticles && source && hospital) hospital->PlayWorldUiVfx(*source, AttractorType::SoftCurrency, false);
    // Tells the caller whether the room had been standing still with a full till, not whether any
    // cash was collected.
    return hasWaited;
}

RecordPtr<ProfileDepartmentData> CashGeneratorRoomBase::withFullTill(DepartmentType type) {
    using enum DepartmentLogicType;
    for (const auto& room : profile().GetDepartmentsbyWing(onlyWing)) {
        // For `NONE` only treatment rooms count, so a shop with a full till is passed over; it is
        // found only when its own type is asked for.
        const DepartmentLogicType logic = logicOf(room->Type);
        const bool isMeant = type == DepartmentType::NONE
                                 ? logic == CashGenerator
                                 : room->Type == type && (logic == CashGenerator || logic == SecondaryCashGenerator);
        if (isMeant && room->SpecialState == static_cast<int>(CashGeneratorState::WaitForCash)) return room;
    }
    return nullptr;
}

// Only a cycle under way can be rushed, not one that waits for a bed, for staff or for the till.
bool CashGeneratorRoomBase::CanBeRushed() {
    return RoomBehaviourBase::CanBeRushed() && !IsInCycleLimit() && _state == CashGeneratorState::Cycling;
}

// Upgrades

void CashGeneratorRoomBase::OnStartUpgradeEvent() {
    // An upgrade gives up the running cycle, but the cycles already in the till are not touched
    // here.
    saveState(CashGeneratorState::StartCycle);
    forgetCycleStart();
    RoomBehaviourBase::OnStartUpgradeEvent();
}

void CashGeneratorRoomBase::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
    RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(currentLevel);
    // The new level may bring another cycle length and a larger till, so both are read again.
    if (const auto table = findTable()) readLevel(*table, currentLevel);
}

// Memory and profile change together here; setting `_state` alone would be lost at the next
// `Init`.
void CashGeneratorRoomBase::saveState(CashGeneratorState state) {
    _state = state;
    saveSpecialState(static_cast<int>(state));
}

void CashGeneratorRoomBase::saveCycles(int cycles) {
    _acumulatedCashCycles = cycles;
    saveInternalNumber(cycles);
}

void CashGeneratorRoomBase::showPatients(bool areShown) {
    const auto figures = _roomLogic->PopulationLogicHandler();
    // A department may have no figures, and then there is nothing to show or hide.
    if (!figures) return;
    figures->ToggleAllPatients(areShown);
    areShown ? figures->CheckForAddAnimatedPets(_roomData) : figures->CheckForRemoveAnimatedPets();
}

// Treatment

bool CashGeneratorRoom::canStartCGCycle() { return _flow && _flow->StartTreatmentCycle(); }
// `_flow` needs no test here, since this runs only after `canStartCGCycle` has answered true,
// which it can't without a flow. The same holds for `onEndCGCycle`.
void CashGeneratorRoom::onStartCGCycle() {
    if (!_onFastSimulation) _flow->onPatientsUpdated.raise();
}
bool CashGeneratorRoom::canEndCGCycle() { return _flow && _flow->AddNewOccupiedBedToFlow(); }
void CashGeneratorRoom::onEndCGCycle() {
    if (!_onFastSimulation) _flow->onBedsUpdated.raise(false);
}

// A change in the ward may let a stuck room go on, so it is set to work again, unless its till is
// full, it is being built or it has no efficiency.
void CashGeneratorRoom::OnChangedWardVars() {
    if (_state != CashGeneratorState::WaitForCash && !isClosedForBuilding() && _roomCurrentEfficiency > 0)
        _roomLogic->StartWorkingCycle(_onFastSimulation);
}

int CashGeneratorRoom::valueForPriority() {
    if (_roomCurrentEfficiency == -1) return lastPriority;
    // The more cash per second left, the lower the value: 100 cash with 50 seconds left gives
    // -20000, with 25 seconds left -40000. Very little time left gives a huge quotient, which is
    // why the result is saturated before it becomes an int.
    return saturated<int>(static_cast<float>(_cashGeneratedPerCycle) / CycleLeftTimeSecs() * -10'000);
}

}  // namespace game

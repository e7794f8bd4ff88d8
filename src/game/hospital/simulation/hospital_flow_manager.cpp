/*
 * Counts patients and beds by summing the places of registered rooms, and moves a patient by
 * asking the rooms of one list, in order of priority, until one of them agrees. A successful move
 * sets a change mark, which the next simulationUpdate clears before it tells the waiting and
 * treatment rooms to try again. Because the totals are asked for afresh each time, there is no
 * stored counter to keep in step with the rooms.
 */
#include "game/hospital/simulation/hospital_flow_manager.h"

#include "engine/scene/component_types.h"
#include "game/core/game_log.h"
#include "game/hospital/simulation/hospital_simulation_manager.h"
#include "game/hospital/simulation/rooms/room_behaviour_base.h"

#include <algorithm>

namespace game {
namespace {

const Registered<HospitalFlowManager> registered;

RoomBehaviourBase::Places placesOf(const std::vector<Ref<RoomBehaviourBase>>& rooms) {
    RoomBehaviourBase::Places all;
    for (const auto& room : rooms) {
        // A destroyed room stays in its list as an empty reference until the next sort, so
        // counting has to pass over it.
        if (!room) continue;
        const auto places = room->places();
        all.taken += places.taken;
        all.total += places.total;
    }
    return all;
}

}  // namespace

void HospitalFlowManager::Init() { HospitalSimulationManager::Instance()->setFlowManager(this); }

void HospitalFlowManager::RegisterRoom(Ref<RoomBehaviourBase> room, DepartmentLogicType depType) {
    switch (depType) {
        case DepartmentLogicType::PatientGenerator: _patientGeneratorList.push_back(room); break;
        case DepartmentLogicType::CashGenerator: _cashGeneratorList.push_back(room); break;
        case DepartmentLogicType::CashLimiter: _cashLimiterList.push_back(room); break;
        // Other kinds of department are ignored, and they don't wake the idle rooms either.
        default: return;
    }
    markChanged();
}

int HospitalFlowManager::CurrentPatientsAmount() const { return placesOf(_patientGeneratorList).taken; }
int HospitalFlowManager::TotalPatientsAmount() const { return placesOf(_patientGeneratorList).total; }
int HospitalFlowManager::OccupiedBedsAmount() const { return placesOf(_cashLimiterList).taken; }
int HospitalFlowManager::TotalBedsAmount() const { return placesOf(_cashLimiterList).total; }

// The lowest value comes first, and rooms with equal values keep their order. Empty references
// must go before the sort, which calls each room for its value.
void HospitalFlowManager::sortByPriority(Rooms& rooms) {
    std::erase_if(rooms, [](const auto& room) { return !room; });
    std::ranges::stable_sort(rooms, {}, [](const auto& room) { return room->valueForPriority(); });
}

bool HospitalFlowManager::GetPatientForTreatment() {
    sortByPriority(_patientGeneratorList);
    // any_of stops at the first room that gives up a patient, so one call takes one patient at
    // most.
    return std::ranges::any_of(_patientGeneratorList, [](const auto& room) { return room->GetPatientForTreatment(); });
}

bool HospitalFlowManager::StartTreatmentCycle() {
    const bool isStarted = GetPatientForTreatment();
    if (isStarted) markChanged();
    return isStarted;
}

void HospitalFlowManager::RemovePatientFromFlow() {
    if (!GetPatientForTreatment()) return;
    markChanged();
    onPatientsUpdated.raise();
}

bool HospitalFlowManager::AddNewOccupiedBedToFlow() {
    // A full hospital is an ordinary refusal and ends here without a log entry. The error below is
    // thus kept for the case where the sum shows a free bed but no ward accepts the patient.
    if (BedsUnoccupied() < 1) return false;
    sortByPriority(_cashLimiterList);
    const bool hasBed = std::ranges::any_of(_cashLimiterList, [](const auto& ward) { return ward->tryAddPacient(); });
    if (hasBed)
        markChanged();
    else
        GameLog::LogError("Total beds count doesn't correspond with cash limiter beds count");
    return hasBed;
}

void HospitalFlowManager::simulationUpdate() {
    // The mark is cleared before the rooms are called. If a room sets it again while it answers,
    // that change is kept for the next step instead of being lost.
    if (!std::exchange(_changedWardVars, false)) return;
    sortByPriority(_patientGeneratorList);
    sortByPriority(_cashGeneratorList);
    // The rooms' answers may sort the lists again.
    for (const Rooms& rooms : {Rooms(_patientGeneratorList), Rooms(_cashGeneratorList)})
        for (const auto& room : rooms)
            if (room) room->OnChangedWardVars();
}

void HospitalFlowManager::onFastSimulationEnd() {
    onPatientsUpdated.raise();
    onBedsUpdated.raise(false);
}

}  // namespace game

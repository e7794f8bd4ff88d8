#pragma once

#include "engine/scene/component.h"
#include "engine/scene/event.h"
#include "game/core/game.h"
#include "game/data/types/department_type.h"

#include <vector>

namespace game {

class RoomBehaviourBase;

/// Leads patients from the waiting rooms to treatment and on to a bed. It moves nobody by itself: rooms ask for it.
///
/// Nothing is counted twice: the numbers of the hospital are those of its rooms.
class HospitalFlowManager : public Component {
public:
    void Init();

    /// A room takes part from now until it is destroyed. Only waiting rooms, treatment rooms and wards do.
    void RegisterRoom(Ref<RoomBehaviourBase> room, DepartmentLogicType depType);

    int CurrentPatientsAmount() const;
    int TotalPatientsAmount() const;
    int OccupiedBedsAmount() const;
    int TotalBedsAmount() const;
    int BedsUnoccupied() const { return TotalBedsAmount() - OccupiedBedsAmount(); }

    /// Takes a waiting patient for treatment; false when nobody waits.
    bool StartTreatmentCycle();
    /// A waiting patient leaves untreated, if there is one.
    void RemovePatientFromFlow();
    /// Puts a treated patient to bed; false when there is no free bed.
    bool AddNewOccupiedBedToFlow();

    /// Somewhere a patient came or went, or there are more places: at the next step, idle rooms try again.
    void markChanged() { _changedWardVars = true; }
    void simulationUpdate();
    void onFastSimulationEnd();

    /// The counters on the screen are out of date; never raised during a catch-up.
    Event<> onPatientsUpdated;
    /// The value tells whether the player paid to rush the change.
    Event<bool> onBedsUpdated;

private:
    using Rooms = std::vector<Ref<RoomBehaviourBase>>;
    static void sortByPriority(Rooms& rooms);
    /// Takes a patient out of the waiting room whose turn it is.
    bool GetPatientForTreatment();

    Rooms _patientGeneratorList, _cashGeneratorList, _cashLimiterList;
    bool _changedWardVars = false;
};

}  // namespace game

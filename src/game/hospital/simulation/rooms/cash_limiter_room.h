#pragma once

#include "game/hospital/simulation/rooms/room_behaviour_base.h"

namespace game {

struct CashLimiterEntriesData;

/// The cash limiter is the ward: treated patients lie in its beds until they can go home, one each cycle.
class CashLimiterRoom : public RoomBehaviourBase {
public:
    void Init(Ref<DepartmentObjectLogic> roomLogic, const RowPtr<DepartmentDataEntriesData>& roomData, float efficiency,
              int currentLevel, Ref<DepartmentUiConfig> uiConfig) override;
    bool OnCheckBlockCondition() override;
    void OnStartUpgradeEvent() override;
    void OnFinishConstructionOrUpgradeEvent(int currentLevel) override;
    void OnStatusClick() override;
    void onFastSimulationEnd() override;
    void OnFinishedState(bool rushed) override;
    int valueForPriority() override;
    void OnGameBoostStartHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) override;
    void OnGameBoostEndHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) override;
    void PatientPopulationUpdate() override;
    Places places() const override;
    bool tryAddPacient() override;

    int GetPatientsInTreatment() const { return _patientsInTreatment; }
    int GetCapacity() const { return _bedsAmount; }
    /// Patients lie here, and nobody who works here has the energy to look after them.
    bool lacksCare() const { return _patientsInTreatment > 0 && !_roomIsWorking && !isClosedForBuilding(); }

private:
    // The values of the profile's `SpecialState` for a ward
    static constexpr int empty = 0, treating = 1;

    RowPtr<CashLimiterEntriesData> findTable() const;
    void readLevel(const CashLimiterEntriesData& table, int level);
    void rest();
    void DischargePatient();
    void showWhenFull();

    int _bedsAmount = 0;
    int _patientsInTreatment = 0;
    bool _afterSimulationChangedPatients = false;
    int _wentHomeUnseen = 0;
};

}  // namespace game

#pragma once

#include "game/hospital/simulation/rooms/room_behaviour_base.h"

namespace game {

struct PatientGeneratorEntriesData;

/// A patient generator is a waiting room: each cycle brings a patient, who waits here for treatment.
class PatientGeneratorRoom : public RoomBehaviourBase {
public:
    void Init(Ref<DepartmentObjectLogic> roomLogic, const RowPtr<DepartmentDataEntriesData>& roomData, float efficiency,
              int currentLevel, Ref<DepartmentUiConfig> uiConfig) override;
    bool OnCheckBlockCondition() override;
    void OnStartUpgradeEvent() override;
    void OnChangedWardVars() override;
    void OnFinishConstructionOrUpgradeEvent(int currentLevel) override;
    void onFastSimulationEnd() override;
    void OnFinishedState(bool rushed) override;
    int valueForPriority() override;
    int GetTotalResourceCapacity() override { return _patientCapacity; }
    int GetCurrentResourceGenerated() override { return _patientsReadyForTreatment; }
    void OnGameBoostStartHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) override;
    void OnGameBoostEndHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) override;
    void PatientPopulationUpdate() override;
    bool CanBeRushed() override { return RoomBehaviourBase::CanBeRushed() && CanGenerateANewPatient(); }
    Places places() const override;
    bool GetPatientForTreatment() override;

    /// Goes on with the work unless every seat is taken.
    void tryAddPatient();
    bool CanGenerateANewPatient() const { return _patientsReadyForTreatment < _patientCapacity; }

private:
    // The values of the profile's `SpecialState` for a waiting room
    static constexpr int full = 0, generating = 1;

    RowPtr<PatientGeneratorEntriesData> findTable() const;
    void readLevel(const PatientGeneratorEntriesData& table, int level);

    int _patientCapacity = 0;
    int _patientsReadyForTreatment = 0;
    bool _afterSimulationChangedPatients = false;
};

}  // namespace game

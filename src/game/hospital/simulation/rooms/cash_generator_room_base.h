#pragma once

#include "game/data/types/department_type.h"
#include "game/hospital/simulation/rooms/room_behaviour_base.h"
#include "game/profile/records/records.h"

namespace game {

struct CashGeneratorEntriesData;

/// Where a cycle of a treatment room or a shop stands. The profile keeps the numbers.
NAMED_ENUM(CashGeneratorState, StartCycle, Cycling, EndCycle, WaitForCash)

/// A cash generator is a room that earns cash. It stops when its till is full, until the player collects.
class CashGeneratorRoomBase : public RoomBehaviourBase {
public:
    void Init(Ref<DepartmentObjectLogic> roomLogic, const RowPtr<DepartmentDataEntriesData>& roomData, float efficiency,
              int currentLevel, Ref<DepartmentUiConfig> uiConfig) override;
    void OnBlockedState(RoomDiagnosticWarning warningType) override;
    bool OnCheckBlockCondition() override;
    void OnStartUpgradeEvent() override;
    void OnFinishConstructionOrUpgradeEvent(int currentLevel) override;
    bool canDoCollectClick() override { return _acumulatedCashCycles > 0; }
    bool OnCollectClick(int& cashCollected, bool useParticles) override;
    void onFastSimulationEnd() override;
    void OnFinishedState(bool rushed) override;
    int GetTotalResourceCapacity() override { return _cashGeneratedPerCycle * _maxAccumulatedCashCycles; }
    int GetCurrentResourceGenerated() override;
    void PatientPopulationUpdate() override { showPatients(_roomIsWorking); }
    bool CanBeRushed() override;
    std::optional<Cycle> runningCycle() const override;

    /// A cycle's cash, with what skilled staff add.
    int GetCashGenerated() const;
    bool CanShowCycleGroup() const { return _state == CashGeneratorState::Cycling && CycleLeftTimeSecs() > 0; }
    /// The till is full.
    bool IsInCycleLimit() const { return _acumulatedCashCycles >= _maxAccumulatedCashCycles; }
    CashGeneratorState State() const { return _state; }
    /// A room of this type, or any treatment room for `NONE`, in which nobody is treated until the player empties the
    /// till. None if no till is full.
    static RecordPtr<ProfileDepartmentData> withFullTill(DepartmentType type);

protected:
    // What a cycle needs at its start and at its end
    virtual bool canStartCGCycle() { return false; }
    virtual void onStartCGCycle() {}
    virtual bool canEndCGCycle() { return false; }
    virtual void onEndCGCycle() {}

    CashGeneratorState _state = CashGeneratorState::StartCycle;
    int _cashGeneratedPerCycle = -1;

private:
    RowPtr<CashGeneratorEntriesData> findTable() const;
    void readLevel(const CashGeneratorEntriesData& table, int level);
    bool checkState();
    bool cashGeneratorEndCycle();
    void startNewCashGenerationCycle();
    void saveState(CashGeneratorState state);
    void saveCycles(int cycles);
    void showPatients(bool areShown);

    /// Cycles whose cash is in the till.
    int _acumulatedCashCycles = 0;
    int _maxAccumulatedCashCycles = 1;
};

/// Treats patients: each cycle takes one from a waiting room and ends with a free bed.
class CashGeneratorRoom : public CashGeneratorRoomBase {
public:
    void OnChangedWardVars() override;
    int valueForPriority() override;

protected:
    bool canStartCGCycle() override;
    void onStartCGCycle() override;
    bool canEndCGCycle() override;
    void onEndCGCycle() override;
};

/// A secondary cash generator is a shop: it earns without patients, like the pharmacy.
class SecondaryCashGeneratorRoom : public CashGeneratorRoomBase {
protected:
    bool canStartCGCycle() override { return true; }
    bool canEndCGCycle() override { return true; }
};

}  // namespace game

#pragma once

#include "game/hospital/simulation/rooms/room_behaviour_base.h"

#include <vector>

namespace game {

struct EnergyRegeneratorEntriesData;

/// The energy regenerator is the break room: staff regain their energy here. Its cycle lasts until all are fresh.
class EnergyRegeneratorRoom : public RoomBehaviourBase {
public:
    void frameStep() override;

    void Init(Ref<DepartmentObjectLogic> roomLogic, const RowPtr<DepartmentDataEntriesData>& roomData, float efficiency,
              int currentLevel, Ref<DepartmentUiConfig> uiConfig) override;
    void UpdateEfficiency(float e, int currentLevel) override;
    void OnBlockedState(RoomDiagnosticWarning warningType) override;
    void OnWorkingState() override;
    void OnFinishConstructionOrUpgradeEvent(int currentLevel) override;
    void updateEnergyNotificationState(const RecordPtr<ProfileStaffData>& profileStaffData, int slotInRoom) override;
    void onStaffAdded(const RecordPtr<ProfileStaffData>& staffAdded, int slotInRoom) override;
    void onStaffRemoved(const RecordPtr<ProfileStaffData>& staffRemoved) override;
    void onStaffTrain() override;
    float GetWorkingCycleTime() override { return getFinalLapseInSecsForEnergyRegeneration(); }
    int GetCurrentResourceGenerated() override { return static_cast<int>(_energyRegeneratedPerCycle); }
    void OnGameBoostStartHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) override;
    void OnGameBoostEndHandler(const std::shared_ptr<GameBoostStatus>& gameBoostStatus) override;
    float getFinalGenerationCycleInSecs() const override { return _generationCycleInSecs; }

    DateTime getCycleEndTime() const { return _cycleEndTime(); }
    /// The place of the member who needs longest; -1 when everybody is fresh.
    int getBestStaffSlotForCycle() const { return _bestStaffSlotForCycle; }
    /// Seconds between two gains of energy.
    float getFinalLapseInSecsForEnergyRegeneration() const {
        return _lapseInSecsForEnergyRegeneration * _generationCycleInSecsMultiplier;
    }

protected:
    void applyStaffStatsBonusToCycle() override {}

private:
    /// Reads the room's numbers for a level; false when the table has no row for the room.
    bool readTable(int level);
    bool canRegenerate() const {
        return _energyRegeneratedPerCycle > 0 && getFinalLapseInSecsForEnergyRegeneration() > 0;
    }
    void regenerate(const RecordPtr<ProfileStaffData>& staff);
    void checkForNewBaseRoomLapseTime();
    /// Tells a player who is away when everybody is fresh.
    void announceEnd(float secondsLeft);
    /// The team, or what it needs, has changed.
    void onRestartWorkingState();

    float _energyRegeneratedPerCycle = -1;
    float _lapseInSecsForEnergyRegeneration = -1;
    RecordList<ProfileStaffData> _assignedStaff;
    /// For each of `_assignedStaff`, whether their energy was full at the last look.
    std::vector<bool> _staffWasFull;
    DateTime _cycleStartTimeForBestStaff;
    int _bestStaffSlotForCycle = -1;
};

}  // namespace game

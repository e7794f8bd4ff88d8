#pragma once

#include "game/data/types/department_type.h"
#include "game/data/types/mission_types.h"
#include "game/hospital/simulation/rooms/room_behaviour_base.h"

namespace game {

/// A room that calls for daily operations (`Grind`), such as the emergency room. While somebody with energy works in
/// it, a patient comes at a random moment, and the next one only when the player is done with that mission.
///
/// What it waits for stands in the profile, so a patient can also come while the game is closed.
class DailyGrindRoom : public RoomBehaviourBase {
public:
    void frameStep() override;

    void Init(Ref<DepartmentObjectLogic> roomLogic, const RowPtr<DepartmentDataEntriesData>& roomData, float efficiency,
              int currentLevel, Ref<DepartmentUiConfig> uiConfig) override;
    void UpdateEfficiency(float e, int currentLevel) override;
    void OnWorkingState() override;
    /// Whether the room's mission is won or missed, and waits for the player.
    bool OnCheckBlockCondition() override;
    void OnBlockedState(RoomDiagnosticWarning warningType) override;
    void updateEnergyNotificationState(const RecordPtr<ProfileStaffData>& profileStaffData, int slotInRoom) override;
    void onStaffAdded(const RecordPtr<ProfileStaffData>& staffAdded, int slotInRoom) override;
    void onStaffRemoved(const RecordPtr<ProfileStaffData>& staffRemoved) override;
    /// The cycle runs up to the latest moment at which the patient can come: the real one stays a surprise.
    std::optional<Cycle> runningCycle() const override;

    GrindRoomState State() const { return _state; }
    void ChangeRoomStatus(GrindRoomState newState);
    /// Waits for the next patient, if the room has staff with enough energy.
    void StartNewCycle();

    /// In seconds: the longest wait for a patient, and how long the patient then waits for the operation.
    int CycleTime() const { return _cycleTime; }
    int MaxTimeWaitMissionStatus() const { return _maxTimeWaitMissionStatus; }
    int RoomNumber() const;
    game::DepartmentType DepartmentType() const;

private:
    void takeUp();
    bool isWaitingForMission() const;
    /// Tells at once when the patient is well, or gone, though the room waits until the player has seen the mission.
    void updateSign();
    /// Chooses the moment at which the patient comes.
    void beginCycle();
    void endCycle();
    DateTime alarmTime() const;
    void WaitMissionStart();

    GrindRoomState _state = GrindRoomState::NoStaffAssigned, _signState = _state;
    int _cycleTime = 0, _maxTimeWaitMissionStatus = 0;
};

}  // namespace game

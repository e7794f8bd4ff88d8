#pragma once

#include "engine/base/date_time.h"
#include "engine/scene/component.h"
#include "engine/scene/event.h"
#include "game/data/index.h"
#include "game/data/types/game_boost_type.h"
#include "game/hospital/simulation/department/department_state.h"
#include "game/profile/records/records.h"

#include <map>
#include <optional>
#include <string>

namespace game {

class DepartmentObjectLogic;
class DepartmentUiConfig;
class HospitalFlowManager;
struct DepartmentDataEntriesData;
struct GameBoostStatus;
struct ProfileActiveGrindMissionData;
struct ProfileDepartmentData;
struct ProfileProcessingPassiveMissionData;
struct ProfileStaffData;

/// What a department (a room) does for the hospital, in cycles that its staff make possible. Each kind derives its own.
///
/// The hospital's clock steps it. The cycle's start and what it has brought so far stand in the profile; all else is
/// worked out anew at each start. It runs without any sign on the screen.
class RoomBehaviourBase : public Component {
public:
    // The life of the department
    /// Derived classes read their table and then set the cycle.
    virtual void Init(Ref<DepartmentObjectLogic> roomLogic, const RowPtr<DepartmentDataEntriesData>& roomData,
                      float efficiency, int currentLevel, Ref<DepartmentUiConfig> uiConfig);
    /// Called after a running construction or upgrade has been taken up again.
    virtual void CheckRetuningCondition() {}
    virtual void OnStartUpgradeEvent();
    /// Called also when an upgrade is cancelled.
    virtual void OnFinishConstructionOrUpgradeEvent(int currentLevel);

    // Work
    /// `e` is the staff's efficiency in percent. Without any, the room stops.
    virtual void UpdateEfficiency(float e, int currentLevel);
    virtual void OnWorkingState();
    virtual void OnBlockedState(RoomDiagnosticWarning warningType);
    /// Starts, ends or stops the work as the patients and places allow. The answer means nothing to callers.
    virtual bool OnCheckBlockCondition() { return false; }
    /// The cycle is over, or the player paid for its end.
    virtual void OnFinishedState(bool /*rushed*/) {}
    /// Patients or beds of the hospital have changed.
    virtual void OnChangedWardVars() {}
    virtual void simulationUpdate(DateTime currentTime, bool isFastSimulation);
    virtual void onFastSimulationEnd();

    // Taps
    virtual bool canDoCollectClick() { return false; }
    /// Answers whether the next cycle begins.
    virtual bool OnCollectClick(int& cashCollected, bool useParticles);
    /// Explains why the hospital's flow of patients keeps the room from working.
    virtual void OnAttentionClick();
    virtual void OnStatusClick() {}

    // Staff
    virtual void checkForEnergyNotifications();
    virtual void checkForEnergyNotifications(const RecordPtr<ProfileStaffData>& profileStaffData, int slotInRoom);
    /// Shows or hides the mark of a member who can't go on.
    virtual void updateEnergyNotificationState(const RecordPtr<ProfileStaffData>& profileStaffData, int slotInRoom);
    virtual void onStaffAdded(const RecordPtr<ProfileStaffData>& staffAdded, int slotInRoom);
    virtual void onStaffRemoved(const RecordPtr<ProfileStaffData>& /*staffRemoved*/) {}
    virtual void onStaffTrain() {}

    // Boosts
    virtual void OnGameBoostStartHandler(const std::shared_ptr<GameBoostStatus>& /*gameBoostStatus*/) {}
    virtual void OnGameBoostEndHandler(const std::shared_ptr<GameBoostStatus>& /*gameBoostStatus*/) {}

    // The hospital's flow of patients
    /// Of several rooms that could help, the one with the lowest value does.
    virtual int valueForPriority() { return 0; }
    /// The `valueForPriority` of rooms without staff.
    static constexpr int lastPriority = 10'000'000;
    /// Patients who wait or lie here, and places for them. None while the room is closed for building.
    struct Places {
        int taken = 0, total = 0;
    };
    virtual Places places() const { return {}; }
    /// Lets a waiting patient go for treatment.
    virtual bool GetPatientForTreatment() { return false; }
    /// Takes a treated patient to bed.
    virtual bool tryAddPacient() { return false; }

    // Numbers for the screens
    struct Cycle {
        TimeSpan timeLeft;
        /// From 0 to 1.
        float progress = 0;
    };
    /// What the bar over the room shows; none while there is nothing to wait for.
    virtual std::optional<Cycle> runningCycle() const;
    virtual float GetWorkingCycleTime() { return _generationCycleInSecs; }
    virtual int GetTotalResourceCapacity() { return 0; }
    virtual int GetCurrentResourceGenerated() { return 0; }
    /// Shows as many patients as there are.
    virtual void PatientPopulationUpdate() {}
    virtual bool CanBeRushed() { return GetWorkingCycleTimeLeft() != TimeSpan(); }
    /// The cycle's length in seconds, with all that shortens it.
    virtual float getFinalGenerationCycleInSecs() const { return _generationCycleInSecs * CycleInSecsMultiplier(); }
    DateTime _cycleEndTime() const;
    float CycleLeftTimeSecs() const { return static_cast<float>(_cycleLeftTime.totalSeconds()); }
    float CycleInSecsMultiplier() const;
    float GetIdealWorkingCycleTime(int /*level*/) const { return BaseRoomLapseInSecs; }
    /// Zero while the room doesn't work.
    TimeSpan GetWorkingCycleTimeLeft() const { return _roomIsWorking ? _cycleLeftTime : TimeSpan(); }
    /// The share (1 is all, despite the name) by which staff and boosts shorten the cycle.
    float GetTotalBonusPercent() const;
    void recalculateCurrentCycle() { calculateCycle(_currentLevel); }
    bool OnFastSimulation() const { return _onFastSimulation; }
    bool isWorking() const { return _roomIsWorking; }

    // Missions that run in the room: care missions (`Passive`) and daily operations (`Grind`)
    void startPassiveMission(const std::shared_ptr<ProfileProcessingPassiveMissionData>& passiveMission);
    void endPassiveMission(const std::shared_ptr<ProfileProcessingPassiveMissionData>& passiveMission);
    const std::shared_ptr<ProfileProcessingPassiveMissionData>& PassiveMission() const { return _passiveMission; }
    /// Daily operations, by the id of their room.
    using GrindMissions = std::map<std::string, RecordPtr<ProfileActiveGrindMissionData>>;
    void startGrindMission(const std::string& roomId, const RecordPtr<ProfileActiveGrindMissionData>& grindMission);
    /// The daily operation of a room; none for a room that has had none.
    RecordPtr<ProfileActiveGrindMissionData> GetGrindMision(const std::string& roomID) const;
    const GrindMissions& GrindMission() const { return _grindMission; }

    /// What the room has made or holds is another amount now.
    Event<> OnResourceAmountUpdated;

protected:
    /// Books a cycle: staff tire, and may have to stop.
    virtual void onEndCycle();
    /// Shortens the cycle by the bonus of good staff.
    virtual void applyStaffStatsBonusToCycle();

    // The cycle
    void calculateCycle(int currentLevel);
    void InitializeGenerationCycle();
    void InitializeCycle(DateTime startTime);
    void UpdateLeftTime();
    void SetGenerationCycle(float newCycleInSecs) { _generationCycleInSecs = newCycleInSecs; }
    /// The time of the current step.
    DateTime currentTime() const;
    void saveCycleStart(DateTime time);
    void forgetCycleStart();
    void saveSpecialState(int value);
    void saveInternalNumber(int value);

    // Staff and boosts (room_staff_and_boosts.cpp)
    void UpdateStaffEnergyOnFinishedState();
    /// At least one of the staff can go on.
    bool HasEnoughStaffEnergyForWorkingState();
    /// Shows or hides the dot on a face over the room.
    void markStaff(int slotInRoom, bool isMarked) const;
    void HandleGameBoostsStart();
    /// Boosts of the room's type multiply. Answers whether `boost` is one of them.
    bool applyBoost(const GameBoostStatus& boost, GameBoostType type, bool starts);

    /// The department is being built or upgraded.
    bool isClosedForBuilding() const;

    /// The hospital's flow of patients; none for a room that stands alone.
    Ref<HospitalFlowManager> _flow;

    RowPtr<DepartmentDataEntriesData> _roomData;
    RecordPtr<ProfileDepartmentData> _roomProfileData;
    Ref<DepartmentObjectLogic> _roomLogic;
    Ref<DepartmentUiConfig> _uiConfig;
    bool _roomIsWorking = false;
    /// The staff's efficiency in percent; -1 for none.
    float _roomCurrentEfficiency = 0;
    DateTime _cycleStartTime;
    TimeSpan _cycleLeftTime;
    /// Seconds that the bar of the cycle stands for.
    float _cycleMaxTicks = 0;
    float _generationCycleInSecsMultiplier = 1;
    float _generationCycleInSecs = 0;
    /// The cycle's seconds with everybody at work, from the table; -1 for none.
    float BaseRoomLapseInSecs = -1;
    bool _upgrading = false;
    bool _onFastSimulation = false;
    int _currentLevel = 0;
    /// Staff only work when they have the energy for a whole cycle.
    bool _requireMinimumEnergy = false;

private:
    void showPassiveMission();

    std::shared_ptr<ProfileProcessingPassiveMissionData> _passiveMission;
    GrindMissions _grindMission;
    int _activeBoosts = 0;
    RoomDiagnosticWarning _lastReason = RoomDiagnosticWarning::Max;
};

}  // namespace game

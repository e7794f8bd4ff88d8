#pragma once

#include "engine/base/date_time.h"
#include "engine/scene/tweens.h"
#include "game/backend/bridge/game_bundle.h"
#include "game/data/index.h"
#include "game/data/types/department_type.h"
#include "game/data/types/staff_category.h"
#include "game/hospital/simulation/department/department_state.h"
#include "game/hospital/simulation/department/department_ui_config.h"
#include "game/profile/records/records.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Button;
}

namespace game {

class DepartmentConstructionSelection;
class DepartmentContainerLogic;
class DepartmentPopulationLogic;
class HospitalMainViewController;
class RoomBehaviourBase;
struct DepartmentDataEntriesData;
struct GameBoostStatus;
struct ProfileDepartmentData;
struct ProfileProcessingPassiveMissionData;
struct ProfileStaffData;

/// A department is what the player calls a room, from the building site on: its staff, its level, and what it is busy
/// with. What it does for the hospital is its `RoomBehaviour`'s part. Free places, where one can build, have one too.
///
/// All that lasts stands in its record of the profile. It needs no signs, figures or screen to work.
class DepartmentObjectLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;
    /// The signs over the department follow what has gone on in it during the frame; nobody has to tell them.
    void lateStep() override;

    /// The department has come into its place. The construction object is what is seen of it while it is being built.
    void Init(Ref<DepartmentContainerLogic> container, bool isNewRoom, bool isOnContruction,
              Ref<SceneObject> constructionObject);

    Ref<RoomBehaviourBase> RoomBehaviour() const { return _roomBehaviour; }
    game::DepartmentType DepartmentType() const { return _departmentType; }
    Ref<SceneObject> DepartmentRoomObj() const { return _departmentRoomObj; }
    /// Where the player taps, and where the camera looks.
    Ref<SceneObject> DepartmentImageButton() const;
    Ref<DepartmentContainerLogic> Container() const { return _container; }
    DepartmentState State() const { return _state; }
    const RowPtr<DepartmentDataEntriesData>& DepartmentData() const { return _departmentData; }
    Ref<DepartmentUiConfig> UiConfig() const { return _uiConfig; }
    /// Where collected cash flies off.
    Ref<SceneObject> UIParticlesSource() const;
    Ref<DepartmentPopulationLogic> PopulationLogicHandler() const { return _populationLogicHandler; }
    /// In percent, from 0 to 100.
    float CurrentStaffEfficiency() const { return _currentStaffEfficiency; }
    const RecordPtr<game::ProfileDepartmentData>& ProfileDepartmentData() const { return _profileDepartmentData; }
    int CurrentCharacterNumber() const { return _currentCharactersNumber; }
    int CurrentLevel() const { return _currentLevel; }
    int CurrentPerkLevel() const { return _currentPerkLevel; }
    float CurrentStaffSkillBonusFactor() const { return _currentStaffSkillBonusFactor; }
    float CurrentStaffEmpathyBonusFactor() const { return _currentStaffEmpathyBonusFactor; }
    /// The hospital's screen; none for a department that stands alone.
    Ref<HospitalMainViewController> getSceneController() const;

    // Work
    void SetEfficiencyIdleState();
    void StartWorkingCycle(bool onFastSimulation);

    // ---- Numbers from the tables (department_figures.cpp) ----
    static float getUpgradeDelay(const DepartmentDataEntriesData& data, int level);
    static float getPerkUpgradeDelay(const DepartmentDataEntriesData& data, int level);
    /// Seconds to build the department. Later ones of a type take longer.
    static float getConstructionDelay(const DepartmentDataEntriesData& data,
                                      const game::ProfileDepartmentData& department);
    static float getCycleTime(const DepartmentDataEntriesData& data, int level);
    static int getPoolCapacity(const DepartmentDataEntriesData& data, int level);
    static std::string getPoolCapacityName(const DepartmentDataEntriesData& data);
    static int getMaxLevel(const DepartmentDataEntriesData& data);
    static int getMaxPerkLevel(const DepartmentDataEntriesData& data);

    /// Seconds that the running construction or upgrade would take with the builders of now; 0 without one.
    float GetCurrentProcessTotalTime() const;
    /// The price of rushing the running construction or upgrade, for each hour that is left.
    GameBundle::Price GetCostsToRushCurrentProcess() const;
    /// The prices of the next level and of the perk's next level, both without discounts.
    GameBundle::Price GetCostToUpgrade() const;
    GameBundle::Price costToUpgradePerk() const;
    std::string GetDepartmentUpgradeBundleID() const;
    std::string GetDepartmentPerkUpgradeBundleID() const;
    float getEnergyConsumption() const;
    bool CanUpgrade() const;
    bool CanPerkUpgrade() const;
    /// True when nothing else goes on in the department, and there is a next level.
    bool isReadyForUpgrade(bool isPerkUpgrade) const;
    float GetIdealWorkingCycleTime(int levelToCalculate, bool useStaffBonus) const;
    float GetWorkingCycleTime() const;
    int GetCashGenerated() const;
    int GetCurrentResourceGenerated() const;
    int GetTotalResourceCapacity() const;
    DepartmentLogicType GetDepartmentLogicType() const;
    StaffCategory GetRequiredStaff() const;
    int getDepartmenInstanceNumer() const;
    std::string getDepartmentAnalyticEventName() const;

    // ---- Staff, and what a department lacks (department_staff.cpp) ----
    bool CanAddCharacterToRoom() const;
    bool AddCharacterToRoom(int staffId);
    void RemoveStaffToDepartment(int staffId);
    /// For changes from elsewhere, such as the training screen: the places for staff over the department follow.
    bool externalAddCharacterToRoom(int staffId);
    bool externalRemoveCharacterFromRoom(int staffId);
    void RemoveStaff();
    /// The room has chosen who works in it, as research does.
    void chooseTeam(const std::vector<int>& staffIds);
    bool IsStaffAssignedToDepartment(int staffId) const;
    /// The ids of the department's staff, by place.
    std::vector<int> GetStaffAssignedToSelectedRoom() const;
    /// Whoever works here has to go while the room is upgraded or learns a perk; research goes on meanwhile.
    bool doesTeamLeaveForBuilders() const {
        return GetDepartmentLogicType() != DepartmentLogicType::Research && !GetStaffAssignedToSelectedRoom().empty();
    }
    /// Whoever is exhausted does nothing here.
    bool canWork(const RecordPtr<ProfileStaffData>& staff) const;
    void onStaffTrain();

    void UpdateCurrentEfficiency();
    /// Counts anew who can work.
    void UpdateStaffEfficiency();
    void refreshCurrentStaffStatsBonusFactor();

    void SetBlockedState(RoomDiagnosticWarning warningType);
    bool CanShowIconForDiagnosticWarning(RoomDiagnosticWarning warningType) const;
    bool canDoAttentionOrStatusClickLogic() const;
    bool canShowAllAlerts() const;
    void SetIconForStatus(RoomDiagnosticWarning newStatus);
    bool CanShowIconForStatus(RoomDiagnosticWarning warningType) const;
    /// `Max` unless the department is blocked.
    RoomDiagnosticWarning GetLastDiagnosticWarning() const;
    RoomDiagnosticWarning GetLastDiagnosticStatus() const { return _lastStatusStateType; }
    /// The picture of the last warning.
    std::string GetLastDiagnosticWarningIcon() const { return pictureOf(GetLastDiagnosticWarning()); }

    void startPassiveMission(const std::shared_ptr<ProfileProcessingPassiveMissionData>& passiveMission);
    void endPassiveMission(const std::shared_ptr<ProfileProcessingPassiveMissionData>& passiveMission);
    std::shared_ptr<ProfileProcessingPassiveMissionData> getPassiveMission() const;

    // ---- Building and upgrading (department_processes.cpp) ----
    /// Begins to build the floor that the player was offered, once it is paid.
    void startConstruction();
    void SetOnConstructionState();
    void SetRoomConstructionAsFinished();
    /// Finishes the construction now.
    void StopRoomConstruction();
    /// Gives the places back; false when nothing is being built.
    bool CancelRoomConstruction();
    void Upgrade();
    void PerkUpgrade();
    void SetUpgradingState(bool roomSelected, bool isPerkUpgrade);
    void StopRoomUpgrading();
    bool CancelRoomUpgrading();
    /// When the running construction or upgrade is done.
    DateTime ProcessEnd() const { return _processEnd; }
    /// Finishes what is done by then. After an absence, a room opens at its hour, and the others have gone on since.
    void finishProcessBy(DateTime time);

    // ---- In the player's hands (department_interaction.cpp) ----
    void SetRoomAsSelected();
    void DeselectRoom();
    void OnSelectionClick();
    void SetRoomAsSelectedForConstruction();
    /// Offers the place for building, or no longer.
    void ToggleSelectionForConstructionLogic(bool activate);
    bool isOfferedForConstruction() const { return _selectionModeEnabled; }
    void pointToOffer() const;
    void ToggleConstructionSelectConfirmation(bool enable);
    void OnAttentionButtonClick();
    void OnStatusButtonClick();
    /// Shows the places for staff, and this room's from near.
    void assignStaff();
    void OnCollectCashButtonClick(bool displayParticles);
    Routine hideActiveCollectedGroup();
    void forceCashCollection() { OnCollectCashButtonClick(false); }
    void SetIconForCycle();
    void ToggleEditMode(bool enable);
    void EnableAllUI(bool shouldEnable);
    void OnPreviewMode(bool active) { EnableAllUI(!active); }
    void OnCancelDepartmentSkinChooseMechanic() { EnableAllUI(true); }
    /// The room has another look: everybody finds a place in it.
    void OnPostInstantiateDepartmentSkin();
    void InitializePopulation();
    bool IsGameBoostValidForDepartment(const std::shared_ptr<GameBoostStatus>& status) const;
    void ZoomOutToRoom(float yShift);

private:
    void initFreePlace();
    void initUi();
    void followSkins();
    /// Finishes what ended while the game was closed, and goes on with what runs.
    void takeUpProcesses();
    void showStaff();
    void showStaffIcons() const;
    /// Shows the department's staff in the room, each with their own figure.
    void showTeam() const;
    /// Furniture, walls and floor rise with the level. While that goes on, builders are in the room.
    void furnish() const;
    Routine celebrate();
    void pulseOffer();
    void showStaffIcon(int slot) const;
    /// The places for staff: as many as the level has, or as the team that the room has chosen has members.
    int staffPlaces() const;
    void playWarningSound();
    void InitializeGameBoostUIForDepartment();
    void HandleGameBoostStart(const std::shared_ptr<GameBoostStatus>& status);
    void HandleGameBoostEnd(const std::shared_ptr<GameBoostStatus>& status);

    int wing() const;
    int roomNumber() const;
    int gridIndex() const;
    bool isSelected() const;
    bool isHospitalInEditMode() const;
    void showDepartmentMenu();
    void refreshSigns() const;
    void CheckUICycleGroupActivation() const;
    void showWhatIsMissing() const;
    void SetIconForWarning(RoomDiagnosticWarning warningType) const;
    void show(Ref<SceneObject> DepartmentUiConfig::* group, bool isShown) const;
    bool isBuilding() const {
        return _state == DepartmentState::OnConstruction || _state == DepartmentState::Upgrading;
    }
    bool isWarningShown() const;

    void GetCurrentLevelAndStaffFromProfile();
    void dropUnknownStaff();
    void CalculateCurrentEfficiency();
    void saveEfficiency() const;
    void updateCurrentStaffStatsBonusFactor(const RecordPtr<ProfileStaffData>& staff, bool isStaffAssigned);

    /// Runs `finish` once the time has come, at the earliest in the next frame.
    void startProcess(std::int64_t startTime, std::function<void()> finish);
    void showProcess() const;
    /// Ends the running construction or upgrade sooner when there are more builders than at its start.
    void shortenProcess();
    /// Schedules a notification of the end of the construction or upgrade, for a player who is away then.
    void announceProcessEnd() const;
    void finishProcessNow();
    void startUpgrade(bool isPerkUpgrade);
    void finishUpgrade(bool wasPerkUpgrade);
    /// Goes back to work after an upgrade, whether that was finished or cancelled.
    void endUpgrade();
    std::string pictureOf(RoomDiagnosticWarning warning) const;

    // From the scene
    Ref<RoomBehaviourBase> _roomBehaviour;
    game::DepartmentType _departmentType{};
    Ref<SceneObject> _departmentRoomObj;
    Ref<Button> _departmentImageButton;
    Ref<SceneObject> _selectionBorder;
    std::vector<Ref<SceneObject>> _selectionObjectsToEnable;
    Ref<SceneObject> _roomUiCanvasGroup;
    /// The name of the template for the department's signs; empty when it has none.
    std::string _roomUiTemplate;
    std::string _warningStaffEfficiencyTexture;
    Ref<SceneObject> _constructionContainer;
    /// Plays when a construction or upgrade is finished.
    Ref<SceneObject> _finishEffect;
    Ref<DepartmentPopulationLogic> _populationLogicHandler;

    Ref<DepartmentContainerLogic> _container;
    DepartmentState _state = DepartmentState::OnConstruction;
    RoomDiagnosticWarning _lastBlockedStateType = RoomDiagnosticWarning::Max;
    RoomDiagnosticWarning _lastStatusStateType = RoomDiagnosticWarning::Max;
    RowPtr<DepartmentDataEntriesData> _departmentData;
    RecordPtr<game::ProfileDepartmentData> _profileDepartmentData;
    Ref<DepartmentUiConfig> _uiConfig;
    Ref<SceneObject> _constructionObject;
    Ref<DepartmentConstructionSelection> _deptConstructionConfirmSelection;

    float _currentStaffEfficiency = 0;
    /// 100 for each member who can work.
    float _charTotalEfficiency = 0;
    int _currentCharactersNumber = 0;
    int _currentLevel = 0, _currentPerkLevel = 0;
    float _currentStaffSkillBonusFactor = 0, _currentStaffEmpathyBonusFactor = 0;

    std::string _missionToEnableDeptDiagnosticButton, _missionToShowAllAlerts;
    bool _selectionModeEnabled = false;
    TweenHandle _selectionPulseTween;
    bool _playedWarningSFX = false;
    /// The first warning of a department that was just built is silent.
    bool _justBuiltDepartment = false;

    DateTime _processStart, _processEnd;
    std::function<void()> _finishProcess;
};

}  // namespace game

#pragma once

#include "engine/base/color.h"
#include "engine/base/date_time.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/index.h"
#include "game/data/types/department_type.h"
#include "game/data/types/mission_types.h"
#include "game/data/types/training_item_types.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

class DepartmentEditStaffLogic;
class DepartmentEfficiencyLogic;
class DepartmentObjectLogic;
class DepartmentPassiveMissionUiLogic;
class DepartmentPrerequisiteValidationLogic;
class StaffBoostHUDHandler;
class TimeLabelLogic;
struct DepartmentDataEntriesData;

/// The signs over a department (a room). Any of them may be missing, and so may all: departments work without.
class DepartmentUiConfig : public Component {
public:
    void describe(Fields& fields) override;

    // Groups that show together
    Ref<SceneObject> patientPathUIContainer;
    /// What the player can collect.
    Ref<SceneObject> roomUiActiveGroup;
    /// The room can't go on before the player has done so.
    Ref<SceneObject> roomUiFullMark;
    Ref<SceneObject> roomUiBuildingGroup;
    /// What only matters while nobody builds here.
    Ref<SceneObject> roomUiOpenGroup;
    Ref<SceneObject> roomUiWarningGroup, roomUiStatusGroup;
    /// What makes the warning urgent.
    Ref<SceneObject> roomUiWarningMark;
    Ref<SceneObject> roomUiCycleGroup;
    Ref<SceneObject> roomEditGroup;
    /// Dims the room behind its places for staff.
    Ref<SceneObject> roomEditShade;
    Ref<SceneObject> roomUiActiveCollectedGroup;

    Ref<Text> nameLabel;
    Ref<Image> nameIcon;
    Ref<TimeLabelLogic> buildingLabelTimeLogic;
    Ref<Slider> buildingSlider;
    Ref<Image> roomUiWarningIcon, roomUiStatusIcon;
    Ref<Text> cycleTimeText;
    Ref<Slider> cycleTimeSlider;
    Ref<Image> cycleIcon;
    Ref<DepartmentPassiveMissionUiLogic> roomPassiveMissionGroup;
    Ref<DepartmentEfficiencyLogic> efficiencyLogic;
    Ref<Text> roomUiActiveCollectedValue;
    Ref<DepartmentEditStaffLogic> editStaffLogic;

    // Pictures by name: what is missing, and what a cycle brings
    std::string warningCapacityTexture, warningFunctionTexture;
    std::string cyclePatientTexture, cycleMoneyTexture, cycleBedsTexture, cycleEnergyTexture,
        cycleContentUnlockerTexture, cycleResearch;
    std::string boostCyclePatientTexture, boostCycleBedsTexture, boostCycleEnergyTexture;

    // Buttons
    void OnCollectCashButtonClick();
    void OnAttentionButtonClick();
    void OnStatusButtonClick();
    void OnPassiveMissionButtonClick();
    void OnDailyGrindButtonClick();

    void showName(DepartmentType type);
    std::string cyclePicture(DepartmentType type, bool isBoosted) const;
    /// `progress` is from 0 to 1.
    void showCycle(TimeSpan timeLeft, float progress);
    void onToggleEditMode(bool editModeEnabled);
    void ToggleShowAllStaffStatsBoosts(bool show);
    void hideAllStaffStatsBoosts() { ToggleShowAllStaffStatsBoosts(false); }
    /// Shows or hides the bonus that the staff's training adds up to.
    void onToggleStaffStatsBoosts(TrainingItemTypes trainingStat, float totalStaffBoost, bool show);
    void HighlightActiveBoost(bool state, bool recentlyUnlocked);
    void onChangeRoomAlertState(GrindRoomState newState);

    // The player chooses which department gets a skin (department_skin_choice.cpp)
    void SubscribeToDepartmentSkinEvents();
    void SetRoomAsSelectedForDepartmentSkinApply();
    void OnConfirmApplySelectedDepartmentSkin();
    void OnCancelApplySelectedDepartmentSkin();

    Ref<DepartmentObjectLogic> department;

private:
    /// How the signs of a department with daily operations (`Grind`) look in one of its states.
    struct DepartmentAlertsConfig {
        GrindRoomState alertState{};
        std::vector<Ref<SceneObject>> objectsToEnableOnState, objectsToDisableOnState;
        Ref<Text> cycleTimeTextForAlert;
        std::string cycleTimeTextKey;

        void describe(Fields& fields);
    };

    void OnDepartmentSkinChooseMechanic(DepartmentType type, const std::string& departmentSkinId);
    void OnCancelDepartmentSkinChooseMechanic();
    /// The bar has a colour of its own while a boost from the vending machine runs.
    void colorCycleBar();
    Routine showBoostStart();

    Ref<SceneObject> _staffBoostContainer;
    Ref<StaffBoostHUDHandler> _staffBoostSkillHandler, _staffBoostEmpathyHandler;
    Ref<SceneObject> _onBoostActiveGo, _onBoostRecentlyStartedGo;
    /// Seconds until the mark of a boost that has just started appears.
    float _showBoostRecentlyStartedDelay = 2;
    RoutineHandle _boostStart;
    Ref<Image> _progressBarBG, _progressBarFill;
    Color _standardBarFill, _standardBarSliderBG, _videoBoostBarFill, _videoBoostBarSliderBG;
    /// What the countdown says, in whole seconds.
    int _shownSeconds = -1;
    std::vector<DepartmentAlertsConfig> _departmentAlertsConfig;
    /// The mark on a department that can get the skin, and the buttons that confirm it.
    Ref<SceneObject> _departmentSkinHUDContainer, _departmentSkinConfirmButtons;
    /// What else there is to tap here, which waits meanwhile.
    Ref<SceneObject> _bubbles;
    std::string _departmentSkinIdToApply;
};

/// The signs over a floor that can be built: its price, and a button to it.
class HospitalFloorUiConfig : public DepartmentUiConfig {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    void UpdateStaticValues();
    void OnBuildButtonClick();

private:
    Ref<Text> _buildFloorText, _floorPriceText;
    Ref<Image> _currencyIcon;
    std::string _softCurrencyIcon, _hardCurrencyIcon;
    Ref<DepartmentPrerequisiteValidationLogic> _prerequisitesValidator;
    Ref<Button> _buildButton;
    /// Once the floor is ordered, the button no longer tells its price.
    Ref<SceneObject> _priceGroup;
    /// These show while the player can have the floor.
    std::vector<Ref<SceneObject>> _internalBuildButtonObjects;
    RowPtr<DepartmentDataEntriesData> _roomData;
    Color _enoughColor, _notEnoughColor;
};

}  // namespace game

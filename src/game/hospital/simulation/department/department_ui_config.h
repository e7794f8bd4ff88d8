#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/missions/mission_types.h"
#include "game/staff/training_item_types.h"

#include <string>

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

class DepartmentEditStaffLogic;
class DepartmentEfficiencyLogic;
class DepartmentObjectLogic;
class DepartmentPassiveMissionUiLogic;
class TimeLabelLogic;

/// The signs over a department. Any of them may be missing, and so may all: departments work without.
class DepartmentUiConfig : public Component {
public:
    void describe(Fields& fields) override;

    // Groups that show together
    Ref<SceneObject> patientPathUIContainer;
    /// What the player can collect.
    Ref<SceneObject> roomUiActiveGroup;
    Ref<SceneObject> roomUiBuildingGroup;
    Ref<SceneObject> roomUiWarningGroup, roomUiStatusGroup;
    Ref<SceneObject> roomUiCycleGroup;
    Ref<SceneObject> roomEditGroup;
    Ref<SceneObject> roomUiActiveCollectedGroup;

    Ref<TimeLabelLogic> buildingLabelTimeLogic;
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

    // Buttons
    void OnCollectCashButtonClick();
    void OnAttentionButtonClick();
    void OnStatusButtonClick();
    void OnPassiveMissionButtonClick();
    void OnDailyGrindButtonClick();

    void onToggleEditMode(bool editModeEnabled);
    /// What the staff's training adds up to.
    void onToggleStaffStatsBoosts(TrainingItemTypes trainingStat, float totalStaffBoost, bool show);
    void HighlightActiveBoost(bool state, bool recentlyUnlocked);
    void onChangeRoomAlertState(GrindRoomState newState);
    void SubscribeToDepartmentSkinEvents();

    Ref<DepartmentObjectLogic> department;
};

/// The signs over a floor that can be built.
class HospitalFloorUiConfig : public DepartmentUiConfig {
public:
    void UpdateStaticValues();
};

}  // namespace game

#include "game/hospital/simulation/department/department_ui_config.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/hospital/simulation/department/department_efficiency_logic.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department/department_passive_mission_ui_logic.h"
#include "game/ui/time_label_logic.h"

namespace game {
namespace {

const Registered<DepartmentUiConfig> registered;
const Registered<HospitalFloorUiConfig> registeredFloor;

}  // namespace

void DepartmentUiConfig::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(patientPathUIContainer, roomUiActiveGroup, roomUiBuildingGroup, roomUiWarningGroup,
                        roomUiStatusGroup, roomUiCycleGroup, roomEditGroup, roomUiActiveCollectedGroup,
                        buildingLabelTimeLogic, roomUiWarningIcon, roomUiStatusIcon, cycleTimeText, cycleTimeSlider,
                        cycleIcon, roomPassiveMissionGroup, efficiencyLogic, roomUiActiveCollectedValue, editStaffLogic,
                        warningCapacityTexture, warningFunctionTexture, cyclePatientTexture, cycleMoneyTexture,
                        cycleBedsTexture, cycleEnergyTexture, cycleContentUnlockerTexture, cycleResearch));
    fields.method("OnCollectCashButtonClick", this, &DepartmentUiConfig::OnCollectCashButtonClick);
    fields.method("OnAttentionButtonClick", this, &DepartmentUiConfig::OnAttentionButtonClick);
    fields.method("OnStatusButtonClick", this, &DepartmentUiConfig::OnStatusButtonClick);
    fields.method("OnPassiveMissionButtonClick", this, &DepartmentUiConfig::OnPassiveMissionButtonClick);
    fields.method("OnDailyGrindButtonClick", this, &DepartmentUiConfig::OnDailyGrindButtonClick);
}

void DepartmentUiConfig::OnCollectCashButtonClick() { department->OnCollectCashButtonClick(true); }
void DepartmentUiConfig::OnAttentionButtonClick() {
    if (department->canDoAttentionOrStatusClickLogic()) department->OnAttentionButtonClick();
}
void DepartmentUiConfig::OnStatusButtonClick() {
    if (department->canDoAttentionOrStatusClickLogic()) department->OnStatusButtonClick();
}
void DepartmentUiConfig::OnPassiveMissionButtonClick() {}
void DepartmentUiConfig::OnDailyGrindButtonClick() {}
void DepartmentUiConfig::onToggleEditMode(bool) {}
void DepartmentUiConfig::onToggleStaffStatsBoosts(TrainingItemTypes, float, bool) {}
void DepartmentUiConfig::HighlightActiveBoost(bool, bool) {}
void DepartmentUiConfig::onChangeRoomAlertState(GrindRoomState) {}
void DepartmentUiConfig::SubscribeToDepartmentSkinEvents() {}
void HospitalFloorUiConfig::UpdateStaticValues() {}

}  // namespace game

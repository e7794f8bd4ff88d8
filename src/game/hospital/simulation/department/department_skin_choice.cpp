// The player has a skin in hand, and chooses the department that gets it.
#include "game/core/extensions.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/skins/skin_modes.h"
#include "game/hospital/screen/skins/skin_notifiers.h"
#include "game/hospital/screen/skins/skin_scene_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department/department_ui_config.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/profile_department_data.h"
#include "game/services/analytics_manager.h"

namespace game {

// Each department's UI listens for itself, so one choice of a skin reaches every subscribed
// department and each decides whether it can wear it.
void DepartmentUiConfig::SubscribeToDepartmentSkinEvents() {
    SkinDepartmentsNotifier::OnDepartmentSkinChooseMechanic.add(this,
                                                                &DepartmentUiConfig::OnDepartmentSkinChooseMechanic);
    SkinDepartmentsNotifier::OnCancelDepartmentSkinChooseMechanic.add(
        this, &DepartmentUiConfig::OnCancelDepartmentSkinChooseMechanic);
}

void DepartmentUiConfig::OnDepartmentSkinChooseMechanic(DepartmentType type, const std::string& departmentSkinId) {
    const auto& record = department->ProfileDepartmentData();
    // A department without a profile record can't take a skin.
    const bool canWearIt = record && record->canWear(type, departmentSkinId);
    GameLog::Log("Department Skin Choose: type selected: {}, type of this department: {}, department skin id {}",
                 enumName(type), enumName(department->DepartmentType()), departmentSkinId);
    // Hidden for every department, so that a selection made for an earlier skin doesn't carry over
    // to the new one.
    setShown(_departmentSkinConfirmButtons, false);
    setShown(_departmentSkinHUDContainer, canWearIt);
    setShown(_bubbles, false);
    department->EnableAllUI(canWearIt);
    // Only a department that can wear the skin remembers it. The others keep their former value,
    // but their skin controls are hidden.
    if (canWearIt) _departmentSkinIdToApply = departmentSkinId;
}

void DepartmentUiConfig::OnCancelDepartmentSkinChooseMechanic() {
    setShown(_departmentSkinConfirmButtons, false);
    setShown(_departmentSkinHUDContainer, false);
    setShown(_bubbles, true);
}

void DepartmentUiConfig::SetRoomAsSelectedForDepartmentSkinApply() { setShown(_departmentSkinConfirmButtons, true); }
void DepartmentUiConfig::OnCancelApplySelectedDepartmentSkin() { setShown(_departmentSkinConfirmButtons, false); }

void DepartmentUiConfig::OnConfirmApplySelectedDepartmentSkin() {
    const auto& record = department->ProfileDepartmentData();
    // Read before the record is overwritten, as the analytics event names both skins. It is empty
    // if the department wore none.
    const std::string former = record->CurrentDepartmentSkinId.value_or("");
    record->CurrentDepartmentSkinId = _departmentSkinIdToApply;
    ProfileManager::Instance()->SaveAfterFrame();
    // Listeners are handed the record itself, so it must already hold the new skin.
    SkinDepartmentsNotifier::TriggerSkinChanged(record);
    AnalyticsManager::EquipEvent({.equippedItem = std::string(enumName(record->Type)),
                                  .equippedTo = _departmentSkinIdToApply,
                                  .unequippedFrom = former});
    if (const auto store = SkinSceneController::onScreen()) store->close();
    // The choice ends with the first department that is confirmed.
    department->getSceneController()->Skins()->CloseDepartmentSkinChooseMechanic();
}

}  // namespace game

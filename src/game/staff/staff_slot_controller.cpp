#include "game/staff/staff_slot_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/profile/profile_manager.h"
#include "game/staff/staff_info_card.h"
#include "game/staff/staff_tray_manager.h"
#include "game/staff/used_staff_manager.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<StaffSlotController> registered;

void setShown(const Ref<SceneObject>& part, bool isShown) {
    if (part) part->setActive(isShown);
}

}  // namespace

void StaffSlotController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_slotButton, _occupiedGroup, _availableGroup, _lockedGroup, _busyGroup,
                                    _contextualMenuGroup, _selectionGroup, _staffCategoryLabel, _occupiedInfo));
    fields.method("onClickSlot", this, &StaffSlotController::onClickSlot);
    fields.method("removeStaffFromSlot", this, &StaffSlotController::removeStaffFromSlot);
    fields.method("hideContextualMenu", this, &StaffSlotController::hideContextualMenu);
}

void StaffSlotController::initForSelection(Selection selection) {
    _selection = std::move(selection);
    if (_slotButton) _slotButton->setInteractable(_selection.hasCollision);
    if (_staffCategoryLabel)
        _staffCategoryLabel->setText(
            localised(ProfileStaffData::GetLocalizationKeyForStaffCategory(_selection.staffCategory)));
    setShown(_selectionGroup, false);
    setState(_selection.currentStaffData ? SlotState::Occupied : SlotState::Available);
    showCard();
}

void StaffSlotController::setState(SlotState state) {
    _state = state;
    setShown(_occupiedGroup, state == SlotState::Occupied);
    setShown(_availableGroup, state == SlotState::Available);
    setShown(_lockedGroup, state == SlotState::Locked);
    setShown(_busyGroup, false);
    setShown(_contextualMenuGroup, false);
    if (state == SlotState::Locked && _slotButton) _slotButton->setInteractable(false);
}

void StaffSlotController::showCard() {
    const auto& staff = _selection.currentStaffData;
    if (!staff || !_occupiedInfo) return;
    if (const auto row = ProfileManager::Instance()->LocalProfileData->GetStaffDataById(staff->StaffID))
        _occupiedInfo->SetStaffInfo(staff->StaffID, row);
}

void StaffSlotController::updateSlot() {
    if (_state == SlotState::Occupied && _occupiedInfo) _occupiedInfo->SetEnergyInfo();
}

// Who has it

void StaffSlotController::selectStaffForSlot(const RecordPtr<ProfileStaffData>& staffData) {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    _selection.currentStaffData = staffData;
    setState(SlotState::Occupied);
    showCard();
    if (const auto tell = _selection.staffSelected) tell(_selection.slotNumber, staffData);
}

void StaffSlotController::removeStaffFromSlot() {
    _selection.currentStaffData = nullptr;
    setState(SlotState::Available);
    if (const auto tell = _selection.staffSelected) tell(_selection.slotNumber, nullptr);
}

bool StaffSlotController::IsStaffBusy() const {
    const auto& staff = _selection.currentStaffData;
    return staff && (UsedStaffManager::Instance().IsBusy(staff->StaffID) ||
                     ProfileManager::Instance()->IsStaffAssignedToAnyDepartment(staff->StaffID));
}

void StaffSlotController::showBusyStatus() {
    const bool isBusy = IsStaffBusy();
    setShown(_busyGroup, isBusy);
    if (_slotButton) _slotButton->setInteractable(!isBusy);
}

// Taps

void StaffSlotController::onClickSlot() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    if (_state == SlotState::Occupied) return onClickOccupiedSlot();
    if (_state == SlotState::Locked || !_selection.hospitalController) return;
    _selection.hospitalController->StaffTray()->showTray(this);
    setShown(_selectionGroup, true);
}

void StaffSlotController::onClickOccupiedSlot() {
    switch (_selection.clickType) {
        case OccupiedSlotClickType::ContextualMenu:
            return showContextualMenu(_contextualMenuGroup && !_contextualMenuGroup->isSelfActive());
        case OccupiedSlotClickType::SelectOnTray:
            if (_occupiedInfo->HasEnoughEnergyToBeAssigned())
                _selection.hospitalController->StaffTray()->onStaffSelected(_selection.currentStaffData);
            return;
        case OccupiedSlotClickType::ResearchDetail:
            if (_selection.hospitalController->IsInEditMode()) _selection.hospitalController->ToggleEditMode();
            return;
        default: return;
    }
}

void StaffSlotController::showContextualMenu(bool isShown) {
    setShown(_contextualMenuGroup, isShown);
    if (_editLogic) _editLogic->ExecuteLayoutAnimation(!isShown);
}

void StaffSlotController::removeSelection() {
    setShown(_selectionGroup, false);
    if (_editLogic) _editLogic->ExecuteLayoutAnimation(true);
}

}  // namespace game

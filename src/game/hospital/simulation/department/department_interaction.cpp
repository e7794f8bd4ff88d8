// What happens when the player touches a department.
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/input/input_manager.h"
#include "game/data/condition_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department/department_population_logic.h"
#include "game/hospital/simulation/grid/department_construction_selection.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/rooms/room_behaviour_base.h"
#include "game/profile/profile_manager.h"
#include "game/store/game_boosts_manager.h"

namespace game {
namespace {

/// False once a finger has begun to drag the view.
bool acceptsTouches() {
    const auto input = InputManager::Instance();
    return !input || input->NativeInputIsActive();
}

}  // namespace

void DepartmentObjectLogic::SetRoomAsSelected() {
    if (_selectionBorder) _selectionBorder->setActive(true);
    if (_departmentType != DepartmentType::COVERED) showDepartmentMenu();
}

void DepartmentObjectLogic::DeselectRoom() {
    if (_selectionBorder) _selectionBorder->setActive(false);
}

void DepartmentObjectLogic::showDepartmentMenu() {}

void DepartmentObjectLogic::OnSelectionClick() {
    if (!isHospitalInEditMode()) _container->GridLogic()->OnRoomSelection(gridIndex());
}

void DepartmentObjectLogic::SetRoomAsSelectedForConstruction() {
    if (_selectionModeEnabled && acceptsTouches()) _container->SetCurrentRoomAsSelected();
}

void DepartmentObjectLogic::ToggleSelectionForConstructionLogic(bool activate) {
    if (std::exchange(_selectionModeEnabled, activate) == activate) return;
    for (const auto& offer : _selectionObjectsToEnable) offer->setActive(activate);
}

void DepartmentObjectLogic::ToggleConstructionSelectConfirmation(bool enable) {
    if (_deptConstructionConfirmSelection) _deptConstructionConfirmSelection->ToggleConfirmationButtons(enable);
}

void DepartmentObjectLogic::OnAttentionButtonClick() {
    if (!isSelected()) OnSelectionClick();
    if (_roomBehaviour) _roomBehaviour->OnAttentionClick();
}

void DepartmentObjectLogic::OnStatusButtonClick() {
    if (!isSelected()) OnSelectionClick();
    if (_roomBehaviour) _roomBehaviour->OnStatusClick();
}

void DepartmentObjectLogic::OnCollectCashButtonClick(bool displayParticles) {
    if (!acceptsTouches() || !_roomBehaviour || !_roomBehaviour->canDoCollectClick()) return;
    int cash = 0;
    _roomBehaviour->OnCollectClick(cash, displayParticles);
    ProfileManager::Instance()->LocalProfileData->addCashFromDepartments(cash);
    refreshSigns();
}

void DepartmentObjectLogic::SetIconForCycle() {}
void DepartmentObjectLogic::ToggleEditMode(bool /*enable*/) {}
void DepartmentObjectLogic::EnableAllUI(bool /*shouldEnable*/) {}
void DepartmentObjectLogic::playWarningSound() {}

void DepartmentObjectLogic::InitializePopulation() {
    if (!_populationLogicHandler || !_departmentData) return;
    _populationLogicHandler->ShowAllCurrentStaff(_currentCharactersNumber, _departmentData);
    if (_roomBehaviour) _roomBehaviour->PatientPopulationUpdate();
}

bool DepartmentObjectLogic::IsGameBoostValidForDepartment(const std::shared_ptr<GameBoostStatus>& /*status*/) const {
    return false;
}
void DepartmentObjectLogic::InitializeGameBoostUIForDepartment() {}
void DepartmentObjectLogic::HandleGameBoostStart(const std::shared_ptr<GameBoostStatus>& /*status*/) {}
void DepartmentObjectLogic::HandleGameBoostEnd(const std::shared_ptr<GameBoostStatus>& /*status*/) {}

void DepartmentObjectLogic::ZoomOutToRoom(float /*yShift*/) {}

}  // namespace game

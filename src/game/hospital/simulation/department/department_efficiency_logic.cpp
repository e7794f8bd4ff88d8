#include "game/hospital/simulation/department/department_efficiency_logic.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<DepartmentEfficiencyLogic> registered;

}  // namespace

void DepartmentEfficiencyLogic::Init(DepartmentLogicType) {}
void DepartmentEfficiencyLogic::ShowStaffIcon(int, const std::string&, StaffRank) {}
void DepartmentEfficiencyLogic::ToggleStaffSlots(bool, int) {}
void DepartmentEfficiencyLogic::ToggleAllSlotIcons(bool) {}
void DepartmentEfficiencyLogic::HideStaffIcons(int, int, int) {}
void DepartmentEfficiencyLogic::ToggleStaffEnergyNofication(bool, int) {}

}  // namespace game

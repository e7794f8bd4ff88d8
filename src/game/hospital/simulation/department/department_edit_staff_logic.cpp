#include "game/hospital/simulation/department/department_edit_staff_logic.h"

#include "engine/scene/component_types.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/profile/profile_staff_data.h"

namespace game {
namespace {

const Registered<DepartmentEditStaffLogic> registered;

}  // namespace

void DepartmentEditStaffLogic::init(StaffCategory /*staffCategoryToUse*/,
                                    Ref<DepartmentObjectLogic> departmentObjectLogic,
                                    const RecordPtr<ProfileDepartmentData>& /*departmentData*/,
                                    Ref<HospitalMainViewController> /*hospitalController*/) {
    _departmentObjectLogic = departmentObjectLogic;
}
void DepartmentEditStaffLogic::initForEditMode(int /*maxStaffAvailable*/) {}
void DepartmentEditStaffLogic::onDisableEditMode() {}
void DepartmentEditStaffLogic::onStaffSelected(int slot, const RecordPtr<ProfileStaffData>& staffData) {
    if (staffData)
        _departmentObjectLogic->AddCharacterToRoom(staffData->StaffID);
    else
        _departmentObjectLogic->RemoveStaffToDepartment(
            _departmentObjectLogic->GetStaffAssignedToSelectedRoom().at(static_cast<std::size_t>(slot)));
}

}  // namespace game

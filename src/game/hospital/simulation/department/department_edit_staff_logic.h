#pragma once

#include "engine/scene/component.h"
#include "game/profile/records.h"
#include "game/staff/staff_category.h"

namespace game {

class DepartmentObjectLogic;
class HospitalMainViewController;
struct ProfileDepartmentData;
struct ProfileStaffData;

/// The places for staff over a department, in which the player puts people to work. Seen in edit mode only.
class DepartmentEditStaffLogic : public Component {
public:
    void init(StaffCategory staffCategoryToUse, Ref<DepartmentObjectLogic> departmentObjectLogic,
              const RecordPtr<ProfileDepartmentData>& departmentData,
              Ref<HospitalMainViewController> hospitalController);
    void initForEditMode(int maxStaffAvailable);
    void onDisableEditMode();
    /// Without a member, the place is emptied.
    void onStaffSelected(int slot, const RecordPtr<ProfileStaffData>& staffData);

    Ref<DepartmentObjectLogic> DepartmentObject() const { return _departmentObjectLogic; }

private:
    Ref<DepartmentObjectLogic> _departmentObjectLogic;
};

}  // namespace game

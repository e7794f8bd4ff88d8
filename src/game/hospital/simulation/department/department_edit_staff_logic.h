#pragma once

#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/data/types/staff_category.h"
#include "game/profile/records/records.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
}

namespace game {

class DepartmentObjectLogic;
class HospitalMainViewController;
class StaffSlotController;
struct ProfileDepartmentData;
struct ProfileStaffData;

/// The places for staff over a department, in which the player puts people to work. Seen in edit mode only.
class DepartmentEditStaffLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    void init(StaffCategory staffCategoryToUse, Ref<DepartmentObjectLogic> departmentObjectLogic,
              const RecordPtr<ProfileDepartmentData>& departmentData,
              Ref<HospitalMainViewController> hospitalController);
    void initForEditMode(int maxStaffAvailable);
    void onDisableEditMode();
    /// Whoever could come now is free for a mission, or its reward waits: both come before their work here.
    bool isTeamCalledAway() const;
    /// Shows new players the place that they have come for, if one is free.
    void pointToFreePlace() const;
    /// Brings the view here, and opens the menu of somebody who works here.
    void leadToCardOf(int staffId) { start(comeToCardOf(staffId)); }
    /// Without a member, the place is emptied.
    void onStaffSelected(int slot, const RecordPtr<ProfileStaffData>& staffData);
    /// The places make room for what opens on one of them, or close up again.
    void ExecuteLayoutAnimation(bool contractAnimation);
    /// Whether the tray leaves somebody out: in the break room, whoever isn't tired.
    bool filterFullEnergyStaff(int staffId) const;

    const std::vector<Ref<StaffSlotController>>& StaffSlots() const { return _staffSlots; }
    Ref<DepartmentObjectLogic> DepartmentObject() const { return _departmentObjectLogic; }

private:
    void makeSlots();
    void fillSlots();
    Routine comeToCardOf(int staffId);

    /// The name of the template for a place; each of `_slotContainer` gets one.
    std::string _staffSlotTemplate;
    std::vector<Ref<SceneObject>> _slotContainer;
    Ref<Animator> _layoutGroupAnimator;

    std::vector<Ref<StaffSlotController>> _staffSlots;
    StaffCategory _staffCategoryNeeded = StaffCategory::NONE;
    Ref<DepartmentObjectLogic> _departmentObjectLogic;
    RecordPtr<ProfileDepartmentData> _departmentData;
    Ref<HospitalMainViewController> _hospitalController;
    int _maxStaffAvailable = 0;
    std::string _missionToIgnoreBreakRoomFilter;
    Interval _nextUpdate{1};
    bool _isInitialized = false;
};

}  // namespace game

/*
 * Shows the staff places of one department while the hospital is in edit mode, and passes the
 * player's choices on to the department. After init, initForEditMode makes the slots once and
 * fills them from the department's record; a choice changes the team and fills them again. Each
 * slot is given callbacks that lead back here for filtering and selecting. _isInitialized marks
 * the time between filling and onDisableEditMode, and outside it the slots aren't updated.
 */
#include "game/hospital/simulation/department/department_edit_staff_logic.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "game/core/input/input_camera.h"
#include "game/data/data_manager.h"
#include "game/data/rows/logic_rows.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/guidance/missions_button_guide.h"
#include "game/missions/mission_staff.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/used_staff_manager.h"
#include "game/staff/staff_slot_controller.h"

#include <algorithm>

namespace game {
namespace {

const Registered<DepartmentEditStaffLogic> registered;

}  // namespace

void DepartmentEditStaffLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_staffSlotTemplate, _slotContainer, _layoutGroupAnimator));
}

void DepartmentEditStaffLogic::init(StaffCategory staffCategoryToUse, Ref<DepartmentObjectLogic> departmentObjectLogic,
                                    const RecordPtr<ProfileDepartmentData>& departmentData,
                                    Ref<HospitalMainViewController> hospitalController) {
    _staffCategoryNeeded = staffCategoryToUse;
    _departmentObjectLogic = departmentObjectLogic;
    _departmentData = departmentData;
    _hospitalController = hospitalController;
    // Only a break room reads the mission's id. Elsewhere it stays empty, and
    // filterFullEnergyStaff then skips the question about the mission.
    if (departmentObjectLogic->DepartmentType() == DepartmentType::BREAK_ROOM)
        _missionToIgnoreBreakRoomFilter =
            DataManager::Instance()->generalValue(GeneralDataEntriesId::MissionToDisableStaffTrayFilter).Stringvalue;
}

// Edit mode

void DepartmentEditStaffLogic::initForEditMode(int maxStaffAvailable) {
    _maxStaffAvailable = maxStaffAvailable;
    object().setActive(true);
    // Making comes before filling, which runs over the slots that exist and would otherwise find
    // none.
    makeSlots();
    fillSlots();
    ExecuteLayoutAnimation(true);
}

void DepartmentEditStaffLogic::makeSlots() {
    // Leaving edit mode only hides the slots, so they are used again the next time.
    if (!_staffSlots.empty()) return;
    for (const auto& container : _slotContainer) {
        SceneObject& slot = World::get().instantiate(_staffSlotTemplate, container.get());
        slot.setLayerOfAll(object().layer);
        _staffSlots.push_back(&slot.require<StaffSlotController>());
    }
}

void DepartmentEditStaffLogic::fillSlots() {
    // Returns before the tab counts as initialised, since without a record there is no team to
    // show.
    if (!_departmentData) return;
    const DepartmentType type = _departmentObjectLogic->DepartmentType();
    const bool isBreakRoom = type == DepartmentType::BREAK_ROOM, isResearch = type == DepartmentType::RESEARCH_DEPT;
    const auto& room = *_departmentObjectLogic->DepartmentData();
    const auto& team = _departmentData->StaffData;
    for (std::size_t i = 0; i < _staffSlots.size(); ++i) {
        const auto& slot = _staffSlots[i];
        const int number = static_cast<int>(i);
        slot->object().setActive(true);
        // With three containers and two places available, numbers 0 and 1 are open and number 2 is
        // locked. A research department hides the container of number 2; other departments show it
        // with the level that brings more places.
        slot->object().parent()->setActive(!isResearch || number < _maxStaffAvailable);
        slot->initForDepartmentLayout(this);
        if (number >= _maxStaffAvailable) {
            slot->initLocked(levelWithMoreStaffSlotsThan(room, number));
            continue;
        }
        StaffSlotController::Selection selection;
        selection.slotNumber = number;
        selection.staffCategory = _staffCategoryNeeded;
        // The team's ids fill the slots in order. With a team of one, slot 0 gets that person and
        // slot 1 is offered without staff.
        if (i < team.size())
            selection.currentStaffData = ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByID(team[i]);
        selection.hospitalController = _hospitalController;
        if (isBreakRoom)
            selection.filterSpecificStaff = [self = Ref(this)](int id) {
                return self && self->filterFullEnergyStaff(id);
            };
        selection.filterStaffOnTask = isBreakRoom;
        selection.staffSelected = [self = Ref(this)](int place, const RecordPtr<ProfileStaffData>& staff) {
            if (self) self->onStaffSelected(place, staff);
        };
        selection.clickType =
            isResearch ? OccupiedSlotClickType::ResearchDetail : OccupiedSlotClickType::ContextualMenu;
        selection.descendingStaffSortOnTray = !isBreakRoom;
        slot->initForSelection(std::move(selection));
    }
    _isInitialized = true;
}

void DepartmentEditStaffLogic::onDisableEditMode() {
    for (const auto& slot : _staffSlots) slot->object().setActive(false);
    object().setActive(false);
    _isInitialized = false;
}

// True if no suitable person is at hand and at least one is held by a mission. One person who is
// free and not called away settles it as false.
bool DepartmentEditStaffLogic::isTeamCalledAway() const {
    bool isAnybodyCalled = false;
    for (const auto& staff : profile().StaffOwned) {
        const auto row = DataManager::Instance()->StaffConfigurationDataMap.get(staff->StaffTypeID);
        if (!row || !canWorkAs(row->STAFFCATEGORY, _staffCategoryNeeded)) continue;
        const bool isFree = UsedStaffManager::Instance().isFree(staff->StaffID);
        if (isFree && !MissionsButtonGuide::isCalledAway(*staff)) return false;
        // Whoever is free here has been called away, as the line before has returned for the
        // others. Someone busy counts only if waiting for a reward: with one person busy elsewhere
        // and one called away the answer is true, with both busy elsewhere it is false. With
        // nobody suitable it is false as well.
        isAnybodyCalled = isAnybodyCalled || isFree || MissionStaff::waitsForReward(staff->StaffID);
    }
    return isAnybodyCalled;
}

void DepartmentEditStaffLogic::pointToFreePlace() const {
    // When missions hold the team, there is nobody to put into the place, so none is pointed out.
    if (isTeamCalledAway()) return;
    const auto free =
        std::ranges::find(_staffSlots, SlotState::Available, [](const auto& slot) { return slot->State(); });
    if (free != _staffSlots.end()) (*free)->pointOut();
}

// Brings the room into view and then acts as if the player had clicked the person's slot. If no
// slot holds that id, only the camera moves.
Routine DepartmentEditStaffLogic::comeToCardOf(int staffId) {
    const auto rooms = _hospitalController->GridLogic();
    rooms->ZoomToTargetRoom(_departmentObjectLogic->object().position());
    // The click waits for the camera to come to rest.
    co_await until([rooms] { return !rooms->InputCamera()->isMoving(); });
    for (const auto& slot : _staffSlots)
        if (const auto& staff = slot->selection().currentStaffData; staff && staff->StaffID == staffId)
            co_return slot->onClickSlot();
}

void DepartmentEditStaffLogic::frameStep() {
    // The timer is asked only while the slots are filled, and then limits how often they are
    // updated.
    if (!_isInitialized || !_nextUpdate.isDue()) return;
    for (const auto& slot : _staffSlots) slot->updateSlot();
}

void DepartmentEditStaffLogic::ExecuteLayoutAnimation(bool contractAnimation) {
    if (_layoutGroupAnimator) _layoutGroupAnimator->setBool("Contract", contractAnimation);
    // What opens may reach over the room beside this one.
    if (const auto signs = object().componentAbove<Canvas>()) signs->setSortOrder(contractAnimation ? 0 : 1);
}

// Staff

bool DepartmentEditStaffLogic::filterFullEnergyStaff(int staffId) const {
    // True for a person at full energy, false for an unknown id. While the named mission is active
    // it is false for everybody, which switches the filter off.
    const auto missions = MissionManager::Instance();
    if (missions && !_missionToIgnoreBreakRoomFilter.empty() &&
        missions->isMissionActive(_missionToIgnoreBreakRoomFilter))
        return false;
    const auto staff = ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByID(staffId);
    return staff && staff->isAtFullEnergy();
}

void DepartmentEditStaffLogic::onStaffSelected(int slot, const RecordPtr<ProfileStaffData>& staffData) {
    // A copy, taken before the department changes its team, so the slot number still refers to the
    // team as it was.
    const std::vector<int> team = _departmentObjectLogic->GetStaffAssignedToSelectedRoom();
    if (staffData)
        _departmentObjectLogic->AddCharacterToRoom(staffData->StaffID);
    else if (slot >= 0 && static_cast<std::size_t>(slot) < team.size())
        _departmentObjectLogic->RemoveStaffToDepartment(team[static_cast<std::size_t>(slot)]);
    // The slots hold the selection they were given, so they are filled anew to show the changed
    // team, but only while edit mode is still on.
    if (_isInitialized && _hospitalController && _hospitalController->IsInEditMode()) fillSlots();
}

}  // namespace game

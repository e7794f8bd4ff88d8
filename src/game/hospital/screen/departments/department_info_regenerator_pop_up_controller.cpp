/*
 * Replaces the work cycle figures of the department pop-up with a row for each staff place,
 * showing who rests there, their energy and the time until it is full. The base class decides
 * between pending and working and calls the two overrides here. setWorkCycleDescription collects
 * the assigned staff into _staffAssignedToDept and lays out the rows; showEnergy then refreshes
 * the changing values from that list on each frame. List and rows share one index, so entry 0
 * belongs to row 0.
 */
#include "game/hospital/screen/departments/department_info_regenerator_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/durations.h"
#include "game/data/rows/logic_rows.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/simulation/rooms/energy_regenerator_room.h"
#include "game/profile/profile_manager.h"
#include "game/staff/staff_slot_controller.h"

#include <cmath>

namespace game {
namespace {

const Registered<DepartmentInfoRegeneratorPopUpController> registered;

}  // namespace

void DepartmentInfoRegeneratorPopUpController::StaffRow::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(slot, name, energy, timeRemaining));
}

void DepartmentInfoRegeneratorPopUpController::describe(Fields& fields) {
    DepartmentInfoPopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_energyTitle, _timeRemainingTitle, _staffRows));
}

void DepartmentInfoRegeneratorPopUpController::frameStep() {
    DepartmentInfoPopUpController::frameStep();
    if (_department) showEnergy();
}

void DepartmentInfoRegeneratorPopUpController::setPendingDescription() {
    _energyTitle->setActive(false);
    _timeRemainingTitle->setActive(false);
    // The work cycle view hides the status text, so it has to be shown again here.
    _departmentStatus->object().setActive(true);
    DepartmentInfoPopUpController::setPendingDescription();
}

void DepartmentInfoRegeneratorPopUpController::setWorkCycleDescription() {
    const auto& profile = ProfileManager::Instance()->LocalProfileData;
    _departmentStatus->object().setActive(false);
    _staffAssignedToDept.clear();
    // Ids without a profile are skipped and the later ones move up: if the second of three ids is
    // unknown, the third person takes row 1.
    for (const int id : _department->ProfileDepartmentData()->StaffData)
        if (const auto staff = profile->GetStaffProfileDataByID(id)) _staffAssignedToDept.push_back(staff);
    _timeRemainingTitle->setActive(true);
    _energyTitle->setActive(!_staffAssignedToDept.empty());
    const int places = getStaffSlots(*_department->DepartmentData(), _department->CurrentLevel());
    for (std::size_t i = 0; i < _staffRows.size(); ++i) {
        const StaffRow& row = _staffRows[i];
        const auto staff = i < _staffAssignedToDept.size() ? _staffAssignedToDept[i] : nullptr;
        // A row is locked only when it is empty and lies beyond the places of the current level.
        // With 2 places, 4 rows and 1 person, row 0 is taken, row 1 is free, and rows 2 and 3 are
        // locked.
        const bool isLocked = !staff && static_cast<int>(i) >= places;
        if (isLocked) {
            // Place i, counted from 0, exists once a level offers more than i slots, so row 2 asks
            // for the first level with at least 3.
            row.slot->initLocked(levelWithMoreStaffSlotsThan(*_department->DepartmentData(), static_cast<int>(i)));
            row.name->setKey("StaffInfo/PopUp_Staffing_UpgradeWarning");
        } else {
            // Only a picture here: staff come and go in the hospital's edit mode.
            StaffSlotController::Selection selection;
            selection.hasCollision = false;
            selection.currentStaffData = staff;
            row.slot->initForSelection(selection);
        }
        const auto who = staff ? profile->GetStaffDataById(staff->StaffID) : nullptr;
        if (staff) row.name->setText(who ? localised(who->Namelocalizedkey) : "");
        if (!staff && !isLocked) row.name->setKey("DepartmentInfo/Free_Place");
        row.energy->object().setActive(who != nullptr);
        row.timeRemaining->object().setActive(who != nullptr);
    }
    showEnergy();
    // False, so that any bonus that does not round to zero is highlighted.
    showCycleTimeBonus(false);
}

void DepartmentInfoRegeneratorPopUpController::showEnergy() const {
    // Stops at the shorter of the two lists, as there may be more staff than rows, or rows without
    // staff.
    for (std::size_t i = 0; i < std::min(_staffRows.size(), _staffAssignedToDept.size()); ++i) {
        const StaffRow& row = _staffRows[i];
        const auto& staff = *_staffAssignedToDept[i];
        row.slot->updateSlot();
        // Both figures are rounded up, so 0.3 energy left shows as 1 and not as 0.
        row.energy->setText(
            fmt::format("{}/{}", std::ceil(staff.EnergyCurrentFloat), std::ceil(staff.EnergyMaximumFloat)));
        if (staff.isAtFullEnergy())
            row.timeRemaining->setKey("DepartmentInfo/Info_Menu_Label_Restore_Ready");
        else
            Constants::formatTimeAndSetText(row.timeRemaining, timeUntilFresh(i), true);
    }
}

TimeSpan DepartmentInfoRegeneratorPopUpController::timeUntilFresh(std::size_t place) const {
    auto* room = dynamic_cast<EnergyRegeneratorRoom*>(_department->RoomBehaviour().get());
    // Also covers a department without a room, because the cast of a null pointer gives null. The
    // time left is then zero.
    if (!room) return {};
    TimeSpan left;
    // The person in the room's best slot is fresh when the cycle ends. For the others the time is
    // worked out from the energy they lack and the room's regeneration figures.
    if (static_cast<int>(place) == room->getBestStaffSlotForCycle())
        left = room->getCycleEndTime() - TimeManager::Instance()->CurrentTime();
    else
        left = TimeSpan::fromSeconds(_staffAssignedToDept[place]->getSecondsUntilFullEnergyRegeneration(
            room->getFinalLapseInSecsForEnergyRegeneration(), static_cast<float>(room->GetCurrentResourceGenerated())));
    // A cycle end that has already passed would give a negative time, so the result never drops
    // below zero.
    return std::max(left, TimeSpan());
}

}  // namespace game

/*
 * Keeps one map from staff id to the task that occupies the member, so nobody holds two tasks at
 * once. Add enters a task, and Remove takes it out only when the kind matches; both may report the
 * move to analytics. Room work isn't looked up in the map: isFree asks the profile for that as
 * well.
 */
#include "game/services/used_staff_manager.h"

#include "engine/base/numbers.h"
#include "game/core/game_log.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

void reportMoveOf(int staffId, StaffMovementReason reason, const std::string& location) {
    // A member missing from the profile is passed over without a report.
    if (const auto staff = ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByID(staffId))
        UsedStaffManager::reportMove(*staff, reason, location);
}

}  // namespace

UsedStaffManager& UsedStaffManager::Instance() {
    static UsedStaffManager usedStaff;
    return usedStaff;
}

bool UsedStaffManager::Add(int staffId, StaffAssignationType assignationType, const std::string& assignationId,
                           const std::string& location, bool reportToQORV) {
    // try_emplace leaves an existing entry untouched, so a second Add changes nothing, even for
    // the same task.
    const auto [entry, isNew] = _usedStaff.try_emplace(staffId, StaffAssignationData{assignationId, assignationType});
    if (!isNew) {
        GameLog::LogWarning("Unable to add Staff [{}] as assigned to [{}] because it´s already assigned to [{}].",
                            staffId, enumName(assignationType), enumName(entry->second.type));
        return false;
    }
    // The member is registered by now; what follows only reports, and location is used for event
    // missions and research alone.
    if (!reportToQORV) return true;
    if (assignationType == StaffAssignationType::EventMission)
        reportMoveOf(staffId, StaffMovementReason::AssignToEventMission, location);
    if (assignationType == StaffAssignationType::ResearchNode)
        reportMoveOf(staffId, StaffMovementReason::AssignedToResearch, location);
    return true;
}

bool UsedStaffManager::Remove(int staffId, StaffAssignationType assignationType) {
    if (!IsBusy(staffId, assignationType)) {
        GameLog::LogWarning("Unable to remove from busy state to [{}] because is not assigned to [{}]", staffId,
                            enumName(assignationType));
        return false;
    }
    // The report comes before the erase because it needs the stored id: "7" gives the location
    // "eventMission_7". It is sent whatever reportToQORV was in Add. The check above guarantees
    // the entry, so the [] inserts nothing.
    if (assignationType == StaffAssignationType::EventMission)
        reportMoveOf(staffId, StaffMovementReason::UnassignFromEventMission, "eventMission_" + _usedStaff[staffId].id);
    return _usedStaff.erase(staffId) > 0;
}

void UsedStaffManager::reportMove(const ProfileStaffData& staff, StaffMovementReason reason,
                                  const std::string& location) {
    // Without a configuration row nothing is reported. A plain cast of an energy too large for an
    // int would be undefined, hence saturated.
    if (const auto row = DataManager::Instance()->StaffConfigurationDataMap.get(staff.StaffTypeID))
        AnalyticsManager::StaffMoved(row->Stafftypeid, row->STAFFRANK, saturated<int>(staff.EnergyCurrentFloat), reason,
                                     location);
}

bool UsedStaffManager::isFree(int staffId) const {
    return !IsBusy(staffId) && !ProfileManager::Instance()->IsStaffAssignedToAnyDepartment(staffId);
}

bool UsedStaffManager::IsBusy(int staffId, StaffAssignationType assignationType) const {
    // The first test matters for None: a free member's data has that type too, yet the member
    // isn't busy.
    return IsBusy(staffId) && GetStaffAsignationData(staffId).type == assignationType;
}

StaffAssignationData UsedStaffManager::GetStaffAsignationData(int staffId) const {
    const auto entry = _usedStaff.find(staffId);
    // The caller gets a copy, which stays valid after Remove. A free member gives the type None.
    return entry == _usedStaff.end() ? StaffAssignationData{} : entry->second;
}

}  // namespace game

/*
 * Keeps the one assignment that each staff member may have, in a map by staff id that the whole
 * game shares through Instance(). Tasks claim people with Add() and must free them with Remove(),
 * naming the same type.
 */
#include "game/staff/used_staff_manager.h"

#include "game/core/game_log.h"

namespace game {

UsedStaffManager& UsedStaffManager::Instance() {
    static UsedStaffManager usedStaff;
    return usedStaff;
}

bool UsedStaffManager::Add(int staffId, StaffAssignationType assignationType, const std::string& assignationId) {
    // An existing entry stays untouched: the first claim wins, and a second one returns false even
    // for the same task.
    const auto [entry, isNew] = _usedStaff.try_emplace(staffId, StaffAssignationData{assignationId, assignationType});
    if (!isNew)
        GameLog::LogWarning("Unable to add Staff [{}] as assigned to [{}] because it´s already assigned to [{}].",
                            staffId, enumName(assignationType), enumName(entry->second.type));
    return isNew;
}

bool UsedStaffManager::Remove(int staffId, StaffAssignationType assignationType) {
    // Only the type is compared, not the assignation id.
    if (IsBusy(staffId, assignationType)) return _usedStaff.erase(staffId) > 0;
    GameLog::LogWarning("Unable to remove from busy state to [{}] because is not assigned to [{}]", staffId,
                        enumName(assignationType));
    return false;
}

bool UsedStaffManager::IsBusy(int staffId, StaffAssignationType assignationType) const {
    return GetStaffAsignationData(staffId).type == assignationType;
}

StaffAssignationData UsedStaffManager::GetStaffAsignationData(int staffId) const {
    const auto entry = _usedStaff.find(staffId);
    // Someone without an entry gets default data, so callers need no null check.
    return entry == _usedStaff.end() ? StaffAssignationData{} : entry->second;
}

}  // namespace game

/*
 * Checks the prerequisites of one department and keeps the result in flags.
 * `InitPrerequisitesData` clears them, finds the row by type and instance, compares the player's
 * level, then goes through staff and departments. Each kind of need has one flag for being asked
 * for and one for being met, so `AreAllPrerequisitesDone` can pass over kinds that nobody asks
 * for. The flags don't follow the profile; call it again after a change.
 */
#include "game/hospital/simulation/department_prerequisite_validation_logic.h"

#include "engine/scene/component_types.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/hospital/simulation/department_needs.h"
#include "game/profile/profile_manager.h"

#include <fmt/format.h>

namespace game {
namespace {

const Registered<DepartmentPrerequisiteValidationLogic> registered;

/// Takes one rule into account; false when it isn't met, so that the rest needn't be looked at.
bool check(bool& isRequired, bool& isDone, int has, int needs) {
    isRequired = true;
    // Each rule overwrites the result of the one before, so callers must stop at the first unmet
    // one.
    isDone = DepartmentPrerequisiteValidationLogic::IsPrerequisiteDone(has, needs);
    return isDone;
}

}  // namespace

void DepartmentPrerequisiteValidationLogic::InitPrerequisitesData(const DepartmentDataEntriesData& deptData,
                                                                  int instanceToCheck) {
    // Cleared before the row is looked for: without a row nothing is required, yet the reputation
    // stays unmet and the whole answer is false.
    _isReputationPrerequisiteDone = false;
    _isStaffRequired = _isStaffPrerequisiteDone = false;
    _isDeptLevelRequired = _isDeptLevelPrerequisiteDone = false;
    _isDeptAmountRequired = _isDeptAmountPrerequisiteDone = false;
    _prerequisiteID = fmt::format("{}_INSTANCE_{:02}", enumName(deptData.DEPARTMENTTYPE), instanceToCheck);
    const auto row = DataManager::Instance()->DepartmentPrerequisitesDataMap.get(_prerequisiteID);
    if (!row) return;

    const auto& levels = deptData.Reputationlimits;
    // Instance 0 wraps round to the largest index and, like one beyond the list, leaves the
    // reputation unmet.
    const auto instance = static_cast<std::size_t>(instanceToCheck) - 1;
    _isReputationPrerequisiteDone =
        instance < levels.size() &&
        ProfileManager::Instance()->LocalProfileData->PlayerRankAndLevel->Level >= levels[instance];
    FetchStaffRequirements(*row);
    FetchDepartmentsRequirements(*row);
}

void DepartmentPrerequisiteValidationLogic::FetchStaffRequirements(const DepartmentPrerequisitesEntriesData& row) {
    for (const auto& need : staffNeeds(row))
        if (!check(_isStaffRequired, _isStaffPrerequisiteDone, need.has, need.needs)) return;
}

void DepartmentPrerequisiteValidationLogic::FetchDepartmentsRequirements(
    const DepartmentPrerequisitesEntriesData& row) {
    for (const DepartmentTypeNeed& need : departmentNeeds(row)) {
        const bool isMet = need.isLevel
                               ? check(_isDeptLevelRequired, _isDeptLevelPrerequisiteDone, need.has, need.needs)
                               : check(_isDeptAmountRequired, _isDeptAmountPrerequisiteDone, need.has, need.needs);
        // An unmet level ends the search too, so an amount further down may stay marked as not
        // required. The whole answer is false all the same.
        if (!isMet) return;
    }
}

bool DepartmentPrerequisiteValidationLogic::AreAllPrerequisitesDone() const {
    return _isReputationPrerequisiteDone && (!_isStaffRequired || _isStaffPrerequisiteDone) &&
           (!_isDeptLevelRequired || _isDeptLevelPrerequisiteDone) &&
           (!_isDeptAmountRequired || _isDeptAmountPrerequisiteDone);
}

}  // namespace game

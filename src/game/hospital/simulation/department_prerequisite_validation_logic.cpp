#include "game/hospital/simulation/department_prerequisite_validation_logic.h"

#include "engine/scene/component_types.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/profile/profile_manager.h"

#include <fmt/format.h>

namespace game {
namespace {

const Registered<DepartmentPrerequisiteValidationLogic> registered;

/// Takes one rule into account; false when it isn't met, so that the rest needn't be looked at.
bool check(bool& isRequired, bool& isDone, int has, int needs) {
    isRequired = true;
    isDone = DepartmentPrerequisiteValidationLogic::IsPrerequisiteDone(has, needs);
    return isDone;
}

}  // namespace

void DepartmentPrerequisiteValidationLogic::InitPrerequisitesData(const DepartmentDataEntriesData& deptData,
                                                                  int instanceToCheck) {
    _isReputationPrerequisiteDone = false;
    _isStaffRequired = _isStaffPrerequisiteDone = false;
    _isDeptLevelRequired = _isDeptLevelPrerequisiteDone = false;
    _isDeptAmountRequired = _isDeptAmountPrerequisiteDone = false;
    _prerequisiteID = fmt::format("{}_INSTANCE_{:02}", enumName(deptData.DEPARTMENTTYPE), instanceToCheck);
    const auto row = DataManager::Instance()->DepartmentPrerequisitesDataMap.get(_prerequisiteID);
    if (!row) return;

    const auto& levels = deptData.Reputationlimits;
    const auto instance = static_cast<std::size_t>(instanceToCheck) - 1;
    _isReputationPrerequisiteDone =
        instance < levels.size() &&
        ProfileManager::Instance()->LocalProfileData->PlayerRankAndLevel->Level >= levels[instance];
    FetchStaffRequirements(*row);
    FetchDepartmentsRequirements(*row);
}

void DepartmentPrerequisiteValidationLogic::FetchStaffRequirements(const DepartmentPrerequisitesEntriesData& row) {
    for (std::size_t i = 0; i < row.Staffrequired.size() && row.Staffrequired[i] != row.endOfList; ++i) {
        const auto category = enumValue<StaffCategory>(row.Staffrequired[i]);
        const int owned = category ? ProfileManager::Instance()->GetTotalStaffOfCategory(*category) : 0;
        if (!check(_isStaffRequired, _isStaffPrerequisiteDone, owned, row.beside(row.Staffamountrequired, i))) return;
    }
}

void DepartmentPrerequisiteValidationLogic::FetchDepartmentsRequirements(
    const DepartmentPrerequisitesEntriesData& row) {
    const auto profiles = ProfileManager::Instance();
    for (std::size_t i = 0; i < row.Departmentsrequired.size() && row.Departmentsrequired[i] != row.endOfList; ++i) {
        const auto type = enumValue<DepartmentType>(row.Departmentsrequired[i]);
        const int level = row.beside(row.Departmentslevelrequired, i);
        const bool isMet = level < 1 ? check(_isDeptAmountRequired, _isDeptAmountPrerequisiteDone,
                                             type ? profiles->GetTotalDepartmentsOfType(*type) : 0,
                                             row.beside(row.Departmentsamountrequired, i))
                                     : check(_isDeptLevelRequired, _isDeptLevelPrerequisiteDone,
                                             type ? profiles->GetHighestLevelForDepartmentsOfType(*type) : 0, level);
        if (!isMet) return;
    }
}

bool DepartmentPrerequisiteValidationLogic::AreAllPrerequisitesDone() const {
    return _isReputationPrerequisiteDone && (!_isStaffRequired || _isStaffPrerequisiteDone) &&
           (!_isDeptLevelRequired || _isDeptLevelPrerequisiteDone) &&
           (!_isDeptAmountRequired || _isDeptAmountPrerequisiteDone);
}

}  // namespace game

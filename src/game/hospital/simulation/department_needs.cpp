/*
 * Turns the parallel columns of a row of prerequisites into a list of needs, each with what the
 * player has beside what is asked. Both functions stop at the row's end mark. A name that no enum
 * value matches stays in the list without a kind and with 0 owned, so it isn't lost.
 */
#include "game/hospital/simulation/department_needs.h"

#include "game/data/rows/department_tables.h"
#include "game/profile/profile_manager.h"

namespace game {

std::vector<DepartmentNeed<StaffCategory>> staffNeeds(const DepartmentPrerequisitesEntriesData& row) {
    std::vector<DepartmentNeed<StaffCategory>> needs;
    for (std::size_t i = 0; i < row.Staffrequired.size() && row.Staffrequired[i] != row.endOfList; ++i) {
        const auto category = enumValue<StaffCategory>(row.Staffrequired[i]);
        const int owned = category ? ProfileManager::Instance()->GetTotalStaffOfCategory(*category) : 0;
        needs.push_back({category, owned, row.beside(row.Staffamountrequired, i)});
    }
    return needs;
}

std::vector<DepartmentTypeNeed> departmentNeeds(const DepartmentPrerequisitesEntriesData& row) {
    const auto profiles = ProfileManager::Instance();
    std::vector<DepartmentTypeNeed> needs;
    for (std::size_t i = 0; i < row.Departmentsrequired.size() && row.Departmentsrequired[i] != row.endOfList; ++i) {
        const auto type = enumValue<DepartmentType>(row.Departmentsrequired[i]);
        const int level = row.beside(row.Departmentslevelrequired, i);
        // The level decides what is counted. Level 3 asks for one such room at level 3, and the
        // amount isn't read; level 0 with an amount of 2 asks for two rooms.
        if (level >= 1)
            needs.push_back({{type, type ? profiles->GetHighestLevelForDepartmentsOfType(*type) : 0, level}, true});
        else
            needs.push_back({{type, type ? profiles->GetTotalDepartmentsOfType(*type) : 0,
                              row.beside(row.Departmentsamountrequired, i)}});
    }
    return needs;
}

}  // namespace game

#pragma once

#include "game/data/types/department_type.h"
#include "game/data/types/staff_category.h"

#include <optional>
#include <vector>

namespace game {

struct DepartmentPrerequisitesEntriesData;

/// One thing that a new room needs, and how much of it the player has. `Kind` is none for a name that nobody knows, and
/// of that the player has nothing.
template <class Kind>
struct DepartmentNeed {
    std::optional<Kind> kind;
    int has = 0, needs = 0;
};

struct DepartmentTypeNeed : DepartmentNeed<DepartmentType> {
    /// Whether it counts the highest level of such rooms, and not the rooms.
    bool isLevel = false;
};

std::vector<DepartmentNeed<StaffCategory>> staffNeeds(const DepartmentPrerequisitesEntriesData& row);
std::vector<DepartmentTypeNeed> departmentNeeds(const DepartmentPrerequisitesEntriesData& row);

}  // namespace game

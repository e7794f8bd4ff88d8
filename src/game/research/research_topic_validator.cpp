/*
 * Compares the player's level and owned departments in the profile with what a topic's row asks
 * for, and reports the first department that falls short.
 */
#include "game/research/research_topic_validator.h"

#include "game/data/rows/research_tables.h"
#include "game/profile/local_profile_data.h"

#include <algorithm>
#include <charconv>

namespace game {
namespace {

/// Rows have the numbers of types; 0 asks for none.
DepartmentType departmentType(const std::string& number) {
    // Text without a number, such as an empty entry, leaves this at 0, so it asks for no
    // department.
    int type = 0;
    std::from_chars(number.data(), number.data() + number.size(), type);
    return static_cast<DepartmentType>(type);
}

}  // namespace

bool ResearchTopicValidator::IsLockedByLevel(const ResearchTopicDataEntriesData& row) const {
    return _profile.PlayerRankAndLevel->Level < row.Playerlevelunlock;
}

std::optional<ResearchTopicValidator::MissingDepartment> ResearchTopicValidator::missingDepartment(
    const ResearchTopicDataEntriesData& row, bool checkNextResearchDeptLevel) const {
    for (std::size_t i = 0; i < row.Departmenttypeunlock.size(); ++i) {
        const DepartmentType type = departmentType(row.Departmenttypeunlock[i]);
        if (type == DepartmentType{}) continue;
        const auto& owned = _profile.DepartmentsOwned;
        const auto department = std::ranges::find(owned, type, [](const auto& each) { return each->Type; });
        const int needed = i < row.Departmentlevelunlock.size() ? row.Departmentlevelunlock[i] : 0;
        // Counts as 1 in the sum below: at level 2 of the research department a need of 3 is met,
        // but a department that is not owned still fails.
        const bool isNextMeant = checkNextResearchDeptLevel && type == DepartmentType::RESEARCH_DEPT;
        if (department == owned.end() || (*department)->Level + isNextMeant < needed)
            return MissingDepartment{type, needed};
    }
    return {};
}

}  // namespace game

#pragma once

#include "game/data/types/department_type.h"

#include <optional>

namespace game {

class LocalProfileData;
struct ResearchTopicDataEntriesData;

/// Tells which topics of research the player can study.
class ResearchTopicValidator {
public:
    explicit ResearchTopicValidator(const LocalProfileData& profile) : _profile(profile) {}

    bool IsLockedByLevel(const ResearchTopicDataEntriesData& row) const;
    struct MissingDepartment {
        DepartmentType type;
        int level;
    };
    /// The first room that the player lacks, or needs at a higher level. `checkNextResearchDeptLevel` asks as if the
    /// research department were one level higher.
    std::optional<MissingDepartment> missingDepartment(const ResearchTopicDataEntriesData& row,
                                                       bool checkNextResearchDeptLevel) const;
    bool IsLockedByDepartment(const ResearchTopicDataEntriesData& row, bool checkNextResearchDeptLevel) const {
        return missingDepartment(row, checkNextResearchDeptLevel).has_value();
    }
    bool IsValid(const ResearchTopicDataEntriesData& row, bool checkNextResearchDeptLevel) const {
        return !IsLockedByLevel(row) && !IsLockedByDepartment(row, checkNextResearchDeptLevel);
    }

private:
    const LocalProfileData& _profile;
};

}  // namespace game

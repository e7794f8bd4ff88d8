#pragma once

namespace game {

class LocalProfileData;
struct ResearchTopicDataEntriesData;

/// Tells which topics of research the player can study.
class ResearchTopicValidator {
public:
    explicit ResearchTopicValidator(const LocalProfileData& profile) : _profile(profile) {}

    bool IsLockedByLevel(const ResearchTopicDataEntriesData& row) const;
    /// `checkNextResearchDeptLevel` asks as if the research department were one level higher.
    bool IsLockedByDepartment(const ResearchTopicDataEntriesData& row, bool checkNextResearchDeptLevel) const;
    bool IsValid(const ResearchTopicDataEntriesData& row, bool checkNextResearchDeptLevel) const {
        return !IsLockedByLevel(row) && !IsLockedByDepartment(row, checkNextResearchDeptLevel);
    }

private:
    const LocalProfileData& _profile;
};

}  // namespace game

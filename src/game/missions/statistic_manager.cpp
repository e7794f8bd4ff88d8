#include "game/missions/statistic_manager.h"

#include "game/profile/profile_manager.h"

#include <algorithm>
#include <numeric>

namespace game {
namespace {

const LocalProfileData& profile() { return *ProfileManager::Instance()->LocalProfileData; }

}  // namespace

int StatisticManager::calculateTotalStaff() { return static_cast<int>(profile().StaffOwned.size()); }

int StatisticManager::calculateTotalDepartments() {
    return static_cast<int>(std::ranges::count_if(
        profile().DepartmentsOwned, [](const auto& department) { return department->ConstructionStartTime < 0; }));
}

int StatisticManager::calculateFailedOperations() {
    const auto& surgeries = profile().SurgeriesStatistics;
    return std::accumulate(surgeries.begin(), surgeries.end(), 0,
                           [](int sum, const auto& entry) { return sum + entry.second->failed; });
}

int StatisticManager::calculateTotalPatientsDischarged() { return profile().PatientsDischarged; }

}  // namespace game

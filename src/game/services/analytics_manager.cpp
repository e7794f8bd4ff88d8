#include "game/services/analytics_manager.h"

#include "engine/scene/component_types.h"
#include "game/profile/profile_manager.h"

#include <cmath>

namespace game {
namespace {

const Registered<AnalyticsManager> registered;

/// Halves become the even number.
long wholeSeconds(TimeSpan elapsed) { return std::lrint(elapsed.totalSeconds()); }

}  // namespace

void AnalyticsManager::GeneralLoadMainMenu(TimeSpan elapsed) {
    GameTrace::LogAnalytics("LoadMainMenu", wholeSeconds(elapsed));
}

void AnalyticsManager::GeneralLoadDownloadSteps(std::string_view downloadStepName, TimeSpan elapsed) {
    GameTrace::LogAnalytics("TimeElapLoad", downloadStepName, wholeSeconds(elapsed));
}

void AnalyticsManager::PlayerLevelUp(int newLevel) { GameTrace::LogAnalytics("LevelUp", newLevel, "User"); }

void AnalyticsManager::UIElementClicked(std::string_view element) {
    GameTrace::LogAnalytics("uiElementClicked", element);
}

void AnalyticsManager::PlayerNewUserName(std::string_view name) { GameTrace::LogAnalytics("NewUserName", name); }

bool AnalyticsManager::canCheckForTutorialStepTarvo() {
    constexpr int stepAfterTutorial = 6;
    return ProfileManager::Instance()->LocalProfileData->MainNarrativeThread < stepAfterTutorial;
}

void AnalyticsManager::GeneralTutorialStepTarvo(std::string_view stepIdx, std::string_view stepName,
                                                std::string_view startStepIdx, std::string_view startStepName,
                                                TimeSpan elapsed) {
    GameTrace::LogAnalytics("TutorialStep", stepIdx, stepName, startStepIdx, startStepName, wholeSeconds(elapsed));
}

void AnalyticsManager::ManagementDepartmentBuilt(std::string_view id, std::string_view pos, int iter) {
    GameTrace::LogAnalytics("DepartmentBuilt", id, pos, iter);
}

void AnalyticsManager::ManagementDepartmentUpgrade(std::string_view id, int iter, int level, std::string_view pos) {
    GameTrace::LogAnalytics("DepartmentUpgrade", id, iter, level, pos);
}

void AnalyticsManager::ManagementAssignStaff(std::string_view staff_id, std::string_view dep_id, float effi,
                                             int total_staff) {
    GameTrace::LogAnalytics("AssignStaff", staff_id, dep_id, effi, total_staff);
}

void AnalyticsManager::StaffMoved(std::string_view staffName, StaffRank rarityName, int energy,
                                  StaffMovementReason reason, std::string_view location) {
    GameTrace::LogAnalytics("StaffMoved", staffName, enumName(rarityName), energy, enumName(reason), location);
}

}  // namespace game

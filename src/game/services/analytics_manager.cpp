#include "game/services/analytics_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<AnalyticsManager> registered;

}  // namespace

void AnalyticsManager::GeneralTutorialStepTarvo(std::string_view stepIdx, std::string_view stepName,
                                                std::string_view startStepIdx, std::string_view startStepName,
                                                TimeSpan elapsed) {
    GameTrace::LogAnalytics("TutorialStep", stepIdx, stepName, startStepIdx, startStepName,
                            std::lround(elapsed.totalSeconds()));
}

}  // namespace game

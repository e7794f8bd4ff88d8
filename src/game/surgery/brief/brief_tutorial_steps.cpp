#include "game/surgery/brief/brief_tutorial_steps.h"

#include "game/core/connection/time_manager.h"
#include "game/services/analytics_manager.h"

namespace game {
namespace {

/// The surgeries that teach stitches and polyps.
constexpr const char* stitchMission = "MI000";
constexpr const char* polypMission = "MI003";

}  // namespace

void BriefTutorialSteps::begin(const std::string& missionId, bool isCovered) {
    if (!AnalyticsManager::canCheckForTutorialStepTarvo()) return;
    if (missionId == polypMission || (missionId == stitchMission && !isCovered))
        _tutorialStepStartTime = TimeManager::Instance()->CurrentTime();
}

void BriefTutorialSteps::goOn(const std::string& missionId) {
    if (missionId == stitchMission && _tutorialStepStartTime == DateTime()) begin(missionId, false);
}

void BriefTutorialSteps::end(const std::string& missionId) const {
    if (!AnalyticsManager::canCheckForTutorialStepTarvo()) return;
    const TimeSpan elapsed = TimeManager::Instance()->CurrentTime() - _tutorialStepStartTime;
    if (missionId == stitchMission)
        AnalyticsManager::GeneralTutorialStepTarvo("005", "StitchSurgery", "004", "SurgeryTutorial", elapsed);
    if (missionId == polypMission)
        AnalyticsManager::GeneralTutorialStepTarvo("015", "PolypSurgery", "014", "PolypMission", elapsed);
}

}  // namespace game

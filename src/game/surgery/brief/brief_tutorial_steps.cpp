#include "game/surgery/brief/brief_tutorial_steps.h"

#include "game/core/connection/time_manager.h"
#include "game/services/analytics_manager.h"
#include "game/surgery/flow/first_surgeries.h"

namespace game {

void BriefTutorialSteps::begin(const std::string& missionId, bool isCovered) {
    if (!AnalyticsManager::canCheckForTutorialStepTarvo()) return;
    if (missionId == FirstSurgeries::polyps || (missionId == FirstSurgeries::stitches && !isCovered))
        _tutorialStepStartTime = TimeManager::Instance()->CurrentTime();
}

void BriefTutorialSteps::goOn(const std::string& missionId) {
    if (missionId == FirstSurgeries::stitches && _tutorialStepStartTime == DateTime()) begin(missionId, false);
}

void BriefTutorialSteps::end(const std::string& missionId) const {
    if (!AnalyticsManager::canCheckForTutorialStepTarvo()) return;
    const TimeSpan elapsed = TimeManager::Instance()->CurrentTime() - _tutorialStepStartTime;
    if (missionId == FirstSurgeries::stitches)
        AnalyticsManager::GeneralTutorialStepTarvo("005", "StitchSurgery", "004", "SurgeryTutorial", elapsed);
    if (missionId == FirstSurgeries::polyps)
        AnalyticsManager::GeneralTutorialStepTarvo("015", "PolypSurgery", "014", "PolypMission", elapsed);
}

}  // namespace game

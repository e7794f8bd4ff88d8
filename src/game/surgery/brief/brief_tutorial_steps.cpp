/*
 * Times how long the briefs of two story missions stay open and reports it as a tutorial step.
 * begin() or goOn() stores the start time, and end() subtracts it from the current time.
 */
#include "game/surgery/brief/brief_tutorial_steps.h"

#include "game/core/connection/time_manager.h"
#include "game/data/story_ids.h"
#include "game/services/analytics_manager.h"

namespace game {

void BriefTutorialSteps::begin(const std::string& missionId, bool isCovered) {
    if (!AnalyticsManager::canCheckForTutorialStepTarvo()) return;
    // A covered stitches brief starts no clock here, as goOn() does so later. The polyps brief
    // starts at once, covered or not.
    if (missionId == StoryIds::firstPolyps || (missionId == StoryIds::firstStitches && !isCovered))
        _tutorialStepStartTime = TimeManager::Instance()->CurrentTime();
}

void BriefTutorialSteps::goOn(const std::string& missionId) {
    // A default DateTime means that no clock runs yet, so a start time already taken is kept.
    if (missionId == StoryIds::firstStitches && _tutorialStepStartTime == DateTime()) begin(missionId, false);
}

void BriefTutorialSteps::end(const std::string& missionId) const {
    if (!AnalyticsManager::canCheckForTutorialStepTarvo()) return;
    const TimeSpan elapsed = TimeManager::Instance()->CurrentTime() - _tutorialStepStartTime;
    if (missionId == StoryIds::firstStitches)
        AnalyticsManager::GeneralTutorialStepTarvo("005", "StitchSurgery", "004", "SurgeryTutorial", elapsed);
    if (missionId == StoryIds::firstPolyps)
        AnalyticsManager::GeneralTutorialStepTarvo("015", "PolypSurgery", "014", "PolypMission", elapsed);
}

}  // namespace game

/*
 * Hides scene objects and disables buttons while a given mission is active or the story stands at
 * a given step. TryToDeactivate tests the rule against the managers and the profile, and it only
 * ever switches things off. A screen that outlives the step therefore calls showElements and
 * enableButtons(true) first and then tries the rule again.
 */
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"

#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "game/core/extensions.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"

namespace game {

void ElementsToDeactivateByMainThread::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(missionIDToDeactivatetOn, mainThreadToDeactivateOn, elementsToDeactivate, buttonsToDisable));
}

void ElementsToDeactivateByMainThread::TryToDeactivate() const {
    const auto missions = MissionManager::Instance();
    const auto careMissions = PassiveMissionManager::Instance();
    const auto profiles = ProfileManager::Instance();
    if (!missions || !careMissions || !profiles || !profiles->LocalProfileData) {
        GameLog::Log(
            "Unable to try to deactivate elements by main thread because MissionManager or PassiveMissionManager or "
            "ProfileManager is null");
        return GameLog::Log("MissionManager: {}, PassiveMissionManager: {}, ProfileManager: {}", bool(missions),
                            bool(careMissions), bool(profiles));
    }
    const std::string& mission = missionIDToDeactivatetOn;
    // A mission id wins over the story step: once it is set, mainThreadToDeactivateOn isn't read,
    // and being active in either manager is enough. With an empty id, a step left at its default
    // of 0 matches while MainNarrativeThread is 0.
    const bool isTime = mission.empty() ? profile().MainNarrativeThread == mainThreadToDeactivateOn
                                        : missions->isMissionActive(mission) || careMissions->isMissionActive(mission);
    if (!isTime || !checkForContainerSpecificConditions()) return;
    for (const auto& element : elementsToDeactivate) setShown(element, false);
    enableButtons(false);
}

void ElementsToDeactivateByMainThread::showElements() const {
    for (const auto& element : elementsToDeactivate) setShown(element, true);
}

void ElementsToDeactivateByMainThread::enableButtons(bool isEnabled) const {
    for (const auto& button : buttonsToDisable)
        if (button) button->setInteractable(isEnabled);
}

}  // namespace game

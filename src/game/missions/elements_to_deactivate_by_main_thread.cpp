/*
 * Hides objects and disables buttons of a screen while a certain mission is active or the story
 * stands at a certain step.
 */
#include "game/missions/elements_to_deactivate_by_main_thread.h"

#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "game/missions/mission_manager.h"
#include "game/missions/passive_mission_manager.h"
#include "game/profile/profile_manager.h"

namespace game {

void ElementsToDeactivateByMainThread::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(missionIDToDeactivatetOn, mainThreadToDeactivateOn, elementsToDeactivate, buttonsToDisable));
}

void ElementsToDeactivateByMainThread::TryToDeactivate() const {
    const std::string& mission = missionIDToDeactivatetOn;
    // A mission id takes precedence, and the story step is then ignored. Without one the step must
    // match exactly: a rule for 3 no longer applies at 4.
    const bool isTime =
        mission.empty() ? ProfileManager::Instance()->LocalProfileData->MainNarrativeThread == mainThreadToDeactivateOn
                        : MissionManager::Instance()->isMissionActive(mission) ||
                              PassiveMissionManager::Instance()->isMissionActive(mission);
    if (!isTime) return;
    // Repeating this is harmless, as it sets fixed values.
    for (const auto& element : elementsToDeactivate) element->setActive(false);
    for (const auto& button : buttonsToDisable) button->setInteractable(false);
}

}  // namespace game

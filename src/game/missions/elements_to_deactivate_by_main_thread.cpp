#include "game/missions/elements_to_deactivate_by_main_thread.h"

#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "game/missions/mission_manager.h"
#include "game/profile/profile_manager.h"

namespace game {

void ElementsToDeactivateByMainThread::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(missionIDToDeactivatetOn, mainThreadToDeactivateOn, elementsToDeactivate, buttonsToDisable));
}

void ElementsToDeactivateByMainThread::TryToDeactivate() const {
    const bool isTime =
        missionIDToDeactivatetOn.empty()
            ? ProfileManager::Instance()->LocalProfileData->MainNarrativeThread == mainThreadToDeactivateOn
            : MissionManager::Instance()->isMissionActive(missionIDToDeactivatetOn);
    if (!isTime) return;
    for (const auto& element : elementsToDeactivate) element->setActive(false);
    for (const auto& button : buttonsToDisable) button->setInteractable(false);
}

}  // namespace game

/*
 * Shows a screen's marks while a mission is active or the story stands at a given step, testing
 * the rule anew at each call of TryToHighlight.
 */
#include "game/missions/guidance/elements_to_highlight_by_main_thread.h"

#include "engine/scene/fields.h"
#include "game/core/extensions.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"

namespace game {

void ElementsToHighlightByMainThread::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(missionIDToHighlightOn, mainThreadToHighlightOn, elementsToHighlight));
}

void ElementsToHighlightByMainThread::TryToHighlight() const {
    if (const std::string& mission = missionIDToHighlightOn; !mission.empty()) {
        if (!MissionManager::Instance()->isMissionActive(mission) &&
            !PassiveMissionManager::Instance()->isMissionActive(mission))
            return;
    } else if (profile().MainNarrativeThread != mainThreadToHighlightOn) {
        // A rule for step 0 clears its marks once the thread has moved on to 1, say. A rule for
        // step 2 leaves its marks as they are at every other step, so hiding them is up to the
        // caller.
        if (mainThreadToHighlightOn == 0) ToggleHighlights(false);
        return;
    }
    if (checkForContainerSpecificConditions()) ToggleHighlights(true);
}

void ElementsToHighlightByMainThread::ToggleHighlights(bool value) const {
    for (const auto& element : elementsToHighlight) setShown(element, value);
}

}  // namespace game

/*
 * Requests the first explanation that fits the current mission, from one list when the mission is
 * described and from another when its button is pressed. Refresh has to come before a press, since
 * it stores the id that both searches compare.
 */
#include "game/missions/guidance/mission_button_god_box_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/data/data_manager.h"
#include "game/data/rows/narrative_tables.h"
#include "game/ui/god_box_manager.h"

namespace game {
namespace {

const Registered<MissionButtonGodBoxController> registered;

}  // namespace

void MissionButtonGodBoxController::describe(Fields& fields) {
    ButtonGodBoxController::describe(fields);
    describeMembers(fields, MEMBERS(_aboutDescription));
}

void MissionButtonGodBoxController::Refresh(const std::string& currentMissionID) {
    _currentButtonMissionID = currentMissionID;
    requestFirstOf(_aboutDescription);
}

void MissionButtonGodBoxController::RequestGodBoxDisplay() { requestFirstOf(_missionGodBoxes); }

void MissionButtonGodBoxController::requestFirstOf(const std::vector<GodBoxID>& explanations) const {
    // The order of the list is the order of preference: a refused request moves on to the next id,
    // an accepted one ends the search.
    for (const GodBoxID id : explanations) {
        const auto row = DataManager::Instance()->GodboxDataMap.get(id);
        if (!row || row->Missionrequriementid.empty() || row->Missionrequriementid.front() != _currentButtonMissionID)
            continue;
        // One mission may have several, each for a state of its own.
        if (GodBoxManager::RequestGodBoxDisplay(id)) return;
    }
}

}  // namespace game

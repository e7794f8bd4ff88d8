/*
 * Turns the press of a button into a request to GodBoxManager, offering the listed IDs in order
 * until one is accepted. HasActiveGodBox() asks the same manager whether one could show, without
 * requesting it.
 */
#include "game/ui/button_god_box_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "game/core/game_log.h"
#include "game/ui/god_box_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<ButtonGodBoxController> registered;

}  // namespace

void ButtonGodBoxController::describe(Fields& fields) { describeMembers(fields, MEMBERS(_missionGodBoxes)); }

void ButtonGodBoxController::created() {
    // The lambda calls the virtual overload without arguments, so a derived class that overrides
    // it also changes what the press does.
    if (const auto button = object().component<Button>()) button->onClick.add(this, [this] { RequestGodBoxDisplay(); });
}

bool ButtonGodBoxController::HasActiveGodBox() const {
    return std::ranges::any_of(_missionGodBoxes, [](GodBoxID id) { return GodBoxManager::CanExecuteGodBox(id); });
}

void ButtonGodBoxController::RequestGodBoxDisplay() {
    if (_missionGodBoxes.empty()) return GameLog::LogError("Godbox Element: {} requires a mission ID!", object().name);
    RequestGodBoxDisplay("");
}

void ButtonGodBoxController::RequestGodBoxDisplay(const std::string& entryMission) const {
    // The order of the list is the priority: when the first ID is refused and the second accepted,
    // a third is not asked.
    for (const GodBoxID id : _missionGodBoxes)
        if (GodBoxManager::RequestGodBoxDisplay(id, GodBoxWishes{.entryMission = entryMission})) return;
}

void ButtonGodBoxController::RequestGodBoxDisplay(GodBoxID missionGodBox) const {
    GodBoxManager::RequestGodBoxDisplay(missionGodBox);
}

}  // namespace game

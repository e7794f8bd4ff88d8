/*
 * Counts the visible buttons of the department's menu and shows the one outline of three that fits
 * its width. The count is taken once, in Initialize, so the menu must have its buttons switched on
 * or off before that.
 */
#include "game/hospital/screen/departments/upgrade_mission_god_box_element.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/extensions.h"
#include "game/core/game_log.h"
#include "game/hospital/screen/departments/department_group_menu_logic.h"

#include <algorithm>

namespace game {
namespace {

const Registered<UpgradeMissionGodBoxElement> registered;

}  // namespace

void UpgradeMissionGodBoxElement::describe(Fields& fields) {
    ControlGodBoxElement::describe(fields);
    describeMembers(fields, MEMBERS(threeButtonsConfig, fourButtonsConfig, fiveButtonsConfig));
}

void UpgradeMissionGodBoxElement::Initialize(Ref<GodBoxSceneController> sceneController) {
    ControlGodBoxElement::Initialize(sceneController);
    const auto shown = std::ranges::count_if(DepartmentGroupMenuLogic::CurrentButtonsList,
                                             [](const auto& button) { return button && button->object().isActive(); });
    GameLog::Log("GODBOX: amount of active buttons are {}", shown);
    // The three tests leave no gap and no overlap: 0 to 3 buttons take the first outline, 4 the
    // second, 5 or more the third.
    setShown(threeButtonsConfig, shown < 4);
    setShown(fourButtonsConfig, shown == 4);
    setShown(fiveButtonsConfig, shown > 4);
}

}  // namespace game

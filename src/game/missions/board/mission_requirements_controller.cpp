/*
 * Turns three yes-or-no answers about a mission into the visibility of five scene objects, which
 * are bound to the scene through describe.
 */
#include "game/missions/board/mission_requirements_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/extensions.h"

namespace game {
namespace {

const Registered<MissionRequirementsController> registered;

}  // namespace

void MissionRequirementsController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_staffRequirementSuccess, _staffRequirementFailed, _departmentRequirementSuccess,
                                    _departmentRequirementFailed, _departmentIcon));
}

void MissionRequirementsController::Initialize(bool staffFulfilled, bool departmentFulfilled, bool useDepartment) {
    setShown(_staffRequirementSuccess, staffFulfilled);
    setShown(_staffRequirementFailed, !staffFulfilled);
    // When useDepartment is false, neither room mark shows, whatever departmentFulfilled says.
    // With useDepartment true and departmentFulfilled false, the failed mark and the icon show.
    setShown(_departmentRequirementSuccess, useDepartment && departmentFulfilled);
    setShown(_departmentRequirementFailed, useDepartment && !departmentFulfilled);
    setShown(_departmentIcon, useDepartment);
}

}  // namespace game

/*
 * Shows or hides the shade over a free site from the hospital's current mode, asking anew at
 * intervals instead of waiting to be told.
 */
#include "game/hospital/simulation/department/free_site_shade.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/extensions.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"

namespace game {
namespace {

const Registered<FreeSiteShade> registered;

}  // namespace

void FreeSiteShade::describe(Fields& fields) { describeMembers(fields, MEMBERS(_department, _shade)); }

void FreeSiteShade::frameStep() {
    if (!_nextLook.isDue()) return;
    const auto hospital = _department->getSceneController();
    // A site that is offered for the room being placed stays bright; edit mode dims it regardless.
    // Without a hospital the shade is hidden.
    const bool isChoosingOther =
        hospital && hospital->Limits()->IsInSelectionState() && !_department->isOfferedForConstruction();
    setShown(_shade, isChoosingOther || (hospital && hospital->IsInEditMode()));
}

}  // namespace game

/*
 * Shows either the offer mark or the accept and decline buttons on a free place, and passes the
 * player's choice on to the place's container. Init has to come first, because the toggle reaches
 * the limits and the department through that container. Both answers put the buttons away before
 * anything else happens, and accepting then starts the building.
 */
#include "game/hospital/simulation/grid/department_construction_selection.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/extensions.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/god_box_manager.h"

namespace game {
namespace {

const Registered<DepartmentConstructionSelection> registered;

}  // namespace

void DepartmentConstructionSelection::describe(Fields& fields) {
    // Both objects are filled in from the scene, and the code below copes with a missing button
    // group.
    describeMembers(fields, MEMBERS(ConstructionConfirmation, _offerMark));
    fields.method("OnAccept", this, &DepartmentConstructionSelection::OnAccept);
    fields.method("OnCancel", this, &DepartmentConstructionSelection::OnCancel);
}

void DepartmentConstructionSelection::Init(Ref<DepartmentContainerLogic> container) {
    _container = container;
    if (ConstructionConfirmation) ConstructionConfirmation->setActive(false);
}

void DepartmentConstructionSelection::ToggleConfirmationButtons(bool enable) {
    if (ConstructionConfirmation) ConstructionConfirmation->setActive(enable);
    setShown(_offerMark, !enable);
    // With the guide there is no way but to build. She speaks of the room that the story waits for, and of no other.
    const auto limits = _container->GridLogic()->SceneController()->Limits();
    // Asked for only when the buttons appear, and after they are shown.
    if (enable && limits->SelectionTargetRoom() == DepartmentType::OPERATING_ROOM)
        GodBoxManager::RequestGodBoxDisplay(GodBoxID::DepartmentSelectionButton);
    // Hiding the buttons also gives up the selection of what stands here.
    if (!enable && _container->CurrentDepartment()) _container->CurrentDepartment()->DeselectRoom();
}

void DepartmentConstructionSelection::OnAccept() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    // Has to come before the building starts: hiding the buttons deselects the room, which would
    // otherwise undo a selection made by the next call.
    ToggleConfirmationButtons(false);
    _container->SelectAndBuildRoom();
    AnalyticsManager::UIElementClicked("STDP_004");
}

void DepartmentConstructionSelection::OnCancel() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    ToggleConfirmationButtons(false);
    AnalyticsManager::UIElementClicked("STDP_003");
}

}  // namespace game

#include "game/staff/staff_slot_elements_to_deactivate.h"

#include "engine/scene/fields.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"

namespace game {

void StaffSlotElementsToDeactivateByMainThread::describe(Fields& fields) {
    ElementsToDeactivateByMainThread::describe(fields);
    describeMembers(fields, MEMBERS(deactivateInEditMode, deactivateInPassiveMission));
}

void StaffSlotElementsToDeactivateByMainThread::TryToDeactivate() const {
    const auto flow = SceneTransitionManager::Instance();
    const auto hospital = flow->currentScene<HospitalMainViewController>();
    if ((hospital && hospital->IsInEditMode()) != deactivateInEditMode) return;
    if (deactivateInPassiveMission && flow->GetLastSceneIndexOnScreen() != SceneIndexEnum::MissionMainScene) return;
    ElementsToDeactivateByMainThread::TryToDeactivate();
}

}  // namespace game

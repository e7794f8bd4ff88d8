/*
 * Tells whether a rule that hides parts of a staff slot holds on the present screen, by checking
 * its two described flags against the hospital's edit mode and the last scene shown.
 */
#include "game/staff/staff_slot_elements_to_deactivate.h"

#include "engine/scene/fields.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"

namespace game {

void StaffSlotElementsToDeactivateByMainThread::describe(Fields& fields) {
    ElementsToDeactivateByMainThread::describe(fields);
    describeMembers(fields, MEMBERS(deactivateInEditMode, deactivateInPassiveMission));
}

bool StaffSlotElementsToDeactivateByMainThread::checkForContainerSpecificConditions() const {
    const auto flow = SceneTransitionManager::Instance();
    const auto hospital = flow->currentScene<HospitalMainViewController>();
    // The flag must match exactly: with no hospital scene, only a rule with deactivateInEditMode
    // false gets past this line.
    if ((hospital && hospital->IsInEditMode()) != deactivateInEditMode) return false;
    return !deactivateInPassiveMission || flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::MissionMainScene;
}

}  // namespace game

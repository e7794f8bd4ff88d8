/*
 * Decides when the guidance rules of a staff slot apply. Both kinds of rule, the one that hides
 * parts and the one that highlights them, add two flags to the fields of their base and hand them
 * to one shared test, so the same conditions hold for both.
 */
#include "game/staff/staff_slot_elements_by_main_thread.h"

#include "engine/scene/fields.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"

namespace game {
namespace {

bool checkForSpecificConditions(bool applyToEditMode, bool applyToPassiveMission) {
    const auto flow = SceneTransitionManager::Instance();
    const auto hospital = flow->currentScene<HospitalMainViewController>();
    // Without a hospital scene the left side is false, so a rule for edit mode fails there and a
    // rule for outside it can still hold.
    if ((hospital && hospital->IsInEditMode()) != applyToEditMode) return false;
    return !applyToPassiveMission || flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::MissionMainScene;
}

}  // namespace

void StaffSlotElementsToDeactivateByMainThread::describe(Fields& fields) {
    ElementsToDeactivateByMainThread::describe(fields);
    describeMembers(fields, MEMBERS(deactivateInEditMode, deactivateInPassiveMission));
}

bool StaffSlotElementsToDeactivateByMainThread::checkForContainerSpecificConditions() const {
    return checkForSpecificConditions(deactivateInEditMode, deactivateInPassiveMission);
}

void StaffSlotElementsToHighlightByMainThread::describe(Fields& fields) {
    ElementsToHighlightByMainThread::describe(fields);
    describeMembers(fields, MEMBERS(highlightInEditMode, highlightInPassiveMission));
}

bool StaffSlotElementsToHighlightByMainThread::checkForContainerSpecificConditions() const {
    return checkForSpecificConditions(highlightInEditMode, highlightInPassiveMission);
}

}  // namespace game

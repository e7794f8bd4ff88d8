/*
 * Toggles a two-state button: each click plays a sound and flips `_isPressed`, and the animator
 * plays the matching state. `created` has to run before the other two, since both use the animator
 * that it finds.
 */
#include "game/staff/staff_collection_sorting_button_logic.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<StaffCollectionSortingButtonLogic> registered;

}  // namespace

void StaffCollectionSortingButtonLogic::describe(Fields& fields) {
    fields.method("onButtonClick", this, &StaffCollectionSortingButtonLogic::onButtonClick);
}

void StaffCollectionSortingButtonLogic::created() { _anim = &object().require<Animator>(); }

void StaffCollectionSortingButtonLogic::onButtonClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    // The second click closes through `cancelHighlightedState`, so that flag and animation change
    // together.
    if (_isPressed) return cancelHighlightedState(true);
    _isPressed = true;
    _anim->play("Highlighted");
}

void StaffCollectionSortingButtonLogic::cancelHighlightedState(bool useTransition) {
    _isPressed = false;
    _anim->play(useTransition ? "Normal" : "NormalNoTransition");
}

}  // namespace game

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
    _isPressed = !_isPressed;
    _anim->play(_isPressed ? "Highlighted" : "Normal");
}

}  // namespace game

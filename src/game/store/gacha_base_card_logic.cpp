/*
 * Turns a prize card over once and tells its listeners. The animator rests from `created` until
 * `SetCardFlip` enables it and sets the trigger; sound and `onFlip` follow only when the animator
 * enters its "Flip" state.
 */
#include "game/store/gacha_base_card_logic.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<GachaBaseCardLogic> registered;

}  // namespace

void GachaBaseCardLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_currencyAnimator, _front, _rareBack));
    fields.method("SetCardFlip", this, &GachaBaseCardLogic::SetCardFlip);
}

void GachaBaseCardLogic::created() {
    ToggleAnimation(false);
    _currencyAnimator->stateEntered.add(this, &GachaBaseCardLogic::onStateEntered);
}

void GachaBaseCardLogic::ToggleAnimation(bool enable) { _currencyAnimator->setEnabled(enable); }

void GachaBaseCardLogic::announceRare() { _rareBack->setActive(true); }

void GachaBaseCardLogic::SetCardFlip() {
    ToggleAnimation(true);
    if (!_hasFlippedCard) _currencyAnimator->setTrigger("cardSelected");
}

void GachaBaseCardLogic::onStateEntered(const std::string& state) {
    // Other states return before the exchange and leave the flag alone. It is set before `onFlip`
    // is raised, so a listener that calls `SetCardFlip` again sets no second trigger.
    if (state != "Flip" || std::exchange(_hasFlippedCard, true)) return;
    AudioManager::Instance()->PlaySFX(isDuplicate ? AudioEventsType::GachaCardDuplicate
                                                  : AudioEventsType::GachaCardReveal);
    onFlip.raise();
}

}  // namespace game

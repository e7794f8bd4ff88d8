/*
 * Swaps the skip button for the confirming one, waits `_confirmationTime` seconds, and swaps them
 * back.
 */
#include "game/surgery/flow/skip_button.h"

#include "engine/base/hold.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

namespace game {
namespace {

const Registered<SkipButton> registered;

}  // namespace

void SkipButton::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_skipButton, _confirmButtonAnimator, _confirmationTime));
    fields.method("TriggerSkipConfirmation", this, &SkipButton::TriggerSkipConfirmation);
}

void SkipButton::TriggerSkipConfirmation() {
    if (_confirmButtonAnimator) start(askToConfirm());
}

Routine SkipButton::askToConfirm() {
    _confirmButtonAnimator->setBool("Active", true);
    _skipButton->setActive(false);
    // Undoes the swap when the routine's scope ends. It captures copies of the references instead
    // of `this`, and checks them, since either object may be gone by then.
    const Hold question([confirm = _confirmButtonAnimator, skip = _skipButton] {
        if (confirm) confirm->setBool("Active", false);
        if (skip) skip->setActive(true);
    });
    co_await seconds(_confirmationTime);
}

}  // namespace game

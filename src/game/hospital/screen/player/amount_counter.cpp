/*
 * Sets an amount at once or lets it count up or down, and shows the net cost of a spend for a
 * moment. Changes that follow each other closely are added up through _gain and _gainEnds.
 */
#include "game/hospital/screen/player/amount_counter.h"

#include "engine/base/clock.h"
#include "engine/base/numbers.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/text.h"
#include "game/core/extensions.h"
#include "game/ui/custom_tweener_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<AmountCounter> registered;

}  // namespace

void AmountCounter::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_valueText, _textAnimationDuration, _spent, _spentText));
}

void AmountCounter::Show(int amount) {
    CustomTweenerManager::Instance()->ExecuteTextSkip(*_valueText, formatAmount(amount));
}

void AmountCounter::CountTo(int amount, int difference) {
    CustomTweenerManager::Instance()->ExecuteNumericTextAnimation(*_valueText, amount, _textAnimationDuration);
    // A discount comes just before the full price is paid.
    constexpr double together = 0.5;
    const double now = Clock::get().realTime(), change = difference + (now < _gainEnds ? _gain : 0);
    // A gain of 20 and then a spend of 50 within half a second make -30, so 30 is shown as spent.
    // The gain is then 0 and can't lower a later cost.
    _gain = std::max(change, 0.);
    _gainEnds = now + together;
    if (change >= 0 || !isRunning()) return;
    // Stops the earlier routine, which would otherwise hide the new figure too soon.
    HideSpent();
    _spentRoutine = start(showSpent(saturated<int>(-change)));
}

void AmountCounter::HideSpent() {
    _spentRoutine.stop();
    setShown(_spent, false);
}

Routine AmountCounter::showSpent(int amount) {
    _spentText->setText(formatAmount(amount));
    _spent->setActive(true);
    co_await seconds(_spent->require<Animator>().lengthOf("Spent"));
    _spent->setActive(false);
}

}  // namespace game

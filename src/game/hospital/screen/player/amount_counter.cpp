#include "game/hospital/screen/player/amount_counter.h"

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
    _amount = amount;
    CustomTweenerManager::Instance()->ExecuteTextSkip(*_valueText, formatAmount(known()));
}

void AmountCounter::CountTo(int amount, int difference) {
    _amount = amount;
    _awaited -= std::clamp(difference, 0, _awaited);
    // Whoever spends more than they have seen has to see what is left.
    if (difference < 0 && amount < _keptBack - _awaited) _keptBack = _awaited = 0;
    countToKnown();
    if (difference >= 0 || !isRunning()) return;
    HideSpent();
    _spentRoutine = start(showSpent(saturated<int>(-static_cast<double>(difference))));
}

int AmountCounter::known() const { return std::max(0, _amount - (_keptBack - _awaited)); }

void AmountCounter::countToKnown() {
    CustomTweenerManager::Instance()->ExecuteNumericTextAnimation(*_valueText, known(), _textAnimationDuration);
}

Hold AmountCounter::KeepBack(int amount) {
    Hold kept = holdBack(amount);
    Show(_amount);
    return kept;
}

Hold AmountCounter::KeepBackWhatComes(int amount) {
    _awaited += amount;
    return holdBack(amount);
}

Hold AmountCounter::holdBack(int amount) {
    _keptBack += amount;
    return Hold([self = Ref(this), amount] {
        if (!self || !CustomTweenerManager::Instance()) return;
        self->_keptBack = std::max(0, self->_keptBack - amount);
        self->_awaited = std::min(self->_awaited, self->_keptBack);
        self->countToKnown();
    });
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

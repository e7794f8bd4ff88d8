/*
 * Polls the balance of one currency each frame and rewrites the label only when the amount differs
 * from the one last shown.
 */
#include "game/hospital/screen/currency_label.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"

namespace game {
namespace {

const Registered<CurrencyLabel> registered;

}  // namespace

void CurrencyLabel::describe(Fields& fields) {
    fields("currency", currency);
    fields("_label", _label);
}

void CurrencyLabel::frameStep() {
    const auto currencies = GameData::Currencies();
    // Until the currency is known, `_shown` stays empty, so the first amount is written even when
    // it is 0.
    if (!currencies || !currencies->Exists(enumName(currency))) return;
    const int amount = currencies->get(currency)->CurrentAmount();
    if (amount == _shown) return;
    _shown = amount;
    _label->setText(formatAmount(amount));
}

}  // namespace game

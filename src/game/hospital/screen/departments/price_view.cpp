/*
 * Writes prices onto labels and currency images, and marks those that the player can't pay.
 * PriceView is the part that screens embed; QORVPriceLoader uses one to show a bundle's price when
 * it starts.
 */
#include "game/hospital/screen/departments/price_view.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_currency.h"
#include "game/backend/bridge/game_data.h"
#include "game/hospital/screen/departments/department_payments.h"

namespace game {
namespace {

const Registered<QORVPriceLoader> registered;

}  // namespace

void PriceView::describe(Fields& fields) { describeMembers(fields, MEMBERS(labels, currencyImages, tooDear)); }

void PriceView::show(GameBundle::Price price) const {
    const std::string amount = formatAmount(price.price);
    // The balance is checked only if the scene sets a colour for it; otherwise the plain amount is
    // shown.
    showText(tooDear && !DepartmentPayments::canPay(price)
                 ? "<color=" + colorToHtml(*tooDear) + ">" + amount + "</color>"
                 : amount);
    for (const auto& image : currencyImages) image->setPicture(signOf(price.currency));
}

void PriceView::showPlain(GameBundle::Price price) const {
    // The first call sets the currency images. The second then replaces the text, and with it any
    // colour for a price too high.
    show(price);
    showText(std::to_string(price.price));
}

void PriceView::showText(const std::string& text) const {
    for (const auto& label : labels) label->setText(text);
}

void QORVPriceLoader::describe(Fields& fields) { describeMembers(fields, MEMBERS(_QORVItemKey, _cost)); }

void QORVPriceLoader::started() {
    // With an unknown key the labels keep what the scene gave them.
    if (const auto bundle = GameData::Bundles()->get(_QORVItemKey)) _cost.showPlain(bundle->BundlePrice());
}

}  // namespace game

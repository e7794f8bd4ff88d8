/*
 * Shows one offer in a pop-up and sells it. init lets the subclass look up the offer and fill the
 * bundle, title and picture, then shows them if there is something to sell. A click either goes
 * back to the pop-up, when the player can't pay, or on to the subclass's processOfferPurchase. The
 * consumable kind also keeps the pop-up's count of owned goods up to date.
 */
#include "game/store/offers/store_offer_pop_up_item.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/reasons.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/assets/pictures.h"
#include "game/data/data_manager.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/profile/profile_manager.h"
#include "game/store/consumable_description.h"
#include "game/store/offers/store_offer_pop_up.h"
#include "game/store/purchases/store_orders.h"
#include "game/ui/audio_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<StoreOfferPopUpItemConsumable> registered;

}  // namespace

void StoreOfferPopUpItem::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_offerNameText, _offerPriceText, _quantityValue, _offerImage, _offerHighlightObj,
                                    _effect, _descriptionText));
    fields.method("onOfferClick", this, &StoreOfferPopUpItem::onOfferClick);
}

void StoreOfferPopUpItem::init(const std::string& offerId, Ref<StoreOfferPopUpController> popUpController) {
    _offerId = offerId;
    _popUpController = popUpController;
    // The order matters: configureOfferData is what sets _bundle. The bundle needs at least one
    // item, because showOffer reads the first for the quantity.
    const bool isOffered = configureOfferData() && _bundle && !_bundle->Items().empty();
    object().setActive(isOffered);
    if (isOffered) showOffer();
}

void StoreOfferPopUpItem::showOffer() {
    const auto [price, currency] = _bundle->BundlePrice();
    _offerNameText->setText(localised(_titleKey));
    showPicture(*_offerImage, _picture);
    _offerHighlightObj->setActive(_isHighlighted);
    _quantityValue->setText("x" + formatAmount(_bundle->Items().front().Amount));
    _offerPriceText->setText(fmt::format("{} {}", signOf(currency), formatAmount(price)));
}

void StoreOfferPopUpItem::onOfferClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_D);
    const GameBundle::Price price = _bundle->BundlePrice();
    // The pop-up closes and opens the store, so nothing may be ordered after this.
    if (!DepartmentPayments::canPay(price)) return _popUpController->onNotEnoughCurrencyForOffer(price);
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase);
    processOfferPurchase();
}

// Consumables

bool StoreOfferPopUpItemConsumable::configureOfferData() {
    _offer = DataManager::Instance()->StoreOfferConsumableEntriesDataMap.get(_offerId);
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    // Both minimums are inclusive: with a minimum level of 5, level 4 hides the offer and level 5
    // shows it. The test for a missing row has to stay first, since the others read from it.
    if (!_offer || profile.PlayerRankAndLevel->Level < _offer->Reputationminumum ||
        profile.MainNarrativeThread < _offer->Missionidminimum)
        return false;
    _bundle = GameData::Bundles()->get(_offer->QORVid);
    _titleKey = _offer->Titlekey;
    _picture = {_offer->Iconname, _offer->Iconbundle};
    _effect->show(_offer->CONSUMABLETYPE, _offer->Duration, _offer->Effectamount);
    // Highlighted while the player's current mission is in the row's list; an empty list never
    // highlights.
    _isHighlighted = std::ranges::count(_offer->Ftuemissionstohighlight, profile.MainNarrativeThread) > 0;
    // Without such an item there is nothing to listen to, but the offer is still shown and the
    // amount is still counted once below.
    if (const auto item = GameData::Items()->get(_offer->CONSUMABLETYPE))
        item->OnBalanceChanged.add(this, [this](const auto&) { start(UpdateCurrentAmount()); });
    // The first count can't wait for a change of balance, which may not come while the pop-up is
    // open.
    start(UpdateCurrentAmount());
    return true;
}

Routine StoreOfferPopUpItemConsumable::UpdateCurrentAmount() {
    // Whoever hears of a change still finds the former amount.
    co_await nextFrame();
    // Tested after the wait, as the pop-up may have closed during that frame.
    if (_popUpController)
        _popUpController->setOfferCurrentAmountOwned(
            ConsumableManager::Instance()->GetEnergyItemAmount(_offer->CONSUMABLETYPE));
}

// No callback is handed over: the amount on show follows through the listener that
// configureOfferData has added.
void StoreOfferPopUpItemConsumable::processOfferPurchase() { SupplyOrder::place(_offer, Constants::QORV_STAFFSCREEN); }

}  // namespace game

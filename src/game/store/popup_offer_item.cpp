/*
 * Shows one half of the pair of offers on its card and sells it on a tap. init has the derived
 * kind look up the offer and fill its part of the card, then adds the price and the bought state.
 * A tap goes through PairOrder, and its answer brings the card up to date.
 */
#include "game/store/popup_offer_item.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/assets/pictures.h"
#include "game/core/conventions/durations.h"
#include "game/core/initialization.h"
#include "game/data/data_manager.h"
#include "game/data/popup_offer_tables.h"
#include "game/data/staff_tables.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/profile/profile_manager.h"
#include "game/staff/staff_info_card.h"
#include "game/store/error_handling.h"
#include "game/store/pair_order.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<PopupOfferItemStaff> registeredStaff;
const Registered<PopupOfferItemConsumable> registeredConsumable;

}  // namespace

// Both halves

void PopupOfferItem::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_offerContainer, _saleContainer, _ribbonContainer, _boughtContainer,
                                    _offerPriceText, _saleText, _ribbonText, _offerPriceIcon, _offerPurchaseButton));
    fields.method("onOfferClick", this, &PopupOfferItem::onOfferClick);
}

// configureOfferData has to run first: it yields the bundle for showOffer and, through
// configureBadges, sets the two flags that showBoughtState reads. A null bundle hides the offer
// and ends here.
void PopupOfferItem::init(const std::string& offerId, const std::shared_ptr<ProfilePopupOfferData>& offer) {
    _offerId = offerId;
    _offer = offer;
    _bundle = configureOfferData(offerId);
    _offerContainer->setActive(_bundle != nullptr);
    if (!_bundle) return;
    showOffer();
    showBoughtState();
}

void PopupOfferItem::configureBadges(int saleValue, const std::string& ribbon) {
    // A sale of 25 reads −25%. For 0 the text is set too, but showBoughtState keeps its container
    // off. An empty ribbon leaves the former key in place, hidden in the same way.
    _hasSale = saleValue > 0;
    _saleText->setText(fmt::format("−{}%", saleValue));
    _hasRibbon = !ribbon.empty();
    if (_hasRibbon) _ribbonText->setKey(ribbon);
}

void PopupOfferItem::showOffer() {
    const GameBundle::Price price = _bundle->BundlePrice();
    _offerPriceText->setText(formatAmount(price.price));
    _offerPriceIcon->setPicture(signOf(price.currency));
}

// The bought mark takes the place of the button and both badges. It asks isBought anew, so it can
// be called again after any change.
void PopupOfferItem::showBoughtState() {
    _boughtContainer->setActive(isBought());
    _offerPurchaseButton->object().setActive(!isBought());
    _saleContainer->setActive(_hasSale && !isBought());
    _ribbonContainer->setActive(_hasRibbon && !isBought());
}

void PopupOfferItem::onOfferClick() {
    // An ended game may have left an order, which comes while the player looks at the offer.
    if (PairOrder::isUnderWay(_offerId)) return;
    // The half may have been bought since the card was drawn; a late tap then refreshes the card
    // and pays nothing.
    if (isBought()) return showBoughtState();
    const GameBundle::Price price = _bundle->BundlePrice();
    if (!DepartmentPayments::canPay(price)) {
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_D);
        return DepartmentPayments::openStoreFor(price.currency);
    }
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase);
    // The callback holds the overlay for as long as the answer is awaited. The card may be gone by
    // then, hence the test of self, but a refusal is told of in either case.
    PairOrder::place(
        *_offer, _offerId, isStaff(),
        [self = Ref(this), overlay = Initialization::Instance()->ShowServerLoadingOverlay()](bool isGranted) {
            if (!isGranted) ErrorHandling::TellOfRefusal();
            if (self) self->showBoughtState();
        });
}

// Staff

void PopupOfferItemStaff::describe(Fields& fields) {
    PopupOfferItem::describe(fields);
    describeMembers(fields, MEMBERS(_staffCard, _duplicatedContainer));
}

// The staff id is the name of the first item in the bundle, not a column of the offer. Bundle and
// person must both be found before the card is touched.
Ref<GameBundle> PopupOfferItemStaff::configureOfferData(const std::string& offerId) {
    const auto offer = DataManager::Instance()->PopupOfferStaffEntriesDataMap.get(offerId);
    const auto bundle = offer ? GameData::Bundles()->get(offer->QORVid) : nullptr;
    if (!bundle || bundle->Items().empty()) {
        GameLog::LogError("can't find staff for offer {}", offerId);
        return nullptr;
    }
    const std::string& staffId = bundle->Items().front().Item()->Data.name;
    const auto person = DataManager::Instance()->StaffConfigurationDataMap.get(staffId);
    if (!person) {
        GameLog::LogError("can't find staff data {} for the offer{}", staffId, offerId);
        return nullptr;
    }
    configureBadges(offer->Salevalue, offer->Ribbontext);
    // Somebody already on the staff can still be bought, and this mark says so beforehand.
    _duplicatedContainer->setActive(ProfileManager::Instance()->LocalProfileData->hasStaffProfileDataByType(staffId));
    _staffCard->SetStaffInfo(-1, person);
    return bundle;
}

void PopupOfferItemStaff::showBoughtState() {
    PopupOfferItem::showBoughtState();
    // Who has just come isn't offered again.
    if (isBought()) _duplicatedContainer->setActive(false);
}

// Goods

void PopupOfferItemConsumable::describe(Fields& fields) {
    PopupOfferItem::describe(fields);
    describeMembers(fields,
                    MEMBERS(_offerNameText, _offerDurationText, _quantityValue, _offerImage, _offerDurationContainer));
}

// The row gives title, picture and duration, the bundle gives the number: an amount of 3 reads ×3.
// Duration is in minutes; 90 is shown as a time, while 0 switches the container off.
Ref<GameBundle> PopupOfferItemConsumable::configureOfferData(const std::string& offerId) {
    const auto row = DataManager::Instance()->PopupOfferConsumableEntriesDataMap.get(offerId);
    const auto bundle = row ? GameData::Bundles()->get(row->QORVid) : nullptr;
    if (!bundle || bundle->Items().empty()) {
        GameLog::LogError("can't find consumable for offer {}", offerId);
        return nullptr;
    }
    configureBadges(row->Salevalue, row->Ribbontext);
    _offerNameText->setText(localised(row->Titlekey));
    showPicture(*_offerImage, {row->Iconname, row->Iconbundle});
    _quantityValue->setText("×" + formatAmount(bundle->Items().front().Amount));
    _offerDurationContainer->setActive(row->Duration > 0);
    _offerDurationText->setText(Constants::formatTime(TimeSpan::fromMinutes(row->Duration), false));
    return bundle;
}

}  // namespace game

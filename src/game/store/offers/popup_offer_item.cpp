/*
 * Fills the two halves of the paired offer and sells them. init drives both kinds alike: the
 * subclass's configureOfferData turns an offer id into a bundle and fills in its own texts, then
 * the base class shows the price and whether the half is bought. A click goes through the checks
 * in onOfferClick and becomes a PairOrder, whose answer refreshes the view. Both halves share one
 * ProfilePopupOfferData, in which each has its own flag for being bought.
 */
#include "game/store/offers/popup_offer_item.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/assets/pictures.h"
#include "game/core/initialization.h"
#include "game/data/data_manager.h"
#include "game/data/rows/popup_offer_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/profile/profile_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/staff/staff_info_card.h"
#include "game/store/consumable_description.h"
#include "game/store/offers/pair_order.h"
#include "game/store/purchases/error_handling.h"
#include "game/ui/audio_manager.h"

#include <cmath>

namespace game {
namespace {

const Registered<PopupOfferItemStaff> registeredStaff;
const Registered<PopupOfferItemConsumable> registeredConsumable;

}  // namespace

// Both halves

void PopupOfferItem::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(_offerContainer, _saleContainer, _ribbonContainer, _boughtContainer, _priceTagContainer,
                            _offerPriceText, _saleText, _ribbonText, _offerPriceIcon, _offerPurchaseButton, _priceTag));
    fields.method("onOfferClick", this, &PopupOfferItem::onOfferClick);
}

// Runs again on the same object when another pair comes, so it replaces the id, the record and the
// bundle together. The record must not be null, since isBought reads it without a check.
void PopupOfferItem::init(const std::string& offerId, const std::shared_ptr<ProfilePopupOfferData>& offer) {
    _offerId = offerId;
    _offer = offer;
    // This has to come before setBoughtState, because it also sets _hasSale and _hasRibbon, which
    // decide about the badges there. Without a bundle the whole half is hidden, and nothing below
    // may touch _bundle.
    _bundle = configureOfferData(offerId);
    _offerContainer->setActive(_bundle != nullptr);
    if (!_bundle) return;
    showOffer();
    setBoughtState(isBought());
}

// Only notes whether there is a saving; setBoughtState shows or hides the badge later. 20 gives
// "20%" and a badge, while 0 or less gives none.
void PopupOfferItem::configureSale(int saleValue) {
    _hasSale = saleValue > 0;
    _saleText->setText(fmt::format("{}%", saleValue));
}

void PopupOfferItem::configureRibbon(const std::string& text) {
    _hasRibbon = !text.empty();
    if (_hasRibbon) _ribbonText->setKey(text);
}

void PopupOfferItem::showOffer() {
    const GameBundle::Price price = _bundle->BundlePrice();
    _offerPriceText->setText(formatAmount(price.price));
    _offerPriceIcon->setPicture(signOf(price.currency));
    _priceTag.show(price);
}

void PopupOfferItem::sellAtOnce() { _offerPurchaseButton->object().require<Animator>().play("There"); }

// The button and the price tag give way to the mark for a bought offer. The badges need both
// conditions: with a saving of 20 percent the badge shows until the purchase, then goes, while
// _hasSale stays true.
void PopupOfferItem::setBoughtState(bool bought) {
    _boughtContainer->setActive(bought);
    _offerPurchaseButton->object().setActive(!bought);
    _priceTagContainer->setActive(!bought);
    _saleContainer->setActive(_hasSale && !bought);
    _ribbonContainer->setActive(_hasRibbon && !bought);
}

void PopupOfferItem::onOfferClick() {
    // An ended game may have left an order, which comes while the player looks at the offer.
    if (PairOrder::isUnderWay(_offerId)) return;
    // An order may have been fulfilled since the half was last drawn. The click then just brings
    // the view up to date and buys nothing.
    if (isBought()) return setBoughtState(true);
    const GameBundle::Price price = _bundle->BundlePrice();
    // A player who can't pay is sent to the store for the currency that is lacking. No order is
    // placed, so the offer stays as it is and can be clicked again.
    if (!DepartmentPayments::canPay(price)) {
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_D);
        return DepartmentPayments::openStoreFor(price);
    }
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase);
    // The answer may come after this half has gone, so self is tested before use, whereas a
    // refusal is told in either case. The overlay is captured without being read, which keeps hold
    // of it for as long as the callback exists.
    PairOrder::place(
        *_offer, _offerId, isStaff(),
        [self = Ref(this), overlay = Initialization::Instance()->ShowServerLoadingOverlay()](bool isGranted) {
            if (!isGranted) ErrorHandling::TellOfRefusal();
            // The state is read from the record again instead of being taken from isGranted. If
            // init has brought another pair in the meantime, the view thus shows the state of the
            // new one.
            if (self) self->setBoughtState(self->isBought());
        });
}

// Staff

void PopupOfferItemStaff::describe(Fields& fields) {
    PopupOfferItem::describe(fields);
    describeMembers(fields,
                    MEMBERS(_staffCard, _duplicatedContainer, _duplicatedText, SkillBoostValue, EmpathyBoostValue));
}

// Goes from the offer id to its row, from the row's QORVid to the bundle, and from the bundle's
// first item to the person's data. Each failing step is logged and answers null before any part of
// the view has changed; init then hides the half.
Ref<GameBundle> PopupOfferItemStaff::configureOfferData(const std::string& offerId) {
    const auto offer = DataManager::Instance()->PopupOfferStaffEntriesDataMap.get(offerId);
    const auto bundle = offer ? GameData::Bundles()->get(offer->QORVid) : nullptr;
    if (!bundle || bundle->Items().empty()) {
        GameLog::LogError("can't find staff for offer {}", offerId);
        return nullptr;
    }
    // The name of the first item serves as the key of the staff table. Further items in the bundle
    // aren't looked at, and an empty bundle has been turned away above.
    const std::string& staffId = bundle->Items().front().Item()->Data.name;
    const auto person = DataManager::Instance()->StaffConfigurationDataMap.get(staffId);
    if (!person) {
        GameLog::LogError("can't find staff data {} for the offer{}", staffId, offerId);
        return nullptr;
    }
    configureSale(offer->Salevalue);
    configureRibbon(offer->Ribbontext);
    showKnown(*person);
    // The card must have its person before boostOf runs, since the boosts are read from the card's
    // training.
    _staffCard->SetStaffInfo(-1, person);
    const auto boostOf = [this](TrainingItemTypes stat) {
        // The boost is a fraction: 0.125 becomes "12.5%" and 0.05 becomes "5%". At most four
        // significant digits are kept, without trailing zeros.
        return fmt::format("{:.4g}%", _staffCard->Training().getCurrentLevelBoostForTrainingStat(stat) * 100);
    };
    SkillBoostValue->setText(boostOf(TrainingItemTypes::Skill));
    EmpathyBoostValue->setText(boostOf(TrainingItemTypes::Empathy));
    return bundle;
}

void PopupOfferItemStaff::showKnown(const StaffDataEntriesData& person) {
    const bool isKnown = ProfileManager::Instance()->LocalProfileData->hasStaffProfileDataByType(person.Stafftypeid);
    _duplicatedContainer->setActive(isKnown);
    const auto box = RecruitmentRewardFlowHandler::GachaForDuplicatedStaff(person);
    // The text needs the first prize of the box, so a missing or empty box must end the method
    // here, before front() is called.
    if (!isKnown || !box || box->Content().empty()) return;
    // Which notes is a matter of chance, not how many.
    const int notes = box->Content().front().Amount();
    _duplicatedText->setText(formatText(localised("Offer/Known_Colleague_Brings"), {formatAmount(notes)}));
}

// init comes here after showKnown has decided about the container. An offer still for sale
// therefore keeps that decision, and a bought one overrides it.
void PopupOfferItemStaff::setBoughtState(bool bought) {
    PopupOfferItem::setBoughtState(bought);
    // Who has just come isn't offered again.
    if (bought) _duplicatedContainer->setActive(false);
}

// Goods

void PopupOfferItemConsumable::describe(Fields& fields) {
    PopupOfferItem::describe(fields);
    describeMembers(fields, MEMBERS(_offerNameText, _offerDescriptionText, _quantityValue, _offerImage, _effect));
}

// The row supplies the texts, the picture and the effect, the bundle supplies the amount. Both are
// checked before anything is shown, so an unknown offer answers null with the view untouched.
Ref<GameBundle> PopupOfferItemConsumable::configureOfferData(const std::string& offerId) {
    const auto row = DataManager::Instance()->PopupOfferConsumableEntriesDataMap.get(offerId);
    const auto bundle = row ? GameData::Bundles()->get(row->QORVid) : nullptr;
    if (!bundle || bundle->Items().empty()) {
        GameLog::LogError("can't find consumable for offer {}", offerId);
        return nullptr;
    }
    configureSale(row->Salevalue);
    configureRibbon(row->Ribbontext);
    _offerNameText->setText(localised(row->Titlekey));
    showPicture(*_offerImage, {row->Iconname, row->Iconbundle});
    // Formatted once for both places, so that the quantity and the description can't differ: an
    // amount of 5 is shown as "x5" and put into the description as "5".
    const std::string amount = formatAmount(bundle->Items().front().Amount);
    _quantityValue->setText("x" + amount);
    _offerDescriptionText->setText(formatText(localised(row->Desckey), {amount}));
    // The pair tells only the whole part of an effect.
    _effect->show(PairOrder::kindOf(*bundle), row->Duration, std::trunc(row->Effectamount));
    return bundle;
}

}  // namespace game

/*
 * Runs a card of the store from its filling to the player's answer. Init keeps the tab and the
 * offer's name, lets the derived showOffer fill the card through the protected show methods, and
 * sets what can be tapped from the state it answers. A tap asks _price whether it can be paid,
 * then swaps the price for a question or a refusal; either answer swaps it back and goes on
 * through the tab. _offerState and _price link these steps, so a card that uses this question has
 * to set its price before the first tap. The information panel runs beside this, with
 * _isInfoDisplayed as its state.
 */
#include "game/store/store_offer_logic.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"
#include "game/data/data_manager.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/store/store_content_logic.h"
#include "game/store/store_controller.h"
#include "game/store/store_scroll_view_logic.h"
#include "game/ui/audio_manager.h"
#include "game/ui/button_highlight_controller.h"

#include <algorithm>
#include <array>

namespace game {
namespace {

const Registered<StoreOfferLogic> registeredCard;

/// By `StoreTabsType`.
constexpr std::array questionOfTab{"Store/Departments_Purchase_Confirmation", "Store/Consumable_Purchase_Confirmation",
                                   "Store/Recruitment_Purchase_Confirmation", "Store/Currencies_Purchase_Confirmation"};
constexpr const char* c_notEnoughSC = "Store/Message_NotEnoughSCTitle";
constexpr const char* c_notEnoughHC = "Store/Message_NotEnoughHCTitle";
constexpr const char* c_freeAmount = "General/Message_Free";
constexpr const char* c_emptyHighlightConfig = "NONE";

}  // namespace

void StoreOfferLogic::Sticker::describe(Fields& fields) { describeMembers(fields, MEMBERS(image, label)); }

void StoreOfferLogic::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(_offerNameText, _offerDescriptionTexts, _offerImage, _offerBackgroundImg, _offerBorderImg,
                            _quantityValue, _quantityIcon, _quantityBackgroundImg, _promoSticker, _extraValueSticker,
                            _borderStickerImage, _offerHighlightObj, _offerLockedColor, _infoButtonAnimator, _guides));
    describeMembers(fields, MEMBERS(_offerUnlockedObj, _offerPriceText, _perkBonusGradient, _currencyImages,
                                    _offerIsSaleObj, _offerIsSalePercentageText, _offerIsSaleOldPriceText,
                                    _offerLockedMaxInstanceContainer, _offerLockedMaxInstanceText));
    describeMembers(fields, MEMBERS(_offerSelectionButton, _offerConfirmationObj, _offerActionTitleText,
                                    _offerAcceptPriceText, _offerConfirmationCanBuy, _offerConfirmationCannotBuy));
    // OnOfferClick is virtual, and a pointer to a virtual member calls the override, so a derived
    // card needs no entry of its own for it.
    fields.method("OnOfferClick", this, &StoreOfferLogic::OnOfferClick);
    fields.method("OnAcceptOfferClick", this, &StoreOfferLogic::OnAcceptOfferClick);
    fields.method("OnDeclineOfferClick", this, &StoreOfferLogic::OnDeclineOfferClick);
    fields.method("OnInfoButtonPressed", this, &StoreOfferLogic::OnInfoButtonPressed);
}

void StoreOfferLogic::Init(StoreTabsType tabsType, const std::string& offerId, Ref<StoreScrollViewLogic> viewLogic) {
    _storeTabsType = tabsType;
    _storeOfferId = offerId;
    _storeViewLogic = viewLogic;
    // Filling the card only switches stickers on, so they have to go off first. The fields above
    // must be set before showOffer, because derived cards look their row up by OfferId().
    DisplayStickersContainers(false);
    showState(showOffer());
}

// What the player sees

void StoreOfferLogic::showTexts(const std::string& title, const std::string& description) {
    _offerNameText->setText(title);
    for (const auto& label : _offerDescriptionTexts) label->setText(description);
}

void StoreOfferLogic::showGoods(const NamedAsset& picture) { showPictureOrNothing(*_offerImage, picture); }

void StoreOfferLogic::showLook(const StoreOfferRow& row) {
    setStoreOfferColors(row.Offercardcolorbackground, row.Offercardcolorborder, row.Offercardcolorquantitybg);
    checkOfferStickersDisplay(row.Stickerstodisplay);
    showHighlight(row.Ftuemissionstohighlight, row.Ftuemissionsidtohighlight);
}

void StoreOfferLogic::setStoreOfferColors(const std::string& background, const std::string& border,
                                          const std::string& quantityBg) {
    // Text that is no colour leaves the image as it was, here and below.
    if (const auto color = parseColor(background)) _offerBackgroundImg->setColor(*color);
    if (const auto color = parseColor(border)) _offerBorderImg->setBorderColor(*color);
    if (const auto color = parseColor(quantityBg)) _quantityBackgroundImg->setColor(*color);
}

void StoreOfferLogic::DisplayStickersContainers(bool shouldDisplay) {
    for (const auto& image : {_promoSticker.image, _extraValueSticker.image, _borderStickerImage})
        image->object().setActive(shouldDisplay);
}

void StoreOfferLogic::checkOfferStickersDisplay(const std::vector<std::string>& stickersToDisplayIds) {
    for (const std::string& id : stickersToDisplayIds) {
        const auto row = DataManager::Instance()->StoreOfferStickerEntriesDataMap.get(id);
        if (!row) continue;
        const auto color = parseColor(row->Stickerbgcolor);
        if (row->STOREOFFERSTICKERTYPE == StoreOfferStickerType::BORDER) {
            if (color) _borderStickerImage->setBorderColor(*color);
            _borderStickerImage->object().setActive(true);
            continue;
        }
        // Types other than BORDER and PROMOTION share the extra value sticker. Two ids of one type
        // land on the same image, and the later label wins.
        const Sticker& sticker =
            row->STOREOFFERSTICKERTYPE == StoreOfferStickerType::PROMOTION ? _promoSticker : _extraValueSticker;
        sticker.label->setKey(row->Labelkey);
        if (color) sticker.image->setColor(*color);
        sticker.image->object().setActive(true);
    }
}

void StoreOfferLogic::showHighlight(const std::vector<int>& storySteps, const std::vector<std::string>& missions) {
    const auto isActive = [](const std::string& mission) {
        return mission != c_emptyHighlightConfig && (MissionManager::Instance()->isMissionActive(mission) ||
                                                     PassiveMissionManager::Instance()->isMissionActive(mission));
    };
    // A story step has to match exactly: with steps 12 and 15 the card is marked at 12 and at 15,
    // but not at 13. One active mission is enough as well, and two empty lists switch the mark
    // off.
    HighlightOffer(std::ranges::count(storySteps, profile().MainNarrativeThread) > 0 ||
                   std::ranges::any_of(missions, isActive));
}

void StoreOfferLogic::HighlightOffer(bool shouldHighlight) { _offerHighlightObj->setActive(shouldHighlight); }

void StoreOfferLogic::showAmount(int amount, const std::string& sign) {
    _quantityBackgroundImg->object().setActive(true);
    _quantityValue->setText("<size=20>x</size>" + formatAmount(amount));
    _quantityIcon->object().setActive(!sign.empty());
    if (!sign.empty()) _quantityIcon->setPicture(sign);
}

void StoreOfferLogic::showPrice(const std::string& text, bool isSale) {
    _offerPriceText->setText(text);
    _offerAcceptPriceText->setText(text);
    // Prices in plain text have no icon; the other showPrice calls this one first and then brings
    // the icons back.
    for (const auto& icon : _currencyImages) icon->object().setActive(false);
    _offerIsSaleObj->setActive(isSale);
}

void StoreOfferLogic::showPrice(const StorePrice& price) {
    _price = price;
    showPrice(price.toPay > 0 ? formatAmount(price.toPay) : localised(c_freeAmount), price.isSale);
    // Must follow the call above, which hides these icons. With toPay 0 they stay hidden beside
    // the word for free; with 50 they show beside the number.
    for (const auto& icon : _currencyImages) {
        icon->setPicture(signOf(price.currency));
        icon->object().setActive(price.toPay > 0);
    }
    _perkBonusGradient->setEnabled(price.hasPerkDiscount());
    // A sale that saves nothing keeps the badge's own word.
    if (price.percentOff() <= 0) return;
    _offerIsSalePercentageText->setText(fmt::format("-{}%", price.percentOff()));
    _offerIsSaleOldPriceText->setText(formatAmount(price.afterPerks));
    _offerIsSaleOldPriceText->object().setActive(true);
}

void StoreOfferLogic::showState(StoreOfferState state) {
    _offerState = state;
    // Buyable doesn't promise that the player has the money; OnOfferClick looks at that. A full
    // stock keeps the picture untinted but can't be tapped, while NotAvailable gets the locked
    // tint too. Both show the container in the place of the price.
    const bool isOpen = state == StoreOfferState::Buyable;
    _offerSelectionButton->setInteractable(isOpen);
    _offerImage->setColor(isOpen || state == StoreOfferState::StockCapReached ? Color::white() : _offerLockedColor);
    _offerUnlockedObj->setActive(isOpen);
    _offerLockedMaxInstanceContainer->setActive(state == StoreOfferState::StockCapReached ||
                                                state == StoreOfferState::NotAvailable);
    _offerConfirmationObj->setActive(false);
}

void StoreOfferLogic::flyToCounter(AttractorType type) {
    _storeViewLogic->ContentLogic()->SceneController()->PlayUiVfx(object(), type, false);
}

void StoreOfferLogic::playSelectSound() const {
    AudioManager::Instance()->PlaySFX(_storeViewLogic->IsStoreInHospital() ? AudioEventsType::ButtonSelectHospital
                                                                           : AudioEventsType::ButtonSelectSurgery);
}

// The question

void StoreOfferLogic::OnOfferClick() {
    HideInfoButton();
    // Asked anew on each tap, since the player's money can change after Init.
    // ConfigureConfirmationGroup reads the result, so it has to come later.
    _offerState = _price.canBePaid() ? StoreOfferState::Buyable : StoreOfferState::NotCashEnough;
    ConfigureConfirmationGroup();
    _offerUnlockedObj->setActive(false);
    _offerConfirmationObj->setActive(true);
    _storeViewLogic->OnOfferClick(*this);
    if (_offerState == StoreOfferState::Buyable) return playSelectSound();
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
}

void StoreOfferLogic::ConfigureConfirmationGroup() {
    const bool canBuy = _offerState == StoreOfferState::Buyable;
    const char* missing = _price.currency == CurrencyTypes::HardCurrency ? c_notEnoughHC : c_notEnoughSC;
    // The tab's number picks the question, so StoreTabsType and questionOfTab must keep the same
    // order: 0 gives the one for departments, 1 the one for consumables. at() throws for a number
    // beyond the array, but is reached just when the player can buy.
    _offerActionTitleText->setKey(canBuy ? questionOfTab.at(static_cast<std::size_t>(_storeTabsType)) : missing);
    _offerConfirmationCanBuy->setActive(canBuy);
    _offerConfirmationCannotBuy->setActive(!canBuy);
}

void StoreOfferLogic::OnAcceptOfferClick() {
    playSelectSound();
    // First, since the way to more money may mark this very card.
    ResetOfferInformation();
    // Uses the state from the tap that opened the question. With too little money the player is
    // led to more of that currency, except in the Currencies tab, where the question just closes.
    if (_offerState == StoreOfferState::Buyable)
        _storeViewLogic->OnAcceptOfferClick(*this);
    else if (_storeTabsType != StoreTabsType::Currencies)
        _storeViewLogic->ContentLogic()->ShowMoneyFor({_price.toPay, _price.currency});
}

void StoreOfferLogic::OnDeclineOfferClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    ResetOfferInformation();
    _storeViewLogic->report(StoreReport::Declined);
}

void StoreOfferLogic::ResetOfferInformation() {
    // Without this test, a call on a card that asks nothing would show the price on a locked one
    // and drop its highlight.
    if (!_offerConfirmationObj->isSelfActive()) return;
    _offerConfirmationObj->setActive(false);
    _offerUnlockedObj->setActive(true);
    HighlightOffer(false);
}

// The information

void StoreOfferLogic::OnInfoButtonPressed() {
    // Presses during a transition are ignored, so _isInfoDisplayed can't flip here while the
    // animator is between states.
    if (_infoButtonAnimator->isInTransition()) return;
    playSelectSound();
    showInformation();
}

void StoreOfferLogic::showInformation() {
    // One button does both: the first press turns the flag on, sets Show and reports it; the next
    // sets Hide and reports nothing.
    _isInfoDisplayed = !_isInfoDisplayed;
    _infoButtonAnimator->setTrigger(_isInfoDisplayed ? "Show" : "Hide");
    if (_isInfoDisplayed) _storeViewLogic->report(StoreReport::Informed);
}

void StoreOfferLogic::HideInfoButton() {
    // The exchange clears the flag and hands back the old value, so Idle is set just when the
    // panel was open, and a second call does nothing.
    if (std::exchange(_isInfoDisplayed, false)) _infoButtonAnimator->setTrigger("Idle");
}

}  // namespace game

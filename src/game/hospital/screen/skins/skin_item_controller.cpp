/*
 * Shows a hospital skin as a store card and carries out what the player decides about it: preview,
 * purchase or wearing. RefreshDisplay reads the profile into a State, and InternalUIRefresh stores
 * it and derives every visible part from it, ending with the price and the question. A tap sets
 * _isSelected, which opens the question if the skin can be selected. Purchases and the currency
 * store answer later through callbacks, which hold a Ref to the card and test it before use.
 * Subclasses replace the State and the hooks, but share the drawing.
 */
#include "game/hospital/screen/skins/skin_item_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/assets/pictures.h"
#include "game/data/data_manager.h"
#include "game/data/rows/skin_tables.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/hospital/screen/skins/skin_notifiers.h"
#include "game/hospital/screen/skins/skin_scene_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/button_highlight_controller.h"

namespace game {
namespace {

const Registered<SkinItemController> registered;

// Serves both as the quantity shown on the card and as the number stored after a purchase, so the
// two agree.
constexpr int boughtAtOnce = 1;

/// Also when the store is closed by now.
void takeIn(const std::string& skinId) {
    // Sets the count rather than adding to it, so handling the same purchase twice would still
    // leave one copy.
    ProfileManager::Instance()->LocalProfileData->OwnedSkins.set(skinId, boughtAtOnce);
    ProfileManager::Instance()->SaveProfile();
}

}  // namespace

void SkinItemController::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_skinNameText, _skinDescriptionText, _skinOwnedText, _notEnoughCurrencyText, _quantityValue,
                        _amountToBuy, _skinImage, _skinImageCurrentColor, _skinImageNormalColor, _skinSelectionButton,
                        _previewButton, _alreadyOwnedContainer, _currentlyActive, _noMoreSlots, _notOwnedContainer,
                        _notAvailableContainer, _price, _skinConfirmationObj, _confirmationApplyObj,
                        _skinConfirmationCanBuy, _skinConfirmationCannotBuy));
    fields.method("OnSkinSelected", this, &SkinItemController::OnSkinSelected);
    fields.method("OnCancelSkinSelected", this, &SkinItemController::OnCancelSkinSelected);
    fields.method("OnConfirmBuyTap", this, &SkinItemController::OnConfirmBuyTap);
    fields.method("OnNotEnoughCurrencyTap", this, &SkinItemController::OnNotEnoughCurrencyTap);
    fields.method("OnPreviewSkinTap", this, &SkinItemController::OnPreviewSkinTap);
    fields.method("OnApplySkinTap", this, &SkinItemController::OnApplySkinTap);
}

// What the player sees

void SkinItemController::Init(const RowPtr<SkinDataEntriesData>& skinData, Ref<SkinSceneController> parentController) {
    // The row and, through showRow, _skinId must be in place before RefreshDisplay, which reads
    // both. The card's object must have a ButtonHighlightController below it.
    _skinData = skinData;
    _parentController = parentController;
    object().componentBelow<ButtonHighlightController>()->Initialize(skinData->Skinid);
    showRow(skinData->Skinid, skinData->Namelocalizedkey, skinData->Descriptionlocalizedkey,
            {skinData->Iconname, skinData->Iconbundle});
    RefreshDisplay();
}

void SkinItemController::showRow(const std::string& skinId, const std::string& titleKey, const std::string& descKey,
                                 const NamedAsset& picture) {
    _skinId = skinId;
    _skinNameText->setText(localised(titleKey));
    _skinDescriptionText->setText(localised(descKey));
    showPicture(*_skinImage, picture);
}

void SkinItemController::RefreshDisplay() {
    const LocalProfileData& profile = *ProfileManager::Instance()->LocalProfileData;
    const int owned = profile.GetOwnedSkinAmount(_skinData->Skinid);
    // For a hospital skin, worn and current mean the same, so both flags get this value. The
    // State's hasNoPlace stays false, as no department is involved.
    const bool isCurrent = _skinId == profile.CurrentSkinId;
    InternalUIRefresh({.isOwned = owned > 0,
                       .isWorn = isCurrent,
                       .isCurrent = isCurrent,
                       .isAvailable = _skinData->Showasavailable,
                       .amount = fmt::format("{}/{}", owned, _skinData->Inventorycap)});
}

void SkinItemController::InternalUIRefresh(const State& state) {
    // Stored before anything is drawn, because canBeSelected, isPriced, showPrice and showQuestion
    // read _state and not the parameter.
    _state = state;
    _skinOwnedText->setText(state.amount);
    _skinImage->setColor(state.isCurrent ? _skinImageCurrentColor : _skinImageNormalColor);
    _skinSelectionButton->setInteractable(canBeSelected());
    _previewButton->object().setActive(canBePreviewed());
    // An owned skin gets this container while it is free to be put on; worn or without a place, it
    // gets one of the next two. For a skin that isn't owned, isPriced decides between the offer
    // and the "not available" note, so a row marked available without a matching bundle counts as
    // not available.
    _alreadyOwnedContainer->setActive(state.isOwned && !state.isWorn && !state.hasNoPlace);
    _currentlyActive->setActive(state.isWorn);
    _noMoreSlots->setActive(state.hasNoPlace);
    _notOwnedContainer->setActive(!state.isOwned && isPriced());
    _notAvailableContainer->setActive(!state.isOwned && !isPriced());
    showPrice();
    showQuestion();
}

bool SkinItemController::canBeSelected() const {
    return (_state.isOwned || canBeBought()) && !_state.isWorn && !_state.hasNoPlace;
}

// Null when no bundle is named after the skin. Callers that use the result directly rely on
// isPriced having been true.
Ref<GameBundle> SkinItemController::bundle() const {
    const auto bundles = GameData::Bundles();
    return bundles->Exists(_skinId) ? bundles->get(_skinId) : nullptr;
}

// Leaves early for skins that are owned or have no price, which also ensures that bundle() isn't
// null below.
void SkinItemController::showPrice() const {
    if (_state.isOwned || !isPriced()) return;
    const auto price = bundle()->BundlePrice();
    _price.show(price);
    for (const auto& quantity : {_quantityValue, _amountToBuy})
        quantity->setText("<size=20>x</size>" + formatAmount(boughtAtOnce));
    // With enough money the message keeps its old text, which does no harm because showQuestion
    // hides it then.
    if (DepartmentPayments::canPay(price)) return;
    switch (price.currency) {
        case CurrencyTypes::HardCurrency: return _notEnoughCurrencyText->setKey("Store/Message_NotEnoughHCTitle");
        case CurrencyTypes::SoftCurrency: return _notEnoughCurrencyText->setKey("Store/Message_NotEnoughSCTitle");
        default: GameLog::LogError("The currency: {} has no message configured ", enumName(price.currency));
    }
}

void SkinItemController::showQuestion() const {
    // Being selected isn't enough: a skin that has become worn or can't be bought any more loses
    // its question at the next refresh, though _isSelected stays true.
    const bool isAsked = _isSelected && canBeSelected();
    _skinConfirmationObj->setActive(isAsked);
    if (!isAsked) return;
    // The wallet may have changed since the card was drawn.
    showPrice();
    // Ownership is tested first, as an owned skin may have no bundle to ask for a price. One that
    // isn't owned got past canBeSelected by being priced, so its bundle exists.
    const bool canBuy = _state.isOwned || DepartmentPayments::canPay(bundle()->BundlePrice());
    // One of three answers shows. An owned skin offers wearing; one that isn't owned offers buying
    // if the wallet suffices, or else the way to more currency. In the last case the message takes
    // the place of the description.
    _confirmationApplyObj->setActive(_state.isOwned);
    _skinConfirmationCanBuy->setActive(!_state.isOwned && canBuy);
    _skinConfirmationCannotBuy->setActive(!canBuy);
    _notEnoughCurrencyText->object().setActive(!canBuy);
    _skinDescriptionText->object().setActive(canBuy);
}

void SkinItemController::setIsSelected(bool isSelected) {
    // The exchange returns the former value, so the question is redrawn on a real change and not
    // when an unselected card is unselected again.
    if (std::exchange(_isSelected, isSelected) != isSelected) showQuestion();
}

void SkinItemController::ResetOfferInformation() {
    // Closes the question and switches on the note, leaving _state as it was; the next
    // InternalUIRefresh therefore sets the note by the real state again.
    setIsSelected(false);
    _notAvailableContainer->setActive(true);
}

// What the player does

void SkinItemController::OnSkinSelected() {
    if (!canBeSelected()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_D);
    setIsSelected(true);
    // Other cards are unselected after this one opens, so that a single question stays open. This
    // card is passed along to be spared.
    _parentController->UnselectOtherSkins(this);
}

void SkinItemController::OnCancelSkinSelected() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    setIsSelected(false);
}

void SkinItemController::OnConfirmBuyTap() {
    const auto skin = bundle();
    // The answer to an earlier tap may still be on its way, even to a store that was closed since.
    if (skin->IsBeingBought()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase);
    // The success callback owns a copy of the id and stores the skin even if the card is gone by
    // then; just the redraw depends on the card.
    skin->Buy(
        PlayerDataUpdateReasons::ItemBought, Constants::QORV_STORE, Constants::REASON_GACHA_SKINS, "",
        [self = Ref(this), id = _skinData->Skinid](const PlayerDataUpdatedData&) {
            takeIn(id);
            // The selection is still set, so the open question changes from buying to wearing once
            // the skin is owned.
            if (self) self->RefreshDisplay();
        },
        [self = Ref(this)] {
            // A failed purchase closes the question just as a cancel by the player does, including
            // the sound.
            if (self) self->OnCancelSkinSelected();
        });
}

void SkinItemController::OnNotEnoughCurrencyTap() {
    // After the visit to the currency store the refresh compares the wallet with the price again,
    // and an open question can switch to buying.
    DepartmentPayments::openStoreFor(bundle()->BundlePrice(), [self = Ref(this)] {
        if (self) self->RefreshDisplay();
    });
}

void SkinItemController::OnPreviewSkinTap() {
    SkinComponentsNotifier::TriggerSkinPreview(_skinData->Skinid);
    _parentController->ActivatePreviewModeOnHospital();
    // Roof and garden wear it too.
    if (const auto grid = World::get().find<DepartmentGridLogic>()) grid->ZoomOutInstantly();
}

void SkinItemController::OnApplySkinTap() {
    // A reference into the profile, so the exchange below changes the worn skin itself and returns
    // the old id. Going from A to B, the event reports B as equipped and A as unequipped.
    auto& current = ProfileManager::Instance()->LocalProfileData->CurrentSkinId;
    const std::string former = std::exchange(current, _skinData->Skinid);
    ProfileManager::Instance()->SaveAfterFrame();
    // Comes after the profile was changed, so that listeners who look up the current skin find the
    // new one. Leaving the store is the last step.
    SkinComponentsNotifier::TriggerSkinChanged();
    AnalyticsManager::EquipEvent({.equippedItem = "HospitalSkin", .equippedTo = current, .unequippedFrom = former});
    _parentController->OnBackTransition();
}

}  // namespace game

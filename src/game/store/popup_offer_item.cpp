#include "game/store/popup_offer_item.h"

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
#include "game/core/conventions/durations.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/popup_offer_tables.h"
#include "game/data/staff_tables.h"
#include "game/data/store_offer_tables.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/profile/profile_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/staff/staff_info_card.h"
#include "game/store/consumable_manager.h"
#include "game/store/parser.h"
#include "game/store/store_recruitment_scene_model.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<PopupOfferItemStaff> registeredStaff;
const Registered<PopupOfferItemConsumable> registeredConsumable;

const std::string& reason() { return PlayerDataUpdateReasons::ItemBought; }
const std::string& location() { return Constants::QORV_POPUPOFFER; }

void showPrizes(const std::shared_ptr<StoreRecruitmentSceneModel>& prizes) {
    SceneTransitionManager::Instance()->AddSceneAsync(prizes, Closes::Nothing, WhileLoading::Wait);
}

void showBox(const PlayerDataUpdatedData& opened, const GameGachaContent& /*content*/) {
    RecruitmentRewardFlowHandler::RevealBox(opened, {reason(), Constants::QORV_STORE, ""}, showPrizes);
}

/// What can be used up works as the offer says, not as the store's.
void takeIn(const PopupOfferConsumableEntriesData& offer, const GameBundle::GameBundleItem& item) {
    const auto goods = item.Type == GameBundleItemType::ITEM ? item.Item() : nullptr;
    const auto type = goods ? enumValue<ConsumableType>(goods->Data.name) : std::nullopt;
    if (!type) return;
    const auto row = std::make_shared<StoreOfferConsumableEntriesData>();
    row->CONSUMABLETYPE = *type;
    row->Duration = offer.Duration;
    row->Effectamount = offer.Effectamount;
    ConsumableManager::Instance()->OnStoreOfferAccepted(row, item.Amount, false);
}

}  // namespace

// Both halves

void PopupOfferItem::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_offerContainer, _saleContainer, _ribbonContainer, _boughtContainer,
                                    _offerPriceText, _saleText, _ribbonText, _offerPriceIcon, _offerPurchaseButton));
    fields.method("onOfferClick", this, &PopupOfferItem::onOfferClick);
}

void PopupOfferItem::init(const std::string& offerId, const std::shared_ptr<ProfilePopupOfferData>& offer) {
    _offer = offer;
    _bundle = configureOfferData(offerId);
    _offerContainer->setActive(_bundle != nullptr);
    if (!_bundle) return;
    showOffer();
    setBoughtState((*_offer).*boughtMark());
}

void PopupOfferItem::configureBadges(int saleValue, const std::string& ribbon) {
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

void PopupOfferItem::setBoughtState(bool bought) {
    _boughtContainer->setActive(bought);
    _offerPurchaseButton->object().setActive(!bought);
    _offerPurchaseButton->setInteractable(!bought);
    _saleContainer->setActive(_hasSale && !bought);
    _ribbonContainer->setActive(_hasRibbon && !bought);
}

void PopupOfferItem::onOfferClick() {
    if (!DepartmentPayments::canPay(_bundle->BundlePrice())) {
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_D);
        return DepartmentPayments::openStoreFor(CurrencyTypes::HardCurrency);
    }
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase);
    processOfferPurchase();
}

void PopupOfferItem::buy(const std::string& details, std::function<void(const PlayerDataUpdatedData&)> onBought,
                         GameGacha::PrizeAction onBoxOpened) {
    _offerPurchaseButton->setInteractable(false);
    const auto settle = [self = Ref(this), offer = _offer, mark = boughtMark()](bool isBought) {
        (*offer).*mark = isBought;
        // Meanwhile the panel may have closed, or gone on to the next pair.
        if (self && self->_offer == offer) self->setBoughtState(isBought);
    };
    _bundle->BuyAndOpenGacha(
        reason(), location(), details, "",
        [settle, onBought = std::move(onBought)](const PlayerDataUpdatedData& update) {
            settle(true);
            if (onBought) onBought(update);
            ProfileManager::Instance()->SaveProfile();
        },
        std::move(onBoxOpened), [settle] { settle(false); });
}

// Staff

void PopupOfferItemStaff::describe(Fields& fields) {
    PopupOfferItem::describe(fields);
    describeMembers(fields, MEMBERS(_staffCard, _duplicatedContainer));
}

Ref<GameBundle> PopupOfferItemStaff::configureOfferData(const std::string& offerId) {
    const auto offer = DataManager::Instance()->PopupOfferStaffEntriesDataMap.get(offerId);
    const auto bundle = offer ? GameData::Bundles()->get(offer->QORVid) : nullptr;
    if (!bundle || bundle->Items().empty()) {
        GameLog::LogError("can't find staff for offer {}", offerId);
        return nullptr;
    }
    _staffId = bundle->Items().front().Item()->Data.name;
    const auto person = DataManager::Instance()->StaffConfigurationDataMap.get(_staffId);
    if (!person) {
        GameLog::LogError("can't find staff data {} for the offer{}", _staffId, offerId);
        return nullptr;
    }
    configureBadges(offer->Salevalue, offer->Ribbontext);
    _duplicatedContainer->setActive(ProfileManager::Instance()->LocalProfileData->hasStaffProfileDataByType(_staffId));
    _staffCard->SetStaffInfo(-1, person);
    return bundle;
}

void PopupOfferItemStaff::processOfferPurchase() {
    const auto prizes = std::make_shared<StoreRecruitmentSceneModel>();
    prizes->FromScoreScreen = true;
    prizes->rewardInstanceData.Rewardid = "PopupOffer";
    prizes->rewardInstanceData.Itemidarray = {_staffId};
    prizes->rewardInstanceData.Itemtypeenumarray = {std::string(enumName(ItemTypeEnum::StaffCard))};
    prizes->rewardInstanceData.Amountarray = {1};
    // Once it is paid, everybody is a duplicate.
    const auto known = RecruitmentRewardFlowHandler::DuplicatedStaffInRewards(prizes->rewardInstanceData);
    buy(Constants::REASON_UNIQUE_STAFF, [prizes, known](const PlayerDataUpdatedData&) {
        if (known)
            return RecruitmentRewardFlowHandler::RevealStaffDuplication(
                known, {reason(), location(), Constants::REASON_UNIQUE_STAFF}, showPrizes);
        prizes->itemGivenIdx = RecruitmentRewardFlowHandler::UpdateProfileWithRewards(prizes->rewardInstanceData);
        showPrizes(prizes);
    });
}

// Goods

void PopupOfferItemConsumable::describe(Fields& fields) {
    PopupOfferItem::describe(fields);
    describeMembers(fields,
                    MEMBERS(_offerNameText, _offerDurationText, _quantityValue, _offerImage, _offerDurationContainer));
}

Ref<GameBundle> PopupOfferItemConsumable::configureOfferData(const std::string& offerId) {
    _row = DataManager::Instance()->PopupOfferConsumableEntriesDataMap.get(offerId);
    const auto bundle = _row ? GameData::Bundles()->get(_row->QORVid) : nullptr;
    if (!bundle || bundle->Items().empty()) {
        GameLog::LogError("can't find consumable for offer {}", offerId);
        return nullptr;
    }
    configureBadges(_row->Salevalue, _row->Ribbontext);
    _offerNameText->setText(localised(_row->Titlekey));
    _offerImage->setPicture(_row->Iconname);
    _quantityValue->setText("×" + formatAmount(bundle->Items().front().Amount));
    _offerDurationContainer->setActive(_row->Duration > 0);
    _offerDurationText->setText(Constants::formatTime(TimeSpan::fromMinutes(_row->Duration), false));
    return bundle;
}

void PopupOfferItemConsumable::processOfferPurchase() {
    if (_bundle->Items().front().Type == GameBundleItemType::GACHA)
        return buy(Constants::REASON_STAFF_PURCHASE_PREMIUM, {}, showBox);
    buy(Constants::REASON_CONSUMABLE,
        [row = _row, item = _bundle->Items().front()](const PlayerDataUpdatedData& update) {
            takeIn(*row, item);
            showPrizes(Parser::ToGachaModel(update));
        });
}

}  // namespace game

#include "game/store/store_goods_offers.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/core/conventions/durations.h"
#include "game/data/data_manager.h"
#include "game/data/store_offer_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/iap_manager.h"
#include "game/store/parser.h"
#include "game/store/purchase_reward_pop_up_controller.h"
#include "game/store/store_ads_offer_logic.h"
#include "game/store/store_orders.h"
#include "game/ui/audio_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<StoreSupplyOffer> registeredSupply;
const Registered<StoreCashOffer> registeredCash;
const Registered<StoreMoneyOffer> registeredMoney;
const Registered<StoreSuppliesLogic> registeredSupplies;
const Registered<StoreGemsLogic> registeredGems;

/// The player has come far enough.
bool isOpen(const auto& row) {
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    return profile.PlayerRankAndLevel->Level >= row.Reputationminumum &&
           profile.MainNarrativeThread >= row.Missionidminimum;
}

std::string descriptionOf(const StoreOfferConsumableEntriesData& row) {
    const std::string time = Constants::formatTime(TimeSpan::fromMinutes(row.Duration), false);
    if (row.CONSUMABLETYPE == ConsumableType::BuilderConsumable)
        return formatText(localised(row.Desckey), {fmt::format("{:.7g}", row.Effectamount * 100), time});
    return formatText(localised(row.Desckey), {time});
}

}  // namespace

// ---- Supplies ----

void StoreSupplyOffer::Init(const RowPtr<StoreOfferConsumableEntriesData>& row, Ref<StoreScrollViewLogic> viewLogic) {
    _row = row;
    _storeViewLogic = viewLogic;
    showGoods(*row, {row->Iconname, row->Iconbundle}, descriptionOf(*row));
    const auto bundle = GameData::Bundles()->get(row->QORVid);
    if (bundle && !bundle->Items().empty()) {
        _offerOwnedText->setText(row->Duration > 0
                                     ? "⏱️ " + Constants::formatTime(TimeSpan::fromMinutes(row->Duration), false)
                                     : "×" + formatAmount(bundle->Items().front().Amount));
        showPrice(StorePrice::of(*bundle));
    } else {
        _offerState = StoreOfferState::NotAvailable;
    }
    showState();
}

void StoreSupplyOffer::accept() {
    SupplyOrder::place(_row, Constants::QORV_STORE,
                       [] { AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase); });
    AnalyticsManager::UIElementClicked("STCN_002");
}

// ---- Cash ----

void StoreCashOffer::Init(const RowPtr<StoreOfferCurrencyEntriesData>& row, Ref<StoreScrollViewLogic> viewLogic) {
    _row = row;
    _storeViewLogic = viewLogic;
    const auto bundle = GameData::Bundles()->get(row->QORVid);
    const std::string amount = formatAmount(bundle && !bundle->Items().empty() ? bundle->Items().front().Amount : 0);
    showGoods(*row, {row->Offerimagename, row->Offerimagebundle}, formatText(localised(row->Desckey), {amount}));
    _offerOwnedText->setText(fmt::format("{} {}", signOf(CurrencyTypes::SoftCurrency), amount));
    if (bundle)
        showPrice(StorePrice::of(*bundle));
    else
        _offerState = StoreOfferState::NotAvailable;
    showState();
}

void StoreCashOffer::accept() {
    GoodsOrder::place(_row->QORVid, Constants::REASON_CONSUMABLE, [self = Ref(this)] {
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase);
        if (self) self->flyToCounter(AttractorType::SoftCurrency);
    });
    AnalyticsManager::UIElementClicked("STCN_002");
}

// ---- For money ----

void StoreMoneyOffer::describe(Fields& fields) {
    StoreOfferLogic::describe(fields);
    describeMembers(fields, MEMBERS(_contentsParent, _descriptionOnCardText, _contentElement));
}

void StoreMoneyOffer::Init(const RowPtr<StoreOfferCurrencyIAPEntriesData>& row, Ref<StoreScrollViewLogic> viewLogic) {
    _row = row;
    _storeViewLogic = viewLogic;
    const auto contents = DataManager::Instance()->StoreOfferCurrencyQORVEntriesDataMap.get(row->Iapid);
    const std::string amount = contents.empty() ? "" : formatAmount(std::stoi(contents.front()->value));
    const std::string description = formatText(localised(row->Desckey), {amount});
    showGoods(*row, {row->Offerimagename, row->Offerimagebundle}, description);
    // On a small card, a frame would say that the player came for it.
    if (!_contentsParent) _borderStickerImage->object().setActive(false);
    if (_descriptionOnCardText) _descriptionOnCardText->setText(description);
    _offerOwnedText->setText(fmt::format("{} {}", signOf(CurrencyTypes::HardCurrency), amount));
    if (_contentsParent && IAPOfferContainsRewards())
        for (const auto& line : contents)
            World::get()
                .instantiate(_contentElement, _contentsParent.get())
                .require<PurchaseRewardPopUpItem>()
                .init(*line);
    const platform::Product* product = IAPManager::Instance()->GetProductInformationByID(row->Iapid);
    showPrice({});
    _offerPriceText->setText(product ? product->localizedPrice : "");
    _offerAcceptPriceText->setText(product ? product->localizedPrice : "");
    if (!product || !product->availableToPurchase) _offerState = StoreOfferState::NotAvailable;
    showState();
}

bool StoreMoneyOffer::IAPOfferContainsRewards() const {
    return std::ranges::any_of(DataManager::Instance()->StoreOfferCurrencyQORVEntriesDataMap.get(_row->Iapid),
                               [](const auto& line) { return line->type != "CURRENCY"; });
}

void StoreMoneyOffer::accept() {
    IAPManager::Instance()->PurchaseProductByID(_row->Iapid, Constants::REASON_NORMAL_IAP, [self = Ref(this)] {
        if (self) self->OnIapOfferSuccess();
    });
    AnalyticsManager::UIElementClicked("STCR_002");
}

void StoreMoneyOffer::OnIapOfferSuccess() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase);
    if (IAPOfferContainsRewards())
        PurchaseRewardPopUpController::ShowPackage(_row->Iapid);
    else
        flyToCounter(AttractorType::HardCurrency);
    if (ProfileManager::Instance()->LocalProfileData->canOfferIapProduct(*_row)) return;
    // The large card has its place for itself, which closes with it.
    (_contentsParent ? *object().parent() : object()).setActive(false);
    if (const auto hospital = _storeViewLogic->StoreModel()->hospitalController)
        hospital->HudLogic()->refreshSpecialOfferButtonState();
}

void StoreMoneyOffer::OnInfoButtonPressed() {
    AnalyticsManager::UIElementClicked("STCR_003");
    openQuestion();
}

// ---- The tabs ----

void StoreSuppliesLogic::describe(Fields& fields) {
    StoreScrollViewLogic::describe(fields);
    describeMembers(fields, MEMBERS(_cashElement));
}

void StoreSuppliesLogic::makeOffers() {
    const auto data = DataManager::Instance();
    for (const auto& [id, row] : data->StoreOfferCurrencyEntriesDataMap)
        if (isOpen(*row)) dynamic_cast<StoreCashOffer&>(addOffer(id, _cashElement)).Init(row, this);
    for (const auto& [id, row] : data->StoreOfferConsumableEntriesDataMap)
        if (isOpen(*row)) dynamic_cast<StoreSupplyOffer&>(addOffer(id)).Init(row, this);
}

void StoreGemsLogic::describe(Fields& fields) {
    StoreScrollViewLogic::describe(fields);
    describeMembers(fields, MEMBERS(_leadingOfferParent, _leadingElement, _storeHCAdsOffer));
}

void StoreGemsLogic::makeOffers() {
    const auto data = DataManager::Instance();
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    const int storyStep = data->generalValue(GeneralDataEntriesId::MainMissionForVideoAdInShop).Intvalue;
    if (profile.MainNarrativeThread >= storyStep)
        dynamic_cast<StoreAdsOfferLogic&>(addOffer("videoAd", _storeHCAdsOffer)).Init(this);
    if (!IAPManager::Instance()->IsInitialized())
        return GameLog::LogWarning(
            "[IAPManager] In StoreScrollViewLogic, IAPManager is not initalized so products will not be shown.");
    const auto isFramed = [&](const std::string& sticker) {
        const auto row = data->StoreOfferStickerEntriesDataMap.get(sticker);
        return row && row->STOREOFFERSTICKERTYPE == StoreOfferStickerType::BORDER;
    };
    bool isLed = false;
    for (const auto& [id, row] : data->StoreOfferCurrencyIAPEntriesDataMap) {
        if (!isOpen(*row) || !profile.canOfferIapProduct(*row)) continue;
        const bool leads = !isLed && std::ranges::any_of(row->Stickerstodisplay, isFramed);
        isLed |= leads;
        auto& offer = leads ? addOffer(id, _leadingElement, _leadingOfferParent.get()) : addOffer(id);
        dynamic_cast<StoreMoneyOffer&>(offer).Init(row, this);
    }
    _leadingOfferParent->setActive(isLed);
}

}  // namespace game

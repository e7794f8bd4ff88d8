/*
 * Fills the store's cards for supplies, cash and packs for real money, and decides which of them
 * the supplies and gems tabs hold. A tab's makeOffers walks the data tables and adds a card for
 * each row that is open to the player. A card's showOffer then finds its row by OfferId(), keeps
 * it in _row, fills the card and answers whether it can be tapped. Buying reads _row, so showOffer
 * has to run first. Supplies and cash are ordered in buy(), while packs for money go from the tap
 * straight to IAPManager.
 */
#include "game/store/store_goods_offers.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/core/conventions/durations.h"
#include "game/data/data_manager.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/profile/profile_manager.h"
#include "game/store/consumable_description.h"
#include "game/store/purchases/iap_manager.h"
#include "game/store/purchases/purchase_reward_pop_up_controller.h"
#include "game/store/purchases/store_orders.h"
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
    return profile().PlayerRankAndLevel->Level >= row.Reputationminumum &&
           profile().MainNarrativeThread >= row.Missionidminimum;
}

/// None unless the publisher sells something under this name.
Ref<GameBundle> goodsSoldAs(const std::string& name) {
    const auto bundle = GameData::Bundles()->get(name);
    // A bundle without items counts as none, so callers can take Items().front() without another
    // check.
    return bundle && !bundle->Items().empty() ? bundle : nullptr;
}

/// Empty for what is neither cash nor gems.
std::string signOfPack(const CurrencyOfferRow& row) {
    const auto currency = enumValue<CurrencyTypes>(row.Currencytypereturn);
    return currency == CurrencyTypes::SoftCurrency || currency == CurrencyTypes::HardCurrency ? signOf(*currency) : "";
}

std::string descriptionOf(const StoreOfferConsumableEntriesData& row) {
    const std::string time = Constants::formatTime(TimeSpan::fromMinutes(row.Duration), false);
    // The builder's text gets the effect as a percentage and then the time, the others the time
    // alone. Seven significant digits hide rounding noise: 0.07 times 100 can come out as
    // 7.000000000000001, and still reads 7.
    if (row.CONSUMABLETYPE == ConsumableType::BuilderConsumable)
        return formatText(localised(row.Desckey), {fmt::format("{:.7g}", row.Effectamount * 100), time});
    return formatText(localised(row.Desckey), {time});
}

}  // namespace

// ---- Supplies ----

void StoreSupplyOffer::describe(Fields& fields) {
    StoreOfferLogic::describe(fields);
    describeMembers(fields, MEMBERS(_effect));
}

StoreOfferState StoreSupplyOffer::showOffer() {
    _row = DataManager::Instance()->StoreOfferConsumableEntriesDataMap.get(OfferId());
    showTexts(localised(_row->Titlekey), descriptionOf(*_row));
    showGoods({_row->Iconname, _row->Iconbundle});
    showLook(*_row);
    _effect->show(_row->CONSUMABLETYPE, _row->Duration, _row->Effectamount);
    // Borrows the colour of the amount's background, which showLook sets from the row, so it has
    // to come after that call.
    _effect->object().require<Image>().setBorderColor(_quantityBackgroundImg->color());
    const auto bundle = goodsSoldAs(_row->QORVid);
    if (!bundle) return StoreOfferState::NotAvailable;
    showAmount(bundle->Items().front().Amount);
    showPrice(StorePrice::of(*bundle, _row->Issale));
    return StoreOfferState::Buyable;
}

void StoreSupplyOffer::buy() {
    SupplyOrder::place(_row, Constants::QORV_STORE,
                       [] { AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase); });
}

// ---- Cash ----

StoreOfferState StoreCashOffer::showOffer() {
    _row = DataManager::Instance()->StoreOfferCurrencyEntriesDataMap.get(OfferId());
    const auto bundle = goodsSoldAs(_row->QORVid);
    // The publisher's amount goes before the table's: with 600 in the bundle and 500 in
    // Amountreturn, the card says 600. Without a bundle the table's number still fills the
    // description.
    const int amount = bundle ? bundle->Items().front().Amount : _row->Amountreturn;
    showTexts(localised(_row->Titlekey), formatText(localised(_row->Desckey), {formatAmount(amount)}));
    showGoods({_row->Offerimagename, _row->Offerimagebundle});
    showLook(*_row);
    if (!bundle) return StoreOfferState::NotAvailable;
    showAmount(amount, signOfPack(*_row));
    showPrice(StorePrice::of(*bundle, _row->Issale));
    return StoreOfferState::Buyable;
}

void StoreCashOffer::buy() {
    // The answer can come after the card has gone, so self is tested before the card is used; the
    // sound plays either way.
    GoodsOrder::place(_row->QORVid, Constants::REASON_CONSUMABLE, [self = Ref(this)] {
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase);
        if (self) self->showWhatCame();
    });
}

void StoreCashOffer::showWhatCame() {
    const auto currency = enumValue<CurrencyTypes>(_row->Currencytypereturn);
    if (!currency) return GameLog::LogError("Invalid transaction return!! {}", _row->Currencytypereturn);
    // Cash is all that flies from here. Reputation passes in silence, and other currencies, gems
    // included, are logged as errors.
    if (currency == CurrencyTypes::SoftCurrency) return flyToCounter(AttractorType::SoftCurrency);
    if (currency != CurrencyTypes::Reputation)
        GameLog::LogError("Invalid currency type return for offer {}", OfferId());
}

// ---- For money ----

void StoreMoneyOffer::describe(Fields& fields) {
    StoreOfferLogic::describe(fields);
    describeMembers(fields, MEMBERS(_contentsParent, _contentElement));
}

StoreOfferState StoreMoneyOffer::showOffer() {
    _row = DataManager::Instance()->StoreOfferCurrencyIAPEntriesDataMap.get(OfferId());
    const auto contents = DataManager::Instance()->StoreOfferCurrencyQORVEntriesDataMap.get(_row->Iapid);
    // The first line gives the amount, so its value has to start with a number that fits an int:
    // std::stoi throws otherwise. Without lines the amount is 0, and the card ends as
    // NotAvailable.
    const int amount = contents.empty() ? 0 : std::stoi(contents.front()->value);
    showTexts(localised(_row->Titlekey), formatText(localised(_row->Desckey), {formatAmount(amount)}));
    showGoods({_row->Offerimagename, _row->Offerimagebundle});
    showLook(*_row);
    const platform::Product* product = IAPManager::Instance()->GetProductInformationByID(_row->Iapid);
    if (contents.empty() || !product || !product->availableToPurchase) return StoreOfferState::NotAvailable;

    // The app store's price is finished text, so this takes the text form of showPrice, which
    // leaves _price untouched. The class therefore needs its own OnOfferClick, as the one in the
    // base lets _price decide.
    showPrice(product->localizedPrice, _row->Issale);
    if (!IAPOfferContainsRewards(*_row)) {
        showAmount(amount, signOfPack(*_row));
        return StoreOfferState::Buyable;
    }
    for (const auto& line : contents)
        World::get().instantiate(_contentElement, _contentsParent.get()).require<PurchaseRewardPopUpItem>().init(*line);
    return StoreOfferState::Buyable;
}

bool StoreMoneyOffer::IAPOfferContainsRewards(const StoreOfferCurrencyIAPEntriesData& row) {
    return std::ranges::any_of(DataManager::Instance()->StoreOfferCurrencyQORVEntriesDataMap.get(row.Iapid),
                               [](const auto& line) { return line->type != "CURRENCY"; });
}

void StoreMoneyOffer::OnOfferClick() {
    HideInfoButton();
    playSelectSound();
    // Holds the row beside the card, since the pop-up has to open even when the card, and _row
    // with it, has gone.
    IAPManager::Instance()->PurchaseProductByID(_row->Iapid, Constants::REASON_NORMAL_IAP,
                                                [self = Ref(this), row = _row] {
                                                    if (self) self->OnIapOfferSuccess();
                                                    if (IAPOfferContainsRewards(*row))
                                                        PurchaseRewardPopUpController::ShowPackage(row->Iapid);
                                                });
}

void StoreMoneyOffer::OnIapOfferSuccess() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase);
    if (!IAPOfferContainsRewards(*_row)) flyToCounter(AttractorType::HardCurrency);
    // A pack that can be bought again keeps its card.
    if (profile().canOfferIapProduct(*_row)) return;
    object().setActive(false);
    _storeViewLogic->refreshSpecialOfferButtons();
}

// ---- The tabs ----

void StoreSuppliesLogic::describe(Fields& fields) {
    StoreScrollViewLogic::describe(fields);
    describeMembers(fields, MEMBERS(_cashElement));
}

void StoreSuppliesLogic::makeOffers() {
    const auto data = DataManager::Instance();
    // Cash goes first, with its own template. Rows that aren't open get no card at all, rather
    // than a locked one.
    for (const auto& [id, row] : data->StoreOfferCurrencyEntriesDataMap)
        if (isOpen(*row)) addOffer(id, _cashElement);
    for (const auto& [id, row] : data->StoreOfferConsumableEntriesDataMap)
        if (isOpen(*row)) addOffer(id);
}

void StoreGemsLogic::describe(Fields& fields) {
    StoreScrollViewLogic::describe(fields);
    describeMembers(fields, MEMBERS(_storeHCAdsOffer));
}

void StoreGemsLogic::makeOffers() {
    const auto data = DataManager::Instance();
    const auto storyStep = data->GeneralDataMap.get(GeneralDataEntriesId::MainMissionForVideoAdInShop);
    // Comes before the question to IAPManager, so the video stays on offer while products for
    // money can't be shown. Without the table's row there is no video card.
    if (storyStep && profile().MainNarrativeThread >= storyStep->Intvalue) addOffer("videoAd", _storeHCAdsOffer);
    if (!IAPManager::Instance()->IsInitialized())
        return GameLog::LogWarning(
            "[IAPManager] In StoreScrollViewLogic, IAPManager is not initalized so products will not be shown.");
    // OnIapOfferSuccess hides a card by the same canOfferIapProduct test, so a pack that is used
    // up isn't made again here.
    for (const auto& [id, row] : data->StoreOfferCurrencyIAPEntriesDataMap)
        if (isOpen(*row) && profile().canOfferIapProduct(*row)) addOffer(id);
}

}  // namespace game

/*
 * Picks the store tab and the offer to focus for what the player lacks. SeekMoneyFor works out the
 * missing sum and has packOfGems or packOfCash run the offers through a PackChoice;
 * sellingMoneyFor wraps this in a new model with the other tabs disabled. SeekMoreOf focuses on a
 * consumable instead, without any sum.
 */
#include "game/ui/models/store_scene_model.h"

#include "game/backend/bridge/game_data.h"
#include "game/boosts/consumable_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

/// The smallest of the packs, which come in order, that brings as much; else the last one. None without any.
class PackChoice {
public:
    explicit PackChoice(int missing) : missing_(missing) {}
    void add(const std::string& id, int amount) {
        // With 120 missing and packs of 50, 100, 200 and 500, the choice moves from 50 to 100 to
        // 200 and stays there. The id check lets the first pack in even when nothing is missing.
        if (amount_ >= missing_ && !id_.empty()) return;
        id_ = id;
        amount_ = amount;
    }
    const std::string& id() const { return id_; }

private:
    int missing_, amount_ = 0;
    std::string id_;
};

std::string packOfGems(int missing) {
    const auto data = DataManager::Instance();
    PackChoice choice(missing);
    // Only offers with a single content row count, since its value is read as the whole amount.
    for (const auto& [id, offer] : data->StoreOfferCurrencyIAPEntriesDataMap)
        if (const auto contents = data->StoreOfferCurrencyQORVEntriesDataMap.get(offer->Iapid); contents.size() == 1)
            choice.add(id, std::stoi(contents.front()->value));
    return choice.id();
}

std::string packOfCash(int missing) {
    PackChoice choice(missing);
    const int level = ProfileManager::Instance()->LocalProfileData->PlayerRankAndLevel->Level;
    // Packs above the player's level are left out, so the fallback is the last one the level
    // allows.
    for (const auto& [id, offer] : DataManager::Instance()->StoreOfferCurrencyEntriesDataMap)
        if (level >= offer->Reputationminumum) choice.add(id, offer->Amountreturn);
    return choice.id();
}

}  // namespace

std::shared_ptr<StoreSceneModel> StoreSceneModel::sellingMoneyFor(GameBundle::Price price,
                                                                  Ref<HospitalMainViewController> hospital,
                                                                  std::function<void()> onBack) {
    const auto store = std::make_shared<StoreSceneModel>();
    store->hospitalController = hospital;
    store->SeekMoneyFor(price);
    store->disableOtherTabs = true;
    store->OnBackTransitionAction = std::move(onBack);
    return store;
}

StoreTabsType StoreSceneModel::tabOf(CurrencyTypes currency) {
    return currency == CurrencyTypes::HardCurrency ? StoreTabsType::Currencies : StoreTabsType::Consumables;
}

void StoreSceneModel::SeekMoneyFor(GameBundle::Price price) {
    storeInitTab = tabOf(price.currency);
    const auto wallet = GameData::Currencies()->get(price.currency);
    // A currency without a wallet entry counts as 0. A price of 300 with 120 owned leaves 180.
    const int missing = price.price - (wallet ? wallet->CurrentAmount() : 0);
    offerToFocus = price.currency == CurrencyTypes::HardCurrency ? packOfGems(missing) : packOfCash(missing);
}

void StoreSceneModel::SeekMoreOf(ConsumableType type) {
    storeInitTab = StoreTabsType::Consumables;
    const auto offers = ConsumableManager::Instance()->GetConsumablesByType(type);
    // Without offers for the type, offerToFocus keeps its former value.
    if (!offers.empty()) offerToFocus = offers.front()->Offerid;
}

}  // namespace game

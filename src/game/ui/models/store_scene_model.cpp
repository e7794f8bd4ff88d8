#include "game/ui/models/store_scene_model.h"

#include "game/boosts/consumable_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/store_offer_tables.h"

namespace game {
namespace {

/// None for a store without one.
std::string firstGems() {
    const auto data = DataManager::Instance();
    for (const auto& [id, offer] : data->StoreOfferCurrencyIAPEntriesDataMap)
        if (data->StoreOfferCurrencyQORVEntriesDataMap.get(offer->Iapid).size() == 1) return id;
    return "";
}

/// None for a store without any.
std::string firstCash() {
    const auto& packs = DataManager::Instance()->StoreOfferCurrencyEntriesDataMap;
    return packs.begin() == packs.end() ? "" : (*packs.begin()).first;
}

}  // namespace

std::shared_ptr<StoreSceneModel> StoreSceneModel::sellingOnly(CurrencyTypes missing,
                                                              Ref<HospitalMainViewController> hospital,
                                                              std::function<void()> onBack) {
    const auto store = std::make_shared<StoreSceneModel>();
    store->hospitalController = hospital;
    store->SeekMoreOf(missing);
    store->disableOtherTabs = true;
    store->OnBackTransitionAction = std::move(onBack);
    return store;
}

StoreTabsType StoreSceneModel::tabOf(CurrencyTypes currency) {
    return currency == CurrencyTypes::HardCurrency ? StoreTabsType::Currencies : StoreTabsType::Consumables;
}

void StoreSceneModel::SeekMoreOf(CurrencyTypes currency) {
    storeInitTab = tabOf(currency);
    offerToFocus = currency == CurrencyTypes::HardCurrency ? firstGems() : firstCash();
}

void StoreSceneModel::SeekMoreOf(ConsumableType type) {
    storeInitTab = StoreTabsType::Consumables;
    const auto offers = ConsumableManager::Instance()->GetConsumablesByType(type);
    offerToFocus = offers.empty() ? "" : offers.front()->Offerid;
}

}  // namespace game

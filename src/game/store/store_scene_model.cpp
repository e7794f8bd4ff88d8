/*
 * Points the store at the tab and the card where more of a currency or a consumable is sold. Both
 * overloads overwrite the same two fields, so the last call counts.
 */
#include "game/store/store_scene_model.h"

#include "game/data/data_manager.h"
#include "game/data/store_offer_tables.h"
#include "game/store/consumable_manager.h"

namespace game {

void StoreSceneModel::SeekMoreOf(CurrencyTypes currency) {
    const bool isHard = currency == CurrencyTypes::HardCurrency;
    storeInitTab = isHard ? StoreTabsType::Currencies : StoreTabsType::Consumables;
    offerToFocus.clear();
    const auto& packs = DataManager::Instance()->StoreOfferCurrencyEntriesDataMap;
    // On a shelf of nothing but gems there is no need to mark one.
    if (!isHard && packs.begin() != packs.end()) offerToFocus = (*packs.begin()).first;
}

void StoreSceneModel::SeekMoreOf(ConsumableType type) {
    storeInitTab = StoreTabsType::Consumables;
    const auto offers = ConsumableManager::Instance()->GetConsumablesByType(type);
    // The first offer stands for its type; without any, the focus of an earlier call is wiped.
    offerToFocus = offers.empty() ? "" : offers.front()->Offerid;
}

}  // namespace game

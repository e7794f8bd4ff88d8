/*
 * Tells how many of a consumable the player has and how much one gives, and uses them up one at a
 * time. It keeps no counts itself: they come from the player's items, and the effect from the
 * store's offers.
 */
#include "game/store/consumable_manager.h"

#include "engine/scene/component_types.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/conventions/constants.h"
#include "game/data/data_manager.h"
#include "game/data/store_offer_tables.h"
#include "game/hospital/simulation/perks_helper.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

const Registered<ConsumableManager> registered;

}  // namespace

int ConsumableManager::GetEnergyItemAmount(ConsumableType type) const {
    const auto item = GameData::Items()->get(type);
    return item ? item->FetchNewestBalance() : 0;
}

int ConsumableManager::GetEnergyItemAmountRecovered(ConsumableType type) const {
    const auto& offers = DataManager::Instance()->StoreOfferConsumableEntriesDataMap;
    // The first offer of this type in the map's order decides; without one the result is 0,
    // whatever the perk adds.
    const auto offer =
        std::ranges::find_if(offers, [&](const auto& each) { return each.second->CONSUMABLETYPE == type; });
    if (offer == offers.end()) return 0;
    const float bonus = PerksHelper::GetPerkBonus(DepartmentPerksIds::AdditionalEnergyOnSupplies);
    // The perk adds a flat amount, not a share. Halves go to the even number by default: 20 with a
    // bonus of 2.5 gives 22.
    return static_cast<int>(std::lrint(offer->second->Effectamount + bonus));
}

void ConsumableManager::SetConsumableUse(ConsumableType type, std::function<void(const PlayerItemData&)> onUsed) {
    const auto item = GameData::Items()->get(type);
    if (!item || item->CurrentAmount() <= 0) return;
    item->Balance(-1, Constants::QORV_CONSUMABLEUSE, Constants::QORV_ITEMUSE, Constants::REASON_CONSUMABLE, "", onUsed);
}

}  // namespace game

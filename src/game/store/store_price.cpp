#include "game/store/store_price.h"

#include "game/backend/bridge/game_data.h"
#include "game/data/gacha_tables.h"
#include "game/hospital/simulation/perks_helper.h"

#include <algorithm>
#include <cmath>

namespace game {

StorePrice StorePrice::of(const GameBundle& bundle) {
    const auto [price, currency] = bundle.BundlePrice();
    return {price, price, currency};
}

StorePrice StorePrice::of(const GachaBoxesData& box, const GameBundle& bundle) {
    StorePrice price = of(bundle);
    if (price.currency != CurrencyTypes::HardCurrency) {
        const double share = 1 - PerksHelper::GetPerkBonus(DepartmentPerksIds::SupplyDiscount);
        price.toPay = static_cast<int>(std::lrint(share * price.full));
    }
    if (box.Issale) price.toPay = std::min(price.toPay, box.Salecost);
    price.toPay = std::clamp(price.toPay, 0, price.full);
    return price;
}

bool StorePrice::canBePaid() const {
    const auto wallet = GameData::Currencies()->get(currency);
    return wallet && wallet->FetchNewestBalance() >= toPay;
}

}  // namespace game

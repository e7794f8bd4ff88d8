/*
 * Works out what an offer costs in three steps, full, afterPerks and toPay, so that callers can
 * show each of them. The overloads for boxes and rooms start from the plain bundle, whose three
 * amounts are equal, and then replace what perks or a sale change.
 */
#include "game/store/store_price.h"

#include "game/backend/bridge/game_data.h"
#include "game/boosts/perks_helper.h"
#include "game/data/naming.h"
#include "game/data/rows/gacha_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

// A share of 0.15 on 99 gives 84.15, thus 84. A share above 1 ends at 0 and a negative one leaves
// the price as it is; the price itself must not be negative, or the bounds of the clamp would
// cross.
int reducedBy(double share, int price) {
    return std::clamp(static_cast<int>(std::lrint((1 - share) * price)), 0, price);
}

}  // namespace

StorePrice StorePrice::of(const GameBundle& bundle, bool isSale) {
    const auto [price, currency] = bundle.BundlePrice();
    return {.full = price, .afterPerks = price, .toPay = price, .currency = currency, .isSale = isSale};
}

StorePrice StorePrice::of(const GachaBoxesData& box, const GameBundle& bundle) {
    StorePrice price = of(bundle, box.Issale);
    price.afterPerks = reducedBy(GetPerkDiscount(price.currency), price.full);
    // With 100 in full, perks of 10% and a sale cost of 95, the player pays 90.
    price.toPay = box.Issale ? std::clamp(box.Salecost, 0, price.afterPerks) : price.afterPerks;
    return price;
}

StorePrice StorePrice::of(const StoreOfferDepartmentsEntriesData& room, int ownedAmount) {
    const auto bundle =
        GameData::Bundles()->get(Naming::Conventions::DepartmentStoreId(room.DEPARTMENTTYPE, ownedAmount));
    if (!bundle) return {};
    StorePrice price = of(*bundle);
    price.toPay = DepartmentGridLogic::GetDepartmentCost(room.DEPARTMENTTYPE, ownedAmount);
    // Outside a sale both amounts are equal, so percentOff() is 0. In one, 1000 in full with perks
    // of 10% and a cost of 720 compares 900 with 720: 20% off.
    price.afterPerks =
        room.Issale ? reducedBy(PerksHelper::GetPerkBonus(DepartmentPerksIds::LowerDepartmentBuildCost), price.full)
                    : price.toPay;
    // A sale may be for only some rooms of a kind.
    price.isSale = price.percentOff() > 0;
    return price;
}

double StorePrice::GetPerkDiscount(CurrencyTypes costType) {
    return costType == CurrencyTypes::HardCurrency ? 0 : PerksHelper::GetPerkBonus(DepartmentPerksIds::SupplyDiscount);
}

int StorePrice::percentOff() const {
    return afterPerks > 0 ? static_cast<int>(std::lround((afterPerks - toPay) * 100.0 / afterPerks)) : 0;
}

bool StorePrice::canBePaid() const {
    const auto wallet = GameData::Currencies()->get(currency);
    return wallet && wallet->FetchNewestBalance() >= toPay;
}

}  // namespace game

/*
 * Buys a bundle that costs the player less than its full price, as a chain of callbacks: credit
 * the difference, check the balance again, then pay the full price or take the credit back.
 */
#include "game/hospital/simulation/grid/discounted_purchase.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/sdk/player_data_update_reasons.h"

namespace game {

bool DiscountedPurchase::start(std::function<void()> onBought) const {
    const auto bundle = GameData::Bundles()->get(bundleId);
    if (!bundle) return false;
    const auto [price, currencyType] = bundle->BundlePrice();
    const auto currency = GameData::Currencies()->get(currencyType);
    if (currency->CurrentAmount() < cost) return false;
    const auto buy = [*this, bundle, onBought] {
        bundle->Buy(reason, location, details, "", [onBought](const auto&) { onBought(); });
    };
    // With a price of 100 and a cost of 80, 20 is credited, so a balance of 80 just covers the
    // purchase.
    const int discount = price - cost;
    if (discount == 0) {
        buy();
        return true;
    }
    const auto giveDiscount = [*this, currency](int amount, GameCurrency::Action onGiven) {
        currency->Balance(amount, PlayerDataUpdateReasons::BonusFeatures, location, details + "_Perk", "", onGiven);
    };
    giveDiscount(discount, [=, needed = price](const auto&) {
        // The money may have gone elsewhere meanwhile.
        if (currency->FetchCurrentBalance() >= needed)
            buy();
        else
            giveDiscount(-discount, nullptr);
    });
    // Only says that the purchase has begun; `onBought` may still never run.
    return true;
}

}  // namespace game

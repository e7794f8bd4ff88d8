#pragma once

#include "game/backend/bridge/game_currency.h"
#include "game/backend/bridge/game_gacha.h"

#include <string>
#include <vector>

namespace game {

NAMED_ENUM(GameBundleItemType, ITEM, CURRENCY, GACHA)

/// A bundle is goods with a price, which the publisher sells together: every price in the game is that of a bundle.
class GameBundle : public BaseGameData<TarvoBundleData, PlayerDataUpdatedData> {
public:
    struct GameBundlePrice {
        int CurrencyId = 0;
        int Value = 0;
        Ref<GameCurrency> Currency() const;
    };
    struct GameBundleItem {
        int Id = 0;
        GameBundleItemType Type{};
        int Amount = 0;
        Ref<GameCurrency> Currency() const;
        Ref<GameItem> Item() const;
    };
    struct Price {
        int price = 0;
        CurrencyTypes currency = CurrencyTypes::SoftCurrency;
    };

    const std::vector<GameBundlePrice>& Prices() const { return _prices; }
    const std::vector<GameBundleItem>& Items() const { return _items; }
    /// Whether the player can pay for the bundle.
    bool Buyable() const;
    /// What the player is shown: the first price, or 0 for what is free.
    Price BundlePrice() const;

    /// `OnResolve` runs once when the goods are the player's, `OnRefuse` when the publisher refuses.
    void Buy(const std::string& reason, const std::string& location, const std::string& reasonDetails = "",
             const std::string& transactionId = "", Action OnResolve = nullptr,
             std::function<void()> OnRefuse = nullptr);
    /// Whether the player has asked for the bundle, and the publisher hasn't answered yet.
    bool IsBeingBought() const { return !_requests.isEmpty(); }
    /// Buys, and opens every box (gacha) among the goods. `OnGachaResolve` runs for each. Boxes that are still closed
    /// when the game is killed are opened at the next start.
    void BuyAndOpenGacha(const std::string& reason, const std::string& location, const std::string& reasonDetails,
                         const std::string& transactionId, Action OnBundleResolve,
                         GameGacha::PrizeAction OnGachaResolve, std::function<void()> OnRefuse = nullptr);

    /// Whether the update changes just what a purchase of this bundle changes.
    bool Equals(const PlayerDataUpdatedData& update) const { return update.hasChangesOf(_equivalentUpdatedData); }
    /// Whether the request is a purchase of this bundle whose answer is still to come.
    bool hasAsked(int request) const { return _requests.contains(request); }

    void mirror(const TarvoBundleData& record) override;

private:
    PlayerDataUpdatedData CreateEquivalentUpdatedData() const;

    std::vector<GameBundlePrice> _prices;
    std::vector<GameBundleItem> _items;
    PlayerDataUpdatedData _equivalentUpdatedData;
};

}  // namespace game

#include "game/backend/bridge/game_bundle.h"

#include "game/backend/bridge/game_data.h"

#include <algorithm>

namespace game {
namespace {

/// Each expected record has its like, and there are no others.
template <class Record, class IsSame>
bool matches(const std::vector<Record>& expected, const std::vector<Record>& found, IsSame isSame) {
    return expected.size() == found.size() && std::ranges::all_of(expected, [&](const Record& one) {
               return std::ranges::any_of(found, [&](const Record& other) { return isSame(one, other); });
           });
}

}  // namespace

Ref<GameCurrency> GameBundle::GameBundlePrice::Currency() const { return GameData::Currencies()->get(CurrencyId); }
Ref<GameCurrency> GameBundle::GameBundleItem::Currency() const { return GameData::Currencies()->get(Id); }
Ref<GameItem> GameBundle::GameBundleItem::Item() const { return GameData::Items()->get(Id); }

bool GameBundle::Buyable() const {
    return std::ranges::all_of(
        _prices, [](const GameBundlePrice& price) { return price.Currency()->CurrentAmount() >= price.Value; });
}

GameBundle::Price GameBundle::BundlePrice() const {
    if (_prices.empty()) return {};
    return {_prices.front().Value, _prices.front().Currency()->CurrencyType()};
}

void GameBundle::Buy(const std::string& reason, const std::string& location, const std::string& reasonDetails,
                     const std::string& transactionId, Action OnResolve) {
    Task(std::move(OnResolve));
    Tarvo::PlayerData().BuyBundle(Data.id, reason, location, reasonDetails, transactionId);
}

void GameBundle::BuyAndOpenGacha(const std::string& reason, const std::string& location,
                                 const std::string& reasonDetails, const std::string& transactionId,
                                 Action OnBundleResolve, GameGacha::PrizeAction OnGachaResolve) {
    const auto openBoxes = [=](const PlayerDataUpdatedData& updatedData) {
        if (OnBundleResolve) OnBundleResolve(updatedData);
        for (const PlayerItemData& item : updatedData.items)
            if (item.isGacha) GameData::Gachas()->get(item.id)->Open(reason, location, reasonDetails, OnGachaResolve);
    };
    Buy(reason, location, reasonDetails, transactionId, openBoxes);
}

bool GameBundle::Equals(const PlayerDataUpdatedData& updatedData) const {
    const auto isSameCurrency = [](const PlayerCurrencyData& one, const PlayerCurrencyData& other) {
        return one.id == other.id && one.delta == other.delta;
    };
    const auto isSameItem = [](const PlayerItemData& one, const PlayerItemData& other) {
        return one.id == other.id && one.delta == other.delta && one.isGacha == other.isGacha;
    };
    return matches(_equivalentUpdatedData.currencies, updatedData.currencies, isSameCurrency) &&
           matches(_equivalentUpdatedData.items, updatedData.items, isSameItem);
}

void GameBundle::mirror(const TarvoBundleData& record) {
    BaseGameData::mirror(record);
    _prices.clear();
    for (const TarvoBundlePriceData& price : record.prices) _prices.push_back({price.currencyId, price.value});
    _items.clear();
    for (const TarvoBundleItemData& item : record.items)
        _items.push_back({item.id, enumValue<GameBundleItemType>(item.type).value(), item.amount});
    _equivalentUpdatedData = CreateEquivalentUpdatedData();
}

PlayerDataUpdatedData GameBundle::CreateEquivalentUpdatedData() const {
    PlayerDataUpdatedData update;
    const auto addCurrency = [&](int id, int delta) {
        PlayerCurrencyData& currency = update.currencies.emplace_back();
        currency.id = id;
        currency.delta = delta;
    };
    for (const GameBundlePrice& price : _prices) addCurrency(price.CurrencyId, -price.Value);
    for (const GameBundleItem& content : _items) {
        if (content.Type != GameBundleItemType::CURRENCY) {
            PlayerItemData& item = update.items.emplace_back();
            item.id = content.Id;
            item.delta = content.Amount;
            item.isGacha = content.Type == GameBundleItemType::GACHA;
            continue;
        }
        // What is paid and given in the same currency is told as one change.
        const auto known = std::ranges::find(update.currencies, content.Id, &PlayerCurrencyData::id);
        if (known == update.currencies.end())
            addCurrency(content.Id, content.Amount);
        else
            known->delta += content.Amount;
    }
    return update;
}

}  // namespace game

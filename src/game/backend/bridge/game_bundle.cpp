/*
 * Turns a catalogue record into prices and goods, and buys them by request. mirror() also works
 * out the change that a purchase would make, which Buy() hands over as the expected answer and
 * Equals() compares with an update. Callbacks wait under the number of the request until the
 * answer comes.
 */
#include "game/backend/bridge/game_bundle.h"

#include "game/backend/bridge/game_data.h"

#include <algorithm>

namespace game {
Ref<GameCurrency> GameBundle::GameBundlePrice::Currency() const { return GameData::Currencies()->get(CurrencyId); }
Ref<GameCurrency> GameBundle::GameBundleItem::Currency() const { return GameData::Currencies()->get(Id); }
Ref<GameItem> GameBundle::GameBundleItem::Item() const { return GameData::Items()->get(Id); }

bool GameBundle::Buyable() const {
    // True without any prices: what is free can be had.
    return std::ranges::all_of(
        _prices, [](const GameBundlePrice& price) { return price.Currency()->CurrentAmount() >= price.Value; });
}

GameBundle::Price GameBundle::BundlePrice() const {
    if (_prices.empty()) return {};
    return {_prices.front().Value, _prices.front().Currency()->CurrencyType()};
}

void GameBundle::Buy(const std::string& reason, const std::string& location, const std::string& reasonDetails,
                     const std::string& transactionId, Action OnResolve, std::function<void()> OnRefuse) {
    const int given = Tarvo::PlayerData().BuyBundle(Data.id, reason, location, reasonDetails, transactionId);
    const int request =
        Tarvo::Answers().numberOf(given, ChangeAnswers::expecting(_equivalentUpdatedData, transactionId));
    // hasAsked() and IsBeingBought() look in here, and GameBundles finds the bundle of a numbered
    // answer by it.
    _requests.add(request, std::move(OnResolve), std::move(OnRefuse));
}

void GameBundle::BuyAndOpenGacha(const std::string& reason, const std::string& location,
                                 const std::string& reasonDetails, const std::string& transactionId,
                                 Action OnBundleResolve, GameGacha::PrizeAction OnGachaResolve,
                                 std::function<void()> OnRefuse) {
    // Runs after this method has returned, so it holds copies of the arguments. A gacha with a
    // delta of 2 is opened twice, after OnBundleResolve.
    const auto openBoxes = [=](const PlayerDataUpdatedData& updatedData) {
        if (OnBundleResolve) OnBundleResolve(updatedData);
        for (const PlayerItemData& item : updatedData.items)
            for (int box = 0; item.isGacha && box < item.delta; ++box)
                GameData::Gachas()->get(item.id)->Open(reason, location, reasonDetails, OnGachaResolve);
    };
    Buy(reason, location, reasonDetails, transactionId, openBoxes, std::move(OnRefuse));
}

void GameBundle::mirror(const TarvoBundleData& record) {
    BaseGameData::mirror(record);
    // The same bundle mirrors a record again at a later fetch, so the old prices and goods have to
    // go first.
    _prices.clear();
    for (const TarvoBundlePriceData& price : record.prices) _prices.push_back({price.currencyId, price.value});
    _items.clear();
    // value() throws for an unknown type, and the bundle then stays out of the collection, which
    // adds it only after mirror().
    for (const TarvoBundleItemData& item : record.items)
        _items.push_back({item.id, enumValue<GameBundleItemType>(item.type).value(), item.amount});
    // Comes last, as it reads the prices and goods just filled in.
    _equivalentUpdatedData = CreateEquivalentUpdatedData();
}

// A price of 50 for two items becomes -50 of the currency and +2 of the item.
PlayerDataUpdatedData GameBundle::CreateEquivalentUpdatedData() const {
    PlayerDataUpdatedData update;
    for (const GameBundlePrice& price : _prices) update.addCurrency(price.CurrencyId, -price.Value);
    for (const GameBundleItem& item : _items) {
        if (item.Type == GameBundleItemType::CURRENCY)
            update.addCurrency(item.Id, item.Amount);
        else
            update.addItem(item.Id, item.Amount, item.Type == GameBundleItemType::GACHA);
    }
    return update;
}

}  // namespace game

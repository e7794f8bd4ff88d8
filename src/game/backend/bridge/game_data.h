#pragma once

#include "game/backend/bridge/game_bundle.h"
#include "game/backend/bridge/game_currency.h"
#include "game/backend/bridge/game_data_collection.h"
#include "game/backend/bridge/game_gacha.h"
#include "game/backend/bridge/game_item.h"
#include "game/core/singleton.h"

#include <string>

namespace game {

class GameCurrencies : public GameDataCollectionHandler<GameCurrency> {
    void FetchUserData() override;
    void UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updateddata) override;
};

class GameItems : public GameDataCollectionHandler<GameItem> {
    void FetchUserData() override;
    void UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updateddata) override;
};

class GameBundles : public GameDataCollectionHandler<GameBundle> {
    void FetchUserData() override;
    void UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updateddata) override;
};

class GameGachas : public GameDataCollectionHandler<GameGacha> {
    void FetchUserData() override;
    void UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updateddata) override;
};

/// The player's goods and the publisher's offers, as the publisher's books have them.
///
/// The game never counts by itself: it asks for a change, and the new amounts are there when the publisher has
/// answered. `GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->Balance(50, reason, location);`
class GameData : public Singleton<GameData> {
public:
    void describe(Fields& fields) override;

    // Each collection is none as long as there are no managers
    static Ref<GameCurrencies> Currencies();
    static Ref<GameItems> Items();
    static Ref<GameBundles> Bundles();
    static Ref<GameGachas> Gachas();

    /// Whether all four collections have the catalogue. Nobody can ask for a change before that.
    static bool isReady();

    static void StartListening();
    static void StopListening();

private:
    Ref<GameCurrencies> _currencies;
    Ref<GameItems> _items;
    Ref<GameBundles> _bundles;
    Ref<GameGachas> _gachas;
};

}  // namespace game

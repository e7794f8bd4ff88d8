#pragma once

#include "game/backend/sdk/tarvo_records.h"

#include <string>
#include <vector>

namespace game {

class TarvoImplementationBase;

/// The player's currencies as the publisher's books had them last. Changes are only sent: the books decide, and
/// the game hears of it by `OnPlayerDataUpdated`. Each change answers with the number of its request, or 0.
class Wallet {
public:
    std::vector<PlayerCurrencyData> Currencies;

    int Add(int currencyId, int amount, const std::string& reason, const std::string& location,
            const std::string& reasonDetails = "", const std::string& transactionId = "") const;
    int Subtract(int currencyId, int amount, const std::string& reason, const std::string& location,
                 const std::string& reasonDetails = "", const std::string& transactionId = "") const;
};

/// The player's items and boxes of prizes (gachas), which are kept and changed as the `Wallet` is.
class Inventory {
public:
    std::vector<PlayerItemData> Items;

    int Add(int itemId, int amount, const std::string& reason, const std::string& location,
            const std::string& reasonDetails = "", const std::string& transactionId = "") const;
    int Subtract(int itemId, int amount, const std::string& reason, const std::string& location,
                 const std::string& reasonDetails = "", const std::string& transactionId = "") const;
};

/// All that the player has in the publisher's books.
class PlayerDataHelper {
public:
    PlayerDataHelper() = default;
    explicit PlayerDataHelper(const TarvoImplementationBase& Instance) { RefreshData(Instance); }

    /// Reads wallet and inventory again.
    void RefreshData(const TarvoImplementationBase& Instance);
    /// Reads them again from `Tarvo::Instance()`.
    void UpdatePlayerData();
    void AddDataToHelper(std::vector<PlayerCurrencyData> walletCurrencies, std::vector<PlayerItemData> inventoryItems);

    const game::Wallet& Wallet() const { return _wallet; }
    const game::Inventory& Inventory() const { return _inventory; }

    /// -1 when the wallet has no such currency.
    int GetCurrencyBalance(int currencyId) const;
    /// -1 when the inventory has no such item.
    int GetItemAmount(int itemId) const;
    bool InventoryHasItem(int itemId) const;
    std::vector<PlayerItemData> GetGachas() const;

    int BuyBundle(int bundleId, const std::string& reason, const std::string& location,
                  const std::string& reasonDetails = "", const std::string& transactionId = "") const;
    int OpenGacha(int gachaId, const std::string& reason, const std::string& location,
                  const std::string& reasonDetails = "", const std::string& transactionId = "") const;

private:
    game::Wallet _wallet;
    game::Inventory _inventory;
};

}  // namespace game

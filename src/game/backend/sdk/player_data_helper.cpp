/*
 * Keeps a local copy of the player's wallet and inventory and answers questions from it, while
 * changes go straight to `Tarvo::Instance()`. Reading and changing are separate paths: a change
 * leaves the copy as it was, and only `RefreshData` or `AddDataToHelper` replaces it.
 */
#include "game/backend/sdk/player_data_helper.h"

#include "game/backend/sdk/json_helper.h"
#include "game/backend/sdk/tarvo.h"

#include <algorithm>
#include <iterator>
#include <optional>

namespace game {
namespace {

/// An empty one when the services send none.
template <class Record>
Record recordIn(const std::string& text) {
    // The optional tells a missing record from a present one. A missing wallet becomes a
    // `WalletData` without currencies, so the caller needs no case of its own.
    return JsonHelper::getObjectFromJson<std::optional<Record>>(text).value_or(Record{});
}

}  // namespace

// Leaves `Currencies` alone: with 100 held, adding 50 still shows a balance of 100 until the data
// is read again. The number returned is that of the request, not a new balance.
int Wallet::Add(int currencyId, int amount, const std::string& reason, const std::string& location,
                const std::string& reasonDetails, const std::string& transactionId) const {
    return Tarvo::Instance()->AddCurrencyToWallet(currencyId, amount, reason, location, reasonDetails, transactionId);
}

int Wallet::Subtract(int currencyId, int amount, const std::string& reason, const std::string& location,
                     const std::string& reasonDetails, const std::string& transactionId) const {
    return Tarvo::Instance()->SubtractCurrencyFromWallet(currencyId, amount, reason, location, reasonDetails,
                                                         transactionId);
}

int Inventory::Add(int itemId, int amount, const std::string& reason, const std::string& location,
                   const std::string& reasonDetails, const std::string& transactionId) const {
    return Tarvo::Instance()->AddItemToInventory(itemId, amount, reason, location, reasonDetails, transactionId);
}

int Inventory::Subtract(int itemId, int amount, const std::string& reason, const std::string& location,
                        const std::string& reasonDetails, const std::string& transactionId) const {
    return Tarvo::Instance()->SubtractItemFromInventory(itemId, amount, reason, location, reasonDetails, transactionId);
}

void PlayerDataHelper::RefreshData(const TarvoImplementationBase& Instance) {
    const std::string wallet = Instance.GetWalletFromSdk();
    const std::string inventory = Instance.GetInvetoryFromSdk();
    // If either text is missing, both old lists stay, so a new wallet is never paired with an old
    // inventory.
    if (wallet.empty() || inventory.empty()) return;
    // Both records are read before the call, so if one of them throws, neither list has changed.
    AddDataToHelper(recordIn<WalletData>(wallet).currencies, recordIn<InventoryData>(inventory).items);
}

// The instance is dereferenced, so it must exist by now.
void PlayerDataHelper::UpdatePlayerData() { RefreshData(*Tarvo::Instance()); }

// Replaces both lists rather than adding to them; references into the old ones end here.
void PlayerDataHelper::AddDataToHelper(std::vector<PlayerCurrencyData> walletCurrencies,
                                       std::vector<PlayerItemData> inventoryItems) {
    _wallet.Currencies = std::move(walletCurrencies);
    _inventory.Items = std::move(inventoryItems);
}

int PlayerDataHelper::GetCurrencyBalance(int currencyId) const {
    const auto found = std::ranges::find(_wallet.Currencies, currencyId, &PlayerCurrencyData::id);
    // -1 keeps a currency that isn't listed apart from one with a balance of 0.
    return found == _wallet.Currencies.end() ? -1 : found->currentBalance;
}

int PlayerDataHelper::GetItemAmount(int itemId) const {
    const auto found = std::ranges::find(_inventory.Items, itemId, &PlayerItemData::id);
    return found == _inventory.Items.end() ? -1 : found->amount;
}

// An item listed with amount 0 still counts as had; only -1, for one not listed, or another
// negative amount gives false.
bool PlayerDataHelper::InventoryHasItem(int itemId) const { return GetItemAmount(itemId) >= 0; }

// Answers with copies, so they don't follow later refreshes.
std::vector<PlayerItemData> PlayerDataHelper::GetGachas() const {
    std::vector<PlayerItemData> boxes;
    std::ranges::copy_if(_inventory.Items, std::back_inserter(boxes), &PlayerItemData::isGacha);
    return boxes;
}

int PlayerDataHelper::BuyBundle(int bundleId, const std::string& reason, const std::string& location,
                                const std::string& reasonDetails, const std::string& transactionId) const {
    return Tarvo::Instance()->BuyBundle(bundleId, reason, location, reasonDetails, transactionId);
}

int PlayerDataHelper::OpenGacha(int gachaId, const std::string& reason, const std::string& location,
                                const std::string& reasonDetails, const std::string& transactionId) const {
    return Tarvo::Instance()->OpenGacha(gachaId, reason, location, reasonDetails, transactionId);
}

}  // namespace game

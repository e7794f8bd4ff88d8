/*
 * Fills the four collections from the catalogue and passes the publisher's changes to the entries
 * concerned, while GameData gives access to them all. Currencies, items and boxes are routed by
 * id, bundles by request or contents. A box is an entry both among the items and among the gachas,
 * as two objects with their own counts, so both collections take in its changes and recount it.
 */
#include "game/backend/bridge/game_data.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

#include <ranges>

namespace game {
namespace {

const Registered<GameCurrencies> registeredCurrencies;
const Registered<GameItems> registeredItems;
const Registered<GameBundles> registeredBundles;
const Registered<GameGachas> registeredGachas;
const Registered<GameData> registered;

// A view into the list, not a copy, so the list must outlive its use.
auto boxesOf(const auto& items) {
    return items | std::views::filter([](const auto& item) { return item.isGacha; });
}

/// The answer to an opening tells of the prize alone, not of the box that is gone.
void recountBoxes(const auto& collection) {
    for (const auto& [id, item] : collection.Data())
        if (item->Data.isGacha) item->FetchCurrentBalance();
}

}  // namespace

void GameCurrencies::FetchUserData() { collect(Tarvo::GameData().Currencies()); }
void GameCurrencies::UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updateddata) {
    route(updateddata.currencies, "Currency", reason, updateddata.request);
}

void GameItems::FetchUserData() { collect(Tarvo::GameData().Items()); }
void GameItems::UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updateddata) {
    route(updateddata.items, "Item", reason, updateddata.request);
    recountBoxes(*this);
}

void GameBundles::FetchUserData() { collect(Tarvo::GameData().Bundles()); }
void GameBundles::UpdateBalances(const std::string& /*reason*/, const PlayerDataUpdatedData& updateddata) {
    for (const auto& [id, bundle] : Data()) {
        // A numbered answer goes only to a bundle that asked, even if another has the same price
        // and goods. With number 0 only the contents can tell, so every bundle that they fit is
        // told.
        const bool isItsPurchase =
            updateddata.request == 0 ? bundle->Equals(updateddata) : bundle->hasAsked(updateddata.request);
        if (!isItsPurchase) continue;
        GameLog::Log("[BACKEND] Balance updated for Bundle {}", bundle->Data.name);
        bundle->BalanceUpdated(updateddata, updateddata.request);
    }
}

void GameGachas::FetchUserData() { collect(boxesOf(Tarvo::GameData().Items())); }
void GameGachas::UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updateddata) {
    route(boxesOf(updateddata.items), "Gacha", reason, updateddata.request);
    recountBoxes(*this);
}

// ---- All together ----

void GameData::describe(Fields& fields) { describeMembers(fields, MEMBERS(_currencies, _items, _bundles, _gachas)); }

Ref<GameCurrencies> GameData::Currencies() { return Instance() ? Instance()->_currencies : nullptr; }
Ref<GameItems> GameData::Items() { return Instance() ? Instance()->_items : nullptr; }
Ref<GameBundles> GameData::Bundles() { return Instance() ? Instance()->_bundles : nullptr; }
Ref<GameGachas> GameData::Gachas() { return Instance() ? Instance()->_gachas : nullptr; }

bool GameData::isReady() {
    // Instance() comes first: without it the collections are none.
    return Instance() && Currencies()->isReady() && Items()->isReady() && Bundles()->isReady() && Gachas()->isReady();
}

// Starts each collection over: it isn't ready until it has taken over the catalogue again, and it
// forgets the requests under way.
void GameData::StartListening() {
    if (!Instance()) return;
    Currencies()->StartListening();
    Items()->StartListening();
    Bundles()->StartListening();
    Gachas()->StartListening();
}

void GameData::StopListening() {
    if (!Instance()) return;
    Currencies()->StopListening();
    Items()->StopListening();
    Bundles()->StopListening();
    Gachas()->StopListening();
}

}  // namespace game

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

auto boxesOf(const auto& items) {
    return items | std::views::filter([](const auto& item) { return item.isGacha; });
}

/// Nobody tells that an opened box is gone.
void recountBoxes(const auto& collection) {
    for (const auto& [id, item] : collection.Data())
        if (item->Data.isGacha) item->FetchCurrentBalance();
}

}  // namespace

void GameCurrencies::FetchUserData() { collect(Tarvo::GameData().Currencies()); }
void GameCurrencies::UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updateddata) {
    route(updateddata.currencies, "currency", reason);
}

void GameItems::FetchUserData() { collect(Tarvo::GameData().Items()); }
void GameItems::UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updateddata) {
    route(updateddata.items, "item", reason);
    recountBoxes(*this);
}

void GameBundles::FetchUserData() { collect(Tarvo::GameData().Bundles()); }
void GameBundles::UpdateBalances(const std::string& /*reason*/, const PlayerDataUpdatedData& updateddata) {
    for (const auto& [id, bundle] : Data()) {
        if (!bundle->Equals(updateddata)) continue;
        GameLog::Log("[BACKEND] Balance updated for Bundle {}", bundle->Data.name);
        bundle->BalanceUpdated(updateddata);
    }
}

// ---- Boxes ----

void GameGachas::FetchUserData() { collect(boxesOf(Tarvo::GameData().Items())); }
void GameGachas::UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updateddata) {
    route(boxesOf(updateddata.items), "gacha", reason);
    recountBoxes(*this);
}

void GameGachas::Open(Opening opening) {
    _openings.push_back(std::move(opening));
    if (_openings.size() == 1) openFirst();
}

void GameGachas::openFirst() {
    const Opening& opening = _openings.front();
    opening.gacha->Task(opening.OnGachaResolve);
    // Added anew, it is told of the prize after all balances are up to date.
    Tarvo::Instance()->OnPlayerDataUpdated.add(this, &GameGachas::OnGachaContentReceived);
    Tarvo::PlayerData().OpenGacha(opening.gacha->Data.id, opening.reason, opening.location, opening.reasonDetails);
}

void GameGachas::openNext() {
    Tarvo::Instance()->OnPlayerDataUpdated.remove(this, &GameGachas::OnGachaContentReceived);
    _openings.pop_front();
    if (!_openings.empty()) openFirst();
}

void GameGachas::OnGachaContentReceived(const std::string& reason, const PlayerDataUpdatedData& updateddata) {
    const Ref<GameGacha> gacha = _openings.front().gacha;
    const GameGachaContent* prize = gacha->findPrize(updateddata);
    if (!prize) {
        GameLog::Log("[BACKEND] Couldn't find expected gacha in PlayerDataUpdatedData {}: {}", gacha->Data.name,
                     reason);
        return;
    }
    gacha->reportPrize(updateddata, *prize);
    openNext();
}

void GameGachas::forgetActions() {
    GameDataCollectionHandler::forgetActions();
    if (_openings.empty()) return;
    _openings.front().gacha->forgetPrizeActions();
    openNext();
}

// ---- All together ----

void GameData::describe(Fields& fields) {
    fields("_currencies", _currencies);
    fields("_items", _items);
    fields("_bundles", _bundles);
    fields("_gachas", _gachas);
}

Ref<GameCurrencies> GameData::Currencies() { return Instance() ? Instance()->_currencies : nullptr; }
Ref<GameItems> GameData::Items() { return Instance() ? Instance()->_items : nullptr; }
Ref<GameBundles> GameData::Bundles() { return Instance() ? Instance()->_bundles : nullptr; }
Ref<GameGachas> GameData::Gachas() { return Instance() ? Instance()->_gachas : nullptr; }

bool GameData::isReady() {
    return Instance() && Currencies()->isReady() && Items()->isReady() && Bundles()->isReady() && Gachas()->isReady();
}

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

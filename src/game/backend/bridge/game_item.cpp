#include "game/backend/bridge/game_item.h"

#include <algorithm>

namespace game {

bool GameItem::HasItem() const { return Tarvo::PlayerData().InventoryHasItem(Data.id); }

// What the player doesn't have isn't listed at all.
int GameItem::CurrentAmount() const { return std::max(_currentAmount, 0); }

int GameItem::FetchCurrentBalance() {
    _currentAmount = Tarvo::PlayerData().GetItemAmount(Data.id);
    return CurrentAmount();
}

}  // namespace game

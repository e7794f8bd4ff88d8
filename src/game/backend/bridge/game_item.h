#pragma once

#include "game/backend/bridge/base_game_data.h"

namespace game {

/// Something that the player can have in the inventory: staff, looks (skins), consumables, training, boxes.
class GameItem : public CountableGameData<TarvoItemData, PlayerItemData, &PlayerDataHelper::Inventory> {
public:
    bool HasItem() const;
    int CurrentAmount() const override;
    int FetchCurrentBalance() override;
};

}  // namespace game

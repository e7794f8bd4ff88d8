#include "game/profile/item_request.h"

#include "game/backend/bridge/game_data.h"

#include <utility>

namespace game {

void requestItem(const std::string& name, const std::string& reason, const std::string& location,
                 const std::string& reasonDetails, std::function<void()> onReceived) {
    const auto items = GameData::Items();
    const auto item = items ? items->get(name) : nullptr;
    if (item)
        item->Balance(1, reason, location, reasonDetails, "",
                      [received = std::move(onReceived)](const PlayerItemData&) { received(); });
}

}  // namespace game

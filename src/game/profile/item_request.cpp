/*
 * Finds an item by name in the publisher's catalogue and asks for a change of its balance. The
 * callbacks are moved into the answer's handler, and without a catalogue or a matching item they
 * are dropped without being called.
 */
#include "game/profile/item_request.h"

#include "game/backend/bridge/game_data.h"

#include <utility>

namespace game {
namespace {

/// None as long as there is no catalogue.
Ref<GameItem> findItem(const std::string& name) {
    const auto items = GameData::Items();
    return items ? items->get(name) : nullptr;
}

}  // namespace

void requestItem(const std::string& name, const std::string& reason, const std::string& location,
                 const std::string& reasonDetails, std::function<void()> onReceived) {
    if (const auto item = findItem(name))
        item->Balance(1, reason, location, reasonDetails, "",
                      [received = std::move(onReceived)](const PlayerItemData&) { received(); });
}

void requestMissingItems(const std::string& name, int wanted, const std::string& reason, const std::string& location,
                         const std::string& reasonDetails, std::function<void()> onHeld) {
    const auto item = findItem(name);
    if (!item) return;
    // Wanting 3 with 1 in the books asks for 2. With 3 or more there is nothing to ask, and
    // `onHeld` runs before this returns, so callers have to be ready for that.
    const int missing = wanted - item->FetchNewestBalance();
    if (missing <= 0) return onHeld();
    item->Balance(missing, reason, location, reasonDetails, "",
                  [held = std::move(onHeld)](const PlayerItemData&) { held(); });
}

}  // namespace game

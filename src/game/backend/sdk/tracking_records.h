#pragma once

#include "engine/base/date_time.h"
#include "engine/scene/fields.h"
#include "game/backend/sdk/json_helper.h"
#include "game/backend/sdk/tracking_parameters.h"
#include "game/core/game.h"

#include <fmt/format.h>

#include <string>
#include <vector>

/// What tracking events tell in lists.
namespace game {

/// Something that the player has used in a level.
struct LevelCompleteObjectUsed {
    std::string objectId, objectType;
    int objectCount = 0;
    std::vector<int> objectTimings;
    DESCRIBE(objectId, objectType, objectCount, objectTimings)
};

struct TrackingCurrency {
    std::string name;
    int currentBalance = 0, delta = 0, type = 0;
    DESCRIBE(name, currentBalance, delta, type)
};

struct TrackingItem {
    std::string name;
    int amount = 0, delta = 0, type = 0;
    std::string uniqueItemId, uniqueItemIdType;
    DESCRIBE(name, amount, delta, type, uniqueItemId, uniqueItemIdType)
};

/// A part of wallet or inventory as tracking events hold it.
template <class Record>
TrackingParameters trackedList(const std::string& name, const std::vector<Record>& records) {
    TrackingParameters list;
    list.set(name, JsonHelper::getNodeFromObject(records));
    list.set("offset", 0);
    return list;
}

/// A moment as purchases tell it: "2024-03-05T14:07:09.1234567+01:00".
inline std::string purchaseDate(DateTime time) {
    const DateTime local = time.toLocal();
    return fmt::format("{}.{:07}{}", local.format("yyyy-MM-dd'T'HH:mm:ss"), local.ticks() % TimeSpan::ticksPerSecond,
                       local.format("xxx"));
}

}  // namespace game

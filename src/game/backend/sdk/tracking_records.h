#pragma once

#include "engine/base/date_time.h"
#include "engine/scene/fields.h"
#include "game/backend/sdk/json_helper.h"
#include "game/backend/sdk/tracking_parameters.h"
#include "game/core/game.h"

#include <string>
#include <vector>

/// What tracking events tell in lists.
namespace game {

/// Something that the player has used in a level.
struct LevelCompleteObjectUsed {
    std::string objectId, objectType;
    int objectCount = 0;
    std::vector<int> objectTimings;
    void describe(Fields& fields);
};

struct TrackingCurrency {
    std::string name;
    int currentBalance = 0, delta = 0, type = 0;
    void describe(Fields& fields);
};

struct TrackingItem {
    std::string name;
    int amount = 0, delta = 0, type = 0;
    std::string uniqueItemId, uniqueItemIdType;
    void describe(Fields& fields);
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
std::string purchaseDate(DateTime time);

}  // namespace game

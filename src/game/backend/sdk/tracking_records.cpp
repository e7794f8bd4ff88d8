/*
 * Names the members of the tracking records for `Fields` and writes a moment as local time with
 * its offset.
 */
#include "game/backend/sdk/tracking_records.h"

#include <fmt/format.h>

namespace game {

void LevelCompleteObjectUsed::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(objectId, objectType, objectCount, objectTimings));
}
void TrackingCurrency::describe(Fields& fields) { describeMembers(fields, MEMBERS(name, currentBalance, delta, type)); }
void TrackingItem::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(name, amount, delta, type, uniqueItemId, uniqueItemIdType));
}

std::string purchaseDate(DateTime time) {
    const DateTime local = time.toLocal();
    // The ticks left over from the full second are padded to seven digits: 12000 ticks must read
    // .0012000, not .12000.
    return fmt::format("{}.{:07}{}", local.format("yyyy-MM-dd'T'HH:mm:ss"), local.ticks() % TimeSpan::ticksPerSecond,
                       local.format("xxx"));
}

}  // namespace game

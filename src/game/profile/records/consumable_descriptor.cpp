/*
 * Describes a consumable's record to `Fields` and answers how many the player has, which comes
 * from `GameData` and not from the record.
 */
#include "game/profile/records/consumable_descriptor.h"

#include "engine/base/date_time.h"
#include "engine/scene/fields.h"
#include "game/backend/bridge/game_data.h"

namespace game {

void ConsumableDescriptor::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(currentAmount, collected, spent, effectAmountFloat, lastUsedFileTime,
                                    effectEndFileTime, consumableType));
}

int ConsumableDescriptor::Amount() const {
    // Both the item list and the item may be null, and either case counts as 0. `currentAmount` is
    // not consulted.
    const auto items = GameData::Items();
    const auto item = items ? items->get(consumableType) : nullptr;
    return item ? item->FetchCurrentBalance() : 0;
}

// Shows the result of `Amount()`, which can differ from `currentAmount`.
std::string ConsumableDescriptor::ToString() const {
    return fmt::format("Amount: {}, lastUsedTime: {}, effectEnds: {}", Amount(),
                       DateTime::fromFileTime(lastUsedFileTime).toString(),
                       DateTime::fromFileTime(effectEndFileTime).toString());
}

}  // namespace game

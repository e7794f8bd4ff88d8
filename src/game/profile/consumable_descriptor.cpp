/*
 * Names the members of a consumable that Fields gets to see; one that is left out stays unknown to
 * it.
 */
#include "game/profile/consumable_descriptor.h"

#include "engine/scene/fields.h"

namespace game {

void ConsumableDescriptor::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(currentAmount, collected, spent, effectAmountFloat, lastUsedFileTime,
                                    effectEndFileTime, consumableType));
}

}  // namespace game

/*
 * Names each member of a reward for `Fields` except `request`, which stays in memory.
 */
#include "game/profile/records/owed_reward.h"

#include "engine/scene/fields.h"

namespace game {

void OwedReward::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, type, amount, rewardId, location, details, isDuplicate));
}

}  // namespace game

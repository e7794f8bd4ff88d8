/*
 * Hands the player's level and rank to the field system.
 */
#include "game/data/player_rank_and_level.h"

#include "engine/scene/fields.h"

namespace game {

void PlayerRankAndLevel::describe(Fields& fields) { describeMembers(fields, MEMBERS(Level, Rank)); }

}  // namespace game

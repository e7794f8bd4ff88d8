#pragma once

#include "game/data/player_rank_and_level.h"
#include "game/profile/records/currency_data_response.h"

#include <memory>

namespace game {

/// Reputation, rank and level in the player's profile.
struct ProfileReputation {
    std::shared_ptr<CurrencyDataResponse> ReputationData = std::make_shared<CurrencyDataResponse>();
    std::shared_ptr<game::PlayerRankAndLevel> PlayerRankAndLevel = std::make_shared<game::PlayerRankAndLevel>();
};

}  // namespace game

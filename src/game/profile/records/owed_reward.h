#pragma once

#include "game/core/game.h"
#include "game/data/types/mission_reward_type.h"

#include <memory>
#include <string>

namespace engine {
class Fields;
}

namespace game {

/// A reward that the player has earned, for as long as the publisher hasn't booked it.
///
/// It is saved together with what it was earned by, and asked for only then: so it comes once, whenever the game ends.
struct OwedReward {
    /// Names the payment, which the publisher books only once.
    std::string id = {};
    MissionRewardType type{};
    int amount = 0;
    std::string rewardId = {};
    std::string location = {}, details = {};
    /// The reward is a member of staff whom the player has already; a box comes instead.
    bool isDuplicate = false;

    void describe(Fields& fields);

    /// Alive while the request to the publisher may still be answered.
    std::weak_ptr<void> request = {};
};

}  // namespace game

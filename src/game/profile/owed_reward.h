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
    /// Names the payment.
    std::string id = {};
    MissionRewardType type{};
    int amount = 0;
    std::string rewardId = {};
    std::string location = {}, details = {};
    /// Somebody of the staff whom the player has already, and for whom a box comes.
    bool isDuplicate = false;

    void describe(Fields& fields);

    /// Lives as long as somebody may still hear the answer.
    std::weak_ptr<void> request = {};
};

}  // namespace game

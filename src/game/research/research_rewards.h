#pragma once

#include "game/data/types/mission_reward_type.h"

#include <string>

namespace game {

struct ResearchNodeStatus;

/// What waits behind the last question of a way through a topic.
struct NodeTreeRewardData {
    /// `Max` when the topic's row has none.
    MissionRewardType Type = MissionRewardType::Max;
    /// As the table writes it.
    std::string Amount;
    int NumericAmount = 0;
};

struct ResearchRewards {
    static NodeTreeRewardData FetchRewardData(const ResearchNodeStatus& leaf);
    /// The player can still get it, now or later.
    static bool isLeft(const ResearchNodeStatus& leaf);
    static bool canClaim(const ResearchNodeStatus& leaf);
    /// Taking it closes the topic's questions, which the player then asks again from the first one.
    static bool beginsTopicAnew(const ResearchNodeStatus& leaf);

    enum class Outcome { Nothing, Given, TopicBeginsAnew };
    /// Gives it, once. A topic that then begins anew gives with it whatever else the player has reached in it.
    static Outcome claim(const ResearchNodeStatus& leaf);
};

}  // namespace game

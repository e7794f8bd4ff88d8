#pragma once

#include "game/data/types/mission_reward_type.h"

#include <string>

namespace game {

struct ResearchNodeStatus;

/// The reward that waits behind the last question (the leaf) of a way through a topic.
struct NodeTreeRewardData {
    /// `Max` when the topic's row has none.
    MissionRewardType Type = MissionRewardType::Max;
    /// The amount, or the id of what is given, as the table writes it.
    std::string Amount;
    int NumericAmount = 0;
};

struct ResearchRewards {
    static NodeTreeRewardData FetchRewardData(const ResearchNodeStatus& leaf);
    /// The player can still get the reward, now or later.
    static bool isLeft(const ResearchNodeStatus& leaf);
    static bool canClaim(const ResearchNodeStatus& leaf);
    /// Taking the reward closes the topic's questions, which the player then asks again from the first one.
    static bool beginsTopicAnew(const ResearchNodeStatus& leaf);

    enum class Outcome { Nothing, Given, TopicBeginsAnew };
    /// Gives the reward, once. A topic that then begins anew gives with it whatever else the player has reached in it.
    static Outcome claim(const ResearchNodeStatus& leaf);
};

}  // namespace game

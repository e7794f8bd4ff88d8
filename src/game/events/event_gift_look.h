#pragma once

#include "game/data/mission_reward_config.h"

#include <string>

namespace game {

struct EventRewardsByTierDataEntriesData;

/// How a gift of a live event shows in small: a face or a look for what there is only once, else its kind and how much.
struct EventGiftLook {
    explicit EventGiftLook(const EventRewardsByTierDataEntriesData& reward);

    MissionRewardConfig::Sprite picture;
    std::string text;
};

}  // namespace game

#pragma once

#include "game/data/mission_reward_config.h"

#include <string>

namespace game {

/// How a gift shows in small: a face or a look for what there is only once, else its kind and how much.
struct GiftLook {
    /// As the tables say it: the name of a reward type, and how much or what of it.
    GiftLook(const std::string& typeName, const std::string& what);

    MissionRewardConfig::Sprite picture;
    std::string text;
};

}  // namespace game

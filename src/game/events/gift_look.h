#pragma once

#include "game/core/assets/named_asset.h"
#include "game/data/mission_reward_config.h"

#include <optional>
#include <string>

namespace game {

class MissionRewardHelper;

/// How a gift shows in small: a face or a look for what there is only once, else its kind and how much.
struct GiftLook {
    /// As the tables say it: the name of a reward type, and how much or what of it.
    GiftLook(const std::string& typeName, const std::string& what);

    void showIn(MissionRewardHelper& box) const;

    /// The picture of its kind, and the one that its row names, which goes first.
    MissionRewardConfig::Sprite picture;
    std::optional<NamedAsset> ownPicture;
    std::string text;
};

}  // namespace game

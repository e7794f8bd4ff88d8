#pragma once

#include "game/core/assets/named_asset.h"
#include "game/data/mission_reward_config.h"

#include <optional>
#include <string>

namespace game {

class MissionRewardHelper;

/// How a festival's gift shows in small: the picture of a person, room or look, else that of its kind, and its amount;
/// of a room, its name.
struct GiftLook {
    /// Takes a gift as the tables give it: the name of a reward type, and an amount or an id.
    GiftLook(const std::string& typeName, const std::string& what);

    void showIn(MissionRewardHelper& box) const;

    /// The picture of its kind, and the one that its row names, which goes first.
    MissionRewardConfig::Sprite picture;
    std::optional<NamedAsset> ownPicture;
    std::string text;
    int amount = 0;
};

}  // namespace game

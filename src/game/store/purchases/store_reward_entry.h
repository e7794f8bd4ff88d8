#pragma once

#include "engine/text/localisation.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/game.h"
#include "game/data/mission_reward_config.h"

#include <string>
#include <vector>

namespace game {

/// One thing that the player has received from the store, as the prize screen shows it.
struct StoreRewardEntry {
    /// Keys of texts
    std::string itemName = {}, itemDesc = {};
    int itemAmount = 0;
    std::string imagePath = {}, imageBundle = AssetLoaderAsyncOperation::NULL_AB_NAME;
    /// Shows in place of the image.
    MissionRewardConfig::Prefab rewardTemplate = {};
    std::string itemRewardId = {};
    std::string iconImagePath = {}, iconImageBundle = AssetLoaderAsyncOperation::NULL_AB_NAME;
    /// The arguments of the text `itemDesc`.
    std::vector<TextArgument> itemDescParams = {};
};

}  // namespace game

#pragma once

#include "engine/scene/object.h"
#include "game/core/pop_ups/pop_up_model.h"
#include "game/data/index.h"
#include "game/data/types/mission_reward_type.h"

#include <string>

namespace game {

class HospitalMainViewController;
struct ResourcesOffersDataEntriesData;
struct StoreOfferConsumableEntriesData;

/// What the player has just received, which is the player's already. One of the offers, or a direct reward.
struct StoreRewardPopUpModel : PopUpModel {
    StoreRewardPopUpModel() { popUpIndex = PopUpSceneIndex::StoreRewardPopUpScene; }

    RowPtr<StoreOfferConsumableEntriesData> itemData;
    RowPtr<ResourcesOffersDataEntriesData> resourceData;
    Ref<HospitalMainViewController> hospitalController;
    std::string directRewardId;
    MissionRewardType directRewardType = MissionRewardType::None;
    /// The amount of the direct reward, or of the consumable in `itemData`.
    int directRewardAmount = 0;
    /// A room's perk has added to the amount.
    bool hasPerkBonus = false;
    bool IsResource = false;
};

}  // namespace game

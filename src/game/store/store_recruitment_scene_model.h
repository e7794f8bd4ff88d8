#pragma once

#include "engine/scene/object.h"
#include "game/core/scenes/scene_model.h"
#include "game/data/gacha_tables.h"

namespace game {

class HospitalMainViewController;

/// What the opening of a surprise box is shown with. The prizes are the player's already.
struct StoreRecruitmentSceneModel : SceneModel {
    StoreRecruitmentSceneModel() : SceneModel(SceneIndexEnum::GachaScene) {}

    Ref<HospitalMainViewController> hospitalController;
    RewardInstancesData rewardInstanceData;
    GachaRank gachaBoxRank = GachaRank::NORMAL;
    /// The player has that member of the staff already.
    bool isDuplicatedReward = false;
    /// The way back leads to where the player was, not to the store.
    bool FromScoreScreen = false;
};

}  // namespace game

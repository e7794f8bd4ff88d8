#pragma once

#include "engine/scene/object.h"
#include "game/core/scenes/scene_model.h"
#include "game/data/index.h"
#include "game/data/rows/gacha_tables.h"

#include <functional>
#include <memory>

namespace game {

class HospitalMainViewController;
struct StaffDataEntriesData;
struct StoreSceneModel;

/// What the opening of a box of prizes (`Gacha`) is shown with. The prizes are the player's already.
struct StoreRecruitmentSceneModel : SceneModel {
    StoreRecruitmentSceneModel() : SceneModel(SceneIndexEnum::GachaScene) {}

    /// The store to which the way back leads; none when the box came from elsewhere.
    std::shared_ptr<StoreSceneModel> storeSceneModel;
    Ref<HospitalMainViewController> hospitalController;
    RewardInstancesData rewardInstanceData;
    GachaRank gachaBoxRank = GachaRank::NORMAL;
    /// What the player bought, which looks here as it did in the store; none for a reward.
    RowPtr<GachaBoxesData> box;
    /// The box held a staff member whom the player has already, and the prizes came instead.
    bool isDuplicatedReward = false;
    /// The staff member whom the player had already, if known.
    RowPtr<StaffDataEntriesData> duplicatedStaff;
    /// The index of the new staff member; -1 for none.
    int itemGivenIdx = -1;
    /// Runs once the screen has gone.
    std::function<void()> onCloseAction;
    /// The way back leads to where the player was, not to the store.
    bool FromScoreScreen = false;
};

}  // namespace game

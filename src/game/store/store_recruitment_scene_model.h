#pragma once

#include "engine/scene/object.h"
#include "game/core/scenes/scene_model.h"
#include "game/data/gacha_tables.h"
#include "game/data/index.h"

#include <functional>
#include <memory>

namespace game {

class HospitalMainViewController;
struct StaffDataEntriesData;
struct StoreSceneModel;

/// What the opening of a surprise box is shown with. The prizes are the player's already.
struct StoreRecruitmentSceneModel : SceneModel {
    StoreRecruitmentSceneModel() : SceneModel(SceneIndexEnum::GachaScene) {}

    /// The store to which the way back leads; none when the box came from elsewhere.
    std::shared_ptr<StoreSceneModel> storeSceneModel;
    Ref<HospitalMainViewController> hospitalController;
    RewardInstancesData rewardInstanceData;
    GachaRank gachaBoxRank = GachaRank::NORMAL;
    /// What the player bought, which looks here as it did in the store; none for a reward.
    RowPtr<GachaBoxesData> box;
    /// The player has that member of the staff already, and the prizes came instead.
    bool isDuplicatedReward = false;
    /// Who that is, if known.
    RowPtr<StaffDataEntriesData> duplicatedStaff;
    /// The new member; -1 for none.
    int itemGivenIdx = -1;
    /// Once the screen has gone.
    std::function<void()> onCloseAction;
    /// The way back leads to where the player was, not to the store.
    bool FromScoreScreen = false;
};

}  // namespace game

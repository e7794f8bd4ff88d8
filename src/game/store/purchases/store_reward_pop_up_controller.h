#pragma once

#include "game/core/pop_ups/pop_up_controller.h"
#include "game/store/purchases/store_reward_entry.h"
#include "game/ui/models/store_reward_pop_up_model.h"

#include <memory>
#include <vector>

namespace game {

class MissionCompleteScreenLogic;

/// Shows what the player has just received, one thing after the other. All of it is the player's already.
class StoreRewardPopUpController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;
    void OnOutsideTap() override {}
    bool OnForcedClose() override;
    void destroyed() override;

    /// Has the guide show where in the menu looks (`Skins`) are kept, to a player who has hardly any.
    static void SkinsHamburgerGodbox();
    /// After that explanation: opens the looks, and lets the menu close again.
    static void SkinsOnCloseLastGodbox();

private:
    std::vector<StoreRewardEntry> entries() const;
    std::vector<StoreRewardEntry> notes() const;
    StoreRewardEntry resource() const;
    StoreRewardEntry directReward() const;
    StoreRewardEntry consumable() const;

    void SetNextStoreReward();
    void ToggleMissionCheck(bool flag) const;

    Ref<MissionCompleteScreenLogic> _prizeScreen;
    /// Pictures of training notes, by `TrainingItemTypes`.
    std::vector<std::string> _trainingRewardPaths;

    std::shared_ptr<StoreRewardPopUpModel> _rewardModel;
    std::vector<StoreRewardEntry> _storeRewards;
    std::size_t _rewardIdx = 0;
};

}  // namespace game

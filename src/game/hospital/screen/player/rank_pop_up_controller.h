#pragma once

#include "game/core/pop_ups/pop_up_controller.h"
#include "game/data/types/mission_reward_type.h"
#include "game/data/types/training_item_types.h"
#include "game/ui/models/rank_pop_up_model.h"

#include <string>
#include <vector>

namespace game {

class PlayerRankView;

/// The place of one kind of reward in a pop-up.
struct RankReward {
    Ref<SceneObject> RewardObject;
    Ref<Text> RewardText;
    MissionRewardType RewardType = MissionRewardType::None;
    /// `Max` stands for every kind of training notes.
    TrainingItemTypes RewardTrainingType = TrainingItemTypes::Max;

    void describe(Fields& fields);
};

/// Celebrates a new level with its rewards, and the badge of a new rank.
class RankPopUpController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;
    void OnAcceptButton() override;
    bool OnForcedClose() override;

protected:
    /// What follows once the pop-up closes, however it does.
    virtual void closePopupAction();
    void InitializeRewardObjects(int level);

    std::shared_ptr<RankPopUpModel> _popUpModel;
    Ref<PlayerRankView> _rankView;

private:
    /// Shows a reward, if the pop-up has a place for it.
    void SetRewardObjectInfo(MissionRewardType kind, const std::string& value) const;

    Ref<Animator> _entryAnimation;
    Ref<SceneObject> _staffRefillRankReward;
    std::vector<RankReward> _possibleRankReward;
    std::string _levelUpTitle;
    bool _closedPopup = false;
};

/// Shows what the next level will bring, and how much reputation it still takes.
class NextRankPopUpController : public RankPopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;

protected:
    void closePopupAction() override {}

private:
    Ref<Text> _nextLevelText;
    Ref<Text> _currentReputation;
    Ref<Text> _neededReputation;
    // At the top level there is no next one
    std::string _topLevelTitle;
    std::vector<Ref<SceneObject>> _onlyBelowTop;
    Ref<SceneObject> _onlyAtTop;
};

}  // namespace game

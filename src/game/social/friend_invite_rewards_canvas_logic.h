#pragma once

#include "game/core/widgets/canvas_group_config.h"
#include "game/data/rows/gacha_tables.h"
#include "game/social/social_user_manager.h"
#include "game/ui/mission_reward_helper.h"

#include <string>
#include <vector>

namespace game {

/// What a number of invited friends brings: the template `InviteReward`.
class FriendInviteRewardsItemEntryLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init(const RowPtr<FriendInviteRewardsEntriesData>& friendInviteRewardsData, FriendInviteRewardState state);

private:
    /// The box of one reward. People have a portrait instead of a picture.
    struct RewardItemHelper {
        Ref<MissionRewardHelper> reward;
        Ref<SceneObject> staffRewardContainer;
        void describe(Fields& fields);
    };

    void show(const RewardItemHelper& cell, const std::string& type, const std::string& reward) const;
    void showStaff(const RewardItemHelper& cell, const std::string& rewardId) const;
    void UpdateVisualState();
    void OnClaimButtonClick();
    static Routine welcomeStaff();

    Ref<Text> _friendsAmountText;
    std::vector<RewardItemHelper> _rewardItemsLogicList;
    std::vector<CanvasGroupConfig> _lockedState, _readyToClaimState, _claimedState;
    std::string _staffPresenterTemplate;
    FriendInviteRewardState _state = FriendInviteRewardState::LOCKED;
    RowPtr<FriendInviteRewardsEntriesData> _friendInviteRewardsData;
};

/// All that invitations bring, from the first friend on.
class FriendInviteRewardsCanvasLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init();

private:
    Routine fill();

    Ref<SceneObject> _loadingCanvas;
    std::vector<Ref<FriendInviteRewardsItemEntryLogic>> _entriesLogicList;
};

}  // namespace game

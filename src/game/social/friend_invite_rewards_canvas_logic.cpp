/*
 * Shows the reward tiers for invited friends and lets the player claim them.
 * FriendInviteRewardsCanvasLogic pairs the rows of the data map with its prepared entries and
 * fills them twice, before and after the friend list has arrived. Each entry draws its row's
 * rewards, as a picture with an amount or as a staff portrait, and switches on the groups for its
 * state. SocialUserManager decides that state and whether a claim succeeds; the entry then only
 * updates its own display.
 */
#include "game/social/friend_invite_rewards_canvas_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/coroutine_runner.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/missions/rewards/reward_payment.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/ui/tooltip_staff_presenter.h"

#include <algorithm>

namespace game {
namespace {

const Registered<FriendInviteRewardsItemEntryLogic> registeredRewardEntry;
const Registered<FriendInviteRewardsCanvasLogic> registered;

// Ranks without a case of their own get the normal badge.
CustomStaffRank badgeOf(StaffRank rank) {
    switch (rank) {
        case StaffRank::DIAMOND: return CustomStaffRank::DIAMOND_SMALL;
        case StaffRank::GOLD: return CustomStaffRank::GOLD_SMALL;
        case StaffRank::SILVER: return CustomStaffRank::SILVER_SMALL;
        default: return CustomStaffRank::NORMAL_SMALL;
    }
}

bool isStaff(const std::string& type) {
    return Constants::ParseEnum<MissionRewardType>(type) == MissionRewardType::Staff;
}

}  // namespace

// ---- One tier ----

void FriendInviteRewardsItemEntryLogic::RewardItemHelper::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(reward, staffRewardContainer));
}

void FriendInviteRewardsItemEntryLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_friendsAmountText, _rewardItemsLogicList, _lockedState, _readyToClaimState,
                                    _claimedState, _staffPresenterTemplate));
    fields.method("OnClaimButtonClick", this, &FriendInviteRewardsItemEntryLogic::OnClaimButtonClick);
}

void FriendInviteRewardsItemEntryLogic::Init(const RowPtr<FriendInviteRewardsEntriesData>& friendInviteRewardsData,
                                             FriendInviteRewardState state) {
    _friendInviteRewardsData = friendInviteRewardsData;
    _state = state;
    _friendsAmountText->setText(std::to_string(friendInviteRewardsData->Friendsinvitedamount));
    const auto& types = friendInviteRewardsData->Rewardtypes;
    for (std::size_t i = 0; i < _rewardItemsLogicList.size(); ++i) {
        const RewardItemHelper& cell = _rewardItemsLogicList[i];
        // Boxes without a reward are switched off: with three boxes and two types the third
        // disappears. Types beyond the last box aren't shown.
        cell.reward->object().setActive(i < types.size());
        // Types and amounts are parallel lists. `at` throws if a shown type has no amount, so a
        // row needs at least as many amounts as shown types.
        if (i < types.size()) show(cell, types[i], friendInviteRewardsData->Rewardamounts.at(i));
    }
    UpdateVisualState();
}

void FriendInviteRewardsItemEntryLogic::show(const RewardItemHelper& cell, const std::string& typeName,
                                             const std::string& reward) const {
    // For staff the second text is the id of a recruitment entry rather than an amount, so it has
    // to branch off before the amount is parsed.
    if (isStaff(typeName)) return showStaff(cell, reward);
    const auto type = Constants::ParseEnum<MissionRewardType>(typeName);
    // Not every reward type is a consumable; for the others the flag for a timed effect is simply
    // false.
    const auto consumable = RewardPayment::consumableOf(type);
    cell.reward->showReward(MissionRewardConfig::GetSpriteForRewardType(type, reward),
                            MissionRewards::ParseRewardAmount(type, reward), consumable && worksForTime(*consumable),
                            false);
}

void FriendInviteRewardsItemEntryLogic::showStaff(const RewardItemHelper& cell, const std::string& rewardId) const {
    // Only the first person of the recruitment entry is shown, even if it lists several. If the
    // entry, its list or the staff row is missing, the method leaves the box as it is.
    const auto recruits = RewardPayment::recruitsOf(rewardId);
    const auto staff = recruits && !recruits->Itemidarray.empty()
                           ? DataManager::Instance()->StaffConfigurationDataMap.get(recruits->Itemidarray.front())
                           : nullptr;
    if (!staff) return;
    // No sprite is passed because the portrait below takes its place; the text carries the
    // person's localised name instead of an amount.
    cell.reward->showReward(
        nullptr,
        formatText(localised("InviteFriends/FB_FriendInvite_Staff_Reward_Key"), {localised(staff->Namelocalizedkey)}),
        false);
    // The tier may be shown again with another state.
    for (const auto& each : cell.staffRewardContainer->children()) each->destroy();
    auto& portrait = World::get()
                         .instantiate(_staffPresenterTemplate, cell.staffRewardContainer.get())
                         .require<TooltipStaffPresenter>();
    constexpr float half = 0.5f;
    portrait.object().setLocalScale(glm::vec3(half));
    portrait.Initialize(badgeOf(staff->STAFFRANK));
    showPicture(*portrait.ImagePresenter, {staff->Staffcollectioniconname, staff->Staffcollectioniconabpackage});
}

// Everything goes off before the chosen list goes on. In a single pass, a group listed for two
// states could be switched off again by the list that isn't shown.
void FriendInviteRewardsItemEntryLogic::UpdateVisualState() {
    for (const auto* state : {&_lockedState, &_readyToClaimState, &_claimedState})
        for (const CanvasGroupConfig& group : *state) group.SetActive(false);
    const auto& shown = _state == FriendInviteRewardState::CLAIMED          ? _claimedState
                        : _state == FriendInviteRewardState::READY_TO_CLAIM ? _readyToClaimState
                                                                            : _lockedState;
    for (const CanvasGroupConfig& group : shown) group.SetActive(true);
}

void FriendInviteRewardsItemEntryLogic::OnClaimButtonClick() {
    // If the claim is refused, the entry keeps its state and its button can be pressed again.
    if (!SocialUserManager::Instance()->ClaimFriendInviteReward(_friendInviteRewardsData)) return;
    const auto& types = _friendInviteRewardsData->Rewardtypes;
    // The smaller of the two counts is the limit, since there may be more types than boxes or more
    // boxes than types.
    for (std::size_t i = 0; i < std::min(types.size(), _rewardItemsLogicList.size()); ++i)
        _rewardItemsLogicList[i].reward->claimReward();
    _state = FriendInviteRewardState::CLAIMED;
    UpdateVisualState();
    // This looks at all types of the row, including those that had no box. The routine is static
    // and touches no member, so it doesn't depend on this entry still being there.
    if (std::ranges::any_of(types, isStaff)) CoroutineUtils::Start(welcomeStaff());
}

Routine FriendInviteRewardsItemEntryLogic::welcomeStaff() {
    // The short pause puts the recruitment scene after the claim instead of into the same step.
    co_await seconds(0.15);
    MissionManager::Instance()->checkForQueuedRecruitmentScene();
}

// ---- All tiers ----

void FriendInviteRewardsCanvasLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_loadingCanvas, _entriesLogicList));
}

void FriendInviteRewardsCanvasLogic::Init() {
    // An earlier fill may still be waiting for the friend list; stopping it keeps two of them from
    // writing to the same entries.
    stopRoutines();
    start(fill());
}

Routine FriendInviteRewardsCanvasLogic::fill() {
    _loadingCanvas->setActive(true);
    const auto social = SocialUserManager::Instance();
    std::vector<RowPtr<FriendInviteRewardsEntriesData>> tiers;
    for (const auto& [id, tier] : DataManager::Instance()->FriendInviteRewardsDataMap) tiers.push_back(tier);
    // Captures by reference are fine across the wait below, because the locals of a coroutine live
    // until it ends. Entries beyond the last tier are hidden, and tiers beyond the last entry are
    // left out.
    const auto showAll =
        [&](const std::function<FriendInviteRewardState(const FriendInviteRewardsEntriesData&)>& stateOf) {
            for (std::size_t i = 0; i < _entriesLogicList.size(); ++i) {
                _entriesLogicList[i]->object().setActive(i < tiers.size());
                if (i < tiers.size()) _entriesLogicList[i]->Init(tiers[i], stateOf(*tiers[i]));
            }
        };
    // Until it is known who plays, nothing more can be collected.
    showAll([&](const auto& tier) {
        // Only READY_TO_CLAIM is held back, as LOCKED; tiers already claimed appear as such from
        // the start.
        const auto state = social->stateOf(tier);
        return state == FriendInviteRewardState::READY_TO_CLAIM ? FriendInviteRewardState::LOCKED : state;
    });
    co_await until([social] { return social->FriendListFetchDone; });
    // The second pass runs Init on the same entries again, now with the real states, so tiers that
    // are ready become claimable here.
    showAll([&](const auto& tier) { return social->stateOf(tier); });
    _loadingCanvas->setActive(false);
}

}  // namespace game

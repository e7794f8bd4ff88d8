/*
 * Follows each gift of an event from NotEarned through NotClaimed to Claimed. Initialize builds
 * the gifts from the tables and the profile, and CheckForNewRewards moves them on as the score
 * grows. Both ways of claiming meet in claim, which gives the gifts one by one through
 * ClaimReward, gathers them in one pop-up and then tells the listeners. The state here and the
 * list of earned gifts in the profile must change together, for the next Initialize reads only the
 * profile.
 */
#include "game/events/event_rewards_manager.h"

#include "game/backend/bridge/game_gacha.h"
#include "game/backend/reasons.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/gacha_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/events/runtime_event_player_progress.h"
#include "game/events/runtime_event_status.h"
#include "game/events/screens/event_rewards_pop_up_model.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"

#include <algorithm>

namespace game {
namespace {

MissionRewardType typeOf(const RuntimeEventReward& reward) {
    return Constants::ParseEnum<MissionRewardType>(reward.Missionrewardtype);
}

// Only staff, department unlocks and skins can be owned already. Any other kind answers false, so
// it is never treated as a duplicate.
bool isOwned(const RuntimeEventReward& reward) {
    const std::string& what = reward.Missionrewardamount;
    switch (typeOf(reward)) {
        case MissionRewardType::Staff: return profile().hasStaffProfileDataByType(what);
        case MissionRewardType::DepartmentUnlock: {
            const auto room = Constants::ParseEnum<DepartmentType>(what);
            // A room counts as owned when its kind is unlocked, or when the player has one
            // although the kind is locked.
            return !profile().IsDepartmentLocked(room) || profile().GetOwnedRoomAmount(room, onlyWing) > 0;
        }
        case MissionRewardType::HospitalSkin: return profile().GetOwnedSkinAmount(what) > 0;
        default: return false;
    }
}

/// Somebody whom the player has already leaves a box instead; the pop-up will show what is in it.
void listenToBox(const std::string& staffType, const std::weak_ptr<EventRewardsPopUpModel>& rewardsPopUp) {
    const auto row = DataManager::Instance()->StaffConfigurationDataMap.get(staffType);
    const auto box = row ? RecruitmentRewardFlowHandler::GachaForDuplicatedStaff(*row) : nullptr;
    if (!box) return;
    // The callback may run after the pop-up is gone, so it holds the model weakly and then drops
    // the result. Of several items, only the first is kept.
    box->Task([rewardsPopUp](const PlayerDataUpdatedData& opened, const auto&) {
        const auto model = rewardsPopUp.lock();
        if (model && !opened.items.empty()) model->duplicatedItem = opened.items.front();
    });
}

// The two arrays run in parallel, and each item id serves both as the name of the type and as the
// id. An amount missing at the end makes at() throw.
void giveAll(const RewardInstancesData& rewards, const std::string& location) {
    for (std::size_t i = 0; i < rewards.Itemidarray.size(); ++i)
        MissionManager::Instance()->giveReward(
            rewards.Amountarray.at(i), Constants::ParseEnum<MissionRewardType>(rewards.Itemidarray[i]),
            rewards.Itemidarray[i], location, Constants::REASON_EVENT_REWARD_GIVEN, {}, false);
}

}  // namespace

// ---- What is earned ----

void EventRewardsManager::Initialize(const RuntimeEventStatus& currentEvent,
                                     const RuntimeEventPlayerProgress& playerProgress) {
    _eventId = currentEvent.Id;
    Dispose();
    const auto record = profile().ProfileMissionEventData.get(_eventId);
    // Without a record the score is 0 and every gift stays NotEarned, even one that asks for a
    // score of 0.
    const auto score = record ? playerProgress.Score() : 0;
    for (const auto& [id, row] : DataManager::Instance()->EventRewardsByTierDataMap.get(_eventId)) {
        const auto reward = std::make_shared<RuntimeEventReward>();
        static_cast<EventRewardsByTierDataEntriesData&>(*reward) = *row;
        // Claimed is tested first, since a claimed gift has usually reached its score too. With
        // gifts at 100, 200 and 300, a score of 250 and the first one claimed, the states are
        // Claimed, NotClaimed and NotEarned.
        if (record && std::ranges::find(record->EventEarnedRewards, id) != record->EventEarnedRewards.end())
            reward->state = EventRewardState::Claimed;
        else if (record && score >= reward->Score)
            reward->state = EventRewardState::NotClaimed;
        EventRewards.Add(id, reward);
    }
    // The order by score gives the gifts their places, which are used as milestone numbers.
    EventRewards.Sort([](const Reward& one, const Reward& other) { return one->Score < other->Score; });
}

// Only gifts not yet earned move on, so a second call with the same score reports nothing. A jump
// from 50 to 250 reports the gifts at 100 and 200, in that order.
void EventRewardsManager::CheckForNewRewards(const RuntimeEventPlayerProgress& playerProgress) {
    const auto score = playerProgress.Score();
    for (int place = 0; place < EventRewards.Count(); ++place) {
        const Reward reward = EventRewards[place];
        if (score < reward->Score || !IsNewReward(reward->Id)) continue;
        reward->state = EventRewardState::NotClaimed;
        // Places count from 0 and milestones from 1, so the first gift is reported as milestone 1.
        AnalyticsManager::EventMilestoneAchieved(_eventId, place + 1);
        // The state is set before this, so a listener that asks for pending gifts already finds
        // this one.
        OnMilestoneReached.raise(reward);
    }
}

std::vector<EventRewardsManager::Reward> EventRewardsManager::pendingRewards() const {
    std::vector<Reward> pending;
    for (const Reward& reward : EventRewards)
        if (reward->state == EventRewardState::NotClaimed) pending.push_back(reward);
    return pending;
}

EventRewardsManager::Reward EventRewardsManager::find(const std::string& rewardId) const {
    const auto reward = EventRewards.TryGetValue(rewardId);
    if (!reward) GameLog::LogError("The event {} has no reward with id {}", _eventId, rewardId);
    return reward.value_or(nullptr);
}

// An id that no gift has counts as new and, unlike in find, leaves no word in the log.
bool EventRewardsManager::IsNewReward(const std::string& rewardId) const {
    const auto reward = EventRewards.TryGetValue(rewardId);
    return !reward || (*reward)->state == EventRewardState::NotEarned;
}

// This looks at the profile as it is now, so it turns true once such a gift is given.
// WasRewardOwnedBeforeClaiming keeps the answer from before.
bool EventRewardsManager::IsRewardAlreadyOwned(const std::string& rewardId) const {
    const Reward reward = find(rewardId);
    return reward && isOwned(*reward);
}

bool EventRewardsManager::WasRewardOwnedBeforeClaiming(const std::string& rewardId) const {
    const Reward reward = find(rewardId);
    return reward && reward->WasOwnedBeforeClaiming;
}

// ---- What is claimed ----

bool EventRewardsManager::ClaimRewardAndsShowPopUp(const std::string& rewardId) {
    const Reward reward = find(rewardId);
    // The state is checked first, so a second press on the same gift gives nothing.
    return reward && reward->state == EventRewardState::NotClaimed && claim({reward}) == 1;
}

int EventRewardsManager::ClaimAllPendingRewards() {
    const auto pending = pendingRewards();
    if (!pending.empty()) return claim(pending);
    GameLog::LogWarning("EventRewardsManager - There is no pending reward to give");
    return 0;
}

int EventRewardsManager::claim(const std::vector<Reward>& rewards) {
    // The model must exist before the gifts are given, because the listener for a duplicate's box
    // writes into it.
    const auto rewardsPopUp = std::make_shared<EventRewardsPopUpModel>();
    for (const Reward& reward : rewards)
        if (ClaimReward(*reward, rewardsPopUp)) rewardsPopUp->rewardsToGive.push_back(reward);
    if (!rewardsPopUp->rewardsToGive.empty()) PopUpManager::Instance()->ShowPopUp(rewardsPopUp);
    // Raised after all states are set, even if nothing could be given. If three wait and one
    // fails, two are shown, listeners get true, and the answer is 2.
    OnRewardClaimed.raise(HasPendingRewards());
    return static_cast<int>(rewardsPopUp->rewardsToGive.size());
}

bool EventRewardsManager::ClaimReward(RuntimeEventReward& reward,
                                      const std::shared_ptr<EventRewardsPopUpModel>& rewardsPopUp) const {
    const auto record = profile().ProfileMissionEventData.get(_eventId);
    if (!record) return false;
    // A new level would save the profile before the mark.
    const Hold together = ProfileManager::Instance()->SaveTogether();
    const int place = EventRewards.IndexOf(*EventRewards.TryGetValue(reward.Id));
    const std::string location = fmt::format("eventMission_{}_Milestone_{}", _eventId, place);
    // Must be asked before giving, since the gift itself would make the player an owner.
    reward.WasOwnedBeforeClaiming = IsRewardAlreadyOwned(reward.Id);
    // A duplicate for which the table names no replacement is given like a new gift.
    const bool getsOther = reward.WasOwnedBeforeClaiming && !reward.Rewardinstanceidonduplicate.empty();
    if (getsOther) {
        const auto other = DataManager::Instance()->RewardInstancesData.get(reward.Rewardinstanceidonduplicate);
        if (!other) {
            GameLog::LogError("Can't give duplicate reward: {} not found in Reward Instances",
                              reward.Rewardinstanceidonduplicate);
            // Nothing has been given or marked as claimed so far, so the gift can be tried again.
            return false;
        }
        giveAll(*other, location);
    } else {
        const MissionRewardType type = typeOf(reward);
        const std::string& what = reward.Missionrewardamount;
        // The listener must be in place before giveReward, which may open the box.
        if (reward.WasOwnedBeforeClaiming && type == MissionRewardType::Staff) listenToBox(what, rewardsPopUp);
        MissionManager::Instance()->giveReward(MissionManager::ParseRewardAmount(type, what), type,
                                               MissionManager::ParseRewardId(type, what), location,
                                               Constants::REASON_EVENT_REWARD_GIVEN);
    }
    reward.state = EventRewardState::Claimed;
    // Initialize finds the gift claimed by this entry; without it, the gift would wait again after
    // the next start.
    record->EventEarnedRewards.push_back(reward.Id);
    return true;
}

}  // namespace game

#pragma once

#include "game/data/rows/gacha_tables.h"
#include "game/data/types/consumable_type.h"
#include "game/profile/records/owed_reward.h"
#include "game/profile/records/records.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace game {

struct StoreRecruitmentSceneModel;

/// Pays what the player is owed: the publisher books it, and then the profile takes it in.
namespace RewardPayment {

/// Gets the screen on which new people introduce themselves; none for other rewards.
using OnPaid = std::function<void(std::shared_ptr<StoreRecruitmentSceneModel>)>;

/// Nothing happens while an answer is on its way. What is refused stays owed.
void ask(const RecordPtr<OwedReward>& reward, OnPaid onPaid);

/// None for what isn't a consumable.
std::optional<ConsumableType> consumableOf(MissionRewardType type);
/// Who joins the staff with a reward, and what they bring along; none for nobody known. Rewards can also name somebody
/// by their own id.
std::optional<RewardInstancesData> recruitsOf(const std::string& rewardId);
/// Adds the recruits to the profile, which the caller must save.
std::shared_ptr<StoreRecruitmentSceneModel> takeInRecruits(const RewardInstancesData& recruits);

}  // namespace RewardPayment
}  // namespace game

/*
 * Has the publisher book one owed reward, then brings the profile up to date and strikes the
 * reward off the list of what is owed. `ask` chooses between three ways: new staff, a box in place
 * of staff already known, and a plain currency or item. On each way the callbacks hold a token
 * that marks the reward as under way, and `settle` runs before `onPaid`. The reward's own id goes
 * along with each booking, and the reward leaves the list only at the end of its way, so one
 * without an answer can be asked for again.
 */
#include "game/missions/rewards/reward_payment.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/boosts/consumable_manager.h"
#include "game/data/data_manager.h"
#include "game/data/naming.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/profile_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/ui/models/store_recruitment_scene_model.h"

#include <algorithm>

namespace game {
namespace {

using enum MissionRewardType;
using RewardPayment::OnPaid;
using Reward = RecordPtr<OwedReward>;

std::optional<CurrencyTypes> currencyOf(MissionRewardType type) {
    switch (type) {
        case SoftCurrency: return CurrencyTypes::SoftCurrency;
        case HardCurrency: return CurrencyTypes::HardCurrency;
        case EventReputation: return CurrencyTypes::EventCurrency;
        default: return std::nullopt;
    }
}

std::optional<ResearchResourceType> resourceOf(MissionRewardType type) {
    switch (type) {
        case ResearchResourceStethoscope: return ResearchResourceType::Stethoscope;
        case ResearchResourceBloodbag: return ResearchResourceType::Bloodbag;
        case ResearchResourceVaccine: return ResearchResourceType::Vaccine;
        default: return std::nullopt;
    }
}

// The order matters: `rewardId` is read only after the kinds that have an item of their own are
// ruled out. For a training card it names a row of the training table, and that row names the
// item. Null when the card has no row, which `ask` handles.
Ref<GameItem> itemOf(const OwedReward& reward) {
    const auto items = GameData::Items();
    if (const auto consumable = RewardPayment::consumableOf(reward.type)) return items->get(*consumable);
    if (const auto resource = resourceOf(reward.type))
        return items->get(Naming::Conventions::ResearchItemId(*resource));
    if (reward.type != TrainingCardEntry) return items->get(reward.rewardId);
    const auto card = DataManager::Instance()->TrainingConfigData.get(reward.rewardId);
    return card ? items->get(card->TRAININGITEMTYPES) : nullptr;
}

/// The profile has what it must know of the reward. One save holds both.
void settle(const Reward& reward) {
    std::erase(profile().OwedRewards, reward);
    ProfileManager::Instance()->SaveProfile();
}

/// A reward that was booked before the game ended has a change of 0 when it is asked for again.
void takeIn(const OwedReward& reward, const PlayerItemData& booked) {
    // With a change of 0, only a consumable that works for a time is passed over. The others still
    // go to the manager, because the reward was still owed and the profile can't have saved them
    // with it.
    if (const auto consumable = RewardPayment::consumableOf(reward.type)) {
        // The start of the game has found what works for a time in the publisher's books.
        if (booked.delta != 0 || !worksForTime(*consumable))
            ConsumableManager::Instance()->OnConsumableRewardReceived(reward.amount, *consumable);
    } else if (reward.type == HospitalSkin) {
        // The entry is set and not added to, so taking in the same skin twice leaves the same
        // value.
        profile().OwnedSkins.set(reward.rewardId, 1);
    } else if (reward.type == DepartmentSkin) {
        profile().OwnedDepartmentSkins.set(reward.rewardId, booked.amount);
    }
}

// ---- Staff ----

/// Only those in a row of reward instances introduce themselves. A festival's gifts show people on a card of their own.
bool bringsIntroduction(const OwedReward& reward) {
    // Both conditions must hold: somebody named by their own id, without a row, joins without an
    // introduction.
    return DataManager::Instance()->RewardInstancesData.contains(reward.rewardId) &&
           reward.details != Constants::REASON_EVENT_REWARD_GIVEN;
}

/// Keeps the request alive for as long as the publisher's bridge holds the answer.
std::shared_ptr<void> beginRequest(const Reward& reward) {
    // Nobody reads the content of the token. The reward refers to it weakly while the callbacks
    // own it, so it expires when the last callback is destroyed, whether that one ran or not.
    const auto request = std::make_shared<char>();
    reward->request = request;
    return request;
}

void askForRecruits(const Reward& reward, const OnPaid& onPaid) {
    const auto recruits = RewardPayment::recruitsOf(reward->rewardId);
    if (!recruits) {
        // Nobody can be found under this id, so asking again would bring nothing. The reward is
        // struck off and the caller still gets its answer.
        settle(reward);
        return onPaid(nullptr);
    }
    // Every item answers.
    const auto left = std::make_shared<int>(0);
    // The callback is copied, so the count lives behind a shared pointer. It is set from the
    // result of the call below, and the counting relies on answers that come after that. With
    // three items, the first two answers leave 2 and 1 and return; the third leaves 0, takes in
    // the recruits and settles.
    const auto countDown = [=, request = beginRequest(reward)](const auto&) {
        if (--*left > 0) return;
        const auto newcomers = RewardPayment::takeInRecruits(*recruits);
        settle(reward);
        onPaid(newcomers);
    };
    *left = RecruitmentRewardFlowHandler::HandleBalanceForRewards(
        *recruits, {PlayerDataUpdateReasons::Collection, reward->location, reward->details, reward->id}, countDown,
        countDown);
}

void askForBox(const Reward& reward, const OnPaid& onPaid) {
    using namespace RecruitmentRewardFlowHandler;
    // Each step needs the one before: the recruits, those of them whom the player already has, and
    // the box that makes up for them. If one is missing, the reward is settled with nothing given.
    const auto recruits = RewardPayment::recruitsOf(reward->rewardId);
    const auto known = recruits ? DuplicatedStaffInRewards(*recruits) : nullptr;
    const auto box = known ? GachaForDuplicatedStaff(*known) : nullptr;
    if (!box) {
        settle(reward);
        return onPaid(nullptr);
    }
    // One box is booked, whatever amount the reward names.
    box->Balance(1, PlayerDataUpdateReasons::Collection, reward->location, reward->details, reward->id,
                 [=, request = beginRequest(reward)](const PlayerItemData& booked) {
                     // The box is in the publisher's books now, so the reward is settled before
                     // the box is opened. If the game ends in between, the reward isn't asked for
                     // again.
                     settle(reward);
                     // The start of the game opens the boxes that it finds.
                     if (booked.delta == 0) return onPaid(nullptr);
                     // From here `takeInBoxFor` has charge of `onPaid`, which therefore isn't
                     // called directly on this path.
                     box->Open(PlayerDataUpdateReasons::Collection, reward->location, reward->details,
                               takeInBoxFor(known, onPaid));
                 });
}

}  // namespace

std::optional<ConsumableType> RewardPayment::consumableOf(MissionRewardType type) {
    switch (type) {
        case ConsumableHypothermy: return ConsumableType::Hypothermy;
        case ConsumableInsurance: return ConsumableType::Insurance;
        case ConsumableCampaign: return ConsumableType::Campaign;
        case ConsumableEnergyNormal: return ConsumableType::EnergyNormal;
        case ConsumableEnergySilver: return ConsumableType::EnergySilver;
        case ConsumableEnergyGold: return ConsumableType::EnergyGold;
        default: return std::nullopt;
    }
}

// A row of reward instances goes before a member of the staff with the same id. For a bare staff
// id a row is made up with one entry in each of its three lists, so callers handle one person and
// a whole group alike.
std::optional<RewardInstancesData> RewardPayment::recruitsOf(const std::string& rewardId) {
    const auto data = DataManager::Instance();
    if (const auto row = data->RewardInstancesData.get(rewardId)) return *row;
    if (!data->StaffConfigurationDataMap.contains(rewardId)) return std::nullopt;
    RewardInstancesData alone;
    alone.Rewardid = rewardId;
    alone.Itemidarray = {rewardId};
    alone.Itemtypeenumarray = {enumName(ItemTypeEnum::StaffCard)};
    alone.Amountarray = {1};
    return alone;
}

// `askForRecruits` settles straight after this call, so the new people and the removal of the
// reward reach the same save.
std::shared_ptr<StoreRecruitmentSceneModel> RewardPayment::takeInRecruits(const RewardInstancesData& recruits) {
    const auto model = std::make_shared<StoreRecruitmentSceneModel>();
    model->rewardInstanceData = recruits;
    model->FromScoreScreen = true;
    model->itemGivenIdx = RecruitmentRewardFlowHandler::UpdateProfileWithRewards(recruits);
    return model;
}

void RewardPayment::ask(const Reward& reward, OnPaid onPaid) {
    // A second call while the token lives is dropped, and its `onPaid` never runs.
    if (!reward->request.expired()) return;
    // The payment itself stays the same; only the model is held back, so the caller has no
    // introduction to show.
    if (reward->type == Staff && !bringsIntroduction(*reward))
        onPaid = [tell = std::move(onPaid)](const auto&) { tell(nullptr); };
    if (reward->type == Staff) return reward->isDuplicate ? askForBox(reward, onPaid) : askForRecruits(reward, onPaid);

    // The shared ending for currencies and items. It owns the token, and the callbacks below keep
    // a copy of it, so the reward counts as under way until they are gone.
    const auto end = [=, request = beginRequest(reward)] {
        settle(reward);
        onPaid(nullptr);
    };
    const std::string& reason = PlayerDataUpdateReasons::Collection;
    if (const auto currency = currencyOf(reward->type)) {
        GameData::Currencies()->get(*currency)->Balance(reward->amount, reason, reward->location, reward->details,
                                                        reward->id, [end](const auto&) { end(); });
        return;
    }
    const auto item = itemOf(*reward);
    // An unknown item is logged and then ended like a paid one. Otherwise it would stay on the
    // list and fail again each time it is asked for.
    if (!item) {
        GameLog::LogError("The publisher doesn't know the reward {} {}", enumName(reward->type), reward->rewardId);
        return end();
    }
    // Research resources are booked with the research reason as both reason and location, and
    // without details. The location and details stored in the reward aren't passed on for them.
    const bool isResource = resourceOf(reward->type).has_value();
    item->Balance(reward->amount, isResource ? Constants::REASON_RESEARCH : reason,
                  isResource ? Constants::REASON_RESEARCH : reward->location, isResource ? "" : reward->details,
                  reward->id, [reward, end](const PlayerItemData& booked) {
                      // This must come before `end`, whose save then holds both the gain and the
                      // removal of the reward.
                      takeIn(*reward, booked);
                      end();
                  });
}

}  // namespace game

#pragma once

#include "game/backend/bridge/game_data.h"
#include "game/data/index.h"
#include "game/data/rows/gacha_tables.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace game {

struct StaffDataEntriesData;
struct StoreRecruitmentSceneModel;

/// Gives what comes with new people: a row of prizes, of which up to three count.
///
/// First the publisher books them, `HandleBalanceForRewards`; once it has confirmed, the profile takes them in,
/// `UpdateProfileWithRewards`, and the caller saves it. Somebody whom the player has already becomes a box (`Gacha`) of
/// their rank instead: `DuplicatedStaffInRewards` finds them, `RewardStaffDuplication` gives it.
namespace RecruitmentRewardFlowHandler {

/// What the publisher is told about a change.
struct Cause {
    std::string reason, location, reasonDetails;
    /// Names what is booked only once, however often it is asked for. It may be empty.
    std::string transactionId = {};
};

struct Prize {
    std::string id;
    /// `Max` for a kind that doesn't exist.
    ItemTypeEnum type;
    int amount;
};
/// The row's prizes that are given: the first three.
std::vector<Prize> givenPrizesOf(const RewardInstancesData& data);

/// Answers how many changes the publisher will tell of.
int HandleBalanceForRewards(const RewardInstancesData& rewardData, const Cause& cause, GameItem::Action OnItemResolve,
                            GameCurrency::Action OnCurrencyResolve);
/// Answers the id of the last member given; -1 for none.
int UpdateProfileWithRewards(const RewardInstancesData& data);
/// Answers the new member's id, or that of the member whom the player has already; -1 for nobody known.
int UpdateProfileWithStaffReward(const std::string& staffType);

/// Somebody among the prizes whom the player has already; null when everybody is new.
RowPtr<StaffDataEntriesData> DuplicatedStaffInRewards(const RewardInstancesData& data);
Ref<GameGacha> GachaForDuplicatedStaff(const StaffDataEntriesData& staffData);
void RewardStaffDuplication(const StaffDataEntriesData& staffData, const Cause& cause,
                            GameGacha::PrizeAction OnGachaResolve);

/// Hears what the player is to be shown, once the profile has it.
using Reveal = std::function<void(std::shared_ptr<StoreRecruitmentSceneModel>)>;
/// For the opening of the box that came in place of somebody: takes in what was in it.
GameGacha::PrizeAction takeInBoxFor(const RowPtr<StaffDataEntriesData>& staffData, Reveal show);
/// Gives the box that comes in place of somebody, and opens it.
void RevealStaffDuplication(const RowPtr<StaffDataEntriesData>& staffData, const Cause& cause, Reveal show);
/// Takes in what the publisher has drawn from a box. Somebody whom the player has already becomes their own box first.
void RevealBox(const PlayerDataUpdatedData& opened, const Cause& cause, Reveal show);
/// For a box that was being opened when the game ended: the player gets its prize now, and is told in the hospital.
void takeInLeftPrize(const PlayerDataUpdatedData& opened, const GameGachaContent& content);

}  // namespace RecruitmentRewardFlowHandler
}  // namespace game

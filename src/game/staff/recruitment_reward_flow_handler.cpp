#include "game/staff/recruitment_reward_flow_handler.h"

#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/coroutine_runner.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/naming.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/kept_order.h"
#include "game/profile/profile_manager.h"
#include "game/staff/staff_energy_regenerator_manager.h"
#include "game/store/boxes/parser.h"

#include <functional>

namespace game {
namespace {

using RecruitmentRewardFlowHandler::Prize;

constexpr std::size_t mostPrizes = 3;

// The three arrays describe one prize per index, so a row whose lengths differ yields no prizes at
// all rather than a part of them.
bool CheckDataCoherency(const RewardInstancesData& data) {
    if (data.Itemidarray.size() == data.Itemtypeenumarray.size() && data.Itemidarray.size() == data.Amountarray.size())
        return true;
    GameLog::LogError("Invalid daya array lenght!!! Aborting gacha");
    return false;
}

std::vector<Prize> prizesOf(const RewardInstancesData& data) {
    std::vector<Prize> prizes;
    if (!CheckDataCoherency(data)) return prizes;
    // A type that isn't known becomes `Max`, which the switches below pass over; it still takes up
    // one of the three places.
    for (std::size_t i = 0; i < data.Itemidarray.size(); ++i)
        prizes.push_back({data.Itemidarray[i],
                          enumValue<ItemTypeEnum>(data.Itemtypeenumarray[i]).value_or(ItemTypeEnum::Max),
                          data.Amountarray[i]});
    return prizes;
}

/// The box that stands for somebody whom the player has already.
struct StandInBox {
    std::string id, box, reason, location, details;
    DESCRIBE(id, box, reason, location, details)

    void ask(const OrderAnswer& answer) const {
        // The order's own id goes in as the transaction, in the place where
        // `HandleBalanceForRewards` passes its numbered one.
        const auto gacha = GameData::Gachas()->get(box);
        if (gacha) gacha->Balance(1, reason, location, details, id, answer.granted, answer.refused);
    }
};
KeptOrder<StandInBox> standInBoxes("standInBox", KeptOrders::Needs::Game);

Routine tellOfPrizes() {
    // A change of scenes would close it.
    co_await until([] {
        const auto flow = SceneTransitionManager::Instance();
        return flow && flow->IsAvailableForTransition() && isHospital(flow->GetLastSceneIndexOnScreen());
    });
    const auto notice = std::make_shared<SmallPopUpModel>();
    notice->titleTextKey = "General/Left_Box_Title";
    notice->secondaryTitleKey = "General/Left_Box_SubTitle";
    notice->descriptionTextKey = "General/Left_Box_Desc";
    notice->buttonAcceptTextKey = "General/Message_Confirm";
    notice->showWarningIcons = false;
    notice->onAcceptAction = [] {};
    PopUpManager::Instance()->ShowPopUp(notice);
}

void takeIn(StoreRecruitmentSceneModel& prizes) {
    prizes.itemGivenIdx = RecruitmentRewardFlowHandler::UpdateProfileWithRewards(prizes.rewardInstanceData);
    ProfileManager::Instance()->SaveProfile();
}

}  // namespace

std::vector<RecruitmentRewardFlowHandler::Prize> RecruitmentRewardFlowHandler::givenPrizesOf(
    const RewardInstancesData& data) {
    std::vector<Prize> prizes = prizesOf(data);
    if (prizes.size() <= mostPrizes) return prizes;
    GameLog::LogError("Gacha rewards with more than 3 prizes are not supported!");
    prizes.resize(mostPrizes);
    return prizes;
}

// The publisher's books

int RecruitmentRewardFlowHandler::HandleBalanceForRewards(const RewardInstancesData& rewardData, const Cause& cause,
                                                          GameItem::Action OnItemResolve,
                                                          GameCurrency::Action OnCurrencyResolve) {
    int requests = 0;
    // Counts and sends one change. A missing entry or an amount of 0 uses up no number: with the
    // transaction `abc`, a row of three whose second prize is skipped books `abc-1` and `abc-2`.
    // The number keeps the changes of one cause apart, and the same row with the same lookups gets
    // the same names again. An empty transaction stays empty.
    const auto give = [&](const auto& entry, int amount, const auto& onResolve) {
        if (!entry || amount == 0) return;
        ++requests;
        const std::string transaction =
            cause.transactionId.empty() ? "" : fmt::format("{}-{}", cause.transactionId, requests);
        entry->Balance(amount, cause.reason, cause.location, cause.reasonDetails, transaction, onResolve);
    };
    for (const Prize& prize : givenPrizesOf(rewardData)) {
        switch (prize.type) {
            case ItemTypeEnum::TrainingItem:
                // The id names a row of the training table, which sets both the item and the
                // amount; the prize's own amount isn't used.
                if (const auto card = DataManager::Instance()->TrainingConfigData.get(prize.id))
                    give(GameData::Items()->get(card->TRAININGITEMTYPES), card->Amount, OnItemResolve);
                break;
            case ItemTypeEnum::CurrencyType:
                give(GameData::Currencies()->get(prize.id), prize.amount, OnCurrencyResolve);
                break;
            case ItemTypeEnum::ResearchResourceType:
                if (const auto resource = enumValue<ResearchResourceType>(prize.id))
                    give(GameData::Items()->get(Naming::Conventions::ResearchItemId(*resource)), prize.amount,
                         OnItemResolve);
                break;
            case ItemTypeEnum::StaffCard:
            case ItemTypeEnum::ConsumableItem:
            case ItemTypeEnum::DepartmentSkin:
                give(GameData::Items()->get(prize.id), prize.amount, OnItemResolve);
                break;
            default: break;
        }
    }
    return requests;
}

// The profile

int RecruitmentRewardFlowHandler::UpdateProfileWithRewards(const RewardInstancesData& data) {
    const auto profiles = ProfileManager::Instance();
    int staffGiven = -1;
    for (const Prize& prize : givenPrizesOf(data)) {
        switch (prize.type) {
            case ItemTypeEnum::StaffCard:
                profiles->LocalProfileData->AddRecruitmentPurchase();
                // A later staff card replaces the id of an earlier one, so the answer speaks for
                // the last.
                staffGiven = UpdateProfileWithStaffReward(prize.id);
                break;
            case ItemTypeEnum::ConsumableItem:
                if (const auto type = enumValue<ConsumableType>(prize.id))
                    ConsumableManager::Instance()->OnConsumableRewardReceived(prize.amount, *type);
                else
                    GameLog::LogError("There is no consumable {}", prize.id);
                break;
            case ItemTypeEnum::CurrencyType:
                // Reputation is the one currency that this function changes in the profile; the
                // others are passed over here.
                if (prize.id == enumName(CurrencyTypes::Reputation)) profiles->UpdateReputation(prize.amount, true);
                break;
            case ItemTypeEnum::DepartmentSkin:
                if (DataManager::Instance()->SkinDepartmentDataMap.contains(prize.id))
                    profiles->LocalProfileData->AddDepartmentSkinToThePlayer(prize.id);
                else
                    GameLog::LogError(
                        "Department Skin with id '{}' not found in game data while trying to give it as a reward.",
                        prize.id);
                break;
            default: break;
        }
    }
    return staffGiven;
}

int RecruitmentRewardFlowHandler::UpdateProfileWithStaffReward(const std::string& staffType) {
    const auto row = DataManager::Instance()->StaffConfigurationDataMap.get(staffType);
    if (!row) return -1;
    auto& profile = *ProfileManager::Instance()->LocalProfileData;
    // The row's three values go in with the new member. The record has to be in the profile before
    // the regenerator is told, because it is fetched by the id that this call returns. Without a
    // regenerator in the world, that step is left out.
    const int id = profile.AddNewStaff(row->Stafftypeid, row->Skill, row->Empathy, row->Dedication);
    if (const auto regenerator = World::get().find<StaffEnergyRegeneratorManager>())
        regenerator->onNewStaffAdded(profile.GetStaffProfileDataByID(id));
    return id;
}

// Those whom the player has already

RowPtr<StaffDataEntriesData> RecruitmentRewardFlowHandler::DuplicatedStaffInRewards(const RewardInstancesData& data) {
    // Whether somebody is owned is read from the item under the staff type's id, not from the
    // profile. The first match in the row's order is the answer; further ones aren't looked for.
    for (const Prize& prize : prizesOf(data)) {
        if (prize.type != ItemTypeEnum::StaffCard) continue;
        const auto row = DataManager::Instance()->StaffConfigurationDataMap.get(prize.id);
        const auto item = row ? GameData::Items()->get(row->Stafftypeid) : nullptr;
        if (item && item->HasItem()) return row;
    }
    return nullptr;
}

Ref<GameGacha> RecruitmentRewardFlowHandler::GachaForDuplicatedStaff(const StaffDataEntriesData& staffData) {
    // The box is found by name, a fixed prefix and the rank's enum name, so each rank needs a box
    // named to match.
    return GameData::Gachas()->get("DuplicateStaff_" + enumName(staffData.STAFFRANK));
}

void RecruitmentRewardFlowHandler::RewardStaffDuplication(const StaffDataEntriesData& staffData, const Cause& cause,
                                                          GameGacha::PrizeAction OnGachaResolve) {
    // The collection has told of a box that isn't there.
    const auto gacha = GachaForDuplicatedStaff(staffData);
    if (!gacha) return;
    // The box is opened only after it has been given; otherwise `OnGachaResolve` isn't called from
    // here. The callback copies the cause and the action, since the answer may come after this
    // function has returned.
    standInBoxes.payOut(
        {"", gacha->Data.name, cause.reason, cause.location, cause.reasonDetails}, [] {},
        [gacha, cause, OnGachaResolve](bool isGiven) {
            if (isGiven) gacha->Open(cause.reason, cause.location, cause.reasonDetails, OnGachaResolve);
        });
}

// What the player sees of it

GameGacha::PrizeAction RecruitmentRewardFlowHandler::takeInBoxFor(const RowPtr<StaffDataEntriesData>& staffData,
                                                                  Reveal show) {
    return [staffData, show = std::move(show)](const PlayerDataUpdatedData& opened, const auto&) {
        const auto prizes = Parser::ToGachaModel(opened);
        prizes->isDuplicatedReward = true;
        prizes->duplicatedStaff = staffData;
        takeIn(*prizes);
        show(prizes);
    };
}

void RecruitmentRewardFlowHandler::RevealStaffDuplication(const RowPtr<StaffDataEntriesData>& staffData,
                                                          const Cause& cause, Reveal show) {
    RewardStaffDuplication(*staffData, cause, takeInBoxFor(staffData, std::move(show)));
}

void RecruitmentRewardFlowHandler::takeInLeftPrize(const PlayerDataUpdatedData& opened, const GameGachaContent&) {
    RevealBox(opened, {PlayerDataUpdateReasons::OpenGacha, Constants::QORV_INITIALIZATION, ""}, [](const auto&) {
        // The handle outlives the call: three left boxes that arrive while the notice still waits
        // for the hospital lead to one notice, not three. Once it has been shown, a later box can
        // start another.
        static RoutineHandle notice;
        if (!notice.isRunning()) notice = CoroutineUtils::Start(tellOfPrizes());
    });
}

void RecruitmentRewardFlowHandler::RevealBox(const PlayerDataUpdatedData& opened, const Cause& cause, Reveal show) {
    const auto prizes = Parser::ToGachaModel(opened);
    if (prizes->isDuplicatedReward)
        if (const auto known = DuplicatedStaffInRewards(prizes->rewardInstanceData))
            return RevealStaffDuplication(known, cause, std::move(show));
    takeIn(*prizes);
    show(prizes);
}

}  // namespace game

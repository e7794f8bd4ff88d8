/*
 * Steps through the gifts in its model, showing one prize at a time. Init shows the first gift,
 * and each forced close shows the next one until the index reaches the end of the list; after that
 * the base class handles the close. For each gift a chain of cases picks the look: a special
 * prefab, the replacement for something already owned, a staff card, or else the picture of its
 * kind. Training notes for a staff member owned before arrive later, through a routine that
 * watches the model.
 */
#include "game/events/screens/event_rewards_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/data_manager.h"
#include "game/data/rows/gacha_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/events/screens/gift_look.h"
#include "game/missions/rewards/mission_complete_screen_logic.h"
#include "game/missions/rewards/mission_rewards.h"
#include "game/staff/staff_info_card.h"
#include "game/store/boxes/gacha_base_card_logic.h"
#include "game/store/boxes/gacha_prize_card.h"
#include "game/store/boxes/store_recruitment_controller.h"

#include <stdexcept>

namespace game {
namespace {

const Registered<EventRewardsPopUpController> registered;

}  // namespace

void EventRewardsPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields,
                    MEMBERS(_missionCompleteScreenLogic, _cardTemplate, _staffCardTemplate, _duplicatedPrizeTemplate));
}

void EventRewardsPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    _popUpModel = std::dynamic_pointer_cast<EventRewardsPopUpModel>(model);
    // The cast gives null for a model of another type as well as for a null pointer, so both end
    // here.
    if (!_popUpModel) throw std::invalid_argument("the pop-up for an event's gifts needs its own model");
    popUpIndex = _popUpModel->popUpIndex;
    _missionCompleteScreenLogic->Init();
    SetNextReward();
}

bool EventRewardsPopUpController::OnForcedClose() {
    // Without a model, or once all gifts have been shown, the base class decides. With three gifts
    // the index is 3 after the last one, so the first two forced closes bring up gifts and the
    // third goes to the base class.
    if (!_popUpModel || _rewardIdx >= _popUpModel->rewardsToGive.size()) return PopUpController::OnForcedClose();
    SetNextReward();
    return true;
}

void EventRewardsPopUpController::SetNextReward() {
    const auto data = DataManager::Instance();
    // The index moves on as the gift is read, so it counts the gifts shown so far. Init needs at
    // least one gift in the list, since at() throws when there is none.
    const RuntimeEventReward& reward = *_popUpModel->rewardsToGive.at(_rewardIdx++);
    const auto type = Constants::ParseEnum<MissionRewardType>(reward.Missionrewardtype);
    const std::string& what = reward.Missionrewardamount;
    Prize prize{.title = reward.Titleid,
                .subtitle = "",
                .description = reward.Descriptionid == "NONE" ? "" : reward.Descriptionid,
                .descParams = {},
                .amount = MissionRewards::ParseRewardAmount(type, what),
                .showAmount = false,
                .buttonAction = [this] { Close(); }};

    // Something else has come for what the player had already.
    const auto instead =
        reward.WasOwnedBeforeClaiming ? data->RewardInstancesData.get(reward.Rewardinstanceidonduplicate) : nullptr;
    const auto special = MissionRewardConfig::GetPrefabForEventRewardId(reward.Id);
    // A special prefab goes before all other looks. The one exception is a skin that was replaced:
    // it passes on to the next case, so that the player sees what came instead.
    if (special && !(instead && type == MissionRewardType::HospitalSkin))
        return _missionCompleteScreenLogic->ShowPrize(prize, *special);
    // Only the first item and the first amount of a replacement are shown, and the item doubles as
    // the name of a reward type. If either list is empty, the gift goes on to the cases below and
    // shows as itself.
    if (instead && !instead->Itemidarray.empty() && !instead->Amountarray.empty()) {
        const std::string& item = instead->Itemidarray.front();
        prize.amount = instead->Amountarray.front();
        prize.showAmount = true;
        return _missionCompleteScreenLogic->ShowPrize(
            prize, MissionRewardConfig::GetSpriteForRewardType(Constants::ParseEnum<MissionRewardType>(item), item));
    }
    // The string is an id for some kinds and an amount for others, so the lookup counts only
    // together with the type. A staff gift without a row falls through to the picture of its kind.
    if (const auto person = data->StaffConfigurationDataMap.get(what); type == MissionRewardType::Staff && person)
        return showStaff(prize, reward, *person);
    // For a department the string names a room, so there is no number worth showing.
    prize.showAmount = type != MissionRewardType::DepartmentUnlock;
    const GiftLook look(reward.Missionrewardtype, what);
    _missionCompleteScreenLogic->ShowPrize(prize, look.picture);
    if (look.ownPicture) _missionCompleteScreenLogic->LoadImage(look.ownPicture->name, look.ownPicture->bundle);
}

void EventRewardsPopUpController::showStaff(const Prize& prize, const RuntimeEventReward& reward,
                                            const StaffDataEntriesData& row) {
    auto& card = World::get().instantiate(_cardTemplate, &object()).require<GachaBaseCardLogic>();
    StaffInfoCard& person = card.showStaff(_staffCardTemplate, row);
    // Boxes are opened below all pop-ups.
    card.front().require<Canvas>().setSortOrder(canvasSortOrder() + 1);
    card.isDuplicate = reward.WasOwnedBeforeClaiming;
    // Runs beside the rest of this method: the card is shown and flipped without waiting for the
    // notes.
    if (card.isDuplicate) start(TrainingFlip(person.ActivataDuplicatedGroup(), row.STAFFRANK));
    _missionCompleteScreenLogic->ShowPrize(prize, card.object());
    card.SetCardFlip();
}

// The notes appear 2.25 seconds after the start at the earliest, even if the item is known by
// then. The second wait keeps its own shared pointer to the model, and lasts until duplicatedItem
// has been filled in.
Routine EventRewardsPopUpController::TrainingFlip(Ref<SceneObject> holder, StaffRank rank) {
    co_await seconds(2.25);
    // The box is opened by the publisher.
    co_await until([model = _popUpModel] { return model->duplicatedItem.has_value(); });
    const auto& item = *_popUpModel->duplicatedItem;
    auto notes = StoreRecruitmentController::GetDummyTrainingCardData(item.name, item.delta);
    // The holder may be gone after the waits, and there may be no training data for the item; in
    // both cases nothing is added.
    if (!holder || !notes) co_return;
    notes->STAFFRANK = rank;
    World::get().instantiate(_duplicatedPrizeTemplate, holder.get()).require<GachaPrizeCard>().ConfigureCard(*notes);
}

}  // namespace game

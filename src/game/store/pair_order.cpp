/*
 * Carries one half of the timed pair from the tap to the goods. place checks that the offer can be
 * resolved and hands the order to halves, which keeps it; ask puts the purchase to the publisher,
 * and fulfil books the result in the profile. An order may outlive the game that placed it, so ask
 * and fulfil look bundle and goods up again by offerId and rely on nothing from the tap but the
 * stored members.
 */
#include "game/store/pair_order.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/popup_offer_tables.h"
#include "game/data/staff_tables.h"
#include "game/data/store_offer_tables.h"
#include "game/profile/profile_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/store/consumable_manager.h"
#include "game/store/parser.h"
#include "game/store/store_recruitment_scene_model.h"

#include <algorithm>
#include <optional>

namespace game {
namespace {

KeptOrder<PairOrder> halves("pairOrder");

RowPtr<PopupOfferConsumableEntriesData> goodsOf(const PairOrder& order) {
    return DataManager::Instance()->PopupOfferConsumableEntriesDataMap.get(order.offerId);
}

// Null when the row is gone from the tables, the publisher has no such bundle, or the bundle is
// empty. Whoever gets a bundle may therefore take its first line untested.
Ref<GameBundle> bundleOf(const PairOrder& order) {
    const auto staff = DataManager::Instance()->PopupOfferStaffEntriesDataMap.get(order.offerId);
    const auto goods = goodsOf(order);
    const auto bundle = order.isStaff ? (staff ? GameData::Bundles()->get(staff->QORVid) : nullptr)
                                      : (goods ? GameData::Bundles()->get(goods->QORVid) : nullptr);
    return bundle && !bundle->Items().empty() ? bundle : nullptr;
}

// None for staff, for a box and for a name that isn't a ConsumableType. isLeftFor relies on this,
// since none equals no kind, and so does takeInGoods, which then does nothing.
std::optional<ConsumableType> consumableOf(const PairOrder& order) {
    const auto bundle = order.isStaff ? nullptr : bundleOf(order);
    if (!bundle || Parser::ToPopupOfferType(bundle->Items().front()) != PopupOfferType::Consumable) return {};
    const auto item = bundle->Items().front().Item();
    return item ? enumValue<ConsumableType>(item->Data.name) : std::nullopt;
}

// Uses the bundle untested, so place and fulfil ask bundleOf before they get here. The amount is
// 1, whatever the bundle says.
RewardInstancesData recruitOf(const PairOrder& order) {
    RewardInstancesData recruit;
    recruit.Rewardid = "PopupOffer";
    recruit.Itemidarray = {bundleOf(order)->Items().front().Item()->Data.name};
    recruit.Itemtypeenumarray = {std::string(enumName(ItemTypeEnum::StaffCard))};
    recruit.Amountarray = {1};
    return recruit;
}

void showPrizes(const std::shared_ptr<StoreRecruitmentSceneModel>& prizes) {
    SceneTransitionManager::Instance()->AddSceneAsync(prizes, Closes::Nothing, WhileLoading::Wait);
}

RecruitmentRewardFlowHandler::Cause cause(const std::string& details) {
    return {PlayerDataUpdateReasons::ItemBought, Constants::QORV_POPUPOFFER, details};
}

}  // namespace

void PairOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, offerId, isStaff, isKnown, pairBegan)); }

// Without a bundle it returns false before any order is kept, and onAnswer isn't called.
bool PairOrder::place(const ProfilePopupOfferData& pair, const std::string& offerId, bool isStaff,
                      std::function<void(bool)> onAnswer) {
    PairOrder order{.id = "", .offerId = offerId, .isStaff = isStaff, .pairBegan = pair.startTimeTicks};
    if (!bundleOf(order)) return false;
    // Once it is paid, everybody is a duplicate.
    order.isKnown = isStaff && RecruitmentRewardFlowHandler::DuplicatedStaffInRewards(recruitOf(order)) != nullptr;
    return halves.place(std::move(order), std::move(onAnswer));
}

bool PairOrder::isUnderWay(const std::string& offerId) {
    return std::ranges::any_of(halves.underWay(), [&](const auto& order) { return order->offerId == offerId; });
}

bool PairOrder::isLeftFor(ConsumableType type) {
    return std::ranges::any_of(halves.left(), [type](const PairOrder& order) { return consumableOf(order) == type; });
}

void PairOrder::ask(const OrderAnswer& answer) const {
    const auto bundle = bundleOf(*this);
    if (!bundle) return answer.refused();
    const bool isBox = Parser::ToPopupOfferType(bundle->Items().front()) == PopupOfferType::Gacha;
    const std::string& details = isStaff ? Constants::REASON_UNIQUE_STAFF
                                 : isBox ? Constants::REASON_STAFF_PURCHASE_PREMIUM
                                         : Constants::REASON_CONSUMABLE;
    // Staff and boxes leave goods null, so prizes are shown here for plain goods alone. A box is
    // revealed by onOpened, and staff by welcomeStaff.
    const auto onBought = [answer, goods = isStaff || isBox ? nullptr : goodsOf(*this)](const auto& update) {
        answer.granted();
        const auto prizes = goods ? Parser::ToGachaModel(update) : nullptr;
        // After a kill, they were booked before.
        if (!prizes || prizes->rewardInstanceData.Itemidarray.empty()) return;
        // What works for a time is shown by its minutes.
        if (goods->Duration > 0) prizes->rewardInstanceData.Amountarray.front() = goods->Duration;
        showPrizes(prizes);
    };
    const auto onOpened = [details](const PlayerDataUpdatedData& opened, const auto&) {
        RecruitmentRewardFlowHandler::RevealBox(opened, cause(details), showPrizes);
    };
    bundle->BuyAndOpenGacha(cause(details).reason, cause(details).location, details, id, onBought, onOpened,
                            answer.refused);
}

void PairOrder::fulfil() const {
    const auto& pair = ProfileManager::Instance()->LocalProfileData->PopupOfferData;
    // With pairBegan 100 and a current pair that began at 200, the flags stay as they are. This
    // comes before the bundle test, so a half counts as bought even when its offer has left the
    // tables.
    if (pair && pair->startTimeTicks == pairBegan) (isStaff ? pair->boughtStaff : pair->boughtConsumable) = true;
    if (!bundleOf(*this)) return;
    isStaff ? welcomeStaff() : takeInGoods();
}

void PairOrder::welcomeStaff() const {
    const RewardInstancesData recruit = recruitOf(*this);
    if (isKnown)
        return RecruitmentRewardFlowHandler::RevealStaffDuplication(
            DataManager::Instance()->StaffConfigurationDataMap.get(recruit.Itemidarray.front()),
            cause(Constants::REASON_UNIQUE_STAFF), showPrizes);
    const auto prizes = std::make_shared<StoreRecruitmentSceneModel>();
    prizes->FromScoreScreen = true;
    prizes->rewardInstanceData = recruit;
    // The profile is changed before the scene opens, because the scene model carries the index
    // that comes back.
    prizes->itemGivenIdx = RecruitmentRewardFlowHandler::UpdateProfileWithRewards(recruit);
    showPrizes(prizes);
}

void PairOrder::takeInGoods() const {
    const auto type = consumableOf(*this);
    if (!type) return;
    // They work as the pair says, not as the store does.
    const auto offer = goodsOf(*this);
    // ConsumableManager takes a store row, so one is filled with the pair's duration and effect,
    // while the number comes from the bundle. offer can't be null here: consumableOf has just
    // found the bundle through the same row.
    const auto row = std::make_shared<StoreOfferConsumableEntriesData>();
    row->CONSUMABLETYPE = *type;
    row->Duration = offer->Duration;
    row->Effectamount = offer->Effectamount;
    ConsumableManager::Instance()->OnStoreOfferAccepted(row, bundleOf(*this)->Items().front().Amount, false);
}

}  // namespace game

/*
 * Buys one half of a pair offer, either a staff member or goods, and hands over what was bought.
 * `place` puts the order into `halves`; `ask` buys its bundle and answers with granted or refused;
 * `fulfil` marks the half as bought in the profile and gives out its content. An order holds ids
 * and flags only, so the helpers look up rows and bundles anew each time. New staff are shown from
 * `fulfil`, but goods and boxes from the callbacks in `ask`, which have the publisher's update at
 * hand.
 */
#include "game/store/offers/pair_order.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/popup_offer_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/profile/profile_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/store/boxes/parser.h"
#include "game/ui/models/store_recruitment_scene_model.h"

#include <algorithm>

namespace game {
namespace {

KeptOrder<PairOrder> halves("pairOrder");

RowPtr<PopupOfferConsumableEntriesData> goodsOf(const PairOrder& order) {
    return DataManager::Instance()->PopupOfferConsumableEntriesDataMap.get(order.offerId);
}

// Looks in the staff or the goods table, as `isStaff` says, under the same offer id. An empty
// bundle counts as none, so whoever gets one may take its first item unchecked.
Ref<GameBundle> bundleOf(const PairOrder& order) {
    const auto staff = DataManager::Instance()->PopupOfferStaffEntriesDataMap.get(order.offerId);
    const auto goods = goodsOf(order);
    const auto bundle = order.isStaff ? (staff ? GameData::Bundles()->get(staff->QORVid) : nullptr)
                                      : (goods ? GameData::Bundles()->get(goods->QORVid) : nullptr);
    return bundle && !bundle->Items().empty() ? bundle : nullptr;
}

ConsumableType consumableOf(const PairOrder& order) {
    const auto bundle = order.isStaff ? nullptr : bundleOf(order);
    return bundle ? PairOrder::kindOf(*bundle) : ConsumableType::Max;
}

// Needs an order that has a bundle, as does `recruitOf`; `place`, `ask` and `fulfil` check that
// first.
bool isBox(const PairOrder& order) {
    return Parser::ToPopupOfferType(bundleOf(order)->Items().front()) == PopupOfferType::Gacha;
}

RewardInstancesData recruitOf(const PairOrder& order) {
    RewardInstancesData recruit;
    recruit.Rewardid = "PopupOffer";
    recruit.Itemidarray = {bundleOf(order)->Items().front().Item()->Data.name};
    recruit.Itemtypeenumarray = {std::string(enumName(ItemTypeEnum::StaffCard))};
    recruit.Amountarray = {1};
    return recruit;
}

/// People and notes are shown over the pair, to which the player comes back.
void showOverPair(const std::shared_ptr<StoreRecruitmentSceneModel>& prizes) {
    SceneTransitionManager::Instance()->AddSceneAsync(prizes, Closes::Nothing, WhileLoading::Wait);
}

/// Other goods take the pair's place, in the folder that their row names.
void showInPlaceOfPair(const std::shared_ptr<StoreRecruitmentSceneModel>& prizes,
                       const PopupOfferConsumableEntriesData& goods) {
    const auto flow = SceneTransitionManager::Instance();
    // Only the pair's own screen may be closed. If the player has moved on to another one, that
    // stays open beneath the prizes.
    const bool isPairOpen = flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::WelcomeOffer;
    prizes->gachaBoxRank = Constants::ParseEnum<GachaRank>(goods.Itemtype);
    flow->AddSceneAsync(prizes, isPairOpen ? Closes::Last : Closes::Nothing, WhileLoading::Wait);
}

void showBoughtGoods(const PairOrder& order, const PlayerDataUpdatedData& purchase) {
    const auto prizes = Parser::ToGachaModel(purchase);
    // After a kill, they were booked before.
    if (prizes->rewardInstanceData.Itemidarray.empty()) return;
    if (consumableOf(order) == ConsumableType::TrainingCardBox) return showOverPair(prizes);
    // The goods' row is there: an order that isn't for staff finds its bundle only through it.
    const auto goods = goodsOf(order);
    // What works for a time is shown by its minutes.
    if (goods->Duration > 0) prizes->rewardInstanceData.Amountarray.front() = goods->Duration;
    showInPlaceOfPair(prizes, *goods);
}

RecruitmentRewardFlowHandler::Cause cause(const std::string& details) {
    return {PlayerDataUpdateReasons::ItemBought, Constants::QORV_POPUPOFFER, details};
}

}  // namespace

void PairOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, offerId, isStaff, isKnown, pairBegan)); }

bool PairOrder::place(const ProfilePopupOfferData& pair, const std::string& offerId, bool isStaff,
                      std::function<void(bool)> onAnswer) {
    // `isAwaited` marks an order placed in this run. It isn't among the described members, and
    // `takeInGoods` passes it on.
    PairOrder order{
        .id = "", .offerId = offerId, .isStaff = isStaff, .pairBegan = pair.startTimeTicks, .isAwaited = true};
    // Without a bundle nothing is placed, and `onAnswer` doesn't run; the caller has only the
    // `false` to go by.
    if (!bundleOf(order)) return false;
    // Once it is paid, everybody is a duplicate.
    order.isKnown = isStaff && RecruitmentRewardFlowHandler::DuplicatedStaffInRewards(recruitOf(order)) != nullptr;
    return halves.place(std::move(order), std::move(onAnswer));
}

bool PairOrder::isUnderWay(const std::string& offerId) {
    return std::ranges::any_of(halves.underWay(), [&](const PairOrder& order) { return order.offerId == offerId; });
}

// Staff, boxes and orders without a bundle all count as `Max`, so asking for `Max` finds these
// too.
bool PairOrder::isLeftFor(ConsumableType type) {
    return std::ranges::any_of(halves.left(), [type](const PairOrder& order) { return consumableOf(order) == type; });
}

// Needs a bundle with at least one item, and looks at the first alone. Training names are tried
// before consumable ones, so notes of any stat come out as `TrainingCardBox`; a box or an unknown
// name gives `Max`.
ConsumableType PairOrder::kindOf(const GameBundle& bundle) {
    const auto& content = bundle.Items().front();
    const auto item = Parser::ToPopupOfferType(content) == PopupOfferType::Consumable ? content.Item() : nullptr;
    if (!item) return ConsumableType::Max;
    if (enumValue<TrainingItemTypes>(item->Data.name)) return ConsumableType::TrainingCardBox;
    return enumValue<ConsumableType>(item->Data.name).value_or(ConsumableType::Max);
}

const std::string& PairOrder::reasonDetails() const {
    if (isStaff) return Constants::REASON_UNIQUE_STAFF;
    // Has to come before the goods: `kindOf` gives `Max` for a box, which would end up as
    // `REASON_CONSUMABLE`.
    if (isBox(*this)) return Constants::REASON_STAFF_PURCHASE_PREMIUM;
    return consumableOf(*this) == ConsumableType::TrainingCardBox ? Constants::REASON_TRAINING_PURCHASE_NORMAL
                                                                  : Constants::REASON_CONSUMABLE;
}

void PairOrder::ask(const OrderAnswer& answer) const {
    const auto bundle = bundleOf(*this);
    // Looked up again although `place` did so, because a kept order can be asked later, when the
    // offer may have no bundle any more.
    if (!bundle) return answer.refused();
    // Copies the answer and the order, since the purchase may be answered when this object is
    // gone. Staff are left to `welcomeStaff` and boxes to `onOpened`, or they would be shown
    // twice.
    const auto onBought = [answer, order = *this](const auto& update) {
        answer.granted();
        if (!order.isStaff && !isBox(order)) showBoughtGoods(order, update);
    };
    const auto onOpened = [goods = goodsOf(*this)](const PlayerDataUpdatedData& opened, const auto&) {
        RecruitmentRewardFlowHandler::RevealBox(opened,
                                                {PlayerDataUpdateReasons::ItemBought, Constants::QORV_STORE, ""},
                                                [goods](const auto& prizes) { showInPlaceOfPair(prizes, *goods); });
    };
    const std::string& details = reasonDetails();
    bundle->BuyAndOpenGacha(cause(details).reason, cause(details).location, details, id, onBought, onOpened,
                            answer.refused);
}

void PairOrder::fulfil() const {
    const auto& pair = ProfileManager::Instance()->LocalProfileData->PopupOfferData;
    // The start time tells one pair from the next: an order from a pair begun at 100 leaves one
    // begun at 200 unmarked. The mark is set even if the bundle can't be found any more.
    if (pair && pair->startTimeTicks == pairBegan) (isStaff ? pair->boughtStaff : pair->boughtConsumable) = true;
    if (!bundleOf(*this)) return;
    isStaff ? welcomeStaff() : takeInGoods();
}

void PairOrder::welcomeStaff() const {
    const RewardInstancesData recruit = recruitOf(*this);
    // Goes by what `place` noted before the payment. Somebody known takes the way of duplicates
    // and returns here, so the profile update below is for new staff only.
    if (isKnown)
        return RecruitmentRewardFlowHandler::RevealStaffDuplication(
            DataManager::Instance()->StaffConfigurationDataMap.get(recruit.Itemidarray.front()),
            cause(Constants::REASON_UNIQUE_STAFF), showOverPair);
    const auto prizes = std::make_shared<StoreRecruitmentSceneModel>();
    prizes->FromScoreScreen = true;
    prizes->rewardInstanceData = recruit;
    // The profile takes the recruit in before the screen opens, as the model needs the index that
    // this gives back.
    prizes->itemGivenIdx = RecruitmentRewardFlowHandler::UpdateProfileWithRewards(recruit);
    showOverPair(prizes);
}

// Makes a store row out of the pair's goods, so that they can go the same way as an accepted store
// offer. Boxes end at the check for `Max` too, as their content comes through `onOpened`. Past
// that check the offer's row and the bundle are sure to exist, because the type was read from
// them.
void PairOrder::takeInGoods() const {
    const ConsumableType type = consumableOf(*this);
    // Notes and cash are only numbers in the publisher's books.
    if (type == ConsumableType::Max || type == ConsumableType::TrainingCardBox) return;
    // They work as the pair says, not as the store does.
    const auto offer = goodsOf(*this);
    const auto row = std::make_shared<StoreOfferConsumableEntriesData>();
    row->CONSUMABLETYPE = type;
    row->Titlekey = offer->Titlekey;
    row->Desckey = offer->Desckey;
    // The same goods come out of a parcel next.
    row->Offerdesc = "Offer/In_Parcel";
    row->Iconname = offer->Iconname;
    row->Iconbundle = offer->Iconbundle;
    row->Duration = offer->Duration;
    row->Effectamount = offer->Effectamount;
    row->Rewardid = offer->Rewardid;
    ConsumableManager::Instance()->OnStoreOfferAccepted(
        row, bundleOf(*this)->Items().front().Amount, isAwaited,
        SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>());
}

}  // namespace game

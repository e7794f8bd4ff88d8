/*
 * Buys consumables, plain goods and boxes of prizes from the publisher. Each `place` hands an
 * order to the `KeptOrder` of its kind; `ask` then buys the bundle and reports through the
 * `OrderAnswer`, and `fulfil` does what is left for the game or the profile. An order holds just
 * ids, texts and numbers, so rows and bundles are looked up anew whenever they are needed, even
 * for an order from an earlier run. The order's id goes along with the purchase, and ids made from
 * it go with the perks' present and the discount.
 */
#include "game/store/purchases/store_orders.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/boosts/consumable_manager.h"
#include "game/boosts/perks_helper.h"
#include "game/core/initialization.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/gacha_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/profile/discount.h"
#include "game/profile/profile_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/store/offers/pair_order.h"
#include "game/store/purchases/error_handling.h"
#include "game/store/purchases/iap_manager.h"
#include "game/store/store_price.h"
#include "game/ui/audio_manager.h"
#include "game/ui/models/store_recruitment_scene_model.h"
#include "game/ui/models/store_scene_model.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

using PlayerDataUpdateReasons::BonusFeatures;
using PlayerDataUpdateReasons::ItemBought;

KeptOrder<SupplyOrder> supplies("supplyOrder", KeptOrders::Needs::Game);
KeptOrder<GoodsOrder> goods("goodsOrder", KeptOrders::Needs::Game);
KeptOrder<BoxOrder> boxes("boxOrder", KeptOrders::Needs::Game);

RowPtr<StoreOfferConsumableEntriesData> offerOf(const SupplyOrder& order) {
    return DataManager::Instance()->StoreOfferConsumableEntriesDataMap.get(order.offerId);
}

int extraFor(ConsumableType type) {
    const bool isEnergy = type == ConsumableType::EnergyNormal || type == ConsumableType::EnergySilver ||
                          type == ConsumableType::EnergyGold;
    return isEnergy
               ? static_cast<int>(std::lrint(PerksHelper::GetPerkBonus(DepartmentPerksIds::AdditionalEnergyOnSupplies)))
               : 0;
}

/// The player waits until then, and hears of a refusal.
std::function<void(bool)> whenAnswered(std::function<void()> onGranted) {
    // The body doesn't use `overlay`; the callback owns it, so that it lasts as long as the
    // callback does. Without this capture nothing here would hold it until the answer comes.
    return [onGranted = std::move(onGranted),
            overlay = Initialization::Instance()->ShowServerLoadingOverlay()](bool isGranted) {
        if (!isGranted) return ErrorHandling::TellOfRefusal();
        // `SupplyOrder::place` may be called without a function, and calling an empty one would
        // throw.
        if (onGranted) onGranted();
    };
}

void show(const RowPtr<GachaBoxesData>& box, const std::shared_ptr<StoreRecruitmentSceneModel>& prizes) {
    const auto flow = SceneTransitionManager::Instance();
    const auto store = flow->GetLastSceneControllerOnScreen();
    // Decides three things below: whether the prizes get the store's model, where the player goes
    // afterwards, and whether the last scene closes.
    const bool isInStore = store && store->sceneIndex() == SceneIndexEnum::StoreScene;
    if (isInStore) prizes->storeSceneModel = std::dynamic_pointer_cast<StoreSceneModel>(store->GetSceneModel());
    prizes->gachaBoxRank = box->GACHARANK;
    prizes->box = box;
    // Whoever buys elsewhere goes back there.
    prizes->FromScoreScreen = !isInStore;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase);
    flow->AddSceneAsync(prizes, isInStore ? Closes::Last : Closes::Nothing, WhileLoading::Wait);
}

}  // namespace

// Supplies

bool isStillToCome(ConsumableType type) {
    const auto items = GameData::Items();
    const auto item = items ? items->get(type) : nullptr;
    const auto purchases = IAPManager::Instance();
    // A catalogue or a purchase manager that isn't there counts as nothing left, but both kinds of
    // orders are asked all the same.
    return SupplyOrder::isLeftFor(type) || PairOrder::isLeftFor(type) ||
           (item && purchases && purchases->isLeftFor(item->Data.id));
}

// `isAwaited` isn't among the fields, so an order read back from them has the default, false.
void SupplyOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, offerId, location, extra)); }

void SupplyOrder::place(const RowPtr<StoreOfferConsumableEntriesData>& offer, const std::string& location,
                        std::function<void()> onGranted) {
    // Worked out once and kept in the order: perks that change before the answer comes don't alter
    // what was promised.
    const int extra = location == Constants::QORV_STORE ? extraFor(offer->CONSUMABLETYPE) : 0;
    supplies.place({.id = "", .offerId = offer->Offerid, .location = location, .extra = extra, .isAwaited = true},
                   whenAnswered(std::move(onGranted)));
}

bool SupplyOrder::isLeftFor(ConsumableType type) {
    return std::ranges::any_of(supplies.left(), [type](const SupplyOrder& order) {
        const auto offer = offerOf(order);
        return offer && offer->CONSUMABLETYPE == type;
    });
}

void SupplyOrder::ask(const OrderAnswer& answer) const {
    const auto offer = offerOf(*this);
    const auto bundle = offer ? GameData::Bundles()->get(offer->QORVid) : nullptr;
    // Refused before anything is bought, since both the extra below and `fulfil` take the first
    // item of the bundle.
    if (!bundle || bundle->Items().empty()) return answer.refused();
    // Holds a copy of the order, not `this`, because the answer may come after the order itself is
    // gone.
    const auto addExtra = [answer, order = *this, item = bundle->Items().front().Item()](const auto&) {
        if (order.extra < 1 || !item) return answer.granted();
        // The player has what was paid for. Books that take no present now are asked again when the game opens the next
        // time.
        item->Balance(order.extra, ItemBought, order.location, Constants::REASON_CONSUMABLE + "_Perk",
                      order.id + ".extra", answer.granted, OrderAnswer::Action{[] {}});
    };
    bundle->Buy(ItemBought, location, Constants::REASON_CONSUMABLE, id, addExtra, answer.refused);
}

void SupplyOrder::fulfil() const {
    const auto offer = offerOf(*this);
    if (!offer) return;
    // Must agree with what `ask` has booked. A bundle of 5 with 2 from perks makes 7.
    const int amount = GameData::Bundles()->get(offer->QORVid)->Items().front().Amount + extra;
    ConsumableManager::Instance()->OnStoreOfferAccepted(
        offer, amount, isAwaited, SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>(),
        extra > 0);
}

// Goods

void GoodsOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, bundle, details)); }

void GoodsOrder::place(const std::string& bundle, const std::string& details, std::function<void()> onGranted) {
    goods.place({.id = "", .bundle = bundle, .details = details}, whenAnswered(std::move(onGranted)));
}

void GoodsOrder::ask(const OrderAnswer& answer) const {
    const auto sold = GameData::Bundles()->get(bundle);
    if (!sold) return answer.refused();
    // Nothing is added to goods afterwards, so the answer goes straight to the purchase.
    sold->Buy(ItemBought, Constants::QORV_STORE, details, id, answer.granted, answer.refused);
}

// Boxes

void BoxOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, boxId, discount)); }

void BoxOrder::place(const RowPtr<GachaBoxesData>& box, const StorePrice& price, std::function<void(bool)> onAnswer) {
    const auto isSame = [&](const BoxOrder& order) { return order.boxId == box->Gachaboxid; };
    // A second order for the same box gets its answer at once, and that answer is no.
    if (std::ranges::any_of(boxes.underWay(), isSame)) return onAnswer(false);
    // Unlike the other two kinds, this one doesn't go through `whenAnswered`: the caller has to
    // deal with a refusal.
    boxes.place({.id = "", .boxId = box->Gachaboxid, .discount = price.discount()}, std::move(onAnswer));
}

void BoxOrder::ask(const OrderAnswer& answer) const {
    const auto box = DataManager::Instance()->GachaBoxesData.get(boxId);
    const auto bundle = box ? GameData::Bundles()->get(box->QORVid) : nullptr;
    // Buying and opening are one step below, so a bundle without a box in it is refused here,
    // before any discount is given.
    if (!bundle ||
        std::ranges::count(bundle->Items(), GameBundleItemType::GACHA, &GameBundle::GameBundleItem::Type) == 0) {
        GameLog::LogError("Gacha not found for {}", boxId);
        return answer.refused();
    }
    // The purchase is wrapped up because `lessToPay.pay` takes it as a function and supplies the
    // `onRefused` it runs with. All it needs is copied, the id too, so it doesn't depend on this
    // order staying alive.
    const auto buy = [box, bundle, answer, id = id](const OrderAnswer::Action& onRefused) {
        const RecruitmentRewardFlowHandler::Cause cause{ItemBought, Constants::QORV_STORE, ""};
        const auto reveal = [box, cause, overlay = Initialization::Instance()->ShowServerLoadingOverlay()](
                                const PlayerDataUpdatedData& opened, const auto&) {
            RecruitmentRewardFlowHandler::RevealBox(opened, cause, [box](const auto& prizes) { show(box, prizes); });
        };
        // Two separate callbacks: `answer.granted` settles the order, while `reveal` only shows
        // the prizes.
        bundle->BuyAndOpenGacha(cause.reason, cause.location, "", id, answer.granted, reveal, onRefused);
    };
    // Both ids come from the order's, so asking again for order `7` names the same bookings,
    // `7.discount` and `7.back`.
    const Discount lessToPay{.amount = discount,
                             .currency = bundle->BundlePrice().currency,
                             .location = Constants::QORV_STORE,
                             .details = Constants::QORV_RECRUIT + "_Perk",
                             .givenId = id + ".discount",
                             .takenBackId = id + ".back"};
    lessToPay.pay(buy, answer.refused);
}

// Showing the prizes isn't done here but by `reveal` in `ask`, so the box's id is enough.
void BoxOrder::fulfil() const { ProfileManager::Instance()->LocalProfileData->SaveGachaBoxProgression(boxId); }

}  // namespace game

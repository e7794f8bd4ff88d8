/*
 * Offers research supplies and boxes side by side in one pop-up. The controller sorts the offer
 * ids into two groups and deals each to its own row of places. Each item looks up its id in the
 * table for its kind and fills the fields that the base class then shows. Purchases part ways,
 * too: supplies become a GoodsOrder followed by a reward pop-up, boxes a BoxOrder that closes this
 * pop-up once it is granted.
 */
#include "game/store/offers/resources_offer_pop_up.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/gacha_tables.h"
#include "game/data/rows/popup_offer_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/store/purchases/error_handling.h"
#include "game/store/purchases/store_orders.h"
#include "game/store/store_price.h"
#include "game/ui/models/resources_offer_pop_up_model.h"
#include "game/ui/models/store_reward_pop_up_model.h"
#include "game/ui/models/store_scene_model.h"

namespace game {
namespace {

const Registered<ResourcesOfferPopUpController> registeredPopUp;
const Registered<ResourceOfferPopUpItem> registeredResourceItem;
const Registered<ResourceGachaOfferPopUpItem> registeredBox;

/// Part of the ids of boxes.
constexpr std::string_view c_gachaBoxPrefix = "GBox";

}  // namespace

void ResourcesOfferPopUpController::describe(Fields& fields) {
    StoreOfferPopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_resourceOfferItems, _resourceGachaOfferItems));
}

void ResourcesOfferPopUpController::setOfferConfiguration(const std::vector<std::string>& offers) {
    std::vector<std::string> supplies, boxes;
    // The marker may stand anywhere in the id, not just at its start: "GBox_A" and "Big_GBox" both
    // count as boxes, "Serum" as a supply. Ids keep their order within each group.
    for (const std::string& id : offers)
        (id.find(c_gachaBoxPrefix) == std::string::npos ? supplies : boxes).push_back(id);
    deal(supplies, _resourceOfferItems);
    deal(boxes, _resourceGachaOfferItems);
}

void ResourcesOfferPopUpController::loadStoreScene(const std::shared_ptr<StoreSceneModel>& store) {
    // This must be set before the base class hands the model over to the scene manager.
    store->disableOtherTabsButConsumables = true;
    StoreOfferPopUpController::loadStoreScene(store);
}

// Answering false makes init hide the place. A bundle that isn't found still answers true here,
// because init checks _bundle itself.
bool ResourceOfferPopUpItem::configureOfferData() {
    const auto offer = DataManager::Instance()->ResourceOffersDataMap.get(_offerId);
    if (!offer) {
        GameLog::LogError("Couldn't find resource offer with id {}", _offerId);
        return false;
    }
    _bundle = GameData::Bundles()->get(offer->QORVid);
    _titleKey = offer->Titlekey;
    _picture = {offer->Offericonname};
    _descriptionText->setKey(offer->Desckey);
    return true;
}

void ResourceOfferPopUpItem::processOfferPurchase() {
    const auto offer = DataManager::Instance()->ResourceOffersDataMap.get(_offerId);
    // The callback holds the row, not this item, so it doesn't depend on the item still being
    // there. It is only handed on here; the reward appears when the order calls it.
    const auto show = [offer] {
        const auto reward = std::make_shared<StoreRewardPopUpModel>();
        reward->resourceData = offer;
        reward->IsResource = true;
        PopUpManager::Instance()->ShowPopUp(reward);
    };
    GoodsOrder::place(offer->QORVid, "", show);
}

bool ResourceGachaOfferPopUpItem::configureOfferData() {
    _box = DataManager::Instance()->GachaBoxesData.get(_offerId);
    if (!_box) {
        GameLog::LogError("Couldn't find resource offer with id {}", _offerId);
        return false;
    }
    _bundle = GameData::Bundles()->get(_box->QORVid);
    _titleKey = _box->Offertitle;
    _picture = {_box->Offericonname, _box->Offericonab};
    _descriptionText->setKey(_box->Offerdescription);
    return true;
}

void ResourceGachaOfferPopUpItem::processOfferPurchase() {
    // The price comes from _bundle, which init has checked before the item could be shown.
    BoxOrder::place(
        _box, StorePrice::of(*_bundle),
        [popUp = _popUpController, overlay = Initialization::Instance()->ShowServerLoadingOverlay()](bool isGranted) {
            // After a refusal the pop-up stays open, so that the player can try again. It is
            // closed only for a granted box, and only if it still exists.
            if (!isGranted) return ErrorHandling::TellOfRefusal();
            if (popUp) PopUpManager::Instance()->ClosePopUp(popUp);
        });
}

}  // namespace game

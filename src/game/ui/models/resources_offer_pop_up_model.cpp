/*
 * Fills a model with fixed text keys, a decline action that closes the current pop-up, and every
 * id of the offers table.
 */
#include "game/ui/models/resources_offer_pop_up_model.h"

#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/popup_offer_tables.h"

namespace game {

std::shared_ptr<ResourcesOfferPopUpModel> ResourcesOfferPopUpModel::ofAll() {
    const auto offer = std::make_shared<ResourcesOfferPopUpModel>();
    offer->titleTextKey = "Research/Resources_Offer_Title";
    offer->buttonDeniedTextKey = "General/Message_Close";
    offer->onDeclineAction = [] { PopUpManager::Instance()->CloseCurrentPopUp(); };
    // The map's order becomes the order in which the offers show.
    for (const auto& [id, row] : DataManager::Instance()->ResourceOffersDataMap) offer->OfferId.push_back(id);
    return offer;
}

}  // namespace game

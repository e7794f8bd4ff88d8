#pragma once

#include "game/ui/models/store_offer_pop_up_model.h"

#include <memory>

namespace game {

/// Offers research supplies, and boxes that hold some.
struct ResourcesOfferPopUpModel : StoreOfferPopUpModel {
    ResourcesOfferPopUpModel() { popUpIndex = PopUpSceneIndex::ResourcesOfferPopUp; }

    /// A model with all offers that the table has.
    static std::shared_ptr<ResourcesOfferPopUpModel> ofAll();
};

}  // namespace game

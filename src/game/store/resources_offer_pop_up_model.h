#pragma once

#include "game/core/pop_ups/pop_up_model.h"

#include <string>
#include <vector>

namespace game {

/// Offers research supplies, and boxes that hold some.
struct ResourcesOfferPopUpModel : PopUpModel {
    ResourcesOfferPopUpModel() { popUpIndex = PopUpSceneIndex::ResourcesOfferPopUp; }

    std::vector<std::string> OfferId;
};

}  // namespace game

#pragma once

#include "engine/scene/object.h"
#include "game/core/game.h"
#include "game/core/pop_ups/pop_up_model.h"

#include <string>
#include <vector>

namespace game {

class HospitalMainViewController;

/// Offers a few goods of the store to somebody who has just run out of them.
struct StoreOfferPopUpModel : PopUpModel {
    StoreOfferPopUpModel() { popUpIndex = PopUpSceneIndex::StoreOfferPopUp; }

    /// The offers, in the order in which they show.
    std::vector<std::string> OfferId;
    Ref<HospitalMainViewController> HospitalController;
};

}  // namespace game

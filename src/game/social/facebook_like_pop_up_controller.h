#pragma once

#include "game/core/pop_ups/small_pop_up_controller.h"

namespace game {

/// Asks the player to like the game's page at the social network (`Facebook`).
struct FacebookLikePopUpModel : SmallPopUpModel {
    FacebookLikePopUpModel() { popUpIndex = PopUpSceneIndex::FacebookLikePopUp; }
};

class FacebookLikePopUpController : public SmallPopUpController {};

}  // namespace game

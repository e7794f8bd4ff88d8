#pragma once

#include "engine/scene/object.h"
#include "game/core/scenes/scene_model.h"

#include <functional>
#include <string>

namespace game {

class HospitalMainViewController;

/// The pair of offers of these days: somebody new for the staff, and something for the stores.
struct PopupOfferModel : SceneModel {
    PopupOfferModel() : SceneModel(SceneIndexEnum::WelcomeOffer) {}

    Ref<HospitalMainViewController> HospitalController;
    std::string titleTextKey;
    /// When the player leaves the panel.
    std::function<void()> OnBackTransitionAction;
};

}  // namespace game

#pragma once

#include "engine/scene/object.h"
#include "game/core/scenes/scene_model.h"

#include <functional>
#include <string>

namespace game {

class HospitalMainViewController;

/// Opens "Two offers for you" (`PopupOffer`), the pair that changes every day.
struct PopupOfferModel : SceneModel {
    PopupOfferModel() : SceneModel(SceneIndexEnum::WelcomeOffer) {}

    Ref<HospitalMainViewController> HospitalController;
    std::string titleTextKey;
    /// Runs when the player leaves the panel.
    std::function<void()> OnBackTransitionAction;
};

}  // namespace game

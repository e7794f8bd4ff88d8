/*
 * Answers whether the screen is free by asking the pop-ups, the scene transitions, the daily bonus
 * and the splash card in turn, where a single objection settles it and the rest aren't asked.
 */
#include "game/ui/free_screen.h"

#include "engine/scene/world.h"
#include "game/backend/sdk/daily_bonus_helper.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "platform/publisher/splash_screen_card.h"

namespace game {

bool isScreenFree() {
    const auto popUps = PopUpManager::Instance();
    const auto flow = SceneTransitionManager::Instance();
    return !popUps->IsLoading() && !popUps->IsAnyActivePopUp() && flow->IsAvailableForTransition() &&
           !flow->IsAnyAdditiveSceneActive() && !DailyBonusHelper::IsShown() &&
           !World::get().find<platform::SplashScreenCard>();
}

}  // namespace game

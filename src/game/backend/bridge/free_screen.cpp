/*
 * Waits, frame by frame, until the player has been undisturbed long enough for something to open
 * unasked. Each check goes from the scene and the touches through pop-ups and transitions to the
 * covers that lie over all scenes.
 */
#include "game/backend/bridge/free_screen.h"

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "game/backend/sdk/daily_bonus_helper.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "platform/publisher/splash_screen_card.h"

namespace game {
namespace {

bool isPlayerFree() {
    const auto scene = SceneTransitionManager::Instance()->CurrentSceneController();
    return scene && scene->mayBeInterrupted() && isScreenFree() && Input::get().touches().empty();
}

/// In seconds.
double calmBefore(Unasked what) {
    switch (what) {
        case Unasked::News: return 0.3;
        case Unasked::Offer: return 1;
        case Unasked::Party: return 1.5;
        // A task may just have led the player here.
        case Unasked::Sale: return 5;
    }
    // Only a value outside the enumeration gets here; with no calm to wait for, the loop below
    // wouldn't run at all.
    return 0;
}

}  // namespace

bool isEveryScreenCovered() {
    const auto game = Initialization::Instance();
    return DailyBonusHelper::IsShown() || (game && game->IsServerLoadingOverlayShowing()) ||
           World::get().find<platform::SplashScreenCard>();
}

bool isScreenFree() {
    const auto popUps = PopUpManager::Instance();
    const auto flow = SceneTransitionManager::Instance();
    return !popUps->IsLoading() && !popUps->IsAnyActivePopUp() && flow->IsAvailableForTransition() &&
           !flow->IsAnyAdditiveSceneActive() && !isEveryScreenCovered();
}

Routine untilPlayerIsFreeFor(Unasked what) {
    const double calm = calmBefore(what);
    for (double freeFor = 0; freeFor < calm;) {
        co_await nextFrame();
        // Only free frames in a row add up: at 0.2 seconds a frame, news needs two, and one touch
        // in between starts the count again.
        freeFor = isPlayerFree() ? freeFor + Clock::get().unscaledDelta() : 0;
    }
}

}  // namespace game

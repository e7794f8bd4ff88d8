/*
 * Starts the Tarvo services, fetches the player's data and then loads the next scene, with screen
 * covers for the waits. `started` finds the component and runs `InitializeSDK`, which passes the
 * listener, the privacy consent, the game state and a possible merge before it sets the flag that
 * `untilInitialized` polls. Requests go out through `Tarvo`, while their answer is noticed by
 * polling `TarvoEventsListener`. Separately, `ShowServerLoadingOverlay` counts those who need the
 * overlay, and `frameStep` ends a wait that lasts too long.
 */
#include "game/backend/sdk/tarvo_sdk_initializer.h"

#include "engine/app/application.h"
#include "engine/base/guarded.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/backend/account_switch.h"
#include "game/backend/sdk/tarvo.h"
#include "game/backend/sdk/tarvo_events_listener.h"
#include "game/core/extensions.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/scenes/scene_index.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "platform/outside.h"

#include <utility>

namespace game {
namespace {

const Registered<TarvoSDKInitializer> registered;

constexpr const char* _retryingProfileLoc = "General/Step_0_DownloadProfile";
/// The length of the canvas's animation, in seconds.
constexpr double retryingCanvasFade = 0.2;

bool hasArrived() { return TarvoEventsListener::GameStateReadyCondition(); }

void RequestGameState() { Tarvo::Instance()->RequestUserData(); }

Wait untilMerged() {
    return until([] { return !AccountSwitch::isMerging(); });
}

}  // namespace

void TarvoSDKInitializer::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(_tarvoObject, _initialManagersTemplate, _retryingConnectionCanvasContainer,
                            _maxGameStateRetryAttemps, _gameStateWaitTime, _loadingContainer, _longestOverlayTime));
}

void TarvoSDKInitializer::OnAwake() {
    World::get().keep(object());
    InstanceInitialManagers();
}

// Without the component no routine starts, so `_tarvoSDKInitialized` stays false and whoever
// awaits `untilInitialized` keeps waiting.
void TarvoSDKInitializer::started() {
    if (!_tarvoObject) _tarvoObject = World::get().findByTag("TarvoSdk");
    Tarvo* sdk = _tarvoObject ? _tarvoObject->component<Tarvo>() : nullptr;
    if (sdk)
        start(InitializeSDK(sdk));
    else
        GameLog::LogError("Fatal Error, Couldn't find TarvoSDK {}", _tarvoObject ? "component" : "object");
}

// The order matters: the listener is ready before the SDK starts, and the player's data is
// requested only after consent. The flag is set before the scene loads, so code in that scene
// already finds it true.
Routine TarvoSDKInitializer::InitializeSDK(Ref<Tarvo> sdk) {
    co_await TarvoEventsListener::Instance()->Init();
    sdk->Initialize();
    co_await until([] { return TarvoEventsListener::Instance()->PrivacyAccepted(); });
    co_await WaitForGameState();
    co_await untilMerged();
    _tarvoSDKInitialized = true;
    World::get().loadScene(enumName(SceneIndexEnum::SceneLoader));
}

// The player's data

Routine TarvoSDKInitializer::WaitForGameState() {
    // With 3 retries this makes up to four requests, for attempts 0 to 3, and the canvas shows
    // after the first three failures. A merge puts the count back to 0, which the loop raises to
    // 1, so three more requests can follow.
    for (int attempts = 0; !hasArrived() && attempts <= _maxGameStateRetryAttemps; ++attempts) {
        RequestGameState();
        bool wasMerging = false;
        co_await WaitForAnswer(wasMerging);
        if (wasMerging) attempts = 0;
        if (!hasArrived() && attempts < _maxGameStateRetryAttemps)
            co_await ShowRetryingCanvas(localised(_retryingProfileLoc));
    }
    co_await HideRetryingCanvas();
    if (!hasArrived()) co_await ShowRetryGameStateErrorPopUp();
    GameLog::Log("[LOADPROFILE] GameState successfully loaded");
}

// The caller awaits this routine, which keeps its `wasMerging` alive behind the reference. The
// flag is only ever set to true here, so the caller must pass it in as false.
Routine TarvoSDKInitializer::WaitForAnswer(bool& wasMerging) {
    for (double waited = 0; !hasArrived() && waited <= _gameStateWaitTime; co_await nextFrame()) {
        waited += Clock::get().unscaledDelta();
        if (!AccountSwitch::isMerging()) continue;
        start(HideRetryingCanvas());
        co_await untilMerged();
        waited = 0;
        wasMerging = true;
    }
}

/// The message stays until the data is there; each press asks for it once more.
Routine TarvoSDKInitializer::ShowRetryGameStateErrorPopUp() {
    const auto model = makeConnectionMessage(RequestGameState);
    PopUpManager::Instance()->ShowPopUp(model);
    co_await until(hasArrived);
    PopUpManager::Instance()->ClosePopUp(model);
}

// What covers the screen

Hold TarvoSDKInitializer::ShowServerLoadingOverlay(std::function<void()> onGivenUp) {
    // The clock restarts only for the first waiter. One who joins after 15 of 20 seconds shares
    // that clock and is let go 5 seconds later.
    if (_loadingOverlayCounter == 0) _overlayTime = 0;
    ++_loadingOverlayCounter;
    GameLog::Log("Show Loading Overlay, counter = {}", _loadingOverlayCounter);
    setShown(_loadingContainer, true);
    const Hold overlay([self = Ref(this)] {
        if (self) self->HideServerLoadingOverlay();
    });
    // The returned `Hold` owns the waiter and the list merely observes it, so a dropped `Hold`
    // isn't kept alive by the list. Both the release and `giveUpWaiting` empty the same `overlay`,
    // so one waiter is not counted down twice.
    const auto waiter = std::make_shared<Waiter>(overlay, std::move(onGivenUp));
    std::erase_if(_waiters, [](const auto& each) { return each.expired(); });
    _waiters.push_back(waiter);
    return Hold([waiter] { waiter->overlay = {}; });
}

void TarvoSDKInitializer::HideServerLoadingOverlay() {
    --_loadingOverlayCounter;
    GameLog::Log("Hide Loading Overlay, counter = {}", _loadingOverlayCounter);
    setShown(_loadingContainer, _loadingOverlayCounter > 0);
}

void TarvoSDKInitializer::frameStep() {
    // The player may take any time to pay or to log in, and a download tells by itself when it fails.
    const bool isWaiting = IsServerLoadingOverlayShowing() && Application::get().hasFocus() &&
                           !platform::Outside::sheet.isHeld() && !SceneTransitionManager::WaitingForAbLoad();
    // Any interruption sets the time to 0, so only an unbroken wait counts: 19 seconds, a loss of
    // focus and a return give the player the full 20 again.
    _overlayTime = isWaiting ? _overlayTime + Clock::get().unscaledDelta() : 0;
    if (_overlayTime > _longestOverlayTime) giveUpWaiting();
}

void TarvoSDKInitializer::giveUpWaiting() {
    bool isTold = false;
    // The list is emptied first, so a callback may show the overlay again without changing the
    // vector being walked. Each overlay is released before its callback runs. One callback among
    // several waiters is enough to leave out the general warning.
    for (const auto& each : std::exchange(_waiters, {})) {
        const auto waiter = each.lock();
        if (!waiter) continue;
        waiter->overlay = {};
        if (!waiter->onGivenUp) continue;
        isTold = true;
        guarded("giving up on an answer", waiter->onGivenUp);
    }
    if (!isTold) PopUpManager::Instance()->ShowPopUp(makeWarning("General/No_Answer_Title", "General/No_Answer_Desc"));
}

Routine TarvoSDKInitializer::ShowRetryingCanvas(std::string text) {
    SceneObject& canvas = *_retryingConnectionCanvasContainer;
    canvas.componentBelow<Text>()->setText(text);
    // A visible canvas is faded out first, so that a repeated message is seen to appear anew.
    // `text` is taken by value because the routine may outlive the caller's string.
    if (canvas.isActive()) {
        canvas.componentBelow<Animator>()->play("Hide");
        co_await seconds(retryingCanvasFade);
    }
    canvas.setActive(true);
    canvas.componentBelow<Animator>()->play("Show");
}

Routine TarvoSDKInitializer::HideRetryingCanvas() {
    if (!_retryingConnectionCanvasContainer->isActive()) co_return;
    _retryingConnectionCanvasContainer->componentBelow<Animator>()->play("Hide");
    co_await seconds(retryingCanvasFade);
    _retryingConnectionCanvasContainer->setActive(false);
}

// The first managers

void TarvoSDKInitializer::DestroyInitialManagers() { destroyAtRest(*_initialManagers); }

void TarvoSDKInitializer::InstanceInitialManagers() {
    _initialManagers = &World::get().instantiate(_initialManagersTemplate, &object());
}

// Clearing the flag makes `untilInitialized` wait again. If the data is already there, no request
// is sent, and no scene is loaded here.
Routine TarvoSDKInitializer::ReinitializeWaitForUserData() {
    _tarvoSDKInitialized = false;
    co_await WaitForGameState();
    _tarvoSDKInitialized = true;
}

}  // namespace game

/*
 * Runs the start of the game as one routine: it puts up the loading screen, loads the data, then
 * the profile, and only then reports that the game is ready. Calls about the server overlay are
 * passed on to the SDK initializer.
 */
#include "game/core/initialization_manager.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/backend/sdk/tarvo_sdk_initializer.h"
#include "game/core/time_manager.h"
#include "game/data/data_manager.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

const Registered<InitializationManager> registered;

}  // namespace

void InitializationManager::describe(Fields& fields) {
    fields("_loadingCanvasContainer", _loadingCanvasContainer);
    fields("_loadingCanvasTemplate", _loadingCanvasTemplate);
}

void InitializationManager::started() { start(initialise()); }

Routine InitializationManager::initialise() {
    TimeManager::Instance()->CanCheckConnection = false;
    SceneObject& canvas = World::get().instantiate(_loadingCanvasTemplate, &*_loadingCanvasContainer);
    _loadingScreenLogic = canvas.componentBelow<game::LoadingScreenLogic>();
    _loadingScreenLogic->InitializeDownloadingScreen();
    // Set before the first wait, so the loading screen can be reached while data and profile are
    // still on their way.
    _loadingScreenIsReady = true;

    _loadingScreenLogic->changeToInitializingText();
    DataManager::Instance()->Init();
    co_await until([] { return DataManager::Instance()->IsDataReady(); });
    ProfileManager::Instance()->InitializeProfile();
    _loadingScreenLogic->ActivateLoadingLoop(false);
    co_await until([] { return ProfileManager::Instance()->IsInitialized(); });
    // Checks of the connection have been off since the first step. They come back before the ready
    // flag, with no wait between the two, so nobody sees a ready game without them.
    TimeManager::Instance()->CanCheckConnection = true;
    _isInitializationReady = true;
}

void InitializationManager::ShowServerLoadingOverlay() { TarvoSDKInitializer::Instance()->ShowServerLoadingOverlay(); }
void InitializationManager::HideServerLoadingOverlay() { TarvoSDKInitializer::Instance()->HideServerLoadingOverlay(); }
bool InitializationManager::IsServerLoadingOverlayShowing() const {
    // Answers false while there is no initializer; the two calls above need one.
    const auto sdk = TarvoSDKInitializer::Instance();
    return sdk && sdk->IsServerLoadingOverlayShowing();
}

}  // namespace game

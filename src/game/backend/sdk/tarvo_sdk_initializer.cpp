#include "game/backend/sdk/tarvo_sdk_initializer.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/scene_index.h"

namespace game {
namespace {

const Registered<TarvoSDKInitializer> registered;

}  // namespace

void TarvoSDKInitializer::describe(Fields& fields) {
    fields("_initialManagersTemplate", _initialManagersTemplate);
    fields("_loadingContainer", _loadingContainer);
}

void TarvoSDKInitializer::OnAwake() {
    World::get().keep(object());
    InstanceInitialManagers();
}

void TarvoSDKInitializer::started() {
    Tarvo::MonoInstance().Initialize();
    Tarvo::Instance()->RequestUserData();
    _tarvoSDKInitialized = true;
    World::get().loadScene(enumName(SceneIndexEnum::SceneLoader));
}

void TarvoSDKInitializer::ShowServerLoadingOverlay() {
    ++_loadingOverlayCounter;
    GameLog::Log("Show Loading Overlay, counter = {}", _loadingOverlayCounter);
    if (_loadingOverlayCounter == 1) _loadingContainer->setActive(true);
}

void TarvoSDKInitializer::HideServerLoadingOverlay() {
    --_loadingOverlayCounter;
    GameLog::Log("Hide Loading Overlay, counter = {}", _loadingOverlayCounter);
    if (_loadingOverlayCounter <= 0) _loadingContainer->setActive(false);
    if (_loadingOverlayCounter >= 0) return;
    _loadingOverlayCounter = 0;
    GameLog::LogWarning(
        "Loading Overlay counter error, check your ShowServerLoadingOverlay() and HideServerLoadingOverlay() calls!!");
}

bool TarvoSDKInitializer::IsServerLoadingOverlayShowing() const { return _loadingContainer->isActive(); }

void TarvoSDKInitializer::DestroyInitialManagers() { _initialManagers->destroy(); }

void TarvoSDKInitializer::InstanceInitialManagers() {
    _initialManagers = &World::get().instantiate(_initialManagersTemplate);
    World::get().keep(*_initialManagers);
}

Routine TarvoSDKInitializer::ReinitializeWaitForUserData() {
    _tarvoSDKInitialized = false;
    co_await nextFrame();
    _tarvoSDKInitialized = true;
}

}  // namespace game

#include "game/backend/sdk/tarvo_sdk_initializer.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/scene_index.h"

namespace game {
namespace {

const Registered<TarvoSDKInitializer> registered;

/// The length of the canvas's animation, in seconds.
constexpr double retryingCanvasFade = 0.2;

}  // namespace

void TarvoSDKInitializer::describe(Fields& fields) {
    fields("_initialManagersTemplate", _initialManagersTemplate);
    fields("_loadingContainer", _loadingContainer);
    fields("_retryingConnectionCanvasContainer", _retryingConnectionCanvasContainer);
    fields("_maxGameStateRetryAttemps", _maxGameStateRetryAttemps);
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

Routine TarvoSDKInitializer::ShowRetryingCanvas(std::string text) {
    SceneObject& canvas = *_retryingConnectionCanvasContainer;
    canvas.componentBelow<Text>()->setText(text);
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

/*
 * Takes the game from launch to its intro scene, and through the same path again when it restarts.
 * A launch waits for the SDK and the translations, then loads the scene. A restart first parks the
 * game in an idle scene, erases the local save if asked, replaces the managers and waits again
 * before it loads the intro. `_onRestart` keeps restarts from overlapping, and
 * `_loadedGameDependencies` tells when the waits are over.
 */
#include "game/startup/game_initializer.h"

#include "engine/base/guarded.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/storage/key_value_store.h"
#include "engine/text/localisation.h"
#include "game/backend/account_switch.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/sdk/tarvo_sdk_initializer.h"
#include "game/core/extensions.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/startup/initialization_manager.h"
#include "game/startup/singleton_manager_scene_logic.h"
#include "platform/translation_update.h"

namespace game {
namespace {

const Registered<GameInitializer> registered;

/// False while the disk has no room even for that.
bool isLocalSaveDeleted() {
    bool isDeleted = false;
    guarded("the other hospital", [&] {
        KeyValueStore::get().erase("localSave");
        // Reached only once `erase` has returned. Until then the answer stays false, and the wait
        // in `restart` asks again.
        isDeleted = true;
    });
    return isDeleted;
}

}  // namespace

void GameInitializer::describe(Fields& fields) { describeMembers(fields, MEMBERS(introScene, idleLoadScene)); }

void GameInitializer::OnAwake() { World::get().keep(object()); }

// The store's expansion file exists on phones only; everywhere else the game has all its files from the start.
void GameInitializer::started() { start(startGame()); }

Routine GameInitializer::startGame() {
    co_await loadDependencies();
    World::get().loadScene(introScene);
}

Routine GameInitializer::loadDependencies() {
    // A restart comes here a second time, when the mark is still true from the first.
    _loadedGameDependencies = false;
    co_await until([] {
        const auto sdk = TarvoSDKInitializer::Instance();
        return sdk && sdk->TarvoSDKInitialized() && !AccountSwitch::isMerging();
    });
    using platform::TranslationUpdate;
    co_await until([] { return TranslationUpdate::isInitialised() && TranslationUpdate::hasUpdated(); });
    TranslationUpdate::setLanguage(Localisation::get().currentLanguage());
    co_await endOfFrame();
    _loadedGameDependencies = true;
}

RoutineHandle GameInitializer::RestartGame(bool deleteLocalSave) {
    if (_onRestart) return {};
    return start(restart(deleteLocalSave));
}

Routine GameInitializer::restart(bool deleteLocalSave) {
    GameData::StopListening();
    co_await until([] { return !AccountSwitch::isMerging(); });
    // Another request may have waited for the same merge.
    if (_onRestart) co_return;
    // No wait lies between the check and this mark, so of several requests that wake after one
    // merge just the first goes on.
    _onRestart = true;

    co_await parkInIdleScene();
    // If it stayed, it could take the place of the hospital that the player has chosen.
    if (deleteLocalSave) co_await until(isLocalSaveDeleted);
    co_await replaceManagers();
    start(TarvoSDKInitializer::Instance()->ReinitializeWaitForUserData());
    GameData::StartListening();
    co_await loadDependencies();

    // `replaceManagers` has already made a fresh set for the wait above. It goes before the intro
    // loads, and a new one follows once the scene is done.
    TarvoSDKInitializer::Instance()->DestroyInitialManagers();
    const auto intro = World::get().loadScene(introScene);
    co_await until([intro] { return intro->isDone; });
    TarvoSDKInitializer::Instance()->InstanceInitialManagers();
    _onRestart = false;
    if (const auto social = AccountSwitch::Instance()) social->OnReload = false;
}

Routine GameInitializer::leaveGame() {
    // The first half of a restart: the game ends in the idle scene with new managers, and no intro
    // is loaded.
    co_await parkInIdleScene();
    co_await replaceManagers();
}

Routine GameInitializer::replaceManagers() {
    TarvoSDKInitializer::Instance()->DestroyInitialManagers();
    DestroySingletonManager();
    // The old manager may still exist after the call above, so the new ones wait until it is gone.
    co_await until([] { return !InitializationManager::Instance(); });
    TarvoSDKInitializer::Instance()->InstanceInitialManagers();
}

Routine GameInitializer::parkInIdleScene() {
    // The idle scene is reached through managers that must exist first, so a missing singleton
    // scene is loaded before the waits.
    if (!InitializationManager::Instance()) co_await SingletonManagerSceneLogic::LoadSingletonScene();
    co_await until([] {
        const auto initialization = InitializationManager::Instance();
        return initialization && initialization->LoadingScreenIsReady();
    });
    co_await until([] { return SceneTransitionManager::Instance()->IsAvailableForTransition(); });
    co_await SceneTransitionManager::Instance()->LoadSceneAsync(idleLoadScene, nullptr);
}

void GameInitializer::DestroySingletonManager() {
    const auto logic = SingletonManagerSceneLogic::Instance();
    if (logic && logic->SingletonManagerObject()) destroyAtRest(*logic->SingletonManagerObject());
}

}  // namespace game

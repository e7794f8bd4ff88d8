/*
 * Loads the art below an object in stages: images, then prefabs, then parts that come with the
 * scene. Each stage waits until all its loaders have ended before the next begins, and after the
 * last the listed objects and components are switched. A separate routine keeps the object hidden
 * while a scene transition waits for its art.
 */
#include "game/core/assets/asset_bundle_load_root.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/assets/asset_loader_async_prefab.h"
#include "game/core/coroutine_runner.h"
#include "game/core/initialization.h"
#include "game/core/scenes/loading_screen_logic.h"
#include "game/core/scenes/scene_part.h"
#include "game/core/scenes/scene_transition_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<AssetBundleLoadRoot> registered;

void showProgress(int loaded, int all) {
    const auto initialization = Initialization::Instance();
    // Nothing is shown when there is nothing to load or no loading screen to show it on.
    if (all == 0 || !initialization || !initialization->LoadingScreenLogic()) return;
    initialization->LoadingScreenLogic()->SetDownloading("General/Step_DownloadAssets", loaded, all);
}

}  // namespace

void AssetBundleLoadRoot::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(_saveInactive, _waitForImagesABLoad, _waitForPrefabsABLoad, _waitForEventDepartmentABLoad,
                            _activateAfterABLoad, _desactivateAfterABLoad, _enableAfterABLoad, _disableAfterABLoad));
}

Routine AssetBundleLoadRoot::ForceInactiveABs() {
    if (!_saveInactive) co_return;
    // The object is switched off anew in each frame, so it goes off again if something else turns
    // it on during the wait.
    for (; SceneTransitionManager::WaitingForAbLoad(); co_await nextFrame()) object().setActive(false);
    object().setActive(true);
}

Routine AssetBundleLoadRoot::LoadAllRootABs(bool setLoadingScreenLogic) {
    // Images are waited for only if the object is also one that is kept inactive.
    if (_waitForImagesABLoad && _saveInactive)
        co_await loadAll<AssetLoaderAsyncImage>(
            [](auto& loader) { SceneTransitionManager::Instance()->start(loader.LoadAssetBundleSprite()); },
            setLoadingScreenLogic);
    if (_waitForPrefabsABLoad)
        co_await loadAll<AssetLoaderAsyncPrefab>(
            [](auto& loader) { CoroutineUtils::Start(loader.LoadAssetBundleAsset()); }, setLoadingScreenLogic);
    // These load by themselves.
    if (_waitForEventDepartmentABLoad) co_await loadAll<PartLoadedWithScene>({}, setLoadingScreenLogic);
    co_await nextFrame();
    // The order matters for an object in both lists: it is switched on first and ends up off. The
    // same goes for components.
    for (const auto& each : _activateAfterABLoad) each->setActive(true);
    for (const auto& each : _desactivateAfterABLoad) each->setActive(false);
    for (const auto& each : _enableAfterABLoad) each->setEnabled(true);
    for (const auto& each : _disableAfterABLoad) each->setEnabled(false);
}

template <class Loader>
Routine AssetBundleLoadRoot::loadAll(std::function<void(Loader&)> load, bool setLoadingScreenLogic) {
    std::vector<Ref<Loader>> loaders;
    for (Loader* loader : object().componentsBelow<Loader>()) loaders.push_back(loader);
    if (load)
        for (const auto& loader : loaders) load(*loader);
    // One that was taken away meanwhile has nothing left to load.
    const auto hasEnded = [](const Ref<Loader>& loader) { return !loader || loader->IsLoaded(); };
    // Starting at -1 makes the body run at least once, even without loaders. The wait also follows
    // the last count, so the full progress stays up for a frame. There is no time limit: each
    // loader has to report that it is loaded or be gone.
    for (std::ptrdiff_t loaded = -1; loaded < std::ssize(loaders); co_await nextFrame()) {
        loaded = std::ranges::count_if(loaders, hasEnded);
        if (setLoadingScreenLogic) showProgress(static_cast<int>(loaded), static_cast<int>(loaders.size()));
    }
}

}  // namespace game

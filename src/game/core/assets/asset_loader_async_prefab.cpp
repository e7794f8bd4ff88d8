/*
 * Lets an object in a scene load a template or a picture by the names set in its fields, by itself
 * at the start or when asked. Both classes hand the work to the AssetLoaderAsyncOperation on their
 * own object and set _isLoaded when it ends, whether or not anything was found.
 */
#include "game/core/assets/asset_loader_async_prefab.h"

#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "game/core/coroutine_runner.h"
#include "game/core/scenes/scene_transition_manager.h"

#include <utility>

namespace game {
namespace {

const Registered<AssetLoaderAsyncPrefab> registered;
const Registered<AssetLoaderAsyncImage> registeredImage;

}  // namespace

void AssetLoaderAsyncPrefab::describe(Fields& fields) {
    fields("_loadOnStart", LoadOnStart);
    // AssetLoaderAsyncImage has no description of its own and gets its two names from these fields
    // as well.
    describeMembers(fields, MEMBERS(_assetName, _bundleName, _isCanvasPrefab, _setUiCamera, _uiCamera));
}

void AssetLoaderAsyncPrefab::started() {
    if (LoadOnStart) CoroutineUtils::Start(LoadAssetBundleAsset());
}

Routine AssetLoaderAsyncPrefab::LoadAssetBundleAsset() {
    // The first call finds false and loads; later ones find true and only wait, so a call by hand
    // beside LoadOnStart places no second copy.
    if (std::exchange(_wasAsked, true))
        co_await until([this] { return _isLoaded; });
    else
        co_await LoadAndInstantiateAsset(&object(), _assetName, _bundleName);
}

bool AssetLoaderAsyncPrefab::hasNames() {
    if (!_assetName.empty() && !_bundleName.empty()) return true;
    log::error("{} doesn't say what to load", object().path());
    // Without this, later callers of LoadAssetBundleAsset would wait forever for a load that never
    // begins.
    _isLoaded = true;
    return false;
}

Routine AssetLoaderAsyncPrefab::LoadAndInstantiateAsset(Ref<SceneObject> container, std::string assetName,
                                                        std::string bundleName) {
    if (!hasNames()) co_return;
    co_await AssetLoaderAsyncOperation::of(object()).InstantiateAssetAsync(container, assetName, bundleName);
    _isLoaded = true;
    // Only now, because the canvas to set up arrives with the copy that was just placed.
    if (_isCanvasPrefab && _setUiCamera) showOnCamera();
}

void AssetLoaderAsyncPrefab::showOnCamera() {
    auto* canvas = object().componentBelow<Canvas>();
    if (!canvas) return;
    // A camera set in the fields goes before that of the current scene.
    if (!_uiCamera) {
        if (const auto scene = SceneTransitionManager::Instance()->CurrentSceneController())
            _uiCamera = scene->UICameraForScene();
    }
    canvas->setCamera(_uiCamera);
}

void AssetLoaderAsyncImage::started() {
    if (LoadOnStart) CoroutineUtils::Start(LoadAssetBundleSprite());
}

// Unlike the template's load, this keeps no note of earlier calls: each call requests the picture
// again.
Routine AssetLoaderAsyncImage::LoadAssetBundleSprite() {
    if (!hasNames()) co_return;
    co_await AssetLoaderAsyncOperation::of(object()).LoadAssetIntoImageCoroutine(&object().require<Image>(), _assetName,
                                                                                 _bundleName);
    _isLoaded = true;
}

}  // namespace game

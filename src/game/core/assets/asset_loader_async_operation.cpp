/*
 * Loads assets by name, either at once from what comes with the game or through
 * AssetBundleManager, and puts them on images or into the scene. The picture and template methods
 * both go through request, which keeps its outcome in _loadedObject and _isDone; the static
 * LoadAsset leaves that state alone and reports to a callback. A loader serves one request at a
 * time: a newer one, or cancel, makes the result of an older one void, though the older load
 * itself runs on.
 */
#include "game/core/assets/asset_loader_async_operation.h"

#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "engine/ui/image.h"
#include "game/core/assets/asset_bundle_manager.h"
#include "game/core/scenes/scene_transition_manager.h"

namespace game {
namespace {

const Registered<AssetLoaderAsyncOperation> registered;

/// None also for a file that makes no sense, which the log tells.
std::shared_ptr<const Asset> readBuiltIn(const std::string& name) {
    std::shared_ptr<const Asset> asset;
    guarded(name, [&] { asset = builtInAsset(name); });
    return asset;
}

}  // namespace

Routine AssetLoaderAsyncOperation::LoadAsset(std::string assetName, std::string assetBundleName, bool loadInmediately,
                                             Callback endCallback) {
    std::shared_ptr<const Asset> asset;
    if (NamedAsset{assetName, assetBundleName}.isBuiltIn()) {
        asset = readBuiltIn(assetName);
    } else {
        const auto operation =
            AssetBundleManager::Instance()->LoadAssetAsync(assetBundleName, assetName, loadInmediately);
        // The operation ends on failure too, and then holds no asset, so the callback below runs
        // in either case. Without loadInmediately it counts as done from the start, and the
        // callback gets none.
        co_await until([operation] { return operation->IsDone(); });
        asset = operation->GetAsset<Asset>();
    }
    if (endCallback) endCallback(asset);
}

// One loader per object matters: requests for the same object then share one counter, which is how
// the latest wins.
AssetLoaderAsyncOperation& AssetLoaderAsyncOperation::of(SceneObject& object) {
    auto* loader = object.component<AssetLoaderAsyncOperation>();
    return loader ? *loader : object.add<AssetLoaderAsyncOperation>();
}

void AssetLoaderAsyncOperation::Init(const std::string& assetName, const std::string& assetBundleName,
                                     bool loadInmediately) {
    request({assetName, assetBundleName}, loadInmediately, {});
}

void AssetLoaderAsyncOperation::request(const NamedAsset& asset, bool loadInmediately, std::function<void()> onDone) {
    _isDone = false;
    _loadedObject = nullptr;
    _loadedObjectName = asset.name;
    // Each request keeps its own number. If request 1 is under way when request 2 begins,
    // _requests is 2, and the late result of request 1 is dropped because 1 != 2. The reference is
    // tested first, as the load runs on the scene flow and can outlast this loader.
    const auto finish = [self = Ref(this), number = ++_requests, onDone](const std::shared_ptr<const Asset>& loaded) {
        if (!self || self->_requests != number) return;
        self->_loadedObject = loaded;
        // Set before onDone is called, so that a new request begun in there isn't marked as done
        // by the old one.
        self->_isDone = true;
        if (onDone) onDone();
    };
    // Here onDone has already run when request returns; with a bundle it runs later, from the
    // scene flow.
    if (asset.isBuiltIn()) return finish(readBuiltIn(asset.name));
    // On the scene flow, as a load goes on while its object is switched off.
    SceneTransitionManager::Instance()->start(LoadAsset(asset.name, asset.bundle, loadInmediately, finish));
}

Wait AssetLoaderAsyncOperation::untilDone() {
    // Waits on the loader and not on one request: a newer request sets _isDone back and prolongs
    // the wait, while cancel ends it.
    return until([self = Ref(this)] { return !self || self->_isDone; });
}

// Pictures

void AssetLoaderAsyncOperation::LoadAssetIntoImage(Ref<Image> imageContainer, const std::string& assetPath,
                                                   const std::string& bundleName, std::function<void()> onShown) {
    const NamedAsset picture{assetPath, bundleName};
    // The plain `this` is enough here, as finish calls onDone only after it has found the loader
    // alive. The image has a life of its own and is tested separately.
    request(picture, true, [this, imageContainer, picture, onShown] {
        if (imageContainer && DoLoadAssetIntoImage(*imageContainer, picture) && onShown) onShown();
    });
}

Routine AssetLoaderAsyncOperation::LoadAssetIntoImageCoroutine(Ref<Image> imageContainer, std::string assetPath,
                                                               std::string bundleName) {
    LoadAssetIntoImage(imageContainer, assetPath, bundleName);
    co_await untilDone();
}

bool AssetLoaderAsyncOperation::DoLoadAssetIntoImage(Image& imageContainer, const NamedAsset& picture) {
    const auto loaded = std::dynamic_pointer_cast<const PictureAsset>(_loadedObject);
    if (!_loadedObject)
        GameLog::LogError("Missing asset: {}, bundleName: {}", picture.name, picture.bundle);
    else if (!loaded)
        GameLog::LogError("Invalid object type cast for image.");
    if (!loaded) return false;
    loaded->showOn(imageContainer);
    _imageIsLoaded = true;
    return true;
}

// Templates

Routine AssetLoaderAsyncOperation::InstantiateAssetAsync(Ref<SceneObject> container, std::string assetPath,
                                                         std::string bundleName,
                                                         std::function<void(bool)> onLoadedObject) {
    Init(assetPath, bundleName, true);
    co_await untilDone();
    if (!container)
        GameLog::Log("Can't load asset: {}, bundleName: {} into a null container.", assetPath, bundleName);
    else if (!_loadedObject)
        GameLog::Log("Missing asset: {}, bundleName: {}", assetPath, bundleName);
    // The container is judged after the wait, since it can vanish during the load. The callback
    // hears the answer before the copy is made, and also when it is false.
    const bool canBePlaced = container && _loadedObject;
    if (onLoadedObject) onLoadedObject(canBePlaced);
    // Only templates can be placed; image loaders pass here with their pictures too.
    const auto original = std::dynamic_pointer_cast<const TemplateAsset>(_loadedObject);
    if (canBePlaced && original) World::get().instantiate(original->name, container.get());
}

}  // namespace game

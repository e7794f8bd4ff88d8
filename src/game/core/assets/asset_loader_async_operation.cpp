#include "game/core/assets/asset_loader_async_operation.h"

#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "engine/ui/image.h"
#include "game/core/assets/asset_bundle_manager.h"
#include "game/core/scenes/scene_transition_manager.h"

namespace game {
namespace {

const Registered<AssetLoaderAsyncOperation> registered;

}  // namespace

Routine AssetLoaderAsyncOperation::LoadAsset(std::string assetName, std::string assetBundleName, bool loadInmediately,
                                             Callback endCallback) {
    std::shared_ptr<const Asset> asset;
    // A row without a bundle's name mustn't end the game over a bundle that nobody offers.
    if (assetBundleName == NULL_AB_NAME || assetBundleName.empty()) {
        guarded(assetName, [&] { asset = builtInAsset(assetName); });
    } else {
        const auto operation =
            AssetBundleManager::Instance()->LoadAssetAsync(assetBundleName, assetName, loadInmediately);
        co_await until([operation] { return operation->IsDone(); });
        asset = operation->GetAsset<Asset>();
    }
    if (endCallback) endCallback(asset);
}

AssetLoaderAsyncOperation& AssetLoaderAsyncOperation::of(SceneObject& object) {
    auto* loader = object.component<AssetLoaderAsyncOperation>();
    return loader ? *loader : object.add<AssetLoaderAsyncOperation>();
}

void AssetLoaderAsyncOperation::Init(const std::string& assetName, const std::string& assetBundleName,
                                     bool loadInmediately) {
    _isDone = false;
    _loadedObject = nullptr;
    _loadedObjectName = assetName;
    startForGood(LoadAsset(assetName, assetBundleName, loadInmediately,
                           [self = Ref(this)](const std::shared_ptr<const Asset>& asset) {
                               if (!self) return;
                               self->_loadedObject = asset;
                               self->_isDone = true;
                           }));
}

RoutineHandle AssetLoaderAsyncOperation::startForGood(Routine routine) {
    return SceneTransitionManager::Instance()->start(std::move(routine));
}

Wait AssetLoaderAsyncOperation::untilDone() {
    return until([self = Ref(this)] { return !self || self->_isDone; });
}

// Pictures

void AssetLoaderAsyncOperation::LoadAssetIntoImage(Ref<Image> imageContainer, const std::string& assetPath,
                                                   const std::string& bundleName) {
    startForGood(DoLoadAssetIntoImage(imageContainer, assetPath, bundleName));
}

Routine AssetLoaderAsyncOperation::LoadAssetIntoImageCoroutine(Ref<Image> imageContainer, std::string assetPath,
                                                               std::string bundleName) {
    co_await startForGood(DoLoadAssetIntoImage(imageContainer, assetPath, bundleName));
}

Routine AssetLoaderAsyncOperation::DoLoadAssetIntoImage(Ref<Image> imageContainer, std::string assetPath,
                                                        std::string bundleName) {
    Init(assetPath, bundleName, true);
    co_await untilDone();
    if (!_loadedObject) {
        GameLog::LogError("Missing asset: {}, bundleName: {}", assetPath, bundleName);
        co_return;
    }
    if (const auto picture = std::dynamic_pointer_cast<const PictureAsset>(_loadedObject))
        picture->showOn(*imageContainer);
    else
        GameLog::LogError("Invalid object type cast for image.");
    _imageIsLoaded = true;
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
    const bool canBePlaced = container && _loadedObject;
    if (onLoadedObject) onLoadedObject(canBePlaced);
    // Only templates can be placed; image loaders pass here with their pictures too.
    const auto original = std::dynamic_pointer_cast<const TemplateAsset>(_loadedObject);
    if (canBePlaced && original) World::get().instantiate(original->name, container.get());
}

}  // namespace game

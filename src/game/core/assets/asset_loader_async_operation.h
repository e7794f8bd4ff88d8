#pragma once

#include "engine/assets/asset.h"
#include "engine/scene/component.h"
#include "game/core/assets/named_asset.h"

#include <functional>
#include <memory>
#include <string>

namespace engine {
class Image;
}

namespace game {

/// Loads one asset at a time, by its name and that of its bundle, whether it comes with the game or is downloaded.
/// `co_await loader.InstantiateAssetAsync(&object(), row->Assetname, row->Assetbundlename);`
class AssetLoaderAsyncOperation : public Component {
public:
    /// The bundle name of what comes with the game itself.
    static constexpr const char* NULL_AB_NAME = NamedAsset::builtIn;

    using Callback = std::function<void(std::shared_ptr<const Asset>)>;
    /// What comes with the game is there before the first wait. The callback gets none for what can't be loaded.
    static Routine LoadAsset(std::string assetName, std::string assetBundleName, bool loadInmediately,
                             Callback endCallback);
    /// The same for whoever waits: `found` stays none for what can't be loaded, and for assets of another kind.
    template <class T>
    static Routine LoadAsset(std::string assetName, std::string assetBundleName, std::shared_ptr<const T>& found) {
        co_await LoadAsset(std::move(assetName), std::move(assetBundleName), true,
                           [&found](const auto& asset) { found = std::dynamic_pointer_cast<const T>(asset); });
    }
    /// The loader on an object, which gets one if it has none.
    static AssetLoaderAsyncOperation& of(SceneObject& object);

    /// Begins a request, whose end `IsDone` tells. One that is still under way no longer counts.
    void Init(const std::string& assetName, const std::string& assetBundleName, bool loadInmediately);
    /// Drops the request that is under way.
    void cancel() { ++_requests, _isDone = true; }
    bool IsDone() const { return _isDone; }
    const std::shared_ptr<const Asset>& LoadedObject() const { return _loadedObject; }
    const std::string& LoadedObjectName() const { return _loadedObjectName; }

    /// Shows a picture on an image, which stays as it is when there is none. Screens say `showPicture`.
    void LoadAssetIntoImage(Ref<Image> imageContainer, const std::string& assetPath, const std::string& bundleName,
                            std::function<void()> onShown = {});
    Routine LoadAssetIntoImageCoroutine(Ref<Image> imageContainer, std::string assetPath, std::string bundleName);
    /// Whether this loader has shown any picture yet.
    bool ImageIsLoaded() const { return _imageIsLoaded; }

    /// Puts a copy of a template below an object. The callback hears beforehand whether there is one.
    Routine InstantiateAssetAsync(Ref<SceneObject> container, std::string assetPath, std::string bundleName,
                                  std::function<void(bool)> onLoadedObject = {});

private:
    /// Begins a request, and calls `onDone` at its end unless another one has been begun meanwhile.
    void request(const NamedAsset& asset, bool loadInmediately, std::function<void()> onDone);
    /// Puts what has been loaded on the image; answers whether it was a picture.
    bool DoLoadAssetIntoImage(Image& imageContainer, const NamedAsset& picture);
    Wait untilDone();

    int _requests = 0;
    bool _isDone = false;
    bool _imageIsLoaded = false;
    std::shared_ptr<const Asset> _loadedObject;
    std::string _loadedObjectName;
};

}  // namespace game

#pragma once

#include "game/core/assets/asset_loader_async_operation.h"

#include <string>

namespace engine {
class Camera;
}

namespace game {

/// Puts a copy of a template (a prefab), which may lie in a bundle, below its own object.
class AssetLoaderAsyncPrefab : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;

    /// Places one copy, however often it is called.
    Routine LoadAssetBundleAsset();
    Routine LoadAndInstantiateAsset(Ref<SceneObject> container, std::string assetName, std::string bundleName);

    /// The load has ended, well or not.
    bool IsLoaded() const { return _isLoaded; }
    const std::string& AssetName() const { return _assetName; }

    bool LoadOnStart = true;

protected:
    /// Whether the scene says what to load. If not, nobody shall wait for it.
    bool hasNames();

    std::string _assetName, _bundleName;
    bool _isLoaded = false;

private:
    void showOnCamera();

    bool _wasAsked = false;
    bool _isCanvasPrefab = false, _setUiCamera = false;
    Ref<Camera> _uiCamera;
};

/// Shows a picture, which may lie in a bundle, on the image of its own object.
class AssetLoaderAsyncImage : public AssetLoaderAsyncPrefab {
public:
    void started() override;

    Routine LoadAssetBundleSprite();
};

}  // namespace game

#pragma once

#include "engine/assets/asset_bundle.h"
#include "engine/base/enums.h"
#include "game/core/singleton.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// What the start-up is downloading; `DataManager` says when a part begins and when all is done.
NAMED_ENUM(AbDownloadingState, None, StartConfiguration, WaitingConfiguration, StartAllAssets, WaitingAssets, Finish,
           Max)

/// A bundle that is open, and how many have asked for it.
struct LoadedAssetBundle {
    std::shared_ptr<AssetBundle> m_AssetBundle;
    int m_ReferencedCount = 1;
};

/// One asset on its way out of its bundle.
class AssetBundleLoadAssetOperation {
public:
    bool IsDone() const { return _isDone; }
    /// The bundle, or one that it needs, couldn't be fetched.
    bool HasErrors() const { return _hasErrors; }
    /// None when the bundle has no such asset, or one of another kind.
    template <class T>
    std::shared_ptr<const T> GetAsset() const {
        return std::dynamic_pointer_cast<const T>(_asset);
    }

private:
    friend class AssetBundleManager;
    std::string _assetBundleName, _assetName;
    bool _loadInmediately = true;
    bool _isDone = false, _hasErrors = false;
    std::shared_ptr<const Asset> _asset;
};
using AssetBundleLoadAssetOperationPtr = std::shared_ptr<AssetBundleLoadAssetOperation>;

/// Fetches asset bundles (`AB`) from the asset server, each once, and keeps them open until all who asked let go.
///
/// The game can't go on without a part of itself: when a download fails, or the network goes meanwhile, the player is
/// told to start the game again. Until then nothing that waits for the downloads goes on. A download that
/// failed is tried again meanwhile, so that the next start finds it on the device.
class AssetBundleManager : public Singleton<AssetBundleManager> {
public:
    void frameStep() override;

    /// The name of the system's folder on the server, and of its manifest.
    static std::string GetPlatformName();

    /// The address to which a bundle's name is added for its download.
    void SetSourceAssetBundleURL(std::string url);
    const std::string& BaseDownloadingURL() const { return _baseDownloadingURL; }
    /// Fetches the manifest, before all else.
    AssetBundleLoadAssetOperationPtr Initialize(const std::string& manifestAssetBundleName = GetPlatformName());
    /// Without `loadInmediately` only the bundle is fetched, and the operation is done at once.
    AssetBundleLoadAssetOperationPtr LoadAssetAsync(std::string_view assetBundleName, std::string assetName,
                                                    bool loadInmediately = true);
    /// A bundle that the game can do without, by its name on the asset server or by a whole address. Its failure is the
    /// caller's business.
    BundleDownload fetchDispensable(const std::string& nameOrAddress) const;
    /// Stays true after a download has failed.
    bool IsAnyDownloadRunning() const { return !_downloads.empty() || !_downloadingErrors.empty(); }
    /// None until the bundle has come with all those that it needs. `error` tells when one of them has failed.
    const LoadedAssetBundle* GetLoadedAssetBundle(const std::string& assetBundleName, std::string& error) const;
    /// Lets go of a bundle and of those that it needs. What was loaded out of them stays with its users.
    void UnloadAssetBundle(const std::string& assetBundleName);

    enum class LogMode { All, JustErrors };
    LogMode m_LogMode = LogMode::All;

    AbDownloadingState DownloadingState = AbDownloadingState::None;
    /// The folder of the game's environment on the asset server, which has films too.
    std::string AssetServerUrl;
    /// Of a bundle that exists in several variants, the first of these is taken.
    std::vector<std::string> ActiveVariants;

private:
    std::string withVariant(std::string_view bundle) const;
    void LoadAssetBundle(const std::string& bundle);
    void download(const std::string& bundle);
    void release(const std::string& bundle);
    void note(const std::string& line) const;
    void fail(const std::string& bundle, std::string_view error);

    void beginStep();
    void updateDownloads();
    void retryDownloads();
    void showProgress() const;
    /// Answers whether the operation has ended.
    bool update(AssetBundleLoadAssetOperation& operation);
    void readManifest(AssetBundleLoadAssetOperation& operation);

    std::string _baseDownloadingURL;
    BundleManifest _manifest;
    AssetBundleLoadAssetOperationPtr _manifestOperation;
    std::map<std::string, LoadedAssetBundle> _bundles;
    std::map<std::string, std::vector<std::string>> _dependencies;
    std::map<std::string, std::unique_ptr<BundleDownload>> _downloads;
    /// The error of each bundle that has failed; kept for the whole run.
    std::map<std::string, std::string> _downloadingErrors;
    /// The real time, in seconds, at which a download that failed is sent again.
    std::map<std::string, double> _retries;
    std::vector<AssetBundleLoadAssetOperationPtr> _inProgressOperations;
    /// How many downloads the current step of the start-up began with.
    std::size_t _currentStepDownloads = 0;
    bool _errorBlockDownload = false;
};

}  // namespace game

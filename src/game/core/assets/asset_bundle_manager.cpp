/*
 * Fetches asset bundles, keeps them open with a count of users, and hands out assets through
 * operations that callers poll. A request resolves the name to a variant, starts missing downloads
 * and queues an operation; frameStep then moves finished transfers from _downloads to _bundles or
 * _downloadingErrors and ends the operations that wait for them. SetSourceAssetBundleURL has to
 * come first, then Initialize, and other requests only once its operation has ended, because a
 * name that the manifest lacks is recorded as failed. A recorded error stays for the whole run.
 */
#include "game/core/assets/asset_bundle_manager.h"

#include "engine/net/http.h"
#include "engine/scene/component_types.h"
#include "engine/storage/files.h"
#include "game/core/initialization.h"
#include "game/core/scenes/loading_screen_logic.h"

#include <SDL2/SDL_platform.h>

#include <algorithm>

namespace game {
namespace {

const Registered<AssetBundleManager> registered;

// Counted from the frame step that notices the failure: one noticed at 12 s is sent again in the
// first step at 17 s or later.
constexpr double secondsBeforeRetry = 5;

std::string_view baseName(std::string_view bundle) { return bundle.substr(0, bundle.find('.')); }

Ref<LoadingScreenLogic> loadingScreen() { return Initialization::Instance()->LoadingScreenLogic(); }

}  // namespace

std::string AssetBundleManager::GetPlatformName() {
    const std::string system = SDL_GetPlatform();
    return system == "Mac OS X" ? "OSX" : system;
}

// Requests

void AssetBundleManager::SetSourceAssetBundleURL(std::string url) {
    // Bundle names are appended to this as they are, so the address has to bring its own closing
    // separator.
    _baseDownloadingURL = std::move(url);
    GameLog::LogWarning("BaseDownloadingURL: {}", _baseDownloadingURL);
}

AssetBundleLoadAssetOperationPtr AssetBundleManager::Initialize(const std::string& manifestAssetBundleName) {
    // A manifest bundle still open from an earlier call would satisfy the new operation before the
    // new download has come.
    _bundles.erase(manifestAssetBundleName);
    download(manifestAssetBundleName);
    _manifestOperation = std::make_shared<AssetBundleLoadAssetOperation>();
    _manifestOperation->_assetBundleName = manifestAssetBundleName;
    _manifestOperation->_assetName = "AssetBundleManifest";
    return _inProgressOperations.emplace_back(_manifestOperation);
}

AssetBundleLoadAssetOperationPtr AssetBundleManager::LoadAssetAsync(std::string_view assetBundleName,
                                                                    std::string assetName, bool loadInmediately) {
    note(fmt::format("Loading {} from {} bundle", assetName, assetBundleName));
    const auto operation = std::make_shared<AssetBundleLoadAssetOperation>();
    const std::string& bundle = operation->_assetBundleName = withVariant(assetBundleName);
    // Asked before LoadAssetBundle, which puts the bundle among the downloads. A second request
    // for an open bundle raises the count of that bundle, but not of those that it needs.
    const bool isNew = !_bundles.contains(bundle) && !_downloads.contains(bundle);
    LoadAssetBundle(bundle);
    if (const auto* about = _manifest.find(bundle); about && isNew) {
        auto& needed = _dependencies[bundle] = {};
        // The resolved names are kept, so that waiting and unloading concern the very bundles
        // asked for here, even if ActiveVariants changes later.
        for (const std::string& other : about->dependencies) LoadAssetBundle(needed.emplace_back(withVariant(other)));
    }
    operation->_assetName = std::move(assetName);
    operation->_loadInmediately = loadInmediately;
    operation->_isDone = !loadInmediately;
    // What lies in a bundle that is here shows in this very frame, like what comes with the game.
    if (!_errorBlockDownload && update(*operation)) return operation;
    return _inProgressOperations.emplace_back(operation);
}

// Compares the parts before the first dot and takes the variant that stands first in
// ActiveVariants. With "hd", "sd" active and icons.sd, icons.hd in the manifest, asking for icons
// finds rank 1, then rank 0, and returns icons.hd; asking for icons.sd gives the same. A variant
// that isn't listed ranks as end(), behind the listed ones; among several of those the first in
// the manifest stays. Without a variant the name comes back unchanged.
std::string AssetBundleManager::withVariant(std::string_view bundle) const {
    const BundleManifest::Bundle* best = nullptr;
    auto bestRank = ActiveVariants.end();
    for (const auto& each : _manifest.bundles) {
        const std::string_view base = baseName(each.name);
        if (base.size() == each.name.size() || base != baseName(bundle)) continue;
        const auto rank = std::ranges::find(ActiveVariants, each.name.substr(base.size() + 1));
        if (!best || rank < bestRank) best = &each, bestRank = rank;
    }
    if (!best) return std::string(bundle);
    if (bestRank == ActiveVariants.end())
        GameLog::LogWarning("Ambigious asset bundle variant chosen because there was no matching active variant: {}",
                            best->name);
    return best->name;
}

void AssetBundleManager::LoadAssetBundle(const std::string& bundle) {
    if (const auto open = _bundles.find(bundle); open != _bundles.end()) ++open->second.m_ReferencedCount;
    // The name becomes an address and a file, and the content is trusted for its hash alone.
    else if (!_manifest.find(bundle) || !isSafeRelativeName(bundle))
        fail(bundle, "the server doesn't offer it");
    else if (!_downloads.contains(bundle) && !_downloadingErrors.contains(bundle))
        download(bundle);
}

void AssetBundleManager::download(const std::string& bundle) {
    // Only the manifest itself has no hash.
    const auto* about = _manifest.find(bundle);
    _downloads[bundle] =
        std::make_unique<BundleDownload>(bundle, _baseDownloadingURL + bundle, about ? about->hash : "");
}

// Errors are looked at before completeness, so one failure ends the wait even while other bundles
// are still coming. Null with `error` untouched means only that not all are open yet. The pointer
// leads into _bundles and holds until that entry is erased.
const LoadedAssetBundle* AssetBundleManager::GetLoadedAssetBundle(const std::string& assetBundleName,
                                                                  std::string& error) const {
    std::vector<std::string> needed{assetBundleName};
    if (const auto others = _dependencies.find(assetBundleName); others != _dependencies.end())
        needed.insert(needed.end(), others->second.begin(), others->second.end());
    for (const std::string& bundle : needed)
        if (const auto failure = _downloadingErrors.find(bundle); failure != _downloadingErrors.end()) {
            error = failure->second;
            return nullptr;
        }
    const auto isThere = [this](const std::string& bundle) { return _bundles.contains(bundle); };
    return std::ranges::all_of(needed, isThere) ? &_bundles.at(assetBundleName) : nullptr;
}

void AssetBundleManager::UnloadAssetBundle(const std::string& assetBundleName) {
    release(assetBundleName);
    // It counts once among the users of those that it needs, for as long as it is open.
    if (_bundles.contains(assetBundleName) || _downloads.contains(assetBundleName)) return;
    // Taken out of the map, so that a further call can't release the same bundles twice. With a
    // count of 2, the first unload brings it to 1 and stops above; the second closes the bundle
    // and then lets go of those that it needs.
    if (const auto needed = _dependencies.extract(assetBundleName))
        for (const std::string& other : needed.mapped()) release(other);
}

void AssetBundleManager::release(const std::string& bundle) {
    const auto open = _bundles.find(bundle);
    if (open == _bundles.end() || --open->second.m_ReferencedCount > 0) return;
    _bundles.erase(open);
    note(bundle + " has been unloaded successfully");
}

void AssetBundleManager::note(const std::string& line) const {
    if (m_LogMode == LogMode::All) GameLog::Log("[AssetBundleManager] {}", line);
}

// The download goes to the caller and doesn't enter _downloads, so its failure brings no pop-up
// and doesn't touch the progress. A name that the manifest lacks is taken as a whole address.
BundleDownload AssetBundleManager::fetchDispensable(const std::string& nameOrAddress) const {
    const auto* about = isSafeRelativeName(nameOrAddress) ? _manifest.find(nameOrAddress) : nullptr;
    if (!about) return BundleDownload(nameOrAddress);
    return {nameOrAddress, _baseDownloadingURL + nameOrAddress, about->hash};
}

void AssetBundleManager::fail(const std::string& bundle, std::string_view error) {
    _downloadingErrors[bundle] =
        fmt::format("Failed downloading bundle {} from {}: {}", bundle, _baseDownloadingURL + bundle, error);
}

// Each frame

void AssetBundleManager::frameStep() {
    if (_errorBlockDownload) return;
    if (!_downloads.empty() && Http::get().reachability == NetworkReachability::NotReachable) {
        Initialization::Instance()->ShowABErrorPopUp();
        _errorBlockDownload = true;
        return;
    }
    // beginStep has to count the downloads before finished ones leave the map. The operations come
    // last, so that a bundle which arrives now ends them in the same step.
    beginStep();
    retryDownloads();
    updateDownloads();
    showProgress();
    std::erase_if(_inProgressOperations, [this](const auto& operation) { return update(*operation); });
}

void AssetBundleManager::beginStep() {
    const auto begin = [this](const char* text, int step, AbDownloadingState next) {
        constexpr int steps = 2;
        _currentStepDownloads = _downloads.size();
        loadingScreen()->SetStartDownloading(text, step, steps);
        DownloadingState = next;
    };
    if (DownloadingState == AbDownloadingState::StartConfiguration)
        begin("General/Step_DownloadConfig", 1, AbDownloadingState::WaitingConfiguration);
    else if (DownloadingState == AbDownloadingState::StartAllAssets)
        begin("General/Step_DownloadAssets", 2, AbDownloadingState::WaitingAssets);
    else if (DownloadingState == AbDownloadingState::Finish)
        DownloadingState = AbDownloadingState::None;
}

void AssetBundleManager::updateDownloads() {
    std::erase_if(_downloads, [this](const auto& download) {
        const auto& [name, transfer] = download;
        if (!transfer->isDone()) return false;
        if (transfer->bundle()) {
            GameLog::LogWarning("Downloading {} is done at frame {}", name, Clock::get().frame());
            _bundles[name] = {transfer->bundle()};
        } else if (transfer->error().empty()) {
            // What arrived but is no bundle isn't tried again; only a transfer that reports an
            // error gets an entry in _retries.
            _downloadingErrors[name] = name + " is not a valid asset bundle.";
        } else {
            fail(name, transfer->error());
            _retries[name] = Clock::get().realTime() + secondsBeforeRetry;
        }
        return true;
    });
}

void AssetBundleManager::retryDownloads() {
    std::erase_if(_retries, [this](const auto& retry) {
        if (Clock::get().realTime() < retry.second) return false;
        // The recorded error stays, so operations that need this bundle still end with it in this
        // run, even after the retry succeeds.
        download(retry.first);
        return true;
    });
}

void AssetBundleManager::showProgress() const {
    if (DownloadingState != AbDownloadingState::WaitingConfiguration &&
        DownloadingState != AbDownloadingState::WaitingAssets)
        return;
    const auto all = static_cast<float>(_currentStepDownloads);
    // What has left the map without an error counts as done, and what is under way adds its share.
    // Begun with 4, of which 1 has come and 3 report 0.5 each: 4 - 3 + 1.5 = 2.5, shown as 0.625.
    // A failed bundle under retry stands in both maps, which can push the sum below zero; hence
    // the lower bound.
    float done = all - static_cast<float>(_downloads.size() + _downloadingErrors.size());
    for (const auto& [name, transfer] : _downloads) done += transfer->progress();
    loadingScreen()->SetDownloadingPercentage(all > 0 ? std::max(done / all, 0.f) : 0);
}

bool AssetBundleManager::update(AssetBundleLoadAssetOperation& operation) {
    std::string error;
    const LoadedAssetBundle* bundle = GetLoadedAssetBundle(operation._assetBundleName, error);
    if (!error.empty()) {
        log::error("{}", error);
        Initialization::Instance()->ShowABErrorPopUp();
        operation._isDone = operation._hasErrors = true;
        return true;
    }
    if (!bundle) return false;
    if (operation._loadInmediately) operation._asset = bundle->m_AssetBundle->load(operation._assetName);
    // Only the operation of the latest Initialize fills the manifest. This precedes _isDone, so
    // whoever sees the end finds the manifest read or HasErrors set.
    if (&operation == _manifestOperation.get()) readManifest(operation);
    operation._isDone = true;
    return true;
}

void AssetBundleManager::readManifest(AssetBundleLoadAssetOperation& operation) {
    try {
        const auto text = operation.GetAsset<TextAsset>();
        if (!text) throw std::runtime_error("there is none");
        // The text is parsed before the assignment, so one that can't be parsed leaves the former
        // manifest in place.
        _manifest = BundleManifest::fromJson(text->text);
    } catch (const std::exception& error) {
        log::error("The manifest of the asset bundles can't be read: {}", error.what());
        Initialization::Instance()->ShowABErrorPopUp();
        operation._hasErrors = true;
    }
}

}  // namespace game

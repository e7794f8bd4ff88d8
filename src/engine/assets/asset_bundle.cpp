/*
 * Opens bundles and makes their assets when somebody asks, and brings bundles here from the disk
 * or the network. A `BundleDownload` tries the kept file at once and sends a request only if that
 * gave no bundle. `isDone` then has to be called until it returns true, because it is what opens
 * the body that arrived and keeps it on the disk.
 */
#include "engine/assets/asset_bundle.h"

#include "engine/app/application.h"
#include "engine/base/guarded.h"
#include "engine/net/http.h"
#include "engine/storage/files.h"
#include "engine/text/hash.h"

#include <algorithm>
#include <filesystem>

namespace engine {
namespace {

constexpr std::size_t largestBundle = 100'000'000;

std::filesystem::path keptFile(const std::string& bundle) { return Application::get().dataFolder / "bundles" / bundle; }

std::string stem(std::string_view file) { return std::filesystem::path(file).stem().string(); }

}  // namespace

AssetBundle::AssetBundle(std::string name, std::string_view archive)
    : name_(std::move(name)), files_(unpackArchive(archive)) {}

std::shared_ptr<const Asset> AssetBundle::load(std::string_view assetName) const {
    // When files share a stem, the first by full name wins: "a/Bed.json" comes before "b/Bed.png".
    const auto found = std::ranges::find_if(files_, [&](const auto& file) { return stem(file.first) == assetName; });
    if (found == files_.end()) return nullptr;
    // A weak pointer lets users share one asset without the bundle keeping it alive; after the
    // last user lets go, the next call makes it anew.
    std::weak_ptr<const Asset>& known = assets_[found->first];
    if (const auto asset = known.lock()) return asset;
    std::shared_ptr<const Asset> asset;
    guarded(name_, [&] { asset = makeAsset(name_, found->first, found->second); });
    known = asset;
    return asset;
}

// `isKept_` reads the member `hash_`, as the parameter has been moved from; this needs `hash_` to
// be declared before it.
BundleDownload::BundleDownload(std::string name, const std::string& url, std::string hash)
    : name_(std::move(name)), hash_(std::move(hash)), isKept_(!hash_.empty()) {
    begin(url);
}

// The hash of the address serves as a file name, since an address holds slashes. `hash_` stays
// empty, so `open` takes any content.
BundleDownload::BundleDownload(const std::string& url) : name_(sha256(url)), isKept_(true) { begin(url); }

void BundleDownload::begin(const std::string& url) {
    if (isKept_ && std::filesystem::exists(keptFile(name_))) guarded(name_, [&] { open(readFile(keptFile(name_))); });
    if (!bundle_) request_ = Http::get().fetch(url, largestBundle);
}

bool BundleDownload::isDone() {
    if (!request_ || bundle_) return true;
    if (!request_->isDone()) return false;
    if (!request_->error().empty()) return true;
    guarded(name_, [&] {
        // Opened before it is written, so that only content that matched its hash and could be
        // unpacked is kept.
        open(request_->body());
        // A full disk only means that the bundle is fetched again next time.
        if (bundle_ && isKept_) writeFile(keptFile(name_), request_->body());
    });
    return true;
}

void BundleDownload::open(const std::string& archive) {
    // On a mismatch `bundle_` stays empty: `begin` then fetches the bundle, and after a download
    // the caller finds none.
    if (hash_.empty() || sha256(archive) == hash_) bundle_ = std::make_shared<AssetBundle>(name_, archive);
}

float BundleDownload::progress() const { return request_ ? request_->progress() : 1; }
std::string BundleDownload::error() const { return request_ ? request_->error() : ""; }

}  // namespace engine

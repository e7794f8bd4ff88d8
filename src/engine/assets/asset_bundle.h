#pragma once

#include "engine/assets/archive.h"
#include "engine/assets/asset.h"

#include <memory>
#include <string>
#include <string_view>

namespace engine {

class HttpRequest;

/// An open bundle of files that are downloaded together (not goods with a price). It makes its assets on request.
class AssetBundle {
public:
    /// Throws `std::runtime_error` when the bytes are no bundle.
    AssetBundle(std::string name, std::string_view archive);

    /// The asset by its file's name, without folder and ending. None, with a line in the log, for one that can't be
    /// used.
    std::shared_ptr<const Asset> load(std::string_view assetName) const;

private:
    std::string name_;
    ArchiveFiles files_;
    /// The assets in use, by file.
    mutable std::map<std::string, std::weak_ptr<const Asset>> assets_;
};

/// A bundle on its way: from this device when the wanted content is here already, else from its address.
class BundleDownload {
public:
    /// Without a hash it always comes from its address, whatever its content.
    BundleDownload(std::string name, const std::string& url, std::string hash);
    /// For an address whose content never changes: it is fetched once.
    explicit BundleDownload(const std::string& url);

    /// To be asked once a frame.
    bool isDone();
    /// From 0 to 1.
    float progress() const;
    /// Why nothing came; empty when something did.
    std::string error() const;
    /// The bundle, once the download is done; none when what came isn't the wanted content.
    const std::shared_ptr<AssetBundle>& bundle() const { return bundle_; }

private:
    void begin(const std::string& url);
    void open(const std::string& archive);

    std::string name_, hash_;
    bool isKept_;
    std::shared_ptr<HttpRequest> request_;
    std::shared_ptr<AssetBundle> bundle_;
};

}  // namespace engine

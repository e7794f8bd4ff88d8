#pragma once

#include "game/backend/sdk/tarvo_records.h"

#include <string_view>
#include <utility>
#include <vector>

namespace game {

/// The asset bundles (files that are downloaded together) that the publisher offers. Lookups answer the first match or
/// none.
class AssetBundlesHelper {
public:
    explicit AssetBundlesHelper(std::vector<TarvoAssetBundle> bundles) : AssetBundles(std::move(bundles)) {}

    const TarvoAssetBundle* GetAssetBundle(std::string_view name) const;
    std::vector<TarvoAssetBundle> GetAssetBundlesOfType(std::string_view type) const;
    /// Whether there is an asset bundle of this name that is still valid.
    bool HasAssetBundle(std::string_view name) const;

    std::vector<TarvoAssetBundle> AssetBundles;
};

}  // namespace game

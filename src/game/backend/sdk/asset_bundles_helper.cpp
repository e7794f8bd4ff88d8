/*
 * Linear searches through the public AssetBundles vector, in its own order, for a name or a type.
 */
#include "game/backend/sdk/asset_bundles_helper.h"

#include <algorithm>
#include <iterator>

namespace game {

const TarvoAssetBundle* AssetBundlesHelper::GetAssetBundle(std::string_view name) const {
    const auto found = std::ranges::find(AssetBundles, name, &TarvoAssetBundle::name);
    // This points into AssetBundles itself, so changing that vector may leave the pointer
    // dangling.
    return found == AssetBundles.end() ? nullptr : &*found;
}

std::vector<TarvoAssetBundle> AssetBundlesHelper::GetAssetBundlesOfType(std::string_view type) const {
    std::vector<TarvoAssetBundle> bundles;
    std::ranges::copy_if(AssetBundles, std::back_inserter(bundles),
                         [&](const auto& each) { return each.type == type; });
    return bundles;
}

// Looks past an invalid bundle to a later valid one of the same name, whereas GetAssetBundle stops
// at the first.
bool AssetBundlesHelper::HasAssetBundle(std::string_view name) const {
    return std::ranges::any_of(AssetBundles, [&](const auto& each) { return each.name == name && each.IsValid(); });
}

}  // namespace game

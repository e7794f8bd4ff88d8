/*
 * Searches the list of packages from the front, by text id or by number.
 */
#include "game/backend/sdk/packages_helper.h"

#include <algorithm>

namespace game {

// The pointer leads into `Packages`, so it is good only until that list is changed or destroyed.
const PackageData* PackagesHelper::GetPackageByPackageId(std::string_view packageId) const {
    const auto found = std::ranges::find(Packages, packageId, &PackageData::packageId);
    return found == Packages.end() ? nullptr : &*found;
}

const PackageData* PackagesHelper::GetPackageById(int id) const {
    const auto found = std::ranges::find(Packages, id, &PackageData::id);
    return found == Packages.end() ? nullptr : &*found;
}

}  // namespace game

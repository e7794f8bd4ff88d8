#pragma once

#include "game/backend/sdk/tarvo_records.h"

#include <string_view>
#include <utility>
#include <vector>

namespace game {

/// A package is what a purchase for money (IAP) gives; these are all of them. Lookups answer the first match or none.
class PackagesHelper {
public:
    explicit PackagesHelper(std::vector<PackageData> packages) : Packages(std::move(packages)) {}

    const PackageData* GetPackageByPackageId(std::string_view packageId) const;
    const PackageData* GetPackageById(int id) const;

    std::vector<PackageData> Packages;
};

}  // namespace game

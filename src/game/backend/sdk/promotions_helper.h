#pragma once

#include "game/backend/sdk/tarvo_records.h"

#include <string_view>
#include <utility>
#include <vector>

namespace game {

/// Promotions are the publisher's special offers on bundles and packages. Lookups answer the first match or none.
class PromotionsHelper {
public:
    explicit PromotionsHelper(std::vector<TarvoPromotionData> promotions) : Promotions(std::move(promotions)) {}

    const TarvoPromotionData* GetBundlePromotion(int bundleId) const;
    const TarvoPromotionData* GetPackagePromotion(std::string_view packageId) const;

    // These look at ids alone: a bundle's promotion answers for a package of the same number, too.
    bool HasBundlePromotion(int bundleId) const;
    bool HasPackagePromotion(std::string_view packageId) const;
    bool HasPackagePromotion(int id) const;
    bool HasActiveEntryPromotion(const TarvoShopEntryData& entry) const;
    bool HasActiveTabPromotion(const TarvoShopTabData& tab) const;

    std::vector<TarvoPromotionData> Promotions;
};

}  // namespace game

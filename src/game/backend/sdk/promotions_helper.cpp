/*
 * Finds the promotion that covers a bundle or a package by searching the affected entities of the
 * promotions it holds. The Get lookups match id and type, the Has lookups the id alone. A package
 * given by its text id is first turned into its number through the publisher's package list, and a
 * tab asks for its entries one by one.
 */
#include "game/backend/sdk/promotions_helper.h"

#include "game/backend/sdk/tarvo.h"

#include <algorithm>
#include <optional>

namespace game {
namespace {

const TarvoPromotionData* find(const std::vector<TarvoPromotionData>& promotions, int id, std::string_view type) {
    // The order of the list decides: if two promotions cover bundle 7, the earlier one is the
    // answer. The pointer leads into the caller's vector, so it holds only while that vector stays
    // unchanged.
    for (const TarvoPromotionData& promotion : promotions)
        for (const auto& affected : promotion.affectedEntities)
            if (affected.id == id && (type.empty() || affected.type == type)) return &promotion;
    return nullptr;
}

std::optional<int> packageNumber(std::string_view packageId) {
    const auto packages = Tarvo::Instance()->GetPackages();
    const PackageData* package = packages ? packages->GetPackageByPackageId(packageId) : nullptr;
    return package ? std::optional(package->id) : std::nullopt;
}

}  // namespace

const TarvoPromotionData* PromotionsHelper::GetBundlePromotion(int bundleId) const {
    return find(Promotions, bundleId, "BUNDLE");
}

const TarvoPromotionData* PromotionsHelper::GetPackagePromotion(std::string_view packageId) const {
    const auto id = packageNumber(packageId);
    return id ? find(Promotions, *id, "PACKAGE") : nullptr;
}

bool PromotionsHelper::HasBundlePromotion(int bundleId) const { return find(Promotions, bundleId, ""); }

bool PromotionsHelper::HasPackagePromotion(std::string_view packageId) const {
    const auto id = packageNumber(packageId);
    return id && find(Promotions, *id, "");
}

bool PromotionsHelper::HasPackagePromotion(int id) const {
    const auto packages = Tarvo::Instance()->GetPackages();
    // An id must be in the package list before the promotions are searched, so without a list the
    // answer is no.
    return packages && packages->GetPackageById(id) && find(Promotions, id, "");
}

bool PromotionsHelper::HasActiveEntryPromotion(const TarvoShopEntryData& entry) const {
    return entry.type == "BUNDLE" ? HasBundlePromotion(entry.id)
                                  : entry.type == "PACKAGE" && HasPackagePromotion(entry.id);
}

bool PromotionsHelper::HasActiveTabPromotion(const TarvoShopTabData& tab) const {
    return std::ranges::any_of(tab.entries, [this](const auto& entry) { return HasActiveEntryPromotion(entry); });
}

}  // namespace game

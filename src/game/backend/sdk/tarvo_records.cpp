#include "game/backend/sdk/tarvo_records.h"

#include "engine/base/date_time.h"
#include "game/backend/sdk/tarvo.h"

#include <algorithm>

namespace game {
namespace {

/// The publisher writes its dates in milliseconds since 1970.
bool isAhead(std::int64_t date) { return date > DateTime::utcNow().toUnixMilliseconds(); }

std::string imagePath(const std::string& url, int id, const char* type) {
    const std::string path = Tarvo::Instance()->GetImagePath(url);
    if (path.empty()) Tarvo::Instance()->RequestImage(url, id, type);
    return path;
}

}  // namespace

std::string TarvoCurrencyData::GetImagePath() const { return imagePath(imageUrl, id, "currency"); }
std::string TarvoItemData::GetImagePath() const { return imagePath(imageUrl, id, "item"); }
std::string TarvoBundleData::GetImagePath() const { return imagePath(imageUrl, id, "bundle"); }

const PackageItemData* PackageData::GetItemById(std::string_view itemId) const {
    const auto found = std::ranges::find(items, itemId, &PackageItemData::id);
    return found == items.end() ? nullptr : &*found;
}

bool PackageData::HasActivePromotion() const {
    const auto promotions = Tarvo::Instance()->GetPromotions();
    return promotions && promotions->HasPackagePromotion(packageId);
}

bool TarvoAssetBundle::IsValid() const { return isAhead(endDate); }

bool TarvoPromotionData::IsValid() const {
    return (maxPurchase == 0 || amountPurchased < maxPurchase) && isAhead(endDate);
}

}  // namespace game

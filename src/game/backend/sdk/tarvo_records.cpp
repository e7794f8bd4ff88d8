/*
 * Lists the members of each record for the field system and holds the few operations that need
 * more than a plain member. Nested records are described through their own describe methods, so a
 * whole answer, such as the catalogue, is covered from its outermost type down. Picture paths,
 * promotion checks and image requests go through the current Tarvo instance, so that must exist
 * before they are called. End dates are compared with the device's UTC clock at the moment of the
 * call.
 */
#include "game/backend/sdk/tarvo_records.h"

#include "engine/base/date_time.h"
#include "game/backend/sdk/tarvo.h"

#include <algorithm>
#include <charconv>

namespace game {
namespace {

/// The publisher writes its dates in milliseconds since 1970.
bool isAhead(std::int64_t date) { return date > DateTime::utcNow().toUnixMilliseconds(); }

std::string imagePath(const std::string& url, int id, const char* type) {
    // An empty path means the picture is not on the device yet. The request is then sent and the
    // empty path still returned, so the caller has to ask again later; each ask before the picture
    // is there sends another request.
    const std::string path = Tarvo::Instance()->GetImagePath(url);
    if (path.empty()) Tarvo::Instance()->RequestImage(url, id, type);
    return path;
}

}  // namespace

// The member names are also the keys in the services' JSON, so renaming a member here and in the
// struct changes what is read.
void TarvoResponse::describe(Fields& fields) { describeMembers(fields, MEMBERS(name, type, action, message)); }
void TarvoErrorMessage::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, name, message, request)); }
void AdvertisementRewardData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(currencyName, currencyId, reward));
}
void AdvertisementRewardEventData::describe(Fields& fields) { describeMembers(fields, MEMBERS(eventData)); }
void AdvertisementRewardResponse::describe(Fields& fields) {
    // describe is not virtual and this one hides the base's, so the base must be called by name.
    // Without this call name, type, action and message would be left out.
    TarvoResponse::describe(fields);
    describeMembers(fields, MEMBERS(data));
}
// The reward is optional here, and a video that was closed early has none; check it before use.
void TarvoAdFinishedResponse::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(type, reason, reward, network));
}
// Has the same keys as AdvertisementRewardData, but currencyId is a number here and text there, so
// the two records can't stand in for each other.
void NotificationRewardData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(currencyName, currencyId, reward));
}
void PushRewardEventData::describe(Fields& fields) { describeMembers(fields, MEMBERS(eventData)); }
void PushNotificationRewardResponse::describe(Fields& fields) {
    TarvoResponse::describe(fields);
    describeMembers(fields, MEMBERS(data));
}
void RewardObject::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, externalId, type, amount)); }
void RewardResponse::describe(Fields& fields) { describeMembers(fields, MEMBERS(token, reward, rewardType, error)); }
void TarvoCurrencyData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, name, initialValue, type, imageUrl, displayName, displayDescription, limit));
}
void TarvoGachaContent::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, type, amount, weight, position, imageUrl));
}
// Properties is kept as free-form JSON, so its content is not checked against any record.
void TarvoItemData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, name, initialValue, type, reportingName, imageUrl, displayName,
                                    displayDescription, isGacha, content, properties, limit));
}
void TarvoBundlePriceData::describe(Fields& fields) { describeMembers(fields, MEMBERS(currencyId, value)); }
void TarvoBundleItemData::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, type, amount)); }
void TarvoBundleData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, name, prices, items, imageUrl, displayName, displayDescription));
}
void TarvoShopImageEntry::describe(Fields& fields) { describeMembers(fields, MEMBERS(name, imageUrl)); }
void TarvoShopEntryData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, type, label, position, imageEntries));
}
void TarvoShopTabData::describe(Fields& fields) { describeMembers(fields, MEMBERS(name, imageEntries, entries)); }
void TarvoGameData::describe(Fields& fields) { describeMembers(fields, MEMBERS(currencies, items, bundles, shop)); }
void PlayerCurrencyData::describe(Fields& fields) {
    // Adds the catalogue's members to the player's own, so one entry can carry both the currency's
    // description and its balance.
    TarvoCurrencyData::describe(fields);
    describeMembers(fields, MEMBERS(currentBalance, delta, overflow));
}
void WalletData::describe(Fields& fields) { describeMembers(fields, MEMBERS(currencies, offset, logic)); }
void PlayerItemData::describe(Fields& fields) {
    // As with currencies, the catalogue part comes from the base. In updates built by addItem only
    // id, isGacha and delta are filled; the rest keep their defaults.
    TarvoItemData::describe(fields);
    describeMembers(fields, MEMBERS(amount, delta, value, overflow));
}
void InventoryData::describe(Fields& fields) { describeMembers(fields, MEMBERS(items, offset, logic)); }
void PlayerDataUpdatedData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(request, reason, items, currencies));
}
void ConflictedPlayerData::describe(Fields& fields) { describeMembers(fields, MEMBERS(wallet, inventory)); }
void ConflictedGameStateObject::describe(Fields& fields) { describeMembers(fields, MEMBERS(access, data)); }
void ConflictedGameState::describe(Fields& fields) { describeMembers(fields, MEMBERS(gameStates)); }
void MetaData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(clientTime, timezoneOffset, deviceModel, serverTime, appVersion));
}
void MergeConflictData::describe(Fields& fields) { describeMembers(fields, MEMBERS(playerData, gameState, metaData)); }
void MergeConflict::describe(Fields& fields) { describeMembers(fields, MEMBERS(localData, remoteData)); }
void OtherUsersGameStateData::describe(Fields& fields) { describeMembers(fields, MEMBERS(data, provider)); }
// The id is text here, while PackageData has a numeric id of its own; GetItemById therefore
// compares strings.
void PackageItemData::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, type, value)); }
void PackageData::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, packageId, items, discountLabel)); }
void ImageContext::describe(Fields& fields) { describeMembers(fields, MEMBERS(imageType, id, imageUrl)); }
void PermissionResponseObject::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(permission, granted, permanentlyDenied));
}
// The hash stays as text in the record and is decoded by Hash only when asked for.
void TarvoAssetBundle::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(name, type, endDate, url, hash, version));
}
void TarvoCollectible::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, type, amount)); }
void TarvoDayConfig::describe(Fields& fields) { describeMembers(fields, MEMBERS(day, status, collectibles)); }
void TarvoDailyBonus::describe(Fields& fields) { describeMembers(fields, MEMBERS(url, type, days)); }
void TarvoPromotionAffectedEntity::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, type)); }
void TarvoPromotionExtraEntity::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, type, amount)); }
void TarvoPromotionPriceOverride::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, type, amount)); }
void TarvoPromotionGameAsset::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(name, locale, position, type, value));
}
void TarvoPromotionData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, name, amountPurchased, maxPurchase, label, startDate, endDate, affectedEntities,
                                    extraEntities, priceOverride, gameAssets));
}
void TieredEventReward::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, imageUrl, type, amount)); }
void TieredEventTier::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, name, entityId, entityType, entityTierStart, entityTierEnd, imageUrl, rewards));
}
void TieredEvent::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, name, type, startDate, endDate, imageUrl, tiers));
}
void TieredEventProgress::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(tieredEventId, currentTierId, previousAmount, currentAmount, completed,
                                    completedTiers, claimableTiers));
}
void ShowProgressResponse::describe(Fields& fields) {
    // The progress members sit beside url at the same level and not in a nested object, which is
    // why the base is described and not listed as a member.
    TieredEventProgress::describe(fields);
    describeMembers(fields, MEMBERS(url));
}
void TieredEventTierRewardData::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, rewards)); }
void ClaimRewardData::describe(Fields& fields) {
    TieredEventProgress::describe(fields);
    describeMembers(fields, MEMBERS(tiers));
}
void TieredEventsResponseData::describe(Fields& fields) { describeMembers(fields, MEMBERS(tieredEvents, progress)); }
// Uses the same two keys as TieredEventsResponseData, but with maps keyed by event id in place of
// lists. The record has to be chosen by the shape of the answer.
void TieredEventsOverview::describe(Fields& fields) { describeMembers(fields, MEMBERS(tieredEvents, progress)); }

enumAdType TarvoAdFinishedResponse::GetTypeAsEnum() const {
    const enumAdType known = toAdType(type);
    // An unrecognised type is logged and handed back as Unknown, so callers need a branch for it.
    if (known == enumAdType::Unknown) log::info("AdNotAvailable event fired but type is unknown. Type: {}", type);
    return known;
}

// Merges by id: -50 and then +20 for currency 3 leave one entry with a delta of -30. Changes that
// cancel out leave an entry with a delta of 0, which still counts in hasChangesOf.
void PlayerDataUpdatedData::addCurrency(int id, int delta) {
    const auto known = std::ranges::find(currencies, id, &PlayerCurrencyData::id);
    // The reference points into the vector, and a later emplace_back may move the entries, so it
    // must not be kept beyond this call.
    PlayerCurrencyData& change = known == currencies.end() ? currencies.emplace_back() : *known;
    change.id = id;
    change.delta += delta;
}

// Adds a new entry each time, even for an id already present: two calls with +1 give two entries,
// not one with +2.
void PlayerDataUpdatedData::addItem(int id, int delta, bool isGacha) {
    PlayerItemData& change = items.emplace_back();
    change.id = id;
    change.isGacha = isGacha;
    change.delta = delta;
}

// Compares only what changes; request, reason, balances and overflow are ignored. This lets a
// change worked out by the game be matched with one reported under another reason.
bool PlayerDataUpdatedData::hasChangesOf(const PlayerDataUpdatedData& other) const {
    const auto isSame = [](const auto& one, const auto& another) {
        return one.id == another.id && one.delta == another.delta;
    };
    const auto isSameItem = [&](const PlayerItemData& one, const PlayerItemData& another) {
        // A box and an ordinary item with the same id and delta count as different changes.
        return isSame(one, another) && one.isGacha == another.isGacha;
    };
    // Order is free, but the number of entries must match, duplicates included. Currencies 1:-50,
    // 2:+10 equal 2:+10, 1:-50, while items 5:+1, 5:+1 do not equal a single 5:+2. The comparison
    // takes quadratic time at worst, which suits short lists.
    return std::ranges::is_permutation(currencies, other.currencies, isSame) &&
           std::ranges::is_permutation(items, other.items, isSameItem);
}

// The last argument names the kind of goods, because a currency and an item may share an id.
// HasImage is not checked here, so callers should ask it first.
std::string TarvoCurrencyData::GetImagePath() const { return imagePath(imageUrl, id, "currency"); }
std::string TarvoItemData::GetImagePath() const { return imagePath(imageUrl, id, "item"); }
std::string TarvoBundleData::GetImagePath() const { return imagePath(imageUrl, id, "bundle"); }

// Returns the first match as a pointer into items, valid only while the package lives and its list
// is unchanged. Ids are compared as text, so "7" does not find "07".
const PackageItemData* PackageData::GetItemById(std::string_view itemId) const {
    const auto found = std::ranges::find(items, itemId, &PackageItemData::id);
    return found == items.end() ? nullptr : &*found;
}

bool PackageData::HasActivePromotion() const {
    // Fetches and parses the promotions anew on each call, so the answer is current but not cheap
    // enough for every frame. If the services have no promotions, the result is false.
    const auto promotions = Tarvo::Instance()->GetPromotions();
    return promotions && promotions->HasPackagePromotion(packageId);
}

// The end itself no longer counts: a bundle whose endDate equals the current millisecond is out of
// date, and so is one whose endDate was left at 0.
bool TarvoAssetBundle::IsValid() const { return isAhead(endDate); }

std::array<std::uint8_t, 16> TarvoAssetBundle::Hash() const {
    std::array<std::uint8_t, 16> bytes{};
    // Reads two digits per byte, so "1f0a" gives 0x1f, 0x0a and fourteen zero bytes. A single
    // digit left at the end is ignored, as is everything after the 32nd. A pair that does not
    // start with a hexadecimal digit leaves its byte at 0, because from_chars does not touch the
    // value when it fails.
    for (std::size_t i = 0; i < bytes.size() && 2 * i + 2 <= hash.size(); ++i)
        std::from_chars(hash.data() + 2 * i, hash.data() + 2 * i + 2, bytes[i], 16);
    return bytes;
}

bool TarvoPromotionData::IsValid() const {
    // With maxPurchase 3, two purchases leave the promotion open and the third closes it. Both
    // conditions must hold, so an unlimited promotion still ends at endDate. The startDate plays
    // no part in this answer.
    return (maxPurchase == 0 || amountPurchased < maxPurchase) && isAhead(endDate);
}

}  // namespace game

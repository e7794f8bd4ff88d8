#pragma once

#include "engine/scene/fields.h"
#include "game/core/game.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// What the publisher's (`Tarvo`) services send, member by member as it stands in their JSON. An absent text is empty.
namespace game {

struct TarvoResponse {
    std::string name, type, action, message;
    void describe(Fields& fields);
};

/// Why something failed or was refused.
struct TarvoErrorMessage {
    /// The error's `id` when a change costs more than the player has.
    static constexpr int notEnough = 7;

    int id = 0;
    std::string name, message;
    /// The number of the refused request; 0 when the error is about something else, or the publisher gives no numbers.
    int request = 0;
    void describe(Fields& fields);
};

// ---- Videos and rewards ----

NAMED_ENUM(enumAdType, RewardVideo, Interstitial, MoreApps, Unknown)
/// Reads the type's name, in any letter case and with or without blanks around it.
enumAdType toAdType(std::string_view text);

struct AdvertisementRewardData {
    std::string currencyName, currencyId;
    int reward = 0;
    void describe(Fields& fields);
};

struct AdvertisementRewardEventData {
    AdvertisementRewardData eventData;
    void describe(Fields& fields);
};

struct AdvertisementRewardResponse : TarvoResponse {
    AdvertisementRewardEventData data;
    void describe(Fields& fields);
};

struct TarvoAdFinishedResponse {
    std::string type, reason;
    /// None when the player has closed the video early.
    std::optional<AdvertisementRewardData> reward;
    std::string network;
    void describe(Fields& fields);

    enumAdType GetTypeAsEnum() const;
};

struct NotificationRewardData {
    std::string currencyName;
    int currencyId = 0, reward = 0;
    void describe(Fields& fields);
};

struct PushRewardEventData {
    NotificationRewardData eventData;
    void describe(Fields& fields);
};

/// A gift that came with a push notification.
struct PushNotificationRewardResponse : TarvoResponse {
    PushRewardEventData data;
    void describe(Fields& fields);
};

struct RewardObject {
    int id = 0;
    std::string externalId, type;
    int amount = 0;
    void describe(Fields& fields);
};

/// A gift that is claimed with a token.
struct RewardResponse {
    std::string token;
    std::vector<RewardObject> reward;
    std::string rewardType;
    TarvoErrorMessage error;
    void describe(Fields& fields);
};

// ---- The catalogue ----

struct TarvoCurrencyData {
    int id = 0;
    std::string name;
    int initialValue = 0, type = 0;
    std::string imageUrl, displayName, displayDescription;
    int limit = 0;
    void describe(Fields& fields);

    bool HasImage() const { return !imageUrl.empty(); }
    /// The picture's place on the device; empty until it has been fetched, which this asks for.
    std::string GetImagePath() const;
};

/// Something that a box (gacha) may give. `type` is "CURRENCY", "ITEM", "GACHA" or "BUNDLE".
struct TarvoGachaContent {
    int id = 0;
    std::string type;
    int amount = 0, weight = 0, position = 0;
    std::string imageUrl;
    void describe(Fields& fields);
};

/// Anything that a player can hold a number of; a box of prizes when `isGacha` is set.
struct TarvoItemData {
    int id = 0;
    std::string name;
    int initialValue = 0, type = 0;
    std::string reportingName, imageUrl, displayName, displayDescription;
    bool isGacha = false;
    std::vector<TarvoGachaContent> content;
    Json properties = Json::object();
    int limit = 0;
    void describe(Fields& fields);

    bool HasImage() const { return !imageUrl.empty(); }
    std::string GetImagePath() const;
};

struct TarvoBundlePriceData {
    int currencyId = 0, value = 0;
    void describe(Fields& fields);
};

/// `type` is "CURRENCY", "ITEM" or "GACHA".
struct TarvoBundleItemData {
    int id = 0;
    std::string type;
    int amount = 0;
    void describe(Fields& fields);
};

/// Goods that are sold together.
struct TarvoBundleData {
    int id = 0;
    std::string name;
    std::vector<TarvoBundlePriceData> prices;
    std::vector<TarvoBundleItemData> items;
    std::string imageUrl, displayName, displayDescription;
    void describe(Fields& fields);

    bool HasImage() const { return !imageUrl.empty(); }
    std::string GetImagePath() const;
};

struct TarvoShopImageEntry {
    std::string name, imageUrl;
    void describe(Fields& fields);
};

/// `type` is "BUNDLE" or "PACKAGE".
struct TarvoShopEntryData {
    int id = 0;
    std::string type, label;
    int position = 0;
    std::vector<TarvoShopImageEntry> imageEntries;
    void describe(Fields& fields);
};

struct TarvoShopTabData {
    std::string name;
    std::vector<TarvoShopImageEntry> imageEntries;
    std::vector<TarvoShopEntryData> entries;
    void describe(Fields& fields);
};

struct TarvoGameData {
    std::vector<TarvoCurrencyData> currencies;
    std::vector<TarvoItemData> items;
    std::vector<TarvoBundleData> bundles;
    std::vector<TarvoShopTabData> shop;
    void describe(Fields& fields);
};

// ---- What the player has ----

struct PlayerCurrencyData : TarvoCurrencyData {
    int currentBalance = 0;
    /// By how much the amount has changed, in an update.
    int delta = 0;
    /// What went over the limit and was lost.
    int overflow = 0;
    void describe(Fields& fields);
};

struct WalletData {
    std::vector<PlayerCurrencyData> currencies;
    std::int64_t offset = 0;
    std::string logic;
    void describe(Fields& fields);
};

struct PlayerItemData : TarvoItemData {
    int amount = 0;
    /// By how much the amount has changed, in an update.
    int delta = 0;
    int value = 0;
    /// What went over the limit and was lost.
    int overflow = 0;
    void describe(Fields& fields);
};

struct InventoryData {
    std::vector<PlayerItemData> items;
    std::int64_t offset = 0;
    std::string logic;
    void describe(Fields& fields);
};

/// What changed in wallet and inventory, and why.
struct PlayerDataUpdatedData {
    /// The request that this answers; 0 for what the game hasn't asked for, or when the publisher gives no numbers.
    int request = 0;
    std::string reason;
    std::vector<PlayerItemData> items;
    std::vector<PlayerCurrencyData> currencies;
    void describe(Fields& fields);

    /// All changes of one currency are told together; those of an item one by one.
    void addCurrency(int id, int delta);
    void addItem(int id, int delta, bool isGacha);
    /// Whether the same goods change by the same amounts, for whatever reason and in whatever order.
    bool hasChangesOf(const PlayerDataUpdatedData& other) const;
};

// ---- Progress from two devices ----

struct ConflictedPlayerData {
    WalletData wallet;
    InventoryData inventory;
    void describe(Fields& fields);
};

struct ConflictedGameStateObject {
    std::string access, data;
    void describe(Fields& fields);
};

struct ConflictedGameState {
    std::vector<ConflictedGameStateObject> gameStates;
    void describe(Fields& fields);
};

struct MetaData {
    /// The device's time, in milliseconds since 1970.
    std::int64_t clientTime = 0;
    int timezoneOffset = 0;
    std::string deviceModel;
    std::int64_t serverTime = 0;
    std::string appVersion;
    void describe(Fields& fields);
};

struct MergeConflictData {
    ConflictedPlayerData playerData;
    ConflictedGameState gameState;
    MetaData metaData;
    void describe(Fields& fields);
};

/// The player has to say which progress to keep.
struct MergeConflict {
    // The answers
    static constexpr const char* Local = "local";
    static constexpr const char* Remote = "remote";
    static constexpr const char* Merge = "merge";

    MergeConflictData localData, remoteData;
    void describe(Fields& fields);
};

// ---- Others ----

struct OtherUsersGameStateData {
    std::map<std::string, std::string> data;
    std::string provider;
    void describe(Fields& fields);
};

/// Part of a package. Id and amount are written out in digits.
struct PackageItemData {
    std::string id, type, value;
    void describe(Fields& fields);
};

/// What a purchase for money gives. `packageId` is the store's id of the purchase.
struct PackageData {
    int id = 0;
    std::string packageId;
    std::vector<PackageItemData> items;
    std::string discountLabel;
    void describe(Fields& fields);

    /// None when the package has no such item.
    const PackageItemData* GetItemById(std::string_view itemId) const;
    bool HasActivePromotion() const;
};

struct ImageContext {
    std::string imageType, id, imageUrl;
    void describe(Fields& fields);
};

struct PermissionResponseObject {
    std::string permission;
    bool granted = false, permanentlyDenied = false;
    void describe(Fields& fields);
};

struct TarvoAssetBundle {
    std::string name, type;
    /// In milliseconds since 1970, UTC.
    std::int64_t endDate = 0;
    std::string url, hash;
    int version = 0;
    void describe(Fields& fields);

    bool IsValid() const;
    /// The 128 bits that `hash` spells in hexadecimal digits; 0 where it has none.
    std::array<std::uint8_t, 16> Hash() const;
    std::uint32_t Version() const { return static_cast<std::uint32_t>(std::max(version, 0)); }
};

struct TarvoCollectible {
    int id = 0;
    std::string type;
    int amount = 0;
    void describe(Fields& fields);
};

/// `status` is "collectible", "inactive" or "collected".
struct TarvoDayConfig {
    int day = 0;
    std::string status;
    std::vector<TarvoCollectible> collectibles;
    void describe(Fields& fields);
};

struct TarvoDailyBonus {
    std::string url, type;
    std::vector<TarvoDayConfig> days;
    void describe(Fields& fields);
};

// ---- Promotions ----

/// `type` is "BUNDLE" or "PACKAGE".
struct TarvoPromotionAffectedEntity {
    int id = 0;
    std::string type;
    void describe(Fields& fields);
};

struct TarvoPromotionExtraEntity {
    int id = 0;
    std::string type;
    int amount = 0;
    void describe(Fields& fields);
};

struct TarvoPromotionPriceOverride {
    int id = 0;
    std::string type;
    int amount = 0;
    void describe(Fields& fields);
};

struct TarvoPromotionGameAsset {
    std::string name, locale, position, type, value;
    void describe(Fields& fields);
};

struct TarvoPromotionData {
    int id = 0;
    std::string name;
    /// 0 for `maxPurchase` sets no limit.
    int amountPurchased = 0, maxPurchase = 0;
    std::string label;
    std::int64_t startDate = 0, endDate = 0;
    std::vector<TarvoPromotionAffectedEntity> affectedEntities;
    std::vector<TarvoPromotionExtraEntity> extraEntities;
    std::vector<TarvoPromotionPriceOverride> priceOverride;
    std::vector<TarvoPromotionGameAsset> gameAssets;
    void describe(Fields& fields);

    /// Whether the promotion has not ended, and the player may still buy.
    bool IsValid() const;
};

// ---- Tiered events ----

struct TieredEventReward {
    int id = 0;
    std::string imageUrl, type;
    int amount = 0;
    void describe(Fields& fields);
};

struct TieredEventTier {
    int id = 0;
    std::string name;
    int entityId = 0;
    std::string entityType;
    int entityTierStart = 0, entityTierEnd = 0;
    std::string imageUrl;
    std::vector<TieredEventReward> rewards;
    void describe(Fields& fields);
};

struct TieredEvent {
    int id = 0;
    std::string name, type;
    std::int64_t startDate = 0, endDate = 0;
    std::string imageUrl;
    std::vector<TieredEventTier> tiers;
    void describe(Fields& fields);
};

struct TieredEventProgress {
    int tieredEventId = 0, currentTierId = 0, previousAmount = 0, currentAmount = 0;
    bool completed = false;
    std::vector<int> completedTiers, claimableTiers;
    void describe(Fields& fields);
};

struct ShowProgressResponse : TieredEventProgress {
    std::string url;
    void describe(Fields& fields);
};

struct TieredEventTierRewardData {
    int id = 0;
    std::vector<TieredEventReward> rewards;
    void describe(Fields& fields);
};

struct ClaimRewardData : TieredEventProgress {
    std::vector<TieredEventTierRewardData> tiers;
    void describe(Fields& fields);
};

struct TieredEventsResponseData {
    std::vector<TieredEvent> tieredEvents;
    std::vector<TieredEventProgress> progress;
    void describe(Fields& fields);
};

/// Both maps are keyed by the event's id, written out in digits.
struct TieredEventsOverview {
    std::map<std::string, TieredEvent> tieredEvents;
    std::map<std::string, TieredEventProgress> progress;
    void describe(Fields& fields);
};

}  // namespace game

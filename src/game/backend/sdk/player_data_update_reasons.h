/*
 * Names the texts that go as `reason` into changes of wallet and inventory, such as `Wallet::Add`
 * or `PlayerDataHelper::BuyBundle`. Each is a `std::string`, so it passes to those parameters
 * without a new string being made, and `inline` makes all files that include this share one object
 * for each. The text is what gets sent: a constant can be renamed freely, but a changed text is
 * another reason.
 */
#pragma once

#include <string>

/// Why wallet and inventory change, in the publisher's words.
namespace game::PlayerDataUpdateReasons {

inline const std::string RewardAds = "Reward Ads";
inline const std::string ItemBought = "Item Bought";
inline const std::string ItemSold = "Item Sold";
inline const std::string EventReward = "Event Reward";
inline const std::string LoginReward = "Login Reward";
inline const std::string IAP = "IAP";
inline const std::string PlayerLevelUp = "Player Level Up";
inline const std::string LevelComplete = "Level Complete";
inline const std::string ItemUpgrade = "Item Upgrade";
inline const std::string BonusFeatures = "Bonus Features";
inline const std::string Trade = "Trade";
inline const std::string ClientServerMismatch = "Client-Server Mismatch";
inline const std::string ItemPickedUp = "Item Picked Up";
inline const std::string ServerUpdate = "Server Update";
// Here, as with some below, the text says more than the constant's name, so don't derive one from
// the other.
inline const std::string DailyBonus = "Daily Bonus From Client";
inline const std::string Rush = "Rush";
inline const std::string Gift = "Gift";
inline const std::string Cancel = "Cancel";
inline const std::string Collection = "Collection";
inline const std::string Reset = "Reset";
inline const std::string InitialValue = "Initial Value";
inline const std::string Deeplink = "Deeplink From Client";
inline const std::string PushNotification = "Push Notification From Client";
inline const std::string LiveEvent = "Live Event From Client";
inline const std::string OpenGacha = "Open Gacha";
inline const std::string DebugTest = "Debug test";
inline const std::string EventEnded = "Event Ended";
inline const std::string Donation = "Donation";
inline const std::string TierReward = "Tiered Reward From Client";

}  // namespace game::PlayerDataUpdateReasons

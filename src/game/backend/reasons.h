/*
 * Gives names to the texts that go along with bookings, in two groups: `QORV_` for the place and
 * `REASON_` for the cause. A place is handed to `Balance` after the update reason, as
 * `ProfileData` does with the data migration and `PushRewards` with the reward. Being inline, each
 * constant is one object for the whole program, however many files include it.
 */
#pragma once

#include <string>

/// What the publisher's books (`QORV`) note with every change of goods: where the player was, and the reason.
namespace game::Constants {

// Where the player was when the backend moved goods
inline const std::string QORV_DATA_MIGRATION = "DataMigration";
inline const std::string QORV_STORE = "Store";
inline const std::string QORV_REWARD = "Reward";
inline const std::string QORV_RECRUIT = "Recruit";
inline const std::string QORV_STAFFSCREEN = "StaffScreen";
inline const std::string QORV_INITIALIZATION = "Initialization";
inline const std::string QORV_CONSUMABLEUSE = "ConsumableUse";
// The spelling doesn't follow from the constant's name: this text has a space and a past form, its
// neighbour `ConsumableUse` has neither. Look the value up before searching the books for it.
inline const std::string QORV_ITEMUSE = "Item Used";
inline const std::string QORV_DEBUG = "DebugScreen";
inline const std::string QORV_DEPARTMENTS = "Departments";
inline const std::string QORV_MISSIONSCREEN = "MissionScreen";
inline const std::string QORV_INFOSCREEN = "InfoScreen";
inline const std::string QORV_RESEARCHSCREEN = "ResearchScreen";
inline const std::string QORV_POPUPOFFER = "PopupOfferScreen";
inline const std::string QORV_EVENT_SCREEN = "EventScreen";
inline const std::string QORV_HOSPITAL = "Hospital";
inline const std::string QORV_HOSPITAL_VENDING = "Hospital vending machine";
inline const std::string QORV_DISASTER_REPLAY_SCREEN = "Disaster Replay Screen";

// Why the backend moved goods
inline const std::string REASON_NORMAL_IAP = "Normal IAP";
inline const std::string REASON_SPLASH_IAP = "Splash Package IAP";
inline const std::string REASON_CANCEL = "Cancelled";
// Also the beginning of the upgrade and construction texts below, so compare whole texts and not
// beginnings.
inline const std::string REASON_DEPARTMENT = "Department";
inline const std::string REASON_HOSPITAL_EXPANSION = "Hospital Expansion";
inline const std::string REASON_CONSUMABLE = "Consumable";
inline const std::string REASON_REWARD_VIDEO = "Reward Video";
// The event mission text further down ends with these same words, so a search for a part finds
// both.
inline const std::string REASON_REWARD_MISSION = "Mission Reward";
inline const std::string REASON_ALERT_SURGERY_MISSION = "Alert Surgery Reward";
inline const std::string REASON_REWARD_LEVEL_UP = "LevelUp Reward";
inline const std::string REASON_TRAINING_CARD = "Training Card";
inline const std::string REASON_HOSPITAL_LOGO_UPDATE = "Hospital logo update";
inline const std::string REASON_DEPARTMENT_UPGRADE = "Department upgrade";
inline const std::string REASON_DEPARTMENT_CONSTRUCTION = "Department construction";
inline const std::string REASON_RUSH_PASSIVE_MISSION = "Passive Mission";
inline const std::string REASON_RUSH_DISCHARGE = "Patient discharged";
// The text doesn't mention an upgrade, although the constant's name does.
inline const std::string REASON_STAFF_UPGRADE = "Staff Member";
inline const std::string REASON_STAFF_PURCHASE_NORMAL = "Gacha staff member Normal";
inline const std::string REASON_STAFF_PURCHASE_PREMIUM = "Gacha staff member Premium";
// Begins with a space so that it can follow another reason: after the normal staff purchase it
// gives "Gacha staff member Normal duplicate".
inline const std::string REASON_STAFF_PURCHASE_DUPLICATE = " duplicate";
inline const std::string REASON_TRAINING_PURCHASE_NORMAL = "Gacha training card Normal";
inline const std::string REASON_TRAINING_PURCHASE_PREMIUM = "Gacha training card Premium";
inline const std::string REASON_RESEARCH = "Research";
inline const std::string REASON_STAFF_POPUPOFFER = "Staff Popup Offer";
inline const std::string REASON_UNIQUE_STAFF = "Unique Staff Member";
inline const std::string REASON_RESEARCH_REWARD = "Research Reward";
inline const std::string REASON_DONATION = "Donation Mission";
inline const std::string REASON_MILESTONE_REWARD = "Milestone Reward";
inline const std::string REASON_EVENT_MISSION_REWARD = "Event Mission Reward";
// Differs from the event mission reward by one word, and contains the whole text of the plain
// milestone reward.
inline const std::string REASON_EVENT_REWARD_GIVEN = "Event Mission Milestone Reward";
inline const std::string REASON_GACHA_SKINS = "Gacha Skins";

}  // namespace game::Constants

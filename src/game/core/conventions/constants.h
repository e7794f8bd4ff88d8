#pragma once

#include "engine/base/date_time.h"
#include "engine/base/enums.h"
#include "engine/scene/object.h"
#include "game/core/game_log.h"
#include "game/data/types/consumable_type.h"
#include "game/data/types/department_type.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Text;
}

/// Fixed limits and names, and the small rules that every feature shares.
namespace game::Constants {

inline constexpr int MAX_STAFF_FOR_MISSIONS = 9;
inline constexpr int MAX_STAFF_FOR_DEPARTMENTS = 3;
inline constexpr int MAX_STAFF_FOR_RESEARCH = 3;
inline constexpr int MAX_OPERATIONS_FOR_GRINDING = 3;
/// Lives that a surgery gains by the hypothermy consumable.
inline constexpr int ADDITIONAL_LIFES_PER_HYPOTERMY = 2;

// What stands for names in texts
inline const std::string PLAYER_STRING_IDENTIFIER = "{playerName}";
inline const std::string HOSPITAL_STRING_IDENTIFIER = "{hospitalName}";
inline const std::string PATIENT_STRING_IDENTIFIER = "{animalName}";

// The colours of what departments give
inline const std::string COLOR_TEXT_PATIENT_GENERATOR = "<color=#FFAF46FF>";
inline const std::string COLOR_TEXT_CASH_GENERATOR = "<color=#46D7FFFF>";
inline const std::string COLOR_TEXT_SEC_CASH_GENERATOR = "<color=#FFDC6AFF>";
inline const std::string COLOR_TEXT_CASH_LIMITER = "<color=#78FF96FF>";
inline const std::string COLOR_TEXT_ENERGY_REGENERATOR = "<color=#ab50e4>";
inline const std::string COLOR_TEXT_CONTENT_UNLOCKER = "<color=#FF4F85FF>";
inline const std::string COLOR_TEXT_RESEARCH_DEPT = "<color=#ab50e4>";
inline const std::string COLOR_TEXT_EXPANSION_FLOOR = "<color=#FFFF00>";
inline const std::string COLOR_TEXT_SUFFIX = "</color>";
inline const std::string EFFICIENCY_SUFFIX = "%";

inline const std::string c_videoFormatExtension = ".mp4";
/// Ends the key of a text for several things.
inline const std::string c_localizationPluralSuffix = "[many]";
inline const std::string TARGET_NONE = "NONE";
inline const std::string TARGET_Any = "Any";
/// Begins the highlight id of a staff member in the tray.
inline const std::string HIGHLIGHT_TRAY = "TRAY";

// Keys of shared messages
inline const std::string c_msgNotEnoughCurrencyKey = "Store/Message_NotEnoughSCDesc";
inline const std::string c_msgCancelKey = "General/Message_Cancel";
inline const std::string c_msgWarningKey = "General/Message_Warning";
inline const std::string c_msgTransactionNotDoneTitleKey = "General/Invalid_Hc_NotEnough_Title";
inline const std::string c_msgTransactionNotDoneDescKey = "General/Invalid_Hc_NotEnough_Desc";

// Where the player was when the backend moved goods
inline const std::string QORV_DATA_MIGRATION = "DataMigration";
inline const std::string QORV_STORE = "Store";
inline const std::string QORV_REWARD = "Reward";
inline const std::string QORV_RECRUIT = "Recruit";
inline const std::string QORV_STAFFSCREEN = "StaffScreen";
inline const std::string QORV_INITIALIZATION = "Initialization";
inline const std::string QORV_CONSUMABLEUSE = "ConsumableUse";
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
inline const std::string REASON_DEPARTMENT = "Department";
inline const std::string REASON_HOSPITAL_EXPANSION = "Hospital Expansion";
inline const std::string REASON_CONSUMABLE = "Consumable";
inline const std::string REASON_REWARD_VIDEO = "Reward Video";
inline const std::string REASON_REWARD_MISSION = "Mission Reward";
inline const std::string REASON_ALERT_SURGERY_MISSION = "Alert Surgery Reward";
inline const std::string REASON_REWARD_LEVEL_UP = "LevelUp Reward";
inline const std::string REASON_TRAINING_CARD = "Training Card";
inline const std::string REASON_HOSPITAL_LOGO_UPDATE = "Hospital logo update";
inline const std::string REASON_DEPARTMENT_UPGRADE = "Department upgrade";
inline const std::string REASON_DEPARTMENT_CONSTRUCTION = "Department construction";
inline const std::string REASON_RUSH_PASSIVE_MISSION = "Passive Mission";
inline const std::string REASON_RUSH_DISCHARGE = "Patient discharged";
inline const std::string REASON_STAFF_UPGRADE = "Staff Member";
inline const std::string REASON_STAFF_PURCHASE_NORMAL = "Gacha staff member Normal";
inline const std::string REASON_STAFF_PURCHASE_PREMIUM = "Gacha staff member Premium";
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
inline const std::string REASON_EVENT_REWARD_GIVEN = "Event Mission Milestone Reward";
inline const std::string REASON_GACHA_SKINS = "Gacha Skins";

inline constexpr std::array InvalidDepartmentsForStaffAsignment{DepartmentType::EMPTY, DepartmentType::COVERED,
                                                                DepartmentType::NONE, DepartmentType::RESEARCH_DEPT,
                                                                DepartmentType::EXPANSION_FLOOR};

// Names and amounts
/// Halves go away from zero.
int RoundToClosestInt(float value);
/// Puts the names in their places in a text. What players have written can't act as a tag of a label.
std::string ParsePlayerHospitalAndPatientName(std::string text, const std::string& patientName);
/// The tag that opens the colour of a department's values; empty for a type without one.
std::string GetColorForDepartmentVariableInfo(DepartmentLogicType type);
std::string GetDepartmentLocalizedNameByCategory(DepartmentType type);
std::string GetConsumableLocalizedNameByCategory(ConsumableType type, int amount);

// Durations
/// The largest unit with the next smaller one: "1d 2h", "5m 30s". `showSeconds` keeps the zero in "5m 0s".
std::string formatTime(TimeSpan time, bool showSeconds);

/// Nothing happens without a label.
void formatTimeAndSetText(const Ref<Text>& label, TimeSpan time, bool showSeconds);

/// The largest unit that a duration is written in.
NAMED_ENUM(TimeFormatLevelOfDetail, Days, Hours, Minutes, Seconds)
/// Every unit from `level` down: "2d 03h 04m 05s ".
std::string formatTimeCustom(TimeSpan time, TimeFormatLevelOfDetail level);
/// Takes the symbols of the units from the player's language.
void localizeTimeSymbols();

// Seals on lists of texts
std::string createHash(const std::vector<std::string>& texts);
bool checkHash(const std::vector<std::string>& texts, std::string_view hash);

// Lines for the surgery tools
/// The point of the segment from `a` to `b` nearest to `point`.
glm::vec3 closestPointOnLine(glm::vec3 a, glm::vec3 b, glm::vec3 point);
glm::vec2 closestPointOnLine(glm::vec2 v, glm::vec2 w, glm::vec2 point);

/// Where two segments cross, as parts of the way along each.
struct LineIntersection {
    float onFirst, onSecond;
};
std::optional<LineIntersection> hasLineIntersection(glm::vec2 start1, glm::vec2 end1, glm::vec2 start2, glm::vec2 end2);

// Values that tables name
/// Reads a name in any letter case, a number, or several names joined by commas.
std::optional<long long> findEnumNames(const std::vector<EnumMember>& members, std::string_view text);

/// The value that a table's text names; 0 with an error line when it names none.
template <NamedEnum E>
E ParseEnum(std::string_view text) {
    if (const auto value = findEnumNames(enumMembers<E>(), text)) return static_cast<E>(*value);
    GameLog::LogError("{} is not a member of the {} enumeration.", text, enumTypeName(E{}));
    return E{};
}

}  // namespace game::Constants

#pragma once

#include "engine/base/json.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>

/// Fixed limits and names that every feature shares.
namespace game::Constants {

inline constexpr int MAX_STAFF_FOR_MISSIONS = 9;
inline constexpr int MAX_STAFF_FOR_DEPARTMENTS = 3;
inline constexpr int MAX_STAFF_FOR_RESEARCH = 3;
inline constexpr int MAX_OPERATIONS_FOR_GRINDING = 3;
/// Lives that the patient of an operation gains by a cooling blanket (`Hypothermy`).
inline constexpr int ADDITIONAL_LIFES_PER_HYPOTERMY = 2;

inline const std::string c_videoFormatExtension = ".mp4";
/// Ends the key of a text's plural form.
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

/// Halves are rounded away from zero.
int RoundToClosestInt(float value);

/// Two lower-case hexadecimal digits for each byte.
std::string ByteArrayToString(std::span<const unsigned char> bytes);

/// None for a key that is missing or holds null. Throws for a value of another type.
template <class T>
std::optional<T> GetDataValueForKey(const engine::Json& data, std::string_view key) {
    const auto found = data.find(key);
    if (found == data.end() || found->is_null()) return std::nullopt;
    return found->get<T>();
}

}  // namespace game::Constants

#pragma once

#include <string>
#include <string_view>

/// The names that the player has given, in the texts of the game.
namespace game::Constants {

// What stands for names in texts
inline const std::string PLAYER_STRING_IDENTIFIER = "{playerName}";
inline const std::string HOSPITAL_STRING_IDENTIFIER = "{hospitalName}";
inline const std::string PATIENT_STRING_IDENTIFIER = "{animalName}";

/// Puts the names in their places in a text. What players have written can't act as a tag of a label.
std::string ParsePlayerHospitalAndPatientName(std::string_view text, const std::string& patientName);

}  // namespace game::Constants

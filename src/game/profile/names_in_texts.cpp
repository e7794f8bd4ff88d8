#include "game/profile/names_in_texts.h"

#include "engine/text/localisation.h"
#include "engine/text/unicode.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <cctype>

namespace game {
namespace {

void replaceIgnoringCase(std::string& text, const std::string& place, const std::string& name) {
    const auto isSame = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
    for (std::size_t at = 0;; at += name.size()) {
        const auto found =
            std::search(text.begin() + static_cast<std::ptrdiff_t>(at), text.end(), place.begin(), place.end(), isSame);
        if (found == text.end()) return;
        at = static_cast<std::size_t>(found - text.begin());
        text.replace(at, place.size(), name);
    }
}

}  // namespace

std::string Constants::ParsePlayerHospitalAndPatientName(std::string text, const std::string& patientName) {
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    // The first people to greet the player do so before asking for a name.
    const std::string player = profile.PlayerName.empty() ? localised("Rank/Name_Default") : profile.PlayerName;
    replaceIgnoringCase(text, PLAYER_STRING_IDENTIFIER, withoutTagCharacters(player));
    replaceIgnoringCase(text, HOSPITAL_STRING_IDENTIFIER, withoutTagCharacters(profile.HospitalName));
    replaceIgnoringCase(text, PATIENT_STRING_IDENTIFIER, patientName);
    return text;
}

}  // namespace game

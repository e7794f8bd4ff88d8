/*
 * Puts the names of player, hospital and patient into a text, in one pass from left to right.
 */
#include "game/profile/names_in_texts.h"

#include "engine/text/localisation.h"
#include "engine/text/unicode.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <utility>

namespace game {
namespace {

using Places = std::array<std::pair<std::string_view, std::string>, 3>;

// Upper and lower case count as the same, so "{PLAYERNAME}" is a place too. The letters are
// compared as unsigned char because `tolower` is undefined for negative values.
bool beginsWith(std::string_view text, std::string_view place) {
    const auto isSame = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
    return text.size() >= place.size() && std::ranges::equal(text.substr(0, place.size()), place, isSame);
}

/// A name that looks like a place itself stays as it is.
std::string filled(std::string_view text, const Places& places) {
    std::string result;
    while (!text.empty()) {
        // What has been put into `result` is never searched again, which is why a hospital called
        // "{playerName}" keeps that name.
        const auto place = std::ranges::find_if(places, [&](const auto& each) { return beginsWith(text, each.first); });
        const bool isName = place != places.end();
        result += isName ? std::string_view(place->second) : text.substr(0, 1);
        // Skips the whole place, or one byte. Characters of several bytes come through intact,
        // since their bytes are copied one after another.
        text.remove_prefix(isName ? place->first.size() : 1);
    }
    return result;
}

}  // namespace

std::string Constants::ParsePlayerHospitalAndPatientName(std::string_view text, const std::string& patientName) {
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    // The first people to greet the player do so before asking for a name.
    const std::string player = profile.PlayerName.empty() ? localised("Rank/Name_Default") : profile.PlayerName;
    // The two names that the player types lose their tag characters; the patient's name goes in as
    // it is given.
    return filled(text, {{{PLAYER_STRING_IDENTIFIER, withoutTagCharacters(player)},
                          {HOSPITAL_STRING_IDENTIFIER, withoutTagCharacters(profile.HospitalName)},
                          {PATIENT_STRING_IDENTIFIER, patientName}}});
}

}  // namespace game

#include "game/backend/sdk/privacy_policy_configuration.h"

#include <algorithm>
#include <array>

namespace game {
namespace {

constexpr const char* english = "en";

/// The publisher has texts in few languages, and codes of its own, one of them old.
std::string localeFor(std::string_view deviceLanguage) {
    // Simplified and traditional Chinese are languages without texts.
    if (deviceLanguage.starts_with("zh")) return deviceLanguage == "zh" ? "zh" : english;
    const std::string_view language = deviceLanguage.substr(0, deviceLanguage.find('_'));
    if (language == "id") return "in";
    constexpr std::array known{"nl", "fr", "de", "it", "ja", "ko", "lt", "pl", "pt", "ru", "es", "sv", "tr"};
    const auto found = std::ranges::find(known, language);
    return found == known.end() ? english : *found;
}

}  // namespace

PrivacyPolicy PrivacyPolicyConfiguration::policyFor(std::string_view deviceLanguage) const {
    for (const std::string& locale : {localeFor(deviceLanguage), std::string(english)}) {
        const auto found = std::ranges::find(privacyPolicies, locale, &PrivacyPolicy::locale);
        if (found != privacyPolicies.end()) return *found;
    }
    return {};
}

}  // namespace game

#include "game/backend/sdk/privacy_policy_configuration.h"

#include <algorithm>

namespace game {
namespace {

constexpr const char* english = "en";

/// The publisher has codes of its own, one of them old.
std::string localeFor(std::string_view deviceLanguage) {
    // Simplified and traditional Chinese are languages without texts.
    if (deviceLanguage.starts_with("zh")) return deviceLanguage == "zh" ? "zh" : english;
    const std::string language(deviceLanguage.substr(0, deviceLanguage.find('_')));
    return language == "id" ? "in" : language;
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

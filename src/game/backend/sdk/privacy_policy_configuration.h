#pragma once

#include "engine/scene/fields.h"
#include "game/core/game.h"

#include <string>
#include <string_view>
#include <vector>

/// What the publisher says about the player's data, as it stands in the configuration of its services.
namespace game {

struct PrivacyPolicyMain {
    std::string description, accept, settings;
    DESCRIBE(description, accept, settings)
};

struct PrivacyPolicySettings {
    std::string title, personalisedContent, personalisedAds, rememberSettings, understandHow, socialMedia, description,
        learnMore, learnMoreUrl, privacyPolicy, privacyPolicyUrl, save;
    DESCRIBE(title, personalisedContent, personalisedAds, rememberSettings, understandHow, socialMedia, description,
             learnMore, learnMoreUrl, privacyPolicy, privacyPolicyUrl, save)
};

struct PrivacyPolicyInfo {
    std::string description, ok;
    DESCRIBE(description, ok)
};

struct PrivacyPolicyAds {
    std::string title, personalisedAds, description, save;
    DESCRIBE(title, personalisedAds, description, save)
};

/// All texts in one language.
struct PrivacyPolicy {
    std::string locale;
    PrivacyPolicyMain main;
    PrivacyPolicySettings settings;
    PrivacyPolicyInfo info;
    PrivacyPolicyAds ads;
    DESCRIBE(locale, main, settings, info, ads)
};

struct PrivacyPolicyConfiguration {
    std::vector<PrivacyPolicy> privacyPolicies;
    DESCRIBE(privacyPolicies)

    /// The texts for a device's language, such as "fr_CA"; else the English ones, else empty ones.
    PrivacyPolicy policyFor(std::string_view deviceLanguage) const;
};

}  // namespace game

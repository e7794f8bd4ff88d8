#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"
#include "game/backend/sdk/privacy_policy_configuration.h"

#include <string>

namespace engine {
class Toggle;
}

namespace game {

/// Tells a new player what becomes of the data, and lets every player choose about it later on.
class PrivacyPolicyHelper : public Component {
public:
    /// Where the device remembers, by a 1, that the player has agreed.
    static constexpr const char* acceptedKey = "PrivacyPolicyAccepted";

    /// From where the player has come here.
    enum OpenId { FirstStart, GeneralSettings, AdsSettings };

    void describe(Fields& fields) override;
    void created() override;

    /// Opens the screens for a new player, or says at once that this one has agreed before.
    static void CheckPrivacyPolicyInGame();
    /// Opens the screens on the player's choices.
    static void OpenSettings(OpenId openId);

    // The screens
    void ShowMainScreen(OpenId openId);
    void ShowSettingsScreen();
    void ShowInfoScreen();

    // Their buttons
    void PrivacyPolicyAccepted();
    void SaveSettings();
    void InfoAccepted();
    void OpenLearnMoreLink();
    void OpenPrivacyPolicyLink();
    void OnSettingsPersonalisedContentToggle();
    void OnSettingsPersonalisedAdsToggle();

    int openId = FirstStart;
    bool withPersonalisedContent = false, withPersonalisedAds = false;

private:
    static PrivacyPolicyHelper& open();
    /// Answers the choice as the publisher's services keep it.
    int SavePrivValue() const;
    /// Puts the texts into the labels that are named after them, and shows this screen only.
    void show(const Ref<SceneObject>& screen, const Json& texts);

    Ref<SceneObject> MainScreen, SettingsScreen, InfoScreen;
    Ref<Toggle> SettingsContentToggle, SettingsAdsToggle;
    std::string settingsLearnMoreUrl, settingsPrivacyPolicyUrl;
};

}  // namespace game

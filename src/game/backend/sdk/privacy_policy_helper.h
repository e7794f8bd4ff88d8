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
    /// The key under which the device remembers, by a 1, that the player has agreed.
    static constexpr const char* acceptedKey = "PrivacyPolicyAccepted";

    /// From where the player has opened the screens.
    enum OpenId { FirstStart, GeneralSettings, AdsSettings };

    void describe(Fields& fields) override;
    void created() override { SetupScreens(); }

    /// Opens the screens for a new player, or reports at once that the player has agreed before.
    static void CheckPrivacyPolicyInGame();
    /// Makes the screens; none of them shows yet.
    static PrivacyPolicyHelper& open();

    // The screens
    void ShowMainScreen(OpenId openId);
    void ShowSettingsScreen(OpenId openId);
    void ShowSettingsScreen();
    void ShowInfoScreen();

    // Their buttons
    void PrivacyPolicyAccepted();
    void SaveSettings();
    void InfoAccepted();
    /// Leaves the screen without saving. Only the first question can't be left: it needs an answer.
    void OnBackKey();
    void OpenLearnMoreLink();
    void OpenPrivacyPolicyLink();
    void OnSettingsPersonalisedContentToggle();
    void OnSettingsPersonalisedAdsToggle();

    int openId = FirstStart;
    bool withPersonalisedContent = false, withPersonalisedAds = false;

private:
    void SetupScreens();
    /// Hands the player's choice to the publisher's services, and answers it as they keep it: a bit for each switch.
    int SavePrivValue() const;
    /// Puts the texts into the labels that are named after them, and shows this screen only.
    void show(const Ref<SceneObject>& screen, const Json& texts);

    Ref<SceneObject> MainScreen, SettingsScreen, InfoScreen;
    Ref<Toggle> SettingsContentToggle, SettingsAdsToggle;
    std::string settingsLearnMoreUrl, settingsPrivacyPolicyUrl;
};

}  // namespace game

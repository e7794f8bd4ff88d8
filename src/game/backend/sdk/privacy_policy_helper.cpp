/*
 * Shows the publisher's privacy texts on three screens and keeps the player's choice about
 * personalised content and ads. The toggles change only two flags; the choice is sent to the
 * services when the player accepts on the main screen or saves the settings. `openId` remembers
 * where the player came from, and it decides what saving, the back key and closing the info screen
 * do.
 */
#include "game/backend/sdk/privacy_policy_helper.h"

#include "engine/base/foreign_json.h"
#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "engine/storage/key_value_store.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "game/backend/sdk/json_helper.h"
#include "game/backend/sdk/tarvo.h"
#include "platform/publisher/website.h"

#include <optional>

namespace game {
namespace {

const Registered<PrivacyPolicyHelper> registered;

// The choice as the publisher's services keep it; a player who has never chosen has nothing against either.
constexpr int contentAllowed = 1, adsAllowed = 2, neverChosen = -1;

/// The texts for this player; none when the publisher has sent none.
std::optional<PrivacyPolicy> policy() {
    // A text that can't be parsed, a missing key or a record that doesn't fit all end in the same
    // way: an error in the log and no texts, upon which the callers leave the screens as they are.
    try {
        const Json all = parseForeignJson(Tarvo::Instance()->GetConfigAll());
        const auto texts = valueFromForeignJson<PrivacyPolicyConfiguration>(all.at("androidSdkConfig").at("tarvo"));
        return texts.policyFor(Localisation::deviceLanguage());
    } catch (const std::exception&) {
        TarvoLogging::Error(
            "Privacy Policy Configuration could not be retrieved. Please make sure you have configured properly the "
            "text for the privacy policy in the default game configuration file.");
        return std::nullopt;
    }
}

}  // namespace

void PrivacyPolicyHelper::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(MainScreen, SettingsScreen, InfoScreen, SettingsContentToggle, SettingsAdsToggle));
    // There are two methods of this name; the cast picks the one without an argument, as the
    // compiler couldn't choose by itself.
    fields.method("ShowSettingsScreen", this,
                  static_cast<void (PrivacyPolicyHelper::*)()>(&PrivacyPolicyHelper::ShowSettingsScreen));
    fields.method("OnBackKey", this, &PrivacyPolicyHelper::OnBackKey);
    fields.method("PrivacyPolicyAccepted", this, &PrivacyPolicyHelper::PrivacyPolicyAccepted);
    fields.method("SaveSettings", this, &PrivacyPolicyHelper::SaveSettings);
    fields.method("InfoAccepted", this, &PrivacyPolicyHelper::InfoAccepted);
    fields.method("OpenLearnMoreLink", this, &PrivacyPolicyHelper::OpenLearnMoreLink);
    fields.method("OpenPrivacyPolicyLink", this, &PrivacyPolicyHelper::OpenPrivacyPolicyLink);
    fields.method("OnSettingsPersonalisedContentToggle", this,
                  &PrivacyPolicyHelper::OnSettingsPersonalisedContentToggle);
    fields.method("OnSettingsPersonalisedAdsToggle", this, &PrivacyPolicyHelper::OnSettingsPersonalisedAdsToggle);
}

// Has to run before the settings are shown if the toggles are to start from the stored choice.
void PrivacyPolicyHelper::SetupScreens() {
    const int stored = Tarvo::Instance()->GetPrivValue();
    // The choice is a sum of bits: 3 is both, 2 is ads only, 0 is neither. -1 becomes 1 | 2 = 3,
    // so both toggles start on.
    const int choice = stored == neverChosen ? contentAllowed | adsAllowed : stored;
    // A number outside 0 to 3, such as 4, is no choice, and the flags keep what they had.
    if (choice < 0 || choice > (contentAllowed | adsAllowed)) return;
    withPersonalisedContent = choice & contentAllowed;
    withPersonalisedAds = choice & adsAllowed;
}

// The way in

void PrivacyPolicyHelper::CheckPrivacyPolicyInGame() {
    // The mark of acceptance is in the game's own store, apart from the choice that the services
    // keep. A player who has accepted gets no screen, but listeners hear the same event as after a
    // fresh acceptance.
    if (KeyValueStore::get().integer(acceptedKey) != 0)
        Tarvo::Instance()->fire("PrivacyPolicyStatus", "true");
    else
        open().ShowMainScreen(FirstStart);
}

PrivacyPolicyHelper& PrivacyPolicyHelper::open() {
    // The orientation's enum name is part of the name of the object to create, so renaming a value
    // there needs an object of the new name.
    const std::string orientation = enumName(Tarvo::MonoInstance().PrivacyScreensOrientation);
    return World::get().instantiate("PrivacyPolicy" + orientation).require<PrivacyPolicyHelper>();
}

// The screens

void PrivacyPolicyHelper::ShowMainScreen(OpenId from) {
    openId = from;
    if (const auto texts = policy()) show(MainScreen, JsonHelper::getNodeFromObject(texts->main));
}

// Sets the origin first. The version without an argument keeps it, so a new player who goes from
// the main screen to the settings is still at `FirstStart`.
void PrivacyPolicyHelper::ShowSettingsScreen(OpenId from) {
    openId = from;
    ShowSettingsScreen();
}

void PrivacyPolicyHelper::ShowSettingsScreen() {
    const auto texts = policy();
    if (!texts) return;
    // Kept for the two link buttons, which are pressed after these texts are gone.
    settingsLearnMoreUrl = texts->settings.learnMoreUrl;
    settingsPrivacyPolicyUrl = texts->settings.privacyPolicyUrl;
    SettingsContentToggle->setIsOn(withPersonalisedContent);
    SettingsAdsToggle->setIsOn(withPersonalisedAds);
    show(SettingsScreen, JsonHelper::getNodeFromObject(texts->settings));
}

void PrivacyPolicyHelper::ShowInfoScreen() {
    if (const auto texts = policy()) show(InfoScreen, JsonHelper::getNodeFromObject(texts->info));
}

void PrivacyPolicyHelper::show(const Ref<SceneObject>& screen, const Json& texts) {
    // Each field's name is also the name of the label it fills: `accept` goes to the object called
    // "accept". A text without such an object is skipped, but an object that is found must have a
    // `Text`.
    for (const auto& [name, text] : texts.items())
        if (SceneObject* label = screen->findDescendant(name)) label->require<Text>().setText(text);
    // Leaves just one of the three active, which `OnBackKey` relies on to recognise the info
    // screen.
    for (const auto& each : {MainScreen, SettingsScreen, InfoScreen}) each->setActive(each == screen);
}

// Their buttons

void PrivacyPolicyHelper::PrivacyPolicyAccepted() {
    // Choice and mark are stored before the event is fired, so its listeners find both in place.
    SavePrivValue();
    KeyValueStore::get().setInteger(acceptedKey, 1);
    object().destroy();
    Tarvo::Instance()->fire("PrivacyPolicyStatus", "true");
    Tarvo::Instance()->TrackPrivacyPolicyChanged(withPersonalisedAds, withPersonalisedContent, "StartScreen", true);
}

void PrivacyPolicyHelper::SaveSettings() {
    // Nothing is kept before the player agrees.
    if (openId == FirstStart) return ShowMainScreen(FirstStart);
    // Must be read before saving, which overwrites it.
    const int before = Tarvo::Instance()->GetPrivValue();
    // Without a change the screen just closes. Going from 3 to 1 by turning ads off is a change,
    // and so is a first save, since -1 differs from any sum of the flags.
    if (SavePrivValue() == before) return object().destroy();
    ShowInfoScreen();
    const char* location = openId == AdsSettings ? "AdsSettingsScreen" : "GeneralSettingsScreen";
    Tarvo::Instance()->TrackPrivacyPolicyChanged(withPersonalisedAds, withPersonalisedContent, location, false);
}

void PrivacyPolicyHelper::InfoAccepted() {
    if (openId == AdsSettings) Tarvo::Instance()->fire("AdNotAvailable", "rewardVideo");
    object().destroy();
}

void PrivacyPolicyHelper::OnBackKey() {
    // Comes first so that the back key closes the info screen as its button does, including the
    // event for `AdsSettings`.
    if (InfoScreen->isActive()) return InfoAccepted();
    if (openId != FirstStart) return object().destroy();
    // A new player's choice is kept when they agree, so it stays as they have last seen it.
    ShowMainScreen(FirstStart);
}

// Builds the sum that `SetupScreens` takes apart: content only gives 1, both give 3. It returns
// the sum so that `SaveSettings` can compare it with the old one.
int PrivacyPolicyHelper::SavePrivValue() const {
    const int choice = (withPersonalisedContent ? contentAllowed : 0) | (withPersonalisedAds ? adsAllowed : 0);
    Tarvo::Instance()->SavePrivValue(choice);
    return choice;
}

// The address is the one that `ShowSettingsScreen` kept last.
void PrivacyPolicyHelper::OpenLearnMoreLink() { platform::website::open(settingsLearnMoreUrl); }
void PrivacyPolicyHelper::OpenPrivacyPolicyLink() { platform::website::open(settingsPrivacyPolicyUrl); }
// Changes the flag alone; nothing is sent until the player saves or accepts.
void PrivacyPolicyHelper::OnSettingsPersonalisedContentToggle() {
    withPersonalisedContent = SettingsContentToggle->isOn();
}
void PrivacyPolicyHelper::OnSettingsPersonalisedAdsToggle() { withPersonalisedAds = SettingsAdsToggle->isOn(); }

}  // namespace game

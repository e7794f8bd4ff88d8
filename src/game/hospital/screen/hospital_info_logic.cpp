/*
 * Fills and runs a page that joins the hospital's figures with the game's settings. Init hides it
 * and connects the switches; showMenu writes the figures and then has ToggleMenu bring the page
 * up. While it is open, the hospital's cameras are off, gestures are blocked and the answers about
 * ads are listened to; closing it takes all of that back. The switches also report a change when
 * the stored settings are put into them, so _isInitialized decides whether their handlers act.
 */
#include "game/hospital/screen/hospital_info_logic.h"

#include "engine/app/application.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/assets/pictures.h"
#include "game/core/initialization.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/hospital_name_pop_up_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/hospital_flow_manager.h"
#include "game/missions/statistic_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/services/social_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/internet_not_detected_pop_up_controller.h"
#include "game/ui/tutorials/tutorial_manager.h"
#include "platform/publisher/website.h"

namespace game {
namespace {

const Registered<HospitalInfoLogic> registered;

void press(const char* element) {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    AnalyticsManager::UIElementClicked(element);
}

void openFromPage(SceneIndexEnum panel, Closes closes) {
    SceneTransitionManager::Instance()->AddSceneAsync(std::make_shared<SceneModel>(panel), closes);
}

// Puts the present amount before the limit, so 12 of 40 reads 12/40.
std::string pair(int now, int most) { return formatAmount(now) + "/" + formatAmount(most); }

}  // namespace

void HospitalInfoLogic::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(ReputationRankValue, HospitalNameValueText, HospitalLogoValue, TotalCashValue,
                        NumberOfRoomsValue, NumberOfStaffValue, NumberOfPatientDischargedValue,
                        NumberOfPatientLostValue, NumberOfCurrentPatientsContainer, NumberOfCurrentBedsContainer,
                        NumberOfCurrentPatientsValue, NumberOfCurrentBedsValue, _playerHospitalTitleText,
                        _defaultHospitalNameText, _playerHospitalChangeText, _playerHospitalCancelText, _creditsGroup,
                        _title, _playerIdLabel, _DMLabel, _gameVersionLabel, ToggleMusic, ToggleSfx, _tutorialButton,
                        c_ContactUsURL, _termsOfUseUrl, _privacyPolicyUrl, _gameObjectsToDeactivateByMainThread));
    fields.method("OnBackButton", this, &HospitalInfoLogic::OnBackButton);
    fields.method("ToggleCredits", this, &HospitalInfoLogic::ToggleCredits);
    fields.method("OnTutorialListButton", this, &HospitalInfoLogic::OnTutorialListButton);
    fields.method("OnAchievementButton", this, &HospitalInfoLogic::OnAchievementButton);
    fields.method("OnFacebookClick", this, &HospitalInfoLogic::OnFacebookClick);
    fields.method("OnMoreAppsButtonOnClick", this, &HospitalInfoLogic::OnMoreAppsButtonOnClick);
    fields.method("OnContactUsButton", this, &HospitalInfoLogic::OnContactUsButton);
    fields.method("OnTermsOfUseButton", this, &HospitalInfoLogic::OnTermsOfUseButton);
    fields.method("OnPrivacyPolicyButton", this, &HospitalInfoLogic::OnPrivacyPolicyButton);
    fields.method("OnHospitalNameChangeButton", this, &HospitalInfoLogic::OnHospitalNameChangeButton);
}

void HospitalInfoLogic::Init(Ref<HospitalMainViewController> controller) {
    _sceneController = controller;
    object().setActive(false);
    // The new value is dropped, because the handler asks the AudioManager to flip the setting
    // instead of passing a state on. The switch and the profile must therefore agree before the
    // player taps, which InitializeSettings sees to on every opening.
    ToggleMusic->onChange.add(this, [this](bool) { OnToggleMusic(); });
    ToggleSfx->onChange.add(this, [this](bool) { OnToggleSfx(); });
}

// ---- Coming and going ----

void HospitalInfoLogic::showMenu() {
    // The figures are written while the page is still hidden, so it comes up complete.
    InitializeData();
    ToggleMenu(true);
    _sceneController->PlayerHudLogic()->ToggleHospitalInfo(false);
    // Two passes, so that everything is visible before the first test for deactivation. In a
    // single pass, a later entry could show an element again that an earlier one had just switched
    // off.
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.showElements();
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.TryToDeactivate();
}

void HospitalInfoLogic::ToggleMenu(bool enable) {
    object().setActive(enable);
    _sceneController->ToggleCamerasOnOff(!enable);
    const auto services = Tarvo::Instance();
    // Both directions begin by dropping the listeners and the gesture block. Opening twice
    // therefore doesn't listen twice, and closing needs no further steps.
    services->OnAdAvailable.removeAllOf(this);
    services->OnAdNotAvailable.removeAllOf(this);
    _gestureBlock = {};
    if (!enable) return;
    _sceneController->GridLogic()->ZoomOutInstantly();
    // The block lasts as long as _gestureBlock keeps the returned hold; assigning an empty one
    // above lets it go.
    _gestureBlock = InputManager::Instance()->DeactivateInput(true);
    services->OnAdAvailable.add(this, &HospitalInfoLogic::OnAdAvailable);
    services->OnAdNotAvailable.add(this, &HospitalInfoLogic::OnAdNotAvailable);
    InitializeSettings();
    TutorialManager::RequestTutorialOnScreenLoad(TutorialId::InfoScreen);
}

void HospitalInfoLogic::OnBackButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_B);
    // The credits lie within the page, so the first tap closes them and a second one leaves the
    // page.
    if (_creditsGroup->isSelfActive()) {
        ToggleCredits(false);
    } else {
        // The counterpart of the call in showMenu: the player's HUD is told that the hospital's
        // page no longer takes its place.
        _sceneController->PlayerHudLogic()->ToggleHospitalInfo(true);
        ToggleMenu(false);
    }
    AnalyticsManager::UIElementClicked("INFO_001");
}

// ---- What the page says ----

void HospitalInfoLogic::InitializeSettings() {
    // Lowered while setIsOn runs, since that raises the same onChange as a tap, and raised again
    // at the end.
    _isInitialized = false;
    const auto profile = ProfileManager::Instance()->LocalProfileData;
    ToggleMusic->setIsOn(profile->IsMusicEnabled);
    ToggleSfx->setIsOn(profile->IsSfxEnabled);
    // Puts the value into the placeholder of the localised sentence, so that each language can
    // decide where it stands.
    const auto write = [](const Ref<Text>& label, const char* key, const std::string& value) {
        label->setText(formatText(localised(key), {value}));
    };
    write(_playerIdLabel, "SettingsMenu/Label_PlayerID", Tarvo::Instance()->GetTarvoUserId());
    write(_DMLabel, "SettingsMenu/Label_DMVersion", Initialization::Instance()->AbVersion());
    write(_gameVersionLabel, "SettingsMenu/Label_GameVersion", Application::get().version);
    _tutorialButton->setActive(TutorialManager::EnableDisplayTutorial);
    // Each opening starts without the credits. They are switched off directly because
    // ToggleCredits would also play a sound and report a tap.
    _creditsGroup->setActive(false);
    _isInitialized = true;
}

// These figures are a snapshot: they are read when showMenu opens the page and don't follow the
// simulation while it stays open.
void HospitalInfoLogic::InitializeData() {
    showReputation();
    showPatients();
    TotalCashValue->setText(
        formatAmount(ProfileManager::Instance()->LocalProfileData->SoftCurrencyData->currency_collected));
    NumberOfStaffValue->setText(formatAmount(StatisticManager::calculateTotalStaff()));
    NumberOfRoomsValue->setText(formatAmount(StatisticManager::calculateTotalRooms()));
    NumberOfPatientLostValue->setText(formatAmount(StatisticManager::calculateFailedOperations()));
    NumberOfPatientDischargedValue->setText(formatAmount(StatisticManager::calculateTotalPatientsDischarged()));
    RefreshHospitalCustomInfo();
}

void HospitalInfoLogic::showReputation() {
    const auto profiles = ProfileManager::Instance();
    // The top level has no next requirement to compare with, so a fixed text replaces the two
    // numbers and the method ends here.
    if (profiles->PlayerIsAtMaxLevel()) return ReputationRankValue->setKey("StaffInfo/Staff_Info_Training_Max_Level");
    const int level = profiles->LocalProfileData->PlayerRankAndLevel->Level;
    // The requirement is found in the row of the next level: at level 4, with 120 points and 300
    // asked for in row 5, the text reads 120/300. Without such a row the label keeps its old text.
    if (const auto next = DataManager::Instance()->PlayerLevelDataMap.get(level + 1))
        ReputationRankValue->setText(pair(profiles->GetReputation(), next->Levelreputationrequirement));
}

void HospitalInfoLogic::showPatients() {
    // In the event world both containers are hidden and the flow manager isn't asked at all.
    const bool isShown = !MissionEventManager::Instance()->IsInEventWorld();
    NumberOfCurrentPatientsContainer->setActive(isShown);
    NumberOfCurrentBedsContainer->setActive(isShown);
    if (!isShown) return;
    const auto flow = _sceneController->FlowManager();
    NumberOfCurrentPatientsValue->setText(pair(flow->CurrentPatientsAmount(), flow->TotalPatientsAmount()));
    NumberOfCurrentBedsValue->setText(pair(flow->OccupiedBedsAmount(), flow->TotalBedsAmount()));
}

void HospitalInfoLogic::RefreshHospitalCustomInfo() {
    const auto profile = ProfileManager::Instance()->LocalProfileData;
    // An empty name is replaced by the default one, which is a key and has to be localised; the
    // player's own name is shown as it was typed.
    HospitalNameValueText->setText(profile->HospitalName.empty() ? localised(_defaultHospitalNameText)
                                                                 : profile->HospitalName);
    // An id without a row leaves the picture as it is.
    if (const auto logo = DataManager::Instance()->HospitalLogoDataMap.get(profile->HospitalLogo))
        showPicture(*HospitalLogoValue, {logo->Stringvalue});
}

void HospitalInfoLogic::OnHospitalNameChangeButton() {
    const auto question = std::make_shared<HospitalNamePopUpModel>();
    question->sceneController = _sceneController;
    question->titleTextKey = _playerHospitalTitleText;
    question->buttonAcceptTextKey = _playerHospitalChangeText;
    question->buttonDeniedTextKey = _playerHospitalCancelText;
    question->DefaultHospitalName = _defaultHospitalNameText;
    question->EnableNameChange = true;
    // The question may outlast this page, so the action holds a Ref and tests it before the name
    // and the logo are written again.
    question->onAcceptAction = [self = Ref(this)] {
        if (self) self->RefreshHospitalCustomInfo();
    };
    PopUpManager::Instance()->ShowPopUp(question);
}

// ---- Settings and links ----

void HospitalInfoLogic::OnToggleMusic() {
    // A change that comes from InitializeSettings stops here. Otherwise a switch that stands at
    // off, set to a stored on, would flip the music off as the page opens.
    if (!_isInitialized) return;
    AudioManager::Instance()->ToggleMusic();
    press("SETT_003");
}

void HospitalInfoLogic::OnToggleSfx() {
    if (!_isInitialized) return;
    AudioManager::Instance()->ToggleSfx();
    press("SETT_002");
}

// Used for opening and closing alike, so the title changes with the credits. OnBackButton comes
// through here too, after playing its own sound.
void HospitalInfoLogic::ToggleCredits(bool toggle) {
    _creditsGroup->setActive(toggle);
    _title->setKey(toggle ? "SettingsMenu/Credits" : "SettingsMenu/Title");
    press("SETT_005");
}

void HospitalInfoLogic::OnTutorialListButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    openFromPage(SceneIndexEnum::TutorialListScene, Closes::Nothing);
}

void HospitalInfoLogic::OnAchievementButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    SocialManager::showAchievements();
}

void HospitalInfoLogic::OnFacebookClick() { openFromPage(SceneIndexEnum::SocialHubScene, Closes::Last); }

void HospitalInfoLogic::OnContactUsButton() {
    Tarvo::Instance()->ShowHelpCenterWebview(c_ContactUsURL);
    press("SETT_006");
}

void HospitalInfoLogic::OnTermsOfUseButton() { platform::website::open(_termsOfUseUrl); }

void HospitalInfoLogic::OnPrivacyPolicyButton() {
    // The service's own settings take precedence where its check says so; otherwise the policy
    // opens as a web page.
    if (Tarvo::CheckPrivacyPolicy())
        Tarvo::Instance()->ShowPrivacyPolicySettings();
    else
        platform::website::open(_privacyPolicyUrl);
}

// ---- Other games of the publisher ----

void HospitalInfoLogic::OnMoreAppsButtonOnClick() {
    // A second tap stops a check that is still running, so that two taps don't lead to two
    // requests. The answer to the request arrives through OnAdAvailable or OnAdNotAvailable, which
    // listen while the page is open.
    _connectionCheck.stop();
    _connectionCheck = start(InternetNotDetectedPopUpController::CheckNetworkConnectionRoutine(
        [] { Tarvo::Instance()->RequestMoreApps(); }));
    press("SETT_007");
}

void HospitalInfoLogic::OnAdAvailable(enumAdType adType) {
    // Other kinds of ads are announced through the same event and must not start the list of
    // games.
    if (adType == enumAdType::MoreApps) Tarvo::Instance()->PlayMoreApps();
}

void HospitalInfoLogic::OnAdNotAvailable(enumAdType adType) {
    // A missing ad of another kind is no concern of this page, so the player isn't told about it.
    if (adType != enumAdType::MoreApps) return;
    PopUpManager::Instance()->ShowMessage("General/No_More_Games_Available_Title",
                                          "General/No_More_Games_Available_Desc");
}

}  // namespace game

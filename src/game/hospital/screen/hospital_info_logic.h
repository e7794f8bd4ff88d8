#pragma once

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "game/backend/sdk/tarvo_records.h"
#include "game/core/game.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"

#include <string>
#include <vector>

namespace engine {
class Canvas;
class Image;
class Text;
class Toggle;
}  // namespace engine

namespace game {

class HospitalMainViewController;

/// The hospital's own page, with its name and what it has achieved, beside the settings of the game.
class HospitalInfoLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init(Ref<HospitalMainViewController> controller);

    void showMenu();
    /// Closes the credits if they are open, else the menu.
    void OnBackButton();
    bool IsActive() const { return object().isSelfActive(); }

    void RefreshHospitalCustomInfo();
    void OnHospitalNameChangeButton();

private:
    void ToggleMenu(bool enable);
    void InitializeSettings();
    void InitializeData();
    void showReputation();
    void showPatients();

    void OnToggleMusic();
    void OnToggleSfx();
    void ToggleCredits(bool toggle);
    void OnTutorialListButton();
    void OnAchievementButton();
    void OnFacebookClick();
    void OnMoreAppsButtonOnClick();
    void OnContactUsButton();
    void OnTermsOfUseButton();
    void OnPrivacyPolicyButton();

    void OnAdAvailable(enumAdType adType);
    void OnAdNotAvailable(enumAdType adType);

    // What the hospital has achieved
    Ref<Text> ReputationRankValue, HospitalNameValueText;
    Ref<Image> HospitalLogoValue;
    Ref<Text> TotalCashValue, NumberOfRoomsValue, NumberOfStaffValue, NumberOfPatientDischargedValue,
        NumberOfPatientLostValue;
    Ref<SceneObject> NumberOfCurrentPatientsContainer, NumberOfCurrentBedsContainer;
    Ref<Text> NumberOfCurrentPatientsValue, NumberOfCurrentBedsValue;
    std::string _playerHospitalTitleText, _defaultHospitalNameText, _playerHospitalChangeText,
        _playerHospitalCancelText;

    // Settings
    Ref<SceneObject> _creditsGroup;
    Ref<Text> _title;
    Ref<Text> _playerIdLabel, _DMLabel, _gameVersionLabel;
    Ref<Toggle> ToggleMusic, ToggleSfx;
    Ref<SceneObject> _tutorialButton;
    std::string c_ContactUsURL, _termsOfUseUrl, _privacyPolicyUrl;
    std::vector<ElementsToDeactivateByMainThread> _gameObjectsToDeactivateByMainThread;

    Ref<HospitalMainViewController> _sceneController;
    /// False while the switches are being set from the player's settings, so that this doesn't count as a tap.
    bool _isInitialized = false;
    Hold _gestureBlock;
    RoutineHandle _connectionCheck;
};

}  // namespace game

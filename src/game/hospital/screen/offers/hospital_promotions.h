#pragma once

#include "game/core/singleton.h"

#include <string>

namespace game {

class HospitalMainViewController;

/// What the publisher's answers mean for every later visit to the hospital, until the game ends.
struct PromotionsOfThisRun : Singleton<PromotionsOfThisRun> {
    /// Every splash screen of the list was asked for in vain.
    bool noValidSplashScreens = false;
    bool showDailyBonusAccess = false;
};

/// What the publisher shows when the hospital has opened: the daily bonus, then the store's welcome offer, then a
/// splash screen, in turn those of the remote configuration. Players get each of them from a certain level on.
class HospitalPromotions : public Component {
public:
    void describe(Fields& fields) override;

    /// The hospital has opened. Thanks for gifts from outside come with it.
    void ShowStartUpPromotions();
    void SuscribeToTarvoSDKEvents();
    void UnsuscribeFromTarvoSDKEvents();
    /// The way through all of it. Also once the first missions are done, which keep the daily bonus away.
    void CallInitialSplashScreens();
    /// The button for a daily bonus that waits.
    void SetDailyBonusAccess() const;

    bool IsInFirstInitialization() const { return _isInFirstInit; }

private:
    /// Nothing of this covers what the player looks at.
    void OncePlayerIsFree(void (HospitalPromotions::*offer)());
    void RequestSplashScreen();
    void ShowWelcomeOfferPopUp();
    bool canShowWelcomeOffer() const;

    void OnDailyBonusAvailable();
    void ShowDailyBonus();
    void OnDailyBonusNotAvailble();
    void OnDailyBonusReward(const std::string& rewards);
    void OnDailyBonusOpen() { _isBonusOpen = true; }
    void OnDailyBonusError();
    void OnDailyBonusClosed();
    void OnDailyBonusFlowEnd();
    void OnSplashScreenFlowEnd() { _isInFirstInit = false; }
    void OnSplashScreenNotAvailable();

    Ref<HospitalMainViewController> _sceneController;

    /// The way isn't over yet.
    bool _isInFirstInit = true;
    int _splashScreenTries = 0;
    /// The player looks at the bonus, or has just asked for its goods.
    bool _isBonusOpen = false;
    /// The bonus has just been closed: the next answer only says whether the button stays.
    bool _fromDailyBonusClosed = false;
};

}  // namespace game

#pragma once

#include "game/core/singleton.h"

namespace game {

class HospitalMainViewController;
enum class Unasked;

/// What the publisher has answered about its promotions, kept for later visits to the hospital until the game closes.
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

    /// To be called when the hospital has opened. The thanks for gifts from outside are shown too.
    void ShowStartUpPromotions();
    void SuscribeToTarvoSDKEvents();
    void UnsuscribeFromTarvoSDKEvents();
    /// Starts the run of promotions. Called again once the first missions are done, which keep the daily bonus away.
    void CallInitialSplashScreens();
    /// Shows the daily bonus's button while a bonus waits, else hides it.
    void SetDailyBonusAccess() const;

    bool IsInFirstInitialization() const { return _isInFirstInit; }

private:
    /// Calls `offer` once the player is free, so that no promotion covers what the player looks at.
    void OncePlayerIsFreeFor(Unasked what, void (HospitalPromotions::*offer)());
    /// The player looks at a room and its menu. News may come then, but no offer.
    bool isRoomChosen() const;
    void RequestSplashScreen();
    void ShowWelcomeOfferPopUp();
    bool canShowWelcomeOffer() const;

    void OnDailyBonusAvailable();
    void ShowDailyBonus();
    void OnDailyBonusNotAvailble();
    void OnDailyBonusOpen() { _isBonusOpen = true; }
    void OnDailyBonusError();
    void OnDailyBonusClosed();
    void OnDailyBonusFlowEnd();
    void OnSplashScreenFlowEnd() { _isInFirstInit = false; }
    void OnSplashScreenNotAvailable();

    Ref<HospitalMainViewController> _sceneController;

    /// The run of promotions after the hospital's opening isn't over yet.
    bool _isInFirstInit = true;
    int _splashScreenTries = 0;
    /// The player looks at the bonus, or has just asked for its goods.
    bool _isBonusOpen = false;
    /// The bonus has just been closed: the next answer only says whether the button stays.
    bool _fromDailyBonusClosed = false;
};

}  // namespace game

#pragma once

#include "engine/base/date_time.h"
#include "game/core/game.h"
#include "game/profile/records/profile_purchase_data.h"

#include <cstdint>
#include <memory>

namespace game {

/// Videos that bring rewards (`Ads`), requests to like, share and rate, and timed offers in the player's profile.
/// Ticks are times of the game's clock, 0 for never.
struct ProfileOffers {
    int VideoAdsCurrentWatchedAmount = 0;
    std::int64_t VideoAdsWatchedStartLapseTicks = 0;
    int BillboardVideoAdsCurrentWatchedAmount = 0;
    std::int64_t BillboardAdsStartLapseTicks = 0;
    DateTime BillboardVideoAdsCooldownEnding;
    int BreakRoomAdsCurrentWatchedAmount = 0;
    std::int64_t BreakRoomAdsStartLapseTicks = 0;
    DateTime BreakRoomAdsCooldownEnding;

    bool SocialSignInShown = false;
    bool FirstFacebookLogin = false;
    bool FacebookLikePopupTimerStarted = false;
    bool FacebookLikePopupAccepted = false;
    std::int64_t FacebookLikePopupStartLapseTicks = 0;
    bool WhatsComingUpPopupTimerStarted = false;
    std::int64_t WhatsComingUpPopupStartLapseTicks = 0;
    std::int64_t FirstDailyShareTimeTicks = 0;
    int DailyShareAmount = 0;
    std::int64_t RateUsLastShownTimeTicks = 0;
    bool RateUsDeclinedToRate = false;

    std::shared_ptr<ProfilePopupOfferData> PopupOfferData;

    // Videos come in series. The first one starts a pause; once the series is used up, the next one waits for
    // its end. Asking for the rest of a pause that is over makes new videos available, and answers zero.
    /// The player has watched a video of the store.
    void SaveVideoAdsInstance();
    bool IsVideoAdAvailable() const;
    TimeSpan GetVideoAdsCooldown();
    void CurrentVideoCountLog() const;

    void SaveBillboardVideoAdsStart();
    void SaveBillboardVideoAdsFinish();
    bool IsBillboardVideoAdAvailable() const;
    TimeSpan GetBillboardVideoAdsCooldown();

    void SaveBreakRoomVideoAdStart();
    void SaveBreakRoomVideoAdFinish();
    bool IsBreakRoomVideoAdAvailable() const;
    TimeSpan GetBreakRoomVideoAdsCooldown();

    /// Works out the pauses of the store's and the billboard's videos again, after a load.
    void restoreVideoPauses();

    // Requests that wait for their moment
    void StartWaitForFacebookLikePopUp();
    void ResetWaitforFacebookLikePopUp();
    void MarkFacebookLikePopUpAsAccepted() { FacebookLikePopupAccepted = true; }
    /// The time from which the request for a like may show.
    DateTime getFacebookLikePopupStartLapse() const { return DateTime(FacebookLikePopupStartLapseTicks); }
    void StartWaitForWhatsComingUpPopUp();
    void ResetWaitforWhatsComingUpPopUp();
    DateTime getWhatsComingUpPopupStartLapse() const { return DateTime(WhatsComingUpPopupStartLapseTicks); }
    void setRateUsPopUpShown(bool declinedToRate);
    bool hasShownRateUsPopUp() const { return RateUsLastShownTimeTicks > 0; }
    /// Also saves the profile.
    void SaveSocialSignInShown(bool value);

    void SetFirstFacebookLogin() { FirstFacebookLogin = true; }
    void OnFacebookShare();
    /// Shares are counted anew a day after the first one.
    void CheckFacebookShareStartTimeLapse();

    // "Two offers for you" (`PopupOffer`). All offers of its table take turns for ever, each as long as the tables say.
    /// A row's number forces that offer, unbought, for the current turn.
    void updatePopupOffer(int _debugCustomOffer = -1);
    /// Goes on to the next offer when the time of the current one is over.
    TimeSpan getRemainingOfferTime();

protected:
    /// When the pause of the store's videos ends; worked out anew at every start.
    DateTime _videoAdsCooldownEnding;
};

}  // namespace game

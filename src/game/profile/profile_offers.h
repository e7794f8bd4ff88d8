#pragma once

#include "engine/base/date_time.h"
#include "game/core/game.h"
#include "game/profile/profile_purchase_data.h"

#include <cstdint>
#include <memory>

namespace game {

/// Rewarded videos, requests to like, share and rate, and timed offers in the player's profile.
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

protected:
    /// Worked out anew at every start.
    DateTime _videoAdsCooldownEnding;
};

}  // namespace game

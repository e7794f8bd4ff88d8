#pragma once

#include "engine/scene/event.h"
#include "game/backend/sdk/tarvo_records.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Texture;
}

namespace game {

/// All that the publisher's (`Tarvo`) services tell the game. Nothing is kept for those who subscribe later.
class TarvoEvents {
public:
    virtual ~TarvoEvents() = default;

    // Packages, promotions and asset bundles
    Event<> OnPackagesAvailable, OnPackagesNotAvailable;
    Event<> OnPromotionsAvailable, OnPromotionsNotAvailable;
    Event<int /*promotionId*/, int /*currentAmount*/, bool /*maxAmountReached*/> OnPromotionAmountBought;
    Event<> OnAssetBundlesAvailable, OnAssetBundlesNotAvailable;

    // Videos and other ads
    Event<const PushNotificationRewardResponse&> OnReward;
    Event<enumAdType> OnAdAvailable, OnAdNotAvailable;
    Event<> OnOpenParentalGate, OnAdStarted;
    Event<const TarvoAdFinishedResponse&> OnAdFinished;

    // Configuration and catalogue
    Event<> OnConfigUpdated;
    Event<const TarvoErrorMessage&> OnConfigError;
    Event<> OnTarvoGameDataAvailable;
    Event<const TarvoErrorMessage&> OnTarvoGameDataError;

    // What the player has. Wallet and inventory have the new amounts when this is raised.
    Event<const std::string& /*reason*/, const PlayerDataUpdatedData&> OnPlayerDataUpdated;
    Event<int /*request, or 0*/> OnPlayerDataEmptyGacha;
    Event<const std::string& /*access*/> OnGameStateUpdated;
    Event<const OtherUsersGameStateData&> OnOtherUsersGameStateDataLoaded;

    // Splash screens and daily bonus
    Event<> OnSplashScreenOpen, OnSplashScreenNotAvailable, OnSplashScreenClosed, OnSplashScreenOpenShop;
    Event<const std::string& /*payload*/> OnSplashScreenData;
    Event<const TarvoErrorMessage&> OnSplashScreenError;
    Event<> OnDailyBonusOpen, OnDailyBonusAvailable, OnDailyBonusNotAvailable, OnDailyBonusClosed;
    Event<const TarvoErrorMessage&> OnDailyBonusError;
    Event<const std::string& /*rewardList*/> OnDailyBonusReward;

    // Links and gifts
    Event<const std::string& /*url*/, const Json& /*payload*/> OnDeepLinkReceived;
    Event<const std::string& /*token*/, const std::vector<RewardObject>&, const std::string& /*rewardType*/>
        OnRewardTokenReceived;
    Event<const std::vector<RewardObject>&, const std::string& /*rewardType*/> OnRewardTokenClaimed;
    Event<const std::string& /*rewardType*/, const TarvoErrorMessage&> OnRewardTokenClaimFailed;

    // Pictures
    Event<const std::shared_ptr<Texture>&, const std::string& /*localPath*/> OnImageLoaded;
    Event<const std::string& /*localPath*/, const ImageContext&> OnImageLoadSuccess;
    Event<const ImageContext&, const TarvoErrorMessage&> OnImageLoadFailed;
    Event<> OnImagePreloadingCompleted;

    // Purchases for money
    Event<const std::string& /*data*/> OnIAPValid;
    Event<const std::string& /*message*/> OnIAPInvalid;
    Event<const std::string& /*skuId*/> OnIAPRequestPurchase;
    Event<const TarvoErrorMessage&> OnIAPServerError;

    // The server's time, in milliseconds since 1970, UTC
    Event<std::int64_t> OnServerTimeRequestSuccess;
    Event<const TarvoErrorMessage&> OnServerTimeRequestFailed;

    // The publisher's own events
    Event<> OnLiveEventAvailable, OnLiveEventStageOpen, OnLiveEventStageClosed, OnLiveEventNotAvailable;
    Event<const TarvoErrorMessage&> OnLiveEventError;
    Event<const std::string& /*items*/> OnLiveEventUsedExternalItems;
    Event<const std::string& /*rewardList*/> OnLiveEventReward;
    Event<bool> OnLiveEventMetRequirements;
    Event<> OnLiveEventCompleted;
    Event<> OnTieredEventsAvailable, OnTieredEventsNotAvailable;
    Event<const TieredEventProgress&> OnTieredEventUpdated;
    Event<const TarvoErrorMessage&> OnTieredEventsError;
    Event<> OnTieredEventProgressOpen, OnTieredEventProgressClosed;

    // Login
    Event<bool /*resetData*/, const std::string& /*socialProvider*/, const std::string& /*socialId*/, bool /*isGuest*/>
        OnLoginSuccessful;
    Event<const TarvoErrorMessage&> OnLoginFailed;
    Event<> OnRequestLogin, OnLogoutSuccessful;
    Event<const TarvoErrorMessage&> OnLogoutFailed, OnAuthenticationError;

    // The player's data on several devices
    Event<const MergeConflictData& /*local*/, const MergeConflictData& /*remote*/> OnUserDataMergeConflict;
    Event<> OnUserDataMergeSuccessful;
    Event<const std::string& /*mergeData*/, const std::string& /*mergeType*/> OnUserDataMergeFailed;
    Event<const std::string& /*mergeType*/> OnUserDataHandleMerge;
    Event<> OnUserDataSyncError, OnUserDataLockError;
    Event<const TarvoErrorMessage&> OnUserDataError;
    Event<> OnUserDataAvailable;

    // The player's consent and the device's permissions
    Event<bool /*accepted*/> OnPrivacyPolicyStatus;
    Event<const PermissionResponseObject&> OnPermissionResponse;

    /// Raises the event that a message of the native part stands for, such as "AdNotAvailable" with "rewardVideo".
    /// A message that can't be read is logged and raises nothing.
    void fire(std::string_view message, const std::string& text = "");
    void fireImageLoaded(const std::shared_ptr<Texture>& image, const std::string& localPath);
};

}  // namespace game

#pragma once

#include "game/backend/sdk/tarvo_records.h"
#include "game/core/singleton.h"

#include <string>
#include <vector>

namespace game {

/// Remembers what has arrived from the publisher's (`Tarvo`) services, for those who ask later.
class TarvoEventsListener : public Singleton<TarvoEventsListener> {
public:
    /// Begins to listen. On devices that must permit it first, this ends when the player has permitted something.
    Routine Init();

    bool UserDataReady() const { return _userDataAvailable; }
    bool ConfigReady() const { return _configReady; }
    bool GameDataAvailable() const { return _gameDataAvailable; }
    /// Whether the player's data, the configuration and the catalogue are all here.
    static bool GameStateReadyCondition();
    /// Whether any of them ever failed to come.
    bool GameStateErrorOcurred() const { return _gameStateErrorOcurred; }
    /// Whether the player has agreed to the privacy policy; true as well where nobody is asked.
    bool PrivacyAccepted() const;

    // Whether a gift has come; each answers true only once for it
    bool ReceivedDeeplinkReward();
    bool ReceivedNotificationReward();
    /// The last gift from a push notification. Asking doesn't take it away.
    const PushNotificationRewardResponse& ReceivedNotificationRewardData() const {
        return _receivedNotificationRewardData;
    }

    void ResetUserDataAvailable() { _userDataAvailable = false; }
    void ResetGameStateFlags() { _gameDataAvailable = _userDataAvailable = _configReady = false; }
    void OnTarvoIAPRequestPurchase(const std::string& skuId) const;

private:
    void OnConfigUpdated();
    void OnTarvoUserDataAvailable();
    void OnTarvoGameDataAvailable();
    void OnError(const TarvoErrorMessage& error);
    void OnRewardTokenReceived(const std::string& token, const std::vector<RewardObject>& rewards,
                               const std::string& rewardType);
    void OnRewardTokenClaimFailed(const std::string& rewardType, const TarvoErrorMessage& error);
    void OnTarvoPushNotificationReward(const PushNotificationRewardResponse& response);
    void OnPermissionResponse(const PermissionResponseObject& response);
    void OnPrivacyPolicyStatus(bool accepted);

    bool _userDataAvailable = false;
    bool _configReady = false;
    bool _gameStateErrorOcurred = false;
    bool _gameDataAvailable = false;
    bool _receivedDeepLinkReward = false;
    bool _receivedNotificationReward = false;
    PushNotificationRewardResponse _receivedNotificationRewardData;
    bool _privacyAccepted = false;
    bool _grantedPermission = false;
};

}  // namespace game

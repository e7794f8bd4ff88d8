#include "game/backend/sdk/tarvo_events_listener.h"

#include "engine/app/application.h"
#include "engine/scene/component_types.h"
#include "game/backend/bridge/push_rewards.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/coroutine_runner.h"
#include "platform/android_version.h"

#include <utility>

namespace game {
namespace {

const Registered<TarvoEventsListener> registered;

constexpr int androidThatAsksForPermissions = 23;

}  // namespace

Routine TarvoEventsListener::Init() {
    using Listener = TarvoEventsListener;
    World::get().keep(object());
    _userDataAvailable = _configReady = false;

    TarvoImplementationBase& sdk = *Tarvo::Instance();
    sdk.OnConfigUpdated.add(this, &Listener::OnConfigUpdated);
    sdk.OnUserDataAvailable.add(this, &Listener::OnTarvoUserDataAvailable);
    sdk.OnTarvoGameDataAvailable.add(this, &Listener::OnTarvoGameDataAvailable);
    for (auto* error : {&sdk.OnUserDataError, &sdk.OnTarvoGameDataError, &sdk.OnConfigError})
        error->add(this, &Listener::OnError);
    sdk.OnRewardTokenReceived.add(this, &Listener::OnRewardTokenReceived);
    sdk.OnRewardTokenClaimFailed.add(this, &Listener::OnRewardTokenClaimFailed);
    sdk.OnReward.add(this, &Listener::OnTarvoPushNotificationReward);
    sdk.OnPermissionResponse.add(this, &Listener::OnPermissionResponse);
    if (!Tarvo::CheckPrivacyPolicy()) co_return;

    sdk.OnPrivacyPolicyStatus.add(this, &Listener::OnPrivacyPolicyStatus);
    co_await until([this] { return _grantedPermission || platform::androidApiLevel != androidThatAsksForPermissions; });
}

bool TarvoEventsListener::GameStateReadyCondition() {
    const auto listener = Instance();
    return listener && listener->_userDataAvailable && listener->_configReady && listener->_gameDataAvailable;
}

bool TarvoEventsListener::PrivacyAccepted() const { return _privacyAccepted || !Tarvo::CheckPrivacyPolicy(); }

bool TarvoEventsListener::ReceivedDeeplinkReward() { return std::exchange(_receivedDeepLinkReward, false); }
bool TarvoEventsListener::ReceivedNotificationReward() { return std::exchange(_receivedNotificationReward, false); }

void TarvoEventsListener::OnRewardTokenReceived(const std::string& token, const std::vector<RewardObject>&,
                                                const std::string& rewardType) {
    _receivedDeepLinkReward = true;
    Tarvo::Instance()->ClaimToken(token, rewardType);
}

void TarvoEventsListener::OnTarvoPushNotificationReward(const PushNotificationRewardResponse& response) {
    _receivedNotificationReward = true;
    PushRewards::keep(response.data.eventData);
}

void TarvoEventsListener::OnPermissionResponse(const PermissionResponseObject& response) {
    _grantedPermission = _grantedPermission || response.granted;
    if (!_grantedPermission || response.permanentlyDenied) Application::get().quit();
}

}  // namespace game

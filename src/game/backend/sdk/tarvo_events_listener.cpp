/*
 * Keeps flags for what the services have announced, since their events are not stored for late
 * subscribers. Init subscribes the private handlers to the implementation's events. Each handler
 * logs its event, and most of them set a flag that other code polls through the public getters.
 * The three readiness flags can be reset to wait for fresh data, while the two gift flags clear
 * themselves when they are read.
 */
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
    // The catalogue flag is left as it is, so a catalogue that has already arrived still counts
    // after Init.
    _userDataAvailable = _configReady = false;

    TarvoImplementationBase& sdk = *Tarvo::Instance();
    sdk.OnConfigUpdated.add(this, &Listener::OnConfigUpdated);
    sdk.OnUserDataAvailable.add(this, &Listener::OnTarvoUserDataAvailable);
    sdk.OnTarvoGameDataAvailable.add(this, &Listener::OnTarvoGameDataAvailable);
    // These three events carry the same argument type, so one handler serves them all and the log
    // tells them apart by the error's id and name.
    for (auto* error : {&sdk.OnUserDataError, &sdk.OnTarvoGameDataError, &sdk.OnConfigError})
        error->add(this, &Listener::OnError);
    sdk.OnRewardTokenReceived.add(this, &Listener::OnRewardTokenReceived);
    sdk.OnRewardTokenClaimFailed.add(this, &Listener::OnRewardTokenClaimFailed);
    sdk.OnReward.add(this, &Listener::OnTarvoPushNotificationReward);
    sdk.OnPermissionResponse.add(this, &Listener::OnPermissionResponse);
    if (!Tarvo::CheckPrivacyPolicy()) co_return;

    // Subscribed only where a policy is checked, because PrivacyAccepted answers true without the
    // flag everywhere else.
    sdk.OnPrivacyPolicyStatus.add(this, &Listener::OnPrivacyPolicyStatus);
    co_await until([this] { return _grantedPermission || platform::androidApiLevel != androidThatAsksForPermissions; });
}

// Static, so it can be asked before a listener exists; the answer is then false.
bool TarvoEventsListener::GameStateReadyCondition() {
    const auto listener = Instance();
    return listener && listener->UserDataReady() && listener->ConfigReady() && listener->GameDataAvailable();
}

bool TarvoEventsListener::PrivacyAccepted() const { return _privacyAccepted || !Tarvo::CheckPrivacyPolicy(); }

// Reading clears the flag: after one gift the first call gives true and the second false. Two
// gifts that arrive between calls still give a single true.
bool TarvoEventsListener::ReceivedDeeplinkReward() { return std::exchange(_receivedDeepLinkReward, false); }
bool TarvoEventsListener::ReceivedNotificationReward() { return std::exchange(_receivedNotificationReward, false); }

void TarvoEventsListener::OnConfigUpdated() {
    GameTrace::Log("OnConfigUpdated");
    _configReady = true;
}

void TarvoEventsListener::OnTarvoUserDataAvailable() {
    GameTrace::Log("OnTarvoUserDataAvailable");
    _userDataAvailable = true;
}

void TarvoEventsListener::OnTarvoGameDataAvailable() {
    GameTrace::Log("OnTarvoGameDataAvailable");
    _gameDataAvailable = true;
}

void TarvoEventsListener::OnError(const TarvoErrorMessage& error) {
    GameTrace::Log("OnError", error.id, error.name, error.message);
    // Nothing in this class clears this flag, not even ResetGameStateFlags, so one error is
    // remembered for the listener's lifetime.
    _gameStateErrorOcurred = true;
}

void TarvoEventsListener::OnPrivacyPolicyStatus(bool accepted) {
    GameTrace::Log("OnPrivacyPolicyStatus", accepted);
    _privacyAccepted = accepted;
}

void TarvoEventsListener::OnTarvoIAPRequestPurchase(const std::string& skuId) const {
    GameTrace::Log("OnTarvoIAPRequestPurchase", skuId);
}

void TarvoEventsListener::OnRewardTokenClaimFailed(const std::string& rewardType, const TarvoErrorMessage& error) {
    GameTrace::Log("OnRewardTokenClaimFailed", rewardType, error.id, error.name);
    // Takes back what OnRewardTokenReceived set, so a caller that has not asked yet will not hear
    // of a gift that could not be claimed.
    _receivedDeepLinkReward = false;
}

void TarvoEventsListener::OnRewardTokenReceived(const std::string& token, const std::vector<RewardObject>&,
                                                const std::string& rewardType) {
    GameTrace::Log("OnRewardTokenReceived", rewardType);
    // Set before the claim is sent. If the claim failed during the call, setting it afterwards
    // would undo the reset in OnRewardTokenClaimFailed.
    _receivedDeepLinkReward = true;
    Tarvo::Instance()->ClaimToken(token, rewardType);
}

void TarvoEventsListener::OnTarvoPushNotificationReward(const PushNotificationRewardResponse& response) {
    GameTrace::Log("OnTarvoPushNotificationReward", response.data.eventData.currencyName,
                   response.data.eventData.reward);
    _receivedNotificationReward = true;
    // Holds just the latest response; a second gift overwrites the first here, though each one is
    // also passed to PushRewards.
    _receivedNotificationRewardData = response;
    PushRewards::keep(response.data.eventData);
}

void TarvoEventsListener::OnPermissionResponse(const PermissionResponseObject& response) {
    GameTrace::Log("OnPermissionResponse", response.permission, response.granted, response.permanentlyDenied);
    _grantedPermission = _grantedPermission || response.granted;
    // One grant is enough to go on, and a later plain refusal does not undo it. A refusal before
    // any grant quits the game, and so does a permanent denial even after a grant.
    if (!_grantedPermission || response.permanentlyDenied) Application::get().quit();
}

}  // namespace game

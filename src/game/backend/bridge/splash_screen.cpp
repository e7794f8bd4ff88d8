/*
 * Passes the SDK's events about splash screens and the daily bonus on to static events that
 * screens can listen to, and asks the SDK to show such screens. Both components wait for the SDK
 * before they attach their listeners. The requests for link and push screens are coroutines that
 * wait for a ready game and a free player, then rest a moment under the loading overlay before
 * they ask.
 */
#include "game/backend/bridge/splash_screen.h"

#include "engine/scene/component_types.h"
#include "game/backend/bridge/free_screen.h"
#include "game/backend/bridge/push_rewards.h"
#include "game/backend/sdk/json_helper.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/backend/sdk/tarvo.h"
#include "game/backend/sdk/tarvo_events_listener.h"
#include "game/backend/sdk/tarvo_sdk_initializer.h"
#include "game/core/coroutine_runner.h"
#include "game/core/initialization.h"

namespace game {
namespace {

const Registered<SplashScreen> registeredSplashScreen;
const Registered<DailyBonus> registeredDailyBonus;

// The listener is added under the component, by which `removeAllOf` finds it again. It keeps a
// reference to `to`, which must therefore outlive it; the events passed in here are static.
template <class... Args>
void relay(Event<Args...>& from, Object* relay, Event<Args...>& to) {
    from.add(relay, [&to](Args... args) { to.raise(args...); });
}

// Screens hear that something failed but not what: the details go to the log alone. The listener
// keeps the pointer `what`, so it has to be a text that lasts, such as a literal.
void relayError(Event<const TarvoErrorMessage&>& from, Object* relay, Event<>& to, const char* what) {
    from.add(relay, [&to, what](const TarvoErrorMessage& error) {
        GameLog::LogError("{} {} {} {}", what, error.id, error.message, error.name);
        to.raise();
    });
}

/// So that what the player did last has been seen before the splash screen comes.
constexpr double restBeforeSplashScreen = 1;

}  // namespace

Routine SplashScreen::listen() {
    co_await TarvoSDKInitializer::untilInitialized();
    TarvoImplementationBase& sdk = *Tarvo::Instance();
    relay(sdk.OnSplashScreenClosed, this, OnClosed);
    relayError(sdk.OnSplashScreenError, this, OnError, "Splash Screen error");
    relay(sdk.OnSplashScreenData, this, OnData);
    relay(sdk.OnSplashScreenNotAvailable, this, OnNotAvailabe);
    relay(sdk.OnSplashScreenOpen, this, OnOpen);
    relay(sdk.OnSplashScreenOpenShop, this, OnOpenShop);
}

Routine DailyBonus::listen() {
    co_await TarvoSDKInitializer::untilInitialized();
    TarvoImplementationBase& sdk = *Tarvo::Instance();
    // The static events are shared by all components of this type, so an older speaker that stayed
    // attached would make each event arrive twice. Its listeners go before the new ones are added.
    // The error and reward events carry an argument and so have other types, which keeps them out
    // of the loop's list.
    if (_speaker) {
        for (auto* event : {&sdk.OnDailyBonusClosed, &sdk.OnDailyBonusAvailable, &sdk.OnDailyBonusNotAvailable})
            event->removeAllOf(_speaker.get());
        sdk.OnDailyBonusError.removeAllOf(_speaker.get());
        sdk.OnDailyBonusReward.removeAllOf(_speaker.get());
    }
    _speaker = this;
    relay(sdk.OnDailyBonusClosed, this, OnClosed);
    relay(sdk.OnDailyBonusAvailable, this, OnAvailable);
    relay(sdk.OnDailyBonusNotAvailable, this, OnNotAvailabe);
    relayError(sdk.OnDailyBonusError, this, OnError, "Daily Bonus error");
    relay(sdk.OnDailyBonusReward, this, OnReward);
}

void DailyBonus::Request() { Tarvo::Instance()->RequestDailyBonus(); }

void Requests::DailyBonusScreen() { Tarvo::Instance()->ShowDailyBonus(); }

Routine Requests::DeeplinkSplashScreen(bool skipReceivedCheck) {
    GameLog::Log("[DEEPLINKING] Waiting for game initialization");
    co_await Initialization::untilReady();
    co_await untilPlayerIsFreeFor(Unasked::Offer);
    // Held until the routine ends, also when it ends early for want of a gift.
    const Hold overlay = Initialization::Instance()->ShowServerLoadingOverlay();
    co_await seconds(restBeforeSplashScreen);
    // Asking takes the gift off the list, so it comes first.
    const bool hasReceived = TarvoEventsListener::Instance()->ReceivedDeeplinkReward();
    if (!hasReceived && !skipReceivedCheck) co_return;
    GameLog::Log("[DEEPLINKING] Requesting Deep Link Splash Screen: ");
    Tarvo::Instance()->RequestSplashScreen("Deeplink");
}

Routine Requests::RemotePushSplashScreen() {
    GameLog::Log("[PUSHNOTIFICATIONS] Waiting for initialization ready...");
    co_await Initialization::untilReady();
    co_await untilPlayerIsFreeFor(Unasked::Offer);
    {
        // The inner block ends the hold on the overlay before the gifts are paid out.
        const Hold overlay = Initialization::Instance()->ShowServerLoadingOverlay();
        co_await seconds(restBeforeSplashScreen);
        GameLog::Log("[PUSHNOTIFICATIONS] Requesting push notification splash screen");
        Tarvo::Instance()->RequestSplashScreen("Push");
    }
    // Asks for every gift that is due, not just the one whose message led here.
    PushRewards::payOut();
}

// Updates for other reasons are ignored. Passing false means that the screen is still left out if
// the listener has no gift from a link by the time the player is free.
void Callbacks::CheckForDeeplink(const std::string& reason, const PlayerDataUpdatedData& updateddata) {
    if (reason != PlayerDataUpdateReasons::Deeplink) return;
    GameLog::Log("[DEEPLINK] Received deeplink from client, {}", JsonHelper::getJSONFromObject(updateddata));
    CoroutineUtils::Start(Requests::DeeplinkSplashScreen(false));
}

}  // namespace game

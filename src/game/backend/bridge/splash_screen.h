#pragma once

#include "engine/scene/event.h"
#include "game/backend/sdk/tarvo_records.h"

#include <string>

namespace game {

/// Tells screens what becomes of the publisher's splash screens, the sheets that it shows over the game.
class SplashScreen : public Component {
public:
    void started() override { start(listen()); }

    static inline Event<> OnClosed, OnError, OnNotAvailabe, OnOpen, OnOpenShop;
    static inline Event<const std::string&> OnData;

private:
    Routine listen();
};

/// Asks for the daily bonus, and tells screens what becomes of it.
class DailyBonus : public Component {
public:
    void started() override { start(listen()); }

    /// Answered by `OnAvailable`, `OnNotAvailabe` or `OnError`.
    static void Request();

    static inline Event<> OnClosed, OnAvailable, OnNotAvailabe, OnError;
    static inline Event<const std::string& /*rewards*/> OnReward;

private:
    Routine listen();

    /// The newest of these components, which alone passes on the publisher's events.
    static inline Ref<DailyBonus> _speaker;
};

/// What the game asks the publisher to show.
struct Requests {
    static void DailyBonusScreen();
    /// Asks for the screen that follows a gift from a link; with `skipReceivedCheck`, even when there was no gift.
    static Routine DeeplinkSplashScreen(bool skipReceivedCheck);
    /// Asks for the screen that follows gifts from push notifications, and pays those gifts out.
    static Routine RemotePushSplashScreen();
};

struct Callbacks {
    /// Thanks the player for following a link when that is why something has changed.
    static void CheckForDeeplink(const std::string& reason, const PlayerDataUpdatedData& updateddata);
};

}  // namespace game

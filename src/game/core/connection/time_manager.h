#pragma once

#include "engine/base/date_time.h"
#include "engine/scene/event.h"
#include "game/core/singleton.h"

#include <cstdint>
#include <optional>

namespace game {

/// The game's clock, which every timer reads. It shows the server's time, so that nobody can turn it.
///
/// Every ten minutes, and when the player returns, it asks the server again. It stands still while that is due but
/// forbidden, and from an ask that found no server until any connection test succeeds.
class TimeManager : public Singleton<TimeManager> {
public:
    // What the player reads when the connection is lost
    static constexpr const char* RetryAcceptText = "General/Message_Retry";
    static constexpr const char* RetryWarningText = "General/Message_Warning";
    static constexpr const char* RetryTitleText = "General/Connection_Error";
    static constexpr const char* RetryDescriptionText = "General/Connection_Error_Subtitle";

    void describe(Fields& fields) override;
    void applicationFocused(bool hasFocus) override { _forceTimeUpdate |= hasFocus; }
    void applicationPaused(bool isPaused) override { _forceTimeUpdate |= !isPaused; }

    /// Year 1 until the server has answered for the first time.
    DateTime CurrentTime() const { return UseServerTime ? _currentTime : DateTime::utcNow(); }
    /// In milliseconds since 1970.
    std::int64_t getTimeStamp() const { return _currentTime.toUnixMilliseconds(); }
    /// Lets the clock run.
    void startUpdate() { start(updateTime()); }
    void setTimeFromServer(DateTime time);

    /// While this is off, the game goes by the device's clock, which players can turn.
    static inline bool UseServerTime = true;
    /// Whether the clock may ask the server for the time; videos forbid it.
    bool CanCheckConnection = false;
    /// The server's time has set the clock back by more than a minute.
    Event<> onSetBack;
    /// The server wasn't there; the player will now be told.
    Event<> onConnectionErrorMessageShown;

private:
    Routine updateTime();
    void advance();
    Routine synchronise();
    void tellPlayer();
    Routine testConnection();

    float _minutesToForceUpdate = 10;
    /// For how many seconds an ask is repeated, and how long it rests in between.
    float _testConnectionTime = 3;
    float _timeRecheckConnection = 0.5f;

    DateTime _currentTime, _lastUpdateTime;
    std::optional<std::uint64_t> _setInFrame;
    bool _forceTimeUpdate = false;
    bool _waitingForRetry = false;
};

/// The current time by the game's clock.
inline DateTime now() { return TimeManager::Instance()->CurrentTime(); }

}  // namespace game

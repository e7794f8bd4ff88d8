#pragma once

#include "engine/base/date_time.h"
#include "game/core/connection/server_connection.h"

#include <cstdint>
#include <string>

namespace game {

struct TarvoErrorMessage;

/// Knows whether the game is online, which means that the publisher's server answers.
class WebRequestManager : public Singleton<WebRequestManager, ServerConnection> {
public:
    void describe(Fields& fields) override;

    /// Asks the server for its time and sets the game's clock by it. `ServerIsOffline` has the result.
    /// Any number of tests may run at once.
    Routine connectionTest() override;
    /// Whether the last finished test found the server out of reach.
    bool ServerIsOffline() const override { return _serverIsOffline; }
    /// How many seconds a test waits for the answer.
    float PingErrorTime() const { return _pingErrorTime; }
    /// How many seconds a caller should rest after a test that failed.
    float ConnectionErrorRetrySecs() const { return _connectionErrorRetrySecs; }

    /// The server's time now, in milliseconds since 1970; -1 until the first answer.
    std::int64_t ServerTime() const;
    std::string ServerTimeStamp() const;
    void SetServerTime(std::int64_t milliseconds);

    /// Tells the player that the game must be started again.
    void ShowResponseErrorPopUp();

protected:
    void OnAwake() override;

private:
    void onServerTimeRequestSuccess(std::int64_t time);
    void onServerTimeRequestFailed(const TarvoErrorMessage& error);

    float _pingErrorTime = 4, _connectionErrorRetrySecs = 5;
    bool _serverIsOffline = true;
    std::int64_t _serverTime = -1;
    /// The clock's real time when `_serverTime` was set, in seconds.
    double _serverTimeSetAt = 0;

    /// How many answers have come, by which a waiting test sees a new one; below, what the newest said.
    int _answers = 0;
    bool _serverTimeRequestFailed = false;
    std::int64_t _lastReceivedTime = -1;
};

}  // namespace game

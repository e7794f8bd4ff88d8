/*
 * Counts a clock forward by frame time from the server's last answer and halts it when a new
 * answer is due. One routine runs per frame and chooses between the retry message, counting, and
 * asking the server, led by `_waitingForRetry` and `_forceTimeUpdate`. `setTimeFromServer` clears
 * both flags, so an answer that arrives by another way also sets the clock going.
 */
#include "game/core/connection/time_manager.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/connection/server_connection.h"
#include "game/core/initialization.h"
#include "game/core/scenes/scene_transition_manager.h"

namespace game {
namespace {

const Registered<TimeManager> registered;

const TimeSpan usualFault = TimeSpan::fromMinutes(1);

}  // namespace

void TimeManager::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_minutesToForceUpdate, _testConnectionTime, _timeRecheckConnection));
}

void TimeManager::setTimeFromServer(DateTime time) {
    // Compared before `_currentTime` is overwritten. With the clock at 12:01:30, an answer of
    // 12:00:00 counts as set back; with the clock at 12:00:40 it doesn't.
    const bool isSetBack = time + usualFault < _currentTime;
    _currentTime = _lastUpdateTime = time;
    _setInFrame = Clock::get().frame();
    _forceTimeUpdate = false;
    _waitingForRetry = false;
    // Raised last, so that listeners already read the new time.
    if (isSetBack) onSetBack.raise();
}

Routine TimeManager::updateTime() {
    for (;; co_await nextFrame()) {
        if (_waitingForRetry)
            tellPlayer();
        else if (!_forceTimeUpdate)
            advance();
        else if (CanCheckConnection)
            co_await synchronise();
    }
}

void TimeManager::advance() {
    // The server's time has this frame in it already.
    if (_setInFrame == Clock::get().frame()) return;
    const DateTime next = _currentTime + TimeSpan::fromSeconds(Clock::get().wholeDelta());
    // The step that would pass the limit is dropped, so the clock stays at most
    // `_minutesToForceUpdate` ahead of the last answer.
    if (next - _lastUpdateTime > TimeSpan::fromMinutes(_minutesToForceUpdate))
        _forceTimeUpdate = true;
    else
        _currentTime = next;
}

Routine TimeManager::synchronise() {
    const Hold overlay = Initialization::Instance()->ShowServerLoadingOverlay();
    co_await testConnection();
    // Cleared after a failure too: `_waitingForRetry` then holds the clock still, and the server
    // isn't asked again in each frame.
    _forceTimeUpdate = false;
    if (!ServerConnection::Instance()->ServerIsOffline()) co_return;
    onConnectionErrorMessageShown.raise();
    _waitingForRetry = true;
    tellPlayer();
}

// Again when the message went with a screen that the player has left.
void TimeManager::tellPlayer() {
    if (SceneTransitionManager::Instance()->IsAvailableForTransition())
        Initialization::Instance()->ShowRetryConnectionErrorPopUp(false);
}

Routine TimeManager::testConnection() {
    const double start = Clock::get().realTime();
    // The limit is tested only before an ask, so a slow answer can overrun it. With 3 and 0.5
    // seconds, instant failures allow about six asks.
    while (Clock::get().realTime() - start < _testConnectionTime) {
        co_await ServerConnection::Instance()->connectionTest();
        if (!ServerConnection::Instance()->ServerIsOffline()) co_return;
        co_await realSeconds(_timeRecheckConnection);
    }
}

}  // namespace game

/*
 * Finds out whether the server answers, and keeps its time running between answers. A test sends a
 * request through `Tarvo` and then watches `_answers`, which the two handlers raise after they
 * have stored what the answer said. The handlers must therefore be added in `OnAwake` before a
 * test can succeed. A good answer sets both the stored server time and the `TimeManager`.
 */
#include "game/backend/web_request_manager.h"

#include "engine/app/application.h"
#include "engine/net/http.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/backend/account_switch.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/connection/time_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"

namespace game {
namespace {

const Registered<WebRequestManager> registered;

bool isReachable() { return Http::get().reachability == NetworkReachability::Reachable; }

}  // namespace

void WebRequestManager::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_pingErrorTime, _connectionErrorRetrySecs));
}

void WebRequestManager::OnAwake() {
    const auto sdk = Tarvo::Instance();
    if (!sdk) return;
    sdk->OnServerTimeRequestSuccess.add(this, &WebRequestManager::onServerTimeRequestSuccess);
    sdk->OnServerTimeRequestFailed.add(this, &WebRequestManager::onServerTimeRequestFailed);
}

Routine WebRequestManager::connectionTest() {
    // A minimised game plays no frames, and so tests nothing. One that is only looked at goes on.
    co_await realSeconds(0.1);
    const auto logReachability = [](const std::string& more = "") {
        GameLog::Log("[WebRequestManager] - Network rechability status: {}{}", enumName(Http::get().reachability),
                     more);
    };
    if (!isReachable()) {
        logReachability();
        _serverIsOffline = true;
        co_return;
    }
    // Waits as long as a login runs; this time doesn't count towards the ping.
    co_await until([] { return !AccountSwitch::Instance() || !AccountSwitch::Instance()->InLoginProcess; });

    // Read before the request goes out, so that even an answer that comes during the call is
    // noticed. An answer to another test's request ends the wait too.
    const int answersBefore = _answers;
    Tarvo::Instance()->RequestServerTime();
    float ping = 0;
    while (_answers == answersBefore) {
        co_await nextFrame();
        // Checked before the frame's time is added, so an answer that came during one very long
        // frame still counts.
        if (_answers != answersBefore) break;
        ping += Clock::get().unscaledDelta();
        if (isReachable() && ping <= _pingErrorTime) continue;
        logReachability(fmt::format(", ping exceded: {}", ping > _pingErrorTime ? "True" : "False"));
        _serverIsOffline = true;
        co_return;
    }
    // A failed answer also ends the wait, but leaves the clock as it was.
    _serverIsOffline = _serverTimeRequestFailed;
    if (_serverIsOffline) co_return;
    SetServerTime(_lastReceivedTime);
    GameLog::Log("[WebRequestManager] - Server connection OK");
}

void WebRequestManager::onServerTimeRequestSuccess(std::int64_t time) {
    GameLog::Log("[WebRequestManager] Server time is: {}", time);
    // The result is stored before `_answers` goes up, as a waiting test reads it once the count
    // has changed.
    _lastReceivedTime = time;
    _serverTimeRequestFailed = false;
    ++_answers;
}

void WebRequestManager::onServerTimeRequestFailed(const TarvoErrorMessage& error) {
    GameLog::LogError("[WebRequestManager] Server failed to retrieve with error: {}", error.message);
    _serverTimeRequestFailed = true;
    ++_answers;
}

void WebRequestManager::SetServerTime(std::int64_t milliseconds) {
    _serverTime = milliseconds;
    // Has to be set together with `_serverTime`, since `ServerTime` adds the real time that has
    // passed since this reading.
    _serverTimeSetAt = Clock::get().realTime();
    TimeManager::Instance()->setTimeFromServer(DateTime::fromUnixMilliseconds(milliseconds));
}

std::int64_t WebRequestManager::ServerTime() const {
    if (_serverTime < 0) return _serverTime;
    // Set to 1000000 at clock time 10 and asked at 12.5, this gives 1000000 + 2500 = 1002500.
    return _serverTime + static_cast<std::int64_t>((Clock::get().realTime() - _serverTimeSetAt) * 1000);
}

std::string WebRequestManager::ServerTimeStamp() const {
    return DateTime::fromUnixMilliseconds(ServerTime()).format("yyyy-MM-dd_HH-mm-ss");
}

void WebRequestManager::ShowResponseErrorPopUp() {
    const auto model = makeWarning("Store/IAP_Error_PopUp_Title", "Store/IAP_Error_Other_Restart");
    // Accepting and closing both quit the game.
    model->onAcceptAction = model->onForceCloseAction = [] { Application::get().quit(); };
    PopUpManager::Instance()->ShowPopUp(model);
}

}  // namespace game

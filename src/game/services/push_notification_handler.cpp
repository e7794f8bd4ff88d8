/*
 * Keeps a list of the messages that were asked for, hands them to the platform's push service, and
 * remembers them across restarts. A request gets the device ids, passes the frequency cap, joins
 * the list and is posted; its id arrives with the answer, and only then can it be found or
 * cancelled. A second set holds the ids that belong to the profile, so that forgotten ones can be
 * cancelled later. `CleanupScheduledNotifications` both drops what is over and saves the rest, so
 * changes to the list or the set end with it.
 */
#include "game/services/push_notification_handler.h"

#include "engine/app/application.h"
#include "engine/base/foreign_json.h"
#include "engine/base/guarded.h"
#include "engine/net/http.h"
#include "engine/scene/component_types.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/sdk/tarvo_sdk_initializer.h"
#include "game/services/game_notifications.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

const Registered<PushNotificationHandler> registered;

constexpr const char* requestedKey = "_requestedNotifications";
constexpr const char* boundKey = "_notificationsOfProfile";
constexpr double restBeforeNextTry = 10;

}  // namespace

void PushNotificationHandler::OnAwake() {
    World::get().keep(object());
    _service = std::make_unique<platform::PushService>(Application::get().dataFolder / "push");
    _restApi = PushRestApi::fromSettings();
}

void PushNotificationHandler::started() { start(startService()); }

Routine PushNotificationHandler::startService() {
    co_await TarvoSDKInitializer::untilInitialized();
    _service->start([this](const auto& notice) { OnNotificationReceived.raise(notice); },
                    [this](const auto& notice) { OnNotificationOpened.raise(notice); });
    // Must come before `_isInitialized` is set: that flag permits saving, and others wait for it
    // before they compare the bound ids with the profile.
    load();
    _isInitialized = true;
}

void PushNotificationHandler::frameStep() { _service->update(); }

// A phone seldom quits a game.
void PushNotificationHandler::applicationPaused(bool isPaused) {
    if (isPaused) CleanupScheduledNotifications();
}

// What was asked for

void PushNotificationHandler::load() {
    const auto read = [](const char* key) { return foreignJsonOrNull(KeyValueStore::get().text(key)); };
    const Json saved = read(requestedKey);
    std::vector<std::shared_ptr<ScheduledNotification>> earlier;
    if (saved.is_array())
        for (const Json& each : saved)
            guarded("saved notification", [&] {
                earlier.push_back(std::make_shared<ScheduledNotification>(ScheduledNotification::fromJson(each)));
            });
    // Requests may have been made before loading, so the saved ones go in front of them instead of
    // replacing them.
    _requested.insert(_requested.begin(), earlier.begin(), earlier.end());
    const Json bound = read(boundKey);
    if (bound.is_array())
        for (const Json& id : bound)
            if (id.is_string()) _boundToProfile.insert(id.get<std::string>());
}

// Goes by time alone: a cancelled message stays in the list until it would have been over.
void PushNotificationHandler::CleanupScheduledNotifications() {
    const DateTime now = DateTime::utcNow();
    const auto notifications = GameNotifications::Instance();
    std::erase_if(_requested, [&](const auto& each) {
        if (each->FrequencyName.empty()) return each->ExpectedDeliveryTime <= now;
        const auto* frequency = notifications ? notifications->findFrequency(each->FrequencyName) : nullptr;
        // A message under a cap still counts after its delivery. With an `_hoursRange` of 24, one
        // due on Monday at 10:00 is dropped on Tuesday at 10:00. If its cap can't be found, it is
        // kept.
        return frequency && each->ExpectedDeliveryTime + TimeSpan::fromHours(frequency->_hoursRange) <= now;
    });
    std::erase_if(_boundToProfile, [&](const std::string& id) { return !find(id); });
    // Before the earlier ones are read, writing would lose them.
    if (!_isInitialized) return;
    Json saved = Json::array();
    for (const auto& each : _requested) saved.push_back(each->toJson());
    // What a full disk doesn't take now is written the next time.
    guarded("messages to come", [&] {
        KeyValueStore::get().setText(requestedKey, saved.dump());
        KeyValueStore::get().setText(boundKey, Json(_boundToProfile).dump());
    });
}

// An entry has no id until the service answers, so an empty `id` must not match one.
std::shared_ptr<ScheduledNotification> PushNotificationHandler::find(const std::string& id) const {
    const auto found = std::ranges::find(_requested, id, [](const auto& each) { return each->Id; });
    return found == _requested.end() || id.empty() ? nullptr : *found;
}

// The cleanup drops bound ids without an entry in the list, so call this only once the entry has
// its id.
void PushNotificationHandler::bindToProfile(const std::string& id) {
    _boundToProfile.insert(id);
    CleanupScheduledNotifications();
}

void PushNotificationHandler::cancelWhatTheProfileForgot(std::string_view savedProfile) {
    // Goes through a copy, because a successful cancel erases from `_boundToProfile`. The id is
    // searched for in the profile's whole text, so it doesn't matter which record holds it.
    for (const std::string& id : std::set(_boundToProfile))
        if (savedProfile.find(id) == std::string_view::npos) CancelNotification(id);
}

// Asking

bool PushNotificationHandler::knows(const std::string& id) const {
    const auto notification = find(id);
    return notification && !notification->Cancelled;
}

// Each live message due within `_hoursRange` of now, before or after, adds `_ticksPerRange`; a sum
// of 1 locks. With 0.5, the first message gives 0.5 and the second gives 1, so a third is refused.
bool PushNotificationHandler::IsLocked(const PushFrequencyConfiguration& frequency) const {
    const DateTime now = DateTime::utcNow();
    float sum = 0;
    for (const auto& each : _requested) {
        if (each->FrequencyName != frequency._name || !each->IsScheduled || each->Cancelled) continue;
        if (std::abs((each->ExpectedDeliveryTime - now).totalHours()) <= frequency._hoursRange)
            sum += frequency._ticksPerRange;
        if (sum >= 1) return true;
    }
    return false;
}

// Ends without calling either answer when `schedule` is negative, the device has no token, or the
// cap is reached. A `schedule` of 0 is valid and is posted without a "send_after".
void PushNotificationHandler::PostNotification(const std::string& message, int schedule, Answer success, Answer failure,
                                               const std::optional<PushFrequencyConfiguration>& frequency) {
    if (schedule < 0) return;
    _service->requestIds([=, this](const platform::PushService::DeviceIds& ids) {
        if (!ids.token) return;
        // Checked only once the device ids are there, so requests that joined the list in the
        // meantime count too.
        if (frequency && IsLocked(*frequency))
            return GameTrace::Log("Current frequency is locked", message, frequency->_name);
        const auto notification = std::make_shared<ScheduledNotification>();
        notification->content = {{"contents", {{"en", message}}}, {"include_player_ids", Json::array({ids.player})}};
        notification->schedule = schedule;
        if (frequency) notification->FrequencyName = frequency->_name;
        // The list and the service's answer share this one object, which is how the id set later
        // becomes visible to `find`.
        _requested.push_back(notification);
        push(notification, success, failure);
    });
}

void PushNotificationHandler::push(const std::shared_ptr<ScheduledNotification>& notification, const Answer& success,
                                   const Answer& failure) {
    notification->TimePushed = DateTime::utcNow();
    notification->ExpectedDeliveryTime = notification->TimePushed + TimeSpan::fromSeconds(notification->schedule);
    // The service reads English dates only.
    if (notification->schedule > 0)
        notification->content["send_after"] = notification->ExpectedDeliveryTime.format("EEEE, dd MMMM yyyy HH:mm:ss");
    // Set before the answer comes, so the message counts towards its cap from now on.
    notification->IsScheduled = true;
    GameTrace::Log("Pushing scheduled notification: ", notification->content.dump());
    _service->post(
        notification->content,
        [this, notification, success](const Json& answer) {
            GameTrace::Log("Post notification success");
            // Whoever asked may cancel it at once.
            notification->Id = answer.at("id").get<std::string>();
            notification->recipients = answer.at("recipients").get<int>();
            // Guarded so that trouble in the caller's function doesn't keep the cleanup below from
            // saving the new id.
            if (success) guarded("notification", [&] { success(answer); });
            CleanupScheduledNotifications();
        },
        [notification, failure](const Json& answer) {
            GameTrace::Log("Post notification failure");
            if (failure) failure(answer);
        });
}

// For an unknown id neither answer is called. The entry is held by the callback, so it survives
// even if a cleanup drops it from the list meanwhile.
void PushNotificationHandler::CancelNotification(const std::string& id, IdAnswer onCancelSuccess,
                                                 IdAnswer onCancelFailure) {
    const auto notification = find(id);
    if (!notification) return;
    GameTrace::Log("Cancelling notification: ", id);
    start(askToCancel(id, [=, this](const std::string& error) {
        if (!error.empty()) {
            GameTrace::Log("Push notification with id " + id + ", cancelation failure", error);
            // Repeats after each failure until the cancel succeeds or the entry has left the list.
            // The retry carries no callbacks, so the caller hears of the first failure only.
            start(tryAgain(id));
            if (onCancelFailure) onCancelFailure(id);
            return;
        }
        GameTrace::Log("Push notification with id " + id + ", cancelled succesfully");
        notification->Cancelled = true;
        // Needed although the cleanup follows: the cancelled entry may still be in the list, and
        // the cleanup would then keep its id as bound.
        _boundToProfile.erase(id);
        CleanupScheduledNotifications();
        if (onCancelSuccess) onCancelSuccess(id);
    }));
}

// Takes `id` by value, because a reference could dangle while the routine waits. With a REST API,
// its cancel must succeed before the device is asked; an error ends the attempt there, and a retry
// starts again from the top.
Routine PushNotificationHandler::askToCancel(std::string id, std::function<void(const std::string&)> answer) {
    if (_restApi) {
        const auto request = _restApi->cancel(id);
        co_await until([request] { return request->isDone(); });
        if (!request->error().empty()) {
            answer(request->error());
            co_return;
        }
    }
    // The messages themselves wait on this device.
    _service->cancel(std::move(id), std::move(answer));
}

Routine PushNotificationHandler::tryAgain(std::string id) {
    co_await realSeconds(restBeforeNextTry);
    CancelNotification(id);
}

void PushNotificationHandler::SendTag(const std::string& name, const std::string& value) {
    _service->sendTag(name, value);
}

}  // namespace game

#pragma once

#include "engine/scene/event.h"
#include "game/core/singleton.h"
#include "game/services/push_notifications_configuration.h"
#include "game/services/push_rest_api.h"
#include "game/services/scheduled_notification.h"
#include "platform/push_service.h"

#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace game {

/// The game's way to the push service. It stands before all managers, stays for the whole run, and remembers what was
/// asked for from run to run. Features ask `GameNotifications` instead.
class PushNotificationHandler : public Singleton<PushNotificationHandler> {
public:
    using Answer = std::function<void(const Json& answer)>;
    using IdAnswer = std::function<void(const std::string& id)>;

    void started() override;
    void frameStep() override;
    void applicationPaused(bool isPaused) override;
    void applicationQuits() override { CleanupScheduledNotifications(); }

    bool IsInitialized() const { return _isInitialized; }
    const std::vector<std::shared_ptr<ScheduledNotification>>& RequestedNotifications() const { return _requested; }

    /// `schedule` is in seconds from now. Neither answer comes when it is negative, the player takes no messages, or
    /// the cap is reached.
    void PostNotification(const std::string& message, int schedule, Answer success, Answer failure,
                          const std::optional<PushFrequencyConfiguration>& frequency);
    /// Nothing happens for a message that was never asked for. What the service refuses to cancel is tried again.
    void CancelNotification(const std::string& id, IdAnswer onCancelSuccess = {}, IdAnswer onCancelFailure = {});
    /// Whether the message was asked for, and not cancelled.
    bool knows(const std::string& id) const;
    /// Whether the cap is reached.
    bool IsLocked(const PushFrequencyConfiguration& frequency) const;
    void SendTag(const std::string& name, const std::string& value);

    /// From the next start on, the message is cancelled unless the saved profile names it.
    void bindToProfile(const std::string& id);
    void cancelWhatTheProfileForgot(std::string_view savedProfile);

    Event<const platform::PushService::Notice&> OnNotificationReceived, OnNotificationOpened;

protected:
    void OnAwake() override;

private:
    void push(const std::shared_ptr<ScheduledNotification>& notification, const Answer& success, const Answer& failure);
    std::shared_ptr<ScheduledNotification> find(const std::string& id) const;
    Routine startService();
    void load();
    /// Forgets what is over, and writes down the rest.
    void CleanupScheduledNotifications();
    /// The answer is empty, or says what went wrong.
    Routine askToCancel(std::string id, std::function<void(const std::string& error)> answer);
    Routine tryAgain(std::string id);

    std::unique_ptr<platform::PushService> _service;
    /// None while the game plays the whole service itself.
    std::optional<PushRestApi> _restApi;
    std::vector<std::shared_ptr<ScheduledNotification>> _requested;
    std::set<std::string> _boundToProfile;
    bool _isInitialized = false;
};

}  // namespace game

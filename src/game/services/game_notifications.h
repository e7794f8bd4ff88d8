#pragma once

#include "engine/text/localisation.h"
#include "game/core/singleton.h"
#include "game/services/push_notifications_configuration.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace game {

/// Tells the player, while the game is closed, of what is over or soon will be.
///
/// A record of the profile that waits for something keeps the id of its message, and gives it back when the reason is
/// gone. Nothing more is needed; the answers, restarts and kills in between are taken care of here:
///
///     GameNotifications::Remind(department, &ProfileDepartmentData::UpgradePushNotificationId,
///                               PushNotificationIdentifier::RoomUpgradeEnded, seconds, {name});
///     GameNotifications::Forget(department, &ProfileDepartmentData::UpgradePushNotificationId);
class GameNotifications : public Singleton<GameNotifications> {
public:
    /// Stands for the id of a message until the service has answered.
    static inline const std::string TemporalId = "WaitingSchedule";

    void describe(Fields& fields) override;
    void started() override;

    /// Nothing happens when the record's message is already on its way. `names` fill the gaps in its text.
    template <class Record>
    static void Remind(const std::shared_ptr<Record>& record, std::optional<std::string> Record::* id,
                       PushNotificationIdentifier identifier, int secondsFromNow,
                       const std::vector<TextArgument>& names = {}) {
        if (record) remind(Slot(record, &((*record).*id)), identifier, secondsFromNow, names);
    }
    template <class Record>
    static void Forget(const std::shared_ptr<Record>& record, std::optional<std::string> Record::* id) {
        if (record) forget((*record).*id);
    }

    // The same step by step, for those who keep ids elsewhere
    /// `onSuccess` gets the message's id. It never comes for what ends too soon or when the player has had enough
    /// messages.
    static void Push(PushNotificationIdentifier identifier, const std::vector<TextArgument>& names, int secondsFromNow,
                     std::function<void(const std::string& id)> onSuccess, std::function<void()> onFailure = {});
    static void Push(PushNotificationIdentifier identifier, const std::string& name, int secondsFromNow,
                     std::function<void(const std::string& id)> onSuccess) {
        Push(identifier, std::vector<TextArgument>{name}, secondsFromNow, std::move(onSuccess));
    }
    /// Nothing happens for a message that was never asked for.
    static void CancelNotification(const std::optional<std::string>& id);

    /// None for a kind of message that isn't configured.
    const PushNotificationEntry* operator[](PushNotificationIdentifier kind) const { return _configuration[kind]; }
    void set(const PushNotificationEntry& entry) { _configuration.set(entry); }
    /// The cap on messages that has this name, or none.
    const PushFrequencyConfiguration* findFrequency(const std::string& name) const;

private:
    using Slot = std::shared_ptr<std::optional<std::string>>;
    static void remind(const Slot& id, PushNotificationIdentifier identifier, int secondsFromNow,
                       const std::vector<TextArgument>& names);
    static void forget(std::optional<std::string>& id);
    Routine SendUserTags();

    PushNotificationsConfiguration _configuration;
    /// The newest request of each record that waits for its answer.
    static inline std::map<const std::optional<std::string>*, int> _waiting;
    static inline int _lastRequest = 0;
};

}  // namespace game

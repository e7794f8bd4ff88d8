/*
 * Turns a configured kind of message into a request to the push service: the shorter overloads
 * build the text, and the last one checks the delay and settles the cap.
 */
#include "game/services/push_notifications_configuration.h"

#include "game/services/game_notifications.h"
#include "game/services/push_notification_handler.h"

namespace game {

void PushNotificationEntry::Push(int schedule, Answer success, Answer failure) const {
    Push(Message(), schedule, std::move(success), std::move(failure));
}

void PushNotificationEntry::Push(const std::vector<TextArgument>& format, int schedule, Answer success,
                                 Answer failure) const {
    Push(formatText(Message(), format), schedule, std::move(success), std::move(failure));
}

void PushNotificationEntry::Push(const std::string& message, int schedule, Answer success, Answer failure) const {
    const auto handler = PushNotificationHandler::Instance();
    // With a minimum of 60, a delay of 59 ends here without an answer, and 60 goes on.
    if (!handler || schedule < _minimumSchedule) return;
    const auto notifications = GameNotifications::Instance();
    // Looked up by name, so that kinds sharing a cap get the same numbers; without a match the
    // entry's own cap goes along, if it has one.
    const auto* shared = _frequency && notifications ? notifications->findFrequency(_frequency->_name) : nullptr;
    handler->PostNotification(message, schedule, std::move(success), std::move(failure), shared ? *shared : _frequency);
}

}  // namespace game

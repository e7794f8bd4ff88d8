#pragma once

#include "engine/base/enums.h"

#include <functional>
#include <optional>
#include <string>

namespace game {

/// What the player is told about while the game is closed.
NAMED_ENUM(PushNotificationIdentifier, BreakRoomFullStamina, ResearchBoostEnded, PassiveMissionEnded, RoomUpgradeEnded,
           RoomConstructionEnded, GrindingSurgeryAvailable, DisasterIsEnding, EventIsEnding, MAX)

/// Asks the push service for messages at a later time. It isn't there yet: nothing is sent, and no id ever comes.
namespace GameNotifications {

/// Stands for the id of a message until the service has answered.
inline const std::string TemporalId = "WaitingSchedule";

/// `name` has its place in the message. `onSuccess` gets the message's id.
inline void Push(PushNotificationIdentifier /*identifier*/, const std::string& /*name*/, int /*secondsFromNow*/,
                 std::function<void(const std::string& id)> /*onSuccess*/) {}
/// Nothing happens for a message that was never asked for.
inline void CancelNotification(const std::optional<std::string>& /*id*/) {}

}  // namespace GameNotifications
}  // namespace game

#pragma once

#include "engine/base/enums.h"
#include "engine/scene/fields.h"
#include "game/core/game.h"

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

namespace game {

/// What the player is told about while the game is closed.
NAMED_ENUM(PushNotificationIdentifier, BreakRoomFullStamina, ResearchBoostEnded, PassiveMissionEnded, RoomUpgradeEnded,
           RoomConstructionEnded, GrindingSurgeryAvailable, DisasterIsEnding, EventIsEnding, MAX)

/// Keeps messages from piling up. Each counts `_ticksPerRange`, for as long as it is due within `_hoursRange` hours
/// from now or was due within as many; at 1 no more are taken.
struct PushFrequencyConfiguration {
    std::string _name;
    float _ticksPerRange = 0, _hoursRange = 0;
    DESCRIBE(_name, _ticksPerRange, _hoursRange)
};

/// One kind of message.
struct PushNotificationEntry {
    PushNotificationIdentifier _identifier{};
    std::string _localizationKey;
    /// The player isn't told of what ends sooner, in seconds.
    int _minimumSchedule = 0;
    /// Kinds with caps of the same name share them, and the first one's numbers hold.
    std::optional<PushFrequencyConfiguration> _frequency;
    DESCRIBE(_identifier, _localizationKey, _minimumSchedule, _frequency)
};

struct PushNotificationsConfiguration {
    std::vector<PushNotificationEntry> _pushNotificationsEntries;
    DESCRIBE(_pushNotificationsEntries)

    /// None for a kind that isn't told of.
    const PushNotificationEntry* operator[](PushNotificationIdentifier identifier) const {
        const auto found =
            std::ranges::find(_pushNotificationsEntries, identifier, &PushNotificationEntry::_identifier);
        return found == _pushNotificationsEntries.end() ? nullptr : &*found;
    }
};

}  // namespace game

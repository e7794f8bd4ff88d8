#pragma once

#include "engine/base/enums.h"
#include "engine/base/json.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "game/core/game.h"

#include <algorithm>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace game {

/// What the player is told about while the game is closed.
NAMED_ENUM(PushNotificationIdentifier, BreakRoomFullStamina, ResearchBoostEnded, PassiveMissionEnded, RoomUpgradeEnded,
           RoomConstructionEnded, GrindingSurgeryAvailable, DisasterIsEnding, EventIsEnding, MAX)

/// A cap that keeps messages from piling up. Each counts `_ticksPerRange`, for as long as it is due within
/// `_hoursRange` hours from now or was due within as many; at 1 no more are taken.
struct PushFrequencyConfiguration {
    std::string _name;
    float _ticksPerRange = 0, _hoursRange = 0;
    DESCRIBE(_name, _ticksPerRange, _hoursRange)
};

/// One kind of message.
struct PushNotificationEntry {
    PushNotificationIdentifier _identifier{};
    std::string _localizationKey;
    /// The shortest delay, in seconds: the player isn't told of what ends sooner.
    int _minimumSchedule = 0;
    /// Kinds with caps of the same name share them, and the first one's numbers hold.
    std::optional<PushFrequencyConfiguration> _frequency;
    DESCRIBE(_identifier, _localizationKey, _minimumSchedule, _frequency)

    using Answer = std::function<void(const Json& answer)>;
    const std::string& MessageKey() const { return _localizationKey; }
    std::string Message() const { return localised(MessageKey()); }

    // `schedule` is in seconds from now. The success has the message's "id"; neither answer comes for what ends too
    // soon or when the player has had enough messages.
    void Push(int schedule, Answer success, Answer failure) const;
    /// `format` fills the gaps in the message's text.
    void Push(const std::vector<TextArgument>& format, int schedule, Answer success, Answer failure) const;
    /// Sends `message` instead of the entry's own text.
    void Push(const std::string& message, int schedule, Answer success, Answer failure) const;
};

struct PushNotificationsConfiguration {
    std::vector<PushNotificationEntry> _pushNotificationsEntries;
    DESCRIBE(_pushNotificationsEntries)

    /// None for a kind of message that isn't configured.
    const PushNotificationEntry* operator[](PushNotificationIdentifier identifier) const {
        const auto found =
            std::ranges::find(_pushNotificationsEntries, identifier, &PushNotificationEntry::_identifier);
        return found == _pushNotificationsEntries.end() ? nullptr : &*found;
    }
    /// Replaces the entry of the same kind. Nothing happens for a kind that isn't configured.
    void set(const PushNotificationEntry& entry) {
        const auto found =
            std::ranges::find(_pushNotificationsEntries, entry._identifier, &PushNotificationEntry::_identifier);
        if (found != _pushNotificationsEntries.end()) *found = entry;
    }
};

}  // namespace game

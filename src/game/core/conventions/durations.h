#pragma once

#include "engine/base/date_time.h"
#include "engine/base/enums.h"
#include "engine/scene/object.h"
#include "game/core/game.h"

#include <string>

namespace engine {
class Text;
}

/// How long something takes, as the player reads it.
namespace game::Constants {

/// The largest unit with the next smaller one: "1d 2h", "5m 30s". `showSeconds` keeps the zero in "5m 0s".
std::string formatTime(TimeSpan time, bool showSeconds);

/// Nothing happens without a label.
void formatTimeAndSetText(const Ref<Text>& label, TimeSpan time, bool showSeconds);

/// The largest unit that a duration is written in.
NAMED_ENUM(TimeFormatLevelOfDetail, Days, Hours, Minutes, Seconds)
/// Every unit from `level` down: "2d 03h 04m 05s ".
std::string formatTimeCustom(TimeSpan time, TimeFormatLevelOfDetail level);
/// Takes the symbols of the units from the player's language.
void localizeTimeSymbols();

}  // namespace game::Constants

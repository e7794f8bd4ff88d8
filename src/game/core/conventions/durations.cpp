/*
 * Writes durations as text with unit symbols that all functions here share. The symbols are
 * English letters until `localizeTimeSymbols` replaces all four, and text written earlier keeps
 * the old ones. `formatTime` picks its units by the size of the duration, while `formatTimeCustom`
 * starts at the unit that the caller names.
 */
#include "game/core/conventions/durations.h"

#include "engine/text/localisation.h"
#include "engine/ui/text.h"

namespace game {
namespace {

struct TimeSymbols {
    std::string days = "d", hours = "h", minutes = "m", seconds = "s";
} symbols;

}  // namespace

void Constants::localizeTimeSymbols() {
    symbols = {localised("General/Days_Symbol"), localised("General/Hours_Symbol"), localised("General/Minutes_Symbol"),
               localised("General/Seconds_Symbol")};
}

std::string Constants::formatTime(TimeSpan time, bool showSeconds) {
    const auto write = [](int large, const std::string& largeSymbol, int small, const std::string& smallSymbol,
                          bool showsZero) {
        const std::string text = std::to_string(large) + largeSymbol;
        // A smaller unit of zero is left out unless `showsZero` is set: "2h", but "5m 0s".
        return small >= 1 || showsZero ? text + " " + std::to_string(small) + smallSymbol : text;
    };
    // Only two neighbouring units are written and the rest is cut off, not rounded: 1 day and 59
    // minutes gives "1d". `showSeconds` matters only in the branch for minutes.
    if (time.days() >= 1) return write(time.days(), symbols.days, time.hours(), symbols.hours, false);
    if (time.hours() >= 1) return write(time.hours(), symbols.hours, time.minutes(), symbols.minutes, false);
    if (time.minutes() >= 1)
        return write(time.minutes(), symbols.minutes, time.seconds(), symbols.seconds, showSeconds);
    return std::to_string(time.seconds()) + symbols.seconds;
}

void Constants::formatTimeAndSetText(const Ref<Text>& label, TimeSpan time, bool showSeconds) {
    if (label) label->setText(formatTime(time, showSeconds));
}

std::string Constants::formatTimeCustom(TimeSpan time, TimeFormatLevelOfDetail level) {
    const auto part = [](std::int64_t number, const std::string& symbol) {
        // Pads to at least two digits; longer numbers keep all of theirs. The space at the end
        // separates the parts and also stays after the last one.
        return fmt::format("{:02}{} ", number, symbol);
    };
    // Counts the whole duration in one unit, so that larger units aren't lost when they have no
    // part of their own: 1 day and 2 hours at level `Hours` gives "26h 00m 00s ".
    const auto whole = [&](std::int64_t ticksOfUnit) { return time.ticks() / ticksOfUnit; };
    const std::string minutes = part(time.minutes(), symbols.minutes), seconds = part(time.seconds(), symbols.seconds);
    switch (level) {
        case TimeFormatLevelOfDetail::Days:
            // Days are left out below one day and aren't padded; hours are written even when zero.
            return (time.days() >= 1 ? fmt::format("{}{} ", time.days(), symbols.days) : "") +
                   part(time.hours(), symbols.hours) + minutes + seconds;
        case TimeFormatLevelOfDetail::Hours:
            return part(whole(TimeSpan::ticksPerHour), symbols.hours) + minutes + seconds;
        case TimeFormatLevelOfDetail::Minutes: return part(whole(TimeSpan::ticksPerMinute), symbols.minutes) + seconds;
        case TimeFormatLevelOfDetail::Seconds: return part(whole(TimeSpan::ticksPerSecond), symbols.seconds);
    }
    // Reached only by a value that is none of the four levels.
    return "";
}

}  // namespace game

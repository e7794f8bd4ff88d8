/*
 * Turns two dates into moments and measures the game's clock against them.
 */
#include "game/core/connection/calendar_period.h"

#include "game/core/connection/time_manager.h"

#include <fmt/format.h>

#include <stdexcept>

namespace game {
namespace {

DateTime momentOf(const std::string& day, const std::string& timeOfDay) {
    // The end date gets the time of day too: with "06:00" a period ends at six on its last date,
    // not at the close of that day.
    const std::string text = timeOfDay.empty() ? day : day + " " + timeOfDay;
    if (const auto moment = DateTime::parse(text)) return *moment;
    throw std::invalid_argument(fmt::format("\"{}\" is no date", text));
}

}  // namespace

CalendarPeriod::CalendarPeriod(const std::string& startDate, const std::string& endDate, const std::string& changeOfDay)
    : _startTime(momentOf(startDate, changeOfDay)), _endTime(momentOf(endDate, changeOfDay)) {}

// Both comparisons are strict: at the exact start the period hasn't begun, and at the exact end it
// is still active.
bool CalendarPeriod::HasStarted() const { return _startTime < now(); }
bool CalendarPeriod::HasExpired() const { return _endTime < now(); }

TimeSpan CalendarPeriod::ElapsedTime() const { return HasExpired() ? TimeSpan::max() : now() - _startTime; }

TimeSpan CalendarPeriod::RemainingTime() const { return HasStarted() ? _endTime - now() : TimeSpan::min(); }

}  // namespace game

#pragma once

#include "engine/base/enums.h"

#include <algorithm>
#include <compare>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A length of time in ticks of 100 nanoseconds, of either sign. Arithmetic stops at `min` and `max`.
class TimeSpan {
public:
    static constexpr std::int64_t ticksPerMillisecond = 10'000;
    static constexpr std::int64_t ticksPerSecond = 1'000 * ticksPerMillisecond;
    static constexpr std::int64_t ticksPerMinute = 60 * ticksPerSecond;
    static constexpr std::int64_t ticksPerHour = 60 * ticksPerMinute;
    static constexpr std::int64_t ticksPerDay = 24 * ticksPerHour;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(std::int64_t ticks) : ticks_(ticks) {}
    static constexpr TimeSpan min() { return TimeSpan(std::numeric_limits<std::int64_t>::min()); }
    static constexpr TimeSpan max() { return TimeSpan(std::numeric_limits<std::int64_t>::max()); }

    /// Rounded to the nearest tick.
    static TimeSpan fromDays(double days);
    static TimeSpan fromHours(double hours);
    static TimeSpan fromMinutes(double minutes);
    static TimeSpan fromSeconds(double seconds);
    static TimeSpan fromMilliseconds(double milliseconds);

    /// The parts that a clock would show: whole days, then hours below 24, minutes and seconds below 60.
    /// All of them are negative (or zero) in a negative span.
    constexpr int days() const { return static_cast<int>(ticks_ / ticksPerDay); }
    constexpr int hours() const { return static_cast<int>(ticks_ / ticksPerHour % 24); }
    constexpr int minutes() const { return static_cast<int>(ticks_ / ticksPerMinute % 60); }
    constexpr int seconds() const { return static_cast<int>(ticks_ / ticksPerSecond % 60); }
    constexpr int milliseconds() const { return static_cast<int>(ticks_ / ticksPerMillisecond % 1000); }

    /// The whole span in one unit, with its fraction.
    constexpr double totalDays() const { return in(ticksPerDay); }
    constexpr double totalHours() const { return in(ticksPerHour); }
    constexpr double totalMinutes() const { return in(ticksPerMinute); }
    constexpr double totalSeconds() const { return in(ticksPerSecond); }
    constexpr double totalMilliseconds() const { return in(ticksPerMillisecond); }

    constexpr std::int64_t ticks() const { return ticks_; }
    constexpr auto operator<=>(const TimeSpan&) const = default;

    TimeSpan operator+(TimeSpan other) const;
    TimeSpan operator-(TimeSpan other) const;
    TimeSpan operator-() const { return TimeSpan() - *this; }
    TimeSpan operator*(double factor) const;
    TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
    TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }

private:
    constexpr double in(std::int64_t unit) const { return static_cast<double>(ticks_) / static_cast<double>(unit); }

    std::int64_t ticks_ = 0;
};

NAMED_ENUM(DateTimeKind, Unspecified, Utc, Local)

/// A moment of the calendar in ticks of 100 nanoseconds since the start of year 1.
///
/// Comparison and arithmetic look at the ticks alone, whatever the kind; arithmetic stops at `min` and `max`.
class DateTime {
public:
    constexpr DateTime() = default;
    /// Ticks outside the calendar's years 1 to 9999 become the nearest that it has.
    constexpr explicit DateTime(std::int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified)
        : ticks_(std::clamp(ticks, std::int64_t{0}, lastTick)), kind_(kind) {}
    static constexpr DateTime min() { return DateTime(0); }
    static constexpr DateTime max() { return DateTime(lastTick); }

    /// The device clock. Game rules ask the game's own clock instead, which players can't change.
    static DateTime utcNow();

    /// A date in the calendar; throws `std::out_of_range` when there is no such day.
    static DateTime onDay(int year, int month, int day, DateTimeKind kind = DateTimeKind::Utc);

    /// 64-bit file time (ticks since 1601, UTC), in which the profile keeps many of its times.
    static DateTime fromFileTime(std::int64_t fileTime);
    std::int64_t toFileTime() const;
    static DateTime fromUnixMilliseconds(std::int64_t milliseconds);
    /// Rounded toward 1970.
    std::int64_t toUnixMilliseconds() const;

    /// Reads year, month and day, and perhaps a time with or without seconds and zone: "2026-09-01", "2026/9/1 6:00",
    /// "2026-09-01T12:00:00.5+02:00". A time with a zone is in UTC. None for any other text.
    static std::optional<DateTime> parse(std::string_view text, DateTimeKind kind = DateTimeKind::Utc);
    /// "yyyy-MM-dd HH:mm:ss"
    std::string toString() const;
    /// Writes the time by a pattern of ICU's letters, in English, such as "yyyy-MM-dd_HH-mm-ss" or
    /// "yyyy-MM-dd'T'HH:mm:ssxxx".
    std::string format(std::string_view pattern) const;

    /// The same moment in the device's time zone or in UTC. An unspecified time counts as UTC.
    DateTime toLocal() const;
    DateTime toUtc() const;
    /// How far the device's time zone is ahead of UTC when its clocks show this time.
    TimeSpan utcOffset() const;

    int year() const;
    int month() const;
    int day() const;
    int hour() const { return timeOfDay().hours(); }
    int minute() const { return timeOfDay().minutes(); }
    int second() const { return timeOfDay().seconds(); }
    TimeSpan timeOfDay() const { return TimeSpan(ticks_ % TimeSpan::ticksPerDay); }

    constexpr std::int64_t ticks() const { return ticks_; }
    constexpr DateTimeKind kind() const { return kind_; }
    constexpr std::strong_ordering operator<=>(const DateTime& other) const { return ticks_ <=> other.ticks_; }
    constexpr bool operator==(const DateTime& other) const { return ticks_ == other.ticks_; }

    DateTime operator+(TimeSpan span) const { return DateTime((TimeSpan(ticks_) + span).ticks(), kind_); }
    DateTime operator-(TimeSpan span) const { return DateTime((TimeSpan(ticks_) - span).ticks(), kind_); }
    TimeSpan operator-(const DateTime& other) const { return TimeSpan(ticks_ - other.ticks_); }
    DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    DateTime& operator-=(TimeSpan span) { return *this = *this - span; }

private:
    static constexpr std::int64_t lastTick = 3'652'059 * TimeSpan::ticksPerDay - 1;

    std::int64_t ticks_ = 0;
    DateTimeKind kind_ = DateTimeKind::Unspecified;
};

/// What `DateTime::utcNow` reads. The driver and the tests turn it by hand.
namespace device_clock {

/// Lets the device's clock show a later (or earlier) time by `span`, as if it had passed.
void pass(TimeSpan span);
/// Stops the clock at `time`: from here on only `pass` moves it.
void holdAt(DateTime time);
/// Back to the real time.
void reset();

}  // namespace device_clock
}  // namespace engine

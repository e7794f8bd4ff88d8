/*
 * Does calendar arithmetic on ticks since year 1 and leaves time zones and patterns to ICU.
 * `TimeSpan` sums stop at their limits, and the `DateTime` constructor then clamps to the
 * calendar, so adding a span can't wrap around. Conversions to Unix or file time pass through
 * `toUtc`, which shifts only local times. The device clock is the system's time or a held one,
 * plus the span in `passed`.
 */
#include "engine/base/date_time.h"

#include "engine/base/numbers.h"

#include <unicode/gregocal.h>
#include <unicode/smpdtfmt.h>
#include <unicode/timezone.h>

#include <fmt/format.h>
#include <chrono>
#include <cmath>
#include <memory>
#include <regex>
#include <stdexcept>

namespace engine {
namespace {

constexpr std::int64_t ticksAtUnixEpoch = 719'162 * TimeSpan::ticksPerDay;
constexpr std::int64_t ticksAtFileTimeEpoch = 504'911'232'000'000'000;

// The way through `double` keeps each tick exact only up to 2^53 of them, about 28 years.
TimeSpan spanOf(double amount, std::int64_t unit) {
    return TimeSpan(saturated<std::int64_t>(std::round(amount * static_cast<double>(unit))));
}

// Taking off the time of day first makes the division exact, also before 1970, where it would
// otherwise round up to the next day. One tick before 1970 gives (-1 - (ticksPerDay - 1)) /
// ticksPerDay = -1, the last day of 1969.
std::chrono::year_month_day calendarDay(std::int64_t ticks) {
    const std::chrono::days sinceUnixEpoch((ticks - ticksAtUnixEpoch - ticks % TimeSpan::ticksPerDay) /
                                           TimeSpan::ticksPerDay);
    return std::chrono::sys_days(sinceUnixEpoch);
}

/// How far the device's time zone is ahead of UTC at a moment.
TimeSpan zoneOffset(DateTime time, bool timeIsLocal) {
    const std::unique_ptr<icu::TimeZone> zone(icu::TimeZone::createDefault());
    // Before there were time zones, every town went by its own sun.
    if (time.year() < 1900) return TimeSpan::fromMilliseconds(zone->getRawOffset());
    std::int32_t standard = 0, daylightSaving = 0;
    UErrorCode status = U_ZERO_ERROR;
    // `timeIsLocal` tells ICU whether the number is a reading of local clocks or a moment in UTC.
    zone->getOffset(static_cast<UDate>(time.toUnixMilliseconds()), timeIsLocal, standard, daylightSaving, status);
    return TimeSpan::fromMilliseconds(standard + daylightSaving);
}

// While this is empty, `utcNow` reads the system clock; `passed` is added in both cases.
std::optional<DateTime> heldTime;
TimeSpan passed;

}  // namespace

TimeSpan TimeSpan::fromDays(double days) { return spanOf(days, ticksPerDay); }
TimeSpan TimeSpan::fromHours(double hours) { return spanOf(hours, ticksPerHour); }
TimeSpan TimeSpan::fromMinutes(double minutes) { return spanOf(minutes, ticksPerMinute); }
TimeSpan TimeSpan::fromSeconds(double seconds) { return spanOf(seconds, ticksPerSecond); }
TimeSpan TimeSpan::fromMilliseconds(double milliseconds) { return spanOf(milliseconds, ticksPerMillisecond); }

// A sum overflows only when both spans have the same sign, so the sign of this one tells which
// limit was crossed.
TimeSpan TimeSpan::operator+(TimeSpan other) const {
    std::int64_t sum;
    if (__builtin_add_overflow(ticks_, other.ticks_, &sum)) return ticks_ < 0 ? min() : max();
    return TimeSpan(sum);
}

// Overflow needs opposite signs here, with zero counting as positive; so negating `min()` gives
// `max()`.
TimeSpan TimeSpan::operator-(TimeSpan other) const {
    std::int64_t difference;
    if (__builtin_sub_overflow(ticks_, other.ticks_, &difference)) return ticks_ < 0 ? min() : max();
    return TimeSpan(difference);
}

// A product has no order, so the ticks can stand in as the unit: 1.5 times 10 ticks is 15.
TimeSpan TimeSpan::operator*(double factor) const { return spanOf(factor, ticks_); }

DateTime DateTime::utcNow() {
    if (heldTime) return *heldTime + passed;
    const auto sinceUnixEpoch = std::chrono::system_clock::now().time_since_epoch();
    const auto ticks =
        std::chrono::duration_cast<std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>>(sinceUnixEpoch);
    return DateTime(ticksAtUnixEpoch + ticks.count(), DateTimeKind::Utc) + passed;
}

DateTime DateTime::onDay(int year, int month, int day, DateTimeKind kind) {
    const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                                           std::chrono::day(static_cast<unsigned>(day))};
    // `ok()` also accepts years outside 1 to 9999, which the constructor would silently clamp to
    // another day.
    if (!date.ok() || year < 1 || year > 9999)
        throw std::out_of_range(fmt::format("no such day: {}-{}-{}", year, month, day));
    const std::int64_t days = std::chrono::sys_days(date).time_since_epoch().count();
    return DateTime(ticksAtUnixEpoch + days * TimeSpan::ticksPerDay, kind);
}

DateTime DateTime::fromFileTime(std::int64_t fileTime) {
    return DateTime((TimeSpan(fileTime) + TimeSpan(ticksAtFileTimeEpoch)).ticks(), DateTimeKind::Utc);
}

std::int64_t DateTime::toFileTime() const { return toUtc().ticks_ - ticksAtFileTimeEpoch; }

DateTime DateTime::fromUnixMilliseconds(std::int64_t milliseconds) {
    std::int64_t ticks;
    if (__builtin_mul_overflow(milliseconds, TimeSpan::ticksPerMillisecond, &ticks))
        return DateTime(milliseconds < 0 ? 0 : lastTick, DateTimeKind::Utc);
    return DateTime((TimeSpan(ticks) + TimeSpan(ticksAtUnixEpoch)).ticks(), DateTimeKind::Utc);
}

std::int64_t DateTime::toUnixMilliseconds() const {
    return (toUtc().ticks_ - ticksAtUnixEpoch) / TimeSpan::ticksPerMillisecond;
}

std::optional<DateTime> DateTime::parse(std::string_view text, DateTimeKind kind) {
    static const std::regex form(R"( *(\d{4})[-/](\d\d?)[-/](\d\d?))"
                                 R"((?:[ T](\d\d?):(\d\d)(?::(\d\d)(\.\d{1,9})?)?(Z|([+-])(\d\d):?(\d\d))?)? *)");
    // These are the numbers of the pattern's capturing groups, so a new group shifts those after
    // it.
    enum Part { Year = 1, Month, Day, Hour, Minute, Second, Fraction, Zone, ZoneSign, ZoneHours, ZoneMinutes };
    constexpr std::size_t longest = 64;
    std::match_results<std::string_view::const_iterator> parts;
    if (text.size() > longest || !std::regex_match(text.begin(), text.end(), parts, form)) return std::nullopt;
    const auto number = [&](Part part) { return parts[part].matched ? std::stoi(parts[part]) : 0; };
    const std::chrono::year_month_day day(std::chrono::year(number(Year)), std::chrono::month(number(Month)),
                                          std::chrono::day(number(Day)));
    // The day is checked here because `onDay` would throw for a wrong one, while this function
    // promises none.
    if (number(Year) < 1 || !day.ok() || number(Hour) > 23 || number(Minute) > 59 || number(Second) > 59)
        return std::nullopt;
    // The offset is subtracted to reach UTC: 12:00 at +02:00 is 720 - 120 = 600 minutes, or 10:00.
    // "Z" has no sign or digits and gives 0.
    const int zoneMinutes = (parts[ZoneSign] == "-" ? -1 : 1) * (number(ZoneHours) * 60 + number(ZoneMinutes));
    // Without its point, ".25" is read as 25 and divided by 10^2, so the decimal sign of the C
    // locale plays no part.
    const double fraction = parts[Fraction].matched ? std::stod(parts[Fraction].str().substr(1)) /
                                                          std::pow(10, parts[Fraction].length() - 1)
                                                    : 0;
    return onDay(number(Year), number(Month), number(Day), parts[Zone].matched ? DateTimeKind::Utc : kind) +
           TimeSpan::fromMinutes(number(Hour) * 60 + number(Minute) - zoneMinutes) +
           TimeSpan::fromSeconds(number(Second) + fraction);
}

std::string DateTime::toString() const {
    return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}", year(), month(), day(), hour(), minute(), second());
}

std::string DateTime::format(std::string_view pattern) const {
    UErrorCode status = U_ZERO_ERROR;
    icu::GregorianCalendar calendar(icu::Locale::getUS(), status);
    // ICU's calendar would switch to Julian dates before October 1582; moving the change back
    // endlessly keeps its days in step with `calendarDay`.
    calendar.setGregorianChange(-std::numeric_limits<double>::max(), status);
    // The calendar takes ownership of the zone, and the one from `getGMT` is shared, hence the
    // clone.
    calendar.adoptTimeZone(kind_ == DateTimeKind::Local ? icu::TimeZone::createDefault()
                                                        : icu::TimeZone::getGMT()->clone());
    icu::SimpleDateFormat formatter(
        icu::UnicodeString::fromUTF8({pattern.data(), static_cast<std::int32_t>(pattern.size())}), icu::Locale::getUS(),
        status);
    // One check is enough, since ICU's functions do nothing once `status` holds a failure.
    if (U_FAILURE(status))
        throw std::invalid_argument(fmt::format("no date pattern: {} ({})", pattern, u_errorName(status)));
    formatter.setCalendar(calendar);
    icu::UnicodeString text;
    std::string result;
    return formatter.format(static_cast<UDate>(toUnixMilliseconds()), text).toUTF8String(result);
}

DateTime DateTime::toLocal() const {
    if (kind_ == DateTimeKind::Local) return *this;
    return DateTime((*this + zoneOffset(*this, false)).ticks_, DateTimeKind::Local);
}

DateTime DateTime::toUtc() const {
    const DateTime sameNumbers(ticks_, DateTimeKind::Utc);
    return kind_ == DateTimeKind::Local ? sameNumbers - utcOffset() : sameNumbers;
}

// The ticks are relabelled as UTC because `zoneOffset` calls `toUnixMilliseconds`, which calls
// `toUtc`; with a local time that would lead back here without end. When clocks are set back, two
// moments share one local reading, so a trip to local time and back can't tell them apart.
TimeSpan DateTime::utcOffset() const { return zoneOffset(DateTime(ticks_, DateTimeKind::Utc), true); }

int DateTime::year() const { return static_cast<int>(calendarDay(ticks_).year()); }
int DateTime::month() const { return static_cast<int>(static_cast<unsigned>(calendarDay(ticks_).month())); }
int DateTime::day() const { return static_cast<int>(static_cast<unsigned>(calendarDay(ticks_).day())); }

namespace device_clock {

void pass(TimeSpan span) { passed += span; }

void holdAt(DateTime time) {
    heldTime = time;
    // Forgets earlier passes, so that the clock shows exactly `time` until the next one.
    passed = {};
}

void reset() {
    heldTime.reset();
    passed = {};
}

}  // namespace device_clock
}  // namespace engine

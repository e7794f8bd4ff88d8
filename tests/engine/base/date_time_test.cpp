/*
 * Checks time spans and dates against known values: their parts, their limits, the conversions to
 * other counts, the reading and writing of text, and local time. Two tests change state that the
 * whole process shares, the default time zone and the device clock, and put it back at their end.
 */
#include "engine/base/date_time.h"

#include <gtest/gtest.h>
#include <unicode/timezone.h>

namespace engine {
namespace {

TEST(TimeSpan, ShowsTheClocksPartsForBothSigns) {
    const TimeSpan span = TimeSpan::fromDays(2) + TimeSpan::fromSeconds(3 * 3600 + 4 * 60 + 5.25);
    EXPECT_EQ(std::tuple(span.days(), span.hours(), span.minutes(), span.seconds(), span.milliseconds()),
              std::tuple(2, 3, 4, 5, 250));
    // The parts of a negative span carry its sign: -3 hours, not 21 hours counted up from a lower
    // day.
    EXPECT_EQ((-span).hours(), -3);
    EXPECT_DOUBLE_EQ(TimeSpan::fromMinutes(90).totalHours(), 1.5);
}

// A result beyond the range stays at the nearer limit instead of wrapping round to the other sign.
TEST(TimeSpan, ArithmeticStopsAtTheLimits) {
    EXPECT_EQ(TimeSpan::max() + TimeSpan(1), TimeSpan::max());
    EXPECT_EQ(TimeSpan::min() - TimeSpan(1), TimeSpan::min());
    EXPECT_EQ(-TimeSpan::min(), TimeSpan::max());
    EXPECT_EQ(TimeSpan::max() * 2, TimeSpan::max());
    EXPECT_EQ(TimeSpan::fromDays(-1e300), TimeSpan::min());
    EXPECT_EQ(DateTime::max() + TimeSpan(1), DateTime::max());
    EXPECT_EQ(DateTime::min() + TimeSpan::min(), DateTime::min());
    EXPECT_EQ(DateTime::fromUnixMilliseconds(std::numeric_limits<std::int64_t>::max()), DateTime::max());
}

TEST(DateTime, AgreesWithTheOtherWaysToCountTime) {
    const DateTime unixEpoch = DateTime::onDay(1970, 1, 1);
    // Ticks are 100 ns long and count from the year 1: 719,162 days of 864,000,000,000 ticks. File
    // time has the same unit but counts from 1601.
    EXPECT_EQ(unixEpoch.ticks(), 621'355'968'000'000'000);
    EXPECT_EQ(unixEpoch.toFileTime(), 116'444'736'000'000'000);
    EXPECT_EQ(unixEpoch.toUnixMilliseconds(), 0);
    EXPECT_EQ(DateTime::max().toString(), "9999-12-31 23:59:59");

    const DateTime time = *DateTime::parse("2024-02-29 23:59:58");
    EXPECT_EQ(DateTime::fromFileTime(time.toFileTime()), time);
    EXPECT_EQ(DateTime::fromUnixMilliseconds(time.toUnixMilliseconds()), time);
    EXPECT_EQ(time.toUnixMilliseconds(), 1'709'251'198'000);
}

TEST(DateTime, ReadsRealDatesInTheUsualForms) {
    EXPECT_EQ(DateTime::parse("2024-05-01"), DateTime::onDay(2024, 5, 1));
    const DateTime morning = DateTime::onDay(2024, 5, 1) + TimeSpan::fromHours(6);
    // Text without an offset counts the same as with Z. Offsets are subtracted: 08:30 at +02:30 is
    // 06:00, and 23:00 at -0700 is 06:00 on the next day.
    for (const char* text : {"2024-05-01 06:00:00", "2024-05-01 06:00", "2024/5/1 6:00 ", "2024-05-01T06:00:00Z",
                             "2024-05-01T08:30:00+02:30", "2024-04-30T23:00:00.000-0700"})
        EXPECT_EQ(DateTime::parse(text), morning) << text;
    EXPECT_EQ(DateTime::parse("2024-05-01 06:00:00.25"), morning + TimeSpan::fromSeconds(0.25));
    for (const char* text : {"", "2023-02-29 00:00:00", "2024-05-01 24:00:00", "2024-05-01 10:60:00", "2024-05-01 10",
                             "2024-05-01 10:00 sharp", "0000-01-01", "2024-+5-01", "tomorrow"})
        EXPECT_FALSE(DateTime::parse(text)) << text;
}

TEST(DateTime, FollowsTheDevicesTimeZone) {
    // Kept to be restored below, or later tests would run in Madrid's time. setDefault copies the
    // zone, so the pointer still owns it.
    const std::unique_ptr<icu::TimeZone> before(icu::TimeZone::createDefault());
    icu::TimeZone::adoptDefault(icu::TimeZone::createTimeZone("Europe/Madrid"));
    const DateTime summer = *DateTime::parse("2024-07-01 22:30:00");
    EXPECT_EQ(summer.toLocal().toString(), "2024-07-02 00:30:00");
    EXPECT_EQ(summer.toLocal().toUtc(), summer);
    EXPECT_EQ(summer.toLocal().toFileTime(), summer.toFileTime());
    // hh is the twelve-hour clock, which shows 00:30 as 12:30; HH counts to 23.
    EXPECT_EQ(summer.toLocal().format("yyyy-MM-dd'T'hh:mm:ssxxx"), "2024-07-02T12:30:00+02:00");
    EXPECT_EQ(summer.format("yyyy-MM-dd_HH-mm-ss"), "2024-07-01_22-30-00");
    EXPECT_EQ(DateTime::min().format("yyyy-MM-dd"), "0001-01-01");
    icu::TimeZone::setDefault(*before);
}

TEST(DateTime, DeviceClockCanBeTurnedByHand) {
    device_clock::holdAt(DateTime::onDay(2030, 1, 1));
    device_clock::pass(TimeSpan::fromHours(25));
    EXPECT_EQ(DateTime::utcNow().toString(), "2030-01-02 01:00:00");
    // Without this the clock would stay in 2030 for the tests that follow.
    device_clock::reset();
    EXPECT_LT(DateTime::onDay(2024, 1, 1), DateTime::utcNow());
}

}  // namespace
}  // namespace engine

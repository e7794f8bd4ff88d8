/*
 * Checks how numbers are written for named cultures, then how the free formatAmount follows the
 * one set with setGameCulture. That choice outlives a test, so the last one puts English back.
 */
#include "engine/text/culture.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Culture, WritesNumbersAsItsPeopleDo) {
    // The empty name writes numbers as en-US does.
    const struct {
        const char *name, *amount, *fixed, *percent;
    } cases[] = {{"", "-1,234,567", "1234.13", "13%"},
                 {"en-US", "-1,234,567", "1234.13", "13%"},
                 {"de-DE", "-1.234.567", "1234,13", "13\u00a0%"},
                 {"ar-EG", "\u200e-1,234,567", "1234.13", "13\u200e%\u200e"}};
    for (const auto& expected : cases) {
        const Culture culture = Culture::named(expected.name);
        EXPECT_EQ(culture.formatAmount(-1'234'567), expected.amount) << expected.name;
        // 1234.125 is exact in binary, so this is a true tie: it goes up to .13, where rounding to
        // even would give .12. Likewise 12.5% becomes 13%.
        EXPECT_EQ(culture.formatFixed(1234.125, 2), expected.fixed) << expected.name;
        EXPECT_EQ(culture.formatPercent(0.125), expected.percent) << expected.name;
    }
    // Spanish often leaves four digits ungrouped, but here the separator is expected.
    EXPECT_EQ(Culture::named("es-ES").formatAmount(1234), "1.234");
    EXPECT_EQ(Culture::enUs().formatFixed(75, 2), "75.00");
}

TEST(Culture, UnknownNamesAreHarmless) {
    for (const char* name : {"General/CurrencyLocalizationFormatString", "xx-YY", "?"})
        EXPECT_EQ(Culture::named(name).formatAmount(1234), "1,234") << name;
    EXPECT_FALSE(Culture::device().name().empty());
}

TEST(Culture, GameAmountsFollowTheChosenCulture) {
    EXPECT_EQ(formatAmount(1200), "1,200");
    setGameCulture(Culture::named("de-DE"));
    EXPECT_EQ(formatAmount(1200), "1.200");
    setGameCulture(Culture::enUs());
}

}  // namespace
}  // namespace engine

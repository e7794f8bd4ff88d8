/*
 * Reads colours from tables of texts and writes them back as eight capital hex digits; text that
 * is no colour must give an empty optional.
 */
#include "engine/base/color.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Color, ReadsHtmlNotation) {
    // Single digits are doubled and a missing alpha is FF: #f80 becomes FF 88 00 FF.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"#f80", "#FF8800FF"},      {"#F808", "#FF880088"},  {"#2b3a55", "#2B3A55FF"},
        {"#2B3A5580", "#2B3A5580"}, {"Yellow", "#FFFF00FF"}, {"transparent", "#00000000"},
    };
    for (const auto& [text, expected] : cases) {
        const std::optional<Color> color = parseColor(text);
        ASSERT_TRUE(color) << text;
        EXPECT_EQ(colorToHtml(*color), expected) << text;
    }
}

TEST(Color, ReportsTextThatIsNoColor) {
    for (const std::string_view text :
         {"", "#", "#12", "#12345", "#1234567", "#123456789", "#gg0000", "#-1-1-1", "nocolor", "2b3a55"})
        EXPECT_FALSE(parseColor(text)) << text;
}

}  // namespace
}  // namespace engine

/*
 * Lays out short texts and checks the glyphs, lines and sizes that come out. Each test adjusts the
 * style of the fixture, which starts fresh every time, and compares widths with measured ones
 * instead of fixed numbers, so that the checks don't hang on one font. The last test works on the
 * glyph atlas directly.
 */
#include "engine/render/text_layout.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

class TextLayoutTest : public testing::Test {
protected:
    GlyphAtlas atlas{512};
    TextStyle style;
    static constexpr glm::vec2 wideBox{1000, 100};

    float widthOf(std::string_view text) { return measureText(text, style).x; }
};

TEST_F(TextLayoutTest, TagsChangeTheLookAndTakeNoRoom) {
    const TextLayout layout = layoutText("a<color=#FF000080>b</color><b>c</b><size=40>d</size>e", style, wideBox);
    // Only a, b, c, d and e leave glyphs, so index 1 is the coloured letter, 2 the bold one and 3
    // the large one.
    ASSERT_EQ(layout.glyphs.size(), 5u);
    EXPECT_EQ(colorToHtml(layout.glyphs[1].color), "#FF000080");
    EXPECT_EQ(layout.glyphs[2].color, style.color);
    EXPECT_GT(layout.glyphs[3].size.y, 1.8f * layout.glyphs[1].size.y);

    EXPECT_EQ(widthOf("x<color=yellow>y</color>"), widthOf("xy"));
    // Fully transparent text still takes its room.
    EXPECT_EQ(widthOf("<color=#00000000>hidden</color>"), widthOf("hidden"));
}

TEST_F(TextLayoutTest, BracketsThatAreNoTagsShow) {
    // Where a text begins with the bracket, cutting that off must make it narrower, which shows
    // that the bracket was drawn and not swallowed as a tag.
    for (const std::string_view text : {"1 < 2 > 0", "<color=nocolor>", "<size=-3>", "<size=", "<unknown>", "<"})
        EXPECT_GT(widthOf(text), widthOf(text.substr(1))) << text;
    style.richText = false;
    EXPECT_GT(widthOf("<b>Name</b>"), widthOf("bName"));
}

TEST_F(TextLayoutTest, JoinedEmojiAreOnePicture) {
    // Most of these are several code points: the first is a woman, a joiner, a medical sign and a
    // variation selector, and the flag is two letters.
    for (const std::string_view emoji : {"👩‍⚕️", "🐈‍⬛", "🛏️", "➕", "🇫🇷"})
        EXPECT_EQ(layoutText(emoji, style, wideBox).glyphs.size(), 1u) << emoji;
}

TEST_F(TextLayoutTest, HebrewBeginsAtTheRight) {
    const auto first = [&](std::string_view text) { return layoutText(text, style, wideBox).glyphs.front().id; };
    // Glyphs are listed from left to right as seen, so the second letter of a Hebrew text comes
    // first.
    EXPECT_EQ(first("\u05D0\u05D1"), first("\u05D1"));

    style.wrap = true;
    // The box has room for one letter, so the second goes to a line of its own. A blank counted at
    // the break would shift one of them.
    const TextLayout twoLines = layoutText("\u05D0 \u05D0", style, {widthOf("\u05D0") + 1, 100});
    EXPECT_EQ(twoLines.glyphs[0].position.x, twoLines.glyphs[1].position.x) << "the blank between them takes no room";
}

TEST_F(TextLayoutTest, LinesBreakBetweenWordsAndInsideTooLongOnes) {
    style.wrap = true;
    const float width = widthOf("one two ") + 1;
    const struct {
        std::string_view text;
        // An empty line counts, which makes 3 for the two breaks in a row.
        int lines;
    } cases[] = {{"one two", 1}, {"one two one", 2}, {"one\ntwo", 2}, {"one\n\ntwo", 3}, {"onetwoonetwo", 2}};
    for (const auto& [text, lines] : cases) {
        const TextLayout layout = layoutText(text, style, {width, 500});
        EXPECT_EQ(layout.lineCount, lines) << text;
        EXPECT_LE(layout.size.x, width) << text;
    }
}

TEST_F(TextLayoutTest, TooLongTextsEndInAnEllipsisInsideTheirBox) {
    style.overflow = TextOverflow::Ellipsis;
    // The height leaves room for a single line, so wrapping can't save the long text either.
    const glm::vec2 line{widthOf("Operating r"), 25};
    EXPECT_FALSE(layoutText("Operating", style, line).shortened);
    for (const bool wraps : {false, true}) {
        style.wrap = wraps;
        const TextLayout layout = layoutText("Operating room of the hospital", style, line);
        EXPECT_TRUE(layout.shortened);
        EXPECT_EQ(layout.lineCount, 1);
        EXPECT_LE(layout.size.x, line.x + 0.1f);
    }
    // Nothing fits, not even the ellipsis: it must still end.
    EXPECT_TRUE(layoutText("Operating", style, {1, 1}).shortened);
}

TEST_F(TextLayoutTest, ShrinksNoFurtherThanAllowed) {
    style.overflow = TextOverflow::Shrink;
    const float width = widthOf("A label");
    const TextLayout fitting = layoutText("A label", style, {width * 0.7f, 25});
    EXPECT_LE(fitting.size.x, width * 0.7f + 0.1f);
    EXPECT_FALSE(fitting.shortened);
    const TextLayout tooLong = layoutText("A label", style, {width * 0.2f, 25});
    // Shrinking stops at the smallest size, and what still doesn't fit is then shortened.
    EXPECT_EQ(tooLong.fontSize, style.smallestSize);
    EXPECT_TRUE(tooLong.shortened);
}

TEST_F(TextLayoutTest, AlignsInItsBox) {
    style.horizontal = HorizontalAlign::Right;
    style.vertical = VerticalAlign::Bottom;
    const TextLayout low = layoutText("xx", style, {200, 100});
    EXPECT_NEAR(low.glyphs.back().position.x + low.glyphs.back().size.x, 200, 2);
    style.vertical = VerticalAlign::Top;
    const TextLayout high = layoutText("xx", style, {200, 100});
    // Heights grow upwards here: aligned at the top, the text lies higher by whatever the box has
    // left over.
    EXPECT_NEAR(high.glyphs[0].position.y - low.glyphs[0].position.y, 100 - low.size.y, 1);
}

TEST_F(TextLayoutTest, AFullAtlasTakesGlyphsAgainOnceCleared) {
    const GlyphId first = atlas.picture("🐕", 200);
    ASSERT_TRUE(atlas.place(first));
    GlyphId last = first;
    // At most two pictures of 200 fit side by side in 512, four in all, but seven are asked for.
    for (const std::string_view emoji : {"🐈", "🐇", "🐢", "🦜", "🐩", "🐁"}) last = atlas.picture(emoji, 200);
    ASSERT_FALSE(atlas.place(last));
    atlas.clear();
    // The ids outlive the clearing and can be placed again.
    EXPECT_TRUE(atlas.place(last));
    EXPECT_TRUE(atlas.place(first));
}

}  // namespace
}  // namespace engine

/*
 * Checks the drawing of lines, curves, circles and brush stamps into small black textures. Most
 * results are turned into text by drawn and compared with a picture in the test, so a failure
 * shows the wrong pixels. Some functions also work on an array of kept colours, which has to agree
 * with the texture.
 */
#include "game/surgery/tissue/texture_draw.h"

#include <gtest/gtest.h>

namespace game {
namespace {

/// The texture as text, highest row first: a digit tells how far a pixel went from black to white.
std::string drawn(const Texture& tex) {
    // Red is rounded to tenths: 127 gives 1397 / 255 = 5, and 255 gives 10, which is the # sign.
    // Small rounding differences between two ways of drawing therefore mostly vanish.
    std::string text;
    for (int y = tex.height() - 1; y >= 0; --y) {
        for (int x = 0; x < tex.width(); ++x) text += ".123456789#"[(tex.pixel(x, y).r * 10 + 127) / 255];
        text += '\n';
    }
    return text;
}

struct Blank : Texture {
    Blank(int width, int height) : Texture(width, height) { std::ranges::fill(edit(), Rgba8{0, 0, 0, 255}); }
};

constexpr Color white = Color::white();

TEST(TextureDraw, MixingKeepsTheOriginsOpacity) {
    const Color over{1, 0.5f, 0, 0.1f}, origin{0, 0.25f, 1, 0.6f};
    EXPECT_EQ(TextureDraw::mergeColors(over, origin, 1), over.withAlpha(0.6f));
    EXPECT_EQ(TextureDraw::mergeColors(over, origin, 0), origin);
}

TEST(TextureDraw, LinesAndRounds) {
    const struct {
        const char* name;
        std::function<void(Texture&)> draw;
        const char* expected;
    } cases[] = {
        {"flat", [](Texture& t) { TextureDraw::DrawLine(t, 0, 1, 4, 1, white); }, "......\n......\n#####.\n......\n"},
        {"point", [](Texture& t) { TextureDraw::DrawAALine(t, 2, 1, 2, 1, white); },
         "......\n......\n..#...\n......\n"},
        {"slope", [](Texture& t) { TextureDraw::DrawLine(t, 0, 0, 3, 3, white); }, "...#..\n..#...\n.#....\n#.....\n"},
        {"wide", [](Texture& t) { TextureDraw::DrawAALineWidth(t, 0, 1, 4, 1, 3, white); },
         "......\n......\n#####.\n#####.\n"},
        {"a corner without a bow", [](Texture& t) { TextureDraw::drawQuadBezierSeg(t, 1, 1, 1, 1, 4, 3, white); },
         "......\n......\n......\n......\n"},
        {"smallest disc", [](Texture& t) { TextureDraw::drawFillCircle(t, 2, 1, 1, white); },
         "......\n......\n..#...\n......\n"},
        {"ring over the edge", [](Texture& t) { TextureDraw::drawCircle(t, 0, 0, 2, white); },
         "......\n##....\n..#...\n..#...\n"},
    };
    // In the pictures y = 0 is the bottom row. Lines include both end points, a bow whose middle
    // point equals its start draws nothing, and the ring around (0, 0) shows just the quarter that
    // lies on the texture.
    for (const auto& each : cases) {
        Blank tex(6, 4);
        each.draw(tex);
        EXPECT_EQ(drawn(tex), each.expected) << each.name;
    }
}

TEST(TextureDraw, BowsReachBothEnds) {
    for (const auto draw : {TextureDraw::drawQuadBezierSeg, TextureDraw::drawQuadBezierSegAA}) {
        Blank tex(24, 24);
        draw(tex, 2, 2, 4, 18, 20, 20, white);
        EXPECT_GT(tex.pixel(2, 2).r, 200);
        EXPECT_GT(tex.pixel(20, 20).r, 200);
        EXPECT_EQ(tex.pixel(11, 11).r, 0) << "it goes round";
        // Halfway the curve passes (2 + 2 * 4 + 20) / 4 = 7.5 and (2 + 2 * 18 + 20) / 4 = 14.5,
        // between these four pixels. Their sum is tested because the smooth variant may share the
        // brightness among them.
        EXPECT_GT(tex.pixel(7, 14).r + tex.pixel(8, 14).r + tex.pixel(7, 15).r + tex.pixel(8, 15).r, 200);
    }
}

TEST(TextureDraw, WideLinesByKeptColoursMatchThoseByTheTexture) {
    for (const int width : {1, 2, 3, 4, 7}) {
        // One nearly level end, one nearly upright, and two beyond the texture, so that clipping
        // has to agree as well.
        for (const glm::ivec2 end : {glm::ivec2(20, 9), glm::ivec2(9, 20), glm::ivec2(8, 30), glm::ivec2(-5, 8)}) {
            Blank byTexture(24, 24), byColors(24, 24);
            std::vector<Color> colors = byColors.colors();
            TextureDraw::DrawAALineWidth(byTexture, 8, 8, end.x, end.y, width, white);
            TextureDraw::DrawAALineWidthColors(byColors, 8, 8, end.x, end.y, width, white, colors, 24);
            EXPECT_EQ(drawn(byTexture), drawn(byColors)) << width;
            // Without this, two functions that draw nothing would pass as equal.
            EXPECT_NE(drawn(byTexture), drawn(Blank(24, 24)));
        }
    }
}

class BrushTest : public testing::Test {
protected:
    static constexpr int size = 8;
    Blank tex{size, size};
    // Copied from the texture, which must therefore be declared first. It stays black while the
    // stamps change the texture.
    const std::vector<Color> before = tex.colors(), look = std::vector<Color>(size * size, white);
    // Carried from stamp to stamp, so that a later touch can be measured against the earlier ones.
    std::vector<float> mask = std::vector<float>(size * size, 0.f);

    void stamp(int x, int y, float strength) {
        const std::vector<Color> brush(9, white.withAlpha(strength));
        TextureDraw::drawTextureInPosWithBrushColors(tex, x, y, before, brush, look, 3, size, mask);
    }
};

TEST_F(BrushTest, OnlyAStrongerTouchChangesAPixel) {
    stamp(3, 3, 0.5f);
    const std::string once = drawn(tex);
    stamp(3, 3, 0.5f);
    stamp(3, 3, 0.2f);
    EXPECT_EQ(drawn(tex), once);
    stamp(4, 3, 0.8f);
    // The overlap is mixed from the colours before the stroke, which gives 8. Mixing 0.8 of white
    // onto the 0.5 already there would give 9.
    EXPECT_EQ(drawn(tex), "........\n........\n........\n..5888..\n..5888..\n..5888..\n........\n........\n");
}

TEST_F(BrushTest, StampsEndAtTheEdges) {
    // A stamp of 3 reaches one pixel to each side of its centre: at (0, 0) four pixels remain, at
    // (8, 8) only the corner (7, 7), and the last two miss the texture.
    for (const glm::ivec2 at : {glm::ivec2(0, 0), glm::ivec2(8, 8), glm::ivec2(-9, 3), glm::ivec2(3, 90)})
        stamp(at.x, at.y, 1);
    EXPECT_EQ(drawn(tex), ".......#\n........\n........\n........\n........\n........\n##......\n##......\n");

    // The part of a stamp that lies on the texture is its upper right one.
    std::vector<Color> over(16, Color::clear()), colors = before;
    // A stamp of 4 is centred on its pixel 2, so at position (0, 0) its pixel (2, 2) lands on (0,
    // 0) and (3, 3) on (1, 1).
    over[2 * 4 + 2] = over[3 * 4 + 3] = white;
    Blank corner(3, 3);
    colors.resize(9);
    TextureDraw::drawTextureInPosColors(corner, 0, 0, colors, over, 3, 4, false, false);
    EXPECT_EQ(drawn(corner), "...\n.#.\n#..\n");
    // Without a texture just the kept colours are painted. Index 8 is the pixel (2, 2), as 2 * 3 +
    // 2 = 8.
    TextureDraw::drawColorAreaInPosColors(nullptr, 2, 2, 2, colors, white, 3);
    EXPECT_EQ(drawn(corner), "...\n.#.\n#..\n");
    EXPECT_EQ(colors[8], white);
}

}  // namespace
}  // namespace game

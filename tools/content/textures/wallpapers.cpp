/*
 * Paints three sets of a wall and a floor for rooms, and offers them as a list of names and
 * painting functions; nothing is painted until a caller runs one of these with a size. Each
 * painter starts from a blank canvas and works from the back to the front, since later shapes
 * cover earlier ones. On the walls the order is sky, strips of water or hills, and last the panel,
 * which hides the lower ends of all of them. Scattered details come from random numbers with a
 * fixed seed, so a picture comes out the same on each run.
 */
#include "textures/wallpapers.h"

#include "engine/base/random.h"

#include <cmath>
#include <iterator>
#include <numbers>

namespace tools {
namespace {

Canvas blank(glm::vec2 size, const Paint& paint) {
    // A fraction of a pixel is cut off here, while the painters go on with the full `size`.
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    // Begins 9 pixels outside and is 18 larger, so that the edge of the box never shows in the
    // picture.
    canvas.box({-9, -9}, size + glm::vec2(18), 0, paint);
    return canvas;
}

// The numbers come in a fixed sequence. One more or one fewer call to between() in a painter
// therefore moves everything that it scatters afterwards.
engine::Random randomOf(int seed) {
    engine::Random random;
    random.seed(seed);
    return random;
}

/// Boards that run from the back of a room to its front.
Canvas boards(glm::vec2 size, int count, const std::vector<const char*>& tones, const char* joint, float strength) {
    // `tones` must not be empty, and `count` must be above 0: the first tone is read here, and the
    // number of tones divides the index below.
    Canvas canvas = blank(size, tones.front());
    const float width = size.x / static_cast<float>(count);
    for (int board = 0; board < count; ++board) {
        const float left = width * static_cast<float>(board);
        canvas.box({left, -9}, {width, size.y + 18}, 0, tones[static_cast<std::size_t>(board) % tones.size()]);
        // Lies half on this board and half on the one before, so it has to be drawn after both.
        // The next board begins farther right and leaves it alone.
        canvas.box({left - 1.5f, -9}, {3, size.y + 18}, 0, Paint(joint).faded(strength), 2);
    }
    return canvas;
}

/// Upright planks along the foot of a wall, under a rail.
void panel(Canvas& canvas, glm::vec2 size, const Paint& plank, const char* joint, const Paint& rail) {
    constexpr int planks = 20;
    // The panel takes the lowest 30 % of the wall. Whatever a painter wants to be seen has to stay
    // above that.
    const float top = size.y * 0.7f, width = size.x / planks;
    canvas.box({-9, top}, {size.x + 18, size.y}, 0, plank);
    for (int i = 0; i <= planks; ++i)
        canvas.box({width * static_cast<float>(i) - 1.5f, top}, {3, size.y}, 0, Paint(joint).faded(0.5f), 2);
    // Drawn last, from 7 above the top of the planks to 9 below it, which covers the upper ends of
    // the joints.
    canvas.box({-9, top - 7}, {size.x + 18, 16}, 0, rail);
}

/// A strip with a wavy upper edge, down to the lower edge of the picture.
void waves(Canvas& canvas, glm::vec2 size, float top, float height, float length, const Paint& paint, float shift) {
    // Columns of 3 pixels every 2 overlap by one, so no gaps open between them. With a see-through
    // paint these overlaps would show as stripes.
    for (float x = -2; x < size.x + 2; x += 2) {
        // `shift` counts in whole waves. With a length of 150 and no shift, the sine is 1 at x =
        // 37.5, where the edge is lowest, as y points down.
        const float wave = std::sin((x / length + shift) * 2 * std::numbers::pi_v<float>);
        canvas.box({x, top + height * wave}, {3, size.y}, 0, paint);
    }
}

// By the sea

void boat(Canvas& canvas, glm::vec2 at, float size, const char* sail) {
    // Both sails are stacked from rows that widen from nothing at the top to 0.75 * `size` at the
    // foot; the white one has 0.7 of that width. Each row is 1.5 high but only 1 below the last,
    // so they join up.
    for (float y = 0; y < size * 1.5f; ++y) {
        const float width = size * 0.75f * y / (size * 1.5f);
        canvas.box(at + glm::vec2(2, -size * 1.75f + y), {width, 1.5f}, 0, sail);
        canvas.box(at + glm::vec2(-2 - width * 0.7f, -size * 1.75f + y), {width * 0.7f, 1.5f}, 0, "#ffffff");
    }
    canvas.box(at + glm::vec2(-size * 0.8f, -size * 0.2f), {size * 1.6f, size * 0.32f}, size * 0.15f, "#e8836a");
}

Canvas paintSeasideWall(glm::vec2 size) {
    Canvas canvas = blank(size, Paint("#a9dcfa", "#eefaff"));
    for (const glm::vec2 cloud : {glm::vec2(0.12f, 0.17f), glm::vec2(0.47f, 0.1f), glm::vec2(0.8f, 0.2f)})
        for (const float part : {-1.f, 0.f, 1.f})
            canvas.ellipse(cloud * size + glm::vec2(part * 34, part == 0 ? -10 : 0), {40, part == 0 ? 26 : 18},
                           Paint("#ffffff").faded(0.9f), 3);
    waves(canvas, size, size.y * 0.47f, 3, 150, "#8ed0f2", 0);
    // The boats come between two strips of water, so that the nearer waves lie in front of them.
    boat(canvas, glm::vec2(0.27f, 0.48f) * size, 34, "#ff9f8f");
    boat(canvas, glm::vec2(0.69f, 0.49f) * size, 26, "#ffd45e");
    waves(canvas, size, size.y * 0.53f, 4, 110, "#6dbde8", 0.3f);
    waves(canvas, size, size.y * 0.6f, 5, 130, "#52a7dc", 0.6f);
    panel(canvas, size, Paint("#ffffff", "#f1f6fb"), "#bcd2e4", Paint("#f4d9a0", "#dfba75"));
    return canvas;
}

Canvas paintSeasideFloor(glm::vec2 size) {
    Canvas canvas = boards(size, 9, {"#f3dfb9", "#eed7ac", "#f6e5c4"}, "#b9976a", 0.45f);
    engine::Random random = randomOf(11);
    for (int grain = 0; grain < 60; ++grain)
        canvas.ellipse({random.between(0.f, size.x), random.between(0.f, size.y)}, {1.5f, random.between(20.f, 70.f)},
                       Paint("#c9a878").faded(0.22f), 3);
    return canvas;
}

// In the meadow

void flower(Canvas& canvas, glm::vec2 at, float size, const char* petals) {
    canvas.box(at + glm::vec2(-1.5f, 0), {3, size * 3}, 0, "#5fae57");
    canvas.ellipse(at + glm::vec2(size * 0.7f, size * 1.8f), {size * 0.7f, size * 0.28f}, "#6fbd62");
    for (int petal = 0; petal < 5; ++petal) {
        // The first petal points straight up, hence the minus before the cosine. The yellow middle
        // is drawn after all five and covers their inner ends.
        const float angle = static_cast<float>(petal) * 2 * std::numbers::pi_v<float> / 5;
        canvas.ellipse(at + size * 0.62f * glm::vec2(std::sin(angle), -std::cos(angle)), glm::vec2(size * 0.46f),
                       petals);
    }
    canvas.ellipse(at, glm::vec2(size * 0.36f), "#ffc93a");
}

Canvas paintMeadowWall(glm::vec2 size) {
    Canvas canvas = blank(size, Paint("#d8f3ff", "#fbfdea"));
    canvas.ellipse(glm::vec2(0.8f, 0.2f) * size, {46, 46}, "#ffe48a", 2);
    waves(canvas, size, size.y * 0.42f, 26, 620, "#c6ecae", 0.1f);
    waves(canvas, size, size.y * 0.5f, 20, 480, "#aee093", 0.55f);
    waves(canvas, size, size.y * 0.6f, 8, 360, "#93d27a", 0.2f);
    const char* const petals[] = {"#ff9fb5", "#ffffff", "#c9a2f5", "#ff8a7a", "#fff0a8"};
    engine::Random random = randomOf(4);
    for (int i = 0; i < 22; ++i) {
        // Each flower stays within its own 22nd of the width, between 0.2 and 0.8 of it.
        // Neighbours are thus at least 0.4 of such a strip apart: 20 pixels on a wall of 1100.
        const glm::vec2 at(size.x * (static_cast<float>(i) + random.between(0.2f, 0.8f)) / 22,
                           size.y * random.between(0.52f, 0.62f));
        flower(canvas, at, random.between(13.f, 19.f), petals[i % std::size(petals)]);
    }
    // Has to follow the flowers, as it hides the stems that reach below its top.
    panel(canvas, size, Paint("#fffdf4", "#f4efdc"), "#d5cba8", Paint("#a8d98a", "#7fbf62"));
    return canvas;
}

Canvas paintMeadowFloor(glm::vec2 size) {
    constexpr int columns = 8, rows = 5;
    Canvas canvas = blank(size, "#f7f1dc");
    const glm::vec2 tile = size / glm::vec2(columns, rows);
    // Each tile is inset by 1.5 on all sides, so lines of 3 pixels of the ground show between
    // them.
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column)
            canvas.box(tile * glm::vec2(column, row) + 1.5f, tile - 3.f, 3,
                       (row + column) % 2 == 0 ? Paint("#cbe8b2", "#c0e0a5") : Paint("#fffcf0", "#f9f4e2"));
    return canvas;
}

// Under the stars

void star(Canvas& canvas, glm::vec2 at, float size, const char* color) {
    // The wide, faint glow lies under two thin crossed ellipses, which make the four rays, and a
    // small round core.
    canvas.ellipse(at, glm::vec2(size * 1.3f), Paint(color).faded(0.2f), size);
    canvas.ellipse(at, {size, size * 0.2f}, color);
    canvas.ellipse(at, {size * 0.2f, size}, color);
    canvas.ellipse(at, glm::vec2(size * 0.38f), color);
}

Canvas paintStarryWall(glm::vec2 size) {
    Canvas canvas = blank(size, Paint("#39407f", "#8578bd"));
    engine::Random random = randomOf(9);
    for (int i = 0; i < 90; ++i)
        canvas.ellipse({random.between(0.f, size.x), random.between(0.f, size.y * 0.66f)},
                       glm::vec2(random.between(1.2f, 2.6f)), Paint("#fff6d0").faded(random.between(0.5f, 1.f)));
    // Spread like the flowers of the meadow, one to each 16th of the width, which avoids clusters
    // and bare patches. Every third one is white.
    for (int i = 0; i < 16; ++i)
        star(
            canvas,
            {size.x * (static_cast<float>(i) + random.between(0.2f, 0.8f)) / 16, size.y * random.between(0.05f, 0.58f)},
            random.between(11.f, 20.f), i % 3 == 0 ? "#ffffff" : "#ffe28a");
    canvas.ellipse(glm::vec2(0.22f, 0.25f) * size, {58, 58}, Paint("#ffe9a3").faded(0.16f), 26);
    // Comes after the stars and covers those that lie too low.
    waves(canvas, size, size.y * 0.6f, 16, 520, "#6a62a8", 0.2f);
    panel(canvas, size, Paint("#6f6ab8", "#5f5aa6"), "#45417f", Paint("#ffdf8a", "#e0b04a"));
    return canvas;
}

Canvas paintStarryFloor(glm::vec2 size) {
    Canvas canvas = boards(size, 8, {"#8f86c9", "#867dc0", "#978ed0"}, "#4e478c", 0.5f);
    engine::Random random = randomOf(21);
    for (int i = 0; i < 26; ++i)
        star(canvas, {random.between(0.f, size.x), random.between(0.f, size.y)}, random.between(7.f, 13.f), "#c9c0f0");
    return canvas;
}

}  // namespace

// The list is built on the first call and lives until the program ends, so references to it stay
// valid. A new set needs just its two painters and an entry here.
const std::vector<Wallpaper>& wallpapers() {
    static const std::vector<Wallpaper> all{{"seaside", paintSeasideWall, paintSeasideFloor},
                                            {"meadow", paintMeadowWall, paintMeadowFloor},
                                            {"starry", paintStarryWall, paintStarryFloor}};
    return all;
}

}  // namespace tools

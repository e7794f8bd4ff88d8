// Paints the surfaces of the hospital and its garden: make_textures FOLDER

#include "engine/base/random.h"
#include "media/canvas.h"

#include <fmt/format.h>
#include <stb_image_write.h>

#include <cmath>
#include <filesystem>
#include <stdexcept>

using namespace tools;

namespace {

constexpr int boards = 7;

/// Warm boards that run from the back of a room to its front.
Canvas paintWoodenFloor(glm::vec2 size) {
    engine::Random random;
    random.seed(7);
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    const float width = size.x / boards;
    const char* const tones[] = {"#dcb283", "#d6aa7b", "#dfb789", "#d3a677"};
    for (int board = 0; board < boards; ++board) {
        const float left = width * static_cast<float>(board);
        // The first plank begins 0.1 to 0.9 of the height above the picture and is 0.9 of it long,
        // so no gap shows at the top. At a height of 512 it ends somewhere between 0 and 409.6,
        // which staggers the joints of neighbouring boards.
        float top = -size.y * random.between(0.1f, 0.9f);
        // Counting from the board's number starts neighbouring boards on different tones.
        for (int plank = board; top < size.y; ++plank) {
            const float length = size.y * 0.9f;
            canvas.box({left, top}, {width, length}, 0, tones[plank % std::size(tones)]);
            for (int line = 0; line < 7; ++line) {
                const glm::vec2 place(left + random.between(0.f, width), top + random.between(0.f, length));
                canvas.ellipse(place, {1.5f, random.between(40.f, 140.f)}, Paint("#9a6f46").faded(0.16f), 3);
            }
            canvas.box({left, top}, {width, 3}, 0, Paint("#8a6440").faded(0.5f), 2);
            top += length;
        }
        // The seam straddles the board's left edge, so half of it lies on the board before, which
        // must already be painted or it would cover that half.
        canvas.box({left - 1.5f, -10}, {3, size.y + 20}, 0, Paint("#8a6440").faded(0.55f), 2);
        canvas.box({left + 2.5f, -10}, {3, size.y + 20}, 0, Paint("#ffffff").faded(0.16f), 2);
    }
    return canvas;
}

/// Grass, mown in stripes, lighter towards the horizon.
Canvas paintLawn(glm::vec2 size) {
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    canvas.box({-9, 0}, size + glm::vec2(18, 0), 0, Paint("#b4e39a", "#86cb6f"));
    return canvas;
}

/// Tone on tone, to be tinted with the colour of a wall.
Canvas paintWallpaper(glm::vec2 size) {
    constexpr int stripes = 12;
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    const float width = size.x / stripes;
    // Each bar is half a stripe wide with a quarter stripe free on both sides, so the gap across
    // the picture's edge is as wide as the others when it repeats.
    for (int stripe = 0; stripe < stripes; ++stripe)
        canvas.box({width * (static_cast<float>(stripe) + 0.25f), -9}, {width / 2, size.y + 18}, 0, "#f8f8fa", 2);
    return canvas;
}

/// The slanted stripes of a place where nothing has been built yet.
Canvas paintBuildingSite(glm::vec2 size) {
    constexpr float stripe = 32;
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    // Each row is shifted one pixel further than the last, which makes the slant, and the shift
    // starts again after 64 rows. Row 10 has stripes from -54 to -22 and from 10 to 42. Starting
    // at -64 keeps the left edge covered at the largest shift. The pattern repeats without a seam
    // if both sides are multiples of 64, as 512 and 384 are.
    for (float y = 0; y < size.y; ++y)
        for (float x = -2 * stripe; x < size.x; x += 2 * stripe)
            canvas.box({x + std::fmod(y, 2 * stripe), y}, {stripe, 1}, 0, "#e9edf5");
    return canvas;
}

/// Slanted streaks of light. They go on at the edges, so that they can slide.
Canvas paintGlass(glm::vec2 size) {
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    canvas.box({-9, -9}, size + glm::vec2(18), 0, "#d9efff");
    // Row y moves the streaks y pixels to the right, and the copies a whole width apart fill in
    // what has left the picture. At 256 by 256 the first streak begins at 25.6 in row 0, and in
    // row 255 its left copy begins at 24.6, so bottom and top join. That needs a square picture.
    for (float y = 0; y < size.y; ++y)
        for (const glm::vec2 streak : {glm::vec2(0.1f, 0.16f), glm::vec2(0.32f, 0.05f)})
            for (float round = -1; round <= 1; ++round)
                canvas.box({(streak.x + round) * size.x + y, y}, {streak.y * size.x, 1}, 0,
                           Paint("#ffffff").faded(0.8f));
    return canvas;
}

/// Small waves that go on at the edges.
Canvas paintSea(glm::vec2 size) {
    engine::Random random;
    random.seed(3);
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    canvas.box({-9, -9}, size + glm::vec2(18), 0, "#7fcdf0");
    for (int wave = 0; wave < 40; ++wave) {
        const glm::vec2 place(random.between(0.f, size.x), random.between(0.f, size.y));
        const glm::vec2 radii(random.between(12.f, 34.f), random.between(1.f, 2.5f));
        // Nine copies, one picture size apart, let a wave that crosses an edge come in again at
        // the opposite one.
        for (float x = -1; x <= 1; ++x)
            for (float y = -1; y <= 1; ++y)
                canvas.ellipse(place + glm::vec2(x, y) * size, radii, Paint("#d8f3ff").faded(0.7f), 3);
    }
    return canvas;
}

/// A warning light in its two states, side by side.
Canvas paintBeacon(glm::vec2 size) {
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    // The halves overlap the outer edges by 9 pixels but meet exactly in the middle, so neither
    // state shows the other's colour.
    canvas.box({-9, -9}, {size.x / 2 + 9, size.y + 18}, 0, "#ff6a5a", 0);
    canvas.box({size.x / 2, -9}, {size.x / 2 + 9, size.y + 18}, 0, "#ffd0c8", 0);
    return canvas;
}

/// A piece of paper to throw, to be tinted.
Canvas paintPaper(glm::vec2 size) { return {static_cast<int>(size.x), static_cast<int>(size.y)}; }

// `size` must be the one the canvas was painted with, as it tells the writer how to read the
// pixels: four bytes each, with 0 for rows that follow without padding.
void save(const Canvas& canvas, glm::vec2 size, const std::filesystem::path& file) {
    if (!stbi_write_png(file.c_str(), static_cast<int>(size.x), static_cast<int>(size.y), 4, canvas.pixels().data(), 0))
        throw std::runtime_error("can't write " + file.string());
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 2) {
        fmt::print(stderr, "usage: make_textures FOLDER\n");
        return 2;
    }
    try {
        const std::filesystem::path folder = arguments[1];
        std::filesystem::create_directories(folder);
        save(paintWoodenFloor({1024, 512}), {1024, 512}, folder / "wooden_floor.png");
        save(paintLawn({4, 256}), {4, 256}, folder / "lawn.png");
        save(paintWallpaper({512, 16}), {512, 16}, folder / "wallpaper.png");
        save(paintBuildingSite({512, 384}), {512, 384}, folder / "building_site.png");
        save(paintGlass({256, 256}), {256, 256}, folder / "glass.png");
        save(paintSea({256, 256}), {256, 256}, folder / "sea.png");
        save(paintBeacon({64, 16}), {64, 16}, folder / "beacon.png");
        save(paintPaper({16, 16}), {16, 16}, folder / "paper.png");
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "make_textures: {}\n", error.what());
        return 1;
    }
}

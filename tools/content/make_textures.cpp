// Paints the surfaces of the hospital and its garden: make_textures FOLDER

#include "engine/base/random.h"
#include "media/canvas.h"
#include "textures/picture.h"
#include "textures/place_pictures.h"
#include "textures/surgery_pictures.h"
#include "textures/wallpapers.h"
#include "textures/wound_pictures.h"

#include <fmt/format.h>
#include <stb_image_write.h>

#include <cmath>
#include <filesystem>
#include <span>
#include <stdexcept>

using namespace tools;

namespace {

constexpr int boards = 7;

/// Warm boards that run from the back of a room to its front.
Canvas paintWoodenFloor(glm::vec2 size) {
    engine::Random random;
    // A fixed seed, so that each run paints the same floor.
    random.seed(7);
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    const float width = size.x / boards;
    const char* const tones[] = {"#dcb283", "#d6aa7b", "#dfb789", "#d3a677"};
    for (int board = 0; board < boards; ++board) {
        const float left = width * static_cast<float>(board);
        // Each board begins at another height above the picture, so the joints of neighbours don't
        // line up. With a height of 512 and a draw of 0.5, planks begin at -256 and 204.8, and the
        // next, at 665.6, ends the loop.
        float top = -size.y * random.between(0.1f, 0.9f);
        // Counting from the board's number gives neighbouring boards different tones to begin
        // with.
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
        // Painted after the planks, to lie over grain that reaches across the board's side. Both
        // lines go 10 pixels beyond the picture, so their ends don't show.
        canvas.box({left - 1.5f, -10}, {3, size.y + 20}, 0, Paint("#8a6440").faded(0.55f), 2);
        canvas.box({left + 2.5f, -10}, {3, size.y + 20}, 0, Paint("#ffffff").faded(0.16f), 2);
    }
    return canvas;
}

/// Grass, mown in stripes, lighter towards the horizon.
Canvas paintLawn(glm::vec2 size) {
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    // The box has exactly the height of the picture, so that its two colours span all of it; only
    // the sides reach beyond.
    canvas.box({-9, 0}, size + glm::vec2(18, 0), 0, Paint("#b4e39a", "#86cb6f"));
    return canvas;
}

/// Tone on tone, to be tinted with the colour of a wall.
Canvas paintWallpaper(glm::vec2 size) {
    constexpr int stripes = 12;
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    const float width = size.x / stripes;
    // A stripe takes the middle half of its twelfth and leaves a quarter free on either side. So
    // the gap across the picture's edge is as wide as the others when it is repeated.
    for (int stripe = 0; stripe < stripes; ++stripe)
        canvas.box({width * (static_cast<float>(stripe) + 0.25f), -9}, {width / 2, size.y + 18}, 0, "#f8f8fa", 2);
    return canvas;
}

/// The wall of a better room: panels below, paws above. Those of the best rooms are golden.
Canvas paintPanelledWall(glm::vec2 size, bool isRoyal) {
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    const float rail = size.y * 0.66f, step = size.x / 12;
    const char* const ink = isRoyal ? "#f8e4ae" : "#f1f1f6";
    // Odd rows are shifted by half a step. The thirteenth column is for the even rows: its paws
    // stand on the right edge, as those of the first stand on the left, and the two halves make a
    // whole when the wall is repeated.
    for (int row = 0; row < 8; ++row)
        for (int column = 0; column < 13; ++column) {
            const glm::vec2 at((static_cast<float>(column) + 0.5f * static_cast<float>(row % 2)) * step,
                               (static_cast<float>(row) + 0.5f) * step);
            canvas.ellipse(at, glm::vec2(step * 0.13f, step * 0.11f), ink, 1.5f);
            for (const float side : {-1.f, 0.f, 1.f})
                canvas.ellipse(at + glm::vec2(side * step * 0.14f, -step * (side == 0 ? 0.2f : 0.13f)),
                               glm::vec2(step * 0.055f), ink, 1.5f);
        }
    // Painted after the paws, to cover the rows that fall below the rail.
    canvas.box({-9, rail}, {size.x + 18, size.y}, 0, isRoyal ? Paint("#efe3ee", "#e6d8e8") : Paint("#ffffff"));
    const float width = size.x / 8;
    for (int panel = 0; panel < 8; ++panel) {
        // At a width of 1024 a panel has 128 pixels, of which about 15 stay free on either side,
        // as 0.12 + 0.76 + 0.12 is 1.
        const glm::vec2 corner(width * (static_cast<float>(panel) + 0.12f), rail + size.y * 0.07f),
            inner(width * 0.76f, size.y * 0.21f);
        canvas.box(corner, inner, 8, isRoyal ? "#d9b45f" : "#e8eaf2");
        // Smaller by 3 pixels on each side, so that the box beneath is left as a frame.
        canvas.box(corner + 3.f, inner - 6.f, 6, isRoyal ? Paint("#f3e8f2") : Paint("#fbfcff"));
    }
    // Comes last, as it covers the seam between the wall and the panels, from 6 pixels above the
    // rail to 8 below.
    canvas.box({-9, rail - 6}, {size.x + 18, 14}, 0,
               isRoyal ? Paint("#ffdf8a", "#d9a83f") : Paint("#ffffff", "#dfe3ee"));
    return canvas;
}

/// `pad` is half the height of the large pad, in pixels.
void paintPaw(Canvas& canvas, glm::vec2 at, float pad, const char* ink) {
    canvas.ellipse(at, {pad * 1.15f, pad}, ink, 1.5f);
    // Four toes in an arch. For a pad of 10, the outer ones stand 11.7 to the side and 10.5 up,
    // the inner ones 3.9 to the side and 16 up.
    for (const float side : {-1.5f, -0.5f, 0.5f, 1.5f})
        canvas.ellipse(at + glm::vec2(side * pad * 0.78f, -pad * (std::abs(side) > 1 ? 1.05f : 1.6f)),
                       {pad * 0.36f, pad * 0.46f}, ink, 1.5f);
}

/// What lies over the wallpaper of panels, as a tile that goes on at its own other side. `pad` as for `paintPaw`.
Picture paintPaws(int size, float pad) {
    // The pattern repeats after two steps in both directions, so the size must be a multiple of
    // 160, or the tile won't fit its own other side.
    constexpr float step = 80;
    // Roughly how far a point is from the edge of an ellipse: 0 on the edge, negative inside. For
    // a circle of radius 10, a point 15 from the centre gives (1.5 - 1) * 10 = 5.
    const auto oval = [](glm::vec2 p, glm::vec2 radii) {
        return (glm::length(p / radii) - 1) * std::min(radii.x, radii.y);
    };
    const auto paw = [&](glm::vec2 p) {
        // The least of the distances to the pad and the toes is the distance to the whole paw. The
        // proportions are those of paintPaw.
        float distance = oval(p, {pad * 1.15f, pad});
        for (const float side : {-1.5f, -0.5f, 0.5f, 1.5f}) {
            const glm::vec2 toe(side * pad * 0.78f, -pad * (std::abs(side) > 1 ? 1.05f : 1.6f));
            distance = std::min(distance, oval(p - toe, {pad * 0.36f, pad * 0.46f}));
        }
        return distance;
    };
    Picture picture(size, size);
    picture.fill(
        [&](glm::vec2 p) {
            // Finds the paw of this row that is nearest to the point. For (100, 90) the row is 1,
            // the shift 80 and the column 0, so the pad's centre is (80, 128). Other rows aren't
            // looked at, so a paw must fit into its own: with a pad of 11 the toes reach about 23
            // pixels up, and there are 48.
            const float row = std::floor(p.y / step), shift = std::fmod(row, 2.f) * step;
            const float column = std::round((p.x - shift) / (2 * step));
            return paw(p - glm::vec2(column * 2 * step + shift, (row + 0.6f) * step));
        },
        glm::vec3(0.24f, 0.35f, 0.59f), 0.055f, 1.5f);
    return picture;
}

/// What stands for the game in the desktop's bars.
Canvas paintIcon(glm::vec2 size) {
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    canvas.box(size * 0.03f, size * 0.94f, size.x * 0.24f, {"#ff8f80", "#ee6352"});
    // The pad stands below the middle because the toes reach about two pads above it. At 128
    // pixels the paw goes from about 27 to 101, with equal room above and below.
    paintPaw(canvas, size * glm::vec2(0.5f, 0.6f), size.x * 0.19f, "#ffffff");
    return canvas;
}

/// Large tiles; the polished ones have golden joints.
Canvas paintTiles(glm::vec2 size, bool isRoyal) {
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    constexpr int columns = 8, rows = 5;
    // Must come out square for square tiles: 1024 by 640 gives 128 by 128.
    const glm::vec2 tile = size / glm::vec2(columns, rows);
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const glm::vec2 corner = tile * glm::vec2(column, row);
            const bool isDark = (row + column) % 2 != 0;
            // The whole tile is first filled with the colour of the joints. The next box leaves
            // 1.5 pixels free on each side, so two neighbours make a joint of 3.
            canvas.box(corner, tile, 0, isRoyal ? "#e8c878" : "#dfe4ee");
            canvas.box(corner + 1.5f, tile - 3.f, 3,
                       isDark ? (isRoyal ? Paint("#ecdff3", "#e2d2ec") : Paint("#e6f1f7", "#dcebf3"))
                              : Paint("#ffffff", "#f7f8fc"));
        }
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
        // Each wave is painted nine times, shifted by the picture's size, so that what leaves at
        // one edge comes in at the opposite one. In a picture 256 wide, a wave at 250 that reaches
        // 30 to the side has a copy at -6, which fills the first 24 pixels.
        for (float x = -1; x <= 1; ++x)
            for (float y = -1; y <= 1; ++y)
                canvas.ellipse(place + glm::vec2(x, y) * size, radii, Paint("#d8f3ff").faded(0.7f), 3);
    }
    return canvas;
}

/// A warning light in its two states, side by side.
Canvas paintBeacon(glm::vec2 size) {
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    // The boxes reach beyond the picture on the outside but meet exactly in the middle, at 32 of
    // 64 pixels, so neither state spills into the other.
    canvas.box({-9, -9}, {size.x / 2 + 9, size.y + 18}, 0, "#ff6a5a", 0);
    canvas.box({size.x / 2, -9}, {size.x / 2 + 9, size.y + 18}, 0, "#ffd0c8", 0);
    return canvas;
}

/// A piece of paper to throw, to be tinted.
Canvas paintPaper(glm::vec2 size) { return {static_cast<int>(size.x), static_cast<int>(size.y)}; }

// Wants four bytes for each pixel, row after row without gaps; the 0 lets the library work out the
// length of a row from that.
void write(std::span<const std::uint8_t> pixels, glm::ivec2 size, const std::filesystem::path& file) {
    if (!stbi_write_png(file.c_str(), size.x, size.y, 4, pixels.data(), 0))
        throw std::runtime_error("can't write " + file.string());
}

/// Thin clouds in an otherwise clear sky, which goes on at the sides.
void saveHaze(glm::vec2 size, const std::filesystem::path& file) {
    engine::Random random;
    random.seed(5);
    Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
    // The clouds are painted in white on black, so that their brightness can be turned into
    // opacity below.
    canvas.box({-99, -99}, size + glm::vec2(198), 0, "#000000", 0);
    for (int cloud = 0; cloud < 9; ++cloud) {
        const glm::vec2 place(size.x * static_cast<float>(cloud) / 9, size.y * random.between(0.3f, 0.7f));
        for (int wisp = 0; wisp < 7; ++wisp) {
            const glm::vec2 shift(random.between(-70.f, 70.f), random.between(-14.f, 14.f));
            const glm::vec2 radii(random.between(30.f, 90.f), random.between(2.f, 7.f));
            // A copy on either side lets a wisp go on at the other edge. One is enough, since a
            // wisp's centre and its radius together reach at most 160 pixels from its cloud's
            // place, far less than the width.
            for (const float side : {-size.x, 0.f, size.x})
                canvas.ellipse(place + shift + glm::vec2(side, 0), radii, Paint("#ffffff").faded(0.2f), 16);
        }
    }
    // Its light is what is to be seen of it.
    std::vector<std::uint8_t> pixels(canvas.pixels().begin(), canvas.pixels().end());
    // Everything is grey here, so red stands for the brightness, and it must be read before it is
    // overwritten: 51, 51, 51 becomes white with an opacity of 51.
    for (std::size_t i = 0; i < pixels.size(); i += 4) {
        pixels[i + 3] = pixels[i];
        pixels[i] = pixels[i + 1] = pixels[i + 2] = 255;
    }
    write(pixels, size, file);
}

/// Light on glass: a broad and a narrow stripe aslant, which go on at the edges.
void saveGleam(int size, const std::filesystem::path& file) {
    std::vector<std::uint8_t> pixels;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            // Each row is the one above moved by a pixel, which sets the stripes aslant, and the
            // remainder makes them go on at the edges. At 128, sums from 0 to 20 give the broad
            // stripe and those from 29 to 35 the narrow one.
            const float across = static_cast<float>((x + y) % size) / static_cast<float>(size);
            const bool isLight = across < 0.16f || (across > 0.22f && across < 0.28f);
            // Clear pixels are white too, so that smoothing between them and the stripes brings in
            // no dark rim.
            pixels.insert(pixels.end(), {255, 255, 255, static_cast<std::uint8_t>(isLight ? 130 : 0)});
        }
    write(pixels, {size, size}, file);
}

// The size must be the one that the canvas was painted with, as the pixels are written by it
// alone. That is why it stands twice in the calls below.
void save(const Canvas& canvas, glm::vec2 size, const std::filesystem::path& file) {
    write(canvas.pixels(), size, file);
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 2) {
        fmt::print(stderr, "usage: make_textures FOLDER\n");
        return 2;
    }
    // The first picture that can't be written ends the run; those saved before it stay in the
    // folder.
    try {
        const std::filesystem::path folder = arguments[1];
        std::filesystem::create_directories(folder);
        save(paintWoodenFloor({1024, 512}), {1024, 512}, folder / "wooden_floor.png");
        save(paintLawn({4, 256}), {4, 256}, folder / "lawn.png");
        save(paintWallpaper({512, 16}), {512, 16}, folder / "wallpaper.png");
        for (const bool isRoyal : {false, true}) {
            const std::string finish = isRoyal ? "royal" : "fine";
            save(paintPanelledWall({1024, 576}, isRoyal), {1024, 576}, folder / ("wall_" + finish + ".png"));
            save(paintTiles({1024, 640}, isRoyal), {1024, 640}, folder / ("floor_" + finish + ".png"));
        }
        saveHaze({1024, 256}, folder / "haze.png");
        saveGleam(128, folder / "gleam.png");
        // The look becomes part of the file's name, so one called "fine" or "royal" would replace
        // the pictures saved above.
        for (const Wallpaper& wallpaper : wallpapers()) {
            save(wallpaper.paintWall({1024, 576}), {1024, 576}, folder / fmt::format("wall_{}.png", wallpaper.look));
            save(wallpaper.paintFloor({1024, 640}), {1024, 640}, folder / fmt::format("floor_{}.png", wallpaper.look));
        }
        paintPaws(320, 11).save(folder / "paws.png");
        save(paintIcon({128, 128}), {128, 128}, folder / "icon.png");
        save(paintSea({256, 256}), {256, 256}, folder / "sea.png");
        save(paintBeacon({64, 16}), {64, 16}, folder / "beacon.png");
        save(paintPaper({16, 16}), {16, 16}, folder / "paper.png");
        savePlacePictures(folder);
        saveWoundPictures(folder);
        saveSurgeryPictures(folder);
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "make_textures: {}\n", error.what());
        return 1;
    }
}

/*
 * Walks lines, bows and outlined circles pixel by pixel with a running error, and hands each pixel
 * to a small function that writes it. The line walkers take that function as a parameter, so one
 * walk can mix into the texture alone or also into the colours that the caller keeps. Bows hand
 * their last stretch to a line. Stamps and brushes share one loop, clipped to the texture. Nothing
 * lasts between calls but the texture and the spans passed in.
 */
#include "game/surgery/tissue/texture_draw.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <utility>

namespace game {
namespace {

int signTowards(std::int64_t from, std::int64_t to) { return from < to ? 1 : -1; }

bool isInside(const Texture& tex, int x, int y) { return x >= 0 && y >= 0 && x < tex.width() && y < tex.height(); }

/// Sets pixels to a colour.
auto fillerOf(Texture& tex, const Color& color) {
    return [&tex, pixel = toRgba8(color)](int x, int y) {
        if (isInside(tex, x, y)) tex.setPixel(x, y, pixel);
    };
}

// Doesn't test the bounds: the caller has done so, by isInside or by the clipping of forStamped.
void mixInto(Texture& tex, int x, int y, const Color& color, float weight) {
    tex.setPixel(x, y, toRgba8(TextureDraw::mergeColors(color, toColor(tex.pixel(x, y)), weight)));
}

/// Mixes a colour over the pixels of a texture.
auto mixerOf(Texture& tex, const Color& color) {
    return [&tex, color](int x, int y, float weight) {
        if (isInside(tex, x, y)) mixInto(tex, x, y, color, weight);
    };
}

/// The same by the colours that the caller keeps.
auto mixerOf(Texture& tex, const Color& color, std::span<Color> texPixels, int texWidth) {
    return [&tex, color, texPixels, texWidth](int x, int y, float weight) {
        if (!isInside(tex, x, y)) return;
        // Bounds are tested on the texture but the index uses texWidth, so both must have the same
        // width, and texPixels a colour for each pixel.
        Color& pixel = texPixels[static_cast<std::size_t>(y) * texWidth + x];
        pixel = TextureDraw::mergeColors(color, pixel, weight);
        tex.setPixel(x, y, toRgba8(pixel));
    };
}

/// `err` tells how far the line has strayed from its true way; each step along x or y corrects it.
template <class Mix>
void drawSmoothLine(int x0, int y0, int x1, int y1, const Mix& mixPixel) {
    const int dx = std::abs(x1 - x0), dy = std::abs(y1 - y0), sx = signTowards(x0, x1), sy = signTowards(y0, y1);
    const int ed = dx + dy == 0 ? 1 : static_cast<int>(std::sqrt(float(dx) * float(dx) + float(dy) * float(dy)));
    const auto weight = [&](int distance) { return 1 - static_cast<float>(distance) / static_cast<float>(ed); };
    int err = dx - dy;
    while (true) {
        // From (0, 0) to (4, 2), ed is 4. The first pixel gets weight 1; then the line runs midway
        // between two rows, so (1, 0) and (1, 1) get 0.5 each, and (2, 1) gets 1 again.
        mixPixel(x0, y0, weight(std::abs(err - dx + dy)));
        // Both tests below must see the state before either step, since one pass may step along x
        // and y.
        const int e2 = err, x2 = x0;
        if (2 * e2 >= -dx) {
            if (x0 == x1) break;
            if (e2 + dy < ed) mixPixel(x0, y0 + sy, weight(e2 + dy));
            err -= dy;
            x0 += sx;
        }
        if (2 * e2 <= dy) {
            if (y0 == y1) break;
            if (dx - e2 < ed) mixPixel(x2 + sx, y0, weight(dx - e2));
            err += dx;
            y0 += sy;
        }
    }
}

// Walks like the thin line, but runs sideways from its steps until the width is used up: along y
// on one side of a slanting line, along x on the other.
template <class Mix>
void drawWideLine(int x0, int y0, int x1, int y1, int wd, const Mix& mixPixel) {
    const int dx = std::abs(x1 - x0), dy = std::abs(y1 - y0), sx = signTowards(x0, x1), sy = signTowards(y0, y1);
    // An even width has no middle: a thin line, and one side of a wider one.
    const bool even = wd % 2 == 0, steep = dx < dy;
    if (even) {
        drawSmoothLine(x0, y0, x1, y1, mixPixel);
        // 4 becomes 7 and h 4: a level line gets three full rows beside the thin one, 4 in all.
        wd = 2 * wd - 1;
    }
    const float ed = dx + dy == 0 ? 1 : std::sqrt(float(dx) * float(dx) + float(dy) * float(dy));
    const auto h = static_cast<float>((wd + 1) / 2);
    // Full up to h - 1 pixels from the middle, then fading over one more. At a width of 3, h is 2:
    // 1 pixel away gives 1, and 1.5 gives 0.5.
    const auto weight = [&](int distance) {
        return 1 - std::max(0.f, static_cast<float>(std::abs(distance)) / ed - h + 1);
    };
    int err = dx - dy;
    while (true) {
        if (!even) mixPixel(x0, y0, weight(err - dx + dy));
        const int e2 = err, x2 = x0;
        if (2 * e2 >= -dx) {
            // Each further row adds dx to the distance. For a single point dx is 0 and e would
            // never grow; there the stop at y1 ends the run.
            for (int e = e2 + dy, y2 = y0; static_cast<float>(e) < ed * h && !(dy >= dx && y2 == y1); e += dx) {
                y2 += sy;
                if (!(even && steep)) mixPixel(x0, y2, weight(e));
            }
            if (x0 == x1) break;
            err -= dy;
            x0 += sx;
        }
        if (2 * e2 <= dy) {
            // For an even width just one of the two runs paints: this one on steep lines, the one
            // along y on the others.
            for (int e = dx - e2, xs = x2; static_cast<float>(e) < ed * h && !(dx >= dy && xs == x1); e += dy) {
                xs += sx;
                if (!even || steep) mixPixel(xs, y0, weight(e));
            }
            if (y0 == y1) break;
            err += dx;
            y0 += sy;
        }
    }
}

/// Where a bow stands, and how its way changes from pixel to pixel.
struct Bow {
    // x0, y0 is the pixel reached and x2, y2 the end. sx and sy hold distances at first, then the
    // direction of a step; xx, yy and xy tell how dx and dy change with each step.
    std::int64_t x0, y0, x2, y2, sx = 0, sy = 0, xx = 0, yy = 0, xy = 0;
    double dx = 0, dy = 0, err = 0;
    bool isDrawn = true, isStraight = false;

    Bow(int startX, int startY, int x1, int y1, int endX, int endY) : x0(startX), y0(startY), x2(endX), y2(endY) {
        sx = x2 - x1, sy = y2 - y1, xx = x0 - x1, yy = y0 - y1;
        // Cross product of the two legs, 0 when the points lie in a row: (0, 0), (2, 2), (4, 4)
        // give 0, while (0, 0), (3, 1), (4, 4) give -8.
        auto cur = static_cast<double>(xx * sy - yy * sx);
        if (yy * sy >= 0 && xx * sx >= 0) {
            isDrawn = false;
            return;
        }
        // The longer part comes first.
        if (sx * sx + sy * sy > xx * xx + yy * yy) {
            // Start and end change places, so the bow is walked backwards. Whoever draws it must
            // read the end from here, not from the points passed in.
            x2 = std::exchange(x0, sx + x1);
            y2 = std::exchange(y0, sy + y1);
            cur = -cur;
        }
        isStraight = cur == 0;
        if (isStraight) return;
        // The order counts: sx is first added as a distance, which makes xx equal x0 - 2 * x1 +
        // x2, and only then becomes a direction.
        xx += sx, sx = signTowards(x0, x2), xx *= sx;
        yy += sy, sy = signTowards(y0, y2), yy *= sy;
        xy = 2 * xx * yy, xx *= xx, yy *= yy;
        if (cur * static_cast<double>(sx * sy) < 0) xx = -xx, yy = -yy, xy = -xy, cur = -cur;
        dx = 4. * static_cast<double>(sy) * cur * static_cast<double>(x1 - x0) + static_cast<double>(xx - xy);
        dy = 4. * static_cast<double>(sx) * cur * static_cast<double>(y0 - y1) + static_cast<double>(yy - xy);
        xx *= 2, yy *= 2;
        err = dx + dy + static_cast<double>(xy);
    }
    bool isAtEnd() const { return x0 == x2 && y0 == y2; }
    // dy must change before it is added to err. The names stand crosswise: a step along x adds dy,
    // one along y adds dx.
    void stepAlongX() {
        x0 += sx;
        dx -= static_cast<double>(xy), dy += static_cast<double>(yy);
        err += dy;
    }
    void stepAlongY() {
        y0 += sy;
        dy -= static_cast<double>(xy), dx += static_cast<double>(xx);
        err += dx;
    }
};

/// Visits the part of a stamp that lies on the texture: `visit(x, y, column, row)`.
template <class Visit>
void forStamped(int x, int y, int stampWidth, int stampHeight, int texWidth, int texHeight, const Visit& visit) {
    // A stamp of 4 at x = 10 covers 8 to 11. One of 5 at x = 1 would begin at -1, so its first
    // visited pixel is 0, with column 1.
    const int left = x - stampWidth / 2, bottom = y - stampHeight / 2;
    for (int ty = std::max(bottom, 0); ty < std::min(bottom + stampHeight, texHeight); ++ty)
        for (int tx = std::max(left, 0); tx < std::min(left + stampWidth, texWidth); ++tx)
            visit(tx, ty, tx - left, ty - bottom);
}

// A width of 0 gives no rows, so nothing is visited and nothing divided by 0.
int rowsOf(std::size_t pixels, int width) { return width > 0 ? static_cast<int>(pixels) / width : 0; }

/// `colorAt` tells what the brush paints on a pixel, if anything.
template <class ColorAt>
void paintWithBrush(Texture& tex, int x, int y, std::span<const Color> texPixels, std::span<const Color> brushPixels,
                    int brushWidth, int texWidth, std::span<float> strongest, const ColorAt& colorAt) {
    forStamped(x, y, brushWidth, rowsOf(brushPixels.size(), brushWidth), texWidth, rowsOf(texPixels.size(), texWidth),
               [&](int tx, int ty, int column, int row) {
                   const float strength = brushPixels[static_cast<std::size_t>(row) * brushWidth + column].a;
                   const std::size_t place = static_cast<std::size_t>(ty) * texWidth + tx;
                   // After a touch of 0.5, one of 0.3 changes nothing, and one of 0.8 mixes afresh
                   // from texPixels instead of adding up. This needs one value in strongest for
                   // each pixel, 0 where untouched.
                   if (strength <= 0 || strength <= strongest[place]) return;
                   const Color* color = colorAt(place);
                   if (!color) return;
                   strongest[place] = strength;
                   tex.setPixel(tx, ty, toRgba8(TextureDraw::mergeColors(*color, texPixels[place], strength)));
               });
}

}  // namespace

void TextureDraw::DrawLine(Texture& tex, int x0, int y0, int x1, int y1, Color col) {
    const auto fill = fillerOf(tex, col);
    const int dx = std::abs(x1 - x0), dy = -std::abs(y1 - y0), sx = signTowards(x0, x1), sy = signTowards(y0, y1);
    int err = dx + dy;
    while (true) {
        fill(x0, y0);
        if (x0 == x1 && y0 == y1) break;
        // Taken once for both tests, so a pass can step along x and y together.
        const int e2 = 2 * err;
        if (e2 >= dy) err += dy, x0 += sx;
        if (e2 <= dx) err += dx, y0 += sy;
    }
}

void TextureDraw::DrawAALine(Texture& tex, int x0, int y0, int x1, int y1, Color col) {
    drawSmoothLine(x0, y0, x1, y1, mixerOf(tex, col));
}

void TextureDraw::DrawAALineColors(Texture& tex, int x0, int y0, int x1, int y1, Color col, std::span<Color> texPixels,
                                   int texWidth) {
    drawSmoothLine(x0, y0, x1, y1, mixerOf(tex, col, texPixels, texWidth));
}

void TextureDraw::DrawAALineWidth(Texture& tex, int x0, int y0, int x1, int y1, int wd, Color col) {
    drawWideLine(x0, y0, x1, y1, wd, mixerOf(tex, col));
}

void TextureDraw::DrawAALineWidthColors(Texture& tex, int x0, int y0, int x1, int y1, int wd, Color col,
                                        std::span<Color> texPixels, int texWidth) {
    drawWideLine(x0, y0, x1, y1, wd, mixerOf(tex, col, texPixels, texWidth));
}

void TextureDraw::drawQuadBezierSeg(Texture& tex, int x0, int y0, int x1, int y1, int x2, int y2, Color col) {
    Bow bow(x0, y0, x1, y1, x2, y2);
    if (!bow.isDrawn) return;
    const auto fill = fillerOf(tex, col);
    if (!bow.isStraight) {
        do {
            fill(static_cast<int>(bow.x0), static_cast<int>(bow.y0));
            if (bow.isAtEnd()) return;
            // Decided before the step along x, which changes err and dx.
            const bool stepsAlongY = bow.err < bow.dx;
            if (2 * bow.err > bow.dy) bow.stepAlongX();
            if (stepsAlongY) bow.stepAlongY();
        } while (bow.dy < bow.dx);
    }
    // Takes over once dy has caught up with dx, and for straight bows from the start. The pixel
    // reached isn't painted yet, so the line begins on it.
    DrawLine(tex, static_cast<int>(bow.x0), static_cast<int>(bow.y0), static_cast<int>(bow.x2),
             static_cast<int>(bow.y2), col);
}

void TextureDraw::drawQuadBezierSegAA(Texture& tex, int x0, int y0, int x1, int y1, int x2, int y2, Color col) {
    Bow bow(x0, y0, x1, y1, x2, y2);
    if (!bow.isDrawn) return;
    const auto mixPixel = mixerOf(tex, col);
    if (!bow.isStraight) {
        do {
            const double xy = static_cast<double>(bow.xy), one = bow.dx + xy, other = -xy - bow.dy;
            const auto c = static_cast<float>(std::min(one, other)), e = static_cast<float>(std::max(one, other));
            // Nears the length of the slope without a root: 3 and 4 give 4.99 instead of 5. It is
            // worked out for each pixel, since dx and dy change along a bow.
            const float reach = e + 2 * e * c * c / (4 * e * e + c * c);
            const auto weight = [&](double distance) { return 1 - static_cast<float>(std::abs(distance)) / reach; };
            const int x = static_cast<int>(bow.x0), y = static_cast<int>(bow.y0);
            mixPixel(x, y, weight(bow.err - bow.dx - bow.dy - xy));
            if (bow.isAtEnd()) return;
            // Kept from before the step along x, for the neighbour beside the old pixel.
            const double beside = bow.dx - bow.err;
            const bool stepsAlongY = bow.err < bow.dx;
            if (2 * bow.err + bow.dx > 0) {
                if (bow.err - bow.dy < e) mixPixel(x, y + static_cast<int>(bow.sy), weight(bow.err - bow.dy));
                bow.stepAlongX();
            }
            if (stepsAlongY) {
                if (beside < e) mixPixel(x + static_cast<int>(bow.sx), static_cast<int>(bow.y0), weight(beside));
                bow.stepAlongY();
            }
        } while (bow.dy < bow.dx);
    }
    DrawAALine(tex, static_cast<int>(bow.x0), static_cast<int>(bow.y0), static_cast<int>(bow.x2),
               static_cast<int>(bow.y2), col);
}

void TextureDraw::drawQuadBezierSegAAWidth(Texture& tex, int x0, int y0, int x1, int y1, int x2, int y2, Color col) {
    // The bow and its copies one pixel to each side. Where they overlap the colour grows denser:
    // mixing twice by 0.5 leaves a quarter of the old one.
    constexpr std::pair<int, int> shifts[] = {{0, 0}, {1, 0}, {-1, 0}, {0, 1}, {0, -1}};
    for (const auto& [x, y] : shifts) drawQuadBezierSegAA(tex, x0 + x, y0 + y, x1 + x, y1 + y, x2 + x, y2 + y, col);
}

void TextureDraw::drawCircle(Texture& tex, int xm, int ym, int r, Color col) {
    const auto fill = fillerOf(tex, col);
    // One quarter is walked and turned into the other three. It stops before x is 0, as that pixel
    // begins the next quarter; r 1 paints the four neighbours of the middle, r 0 nothing.
    for (int x = -r, y = 0, err = 2 - 2 * r; x < 0;) {
        fill(xm - x, ym + y);
        fill(xm - y, ym - x);
        fill(xm + x, ym - y);
        fill(xm + y, ym + x);
        const int before = err;
        if (before <= y) err += 2 * ++y + 1;
        if (before > x || err > y) err += 2 * ++x + 1;
    }
}

void TextureDraw::drawFillCircle(Texture& tex, int xm, int ym, int r, Color col) {
    const auto fill = fillerOf(tex, col);
    // Pixels exactly r away are left out: r 1 fills only the middle, r 2 a block of 3 by 3.
    for (int i = -r; i < r; ++i)
        for (int j = -r; j < r; ++j)
            if (i * i + j * j < r * r) fill(xm + j, ym + i);
}

void TextureDraw::drawTexture(Texture& tex, int x, int y, const Texture& drawTexture, bool rotateX, bool rotateY) {
    const int width = drawTexture.width(), height = drawTexture.height();
    forStamped(x, y, width, height, tex.width(), tex.height(), [&](int tx, int ty, int column, int row) {
        const Color over =
            toColor(drawTexture.pixel(rotateX ? width - 1 - column : column, rotateY ? height - 1 - row : row));
        if (over.a > 0) mixInto(tex, tx, ty, over, over.a);
    });
}

void TextureDraw::drawTextureInPosColors(Texture& tex, int x, int y, std::span<Color> texPixels,
                                         std::span<const Color> overTexturePixels, int texWidth, int overTexWidth,
                                         bool rotateX, bool rotateY) {
    const int height = rowsOf(overTexturePixels.size(), overTexWidth);
    forStamped(x, y, overTexWidth, height, texWidth, rowsOf(texPixels.size(), texWidth),
               [&](int tx, int ty, int column, int row) {
                   if (rotateX) column = overTexWidth - 1 - column;
                   if (rotateY) row = height - 1 - row;
                   const Color& over = overTexturePixels[static_cast<std::size_t>(row) * overTexWidth + column];
                   if (over.a <= 0) return;
                   Color& pixel = texPixels[static_cast<std::size_t>(ty) * texWidth + tx];
                   pixel = mergeColors(over, pixel, over.a);
                   tex.setPixel(tx, ty, toRgba8(pixel));
               });
}

void TextureDraw::drawTextureFromPos(Texture& tex, int lastTextureX, int newTextureX, const Texture& drawTexture) {
    // Both given columns are included, so equal values copy one, and a way back copies none.
    // Pixels with any opacity are copied whole, not mixed.
    const int end = std::min({newTextureX + 1, tex.width(), drawTexture.width()});
    for (int y = 0; y < std::min(tex.height(), drawTexture.height()); ++y)
        for (int x = std::max(lastTextureX, 0); x < end; ++x)
            if (const Rgba8 over = drawTexture.pixel(x, y); over.a > 0) tex.setPixel(x, y, over);
}

void TextureDraw::drawTextureInPosWithBrush(Texture& tex, int x, int y, const Texture& drawTexture,
                                            const Texture& brush) {
    forStamped(x, y, brush.width(), brush.height(), std::min(tex.width(), drawTexture.width()),
               std::min(tex.height(), drawTexture.height()), [&](int tx, int ty, int column, int row) {
                   // Touches aren't remembered: each mixes into what the texture holds by then, so
                   // two of 0.5 reach 0.75 of the new look.
                   const float strength = toColor(brush.pixel(column, row)).a;
                   const Color over = toColor(drawTexture.pixel(tx, ty));
                   if (strength > 0 && over.a > 0) mixInto(tex, tx, ty, over, strength);
               });
}

void TextureDraw::drawTextureInPosWithBrushColors(Texture& tex, int x, int y, std::span<const Color> texPixels,
                                                  std::span<const Color> brushPixels,
                                                  std::span<const Color> drawTexturePixels, int brushWidth,
                                                  int texWidth, std::span<float> paintAlphas) {
    paintWithBrush(tex, x, y, texPixels, brushPixels, brushWidth, texWidth, paintAlphas,
                   [&](std::size_t place) -> const Color* {
                       const Color& color = drawTexturePixels[place];
                       // Null leaves the pixel and its strongest touch as they are.
                       return color.a > 0 && !areColorsEqual(color, texPixels[place]) ? &color : nullptr;
                   });
}

void TextureDraw::drawColorInPosWithBrushColors(Texture& tex, int x, int y, std::span<const Color> texPixels,
                                                std::span<const Color> brushPixels, Color drawColor, int brushWidth,
                                                int texWidth, std::span<float> _maskAlphas) {
    paintWithBrush(tex, x, y, texPixels, brushPixels, brushWidth, texWidth, _maskAlphas,
                   [&](std::size_t) { return &drawColor; });
}

void TextureDraw::drawColorAreaInPosColors(Texture* tex, int x, int y, int overTextureSize, std::span<Color> texPixels,
                                           Color overTextureColor, int texWidth) {
    const auto differs = [&](const Color& color) {
        const float r = color.r - overTextureColor.r, g = color.g - overTextureColor.g,
                    b = color.b - overTextureColor.b, a = color.a - overTextureColor.a;
        // Colours closer than 0.00001 count as equal and are skipped, on the texture too: a pixel
        // filled earlier without a texture isn't set by a later call with one.
        return r * r + g * g + b * b + a * a >= 1e-10f;
    };
    forStamped(x, y, overTextureSize, overTextureSize, texWidth, rowsOf(texPixels.size(), texWidth),
               [&](int tx, int ty, int, int) {
                   Color& pixel = texPixels[static_cast<std::size_t>(ty) * texWidth + tx];
                   if (!differs(pixel)) return;
                   pixel = overTextureColor;
                   if (tex) tex->setPixel(tx, ty, toRgba8(overTextureColor));
               });
}

}  // namespace game

#pragma once

#include "engine/render/texture.h"
#include "game/core/game.h"

#include <span>

namespace game {

/// Draws lines, circles and stamps onto a texture, pixel by pixel. What would lie outside of it is left out.
///
/// The forms that end in `Colors` don't read the texture but `texPixels`, its colours in rows from the bottom up, which
/// the caller took once (`Texture::colors`). Lines and overlay stamps also write there, so they build up; brushes
/// don't: they mix from the look before painting, each pixel by the strongest touch so far, which `paintAlphas` keeps.
/// Stamps lie with their centre at (x, y).
class TextureDraw {
public:
    static void DrawLine(Texture& tex, int x0, int y0, int x1, int y1, Color col);
    /// A line with smooth edges, as everything has with `AA` in its name.
    static void DrawAALine(Texture& tex, int x0, int y0, int x1, int y1, Color col);
    static void DrawAALineColors(Texture& tex, int x0, int y0, int x1, int y1, Color col, std::span<Color> texPixels,
                                 int texWidth);
    /// A line that is `wd` pixels wide.
    static void DrawAALineWidth(Texture& tex, int x0, int y0, int x1, int y1, int wd, Color col);
    static void DrawAALineWidthColors(Texture& tex, int x0, int y0, int x1, int y1, int wd, Color col,
                                      std::span<Color> texPixels, int texWidth);

    /// A bow from the first point towards the second to the third. It may not turn back along x or y.
    static void drawQuadBezierSeg(Texture& tex, int x0, int y0, int x1, int y1, int x2, int y2, Color col);
    static void drawQuadBezierSegAA(Texture& tex, int x0, int y0, int x1, int y1, int x2, int y2, Color col);
    static void drawQuadBezierSegAAWidth(Texture& tex, int x0, int y0, int x1, int y1, int x2, int y2, Color col);
    static void drawCircle(Texture& tex, int xm, int ym, int r, Color col);
    static void drawFillCircle(Texture& tex, int xm, int ym, int r, Color col);

    /// Lays a picture over the texture, mirrored if wanted.
    static void drawTexture(Texture& tex, int x, int y, const Texture& drawTexture, bool rotateX, bool rotateY);
    static void drawTextureInPosColors(Texture& tex, int x, int y, std::span<Color> texPixels,
                                       std::span<const Color> overTexturePixels, int texWidth, int overTexWidth,
                                       bool rotateX, bool rotateY);
    /// Copies the columns from `lastTextureX` to `newTextureX`, for a picture that comes in from one side.
    static void drawTextureFromPos(Texture& tex, int lastTextureX, int newTextureX, const Texture& drawTexture);

    /// Reveals another look, a picture of the texture's size, where the brush goes.
    static void drawTextureInPosWithBrush(Texture& tex, int x, int y, const Texture& drawTexture, const Texture& brush);
    static void drawTextureInPosWithBrushColors(Texture& tex, int x, int y, std::span<const Color> texPixels,
                                                std::span<const Color> brushPixels,
                                                std::span<const Color> drawTexturePixels, int brushWidth, int texWidth,
                                                std::span<float> paintAlphas);
    static void drawColorInPosWithBrushColors(Texture& tex, int x, int y, std::span<const Color> texPixels,
                                              std::span<const Color> brushPixels, Color drawColor, int brushWidth,
                                              int texWidth, std::span<float> _maskAlphas);
    /// Fills a square; without a texture only in `texPixels`.
    static void drawColorAreaInPosColors(Texture* tex, int x, int y, int overTextureSize, std::span<Color> texPixels,
                                         Color overTextureColor, int texWidth);

    /// `colorOrigin` keeps its opacity; that of `colorOver` plays no part.
    static constexpr Color mergeColors(const Color& colorOver, const Color& colorOrigin, float alpha) {
        return mix(colorOrigin, colorOver, alpha).withAlpha(colorOrigin.a);
    }
    static constexpr bool areColorsEqual(const Color& first, const Color& second) { return first == second; }
};

}  // namespace game

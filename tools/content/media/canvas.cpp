/*
 * Draws smooth shapes and sprites into an opaque RGBA picture. Shapes are given as a signed
 * distance, negative inside, which one shared loop turns into soft coverage; sprites are sampled
 * backwards, from picture pixel to sprite pixel. Both clip to the picture first and then end in
 * the same blend, which expects colours already multiplied by their opacity. Later drawings cover
 * earlier ones, so the order of calls matters, while enlarging overwrites the whole picture.
 */
#include "media/canvas.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

Paint::Paint(std::string_view topHtml, std::string_view bottomHtml)
    : top(engine::parseColor(topHtml).value()), bottom(engine::parseColor(bottomHtml).value()) {}

// Only the opacity changes: a paint's colours are not multiplied by it until they are drawn.
Paint Paint::faded(float opacity) const {
    Paint paint = *this;
    paint.top.a *= opacity;
    paint.bottom.a *= opacity;
    return paint;
}

void Canvas::box(glm::vec2 corner, glm::vec2 size, float radius, const Paint& paint, float softness) {
    const glm::vec2 half = size / 2.f, centre = corner + half;
    // A larger radius would turn the corners inside out; capped at half the shorter side, it gives
    // a capsule.
    const float round = std::min({radius, half.x, half.y});
    shape(corner, corner + size, paint, softness, [=](glm::vec2 point) {
        const glm::vec2 beyond = glm::abs(point - centre) - half + round;
        return glm::length(glm::max(beyond, 0.f)) + std::min(std::max(beyond.x, beyond.y), 0.f) - round;
    });
}

void Canvas::ellipse(glm::vec2 centre, glm::vec2 radii, const Paint& paint, float softness) {
    // The distance is measured by the smaller radius, so an edge fades over more pixels along the
    // longer axis. Radii of 40 and 10 with a softness of 2 reach 48 and 12. Neither radius may be
    // zero.
    const glm::vec2 reach = radii * (1 + softness / std::min(radii.x, radii.y));
    shape(centre - reach, centre + reach, paint, softness,
          [=](glm::vec2 point) { return (glm::length((point - centre) / radii) - 1) * std::min(radii.x, radii.y); });
}

void Canvas::sprite(const Sprite& sprite, const Placing& pose) {
    // The scale is divided by below, so zero must not get past here.
    if (pose.opacity <= 0 || pose.scale.x <= 0 || pose.scale.y <= 0) return;
    const glm::vec2 right(std::cos(pose.tilt), std::sin(pose.tilt)), down(-right.y, right.x);
    const glm::vec2 size = glm::vec2(sprite.width, sprite.height) * pose.scale;
    const glm::vec2 across = glm::abs(right) * size.x / 2.f, along = glm::abs(down) * size.y;
    const auto pixel = [&](int x, int y) {
        if (x < 0 || y < 0 || x >= sprite.width || y >= sprite.height) return glm::vec4(0);
        const engine::Rgba8& at = sprite.pixels[static_cast<std::size_t>(y) * sprite.width + x];
        return glm::vec4(at.r, at.g, at.b, at.a) / 255.f;
    };

    // The height's sideways reach counts on both sides because a tilt may lean either way; the
    // extra pixel leaves room for the blended edge.
    const glm::vec2 first = pose.foot - across - along - 1.f, last = pose.foot + across + glm::vec2(along.x, 0) + 1.f;
    const int left = std::max(0, static_cast<int>(first.x)), top = std::max(0, static_cast<int>(first.y));
    const int end = std::min(width_, static_cast<int>(last.x) + 1),
              bottom = std::min(height_, static_cast<int>(last.y) + 1);
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < end; ++x) {
            const glm::vec2 offset = glm::vec2(x + 0.5f, y + 0.5f) - pose.foot;
            glm::vec2 at = glm::vec2(glm::dot(offset, right), glm::dot(offset, down)) / pose.scale;
            if (pose.mirrored) at.x = -at.x;
            // Moves the origin from the foot to the centre of the upper left pixel. For a 4 by 4
            // sprite with its foot at (10, 10), untilted and unscaled, picture pixel (8, 6) is
            // offset by (-1.5, -3.5) and lands on exactly (0, 0).
            at += glm::vec2(sprite.width / 2.f, sprite.height) - 0.5f;
            if (at.x <= -1 || at.y <= -1 || at.x >= sprite.width || at.y >= sprite.height) continue;
            // Places between -1 and 0 must round down to -1, where the pixel is clear; a bare cast
            // would give 0 and harden the edge.
            const int column = static_cast<int>(std::floor(at.x)), row = static_cast<int>(std::floor(at.y));
            const glm::vec2 part = at - glm::vec2(column, row);
            const glm::vec4 upper = glm::mix(pixel(column, row), pixel(column + 1, row), part.x);
            const glm::vec4 lower = glm::mix(pixel(column, row + 1), pixel(column + 1, row + 1), part.x);
            blend(x, y, glm::mix(upper, lower, part.y) * pose.opacity);
        }
}

void Canvas::enlarge(const Canvas& other, glm::vec2 corner, float step) {
    // Places in 1/256 of a pixel: this runs for each pixel of each picture of a film.
    const auto place = [step](int at, float from, int size) {
        // The upper limit keeps the right and lower neighbours inside the source: 100 pixels allow
        // at most 25343, which is column 98 and 255/256 towards 99. The source needs at least two
        // pixels each way.
        return std::clamp(static_cast<int>((from + (static_cast<float>(at) + 0.5f) * step - 0.5f) * 256), 0,
                          (size - 1) * 256 - 1);
    };
    std::vector<int> columns;
    for (int x = 0; x < width_; ++x) columns.push_back(place(x, corner.x, other.width_));
    for (int y = 0; y < height_; ++y) {
        const int row = place(y, corner.y, other.height_), down = row % 256;
        const std::uint8_t* upper = &other.pixels_[4 * static_cast<std::size_t>(row / 256) * other.width_];
        const std::uint8_t* lower = upper + 4 * static_cast<std::size_t>(other.width_);
        std::uint8_t* pixel = &pixels_[4 * static_cast<std::size_t>(y) * width_];
        for (const int column : columns) {
            const int at = 4 * (column / 256), right = column % 256;
            for (int part = at; part < at + 4; ++part)
                *pixel++ =
                    static_cast<std::uint8_t>(((upper[part] * (256 - right) + upper[part + 4] * right) * (256 - down) +
                                               (lower[part] * (256 - right) + lower[part + 4] * right) * down) >>
                                              16);
        }
    }
}

template <class Distance>
void Canvas::shape(glm::vec2 from, glm::vec2 to, const Paint& paint, float softness, Distance distance) {
    const int left = std::max(0, static_cast<int>(from.x - softness)),
              top = std::max(0, static_cast<int>(from.y - softness));
    const int end = std::min(width_, static_cast<int>(to.x + softness) + 2),
              bottom = std::min(height_, static_cast<int>(to.y + softness) + 2);
    for (int y = top; y < bottom; ++y) {
        const engine::Color color = mix(paint.top, paint.bottom, std::clamp((y - from.y) / (to.y - from.y), 0.f, 1.f));
        for (int x = left; x < end; ++x) {
            // Coverage is one half on the outline itself. With a softness of 4, it is full 2
            // pixels inside, a quarter 1 pixel outside and nothing from 2 pixels on. The softness
            // must be above zero.
            const float cover = std::clamp(0.5f - distance({x + 0.5f, y + 0.5f}) / softness, 0.f, 1.f);
            if (cover > 0) blend(x, y, glm::vec4(color.r, color.g, color.b, 1) * color.a * cover);
        }
    }
}

// Callers must clip, as the place isn't checked here. The picture's own opacity is left at 255.
void Canvas::blend(int x, int y, glm::vec4 premultiplied) {
    std::uint8_t* pixel = &pixels_[4 * (static_cast<std::size_t>(y) * width_ + x)];
    for (int channel = 0; channel < 3; ++channel)
        pixel[channel] = static_cast<std::uint8_t>(
            std::min(255.f, pixel[channel] * (1 - premultiplied.a) + premultiplied[channel] * 255 + 0.5f));
}

Sprite makeSprite(const engine::FontSet& fonts, std::string_view text, float size) {
    const engine::FontSet::Glyph glyph = fonts.shape(text).at(0);
    const engine::FontSet::Bitmap bitmap = fonts.draw(glyph.font, glyph.index, size, 0);
    Sprite sprite{bitmap.width,
                  bitmap.height,
                  {},
                  static_cast<float>(bitmap.left),
                  static_cast<float>(bitmap.bottom + bitmap.height),
                  glyph.advance * size};
    // The font's bitmap starts with its lowest row, a sprite with its highest.
    for (int y = bitmap.height - 1; y >= 0; --y) {
        const auto row = bitmap.pixels.begin() + static_cast<std::ptrdiff_t>(y) * bitmap.width;
        sprite.pixels.insert(sprite.pixels.end(), row, row + bitmap.width);
    }
    return sprite;
}

Sprite silhouette(Sprite sprite, std::string_view html) {
    const engine::Color color = engine::parseColor(html).value();
    for (engine::Rgba8& pixel : sprite.pixels) {
        // Stays on the scale of 0 to 255, so the colours below come out multiplied by it: a pixel
        // opacity of 128 under a half clear colour gives 64, and a red of 0.5 then gives 32.
        const float opacity = pixel.a * color.a;
        pixel = {static_cast<std::uint8_t>(color.r * opacity), static_cast<std::uint8_t>(color.g * opacity),
                 static_cast<std::uint8_t>(color.b * opacity), static_cast<std::uint8_t>(opacity)};
    }
    return sprite;
}

}  // namespace tools

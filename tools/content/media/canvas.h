#pragma once

#include "engine/base/color.h"
#include "engine/render/font_set.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace tools {

/// A colour at the top of a shape that runs into another at its bottom.
struct Paint {
    engine::Color top, bottom;
    Paint(std::string_view html) : Paint(html, html) {}
    Paint(const char* html) : Paint(html, html) {}
    Paint(std::string_view topHtml, std::string_view bottomHtml);
    Paint faded(float opacity) const;
};

/// A picture with see-through parts, such as an emoji or a letter.
struct Sprite {
    int width = 0, height = 0;
    /// Rows from the top down, colours multiplied by their opacity.
    std::vector<engine::Rgba8> pixels;
    /// From the pen's position to the left edge, and from the line up to the top edge.
    float left = 0, top = 0;
    /// To the next letter.
    float advance = 0;
};

/// How a sprite stands in the picture: `foot` is the middle of its lower edge.
struct Placing {
    glm::vec2 foot{};
    glm::vec2 scale{1, 1};
    /// Clockwise around the foot, in radians.
    float tilt = 0;
    bool mirrored = false;
    float opacity = 1;
};

/// Draws smooth shapes and sprites; positions are pixels from the upper left corner.
class Canvas {
public:
    Canvas(int width, int height) : width_(width), height_(height), pixels_(4 * width * height, 255) {}

    /// Edges fade over `softness` pixels; a large one makes shadows and clouds.
    void box(glm::vec2 corner, glm::vec2 size, float radius, const Paint& paint, float softness = 1);
    void ellipse(glm::vec2 centre, glm::vec2 radii, const Paint& paint, float softness = 1);
    void sprite(const Sprite& sprite, const Placing& pose);
    /// Fills this picture with a part of a larger one: from a corner on, with a step from pixel to pixel.
    void enlarge(const Canvas& other, glm::vec2 corner, float step);

    std::span<const std::uint8_t> pixels() const { return pixels_; }

private:
    template <class Distance>
    void shape(glm::vec2 from, glm::vec2 to, const Paint& paint, float softness, Distance distance);
    void blend(int x, int y, glm::vec4 premultiplied);

    int width_, height_;
    std::vector<std::uint8_t> pixels_;
};

/// Draws one emoji or letter at this height of type.
Sprite makeSprite(const engine::FontSet& fonts, std::string_view text, float size);
/// The sprite's outline filled with one colour, for shadows.
Sprite silhouette(Sprite sprite, std::string_view html);

}  // namespace tools

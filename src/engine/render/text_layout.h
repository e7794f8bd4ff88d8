#pragma once

#include "engine/base/color.h"
#include "engine/base/enums.h"
#include "engine/render/glyph_atlas.h"

#include <glm/vec2.hpp>

#include <limits>
#include <optional>
#include <string_view>
#include <vector>

namespace engine {

NAMED_ENUM(HorizontalAlign, Left, Center, Right)
NAMED_ENUM(VerticalAlign, Top, Middle, Bottom)
/// What happens to a text that is too large for its box.
NAMED_ENUM(TextOverflow, Show, Ellipsis, Shrink)

struct TextStyle {
    /// Height of the type, in the units of the canvas.
    float size = 20;
    Color color = Color::black();
    HorizontalAlign horizontal = HorizontalAlign::Left;
    VerticalAlign vertical = VerticalAlign::Middle;
    bool wrap = false;
    TextOverflow overflow = TextOverflow::Show;
    /// `Shrink` goes no further than this size, and then cuts with an ellipsis.
    float smallestSize = 8;
    float lineSpacing = 1;
    /// Off for what players have typed: tags then are plain text.
    bool richText = true;
    /// Screen pixels to one unit: glyphs are made for this, so that they are crisp.
    float pixelsPerUnit = 1;
};

/// A text set into its box, ready for `UiBatch::text`. Positions count from the bottom left corner of the box.
struct TextLayout {
    struct Glyph {
        GlyphId id;
        glm::vec2 position, size;
        Color color;
        /// The colour runs from `color` at the top to this at the bottom.
        std::optional<Color> bottomColor = std::nullopt;
        /// An emoji, which has colours of its own.
        bool isPicture = false;
    };
    std::vector<Glyph> glyphs;
    /// Room that the lines take up.
    glm::vec2 size{0, 0};
    int lineCount = 0;
    /// Size of the type after shrinking.
    float fontSize = 0;
    /// An ellipsis stands for a part of the text.
    bool shortened = false;
    float pixelsPerUnit = 1;
};

/// Sets a text into a box of this size.
///
/// The tags `<color=#RRGGBBAA>`, `<color=yellow>` and `<size=20>` hold up to their closing tag; `<b>` and `<i>` change
/// nothing; other angle brackets are plain text. Emoji show as pictures.
TextLayout layoutText(std::string_view text, const TextStyle& style, glm::vec2 box);

/// Room that the text takes; a finite `width` matters where the style wraps.
glm::vec2 measureText(std::string_view text, const TextStyle& style,
                      float width = std::numeric_limits<float>::infinity());

}  // namespace engine

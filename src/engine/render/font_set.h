#pragma once

#include "engine/render/texture.h"

#include <memory>
#include <string_view>
#include <vector>

namespace engine {

/// The game's typeface and the fonts that fill its gaps, emoji pictures above all.
class FontSet {
public:
    /// A glyph in a run of text. Lengths count in heights of the type.
    struct Glyph {
        int font;
        unsigned index;
        /// Byte of the text where the glyph's characters begin.
        std::size_t textOffset;
        float advance;
        float x, y;
        /// See `readingLevels`.
        std::uint8_t level;
    };

    struct Bitmap {
        int width = 0, height = 0;
        /// Lower left corner against the pen's position.
        int left = 0, bottom = 0;
        /// Rows from the bottom up, colours multiplied by their opacity.
        std::vector<Rgba8> pixels;
    };

    /// Throws std::runtime_error when the fonts are not installed.
    FontSet();
    ~FontSet();

    /// In the order in which the text is read.
    std::vector<Glyph> shape(std::string_view text) const;
    Bitmap draw(int font, unsigned glyphIndex, float pixelSize, float shift) const;
    /// Whether a font's glyphs are pictures with colours of their own.
    bool isPictures(int font) const;

    /// Height above and depth below the line that every text keeps free, in heights of the type.
    float ascent() const;
    float descent() const;

private:
    struct Font;
    int fontFor(std::string_view cluster) const;
    int addFontWith(char32_t character) const;

    /// Grows when a character asks for one more, as those of a name in another script do.
    mutable std::vector<std::unique_ptr<Font>> fonts_;
};

}  // namespace engine

#pragma once

#include "engine/base/rect.h"
#include "engine/base/service.h"
#include "engine/render/texture.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>

namespace engine {

class FontSet;

/// A glyph or an emoji picture at one size. It stays valid for the whole run.
enum class GlyphId : std::uint32_t {};

/// The one texture that holds all glyphs and emoji pictures, so that whole screens draw at once.
/// Its colours are multiplied by their opacity.
class GlyphAtlas : public Service<GlyphAtlas> {
public:
    explicit GlyphAtlas(int side = 1024);
    ~GlyphAtlas();

    const FontSet& fonts() const { return *fonts_; }

    /// A glyph of a font at a size in pixels. `shift` moves it right by a part of a pixel (0 to 1).
    GlyphId glyph(int font, unsigned glyphIndex, float pixelSize, float shift);

    /// The picture of an emoji (any joined sequence) for this height in pixels. Sizes come in steps of about a tenth,
    /// so that a picture that grows or shrinks needs few of them.
    GlyphId picture(std::string_view emoji, float pixelHeight);

    /// Size in pixels and place of the lower left corner against the pen's position.
    Rect bounds(GlyphId id) const;

    /// Where the glyph stands in the texture, in pixels. Gives nothing when the texture is full: draw what
    /// has been placed, `clear`, and ask again. It grows then, as few screens need much of it.
    std::optional<Rect> place(GlyphId id);
    void clear();
    /// How often the atlas has been cleared: places from before a clearing hold no longer.
    unsigned clears() const { return clears_; }

    Texture& texture();

private:
    struct Contents;
    std::unique_ptr<FontSet> fonts_;
    std::unique_ptr<Contents> contents_;
    unsigned clears_ = 0;
};

}  // namespace engine

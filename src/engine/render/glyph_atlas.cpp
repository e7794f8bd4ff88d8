/*
 * Draws glyphs and emoji pictures and packs them into one texture. glyph() gives out an id, which
 * is an index into the entries, and place() says where the entry stands in the texture, drawing it
 * again if it has lost its spot. An emoji goes through picture(), which finds its glyph, rounds
 * the size and then calls glyph(). clear() drops all places but keeps ids and bounds, so callers
 * have to ask place() again afterwards.
 */
#include "engine/render/glyph_atlas.h"

#include "engine/base/log.h"
#include "engine/render/font_set.h"

#include <stb_rect_pack.h>

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace engine {
namespace {

/// Keeps neighbours out of smooth edges.
constexpr int margin = 1;
constexpr int largestSide = 2048;
constexpr float smallestPicture = 8;
/// The pictures of the emoji font are 128 pixels high: larger ones show nothing more.
constexpr float largestPicture = 256;
constexpr float pictureStep = 1.1f;

struct Key {
    int font;
    unsigned glyphIndex;
    float pixelSize;
    float shift;
    bool operator==(const Key&) const = default;
};

struct KeyHash {
    std::size_t operator()(const Key& key) const {
        std::size_t hash = std::hash<unsigned>()(key.glyphIndex * 8 + static_cast<unsigned>(key.font));
        hash = hash * 31 + std::hash<float>()(key.pixelSize);
        return hash * 31 + std::hash<float>()(key.shift);
    }
};

struct Entry {
    Key key;
    Rect bounds;
    std::optional<Rect> place;
};

struct PictureName {
    int font;
    unsigned glyphIndex;
};

struct TextHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

// Rounds up to 8 times a power of 1.1. For 100 pixels the step is 26.5, rounded up to 27, which
// gives about 104.9; for 256 and more it is 37, which gives about 272.
float toPictureStep(float pixelHeight) {
    const float height = std::clamp(pixelHeight, smallestPicture, largestPicture);
    // The tolerance keeps a height that stands on a step from rounding up to the next.
    const float step = std::ceil(std::log(height / smallestPicture) / std::log(pictureStep) - 0.01f);
    return smallestPicture * std::pow(pictureStep, step);
}

}  // namespace

struct GlyphAtlas::Contents {
    explicit Contents(int side) { startPacking(side); }

    // The packer keeps a pointer to the nodes, so they are resized before it is set up. One node
    // per column lets it pack to the exact pixel.
    void startPacking(int side) {
        texture.emplace(side, side, "glyphs");
        packerNodes.resize(side);
        stbrp_init_target(&packer, side, side, packerNodes.data(), side);
    }

    // Reserves the margin on all four sides but returns the rectangle without it: a bitmap of 20
    // by 30 takes up 22 by 32. If there is no room, the texture stays as it was.
    std::optional<Rect> put(const FontSet::Bitmap& bitmap) {
        stbrp_rect rect{};
        rect.w = bitmap.width + 2 * margin;
        rect.h = bitmap.height + 2 * margin;
        if (!stbrp_pack_rects(&packer, &rect, 1)) return std::nullopt;
        const int left = rect.x + margin, bottom = rect.y + margin;
        const std::span<Rgba8> rows = texture->editRows(bottom, bitmap.height);
        for (int y = 0; y < bitmap.height; ++y)
            std::copy_n(&bitmap.pixels[static_cast<std::size_t>(y) * bitmap.width], bitmap.width,
                        &rows[static_cast<std::size_t>(y) * texture->width() + left]);
        return Rect{static_cast<float>(left), static_cast<float>(bottom), static_cast<float>(bitmap.width),
                    static_cast<float>(bitmap.height)};
    }

    std::optional<Texture> texture;
    stbrp_context packer{};
    std::vector<stbrp_node> packerNodes;
    std::vector<Entry> entries;
    std::unordered_map<Key, GlyphId, KeyHash> ids;
    std::unordered_map<std::string, PictureName, TextHash, std::equal_to<>> pictures;
};

GlyphAtlas::GlyphAtlas(int side) : fonts_(std::make_unique<FontSet>()), contents_(std::make_unique<Contents>(side)) {}
GlyphAtlas::~GlyphAtlas() = default;

GlyphId GlyphAtlas::glyph(int font, unsigned glyphIndex, float pixelSize, float shift) {
    const Key key{font, glyphIndex, pixelSize, shift};
    // The new id is the index that the entry gets from push_back below, so nothing may add an
    // entry in between.
    const auto [known, isNew] = contents_->ids.try_emplace(key, static_cast<GlyphId>(contents_->entries.size()));
    if (!isNew) return known->second;

    const FontSet::Bitmap bitmap = fonts_->draw(font, glyphIndex, pixelSize, shift);
    Entry entry{key,
                {static_cast<float>(bitmap.left), static_cast<float>(bitmap.bottom), static_cast<float>(bitmap.width),
                 static_cast<float>(bitmap.height)},
                std::nullopt};
    if (bitmap.width > 0) entry.place = contents_->put(bitmap);
    contents_->entries.push_back(entry);
    return known->second;
}

GlyphId GlyphAtlas::picture(std::string_view emoji, float pixelHeight) {
    auto known = contents_->pictures.find(emoji);
    if (known == contents_->pictures.end()) {
        // Shaping is done once per emoji text. Of several glyphs the first is taken, and for none
        // glyph 0 of font 0.
        const std::vector<FontSet::Glyph> glyphs = fonts_->shape(emoji);
        if (glyphs.size() != 1 || !fonts_->isPictures(glyphs[0].font)) log::warning("\"{}\" is not one emoji", emoji);
        const PictureName name = glyphs.empty() ? PictureName{0, 0} : PictureName{glyphs[0].font, glyphs[0].index};
        known = contents_->pictures.emplace(emoji, name).first;
    }
    return glyph(known->second.font, known->second.glyphIndex, toPictureStep(pixelHeight), 0);
}

Rect GlyphAtlas::bounds(GlyphId id) const { return contents_->entries[static_cast<std::size_t>(id)].bounds; }

std::optional<Rect> GlyphAtlas::place(GlyphId id) {
    Entry& entry = contents_->entries[static_cast<std::size_t>(id)];
    // A glyph without pixels gets an empty rectangle, since an empty optional would mean a full
    // texture.
    if (entry.bounds.width <= 0) return Rect{};
    if (!entry.place)
        entry.place =
            contents_->put(fonts_->draw(entry.key.font, entry.key.glyphIndex, entry.key.pixelSize, entry.key.shift));
    return entry.place;
}

void GlyphAtlas::clear() {
    ++clears_;
    for (Entry& entry : contents_->entries) entry.place.reset();
    // A side of 1024 grows to 2048 and stays there at further clearings.
    contents_->startPacking(std::min(2 * contents_->texture->width(), largestSide));
}

Texture& GlyphAtlas::texture() { return *contents_->texture; }

}  // namespace engine

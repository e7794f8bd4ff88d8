/*
 * Chooses a font for each character, shapes text into glyphs and draws single glyphs as bitmaps.
 * `shape` cuts the text into runs of one font and one reading level, with `fontFor` naming the
 * font, and lets HarfBuzz place the glyphs; the font number and glyph index it returns are what
 * `draw` takes to render with FreeType. Measures from `shape`, `ascent` and `descent` are in parts
 * of the font size, bitmaps in pixels. Fonts are only appended, even from const methods, so a
 * number stays valid as long as the set.
 */
#include "engine/render/font_set.h"

#include "engine/text/unicode.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <harfbuzz/hb.h>
#include <stb_image_resize.h>
#include <unicode/uchar.h>

#include <fmt/format.h>
#include <cmath>
#include <span>
#include <unordered_map>

namespace engine {
namespace {

/// In the order in which a character looks for its glyph. Arrows, ticks and crosses come from the last one.
constexpr const char* fontNames[] = {"Quicksand:bold", "Noto Color Emoji", "DejaVu Sans:bold"};
// The index in `fontNames`, and in `fonts_` as well, because the constructor loads the files in
// the same order.
constexpr std::size_t emojiFont = 1;

using Pattern = std::unique_ptr<FcPattern, void (*)(FcPattern*)>;

/// With all that the machine's settings add to it.
Pattern wish(const char* name) {
    Pattern wanted(FcNameParse(reinterpret_cast<const FcChar8*>(name)), FcPatternDestroy);
    FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    return wanted;
}

std::string textOf(const FcPattern* font, const char* property) {
    FcChar8* text = nullptr;
    return font && FcPatternGetString(font, property, 0, &text) == FcResultMatch ? reinterpret_cast<char*>(text) : "";
}

std::string findFontFile(const char* name) {
    FcResult result = FcResultNoMatch;
    const Pattern found(FcFontMatch(nullptr, wish(name).get(), &result), FcPatternDestroy);
    const std::string_view family = std::string_view(name).substr(0, std::string_view(name).find(':'));
    // Fontconfig offers its nearest font when the wanted one is missing, so the family is
    // compared, without what follows the colon. No match at all gives an empty name and throws
    // too.
    if (!textOf(found.get(), FC_FAMILY).starts_with(family))
        throw std::runtime_error(fmt::format("the font \"{}\" is not installed", family));
    return textOf(found.get(), FC_FILE);
}

const std::vector<std::string>& fontFiles() {
    static const std::vector<std::string> files = [] {
        std::vector<std::string> found;
        for (const char* name : fontNames) found.push_back(findFontFile(name));
        return found;
    }();
    return files;
}

/// All others that the machine has, the most suitable ones first. To ask for a font with each single character would
/// stall the frame in which a name of many scripts shows.
std::span<FcPattern* const> otherFonts() {
    // The set is kept until the program ends, since the span points into it. `FcTrue` drops fonts
    // that add no character to those before them.
    static const FcFontSet* const fonts = [] {
        FcResult result = FcResultNoMatch;
        return FcFontSort(nullptr, wish("sans-serif:bold").get(), FcTrue, nullptr, &result);
    }();
    if (!fonts) return {};
    return {fonts->fonts, static_cast<std::size_t>(fonts->nfont)};
}

bool hasOutlineOf(const FcPattern* font, char32_t character) {
    FcBool hasOutlines = FcFalse;
    FcCharSet* characters = nullptr;
    return FcPatternGetBool(font, FC_OUTLINE, 0, &hasOutlines) == FcResultMatch && hasOutlines &&
           FcPatternGetCharSet(font, FC_CHARSET, 0, &characters) == FcResultMatch &&
           FcCharSetHasChar(characters, character);
}

bool wantsPicture(std::string_view cluster) {
    const auto first = static_cast<UChar32>(codePointAt(cluster, 0).value);
    constexpr std::string_view pictureSelector = "\uFE0F";
    // The heart U+2764 is text by default and becomes a picture when U+FE0F follows it; ⭐ is a
    // picture by itself.
    return u_hasBinaryProperty(first, UCHAR_EMOJI_PRESENTATION) || cluster.find(pictureSelector) != cluster.npos;
}

/// The game needs no more than one library instance, and fonts of several sets may share it.
FT_Library freeType() {
    static const FT_Library library = [] {
        FT_Library created = nullptr;
        if (FT_Init_FreeType(&created) != 0) throw std::runtime_error("FreeType does not start");
        return created;
    }();
    return library;
}

/// A good filter is what keeps small pictures crisp.
FontSet::Bitmap scaled(const FontSet::Bitmap& source, float scale) {
    FontSet::Bitmap result;
    result.width = std::max(1, static_cast<int>(std::lround(source.width * scale)));
    result.height = std::max(1, static_cast<int>(std::lround(source.height * scale)));
    result.left = static_cast<int>(std::lround(source.left * scale));
    result.bottom = static_cast<int>(std::lround(source.bottom * scale));
    result.pixels.resize(static_cast<std::size_t>(result.width) * result.height);
    // Colours are already multiplied by alpha, which is channel 3 of 4, and what lies beyond the
    // edge counts as transparent.
    stbir_resize_uint8_generic(reinterpret_cast<const unsigned char*>(source.pixels.data()), source.width,
                               source.height, 0, reinterpret_cast<unsigned char*>(result.pixels.data()), result.width,
                               result.height, 0, 4, 3, STBIR_FLAG_ALPHA_PREMULTIPLIED, STBIR_EDGE_ZERO,
                               STBIR_FILTER_DEFAULT, STBIR_COLORSPACE_LINEAR, nullptr);
    return result;
}

FontSet::Bitmap toBitmap(const FT_GlyphSlot slot) {
    const FT_Bitmap& from = slot->bitmap;
    FontSet::Bitmap bitmap;
    bitmap.width = static_cast<int>(from.width);
    bitmap.height = static_cast<int>(from.rows);
    bitmap.left = slot->bitmap_left;
    // Measured from the baseline: a top of 10 with 12 rows gives -2, two pixels below it.
    bitmap.bottom = slot->bitmap_top - bitmap.height;
    bitmap.pixels.resize(static_cast<std::size_t>(bitmap.width) * bitmap.height);
    for (int y = 0; y < bitmap.height; ++y) {
        // Rows are turned over, so that the lowest comes first. `pitch` is the step between rows
        // in bytes, which may be more than the width needs.
        const unsigned char* row = from.buffer + static_cast<std::ptrdiff_t>(bitmap.height - 1 - y) * from.pitch;
        for (int x = 0; x < bitmap.width; ++x) {
            Rgba8& pixel = bitmap.pixels[static_cast<std::size_t>(y) * bitmap.width + x];
            // Both cases yield colours multiplied by alpha: FreeType's BGRA has them so, and grey
            // coverage becomes white of that strength.
            if (from.pixel_mode == FT_PIXEL_MODE_BGRA)
                pixel = {row[4 * x + 2], row[4 * x + 1], row[4 * x], row[4 * x + 3]};
            else
                pixel = {row[x], row[x], row[x], row[x]};
        }
    }
    return bitmap;
}

}  // namespace

struct FontSet::Font {
    explicit Font(const std::string& file) {
        // FreeType and HarfBuzz both open the first font of the file, since a glyph index found by
        // one is drawn by the other.
        if (FT_New_Face(freeType(), file.c_str(), 0, &face) != 0) throw std::runtime_error("cannot read font " + file);
        hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
        hb_face_t* shapingFace = hb_face_create(blob, 0);
        shaping = hb_font_create(shapingFace);
        unitsPerHeight = static_cast<float>(hb_face_get_upem(shapingFace));
        hb_face_destroy(shapingFace);
        hb_blob_destroy(blob);
    }
    Font(const Font&) = delete;
    ~Font() {
        hb_font_destroy(shaping);
        FT_Done_Face(face);
    }

    bool hasOnlyBitmaps() const { return !FT_IS_SCALABLE(face); }

    FT_Face face = nullptr;
    hb_font_t* shaping = nullptr;
    float unitsPerHeight = 1;
    /// Pictures at the size of the file; reading one again for each size would cost too much.
    std::unordered_map<unsigned, Bitmap> fullSizePictures;
};

FontSet::FontSet() {
    for (const std::string& file : fontFiles()) fonts_.push_back(std::make_unique<Font>(file));
}

FontSet::~FontSet() = default;

int FontSet::fontFor(std::string_view cluster) const {
    if (wantsPicture(cluster)) return emojiFont;
    const char32_t first = codePointAt(cluster, 0).value;
    // Control characters such as line breaks take the first font at once and start no search.
    for (std::size_t i = 0; i < fonts_.size(); ++i)
        if (u_iscntrl(static_cast<UChar32>(first)) || FT_Get_Char_Index(fonts_[i]->face, first) != 0)
            return static_cast<int>(i);
    return addFontWith(first);
}

/// The first font, when none on this machine has it.
int FontSet::addFontWith(char32_t character) const {
    for (const FcPattern* other : otherFonts()) {
        if (!hasOutlineOf(other, character)) continue;
        auto font = std::make_unique<Font>(textOf(other, FC_FILE));
        // A file may hold several fonts.
        if (FT_Get_Char_Index(font->face, character) == 0) continue;
        // The font stays in the set, so `fontFor` finds the next character it has without this
        // search.
        fonts_.push_back(std::move(font));
        return static_cast<int>(fonts_.size()) - 1;
    }
    return 0;
}

std::vector<FontSet::Glyph> FontSet::shape(std::string_view text) const {
    std::vector<Glyph> glyphs;
    const std::unique_ptr<hb_buffer_t, void (*)(hb_buffer_t*)> buffer(hb_buffer_create(), hb_buffer_destroy);
    const std::vector<std::uint8_t> levels = readingLevels(text);

    const auto shapeRun = [&](std::size_t from, std::size_t to, int fontNumber) {
        const Font& font = *fonts_[fontNumber];
        const bool isFromRight = levels[from] % 2 != 0;
        hb_buffer_clear_contents(buffer.get());
        // The whole text goes along with the part to shape, so HarfBuzz sees the neighbours of the
        // run and each `cluster` is a byte offset in the whole text.
        hb_buffer_add_utf8(buffer.get(), text.data(), static_cast<int>(text.size()), static_cast<unsigned>(from),
                           static_cast<int>(to - from));
        hb_buffer_guess_segment_properties(buffer.get());
        // Has to follow the guess, which would otherwise decide the direction; an odd reading
        // level runs from right to left.
        hb_buffer_set_direction(buffer.get(), isFromRight ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        hb_shape(font.shaping, buffer.get(), nullptr, 0);
        // HarfBuzz gives such runs from left to right as seen; turned over, the glyphs stay in the
        // order of the text.
        if (isFromRight) hb_buffer_reverse(buffer.get());

        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer.get(), &count);
        const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer.get(), &count);
        // Font units become parts of the font size: an advance of 500 at 1000 units is 0.5.
        for (unsigned i = 0; i < count; ++i)
            glyphs.push_back({fontNumber, infos[i].codepoint, infos[i].cluster,
                              static_cast<float>(positions[i].x_advance) / font.unitsPerHeight,
                              static_cast<float>(positions[i].x_offset) / font.unitsPerHeight,
                              static_cast<float>(positions[i].y_offset) / font.unitsPerHeight, levels[from]});
    };

    std::size_t runStart = 0, at = 0;
    int runFont = 0;
    for (const std::string_view character : graphemes(text)) {
        const int font = fontFor(character);
        // In "Hi⭐" the star begins at byte 2 with another font, so bytes 0 to 2 are shaped here
        // and 2 to 5 after the loop. The first test keeps the initial font number from closing an
        // empty run.
        if (at > runStart && (font != runFont || levels[at] != levels[runStart])) {
            shapeRun(runStart, at, runFont);
            runStart = at;
        }
        runFont = font;
        at += character.size();
    }
    if (text.size() > runStart) shapeRun(runStart, text.size(), runFont);
    return glyphs;
}

FontSet::Bitmap FontSet::draw(int fontNumber, unsigned glyphIndex, float pixelSize, float shift) const {
    Font& font = *fonts_[fontNumber];
    const FT_Face face = font.face;
    if (font.hasOnlyBitmaps()) {
        // An entry is made even if loading fails, so that a glyph is tried only once.
        const auto [entry, isNew] = font.fullSizePictures.try_emplace(glyphIndex);
        if (isNew) {
            FT_Select_Size(face, 0);
            if (FT_Load_Glyph(face, glyphIndex, FT_LOAD_COLOR | FT_LOAD_RENDER) == 0)
                entry->second = toBitmap(face->glyph);
        }
        // Without this, `scaled` would make a pixel out of nothing.
        if (entry->second.pixels.empty()) return {};
        // `y_ppem` is in 64ths of a pixel: pictures of 128 pixels have 8192, and a size of 32
        // gives 32 / 8192 * 64 = 0.25.
        return scaled(entry->second, pixelSize / face->available_sizes[0].y_ppem * 64);
    }

    FT_Set_Char_Size(face, 0, std::lround(pixelSize * 64), 72, 72);
    if (FT_Load_Glyph(face, glyphIndex, FT_LOAD_NO_HINTING) != 0) return {};
    // The shift by a fraction of a pixel has to come between loading and rendering; 0.25 moves the
    // outline by 16 units.
    FT_Outline_Translate(&face->glyph->outline, std::lround(shift * 64), 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0) return {};
    return toBitmap(face->glyph);
}

bool FontSet::isPictures(int font) const { return fonts_[font]->hasOnlyBitmaps(); }

float FontSet::ascent() const {
    const FT_Face face = fonts_.front()->face;
    return static_cast<float>(face->ascender) / face->units_per_EM;
}

float FontSet::descent() const {
    const FT_Face face = fonts_.front()->face;
    // FreeType gives the descender as negative below the baseline; here it becomes a positive
    // length.
    return static_cast<float>(-face->descender) / face->units_per_EM;
}

}  // namespace engine

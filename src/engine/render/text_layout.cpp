/*
 * Turns a text with optional tags into glyphs placed in a box. Reading the tags leaves plain text
 * and a table of looks by byte offset; the plain text is shaped once, and a Typesetter then breaks
 * the glyphs into lines as often as another size is tried. Shrinking comes before shortening, and
 * both come before the glyphs are put into visual order, since cutting works on the end of a line
 * as it is read. Heights grow upwards, so lines are placed from the top of the box down.
 */
#include "engine/render/text_layout.h"

#include "engine/render/font_set.h"
#include "engine/text/unicode.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {
namespace {

struct Look {
    float size;
    Color color;
};

/// A text without its tags, and what they said about each part.
struct TaggedText {
    struct Part {
        std::size_t begin;
        Look look;
    };

    // Takes the last part that begins at or before the offset. Going one back is valid because
    // readTags() starts the table with a part at 0; of several parts with the same begin the last
    // one counts.
    const Look& lookAt(std::size_t offset) const {
        return std::ranges::upper_bound(parts, offset, {}, &Part::begin)[-1].look;
    }

    std::string text;
    std::vector<Part> parts;
};

// The whole text has to be a finite number above zero: "12px", "0" and "-3" give nothing. Writing
// `!(value > 0)` turns away NaN as well.
std::optional<float> parseNumber(std::string_view text) {
    float value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size() || !(value > 0) || !std::isfinite(value))
        return std::nullopt;
    return value;
}

/// The looks that stand open while the text is read.
class TagReader {
public:
    // The bottom entry has an empty tag, which close() never accepts, so `looks_` cannot run
    // empty.
    explicit TagReader(const Look& look) : looks_{{"", look}} {}

    const Look& look() const { return looks_.back().look; }

    /// Whether this was a tag; `inside` stands between the angle brackets.
    bool read(std::string_view inside) {
        // These are swallowed without any effect on the look.
        if (inside == "b" || inside == "/b" || inside == "i" || inside == "/i") return true;
        if (inside.starts_with('/')) return close(inside.substr(1));

        const std::size_t equals = inside.find('=');
        // What is not a tag stays in the text as written, such as the "< b >" in "a < b > c".
        if (equals == inside.npos) return false;
        std::string_view value = inside.substr(equals + 1);
        if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
        // Starts from the look in force, so a size inside a colour keeps that colour.
        Look changed = look();
        if (inside.substr(0, equals) == "color") {
            const std::optional<Color> color = parseColor(value);
            if (!color) return false;
            changed.color = *color;
        } else if (inside.substr(0, equals) == "size") {
            const std::optional<float> size = parseNumber(value);
            if (!size) return false;
            changed.size = *size;
        } else {
            return false;
        }
        looks_.push_back({std::string(inside.substr(0, equals)), changed});
        return true;
    }

private:
    struct Open {
        std::string tag;
        Look look;
    };

    bool close(std::string_view tag) {
        if (tag != "color" && tag != "size") return false;
        // A closing tag that does not match the innermost open one is swallowed but closes
        // nothing.
        if (looks_.back().tag == tag) looks_.pop_back();
        return true;
    }

    std::vector<Open> looks_;
};

// "a<size=20>b</size>c" becomes "abc" with parts that begin at 0, 1 and 2; the last has the first
// look again.
TaggedText readTags(std::string_view text, const TextStyle& style) {
    TagReader tags({style.size, style.color});
    TaggedText result{{}, {{0, tags.look()}}};
    while (!text.empty()) {
        const std::size_t open = style.richText ? std::min(text.find('<'), text.size()) : text.size();
        result.text += text.substr(0, open);
        text.remove_prefix(open);
        if (text.empty()) break;

        const std::size_t close = text.find('>');
        if (close != text.npos && tags.read(text.substr(1, close - 1))) {
            // Offsets count in the text without tags, where the next character will land.
            result.parts.push_back({result.text.size(), tags.look()});
            text.remove_prefix(close + 1);
        } else {
            // Just the bracket is taken as text, so a tag right behind it is still found:
            // "<<size=9>" shows one "<" and then changes the size.
            result.text += '<';
            text.remove_prefix(1);
        }
    }
    return result;
}

struct PlacedGlyph {
    FontSet::Glyph glyph;
    Look look;
    // Measures of a glyph are for size 1, so one shaping serves any size.
    float advance() const { return glyph.advance * look.size; }
};

struct Line {
    std::vector<PlacedGlyph> glyphs;
    /// Without the spaces at its end.
    float width = 0;
    /// Of the largest type on the line.
    float size = 0;
};

/// Breaks a text into lines at any size, after shaping it once.
class Typesetter {
public:
    Typesetter(std::string_view text, const TextStyle& style, const FontSet& fonts)
        : tagged_(readTags(text, style)), style_(style), fonts_(fonts), words_(lineParts(tagged_.text)) {
        // Each glyph gets its look through its offset in the tagless text, the same text that was
        // shaped.
        for (const FontSet::Glyph& glyph : fonts.shape(tagged_.text))
            glyphs_.push_back({glyph, tagged_.lookAt(glyph.textOffset)});
    }

    /// `scale` multiplies every size of the text.
    std::vector<Line> lines(float scale, float width) const {
        std::vector<Line> lines(1);
        // Without wrapping no word reaches the limit, and only line breaks in the text start a new
        // line.
        const float limit = style_.wrap ? width + tolerance : std::numeric_limits<float>::infinity();
        auto next = glyphs_.begin();
        std::size_t end = 0;
        for (const std::string_view word : words_) {
            // Adding up lengths gives the offset where a word ends. This relies on the words
            // covering the text without gaps and on the glyphs coming in the order of the text.
            end += word.size();
            std::vector<PlacedGlyph> glyphs;
            for (; next != glyphs_.end() && next->glyph.textOffset < end; ++next) {
                if (isNewLine(*next)) continue;
                glyphs.push_back(*next);
                // Scales the copy; `glyphs_` keeps its sizes for the next try.
                glyphs.back().look.size *= scale;
            }
            append(lines, glyphs, limit);
            // A text that ends in a line break therefore gets an empty last line.
            if (word.ends_with('\n')) lines.emplace_back();
        }
        // A line without glyphs has nothing to measure, yet must take up height.
        for (Line& line : lines)
            if (line.size == 0) line.size = style_.size * scale;
        return lines;
    }

    float height(const Line& line) const {
        return line.size * (fonts_.ascent() + fonts_.descent()) * style_.lineSpacing;
    }

    float height(const std::vector<Line>& lines) const {
        float sum = 0;
        for (const Line& line : lines) sum += height(line);
        return sum;
    }

    static float width(const std::vector<Line>& lines) {
        float widest = 0;
        for (const Line& line : lines) widest = std::max(widest, line.width);
        return widest;
    }

    /// A single line may be a little higher than its box: its type seldom fills its whole height.
    bool fits(const std::vector<Line>& lines, glm::vec2 box) const {
        // A width within the limit does not suffice for several lines: their summed height counts
        // too.
        return width(lines) <= box.x + tolerance && (lines.size() == 1 || height(lines) <= box.y + tolerance);
    }

    /// Leaves out lines and ends of lines that do not fit, with an ellipsis for what is gone.
    bool shorten(std::vector<Line>& lines, glm::vec2 box) const {
        bool shortened = false;
        // At least one line stays, however low the box is.
        while (lines.size() > 1 && height(lines) > box.y + tolerance) {
            lines.pop_back();
            shortened = true;
        }
        // Lines are missing below, so the last one gets its ellipsis even if it has room to spare.
        if (shortened) endWithEllipsis(lines.back(), box.x);
        for (Line& line : lines) {
            if (line.width <= box.x + tolerance) continue;
            endWithEllipsis(line, box.x);
            shortened = true;
        }
        return shortened;
    }

    /// Sets the glyphs of a line from left to right.
    void order(Line& line) const {
        // Level 0 throughout means left to right, so the glyphs stand in order already.
        if (std::ranges::all_of(line.glyphs, [](const PlacedGlyph& each) { return each.glyph.level == 0; })) return;
        std::vector<std::uint8_t> levels;
        for (const PlacedGlyph& glyph : line.glyphs) levels.push_back(glyph.glyph.level);
        // The blanks at the end have no room in the line's width.
        for (std::size_t i = levels.size(); i > 0 && isSpace(line.glyphs[i - 1]); --i) levels[i - 1] = 0;
        std::vector<PlacedGlyph> ordered;
        // Each number is the index of the glyph that comes next from left to right.
        for (const std::int32_t next : orderOnLine(levels)) ordered.push_back(line.glyphs[next]);
        line.glyphs = std::move(ordered);
    }

private:
    // Without this, a box exactly as wide as its measured text could wrap it because of a rounding
    // error.
    static constexpr float tolerance = 0.01f;

    bool isNewLine(const PlacedGlyph& glyph) const {
        const char character = tagged_.text[glyph.glyph.textOffset];
        return character == '\n' || character == '\r';
    }

    bool isSpace(const PlacedGlyph& glyph) const { return tagged_.text[glyph.glyph.textOffset] == ' '; }

    float widthOf(const std::vector<PlacedGlyph>& glyphs) const {
        float width = 0, withoutSpaces = 0;
        for (const PlacedGlyph& glyph : glyphs) {
            width += glyph.advance();
            // Remembers the width up to the last glyph that is no space: spaces between words
            // count, those at the end do not.
            if (!isSpace(glyph)) withoutSpaces = width;
        }
        return withoutSpaces;
    }

    void measure(Line& line) const {
        line.width = widthOf(line.glyphs);
        line.size = 0;
        for (const PlacedGlyph& glyph : line.glyphs) line.size = std::max(line.size, glyph.look.size);
    }

    void append(std::vector<Line>& lines, const std::vector<PlacedGlyph>& word, float limit) const {
        float used = 0;
        for (const PlacedGlyph& glyph : lines.back().glyphs) used += glyph.advance();
        // Spaces behind a word may hang over the edge. With a limit of 100 and 70 used, a word of
        // 28 with a space of 6 still fits as 98; then 104 are used, and the next word starts a new
        // line. An empty line takes any word, so no blank line arises before a long one.
        if (used > 0 && used + widthOf(word) > limit) {
            lines.emplace_back();
            used = 0;
        }
        for (const PlacedGlyph& glyph : word) {
            // A word that is wider than the whole box breaks anywhere.
            if (used > 0 && !isSpace(glyph) && used + glyph.advance() > limit) {
                // This line gets no more glyphs, and the call at the end measures just the last
                // line.
                measure(lines.back());
                lines.emplace_back();
                used = 0;
            }
            lines.back().glyphs.push_back(glyph);
            used += glyph.advance();
        }
        measure(lines.back());
    }

    void endWithEllipsis(Line& line, float width) const {
        // The ellipsis looks like the end of the line; an empty line has just its size and the
        // style's colour to offer.
        const Look look = line.glyphs.empty() ? Look{line.size, style_.color} : line.glyphs.back().look;
        std::vector<PlacedGlyph> ellipsis;
        for (const FontSet::Glyph& glyph : fonts_.shape("…")) ellipsis.push_back({glyph, look});
        float ellipsisWidth = 0;
        for (const PlacedGlyph& glyph : ellipsis) ellipsisWidth += glyph.advance();

        // Drops spaces too, so that the ellipsis follows a word directly. In a box narrower than
        // the ellipsis, the ellipsis alone remains.
        while (!line.glyphs.empty() &&
               (isSpace(line.glyphs.back()) || widthOf(line.glyphs) + ellipsisWidth > width + tolerance)) {
            // One character can have several glyphs with the same offset, such as a letter and its
            // accent; they go together, or half a character would stay.
            const std::size_t character = line.glyphs.back().glyph.textOffset;
            while (!line.glyphs.empty() && line.glyphs.back().glyph.textOffset == character) line.glyphs.pop_back();
        }
        const float end = widthOf(line.glyphs);
        line.glyphs.insert(line.glyphs.end(), ellipsis.begin(), ellipsis.end());
        line.width = end + ellipsisWidth;
    }

    // Must stay declared before `words_`, which is made from its text and looks into it: members
    // are initialised in the order of their declaration.
    TaggedText tagged_;
    const TextStyle& style_;
    const FontSet& fonts_;
    std::vector<std::string_view> words_;
    std::vector<PlacedGlyph> glyphs_;
};

// The space is negative for a line wider than its box: centered, it then sticks out equally on
// both sides.
float alignedStart(float space, HorizontalAlign align) {
    switch (align) {
        case HorizontalAlign::Left: return 0;
        case HorizontalAlign::Center: return space / 2;
        case HorizontalAlign::Right: return space;
    }
    return 0;
}

// Gives the height of the text's upper edge above the bottom of the box. For a box of 100 and a
// text of 40 that is 100, 70 or 40.
float alignedTop(float boxHeight, float textHeight, VerticalAlign align) {
    switch (align) {
        case VerticalAlign::Top: return boxHeight;
        case VerticalAlign::Middle: return (boxHeight + textHeight) / 2;
        case VerticalAlign::Bottom: return textHeight;
    }
    return boxHeight;
}

/// Adds the glyphs of a line whose pen starts at `start`, on whole pixels so that they are crisp.
void placeLine(const Line& line, glm::vec2 start, float pixelsPerUnit, GlyphAtlas& atlas, TextLayout& layout) {
    constexpr float shiftSteps = 4;
    const float baseline = std::round(start.y * pixelsPerUnit);
    float pen = start.x;
    for (const PlacedGlyph& placed : line.glyphs) {
        const FontSet::Glyph& glyph = placed.glyph;
        const bool isPicture = atlas.fonts().isPictures(glyph.font);
        const float exact = (pen + glyph.x * placed.look.size) * pixelsPerUnit;
        // Glyphs stand on quarter pixels, so the atlas needs at most four shifted images of each
        // at one size: 10.3 becomes 10.25, which is pixel 10 and a shift of 0.25. Pictures go to
        // whole pixels.
        const float stepped = isPicture ? std::round(exact) : std::round(exact * shiftSteps) / shiftSteps;
        const float whole = std::floor(stepped);
        // Advances by the exact width, so rounding errors do not add up along the line. It comes
        // before the skip below because blanks move the pen too.
        pen += placed.advance();

        const GlyphId id = atlas.glyph(glyph.font, glyph.index, placed.look.size * pixelsPerUnit, stepped - whole);
        const Rect bounds = atlas.bounds(id);
        if (bounds.width <= 0) continue;
        const float rise = std::round(glyph.y * placed.look.size * pixelsPerUnit);
        // Pictures bring their own colours and take just the transparency of the text.
        const Color color = isPicture ? Color::white().withAlpha(placed.look.color.a) : placed.look.color;
        // Positions were rounded in pixels and go back into the units of the box here.
        layout.glyphs.push_back({id, glm::vec2(whole + bounds.x, baseline + rise + bounds.y) / pixelsPerUnit,
                                 bounds.size() / pixelsPerUnit, color, std::nullopt, isPicture});
    }
}

}  // namespace

TextLayout layoutText(std::string_view text, const TextStyle& style, glm::vec2 box) {
    TextLayout layout;
    layout.fontSize = style.size;
    layout.pixelsPerUnit = style.pixelsPerUnit;
    if (text.empty()) return layout;
    GlyphAtlas& atlas = GlyphAtlas::get();
    const FontSet& fonts = atlas.fonts();
    const Typesetter typesetter(text, style, fonts);

    std::vector<Line> lines = typesetter.lines(1, box.x);
    if (style.overflow == TextOverflow::Shrink) {
        constexpr float step = 0.5f;
        // From size 20 with a smallest size of 19 this tries 19.5 and 19. Each try breaks the
        // lines anew, as smaller type puts more words on a line.
        while (!typesetter.fits(lines, box) && layout.fontSize - step >= style.smallestSize) {
            layout.fontSize -= step;
            lines = typesetter.lines(layout.fontSize / style.size, box.x);
        }
    }
    // A text that is still too large at the smallest size is cut as well.
    if (style.overflow != TextOverflow::Show) layout.shortened = typesetter.shorten(lines, box);

    layout.lineCount = static_cast<int>(lines.size());
    layout.size = {Typesetter::width(lines), typesetter.height(lines)};
    float top = alignedTop(box.y, layout.size.y, style.vertical);
    for (Line& line : lines) {
        typesetter.order(line);
        const float height = typesetter.height(line);
        // Line spacing adds its room half above and half below the type. At size 20, spacing 1.5,
        // ascent 0.8 and descent 0.2 the height is 30 and 10 are spare, so the baseline lies 5 +
        // 16 = 21 below the top.
        const float spare = height - line.size * (fonts.ascent() + fonts.descent());
        const float baseline = top - spare / 2 - line.size * fonts.ascent();
        const float left = alignedStart(box.x - line.width, style.horizontal);
        placeLine(line, {left, baseline}, style.pixelsPerUnit, atlas, layout);
        top -= height;
    }
    return layout;
}

// Measures at the style's own size: neither shrinking nor shortening is applied, so layoutText()
// may end up smaller.
glm::vec2 measureText(std::string_view text, const TextStyle& style, float width) {
    if (text.empty()) return {0, 0};
    const Typesetter typesetter(text, style, GlyphAtlas::get().fonts());
    const std::vector<Line> lines = typesetter.lines(1, width);
    return {Typesetter::width(lines), typesetter.height(lines)};
}

}  // namespace engine

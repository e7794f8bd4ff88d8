/*
 * Lays out and draws labels, with their gradient and outline taken from other components of the
 * same object. A new text, set directly or looked up by key, marks the label as changed; the next
 * draw then lays it out again. Drawing puts the outline down first and the letters over it. The
 * finished layout is kept between frames, so whatever recolours it has to work on a copy.
 */
#include "engine/ui/text.h"

#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"

#include <cmath>

namespace engine {
namespace {

const Registered<Text> registeredText;
const Registered<TextGradient> registeredTextGradient;
const Registered<TextOutline> registeredTextOutline;

}  // namespace

Text::Text() {
    raycastTarget_ = false;
    style_.overflow = TextOverflow::Shrink;
    style_.smallestSize = 11;
    color_ = Color{0.169f, 0.227f, 0.333f};
}

void Text::describe(Fields& fields) {
    Graphic::describe(fields);
    fields("text", text_);
    fields("key", key_);
    fields("size", style_.size);
    fields("align", align_);
    fields("wrap", style_.wrap);
    fields("overflow", style_.overflow);
    fields("smallestSize", style_.smallestSize);
    fields("lineSpacing", style_.lineSpacing);
    fields("richText", style_.richText);
}

void Text::enabled() {
    refreshLanguage();
    Graphic::enabled();
}

void Text::setText(std::string text) {
    // Comes before the comparison, so that even an unchanged text cuts the label off from its key
    // and later changes of language leave it alone.
    key_.clear();
    if (text_ == text) return;
    text_ = std::move(text);
    looksChanged();
    contentChanged();
}

void Text::setKey(std::string key) {
    if (key.empty()) return setText("");
    key_ = std::move(key);
    refreshLanguage();
}

void Text::refreshLanguage() {
    if (key_.empty()) return;
    // setText clears key_, so the key is kept here and put back afterwards.
    const std::string key = key_;
    setText(localised(key));
    key_ = key;
}

Wish Text::wishedWidth() {
    if (text_.empty()) return {};
    // Rounded up to whole units. With a size of 20, a text 150.2 wide gives {60, 151}, and one 40
    // wide gives {40, 40}.
    const float width = std::ceil(measureText(text_, style_).x);
    if (style_.overflow == TextOverflow::Show) return {width, width};
    // However narrow it gets, there is room for a few letters.
    return {std::min(3 * style_.size, width), width};
}

Wish Text::wishedHeight(float width) {
    if (text_.empty()) return {};
    const float height = std::ceil(measureText(text_, style_, width).y);
    // Unless the overflow is Show, the label can shrink to the height of its type: three lines of
    // size 20 that measure 72 give {20, 72}.
    return {style_.overflow == TextOverflow::Show ? height : std::min(height, style_.size), height};
}

const TextLayout& Text::layout(float pixelsPerUnit) {
    layOut(place().size(), pixelsPerUnit);
    return layout_;
}

void Text::layOut(glm::vec2 box, float pixelsPerUnit) {
    // layoutVersion_ starts out empty and so equals no version, which makes the first call lay the
    // text out.
    if (layoutBox_ == box && layoutPixels_ == pixelsPerUnit && layoutVersion_ == version()) return;
    layoutBox_ = box;
    layoutPixels_ = pixelsPerUnit;
    layoutVersion_ = version();
    style_.color = color_;
    style_.pixelsPerUnit = pixelsPerUnit;
    // The anchors count row by row, three to a row: number 5 gives column 2 and row 1. The order
    // of all three enums has to fit this.
    style_.horizontal = static_cast<HorizontalAlign>(static_cast<int>(align_) % 3);
    style_.vertical = static_cast<VerticalAlign>(static_cast<int>(align_) / 3);
    layout_ = layoutText(text_, style_, box);
}

void Text::draw(UiBatch& batch, const Rect& rect, float pixelsPerUnit) {
    if (text_.empty()) return;
    layOut(rect.size(), pixelsPerUnit);
    if (const auto* outline = object().component<TextOutline>(); outline && outline->isRunning())
        outline->draw(batch, rect.position(), layout_);
    if (const auto* gradient = object().component<TextGradient>(); gradient && gradient->isRunning()) {
        // layout_ serves later frames too, so the gradient colours a copy.
        TextLayout coloured = layout_;
        gradient->apply(coloured);
        batch.text(rect.position(), coloured);
    } else {
        batch.text(rect.position(), layout_);
    }
}

void TextGradient::describe(Fields& fields) {
    fields("top", top_);
    fields("bottom", bottom_);
}

// Spreads the two colours over the height of the whole label, not of each line. If the glyphs
// reach from 0 to 40, one from 10 to 30 is a quarter of the way to the top colour at its foot and
// three quarters at its head. A height below 1 counts as 1, which avoids a division by zero.
void TextGradient::apply(TextLayout& layout) const {
    float low = std::numeric_limits<float>::max(), high = std::numeric_limits<float>::lowest();
    for (const TextLayout::Glyph& glyph : layout.glyphs) {
        low = std::min(low, glyph.position.y);
        high = std::max(high, glyph.position.y + glyph.size.y);
    }
    const auto colorAt = [&](float y) { return mix(bottom_, top_, (y - low) / std::max(high - low, 1.f)); };
    for (TextLayout::Glyph& glyph : layout.glyphs) {
        // Pictures such as emoji keep their colours, though they count for the height above.
        if (glyph.isPicture) continue;
        glyph.color = colorAt(glyph.position.y + glyph.size.y);
        glyph.bottomColor = colorAt(glyph.position.y);
    }
}

void TextOutline::describe(Fields& fields) {
    fields("color", color_);
    fields("width", width_);
    fields("offset", offset_);
}

// Takes the layout by value, as it recolours the glyphs. Their own opacity stays in force: half of
// a half-opaque outline is a quarter.
void TextOutline::draw(UiBatch& batch, glm::vec2 origin, TextLayout layout) const {
    for (TextLayout::Glyph& glyph : layout.glyphs) glyph.color = color_.withAlpha(color_.a * glyph.color.a);
    // About half the square root of 2, so that the slanting steps are as long as the straight
    // ones.
    constexpr float diagonal = 0.7071f;
    constexpr glm::vec2 around[] = {{1, 0},  {diagonal, diagonal},   {0, 1},  {-diagonal, diagonal},
                                    {-1, 0}, {-diagonal, -diagonal}, {0, -1}, {diagonal, -diagonal}};
    for (const glm::vec2& direction : around) batch.text(origin + offset_ + direction * width_, layout);
}

}  // namespace engine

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
    key_.clear();
    if (text_ == text) return;
    text_ = std::move(text);
    looksChanged();
    contentChanged();
}

void Text::setKey(std::string key) {
    key_ = std::move(key);
    refreshLanguage();
}

void Text::refreshLanguage() {
    if (key_.empty()) return;
    const std::string key = key_;
    setText(localised(key));
    key_ = key;
}

void Text::setFontSize(float size) {
    if (style_.size == size) return;
    style_.size = size;
    looksChanged();
    contentChanged();
}

void Text::setAlign(Anchor align) {
    if (align_ == align) return;
    align_ = align;
    looksChanged();
}

Wish Text::wishedWidth() {
    if (text_.empty()) return {};
    const float width = std::ceil(measureText(text_, style_).x);
    if (style_.overflow == TextOverflow::Show) return {width, width};
    // Wrapped and shortened texts keep room for a few letters at least.
    const float least = style_.overflow == TextOverflow::Shrink && !style_.wrap
                            ? width * std::min(style_.smallestSize / style_.size, 1.f)
                            : 3 * style_.size;
    return {std::min(least, width), width};
}

Wish Text::wishedHeight(float width) {
    if (text_.empty()) return {};
    const float height = std::ceil(measureText(text_, style_, width).y);
    return {style_.overflow == TextOverflow::Show ? height : std::min(height, style_.size), height};
}

const TextLayout& Text::layoutFor(glm::vec2 box, float pixelsPerUnit) {
    if (layoutBox_ == box && layoutPixels_ == pixelsPerUnit && layoutVersion_ == version()) return layout_;
    layoutBox_ = box;
    layoutPixels_ = pixelsPerUnit;
    layoutVersion_ = version();
    style_.color = color_;
    style_.pixelsPerUnit = pixelsPerUnit;
    style_.horizontal = static_cast<HorizontalAlign>(static_cast<int>(align_) % 3);
    style_.vertical = static_cast<VerticalAlign>(static_cast<int>(align_) / 3);
    layout_ = layoutText(text_, style_, box);
    return layout_;
}

void Text::draw(UiBatch& batch, const Rect& rect, float pixelsPerUnit) {
    if (text_.empty()) return;
    batch.text(rect.position(), layoutFor(rect.size(), pixelsPerUnit));
}

void TextGradient::describe(Fields& fields) {
    fields("top", top);
    fields("bottom", bottom);
}

void TextOutline::describe(Fields& fields) {
    fields("color", color_);
    fields("width", width_);
    fields("offset", offset_);
}

void TextOutline::setColor(const Color& color) {
    if (color_ == color) return;
    color_ = color;
    contentChanged();
}

}  // namespace engine

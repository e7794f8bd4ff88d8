#pragma once

#include "engine/ui/graphic.h"

#include <string>

namespace engine {

/// A label. Its text never leaves its place: it shrinks, or ends in an ellipsis.
///
///     "Text": {"key": "General/Message_Confirm", "size": 20, "color": "#2b3a55", "align": "Center"}
///
/// - `text`, or `key` of a text in the player's language.
/// - `size`; `align`: one of the nine anchors; `wrap`: over several lines; `lineSpacing`.
/// - `overflow`: "Shrink" (down to `smallestSize`), "Ellipsis" or "Show".
/// - Touches go through labels, unless `raycastTarget` is on.
/// - Tags such as `<color=#3fb768>`, `<size=20>` and emoji show, unless `richText` is switched off.
class Text : public Graphic {
public:
    Text();
    void describe(Fields& fields) override;
    void enabled() override;

    const std::string& text() const { return text_; }
    /// Costs nothing when the text is the same.
    void setText(std::string text);
    /// The term that the label shows in every language; none after `setText`.
    const std::string& key() const { return key_; }
    void setKey(std::string key);
    /// Looks the key up in the current language.
    void refreshLanguage();

    /// How the text is set in the label's place as that is now, and the size of type that it asks for.
    const TextLayout& layout(float pixelsPerUnit);
    float size() const { return style_.size; }

    Wish wishedWidth() override;
    Wish wishedHeight(float width) override;
    void draw(UiBatch& batch, const Rect& rect, float pixelsPerUnit) override;

private:
    void layOut(glm::vec2 box, float pixelsPerUnit);

    std::string text_, key_;
    TextStyle style_;
    Anchor align_ = Anchor::Left;

    TextLayout layout_;
    glm::vec2 layoutBox_{-1};
    float layoutPixels_ = 0;
    std::optional<unsigned> layoutVersion_;
};

/// Colours the label of its object from the top to the bottom, as for a lowered price.
class TextGradient : public UiPart {
public:
    void describe(Fields& fields) override;
    void apply(TextLayout& layout) const;

private:
    Color top_ = Color::white(), bottom_ = Color::white();
};

/// A line around the letters of its object's label; with an `offset` also their shadow.
class TextOutline : public UiPart {
public:
    void describe(Fields& fields) override;
    void draw(UiBatch& batch, glm::vec2 origin, TextLayout layout) const;

private:
    Color color_ = Color::black();
    float width_ = 1;
    glm::vec2 offset_{0};
};

}  // namespace engine

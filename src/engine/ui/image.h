#pragma once

#include "engine/render/texture.h"
#include "engine/ui/graphic.h"

#include <memory>
#include <string>

namespace engine {

/// Where a partly filled image grows to; `Around` goes with the clock, from the top.
NAMED_ENUM(FillDirection, Right, Left, Up, Down, Around)

/// Radii of the corners from the top left on, with the clock. Scene files write one number for all, or four.
struct Corners {
    glm::vec4 radii{0};
};

/// A coloured box, an emoji, or a photo.
///
///     "Image": {"color": "#6fd88a", "bottomColor": "#3fb768", "radius": 16,
///               "shadow": {"offset": [0, -4], "color": "#2a8a4b"}}
///     "Image": {"picture": "🐈"}
///
/// - Box: `color`; `bottomColor` (from the top to the bottom) or `rimColor` (from the middle to the edge);
///   `stripeColor`, `stripeWidth`; `radius`; `borderWidth`, `borderColor`; `shadow` with `offset`, `blur`, `color`.
/// - `picture`: an emoji, or an image file of the content folder, such as "pictures/logo.png". `color` then tints it.
///   Emoji and packed pictures (.dds) always keep their shape; other files do with `keepAspect`. A large emoji shows as
///   a modelled toy, if there is one. With a `toySize`, small ones do, too, and the toy's picture has that size.
/// - `fill`: how much of it shows, 0 to 1, towards `fillDirection`.
class Image : public Graphic {
public:
    void describe(Fields& fields) override;
    void created() override;

    /// A file that is missing costs a line in the log, and the image stays as it is.
    void setPicture(std::string emojiOrFile);
    const std::string& picture() const { return picture_; }
    /// How much there is of what the emoji stands for; a large one shows it.
    void setAmount(int amount);
    void setToySize(float side);
    /// A texture made or loaded in the game; video players show on these.
    void setTexture(std::shared_ptr<Texture> texture);
    const std::shared_ptr<Texture>& texture() const { return texture_; }

    float fill() const { return fill_; }
    void setFill(float amount);
    /// Moves the picture inside of the image, in pictures; what leaves on one side comes in on the other.
    void setTextureOffset(glm::vec2 offset);
    void setBottomColor(std::optional<Color> color);
    void setBorderColor(const Color& color);

    Wish wishedWidth() override;
    Wish wishedHeight(float width) override;
    void draw(UiBatch& batch, const Rect& rect, float pixelsPerUnit) override;

private:
    /// Draws what `part` holds of the box.
    void drawBox(UiBatch& batch, const Rect& rect, const Rect& part) const;
    void drawEmoji(UiBatch& batch, const Rect& rect, const Rect& part);
    void loadPicture();
    bool keepsShape() const { return keepsAspect_ || (texture_ && texture_->isPacked()); }

    std::optional<Color> bottomColor_, rimColor_, stripeColor_;
    float stripeWidth_ = 12, borderWidth_ = 0;
    Color borderColor_ = Color::white();
    Corners radius_;
    BoxShadow shadow_;
    std::string picture_;
    std::shared_ptr<Texture> texture_;
    /// Stands for the emoji where that is large.
    std::shared_ptr<Texture> toy_;
    float toySize_ = 0;
    int amount_ = 0;
    glm::vec2 textureOffset_{0};
    bool keepsAspect_ = false;
    float fill_ = 1;
    FillDirection fillDirection_ = FillDirection::Right;
};

template <>
struct FieldCodec<Corners> {
    static void read(const Json& json, Corners& value, FieldContext& context);
    static void copy(const Corners& from, Corners& to, const Copies&) { to = from; }
};
template <>
struct FieldCodec<BoxShadow> {
    static void read(const Json& json, BoxShadow& value, FieldContext& context);
    static void copy(const BoxShadow& from, BoxShadow& to, const Copies&) { to = from; }
};

}  // namespace engine

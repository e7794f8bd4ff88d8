/*
 * Draws a texture, an emoji or a box, and looks for them in that order, so a texture hides the
 * other two. Picture files are loaded into the texture, while an emoji stays a name, with a toy
 * fetched for it once it is drawn large. Setters ignore equal values and otherwise report a new
 * look; those that may change the wished size report new content as well.
 */
#include "engine/ui/image.h"

#include "engine/assets/content.h"
#include "engine/base/log.h"
#include "engine/render/texture_field.h"
#include "engine/scene/animated_property.h"
#include "engine/scene/component_types.h"
#include "engine/ui/large_emoji.h"

#include <algorithm>
#include <filesystem>

namespace engine {
namespace {

const Registered<Image> registeredImage;
const AnimatedProperty animatedFill("fill", &Image::setFill);
const AnimatedProperty animatedPicture("picture", &Image::setPicture);

/// What shows of a part that is filled so far; in fractions, from the bottom left.
Rect filledPart(float fill, FillDirection direction) {
    // The part lies at the side the fill starts from: a quarter towards the left is {0.75, 0,
    // 0.25, 1}.
    switch (direction) {
        case FillDirection::Right: return {0, 0, fill, 1};
        case FillDirection::Left: return {1 - fill, 0, fill, 1};
        case FillDirection::Up: return {0, 0, 1, fill};
        case FillDirection::Down: return {0, 1 - fill, 1, fill};
        // The whole area, because draw() cuts this one with the sweep instead.
        case FillDirection::Around: return {0, 0, 1, 1};
    }
    return {0, 0, 1, 1};
}

Rect fitted(const Rect& rect, const Texture& texture) {
    const glm::vec2 size(texture.width(), texture.height());
    // The smaller scale wins, so that both sides fit: 200 by 100 in a square of 100 becomes 100 by
    // 50, centred.
    const glm::vec2 fitting = size * std::min(rect.width / size.x, rect.height / size.y);
    return {rect.center().x - fitting.x / 2, rect.center().y - fitting.y / 2, fitting.x, fitting.y};
}

}  // namespace

void Image::describe(Fields& fields) {
    Graphic::describe(fields);
    fields("bottomColor", bottomColor_);
    fields("rimColor", rimColor_);
    fields("stripeColor", stripeColor_);
    fields("stripeWidth", stripeWidth_);
    fields("radius", radius_);
    fields("borderWidth", borderWidth_);
    fields("borderColor", borderColor_);
    fields("shadow", shadow_);
    fields("picture", picture_);
    fields("keepAspect", keepsAspect_);
    fields("toySize", toySize_);
    fields("fill", fill_);
    fields("fillDirection", fillDirection_);
}

void Image::created() {
    Graphic::created();
    // The picture named in the fields didn't come through setPicture(), so its file is loaded
    // here.
    loadPicture();
}

void Image::loadPicture() {
    if (isPictureFile(picture_)) texture_ = contentTexture(picture_);
}

void Image::setPicture(std::string emojiOrFile) {
    if (picture_ == emojiOrFile) return;
    if (isPictureFile(emojiOrFile) && !Content::get().has(emojiOrFile))
        return log::error("{}: there is no picture {}", object().path(), emojiOrFile);
    picture_ = std::move(emojiOrFile);
    // An old texture would hide a new emoji in draw(), and an old toy would stand in for it.
    texture_.reset();
    toy_.reset();
    loadPicture();
    looksChanged();
    contentChanged();
}

void Image::setTexture(std::shared_ptr<Texture> texture) {
    if (texture_ == texture) return;
    texture_ = std::move(texture);
    // With the old name left in place, setPicture() would take that same picture for unchanged and
    // keep this texture.
    picture_.clear();
    looksChanged();
    contentChanged();
}

void Image::setAmount(int amount) {
    if (amount_ == amount) return;
    amount_ = amount;
    // The toy was chosen for the old amount; the next large drawing fetches another.
    toy_.reset();
    looksChanged();
}

void Image::setToySize(float side) {
    if (toySize_ == side) return;
    toySize_ = side;
    looksChanged();
}

void Image::setFill(float amount) {
    // Clamped before the comparison, so going from 1 to 1.2 is no change.
    amount = std::clamp(amount, 0.f, 1.f);
    if (fill_ == amount) return;
    fill_ = amount;
    looksChanged();
}

void Image::setTextureOffset(glm::vec2 offset) {
    if (textureOffset_ == offset) return;
    textureOffset_ = offset;
    // Wrapping belongs to the texture, so it changes for everyone who shares it.
    if (texture_) texture_->wrap = TextureWrap::Repeat;
    looksChanged();
}

void Image::setBottomColor(std::optional<Color> color) {
    if (bottomColor_ == color) return;
    bottomColor_ = color;
    looksChanged();
}

void Image::setBorderColor(const Color& color) {
    if (borderColor_ == color) return;
    borderColor_ = color;
    looksChanged();
}

Wish Image::wishedWidth() {
    if (!texture_) return {};
    // The least is 0, so a line with too little room may squeeze the picture away entirely.
    return {0, static_cast<float>(texture_->width())};
}

Wish Image::wishedHeight(float width) {
    if (!texture_) return {};
    const auto height = static_cast<float>(texture_->height());
    // A picture of 200 by 100 that keeps its shape wishes for a height of 25 at a width of 50.
    return {0, keepsShape() ? width * height / static_cast<float>(texture_->width()) : height};
}

void Image::draw(UiBatch& batch, const Rect& rect, float) {
    if (fill_ <= 0) return;
    const Rect part = filledPart(fill_, fillDirection_);
    // The sweep stays set in the batch, so it has to go back to 1 at the end, or it would cut what
    // is drawn next.
    batch.setSweep(fillDirection_ == FillDirection::Around ? fill_ : 1);
    // The same part cuts the rectangle and the texture, so filling uncovers the picture instead of
    // stretching it. The offset moves only the texture.
    if (texture_)
        batch.texture(partOf(keepsShape() ? fitted(rect, *texture_) : rect, part), texture_, color_,
                      {part.x + textureOffset_.x, part.y + textureOffset_.y, part.width, part.height}, radius_.radii);
    else if (!picture_.empty())
        drawEmoji(batch, rect, part);
    else
        drawBox(batch, rect, partOf(rect, part));
    batch.setSweep(1);
}

void Image::drawEmoji(UiBatch& batch, const Rect& rect, const Rect& part) {
    const bool isLarge = toySize_ > 0 || std::min(rect.width, rect.height) > large_emoji::smallestSide;
    // Kept for later drawings. Without a toy the emoji itself is drawn, and the next drawing asks
    // again.
    if (isLarge && !toy_) toy_ = large_emoji::toyFor(picture_, amount_);
    if (isLarge && toy_)
        batch.texture(partOf(large_emoji::placeFor(rect, toySize_), part), toy_, color_, part);
    else
        batch.picture(rect, picture_, color_, part);
}

void Image::drawBox(UiBatch& batch, const Rect& rect, const Rect& part) const {
    const auto isClear = [](const Color& color) { return color.a <= 0; };
    const Color edge = rimColor_.value_or(bottomColor_.value_or(color_));
    // With fill, edge and border all invisible, the shadow is left out too.
    if (isClear(color_) && isClear(edge) && borderWidth_ <= 0) return;
    const BoxStyle style{.color = color_,
                         .bottomColor = bottomColor_,
                         .rimColor = rimColor_,
                         .stripeColor = stripeColor_,
                         .stripeWidth = stripeWidth_,
                         .radii = radius_.radii,
                         .borderWidth = borderWidth_,
                         .borderColor = borderColor_,
                         .shadow = shadow_};
    // Where there is no room for round corners yet, they are cut off instead.
    const glm::vec4& radii = radius_.radii;
    // The room two round corners need, but no more than the box has: a radius of 16 needs 32, or
    // 20 in a box 20 high.
    const float corners = std::min({2 * std::max({radii.x, radii.y, radii.z, radii.w}), rect.width, rect.height});
    if (part.width >= corners && part.height >= corners) return batch.box(part, style);
    // Draws a box large enough for its corners and shows only the part of it. A tenth of 100 by 40
    // with that radius is 10 wide, so a box of 32 by 40 is cut to 10.
    const glm::vec2 size = glm::max(part.size(), glm::vec2(corners));
    // The larger box has to keep the edge the fill starts from: the right one towards the left,
    // the top one downwards.
    const float x = fillDirection_ == FillDirection::Left ? part.right() - size.x : part.x;
    const float y = fillDirection_ == FillDirection::Down ? part.top() - size.y : part.y;
    batch.box({x, y, size.x, size.y}, style, part);
}

void FieldCodec<Corners>::read(const Json& json, Corners& value, FieldContext& context) {
    if (json.is_number())
        value.radii = glm::vec4(json.get<float>());
    else
        FieldCodec<glm::vec4>::read(json, value.radii, context);
}

void FieldCodec<BoxShadow>::read(const Json& json, BoxShadow& value, FieldContext& context) {
    FieldReader reader(json, context);
    reader("offset", value.offset);
    reader("blur", value.blur);
    reader("color", value.color);
    reader.finish();
}

}  // namespace engine

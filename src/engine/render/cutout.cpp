/*
 * Draws an upright picture in two steps: `show` enters the cutout in the list of flat things, and
 * `draw` fills a batch with its shadow and then the picture. `loadPicture` tells the two kinds
 * apart: a file gets a texture, an emoji leaves it null, and both `width` and `draw` go by that.
 */
#include "engine/render/cutout.h"

#include "engine/render/texture_field.h"
#include "engine/render/ui_batch.h"
#include "engine/scene/animated_property.h"
#include "engine/scene/component_types.h"

namespace engine {
namespace {

const Registered<Cutout> registered;
const AnimatedProperty animatedCutoutColor("color", &Cutout::color);
const AnimatedProperty animatedHeight("height", &Cutout::height);
const AnimatedProperty animatedPicture("picture", &Cutout::setPicture);

void drawShadow(UiBatch& batch, const glm::mat4& toWorld, float width, const Color& color) {
    constexpr float depth = 0.3f, aboveFloor = 0.02f;
    glm::mat4 onFloor = toWorld;
    // The object's z axis takes the place of y, so the box lies flat; the small lift keeps it out
    // of the floor's own plane.
    onFloor[1] = toWorld[2];
    onFloor[3] += toWorld[1] * aboveFloor;
    batch.setTransform(onFloor);
    batch.box({-width / 2, -width * depth / 2, width, width * depth}, {.color = color, .rimColor = color.withAlpha(0)});
}

}  // namespace

void Cutout::describe(Fields& fields) {
    fields("picture", picture_);
    describeMembers(fields, MEMBERS(height, color, shadow, order));
}

void Cutout::created() { loadPicture(); }

void Cutout::setPicture(const std::string& emojiOrFile) {
    if (picture_ == emojiOrFile) return;
    picture_ = emojiOrFile;
    loadPicture();
}

void Cutout::loadPicture() { texture_ = isPictureFile(picture_) ? contentTexture(picture_) : nullptr; }

float Cutout::width() const {
    // An image of 300 by 200 at height 1 is 1.5 wide; an emoji is as wide as high.
    return texture_ ? height * static_cast<float>(texture_->width()) / static_cast<float>(texture_->height()) : height;
}

void Cutout::show(RenderList& list) {
    if (picture_.empty()) return;
    // It stands on its place, which is thus the middle of its lower edge.
    const float scale = glm::length(glm::vec3(object().toWorld()[1]));
    // Height plus half the width is never less than the way to an upper corner: 2.5 against about
    // 2.06 for height 2 and width 1.
    list.flats.push_back({this, object().position(), scale * (height + width() / 2), object().layer, order});
}

void Cutout::draw(UiBatch& batch, const CameraView&) {
    const glm::mat4& toWorld = object().toWorld();
    if (shadow > 0) drawShadow(batch, toWorld, width(), Color::black().withAlpha(shadow * color.a));
    // Has to follow the shadow, which sets a transform of its own.
    batch.setTransform(toWorld);
    const Rect place{-width() / 2, 0, width(), height};
    if (texture_)
        batch.texture(place, texture_, color);
    else
        batch.picture(place, picture_, color);
}

}  // namespace engine

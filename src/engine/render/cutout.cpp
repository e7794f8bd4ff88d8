#include "engine/render/cutout.h"

#include "engine/render/texture_field.h"
#include "engine/render/ui_batch.h"
#include "engine/scene/animated_property.h"
#include "engine/scene/component_types.h"

namespace engine {
namespace {

const Registered<Cutout> registered;
const AnimatedProperty animatedColor("color", &Cutout::color);
const AnimatedProperty animatedHeight("height", &Cutout::height);

void drawShadow(UiBatch& batch, const glm::mat4& toWorld, float width, const Color& color) {
    constexpr float depth = 0.3f, aboveFloor = 0.02f;
    glm::mat4 onFloor = toWorld;
    onFloor[1] = toWorld[2];
    onFloor[3] += toWorld[1] * aboveFloor;
    batch.setTransform(onFloor);
    batch.box({-width / 2, -width * depth / 2, width, width * depth}, {.color = color, .rimColor = color.withAlpha(0)});
}

}  // namespace

void Cutout::describe(Fields& fields) {
    fields("picture", picture_);
    fields("height", height);
    fields("color", color);
    fields("shadow", shadow);
    fields("order", order);
}

void Cutout::created() { setPicture(picture_); }

void Cutout::setPicture(std::string emojiOrFile) {
    picture_ = std::move(emojiOrFile);
    texture_ = isPictureFile(picture_) ? contentTexture(picture_) : nullptr;
}

void Cutout::show(RenderList& list) {
    if (!picture_.empty()) list.flats.push_back({this, object().position(), object().layer, order});
}

void Cutout::draw(UiBatch& batch, const CameraView&) {
    const glm::mat4& toWorld = object().toWorld();
    const float aspect =
        texture_ ? static_cast<float>(texture_->width()) / static_cast<float>(texture_->height()) : 1.f;
    const float width = height * aspect;
    if (shadow > 0) drawShadow(batch, toWorld, width, Color::black().withAlpha(shadow * color.a));
    batch.setTransform(toWorld);
    const Rect place{-width / 2, 0, width, height};
    if (texture_)
        batch.texture(place, texture_, color);
    else
        batch.picture(place, picture_, color);
}

}  // namespace engine

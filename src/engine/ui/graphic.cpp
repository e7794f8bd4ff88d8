/*
 * Changes a graphic's colour and greyness, and raises its version only when a value really
 * differs, so unchanged versions mean unchanged looks here.
 */
#include "engine/ui/graphic.h"

#include "engine/scene/animated_property.h"

namespace engine {
namespace {

// Goes through the setter, so animated colours count as changes too.
const AnimatedProperty animatedColor("color", &Graphic::setColor);

}  // namespace

void Graphic::describe(Fields& fields) {
    fields("color", color_);
    fields("raycastTarget", raycastTarget_);
    fields("grayscale", grayscale_);
}

void Graphic::setColor(const Color& color) {
    if (color_ == color) return;
    color_ = color;
    looksChanged();
}

void Graphic::setGrayscale(float amount) {
    if (grayscale_ == amount) return;
    grayscale_ = amount;
    looksChanged();
}

}  // namespace engine

#include "engine/ui/graphic.h"

namespace engine {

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

#pragma once

#include "engine/render/ui_batch.h"
#include "engine/ui/ui_part.h"

namespace engine {

/// Base of what shows on a screen. Parents lie below their children, and earlier children below later ones.
///
/// - `color`
/// - `raycastTarget`: on, unless switched off: touches stop here, whether or not a control takes them.
/// - `grayscale`: from 0, in colour, to 1.
class Graphic : public UiPart {
public:
    void describe(Fields& fields) override;

    const Color& color() const { return color_; }
    void setColor(const Color& color);
    void setAlpha(float alpha) { setColor(color_.withAlpha(alpha)); }
    float grayscale() const { return grayscale_; }
    void setGrayscale(float amount);
    bool isRaycastTarget() const { return raycastTarget_; }

    virtual void draw(UiBatch& batch, const Rect& rect, float pixelsPerUnit) = 0;
    /// Counts the changes of its look.
    unsigned version() const { return version_; }

protected:
    /// To be called after changes that need no other size.
    void looksChanged() { ++version_; }

    Color color_ = Color::white();
    bool raycastTarget_ = true;

private:
    float grayscale_ = 0;
    unsigned version_ = 0;
};

}  // namespace engine
